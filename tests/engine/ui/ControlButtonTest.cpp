/*
 * Drives a button with simulated touches and frames and compares what it reports and shows with
 * what is expected. The fixture puts one 100 by 60 button on a stage; a listener attached through
 * listen() collects events in the order they arrive, and taken() hands them over and empties the
 * list, so the next comparison starts afresh. A test can also hang a callback on the listener to
 * act from inside an event, which is how changes in the middle of a long press are tried.
 */
#include "ui/ControlButton.h"

#include "common/Stage.h"
#include "graphics/Label.h"

using namespace eng;

namespace {

constexpr unsigned kAll = 2047;

struct Listener : Object {
    std::vector<unsigned> events;
    std::function<void(unsigned)> then;
    void onEvent(Object*, unsigned event) {
        // Recorded before the callback runs, so an event whose handler removes the button is still
        // in the list.
        events.push_back(event);
        if (then) then(event);
    }
    std::vector<unsigned> taken() { return std::exchange(events, {}); }
};

struct ControlButtonTest : testing::Test {
    // Members are built in this order, so the stage exists before the button is created and
    // outlives the listener.
    Stage stage;
    Ref<Listener> listener = make<Listener>();
    ControlButton* button = ControlButton::create();

    void SetUp() override {
        button->setPreferredSize({100, 60});
        button->setPosition(200, 200);
        button->setTouchEnabled(true);
        stage.add(button);
    }
    void listen(unsigned events) { button->addTarget(listener.get(), &Listener::onEvent, events); }
};

using Events = std::vector<unsigned>;

}  // namespace

TEST_F(ControlButtonTest, TellsWhatTheFingerDoes) {
    listen(kAll & ~Control::kLongPress);
    // With its middle at (200, 200) the button covers x 150 to 250 and y 170 to 230, so this point
    // is one unit inside a corner. Moving to x 260 crosses the edge and gives the exit; 270 is a
    // move that stays outside.
    stage.press(151, 171);
    EXPECT_TRUE(button->isHighlighted());
    stage.move(160, 180);
    stage.move(260, 180);
    stage.move(270, 180);
    stage.move(200, 200);
    stage.release(200, 200);
    EXPECT_EQ(listener->taken(),
              (Events{Control::kTouchDown, Control::kDragInside, Control::kDragExit, Control::kDragOutside,
                      Control::kDragEnter, Control::kTouchUpInside}));
    stage.press(200, 200);
    stage.release(300, 200);
    EXPECT_EQ(listener->taken(), (Events{Control::kTouchDown, Control::kTouchUpOutside}));
    stage.press(200, 200);
    Director::shared().getTouchDispatcher().touchCancelled(0, {});
    EXPECT_EQ(listener->taken(), (Events{Control::kTouchDown, Control::kTouchCancel}));
    button->setEnabled(false);
    stage.tap(200, 200);
    // Targets are removed by event: with touch-down gone, the last tap yields just kTouchUpInside.
    // The taps while disabled and while scaled to zero must add nothing to that.
    button->removeTarget({listener.get(), &Listener::onEvent}, Control::kTouchDown);
    button->setEnabled(true);
    button->setScale(0);
    // (50, 30) is the middle of the button in its own coordinates. A zero scale cannot be
    // inverted, and the point must not pass for a hit.
    stage.tap(50, 30);
    button->setScale(1);
    stage.tap(200, 200);
    EXPECT_EQ(listener->taken(), Events{Control::kTouchUpInside});
    button->sendActionsForControlEvents(~0u);
    EXPECT_EQ(listener->taken().back(), Control::kLongPressEnd);
}

TEST_F(ControlButtonTest, ALongPressRepeatsFasterAndFaster) {
    listen(Control::kLongPress | Control::kLongPressEnd | Control::kTouchUpInside);
    button->setFasterRepeat(true);
    std::vector<float> times;
    float time = 0;
    listener->then = [&](unsigned) { times.push_back(time); };
    // The dispatcher counts y downwards on a screen 1136 high, so 1136 - 200 = 936 is the middle
    // of the button.
    Director::shared().getTouchDispatcher().touchBegan(0, {200, 936});
    for (int i = 1; i <= 1200; ++i) {
        // Computed from the index instead of summed, so rounding does not build up over 1200
        // frames.
        time = float(i) / 100;
        stage.frame(0.01f);
    }
    ASSERT_GT(times.size(), 80u);
    EXPECT_NEAR(times[0], 0.8f, 0.011f);
    // Mean gap between two firings counted from 1: interval(1, 6) is the time from the first to
    // the sixth, divided by 5.
    auto interval = [&](int first, int last) {
        return (times[last - 1] - times[first - 1]) / float(last - first);
    };
    // From one group to the next the gap shrinks to three quarters: 0.2, 0.15, 0.1125, then about
    // 0.084, 0.063 and 0.047.
    EXPECT_NEAR(interval(1, 6), 0.2f, 0.003f);
    EXPECT_NEAR(interval(6, 14), 0.15f, 0.003f);
    EXPECT_NEAR(interval(14, 25), 0.1125f, 0.003f);
    EXPECT_NEAR(interval(25, 40), 0.084f, 0.003f);
    EXPECT_NEAR(interval(40, 59), 0.063f, 0.003f);
    EXPECT_NEAR(interval(59, 80), 0.047f, 0.003f);
    listener->taken();
    stage.release(200, 200);
    // The finger lifts inside the button, yet a press that turned long does not also count as
    // kTouchUpInside.
    EXPECT_EQ(listener->taken(), Events{Control::kLongPressEnd});
    stage.press(200, 200);
    // Short of the 0.8 seconds a long press needs, so this stays an ordinary tap, and the second
    // after the release must not bring a late firing.
    stage.step(0.7f);
    stage.release(200, 200);
    stage.step(1);
    EXPECT_EQ(listener->taken(), Events{Control::kTouchUpInside});
}

TEST_F(ControlButtonTest, TakenOffTheSceneItForgetsTheFinger) {
    listen(kAll);
    stage.press(200, 200);
    stage.step(1);
    listener->taken();
    // Removal drops the parent's hold on the button; this reference keeps it alive until it is
    // added again, and through the removal from inside the handler below.
    Ref<ControlButton> keep(button);
    button->removeFromParentAndCleanup(false);
    stage.add(button);
    EXPECT_FALSE(button->isHighlighted());
    EXPECT_EQ(button->getScale(), 1);
    stage.step(1);
    stage.release(200, 200);
    EXPECT_EQ(listener->taken(), Events{Control::kTouchCancel});
    listener->then = [&](unsigned event) {
        // Letting go inside the handler ends the touch: no repeats follow in the rest of the two
        // seconds, and the release reports nothing.
        if (event == Control::kLongPress) button->letGo();
    };
    stage.press(200, 200);
    stage.step(2);
    stage.release(200, 200);
    EXPECT_EQ(listener->taken(), (Events{Control::kTouchDown, Control::kLongPress}));
    listener->then = [&](unsigned event) {
        if (event == Control::kLongPress) button->removeFromParent();
    };
    stage.press(200, 200);
    stage.step(2);
    EXPECT_EQ(listener->taken(), (Events{Control::kTouchDown, Control::kLongPress, Control::kTouchCancel}));
}

TEST_F(ControlButtonTest, EachStateHasItsLook) {
    auto normal = NineSliceSprite::create(), pressed = NineSliceSprite::create();
    button->setBackgroundSprite(normal);
    button->setBackgroundSpriteForState(pressed, Control::kHighlighted);
    button->setTitleForState("Buy", Control::kNormal);
    button->setTitleForState("Sold", Control::kDisabled);
    button->setTitleColorForState({255, 0, 0}, Control::kDisabled);
    EXPECT_EQ(normal->getContentSize(), button->getContentSize());
    button->setHighlighted(true);
    EXPECT_TRUE(pressed->isVisible() && !normal->isVisible());
    // The highlighted state has no title of its own and falls back to the normal one; the disabled
    // state does the same for its background below.
    EXPECT_EQ(button->getCurrentTitle(), "Buy");
    button->setEnabled(false);
    EXPECT_TRUE(normal->isVisible() && !pressed->isVisible());
    auto label = as<Label>(button->getTitleLabel());
    ASSERT_TRUE(label);
    EXPECT_EQ(label->getString(), "Sold");
    EXPECT_GT(label->getZOrder(), normal->getZOrder());
    EXPECT_EQ(label->getColor(), (Color3{255, 0, 0}));
    button->setOpacity(100);
    EXPECT_EQ(label->getDisplayedOpacity(), 100);
    button->setPreferredSize({10, 10});
    // The preferred size is a lower bound: 10 by 10 is too small for the title, so the button
    // takes the label's size.
    EXPECT_EQ(button->getContentSize(), label->getContentSize());
    button->setTitleTTFForState("Arial", Control::kHighlighted);
    EXPECT_EQ(button->getTitleTTFForState(Control::kHighlighted), "Arial");
    EXPECT_EQ(button->getTitleTTFForState(Control::kNormal), "");
}
