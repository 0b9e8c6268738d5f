/*
 * Maps each name to a list of weakly held handlers and calls a copy of that list when the name is
 * posted. Handlers whose target is gone are swept out whenever their list is added to or removed
 * from.
 */
#include "core/EventCenter.h"

#include <algorithm>

namespace eng {

EventCenter& EventCenter::shared() {
    // Lives as long as the process.
    static EventCenter* center = new EventCenter;
    return *center;
}

void EventCenter::add(const Handler& handler, std::string_view name) {
    if (!handler) return;
    auto found = m_handlers.find(name);
    if (found == m_handlers.end()) found = m_handlers.emplace(name, Handlers()).first;
    Handlers& handlers = found->second;
    // Null matches no living target, so this sweeps out dead handlers only.
    drop(handlers, nullptr);
    if (std::find(handlers.begin(), handlers.end(), handler) == handlers.end()) handlers.push_back(handler);
}

void EventCenter::remove(const Object* target, std::string_view name) {
    if (auto found = m_handlers.find(name); found != m_handlers.end()) drop(found->second, target);
}

void EventCenter::removeAll(const Object* target) {
    for (auto& [name, handlers] : m_handlers) drop(handlers, target);
}

void EventCenter::drop(Handlers& handlers, const Object* target) {
    // A target that is gone, or just going, reads null.
    std::erase_if(handlers, [&](const Handler& handler) { return !handler || handler.target() == target; });
}

void EventCenter::post(std::string_view name, Object* object) {
    auto found = m_handlers.find(name);
    // Lists stay in the map after their last handler has gone, so an empty one is normal.
    if (found == m_handlers.end() || found->second.empty()) return;

    Ref<Object> holdObject(object);
    // A handler may add or remove observers while it runs. The copy keeps the loop valid, and one
    // removed meanwhile is still called.
    Handlers handlers = found->second;
    std::vector<Ref<Object>> targets;
    targets.reserve(handlers.size());
    // All are held before the first call, as one handler could release the target of a later one.
    for (auto& handler : handlers) targets.emplace_back(handler.target());
    for (auto& handler : handlers) handler(object);
}

}  // namespace eng
