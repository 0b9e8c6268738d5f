#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "core/Callback.h"

namespace eng {

/// Calls functions and objects as time goes by. The director steps one with frame time; others may run on a
/// clock of their own. A target is held while anything of it is scheduled, unless it is suspended. Everything
/// may be scheduled and cancelled from inside the calls.
class Scheduler : public Object {
public:
    static constexpr unsigned kForever = ~0u;

    ~Scheduler() override;

    /// One step: a timer fires at most once in it and gets the whole time since its last call.
    void update(float seconds) override;

    /// Calls the function after `delay` when one is given, else after one `interval`, then `repeat` more
    /// times an `interval` apart. All 0 means once, on the next step. Scheduling a function again starts it
    /// afresh.
    void schedule(const TimerCallback& function, float interval, unsigned repeat = kForever, float delay = 0,
                  bool paused = false);
    void scheduleOnce(const TimerCallback& function, float delay = 0) { schedule(function, 0, 0, delay); }
    /// Steps the object by its `update` each time, lower priorities first.
    void scheduleUpdate(Object* target, int priority = 0, bool paused = false);

    void unschedule(const TimerCallback& function);
    void unscheduleUpdate(Object* target);
    void unscheduleAll(Object* target);
    /// Cancels everything of all targets.
    void clear();
    bool isScheduled(const TimerCallback& function) const;

    void pause(Object* target);
    void resume(Object* target);
    /// Pauses without holding the target, whose death then cancels the rest: for nodes off the scene.
    void suspend(Object* target);
    bool isPaused(Object* target) const;

    float getTimeScale() const { return m_timeScale; }
    void setTimeScale(float scale) { m_timeScale = scale; }

protected:
    /// Seconds that the next step will bring although they are over already: a timer that starts now does not
    /// count them.
    virtual double passedSinceStep() { return 0; }

private:
    struct Timer {
        TimerCallback function;
        double wait;
        double elapsed = 0;
        float interval;
        unsigned repeat;
        unsigned born;
        bool dead = false;
    };
    struct Target {
        Object* key;
        WeakRef<Object> object;
        Ref<Object> hold;
        std::vector<std::unique_ptr<Timer>> timers;
        bool paused = false;
        bool updated = false;
        int priority = 0;
        unsigned born = 0;

        Timer* find(const TimerCallback& function) const;
        bool idle() const;
    };

    Target* find(Object* object) const;
    Target* obtain(Object* object, bool paused);
    void cancel(Target& target);
    void fire(Target& target, float seconds);
    void sortUpdates();
    void tidy();

    std::unordered_map<Object*, Target*> m_index;
    std::vector<std::unique_ptr<Target>> m_targets;
    std::vector<Target*> m_updates;
    float m_timeScale = 1;
    unsigned m_step = 0;
    int m_depth = 0;
    bool m_updatesChanged = false;
    bool m_untidy = false;
};

}  // namespace eng
