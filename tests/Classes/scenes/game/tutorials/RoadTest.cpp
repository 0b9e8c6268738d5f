// A new player's first half hour, against the desktop's servers.
#include <chrono>
#include <functional>
#include <thread>

#include "Resources.h"
#include "files/Settings.h"
#include "managers/DataManager.h"
#include "model/item/ItemModel.h"
#include "model/pve/PveModel.h"
#include "model/tutorial/TutorialModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/tutorials/StepPrompt.h"
#include "scenes/game/tutorials/Tutorial.h"
#include "server/Storage.h"
#include "support/AnswerLoss.h"
#include "support/ServedGameTest.h"
#include "utils/Cipher.h"

using namespace testing;

namespace {

// Both are step ids as lastStep() reports them, not counts. The sweep is tried by hand after 1300,
// and 1400 ends the road.
constexpr int kSweepStep = 1300, kLastStep = 1400;

// Plays by looking: move() takes one action from what the stage shows, and playUntil() repeats it
// until a condition holds. No sequence of taps is written down, so a test names only the state
// that it wants to reach.
struct RoadTest : ServedGameTest {
    explicit RoadTest(int height = 960) : ServedGameTest({.height = height}, kWithTutorial) {}

    bool sees(std::string_view target) const { return stage.find(target); }
    // The order of the targets is their priority. Only the first one in sight is tapped, and false
    // tells the caller to try something else.
    bool tapAny(std::initializer_list<std::string_view> targets) {
        for (std::string_view target : targets)
            if (sees(target)) return tap(target), true;
        return false;
    }

    /// What a player does next who obeys the tutorial and otherwise presses on through the campaign.
    void move() {
        // The lines of this method run from the most urgent to the least, and at most one of them
        // acts. When a step is up but has no target to press yet, the move is left out, so that no
        // stray tap leads away from what the guide is about to show.
        if (tapAny({"m_pTouchMenu", "Choose", "That's me", "Show me"}) || guideIsAboutToSpeak()) return;
        // Before the first step is finished, the opening battle and its story go on with a tap
        // anywhere. That is why guideIsAboutToSpeak() does not hold for step 0.
        if (lastStep() == 0) return sees("Skip") ? tap("Skip") : stage.tap(320, 200);
        if (tapAny({"Continue"})) return;
        if (game()->isInBattle()) return stage.tap(320, 200);
        if (tapAny({"OK", "Onward", "Listen", "No, thanks", "Walk past", "Decline", "Unroll", "Open"}))
            return;
        // This picture is also found outside popups, where it would close a whole feature. Without
        // the check for a popup it could leave the campaign, which the last line of this method
        // avoids.
        if (game()->getTopPopup() && tapAny({"SN_ui/kit/close.png"})) return;
        // From the innermost button to the outermost: a battle that can be started comes before
        // the map, the map before its chapter, and the menu's icon last.
        if (tapAny({"Fight!", "Explore", "m_pBtnMapBoss", "m_pBtnMap", "m_pBtnChapter",
                    "SN_ui/nav/icon_103.png"}))
            return;
        if (game()->getCurrentFeature() == navigation::kNavHome) {
            // The guide hears a moment later that the player is back.
            stage.frame();
            // Only when that extra frame has brought no step does the player leave the home view.
            // Otherwise the tap would take him away from the place where the step starts.
            if (!stepIsShown()) tap("SN_ui/home/img_1_n.png");
            return;
        }
        // In the campaign, finding nothing means waiting. Elsewhere the player takes what is
        // offered and goes back.
        if (game()->getCurrentFeature() != navigation::kNavPve)
            tapAny({"Take", "SN_ui/kit/close.png", "SN_ui/kit/back.png", "SN_ui/home/home.png"});
    }
    // The limit of 1000 moves turns a dead end into a failure that names the last step and the
    // texts in sight. A fatal failure ends only this method, hence the ASSERT_NO_FATAL_FAILURE
    // around its calls.
    void playUntil(const std::function<bool()>& isThere) {
        stage.setFrameTime(0.25f);
        for (int moves = 0; moves < 1000 && !isThere() && !HasFailure(); ++moves) {
            move();
            // Once the condition holds, nothing more is run, because settling could carry the
            // stage past a passing sight such as "Skip" in a battle.
            if (!isThere()) settle();
        }
        ASSERT_TRUE(isThere()) << "stuck after step " << lastStep() << " at " << PrintToString(texts());
    }
    void playThrough(int step) {
        playUntil([&] { return lastStep() >= step; });
    }

    static int lastStep() { return models()->getTutorialModel()->getLastStepId(); }
    // The tutorial may have no node at all, as when it is complete, and its current step is its
    // last child. A step that waits for its trigger is there too, but does not count as shown.
    static bool stepIsShown() {
        const Tutorial* tutorial = Tutorial::sharedTutorial();
        const Node* step = tutorial ? tutorial->getChildren().last() : nullptr;
        return step && step->isVisible() && step->isRunning();
    }
    static bool guideIsAboutToSpeak() { return lastStep() > 0 && stepIsShown(); }
    static pve::MapInfo* map(uint32_t mid) { return models()->getPveModel()->getMapInfo(mid); }

    /// All that the player would miss.
    static std::string belongings() {
        // One string makes a difference readable when two states are compared. The name comes
        // first and without escapes, on which the check for "Plum[b], " relies.
        std::string all = eng::format(
            "%s, level %d with %u, VIP %d, %d power, %u silver, %u jade, %d scrolls, map %u, %u prestige, "
            "stars",
            player()->getUserName(), player()->getUserLv(), player()->getUserExp(), player()->getVipLevel(),
            player()->getPower(), uint32_t(player()->getCoins()), player()->getPoints(), itemsHeld(2110),
            player()->getMid(), map(1001)->chapter->pres);
        for (uint32_t mid = 1001; mid <= 1005; ++mid)
            all += eng::format(" %d after %u", map(mid)->score, map(mid)->times);
        return all;
    }

    /// The servers offer newer resources, in which the guide has another name.
    void publishUpdate() {
        const std::string dialogs = "data/rookie/tutorial_content.txt";
        // The table has to be deciphered before the name can be found in it. The changed copy goes
        // to the sources, from which makeResources() packs what the servers publish.
        storage::replace(m_folder / ("sources/" + dialogs),
                         eng::replaceAll(readEnciphered(dialogs, tableKey()), "Old Crane", "Young Crane"));
        storage::replace(m_folder / "sources/platform/version.json", R"({"res":"2"})");
        ASSERT_TRUE(makeResources(m_folder / "sources", m_folder / "published"));
        servers().rules().publish(m_folder / "published");
        ASSERT_TRUE(servers().installResources(m_folder / "shipped/"));
        // The client reads its resources from here, so this has to be set before launch().
        eng::Files::shared().setResourceRoot(m_folder / "shipped/");
    }
    // The button differs by what the device remembers: "Play as guest" on the first start,
    // "Continue" once there is an account.
    void startByTaps(std::string_view loginButton) {
        using namespace std::chrono;
        launch();
        // Downloads take their own time.
        for (auto limit = steady_clock::now() + 60s; !sees(loginButton) && steady_clock::now() < limit;) {
            std::this_thread::sleep_for(500us);
            stage.frame(0.01f);
        }
        pass(1);
        tap(loginButton);
        tap("Close");
        tap("Enter");
        pass(2);
    }
    /// Once the second one is open.
    void openFirstChapter() {
        ASSERT_NO_FATAL_FAILURE(playUntil([&] { return !game()->getTopPopup() && sees("Misty Marsh"); }));
        pass(1);
        stage.drag({320, 400}, {320, 464}, 1);
        pass(2);
        tap("m_pBtnChapter");
        pass(1);
    }

private:
    // Holds the sources, the published files and the client's own. As a member it lasts through
    // quit() and the second start, which still read from it.
    TestFolder m_folder;
};

// One long test, because each part needs what the one before has reached: the update, the naming,
// the guided battles, the sweep and at last a second login that must find the same player.
TEST_F(RoadTest, LeadsFromTheFirstStartToASweepAndIsFoundAgain) {
    publishUpdate();
    startByTaps("Play as guest");
    EXPECT_TRUE(eng::Settings::shared().getBool("KEY_VIDEO_SKIP")) << "the splash has passed";
    ASSERT_NO_FATAL_FAILURE(playUntil([&] { return sees("Choose"); }));
    EXPECT_THAT(texts(), Contains(HasSubstr("Young Crane")));
    tap("Lady Plum");
    tap("Choose");
    // The brackets would be markup in a label. The text on the stage must therefore carry them
    // escaped, while the name itself stays as typed.
    type("m_pContainer", "Plum[b]");
    tap("That's me");
    EXPECT_THAT(texts(), Contains(HasSubstr("Plum\\[b\\]")));

    // The finger must have hit what it speaks of.
    ASSERT_NO_FATAL_FAILURE(playThrough(1010));
    EXPECT_EQ(player()->getMid(), 1001u);
    EXPECT_EQ(player()->getUserLv(), 2);
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavHome);
    EXPECT_FALSE(game()->getTopPopup());
    ASSERT_NO_FATAL_FAILURE(playThrough(1110));
    EXPECT_EQ(player()->getMid(), 1002u);
    EXPECT_FALSE(game()->isInBattle());

    ASSERT_NO_FATAL_FAILURE(playThrough(kSweepStep));
    ASSERT_NO_FATAL_FAILURE(openFirstChapter());
    EXPECT_TRUE(map(1005)->isWon());
    EXPECT_GE(player()->getUserLv(), 5);

    const uint32_t steps = map(1005)->times;
    tap("Sweep");
    ASSERT_NO_FATAL_FAILURE(playUntil([&] { return sees("SN_ui/settlement/swept.png"); }));
    EXPECT_GT(map(1005)->times, steps);
    ASSERT_NO_FATAL_FAILURE(playThrough(kLastStep));
    // Taken after the first chapter has been opened in this run. The second run opens it as well
    // before it compares.
    const std::string before = belongings();
    const std::string stepSeen = eng::Settings::shared().getText(TutorialModel::subStepKey());

    quit();
    startByTaps("Continue");
    EXPECT_EQ(std::to_string(models()->getTutorialModel()->getSavedSubStep()), stepSeen);
    EXPECT_FALSE(stepIsShown());
    ASSERT_NO_FATAL_FAILURE(openFirstChapter());
    EXPECT_EQ(belongings(), before);
    EXPECT_THAT(before, StartsWith("Plum[b], "));
    EXPECT_TRUE(warriors()->getWarriorCurInfoByWID(102));
    EXPECT_EQ(onServer("return player.lastStep"), std::to_string(kLastStep));
}

// Logs in directly, without update or login screen, and plays on a higher screen than the road
// above.
struct RestartedRoadTest : RoadTest {
    RestartedRoadTest() : RoadTest(1386) {}

    void startAfterNaming() {
        logIn(kSpringValley);
        // The server finishes the naming step by itself, with warrior 101 and the name Ash. The
        // restart lets the client learn of it, so the tests begin right before the first guided
        // battle.
        onServer("require('modules.Rookie').finish(player, { id = 1000, wid = 101, name = 'Ash' })");
        restart();
    }
    void playUntilSeen(std::string_view target) {
        playUntil([&] { return sees(target); });
    }
};

// Every step is begun, cut off by a restart and then played from its start to its end. The restart
// must neither count the step as finished nor lose the one before.
TEST_F(RestartedRoadTest, GoesOnAtEachStep) {
    logIn(kSpringValley);
    int steps = 0;
    for (; lastStep() != kLastStep; ++steps) {
        const int finished = lastStep(), next = models()->getTutorialModel()->getNextStep()->getID();
        SCOPED_TRACE(next);
        // The other test plays its way to the levels of the last prompts.
        if (next > tutorial::kStepSecondPve) {
            // The step's trigger condition is used as the level. Experience is set to the total
            // for that level, so that the two agree, and the client reads both after the restart.
            onServer(eng::format(
                "player.user.lv = %d; player.user.exp = require('experience').totalFor(player.user.lv)",
                models()->getTutorialModel()->getNextStep()->getTriggerCondition()));
            restart();
        }
        ASSERT_NO_FATAL_FAILURE(playUntil(stepIsShown));
        // Far into a step that has several taps, up to just before its battle.
        if (next == tutorial::kStepPve || next == tutorial::kStepSecondPve) playUntilSeen("Fight!");
        if (next == tutorial::kStepPve) EXPECT_EQ(player()->getUserLv(), 1) << "victory brings the level";
        restart();
        ASSERT_EQ(lastStep(), finished);
        ASSERT_NO_FATAL_FAILURE(playThrough(next));
    }
    // The ids have gaps, such as 500, 510, 1000, so only a count shows that no step was left out.
    EXPECT_EQ(steps, 10);
    // Levels from the server take the place of later victories, so the campaign stands where the
    // second guided battle left it.
    EXPECT_EQ(player()->getMid(), 1002u);
}

// The first restart comes in the middle of the battle, as soon as it can be skipped, the second on
// the page of victory. In both cases the server has already counted the step.
TEST_F(RestartedRoadTest, AStepWhoseBattleIsWonIsNotRepeated) {
    startAfterNaming();
    ASSERT_NO_FATAL_FAILURE(playUntilSeen("Skip"));
    restart();
    EXPECT_EQ(lastStep(), tutorial::kStepPve);
    EXPECT_TRUE(sees("Show me"));

    ASSERT_NO_FATAL_FAILURE(playUntilSeen("m_pWin"));
    restart();
    EXPECT_EQ(lastStep(), tutorial::kStepSecondPve);
    EXPECT_FALSE(stepIsShown());
    EXPECT_EQ(player()->getMid(), 1002u);
}

TEST_F(RestartedRoadTest, ADefeatIsRepeatedAfterARestartAndLocksNobodyIn) {
    startAfterNaming();
    auto lose = [&] {
        // A map meant for level 40 is out of reach for a new player, who loses surely. Setting it
        // back to 1 makes it winnable again.
        onServer("require('campaign').map(1001)['suggested level'] = 40");
        playUntilSeen("m_pLose");
    };
    ASSERT_NO_FATAL_FAILURE(lose());
    restart();
    ASSERT_EQ(lastStep(), tutorial::kStepInputName);

    ASSERT_NO_FATAL_FAILURE(lose());
    onServer("require('campaign').map(1001)['suggested level'] = 1");
    ASSERT_NO_FATAL_FAILURE(playThrough(tutorial::kStepSecondPve));
    // One map less than after two victories: the guide goes on after the defeat, but the campaign
    // does not.
    EXPECT_EQ(player()->getMid(), 1001u);
}

TEST_F(RestartedRoadTest, ALostAnswerInAGuidedBattleLocksNobodyIn) {
    startAfterNaming();
    AnswerLoss loss;
    for (int step : {tutorial::kStepPve, tutorial::kStepSecondPve}) {
        ASSERT_NO_FATAL_FAILURE(playUntilSeen("Fight!"));
        // Armed only when the battle is one tap away, so that the answer lost is that of this
        // battle. The server has fought it all the same, which is why the campaign still reaches
        // 1002.
        loss.loseNext(servers(), "Explore_exec");
        ASSERT_NO_FATAL_FAILURE(playThrough(step));
        EXPECT_TRUE(loss.hasHappened());
    }
    EXPECT_EQ(player()->getMid(), 1002u);
}

}  // namespace
