/*
 * Follows a player through a day of the cup on a real server, by moving the clock and restarting
 * the game between steps. The first test places bets, then watches the matches and checks that a
 * result shows only after it has been watched or is out. The second compares the points shown in
 * the ranking with the score the server holds. Times, stock and points build on each other within
 * a test, so the steps can't be reordered.
 */
#include "graphics/BitmapLabel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

constexpr char kCrossCup[] = "SN_ui/kuafubeisai/kfbs_btn_jhs.png", kWon[] = "SN_ui/match/won.png";
constexpr uint32_t kLantern = 2120;

struct CupDayTest : ServedGameTest {
    CupDayTest() : ServedGameTest({.height = 960}) {}

    // For example, at(16, 40) is 4 * 3600 + 40 * 60 = 16800 seconds after noon.
    static unsigned at(int hour, int minute) { return kNoon + unsigned((hour - 12) * 3600 + minute * 60); }
    void openBets(std::string_view tab = "") {
        game()->NavigateTo(navigation::kNavMatch, true);
        settle();
        if (!tab.empty()) tap(tab);
        tap("m_pMatchBetBtn");
    }
    /// Two fingers on one button.
    void tapTwice(std::string_view button) {
        // The place is worked out once, before the first tap, as the button may be gone
        // afterwards. Nothing settles between the taps, so the second comes before the first has
        // been dealt with.
        const Node* node = stage.find(button);
        ASSERT_TRUE(node) << button;
        Point place = node->nodeToWorldTransform().apply(Point{});
        stage.tap(place.x, place.y);
        stage.tap(place.x, place.y);
        settle();
    }
    void watch() {
        tap("Watch");
        tap("m_pButtonMiddle");
        ASSERT_TRUE(game()->isInBattle());
        // The limit of 200 turns lets a battle that doesn't end fail at the next tap instead of
        // hanging the run.
        for (int turn = 0; turn < 200 && !stage.find("Continue"); ++turn) {
            stage.step(1);
            stage.tap(320, 200);
        }
        tap("Continue");
        ASSERT_FALSE(game()->isInBattle());
        settle();
        tap("m_pCloseButton");
    }
};

TEST_F(CupDayTest, ABetIsPaidOnceAndItsMatchWatched) {
    logIn(kElderPeak);
    setServerTime(at(16, 40));
    const uint32_t lanterns = itemsHeld(kLantern), points = player()->getPoints();
    openBets();
    tap("Bet");
    tapTwice("m_pButtonLeft");
    // One lantern for two taps: the second tap must not place a second bet.
    EXPECT_EQ(itemsHeld(kLantern), lanterns - 1);
    tap(kCrossCup);
    tap("m_pMatchBetBtn");
    tap("Bet");
    tapTwice("m_pButtonRight");
    EXPECT_EQ(player()->getPoints(), points - 20);
    tap("m_pButtonMiddle");
    EXPECT_FALSE(game()->isInBattle()) << "it is not fought yet";

    setServerTime(at(18, 5));
    // After the restart the points and the placed bet can only come from the server.
    restart();
    EXPECT_EQ(player()->getPoints(), points - 20);
    openBets(kCrossCup);
    EXPECT_THAT(texts(), Contains("Bet placed"));
    watch();
    EXPECT_TRUE(stage.find(kWon));
    EXPECT_THAT(texts(), IsSupersetOf({"Last eight", "18:00"}));

    setServerTime(at(19, 5));
    openBets();
    EXPECT_FALSE(stage.find(kWon));
    watch();
    EXPECT_TRUE(stage.find(kWon));
    EXPECT_THAT(texts(), IsSupersetOf({"Last eight", "19:00"}));

    restart();
    openBets();
    tap("Semi-finals");
    EXPECT_THAT(texts(), Contains("Level").Times(1)) << "only the winner whom the player has seen";
    // Six minutes lead from 19:05 to 19:11, when the results are out for all four players, watched
    // or not.
    pass(360);
    settle();
    EXPECT_THAT(texts(), Contains("Level").Times(4));
}

TEST_F(CupDayTest, TheOwnPointsInTheRankingGrowWithEachMatch) {
    logIn(kElderPeak);
    game()->NavigateTo(navigation::kNavMatch, true);
    settle();
    tap("m_pRankBtn");
    const auto points = [this] {
        return eng::as<eng::BitmapLabel>(stage.find("m_pIntegralTTF"))->getString();
    };
    const std::string before = points();
    setServerTime(at(13, 40));
    pass(2);
    settle();
    EXPECT_NE(points(), before);
    EXPECT_EQ(points(), onServer("return require('modules.Cup').init(player).cup.score"));
}

}  // namespace
