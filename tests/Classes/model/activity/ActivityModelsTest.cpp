/*
 * Drives the login reward, activity, weekly, achievement and daily task models with table rows,
 * server messages and clock changes, and checks the values, events and requests that result. A
 * table is written before the model that reads it is first used; then give sends a message, or
 * answer replies to a named request. Listeners are set before the step under test, and posts()
 * returns what came since it was last asked, so the order of checks matters.
 */
#include "common/Scripts.h"
#include "core/Format.h"
#include "core/Values.h"
#include "managers/Shortcuts.h"
#include "model/achievement/AchievementModel.h"
#include "model/activeness/ActivenessModel.h"
#include "model/activity/ActivityModel.h"
#include "model/item/ItemModel.h"
#include "model/loginreward/LoginRewardModel.h"
#include "model/user/UserModel.h"
#include "model/weekly/WeeklyModel.h"
#include "script_bridge/LuaModules.h"
#include "support/ModelTest.h"
#include "utils/TimeUtil.h"

using namespace navigation;
using namespace testing;

namespace {

// The members follow a comma, so they must not be empty or end in a comma themselves, or the JSON
// breaks.
std::string initialData(const std::string& members) {
    return R"({"timezone":"UTC0","ENABLE_AD":"0",)" + members + "}";
}

using LoginRewardModelTest = ModelTest;

TEST_F(LoginRewardModelTest, ReachedDaysAreClaimedOnce) {
    LoginRewardModel* model = models()->getLoginRewardModel();
    EXPECT_FALSE(model->IsHaveLoginAward());
    // loginAward has one bit for each claimed day, the lowest for the first. With 2 days reached
    // and mask 1, day 1 is claimed, day 2 can be claimed and day 3 is still ahead.
    give(R"({"loginAward":{"loginTimes":2,"loginAward":1}})");
    bool days[3];
    model->GetLoginAwardDays(days);
    EXPECT_THAT(days, ElementsAre(false, true, false));
    EXPECT_TRUE(model->IsHaveLoginAward());
    // 65536 would be 0 if cut to 16 bits; the model limits it to 3. Mask 7 is binary 111, so
    // nothing is left to claim.
    give(R"({"loginAward":{"loginTimes":65536,"loginAward":7}})");
    EXPECT_EQ(model->getLoginTimes(), 3);
    EXPECT_FALSE(model->IsHaveLoginAward());
    EXPECT_FALSE(model->isSynced);
}

TEST_F(LoginRewardModelTest, TheReelShowsEachPictureOfTheDayOnce) {
    // Some rows must not show up among the other pictures: the second copy of picture 3, the row
    // of 5 that repeats the winning picture 1, the row of kind 0 and the row of day 2.
    table("data/activity/loginReward",
          "kind|amount|picture|day\n6|100|1|1\n6|300|2|1\n7|200|3|1\n7|200|3|1\n7|5|1|1\n0|1|4|1\n7|1|5|2\n");
    loginreward::LoginRewardResult reel;
    // At 10 the coins of kind 6 are doubled, so 200 matches the row of 100, and the row of 300
    // shows 600. Kind 7 keeps its 200. At 30 the factor is 28, and 300 * 28 = 8400.
    models()->getLoginRewardModel()->getLoginAwardResult(1, 6, 200, 10, reel);
    EXPECT_EQ(reel.picture, 1);
    EXPECT_EQ(reel.amount, 200u);
    EXPECT_THAT(reel.otherPictures, UnorderedElementsAre(2, 3, 0, 0, 0));
    EXPECT_THAT(reel.otherAmounts, UnorderedElementsAre(600, 200, 0, 0, 0));
    models()->getLoginRewardModel()->getLoginAwardResult(1, 6, 8400, 30, reel);
    EXPECT_EQ(reel.picture, 2);

    // 1.12 to the power of 189.67 is above two thousand million: the coins stop at their limit.
    models()->getLoginRewardModel()->getLoginAwardResult(1, 6, UINT32_MAX, 190, reel);
    EXPECT_EQ(reel.amount, UINT32_MAX);
}

TEST_F(LoginRewardModelTest, GreetingsFollowTheServersDay) {
    table("data/welcome/welcome",
          "id|kind|date|from|to|picture|sound|text\n1|0|0|0|0|0|-|-\n7|1|2023/11/16|0|0|1|a|WelcomeNewYear\n"
          "8|2|0|8:00|9:30|1|b|WelcomeMorning\n");
    LoginRewardModel* model = models()->getLoginRewardModel();
    EXPECT_TRUE(model->getWelcomeOpen());
    // The zone arrives after the table is read.
    TimeUtil::init("CST-8");
    // CST-8 is a POSIX zone 8 hours ahead of UTC, so its midnight comes at 16:00 UTC, four hours
    // after kNoon, and begins the day named in the table.
    const unsigned midnight = kNoon + 4 * 3600;
    // Both ends of a range count: 28800 is 8:00 and 34200 is 9:30. The greeting tied to a date has
    // 0 for both times, so it lasts one second.
    const std::pair<int, int> cases[] = {{-1, 0},    {0, 7},     {1, 0},     {28799, 0},
                                         {28800, 8}, {34200, 8}, {34201, 0}, {86400, 0}};
    for (auto [second, id] : cases) {
        setServerTime(midnight + second);
        auto* greeting = model->getWelcomeData();
        EXPECT_EQ(greeting ? greeting->getId() : 0, id) << second;
    }
}

struct ActivityModelTest : ModelTest {
    static ActivityModel* activities() { return models()->getActivityModel(); }
};

TEST_F(ActivityModelTest, EachOnlineGiftWaitsForTheOneBefore) {
    // Rows with the same id form one gift. Its wait is taken from the first of them, 10 minutes
    // and not 99, and two of its three rewards reach the drop list.
    table("data/activity/timeprize",
          "id|minutes|type|reward|count\n1|5|6|0|1\n2|10|7|0|1\n2|99|88|0|1\n2|99|1|2001|2\n");
    EXPECT_FALSE(activities()->isOnlineAwardReceived());
    give(eng::format(R"({"onlineGift":{"onlineGift":1,"onlineGiftTs":%u}})", kNoon));
    EXPECT_TRUE(activities()->isOnlineAwardReceived());
    EXPECT_EQ(activities()->getNextOnlineAward()->getDropList()->count(), 2u);
    // The wait is 10 * 60 = 600 seconds from onlineGiftTs. At 9000 the unsigned difference must
    // stop at 0 and not wrap round.
    for (auto [passed, left] : {std::pair{100u, 500u}, {599, 1}, {600, 0}, {9000, 0}}) {
        setServerTime(kNoon + passed);
        EXPECT_EQ(activities()->getOnlineAwardCountdown(), left);
    }
    EXPECT_TRUE(activities()->showAward());
    give(eng::format(R"({"onlineGift":{"onlineGift":2,"onlineGiftTs":%u}})", kNoon + 9000));
    EXPECT_FALSE(activities()->showAward());
    EXPECT_EQ(activities()->getOnlineAwardCountdown(), 0u);
}

TEST_F(ActivityModelTest, OnlyLaterSoulPointsCountAsAGain) {
    auto* exchange = activities()->getSoulPointInfo();
    activities()->syncFromServer();
    // The 120 points of the first answer are the starting level, not a gain. If the entry of type
    // 2 replaced them with its 7, the later 150 would count as 143.
    answer("Activity_get",
           eng::format(R"({"activities":[{"type":16,"point":120,"endTs":%u,"recommend":[104,103]},
        {"type":2,"point":7}]})",
                       kNoon + 1));
    activities()->reset();
    activities()->syncFromServer();
    EXPECT_THAT(sent(), SizeIs(1));
    EXPECT_EQ(exchange->getSoulPointAdded(), 0);
    give(R"({"soulExchange":{"point":150}})");
    EXPECT_EQ(exchange->getSoulPointAdded(), 30);
    EXPECT_THAT(exchange->getWarriorID(), ElementsAre(104, 103));
    EXPECT_EQ(exchange->getSoulPointFromCardAtIndex(3), 220u);
    EXPECT_EQ(exchange->getSoulPointFromCardAtIndex(4), 0u);
    EXPECT_TRUE(exchange->isOpen());
    setServerTime(kNoon + 1);
    EXPECT_FALSE(exchange->isOpen());
}

TEST_F(ActivityModelTest, TheHubHearsOfSpecialAndDailyActivities) {
    listen(gameCenter(), "special activity changed", "daily activity changed");
    // Only the first of these three answers posts an event: the second repeats the same activity,
    // and the third closes without an activityId, which leaves type 5 in place.
    for (auto data :
         {R"({"isOpen":true,"activityId":5})", R"({"isOpen":true,"activityId":5})", R"({"isOpen":false})"})
        answer("Activity_getSpecial", data);
    EXPECT_EQ(activities()->getSpecialActivityType(), 5u);
    answer("System_init", initialData(R"("Daily":{"doubleType":4})"));
    EXPECT_EQ(activities()->getDailyActivityNavigationIndex(), kNavKingTomb);
    EXPECT_THAT(posts(), ElementsAre("special activity changed"));
    pass(1.1);
    EXPECT_THAT(posts(), ElementsAre("daily activity changed"));

    answer("Activity_getSpecial", R"({"isOpen":false,"activityId":5})");
    activities()->setDailyActivityType(8);
    EXPECT_EQ(activities()->getSpecialActivityType(), 0u);
    EXPECT_EQ(activities()->getDailyActivityNavigationIndex(), kNavNIL);

    // Type 8 has already led to kNavNIL, so another type is set first to show that an empty Daily
    // really resets it.
    activities()->setDailyActivityType(7);
    answer("System_init", initialData(R"("Daily":{})"));
    EXPECT_EQ(activities()->getDailyActivityNavigationIndex(), kNavNIL) << "a day without any";
}

using WeeklyModelTest = ModelTest;

TEST_F(WeeklyModelTest, TheServerOpensFeaturesAndSetsTheirWeather) {
    WeeklyModel* weekly = models()->getWeeklyModel();
    auto active = [&] {
        std::vector<int> features;
        for (int feature = 0; feature < 60; ++feature)
            if (weekly->isWeeklyActive(feature)) features.push_back(feature);
        return features;
    };
    answer("System_init", initialData(R"("weeklyTypes":[1,99],"weeklyActivities":[{"type":2,"weather":2}])"));
    EXPECT_THAT(active(), ElementsAre(kNavWeeklyAward, kNavChess, kNavMirage));
    listen(gameCenter(), "weekly update");
    give(R"({"weeklyActivities":[{"type":3,"weather":77}]})");
    give(R"({"weeklyActivity":{"type":1,"weather":3}})");
    EXPECT_THAT(posts(), ElementsAre("weekly update"));
    EXPECT_THAT(active(), ElementsAre(kNavWeeklyAward, kNavLoulan));
    EXPECT_TRUE(weekly->isWeekly(kNavChess));
    for (auto [type, effect] : {std::pair{1, -10}, {2, 20}, {3, 0}, {99, 0}})
        EXPECT_EQ(weekly->getWeatherEffect(type), effect);
}

TEST_F(WeeklyModelTest, APartOfADayCountsUntilTheyAreOpen) {
    answer("System_init", initialData(eng::format(R"("weeklyStartTs":%u)", kNoon)));
    // The count is the whole days left plus one: 86400 seconds give 2, 86399 give 1, and the start
    // second itself still gives 1. The feature opens one second later.
    for (auto [second, days] : {std::pair{-86400, 2u}, {-86399, 1}, {0, 1}, {1, 0}}) {
        setServerTime(kNoon + second);
        EXPECT_EQ(models()->getWeeklyModel()->getDaysToUnlock(), days);
        EXPECT_EQ(models()->getWeeklyModel()->isOpen(), days == 0);
    }
}

struct AchievementModelTest : ModelTest {
    static std::vector<std::string> texts(uint32_t category) {
        std::vector<std::string> found;
        for (auto* task : achievements()
                              ->getAchievementByCategory(achievement::TaskCategory(category))
                              ->each<achievement::TaskInfo>())
            found.push_back(task->getText());
        return found;
    }
};

TEST_F(AchievementModelTest, CompletedTasksComeFirstByTypeAndTheRestByScore) {
    table("data/task/task",
          "id|task|name|category|type|colour|follows|target|type|reward|count|score|text\n"
          "1|11||1|6|1|0|3|6|0|1|10|a%u\n2|12||1|2|1|0|3|6|0|1|50|b%u/%u\n3|13||1|1|1|0|3|6|0|1|40|c%u/%u\n"
          "4|14||1|9|1|0|3|6|0|1|20|d%u/%u\n5|15||2|1|1|0|3|6|0|1|5|e%u/%u\n");
    listen(achievements(), "achievement_update");
    achievements()->getListFromServer();
    answer("Task_lists", R"({"tasks":[{"task_id":13,"category":1,"state":1,"progress":2},
        {"task_id":14,"category":257,"state":1},{"task_id":11,"category":1,"state":2},
        {"task_id":12,"category":1,"state":2,"progress":9},{"task_id":15,"category":3,"state":2}]})");
    // Tasks in state 2 come first, type 2 before type 6; the others follow by rising score, 20
    // before 40. Progress 9 is cut to the target of 3.
    EXPECT_THAT(texts(1), ElementsAre("b3/3", "a3", "d0/3", "c2/3"));
    EXPECT_THAT(texts(3), IsEmpty());
    EXPECT_EQ(achievements()->getAchievedNumByCate(achievement::kFirstTaskCategory), 2u);
    // The total covers the whole table, done or not: 10 + 50 + 40 + 20 + 5.
    EXPECT_EQ(achievements()->getTotalScore(), 125u);

    achievements()->getAward(11);
    // A refusal posts nothing, and the same award can be asked for again afterwards.
    refuse("Task_getAward", "9999");
    achievements()->getAward(11);
    answer("Task_getAward", R"({"tasks":[]})");
    EXPECT_THAT(posts(), ElementsAre("achievement_update", "show drops", "achievement_update"));
    EXPECT_THAT(texts(1), IsEmpty());
}

TEST_F(AchievementModelTest, TheServerNamesTheNextRewardForTheScore) {
    listen(achievements(), "achievement_scoreaward");
    listen(gameCenter(), "achievement_flash");
    give(R"({"achievement_msg":{"CompleteNum":3,"Score":90,"ScoreRewardId":2}})");
    EXPECT_EQ(posted<eng::Integer>("achievement_flash")->get(), 3);
    // Without a ScoreRewardId the drops are shown but the current reward stays. Id 5 has no
    // reward, so the next answer clears it.
    answer("Task_getScoreAward", "{}");
    EXPECT_EQ(achievements()->getScoreReward()->getScore(), 80u);
    answer("Task_getScoreAward", R"({"ScoreRewardId":5})");
    EXPECT_EQ(achievements()->getScoreReward(), nullptr);
    EXPECT_THAT(posts(), ElementsAre("achievement_scoreaward", "achievement_flash", "show drops",
                                     "show drops", "achievement_scoreaward"));
}

struct ActivenessModelTest : ModelTest {};

TEST_F(ActivenessModelTest, PartialUpdatesCountAfterAFullOneEvenAnEmptyOne) {
    listen(dailyTasks(), "update activeness");
    const char* partial =
        R"({"activeness":{"changeOnly":1,"point":50,"list":[{"id":3,"times":3},{"id":99}]}})";
    // Until a complete list has come, a partial message sets the points, but its list is ignored
    // and no event is posted.
    give(partial);
    EXPECT_EQ(dailyTasks()->getPoint(), 50u);
    EXPECT_EQ(dailyTasks()->getActiveness(3), nullptr);
    EXPECT_THAT(posts(), IsEmpty());

    // A message without changeOnly is complete, and even an empty list lets later partial ones
    // count. Those change just the tasks they name, so the message for id 1 leaves id 3 alone.
    give(R"({"activeness":{"list":[]}})");
    give(partial);
    give(R"({"activeness":{"changeOnly":1,"list":[{"id":1,"times":4}]}})");
    EXPECT_TRUE(dailyTasks()->getActiveness(3)->isTargetAchieved());
    EXPECT_FALSE(dailyTasks()->getActiveness(1)->isTargetAchieved());
    give(R"({"activeness":{"point":0}})");
    EXPECT_EQ(dailyTasks()->getActiveness(3), nullptr);
}

TEST_F(ActivenessModelTest, AReachedTierPaysOut) {
    give(R"({"user":{"lv":5,"coin":1,"point":2},"activeness":{"point":40,"rewards":[20]}})");
    EXPECT_FALSE(dailyTasks()->getActivenessInfo(3)->isUnlocked());
    EXPECT_TRUE(dailyTasks()->getActivenessInfo(4)->isUnlocked());
    EXPECT_EQ(dailyTasks()->getAwardInfo(40)->getAwardItems()->count(), 2u);
    EXPECT_TRUE(dailyTasks()->hasAwardDrawable());

    listen(dailyTasks(), "draw activenesses award");
    expectError("item info error");
    // Item 9 causes the expected error and is passed over, while 3 of item 2001 still arrive.
    // Coins and points are added to what the player had: 1 + 10 and 2 + 20.
    answer("Activeness_getReward",
           R"({"actvns_reward":{"coin":10,"point":20,"items":[{"itemId":9},{"itemId":2001,"num":3}]}})",
           R"({"point":40})");
    EXPECT_THAT(posts(), ElementsAre("draw activenesses award", "show drops"));
    EXPECT_EQ(player()->getCoins(), 11u);
    EXPECT_EQ(player()->getPoints(), 22u);
    EXPECT_EQ(itemsHeld(2001), 3u);
    EXPECT_FALSE(dailyTasks()->hasAwardDrawable());
}

TEST_F(ActivityModelTest, ScriptsReadActivitiesAndUnlockFeatures) {
    give(R"({"user":{"lv":60}})");
    Scripts scripts;
    luaopen_ZELK(scripts.state());
    // Lua counts from 1, so [1] is the first warrior. The and/or forms print a word in place of a
    // truth value, which the check can look for.
    auto printed = scripts.run(R"(
        local data = DataManager:sharedDataManager()
        data:getActivityModel():parseSoulExchange('{"recommend":[107]}')
        print(data:getActivityModel():getSoulPointInfo():getWarriorID()[1])
        print(data:getWeeklyModel():getWeeklyList():first():getNavType() == kNavChess and "chess")
        local tree = data:getNavigationModel()
        tree:setUnlockStatus({kNavTower}, false)
        print(tree:getNavigationNodeByNavType(kNavTower):isUnlocked() or "locked")
        print(AwardItemInfo.kAwardTypeEquip))");
    EXPECT_THAT(printed, IsSupersetOf({"107", "chess", "locked", "4"}));
}

}  // namespace
