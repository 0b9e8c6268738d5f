#pragma once

#include <tinyxml2.h>

#include "utils/SPDatas.h"

namespace sp {

/// Turns a skeleton document into the data model. Each document gets a decoder of its own, so that two
/// threads may decode at once. Sections that are missing count as empty; what names an unknown armature or
/// bone is skipped.
class SkeletonDecoder {
public:
    SkeletonDecoder(const tinyxml2::XMLDocument& document, float positionReadScale);

    /// Fills in what the document says of the whole file; a name that is given already stays. False when it
    /// is no skeleton.
    bool decodeInfo(_ArmatureFileInfo& info);
    /// Appends everything that is in the document. False, with nothing appended, when it asks for more frames
    /// than any animation has.
    bool decode(eng::Array* armatures, eng::Array* animations, eng::Array* textures);

private:
    using Element = const tinyxml2::XMLElement*;

    void decodeArmature(Element element, ArmatureData* armature);
    void decodeBone(Element element, BoneData* bone);
    eng::Ref<DisplayData> decodeBoneDisplay(Element element);
    void decodeAnimation(Element element, ArmatureData* armature, AnimationData* animation);
    void decodeMovement(Element element, ArmatureData* armature, MovementData* movement);
    void decodeMovementBone(Element element, Element parent, MovementBoneData* bone);
    void decodeFrame(Element element, const Node* parentKey, FrameData* frame);
    void decodeTexture(Element element, TextureData* texture);

    Element m_root;
    float m_scale;
    bool m_hasFramePivots;
    int64_t m_framesLeft;
};

/// The names of the file's armatures and textures stand under these elements of the root.
const tinyxml2::XMLElement* firstArmature(const tinyxml2::XMLElement* root);
const tinyxml2::XMLElement* firstTexture(const tinyxml2::XMLElement* root);

}  // namespace sp
