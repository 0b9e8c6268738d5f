#include "scenes/game/tutorials/Step.h"

#include "files/Settings.h"
#include "managers/DataManager.h"
#include "scenes/game/Game.h"
#include "scenes/game/tutorials/Tutorial.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

struct StepTest : FeatureTest {
    StepTest() : FeatureTest({.inGame = false, .hub = true}) {}

    static TutorialModel* model() { return models()->getTutorialModel(); }
    void startAfter(uint16_t lastStep) {
        launch();
        give(R"({"user":{"lv":1}})");
        model()->setLastStep(lastStep);
        enterGame();
        stage.setFrameTime(0.1f);
        settle();
    }
    /// Shows a step that the table lacks, "id type trigger condition sub-steps feature key", on its own.
    void showStep(std::string_view row) {
        const std::vector<std::string> texts = eng::split(row, " ");
        const std::vector<std::string_view> cells(texts.begin(), texts.end());
        game()->addChild(Step::create(createRecord<tutorial::StepInfo>(TableRow(cells.data(), cells.size()))),
                         65);
        settle();
    }
    void tapTargets(int count) {
        while (count--) {
            pass(1);
            tap("m_pTouchMenu");
        }
    }
    static std::string savedSubStep() { return eng::Settings::shared().getText(TutorialModel::subStepKey()); }
    std::vector<std::string> finished() const { return sent("Rookie_finish"); }
};

TEST_F(StepTest, TheFirstBattleIsSkippedAndItsStoryEndsOnce) {
    refuse("Rookie_finish", "8010");
    startAfter(0);
    stage.tap(320, 500);
    for (int turn = 0; turn < 100 && !stage.find("Skip"); ++turn) pass(0.5);
    ASSERT_TRUE(game()->isInBattle());
    for (int turn = 0; turn < 10 && game()->isInBattle(); ++turn) tap("Skip");
    ASSERT_FALSE(game()->isInBattle());

    // Of the six views, the first ends by itself.
    pass(6);
    for (int view = 2; view <= 6; ++view) {
        EXPECT_THAT(finished(), IsEmpty()) << view;
        stage.tap(320, 500);
    }
    pass(6);
    EXPECT_THAT(finished(), ElementsAre(R"({"id":500})"));

    answer("Rookie_finish", "{}");
    stage.tap(320, 500);
    settle();
    EXPECT_TRUE(stage.find("Choose"));
}

TEST_F(StepTest, TheChosenWarriorAndTheNameGoToTheServer) {
    answer("User_randName", R"({"name":"Swift Fox"})");
    startAfter(500);
    EXPECT_TRUE(stage.find("m_pWarrior1") && !stage.find("m_pWarrior2"));
    tap("Lady Plum");
    EXPECT_TRUE(!stage.find("m_pWarrior1") && stage.find("m_pWarrior2"));
    tap("Choose");
    EXPECT_THAT(finished(), ElementsAre(R"({"id":510,"wid":102})"));

    refuse("User_randName", "8010");
    tap("Another");
    type("Swift Fox", "");
    tap("That's me");
    EXPECT_THAT(texts(), Contains(tr("UsernameCantBlank")));
    EXPECT_THAT(finished(), SizeIs(1));

    type("m_pContainer", "Ääääääääääö");
    EXPECT_THAT(texts(), Contains("Ääääääääää"));
    type("m_pContainer", "Plum");
    refuse("Rookie_finish", "8004");
    tap("That's me");
    answer("Rookie_finish", "{}");
    tap("That's me");
    EXPECT_THAT(finished(), Contains(R"({"id":1000,"name":"Plum"})").Times(2));
    EXPECT_FALSE(stage.find("That's me"));
}

TEST_F(StepTest, AForcedStepTakesOneTapOnItsTargetAndNoOther) {
    startAfter(1000);
    tapTargets(3);
    ASSERT_EQ(savedSubStep(), "10104");
    tap("SN_ui/home/prizes.png");
    EXPECT_EQ(savedSubStep(), "10104");

    pressBack();
    tap("m_pCancel");
    stage.setFrameTime(1 / 60.f);
    stage.tap("m_pTouchMenu");
    stage.tap("m_pTouchMenu");
    settle();
    EXPECT_EQ(savedSubStep(), "10105");
    EXPECT_TRUE(stage.find("SN_ui/nav/icon_103.png")) << "the tap has opened the menu below";
}

TEST_F(StepTest, AStepTriggersOnceAndGoesOnWhenItsTriggerHoldsNoLonger) {
    enterGame();
    game()->NavigateTo(navigation::kNavPrize);
    showStep("1110 1 6 0 7 0 0");
    EXPECT_FALSE(model()->getIsRunning());
    game()->NavigateTo(navigation::kNavHome);
    settle();
    postToGame("game view changed");
    EXPECT_EQ(savedSubStep(), "11101");

    game()->NavigateTo(navigation::kNavPrize);
    tapTargets(7);
    EXPECT_THAT(finished(), ElementsAre(R"({"id":1110})"));
    EXPECT_FALSE(model()->getIsRunning());
}

TEST_F(StepTest, AStepPastItsKeySubStepIsFinishedUnseen) {
    startAfter(1000);
    tapTargets(1);
    quit();
    enterGame();
    showStep("1020 1 2 0 3 0 10101");
    EXPECT_THAT(finished(), ElementsAre(R"({"id":1020})"));
    showStep("1030 1 2 0 3 0 10102");
    EXPECT_EQ(savedSubStep(), "10301");
    showStep("1000 1 2 0 1 0 10101");
    EXPECT_TRUE(stage.find("That's me")) << "a choice is never skipped";
    EXPECT_THAT(finished(), SizeIs(1));
}

TEST_F(StepTest, APromptOpensItsFeatureOnceTheServerKnows) {
    startAfter(1110);
    give(R"({"user":{"lv":4}})");
    give(R"({"user":{"lv":5}})");
    settle();
    EXPECT_FALSE(stage.find("Show me"));
    while (stage.find("Onward") && !stage.find("Show me")) tap("Onward");
    refuse("Rookie_finish", "8010");
    tap("Show me");
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavHome);
    answer("Rookie_finish", "{}");
    tap("Show me");
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavPrize);
}

TEST_F(StepTest, TheBackKeyClosesAPrompt) {
    startAfter(1010);
    pressBack();
    EXPECT_THAT(finished(), ElementsAre(R"({"id":1100})"));
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavHome);
}

TEST_F(StepTest, ACompleteTutorialHasNoNode) {
    enterGame();
    EXPECT_EQ(Tutorial::sharedTutorial(), nullptr);
}

}  // namespace
