/*
 * Takes the cup between servers through its day and checks turns, fetching, hidden results,
 * rewards and cheering. One CrossCup_init answer fills two lists, the matches of the server and
 * the table of the cross cup, and the player's bets and cheers. Replays watched and rewards
 * claimed change what those lists show. Many answers here are empty, so the model has to remember
 * from the call before them which match or reward is meant.
 */
#include "model/matchserver/MatchServerModel.h"

#include "core/Format.h"
#include "model/battle/BattleModel.h"
#include "support/Bracket.h"
#include "support/DayTest.h"

using namespace marchServer;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Pairings are known from 10 o'clock, turns start every two hours from 12 and last half an hour.
struct MatchServerModelTest : DayTest {
    void init() {
        // The player is "Me", second in both matches: he wins the round of 8 and loses the next
        // one to Wu. His bets are both on side 1, so the one on 8 is lost and the one on 4 is won.
        const char* eight = R"({"finalNum":8,"mid":2,"winner":2,"same2":true,"self2":true,
                                "disp1":{"name":"Li"},"disp2":{"name":"Me"}})";
        const char* four = R"({"finalNum":4,"mid":1,"winner":1,"same2":true,"self2":true,
                               "disp1":{"name":"Wu"},"disp2":{"name":"Me"}})";
        answer("CrossCup_init", eng::format(R"({"lastMatchDate":%u,"crossMatchTable":[%s,%s],
            "serverMatches":[{"finalNum":64,"mid":1},%s,%s,{"finalNum":64,"mid":3}],
            "crossUser":{"cheerNum":9,"bets":[{"f":8,"mid":2,"w":1},{"f":4,"mid":1,"w":1}]}})",
                                            at(1), eight, four, eight, four));
    }
    /// "type round level winner"
    static std::vector<std::string> rewards() {
        std::vector<std::string> lines;
        // The rewards are collected anew on each call, so a line vanishes as soon as its reward no
        // longer applies.
        for (auto* reward : crossCup()->getRewards(eng::Array::create())->each<RewardInfo>())
            lines.push_back(
                eng::format("%u %u %u %s", reward->type, reward->finalNum, reward->lv, reward->name));
        return lines;
    }
};

TEST_F(MatchServerModelTest, TurnsAndStatesFollowTheClock) {
    using enum TurnState;
    // turn is the round last started, and round the one asked about. Cheering for a round ends
    // half an hour before its start: at 11:29:59 it is open for 64, at 11:30 closed. The exact
    // second of a mark still belongs to what was before, so 16:00 finds round 16 undrawn. 63 is no
    // round and counts as over.
    struct {
        unsigned time;
        uint32_t turn, round;
        TurnState state;
        bool canCheer;
    } cases[] = {
        {at(10), 0, 64, Undrawn, true},          {at(10, 0, 1), 0, 64, Betting, true},
        {at(11, 29, 59), 0, 64, Betting, true},  {at(11, 30), 0, 64, Betting, false},
        {at(12, 0, 1), 64, 64, Fighting, false}, {at(12, 30), 64, 32, Undrawn, true},
        {at(12, 30, 1), 64, 32, Betting, true},  {at(15, 59, 59), 32, 16, Betting, false},
        {at(16), 0, 16, Undrawn, false},         {at(16, 0, 1), 16, 16, Fighting, false},
        {at(18, 29, 59), 8, 8, Fighting, false}, {at(18, 30), 8, 8, Undrawn, false},
        {at(18, 30, 1), 8, 8, Over, false},      {at(23, 59, 59), 2, 2, Over, false},
        {at(24), 0, 2, Undrawn, true},           {at(24), 0, 63, Over, false},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(TimeUtil::getCompleteTimeString(c.time));
        setServerTime(c.time);
        EXPECT_EQ(crossCup()->getTurnByTime(c.time), c.turn);
        EXPECT_EQ(crossCup()->getMatchTurn(c.round), c.state);
        EXPECT_EQ(crossCup()->canCheerByF(c.round), c.canCheer);
    }
}

TEST_F(MatchServerModelTest, TheCupIsFetchedOnceBetweenItsChanges) {
    // A new fetch is due after a turn starts or ends, after midnight and after 10:00, each from
    // the second that follows the mark. Two calls between the same marks, such as 20:30:01 and
    // 21:59, lead to one request.
    for (auto [time, isAsked] : {std::pair{at(20, 5), true},
                                 {at(20, 30), false},
                                 {at(20, 30, 1), true},
                                 {at(21, 59), false},
                                 {at(22), false},
                                 {at(22, 0, 1), true},
                                 {at(22, 31), true},
                                 {at(23), false},
                                 {at(24 + 9), true},
                                 {at(24 + 10), false},
                                 {at(24 + 10, 0, 1), true}}) {
        setServerTime(time);
        crossCup()->initHttpData();
        // sent() hands over the requests since its last call, so the size is 1 or 0 and compares
        // with the flag.
        EXPECT_EQ(sent().size(), isAsked) << TimeUtil::getCompleteTimeString(time);
        if (isAsked) answer("CrossCup_init", "{}");
    }
    // The champion can be asked for even when the answer told nothing; he is just not known.
    EXPECT_FALSE(crossCup()->getCrossChampion()->isKnown());
    models()->resetData();
    crossCup()->initHttpData();
    EXPECT_EQ(sent().size(), 1u) << "a lost answer may have told of a bet";
}

TEST_F(MatchServerModelTest, AReplayShowsItsWinnerInBothListsForTheDay) {
    // Shows the same match from the list of the server and from the cross cup table, which have to
    // agree.
    auto both = [](uint32_t round, uint32_t mid) {
        return shown(crossCup()->getMatchInfo(round, mid)) + ", " +
               shown(crossCup()->getCrossMatchTableInfo(round, mid));
    };
    setClock(18, 10);
    init();
    EXPECT_EQ(both(8, 2), "Li Me, Li Me");
    EXPECT_EQ(both(4, 1), "? ?, ? ?");
    eng::Array list;
    crossCup()->getMatchInfoVec(&list);
    std::vector<uint32_t> rounds;
    for (auto* info : list.each<match::VSInfo>()) rounds.push_back(info->finalNum);
    // Every round brings an entry numbered one lower ahead of its matches: 63 before the two of
    // 64, 7 before the one of 8. Of the round of 4 only the 3 is listed, since its match is not
    // due at 18:10.
    EXPECT_THAT(rounds, ElementsAre(3, 7, 8, 63, 64, 64));

    crossCup()->WatchBattle(8, 2);
    EXPECT_THAT(sent(), ElementsAre(R"(CrossCup_report {"finalNum":8,"mid":2})"));
    battles()->setIsShowResult(true);
    answer("CrossCup_report", "{}");
    EXPECT_FALSE(battles()->getIsShowResult());
    EXPECT_THAT(posts(), ElementsAre("start battle"));
    // The second pass runs on data dropped and loaded again, so the winner must come from the
    // remembered replay. His next match names him and keeps the other side hidden.
    for (const char* when : {"at once", "after a reset"}) {
        EXPECT_EQ(both(8, 2), "Li- Me+, Li- Me+") << when;
        EXPECT_EQ(both(4, 1), "? Me, ? Me") << when;
        models()->resetData();
        init();
    }

    // On the next day the same match is live and unseen again.
    setClock(24 + 18, 10);
    models()->resetData();
    init();
    EXPECT_EQ(both(8, 2), "Li Me, Li Me");
    crossCup()->watchReplay(64, 26);
    init();
    EXPECT_EQ(both(8, 2), "Li Me, Li- Me+") << "the two matches share a mark";
}

TEST_F(MatchServerModelTest, AReplayShowsTheSideThatItsWinnerTakesInTheNextMatch) {
    setClock(18, 10);
    // Matches 1 and 2 both lead to match 1 of the next round. The odd one fills the first side and
    // the even one the second, and a switched display turns that around.
    for (auto [mid, isSwitched, next] :
         {std::tuple(1, false, "Wu ?"), {2, false, "? Me"}, {1, true, "? Me"}, {2, true, "Wu ?"}}) {
        answer("CrossCup_init", eng::format(R"({"serverMatches":[{"finalNum":8,"mid":%d,"winner":1},
            {"finalNum":4,"mid":1,"disp1":{"name":"Wu"},"disp2":{"name":"Me"}}]})",
                                            mid));
        // Both names are hidden and the switch is set before the replay, so the one name shown
        // afterwards comes from the replay alone.
        crossCup()->getMatchInfo(4, 1)->showPlayers(false);
        crossCup()->getMatchInfo(4, 1)->setIsSwitched(isSwitched);
        crossCup()->watchReplay(8, mid);
        EXPECT_EQ(shown(crossCup()->getMatchInfo(4, 1)), next) << mid << isSwitched;
    }
}

TEST_F(MatchServerModelTest, RewardsWaitForTheirMatchAndGoWhenClaimed) {
    setClock(18, 10);
    init();
    // Type 0 is for the match, 3 for cheering and 1 for a bet. Wu's win in the round of 4 is not
    // rewarded yet, because that round starts at 20:00.
    EXPECT_THAT(rewards(), ElementsAre("0 8 0 Me", "3 8 1 Me"));
    crossCup()->getHttpCrossCupCheer(8, 2, 1);
    answer("CrossCup_cheer", "{}");
    setClock(24);
    EXPECT_THAT(rewards(), ElementsAre("0 8 0 Me", "3 8 1 Me", "3 8 2 Me", "1 4 0 Wu"));

    // The list is taken once and held: every claim shortens a newly collected one, and the indexes
    // below would shift.
    eng::Ref<eng::Array> all = crossCup()->getRewards(eng::Array::create());
    for (auto [index, request] :
         {std::pair{0, "CrossCup_matchReward"}, {1, "CrossCup_cheerReward"}, {3, "CrossCup_betReward"}}) {
        // The claim's answer is empty, so the reward has to be set before it arrives.
        crossCup()->setRewardInfo(all->at<RewardInfo>(index));
        answer(request, "{}");
        EXPECT_THAT(posts(), ElementsAre("show drops"));
    }
    EXPECT_THAT(rewards(), ElementsAre("3 8 2 Me"));
    // A new bet on side 2, the winner of that match, pays at once, as the match is over. The
    // claimed bet on the round of 4 does not come back.
    answer("CrossCup_bet", R"({"crossUser":{"bets":[{"f":8,"mid":2,"w":2}]}})");
    EXPECT_THAT(rewards(), ElementsAre("3 8 2 Me", "1 8 0 Me"));
    EXPECT_THAT(posts(), IsEmpty());

    eng::Array* levels = crossCup()->getCheerRewardInfoByFand(8);
    ASSERT_EQ(levels->count(), 3u);
    EXPECT_EQ(levels->at<eng::Array>(2)->count(), 2u);
    EXPECT_FLOAT_EQ(crossCup()->getLimitByF(8), 0.2f);
}

TEST_F(MatchServerModelTest, CheerCountsLastAFewSecondsAndAWorshipUntilMidnight) {
    // None of these answers may rely on the player's record, which only init brings.
    for (const char* request : {"CrossCup_worship", "CrossCup_cheer", "CrossCup_bet"}) answer(request, "{}");
    EXPECT_FALSE(crossCup()->isWorshipOk()) << "nothing is known of the player yet";
    init();
    answer("CrossCup_worship", "{}");
    setClock(23, 59, 59);
    EXPECT_TRUE(crossCup()->isWorshipOk());
    setClock(24);
    EXPECT_FALSE(crossCup()->isWorshipOk());

    // The match is named here, for the answer has nothing but three numbers. The first and the
    // third of them become the counts of the two sides.
    crossCup()->getHttpCheerInfo(8, 2);
    answer("CrossCup_cheerInfo", R"({"cheerNum":[4,5,6]})");
    EXPECT_EQ(crossCup()->getChaeerInfoByFandMid(8, 2)->cheerNum1, 4u);
    EXPECT_EQ(crossCup()->getChaeerInfoByFandMid(8, 2)->cheerNum2, 6u);
    // Drops the requests made so far, so that the loop counts only its own.
    sent();
    // Counts received at 24:00:00 still serve after 17 seconds and are asked for again after 18.
    for (int seconds : {17, 18}) {
        setClock(24, 0, seconds);
        crossCup()->getHttpCheerInfo(8, 2);
        EXPECT_EQ(sent().size(), seconds == 18);
    }
}

}  // namespace
