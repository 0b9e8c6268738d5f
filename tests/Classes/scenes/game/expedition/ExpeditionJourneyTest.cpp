/*
 * Plays the expedition from login to restart against the desktop's server, so that battles,
 * rewards and progress are real and survive a new login. One warrior alone loses the first stage,
 * is revived for nothing, and wins it with two others. The box and the shop follow, and after a
 * second login the same state is read again before the journey is begun anew.
 */
#include "model/expedition/ExpeditionModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "support/BattleTest.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

struct ExpeditionJourneyTest : ServedGameTest {
    /// A warrior's head, above his name.
    void choose(std::string_view warrior) {
        const eng::Point name = stage.find(warrior)->convertToWorldSpaceAR({});
        stage.tap(name.x, name.y + 60);
        settle();
    }
    void fight(std::initializer_list<std::string_view> warriors) {
        tap("Line up");
        for (std::string_view warrior : warriors) choose(warrior);
        tap("Fight!");
        BattleTest::awaitLoading(stage);
        pass(3);
        tap("Skip");
        // A fight has no fixed length, so its end is awaited in steps of one second, 90 at the
        // most, until the title of the map is back.
        for (int second = 0; second < 90 && !stage.find("Expedition"); ++second) pass(1);
        pass(1);
    }
};

TEST_F(ExpeditionJourneyTest, PassesAStageOpensItsBoxAndRevivesAWarrior) {
    logIn(kElderPeak);
    tap("SN_ui/home/expedition.png");
    tap("m_pTollgate1");
    fight({"River Pilot"});
    EXPECT_EQ(expeditionModel()->getMatchId(), 1u) << "he was alone";

    tap("m_pTollgate1");
    tap("Line up");
    choose("River Pilot");
    EXPECT_THAT(texts(), IsSupersetOf({"Fallen", "Revives today", "0/1"}));
    tap("m_pConfirmFree");
    // One revival is used and three of four are left.
    EXPECT_THAT(texts(), AllOf(Contains("3/4"), Not(Contains("Fallen"))));
    pressBack();
    fight({"Night Baron", "Red Ogre", "River Pilot"});
    EXPECT_EQ(expeditionModel()->getMatchId(), 2u);

    const uint32_t coins = player()->getCoins();
    tap("m_pBox1");
    pass(1);
    // The sum is compared with the coins held just before, since the fight may have paid some as
    // well.
    EXPECT_EQ(player()->getCoins(), coins + 5000);
    tap("OK");
    tap("Shop");
    stage.tap(500, stage.find("Ink Stick")->convertToWorldSpaceAR({}).y - 24);
    settle();
    EXPECT_EQ(expeditionModel()->getExchangeNum(), 0u);

    restart();
    // From here on the state has to come from the server: the points, the emptied box, the stage
    // that was won and the revival that was used.
    tap("SN_ui/home/expedition.png");
    EXPECT_THAT(texts(), IsSupersetOf({"Expedition points", "0", "Restarts left today", "2"}));
    tap("m_pBox1");
    EXPECT_EQ(player()->getCoins(), coins + 5000) << "the box is empty";
    tap("m_pTollgate1");
    EXPECT_THAT(texts(), Contains("You have won here."));
    pressBack();
    tap("m_pTollgate2");
    tap("Line up");
    EXPECT_THAT(texts(), Contains("3/4"));
    pressBack();
    pressBack();
    tap("Restart");
    EXPECT_EQ(expeditionModel()->getMatchId(), 1u);
    EXPECT_THAT(texts(), IsSupersetOf({"Restarts left today", "1"}));
}

}  // namespace
