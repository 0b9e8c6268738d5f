#pragma once

#include <tinyxml2.h>

#include "utils/SPDatas.h"

namespace sp {

/// Everything that a skeleton document holds.
struct SkeletonDatas {
    eng::Array armatures, animations, textures;
};

/// Turns a skeleton document into the data model, on any thread. The info receives what the document says of
/// the whole file; a name that it has already stays. Sections that are missing count as empty; what names an
/// unknown armature or bone is skipped. False, with a log line, when this is no skeleton.
bool decodeSkeleton(const tinyxml2::XMLDocument& document, float positionReadScale, _ArmatureFileInfo* info,
                    SkeletonDatas& datas);

/// The first entry of the document's texture atlas; its siblings are the others.
const tinyxml2::XMLElement* firstTexture(const tinyxml2::XMLDocument& document);

}  // namespace sp
