/*
 * Checks the hunt for souls: its pages, the power a hunt costs, the choice of a rival and what
 * happens after a battle. SoulHunterTest answers the requests itself, so a test sets an answer
 * first and then taps; results of battles are put straight into the model with
 * parseSoulHunterAwardInfo(). ServedSoulHunterTest fights a whole hunt against a server and reads
 * the power again after a restart.
 */
#include "model/soulhunter/SoulHunterModel.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

struct SoulHunterTest : FeatureTest {
    SoulHunterTest() {
        give(R"({"user":{"lv":50},"souls":[{"wid":101,"num":4,"HPTS":9000}],"warriors":[
                {"wid":101,"lv":1},{"wid":102,"lv":1},{"wid":103,"lv":1},{"wid":104,"lv":1},{"wid":105,"lv":1},
                {"wid":106,"lv":1},{"wid":107,"lv":1}]})",
             "System_init");
        answer("Hunt_get", R"({"hunt":{"power":2,"maxPower":10}})");
        answer("Hunt_targets", R"({"huntTargets":[{"uid":5,"name":"Mo","lv":9,"lid":101}]})");
    }
    void open() {
        game()->NavigateTo(navigation::kNavSoulHunter, true);
        settle();
    }
};

TEST_F(SoulHunterTest, SevenWarriorsTakeTwoPages) {
    open();
    // The soul's HPTS is 9000, and 9000 seconds are 2.5 hours, shown as 02:30.
    EXPECT_THAT(texts(), AllOf(Contains("02:30"), Contains("2/10"), Not(Contains("? ? ?")),
                               Not(Contains("Your warriors"))));
    stage.drag({500, 560}, {100, 560}, 0.2f);
    stage.step(1);
    // Two pages of six places hold seven warriors, which leaves 12 - 7 = 5 places without one.
    EXPECT_EQ(std::ranges::count(texts(), "? ? ?"), 5);
}

TEST_F(SoulHunterTest, WithoutPowerNothingIsSent) {
    answer("Hunt_get", R"({"hunt":{"power":0,"maxPower":10}})");
    open();
    tap("Hunt");
    EXPECT_THAT(texts(), Contains("You have no strength left for a hunt today."));
    EXPECT_THAT(sent("Hunt_targets"), IsEmpty());
    answer("Hunt_get", R"({"hunt":{"power":10}})");
    postToGame("fetched anew");
    settle();
    EXPECT_THAT(texts(), Contains("10/10"));
}

TEST_F(SoulHunterTest, TheRivalOfTheRowIsAttacked) {
    answer("Hunt_targets",
           R"({"huntTargets":[{"uid":5,"name":"Mo","lid":101},{"uid":6,"name":"Li","lid":102,"isNpc":1}]})");
    open();
    tap("Hunt");
    refuse("Hunt_attack", "8010");
    stage.tap(520, stage.find("Li")->convertToWorldSpaceAR({}).y - 20);
    settle();
    EXPECT_THAT(sent("Hunt_attack"), ElementsAre(HasSubstr(R"("isNpc":1,"tid":6)")));
}

TEST_F(SoulHunterTest, AMarkedWarriorIsNotAskedForAgain) {
    open();
    tap("Hunt");
    tap("m_pCloseRivalMenuItem");
    EXPECT_THAT(texts(), Not(Contains("Mo")));
    tap("Hunt");
    EXPECT_THAT(texts(), Contains("Mo"));
    refuse("Hunt_attack", "3603");
    tap("Attack");
    // Two taps on Hunt asked twice, and the refusal 3603 makes the third request. After 3604 the
    // list is not fetched again, so the count is still 3 at the end.
    EXPECT_THAT(sent("Hunt_targets"), SizeIs(3)) << "the rival is gone: others come";
    refuse("Hunt_attack", "3604");
    tap("Attack");
    pressBack();
    tap("Hunt");
    EXPECT_THAT(sent("Hunt_targets"), SizeIs(3));
}

TEST_F(SoulHunterTest, AnotherAttackIsOnTheSameRivalAndNeedsPower) {
    open();
    refuse("Hunt_attack", "3603");
    soulHunt()->setLastBattle(5, 101, 1);
    Json::Value result;
    result["huntRes"] = soulhunter::kHuntDefeat;
    // Each defeat takes one power from the 2 of the fixture. At 1 the tap on Again sends the
    // attack; at 0 it sends nothing, so the same single request must stand in both rounds.
    for (int power : {1, 0}) {
        soulHunt()->parseSoulHunterAwardInfo({}, result);
        settle();
        EXPECT_THAT(texts(), AllOf(Contains("You were beaten."), Contains(eng::format("%d/10", power))));
        tap("Again");
        EXPECT_THAT(texts(), Not(Contains("You were beaten.")));
        EXPECT_THAT(sent("Hunt_attack"), ElementsAre(R"({"isNpc":1,"tid":5,"wid":101})"));
    }
}

TEST_F(SoulHunterTest, ANewDayLetsThePlayerReadHowTheHuntHasEnded) {
    for (bool comesDuringTheBattle : {true, false}) {
        open();
        // A weak reference does not keep the screen alive, so it turns false once the game has let
        // go of it.
        const eng::WeakRef<eng::Node> screen = game()->getFocusLayer();
        game()->showBattle(eng::Node::create());
        Json::Value result;
        result["huntRes"] = soulhunter::kHuntDefeat;
        soulHunt()->parseSoulHunterAwardInfo({}, result);
        // The new day comes either while the battle is still on or after it has ended; in both
        // orders the result must wait for the player.
        if (!comesDuringTheBattle) game()->endBattle();
        game()->fetchAnew();
        settle();
        if (comesDuringTheBattle) game()->endBattle();
        settle();
        EXPECT_THAT(texts(), Contains("You were beaten."));
        tap("Back");
        EXPECT_FALSE(screen) << "its warriors are those of yesterday";
    }
    open();
    tap("Hunt");
    game()->fetchAnew();
    settle();
    EXPECT_THAT(texts(), Not(Contains("Mo"))) << "he was a rival of yesterday";
}

struct ServedSoulHunterTest : ServedGameTest {
    ServedSoulHunterTest() : ServedGameTest({.height = 960}) {}
};

TEST_F(ServedSoulHunterTest, AHuntBringsASoul) {
    logIn(kElderPeak);
    game()->NavigateTo(navigation::kNavSoulHunter, true);
    settle();
    tap("Hunt");
    tap("Attack");
    // The loop ends at the result page; 200 rounds bound it should the battle never finish.
    for (int i = 0; i < 200 && !stage.find("Back"); i++) {
        pass(2);
        if (stage.find("Skip")) tap("Skip");
    }
    settle();
    EXPECT_TRUE(stage.find("Back"));
    EXPECT_EQ(soulHunt()->getSoulHunterInfo()->getPower(), 9u);
    tap("Back");
    restart();
    game()->NavigateTo(navigation::kNavSoulHunter, true);
    settle();
    EXPECT_THAT(texts(), Contains("9/10"));
}

}  // namespace
