#include "ArmatureWriter.h"

#include <tinyxml2.h>
#include <zlib.h>

#include <algorithm>

#include "Shapes.h"
#include "core/Log.h"

using tinyxml2::XMLDocument;
using tinyxml2::XMLElement;

namespace {

constexpr int kAtlasWidth = 512;
// Keeps neighbours from shining through at the edges.
constexpr int kGap = 2;

std::string toText(const XMLDocument& document) {
    tinyxml2::XMLPrinter printer(nullptr, true);
    document.Print(&printer);
    return printer.CStr();
}

/// Draws the pictures side by side, row under row, and lists their places in the atlas.
Canvas drawPictures(const XMLElement* pictures, XMLElement* atlas) {
    struct Placed {
        Canvas canvas;
        int x, y;
    };
    std::vector<Placed> placed;
    int x = 0, y = 0, rowHeight = 0, width = 1, height = 1;
    auto picture = pictures ? pictures->FirstChildElement("picture") : nullptr;
    for (; picture; picture = picture->NextSiblingElement("picture")) {
        Canvas canvas = Canvas::of(picture);
        if (x > 0 && x + canvas.width() > kAtlasWidth) {
            x = 0;
            y += rowHeight + kGap;
            rowHeight = 0;
        }
        XMLElement* entry = atlas->InsertNewChildElement("SubTexture");
        for (auto value = picture->FirstAttribute(); value; value = value->Next())
            entry->SetAttribute(value->Name(), value->Value());
        entry->SetAttribute("x", x);
        entry->SetAttribute("y", y);
        entry->SetAttribute(SP_PIVOT_PREFIX "pX", picture->FloatAttribute("pX"));
        entry->SetAttribute(SP_PIVOT_PREFIX "pY", picture->FloatAttribute("pY"));

        width = std::max(width, x + canvas.width());
        height = std::max(height, y + canvas.height());
        rowHeight = std::max(rowHeight, canvas.height());
        x += canvas.width() + kGap;
        placed.push_back({std::move(canvas), x - canvas.width() - kGap, y});
    }
    Canvas all(width, height);
    for (auto& one : placed) all.draw(one.canvas, one.x, one.y);
    return all;
}

void appendNumber(std::vector<uint8_t>& file, size_t number) {
    for (int shift = 24; shift >= 0; shift -= 8) file.push_back(uint8_t(number >> shift));
}

void appendDocument(std::vector<uint8_t>& file, std::string_view text) {
    std::vector<uint8_t> packed(compressBound(text.size()));
    uLongf length = packed.size();
    compress2(packed.data(), &length, reinterpret_cast<const Bytef*>(text.data()), text.size(),
              Z_BEST_COMPRESSION);
    file.insert(file.end(), packed.begin(), packed.begin() + ptrdiff_t(length));
    appendNumber(file, length);
    appendNumber(file, text.size());
}

}  // namespace

std::vector<uint8_t> joinArmature(std::span<const uint8_t> picture, std::string_view skeleton,
                                  std::string_view atlas) {
    std::vector<uint8_t> file(picture.begin(), picture.end());
    appendDocument(file, atlas);
    appendDocument(file, skeleton);
    return file;
}

std::vector<uint8_t> writeArmature(const std::string& source) {
    XMLDocument skeleton;
    skeleton.Parse(source.data(), source.size());
    XMLElement* root = skeleton.RootElement();
    if (!root) {
        eng::logError("no skeleton: %s", skeleton.ErrorStr());
        return {};
    }
    if (!root->Attribute("version")) root->SetAttribute("version", "2.0");

    XMLDocument atlas;
    XMLElement* list = atlas.NewElement("TextureAtlas");
    atlas.InsertEndChild(list);
    XMLElement* pictures = root->FirstChildElement("pictures");
    Canvas canvas = drawPictures(pictures, list);
    if (pictures) root->DeleteChild(pictures);
    return joinArmature(canvas.toPng(), toText(skeleton), toText(atlas));
}
