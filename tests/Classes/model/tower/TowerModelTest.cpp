/*
 * Checks the state of a tower run, its fights, revives and rankings, and how long each stays
 * valid. Answers are merged into the state already held, so several tests send partial data and
 * look at what is left untouched. Time is moved by hand, either by setting the server time or by
 * letting timers run with pass().
 */
#include "model/tower/TowerModel.h"

#include "core/Format.h"
#include "core/Values.h"
#include "model/item/ItemModel.h"
#include "network/HttpClient.h"
#include "support/ModelTest.h"
#include "utils/TimeUtil.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct TowerModelTest : ModelTest {
    static tower::TowerInfo* run() { return towerModel()->getTowerInfo(); }
    static std::vector<int> ranksOf(const eng::Array* rows) {
        std::vector<int> ranks;
        for (auto* row : rows->each<tower::TowerRankInfo>()) ranks.push_back(row->rank);
        return ranks;
    }
};

TEST_F(TowerModelTest, AnAnswerChangesOnlyWhatItNames) {
    listen(towerModel(), "update tower info", "update tower add");
    // 70000 points do not fit into 16 bits, so a narrower field would show up in the check below.
    give(R"({"tower":{"mid":4,"rnum":1,"rstatus":1,"points":70000,"m_item":{"itemId":2005,"num":2},
             "buffstr":[{"id":9,"bid":3,"value":15,"cost":6}]},"tower_add":{"hp":0.05}})");
    EXPECT_THAT(posts(), ElementsAre("update tower add", "update tower info"));
    EXPECT_EQ(run()->todayRound(), 2u);
    EXPECT_EQ(run()->buffs->at<tower::TowerBuff>(0)->kind, tower::BuffKind::Life);

    // Cleared by hand, so that the true expected below can only come from the next answer.
    towerModel()->SetNeedChooseBuf(false);
    give(R"({"tower":{"rnum":4,"surplus_num":1,"m_item":[]},"tower_add":{"att":0.1}})");
    EXPECT_FALSE(run()->hasRound());
    EXPECT_TRUE(towerModel()->IsNeedChooseBuf());
    // The buff from the first answer is still held and can be chosen, which is why surplus_num
    // alone opens the choice. An empty m_item likewise leaves the item as it was.
    EXPECT_EQ(run()->buffs->count(), 1u);
    EXPECT_EQ(run()->floor, 4);
    EXPECT_EQ(run()->points, 70000u);
    EXPECT_EQ(run()->item->getNum(), 2u);
    EXPECT_EQ(towerModel()->getTowerAdd()->hp, 0.05);

    // An empty buffstr does clear the buffs, and without them surplus_num no longer opens a
    // choice.
    give(R"({"tower":{"surplus_num":1,"buffstr":[]}})");
    EXPECT_FALSE(towerModel()->IsNeedChooseBuf());
    EXPECT_TRUE(run()->buffs->empty());
}

TEST_F(TowerModelTest, AChoiceThatWasLeftOpenEndsWithItsRun) {
    give(R"({"tower":{"rstatus":1,"surplus_num":1,"buffstr":[{"id":9}]}})");
    EXPECT_TRUE(towerModel()->IsNeedChooseBuf());
    // The end of the run drops the choice and its buffs, so the next run does not start with them.
    give(R"({"tower":{"rstatus":0}})");
    give(R"({"tower":{"rstatus":1}})");
    EXPECT_FALSE(towerModel()->IsNeedChooseBuf());
    EXPECT_TRUE(run()->buffs->empty());
}

TEST_F(TowerModelTest, OnlyAFightAboveTheKnownFloorsIsPlayed) {
    give(R"({"tower":{"last_hard":5}})");
    listen(towerModel(), "update tower info", "update tower add");
    auto fight = [&](const std::string& data) {
        gameServer()->towerFight(1);
        answer("Tower_fight", data);
        return posts();
    };
    // Floor 5 is not above the known 5, so no battle starts. An empty answer is treated the same
    // way.
    EXPECT_THAT(fight(R"({"tower":{"mid":5},"tower_add":{"hp":1}})"),
                ElementsAre("update tower info", "show drops"));
    EXPECT_THAT(fight("{}"), ElementsAre("update tower info", "show drops"));
    // The same answer raises last_hard to 6. The floor has to be compared with the old 5 first, or
    // 6 would not be above it and the battle would not be played.
    EXPECT_THAT(fight(R"({"tower":{"mid":6,"last_hard":6},"win":true,"buff":[{"id":1},{"id":2}],
                          "drops":[{"type":1,"item":{"itemId":2005,"num":3}}]})"),
                ElementsAre("start battle", "show drops"));
    EXPECT_EQ(posted<eng::Integer>("start battle")->get(), 2);
    EXPECT_TRUE(towerModel()->IsWin() && towerModel()->IsInBattle());
    EXPECT_EQ(towerModel()->getTowerStatus()->fightResult->buffs->count(), 2u);
    EXPECT_EQ(itemsHeld(2005), 3u);
}

TEST_F(TowerModelTest, RevivesArePricedByTheirNumberAndTheLevelAndLimitedByVip) {
    // The row numbered 0 is never the one returned in these cases.
    table("data/tower/towercontinue",
          "n|vip|coin|points|bonus\n1|0|50|0|0.05\n2|0|1|0|0.125\n3|1|0|20|0.2\n0|0|9|9|9\n");
    // The next row follows from the revives used, but after 3 it stays at row 3. A bonus of 0.125
    // is cut to 12 percent. At level 9000 the price would exceed 32 bits and stops at the largest
    // value.
    struct {
        int level, vip, used, number, limit, percent;
        uint32_t coins;
    } cases[] = {
        {1, 0, 0, 1, 2, 5, 50},
        {10, 0, 0, 1, 2, 5, 100},
        {30, 1, 1, 2, 3, 12, 28},
        {50, 2, 1, 2, 0, 12, 278},
        {50, 0, 2, 3, 2, 20, 0},
        {50, 0, 3, 3, 3, 20, 0},
        {9000, 0, 0, 1, 2, 5, UINT32_MAX},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        give(eng::format(R"({"user":{"lv":%d,"vip":%d},"tower":{"continue":%d}})", c.level, c.vip, c.used));
        auto [row, limit] = towerModel()->getNextRevive();
        EXPECT_EQ(row->number, c.number);
        EXPECT_EQ(row->bonusPercent, c.percent);
        EXPECT_EQ(limit, c.limit);
        EXPECT_EQ(towerModel()->getNeedCoins(row), c.coins);
    }
}

TEST_F(TowerModelTest, EqualCountsShareARankAndRankingsAreKept) {
    std::string rows =
        R"({"myrank":4,"towerranks":[{"mnum":9},{"mnum":9},{"mnum":7},{"mnum":7},{"mnum":0}]})";
    towerModel()->updateTowerRank(false);
    towerModel()->updateTowerOldRank();
    EXPECT_THAT(sent(), ElementsAre("Tower_rank {}", "Tower_old_rank {}"));
    answer("Tower_rank", rows);
    answer("Tower_old_rank", rows);
    // Equal counts share a rank and the next count goes on without a gap: 9, 9, 7, 7, 0 gives 1,
    // 1, 2, 2, 3. The old ranking has the same rows but numbers them by position.
    EXPECT_THAT(ranksOf(towerModel()->getRanks()), ElementsAre(1, 1, 2, 2, 3));
    EXPECT_THAT(ranksOf(towerModel()->getOldRanks()), ElementsAre(1, 2, 3, 4, 5));
    EXPECT_EQ(towerModel()->getMyRank(), 4u);

    setServerTime(kNoon + 599);
    towerModel()->updateTowerRank(false);
    towerModel()->updateTowerOldRank();
    EXPECT_THAT(sent(), IsEmpty());
    // true asks at once, whatever the age. It does not restart the ten minutes, so the call at 600
    // seconds sends a second request.
    towerModel()->updateTowerRank(true);
    setServerTime(kNoon + 600);
    towerModel()->updateTowerRank(false);
    EXPECT_THAT(sent(), ElementsAre("Tower_rank {}", "Tower_rank {}"));
}

TEST_F(TowerModelTest, TheStateGrowsOldAtEachMidnightOfTheServer) {
    // Must be set before the state arrives, since midnight depends on this zone. In this notation
    // the sign is reversed: CST-8 is eight hours ahead of UTC.
    TimeUtil::init("CST-8");  // it is 20:00 there
    for (int hoursLeft : {4, 24}) {
        give(R"({"tower":{"mid":3}})");
        // The first round stops 2 seconds before midnight and ends half a second after it. The
        // second gets new data there and stops 1.5 seconds before the next midnight, which shows
        // that the timer starts again.
        pass(hoursLeft * 3600 - 2);
        EXPECT_TRUE(towerModel()->isSynced);
        pass(2.5);
        EXPECT_FALSE(towerModel()->isSynced);
    }
    give(R"({"tower":{"mid":4}})");
    models()->resetData();
    EXPECT_FALSE(towerModel()->isSynced) << "the server may have done more than the game knows";
    EXPECT_EQ(run()->floor, 4) << "shown until the answer";

    eng::WeakRef<TowerModel> former = towerModel();
    // Only a weak reference is left, so the model has to go with its manager. The day that passes
    // next crosses a midnight, when a timer left behind would fire.
    DataManager::purgeSharedDataManager();
    pass(24 * 3600);
    EXPECT_FALSE(former) << "its timer must not keep it";
}

}  // namespace
