/*
 * Replaces scenes through the shared director and checks who is running, who gets touches and how
 * much time a frame reports. Two screens count their touches and record their update times; one is
 * on the stage from the start, the other waits in the next scene. A replacement takes effect with
 * a later frame, so the tests step the stage before they look.
 */
#include "scene/Director.h"

#include "scene/Layer.h"
#include "scene/Transition.h"

#include "common/Stage.h"

#include <gtest/gtest.h>

#include <thread>

namespace {

using namespace eng;

struct Screen : Layer {
    static Screen* create() { return eng::create<Screen>(); }
    int touches = 0;
    std::vector<float> frames;
    // The count is at least 1 after the increment, so the result is true and the touch is claimed.
    bool onTouchBegan(Touch*, Event*) override { return ++touches; }
    void update(float seconds) override { frames.push_back(seconds); }
};

struct DirectorTest : testing::Test {
    Stage stage{64, 64};
    Director& director = Director::shared();
    // Held here so that the screens can still be asked after their scenes have gone.
    Ref<Screen> old = Screen::create(), next = Screen::create();
    Ref<Scene> nextScene = Scene::create();
    DirectorTest() {
        for (Screen* screen : {old.get(), next.get()}) screen->setTouchEnabled(true);
        stage.add(old);
        nextScene->addChild(next);
    }
};

TEST_F(DirectorTest, ATransitionShowsBothScenesAndLetsNobodyTouchThem) {
    director.replaceScene(FadeUpTransition::create(1, nextScene));
    EXPECT_FALSE(next->isRunning()) << "not before the present step ends";
    stage.frame();
    stage.step(0.5f);
    EXPECT_TRUE(old->isRunning() && next->isRunning());
    stage.tap(10, 10);
    EXPECT_EQ(old->touches + next->touches, 0);
    // Together with the first half second this passes the transition's one second.
    stage.step(0.6f);
    EXPECT_FALSE(old->isRunning());
    EXPECT_EQ(director.getRunningScene(), nextScene);
    stage.tap(10, 10);
    EXPECT_EQ(next->touches, 1);
}

TEST_F(DirectorTest, ASceneMayComeBeforeTheTransitionIsOver) {
    director.replaceScene(FadeUpTransition::create(0, nextScene));
    stage.frame();
    Ref<Scene> third = Scene::create();
    // Comes while the transition is still in charge, which must not leave touches switched off
    // behind it.
    director.replaceScene(third);
    stage.frame();
    EXPECT_EQ(director.getRunningScene(), third);
    EXPECT_FALSE(old->isRunning() || next->isRunning());
    EXPECT_TRUE(director.getTouchDispatcher().isEnabled());
}

TEST_F(DirectorTest, TimeStandsStillWhileTheLoopIsStopped) {
    old->scheduleUpdate();
    director.startAnimation();
    director.drawFrame();
    director.stopAnimation();
    director.drawFrame();
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    director.startAnimation();
    director.drawFrame();
    // One zero for the first frame after each start: the frame drawn while stopped adds no entry,
    // and the 20 ms pause is not made up for.
    EXPECT_EQ(old->frames, (std::vector<float>{0, 0}));
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    director.drawFrame();
    EXPECT_GE(old->frames.back(), 0.02f);
}

}  // namespace
