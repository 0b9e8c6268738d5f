/*
 * Runs a function once, at a moment or repeatedly, through a relay object that the scheduler holds
 * in place of the timer's owner. All ways of starting end in start, which refills the same relay,
 * so one timer has one function at a time. The destructor cancels, so the relay does not call an
 * owner that is gone.
 */
#include "utils/OwnedTimer.h"

#include "managers/Shortcuts.h"
#include "utils/TimerUtil.h"

/// What the scheduler holds in place of the owner.
struct OwnedTimer::Relay : eng::Object {
    void fire(float seconds) {
        // Timers run ahead once the clock was set back and forth.
        if (const uint32_t wait = secondsUntil(time))
            timers()->scheduleOnce(this, &Relay::fire, float(wait));
        else
            function(seconds);
    }
    eng::TimerCallback function;
    /// 0 for one that waits for no moment.
    uint32_t time = 0;
};

OwnedTimer::OwnedTimer() : m_relay(eng::Ref<Relay>::adopt(new Relay)) {}

OwnedTimer::~OwnedTimer() {
    cancel();
}

void OwnedTimer::once(float delay, const eng::TimerCallback& function) {
    start(function, 0, 0, delay);
}

void OwnedTimer::at(uint32_t time, const eng::TimerCallback& function) {
    const uint32_t wait = secondsUntil(time);
    if (wait == 0) return cancel();
    once(float(wait), function);
    // Must follow once, because start resets the time to 0.
    m_relay->time = time;
}

void OwnedTimer::atNext(std::span<const uint32_t> times, const eng::TimerCallback& function) {
    uint32_t next = 0;
    // At 200, the times 100, 500 and 300 give 300: the first is over, and the last is nearer than
    // 500. If all are over, next stays 0 and at() only cancels.
    for (uint32_t time : times)
        if (secondsUntil(time) && (!next || time < next)) next = time;
    at(next, function);
}

void OwnedTimer::every(float interval, const eng::TimerCallback& function) {
    if (interval <= 0) return cancel();
    start(function, interval, TimerUtil::kForever, 0);
}

void OwnedTimer::cancel() {
    // Empty before the first start and once the scheduler is gone; then there is nothing to
    // cancel.
    if (m_scheduler) m_scheduler->unscheduleAll(m_relay);
}

bool OwnedTimer::isWaiting() const {
    return m_scheduler && m_scheduler->isScheduled({m_relay.get(), &Relay::fire});
}

void OwnedTimer::start(const eng::TimerCallback& function, float interval, unsigned repeat, float delay) {
    m_relay->function = function;
    m_relay->time = 0;
    m_scheduler = timers();
    m_scheduler->schedule({m_relay.get(), &Relay::fire}, interval, repeat, delay);
}
