/*
 * Exercises a view 300 by 400 over content 2000 high, so the vertical offset runs from 400 - 2000
 * = -1600 up to 0 and the fixture starts it halfway, at -800. Touches come from the stage or,
 * where timing or a second finger matters, straight from the dispatcher. The tests then read the
 * offset, at once or after letting frames run, since glides, springs and timed moves advance with
 * the frames. The listener counts the scroll reports and can act from inside one.
 */
#include "ui/ScrollView.h"

#include "common/Stage.h"

using namespace eng;

namespace {

struct Listener : Object, ScrollViewDelegate {
    int scrolls = 0;
    std::function<void(ScrollView*)> then;
    void scrollViewDidScroll(ScrollView* view) override {
        ++scrolls;
        if (then) then(view);
    }
};

struct ScrollViewTest : testing::Test {
    Stage stage;
    Ref<Listener> listener = make<Listener>();
    ScrollView* view = ScrollView::create({300, 400});

    void SetUp() override {
        view->setContentSize({300, 2000});
        view->setDirection(ScrollDirection::Vertical);
        view->setPosition(100, 100);
        view->setTouchEnabled(true);
        view->setDelegate(listener);
        stage.add(view);
        view->setContentOffset({0, -800});
    }
    float y() const { return view->getContentOffset().y; }
};

}  // namespace

TEST_F(ScrollViewTest, FollowsTheFingerAlongItsAxis) {
    stage.press(150, 200);
    stage.move(190, 260);
    // The finger went 40 across and 60 up; a vertical view ignores the 40, and -800 + 60 = -740.
    EXPECT_EQ(view->getContentOffset(), (Point{0, -740}));
    EXPECT_TRUE(view->isDragging() && view->isTouchMoved());
    // Holding still before the release takes the speed away, so no glide follows.
    stage.step(0.3f);
    stage.release(190, 260);
    stage.step(0.5f);
    EXPECT_EQ(y(), -740);
    // Left of the view, which begins at x 100, so the move has no effect.
    stage.press(50, 200);
    stage.move(50, 300);
    EXPECT_EQ(y(), -740);
}

TEST_F(ScrollViewTest, GlidesTheSameWayAtAnyFrameRate) {
    TouchDispatcher& touches = Director::shared().getTouchDispatcher();
    // Turns a height counted from the bottom into the dispatcher's y, which is counted from the
    // top.
    auto at = [](float y) { return Point{200, 1136 - y}; };
    // The finger is heard of a hundred times a second, whatever the frames take.
    auto flick = [&](float seconds, float frame) {
        stage.setFrameTime(frame);
        // Leaves room upwards: 200 of drag and about 330 of glide end near -970, far from both
        // ends, so no spring distorts the distance.
        view->setContentOffset({0, -1500});
        stage.frame();
        touches.touchBegan(0, at(150));
        float shown = 0;
        // The small extra on the limit lets the last step count in spite of rounding.
        for (float time = 0.01f; time < seconds + 0.001f; time += 0.01f) {
            // Shows the frames due before this touch. At 20 frames a second the 0.04 second flick
            // ends before one is shown, so the speed has to come from the touches themselves.
            for (; shown + frame < time; shown += frame) stage.frame();
            touches.touchMoved(0, at(150 + 1000 * time));
        }
        touches.touchEnded(0, at(150 + 1000 * seconds));
        float released = y();
        stage.step(3);
        return y() - released;
    };
    constexpr float kWay = 330;
    for (float frames : {20, 30, 60, 120}) {
        EXPECT_NEAR(flick(0.2f, 1 / frames), kWay, 0.2f * kWay) << frames;
        // A flick this short gives few samples, so a far wider spread is accepted.
        EXPECT_NEAR(flick(0.04f, 1 / frames), kWay, 0.8f * kWay) << frames;
    }
}

TEST_F(ScrollViewTest, GoesOnWhereItLeftTheSceneInMotion) {
    view->setContentOffset({0, -300}, true);
    stage.frame();
    Ref<ScrollView> keep(view);
    view->removeFromParent();
    stage.add(view);
    stage.step(0.2f);
    // The timed move was under way when the view left the scene, and it must resume and arrive
    // after the return.
    EXPECT_EQ(y(), -300);
}

TEST_F(ScrollViewTest, SpringsBackFromBeyondItsEnds) {
    view->setContentOffset({0, -50});
    float highest = 0;
    listener->then = [&](ScrollView*) { highest = std::max(highest, y()); };
    stage.drag({200, 150}, {200, 280}, 0.1f);
    // From -50 a drag of 130 reaches 80, past the end at 0, and the view then springs back.
    EXPECT_GE(highest, 80);
    stage.step(1);
    EXPECT_EQ(y(), 0);

    view->setBounceable(false);
    highest = 0;
    stage.drag({200, 150}, {200, 280}, 0.1f);
    stage.step(1);
    // Starting at 0 and keeping the maximum, this shows that no report came with an offset beyond
    // the end.
    EXPECT_EQ(highest, 0);
    view->setContentOffset({0, 70});
    stage.step(1);
    // Without bouncing, an offset set by code beyond the end is kept as it is.
    EXPECT_EQ(y(), 70);
}

TEST_F(ScrollViewTest, MovesToAnOffsetInTime) {
    view->setContentOffset({0, -100});
    view->setContentOffset({0, -300}, true);
    stage.step(0.1f);
    EXPECT_GT(y(), -300);
    EXPECT_LT(y(), -100);
    stage.step(0.05f);
    EXPECT_EQ(y(), -300);
    int scrolls = listener->scrolls;
    EXPECT_GE(scrolls, 9);
    stage.step(0.1f);
    EXPECT_EQ(listener->scrolls, scrolls);

    view->setContentOffsetInDuration({0, -700}, 1);
    stage.step(0.2f);
    // Stops the timed move where it stands, neither jumping to the target nor going on.
    view->unscheduleAll();
    float stopped = y();
    stage.step(1);
    EXPECT_EQ(y(), stopped);
}

TEST_F(ScrollViewTest, AnOffsetSetWhileScrollingSettles) {
    listener->then = [](ScrollView* view) {
        // Setting the offset may report again from inside this report; the strict comparison ends
        // that, since -900 is not below -900.
        if (view->getContentOffset().y < -900) view->setContentOffset({0, -900});
    };
    stage.drag({200, 450}, {200, 150}, 0.1f);
    stage.step(1);
    EXPECT_EQ(y(), -900);
}

TEST_F(ScrollViewTest, LeavesDragsAcrossItToOthersWhenNested) {
    view->setNested(true);
    stage.press(200, 200);
    stage.move(230, 230);
    // As far across as along, so the nested view does not take the drag yet. Those 30 units are
    // not made up later: the next move adds just its own 20.
    EXPECT_EQ(y(), -800);
    stage.move(230, 250);
    EXPECT_EQ(y(), -780);
    stage.move(300, 260);
    // Once taken, the drag stays with the view even when a move goes mostly sideways.
    EXPECT_EQ(y(), -770);
}

TEST_F(ScrollViewTest, TakesNoTouchesWhenOffOrOutOfSight) {
    auto drags = [&] {
        view->setContentOffset({0, -800});
        stage.drag({200, 200}, {200, 300}, 0.1f);
        return y() != -800;
    };
    EXPECT_TRUE(drags());
    view->setScrollEnabled(false);
    EXPECT_FALSE(drags());
    view->setScrollEnabled(true);
    stage.scene()->setVisible(false);
    EXPECT_FALSE(drags());
    stage.scene()->setVisible(true);
    view->setScale(0);
    EXPECT_FALSE(drags());
    view->setScale(1);

    view->setContentOffset({0, 0});
    stage.press(200, 200);
    stage.move(200, 250);
    Ref<ScrollView> keep(view);
    view->removeFromParent();
    stage.add(view);
    // No release was sent: leaving the scene ends the drag by itself, and the content pulled
    // beyond its end still springs back to 0.
    EXPECT_FALSE(view->isDragging());
    stage.step(1);
    EXPECT_EQ(y(), 0);
    EXPECT_TRUE(drags());
}

TEST_F(ScrollViewTest, KeepsTheMiddleWhenZooming) {
    // (250, 300) is the centre of the view on the screen; the same point of the content should
    // stay there.
    auto middle = [&] { return view->getContainer()->convertToNodeSpace({250, 300}); };
    Point before = middle();
    view->setZoomScale(1.5f);
    EXPECT_NEAR(middle().y, before.y, 0.01f);
    // The content now measures 450 by 3000, which gives 300 - 450 = -150 and 400 - 3000 = -2600.
    EXPECT_EQ(view->minContainerOffset(), (Point{-150, -2600}));

    view->setZoomRange(1, 2);
    auto& touches = Director::shared().getTouchDispatcher();
    touches.touchBegan(0, {200, 800});
    touches.touchBegan(1, {200, 900});
    touches.touchMoved(1, {200, 920});
    // The fingers part from 100 to 120, so 1.5 * 1.2 = 1.8. At 200 apart the result would be 3,
    // which the range cuts to 2.
    EXPECT_NEAR(view->getZoomScale(), 1.8f, 1e-4f);
    touches.touchMoved(1, {200, 1000});
    EXPECT_EQ(view->getZoomScale(), 2);
    touches.touchEnded(0, {200, 800});
    touches.touchEnded(1, {200, 1000});
    EXPECT_FALSE(view->isDragging());
}

TEST_F(ScrollViewTest, DrawsOnlyInsideItself) {
    struct Painted : Node {
        int drawn = 0;
        void draw() override { ++drawn; }
    };
    auto child = make<Painted>();
    auto inner = ScrollView::create({100, 100});
    inner->addChild(child);
    view->addChild(inner);
    EXPECT_EQ(inner->getParent(), view->getContainer());
    stage.frame();
    // At offset -800 the inner view ends 700 below the lower edge, so it is skipped together with
    // its child.
    EXPECT_EQ(child->drawn, 0);
    EXPECT_FALSE(view->isNodeVisible(inner));
    view->setContentOffset({0, 0});
    stage.frame();
    EXPECT_EQ(child->drawn, 1);
    EXPECT_TRUE(view->isNodeVisible(inner));
    view->removeChild(inner);
    EXPECT_EQ(view->getContainer()->getChildrenCount(), 0u);
}
