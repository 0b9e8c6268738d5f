#pragma once

#include <tinyxml2.h>

#include <string>

#include "core/Dictionary.h"

namespace sp {

/// Turns texture atlases into sprite frames.
class SpriteFrameCacheHelper {
public:
    static SpriteFrameCacheHelper* sharedSpriteFrameCacheHelper();

    /// Writes the atlas of a skeleton document as a sprite-sheet dictionary. Works on every thread.
    void parseXmlToDictionary(const tinyxml2::XMLDocument& document, eng::Dictionary* dictionary) const;
    /// Adds the frames of a sprite-sheet dictionary, formats 0 to 3; frames that exist stay.
    void addSpriteFrameFromDict(const std::string& skeletonName, const eng::Dictionary* dictionary,
                                const std::string& imagePath) const;
    void addSpriteFrameFromFile(const std::string& skeletonName, const std::string& plistPath,
                                const std::string& imagePath) const;
};

}  // namespace sp
