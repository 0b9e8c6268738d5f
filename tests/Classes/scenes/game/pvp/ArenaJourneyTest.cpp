/*
 * Plays one arena fight from start to end against a real game server: login, a look at the
 * opponent, the fight, the settlement and the new rank. It then restarts the game to see that the
 * server has kept all of it.
 */
#include "model/battle/BattleModel.h"
#include "model/pvp/PvpModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "support/BattleTest.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

struct ArenaJourneyTest : ServedGameTest {
    void watchToTheSettlement() {
        BattleTest::awaitLoading(stage);
        EXPECT_THAT(texts(), Contains("Arena"));
        pass(3);
        tap("Skip");
        // The fight may last longer or shorter, so the wait ends as soon as the settlement
        // appears, after at most 90 seconds.
        for (int second = 0; second < 90 && !stage.find("Continue"); ++second) pass(1);
        pass(2);
    }
};

TEST_F(ArenaJourneyTest, AVictoryBringsTheBetterRank) {
    logIn(kElderPeak);
    const size_t mails = std::stoul(onServer("return #player.mails"));
    tap("SN_ui/home/img_2_n.png");
    tap("SN_ui/nav/icon_12.png");
    pass(1);
    EXPECT_THAT(texts(), IsSupersetOf({"Wanderer 1", "24", "30/30"}));
    tap("White Ember");
    EXPECT_THAT(texts(), IsSupersetOf({"93.9%", "Tide Singer", "Red Ogre"}));
    tap("Line-up");
    EXPECT_THAT(texts(), IsSupersetOf({"Lady Plum", "Runes"}));
    // Looking at the line-up has led away from the opponent, so he has to be tapped again before
    // the challenge.
    pressBack();

    tap("White Ember");
    tap("Challenge");
    watchToTheSettlement();
    EXPECT_THAT(texts(), IsSupersetOf({"Wanderer 1", "White Ember", "30", "-2"}));
    tap("Line-up");
    EXPECT_THAT(texts(), IsSupersetOf({"New best rank", "24", "20"}));
    tap("Splendid");
    EXPECT_THAT(texts(), IsSupersetOf({"Lady Plum", "Runes"}));
    tap("m_pCloseButton");
    // The winner moves from rank 24 to 20, and the fight has taken 2 of 30 endurance.
    EXPECT_THAT(texts(), IsSupersetOf({"Wanderer 1", "20", "28/30", "2530"}));

    EXPECT_TRUE(battles()->getShowFateAni());
    // The encounter is put straight into the server's state, as the player has none of his own to
    // fight.
    onServer("player.encounters = {{ id = 1, type = 5, ['end'] = front.time() + 9 }}");
    gameServer()->wonderFight(1, true);
    settle();
    EXPECT_FALSE(battles()->getShowFateAni()) << "the fates open the arena's fights alone";

    restart();
    EXPECT_EQ(player()->getEndurance(), 28);
    // The victory has brought exactly one mail.
    EXPECT_EQ(onServer("return #player.mails"), std::to_string(mails + 1));
    game()->NavigateTo(navigation::kNavLadder);
    settle();
    EXPECT_EQ(arena()->getChallengeInfo()->getRank(), 20u);
    EXPECT_EQ(arena()->getChallengeInfo()->getPoint(), 2530u);
}

}  // namespace
