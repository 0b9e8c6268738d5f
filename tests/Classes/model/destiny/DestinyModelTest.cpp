/*
 * Checks the levels of destinies, which are fed with warriors or souls and pay in property bonuses
 * or rewards. The fixture replaces the table with a few rows, reach loads a player's progress, and
 * the cases read the resulting slots, percentages and flags. One kind takes any souls in steps
 * that grow with the level; the other has slots for given warriors and holds a finished level
 * until its reward is taken. The last case goes through the same model from Lua.
 */
#include "model/destiny/DestinyModel.h"

#include "common/Scripts.h"
#include "core/Format.h"
#include "script_bridge/LuaModules.h"
#include "support/FewWarriorsTest.h"

using namespace destiny;
using namespace testing;

namespace {

constexpr uint32_t kHp = 1, kAttack = 3, kOnce = 11, kDaily = 12, kShort = 13;

struct DestinyModelTest : FewWarriorsTest {
    DestinyModelTest() {
        // The rows of 11 and 12 are interleaved, so the levels of a destiny need not be adjacent.
        // The -1 in the first row of 11 marks a pair that makes no slot.
        table("data/destiny/destiny",
              "id|name|lv|max|require|reward|w|n|w|n|w|n|w|n|w|n|w|n|kind|item|amount|grade|limit\n"
              "1|Life|1|5|2|3|||||||||||||6|0|100|2|0\n"
              "3|Blade|1|5|2|3|||||||||||||6|0|10|2|0\n"
              "11|Once|1|2|1|1|101|4|-1|9|102|6|||||||3|2005|5|1|0\n"
              "12|Daily|1|2|1|2|101|2|||||||||||5|0|100|1|0\n"
              "11|Once|2|2|1|1|103|8|||||||||||3|2005|7|1|0\n"
              "12|Daily|2|2|1|2|102|4|||||||||||5|0|200|1|0\n"
              "13|Short|1|9|1|3|||||||||||||6|0|1|1|0\n");
        // The player's level, 7, is the ceiling for the destinies that take any souls.
        give(R"({"user":{"lv":7}})");
    }
    static DestinyModel* destinies() { return models()->getDestinyModel(); }
    // Loads one destiny's progress and returns it. The second entry has no id and must be passed
    // over without harm.
    DestinyInfo* reach(uint32_t id, int level, const char* counts = "", uint32_t rewardTime = 0) {
        give(eng::format(
            R"({"destinies":[{"destinyId":%u,"level":%d,"rewardTs":%u,"nums":[%s]},{"level":1}]})", id, level,
            rewardTime, counts));
        return destinies()->getDestinyInfoByID(id);
    }
    static DestinySlotAny* anySlot(DestinyInfo* info) {
        return eng::as<DestinySlotAny>(info->getDestinySlotByIndex(0));
    }
};

TEST_F(DestinyModelTest, BonusesGrowByFivePercentInSinglePrecision) {
    EXPECT_EQ(destinies()->destinyAddProps(warrior::kPropTypeHp), 0u);
    reach(kHp, 1);
    reach(kAttack, 4);
    // One level of 100 gives 99 and not 100: in single precision the sum ends just below, and the
    // fraction is cut off.
    EXPECT_EQ(destinies()->destinyAddProps(warrior::kPropTypeHp), 99u);
    // 10 + 10.5 + 11.025 + 11.576
    EXPECT_EQ(destinies()->destinyAddProps(warrior::kPropTypeAttak), 43u);
    for (int other : {1, 3, -1}) EXPECT_EQ(destinies()->destinyAddProps(other), 0u);
}

TEST_F(DestinyModelTest, AnySoulsFillEverLongerStepsUpToThePlayersLevel) {
    EXPECT_FALSE(reach(kHp, 0)->isCanCollect());
    recruit({101});
    struct {
        int level;
        const char* total;
        uint32_t current, needed, shown;
        // Levels 1 to 3 cost 10 + 20 + 30 = 60 souls, so a total of 65 leaves 5 of the next 40,
        // and 59 leaves 0 instead of a wrapped negative. At the player's level the step is shown
        // as full, 80 of 80, whatever the total. At level 60 the step is 600 and not 610, so its
        // growth has stopped.
        bool canCollect;
    } cases[] = {{3, "65", 5, 40, 4, true},
                 {3, "59", 0, 40, 4, true},
                 {7, "281", 80, 80, 7, false},
                 {60, "0", 600, 600, 60, false}};
    for (auto& c : cases) {
        auto* info = reach(kHp, c.level, c.total);
        EXPECT_EQ(std::tuple(anySlot(info)->getLvCurrentNum(), anySlot(info)->getLvUpgradeNum(),
                             info->getLvDisplay(), info->isCanCollect()),
                  std::tuple(c.current, c.needed, c.shown, c.canCollect));
    }

    auto* preview = DestinyInfo::create();
    // A copy can be set to another level without touching the player's own: at level 2 it has 65 -
    // 30 = 35 souls and pays 100 + 105, while the bonus stays at 315 for level 3.
    preview->copyFrom(reach(kHp, 3, "65"));
    preview->setLevel(2);
    EXPECT_EQ(anySlot(preview)->getLvCurrentNum(), 35u);
    EXPECT_NEAR(preview->getCurrentDestinyUpgradeInfo()->getRewardItemNum(), 205, 0.01);
    EXPECT_EQ(destinies()->destinyAddProps(warrior::kPropTypeHp), 315u);
}

TEST_F(DestinyModelTest, AssignedSlotsTakeSoulsOrAWarriorWhoDoesNotFight) {
    auto* info = reach(kOnce, 0, "4,1,99");
    // The numbers belong to the slots that exist, so 4 fills the slot of 101, 1 goes to that of
    // 102, and the 99 has no slot.
    EXPECT_EQ(info->getDestinySlotCount(), 2u);
    EXPECT_EQ(info->getPercent(), 0.5f);
    recruit({101});
    // Warrior 101 is no help, because his slot is already full.
    EXPECT_FALSE(info->isCanCollect() || info->isCanReward());
    recruit({102});
    EXPECT_TRUE(info->isCanCollect());
    give(R"({"formations":[{"id":1,"wid":102}]})");
    // A warrior in a formation cannot be given away, but a soul of his still can.
    EXPECT_FALSE(info->isCanCollect());
    give(R"({"soul":{"wid":102,"num":1}})");
    EXPECT_TRUE(info->isCanCollect());

    EXPECT_EQ(destinies()->getDestinyIndexByDid(kDaily), 1u);
    // The table describes just level 1 of this destiny; at level 5 there must still be a usable
    // entry.
    EXPECT_EQ(reach(kShort, 5)->getCurrentDestinyUpgradeInfo()->getWholeRewardItemNum(), 1u);
}

TEST_F(DestinyModelTest, AFinishedLevelWaitsForItsReward) {
    recruit({101, 102});
    give(R"({"souls":[{"wid":102,"num":9},{"wid":103,"num":1}]})");
    auto* info = destinies()->getDestinyInfoByID(kOnce);
    listen(info, "destiny updated");
    // The last argument is the request being answered, and the payment is taken from it: 101 goes,
    // 6 of 9 souls go, and 104, who is not owned, does no harm.
    answer("Destiny_improve", R"({"destiny":{"destinyId":11,"level":1}})",
           R"({"id":11,"warriors":[101,104],"souls":[{"wid":102,"num":6}]})");
    EXPECT_FALSE(warriors()->isWarriorExist(101));
    EXPECT_EQ(warriors()->getSoulCount(102), 3u);
    auto state = [&] { return std::tuple(info->getLvDisplay(), info->getPercent(), info->isCanCollect()); };
    // Until the reward is taken the finished level stays on show, full and closed to further
    // souls.
    EXPECT_EQ(state(), std::tuple(1u, 1.f, false));

    answer("Destiny_getReward", "{}", R"({"id":11})");
    EXPECT_EQ(info->getRewardTime(), kNoon);
    // The next level needs 103, of whom there is one soul, so collecting opens at once.
    EXPECT_EQ(state(), std::tuple(2u, 0.f, true));
    EXPECT_THAT(posts(), ElementsAre("destiny updated", "destiny updated", "show drops"));
}

TEST_F(DestinyModelTest, ADailyRewardReturnsAtMidnight) {
    constexpr uint32_t kMidnight = kNoon - 12 * 3600;
    for (uint32_t taken : {kMidnight - 1, kMidnight, kMidnight + 1}) {
        auto* info = reach(kDaily, 1, "", taken);
        EXPECT_EQ(info->isCanReward(), taken < kMidnight);
        // Taken exactly at midnight, the reward is neither ready nor counting down.
        EXPECT_EQ(info->isNeedShowInterval(), taken > kMidnight);
    }
}

TEST_F(DestinyModelTest, ScriptsReadAndFeedIt) {
    // Lua gets the raw total of 65 here, not the 5 left within the step, and a destiny without
    // data reports 0 percent.
    Scripts scripts;
    luaopen_ZELK(scripts.state());
    EXPECT_THAT(scripts.run(R"(
        local model = DataManager:sharedDataManager():getDestinyModel()
        model:updateDestiny('{"destinyId":3,"level":3,"nums":[65]}')
        local info = model:getDestinyInfoByIndex(kDestinyRequireAny, 1)
        print(info:getName(), info:getDestinySlotByIndex(0):getCurrentNum(), DestinyInfo:create():getPercent()))"),
                Contains("Blade\t65\t0"));
}

}  // namespace
