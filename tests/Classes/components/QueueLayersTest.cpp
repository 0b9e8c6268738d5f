/*
 * Checks two layers that queue their children: popups, shown one at a time by priority, and
 * effects, played one after another unless added as immediate. The popup fixture numbers its
 * popups from 1, so shown() can return 0 for none. Opening, closing, hiding the layer and taking
 * it out of the scene each affect which popup is up. The effect tests use isRunning to tell what
 * plays from what waits. Both keep references to nodes that the layer may already have dropped.
 */
#include <gmock/gmock.h>

#include "common/LogCatcher.h"
#include "common/Stage.h"
#include "components/DEffectNode.h"
#include "components/DPopup.h"
#include "components/DRoot.h"

using namespace eng;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class Popup : public DPopup {
public:
    explicit Popup(int number = 0, int priority = 0) : number(number), priority(priority) {}
    int getPriority() const override { return priority; }
    const int number, priority;
};

class Owner : public Object, public DPopupDelegate {
public:
    std::vector<std::string> heard;
    void onPopupOpen(DPopup*) override { heard.push_back("open"); }
    // Tells the two ways of closing apart: "close" if the popup still counts as opening when the
    // delegate is called, "gone" if it no longer does.
    void onPopupClose(DPopup* popup) override { heard.push_back(popup->isOpening() ? "close" : "gone"); }
};

struct PopupTest : testing::Test {
    Stage stage;
    Ref<DPopupLayer> layer = eng::create<DPopupLayer>();
    Ref<Owner> owner = make<Owner>();

    PopupTest() {
        auto root = eng::create<DRoot>();
        root->addChild(layer);
        stage.add(root);
    }
    Ref<Popup> open(int number, int priority = 0, bool animate = false) {
        // Adopting takes over the reference that new created, so the popup is not held once too
        // often. The number has to go through the constructor, hence no create function.
        auto popup = Ref<Popup>::adopt(new Popup(number, priority));
        popup->init(animate);
        // Set before the popup is opened, or the delegate would miss the opening of one that shows
        // at once.
        popup->setPopupDelegate(owner);
        layer->openPopup(popup);
        return popup;
    }
    int shown() const {
        auto popup = as<Popup>(layer->getPopingUp());
        return popup ? popup->number : 0;
    }
};

}  // namespace

TEST_F(PopupTest, OneThatIsClosedWhileItWaitsNeverShows) {
    auto first = open(1);
    // Popup 1 is up, so this one is closed while still in the queue and has to leave it.
    open(2)->closePopup();
    open(3);
    first->closePopup();
    EXPECT_EQ(shown(), 3);
    EXPECT_FALSE(layer->hasWaiting());
}

TEST_F(PopupTest, FollowEachOtherByPriority) {
    open(1);
    open(2, 5);
    open(3, 0);
    open(4, 5);
    std::vector<int> order;
    // Closing the popup that is up brings the next one forward, until shown() gives 0.
    for (; shown(); layer->getPopingUp()->closePopup()) order.push_back(shown());
    // Popup 1 was up before the others came. Of the rest the lower number goes first, so 3 with
    // priority 0 precedes 2 and 4, which share 5 and keep the order in which they were opened.
    EXPECT_THAT(order, ElementsAre(1, 3, 2, 4));
}

TEST_F(PopupTest, WaitWhileTheirLayerCannotBeSeen) {
    auto first = open(1);
    layer->setVisible(false);
    open(2);
    stage.frame();
    // A hidden layer reports no popup as being up, not even the first one, and the second keeps
    // waiting.
    EXPECT_EQ(shown(), 0);
    first->removeFromParent();
    EXPECT_EQ(layer->getChildrenCount(), 1u);
    layer->setVisible(true);
    // Becoming visible brings up the waiting popup at once, without a frame in between.
    EXPECT_EQ(shown(), 2);

    // Needed to put the layer back, as it no longer knows its parent after removal.
    Ref<Node> parent = layer->getParent();
    layer->getPopingUp()->closePopup();
    layer->removeFromParentAndCleanup(false);
    open(3);
    EXPECT_EQ(shown(), 0);
    parent->addChild(layer);
    EXPECT_EQ(shown(), 3);
}

TEST_F(PopupTest, TellTheirOwner) {
    open(1)->closePopup();
    // Closed from code, the popup still counts as opening when the owner hears of it; closed by
    // the back key below, it does not.
    EXPECT_THAT(owner->heard, ElementsAre("open", "close"));
    owner->heard.clear();
    auto popup = open(2);
    popup->setBackKeyEnabled(false);
    popup->onBackKey();
    EXPECT_EQ(shown(), 2);
    popup->setBackKeyEnabled(true);
    popup->onBackKey();
    EXPECT_THAT(owner->heard, ElementsAre("open", "gone"));
    popup = open(3);
    // Closing must also work with nobody to tell.
    popup->setPopupDelegate(nullptr);
    popup->onBackKey();
    EXPECT_EQ(shown(), 0);
}

TEST_F(PopupTest, KeepTheirFrameAndSpringUp) {
    auto popup = open(1, 0, true);
    popup->createCloseMenu();
    auto child = Node::create();
    popup->addChild(child);
    // The popup passes children on to an inner node, which is the one that is scaled.
    Node* content = child->getParent();
    EXPECT_EQ(content->getScale(), 0);
    float largest = 0;
    for (int i = 0; i < 20; ++i) {
        stage.frame();
        largest = std::max(largest, content->getScale());
    }
    // The scale overshoots 1 on its way and settles at exactly 1 within 20 frames.
    EXPECT_GT(largest, 1);
    EXPECT_EQ(content->getScale(), 1);
    popup->removeAllChildren();
    EXPECT_EQ(content->getChildrenCount(), 0u);
    // Removing all children empties the inner node but spares the popup's own three, among them
    // the close button.
    EXPECT_EQ(popup->getChildrenCount(), 3u);
    EXPECT_LT(stage.pixel(5, 5).r, 10);

    // The button's position is used as a point on the stage, which holds only while none of its
    // parents is moved or scaled.
    Point close = popup->getChildren().last()->getChildren().last()->getPosition();
    stage.tap(close.x, close.y);
    EXPECT_EQ(shown(), 0);
}

TEST(PopupOnAHighScreen, DimsAllOfIt) {
    Stage stage(640, 1336);
    stage.add(ColorLayer::create({255, 255, 255, 255}));
    auto layer = eng::create<DPopupLayer>();
    // Where scenes put it.
    layer->setPosition(0, 100);
    stage.add(layer);
    layer->openPopup(eng::create<DPopup>());
    // The layer is shifted up by 100, yet the white must be dimmed down to the lowest row and up
    // to the highest.
    EXPECT_LT(stage.pixel(320, 1).r, 60);
    EXPECT_LT(stage.pixel(320, 1335).r, 60);
}

TEST_F(PopupTest, AreAddedOnlyByOpening) {
    LogCatcher log;
    layer->addChild(Node::create());
    // A plain addChild would bypass the queue, so it is refused and logged.
    EXPECT_EQ(layer->getChildrenCount(), 0u);
    EXPECT_THAT(log.take(), ElementsAre(HasSubstr("plz use addNode")));
}

namespace {

struct EffectTest : testing::Test {
    Stage stage;
    Ref<DEffectLayer> layer = eng::create<DEffectLayer>();

    EffectTest() { stage.add(layer); }
    DEffectNode* add(bool immediate = false) {
        auto effect = eng::create<DEffectNode>();
        layer->addNode(effect, immediate);
        return effect;
    }
};

}  // namespace

TEST_F(EffectTest, PlayOneAfterAnother) {
    Ref<DEffectNode> first = add(), second = add(), third = add(true);
    EXPECT_TRUE(first->isRunning());
    EXPECT_FALSE(second->isRunning());
    EXPECT_TRUE(third->isRunning());
    first->removeFromParent();
    EXPECT_FALSE(second->isRunning());
    // The second effect waits for every one that plays, including the immediate one, and not just
    // for the one it was queued behind.
    third->removeFromParent();
    EXPECT_TRUE(second->isRunning());
}

TEST_F(EffectTest, AreDroppedTogetherWhenSomeWait) {
    Ref<DEffectNode> first = add();
    layer->removeAllNode();
    // With nothing waiting, the call leaves the effect that plays alone.
    EXPECT_TRUE(first->isRunning());
    Ref<DEffectNode> second = add();
    layer->removeAllNode();
    // Now the second waits, so both go, and the frame below shows that the second does not start
    // later after all.
    EXPECT_FALSE(first->isRunning());
    EXPECT_EQ(layer->getChildrenCount(), 0u);
    stage.frame();
    EXPECT_FALSE(second->isRunning());
}

TEST_F(EffectTest, TellWhoeverWaitsForTheirEnd) {
    struct Waiting : Object {
        std::vector<Object*> ended;
        void onEnd(Object* effect) { ended.push_back(effect); }
    };
    Ref<Waiting> waiting = make<Waiting>();
    DEffectNode* effect = add();
    // Without a listener this does nothing, so just the second call is recorded.
    effect->callback();
    effect->setCallBack(waiting.get(), &Waiting::onEnd);
    effect->callback();
    EXPECT_THAT(waiting->ended, ElementsAre(effect));
}
