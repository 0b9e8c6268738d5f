/*
 * Moves the clock through a day of the cup and checks which round is running, when data has to be
 * fetched again, and which results may be seen. An answer to Cup_init fills matches, pairings and
 * bets; the clock and the replays watched so far then decide how much of it is shown. A result of
 * a live round stays hidden until its replay is watched or its ten minutes are over. What was
 * watched is kept apart from the model's data, so it outlives a reset but not the day.
 */
#include "model/match/MatchModel.h"

#include "model/battle/BattleModel.h"
#include "support/Bracket.h"
#include "support/DayTest.h"

using namespace match;
using testing::Contains;
using testing::ElementsAre;

namespace {

struct MatchModelTest : DayTest {
    /// The winner of match 3 stands second in the semi-final.
    void init() {
        // Matches and fighters are out of order on purpose: match 4 comes before 3, and pid 5
        // before pid 2. The winner of match 4, Yu, stands first in the semi-final.
        answer("Cup_init", R"({"cup":{"signed":true,"score":40},
            "process":[{"finalNum":8,"mid":3,"win":true},{"finalNum":16},{"finalNum":32},{"finalNum":64}],
            "mTable":[{"finalNum":8,"mid":4,"winUser":2,"disp1":{"name":"Bo"},"disp2":{"name":"Yu"}},
                      {"finalNum":8,"mid":3,"winUser":1,"disp1":{"name":"Wu"},"disp2":{"name":"Li"},
                       "detail1":[{"pid":5,"sid":101},{"pid":2,"sid":103}]},
                      {"finalNum":4,"mid":2,"disp1":{"name":"Yu"},"disp2":{"name":"Wu"}}]})");
    }
    // The answer is empty, so the match that was watched is known only from the request.
    void watch(int mid) { answer("Cup_mRep", "{}", R"({"finalNum":8,"mid":)" + std::to_string(mid) + "}"); }
};

TEST_F(MatchModelTest, RoundsStartAndFinishByTheClock) {
    // Qualifiers at 12:00, 12:30 and 13:00, the draw at 14, knock-outs at 19, 20 and 21, live for ten
    // minutes.
    constexpr uint32_t kNone = kMatchNotStarted;
    // toRefresh is the seconds to the next mark. At 12:00:01 that is 12:30, so 1799; at 13:10:01
    // it is 14:00, so 2999. After the last mark at 21:10 it turns negative, -60 at 21:11, and one
    // second past midnight it counts to noon again.
    struct {
        unsigned time;
        uint32_t started, finished;
        int32_t toRefresh;
    } cases[] = {
        {at(11, 59, 59), kNone, kNone, 1},
        {at(12), 64, kNone, 0},
        {at(12, 0, 1), 64, kNone, 1799},
        {at(12, 30, 1), 32, 64, 1799},
        {at(13, 9, 59), 16, 32, 1},
        {at(13, 10, 1), 16, 16, 2999},
        {at(13, 59, 59), 16, 16, 1},
        {at(14, 0, 1), 8, 16, 17999},
        {at(18, 59, 59), 8, 16, 1},
        {at(19), 4, 8, 0},
        {at(19, 9, 59), 4, 8, 1},
        {at(19, 10), 4, 4, 0},
        {at(20, 0, 1), 2, 4, 599},
        {at(21, 0, 1), 1, 2, 599},
        {at(21, 11), 1, 1, -60},
        {at(24), kNone, kNone, -1},
        {at(24, 0, 1), kNone, kNone, 43199},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(TimeUtil::getCompleteTimeString(c.time));
        setServerTime(c.time);
        // With false the round changes as soon as one starts, with true only when it is over: from
        // 19:00 to 19:10 the two give 4 and 8, and from 19:10 both give 4.
        EXPECT_EQ(cup()->getConfig()->getMatching(false), c.started);
        EXPECT_EQ(cup()->getConfig()->getMatching(true), c.finished);
        EXPECT_EQ(cup()->refreshTime(), c.toRefresh);
    }
}

TEST_F(MatchModelTest, DataGoesStaleAtEachMarkAndAnyAnswerEndsThat) {
    // seconds is what remains until the data goes stale, and 0 means that it must be fetched. The
    // mark itself does not count yet: at 11:00 sharp the result is -1, and one second later it is
    // 0.
    struct {
        unsigned answered, now;
        int32_t seconds;
    } cases[] = {
        {at(9), at(11), -1},          {at(9), at(11, 0, 1), 0},      {at(12), at(18, 59, 59), 1},
        {at(12), at(19, 0, 1), 0},    {at(19, 5), at(19, 30), 1800}, {at(20, 5), at(20, 59), 60},
        {at(20, 5), at(21, 0, 1), 0}, {at(22), at(23, 59, 59), 2},   {at(22), at(24, 0, 1), 0},
    };
    // Even an answer without any matches has to count as fresh, or the cup would be asked for
    // again and again.
    for (const char* data : {R"({"process":[]})", "{}"})
        for (auto& c : cases) {
            models()->resetData();
            setServerTime(c.answered);
            EXPECT_EQ(cup()->checkTime(), 0);
            answer("Cup_init", data);
            setServerTime(c.now);
            EXPECT_EQ(cup()->checkTime(), c.seconds) << TimeUtil::getCompleteTimeString(c.now) << data;
        }
}

TEST_F(MatchModelTest, AnAnswerFromJustBeforeAMarkIsStale) {
    const Json::Value data = parseJson(R"({"process":[]})");
    setServerTime(at(19, 0, 1));
    // The stamp tells when the answer was made. One from 19:00:00 may lack what changed at that
    // mark, although it is read a second later; a stamp of 0 means none was given and is not held
    // against the data.
    for (auto [stamp, isStale] : {std::pair{at(19), true}, {at(19, 0, 1), false}, {0u, false}}) {
        cup()->parseMatchs(JsonView(data)["process"], stamp);
        cup()->inited(data);
        EXPECT_EQ(cup()->checkTime() == 0, isStale) << stamp;
    }
}

TEST_F(MatchModelTest, ALiveResultIsHiddenUntilItsReplayAndThenKnownForTheDay) {
    setClock(19, 5);
    listen(cup(), "update matchList", "update betList", "update matchInfo", "update VSList");
    init();
    EXPECT_THAT(posts(),
                ElementsAre("update matchList", "update betList", "update matchInfo", "update VSList"));
    EXPECT_EQ(shown(cup()->getVSInfo(8, 3)), "Wu Li");
    EXPECT_EQ(shown(cup()->getVSInfo(4, 2)), "? ?");
    // Fighters are sorted by place, so pid 2 with sid 103 comes before pid 5.
    EXPECT_EQ(cup()->getVSInfo(8, 3)->player1->formation->at<FormationInfo>(0)->sid, 103u);
    eng::Array list;
    cup()->getMatchInfoVec(&list);
    EXPECT_FALSE(list.at<MatchInfo>(0)->isWatched);
    EXPECT_TRUE(list.at<MatchInfo>(1)->isWatched);

    // The semi-final is listened to, because watching match 3 reveals a name there.
    listen(cup()->getVSInfo(4, 2), "match replay");
    battles()->setIsShowResult(true);
    watch(3);
    EXPECT_FALSE(battles()->getIsShowResult());
    EXPECT_EQ(battles()->getBattleType(), battle::kBattleBet) << "it names the place";
    EXPECT_THAT(posts(), ElementsAre("start battle", "match replay"));
    // The first pass checks the state right after the replay, the second after the data was
    // dropped and loaded again. Match 4 is still unseen, so the round stays at 8 and one
    // semi-finalist is unknown.
    for (const char* when : {"at once", "after a reset"}) {
        EXPECT_EQ(shown(cup()->getVSInfo(8, 3)), "Wu+ Li-") << when;
        EXPECT_EQ(shown(cup()->getVSInfo(4, 2)), "? Wu") << when;
        EXPECT_TRUE(cup()->getMatchInfo(8, 3)->isWatched) << when;
        EXPECT_EQ(cup()->getMatching(), 8u) << when;
        models()->resetData();
        init();
    }
    watch(4);
    EXPECT_EQ(cup()->getMatching(), 4u);

    // The same hour a day later: yesterday's replay no longer opens the result.
    setClock(24 + 19, 5);
    models()->resetData();
    init();
    EXPECT_EQ(shown(cup()->getVSInfo(8, 3)), "Wu Li");
    EXPECT_FALSE(cup()->getMatchInfo(8, 3)->isWatched);
    // At 19:10 the live time ends, and one tick is enough to show all results without a replay.
    setClock(24 + 19, 10);
    pass(1);
    EXPECT_EQ(shown(cup()->getVSInfo(8, 4)), "Bo- Yu+");
    EXPECT_EQ(shown(cup()->getVSInfo(4, 2)), "Yu Wu");
    EXPECT_TRUE(cup()->getMatchInfo(8, 3)->isWatched);
}

TEST_F(MatchModelTest, ARoundIsListedFromItsDrawOn) {
    init();
    eng::Array round;
    // One second before the draw the round is empty. From 14:00 on it is listed by mid, so 3 comes
    // first although the answer had 4 first.
    setClock(13, 59, 59);
    cup()->getVSListByFinalNum(8, &round);
    EXPECT_TRUE(round.empty());
    setClock(14);
    cup()->getVSListByFinalNum(8, &round);
    ASSERT_EQ(round.count(), 2u);
    EXPECT_EQ(round.at<VSInfo>(0)->mid, 3u);
}

TEST_F(MatchModelTest, SignUpBetsAndPrizesReachTheirRecords) {
    answer("Cup_signUp", "{}");
    EXPECT_TRUE(cup()->getIsSigned());
    EXPECT_THAT(tips(), Contains("You have signed up for the cup."));
    init();
    // Listening starts after init, which posts "update betList" itself and would add to the
    // expected posts.
    listen(cup(), "update betList");
    answer("Cup_bet", R"({"rate1":3,"rate2":7,"bet":{"id":9,"finalNum":8,"mid":3,"betUser":2,"result":0}})",
           R"({"finalNum":8,"mid":3})");
    EXPECT_EQ(cup()->getVSInfo(8, 3)->player2->rate, 7u);
    listen(cup()->getBetInfo(8, 3), "update betInfo");
    // This answer names only the match and its status; the betUser of 2 from the earlier answer
    // must survive it.
    answer("Cup_betReward", R"({"bet":{"finalNum":8,"mid":3,"status":true}})");
    answer("Cup_mReward", "{}", R"({"finalNum":8,"mid":3})");
    EXPECT_THAT(posts(), ElementsAre("update betList", "update betInfo", "update betInfo", "show drops"));
    EXPECT_EQ(cup()->getBetInfo(8, 3)->betUser, 2);
    EXPECT_TRUE(cup()->getBetInfo(8, 3)->status && cup()->getMatchInfo(8, 3)->status);
    answer("Cup_rank", R"({"cupRank":[{"name":"Wu","score":90}]})");
    EXPECT_EQ(cup()->getRankInfoVec()->at<MatchRankInfo>(0)->score, 90u);
}

TEST_F(MatchModelTest, WildRoundsMarkNothing) {
    setClock(12, 10);
    std::string matches = R"({"finalNum":16})";
    // Makes 40 matches of one round, more than 32 bits could mark.
    for (int i = 1; i < 40; ++i) matches += R"(,{"finalNum":16})";
    answer("Cup_init", R"({"mTable":[{"finalNum":8,"mid":35}],"process":[)" + matches + "]}");
    EXPECT_EQ(cup()->getConfig()->getMatching(false), kMatchNotStarted);
    setClock(19, 5);
    // 35 is 32 + 3, so a mark that wrapped around at 32 bits would open the result of match 3.
    watch(35);
    init();
    EXPECT_EQ(shown(cup()->getVSInfo(8, 3)), "Wu Li");
}

}  // namespace
