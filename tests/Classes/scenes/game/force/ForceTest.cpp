/*
 * Follows the contest of the factions through its hours: a side is backed, the fight is watched,
 * and the winner is shown. One fixture plays a whole bet on the desktop's server, where the
 * outcome is not known beforehand; the other prepares answers and counts how often the match is
 * asked for. The clock drives both, since the same screen offers bets, a fight or a result
 * depending on the hour. It must therefore be set before the screen is opened, or time must pass
 * for an open one to notice.
 */
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;
using navigation::kNavForce;

namespace {

constexpr char kWon[] = "SN_ui/match/won.png", kBet[] = "SN_ui/match/bet.png";
constexpr char kInfo[] = "Influence_getInfluenceInfo";

/// The seconds of the clock on the day of `kNoon`.
unsigned at(int hour, int minute = 0, int second = 0) {
    // Hours before noon give a negative offset, which wraps when made unsigned and wraps back in
    // the sum: at(10, 5) is 6900 seconds before noon, at(16, 40) is 16800 after it.
    return ServerClock::kNoon + unsigned((hour - 12) * 3600 + minute * 60 + second);
}

// --- against the desktop's server ---

struct ForceDayTest : ServedGameTest {
    ForceDayTest() : ServedGameTest({.height = 960}) {}
    void open() {
        game()->NavigateTo(kNavForce, true);
        settle();
    }
};

TEST_F(ForceDayTest, TheBackedSideIsWatchedAndPaysByMail) {
    logIn(kElderPeak);
    setServerTime(at(16, 40));
    const uint32_t points = player()->getPoints();
    open();
    tap("m_pInstructionButton");
    EXPECT_THAT(texts(), Contains("The rules"));
    tap("Good");
    tap("m_pTalentBtn");
    EXPECT_THAT(texts(), Contains("Choose a warrior first."));
    tap("m_pHeroBox");
    tap("m_pSelect");
    tap("Confirm");
    EXPECT_THAT(texts(), Contains("Talents"));
    tap("m_pBetLeftBtn");
    tap("m_pSendBtn");
    tap("m_pCancel");
    // Cancelling costs nothing; only the confirmed bet takes the 50 points.
    EXPECT_EQ(player()->getPoints(), points);
    tap("m_pSendBtn");
    tap("m_pOK");
    EXPECT_EQ(player()->getPoints(), points - 50);
    // Everything readable is kept here, because two more taps after the bet must change neither
    // the points nor a single text.
    const std::vector<std::string> shown = texts();
    tap("m_pSendBtn");
    tap("m_pHeroBox");
    EXPECT_EQ(player()->getPoints(), points - 50);
    EXPECT_EQ(texts(), shown) << "his warrior stays, and so does what he adds";

    setServerTime(at(17, 5));
    restart();
    open();
    EXPECT_TRUE(stage.find(kBet));
    tap("m_pLookBtn");
    ASSERT_TRUE(game()->isInBattle());
    // Each turn lets a second pass and taps the lower edge to move the fight on. The limit of 200
    // keeps a fight without an end from hanging the test.
    for (int turn = 0; turn < 200 && game()->isInBattle(); ++turn) {
        stage.step(1);
        stage.tap(320, 20);
    }
    settle();
    EXPECT_EQ(game()->getCurrentFeature(), kNavForce);
    EXPECT_FALSE(stage.find(kWon));

    setServerTime(at(17, 59, 57));
    // The steps add up to 3.5 seconds, which leads from 17:59:57 past 18:00, when the result may
    // be fetched.
    pass(0.5);
    open();
    pass(2);
    pass(1);
    EXPECT_TRUE(stage.find(kWon)) << "the servers are not asked too early";
    // Either side may win here, so exactly one of the two marks must show, and the latest mail has
    // to agree with it.
    const bool hasWon = stage.find("m_pBetWin");
    EXPECT_NE(hasWon, bool(stage.find("m_pBetLose")));
    EXPECT_EQ(onServer("return player.mails[#player.mails].content"),
              hasWon ? "Your side has won the contest of the factions." : "");
}

// --- against answers of the test ---

struct ForceTest : FeatureTest {
    // A win of 0 leaves the contest undecided, 1 and 2 name the left and the right side, and the
    // bet counts the same way. A warrior of 0 means that none was chosen.
    static std::string match(int id, int win, int bet, int warrior) {
        return eng::format(
            R"({"influenceInfo":{"todayId":%d,"win":%d,"addType":2,"lServerId":7,"rServerId":9,
                "lName":"Ash","rName":"Bo","lLv":50,"rLv":48,
                "lFormation":[{"wid":101,"lv":50,"pid":1,"pstatus":2},{"wid":102,"lv":44,"pid":9}],
                "rFormation":[{"wid":103,"lv":48,"pid":5,"pstatus":2}]},
                "betState":%d,"influence":{"wid":%d,"talents":{"2":3,"1":1}}})",
            id, win, bet, warrior);
    }
    void open(unsigned time) {
        give(R"({"user":{"lv":50,"point":100},"warriors":[{"wid":101,"lv":9},{"wid":103,"lv":9}]})");
        setServerTime(time);
        game()->NavigateTo(kNavForce, true);
        settle();
    }
    size_t asked() const { return sent(kInfo).size(); }
    void pick() {
        tap("m_pHeroBox");
        tap("m_pSelect");
        tap("Confirm");
    }
};

TEST_F(ForceTest, TheHoursChangeAnOpenScreen) {
    answer(kInfo, match(5, 0, 1, 101));
    open(at(10, 59, 58));
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"Ash", "Bo", "7", "9", "00:00:02", "Attack +60", "Attack +90"}),
                               Not(Contains("Watch the fight"))));
    // The bet lies on the left side, so the button of the right one is gone.
    EXPECT_TRUE(stage.find("m_pBetLeftBtn") && !stage.find("m_pBetRightBtn"));
    pass(2);
    EXPECT_THAT(texts(), Contains("Watch the fight"));
    EXPECT_TRUE(stage.find(kBet));
    EXPECT_EQ(asked(), 2u);

    refuse(kInfo, "8010");
    // Noon asks for a third time and is refused, so no result may be guessed. Opening the screen
    // again makes the fourth request, which brings the winner.
    setServerTime(at(12));
    pass(1);
    EXPECT_FALSE(stage.find(kWon) || stage.find("m_pBetLose")) << "the winner is not known";
    answer(kInfo, match(5, 2, 1, 101));
    game()->NavigateTo(kNavForce, true);
    settle();
    EXPECT_TRUE(stage.find(kWon) && stage.find("m_pBetLose"));
    EXPECT_EQ(asked(), 4u);

    // The warrior of the last contest is free again.
    answer(kInfo, match(6, 0, 0, 0));
    setServerTime(at(13, 30));
    pass(1);
    tap("m_pBetRightBtn");
    tap("m_pSendBtn");
    EXPECT_THAT(texts(), Contains("Choose a warrior first."));

    setServerTime(at(22));
    pass(1);
    EXPECT_THAT(texts(), IsSupersetOf({"The factions are asleep", "12:59:58"}));
    // Only the step to 13:30 has added a request; falling asleep at 22:00 on an open screen needs
    // none.
    EXPECT_EQ(asked(), 5u);
}

TEST_F(ForceTest, TheMatchIsAskedForOnceAnHour) {
    refuse(kInfo, "8010");
    open(at(12, 5));
    EXPECT_FALSE(stage.find(kWon) || stage.find(kBet) || stage.find("m_pBetWin"));
    answer(kInfo, match(5, 1, 0, 0));
    // The refusal at 12:05 does not use up the hour, so 12:10 asks again and 12:50 does not. At
    // 23:10 the hour is new, yet the night asks nothing more.
    const std::pair<unsigned, size_t> visits[] = {{at(12, 10), 2}, {at(12, 50), 2}, {at(16, 30), 3},
                                                  {at(21, 10), 4}, {at(22, 10), 5}, {at(23, 10), 5}};
    for (auto [time, requests] : visits) {
        open(time);
        EXPECT_EQ(asked(), requests) << time;
    }
}

TEST_F(ForceTest, AWarriorWhomTheServerRefusesCannotBeBetWith) {
    answer(kInfo, match(5, 0, 0, 0));
    refuse("Influence_get", "8010");
    open(at(10, 5));
    tap("m_pSendBtn");
    EXPECT_THAT(texts(), Contains("Choose a side first."));
    tap("m_pBetRightBtn");
    pick();
    // The warrior was picked, but without the server's consent he does not count, so the bet stops
    // before any request.
    tap("m_pSendBtn");
    EXPECT_THAT(texts(), Contains("Choose a warrior first."));

    answer("Influence_get", R"({"influence":{"wid":101,"talents":{"2":2}}})");
    pick();
    EXPECT_THAT(texts(), Contains("Attack +45"));
    tap("m_pTalentBtn");
    // Once on the contest and once in the window of talents above it.
    EXPECT_THAT(texts(), Contains("Attack +45").Times(2));
    tap("m_pCloseButton");
    refuse("Influence_bet", "8012");
    tap("m_pSendBtn");
    tap("m_pOK");
    EXPECT_THAT(sent("Influence_bet"), ElementsAre(R"({"wid":101,"winner":2})"));
    // A placed bet would have taken away the button of the other side, the left one.
    EXPECT_TRUE(stage.find("m_pBetLeftBtn")) << "no bet was placed";

    tap("m_pHeroBox");
    EXPECT_THAT(texts(), Not(Contains("Attack +45"))) << "he has stepped back";
    tap("m_pFormBtn");
    EXPECT_THAT(texts(), IsSupersetOf({"Ash", "50", "44", "Bo", "48"}));

    // Each round closes what the previous tap opened and then opens the next window. The first
    // closes the line-ups from above, and the rules remain open at the end.
    for (const char* button : {"m_pFormBtn", "m_pHeroBox", "m_pInstructionButton"}) {
        pressBack();
        EXPECT_EQ(game()->getCurrentFeature(), kNavForce) << "back from what lay over the contest";
        tap(button);
    }
    // This closes the rules; only the next step leaves the contest.
    pressBack();
    pressBack();
    EXPECT_NE(game()->getCurrentFeature(), kNavForce);
}

}  // namespace
