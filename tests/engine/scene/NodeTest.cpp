/*
 * Checks the node tree: entering and leaving, timers and actions off the scene, ownership, order,
 * transforms and colours. Probes write their name to a shared log with '+' on entry, '-' on exit
 * and '!' from a callback, so the expected string gives the exact course of events. They also
 * count themselves, and the fixture demands a count of zero once the scene and the stage are gone.
 * Many tests change the tree from inside a handler, while it is being walked.
 */
#include "action/Actions.h"
#include "scene/Director.h"
#include "scene/Layer.h"

#include "common/Stage.h"

#include <gtest/gtest.h>

namespace {

using namespace eng;

struct Probe : Layer {
    static inline std::string log;
    static inline int alive = 0;
    std::string name;
    std::function<void()> entering, leaving;
    int ticks = 0;

    explicit Probe(std::string name) : name(std::move(name)) { ++alive; }
    ~Probe() override { --alive; }
    static Probe* create(const std::string& name) {
        auto probe = make<Probe>(name);
        probe->init();
        return probe;
    }
    // Logs and calls the handler before the base class does its part, so a parent's entry stands
    // before those of its children and a handler finds the node not yet fully entered. Leaving
    // follows the same pattern.
    void onEnter() override {
        log += "+" + name;
        if (entering) entering();
        Layer::onEnter();
    }
    void onExit() override {
        log += "-" + name;
        if (leaving) leaving();
        Layer::onExit();
    }
    void tick(float) { ++ticks; }
    void done() { log += "!" + name; }
};

struct NodeTest : testing::Test {
    // Held by pointer so that the destructor can take the stage down before it counts the probes
    // that are left.
    std::unique_ptr<Stage> stage = std::make_unique<Stage>();
    Director& director = Director::shared();
    Ref<Scene> scene = director.getRunningScene();
    NodeTest() { Probe::log.clear(); }
    ~NodeTest() override {
        // The scene would otherwise still be held here, along with its children, when the count is
        // taken.
        scene = nullptr;
        stage = nullptr;
        EXPECT_EQ(Probe::alive, 0) << "a node is held by something";
    }
    void steps(int count, float seconds = 0.1f) {
        while (count--) director.stepFrame(seconds);
    }
};

TEST_F(NodeTest, EntersOnceAndSurvivesRemovingItselfMeanwhile) {
    auto root = Probe::create("a");
    auto shy = Probe::create("b");
    shy->entering = [shy] { shy->removeFromParent(); };
    root->entering = [root] { root->addChild(Probe::create("d")); };
    root->addChild(shy);
    root->addChild(Probe::create("c"));
    scene->addChild(root);
    // While entering, "a" gains "d" and "b" takes itself out, yet "c" and "d" enter once each.
    // There is no "-b", because it left before its own entry was complete.
    EXPECT_EQ(Probe::log, "+a+b+c+d");
    EXPECT_EQ(root->getChildrenCount(), 2u);
    root->removeFromParent();
    EXPECT_EQ(Probe::log, "+a+b+c+d-a-c-d");
    EXPECT_EQ(root->getChildrenCount(), 2u) << "clean-up keeps the children";
}

TEST_F(NodeTest, HandlersMayTakeTheirParentOrThemselvesOut) {
    auto parent = Probe::create("a"), child = Probe::create("b");
    parent->addChild(child);
    parent->addChild(Probe::create("c"));
    child->entering = [&] { parent->removeFromParent(); };
    scene->addChild(parent);
    // The child's handler removes the parent, so "c" never enters and the half-entered child logs
    // no exit.
    EXPECT_EQ(Probe::log, "+a+b-a") << "nobody enters below a parent that is gone";
    EXPECT_FALSE(child->isRunning());

    Probe::log.clear();
    child->entering = nullptr;
    // First the parent asks for its own removal while it is already being removed, then the child
    // leaves the parent during the exit. Both rounds must log one exit per probe.
    for (Probe* leaver : {parent, child}) {
        leaver->leaving = [leaver] { leaver->removeFromParent(); };
        scene->addChild(parent);
        parent->removeFromParent();
        EXPECT_FALSE(leaver->isRunning());
        EXPECT_EQ(leaver->getParent(), nullptr);
        // Otherwise the handler would fire again in the next round.
        leaver->leaving = nullptr;
    }
    EXPECT_EQ(Probe::log, "+a+b+c-a-b-c+a+b+c-a-b-c");
}

TEST_F(NodeTest, TimersAndActionsRunOnlyOnTheScene) {
    // Held here because the node spends part of the test without a parent.
    Ref<Probe> node = Probe::create("a");
    node->schedule(&Probe::tick);
    node->runAction(Sequence::create({Delay::create(0.25f), Call::create(node.get(), &Probe::done)}));
    steps(5);
    EXPECT_EQ(node->ticks, 0);
    scene->addChild(node);
    steps(2);
    // Without clean-up the timer and the action stay with the node and wait.
    node->removeFromParentAndCleanup(false);
    steps(5);
    EXPECT_EQ(node->ticks, 2);
    scene->addChild(node);
    // The delay has used 0.1 s before the removal, as its first step takes no time. These two
    // steps bring it to 0.3, past the 0.25 it needs.
    steps(2);
    EXPECT_EQ(Probe::log, "+a-a+a!a") << "the delay counts from the entry and waits in between";
    node->removeFromParent();
    scene->addChild(node);
    steps(3);
    EXPECT_EQ(node->ticks, 4) << "clean-up ends what was scheduled";
}

TEST_F(NodeTest, WaitingSchedulesDoNotKeepADroppedNode) {
    {
        ReleasePool pool;
        auto node = Probe::create("a");
        scene->addChild(node);
        node->schedule(&Probe::tick);
        // Both the timer and this endless action are unfinished when the node is dropped; neither
        // may keep it alive beyond the frame.
        node->runAction(RepeatForever::create(Delay::create(1)));
        node->removeFromParentAndCleanup(false);
        EXPECT_EQ(Probe::alive, 1);
    }
    EXPECT_EQ(Probe::alive, 1) << "it lives until the frame ends, whatever pool was open";
    steps(1);
    EXPECT_EQ(Probe::alive, 0);
}

TEST_F(NodeTest, AddingTwiceOrNothingOrInACircleIsIgnored) {
    auto a = Node::create(), b = Node::create();
    a->addChild(b);
    // Ignored because the node already has a parent; it is not moved over.
    scene->addChild(b);
    scene->addChild(nullptr);
    // Would make the node a child of its own child.
    b->addChild(a);
    EXPECT_EQ(a->getParent(), nullptr);
    EXPECT_EQ(b->getParent(), a);
    EXPECT_EQ(scene->getChildrenCount(), 0u);
}

TEST_F(NodeTest, ChildrenAreOrderedByZThenArrival) {
    // The tag is the number of children already there, so the tags 0 to 3 record the order of
    // arrival for z values 5, 0, -2 and 0.
    for (int z : {5, 0, -2, 0}) scene->addChild(Node::create(), z, int(scene->getChildrenCount()));
    // The z value stays 0, but setting it counts as a new arrival and puts tag 1 behind tag 3.
    scene->getChildByTag(1)->setZOrder(0);
    scene->sortAllChildren();
    std::vector<int> tags;
    for (Node* child : scene->getChildren()) tags.push_back(child->getTag());
    EXPECT_EQ(tags, (std::vector<int>{2, 3, 1, 0}));
}

TEST_F(NodeTest, TransformsFollowPositionAnchorRotationAndScale) {
    auto parent = Node::create(), node = Node::create();
    parent->setPosition(100, 50);
    parent->addChild(node);
    node->setContentSize({20, 10});
    node->setAnchorPoint({0.5f, 0.5f});
    node->setPosition(10, 10);
    node->setScaleX(2);
    node->setRotation(90);
    // From the anchor at (10, 5) the point lies at (10, 0). Scaling makes that (20, 0) and the
    // quarter turn (0, -20); adding the positions (10, 10) and (100, 50) gives (110, 40).
    Point corner = node->convertToWorldSpace({20, 5});
    EXPECT_NEAR(corner.x, 110, 1e-4);
    EXPECT_NEAR(corner.y, 40, 1e-4) << "turning is clockwise";
    EXPECT_NEAR(node->convertToNodeSpaceAR({110, 40}).x, 10, 1e-4);
    node->setAdditionalTransform({1, 0, 0, 1, 0, 7});
    // The anchor itself stands at 50 + 10 in the world, and the additional transform shifts it by
    // 7.
    EXPECT_NEAR(node->convertToWorldSpaceAR({}).y, 67, 1e-4);
    node->setIgnoreAnchorPointForPosition(true);
    node->setRotation(0);
    // The position now means the lower left corner, so the anchor is at x = 20. Doubling the width
    // of 20 about it reaches 20 to the left, which is 0.
    EXPECT_NEAR(node->boundingBox().minX(), 10 - 10, 1e-4) << "scale still works about the anchor";
}

TEST_F(NodeTest, ColoursAreHandedDownOnlyWhenSwitchedOn) {
    auto parent = ColorNode::create(), child = ColorNode::create();
    parent->addChild(child);
    parent->setOpacity(128);
    EXPECT_EQ(child->getDisplayedOpacity(), 255);
    parent->setCascadeOpacityEnabled(true);
    child->setOpacity(100);
    // 100 * 128 / 255 is just over 50.
    EXPECT_EQ(child->getDisplayedOpacity(), 50);
    auto late = ColorNode::create();
    parent->addChild(late);
    EXPECT_EQ(late->getDisplayedOpacity(), 128);
    EXPECT_EQ(late->getOpacity(), 255);
    late->removeFromParent();
    scene->addChild(late);
    // What a parent handed down goes away with that parent, and the node shows its own opacity
    // again.
    EXPECT_EQ(late->getDisplayedOpacity(), 255);
}

TEST_F(NodeTest, AReplacedSceneExitsAndLetsItsLayerGo) {
    Ref<Probe> layer = Probe::create("a");
    scene->addChild(layer);
    // Also drops the fixture's hold on the old scene, so that it can end when the director lets go
    // of it.
    scene = Scene::create();
    director.replaceScene(scene);
    EXPECT_TRUE(layer->isRunning());
    steps(1);
    EXPECT_EQ(Probe::log, "+a-a");
    EXPECT_EQ(layer->getParent(), nullptr);
    scene->addChild(layer);
    EXPECT_TRUE(layer->isRunning());
}

}  // namespace
