/*
 * Checks how the user model turns server data into the player's amounts, level-ups, recovery
 * timers, VIP limits and privileges. Data enters through give or answer, lands in the shared
 * player object, and shows itself as events, requests or changed amounts. Reading the posts also
 * empties them, so a test sees just what happened since the last look. Times are counted from
 * kNoon, and the expected numbers follow from the small tables that the fixture sets up before a
 * test begins.
 */
#include "model/user/UserModel.h"

#include "managers/GameManager.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "support/ModelTest.h"

using namespace testing;
using namespace user_zelk;

namespace {

class UserModelTest : public ModelTest {
protected:
    // Level 6 is reached at a total of 500 experience and level 7, the highest, at 700. The caps
    // for levels 5, 6 and 7 are 50, 60 and 70 for power and 20, 21 and 22 for endurance. VIP level
    // 2 has no row, and the VIP rows stand out of order.
    UserModelTest() {
        table("data/game/game_config",
              "key|value\nUSER_LEVEL_MAX|7\nUSER_POWER_REFRESH_INTERVAL|300\nENDUR_REFRESH_INTERVAL|900\n"
              "PVE_RUSH_CD_TIME|600\n");
        table("data/user/user_lv_exp",
              "level|exp|total|power|endurance\n5|100|400|50|20\n6|200|500|60|21\n7|300|700|70|22\n");
        table("data/user/user_up_award", "level|coins|points|positions\n6|600|6|2\n7|700|7|3\n");
        table("data/user/vips",
              "level|points|text|power|ratio|item|box|arena|practice|friends|resets\n"
              "3|1005|a\\nb|4|1.1|11|12|13|14|15|16\n1|60|c|2|1|0|0|0|8|0|0\n");
        table("data/privilege/privileges", "id|text|a|b|c|d\n1|Sweep|0|1|0|1\n2|Enhance|1|0|0|0\n");
        listen(player(), "update useinfo");
        listen(gameCenter(), "user levelup", "user viplevelup");
        listen(users(), "pve rush time", "get privileges");
    }
    static UserModel* users() { return models()->getUserModel(); }
    void giveUser(const std::string& members) { give(R"({"user":{)" + members + "}}"); }
    // Drops the events of the starting data, so that later checks see only what the test itself
    // causes.
    void startAs(const std::string& members) {
        giveUser(members);
        posts();
    }
    // Yields one JSON member whose time lies the given seconds after kNoon, or before it when
    // negative.
    static std::string at(const char* member, int seconds) {
        return eng::format(R"("%s":%u)", member, kNoon + seconds);
    }
};

}  // namespace

TEST_F(UserModelTest, OnlyTheLastLevelReachedIsAwarded) {
    // The uid does not fit a signed 32-bit number, and 5e9 coins do not fit 32 bits at all.
    giveUser(R"("uid":4000000001,"lv":5,"coin":5e9,"point":10,"pow":3,"endurance":30,"powerPillCost":5)");
    EXPECT_THAT(posts(), ElementsAre("update useinfo")) << "the first word of the server is no level-up";
    EXPECT_TRUE(users()->checkCurrentUser(4000000001));

    giveUser(R"("lv":7,"vip":3,"lastRush":9)");
    EXPECT_THAT(posts(), ElementsAre("pve rush time", "update useinfo", "update useinfo", "user levelup",
                                     "user viplevelup"))
        << "the award is to be seen too";
    // Only the 700 coins and 7 points of level 7 are added, although level 6 with its 600 and 6
    // was passed on the way.
    EXPECT_EQ(player()->getCoins(), 5'000'000'700u);
    EXPECT_EQ(player()->getPoints(), 17u);
    // This equals the level 7 cap of 70 plus the powerPillCost of 5 given above.
    EXPECT_EQ(player()->getPower(), 75);
    EXPECT_EQ(player()->getEndurance(), 30) << "what is above the cap stays";
}

TEST_F(UserModelTest, ALevelOfWhichOnlyTheNextFetchTellsIsInTheAmountsAlready) {
    startAs(R"("lv":5,"point":10)");
    models()->resetData();
    EXPECT_EQ(player()->getUserLv(), 5) << "the screen goes on showing the player";
    // No level is named here, so the level in the next message is still the first one told since
    // the reset. Its 16 points are taken as they stand, without the 6 of the award on top.
    giveUser(R"("point":11)");
    giveUser(R"("lv":6,"point":16)");
    EXPECT_THAT(posts(), Not(Contains("user levelup")));
    EXPECT_EQ(player()->getPoints(), 16u);

    GameManager::sharedGameManager()->initDatas();
    giveUser(R"("lv":7)");
    EXPECT_THAT(posts(), Not(Contains("user levelup"))) << "another player has logged in";
    // A level is known again after this line, so the step from 5 to 6 counts as a real level-up.
    startAs(R"("lv":5)");
    giveUser(R"("lv":6)");
    EXPECT_THAT(posts(), Contains("user levelup"));
}

TEST_F(UserModelTest, AGainRaisesOneLevelAtMost) {
    startAs(R"("lv":5,"exp":450)");
    // 450 + 49 = 499, one short of the 500 that level 6 needs.
    player()->addExp(49);
    EXPECT_EQ(player()->getUserLv(), 5);
    player()->addExp(1);
    EXPECT_THAT(posts(), ElementsAre("update useinfo", "update useinfo", "update useinfo", "user levelup"));
    EXPECT_EQ(player()->getCoins(), 600u);

    startAs(R"("lv":5,"exp":450,"pow":99)");
    // 1450 would be enough for level 7, yet one call goes up a single level. The events wait for
    // the half second, while level and experience change at once.
    player()->addExp(1000, 0.5f);
    EXPECT_EQ(player()->getUserLv(), 6);
    EXPECT_EQ(player()->getPower(), 99) << "what is above the cap stays";
    EXPECT_THAT(posts(), IsEmpty());
    pass(1);
    EXPECT_THAT(posts(), UnorderedElementsAre("update useinfo", "update useinfo", "user levelup"));
    player()->addExp(1);
    EXPECT_EQ(player()->getUserLv(), 7);
    player()->addExp(1);
    EXPECT_EQ(player()->getUserExp(), 1451u) << "nothing is gained at the highest level";
}

TEST_F(UserModelTest, AmountsNeitherWrapNorTakeNonsense) {
    startAs(R"("lv":5,"coin":100,"point":10,"pow":3,"endurance":2)");
    // Negative, oversized and wrongly typed values must leave the former amounts in place.
    giveUser(R"("lv":-1,"coin":1e30,"point":"many","pow":[1],"endurance":1e12)");
    giveUser(R"("coin":-5)");
    give(R"({"user":7,"point":null,"coin_change":-3,"privileges":"none"})");
    posts();
    // Setting the amount a player already has posts nothing, so the silence proves that 100 coins
    // and 10 points survived the nonsense.
    player()->updateCoins(100);
    player()->updatePoints(10);
    EXPECT_THAT(posts(), IsEmpty());

    give(R"({"point":25,"coin_change":4000000000})");
    EXPECT_EQ(player()->getCoins(), 4'000'000'100u);
    // Gains stop at the largest 32-bit value and losses stop at zero; passing false to changePower
    // takes away.
    player()->changePoints(INT64_MAX);
    EXPECT_EQ(player()->getPoints(), UINT32_MAX);
    player()->changeCoins(INT64_MIN);
    player()->changePower(UINT32_MAX, false);
    player()->changeEnduranceBy(-3);
    EXPECT_EQ(player()->getCoins() + player()->getPower() + player()->getEndurance(), 0u);
}

TEST_F(UserModelTest, PowerCountsDown) {
    // The wait for the next point is the rest of the 300 second interval, and the full time adds
    // 300 for each further point missing. At 47 of 50 after 750 seconds that is 150, then 150 + 2
    // x 300 = 750. Points already due are not deducted, and a start in the future counts as due
    // now.
    struct {
        int power, elapsed;
        uint32_t next, full;
    } cases[] = {{47, 0, 300, 900}, {47, 750, 150, 750}, {47, 600, 0, 600}, {47, 601, 299, 899},
                 {49, 1, 299, 299}, {50, 750, 0, 0},     {51, 750, 0, 0},   {47, -5, 0, 600}};
    for (auto& c : cases) {
        startAs(eng::format(R"("lv":5,"pow":%d,%s)", c.power, at("up_ts", -c.elapsed)));
        EXPECT_EQ(player()->getPowerRecTime(false), c.next) << c.elapsed;
        EXPECT_EQ(player()->getPowerFullTime(), c.full) << c.elapsed;
    }
    startAs(at("up_ts", -10));
    // An interval of zero must neither be divided by nor hand out points.
    models()->getConfigModel()->setConfigByKey("USER_POWER_REFRESH_INTERVAL", "0");
    EXPECT_EQ(player()->getPowerRecTime(true), 0u);
    EXPECT_EQ(player()->getPower(), 47);
}

TEST_F(UserModelTest, ADuePointIsAddedOnce) {
    startAs(R"("lv":5,"pow":51,)" + at("up_ts", -300));
    player()->getPowerRecTime(true);
    EXPECT_EQ(player()->getPower(), 51) << "it is above its cap";
    startAs(R"("lv":5,"pow":1,"endurance":1,)" + at("up_ts", -300) + "," + at("endu_up_ts", -300));
    // The second call must not add the same point again, so a single event is expected. Endurance
    // has 600 of its 900 seconds left.
    for (int call = 0; call < 2; ++call) {
        EXPECT_EQ(player()->getPowerRecTime(true), 0u);
        EXPECT_EQ(player()->getEnduRecTime(true), 600u);
    }
    EXPECT_THAT(posts(), ElementsAre("update useinfo"));
    // Two power intervals have passed since the first point, but one call adds one point, giving 3
    // and not 4.
    setServerTime(kNoon + 600);
    player()->getPowerRecTime(true);
    player()->getEnduRecTime(true);
    EXPECT_EQ(player()->getPower(), 3);
    EXPECT_EQ(player()->getEndurance(), 2);
    // 18 points are missing up to 20; one is due at once and the other 17 take 900 seconds each.
    EXPECT_EQ(player()->getEnduFullTime(), 17u * 900);
}

TEST_F(UserModelTest, TheSweepCostsAPointForEachMinuteBegun) {
    // 539 seconds after the last sweep 61 remain, which is two minutes begun; 60 remaining cost
    // one. A sweep dated in the future waits no longer than the full 600, and a finished wait goes
    // negative but costs nothing.
    for (auto [ago, wait, cost] : {std::array{-50, 600, 10}, {539, 61, 2}, {540, 60, 1}, {700, -100, 0}}) {
        startAs(at("lastRush", -ago));
        EXPECT_EQ(player()->getRushCD(), wait);
        EXPECT_EQ(player()->getRushCDCost(), uint32_t(cost));
    }
}

TEST_F(UserModelTest, VipLevels) {
    VipInfo* third = users()->getVipInfoByVipLevel(3);
    EXPECT_EQ(third->getVipDesc(), "a\nb");
    // A tenth of the 1005 points, with the remainder dropped.
    EXPECT_EQ(third->getRmb(), 100u);
    // The comparison is exact: the value sits one float step above 1.1f.
    EXPECT_EQ(third->getPrestigeRatio(), std::nextafter(1.1f, 2.0f));
    EXPECT_EQ(third->getTeamResetMax(), 16u);
    std::string_view nineCells[] = {"1", "60", "", "2", "1", "0", "0", "0", "8"};
    EXPECT_EQ(createRecord<VipInfo>(TableRow(nineCells, 9))->getRmb(), 8u) << "a short table names the price";
    EXPECT_EQ(users()->getMaxVipLevel(), 3);

    startAs(R"("tamount":100,"pow_times":1)");
    // 1005 less the 100 already paid. Level 1 needs only 60 and level 2 has no row, so both cost
    // nothing.
    EXPECT_EQ(users()->getToVipLevelCost(3), 905u);
    EXPECT_EQ(users()->getToVipLevelCost(1) + users()->getToVipLevelCost(2), 0u);
    // The allowance of the level less the one purchase made; levels without a row allow none.
    for (auto [level, left] : {std::pair{0, 0u}, {1, 1u}, {2, 0u}, {3, 3u}}) {
        player()->setVipLevel(level);
        EXPECT_EQ(player()->getRemainBuyPowTimes(), left) << level;
    }
}

TEST_F(UserModelTest, AsksForThePlayerWhileLoggedIn) {
    pass(250);
    EXPECT_THAT(sent(), IsEmpty());
    users()->setLogin(true);
    giveUser(at("up_ts", 250));
    // 190 seconds are too few for a request; the 20 that follow make it due.
    pass(190);
    giveUser(R"("up_ts":0)");
    EXPECT_THAT(sent(), IsEmpty());
    pass(20);
    EXPECT_THAT(sent(), ElementsAre("User_get {}"));

    eng::WeakRef<UserModel> model = users();
    DataManager::purgeSharedDataManager();
    EXPECT_FALSE(model) << "its timer must not keep it alive";
}

TEST_F(UserModelTest, PrivilegesAreAskedForAgainWhenTheFirstEnds) {
    // Id 99 has no row, so its long past end must not cause a request.
    give(R"({"privileges":[{"id":2},{"id":99,"endTs":1}]})");
    EXPECT_THAT(posts(), ElementsAre("get privileges"));
    pass(5);
    EXPECT_THAT(sent(), IsEmpty()) << "without an end nothing is due";
    EXPECT_TRUE(users()->checkPrivilegeType(kPrivilegeAutoEnhance));
    EXPECT_FALSE(users()->checkPrivilegeType(kPrivilegeRush));

    // Five seconds have passed already, so the next ten reach the first end at 15 exactly.
    give(R"({"privileges":[{"id":1,)" + at("endTs", 15) + R"(},{"id":2,)" + at("endTs", 99) + "}]}");
    pass(10);
    EXPECT_TRUE(users()->checkPrivilegeType(kPrivilegeBattleSpeed));
    EXPECT_FALSE(users()->checkPrivilegeType(kPrivilegeOnceMore));
    pass(2);
    EXPECT_THAT(sent(), ElementsAre("User_privileges {}"));
    EXPECT_FALSE(users()->getPrivilegesSynced());

    answer("User_privileges", R"({"privileges":[{"id":2}]})");
    eng::Array granted;
    users()->getPrivileges(&granted);
    ASSERT_EQ(granted.count(), 1u);
    EXPECT_EQ(granted.at<Privilege>(0)->getContent(), "Enhance");
    pass(5);
    EXPECT_THAT(sent(), IsEmpty());

    // The answer named no end for privilege 2, so its former end at 99 still held. The clock now
    // stands at 117, which makes a new request due.
    pass(95);
    EXPECT_THAT(sent(), ElementsAre("User_privileges {}"));
    answer("User_privileges", R"({"privileges":[{"id":2}]})");
    pass(5);
    EXPECT_THAT(sent(), IsEmpty()) << "granted without an end once its former end is past";
}
