/*
 * Plays the tombs against a served game on a tall screen. One journey finds a tomb, wins it with
 * an assistant, speeds up its work and collects the yield hours later; the other takes the thanks
 * for helping and reads of lost tombs. Restarts in between show that the server has kept the same
 * points and coins as the game.
 */
#include "model/user/UserInfo.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "support/BattleTest.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

struct KingTombJourneyTest : ServedGameTest {
    KingTombJourneyTest() : ServedGameTest({.height = 960}) {}

    void open() {
        game()->NavigateTo(navigation::kNavKingTomb, true);
        settle();
    }
    void next(int places) {
        for (int place = 0; place < places; place++) tap("SN_ui/kit/right.png");
    }
    // Skips the battle once it has loaded, then waits up to 90 seconds for its end. The two
    // seconds afterwards leave room for the result to appear.
    void watchTheBattle() {
        ASSERT_TRUE(game()->isInBattle());
        BattleTest::awaitLoading(stage);
        pass(3);
        tap("Skip");
        for (int second = 0; second < 90 && game()->isInBattle(); ++second) pass(1);
        pass(2);
    }
};

TEST_F(KingTombJourneyTest, ATombIsFoundWonAndEmptied) {
    logIn(kElderPeak);
    // Changes the warriors on the server; the restart that follows brings the new levels into the
    // game, which had already loaded the old ones.
    onServer("for _, warrior in ipairs(player.warriors) do warrior.lv = 100 end");
    restart();
    const uint32_t points = player()->getPoints();
    open();
    next(3);
    // An unguarded vault for two.
    onServer("player.luck = 90000");
    tap("Search");
    pass(3);
    settle();
    EXPECT_THAT(texts(), Contains("Duke's Vault"));
    tap("Fight");
    tap("m_pAddFriendBtn");
    tap("Ask");
    for (int battle = 0; battle < 2; battle++) {
        tap("m_pRight");
        watchTheBattle();
    }
    EXPECT_TRUE(stage.find("m_pSuccessAim"));
    stage.tap(320, 300);
    settle();
    tap("Twice as fast");
    tap("OK");
    // The speed-up costs 5 points for each hour of work, and all 8 hours are still ahead: 40
    // points.
    EXPECT_EQ(player()->getPoints(), points - 8 * 5);

    restart();
    EXPECT_EQ(player()->getPoints(), points - 8 * 5);
    EXPECT_EQ(onServer("return #player.today.assistants"), "1");
    // Nine hours after noon the eight hours of work are over, so the yield can be taken.
    setServerTime(kNoon + 9 * 3600);
    open();
    next(3);
    const uint64_t coins = player()->getCoins();
    tap("Take it all");
    tap("OK");
    EXPECT_TRUE(stage.find("m_pSearchButtonFirst"));
    // Twice the 0.5 coins a second over 8 hours make 28800. The margin of 100 allows for the
    // seconds that passed before the speed-up.
    EXPECT_NEAR(double(player()->getCoins() - coins), 2 * 0.5 * 8 * 3600, 100);
    const uint64_t rich = player()->getCoins();
    restart();
    EXPECT_EQ(player()->getCoins(), rich);
}

TEST_F(KingTombJourneyTest, HelpersAreThankedAndLossesWrittenDown) {
    logIn(kElderPeak);
    const uint64_t coins = player()->getCoins();
    open();
    tap("Ranks");
    tap("Members");
    EXPECT_THAT(texts(), Contains("Wanderer 1"));
    pressBack();
    tap("History");
    tap("Take");
    tap("OK");
    EXPECT_EQ(player()->getCoins(), coins + 3500);
    // A single Take brought 3500; this collects the remaining 2000, after which no Take is left.
    tap("Take all");
    tap("OK");
    EXPECT_EQ(player()->getCoins(), coins + 5500);
    EXPECT_FALSE(stage.find("Take"));
    tap("My tombs");
    EXPECT_THAT(texts(), Contains(HasSubstr("Ferry Jon")));
    restart();
    EXPECT_EQ(player()->getCoins(), coins + 5500);
}

}  // namespace
