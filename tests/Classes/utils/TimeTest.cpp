/*
 * Checks TimeUtil's calendar in fixed time zones and the timers that run by the server's time. A
 * timer test hands over a time with syncServerTime() and then lets the Stage make a frame, in
 * which due timers fire. Where fractions of a second matter, the device's clock is held as well
 * and let go at the end. The timers are shared by the whole program, so each of these tests purges
 * them before it ends.
 */
#include <gmock/gmock.h>

#include "common/Stage.h"
#include "core/Clock.h"
#include "managers/GameManager.h"
#include "utils/Json.h"
#include "utils/OwnedTimer.h"
#include "utils/TimeUtil.h"
#include "utils/TimerUtil.h"

using namespace testing;

TEST(TimeUtil, DatesFollowTheServersZone) {
    // In this notation the sign is turned round: "CST-8" lies eight hours ahead of UTC, so
    // 22:13:20 UTC becomes 06:13:20 of the next day.
    TimeUtil::init("CST-8");
    ASSERT_TRUE(TimeUtil::isInited());
    constexpr uint32_t time = 1700000000;  // Wednesday, 15 November 2023, 06:13:20
    constexpr uint32_t midnight = time - (6 * 3600 + 13 * 60 + 20);
    EXPECT_EQ(TimeUtil::getStartTimeOfToday(time), midnight);
    EXPECT_EQ(TimeUtil::getStartTimeOfTomorrow(time), midnight + 86400);
    EXPECT_EQ(TimeUtil::getTimeDiffToTomorrow(midnight + 86400 - 30), 30u);
    EXPECT_EQ(TimeUtil::getTimeToday(time, 12, 1, 0), midnight + 12 * 3600 + 60);
    // The result is a point in time and not the span until then.
    EXPECT_EQ(TimeUtil::getTimeToFuture(time, 2023, 11, 15, 0, 0, 1), midnight + 1);
    EXPECT_EQ(TimeUtil::getHour(time), 6u);
    EXPECT_EQ(TimeUtil::getWeekday(time), 3);
    // Weeks run from Monday as 1 to Sunday as 7; four days after a Wednesday is a Sunday.
    EXPECT_EQ(TimeUtil::getWeekday(time + 4 * 86400), 7);
    // The first time is subtracted from the second, and the result keeps its sign.
    EXPECT_EQ(TimeUtil::getDiff(time, time - 5), -5);
    EXPECT_EQ(TimeUtil::getCompleteTimeString(time), "2023-11-15 06:13");
    EXPECT_EQ(TimeUtil::formatTime(time, "%d/%m %S"), "15/11 20");
}

// The clock goes back at three on this Sunday. Adding 86400 seconds to its midnight would end at
// 23:00 of the same day, and noon comes 13 hours after midnight, not 12. The three times tried are
// midnight, the first 02:00 and the last second of the day.
TEST(TimeUtil, DaysWithAChangeOfTheClock) {
    TimeUtil::init("CET-1CEST,M3.5.0,M10.5.0/3");
    constexpr uint32_t sunday = 1698530400;  // 29 October 2023, 00:00: 25 hours long
    constexpr uint32_t monday = sunday + 25 * 3600;
    for (uint32_t time : {sunday, sunday + 3600 * 2, monday - 1}) {
        EXPECT_EQ(TimeUtil::getStartTimeOfToday(time), sunday);
        EXPECT_EQ(TimeUtil::getStartTimeOfTomorrow(time), monday);
        EXPECT_EQ(TimeUtil::getTimeToday(time, 12, 0, 0), monday - 12 * 3600);
    }
}

// The largest unit in the format takes what larger ones would have held: 3725 seconds are 01:02:05
// with hours and 62:05 without. With units, their names replace the separator. A format that does
// not use the given separator yields an empty text, and a negative time counts as zero.
TEST(TimeUtil, Durations) {
    struct {
        int seconds;
        const char* format;
        bool withUnits;
        const char* text;
    } cases[] = {
        {3725, "%H:%M:%S", false, "01:02:05"},
        {3725, "%M:%S", false, "62:05"},
        {90000, "%H:%M:%S", false, "25:00:00"},
        {90061, "%D:%H:%M:%S", true, "01Time_Day01Time_Hour01Time_Minute01Time_Second"},
        {59, "%H-%M", false, ""},
        {-5, "%H:%M:%S", false, "00:00:00"},
    };
    for (auto& [seconds, format, withUnits, text] : cases)
        EXPECT_EQ(TimeUtil::getSeconds2String(seconds, format, ":", "%02d", withUnits), text);
}

namespace {

// Keeps the seconds handed over at each firing, so a test sees both how often a timer fired and
// how much time it was told had passed.
struct Countdown : eng::Object {
    void onTick(float seconds) { ticks.push_back(seconds); }
    std::vector<float> ticks;
};

// Hands a ready answer straight to the game's handler, so the server's time can be set without a
// request.
void syncServerTime(unsigned time) {
    Json::Value answer;
    answer["code"] = "0000";
    answer["ts"] = time;
    GameManager::sharedGameManager()->onSyncTime({}, answer);
}

}  // namespace

TEST(TimerUtil, FollowsTheServersClock) {
    Stage stage;
    auto once = eng::Ref(eng::make<Countdown>()), repeated = eng::Ref(eng::make<Countdown>());
    auto timers = TimerUtil::sharedTimerUtil();
    timers->scheduleOnce(once.get(), &Countdown::onTick, 2);
    timers->schedule(repeated.get(), &Countdown::onTick, 1);
    stage.step(3);
    EXPECT_THAT(once->ticks, IsEmpty()) << "the server has not told the time";

    syncServerTime(1000);
    // The first known time merely starts the clock; the jump to 1000 is not counted as time
    // passed.
    stage.frame();
    EXPECT_THAT(once->ticks, IsEmpty());

    GameManager::sharedGameManager()->SyncGame();
    stage.frame();
    syncServerTime(1060);
    stage.frame();
    // Sixty seconds passed in one step. Both timers are told the whole span, though they were due
    // after two seconds and one.
    EXPECT_THAT(once->ticks, ElementsAre(FloatNear(60, 1)));
    EXPECT_THAT(repeated->ticks, ElementsAre(FloatNear(60, 1))) << "at most once in a step";

    // A clock set back makes the timers count anew from 500. The two frames there bring no tick,
    // and 502 is enough for the next one.
    syncServerTime(500);
    stage.frame();
    stage.frame();
    EXPECT_THAT(repeated->ticks, SizeIs(1));
    syncServerTime(502);
    stage.frame();
    EXPECT_THAT(repeated->ticks, SizeIs(2));

    TimerUtil::purgeTimerUtil();
    syncServerTime(600);
    stage.frame();
    EXPECT_THAT(repeated->ticks, SizeIs(2));
}

TEST(TimerUtil, ATimerNeverFiresBeforeItsTime) {
    using namespace std::chrono_literals;
    Stage stage;
    std::chrono::microseconds now = 5000s;
    // Moves the held device time forward; the server's time runs on with it from the last
    // synchronisation.
    auto wait = [&](std::chrono::microseconds time) { eng::holdDeviceTime(now += time); };
    wait(0s);
    syncServerTime(1000);
    auto timers = TimerUtil::sharedTimerUtil();
    // The first one starts the clock, the second one starts in the middle of a step.
    for (int i = 0; i < 2; ++i) {
        auto timer = eng::Ref(eng::make<Countdown>());
        wait(90ms);
        timers->schedule(timer.get(), &Countdown::onTick, 1);
        wait(10ms);
        stage.frame();
        // With the 10 ms before, 995 ms have passed since scheduling, and the 5 ms below complete
        // the second. In the second round the last frame lies 90 ms before scheduling; counted
        // from that frame, it would already be 1085 ms here and the timer would fire too early.
        wait(985ms);
        stage.frame();
        EXPECT_THAT(timer->ticks, IsEmpty()) << i;
        wait(5ms);
        stage.frame();
        EXPECT_THAT(timer->ticks, ElementsAre(FloatNear(1, 1e-3f))) << i;
        wait(1s);
        stage.frame();
        EXPECT_THAT(timer->ticks, SizeIs(2)) << i;
        timers->unscheduleAll(timer);
    }
    TimerUtil::purgeTimerUtil();
    eng::holdDeviceTime({});
}

TEST(OwnedTimer, AnHourIsAwaitedAlsoWhenTheClockWasSetBackAndForth) {
    using namespace std::chrono_literals;
    Stage stage;
    auto alarm = eng::Ref(eng::make<Countdown>());
    OwnedTimer timer;
    eng::holdDeviceTime(5000s);
    syncServerTime(1000);
    timer.at(1010, {alarm.get(), &Countdown::onTick});
    // The forward steps add up to 5 + 2 + 4 = 11 seconds, more than the ten awaited. A timer that
    // summed them would fire here, though the clock has not reached 1010.
    for (unsigned time : {1005, 1003, 1005, 1009}) {
        syncServerTime(time);
        stage.frame();
        EXPECT_THAT(alarm->ticks, IsEmpty()) << time;
    }
    // One second on the device takes the server's time from 1009 to 1010.
    eng::holdDeviceTime(5001s);
    stage.frame();
    EXPECT_THAT(alarm->ticks, SizeIs(1));
    TimerUtil::purgeTimerUtil();
    eng::holdDeviceTime({});
}

TEST(TimerUtil, TimersOfNodesEndWithTheScene) {
    struct View : eng::Node {
        void onTick(float) { ++ticks; }
        int ticks = 0;
    };
    Stage stage;
    eng::Ref<View> view = eng::make<View>();
    stage.add(view);
    TimerUtil::sharedTimerUtil()->scheduleOnScene(view.get(), &View::onTick, 1);
    for (unsigned time : {1000, 1002}) {
        syncServerTime(time);
        stage.frame();
    }
    EXPECT_EQ(view->ticks, 1);
    view->removeFromParent();
    syncServerTime(1004);
    stage.frame();
    EXPECT_EQ(view->ticks, 1);
    // The timer has let go of the node too; `view` alone still holds it.
    EXPECT_EQ(view->retainCount(), 1u);
    TimerUtil::purgeTimerUtil();
}

TEST(TimerUtil, TimersOfNodesWaitForTheScene) {
    struct View : eng::Node {
        void onTick(float) { ++ticks; }
        void onAlarm(float) { ++alarms; }
        int ticks = 0, alarms = 0;
    };
    Stage stage;
    auto at = [&](unsigned time) {
        syncServerTime(time);
        stage.frame();
    };
    eng::Ref<View> view = eng::make<View>();
    timers()->scheduleOnScene(view.get(), &View::onTick, 1, 5);
    timers()->scheduleOnceOnScene(view.get(), &View::onAlarm, 1);
    for (unsigned time : {1000, 1010}) at(time);
    EXPECT_EQ(view->ticks + view->alarms, 0);
    EXPECT_EQ(view->retainCount(), 1u) << "a node that never enters is not held";
    stage.add(view);
    // The times count from entering the scene at 1010. The five seconds' delay rules out 1012 and
    // 1014, so the ticks come at 1016 and 1018. The alarm needs one second and comes at 1012.
    for (unsigned time : {1012, 1014, 1016, 1018}) at(time);
    EXPECT_EQ(view->ticks, 2);
    EXPECT_EQ(view->alarms, 1);
    TimerUtil::purgeTimerUtil();
}
