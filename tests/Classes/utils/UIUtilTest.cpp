/*
 * Tries UIUtil's helpers on small node trees, and with them the camera's action and VisibleRect.
 * Each test gets a Stage of its own, with a fresh scene and a surface to draw on. Most tests read
 * the nodes' properties afterwards; the one for strokes compares drawn pixels, and the one for the
 * camera lets frames pass.
 */
#include "utils/UIUtil.h"

#include <gtest/gtest.h>

#include "action/Actions.h"
#include "common/LogCatcher.h"
#include "common/Stage.h"
#include "graphics/BitmapLabel.h"
#include "graphics/ColorLayer.h"
#include "graphics/Label.h"
#include "graphics/NineSliceSprite.h"
#include "graphics/ParticleSystem.h"
#include "graphics/RenderTexture.h"
#include "graphics/ShaderCache.h"
#include "ui/ControlButton.h"
#include "utils/CameraEyeAction.h"
#include "utils/VisibleRect.h"

using namespace eng;

struct UIUtilTest : testing::Test {
    Stage stage;
};

TEST_F(UIUtilTest, BuildsAProgramOnce) {
    const char* vertex = ShaderCache::vertexSource();
    auto program = UIUtil::shaderForKey("test_gray", vertex, ShaderCache::graySource());
    ASSERT_TRUE(program);
    // The key alone decides: the program built above comes back although other sources are given.
    EXPECT_EQ(UIUtil::shaderForKey("test_gray", "", ""), program);
    // Takes the complaint about the broken shader, which a LogWatcher would count as a failure of
    // the test.
    LogCatcher log;
    EXPECT_FALSE(UIUtil::shaderForKey("test_bad", vertex, "void main() { nothing }"));
    EXPECT_FALSE(ShaderCache::sharedShaderCache()->programForKey("test_bad"));
}

// The background is handed to the button and not added as a child here, so the helper has to reach
// a button's pictures too.
TEST_F(UIUtilTest, AShaderReachesThePicturesOfButtons) {
    auto gray = UIUtil::shaderForKey("test_gray", ShaderCache::vertexSource(), ShaderCache::graySource());
    auto background = NineSliceSprite::create();
    auto parent = Node::create();
    parent->addChild(ControlButton::create(background));
    UIUtil::setShaderWithChildren(parent, gray);
    EXPECT_EQ(background->getShaderProgram(), gray);
}

// Draws a white letter with its stroke on a blue layer and reads one line of pixels through it.
TEST_F(UIUtilTest, AStrokeSurroundsItsLabel) {
    stage.add(ColorLayer::create({0, 0, 255, 255}));
    auto label = Label::create("I", "Arial", 200);
    label->setAnchorPoint({0, 0});
    label->setPosition(100, 100);
    stage.add(label);
    const Color3 brown{100, 50, 0};
    auto stroke = UIUtil::createStroke(label, 10, brown);
    stage.add(stroke, -1);
    // The blue layer was added first. It has to go below the stroke, which lies at -1 to be behind
    // the label.
    stage.scene()->getChildren().at(0)->setZOrder(-2);

    EXPECT_EQ(label->getPosition(), Point(100, 100));
    // With the anchor at the lower left corner, the middle is the position plus half the size.
    Point center =
        Point{100, 100} + Point{label->getContentSize().width / 2, label->getContentSize().height / 2};
    // From the letter's middle to the right: white, the copies of the brown added up, blue.
    std::vector<Color4> colors;
    // Equal neighbours are noted once, so the list holds the sequence of colours. Each pixel()
    // draws the whole scene again, which is why the walk is just 60 points long.
    for (float x = center.x; x < center.x + 60; x += 1) {
        Color4 color = stage.pixel(x, center.y);
        if (colors.empty() || !(colors.back() == color)) colors.push_back(color);
    }
    auto has = [&](Color4 color) { return std::find(colors.begin(), colors.end(), color) != colors.end(); };
    EXPECT_TRUE(has({255, 255, 255, 255}));
    // The copies of {100, 50, 0} are added up and capped at 255. Green gets there from six copies
    // on, as 6 * 50 = 300. The blue of the layer behind does not mix in.
    EXPECT_TRUE(has({255, 255, 0, 255}));
    EXPECT_TRUE(has({0, 0, 255, 255}));

    // A stroke without width and a label without text both give null.
    EXPECT_FALSE(UIUtil::createStroke(label, 0, brown));
    EXPECT_FALSE(UIUtil::createStroke(Label::create(), 2, brown));
}

TEST_F(UIUtilTest, ADenserLabelKeepsItsSizeOnTheScreen) {
    auto parent = Node::create();
    auto label = Label::create("text", "Arial", 20, {100, 0});
    parent->addChild(label);
    UIUtil::fixLabel(parent, 2, false);
    EXPECT_EQ(label->getFontSize(), 20);
    UIUtil::fixLabel(parent, 2, true);
    // The font doubles while the box keeps its width of 100 in the parent, so the text gets denser
    // and not larger.
    EXPECT_EQ(label->getFontSize(), 40);
    EXPECT_EQ(label->getFontName(), "Arial");
    EXPECT_EQ(label->boundingBox().size.width, 100);
}

TEST_F(UIUtilTest, CopiesNodesWithTheirLook) {
    auto source = Node::create();
    source->setPosition(3, 4);
    // A negative scale mirrors the node and has to survive the copy.
    source->setScaleX(-1);
    auto label = Label::create("text", "Arial", 20);
    label->setHorizontalAlignment(TextAlignment::Right);
    auto particles = ParticleSystem::create();
    particles->settings().duration = 5;
    particles->setAutoRemoveOnFinish(true);
    auto sprite = Sprite::create();
    sprite->setTextureRect({0, 0, 30, 20});
    sprite->setFlipX(true);
    // A braced list needs one common type, hence the casts to Node.
    for (Node* child : {as<Node>(label), as<Node>(particles), as<Node>(sprite),
                        as<Node>(NineSliceSprite::create()), as<Node>(BitmapLabel::create())})
        source->addChild(child);

    EXPECT_EQ(UIUtil::copyNode(source, false)->getChildrenCount(), 0u);
    auto copy = UIUtil::copyNode(source, true);
    EXPECT_EQ(copy->getPosition(), Point(3, 4));
    EXPECT_EQ(copy->getScaleX(), -1);
    ASSERT_EQ(copy->getChildrenCount(), 5u);
    auto copiedLabel = as<Label>(copy->getChildren().at(0));
    ASSERT_TRUE(copiedLabel);
    // The look of a label is copied, but its text is not.
    EXPECT_EQ(copiedLabel->getString(), "");
    EXPECT_EQ(copiedLabel->getFontSize(), 20);
    EXPECT_EQ(copiedLabel->getHorizontalAlignment(), TextAlignment::Right);
    // The copy of a particle system is a ParticleQuad, whatever the source was created as.
    auto copiedParticles = as<ParticleQuad>(copy->getChildren().at(1));
    ASSERT_TRUE(copiedParticles);
    EXPECT_EQ(copiedParticles->settings().duration, 5);
    EXPECT_TRUE(copiedParticles->isAutoRemoveOnFinish());
    auto copiedSprite = as<Sprite>(copy->getChildren().at(2));
    ASSERT_TRUE(copiedSprite);
    EXPECT_EQ(copiedSprite->getTextureRect(), Rect(0, 0, 30, 20));
    EXPECT_TRUE(copiedSprite->isFlipX());
    EXPECT_TRUE(as<NineSliceSprite>(copy->getChildren().at(3)));
    EXPECT_TRUE(as<BitmapLabel>(copy->getChildren().at(4)));
}

TEST_F(UIUtilTest, ChangesWhatLiesBelowANode) {
    auto root = ColorNode::create(), child = ColorNode::create(), grandchild = ColorNode::create();
    auto plain = Node::create();
    root->addChild(child);
    root->addChild(plain);
    plain->addChild(grandchild);
    UIUtil::setOpacityRecursive(root, 128);
    // The opacity is set below the root and not on it. It also passes through `plain`, a bare
    // Node, to the grandchild. The shader further down is set on the root as well.
    EXPECT_EQ(root->getOpacity(), 255);
    EXPECT_EQ(child->getOpacity(), 128);
    EXPECT_EQ(grandchild->getOpacity(), 128);
    auto program = make<ShaderProgram>();
    UIUtil::setShaderWithChildren(root, program);
    EXPECT_EQ(root->getShaderProgram(), program);
    EXPECT_EQ(grandchild->getShaderProgram(), program);

    stage.add(root);
    plain->setPosition(10, 0);
    child->setPosition(1, 2);
    child->runAction(Delay::create(1));
    // Seen from `plain` at (10, 0), the child at (1, 2) lies at (1 - 10, 2 - 0).
    EXPECT_EQ(UIUtil::positionRelative(child, plain), Point(-9, 2));
    UIUtil::changeParent(child, plain, 3, 7);
    EXPECT_EQ(plain->getChildByTag(7), child);
    // Changing the parent also ends the actions of the child, here the delay started above.
    EXPECT_EQ(child->getRunningActionsCount(), 0u);
}

TEST_F(UIUtilTest, TheCameraKeepsTheMovesOfOthers) {
    auto node = Node::create();
    stage.add(node);
    node->camera().setEye({1, 0, 5});
    node->runAction(CameraEyeAction::create(1, true, {10, 0, 0}));
    stage.step(0.5f);
    Vector3 eye = node->camera().getEye();
    // Moves the eye halfway through the action, as another action might. The running one must add
    // its own change to what it finds: x ends at 1 + 10 = 11 and y keeps the 3. If it set
    // positions computed from its start, y would fall back to 0.
    node->camera().setEye(eye + Vector3{0, 3, 0});
    stage.step(0.6f);
    eye = node->camera().getEye();
    EXPECT_NEAR(eye.x, 11, 1e-4);
    EXPECT_NEAR(eye.y, 3, 1e-4);

    auto there = CameraEyeAction::create(1, false, {2, 2, 2});
    // For an absolute movement the start is given by hand; the eye ends at the target and not at a
    // sum.
    there->setStart({0, 0, 0});
    node->runAction(there);
    stage.step(1.1f);
    EXPECT_NEAR(node->camera().getEye().x, 2, 1e-4);
}

TEST_F(UIUtilTest, KnowsTheVisibleArea) {
    // A Stage is 640 by 1136 points unless told otherwise, and all of it is visible.
    EXPECT_EQ(VisibleRect::center(), Point(320, 568));
    EXPECT_EQ(VisibleRect::rightTop(), Point(640, 1136));
    EXPECT_EQ(VisibleRect::left(), Point(0, 568));
}
