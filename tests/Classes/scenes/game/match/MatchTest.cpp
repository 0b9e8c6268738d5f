/*
 * Tests the match screen with prepared answers: first the cup of one server, then the cup of all
 * servers, which opens from the same screen. The helpers own and cross turn a short line into the
 * JSON of one match, and the tests put these into answers that the screen fetches when it opens or
 * when a round begins. Moving the clock then decides what is hidden, live or out. An answer
 * prepared later replaces the earlier one, but reaches the page only when it asks again.
 */
#include "scenes/game/match/Match.h"

#include "model/matchserver/MatchServerModel.h"
#include "scenes/game/match/matchServer/MatchRewardView.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

constexpr char kWon[] = "SN_ui/match/won.png";

struct MatchTest : FeatureTest {
    // Hours may lie before the day begins: at(-12) is -86400 seconds from noon, that is noon of
    // the day before. The cast wraps the negative number, and the sum wraps back to the right
    // time.
    static unsigned at(int hour, int minute = 0, int second = 0) {
        return kNoon + unsigned((hour - 12) * 3600 + minute * 60 + second);
    }
    void open() { show(eng::create<Match>()); }
    void openCrossCup() {
        open();
        tap("SN_ui/kuafubeisai/kfbs_btn_jhs.png");
    }
    // Counts from the start of the test, so the expected numbers are running totals, not requests
    // since the last check.
    size_t asked(const char* request) const { return sent(request).size(); }
};

// --- the cup of one server ---

/// "8 Wu won": the round of one of the player's matches, and whom he has met there.
std::string own(const std::string& text) {
    char name[20], result[20];
    int finalNum = 0;
    // The width of 19 leaves room for the closing zero in the arrays of 20. A name must not
    // contain a space, and a result other than "won" counts as lost.
    sscanf(text.c_str(), "%d %19s %19s", &finalNum, name, result);
    return eng::format(R"({"finalNum":%d,"mid":1,"win":%s,"oppDisp":{"name":"%s","lid":102,"lv":30}})",
                       finalNum, std::string(result) == "won" ? "true" : "false", name);
}

TEST_F(MatchTest, TheCupIsAskedForOnceWhenItGoesOn) {
    answer("Cup_init", R"({"cup":{"signed":true},"process":[)" + own("8 Wu won") + "]}");
    setServerTime(at(18, 59));
    open();
    EXPECT_EQ(asked("Cup_init"), 1u);
    // The clock now stands at 19:00:00, and nothing is asked yet. The five seconds that follow
    // bring the request.
    pass(60);
    EXPECT_EQ(asked("Cup_init"), 1u);
    pass(5);
    settle();
    EXPECT_EQ(asked("Cup_init"), 2u);
    EXPECT_THAT(texts(), Contains("Wu"));
    EXPECT_FALSE(stage.find(kWon)) << "the fights are live";

    // The wait is worked out from the clock, so it ends at 19:10:02 however much time the steps
    // before have used. The result shows without a new request, since the answer already contained
    // it.
    pass(at(19, 10, 2) - ServerClock::now());
    EXPECT_TRUE(stage.find(kWon));
    EXPECT_EQ(asked("Cup_init"), 2u);

    setServerTime(at(19, 10));
    open();
    pass(3);
    EXPECT_EQ(asked("Cup_init"), 2u) << "opened in the very second";

    setServerTime(at(20));
    open();
    EXPECT_EQ(asked("Cup_init"), 3u) << "what is told in the second of a round may be out of date";
    pass(30);
    // The request made at exactly 20:00:00 doesn't count as the one for this round, so a second
    // follows within the half minute.
    EXPECT_EQ(asked("Cup_init"), 4u);
}

TEST_F(MatchTest, TheNextDayDoesNotOpenTheRulesOverAPage) {
    answer("Cup_init", R"({"cup":{"signed":true},"process":[)" + own("8 Wu won") + "]}");
    open();
    tap("m_pMatchBetBtn");
    // These are the data that open the rules for a newcomer, but here they arrive while another
    // page is open.
    give(R"({"cup":{"signed":false},"process":[]})");
    settle();
    EXPECT_THAT(texts(), Not(Contains("The rules")));
}

TEST_F(MatchTest, ARefusedCupIsAskedForAgainOnTheNextVisit) {
    refuse("Cup_init", "8010");
    setServerTime(at(15));
    open();
    pass(30);
    // Within one visit a refusal is not followed by another try. Opening the screen again is what
    // allows it.
    EXPECT_EQ(asked("Cup_init"), 1u);
    open();
    EXPECT_EQ(asked("Cup_init"), 2u);
}

TEST_F(MatchTest, ANewcomerReadsTheRulesOnceAndSignsUpInTheEvening) {
    answer("Cup_init", R"({"cup":{"signed":false},"process":[]})");
    open();
    EXPECT_THAT(texts(), Contains("The rules"));
    tap("m_pBtn2");
    EXPECT_THAT(texts(), Contains(HasSubstr("The best players of all servers")));
    pressBack();
    // The same state is told once more, and the rules he has already closed must stay closed.
    give(R"({"cup":{"signed":false}})");
    settle();
    EXPECT_THAT(texts(), AllOf(Not(Contains("The rules")), Contains("No match yet")));

    tap("m_pCompeteMenu");
    EXPECT_THAT(texts(), Contains("You can sign up from 22:00 on."));
    setServerTime(at(22));
    tap("m_pCompeteMenu");
    tap("OK");
    EXPECT_EQ(asked("Cup_signUp"), 1u);
    tap("m_pCompeteMenu");
    EXPECT_THAT(texts(), Not(Contains("OK"))) << "he has signed up";
}

TEST_F(MatchTest, AVictoryOffersItsPrizeOnceItsResultIsOut) {
    answer("Cup_init", R"({"cup":{"signed":true},"process":[)" + own("16 Cy won") + "," + own("32 Bo won") +
                           "," + own("64 Ash won") + "]}");
    setServerTime(at(12, 35));
    open();
    // The answer already knows all three victories. At 12:35 the first is out and offers its
    // prize, the second can be watched, and the third must not be given away.
    EXPECT_THAT(texts(), AllOf(Contains("Ash"), Contains("Bo"), Not(Contains("Cy"))));
    EXPECT_THAT(texts(), AllOf(Contains("Prize").Times(1), Contains("Watch").Times(1)));
    tap("Prize");
    EXPECT_THAT(sent("Cup_mReward"), ElementsAre(R"({"finalNum":64,"mid":1})"));
    // Once its prize is drawn, the row of the round of 64 turns to "Watch" like the row of 32,
    // which makes two.
    EXPECT_THAT(texts(), AllOf(Not(Contains("Prize")), Contains("Watch").Times(2)));
    EXPECT_TRUE(stage.find(kWon));
}

TEST_F(MatchTest, TheRankingMarksTheFirstThree) {
    answer(
        "Cup_rank",
        R"({"cupRank":[{"name":"Ash","lv":52,"lid":101,"score":90},{"name":"Bo","lv":51,"lid":102,"score":80},
        {"name":"Cy","lv":50,"lid":103,"score":70},{"name":"Di","lv":49,"lid":104,"score":60}]})");
    answer("Cup_init", R"({"cup":{"signed":true,"score":22}})");
    open();
    tap("m_pRankBtn");
    EXPECT_THAT(texts(), IsSupersetOf({"22", "Ash", "90", "4", "Di"}));
    // The third place is marked with a picture, while the fourth has its number as text.
    EXPECT_TRUE(stage.find("SN_ui/kuafubeisai/place3.png"));
    answer("Cup_rank", R"({"cupRank":[]})");
    setServerTime(at(19));
    // The open ranking asks again once the round has begun, and the empty list has to remove the
    // rows of the old one.
    pass(5);
    EXPECT_THAT(texts(), AllOf(Contains("Nothing yet"), Not(Contains("Ash"))));
}

// --- the cup of all servers ---

/// "64 2 Wu Li 1": the match, its players and the winner. The first player is from here.
std::string cross(const std::string& text, const char* more = "") {
    char one[20], other[20];
    int finalNum = 0, mid = 0, winner = 0;
    // "64 2 Wu Li 1" gives finalNum 64, mid 2, the names Wu and Li and winner 1. A winner of 0
    // stands for a match that is not decided. The extra fields go in as they are, so they must end
    // with a comma.
    sscanf(text.c_str(), "%d %d %19s %19s %d", &finalNum, &mid, one, other, &winner);
    return eng::format(
        R"({"finalNum":%d,"mid":%d,"winner":%d,"same1":true,"server1":"Here","server2":"There",%s
        "disp1":{"name":"%s","lid":101,"lv":50},"disp2":{"name":"%s","lid":102,"lv":49}})",
        finalNum, mid, winner, more, one, other);
}

struct CrossCupTest : MatchTest {
    // A player who has signed up is not shown the rules, which would otherwise cover the screen.
    CrossCupTest() { answer("Cup_init", R"({"cup":{"signed":true}})"); }
    void init(const std::string& matches, const std::string& more = "") {
        // The day is written into the answer here, so m_day has to be set before the call. The
        // extra text stands in front of another field and needs a comma at its end.
        answer("CrossCup_init",
               eng::format(R"({"lastMatchDate":%u,%s"serverMatches":[%s]})", m_day, more, matches));
    }
    unsigned m_day = kNoon;
};

TEST_F(CrossCupTest, AHiddenSideTellsNothing) {
    init(cross("64 1 Ash Bo 1") + "," + cross("64 2 Cy Di 2") + "," + cross("32 1 Ash Di 0"));
    setServerTime(at(12, 5));
    openCrossCup();
    // Ash is named in the rounds of 64 and 32 but shows once, because a second mention would tell
    // that he won a match that is still live.
    EXPECT_THAT(texts(), AllOf(Contains("Ash").Times(1), Contains("Di").Times(1), Contains("Live").Times(2)));
    // Watching the first match reveals its winner, so Ash now shows in the round of 32 as well. Di
    // stays hidden there, as the second match has not been watched.
    crossCup()->watchReplay(64, 1);
    tap("m_pMatchBetBtn");
    tap("m_pMatchBtn");
    EXPECT_THAT(texts(),
                AllOf(Contains("Ash").Times(2), Contains("Di").Times(1), Contains("There").Times(2)));
    EXPECT_THAT(texts(), IsSupersetOf({"Live", "Replay"}));
}

TEST_F(CrossCupTest, CheeringEndsBeforeTheFight) {
    init(cross("8 1 Ash Bo 0"));
    setServerTime(at(17, 30));
    openCrossCup();
    tap("Cheer");
    EXPECT_THAT(texts(), Contains("The time for cheering is over."));
}

TEST_F(CrossCupTest, TheChampionIsWorshippedOnceADayUntilTheNextCup) {
    // The last cup was the day before, so at nine in the morning its champion is still the one to
    // show.
    m_day = at(-12);
    init("",
         R"("crossUser":{},"crossChampion":{"disp":{"name":"Moth","lid":103,"lv":52},"server":"There"},)");
    setServerTime(at(9));
    openCrossCup();
    EXPECT_THAT(texts(), IsSupersetOf({"Moth", "There"}));
    tap("m_pMatchBetBtn");
    EXPECT_THAT(texts(), Contains("Moth"));
    tap("m_pRewardBtn");
    EXPECT_THAT(texts(), Not(Contains("Moth")));
    tap("m_pMatchBtn");
    tap("Worship");
    tap("Worship");
    // The second tap is answered with a message and sends nothing.
    EXPECT_EQ(asked("CrossCup_worship"), 1u);
    EXPECT_THAT(texts(), Contains("You have worshipped the champion today."));

    m_day = kNoon;
    init(cross("64 1 Ash Bo 1"));
    setServerTime(at(12, 5));
    openCrossCup();
    EXPECT_THAT(texts(), AllOf(Contains("Ash"), Not(Contains("Moth"))));
}

TEST_F(CrossCupTest, AnOpenPageGoesOnWithTheCup) {
    init(cross("64 1 Ash Bo 0"));
    setServerTime(at(11, 59, 58));
    openCrossCup();
    EXPECT_THAT(texts(), AllOf(Contains("Cheer"), Not(Contains("Live"))));
    // Prepared before the round begins, so that the page finds it when it asks after 12:00:00. The
    // five seconds lead from 11:59:58 to 12:00:03.
    init(cross("64 1 Ash Bo 1") + "," + cross("32 1 Ash Di 0"));
    pass(5);
    EXPECT_THAT(texts(), AllOf(Contains("Live"), Not(Contains("Cheer"))));
    pass(at(12, 30, 3) - ServerClock::now());
    EXPECT_THAT(texts(), AllOf(Contains("Replay"), Contains("Cheer"), Contains("Di")));
    // One request for the opening, one after 12:00 and one after 12:30. Ten minutes more and
    // another opening add none.
    EXPECT_EQ(asked("CrossCup_init"), 3u);
    pass(600);
    openCrossCup();
    EXPECT_EQ(asked("CrossCup_init"), 3u);
}

TEST_F(CrossCupTest, TheChampionWaitsThroughTheEveningOfTheCup) {
    setServerTime(at(22, 29, 58));
    init("");
    openCrossCup();
    tap("m_pRewardBtn");
    // The turns count from the round of 64: that is turn 1, 32 is turn 2, and so on through 16, 8
    // and 4 to the final, finalNum 2, as turn 6.
    const std::string won = "You have won your match in turn 6.";
    EXPECT_THAT(texts(), Not(Contains(won)));
    // The field self1 makes the player the first side, and winner 1 makes him the one who has won.
    init(cross("2 1 Ash Bo 1", R"("self1":true,)"),
         R"("crossUser":{},"crossChampion":{"disp":{"name":"Moth","lid":103,"lv":52}},)");
    pass(5);
    EXPECT_THAT(texts(), AllOf(Contains(won), Not(Contains("Moth")))) << "the rewards stay open";

    tap("m_pMatchBtn");
    EXPECT_THAT(texts(), Contains("Moth"));
    openCrossCup();
    tap("Worship");
    EXPECT_EQ(asked("CrossCup_worship"), 1u);
    openCrossCup();
    EXPECT_THAT(texts(), AllOf(Contains("Ash"), Not(Contains("Moth")))) << "he has worshipped him";
}

TEST_F(CrossCupTest, RewardsAreClaimedOneByOne) {
    give(R"({"user":{"lv":50}})");
    m_day = at(-12);
    // Three rewards come together here. Being the first side and winning gives the one for the
    // match, and the five cheers give the one for cheering. The bet names side 2 in match 1 of the
    // round of 8, and that match, which stands only in crossMatchTable, was won by side 2, Moth.
    init(cross("64 1 Ash Bo 1", R"("self1":true,)"),
         R"("crossUser":{"cheerNum":5,"bets":[{"f":8,"mid":1,"w":2,"b":20}]},
            "crossChampion":{"disp":{"name":"Moth","lid":103,"lv":52}},"crossMatchTable":[)" +
             cross("8 1 Ash Moth 2") + "],");
    setServerTime(at(9));
    openCrossCup();
    tap("m_pRewardBtn");
    const std::string won = "You have won your match in turn 1.", bet = "Your bet on Moth has won.",
                      cheered = "Ash has won in turn 1. You have cheered a little.";
    EXPECT_THAT(texts(), IsSupersetOf({won, bet, cheered, std::string("x1390"), std::string("x20")}));
    // Five cheers are done and five are missing to the 10 that the table for this round lists.
    EXPECT_THAT(texts(), Contains("5").Times(2)) << "cheers so far, and up to the next level";
    // Each tap must remove its row, or the next would claim the same reward again and a request
    // would show up twice below.
    for (int row = 0; row < 3; ++row) tap("Take");
    EXPECT_THAT(texts(), Not(AnyOf(Contains(won), Contains(bet), Contains(cheered))));
    EXPECT_THAT(sent("CrossCup_cheerReward"), ElementsAre(R"({"finalNum":64,"lv":1,"mid":1})"));
    EXPECT_THAT(sent("CrossCup_matchReward"), ElementsAre(R"({"finalNum":64,"mid":1})"));
    EXPECT_THAT(sent("CrossCup_betReward"), ElementsAre(R"({"finalNum":8,"mid":1})"));
}

TEST_F(CrossCupTest, ALevelOfCheeringShowsWhatItBrings) {
    give(R"({"user":{"lv":11}})");
    auto table = eng::create<MatchRewardView>();
    table->updateView(crossCup()->getCheerRewardInfoByFand(64));
    show(table);
    EXPECT_THAT(texts(), IsSupersetOf({"1", "10", "30", "x15", "x2"}));
    tap("m_pCancelButton");
    EXPECT_THAT(texts(), Not(Contains("30")));
}

}  // namespace
