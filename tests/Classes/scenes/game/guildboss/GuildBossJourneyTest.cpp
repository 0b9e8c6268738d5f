/*
 * Plays a day of the guild boss against a served game, from declaring war over the attack and the
 * robbing to the results. The long test is one story whose steps build on each other: points,
 * coins and damage are noted on the way, and later amounts are checked against them. passTo moves
 * the clock from phase to phase, and the restart near the end compares the client's account with
 * the server's. A short second test covers a member who has just joined.
 */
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
    // Stops one second short and lets that second pass, so that the open page lives through the
    // change of phase instead of finding it done.
    void passTo(int hour, int minute) {
        setServerTime(todayAt(hour, minute) - 1);
        pass(1);
        settle();
    }
    std::string attempts() {
        return eng::format("%d free, %d paid", self()->getAvailTimes(), self()->getPayedTimes());
    }
    const guildboss::GuildBossUser* self() { return guildBoss()->getBossSelf(); }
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
    // Four attacks here and two after the fury make six: five are free and the sixth costs 10
    // points. The eleven seconds let the forces rest in between.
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
    // One rescue costs 5 points, which makes 15 with the paid attack. Rescuing all the others
    // costs 10 more and brings the sum to 25.
    EXPECT_EQ(player()->getPoints(), points - 15);
    tap("m_pDBtnAll");
    tap("m_pDBtnBack");
    tap("OK");
    tap("OK");
    EXPECT_EQ(player()->getPoints(), points - 25);
    EXPECT_EQ(player()->getCoins(), coins + 6000);

    tap("m_pBtnBack");
    EXPECT_THAT(texts(), Not(Contains("Your damage"))) << "the popup was over the page";

    passTo(20, 30);
    tap("Enter");
    EXPECT_THAT(attempts(), "3 free, 2 paid");
    // Changed on the server alone, so the client still offers this member and the refusal has to
    // come from the server. The next tap finds another and leads to a battle.
    onServer("player.bossFight.robbed = { { uid = 24, times = 1 } }");
    tap("m_pBtnFight");
    EXPECT_THAT(texts(), Contains("There is no more to be had from this member. Choose another."));
    tap("m_pBtnFight");
    BattleTest::awaitLoading(stage);
    pass(3);
    tap("Skip");
    // Waits for the end of the battle, but for 90 seconds at most, so a battle that does not end
    // cannot hold up the test.
    for (int second = 0; second < 90 && game()->isInBattle(); ++second) pass(1);
    settle();
    EXPECT_THAT(texts(), Contains("7026").Times(2)) << "the star tells what it has brought";
    pass(3);
    EXPECT_THAT(texts(), Contains("7026").Times(1));
    pressBack();

    passTo(21, 11);
    tap("m_pBtnSettle");
    EXPECT_THAT(texts(), Contains(shortAmount(damage)));
    tap("m_pDBtnBack");
    tap("m_pBtnPrev");
    EXPECT_THAT(texts(), AllOf(Contains("Your result"), Contains(shortAmount(damage))));
    tap("m_pConfirm");
    tap("m_pBtnGuildInfo");
    tap("Robbers");
    EXPECT_THAT(texts(), Contains("Took from your guild"));
    pressBack();
    // From here on points, coins and damage are loaded from the server and must equal what the
    // client showed before.
    restart();
    EXPECT_EQ(player()->getPoints(), points - 25);
    EXPECT_EQ(player()->getCoins(), coins + 6000);
    open();
    EXPECT_EQ(self()->getDamageDaily(), damage);
    EXPECT_THAT(texts(), Contains("The Late Risers"));
}

TEST_F(GuildBossJourneyTest, WhoHasJoinedTodayOnlyLooksOn) {
    logIn(kElderPeak);
    onServer("player.guildJoined = player.day");
    open();
    EXPECT_THAT(texts(), Contains(HasSubstr("too new in the guild")));
    // Having joined the day before is enough to take part.
    onServer("player.guildJoined = player.day - 1");
    restart();
    open();
    EXPECT_THAT(texts(), Not(Contains(HasSubstr("too new in the guild"))));
}

}  // namespace
