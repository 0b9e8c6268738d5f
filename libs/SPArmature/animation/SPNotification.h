#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/Callback.h"
#include "script/ScriptFunction.h"

namespace sp {

class Armature;

/// Gets the armature, the event and the movement it is about.
using MovementCallback = eng::Callback<void(Armature*, std::string_view event, std::string_view movement)>;

/// One listener of one event: a member function of the target, or a script function.
class SPObserver : public eng::Object {
public:
    SPObserver(eng::Object* target, MovementCallback selector, std::string_view name);

    /// Null once the target is gone; observers do not hold it.
    eng::Object* getTarget() const { return m_target; }
    const MovementCallback& getSelector() const { return m_selector; }
    const std::string& getName() const { return m_name; }
    int getHandler() const { return m_handler.id(); }
    void setHandler(eng::ScriptFunction handler) { m_handler = std::move(handler); }
    /// Also true for a target that is just being destroyed and takes itself off.
    bool isOf(const eng::Object* target) const { return m_address == target; }

    void performSelector(Armature* armature, std::string_view movement) const;

private:
    eng::WeakRef<eng::Object> m_target;
    const eng::Object* m_address;
    MovementCallback m_selector;
    std::string m_name;
    eng::ScriptFunction m_handler;
};

/// Who listens to an animation:
///
///     armature->getAnimation()->addObserver(this, &Effect::onEnd, "complete");
///     void onEnd(sp::Armature*, std::string_view event, std::string_view movement);
class SPNotification {
public:
    SPNotification() = default;
    /// Observers are never copied.
    SPNotification(const SPNotification&) {}
    SPNotification& operator=(const SPNotification&) { return *this; }
    virtual ~SPNotification() = default;

    /// Changes nothing when the target observes the event already.
    template <class T, class Base>
    void addObserver(T* target, void (Base::*selector)(Armature*, std::string_view, std::string_view),
                     std::string_view name) {
        add(eng::as<eng::Object>(target), MovementCallback(target, selector), name, {});
    }
    /// The script function gets the event's name; the target only serves to take it off again.
    void registerScriptObserver(eng::Object* target, eng::ScriptFunction handler, std::string_view name) {
        add(target, nullptr, name, std::move(handler));
    }
    bool ObserverExisted(const eng::Object* target, std::string_view name) const;

    void removeObserver(const eng::Object* target, std::string_view name);
    void removeAllObservers(const eng::Object* target);
    // The same for scripts.
    void unregisterScriptObserver(const eng::Object* target, std::string_view name) {
        removeObserver(target, name);
    }
    void unregisterScriptObserver(const eng::Object* target) { removeAllObservers(target); }

    /// Calls everybody who observes the event at this moment, and keeps them alive until all were called.
    void postNotification(Armature* armature, std::string_view name, std::string_view movement);

private:
    void add(eng::Object* target, MovementCallback selector, std::string_view name,
             eng::ScriptFunction handler);

    std::vector<eng::Ref<SPObserver>> m_observers;
};

}  // namespace sp
