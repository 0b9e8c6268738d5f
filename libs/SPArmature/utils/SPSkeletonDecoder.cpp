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

std::string_view text(const XMLElement* element, const char* name) {
    const char* value = element->Attribute(name);
    return value ? value : "";
}

// An attribute that holds no fitting number counts as missing: the value stays.
void read(const XMLAttribute* attribute, int32_t& value) {
    auto number = eng::findInteger(attribute->Value());
    if (number && *number == int32_t(*number)) value = int32_t(*number);
}

void read(const XMLAttribute* attribute, double& value) {
    if (auto number = eng::findDecimal(attribute->Value())) value = *number;
}

void read(const XMLAttribute* attribute, float& value, float factor = 1) {
    auto number = eng::findDecimal(attribute->Value());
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
constexpr uint32_t letters(std::string_view name) {
    if (name.size() > 3) return 0;
    uint32_t number = 0;
    for (char letter : name) number = number << 8 | uint8_t(letter);
    return number;
}

/// A channel from its multiplier, in percent, and its offset.
int16_t channel(const XMLElement* transform, const char* offsetName, const char* multiplierName) {
    int32_t offset = 0, multiplier = 100;
    read(transform, offsetName, offset);
    read(transform, multiplierName, multiplier);
    return int16_t(std::clamp(multiplier * 2.55 + offset, -32768.0, 32767.0));
}

/// The keys of the parent bone, walked alongside those of the child.
class ParentKeys {
public:
    explicit ParentKeys(const XMLElement* bone) : m_key(bone ? bone->FirstChildElement("f") : nullptr) {
        enter();
    }

    /// The key that covers the frame, or the last one. Frames are asked for in rising order.
    const Node* at(int64_t frame) {
        while (m_key && frame >= m_end) {
            const XMLElement* next = m_key->NextSiblingElement("f");
            if (!next) break;
            m_key = next;
            enter();
        }
        return m_key ? &m_node : nullptr;
    }

private:
    void enter() {
        if (!m_key) return;
        m_node = Node();
        for (auto attribute = m_key->FirstAttribute(); attribute; attribute = attribute->Next()) {
            switch (letters(attribute->Name())) {
                case letters("x"):
                    read(attribute, m_node.x);
                    break;
                case letters("y"):
                    read(attribute, m_node.y, -1);
                    break;
                case letters("kX"):
                    read(attribute, m_node.skewX, kRadians);
                    break;
                case letters("kY"):
                    read(attribute, m_node.skewY, -kRadians);
                    break;
                // A key without a length lasts as long as the one before it.
                case letters("dr"):
                    read(attribute, m_length);
                    break;
            }
        }
        m_end += m_length;
    }

    const XMLElement* m_key;
    Node m_node;
    int32_t m_length = 0;
    int64_t m_end = 0;
};

/// Each document gets a decoder of its own, so that two threads may decode at once.
class SkeletonDecoder {
public:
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
    void decodeMovementBone(Element element, Element parent, MovementBoneData* bone);
    void decodeFrame(Element element, const Node* parentKey, FrameData* frame);
    void decodeTexture(Element element, TextureData* texture);

    Element m_root;
    float m_scale;
    bool m_hasFramePivots;
    int64_t m_framesLeft = kMostFrames;
    bool m_excessive = false;
};

bool SkeletonDecoder::decodeInfo(_ArmatureFileInfo* info) {
    if (info->name.empty()) info->name = text(m_root, "name");

    double frameRate = 0;
    read(m_root, "frameRate", frameRate);
    if (frameRate <= 0) {
        eng::logError("skeleton %s has no frame rate", info->name.c_str());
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
        eng::logError("skeleton %s has too many bones or frames", std::string(text(m_root, "name")).c_str());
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
    int32_t loop = movement->loop;
    read(element, "lp", loop);
    movement->loop = loop != 0;

    // The first element of a name counts.
    std::unordered_map<std::string_view, Element> bones;
    for (Element child = element->FirstChildElement("b"); child; child = child->NextSiblingElement("b"))
        bones.emplace(text(child, "name"), child);

    for (Element child = element->FirstChildElement("b"); child; child = child->NextSiblingElement("b")) {
        std::string_view name = text(child, "name");
        BoneData* bone = armature->getBoneData(name);
        if (!bone || bones[name] != child) continue;
        auto parent = bone->parentName.empty() ? bones.end() : bones.find(bone->parentName);
        auto frames = Ref<MovementBoneData>::adopt(new MovementBoneData);
        decodeMovementBone(child, parent == bones.end() ? nullptr : parent->second, frames);
        movement->addMovementBoneData(nullptr, frames);
    }
}

void SkeletonDecoder::decodeMovementBone(Element element, Element parent, MovementBoneData* bone) {
    bone->name = text(element, "name");
    read(element, "sc", bone->scale);
    read(element, "dl", bone->delay);
    if (bone->delay > 0) bone->delay -= 1;

    int64_t start = 0;
    ParentKeys parentKeys(parent);
    for (Element key = element->FirstChildElement("f"); key; key = key->NextSiblingElement("f")) {
        auto frame = Ref<FrameData>::adopt(new FrameData);
        decodeFrame(key, parentKeys.at(start), frame);
        m_framesLeft -= frame->duration;
        if (m_framesLeft < 0) m_excessive = true;
        if (m_excessive) return;
        start += frame->duration;
        bone->addFrameData(frame);
    }
    bone->fillFrameDatas();
}

void SkeletonDecoder::decodeFrame(Element element, const Node* parentKey, FrameData* frame) {
    float pivotX = 0, pivotY = 0;
    for (auto attribute = element->FirstAttribute(); attribute; attribute = attribute->Next()) {
        switch (letters(attribute->Name())) {
            case letters("x"):
                read(attribute, frame->x, m_scale);
                break;
            case letters("y"):
                read(attribute, frame->y, -m_scale);
                break;
            case letters("pX"):
                read(attribute, pivotX);
                break;
            case letters("pY"):
                read(attribute, pivotY);
                break;
            case letters("cX"):
                read(attribute, frame->scaleX);
                break;
            case letters("cY"):
                read(attribute, frame->scaleY);
                break;
            case letters("kX"):
                read(attribute, frame->skewX, kRadians);
                break;
            case letters("kY"):
                read(attribute, frame->skewY, -kRadians);
                break;
            case letters("dr"):
                read(attribute, frame->duration);
                frame->duration = std::max(frame->duration, 0);
                break;
            case letters("dI"):
                read(attribute, frame->displayIndex);
                break;
            case letters("z"):
                read(attribute, frame->zOrder);
                break;
            case letters("mov"):
                frame->movement = attribute->Value();
                break;
        }
    }
    if (m_hasFramePivots) {
        frame->pivotX = pivotX;
        frame->pivotY = pivotY;
    }
    if (Element color = element->FirstChildElement("colorTransform")) {
        frame->useColor = true;
        frame->r = channel(color, "r", "rM");
        frame->g = channel(color, "g", "gM");
        frame->b = channel(color, "b", "bM");
        frame->a = channel(color, "a", "aM");
    }
    if (parentKey) TransformHelp::transformFromParent(frame, parentKey);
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
    return decoder.decodeInfo(info) && decoder.decode(datas);
}

const XMLElement* firstTexture(const tinyxml2::XMLDocument& document) {
    return first(document.RootElement(), "TextureAtlas", "SubTexture");
}

}  // namespace sp
