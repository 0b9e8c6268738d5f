/*
 * Checks that a menu finds the item under the finger, changes its look while it is held, and calls
 * its target on release. Taps go through the stage, and a shared Presses object counts the calls
 * and can run a callback inside the handler. Several tests change the menu between press and
 * release or from within the handler, because that is when an item or the menu may disappear. The
 * last two look at the items themselves: their pictures, sizes and states.
 */
#include "ui/Menu.h"

#include "common/Stage.h"
#include "core/EventCenter.h"
#include "ui/MenuItem.h"

using namespace eng;

namespace {

struct Box : Node {
    Box() { setContentSize({100, 60}); }
};

/// Counts presses, and does more when told.
struct Presses : Object {
    // Sounds are counted apart from presses, as they arrive through the event centre and not
    // through the item's target.
    int count = 0, sounds = 0;
    Object* sender = nullptr;
    std::function<void()> then;
    void onPress(Object* item) {
        ++count;
        sender = item;
        if (then) then();
    }
    void onSound(Object*) { ++sounds; }
};

struct MenuTest : testing::Test {
    Stage stage;
    Ref<Presses> presses = make<Presses>();
    Menu* menu = Menu::create();

    void SetUp() override {
        menu->setTouchEnabled(true);
        stage.add(menu);
    }
    SpriteMenuItem* addItem(float x, float y) {
        // The three boxes stand for the normal, selected and disabled pictures, in that order.
        // Being 100 by 60, they give the item a touch area of x - 50 to x + 50 and y - 30 to y +
        // 30.
        auto item = SpriteMenuItem::create(make<Box>(), make<Box>(), make<Box>());
        item->setPosition(x, y);
        menu->addChild(item);
        return item;
    }
};

}  // namespace

TEST_F(MenuTest, PressesTheItemUnderTheFinger) {
    EventCenter::shared().add(presses.get(), &Presses::onSound, "play sfx");
    auto item = addItem(200, 200);
    addItem(400, 200);
    item->setTarget(presses.get(), &Presses::onPress);
    stage.press(249, 229);
    EXPECT_TRUE(item->isSelected());
    EXPECT_TRUE(item->getSelectedImage()->isVisible());
    // Sliding onto the second item takes the selection off the first; coming back and lifting
    // there still presses it.
    stage.move(400, 200);
    EXPECT_FALSE(item->isSelected());
    stage.move(160, 180);
    bool selectedInHandler = true;
    // Reads the state during the call, because the item must already be unselected when its
    // handler runs.
    presses->then = [&] { selectedInHandler = item->isSelected(); };
    stage.release(160, 180);
    EXPECT_EQ(presses->count, 1);
    EXPECT_EQ(presses->sender, item);
    EXPECT_EQ(presses->sounds, 1);
    EXPECT_FALSE(selectedInHandler);
}

TEST_F(MenuTest, PassesOverWhatCannotBePressed) {
    auto item = addItem(200, 200);
    item->setTarget(presses.get(), &Presses::onPress);
    auto tap = [&] {
        stage.tap(200, 200);
        // Hands back the count and resets it, so each check stands on its own tap.
        return std::exchange(presses->count, 0);
    };
    EXPECT_EQ(tap(), 1);
    item->setEnabled(false);
    EXPECT_TRUE(item->getDisabledImage()->isVisible());
    EXPECT_EQ(tap(), 0);
    item->setSelected(true);
    // Selecting changes the picture even while the item is disabled; enabling it again then brings
    // back the normal one.
    EXPECT_TRUE(item->getSelectedImage()->isVisible());
    item->setEnabled(true);
    EXPECT_TRUE(item->getNormalImage()->isVisible());
    item->setVisible(false);
    EXPECT_EQ(tap(), 0);
    item->setVisible(true);
    // Hiding an ancestor is enough, though item and menu are both still marked visible.
    stage.scene()->setVisible(false);
    EXPECT_EQ(tap(), 0);
    stage.scene()->setVisible(true);
    menu->setEnabled(false);
    EXPECT_EQ(tap(), 0);
    menu->setEnabled(true);
    menu->setScale(0);
    stage.tap(50, 30);
    EXPECT_EQ(presses->count, 0) << "scaled to nothing, it does not lie in the corner of the screen";
    menu->setScale(1);
    // Has no target, but lies over the item with a higher z-order and so takes the tap away from
    // it.
    auto cover = MenuItem::create();
    cover->setContentSize({640, 1136});
    menu->addChild(cover, 1);
    EXPECT_EQ(tap(), 0);
}

TEST_F(MenuTest, HandlersMayTakeTheMenuAway) {
    auto item = addItem(200, 200);
    item->setTarget(presses.get(), &Presses::onPress);
    presses->then = [&] {
        item->removeFromParent();
        menu->removeFromParent();
        // The item has left its menu and the test holds no reference to it, so this works only if
        // the item is kept alive until its handler returns.
        item->setTag(5);
    };
    stage.tap(200, 200);
    EXPECT_EQ(presses->count, 1);
}

TEST_F(MenuTest, ItemsThatLeaveUnderTheFingerAreNotPressed) {
    addItem(200, 200)->setTarget(presses.get(), &Presses::onPress);
    // A plain node among the children is no item, and the search under the finger has to pass over
    // it.
    menu->addChild(Node::create());
    stage.press(200, 200);
    // The pressed item is gone before the release, which must neither call its target nor touch
    // it.
    menu->removeAllChildren();
    stage.release(200, 200);
    EXPECT_EQ(presses->count, 0);

    auto item = addItem(200, 200);
    item->setTarget(presses.get(), &Presses::onPress);
    stage.press(200, 200);
    menu->setVisible(false);
    stage.release(200, 200);
    EXPECT_EQ(presses->count, 0);
    menu->setVisible(true);

    stage.press(200, 200);
    // The scene's reference goes with the removal; this one carries the menu over until it is
    // added again.
    Ref<Menu> keep(menu);
    menu->removeFromParentAndCleanup(false);
    stage.add(menu);
    EXPECT_FALSE(item->isSelected());
    stage.release(200, 200);
    EXPECT_EQ(presses->count, 0);
    stage.tap(200, 200);
    // The count was not reset in this test, so 1 also shows that the interrupted presses added
    // nothing.
    EXPECT_EQ(presses->count, 1);
}

TEST_F(MenuTest, ItemsShowPicturesOrText) {
    auto item = ImageMenuItem::create();
    EXPECT_EQ(item->getNormalImage(), nullptr);
    item->setContentSize({50, 50});
    auto sprite = Sprite::create();
    sprite->setContentSize({80, 40});
    item->setNormalImage(sprite);
    // The size follows the new picture and replaces the 50 by 50 set before.
    EXPECT_EQ(item->getContentSize(), (Size{80, 40}));
    // The picture is not counted among the children, yet the item's opacity reaches it below.
    EXPECT_EQ(item->getChildrenCount(), 0u);
    item->setOpacity(50);
    EXPECT_EQ(sprite->getDisplayedOpacity(), 50);

    auto text = TextMenuItem::create("close");
    EXPECT_GT(text->getContentSize().width, 20);
    text->setTarget(presses.get(), &Presses::onPress);
    text->setPosition(300, 300);
    menu->addChild(text);
    stage.tap(300, 300);
    EXPECT_EQ(presses->count, 1);
}

TEST_F(MenuTest, ADisabledItemThatIsUnselectedLooksNormal) {
    auto item = addItem(100, 100);
    item->setEnabled(false);
    EXPECT_TRUE(item->getDisabledImage()->isVisible());
    item->setSelected(false);
    // Unselecting shows the normal picture even on a disabled item; the look changes, the state
    // does not.
    EXPECT_TRUE(item->getNormalImage()->isVisible());
    EXPECT_FALSE(item->isEnabled());
}
