/*
 * Feeds touches and the back key to the dispatchers by hand and compares who heard what, in which
 * order. Each Pad writes its name and a letter for the event into one shared log, so a whole
 * course of events reads as a string such as "ab am ae ". The layers have to be in the running
 * scene to hear anything. The Director is shared, so tests put back what they change in it.
 */
#include "scene/Director.h"
#include "scene/Layer.h"

#include "common/Stage.h"

#include <gtest/gtest.h>

namespace {

using namespace eng;

struct Pad : Layer {
    static inline std::string log;
    char name = '?';
    bool claims = true;
    bool swallows = false;
    // Runs in the middle of handing out a touch, so a test can change the scene at that moment.
    std::function<void()> began;

    static Pad* create(char name, int priority, bool swallows, bool claims = true) {
        auto pad = eng::create<Pad>();
        pad->name = name;
        // Swallowing and priority are read when the layer registers, so they are set before touch
        // is switched on.
        pad->swallows = swallows;
        pad->claims = claims;
        pad->setTouchPriority(priority);
        pad->setTouchEnabled(true);
        return pad;
    }
    void registerWithTouchDispatcher() override {
        Director::shared().getTouchDispatcher().add(this, getTouchPriority(), swallows);
    }
    void note(char event) { log += {name, event, ' '}; }
    bool onTouchBegan(Touch*, Event*) override {
        note('b');
        if (began) began();
        return claims;
    }
    void onTouchMoved(Touch*, Event*) override { note('m'); }
    void onTouchEnded(Touch*, Event*) override { note('e'); }
    void onTouchCancelled(Touch*, Event*) override { note('c'); }
    void keyBackClicked() override { note('k'); }
};

struct TouchDispatcherTest : testing::Test {
    Stage stage;
    Director& director = Director::shared();
    TouchDispatcher& touches = director.getTouchDispatcher();
    Scene* scene = director.getRunningScene();
    // The log is static and would otherwise still hold the events of the test before.
    TouchDispatcherTest() { Pad::log.clear(); }
    Pad* add(Pad* pad) {
        scene->addChild(pad);
        return pad;
    }
};

TEST_F(TouchDispatcherTest, GoesByPriorityThenLatestAndStopsWhereSwallowed) {
    add(Pad::create('d', 5, true));
    add(Pad::create('c', 0, true));
    add(Pad::create('b', 0, true, false));
    add(Pad::create('a', -10, false));
    touches.touchBegan(1, {10, 10});
    touches.touchMoved(1, {12, 10});
    touches.touchEnded(1, {12, 10});
    // Lower numbers come first, so a at -10 leads. At 0 the later b precedes c. Though b would
    // swallow, it does not claim the touch and lets it pass. c claims and swallows it, so d hears
    // nothing. Moves and ends go to a and c, which claimed it.
    EXPECT_EQ(Pad::log, "ab bb cb am cm ae ce ");
}

TEST_F(TouchDispatcherTest, ATouchWithoutAnEndIsCancelled) {
    add(Pad::create('a', 0, true));
    touches.touchBegan(1, {});
    touches.touchBegan(2, {});
    touches.touchCancelled(1, {});
    EXPECT_EQ(Pad::log, "ab ab ac ");
    // Finger 2 never ended, so its old touch is cancelled before the new one begins.
    touches.touchBegan(2, {});
    EXPECT_EQ(Pad::log, "ab ab ac ac ab ") << "the same finger again";
    // Switching off cancels the touch still open, and the move and end after it are not passed on.
    touches.setEnabled(false);
    touches.touchMoved(2, {});
    touches.touchEnded(2, {});
    EXPECT_EQ(Pad::log, "ab ab ac ac ab ac ");
    touches.setEnabled(true);
}

TEST_F(TouchDispatcherTest, WhoLeftTheSceneHearsNothingMore) {
    auto a = add(Pad::create('a', 0, false));
    auto b = add(Pad::create('b', 1, false));
    // b has the higher number and comes after a, so it is gone before its turn in the same touch.
    a->began = [&] { b->removeFromParentAndCleanup(false); };
    touches.touchBegan(1, {});
    EXPECT_EQ(Pad::log, "ab ");
    a->removeFromParentAndCleanup(false);
    // Coming back makes a new start: the touch claimed before is not resumed, and not even its
    // cancelling is heard.
    scene->addChild(a);
    touches.touchMoved(1, {});
    touches.touchCancelled(1, {});
    EXPECT_EQ(Pad::log, "ab ") << "not even when it is back";
}

TEST_F(TouchDispatcherTest, SwitchingTouchOffTheSceneIsOnlyRemembered) {
    auto a = Pad::create('a', 0, true);
    // The layer is not in the scene yet, so the wish must hold when it is added. Within the scene,
    // switching on works at once.
    a->setTouchEnabled(false);
    add(a);
    touches.touchBegan(1, {});
    touches.touchEnded(1, {});
    EXPECT_EQ(Pad::log, "");
    a->setTouchEnabled(true);
    touches.touchBegan(1, {});
    EXPECT_EQ(Pad::log, "ab ");
}

TEST_F(TouchDispatcherTest, WhoIsSwitchedOffHearsThatTheTouchIsOver) {
    auto a = add(Pad::create('a', 0, true));
    touches.touchBegan(1, {});
    // The claimed touch is cancelled immediately, so the end that follows has no one to go to.
    a->setTouchEnabled(false);
    touches.touchEnded(1, {});
    a->setTouchEnabled(true);
    // Here the layer switches itself off while claiming. It still returns true, yet hears the
    // cancelling and not the move.
    a->began = [&] { a->setTouchEnabled(false); };
    touches.touchBegan(1, {});
    touches.touchMoved(1, {});
    EXPECT_EQ(Pad::log, "ab ac ab ac ");
}

TEST_F(TouchDispatcherTest, TouchesAreReadInWorldPoints) {
    director.getView().setFrameSize({1080, 1920});
    auto touch = Touch::create(0, {540, 1920});
    touch->setWindowLocation(0, {540, 0});
    // 1080 window points show 640 world points, a scale of 1.6875, so 540 becomes 320. Windows
    // count y from the top and the world from the bottom: 0 becomes 1920 / 1.6875, and the start
    // at 1920 becomes 0.
    EXPECT_EQ(touch->getLocation(), (Point{320, 1920 / 1.6875f}));
    EXPECT_EQ(touch->getStartLocation(), (Point{320, 0}));
    EXPECT_EQ(director.getView().worldToWindow({320, 0}), (Point{540, 1920}));
    director.getView().setFrameSize({640, 1136});
}

TEST_F(TouchDispatcherTest, BackKeyReachesEveryLayerThatAsked) {
    add(Pad::create('a', 0, true))->setKeypadEnabled(true);
    add(Pad::create('b', 0, true));
    auto c = add(Pad::create('c', 0, true));
    c->setKeypadEnabled(true);
    director.getKeyDispatcher().backClicked();
    c->removeFromParent();
    director.getKeyDispatcher().backClicked();
    // The first press reaches a and c, as no one swallows a key. b never asked for keys, and c is
    // out of the scene at the second press.
    EXPECT_EQ(Pad::log, "ak ck ak ");
}

}  // namespace
