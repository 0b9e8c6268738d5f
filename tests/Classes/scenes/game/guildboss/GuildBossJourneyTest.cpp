#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/guildboss/GuildBossModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "support/BattleTest.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

struct GuildBossJourneyTest : ServedGameTest {
    GuildBossJourneyTest() : ServedGameTest({.height = 960}) {}

    void open() {
        game()->NavigateTo(navigation::kNavGuildBoss, true);
        settle();
    }
    void passTo(int hour, int minute) {
        pass(todayAt(hour, minute) - serverTime());
        settle();
    }
    std::string attempts() {
        return eng::format("%d free, %d paid", self()->getAvailTimes(), self()->getPayedTimes());
    }
    const guildboss::GuildBossUser* self() { return models()->getGuildBossModel()->getBossSelf(); }
};

TEST_F(GuildBossJourneyTest, ADayWithTheBoss) {
    logIn(kElderPeak);
    const uint64_t points = player()->getPoints(), coins = player()->getCoins();
    open();
    tap("Declare");
    tap("War");
    EXPECT_THAT(texts(), Contains("War is declared!"));
    tap("War");
    EXPECT_THAT(texts(), Contains("Your guild is at war already today."));
    pressBack();
    EXPECT_THAT(texts(), Contains("The Late Risers"));

    passTo(20, 0);
    tap("Enter");
    EXPECT_THAT(attempts(), "5 free, 3 paid");
    for (int attack = 0; attack < 4; attack++) {
        tap("m_pBtnBattle");
        pass(11);
    }
    tap("Fury!");
    pass(3);
    for (int attack = 0; attack < 2; attack++) {
        tap("m_pBtnBattle");
        pass(11);
    }
    EXPECT_EQ(player()->getPoints(), points - 10) << "five attacks are free";
    const uint32_t damage = self()->getDamageDaily();

    tap("m_pBtnRescue");
    tap("Rescue");
    EXPECT_EQ(player()->getPoints(), points - 15);
    tap("m_pDBtnAll");
    tap("m_pDBtnBack");
    tap("OK");
    tap("OK");
    EXPECT_EQ(player()->getPoints(), points - 25);
    EXPECT_EQ(player()->getCoins(), coins + 6000);

    passTo(20, 30);
    tap("Enter");
    EXPECT_THAT(attempts(), "3 free, 2 paid");
    tap("m_pBtnFight");
    BattleTest::awaitLoading(stage);
    pass(3);
    tap("Skip");
    for (int second = 0; second < 90 && game()->isInBattle(); ++second) pass(1);
    settle();
    EXPECT_THAT(texts(), IsSupersetOf({"The robbing", "6024"})) << "the star tells what it has brought";
    pass(3);
    pressBack();

    passTo(21, 11);
    tap("m_pBtnSettle");
    EXPECT_THAT(texts(), Contains(shortAmount(damage)));
    tap("m_pDBtnBack");
    restart();
    EXPECT_EQ(player()->getPoints(), points - 25);
    EXPECT_EQ(player()->getCoins(), coins + 6000);
    open();
    EXPECT_EQ(self()->getDamageDaily(), damage);
    EXPECT_THAT(texts(), Contains("The Late Risers"));
}

}  // namespace
