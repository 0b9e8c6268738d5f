/*
 * Steps objects and fires timers as time passes, with one Target for each scheduled object.
 * Requests only add entries or mark them as dead, so they may come from inside a running call; the
 * outermost update sorts before its loops and tidies after them. Each step first updates the
 * objects by priority, then goes through the timers. A Target watches its object weakly and holds
 * it only while work is scheduled and not suspended.
 */
#include "scene/Scheduler.h"

#include <algorithm>
#include <cmath>

namespace eng {

namespace {

// Sums of float steps miss the wanted moment by a hair; a timer due within this time is due now.
constexpr double kTolerance = 1e-5;

}  // namespace

Scheduler::Timer* Scheduler::Target::find(const TimerCallback& function) const {
    for (auto& timer : timers)
        if (!timer->dead && timer->function == function) return timer.get();
    return nullptr;
}

bool Scheduler::Target::idle() const {
    return !updated && std::all_of(timers.begin(), timers.end(), [](auto& timer) { return timer->dead; });
}

Scheduler::~Scheduler() {
    // Targets that die with their holds may still cancel themselves here.
    auto targets = std::move(m_targets);
    // With the index empty, a dying target that cancels itself finds nothing and returns. The
    // local list dies at the end of this body, while the members still exist.
    m_index.clear();
    m_updates.clear();
}

Scheduler::Target* Scheduler::find(Object* object) const {
    auto found = m_index.find(object);
    if (found == m_index.end()) return nullptr;
    // Another object may have taken the place of a dead one.
    return found->second->object.get() == object ? found->second : nullptr;
}

Scheduler::Target* Scheduler::obtain(Object* object, bool paused) {
    Target* target = find(object);
    if (!target) {
        m_targets.push_back(std::make_unique<Target>());
        target = m_targets.back().get();
        target->key = object;
        target->object = object;
        target->paused = paused;
        // Takes the place of an entry left by a dead object at the same address; that old target
        // stays in m_targets until tidy drops it.
        m_index[object] = target;
    }
    target->hold = object;
    return target;
}

void Scheduler::schedule(const TimerCallback& function, float interval, unsigned repeat, float delay,
                         bool paused) {
    if (!function) return;
    Target* target = obtain(function.target(), paused);
    if (Timer* old = target->find(function)) {
        // Only marked, since this may be the very timer whose function is running now.
        old->dead = true;
        m_untidy = true;
    }
    auto timer = std::make_unique<Timer>();
    timer->function = function;
    timer->wait = std::max(delay > 0 ? delay : interval, 0.f);
    if (timer->wait > 0) {
        // With a delay of 1 and 0.25 already passed, wait becomes 1.25 and elapsed -0.25. The next
        // step brings those 0.25 and leaves 1 and 0, if the time scale is 1.
        const double passed = passedSinceStep();
        timer->wait += passed;
        timer->elapsed = -passed;
    }
    timer->interval = interval;
    timer->repeat = repeat;
    // A timer made inside a step carries that step's number and is passed over until the next one,
    // so a function that schedules itself with no delay cannot loop within one step.
    timer->born = m_step;
    target->timers.push_back(std::move(timer));
}

void Scheduler::scheduleUpdate(Object* object, int priority, bool paused) {
    // Whoever is being destroyed cannot be held any more, and has no weak references.
    if (!WeakRef<Object>(object)) return;
    Target* target = obtain(object, paused);
    // A mere change of priority keeps the old number, so the object does not miss the current
    // step.
    if (!target->updated) target->born = m_step;
    target->updated = true;
    target->priority = priority;
    m_updatesChanged = true;
}

void Scheduler::unschedule(const TimerCallback& function) {
    Target* target = find(function.target());
    Timer* timer = target ? target->find(function) : nullptr;
    if (!timer) return;
    timer->dead = m_untidy = true;
    if (target->idle()) letGo(target->hold);
}

void Scheduler::unscheduleUpdate(Object* object) {
    Target* target = find(object);
    if (!target || !target->updated) return;
    target->updated = false;
    m_updatesChanged = m_untidy = true;
    if (target->idle()) letGo(target->hold);
}

void Scheduler::unscheduleAll(Object* object) {
    if (Target* target = find(object)) cancel(*target);
}

void Scheduler::clear() {
    for (auto& target : m_targets) cancel(*target);
}

void Scheduler::cancel(Target& target) {
    for (auto& timer : target.timers) timer->dead = true;
    target.updated = false;
    m_updatesChanged = m_untidy = true;
    letGo(target.hold);
}

bool Scheduler::isScheduled(const TimerCallback& function) const {
    Target* target = find(function.target());
    return target && target->find(function);
}

void Scheduler::pause(Object* object) {
    if (Target* target = find(object)) target->paused = true;
}

void Scheduler::resume(Object* object) {
    Target* target = find(object);
    if (!target) return;
    target->paused = false;
    // Takes back the hold that suspend gave up, but only if there is still live work.
    if (!target->idle()) target->hold = object;
}

void Scheduler::suspend(Object* object) {
    Target* target = find(object);
    if (!target) return;
    target->paused = true;
    letGo(target->hold);
}

bool Scheduler::isPaused(Object* object) const {
    Target* target = find(object);
    return target && target->paused;
}

void Scheduler::sortUpdates() {
    m_updatesChanged = false;
    m_updates.clear();
    for (auto& target : m_targets)
        if (target->updated) m_updates.push_back(target.get());
    // An insertion sort that keeps equals in order: 0, 0, -1 finds -1 out of place and rotates it
    // to the front.
    auto isEarlier = [](Target* a, Target* b) { return a->priority < b->priority; };
    // Nearly all have the same priority, so each one is nearly always in its place already.
    for (auto next = m_updates.begin(); next != m_updates.end(); ++next)
        if (next != m_updates.begin() && isEarlier(*next, next[-1]))
            std::rotate(std::upper_bound(m_updates.begin(), next, *next, isEarlier), next, next + 1);
}

void Scheduler::update(float seconds) {
    seconds *= m_timeScale;
    ++m_step;
    // A call may run update again from inside. Only the outermost one sorts and tidies, because
    // the loops further out still use the lists.
    if (m_depth++ == 0 && m_updatesChanged) sortUpdates();

    for (size_t i = 0; i < m_updates.size(); ++i) {
        Target& target = *m_updates[i];
        if (!target.updated || target.paused || target.born == m_step) continue;
        // The reference keeps the object alive through its own update, even if it cancels itself
        // there.
        if (Ref<Object> object = target.object.get())
            object->update(seconds);
        else
            m_untidy = true;
    }
    for (size_t i = 0; i < m_targets.size(); ++i) {
        // Calls may add targets and make the vector grow; the Target itself stays where it is,
        // behind its pointer.
        Target& target = *m_targets[i];
        if (!target.object.get()) m_untidy = true;
        if (!target.timers.empty()) fire(target, seconds);
    }

    if (--m_depth == 0 && m_untidy) tidy();
}

void Scheduler::fire(Target& target, float seconds) {
    for (size_t i = 0; i < target.timers.size() && !target.paused; ++i) {
        Timer& timer = *target.timers[i];
        if (timer.dead || timer.born == m_step) continue;
        timer.elapsed += seconds;
        timer.wait -= seconds;
        if (timer.wait > kTolerance) continue;

        auto elapsed = float(timer.elapsed);
        // With an interval of 1 and wait at -2.3, fmod leaves -0.3 and the next call is due in
        // 0.7. The intervals missed are not made up by extra calls.
        timer.elapsed = 0;
        // The rhythm is kept: what ran over counts for the next interval.
        timer.wait =
            timer.interval > 0 ? timer.interval + std::fmod(std::min(timer.wait, 0.0), timer.interval) : 0;
        bool last = timer.repeat == 0;
        if (timer.repeat != kForever && !last) --timer.repeat;
        // Marked before the call, so within its last call the function counts as unscheduled and
        // may schedule itself afresh.
        if (last) timer.dead = m_untidy = true;
        timer.function(elapsed);
    }
}

void Scheduler::tidy() {
    m_untidy = false;
    // The dropped ones die last: their destructors may come back here.
    std::vector<std::unique_ptr<Target>> dropped;
    for (auto& target : m_targets) {
        std::erase_if(target->timers, [](auto& timer) { return timer->dead; });
        if (target->object.get() && !target->idle()) continue;
        // The key may belong to a newer target by now, whose entry must stay.
        auto found = m_index.find(target->key);
        if (found != m_index.end() && found->second == target.get()) m_index.erase(found);
        dropped.push_back(std::move(target));
    }
    std::erase(m_targets, nullptr);
    // m_updates holds plain pointers and must lose those to the dropped targets before they die.
    if (!dropped.empty()) sortUpdates();
}

}  // namespace eng
