/*
 * Checks which node gets a touch when lists, layers, modal layers and buttons lie over each other
 * under one root. Buttons count their presses, and taken() returns the count and resets it, so
 * each check stands for the touches just before it. Most tests use the stage's finger in world
 * coordinates. Those with several fingers call the dispatcher, which takes window coordinates with
 * y downwards: 136 there is 1136 - 136 = 1000 in the world.
 */
#include <gmock/gmock.h>

#include "common/LogCatcher.h"
#include "common/Stage.h"
#include "components/DDraggingView.h"
#include "components/DLayer.h"
#include "components/DLayerModal.h"
#include "components/DRoot.h"
#include "ui/Menu.h"
#include "ui/MenuItem.h"
#include "ui/ScrollView.h"

using namespace eng;

namespace {

struct Button : Menu {
    int presses = 0;

    static Button* create(Point center, Size size) {
        auto menu = eng::create<Button>();
        auto item = MenuItem::create();
        item->setContentSize(size);
        item->setPosition(center);
        // The item reports to its own menu, so each button counts for itself.
        item->setTarget(menu, &Button::onPress);
        menu->addChild(item);
        return menu;
    }
    void onPress(Object*) { ++presses; }
    int taken() { return std::exchange(presses, 0); }
};

struct TouchRoutingTest : testing::Test {
    Stage stage;
    DRoot* root = eng::create<DRoot>();
    TouchDispatcher& touches = Director::shared().getTouchDispatcher();

    void SetUp() override { stage.add(root); }

    ScrollView* addList() {
        auto list = ScrollView::create({640, 400});
        list->setContentSize({640, 2000});
        list->setDirection(ScrollDirection::Vertical);
        // With this offset, content at y = 600 appears at y = 100 on the screen.
        list->setContentOffset({0, -500});
        root->addChild(list);
        return list;
    }
    Button* addButton(Node* parent, float x, float y, int zOrder = 0) {
        auto button = Button::create({x, y}, {100, 100});
        parent->addChild(button, zOrder);
        return button;
    }
};

}  // namespace

TEST_F(TouchRoutingTest, ADragInAListCancelsTheButtonUnderTheFinger) {
    auto list = addList();
    auto button = addButton(list, 100, 600);
    // A finger that trembles.
    stage.press(100, 100);
    // 6 across and 10 up still count as a tap.
    stage.move(106, 110);
    EXPECT_EQ(list->getContentOffset().y, -500);
    stage.release(106, 110);
    EXPECT_EQ(button->taken(), 1);
    // A drag, which may come back.
    stage.press(100, 100);
    // 11 is a drag: the list follows by the whole 11 and the button loses the touch.
    stage.move(100, 111);
    EXPECT_EQ(list->getContentOffset().y, -489);
    // Back within 4 of the start, the list still follows and the button stays cancelled.
    stage.move(100, 104);
    EXPECT_EQ(list->getContentOffset().y, -496);
    stage.release(100, 104);
    EXPECT_EQ(button->taken(), 0);
    // A list that does not scroll still has working buttons.
    list->setContentOffset({0, -500});
    list->setScrollEnabled(false);
    stage.tap(100, 100);
    EXPECT_EQ(button->taken(), 1);
}

TEST_F(TouchRoutingTest, AListInALayerOfAnotherListScrolls) {
    auto outer = addList();
    auto page = eng::create<DLayer>();
    // The outer list is at -500, so the page begins at the lower edge of the screen.
    page->setPosition(0, 500);
    outer->addChild(page);
    auto inner = ScrollView::create({640, 400});
    inner->setContentSize({2000, 400});
    inner->setDirection(ScrollDirection::Horizontal);
    page->addChild(inner);
    auto button = addButton(inner, 100, 100);
    stage.press(100, 100);
    // Each list takes its own direction from the same finger: 50 to the left for the inner one, 30
    // upwards for the outer one.
    stage.move(60, 120);
    stage.move(50, 130);
    EXPECT_EQ(inner->getContentOffset(), (Point{-50, 0}));
    EXPECT_EQ(outer->getContentOffset(), (Point{0, -470}));
    stage.release(50, 130);
    EXPECT_EQ(button->taken(), 0);
}

TEST_F(TouchRoutingTest, TheTopmostThatClaimsGetsTheTouch) {
    auto lower = addButton(root, 100, 100), upper = addButton(root, 150, 100, 1);
    // The buttons cover 50 to 150 and 100 to 200, so 120 is on both.
    stage.tap(120, 100);
    EXPECT_EQ(lower->taken(), 0);
    EXPECT_EQ(upper->taken(), 1);
    // The order is looked up anew for each touch, so a changed z order or visibility counts at
    // once.
    lower->setZOrder(2);
    stage.tap(120, 100);
    EXPECT_EQ(lower->taken(), 1);
    lower->setVisible(false);
    stage.tap(120, 100);
    EXPECT_EQ(upper->taken(), 1);
}

TEST_F(TouchRoutingTest, OnlyNodesWithASizeHideTheirChildren) {
    auto screen = eng::create<DLayer>();
    root->addChild(screen);
    auto container = Node::create();
    screen->addChild(container);
    auto button = addButton(container, 300, 300);
    stage.tap(300, 300);
    EXPECT_EQ(button->taken(), 1);
    // The button at (300, 300) is now outside its parent's 200 x 200. Without a size the parent
    // sets no limit.
    container->setContentSize({200, 200});
    stage.tap(300, 300);
    EXPECT_EQ(button->taken(), 0);
}

TEST_F(TouchRoutingTest, AVisibleModalLayerKeepsEverythingFromTheRest) {
    auto below = addButton(root, 100, 100);
    auto modal = eng::create<DLayerModal>();
    auto inside = addButton(modal, 300, 300);
    root->addChild(modal);
    // Even with its own touches switched off, the modal layer holds back the rest and serves its
    // children.
    modal->setTouchEnabled(false);
    stage.tap(100, 100);
    EXPECT_EQ(below->taken(), 0);
    stage.tap(300, 300);
    EXPECT_EQ(inside->taken(), 1);
    // Once hidden, it neither blocks the others nor serves its own button.
    modal->setVisible(false);
    stage.tap(100, 100);
    stage.tap(300, 300);
    EXPECT_EQ(below->taken(), 1);
    EXPECT_EQ(inside->taken(), 0);

    // Nor does one that only its parent hides.
    auto layer = Node::create();
    stage.add(layer);
    // The layer needs another reference while it changes parents.
    Ref<DLayerModal> moved(modal);
    modal->removeFromParent();
    layer->addChild(modal);
    modal->setVisible(true);
    stage.tap(100, 100);
    EXPECT_EQ(below->taken(), 0);
    // The modal layer is still visible by its own flag; its parent's counts as well.
    layer->setVisible(false);
    stage.tap(100, 100);
    EXPECT_EQ(below->taken(), 1);
}

TEST_F(TouchRoutingTest, ARootFollowsOneFinger) {
    auto a = addButton(root, 100, 1000), b = addButton(root, 300, 1000);
    touches.touchBegan(1, {100, 136});
    // While the first finger is held, the root ignores the second, though it is on a button.
    touches.touchBegan(2, {300, 136});
    touches.touchEnded(2, {300, 136});
    EXPECT_EQ(b->taken(), 0);
    touches.touchEnded(1, {100, 136});
    EXPECT_EQ(a->taken(), 1);
    // Nothing claims the first one.
    touches.touchBegan(1, {600, 1100});
    touches.touchBegan(2, {300, 136});
    touches.touchEnded(2, {300, 136});
    EXPECT_EQ(b->taken(), 1);
}

TEST_F(TouchRoutingTest, TwoFingersOnAModalLayerDoNotMixUp) {
    auto modal = eng::create<DLayerModal>();
    root->addChild(modal);
    auto a = addButton(modal, 100, 1000), b = addButton(modal, 300, 1000);
    touches.touchBegan(1, {100, 136});
    touches.touchBegan(2, {300, 136});
    // A modal layer follows both fingers, and lifting one must press just the button under that
    // one.
    touches.touchEnded(1, {100, 136});
    EXPECT_EQ(a->taken(), 1);
    EXPECT_EQ(b->taken(), 0);
    touches.touchEnded(2, {300, 136});
    EXPECT_EQ(b->taken(), 1);
}

TEST_F(TouchRoutingTest, ForgetsTheFingerOffTheSceneAndSwitchedOff) {
    auto button = addButton(root, 100, 100);
    auto list = addList();
    stage.press(300, 100);
    // The list covers the button and moves by 50, from -500 to -450.
    stage.move(300, 150);
    Ref<DRoot> keep(root);
    // Leaving the scene ends the touch, so after the return the same finger moves nothing.
    root->removeFromParentAndCleanup(false);
    stage.add(root);
    stage.move(300, 200);
    EXPECT_EQ(list->getContentOffset().y, -450);
    stage.release(300, 200);
    // With the list gone, the button beneath it can be reached.
    list->removeFromParent();
    stage.tap(100, 100);
    EXPECT_EQ(button->taken(), 1);

    stage.press(100, 100);
    // Switching off during a press drops it, and the release does not count even though it is on
    // the button.
    root->setTouchEnabled(false);
    stage.release(100, 100);
    EXPECT_EQ(button->taken(), 0);
    root->setTouchEnabled(true);
    stage.tap(100, 100);
    EXPECT_EQ(button->taken(), 1);
}

TEST_F(TouchRoutingTest, ADraggingViewFollowsTheFingerAndTapsReachItsButtons) {
    auto view = DDraggingView::create({100, 100});
    view->setPosition(200, 200);
    root->addChild(view);
    auto button = addButton(view, 50, 50);
    stage.tap(250, 250);
    EXPECT_EQ(button->taken(), 1);
    stage.press(250, 250);
    stage.move(290, 230);
    // From the press at (250, 250) the finger went 45 right and 20 down, so the view goes from
    // (200, 200) to (245, 180).
    stage.move(295, 230);
    stage.release(295, 230);
    EXPECT_EQ(view->getPosition(), (Point{245, 180}));
    EXPECT_EQ(button->taken(), 0);
    // This was inside the view's old place but is outside the new one, which begins at x = 245.
    stage.drag({205, 205}, {300, 300}, 0.1f);
    EXPECT_EQ(view->getPosition(), (Point{245, 180}));
}

TEST_F(TouchRoutingTest, EmptyLayersDoNotClaim) {
    // Opens up what the test needs to ask a layer directly, without a stage to route the touch.
    struct Pad : DLayer {
        bool claims(Point place) {
            return onTouchBegan(Touch::create(0, Director::shared().getView().worldToWindow(place)), nullptr);
        }
        using DLayer::setTouchRoot;
    };
    auto pad = eng::create<Pad>();
    EXPECT_FALSE(pad->claims({10, 10}));
    pad->addChild(Layer::create());
    EXPECT_TRUE(pad->claims({10, 10}));
    // 1200 is above the screen, which ends at 1136.
    EXPECT_FALSE(pad->claims({10, 1200}));
    LogCatcher log;
    // Without a touch root the layer claims nothing, and the log tells why.
    pad->setTouchRoot(nullptr);
    EXPECT_FALSE(pad->claims({10, 10}));
    EXPECT_THAT(log.take(), testing::Contains(testing::HasSubstr("DTouchDelegate")));
}

TEST_F(TouchRoutingTest, ADroppedFingerMakesRoomForTheNext) {
    auto held = addButton(root, 100, 100), next = addButton(root, 300, 100);
    stage.press(100, 100);
    // The root lets go of the finger that is still down, so another can press a button. The late
    // release of the first must not press anything.
    root->dropTouch();
    touches.touchBegan(1, {300, 1036});
    touches.touchEnded(1, {300, 1036});
    stage.release(100, 100);
    EXPECT_EQ(next->taken(), 1);
    EXPECT_EQ(held->taken(), 0);
}

TEST(TallScreen, EveryPlaceTakesTouches) {
    Stage stage(640, 1386);
    auto root = eng::create<DRoot>();
    auto layer = eng::create<DLayer>();
    // The screen is 250 taller than 1136, and half of that lies below the layer.
    layer->setPositionY(125);
    root->addChild(layer);
    stage.add(root);
    // On the screen these are at 15, 1205 and 1375: near the lower edge, above 1136, and near the
    // upper edge at 1386.
    for (float y : {-110, 1080, 1250}) {
        auto button = Button::create({100, y}, {100, 20});
        // A menu with a size would hide an item outside it, so it gets none.
        button->setContentSize({});
        layer->addChild(button);
        stage.tap(100, y + 125);
        EXPECT_EQ(button->taken(), 1) << y;
    }
}
