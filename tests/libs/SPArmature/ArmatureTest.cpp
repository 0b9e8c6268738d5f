/*
 * Plays small skeletons and checks where their bones stand, what is drawn and in which order. The
 * tests describe bones and movements in short XML, let files.show() put armature "a" at (50, 50)
 * on the stage, pass time with frames and then read transforms or pixels. Movements run at 10
 * frames a second, so 0.1 is one frame. Several tests misuse the interface on purpose, and there
 * it is enough that everything survives the next frames.
 */
#include "SPArmature.h"

#include <gmock/gmock.h>

#include "ArmatureFolder.h"
#include "common/LogCatcher.h"

using testing::Contains;
using testing::HasSubstr;

namespace {

struct Armature : testing::Test {
    ArmatureFolder files;

    // Gives the place within the armature, without the armature's own position: a bone at its
    // origin gives (0, 0), though it is drawn at (50, 50).
    eng::Point placeOf(const sp::Bone* bone, eng::Point point = {}) {
        return bone->getTransform().apply(point);
    }
    eng::Color4 pixel(float x, float y) { return files.stage().pixel(x, y); }
};

constexpr eng::Color4 kRed{255, 0, 0, 255}, kBlue{0, 0, 255, 255}, kBlack{0, 0, 0, 255};
// One movement of a single frame, for tests in which the bone "b" only has to stand there.
constexpr auto kStand = "<mov name='m' dr='1'><b name='b'><f/></b></mov>";

void expectNear(eng::Point a, eng::Point b) {
    EXPECT_NEAR(a.x, b.x, 1e-4);
    EXPECT_NEAR(a.y, b.y, 1e-4);
}

}  // namespace

TEST_F(Armature, StandsReadyBeforeItPlays) {
    // The hand is listed before its parent, so the loader has to sort the bones.
    auto armature = files.show("<b name='hand' parent='arm'/><b name='arm'><d name='red'/></b>",
                               "<mov name='m'><b name='arm'><f x='7'/></b></mov>");
    EXPECT_EQ(armature->getBoneList()->at<sp::Bone>(0)->getName(), "arm") << "parents come first";
    EXPECT_EQ(armature->getBone("hand")->getParentBone(), armature->getBone("arm"));
    // Before playing, no picture is chosen yet, although the tween already holds the place from
    // the first frame. That is why the pixel below is black until playByIndex().
    EXPECT_EQ(armature->getBone("arm")->getDisplayManager()->getCurrentDisplayIndex(), -1);
    EXPECT_EQ(armature->getBone("arm")->getTween()->getPositionX(), 7);
    EXPECT_EQ(pixel(57, 50), kBlack);
    armature->getAnimation()->playByIndex(0);
    EXPECT_EQ(pixel(57, 50), kRed);
    // The picture of 10 x 10 stands by its centre at (7, 0), so its corner is at (7 - 5, 0 - 5) =
    // (2, -5).
    EXPECT_EQ(armature->getBoundingBox(), eng::Rect(2, -5, 10, 10));
}

TEST_F(Armature, StandsStillWithoutAnAnimation) {
    auto armature = files.show("<b name='arm'/>", "<mov name='m'><b name='arm'><f x='7'/></b></mov>");
    armature->setAnimation(nullptr);
    files.stage().frame();
    expectNear(placeOf(armature->getBone("arm")), {7, 0});
}

TEST_F(Armature, IsNotMadeWithoutItsFile) {
    LogCatcher log;
    EXPECT_EQ(sp::Armature::create("none", "a"), nullptr);
    EXPECT_THAT(log.take(), Contains(HasSubstr("AnimationData not exist! ")));
    // An empty name asks for an armature without data, so the missing file is no obstacle.
    auto empty = sp::Armature::create("none", "");
    ASSERT_NE(empty, nullptr) << "without a name it has no bones";
    EXPECT_EQ(empty->getBoundingBox(), eng::Rect());
    files.stage().add(empty);
    files.stage().frame();
}

TEST_F(Armature, BonesPassOnPlaceAndTurnButNotScale) {
    auto armature =
        files.show("<b name='arm'/><b name='hand' parent='arm'/>",
                   "<mov name='m'><b name='arm'><f x='10'/></b><b name='hand'><f x='15'/></b></mov>");
    auto arm = armature->getBone("arm"), hand = armature->getBone("hand");
    files.stage().frame();
    expectNear(placeOf(hand), {15, 0});
    // A bone's own scale is added to that of its frame, so 1 + 1 makes the arm twice as large.
    arm->setScale(1);
    arm->setRotation(90);
    files.stage().frame();
    // A turn by 90 goes clockwise, so the arm's point (1, 0) lands 2 below (10, 0). The hand
    // stands 15 - 10 = 5 from the arm, which puts it at (10, -5), and its own point one further at
    // -6. With an inherited scale these distances would have doubled.
    expectNear(placeOf(arm, {1, 0}), {10, -2});
    expectNear(placeOf(hand, {1, 0}), {10, -6});
    // The shift is added to the hand's place by the arm, (5, 0) + (0, 3) = (5, 3). The arm's turn
    // makes that (3, -5), and from (10, 0) it leads to (13, -5).
    hand->setPosition(0, 3);
    armature->setPosition(0, 0);
    armature->setScale(0);
    files.stage().frame();
    // Bones stand in the armature's own space.
    expectNear(placeOf(hand), {13, -5});
}

TEST_F(Armature, PlaysEachFrameOfItsData) {
    // Keys head for the next one, and stand in the armature's space.
    auto armature = files.show(
        "<b name='arm'><d name='red'/></b><b name='hand' parent='arm'/>"
        "<b name='ring' parent='arm'><d name='ring' isArmature='1'/></b>",
        "<mov name='m' dr='8' lp='1'>"
        "<b name='arm'><f dr='2'/><f dr='3' x='10'><colorTransform aM='40'/></f><f x='40'/></b>"
        "<b name='hand'><f dr='4' x='5'/><f x='20'/><f x='50'/><f dr='2' x='60'/></b>"
        "<b name='ring'><f dr='8'/></b></mov></animation><animation name='ring'><mov name='m' dr='4' lp='1'>"
        "<b name='part'><f dr='2' x='1'/><f x='1'/><f x='4'/></b></mov>",
        sp::BATCHNODE_ZORDER, "<armature name='ring'><b name='part'><d name='blue'/></b></armature>");
    // One row for each frame of the loop. The hand's keys are first made relative to the arm's key
    // of that time: 5 - 0 = 5 at frame 0 and 20 - 10 = 10 at frame 4. Frame 1 therefore has 5 +
    // 1.25 = 6.25 beside the arm at 5, which gives 11.25. The opacity falls to 40 percent, 102 of
    // 255, at frame 2 and rises again until frame 5.
    const struct {
        float arm, hand;
        int opacity;
    } frames[] = {{0, 5, 255},   {5, 11.25f, 178}, {10, 17.5f, 102}, {20, 28.75f, 153},
                  {30, 40, 204}, {40, 50, 255},    {40, 60, 255},    {40, 60, 255}};
    // The armature inside the ring bone has a loop of 4 frames and runs through it twice during
    // the 8 of the outer one. Its values are added to the arm's place.
    const float ring[] = {1, 1, 1, 4};

    armature->getAnimation()->play("m");
    // Half a frame puts the clock in the middle of frame 0. Steps of whole frames then never end
    // on a border, where rounding would decide which frame is shown.
    files.stage().frame(0.05f);
    int shown = 0;
    // Single steps come first, then leaps over several keys and over more than the whole loop. A
    // leap must end in the same state as the single steps would.
    for (int step : {0, 1, 1, 1, 1, 1, 1, 1, 1, 1, 2, 3, 1, 4, 5, 1, 6, 7, 3, 2, 11}) {
        if (step > 0) files.stage().frame(float(step) * 0.1f);
        shown += step;
        SCOPED_TRACE(shown);
        auto& [arm, hand, opacity] = frames[shown % 8];
        const sp::Bone* bone = armature->getBone("arm");
        EXPECT_NEAR(placeOf(bone).x, arm, 1e-3);
        EXPECT_NEAR(placeOf(armature->getBone("hand")).x, hand, 1e-3);
        EXPECT_NEAR(bone->getDisplayManager()->getDisplayRenderNode()->getColored()->getOpacity(), opacity,
                    1);
        const sp::Armature* child = armature->getBone("ring")->getChildArmature();
        ASSERT_TRUE(child);
        EXPECT_NEAR(placeOf(child->getBone("part")).x, arm + ring[shown % 4], 1e-3);
    }
}

TEST_F(Armature, DrawsBonesByTheirZOrder) {
    for (auto type : {sp::ZORDER, sp::BATCHNODE_ZORDER, sp::BATCHNODE_VERTEXZ}) {
        // Bone 1 rises from z 1 to z 3 in the second frame, past bone 2 at z 2, so the colour on
        // top changes from blue to red.
        auto armature = files.show("<b name='1'><d name='red'/></b><b name='2'><d name='blue'/></b>",
                                   "<mov name='m' dr='2' lp='0'><b name='1'><f z='1'/><f z='3'/></b>"
                                   "<b name='2'><f dr='2' z='2'/></b></mov>",
                                   type);
        armature->getAnimation()->play("m");
        EXPECT_EQ(pixel(50, 50), kBlue) << type;
        files.stage().step(0.15f);
        EXPECT_EQ(pixel(50, 50), kRed) << type;
        armature->getBone("1")->setZOrder(0);
        armature->removeFromParent();
    }
    // With this type nothing is drawn, though the armature plays.
    auto unseen = files.show("<b name='b'><d name='red'/></b>", kStand, sp::RENDER_MAX);
    unseen->getAnimation()->play("m");
    EXPECT_EQ(pixel(50, 50), kBlack);
}

TEST_F(Armature, NumbersItsBonesWithinItsZOrder) {
    std::vector<eng::Ref<sp::Armature>> others;
    eng::Ref<sp::Armature> armature;
    // The number in the armature's own thousand shows in its place at z order 0.
    auto sortId = [&] {
        armature->setZOrder(0);
        return armature->getRootBone()->getActualZorder() / 50;
    };
    armature = files.show("<b name='1'/><b name='2'/>", "");
    int id = sortId();
    armature->setZOrder(2);
    // The order is (z * 1000 + number) * 50 plus the bone's index. With number 7 and z 2, the root
    // has 2007 * 50 = 100350 and bone "2" has 100351. Below zero the number is subtracted, so z -1
    // gives -1007 * 50.
    EXPECT_EQ(armature->getRootBone()->getActualZorder(), (2000 + id) * 50);
    EXPECT_EQ(armature->getBone("2")->getActualZorder(), (2000 + id) * 50 + 1);
    armature->setZOrder(-1);
    EXPECT_EQ(armature->getBone("1")->getActualZorder(), (-1000 - id) * 50);

    LogCatcher quiet;
    // The pool of its own ends with the call, so only the returned Ref keeps the armature alive.
    // Dropping it from the list then frees its number at once.
    auto make = [] {
        eng::ReleasePool pool;
        return eng::Ref<sp::Armature>(sp::Armature::create("", ""));
    };
    // Numbers have to stay below 1000, or they would run into the next z order. After this loop
    // they are used up, and a further armature makes do with 0.
    for (int i = 0; i < 1000; ++i) others.push_back(make());
    armature = make();
    EXPECT_EQ(sortId(), 0) << "no number is left";
    others.erase(others.begin() + 500);
    armature = make();
    EXPECT_NE(sortId(), 0) << "a number that is free again";
}

TEST_F(Armature, CombinesColors) {
    auto armature =
        files.show("<b name='b'><d name='red'/></b>",
                   "<mov name='m' dr='2' lp='0'><b name='b'><f><colorTransform aM='50'/></f><f/></b></mov>");
    armature->getAnimation()->play("m");
    files.stage().frame(0.05f);
    // An opacity of 50 percent over the black stage leaves half of the red, about 127.
    EXPECT_NEAR(pixel(50, 50).r, 127, 2);
    files.stage().frame(0.1f);
    EXPECT_EQ(pixel(50, 50), kRed) << "the colour goes with the frame";
    armature->setOpacity(128);
    armature->setColor({128, 255, 255});
    // Opacity and colour each halve the red: 255 / 2 / 2 is about 64. The first frame's 50 percent
    // then halves it once more to 32, without changing the opacity set on the armature.
    EXPECT_NEAR(pixel(50, 50).r, 64, 2);
    armature->getAnimation()->play("m", -1, -1, true);
    files.stage().frame(0.05f);
    EXPECT_NEAR(pixel(50, 50).r, 32, 2);
    EXPECT_EQ(armature->getOpacity(), 128);
}

TEST_F(Armature, ShowsChangesBetweenTwoFramesAtOnce) {
    auto armature = files.show("<b name='b'><d name='red'/><d name='blue'/></b>",
                               "<mov name='m' dr='50'><b name='b'><f dr='50'/></b></mov>");
    armature->getAnimation()->play("m");
    auto bone = armature->getBone("b");
    auto displays = bone->getDisplayManager();
    // Three frames without any time let earlier changes settle. What the fourth one shows can then
    // come only from the change itself, not from the animation moving on.
    auto stepAfter = [&](auto change) {
        for (int i = 0; i < 3; ++i) files.stage().frame(0);
        change();
        files.stage().frame(0);
    };
    stepAfter([&] { bone->setPosition(3, 0); });
    expectNear(placeOf(bone), {3, 0});
    // Bones are reckoned against the batch node: when it moves by 1, the bone's place goes from 3
    // to 2.
    stepAfter([&] { armature->getBatchNode()->setPosition(1, 0); });
    expectNear(placeOf(bone), {2, 0});
    stepAfter([&] { bone->setOpacity(100); });
    EXPECT_EQ(displays->getDisplayRenderNode()->getColored()->getOpacity(), 100);
    stepAfter([&] { bone->setZOrder(7); });
    EXPECT_EQ(bone->getZOrder(), 0) << "the movement has its say";
    // The true holds the second picture against the movement's frames. Without that hold the
    // movement takes over again and returns to picture 0.
    stepAfter([&] { bone->changeDisplayByIndex(1, true); });
    EXPECT_EQ(displays->getCurrentDisplayIndex(), 1);
    stepAfter([&] { displays->setForceChangeDisplay(false); });
    EXPECT_EQ(displays->getCurrentDisplayIndex(), 0);
}

TEST_F(Armature, AppearsInItsSizeBeforeExport) {
    auto armature = files.show("<b name='b'><d name='red'/></b>", kStand);
    // The pictures were exported at half size. Restoring divides the scale by this, 2 / 0.5 = 4;
    // otherwise the 2 stays as it is.
    armature->getFileInfo()->exportScale = 0.5f;
    for (bool restore : {true, false}) {
        auto scaled = sp::Armature::create(armature->getSkeletonName(), "a", sp::ZORDER, restore);
        scaled->setScale(2);
        EXPECT_EQ(scaled->nodeToParentTransform().a, restore ? 4 : 2);
    }
}

TEST_F(Armature, SurvivesBonesAndDisplaysThatGoInCircles) {
    LogCatcher log;
    auto armature = files.show(
        "<b name='1' parent='2'/><b name='2' parent='1'/><b name='3' parent='none'/>"
        "<b name='b'><d name='a' isArmature='1'/><d name='other' isArmature='1'/></b>",
        kStand, sp::BATCHNODE_ZORDER,
        "<armature name='other'><b name='part'><d name='a' isArmature='1'/></b></armature>");
    ASSERT_NE(armature, nullptr);
    // The circle of 1 and 2 is cut at bone 1, which goes to the root and keeps 2 below it. A
    // parent that does not exist leads to the root as well.
    EXPECT_EQ(armature->getBone("1")->getParentBone(), armature->getRootBone());
    EXPECT_EQ(armature->getBone("2")->getParentBone(), armature->getBone("1"));
    EXPECT_EQ(armature->getBone("3")->getParentBone(), armature->getRootBone());
    armature->getAnimation()->play("m");
    files.stage().frame();
    // Armature "a" would contain itself, directly and by way of "other", so the bone must end up
    // without a child.
    EXPECT_EQ(armature->getBone("b")->getChildArmature(), nullptr);
}

TEST_F(Armature, SurvivesWhatCallersDoToItsBones) {
    auto armature = files.show("<b name='arm'><d name='red'/></b><b name='hand' parent='arm'/>", kStand);
    auto arm = armature->getBone("arm"), hand = armature->getBone("hand");
    armature->getBoneList()->add(eng::Node::create());
    armature->getBoneList()->clear();
    arm->getChildren()->clear();
    // The hand is already the arm's child, so this asks for a circle.
    hand->addChildBone(arm);
    {
        // The pool releases the new parent as soon as it is set, and the arm must not go on
        // pointing to it: getParentBone() gives null below.
        eng::ReleasePool pool;
        arm->setParentBone(sp::Bone::create("gone"));
    }
    hand->addChildBone(arm);
    armature->setZOrder(1);
    files.stage().frame();
    EXPECT_EQ(armature->getBoneList()->count(), 2u);
    EXPECT_EQ(arm->getParentBone(), nullptr);

    // The Ref keeps the display manager beyond its armature, which goes after the removal. Calls
    // to it must then do nothing, and its width must be 0.
    eng::Ref<sp::DisplayManager> displays = arm->getDisplayManager();
    armature->removeFromParent();
    files.stage().frame();
    files.stage().frame();
    displays->changeDisplayByIndex(0, true);
    EXPECT_EQ(displays->getWidth(), 0);
}

TEST_F(Armature, SurvivesDisplaysThatMultiply) {
    LogCatcher log;
    std::string armatures, animations;
    // Each armature holds ten of the next, so the number grows tenfold with each level: 1, 10,
    // 100, 1000 and on. Creation has to stop by count, since no armature here contains itself.
    for (int i = 0; i < 10; ++i) {
        std::string name = "'" + std::to_string(i) + "'", next = "'" + std::to_string(i + 1) + "'";
        armatures += "<armature name=" + name + "><b name='b'>";
        for (int k = 0; k < 10; ++k) armatures += "<d name=" + next + " isArmature='1'/>";
        armatures += "</b></armature>";
        animations += "<animation name=" + name + "/>";
    }
    std::string skeleton = "<s frameRate='1'><armatures>" + armatures + "</armatures><animations>" +
                           animations + "</animations></s>";
    // This skeleton is handed over as text in memory, without a file in the folder.
    files.manager()->addArmatureFileInfo("s", skeleton.data(), skeleton.size());
    auto armature = sp::Armature::create("s", "0");
    ASSERT_NE(armature, nullptr);
    EXPECT_EQ(armature->countArmatures(), 1000u) << "and not ten thousand millions";
}
