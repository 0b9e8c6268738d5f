/*
 * Drives a scheduler of its own by hand, without a director, and checks when timers fire, with how
 * much time and for how long they hold their target. Tickers record the seconds of each call and
 * can run a function from inside it, which lets the tests schedule, cancel or clear in the middle
 * of a step.
 */
#include "scene/Scheduler.h"

#include <gtest/gtest.h>

namespace {

using namespace eng;

struct Ticker : Object {
    std::vector<float> ticks;
    std::function<void()> onTick;
    // Must be set before the ticker is scheduled for updates, which write to it without a check.
    std::vector<int>* order = nullptr;
    int number = 0;
    static inline int alive = 0;
    Ticker() { ++alive; }
    ~Ticker() override { --alive; }
    void tick(float seconds) {
        ticks.push_back(seconds);
        if (onTick) onTick();
    }
    void other(float) {}
    void update(float) override { order->push_back(number); }
};

struct SchedulerTest : testing::Test {
    Scheduler scheduler;
    Ref<Ticker> ticker = Ref<Ticker>::adopt(new Ticker);
    // Target and method together name a timer, so the same pair serves to schedule it and to ask
    // for it.
    TimerCallback tick{ticker.get(), &Ticker::tick};
    // No frame ends by itself here, so objects still waiting in the pool are let go by hand before
    // another test counts them.
    ~SchedulerTest() override { ReleasePool::emptyFramePool(); }
    void steps(int count, float seconds) {
        while (count--) scheduler.update(seconds);
    }
};

TEST_F(SchedulerTest, FiresAfterIntervalsWithTheTimeThatPassed) {
    scheduler.schedule(tick, 0.3f);
    // Nine steps of 0.1 s must give three calls even though such floats do not add up exactly.
    steps(9, 0.1f);
    ASSERT_EQ(ticker->ticks.size(), 3u);
    EXPECT_NEAR(ticker->ticks[0], 0.3f, 1e-5);
    scheduler.update(3600);
    EXPECT_EQ(ticker->ticks.size(), 4u) << "one call for the whole gap";
    EXPECT_NEAR(ticker->ticks[3], 3600, 1e-2);
}

TEST_F(SchedulerTest, CountsRepeatsAndDelays) {
    // Two repeats after the first call make three calls, due at 0.5, 0.7 and 0.9 s, well within
    // the two seconds of steps.
    scheduler.schedule(tick, 0.2f, 2, 0.5f);
    steps(20, 0.1f);
    ASSERT_EQ(ticker->ticks.size(), 3u);
    EXPECT_NEAR(ticker->ticks[0], 0.5f, 1e-5);
    EXPECT_NEAR(ticker->ticks[1], 0.2f, 1e-5);
    EXPECT_FALSE(scheduler.isScheduled(tick));
}

TEST_F(SchedulerTest, NeverRunsNewTimersInThePresentStep) {
    scheduler.scheduleOnce(tick);
    ticker->onTick = [&] {
        // Schedules itself again from inside the call, twice in all; each new timer has to wait
        // for a later step.
        if (ticker->ticks.size() < 3) scheduler.scheduleOnce(tick);
    };
    scheduler.update(0.1f);
    EXPECT_EQ(ticker->ticks.size(), 1u);
    steps(5, 0.1f);
    EXPECT_EQ(ticker->ticks.size(), 3u);
}

TEST_F(SchedulerTest, CancellingAllAndStartingAnewInsideTheCallLeavesTheNewTimer) {
    scheduler.schedule(tick, 0);
    scheduler.schedule({ticker.get(), &Ticker::other}, 0);
    ticker->onTick = [&] {
        // Removes the timer that is just being called. The new one has the same target and method,
        // so finishing the old one must not take it away too; at 0.8 s it is not yet due.
        scheduler.unscheduleAll(ticker);
        scheduler.schedule(tick, 1);
    };
    scheduler.update(0.1f);
    EXPECT_TRUE(scheduler.isScheduled(tick));
    EXPECT_FALSE(scheduler.isScheduled({ticker.get(), &Ticker::other}));
    steps(2, 0.4f);
    EXPECT_EQ(ticker->ticks.size(), 1u);
}

TEST_F(SchedulerTest, ClearingItInsideACallEndsTheStep) {
    auto later = Ref<Ticker>::adopt(new Ticker);
    scheduler.schedule(tick, 0);
    scheduler.schedule({later.get(), &Ticker::tick}, 0);
    // The second ticker is next in this very step and must no longer be called.
    ticker->onTick = [&] { scheduler.clear(); };
    steps(2, 0.1f);
    EXPECT_EQ(ticker->ticks.size(), 1u);
    EXPECT_TRUE(later->ticks.empty());
}

TEST_F(SchedulerTest, HoldsTargetsUntilTheyEndUnlessSuspended) {
    // No repeats: the timer ends with its first call, and with it the scheduler's hold on the
    // ticker.
    scheduler.schedule(tick, 0.1f, 0);
    ticker = nullptr;
    EXPECT_EQ(Ticker::alive, 1);
    scheduler.update(0.1f);
    EXPECT_EQ(Ticker::alive, 0);

    ticker = Ref<Ticker>::adopt(new Ticker);
    scheduler.schedule({ticker.get(), &Ticker::tick}, 0);
    {
        ReleasePool pool;
        scheduler.suspend(ticker);
    }
    scheduler.update(1);
    EXPECT_TRUE(ticker->ticks.empty());
    // A suspended target is not held, so it ends here, and the update below has to get by without
    // it.
    ticker = nullptr;
    EXPECT_EQ(Ticker::alive, 0);
    scheduler.update(1);
}

TEST_F(SchedulerTest, UpdatesGoByPriority) {
    std::vector<int> order;
    std::vector<Ref<Ticker>> tickers;
    for (int priority : {5, -1, 0}) {
        tickers.push_back(Ref<Ticker>::adopt(new Ticker));
        tickers.back()->order = &order;
        tickers.back()->number = priority;
        scheduler.scheduleUpdate(tickers.back(), priority);
    }
    scheduler.update(1);
    scheduler.pause(tickers[1]);
    scheduler.unscheduleUpdate(tickers[0]);
    scheduler.update(1);
    // The first step calls all three by rising priority; in the second one is paused and one
    // removed, which leaves 0.
    EXPECT_EQ(order, (std::vector<int>{-1, 0, 5, 0}));
}

}  // namespace
