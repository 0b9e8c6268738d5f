#include "ArmatureWriter.h"

#include <zlib.h>

#include "Mistakes.h"
#include "Pictures.h"

namespace {

/// Draws the pictures on one sheet and lists their places in the atlas.
Canvas drawPictures(const std::vector<Element>& pictures, Element& atlas, Mistakes& mistakes) {
    std::vector<Canvas> drawn;
    for (auto& picture : pictures) drawn.push_back(drawPicture(picture, mistakes));
    Sheet sheet(drawn);
    for (size_t i = 0; i < pictures.size(); ++i) {
        Element& entry = atlas.add({"SubTexture", pictures[i].attributes});
        entry.set("x", toText(sheet.places[i].first));
        entry.set("y", toText(sheet.places[i].second));
        entry.set(SP_PIVOT_PREFIX "pX", pictures[i].text("pX", "0"));
        entry.set(SP_PIVOT_PREFIX "pY", pictures[i].text("pY", "0"));
    }
    return std::move(sheet.canvas);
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

std::vector<uint8_t> writeArmature(Element skeleton, Mistakes& mistakes) {
    if (!skeleton.find("version")) skeleton.set("version", "2.0");
    std::vector<Element> pictures;
    for (auto& section : skeleton.children)
        if (section.kind == "pictures") pictures = section.children;
    std::erase_if(skeleton.children, [](auto& section) { return section.kind == "pictures"; });

    Element atlas{"TextureAtlas"};
    Canvas canvas = drawPictures(pictures, atlas, mistakes);
    if (mistakes.any()) return {};
    return joinArmature(canvas.toPng(), skeleton.toXml(), atlas.toXml());
}

std::vector<uint8_t> writeArmature(const std::string& source) {
    Mistakes mistakes("skeleton");
    return writeArmature(Element::parse(source, mistakes), mistakes);
}
