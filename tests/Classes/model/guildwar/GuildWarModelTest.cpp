/*
 * Feeds canned server answers to the guild war model under a clock the test sets, then checks what
 * the model reports, posts and asks for. State comes in through give and answer, and setServerTime
 * places the moment relative to kNoon. Reading posts or sent also empties them, so the order of
 * the checks matters: a read left out would carry earlier entries into the next expectation.
 */
#include "model/guildwar/GuildWarModel.h"

#include "core/Format.h"
#include "model/guild/GuildModel.h"
#include "support/ModelTest.h"
#include "utils/TimeUtil.h"

using namespace guildwar;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct GuildWarModelTest : ModelTest {
    /// The war starts at noon.
    void joinGuild(bool asLeader) {
        give(R"({"user":{"uid":5}})");
        answer("Guild_get",
               eng::format(
                   R"({"guild":{"id":7,"leader_id":%d},"guildUser":{"gid":7},"guildElite":{"openTime":%u}})",
                   asLeader ? 5 : 6, kNoon));
    }
};

// A row's rank is the last one it covers and the range starts after the previous last rank, so 1,
// 3 and 10 give 1-1, 2-3 and 4-10. Rows 2 and 3 share a rank and merge into two awards, the amount
// 0 of row 4 leaves no award, and rank 0 makes no soldier prize.
TEST_F(GuildWarModelTest, RowsOfOneLastRankFormAPrize) {
    table("data/guild_elite/guild_elite",
          "id|rank|kind|id|n\n1|0|6|0|9\n2|1|6|0|5\n3|1|7|0|5\n4|3|6|0|0\n5|10|6|0|1\n");
    std::vector<std::string> prizes;
    for (auto* prize : guildWar()->getSoldierPrizeArray()->each<PrizeInfo>())
        prizes.push_back(eng::format("%u-%u: %d", prize->getRankFrom(), prize->getrankTo(),
                                     int(prize->getAwardArray()->count())));
    EXPECT_THAT(prizes, ElementsAre("1-1: 2", "2-3: 0", "4-10: 1"));
    EXPECT_EQ(guildWar()->getMemberPrizeArray()->count(), 5u);
}

TEST_F(GuildWarModelTest, TheRankingGrowsByPagesForTenMinutes) {
    const char* page = R"({"rank":[{"guildId":1},{"guildId":2}]})";
    listen(guildWar(), "GUILDWAR_GET_RANK");
    guildWar()->getGuildRankList(true);
    answer("GuildElite_rank", page);
    // At exactly 600 seconds the list is still fresh: the call with false sends nothing, and the
    // one with true asks for the page after the 2 guilds held.
    setServerTime(kNoon + 600);
    guildWar()->getGuildRankList(false);
    guildWar()->getGuildRankList(true);
    answer("GuildElite_rank", page);
    EXPECT_EQ(guildWar()->getGuildRankArray()->count(), 4u);
    EXPECT_EQ(posts().size(), 3u);

    // The age counts from the latest page, received at 600. After 601 seconds the answer replaces
    // the four guilds instead of adding to them.
    setServerTime(kNoon + 1201);
    guildWar()->getGuildRankList(true);
    answer("GuildElite_rank", page);
    EXPECT_EQ(guildWar()->getGuildRankArray()->count(), 2u);
    EXPECT_THAT(sent(), ElementsAre(R"(GuildElite_rank {"start":0})", R"(GuildElite_rank {"start":2})",
                                    R"(GuildElite_rank {"start":0})"));

    models()->resetData();
    guildWar()->getGuildRankList(false);
    EXPECT_THAT(sent(), ElementsAre(R"(GuildElite_rank {"start":0})")) << "after a lost answer";
}

TEST_F(GuildWarModelTest, AMatchIsDecidedByAllThreeFights) {
    answer("GuildElite_match", R"({"match":[
        {"finalNum":8,"win":[1,2,2],"mid":[5,6,7],"guildName2":"Reeds","rightUser":[{},{"name":"Fox","lv":40}]},
        {"finalNum":16},{"finalNum":8,"win":[1,1,2]},{"finalNum":8,"win":[2,2,2]},{"finalNum":8,"win":[1,1,0]}]})");
    // All three results must be in: [1,1,0] stays undecided although one side has two wins, while
    // [1,2,2] goes to the right by majority.
    std::vector<Winner> winners;
    for (auto* match : guildWar()->getMatchInfoByRound(kRoundOf8)->each<MatchInfo>())
        winners.push_back(match->getUserWin());
    EXPECT_THAT(winners, ElementsAre(Winner::Right, Winner::Left, Winner::Right, Winner::None));
    auto* first = guildWar()->getMatchArray()->at<MatchInfo>(0);
    EXPECT_EQ(first->getGuildName2(), "Reeds");
    EXPECT_EQ(first->fights[1].id, 6u);
    EXPECT_EQ(first->fights[1].right.name, "Fox");

    listen(guildWar(), "GUILDWAR_GET_MATCH");
    setServerTime(kNoon + 300);
    guildWar()->getMatch();
    EXPECT_THAT(posts(), ElementsAre("GUILDWAR_GET_MATCH"));
    setServerTime(kNoon + 301);
    guildWar()->getMatch();
    EXPECT_THAT(sent(), ElementsAre("GuildElite_match {}"));

    // At 3600 this answer is only one second old, but the full hour makes it stale before its 300
    // seconds are over.
    setServerTime(kNoon + 3599);
    answer("GuildElite_match", "{}");
    setServerTime(kNoon + 3600);
    guildWar()->getMatch();
    EXPECT_THAT(sent(), ElementsAre("GuildElite_match {}")) << "a round has ended";
}

TEST_F(GuildWarModelTest, LineUpsAreAskedForOnceAndTheReportOnceADay) {
    EXPECT_EQ(guildWar()->getMatchDetail(5), nullptr);
    answer("GuildElite_lookFormation",
           R"({"LookFormations":{"right":{"lv":40,"formation":[{"wid":103,"pid":2}]}}})");
    // The id is taken from the request. An empty answer still leaves a detail, with empty
    // formations, so the model does not ask again.
    answer("GuildElite_lookFormation", "{}", R"({"id":6})");
    answer("GuildElite_lastWeekBattleRank", R"({"battleRank":[{"guildId":1}]})");
    EXPECT_THAT(sent(), ElementsAre(R"(GuildElite_lookFormation {"id":5})"));
    EXPECT_EQ(guildWar()->getMatchDetail(5)->getLevel2(), 40u);
    EXPECT_EQ(guildWar()->getMatchDetail(5)->getFormation2()->count(), 1u);
    EXPECT_TRUE(guildWar()->getMatchDetail(6)->getFormation1()->empty());
    guildWar()->getReport();
    EXPECT_THAT(sent(), IsEmpty());

    guildWar()->reset();
    guildWar()->getReport();
    EXPECT_EQ(guildWar()->getMatchDetail(5), nullptr);
    EXPECT_THAT(sent(),
                ElementsAre("GuildElite_lastWeekBattleRank {}", R"(GuildElite_lookFormation {"id":5})"));
}

TEST_F(GuildWarModelTest, ThePhasesFollowTheStartOfTheWar) {
    joinGuild(true);
    answer("GuildElite_match", R"({"match":[{"finalNum":16,"guildId1":3,"guildId2":7}]})");
    // The show takes 7200 seconds, the picking 28800.
    struct {
        int second;
        bool qualified, fighting, pick, open;
    } cases[] = {
        {-1, 0, 0, 0, 0},    {0, 0, 0, 0, 0},     {1, 1, 0, 0, 0},     {7199, 1, 0, 0, 0},
        {7200, 0, 0, 0, 0},  {7201, 0, 1, 1, 0},  {35999, 0, 1, 1, 0}, {36000, 0, 1, 0, 0},
        {43200, 0, 1, 0, 0}, {43201, 0, 1, 0, 1},
    };
    // The show and the picking exclude both of their ends: picking starts after 7200 and stops at
    // 36000, which is 7200 + 28800.
    for (auto& c : cases) {
        SCOPED_TRACE(c.second);
        setServerTime(kNoon + c.second);
        EXPECT_EQ(guildWar()->isQualified(16), c.qualified);
        EXPECT_FALSE(guildWar()->isQualified(17));
        EXPECT_EQ(guildWar()->isFighting(), c.fighting);
        EXPECT_EQ(guildWar()->canPick(), c.pick);
        EXPECT_EQ(guildWar()->areLineUpsOpen(), c.open);
    }

    // This moment lies within the picking time, so the first refusal comes from not being the
    // leader and the second from the guild standing in a match of 8 instead of 16.
    setServerTime(kNoon + 8000);
    joinGuild(false);
    EXPECT_FALSE(guildWar()->canPick());
    joinGuild(true);
    answer("GuildElite_match", R"({"match":[{"finalNum":8,"guildId1":7}]})");
    EXPECT_FALSE(guildWar()->canPick());
}

TEST_F(GuildWarModelTest, TellsWhenItsCalendarSaysSomethingElse) {
    listen(guildWar(), "GUILDWAR_PHASE");
    joinGuild(true);
    EXPECT_THAT(posts(), ElementsAre("GUILDWAR_PHASE")) << "another war";
    for (unsigned second : {1u, 3600u, 7200u, 7201u, 36000u, 43201u}) {
        // The half second lets the model notice the jump, and what it posts then is thrown away.
        // The full second crosses the border and must give exactly one notice.
        setServerTime(kNoon + second - 1);
        pass(0.5);
        posts();
        pass(1);
        EXPECT_THAT(posts(), ElementsAre("GUILDWAR_PHASE")) << second;
    }
    joinGuild(true);
    EXPECT_THAT(posts(), IsEmpty());
}

TEST_F(GuildWarModelTest, TheRoundsFollowTheHoursOfTheServer) {
    TimeUtil::init("CST-8");  // it is 20:00 there, the hour of the first round
    struct {
        int second;
        MatchRound shown;
        bool isNow;
    } cases[] = {
        {-1, kRoundOf16, false},    {0, kRoundOf16, true},      {3599, kRoundOf16, true},
        {3600, kRoundOf8, true},    {7199, kRoundOf8, true},    {7200, kRoundOf4, true},
        {10800, kRoundFinal, true}, {14399, kRoundFinal, true}, {14400, kRoundOf16, false},
    };
    // The four rounds last an hour each from 20:00 to midnight, which is second 14400. Outside
    // them the round of 16 is shown without being under way.
    for (auto& c : cases) {
        SCOPED_TRACE(c.second);
        setServerTime(kNoon + c.second);
        EXPECT_EQ(guildWar()->getShownRound(), c.shown);
        for (MatchRound round : kRounds)
            EXPECT_EQ(guildWar()->isRoundNow(round), c.isNow && round == c.shown);
    }
}

}  // namespace
