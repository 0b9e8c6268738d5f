// The server has done what it was asked, but its answer is lost on the way.
#include "model/alchemy/AlchemyModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/BusyLayer.h"
#include "scenes/game/Game.h"
#include "support/AnswerLoss.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

// Arm the loss with loseAnswer() before the tap that sends the request, then call tryAgain(). The
// server has already acted by then, so the repetition must yield the first result and not act
// twice.
struct LostAnswerTest : ServedGameTest {
    void loseAnswer(const std::string& name, int status = -1) { m_loss.loseNext(servers(), name, status); }
    void open(navigation::NavigationType feature) {
        game()->NavigateTo(feature, true);
        settle();
    }
    void tryAgain() {
        // Without this, a test whose request was never sent could pass unnoticed.
        EXPECT_TRUE(m_loss.hasHappened()) << "nothing was lost";
        EXPECT_THAT(texts(), Contains("The server cannot be reached. Try again?"));
        tap("OK");
        settle();
    }

private:
    AnswerLoss m_loss;
};

TEST_F(LostAnswerTest, AGuildIsFoundedOnce) {
    logIn(kElderPeak);
    // Takes the guild away on the server only; the restart makes the client load that state.
    onServer("player.guild = nil");
    restart();
    const uint32_t points = player()->getPoints();
    open(navigation::kNavGuild);
    tap("Found one");
    type("m_pContainer", "Late Foxes");
    loseAnswer("Guild_create");
    tap("guild_create");
    tryAgain();
    // Founding costs 500. Had the repetition been charged as well, 1000 would be missing.
    EXPECT_EQ(player()->getPoints(), points - 500);
    EXPECT_THAT(texts(), IsSupersetOf({"Late Foxes", "Leader"}));
}

TEST_F(LostAnswerTest, ARebirthIsPaidOnceThoughItsAnswerCannotBeRead) {
    logIn(kElderPeak);
    expectError("not a JSON text");
    const uint64_t points = player()->getPoints(), silver = player()->getCoins();
    open(navigation::kNavRebirth);
    tap("OK");
    tap("m_pSelectBtn");
    // The hero's row is found by its name, and the tap goes to a spot beside and below it, since
    // the height depends on the list.
    stage.tap(558, stage.find("Red Ogre")->convertToWorldSpaceAR({}).y - 36);
    tap("Confirm");
    tap("m_pBtnBurn");
    // With status 200 the reply looks successful but is not JSON, and it must be repeated like one
    // that never came.
    loseAnswer("RefiningNew_reborn", 200);
    tap("OK");
    pass(3);
    tryAgain();
    EXPECT_EQ(player()->getPoints(), points - 50);
    EXPECT_EQ(warriors()->getWarriorCurInfoByWID(112)->getWarriorLv(), 1);
    // The refund comes once too; twice would be 330000.
    EXPECT_EQ(player()->getCoins(), silver + 165000) << "what he was raised with";
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavRebirth);
}

TEST_F(LostAnswerTest, ARunInTheTowerThatHasBegunGoesOn) {
    logIn(kElderPeak);
    open(navigation::kNavTower);
    // A run may already be under way. It is cleared so that Tower_start really begins one.
    if (stage.find("Fight")) onServer("require('tower').of(player).run = nil");
    loseAnswer("Tower_start");
    tap("Climb");
    tryAgain();
    EXPECT_THAT(texts(), Contains("Fight"));
}

TEST_F(LostAnswerTest, ATrainingIsKeptOnce) {
    logIn(kElderPeak);
    auto openTraining = [this] {
        open(navigation::kNavWarrior);
        tap("icons/warrior_101.png");
        tap("Train");
    };
    openTraining();
    tap("Train");
    loseAnswer("Warrior_confirmDev");
    tap("Keep");
    tryAgain();
    // Opened afresh to show what was stored: no result is left waiting to be kept.
    openTraining();
    EXPECT_THAT(texts(), AllOf(Contains("Train x10"), Not(Contains("Keep"))));
}

TEST_F(LostAnswerTest, RewardsForHelpInTheTombsArrive) {
    logIn(kElderPeak);
    const uint64_t silver = player()->getCoins();
    loseAnswer("DragonValley_getAllAssistBonus");
    // Sent directly, without going through a screen.
    gameServer()->getAllAssistBonusDragonValley();
    settle();
    tryAgain();
    EXPECT_GT(player()->getCoins(), silver);
}

TEST_F(LostAnswerTest, ADissolvedPillIsGone) {
    logIn(kElderPeak);
    open(navigation::kNavAlchemy);
    const size_t owned = pills()->getAlchemyList()->count();
    tap("Pills");
    tap("Dissolve several");
    tap("m_pSelectButton");
    loseAnswer("Alchemy_decompose");
    tap("Dissolve");
    tryAgain();
    EXPECT_EQ(pills()->getAlchemyList()->count(), owned - 1);
}

TEST_F(LostAnswerTest, ADrawnCardIsOwnedAndTheNextOneCanBeDrawn) {
    logIn(kElderPeak);
    // A drawn card may end up as a warrior or as a soul, so both are counted.
    const std::string owned = "return #player.warriors + #player.souls";
    const std::string before = onServer(owned);
    open(navigation::kNavLottery);
    const uint32_t points = player()->getPoints();
    tap("m_pBtn2");
    tap("Draw ten");
    loseAnswer("Card_draw");
    tap("m_pTouchNode");
    if (stage.find("m_pOK")) tap("m_pOK");
    pass(2);
    tryAgain();
    EXPECT_NE(onServer(owned), before);
    // Ten cards are paid for once, at 2520.
    EXPECT_EQ(player()->getPoints(), points - 2520);
    EXPECT_FALSE(game()->getTopPopup());
    // No popup may be left in the way, and another draw must get as far as its prompt.
    tap("m_pBtn1");
    EXPECT_THAT(texts(), Contains("Touch the cards to draw"));
}

TEST_F(LostAnswerTest, ACreditThatIsToldOnceKeepsNobodyWaiting) {
    logIn(kElderPeak);
    open(navigation::kNavAccount);
    const uint32_t points = player()->getPoints();
    loseAnswer("Charge_getResult");
    tap("m_pDBtnCharge");
    tryAgain();
    // The credit is told only once, so the repeated request may have nothing new to report. The
    // waiting must end all the same, and the points must have arrived.
    EXPECT_EQ(gameServer()->getBusyLayer()->getBusyCount(), 0);
    EXPECT_GT(player()->getPoints(), points);
}

}  // namespace
