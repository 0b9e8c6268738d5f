/*
 * Keeps the list of an animation's observers and calls those that match a posted event. An entry
 * holds its target weakly, so one whose target is gone stays in the list, silent, until the next
 * add() sweeps it out or its address is removed. Posting works on a copy of the matching entries,
 * which lets the called code add and remove observers while the round is still running.
 */
#include "animation/SPNotification.h"

#include <algorithm>

#include "SPArmature.h"

namespace sp {

SPObserver::SPObserver(eng::Object* target, MovementCallback selector, std::string_view name)
    : m_target(target), m_address(target), m_selector(std::move(selector)), m_name(name) {}

// A script handler goes before the selector, which is null for observers registered from scripts.
void SPObserver::performSelector(Armature* armature, std::string_view movement) const {
    if (m_handler)
        m_handler(m_name);
    else
        m_selector(armature, m_name, movement);
}

void SPNotification::add(eng::Object* target, MovementCallback selector, std::string_view name,
                         eng::ScriptFunction handler) {
    // A new object may lie where one that is gone has observed.
    std::erase_if(m_observers, [](auto& observer) { return !observer->getTarget(); });
    // One target may observe several events, but a second callback for the same event is dropped
    // and the first one stays.
    if (!target || ObserverExisted(target, name)) return;
    auto observer = eng::Ref<SPObserver>::adopt(new SPObserver(target, std::move(selector), name));
    observer->setHandler(std::move(handler));
    m_observers.push_back(observer);
}

bool SPNotification::ObserverExisted(const eng::Object* target, std::string_view name) const {
    return std::any_of(m_observers.begin(), m_observers.end(), [&](auto& observer) {
        return observer->getTarget() == target && observer->getName() == name;
    });
}

void SPNotification::removeObserver(const eng::Object* target, std::string_view name) {
    std::erase_if(m_observers,
                  [&](auto& observer) { return observer->isOf(target) && observer->getName() == name; });
}

void SPNotification::removeAllObservers(const eng::Object* target) {
    std::erase_if(m_observers, [&](auto& observer) { return observer->isOf(target); });
}

void SPNotification::postNotification(Armature* armature, std::string_view name, std::string_view movement) {
    struct Call {
        eng::Ref<SPObserver> observer;
        eng::Ref<eng::Object> target;
    };
    std::vector<Call> calls;
    // The calls run from strong references taken here, since a callback that changes m_observers
    // would break a loop over it. An observer taken off by an earlier call is therefore still
    // called in this round, and one added meanwhile waits for the next post.
    for (auto& observer : m_observers)
        if (observer->getName() == name && observer->getTarget())
            calls.push_back({observer, observer->getTarget()});
    if (calls.empty()) return;

    // The movement's name may change under the calls, and the armature go.
    std::string movementName(movement);
    eng::Ref<Armature> hold(armature);
    eng::ReleasePool pool;
    for (auto& call : calls) call.observer->performSelector(armature, movementName);
}

}  // namespace sp
