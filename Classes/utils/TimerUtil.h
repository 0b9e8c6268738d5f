#pragma once

#include <vector>

#include "scene/Node.h"

/// A scheduler on the server's clock: its timers stand still while the time is not known and then catch up in
/// one step. It holds what it calls until that is cancelled; for nodes, leaving the scene can do so.
///
///     TimerUtil::sharedTimerUtil()->scheduleOnScene(this, &PvpView::onSecond, 1);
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
    /// For a node on the scene; once it has left, all its timers end.
    template <class T, class Base>
    void scheduleOnScene(T* node, void (Base::*selector)(float), float interval) {
        schedule(node, selector, interval);
        m_nodes.emplace_back(node);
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
    void cancelThoseWhoLeft();

    /// Milliseconds of server time at the last step.
    double m_lastServerTime = 0;
    bool m_started = false;
    std::vector<eng::WeakRef<eng::Node>> m_nodes;
};
