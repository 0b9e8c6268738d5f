/*
 * Turns texture atlases into sprite frames in two steps that share one dictionary layout. One step
 * writes the atlas of a skeleton document as a dictionary of format 3; the other reads such a
 * dictionary, or one from a property list in formats 0 to 3, and builds the frames. Only the
 * second touches shared state: it loads the texture and fills the shared frame cache.
 */
#include "utils/SPSpriteFrameCacheHelper.h"

#include <cmath>

#include "core/Geometry.h"
#include "core/Log.h"
#include "core/Text.h"
#include "core/Values.h"
#include "files/PropertyList.h"
#include "graphics/SpriteFrame.h"
#include "graphics/TextureCache.h"
#include "utils/SPSkeletonDecoder.h"

namespace sp {

using eng::Dictionary;

namespace {

/// One frame of a sprite sheet; values that are missing read as zeros.
class SheetFrame {
public:
    explicit SheetFrame(const Dictionary* values) : m_values(values) {}

    eng::SpriteFrame* build(eng::Texture* texture, int format) const {
        if (format == 0) return buildFromNumbers(texture);
        // Formats 1 and 2 use the same keys; format 1 ignores "rotated".
        if (format < 3)
            return eng::SpriteFrame::create(texture, eng::toRect(text("frame")),
                                            format == 2 && eng::toBool(text("rotated")),
                                            eng::toPoint(text("offset")), eng::toSize(text("sourceSize")));
        // Only the origin of "textureRect" counts here, the size comes from "spriteSize": {{10,
        // 20}, {30, 40}} contributes the point 10, 20.
        eng::Rect place(eng::toRect(text("textureRect")).origin, eng::toSize(text("spriteSize")));
        return eng::SpriteFrame::create(texture, place, eng::toBool(text("textureRotated")),
                                        eng::toPoint(text("spriteOffset")),
                                        eng::toSize(text("spriteSourceSize")));
    }

private:
    std::string_view text(const char* key) const {
        // The view points into the dictionary's string, so it must not outlive the dictionary.
        auto value = m_values->get<eng::String>(key);
        return value ? std::string_view(value->get()) : "";
    }
    float number(const char* key) const { return eng::toFloat(text(key)); }

    eng::SpriteFrame* buildFromNumbers(eng::Texture* texture) const {
        // Sign and fraction are dropped: -64.7 counts as 64.
        eng::Size untrimmed{std::abs(std::trunc(number("originalWidth"))),
                            std::abs(std::trunc(number("originalHeight")))};
        // The warning does not stop the frame from being built.
        if (untrimmed.width == 0 || untrimmed.height == 0)
            eng::log(eng::LogLevel::Warning, "game", "a sprite frame lacks its untrimmed size");
        eng::Rect place(number("x"), number("y"), number("width"), number("height"));
        return eng::SpriteFrame::create(texture, place, false, {number("offsetX"), number("offsetY")},
                                        untrimmed);
    }

    const Dictionary* m_values;
};

int formatOf(const Dictionary* sheet) {
    auto metadata = sheet->get<Dictionary>("metadata");
    // A sheet without metadata or format counts as format 0, the one with separate numbers.
    auto format = metadata ? metadata->get<eng::String>("format") : nullptr;
    return format ? format->intValue() : 0;
}

}  // namespace

SpriteFrameCacheHelper* SpriteFrameCacheHelper::sharedSpriteFrameCacheHelper() {
    static SpriteFrameCacheHelper shared;
    return &shared;
}

void SpriteFrameCacheHelper::parseXmlToDictionary(const tinyxml2::XMLDocument& document,
                                                  Dictionary* dictionary) const {
    auto metadata = Dictionary::create();
    // Must match the keys written below, since it chooses the branch in SheetFrame::build.
    metadata->set("format", eng::String::create("3"));
    dictionary->set("metadata", metadata);

    auto frames = Dictionary::create();
    dictionary->set("frames", frames);
    auto texture = firstTexture(document);
    for (; texture; texture = texture->NextSiblingElement("SubTexture")) {
        const char* name = texture->Attribute("name");
        if (!name) continue;
        eng::Rect place(texture->FloatAttribute("x"), texture->FloatAttribute("y"),
                        texture->FloatAttribute("width"), texture->FloatAttribute("height"));
        // One string serves both sizes: frame and source are equally large, which goes with the
        // offset of zero.
        auto size = eng::String::create(eng::toText(place.size));
        auto frame = Dictionary::create();
        frame->set("spriteSize", size);
        frame->set("spriteOffset", eng::String::create("{0, -0}"));
        frame->set("spriteSourceSize", size);
        frame->set("textureRect", eng::String::create(eng::toText(place)));
        frame->set("textureRotated", eng::String::create("false"));
        // An entry named "arm" is stored as "arm.png", the key under which it later enters the
        // cache.
        frames->set(std::string(name) + ".png", frame);
    }
}

void SpriteFrameCacheHelper::addSpriteFrameFromDict(const std::string&, const Dictionary* dictionary,
                                                    const std::string& imagePath) const {
    eng::Texture* texture = eng::TextureCache::shared().load(imagePath);
    if (!texture) return eng::logError("SN_ERROR_LOG: texture file not found: %s", imagePath.c_str());
    int format = formatOf(dictionary);
    // Checked before the loop, because build() would take a 7 for format 3 and a -1 for format 1.
    if (!eng::check(format >= 0 && format <= 3, "unknown format of a sprite sheet")) return;
    auto frames = dictionary->get<Dictionary>("frames");
    if (!frames) return;

    auto& cache = eng::SpriteFrameCache::shared();
    for (auto& entry : *frames) {
        auto values = eng::as<Dictionary>(entry.value.get());
        // The frame that is cached first under a name stays, whichever sheet brought it; entries
        // that are not dictionaries are passed over.
        if (values && !cache.get(entry.key)) cache.add(SheetFrame(values).build(texture, format), entry.key);
    }
}

void SpriteFrameCacheHelper::addSpriteFrameFromFile(const std::string& skeletonName,
                                                    const std::string& plistPath,
                                                    const std::string& imagePath) const {
    if (!eng::check(!imagePath.empty(), "texture name should not be null")) return;
    if (auto sheet = eng::readPropertyList(plistPath)) addSpriteFrameFromDict(skeletonName, sheet, imagePath);
}

}  // namespace sp
