/*
 * Decodes skeletons from XML text and checks the resulting armatures, animations and textures.
 * Most tests wrap a few keys into a fixed skeleton with a child and a parent bone, then look at
 * the child's frames. The decoder turns keys into one entry for each frame, so an index here
 * counts frames and not keys. A child's keys are given in the same space as its parent's and come
 * out relative to the parent.
 */
#include "utils/SPSkeletonDecoder.h"

#include <gmock/gmock.h>

#include <numbers>

#include "common/LogCatcher.h"

using namespace sp;
using testing::Each;
using testing::ElementsAre;
using testing::FloatNear;

namespace {

constexpr float kPi = std::numbers::pi_v<float>;

struct Skeleton {
    tinyxml2::XMLDocument document;
    _ArmatureFileInfo info;
    SkeletonDatas datas;
    bool good = false;

    // The result of parsing is not looked at, because the decoder itself has to refuse a document
    // that holds no skeleton.
    explicit Skeleton(const std::string& text) {
        document.Parse(text.data(), text.size());
        good = decodeSkeleton(document, 1, &info, datas);
    }

    /// A skeleton whose bones "parent" and, under it, "child" have these keys.
    static Skeleton withKeys(const std::string& child, const std::string& parent = "",
                             const std::string& version = "2.0") {
        // The child stands before its parent in both lists, so its placement cannot rely on the
        // parent having been read first.
        return Skeleton("<s name='s' frameRate='24' version='" + version +
                        "'><armatures><armature name='a'><b name='child' parent='parent'/><b name='parent'/>"
                        "</armature></armatures><animations><animation name='a'><mov name='m'>"
                        "<b name='child'>" +
                        child + "</b><b name='parent'>" + parent +
                        "</b>"
                        "</mov></animation></animations></s>");
    }
    // This needs at least one decoded animation, so a test of a refused skeleton must not call it.
    // The result is null when the animation has no movement.
    MovementBoneData* bone(const char* name = "child") const {
        auto movement = datas.animations.at<AnimationData>(0)->getMovementByIndex(0);
        return movement ? movement->getMovementBoneData(name) : nullptr;
    }
    const FrameData* frame(size_t index) const { return bone()->getFrameData(index); }
    template <class Field>
    std::vector<float> all(Field field) const {
        // Numbers and flags alike become floats, so one matcher can compare a field over all
        // frames; a flag shows as 0 or 1.
        std::vector<float> values;
        for (size_t i = 0; i < bone()->getFrameCount(); ++i) values.push_back(float(frame(i)->*field));
        return values;
    }
};

}  // namespace

TEST(SkeletonDecoder, ReadsEverySection) {
    Skeleton s(R"(<s name="walker" version="1.5" frameRate="25" exportScale="0.5">
        <armatures>
            <armature name="a"><b name="arm" parent="body"><d name="hand"/><d name="a2" isArmature="1"/></b></armature>
            <armature name="a2"/>
        </armatures>
        <animations>
            <animation name="stranger"><mov name="m"/></animation>
            <animation name="a">
                <mov name="walk" dr="7" lp="0">
                    <b name="arm" sc="2" dl="3"><f x="1"/></b>
                    <b name="arm"><f x="2"/></b>
                    <b name="stranger"><f/></b>
                </mov>
                <mov name="stand"/>
            </animation>
        </animations>
        <TextureAtlas><SubTexture name="hand" width="8" height="9" pX="3" pY="4"/></TextureAtlas>
    </s>)");
    ASSERT_TRUE(s.good);
    EXPECT_EQ(s.info.name, "walker");
    // One second divided by 25 frames.
    EXPECT_DOUBLE_EQ(s.info.animationInterval, 0.04);
    EXPECT_EQ(s.info.exportScale, 0.5f);
    EXPECT_THAT(s.info.armatureNames, ElementsAre("a", "a2"));

    auto arm = s.datas.armatures.at<ArmatureData>(0)->getBoneData("arm");
    // No bone is called "body" here. The name is kept all the same, and the arm's keys are decoded
    // as they stand.
    EXPECT_EQ(arm->parentName, "body");
    ASSERT_EQ(arm->getDisplayCount(), 2u);
    EXPECT_EQ(eng::as<SpriteDisplayData>(arm->getDisplayData(0))->displayName, "hand");
    EXPECT_EQ(eng::as<ArmatureDisplayData>(arm->getDisplayData(1))->displayName, "a2");

    ASSERT_EQ(s.datas.animations.count(), 1u) << "an animation of an unknown armature is skipped";
    auto animation = s.datas.animations.at<AnimationData>(0);
    EXPECT_THAT(animation->getMovNames(), ElementsAre("walk", "stand"));
    // A movement without "lp" loops; only "walk" switches it off.
    EXPECT_TRUE(animation->getMovement("stand")->loop);
    EXPECT_EQ(animation->getMovementByIndex(2), nullptr);
    auto walk = animation->getMovement("walk");
    EXPECT_EQ(walk->duration, 7);
    EXPECT_FALSE(walk->loop);
    EXPECT_EQ(walk->movBoneDataDic->count(), 1u) << "a bone of no armature is skipped";
    EXPECT_EQ(walk->getMovementBoneData("arm")->scale, 2);
    // The file counts the delay from one: 3 there is 2 here.
    EXPECT_EQ(walk->getMovementBoneData("arm")->delay, 2);
    EXPECT_EQ(walk->getMovementBoneData("arm")->getFrameData(0)->x, 1)
        << "the first of two equal bones counts";

    auto texture = s.datas.textures.at<TextureData>(0);
    EXPECT_EQ(texture->name, "hand");
    EXPECT_EQ(texture->width, 8);
    EXPECT_EQ(texture->height, 9);
    EXPECT_EQ(texture->pivotX, 3);
    EXPECT_EQ(texture->pivotY, 4);
}

TEST(SkeletonDecoder, ReadsAKey) {
    auto s = Skeleton::withKeys(
        "<f x='5' y='10' pX='1' pY='2' cX='3' cY='4' kX='90' kY='90' dI='-1' z='6' dr='2x'/>"
        "<f x='five' cX='nan' dI='99999999999'/>");
    auto key = s.frame(0);
    EXPECT_EQ(key->x, 5);
    // The file's y axis points down and the armature's up, so y changes its sign, and so does the
    // second skew below. Pivots keep theirs.
    EXPECT_EQ(key->y, -10);
    EXPECT_EQ(key->pivotX, 1);
    EXPECT_EQ(key->pivotY, 2);
    EXPECT_EQ(key->scaleX, 3);
    EXPECT_EQ(key->scaleY, 4);
    EXPECT_FLOAT_EQ(key->skewX, kPi / 2);
    EXPECT_FLOAT_EQ(key->skewY, -kPi / 2);
    EXPECT_EQ(key->displayIndex, -1);
    EXPECT_EQ(key->zOrder, 6);
    // The length "2x" is read as 2, and the second key, which names none, lasts 1.
    EXPECT_EQ(s.bone()->duration, 3);
    // The first key takes up frames 0 and 1, so the second begins at 2. Text that is no number,
    // "nan" and a number too large for an int all give way to the defaults, which is 1 for a
    // scale.
    auto damaged = s.frame(2);
    EXPECT_EQ(damaged->x, 0);
    EXPECT_EQ(damaged->scaleX, 1);
    EXPECT_EQ(damaged->displayIndex, 0);
    // Pivots in a file of version 1.5 are ignored, unlike those of version 2.0 above.
    EXPECT_EQ(Skeleton::withKeys("<f pX='1'/>", "", "1.5").frame(0)->pivotX, 0);
}

TEST(SkeletonDecoder, ReadsColors) {
    auto s =
        Skeleton::withKeys("<f><colorTransform a='0' aM='100' r='1' rM='100' g='0' gM='50'/></f><f dr='2'/>");
    auto key = s.frame(0);
    EXPECT_TRUE(key->useColor);
    // A percentage counts 2.54 for each point, and the offset is added to it: 100 gives 254, 100
    // with an offset of 1 gives 255, and 50 gives 127.
    EXPECT_EQ(key->a, 254);
    EXPECT_EQ(key->r, 255);
    EXPECT_EQ(key->g, 127);
    EXPECT_EQ(key->b, 254) << "what is missing counts as 100 percent";
    // The second key has no colour, yet its first frame still carries one, at full strength, to
    // undo the colour before it. The frame after that has nothing left to undo.
    EXPECT_THAT(s.all(&FrameData::useColor), ElementsAre(1, 1, 0)) << "the colour returns to the key's own";
    EXPECT_EQ(s.frame(1)->g, 255);
}

TEST(SkeletonDecoder, FillsTheFramesBetweenKeys) {
    auto s = Skeleton::withKeys("<f dr='3' x='0' dI='1'/><f dr='0' x='9' z='2'/><f dr='2' x='20' dI='2'/>");
    // The key of length 0 gets no frame, but the first key still heads for its x: 9 over 3 frames
    // makes 0, 3, 6. The last key has no successor and holds 20.
    EXPECT_THAT(s.all(&FrameData::x), ElementsAre(0, 3, 6, 20, 20)) << "each key heads for its successor";
    // A display cannot be blended, so it stays until the next key that has frames.
    EXPECT_THAT(s.all(&FrameData::displayIndex), ElementsAre(1, 1, 1, 2, 2));
    EXPECT_THAT(s.all(&FrameData::duration), ElementsAre(1, 1, 1, 1, 1));
    EXPECT_EQ(s.bone()->duration, 5);

    auto turn = Skeleton::withKeys("<f dr='2' kX='170' kY='170'/><f kX='-170' kY='-170'/>");
    // From 170 to -170 degrees the short way is 20 degrees across 180, so halfway lies 180. Plain
    // averaging would give 0 and spin the bone the long way round.
    EXPECT_NEAR(turn.frame(1)->skewX, kPi, 1e-5) << "skews turn the short way";
    EXPECT_NEAR(turn.frame(1)->skewY, -kPi, 1e-5);
}

TEST(SkeletonDecoder, PlacesAChildUnderItsParentsKeys) {
    auto s = Skeleton::withKeys("<f dr='4' x='110'/><f dr='5' x='110'/><f x='110'/><f x='110'/>",
                                "<f dr='5' x='100'/><f dr='5' x='200' y='-10' kX='90' kY='90'/>");
    // The child's keys fall on frames 0, 4, 9 and 10. At frame 4 the parent's first key still
    // counts, with its own x and not one on the way to 200: 110 - 100 = 10. Frame 10 lies behind
    // the parent's last frame, where its last key goes on counting.
    EXPECT_THAT(s.all(&FrameData::x), Each(FloatNear(10, 1e-4)));
    // The parent is at (200, 10) here, so the child lies (-90, -10) away from it. Undoing the
    // parent's quarter turn makes that (10, -90).
    EXPECT_NEAR(s.frame(9)->y, -90, 1e-4);
    EXPECT_NEAR(s.frame(9)->skewX, -kPi / 2, 1e-5);
}

TEST(SkeletonDecoder, RefusesWhatIsNoSkeleton) {
    EXPECT_FALSE(Skeleton("").good);
    EXPECT_FALSE(Skeleton("<s name='s' version='2.0'/>").good) << "no frame rate";
    LogCatcher log;
    EXPECT_FALSE(Skeleton("<s frameRate='0'/>").good);
    EXPECT_THAT(log.take(), testing::Contains(testing::StartsWith("SN_ERROR_LOG: skeleton")));
    EXPECT_TRUE(Skeleton("<s frameRate='1'/>").good) << "missing sections are empty";
    // Either length fits into an int, but their sum of 4,000,000,000 does not fit into 32 bits
    // with a sign, and each frame would take an entry of its own. The skeleton is refused as a
    // whole, with no half-filled animation left.
    auto greedy = Skeleton::withKeys("<f dr='2000000000'/><f dr='2000000000'/>");
    EXPECT_FALSE(greedy.good);
    EXPECT_TRUE(greedy.datas.animations.empty());
}
