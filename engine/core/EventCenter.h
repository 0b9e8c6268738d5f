#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/Callback.h"

namespace eng {

/// Posts events by name to whoever observes them; main thread only. Observers are not held.
class EventCenter {
public:
    /// Receives the posted object, which may be null.
    using Handler = Callback<void(Object*)>;

    static EventCenter& shared();

    /// `add(this, &Map::onInfo, "update info")`; adding the same again changes nothing.
    template <class T, class Base>
    void add(T* target, void (Base::*method)(Object*), std::string_view name) {
        add(Handler(target, method), name);
    }
    void add(const Handler& handler, std::string_view name);
    void remove(const Object* target, std::string_view name);
    void removeAll(const Object* target);

    /// Calls everybody who observes the name at this moment and keeps them alive until all were called.
    void post(std::string_view name, Object* object = nullptr);

private:
    using Handlers = std::vector<Handler>;
    static void drop(Handlers& handlers, const Object* target);

    std::map<std::string, Handlers, std::less<>> m_handlers;
};

}  // namespace eng
