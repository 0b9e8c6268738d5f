/*
 * Checks that daily counts fall back to zero at the server's midnight by the clock alone, without
 * waiting for an answer. The counts are set through replies, pushes and direct calls a second
 * before midnight, read, and read again a second later. The free draws of a card go the other way:
 * midnight refills them. Both tests depend on the order in which the clock, the time zone and the
 * answers are set.
 */
#include "model/TodayCount.h"

#include "model/activeness/ActivenessModel.h"
#include "model/activity/ActivityModel.h"
#include "model/alchemy/AlchemyModel.h"
#include "model/expedition/ExpeditionModel.h"
#include "model/friends/FriendsModel.h"
#include "model/guild/GuildModel.h"
#include "model/kingtomb/KingTombModel.h"
#include "model/lottery/LotteryModel.h"
#include "model/matrix/MatrixModel.h"
#include "model/pve/PveModel.h"
#include "model/share/ShareModel.h"
#include "model/sword/SwordModel.h"
#include "model/user/UserModel.h"
#include "model/worldboss/WorldBossModel.h"
#include "support/DayTest.h"

using testing::Each;
using testing::ElementsAre;

namespace {

// Gathers the daily values of many models in one fixed order, so a single comparison covers them
// before and after midnight. The order must match the expected numbers in the test.
struct TodayCountTest : DayTest {
    static std::vector<uint32_t> counts() {
        return {models()->getPveModel()->getMapInfo(1001)->todayTimes,
                tombs()->getSearchTimes(),
                battleArrays()->getChallengeTimes(),
                worldBossModel()->getPlayTime(),
                worldBossModel()->getRaidNum(),
                worldBossModel()->getDamages(),
                expeditionModel()->getResetNum(),
                expeditionModel()->getReliveNum(),
                expeditionModel()->getRevivesOf(101),
                pills()->getAlchemyMakeState()->getVipCount(),
                player()->getPowTimes(),
                swords()->getUserInfo()->getBuyNum(),
                friendsDungeon()->getDungeon()->getResetCount(),
                models()->getShareModel()->getShareTimes(),
                guilds()->getSelfInfo()->getOverlord(),
                guilds()->getSelfInfo()->getChivalry(),
                dailyTasks()->getPoint(),
                models()->getActivityModel()->getDailyactivityType()};
    }
};

TEST_F(TodayCountTest, EachCountBeginsAnewAtMidnightThoughTheServerHasNotSpokenYet) {
    setClock(23, 59, 59);
    // The phone's zone holds until the server has told its own.
    TimeUtil::init("JST-9");
    answer("Explore_get", R"({"explores":[{"mid":1001,"todayTimes":1}]})", R"({"cid":1})");
    answer("DragonValley_getOccupyList", R"({"searchTimes":2})");
    answer("MagicArray_getList", R"({"num":3})");
    answer("WorldBoss_get", R"({"worldBoss":{"playNum":4,"raidNum":5,"damages":6}})");
    answer("Friend_dungeon", R"({"friendDungeon":{"rt":13}})");
    give(R"({"ce":{"resetNum":7,"reliveNum":8,"reliveInfo":[{"wid":101,"num":9}]},"alchemy":{"mallNum":10},
        "user":{"pow_times":11},"superWeapon":{"level":1,"buyNum":12}})");
    models()->getShareModel()->setShareTimes(14);
    answer("Guild_get", R"({"guildUser":{"king_times":15,"knight_times":16}})");
    give(R"({"activeness":{"point":17}})");
    models()->getActivityModel()->setDailyActivityType(7);
    // The server's zone arrives only after the counts. At this moment it is 23:59:59 in CST-8 but
    // already 00:59:59 of the next day in JST-9, so a day fixed by the phone's zone on arrival
    // would be the wrong one.
    TimeUtil::init("CST-8");
    // The counts were given the values 1 to 17 in this order, so two that were mixed up would
    // show. The closing 7 is the activity type.
    EXPECT_THAT(counts(), ElementsAre(1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 7));

    setClock(24);
    EXPECT_THAT(counts(), Each(0u));
    // The first answer of the new day names only some counts. Those it leaves out must stay at 0
    // and not bring back yesterday's numbers, such as the 6 for damages.
    answer("WorldBoss_get", R"({"worldBoss":{"playNum":1}})");
    give(R"({"ce":{"resetNum":1}})");
    EXPECT_EQ(worldBossModel()->getPlayTime() + expeditionModel()->getResetNum(), 2u);
    EXPECT_EQ(worldBossModel()->getDamages(), 0u) << "what the new day's answer does not name";
}

TEST_F(TodayCountTest, MidnightBringsAllFreeDrawsOfTheDay) {
    card::CardInfo* village = lottery()->getCardInfoByType(card::CardType::Token);
    // Until the server has spoken, a draw counts as paid, so no free one is promised that may not
    // exist.
    EXPECT_TRUE(village->isCost()) << "the server has not told of any";
    setClock(23, 40);
    give(R"({"cards":[{"type":1,"times":0}]})");
    EXPECT_TRUE(village->isCost());
    setClock(24);
    // Midnight alone makes the draw free again and restores all five, although the server last
    // said 0.
    EXPECT_FALSE(village->isCost());
    EXPECT_EQ(village->getTimes(), 5u);
    // One draw taken at midnight leaves 4. Free draws remain, yet the next costs something because
    // its waiting time has only begun.
    give(eng::format(R"({"card":{"type":1,"times":4,"ts":%u}})", at(24)));
    EXPECT_EQ(village->getTimes(), 4u);
    EXPECT_TRUE(village->isCost()) << "the next one has its wait";
}

}  // namespace
