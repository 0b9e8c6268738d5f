/*
 * Delivers named notifications from an object to those who registered with it. Adding an observer
 * first sweeps out the entries that are over, then refuses a second entry for the same target and
 * name. A post first collects the matching observers with their live targets and only then calls
 * them, so handlers may change the list freely. Delayed posts wait in the scheduler and then take
 * the same path. The shared centre at the end is one such object for everybody.
 */
#include "utils/Notification.h"

#include <algorithm>
#include <cfloat>

#include "core/Log.h"
#include "core/Shared.h"
#include "scene/Director.h"

// Fills one of the four callbacks, as each public constructor does. performSelector also calls
// those left empty, so calling an empty one must do nothing.
Observer::Observer(eng::ActionCallback selector, std::string_view name) : Observer(selector.target(), name) {
    m_selector = selector;
}
Observer::Observer(eng::SenderCallback selector, std::string_view name) : Observer(selector.target(), name) {
    m_selectorO = selector;
}
Observer::Observer(PairCallback selector, std::string_view name) : Observer(selector.target(), name) {
    m_selectorOO = selector;
}
Observer::Observer(eng::Object* target, eng::ScriptFunction handler, std::string_view name)
    : Observer(target, name) {
    m_handler = std::move(handler);
    m_engine = eng::ScriptEngine::current();
}

eng::Object* Observer::getTarget() const {
    // A handler belongs to the engine that was current at its registration and is not called under
    // another.
    if (m_handler && m_engine.get() != eng::ScriptEngine::current()) return nullptr;
    eng::Object* target = m_target.get();
    return target && m_node && !m_node->isRunning() ? nullptr : target;
}

void Observer::endWithScene() {
    // The plain node pointer is only followed after m_target has proved that the object still
    // lives.
    m_node = eng::as<eng::Node>(m_target.get());
    m_wasOnScene = m_node && m_node->isRunning();
}

bool Observer::isOver() {
    if (getTarget()) {
        m_wasOnScene = true;
        return false;
    }
    // Reached without a usable target. A node that has not been on the scene yet is kept; one that
    // was there and left is over, as is anything whose target is gone.
    return !m_node || m_wasOnScene || !m_target;
}

void Observer::performSelector(eng::Object* sender, eng::Object* object) const {
    m_selectorO(object ? object : sender);
    if (object) {
        m_selectorOO(sender, object);
        m_handler(object, m_name);
    } else {
        m_selector();
        m_handler(m_name);
    }
}

bool Notification::init() {
    // Notification is no eng::Object itself, so this finds the object it is embedded in; without
    // one the initialisation fails.
    m_owner = eng::as<eng::Object>(this);
    return m_owner;
}

bool Notification::canAdd(const eng::Object* target, std::string_view name) {
    // A new object may lie where one that is gone has observed.
    std::erase_if(m_observers, [](auto& observer) { return observer->isOver(); });
    return target && !observerExisted(target, name);
}

bool Notification::registerScriptObserver(eng::Object* target, eng::ScriptFunction handler,
                                          std::string_view name) {
    if (!canAdd(target, name)) return false;
    append(new Observer(target, std::move(handler), name));
    return true;
}

bool Notification::observerExisted(const eng::Object* target, std::string_view name) const {
    return std::any_of(m_observers.begin(), m_observers.end(), [&](auto& observer) {
        return observer->isOf(target) && observer->getName() == name && !observer->isOver();
    });
}

void Notification::removeObserver(const eng::Object* target, std::string_view name) {
    // A post already under way has its own list, so an observer removed by a handler may still get
    // that post.
    std::erase_if(m_observers,
                  [&](auto& observer) { return observer->isOf(target) && observer->getName() == name; });
}

void Notification::removeAllObservers(const eng::Object* target) {
    std::erase_if(m_observers, [&](auto& observer) { return observer->isOf(target); });
}

eng::Object* Notification::sender() const {
    eng::check(m_owner, "posting before the notification part was initialised");
    return m_owner;
}

void Notification::postNotification(std::string_view name, eng::Object* object) {
    struct Call {
        // Both references last until the calls are done, even if an earlier handler removes the
        // observer or releases the target.
        eng::Ref<Observer> observer;
        eng::Ref<eng::Object> target;
    };
    std::vector<Call> calls;
    for (auto& observer : m_observers) {
        eng::Object* target = observer->getName() == name ? observer->getTarget() : nullptr;
        if (target) calls.push_back({observer, target});
    }

    eng::ReleasePool pool;
    eng::Ref<eng::Object> from = sender(), posted = object;
    for (auto& call : calls) call.observer->performSelector(from, posted);
}

namespace {

/// A post that waits for its time; the scheduler holds it until then.
class NotificationInfo : public eng::Object {
public:
    NotificationInfo(eng::Object* target, std::string_view name) : m_target(target), m_name(name) {}
    void post(float) {
        if (auto notification = eng::as<Notification>(m_target.get())) notification->postNotification(m_name);
    }

private:
    // Keeps the posting object alive until the delay is over. After a purge of the shared centre,
    // a waiting post therefore still goes to the observers of the old one.
    eng::Ref<eng::Object> m_target;
    std::string m_name;
};

}  // namespace

void Notification::postLater(std::string_view name, float delay) {
    if (name.empty()) return;
    // A delay of practically nothing is posted at once, before this call returns.
    if (std::abs(delay) < FLT_EPSILON) return postNotification(name);
    auto info = eng::Ref<NotificationInfo>::adopt(new NotificationInfo(sender(), name));
    eng::Director::shared().getScheduler().schedule({info.get(), &NotificationInfo::post}, delay, 0);
}

namespace {
eng::StaticRef<NotificationCenter> center;
}

NotificationCenter* NotificationCenter::sharedNotificationCenter() {
    // init sets the owner, which sender() demands before the first post.
    return eng::obtain(center, &NotificationCenter::init);
}

void NotificationCenter::purgeNotificationCenter() {
    center = nullptr;
}
