/*
 * Checks a switch whose two thumbs slide together while one fades into the other. Taps, drags and
 * setOn all end in the value-changed event, which the fixture receives and counts. The button is
 * centred at (320, 568) and 100 x 50 in size, so a finger's x against 320 tells the side, and its
 * y whether it is on the button.
 */
#include "components/DSwitchButton.h"

#include <gtest/gtest.h>

#include "common/Stage.h"
#include "graphics/Label.h"
#include "graphics/Sprite.h"

using namespace eng;

namespace {

// A sprite without a picture gets its size from the texture rectangle alone.
Sprite* box(float width, float height) {
    auto sprite = Sprite::create();
    sprite->setTextureRect({0, 0, width, height});
    return sprite;
}

// The fixture is an Object too, so that it can be the target of the button's events.
struct SwitchButtonTest : testing::Test, Object {
    Stage stage;
    // Both thumbs must be declared before the button, whose initialiser uses them.
    Sprite *onThumb = box(40, 40), *offThumb = box(40, 40);
    DSwitchButton* button = DSwitchButton::create(box(100, 50), onThumb, offThumb);
    int changes = 0;

    void SetUp() override {
        // As the root of a scene does.
        button->setPosition(320, 568);
        stage.add(button);
        button->addTarget(this, &SwitchButtonTest::onChange, Control::kValueChanged);
    }
    void onChange(Object* sender, unsigned) {
        EXPECT_EQ(sender, button);
        ++changes;
    }
};

}  // namespace

TEST_F(SwitchButtonTest, ATapSlidesAndFadesTheThumbs) {
    button->setOn(false);
    EXPECT_EQ(onThumb->getPosition(), Point(-20, 5));
    EXPECT_EQ(onThumb->getOpacity(), 0);
    EXPECT_EQ(offThumb->getOpacity(), 255);

    // A tap toggles wherever it lands: 300 is on the left, yet the switch goes on.
    stage.tap(300, 568);
    EXPECT_TRUE(button->isOn());
    stage.step(0.1f);
    EXPECT_GT(onThumb->getPositionX(), -20);
    EXPECT_LT(onThumb->getPositionX(), 20);
    // 0.25 seconds after the tap the slide has ended.
    stage.step(0.15f);
    EXPECT_EQ(onThumb->getPosition(), Point(20, 5));
    EXPECT_EQ(offThumb->getPosition(), Point(20, 5));
    EXPECT_EQ(onThumb->getOpacity(), 255);
    EXPECT_EQ(offThumb->getOpacity(), 0);
    // One event comes from setOn and one from the tap.
    EXPECT_EQ(changes, 2);
}

TEST_F(SwitchButtonTest, ADragPicksTheSideWhereTheFingerIsLifted) {
    button->setOn(false);
    // The finger is lifted at 700, far above the button's upper edge at 593; for a drag just the x
    // matters. 300 is left of the middle, 321 right of it.
    stage.drag({340, 568}, {300, 700}, 0.1f);
    EXPECT_FALSE(button->isOn());
    stage.drag({340, 568}, {321, 700}, 0.1f);
    EXPECT_TRUE(button->isOn());
    // The drag that left the switch off is reported too: one event for setOn and one for each
    // drag.
    EXPECT_EQ(changes, 3);
}

TEST_F(SwitchButtonTest, LooksPressedWhileItIsHeld) {
    stage.press(320, 568);
    EXPECT_EQ(offThumb->getColor(), (Color3{166, 166, 166}));
    // The parent may hold the last reference, so the button needs another one while it is off the
    // stage.
    Ref<Node> hold(button);
    button->removeFromParentAndCleanup(false);
    EXPECT_EQ(offThumb->getColor(), Color3());
    // Back again, it is not the finger's any more.
    stage.add(button);
    stage.release(320, 568);
    EXPECT_EQ(changes, 0);
}

TEST_F(SwitchButtonTest, ComesBackInItsState) {
    button->setOn(false);
    stage.tap(300, 568);
    stage.step(0.1f);
    Ref<Node> hold(button);
    // Taken off in the middle of the slide, the button must show the final state as soon as it
    // returns, without another step.
    button->removeFromParent();
    stage.add(button);
    EXPECT_EQ(onThumb->getPosition(), Point(20, 5));
    EXPECT_EQ(onThumb->getOpacity(), 255);
}

TEST_F(SwitchButtonTest, StaysAsItIsWhileDisabledOrHidden) {
    button->setEnabled(false);
    stage.tap(320, 568);
    button->setEnabled(true);
    button->setVisible(false);
    stage.tap(320, 568);
    button->setVisible(true);
    // 52 above the middle is outside, as the button reaches just 25.
    stage.tap(320, 620);
    EXPECT_EQ(changes, 0);
}

TEST_F(SwitchButtonTest, WorksWithOneThumb) {
    EXPECT_FALSE(DSwitchButton::create(nullptr, box(1, 1)));
    EXPECT_FALSE(DSwitchButton::create(box(1, 1), nullptr));
    auto thumb = box(40, 40);
    DSwitchButton::create(box(100, 50), thumb)->setOn(false);
    EXPECT_EQ(thumb->getPosition(), Point(-20, 5));
    // A single thumb slides but does not fade, or nothing would be seen when off.
    EXPECT_EQ(thumb->getOpacity(), 255);
}
