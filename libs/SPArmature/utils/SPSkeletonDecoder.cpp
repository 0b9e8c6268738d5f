/*
 * Decodes a skeleton document section by section: file-wide values first, then armatures,
 * animations and textures. Armatures come before animations because the bones of a movement look
 * up their parents there. The keys of a movement are first read in the armature's space; a second
 * walk then expresses them in the space of the parent bone's key at the same frame. A frame budget
 * and a flag for excess run through the whole document, and going over either limit leaves
 * armatures and animations empty.
 */
#include "utils/SPSkeletonDecoder.h"

#include <algorithm>
#include <cmath>
#include <string_view>
#include <unordered_map>

#include "core/Log.h"
#include "core/Text.h"
#include "utils/SPTransformHelp.h"

namespace sp {

using eng::Ref;
using tinyxml2::XMLAttribute;
using tinyxml2::XMLElement;

namespace {

constexpr float kRadians = 0.017453292f;
// Twelve hours of one bone at 24 frames a second: more is damage, and would eat up all memory.
constexpr int64_t kMostFrames = 1 << 20;
// Bones may hang one under the other, and are stepped that deep.
constexpr size_t kMostBones = 1000;
// Sums and products of such numbers still fit a float.
constexpr double kWidest = 1e9;

// A missing attribute reads as empty. The view points into the document, which must outlive it.
std::string_view text(const XMLElement* element, const char* name) {
    const char* value = element->Attribute(name);
    return value ? value : "";
}

/// The text is short and its end has just been written, which would stall the library's wide search for it.
std::string_view numberText(const XMLAttribute* attribute) {
    const char *start = attribute->Value(), *end = start;
    while (*end) ++end;
    return {start, end};
}

// An attribute that holds no fitting number counts as missing: the value stays.
void read(const XMLAttribute* attribute, int32_t& value) {
    // A number outside 32 bits changes in the conversion and so fails the comparison: 3000000000
    // leaves the value as it was.
    auto number = eng::findInteger(numberText(attribute));
    if (number && *number == int32_t(*number)) value = int32_t(*number);
}

void read(const XMLAttribute* attribute, double& value) {
    if (auto number = eng::findDecimal(numberText(attribute))) value = *number;
}

void read(const XMLAttribute* attribute, float& value, float factor = 1) {
    auto number = eng::findDecimal(numberText(attribute));
    if (number && std::abs(*number) < kWidest) value = float(*number) * factor;
}

template <class T>
void read(const XMLElement* element, const char* name, T& value) {
    if (auto attribute = element->FindAttribute(name)) read(attribute, value);
}

const XMLElement* first(const XMLElement* root, const char* section, const char* name) {
    const XMLElement* found = root ? root->FirstChildElement(section) : nullptr;
    return found ? found->FirstChildElement(name) : nullptr;
}

/// Keys have attributes of up to three letters, which make a number to switch on.
constexpr uint32_t letters(const char* name) {
    uint32_t number = 0;
    for (int i = 0; name[i]; ++i) {
        // Longer names become 0, which no case label equals, so decodeFrame passes over them.
        if (i == 3) return 0;
        // Each letter fills one byte: "pX" gives 0x70 << 8 | 0x58 = 0x7058.
        number = number << 8 | uint8_t(name[i]);
    }
    return number;
}

/// A channel from its multiplier, in percent, and its offset.
int16_t channel(const XMLElement* transform, const char* offsetName, const char* multiplierName) {
    // Percent become a scale of 255 and the fraction is cut off: a multiplier of 50 with an offset
    // of 10 gives about 137.5, stored as 137. The bounds keep 16383 - (-16383) = 32766 below the
    // int16 limit of 32767.
    int32_t offset = 0, multiplier = 100;
    read(transform, offsetName, offset);
    read(transform, multiplierName, multiplier);
    // The difference of two such numbers still fits.
    return int16_t(std::clamp(multiplier * 2.55 + offset, -16383.0, 16383.0));
}

/// One key of a bone as the file has it, in the armature's space.
struct Key {
    FrameData frame;
    int32_t length = -1;  ///< -1 when the file gives none
    // Kept from before the frame is converted, because that rewrites the skew it came from.
    Turn turn;
    /// Position and rotation, in which the keys of child bones are expressed.
    eng::AffineTransform place;
};
using Keys = std::vector<Key>;

/// The keys of the parent bone, walked alongside those of the child.
class ParentKeys {
public:
    // An empty list counts as no parent keys, so at() may index without a further test.
    explicit ParentKeys(const Keys* keys) : m_keys(keys && !keys->empty() ? keys : nullptr) {
        if (m_keys) enter();
    }

    /// The key that covers the frame, or the last one; null when there are none. Frames rise from call to
    /// call.
    const Key* at(int64_t frame) {
        if (!m_keys) return nullptr;
        // The end is exclusive: with lengths 5 and 3, frame 4 gets the first key and frame 5 the
        // second. The loop also steps over keys of length 0, and past the end it stays on the last
        // key.
        while (frame >= m_end && m_index + 1 < m_keys->size()) {
            ++m_index;
            enter();
        }
        return &(*m_keys)[m_index];
    }

private:
    void enter() {
        // A key without a length lasts as long as the one before it.
        if (int32_t length = (*m_keys)[m_index].length; length >= 0) m_length = length;
        // Lengths of 5, none and 3 give the ends 5, 10 and 13.
        m_end += m_length;
    }

    const Keys* m_keys;
    size_t m_index = 0;
    int32_t m_length = 0;
    int64_t m_end = 0;
};

/// Each document gets a decoder of its own, so that two threads may decode at once.
class SkeletonDecoder {
public:
    // The scale multiplies the x and y of the keys. Only the exact version text "2.0" turns on
    // pivots per frame, and it also changes the pivot names in the texture atlas.
    SkeletonDecoder(const XMLElement* root, float positionReadScale)
        : m_root(root), m_scale(positionReadScale), m_hasFramePivots(text(root, "version") == "2.0") {}

    bool decodeInfo(_ArmatureFileInfo* info);
    bool decode(SkeletonDatas& datas);

private:
    using Element = const XMLElement*;

    void decodeArmature(Element element, ArmatureData* armature);
    void decodeBone(Element element, BoneData* bone);
    Ref<DisplayData> decodeBoneDisplay(Element element);
    void decodeAnimation(Element element, ArmatureData* armature, AnimationData* animation);
    void decodeMovement(Element element, ArmatureData* armature, MovementData* movement);
    void decodeMovementBone(Element element, Keys& keys, const Keys* parent, MovementBoneData* bone);
    Keys decodeKeys(Element element);
    void decodeFrame(Element element, Key& key);
    void decodeTexture(Element element, TextureData* texture);

    Element m_root;
    float m_scale;
    bool m_hasFramePivots;
    int64_t m_framesLeft = kMostFrames;
    bool m_excessive = false;
};

bool SkeletonDecoder::decodeInfo(_ArmatureFileInfo* info) {
    if (info->name.empty()) info->name = text(m_root, "name");

    // Zero fails the test below, so a missing or unreadable rate is refused like a negative one.
    double frameRate = 0;
    read(m_root, "frameRate", frameRate);
    if (frameRate <= 0) {
        eng::logError("SN_ERROR_LOG: skeleton %s has no frame rate", info->name.c_str());
        return false;
    }
    info->animationInterval = 1 / frameRate;
    float exportScale = 0;
    read(m_root, "exportScale", exportScale);
    if (exportScale > 0) info->exportScale = exportScale;

    info->armatureNames.clear();
    for (Element armature = first(m_root, "armatures", "armature"); armature;
         armature = armature->NextSiblingElement("armature"))
        info->armatureNames.emplace_back(text(armature, "name"));
    return true;
}

bool SkeletonDecoder::decode(SkeletonDatas& datas) {
    std::unordered_map<std::string_view, ArmatureData*> known;
    for (Element element = first(m_root, "armatures", "armature"); element;
         element = element->NextSiblingElement("armature")) {
        auto armature = Ref<ArmatureData>::adopt(new ArmatureData);
        decodeArmature(element, armature);
        datas.armatures.add(armature);
        // Of armatures with the same name, the last one is matched with the animations.
        known[armature->name] = armature;
    }
    for (Element element = first(m_root, "animations", "animation"); element;
         element = element->NextSiblingElement("animation")) {
        auto armature = known.find(text(element, "name"));
        if (armature == known.end()) continue;
        auto animation = Ref<AnimationData>::adopt(new AnimationData);
        decodeAnimation(element, armature->second, animation);
        datas.animations.add(animation);
    }
    if (m_excessive) {
        eng::logError("SN_ERROR_LOG: skeleton %s has too many bones or frames",
                      std::string(text(m_root, "name")).c_str());
        datas.armatures.clear();
        datas.animations.clear();
        return false;
    }
    for (Element element = first(m_root, "TextureAtlas", "SubTexture"); element;
         element = element->NextSiblingElement("SubTexture")) {
        auto texture = Ref<TextureData>::adopt(new TextureData);
        decodeTexture(element, texture);
        datas.textures.add(texture);
    }
    return true;
}

void SkeletonDecoder::decodeArmature(Element element, ArmatureData* armature) {
    armature->name = text(element, "name");
    for (Element child = element->FirstChildElement("b"); child; child = child->NextSiblingElement("b")) {
        auto bone = Ref<BoneData>::adopt(new BoneData);
        decodeBone(child, bone);
        armature->addBoneData(bone);
    }
    // Exactly 1000 bones pass. No chain of parents can be longer than the number of bones, so the
    // count also bounds the depth.
    if (armature->getBoneCount() > kMostBones) m_excessive = true;
}

void SkeletonDecoder::decodeBone(Element element, BoneData* bone) {
    bone->name = text(element, "name");
    eng::check(!bone->name.empty(), "a bone has no name");
    bone->parentName = text(element, "parent");
    for (Element child = element->FirstChildElement("d"); child; child = child->NextSiblingElement("d"))
        bone->addDisplayData(decodeBoneDisplay(child));
}

Ref<DisplayData> SkeletonDecoder::decodeBoneDisplay(Element element) {
    int32_t isArmature = 0;
    read(element, "isArmature", isArmature);
    auto named = [&](auto display) -> Ref<DisplayData> {
        display->displayName = text(element, "name");
        return display;
    };
    if (isArmature) return named(Ref<ArmatureDisplayData>::adopt(new ArmatureDisplayData));
    return named(Ref<SpriteDisplayData>::adopt(new SpriteDisplayData));
}

void SkeletonDecoder::decodeAnimation(Element element, ArmatureData* armature, AnimationData* animation) {
    animation->name = text(element, "name");
    for (Element child = element->FirstChildElement("mov"); child; child = child->NextSiblingElement("mov")) {
        auto movement = Ref<MovementData>::adopt(new MovementData);
        decodeMovement(child, armature, movement);
        animation->addMovement(movement);
    }
}

void SkeletonDecoder::decodeMovement(Element element, ArmatureData* armature, MovementData* movement) {
    movement->name = text(element, "name");
    read(element, "dr", movement->duration);
    // Read as a number because any value but 0 means looping; without "lp" the movement's own
    // default survives.
    int32_t loop = movement->loop;
    read(element, "lp", loop);
    movement->loop = loop != 0;

    // The first element of a name counts.
    std::unordered_map<std::string_view, std::pair<Element, Keys>> bones;
    // All keys are read before any are converted, since a child may stand in the file before its
    // parent.
    for (Element child = element->FirstChildElement("b"); child; child = child->NextSiblingElement("b")) {
        auto [bone, isNew] = bones.try_emplace(text(child, "name"));
        // A repeated name is not decoded, so it takes nothing from the frame budget.
        if (isNew) bone->second = {child, decodeKeys(child)};
    }
    for (Element child = element->FirstChildElement("b"); child && !m_excessive;
         child = child->NextSiblingElement("b")) {
        auto& [first, keys] = bones[text(child, "name")];
        // A later element of the same name yields no bone here and is skipped, as is a bone the
        // armature does not have.
        BoneData* bone = first == child ? armature->getBoneData(text(child, "name")) : nullptr;
        if (!bone) continue;
        // A bone with no parent, or whose parent has no element in this movement, keeps its frames
        // in the armature's space.
        auto parent = bone->parentName.empty() ? bones.end() : bones.find(bone->parentName);
        auto frames = Ref<MovementBoneData>::adopt(new MovementBoneData);
        decodeMovementBone(child, keys, parent == bones.end() ? nullptr : &parent->second.second, frames);
        movement->addMovementBoneData(nullptr, frames);
    }
}

void SkeletonDecoder::decodeMovementBone(Element element, Keys& keys, const Keys* parent,
                                         MovementBoneData* bone) {
    bone->name = text(element, "name");
    read(element, "sc", bone->scale);
    read(element, "dl", bone->delay);
    // A positive delay moves down by one whole unit: 0.25 becomes -0.75, while 0 stays 0.
    if (bone->delay > 0) bone->delay -= 1;

    int64_t start = 0;
    ParentKeys parentKeys(parent);
    bone->frameDatas.reserve(keys.size());
    for (Key& key : keys) {
        // Only the frame changes here. A bone's length and place stay as decodeFrame left them, so
        // its children get the same result whether they are converted before or after it.
        FrameData& frame = key.frame;
        frame.x *= m_scale;
        frame.y *= m_scale;
        // A key that starts at frame 7 under parent keys of 5 frames each uses the second of them.
        // That one place holds for the whole child key, even when the parent changes within it.
        if (auto parentKey = parentKeys.at(start))
            TransformHelp::transformFromParent(&frame, key.turn, parentKey->place);
        // Added after the lookup, so `start` is the key's first frame. Lengths from the file are
        // never negative, which gives ParentKeys the rising frames it needs.
        start += frame.duration;
        bone->addFrameData(frame);
    }
    bone->fillFrameDatas();
}

Keys SkeletonDecoder::decodeKeys(Element element) {
    // Enough for most bones.
    constexpr size_t kUsualKeys = 8;
    Keys keys;
    keys.reserve(kUsualKeys);
    for (Element child = element->FirstChildElement("f"); child; child = child->NextSiblingElement("f")) {
        decodeFrame(child, keys.emplace_back());
        // The budget counts frames and not keys: a single key of two million frames already
        // exceeds 1048576.
        m_framesLeft -= keys.back().frame.duration;
    }
    if (m_framesLeft < 0) m_excessive = true;
    return keys;
}

void SkeletonDecoder::decodeFrame(Element element, Key& key) {
    FrameData& frame = key.frame;
    float pivotX = 0, pivotY = 0;
    for (auto attribute = element->FirstAttribute(); attribute; attribute = attribute->Next()) {
        switch (letters(attribute->Name())) {
            case letters("x"):
                read(attribute, frame.x);
                break;
            case letters("y"):
                read(attribute, frame.y, -1);
                break;
            case letters("pX"):
                read(attribute, pivotX);
                break;
            case letters("pY"):
                read(attribute, pivotY);
                break;
            case letters("cX"):
                read(attribute, frame.scaleX);
                break;
            case letters("cY"):
                read(attribute, frame.scaleY);
                break;
            case letters("kX"):
                read(attribute, frame.skewX, kRadians);
                break;
            case letters("kY"):
                // Opposite signs make equal kX and kY exact opposites, the case that
                // TransformHelp::turn recognises as plain rotation: 90 and 90 become about 1.5708
                // and -1.5708.
                read(attribute, frame.skewY, -kRadians);
                break;
            case letters("dr"):
                // Present but unreadable, the attribute gives the frame's default length instead
                // of -1, and a negative number becomes 0.
                key.length = frame.duration;
                read(attribute, key.length);
                key.length = std::max(key.length, 0);
                break;
            case letters("dI"):
                read(attribute, frame.displayIndex);
                break;
            case letters("z"):
                read(attribute, frame.zOrder);
                break;
            case letters("mov"):
                frame.movement = attribute->Value();
                break;
        }
    }
    if (key.length >= 0) frame.duration = key.length;
    if (m_hasFramePivots) {
        frame.pivotX = pivotX;
        frame.pivotY = pivotY;
    }
    if (Element color = element->FirstChildElement("colorTransform")) {
        frame.useColor = true;
        frame.r = channel(color, "r", "rM");
        frame.g = channel(color, "g", "gM");
        frame.b = channel(color, "b", "bM");
        frame.a = channel(color, "a", "aM");
    }
    // Needs skew and position complete, so it follows the loop. The scale is left out of the
    // place, so the keys of child bones are not divided by it.
    key.turn = TransformHelp::turn(&frame);
    key.place = TransformHelp::placed(key.turn, &frame);
}

void SkeletonDecoder::decodeTexture(Element element, TextureData* texture) {
    texture->name = text(element, "name");
    read(element, m_hasFramePivots ? SP_PIVOT_PREFIX "pX" : "pX", texture->pivotX);
    read(element, m_hasFramePivots ? SP_PIVOT_PREFIX "pY" : "pY", texture->pivotY);
    read(element, "width", texture->width);
    read(element, "height", texture->height);
}

}  // namespace

bool decodeSkeleton(const tinyxml2::XMLDocument& document, float positionReadScale, _ArmatureFileInfo* info,
                    SkeletonDatas& datas) {
    const XMLElement* root = document.RootElement();
    if (!eng::check(root, "XML error  or  XML is empty.")) return false;
    SkeletonDecoder decoder(root, positionReadScale);
    // The info comes first: when it fails, `datas` is not touched.
    return decoder.decodeInfo(info) && decoder.decode(datas);
}

const XMLElement* firstTexture(const tinyxml2::XMLDocument& document) {
    return first(document.RootElement(), "TextureAtlas", "SubTexture");
}

}  // namespace sp
