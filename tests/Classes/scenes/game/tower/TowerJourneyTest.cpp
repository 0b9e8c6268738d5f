/*
 * Plays the tower from the first climb to its shop against a server that keeps the state, in one
 * long test whose steps build on each other. run() reads the game's model, while onServer() reads
 * or changes the server's own state without the game being told; restart() shows what was stored.
 */
#include "model/tower/TowerModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "support/BattleTest.h"
#include "support/ServedGameTest.h"

using namespace testing;
using namespace tower;

namespace {

struct TowerJourneyTest : ServedGameTest {
    TowerJourneyTest() : ServedGameTest({.height = 960}) {}

    static const TowerInfo& run() { return *towerModel()->getTowerInfo(); }
    // Lets a battle play itself out with frames of 0.1 s, for 200 seconds at most, and sets 1/60 s
    // again afterwards for the pages that follow.
    void watch() {
        BattleTest::awaitLoading(stage);
        stage.setFrameTime(0.1f);
        for (int second = 0; second < 200 && game()->isInBattle(); ++second) pass(1);
        stage.setFrameTime(1 / 60.f);
        pass(2);
    }
    /// Takes what has been won.
    void closeRewards() {
        while (game()->getTopPopup()) pressBack();
    }
};

TEST_F(TowerJourneyTest, ARunFromItsFirstFloorToTheShop) {
    logIn(kElderPeak);
    tap("SN_ui/home/tower.png");
    tap("Climb");
    EXPECT_EQ(run().floor, 1);
    tap("m_btnEasyFight");
    closeRewards();
    EXPECT_EQ(run().floor, 2) << "no battle is shown for a floor that he knows";

    const uint32_t jade = player()->getPoints();
    tap("Sweep");
    tap("m_pOK");
    pass(1.5);
    settle();
    closeRewards();
    EXPECT_EQ(run().floor, 21);
    EXPECT_EQ(player()->getPoints(), jade - 10);

    // A bonus for every third floor.
    for (int choice = 1; choice < 6; ++choice) tap("m_btnBuffChoose1");
    restart();
    tap("SN_ui/home/tower.png");
    // The sweep passed floors 3, 6, 9, 12, 15 and 18, which makes six bonuses; five were taken
    // before the restart, so one is left.
    EXPECT_EQ(run().pendingChoices, 1);
    tap("m_btnBuffChoose0");
    EXPECT_TRUE(stage.find("m_CleanDown"));

    tap("m_btnEasyFight");
    watch();
    closeRewards();
    EXPECT_EQ(run().floor, 22);
    tap("m_btnBuffChoose0");
    // Floor 60 on the server makes the next hard fight one that is lost.
    onServer("player.tower.run.floor = 60");
    tap("m_btnHardFight");
    watch();
    EXPECT_EQ(run().status, RunStatus::Fallen);
    const uint64_t silver = player()->getCoins();
    tap("Revive");
    EXPECT_EQ(player()->getCoins(), silver - 13900);
    EXPECT_EQ(run().status, RunStatus::Climbing);
    tap("m_btnHardFight");
    watch();
    tap("Give up");
    EXPECT_THAT(texts(), Contains("The climb is over"));
    tap("OK");
    EXPECT_EQ(run().status, RunStatus::None);
    EXPECT_EQ(run().todayRound(), 2u);

    tap("Ranking");
    EXPECT_THAT(texts(), Contains("Heights of the tower"));
    tap("m_lookUserInfo");
    EXPECT_THAT(texts(), Contains("Runes")) << "his line-up";
    tap("m_pCloseButton");
    tap("m_pRankBtn");
    tap("Back");
    tap("Shop");
    const uint32_t points = run().points;
    tap("Exchange");
    EXPECT_THAT(texts(), Contains("The money of every day."));
    closeRewards();
    EXPECT_EQ(run().points, points - 50);
    restart();
    tap("SN_ui/home/tower.png");
    EXPECT_EQ(run().points, points - 50);
    // Four fights count: the easy ones on floors 1 and 21, and the hard ones before and after the
    // revival. The sweep is not among them.
    EXPECT_EQ(onServer("return player.today.tasks.done.towerFights"), "4");

    tap("Climb");
    // The server's round is moved to the day before, so the next fight finds it ended.
    onServer("player.tower.day = player.tower.day - 1");
    tap("m_btnEasyFight");
    EXPECT_THAT(texts(), IsSupersetOf({"This round has ended.", "Climb"}));
}

}  // namespace
