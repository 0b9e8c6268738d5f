#pragma once

#include <vector>

#include "scene/Node.h"

/// A scheduler on the server's clock: its timers stand still while the time is not known and then catch up in
/// one step. It holds what it calls until that is cancelled; for nodes, leaving the scene can do so.
///
///     timers()->scheduleOnScene(this, &PvpView::onSecond, 1);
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

    // For nodes: the timers wait until the node is on the scene, and all of them end once it has left.
    /// The first call comes after `firstDelay` when one is given, else after one interval.
    template <class T, class Base>
    void scheduleOnScene(T* node, void (Base::*selector)(float), float interval, float firstDelay = 0) {
        scheduleOnScene(node, eng::TimerCallback(node, selector), interval, kForever, firstDelay);
    }
    template <class T, class Base>
    void scheduleOnceOnScene(T* node, void (Base::*selector)(float), float delay) {
        scheduleOnScene(node, eng::TimerCallback(node, selector), 0, 0, delay);
    }

    void update(float frameSeconds) override;

protected:
    double passedSinceStep() override;

private:
    struct Watched {
        eng::WeakRef<eng::Node> node;
        bool entered;
    };
    void scheduleOnScene(eng::Node* node, const eng::TimerCallback& function, float interval, unsigned repeat,
                         float delay);
    void watch(eng::Node* node);
    /// Starts the timers of nodes that have entered the scene and ends those of nodes that have left.
    void followNodes();
    void startAt(double serverTime);
    float calculateDeltaTime();

    /// Milliseconds of server time at the last step.
    double m_lastServerTime = 0;
    bool m_started = false;
    std::vector<Watched> m_watched;
};

inline TimerUtil* timers() {
    return TimerUtil::sharedTimerUtil();
}
