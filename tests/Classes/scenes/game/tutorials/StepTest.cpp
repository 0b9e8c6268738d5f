/*
 * Checks single steps of the tutorial against canned answers of a server, in two ways. Some tests
 * enter the game after a given last step and let the tutorial choose what follows; others build a
 * step from a table row of their own and put it on the game by itself. Progress is read in two
 * places: the sub-step saved in the settings, which moves with the taps, and the "Rookie_finish"
 * requests, which are sent when a step ends. A refused request must leave the player able to try
 * again.
 */
#include "scenes/game/tutorials/Step.h"

#include "Resources.h"
#include "files/Settings.h"
#include "managers/DataManager.h"
#include "model/navigation/NavigationModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/tutorials/StepFormation.h"
#include "scenes/game/tutorials/Tutorial.h"
#include "server/Storage.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

// The game is not entered at once, because the last step and the level have to be set first.
struct StepTest : FeatureTest {
    StepTest() : FeatureTest({.inGame = false, .hub = true}) {}

    static TutorialModel* model() { return models()->getTutorialModel(); }
    void startAfter(uint16_t lastStep) {
        launch();
        give(R"({"user":{"lv":1}})");
        // Has to come before enterGame(), where the tutorial takes up the step after this one.
        model()->setLastStep(lastStep);
        enterGame();
        stage.setFrameTime(0.1f);
        settle();
    }
    /// A row that the table lacks: "id type trigger condition sub-steps feature key".
    static tutorial::StepInfo* infoOf(std::string_view row) {
        // The cells are only views into these texts, so the texts must stay alive until the record
        // is made. In "1110 1 6 0 7 0 0", step 1110 has trigger 6, condition 0 and seven
        // sub-steps.
        const std::vector<std::string> texts = eng::split(row, " ");
        const std::vector<std::string_view> cells(texts.begin(), texts.end());
        return createRecord<tutorial::StepInfo>(TableRow(cells.data(), cells.size()));
    }
    /// For the classes that no id leads to.
    template <class Class>
    static Step* stepOf(std::string_view row) {
        // Step::create() chooses a class by the row's id. This bypasses it, and the derived struct
        // is there only to make init() reachable.
        struct Made : Class {
            using Class::init;
        };
        return eng::create<Made>([&](Made* step) { return step->init(infoOf(row)); });
    }
    /// On its own, in place of the one shown before.
    void showStep(Step* step) {
        // Two steps at once would both answer to taps and to the saved sub-step, so the former one
        // goes first.
        if (m_shown) m_shown->removeFromParent();
        m_shown = step;
        game()->addChild(step, 65);
        settle();
    }
    void showStep(std::string_view row) { showStep(Step::create(infoOf(row))); }
    // A target is given a second to appear before each tap. Sub-steps count from 1, so three taps
    // lead to the fourth.
    void tapTargets(int count) {
        while (count--) {
            pass(1);
            tap("m_pTouchMenu");
        }
    }
    // The step's id with the number of the sub-step behind it: 10104 is the fourth of step 1010.
    // It is empty as long as none has been saved.
    static std::string savedSubStep() { return eng::Settings::shared().getText(TutorialModel::subStepKey()); }
    std::vector<std::string> finished() const { return sent("Rookie_finish"); }

private:
    // Weak, since a finished step may have left the stage by itself; it then reads as null and is
    // not removed twice.
    eng::WeakRef<Step> m_shown;
};

TEST_F(StepTest, TheFirstBattleIsSkippedAndItsStoryEndsOnce) {
    // The refusal stands until the last part, which shows that the story's end can be sent again
    // by a tap.
    refuse("Rookie_finish", "8010");
    startAfter(0);
    stage.tap(320, 500);
    for (int turn = 0; turn < 100 && !stage.find("Skip"); ++turn) pass(0.5);
    ASSERT_TRUE(game()->isInBattle());
    for (int turn = 0; turn < 10 && game()->isInBattle(); ++turn) tap("Skip");
    ASSERT_FALSE(game()->isInBattle());

    // Of the six views, the first ends by itself.
    pass(6);
    // The five taps end views 2 to 6. The list is checked before each tap, so the request can come
    // from the last one only, and the wait afterwards shows that it is not repeated.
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

    // With no random name to be had, the field is emptied by hand. The blank name is turned down
    // by the client itself, so the number of requests stays at one.
    refuse("User_randName", "8010");
    tap("Another");
    type("Swift Fox", "");
    tap("That's me");
    EXPECT_THAT(texts(), Contains(tr("UsernameCantBlank")));
    EXPECT_THAT(finished(), SizeIs(1));

    // The last letter is cut off whole. Each of these letters takes two bytes in UTF-8, so a cut
    // between bytes would leave a broken one.
    type("m_pContainer", "Ääääääääääö");
    EXPECT_THAT(texts(), Contains("Ääääääääää"));
    type("m_pContainer", "Plum");
    // After the refusal the panel must still be there with the name in it, so that the second tap
    // sends the same request.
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

    // The back key brings up a question. Cancelling it must leave the step where it was.
    pressBack();
    tap("m_pCancel");
    stage.setFrameTime(1 / 60.f);
    // Two taps with no settling in between, as from a nervous finger. Only one may count: the
    // sub-step goes from 4 to 5, not to 6.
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
    // The view is reported once more while the step runs. Starting it anew would disturb the
    // sub-step, which has to stay at the first.
    postToGame("game view changed");
    EXPECT_EQ(savedSubStep(), "11101");

    // The step began at home and is now taken elsewhere. Its trigger matters only for the start,
    // so seven taps still finish its seven sub-steps.
    game()->NavigateTo(navigation::kNavPrize);
    tapTargets(7);
    EXPECT_THAT(finished(), ElementsAre(R"({"id":1110})"));
    EXPECT_FALSE(model()->getIsRunning());
}

TEST_F(StepTest, WithoutADialogAnyTapFinishesTheStep) {
    startAfter(1000);
    refuse("Rookie_finish", "8010");
    // The row has three sub-steps, yet with no dialog for this id a single tap anywhere asks to
    // finish. The second request comes from the second tap, after the first was refused.
    showStep("1990 1 2 0 3 0 0");
    stage.tap(320, 500);
    settle();
    stage.tap(20, 900);
    settle();
    EXPECT_THAT(finished(), ElementsAre(R"({"id":1990})", R"({"id":1990})"));
}

TEST_F(StepTest, WithoutItsLayoutEachTapGoesOn) {
    expectError("no layout SN_ui/ccb/sn_xinshou/sn_xinshou_yindao");
    const TestFolder folder;
    // An empty file under the layout's name, in a folder that is searched first, hides the real
    // one.
    storage::replace(folder / "SN_ui/ccb/sn_xinshou/sn_xinshou_yindao.ccbi.brova", "");
    std::vector<std::string> paths = eng::Files::shared().getSearchPaths();
    paths.insert(paths.begin(), folder.path());
    eng::Files::shared().setSearchPaths(paths);
    enterGame();
    showStep("1110 1 2 0 3 0 0");
    for (const char* subStep : {"11101", "11102", "11103"}) {
        EXPECT_EQ(savedSubStep(), subStep);
        EXPECT_THAT(finished(), IsEmpty());
        stage.tap(320, 500);
        settle();
    }
    EXPECT_THAT(finished(), ElementsAre(R"({"id":1110})"));
}

// The saved sub-step is 10102 after one tap, and it survives quitting. Key 10101 lies behind it,
// so step 1020 is finished without being shown; key 10102 does not, so step 1030 starts at its
// first sub-step.
TEST_F(StepTest, AStepPastItsKeySubStepIsFinishedUnseen) {
    startAfter(1000);
    tapTargets(1);
    quit();
    enterGame();
    refuse("Rookie_finish", "8010");
    showStep("1020 1 2 0 3 0 10101");
    EXPECT_THAT(finished(), ElementsAre(R"({"id":1020})"));
    stage.tap(320, 500);
    settle();
    EXPECT_THAT(finished(), SizeIs(2)) << "a tap tries again";
    showStep("1030 1 2 0 3 0 10102");
    EXPECT_EQ(savedSubStep(), "10301");
    showStep("1000 1 2 0 1 0 10101");
    EXPECT_TRUE(stage.find("That's me")) << "a choice is never skipped";
    EXPECT_THAT(finished(), SizeIs(2));
}

TEST_F(StepTest, TheEquipmentStepOpensTheLineUpUnlessItIsOpen) {
    using namespace navigation;
    enterGame();
    give(R"({"user":{"lv":1}})");
    // Trigger 1 asks for a level: condition 2 is too high for a player of level 1, while condition
    // 1 in the next row is met.
    showStep(stepOf<StepEquip>("1010 1 1 2 3 0 0"));
    EXPECT_EQ(game()->getCurrentFeature(), kNavHome) << "not before its trigger";
    showStep(stepOf<StepEquip>("1010 1 1 1 3 0 0"));
    EXPECT_EQ(game()->getCurrentFeature(), kNavChangeFormation);
    EXPECT_THAT(texts(), Contains(HasSubstr("Welcome")));

    // The sample does not offer it yet.
    const std::string_view lineUp[] = {"102", "6", "1", "2", "1"};
    models()->getNavigationModel()->getNavigationNodeById(102)->load(TableRow(lineUp, std::size(lineUp)));
    game()->NavigateTo(kNavFormation);
    showStep(stepOf<StepEquip>("1110 1 1 1 3 0 0"));
    EXPECT_EQ(game()->getCurrentFeature(), kNavFormation);
    EXPECT_EQ(savedSubStep(), "11101");
}

TEST_F(StepTest, TheLineUpStepHasALayoutForTheRoleOfTheFirstWarrior) {
    const TestFolder folder;
    // The expanded names are the sub-step 11101 with a role behind it, 1 or 2. The second
    // sub-step, 11102, has one layout for both roles.
    storage::replace(folder / "sources/ui/ccb/tutorial/steps.xml", R"(<resources>
        <layout each="111011 111012" name="tutorial{n}">
            <Node>
                <Label string="layout {n}" position="320,600"/>
                <Node name="m_pAwContainer"/>
                <Menu><MenuItem name="goOn" onClick="areaCallBack" size="99,99" position="320,400"/></Menu>
            </Node>
        </layout>
        <layout name="tutorial11102"><Node/></layout>
    </resources>)");
    storage::replace(folder / "sources/SN_ui/animation/arrow.xml", R"(<resources>
        <animation name="tutorialaw"><bone name="tip"><picture width="8" height="8"/></bone></animation>
    </resources>)");
    ASSERT_TRUE(makeResources(folder / "sources", folder / "packed"));
    enterGame();
    eng::Files::shared().addSearchPath(folder / "packed/");

    // The first choice that the player owns counts: Lady Plum, who deals damage, and then one who takes it.
    const std::string_view tank[] = {"104", "", "", "0", ""};
    // Warrior 104 now stands first in the order of choice. While only 102 is owned he is passed
    // over, and once he is gained he decides the layout.
    model()->getWarriorInfoByIndex(0)->load(TableRow(tank, std::size(tank)));
    for (auto [gained, layout] : {std::pair(102, "layout 111011"), {104, "layout 111012"}}) {
        give(eng::format(R"({"warriors":[{"wid":%d,"lv":1}]})", gained));
        showStep(stepOf<StepFormation>("1110 1 2 0 2 0 0"));
        EXPECT_TRUE(stage.find(layout)) << layout;
    }
    // A sub-step whose layout depends on the role is not saved; saving starts with the common one.
    EXPECT_EQ(savedSubStep(), "");
    EXPECT_THAT(logged(), HasSubstr("tutorialaw"));

    tap("goOn");
    EXPECT_EQ(savedSubStep(), "11102") << "a sub-step with a file of its own is a common one";
    tapTargets(1);
    EXPECT_THAT(finished(), ElementsAre(R"({"id":1110})"));
}

TEST_F(StepTest, APromptOpensItsFeatureOnceTheServerKnows) {
    startAfter(1150);
    give(R"({"user":{"lv":5}})");
    give(R"({"user":{"lv":6}})");
    settle();
    // The prompt waits until the pages about the new levels are closed, which the loop below does.
    EXPECT_FALSE(stage.find("Show me"));
    while (stage.find("Onward") && !stage.find("Show me")) tap("Onward");
    refuse("Rookie_finish", "8010");
    tap("Show me");
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavHome);
    answer("Rookie_finish", "{}");
    tap("Show me");
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavPrize);
}

TEST_F(StepTest, ALevelThatCameWithALostAnswerWakesItsStep) {
    startAfter(1150);
    // The level comes with a full reload instead of an answer to some action, and the step has to
    // notice it all the same.
    answer("System_init", R"({"user":{"lv":6}})");
    postToGame("player outdated");
    settle();
    EXPECT_TRUE(stage.find("Show me"));
}

TEST_F(StepTest, APromptLeadsToTheStartOfAFeatureThatIsOpen) {
    startAfter(1200);
    give(R"({"user":{"lv":6}})");
    game()->NavigateTo(navigation::kNavPve);
    // A weak reference shows whether the open campaign was replaced: it turns null when the prompt
    // leads to a fresh one, though the feature stays the same.
    const eng::WeakRef<Node> former = game()->getFocusLayer();
    give(R"({"user":{"lv":7}})");
    settle();
    while (stage.find("Onward") && !stage.find("Show me")) tap("Onward");
    tap("Show me");
    EXPECT_FALSE(former);
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavPve);
}

TEST_F(StepTest, TheBackKeyClosesAPromptAlsoAfterARefusedGo) {
    startAfter(1010);
    refuse("Rookie_finish", "8010");
    tap("Show me");
    answer("Rookie_finish", "{}");
    pressBack();
    // Closing finishes the step as well, so the prompt does not return, but the player stays at
    // home.
    EXPECT_EQ(model()->getLastStepId(), 1100);
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavHome);
}

TEST_F(StepTest, ACompleteTutorialHasNoNode) {
    enterGame();
    EXPECT_EQ(Tutorial::sharedTutorial(), nullptr);
}

}  // namespace
