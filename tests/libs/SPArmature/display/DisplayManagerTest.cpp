/*
 * Checks what a bone puts on the screen, mostly by reading back the colour of one pixel. The
 * fixture's bone has a red picture, a blue one and a second armature at the indexes 0, 1 and 2,
 * and a movement picks one of them or none. Tests change the display through a movement, the bone
 * or the display manager, then look at the stage. The last test turns to batch nodes that several
 * armatures share in a layer.
 */
#include "display/SPDisplayManager.h"

#include <gmock/gmock.h>

#include "../ArmatureFolder.h"
#include "common/LogCatcher.h"
#include "display/SPContainer.h"
#include "utils/SPBatchNodeManager.h"

using testing::Contains;
using testing::HasSubstr;

namespace {

constexpr eng::Color4 kRed{255, 0, 0, 255}, kBlue{0, 0, 255, 255}, kBlack{0, 0, 0, 255};
constexpr auto kDisplays = "<b name='b'><d name='red'/><d name='blue'/><d name='other' isArmature='1'/></b>";
constexpr auto kOther = "<armature name='other'><b name='part'><d name='blue'/></b></armature>";
// A frame without dI shows index 0. The armature stands at x 50, so the 20 in "other" moves its
// display to 70, where the tests look for it.
constexpr auto kMovements =
    "<mov name='red' dr='1'><b name='b'><f/></b></mov><mov name='blue' dr='1'><b name='b'><f "
    "dI='1'/></b></mov>"
    "<mov name='other' dr='9'><b name='b'><f dr='9' dI='2' x='20'/></b></mov><mov name='none' dr='1'/>";

struct DisplayManager : testing::Test {
    ArmatureFolder files;
    eng::Ref<sp::Armature> armature = files.show(kDisplays, kMovements, sp::BATCHNODE_ZORDER, kOther);
    sp::Bone* bone = armature->getBone("b");
    sp::DisplayManager* displays = bone->getDisplayManager();

    eng::Color4 shown(float x = 50) { return files.stage().pixel(x, 50); }
    eng::Color4 play(const char* movement, float x = 50) {
        armature->getAnimation()->play(movement, -1, -1, true);
        return shown(x);
    }
};

}  // namespace

TEST_F(DisplayManager, FollowsTheMovement) {
    EXPECT_EQ(shown(), kBlack);
    EXPECT_EQ(play("red"), kRed);
    EXPECT_EQ(play("blue"), kBlue);
    EXPECT_EQ(play("none"), kBlack) << "a movement without frames for the bone hides it";
    EXPECT_EQ(armature->getBoundingBox(), eng::Rect());
}

TEST_F(DisplayManager, KeepsADisplayThatWasForced) {
    bone->changeDisplayByIndex(1, true);
    EXPECT_EQ(play("red"), kBlue);
    // The index is 1 again, yet red appears: without force the choice goes back to the movement.
    bone->changeDisplayByIndex(1, false);
    EXPECT_EQ(shown(), kRed);
}

TEST_F(DisplayManager, ShowsAnArmature) {
    EXPECT_EQ(play("other", 70), kBlue);
    sp::Armature* child = bone->getChildArmature();
    ASSERT_NE(child, nullptr);
    EXPECT_EQ(child->getBatchNode(), armature->getBatchNode());
    EXPECT_FALSE(child->getAnimation()->getIsComplete());
    armature->setOpacity(128);
    // Blue 255 at opacity 128 over black leaves about 128, so the child has taken on the opacity
    // of the outer armature.
    EXPECT_NEAR(shown(70).b, 128, 2);

    EXPECT_EQ(play("red", 70), kBlack);
    EXPECT_EQ(bone->getChildArmature(), nullptr);
    // child is a plain pointer that is read after the bone has let go of it, so something else,
    // such as the display list, has to keep it alive for its return.
    EXPECT_TRUE(child->getAnimation()->getIsComplete());
    EXPECT_NEAR(play("other", 70).b, 128, 2) << "it comes back";

    bone->replaceDisplayAt(eng::Sprite::createWithSpriteFrameName("red.png"), 2);
    // Going to blue and back shows that the replacement stays in the list and is not just shown
    // once.
    play("blue");
    EXPECT_NEAR(play("other", 70).r, 128, 2) << "a picture can stand in for it";
}

TEST_F(DisplayManager, ShowsAnArmatureInEveryRenderType) {
    // Only one armature is on the stage at a time, so the pixel can come only from the render type
    // on trial.
    armature->removeFromParent();
    for (auto type : {sp::ZORDER, sp::BATCHNODE_ZORDER, sp::BATCHNODE_VERTEXZ}) {
        auto one = files.show(kDisplays, kMovements, type, kOther);
        one->getAnimation()->play("other");
        EXPECT_EQ(shown(70), kBlue) << type;
        one->removeFromParent();
    }
}

TEST_F(DisplayManager, ShowsNodesOfTheGame) {
    auto container = sp::SPContainer::create(armature->getRenderType());
    auto picture = eng::Sprite::createWithSpriteFrameName("blue.png");
    container->addChild(picture);
    bone->replaceDisplayAt(container, 0);
    EXPECT_EQ(play("red"), kBlue);
    bone->setPosition(20, 0);
    EXPECT_EQ(shown(70), kBlue);
    armature->setOpacity(128);
    EXPECT_NEAR(shown(70).b, 128, 2);
    // The bone's display stands at 50 + 20 = 70, so the point 73 lies at 3 in its own space.
    EXPECT_NEAR(displays->convertPointToSpace({73, 50}).x, 3, 1e-3);
}

TEST_F(DisplayManager, ChangesItsList) {
    auto blue = eng::Ref<sp::SpriteDisplayData>::adopt(new sp::SpriteDisplayData);
    blue->displayName = "blue";
    play("red");
    bone->addDisplay(blue, 0);
    EXPECT_EQ(shown(), kBlue) << "the present display changes at once";
    displays->removeDisplay(0);
    EXPECT_EQ(shown(), kBlack);
    EXPECT_EQ(displays->getContentSize(), eng::Size());
    // There were three displays. Adding at index 0 replaced the red one instead of making a
    // fourth, and the removal left two.
    EXPECT_EQ(displays->getDecorativeDisplayList()->count(), 2u);
    displays->insertDisplay(blue, 0);
    EXPECT_EQ(shown(), kBlue);
    EXPECT_EQ(displays->getWidth(), 10);
}

TEST_F(DisplayManager, ShowsShadersAndParticles) {
    files.writeBytes("square.vsh",
                     "attribute vec4 aVertex; uniform mat4 u_matrix;"
                     "void main() { gl_Position = u_matrix * aVertex; }");
    files.writeBytes("square.fsh",
                     "precision mediump float; uniform vec2 resolution; uniform float time;"
                     "void main() { gl_FragColor = vec4(resolution.x / 256.0, time, 0.0, 1.0); }");
    auto shader = eng::Ref<sp::ShaderDisplayData>::adopt(new sp::ShaderDisplayData);
    shader->vertexShader = "square.vsh";
    shader->fragmentShader = "square.fsh";
    play("red");
    bone->addDisplay(shader, 0);
    // This frame has to pass before the look: time is then 0.5, which gives a green of about 128.
    // The red of 128 stands for a resolution of 128, as 128 / 256 is one half. x 95 lies far
    // outside a picture 10 wide, so the shader fills a larger area.
    files.stage().frame(0.5f);
    EXPECT_NEAR(shown(95).r, 128, 1);
    EXPECT_NEAR(shown(95).g, 128, 1);

    files.writeBytes("sparks.plist",
                     "<plist><dict><key>maxParticles</key><integer>5</integer></dict></plist>");
    auto particles = eng::Ref<sp::ParticleDisplayData>::adopt(new sp::ParticleDisplayData);
    particles->plist = "sparks.plist";
    bone->addDisplay(particles, 0);
    bone->setPosition(7, 0);
    files.stage().frame();
    EXPECT_EQ(displays->getDisplayRenderNode()->getPositionX(), 7);
}

TEST_F(DisplayManager, RefusesAnIndexOutOfRange) {
    play("red");
    LogCatcher log;
    // The list has the indexes 0 to 2. The log is checked for the first call only; the other two
    // just have to leave the red picture as it is.
    for (int index : {-2, 3}) {
        bone->changeDisplayByIndex(index, true);
        EXPECT_THAT(log.take(), Contains(HasSubstr("the _index value is out of range")));
        bone->replaceDisplayAt(eng::Node::create(), index);
        displays->removeDisplay(index);
    }
    EXPECT_EQ(shown(), kRed);
    EXPECT_FALSE(displays->getForceChangeDisplay());
}

TEST_F(DisplayManager, ShowsNothingForAPictureThatIsMissing) {
    LogCatcher log;
    auto other = files.show("<b name='b'><d name='ghost'/></b>", kMovements);
    // The frame's name is that of the display with ".png" added. The complaint comes while the
    // armature is built, before a movement plays.
    EXPECT_THAT(log.take(), Contains(HasSubstr("Invalid spriteFrameName: ghost.png")));
    other->getAnimation()->play("red");
    EXPECT_EQ(shown(), kBlack);
}

TEST_F(DisplayManager, StaysHiddenAndComesBackWhole) {
    play("red");
    armature->setVisible(false);
    EXPECT_EQ(play("blue"), kBlack);
    armature->setVisible(true);
    EXPECT_EQ(shown(), kBlue);
    // Red was the display when the armature was hidden and blue took its place meanwhile, so red
    // must become visible again on its return.
    EXPECT_EQ(play("red"), kRed) << "also the display that was there when it was hidden";
}

TEST_F(DisplayManager, SharesABatchNodeInALayer) {
    auto manager = sp::BatchNodeManager::sharedBatchNodeManager();
    auto layer = eng::Node::create();
    files.stage().add(layer);
    EXPECT_TRUE(manager->initWithLayer(layer, "layer"));
    EXPECT_FALSE(manager->initWithLayer(layer, "layer"));

    auto make = [&] {
        // Both armatures use the same skeleton name and so get the same batch node. That node
        // hangs in the layer, although the armatures themselves are added to the stage.
        auto one = sp::Armature::create(armature->getSkeletonName(), "a", sp::BATCHNODE_VERTEXZ);
        files.stage().add(one);
        one->getAnimation()->play("red");
        return one;
    };
    auto one = make(), two = make();
    EXPECT_EQ(one->getBatchNode(), two->getBatchNode());
    EXPECT_EQ(one->getBatchNode()->getParent(), layer);
    EXPECT_EQ(eng::as<sp::BatchNode>(one->getBatchNode())->getRenderType(), sp::BATCHNODE_VERTEXZ);
    one->setPosition(20, 50);
    two->setPosition(80, 50);
    EXPECT_EQ(shown(20), kRed);
    EXPECT_EQ(shown(80), kRed);
    one->getBone("b")->_setActualZorder(250);
    // An order of 250 gives a depth of 0.025, which is one ten-thousandth for each step.
    EXPECT_FLOAT_EQ(one->getBone("b")->getDisplayManager()->getDisplayRenderNode()->getVertexZ(), 0.025f);

    manager->removeBatchNodes("layer");
    EXPECT_EQ(manager->getBatchNode("s1"), nullptr);
    LogCatcher log;
    // The layer's entry went together with its batch nodes, so both calls find nothing and say so
    // in the log.
    manager->setCurrentLayer("layer");
    manager->removeBatchNodes("layer");
    auto lines = log.take();
    EXPECT_THAT(lines, Contains(HasSubstr("m_pLayer should not be null!")));
    EXPECT_THAT(lines, Contains(HasSubstr("_batchNodeDic should not be null!")));
}
