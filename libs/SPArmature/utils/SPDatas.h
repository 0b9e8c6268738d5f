#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/Array.h"
#include "core/Dictionary.h"

// What one skeletal-animation file holds. A file is written once, while it is decoded, and only read
// afterwards:
//
//   ArmatureData "walker"               AnimationData "walker"
//     BoneData "arm"                      MovementData "walk"
//       DisplayData: sprites, armatures     MovementBoneData "arm"
//                                             FrameData, one per frame

namespace sp {

class Bone;

/// One key: transform, colour and draw order.
class Node : public eng::Object {
public:
    float skewX = 0, skewY = 0;  ///< radians
    float scaleX = 1, scaleY = 1;
    bool useColor = false;
    int16_t r = 255, g = 255, b = 255, a = 255;
    float x = 0, y = 0;  ///< y grows upwards
    int32_t zOrder = 0;
    float pivotX = 0, pivotY = 0;

    using Object::copy;
    void copy(const Node* other) { *this = *other; }
    /// Becomes the way from one key to another; skews turn the short way round.
    void subtract(const Node* from, const Node* to);
};

class FrameData : public Node {
public:
    int32_t duration = 1;
    int32_t displayIndex = 0;  ///< -1 shows nothing
    std::string movement;      ///< for the bone's child armature to play

    using Node::copy;
    /// Everything but the movement.
    void copy(const FrameData* other);

    int getDuration() const { return duration; }
    void setDuration(int value) { duration = value; }
    int getDisplayIndex() const { return displayIndex; }
    void setDisplayIndex(int value) { displayIndex = value; }
};

/// The rotation of a key as the first four numbers of an affine transform.
struct Turn {
    float a = 1, b = 0, c = 0, d = 1;
};

/// What playing wants to know of a frame beside its values.
struct FrameNotes {
    static constexpr int32_t kNever = INT32_MAX;

    Turn turn;
    /// The place of the first later frame that says anything else.
    int32_t nextChange = kNever;
    /// Against the frame before it.
    bool changesPose = true, changesColor = true;
};

enum DisplayType : int32_t { DISPLAY_SPRITE, DISPLAY_ARMATURE, DISPLAY_PARTICLE, DISPLAY_SHADER };

/// Something a bone can show.
class DisplayData : public eng::Object {
public:
    DisplayType displayType;

    DisplayData* copy() const override = 0;

    /// The name without its last "." and what follows it.
    static std::string changeDisplayToTexture(std::string_view name);

protected:
    explicit DisplayData(DisplayType type) : displayType(type) {}
};

class SpriteDisplayData : public DisplayData {
public:
    SpriteDisplayData() : DisplayData(DISPLAY_SPRITE) {}
    SpriteDisplayData* copy() const override { return eng::make<SpriteDisplayData>(*this); }

    std::string displayName;  ///< a sprite frame, without its ".png"
};

class ArmatureDisplayData : public DisplayData {
public:
    ArmatureDisplayData() : DisplayData(DISPLAY_ARMATURE) {}
    ArmatureDisplayData* copy() const override { return eng::make<ArmatureDisplayData>(*this); }

    std::string displayName;   ///< an armature of the same file
    std::string skeletonName;  ///< known once the display is created
};

class ParticleDisplayData : public DisplayData {
public:
    ParticleDisplayData() : DisplayData(DISPLAY_PARTICLE) {}
    ParticleDisplayData* copy() const override { return eng::make<ParticleDisplayData>(*this); }

    std::string plist;
};

class ShaderDisplayData : public DisplayData {
public:
    ShaderDisplayData() : DisplayData(DISPLAY_SHADER) {}
    ShaderDisplayData* copy() const override { return eng::make<ShaderDisplayData>(*this); }

    std::string vertexShader;
    std::string fragmentShader;
};

class BoneData : public Node {
public:
    std::string name;
    std::string parentName;  ///< empty under the armature's root
    eng::Ref<eng::Array> displayList = eng::Ref<eng::Array>::adopt(new eng::Array);

    void addDisplayData(DisplayData* data) { displayList->add(data); }
    void insertDisplayData(DisplayData* data, size_t index) { displayList->insert(data, index); }
    DisplayData* getDisplayData(size_t index) const { return displayList->at<DisplayData>(index); }
    void removeDisplayData(size_t index) { displayList->removeAt(index); }
    void changeDisplayDataAtIndex(size_t index, DisplayData* data) { displayList->replace(index, data); }
    size_t getDisplayCount() const { return displayList->count(); }
    eng::Array* getDisplayList() const { return displayList; }
};

class ArmatureData : public eng::Object {
public:
    std::string name;
    eng::Ref<eng::Dictionary> boneDic = eng::Ref<eng::Dictionary>::adopt(new eng::Dictionary);

    const std::string& getName() const { return name; }
    void setName(std::string_view value) { name = value; }
    void addBoneData(BoneData* data) { boneDic->set(data->name, data); }
    BoneData* getBoneData(std::string_view bone) const { return boneDic->get<BoneData>(bone); }
    eng::Dictionary* getBoneDic() const { return boneDic; }
    size_t getBoneCount() const { return boneDic->count(); }
};

/// The frames of one bone in one movement.
class MovementBoneData : public eng::Object {
public:
    float delay = 0;
    float scale = 1;
    int32_t duration = 0;  ///< frames in all
    std::string name;      ///< of the bone
    std::vector<FrameData> frameDatas;

    float getDelay() const { return delay; }
    void setDelay(float value) { delay = value; }
    float getScale() const { return scale; }
    void setScale(float value) { scale = value; }
    int getDuration() const { return duration; }
    void setDuration(int value) { duration = value; }
    const std::string& getName() const { return name; }
    void setName(std::string_view value) { name = value; }

    void addFrameData(const FrameData& frame) { insertFrameDataAtIndex(getFrameCount(), frame); }
    void insertFrameDataAtIndex(size_t index, const FrameData& frame);
    void removeFrameData(size_t index);
    void exchangeFrameData(size_t a, size_t b) { std::swap(frameDatas[a], frameDatas[b]); }
    /// Null past the end.
    const FrameData* getFrameData(size_t index) const {
        return index < frameDatas.size() ? &frameDatas[index] : nullptr;
    }
    size_t getFrameCount() const { return frameDatas.size(); }
    const std::vector<FrameData>& getFrameDatas() const { return frameDatas; }
    /// One for each frame, worked out when they are first asked for: most movements are never played.
    const std::vector<FrameNotes>& getNotes();

    /// Replaces the keys by one frame for each frame of the movement, so that playing only picks frames.
    void fillFrameDatas();
    /// Fills a new frame that stands at t (0 to 1) on the way from a key; without a difference it equals the
    /// key.
    static void tweenNodeTo(float t, const FrameData& from, const Node* difference, FrameData& out);

private:
    std::vector<FrameNotes> m_notes;
};

/// One clip of an armature.
class MovementData : public eng::Object {
public:
    int32_t duration = 0;  ///< in frames
    bool loop = true;
    eng::Ref<eng::Dictionary> movBoneDataDic = eng::Ref<eng::Dictionary>::adopt(new eng::Dictionary);
    std::string name;

    static MovementData* create() { return eng::make<MovementData>(); }

    int getDuration() const { return duration; }
    void setDuration(int value) { duration = value; }
    bool getLoop() const { return loop; }
    void setLoop(bool value) { loop = value; }
    const std::string& getName() const { return name; }
    void setName(std::string_view value) { name = value; }

    /// Data without a name takes the bone's.
    void addMovementBoneData(Bone* bone, MovementBoneData* data);
    MovementBoneData* getMovementBoneData(std::string_view bone) const {
        return movBoneDataDic->get<MovementBoneData>(bone);
    }
    void removeMovementBoneData(Bone* bone);
    eng::Dictionary* getMovBoneDataDic() const { return movBoneDataDic; }
};

/// The clips of the armature that bears the same name.
class AnimationData : public eng::Object {
public:
    std::string name;
    eng::Ref<eng::Dictionary> movementDic = eng::Ref<eng::Dictionary>::adopt(new eng::Dictionary);
    std::vector<std::string> movNames;  ///< in the order of the file

    const std::string& getName() const { return name; }
    void setName(std::string_view value) { name = value; }

    void addMovement(MovementData* movement);
    MovementData* getMovement(std::string_view movement) const {
        return movementDic->get<MovementData>(movement);
    }
    void removeMovement(std::string_view movement);
    /// Null outside the list.
    MovementData* getMovementByIndex(int index) const;
    size_t getMovementCount() const { return movementDic->count(); }
    eng::Dictionary* getMovementDic() const { return movementDic; }
    const std::vector<std::string>& getMovNames() const { return movNames; }
};

/// One picture of the texture atlas; the pivot counts from its top left corner, in pixels.
class TextureData : public eng::Object {
public:
    std::string name;
    float pivotX = 0, pivotY = 0;
    float width = 0, height = 0;
};

/// What is known of one loaded file.
class _ArmatureFileInfo : public eng::Object {
public:
    std::string name;              ///< the skeleton name
    std::string imagePath;         ///< as the loader was given it; empty for data from memory
    double animationInterval = 0;  ///< seconds per frame
    float exportScale = 1;
    std::vector<std::string> armatureNames;
    eng::Ref<eng::Dictionary> spriteFrameDic = eng::Ref<eng::Dictionary>::adopt(new eng::Dictionary);
};

}  // namespace sp
