#pragma once

#include "scene/Scheduler.h"

/// A scheduler on the server's clock: its timers stand still while the time is not known and then catch up in
/// one step. Whoever schedules here cancels here; leaving the scene does not.
///
///     TimerUtil::sharedTimerUtil()->schedule(this, &PvpView::onSecond, 1);
///     TimerUtil::sharedTimerUtil()->unscheduleAll(this);
class TimerUtil : public eng::Scheduler {
public:
    static TimerUtil* sharedTimerUtil();
    /// Drops all timers with it.
    static void purgeTimerUtil();

    using eng::Scheduler::schedule;
    using eng::Scheduler::scheduleOnce;
    using eng::Scheduler::unschedule;
    template <class T, class Base>
    void schedule(T* target, void (Base::*selector)(float), float interval) {
        schedule(eng::TimerCallback(target, selector), interval);
    }
    template <class T, class Base>
    void scheduleOnce(T* target, void (Base::*selector)(float), float delay) {
        scheduleOnce(eng::TimerCallback(target, selector), delay);
    }
    template <class T, class Base>
    void unschedule(T* target, void (Base::*selector)(float)) {
        unschedule(eng::TimerCallback(target, selector));
    }

    void update(float frameSeconds) override;

private:
    float calculateDeltaTime();

    /// Milliseconds of server time at the last step.
    double m_lastServerTime = 0;
    bool m_started = false;
};
