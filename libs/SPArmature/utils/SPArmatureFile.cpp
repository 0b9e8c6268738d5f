#include "utils/SPArmatureFile.h"

#include <zlib.h>

#include <memory>
#include <new>

#include "core/Log.h"

namespace sp {

namespace {

using Bytes = std::span<const uint8_t>;

uint32_t bigEndian(Bytes four) {
    return uint32_t(four[0]) << 24 | uint32_t(four[1]) << 16 | uint32_t(four[2]) << 8 | four[3];
}

Bytes takeEnd(Bytes& file, size_t count) {
    Bytes end = file.last(count);
    file = file.first(file.size() - count);
    return end;
}

/// Takes a document off the file's end: the block, its length, its inflated length.
bool takeDocument(Bytes& file, tinyxml2::XMLDocument& document) {
    // No deflated stream grows by more.
    constexpr uint64_t mostGrowth = 1032;
    // Far above any skeleton. A document takes many times the memory of its text.
    constexpr uint32_t longestText = 32 << 20;

    if (file.size() < 8) return false;
    uint32_t inflatedLength = bigEndian(takeEnd(file, 4));
    uint32_t length = bigEndian(takeEnd(file, 4));
    if (length > file.size()) {
        file = {};  // nothing that lies before the block can be found
        return false;
    }
    Bytes block = takeEnd(file, length);
    if (inflatedLength > length * mostGrowth || inflatedLength > longestText) return false;

    std::unique_ptr<char[]> text(new (std::nothrow) char[inflatedLength]);
    uLongf textLength = inflatedLength;
    return text &&
           uncompress(reinterpret_cast<Bytef*>(text.get()), &textLength, block.data(), length) == Z_OK &&
           document.Parse(text.get(), textLength) == tinyxml2::XML_SUCCESS;
}

void appendCopy(tinyxml2::XMLElement* parent, const tinyxml2::XMLElement* element) {
    tinyxml2::XMLNode* copy = element->ShallowClone(parent->GetDocument());
    parent->InsertEndChild(copy);
    for (auto child = element->FirstChildElement(); child; child = child->NextSiblingElement())
        appendCopy(copy->ToElement(), child);
}

}  // namespace

std::span<const uint8_t> readArmatureFile(std::span<const uint8_t> file, tinyxml2::XMLDocument& skeleton,
                                          const std::string& path) {
    tinyxml2::XMLDocument atlas;
    bool whole = takeDocument(file, skeleton);
    whole = takeDocument(file, atlas) && whole;
    if (!whole) eng::logError("SN_ERROR_LOG: damaged armature file: %s", path.c_str());
    if (skeleton.RootElement() && atlas.RootElement())
        appendCopy(skeleton.RootElement(), atlas.RootElement());
    return file;
}

}  // namespace sp
