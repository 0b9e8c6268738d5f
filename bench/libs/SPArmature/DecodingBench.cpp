/*
 * Compares decoding a whole armature file with the least that its contents demand: reading the
 * picture with libpng and unpacking and parsing the two texts with zlib and tinyxml2. Parts draws
 * the picture and writes the texts; joinArmature makes one file of them for the first side, while
 * pack compresses the texts singly for the second. The bare side stops at pixels and parsed
 * documents and builds no skeleton data.
 */
#include <png.h>
#include <tinyxml2.h>
#include <zlib.h>

#include <memory>

#include "ArmatureWriter.h"
#include "Canvas.h"
#include "Comparison.h"
#include "core/Format.h"
#include "graphics/Image.h"
#include "utils/SPArmatureFile.h"
#include "utils/SPSkeletonDecoder.h"

namespace {

/// The parts of a fighter's file: 20 bones in 8 movements with a key every 5 frames, and a picture of 512 x
/// 512.
struct Parts {
    std::vector<uint8_t> picture;
    std::string skeleton, atlas;

    Parts() {
        Canvas canvas(512, 512);
        std::string bones, movements, textures;
        for (int i = 0; i < 20; ++i) {
            Shape line{{{float(i * 23 + 30), float(i * 20 + 40)}, {float(i * 11 + 90), 200}}, 25};
            // The first channel rises from 0 to 0.95 and the second falls from 1 to about 0.32
            // over the 20 shapes, so each has a colour of its own.
            canvas.draw(line, {{Pixel{float(i) / 20, 1 - float(i) / 28, 0.35f, 1}}});
            // Every fourth bone names a parent that is not in the file: bone 4 names b104, while
            // bone 5 names b4. The chains are thus four bones long.
            bones += eng::format("<b name=\"b%d\" parent=\"b%d\"><d name=\"p%d\" isArmature=\"0\"/></b>", i,
                                 i % 4 ? i - 1 : i + 100, i);
            textures +=
                eng::format("<SubTexture name=\"p%d\" width=\"50\" height=\"50\" x=\"0\" y=\"0\"/>", i);
        }
        for (int movement = 0; movement < 8; ++movement) {
            movements += eng::format("<mov name=\"m%d\" dr=\"40\" lp=\"1\">", movement);
            for (int i = 0; i < 20; ++i) {
                movements += eng::format("<b name=\"b%d\" sc=\"1\" dl=\"0\">", i);
                // Eight keys of dr 5 fill the movement's dr of 40.
                for (int key = 0; key < 8; ++key) {
                    // Key 3 of movement 2 gives 21.75 + 2 = 23.75, so the same key differs from
                    // movement to movement.
                    float turn = float(key) * 7.25f + float(movement);
                    movements += eng::format(
                        "<f x=\"%.2f\" y=\"%.2f\" cX=\"1\" cY=\"1\" kX=\"%.2f\" kY=\"%.2f\" "
                        "pX=\"0\" pY=\"0\" dI=\"0\" z=\"%d\" dr=\"5\"/>",
                        i * 3.5f + float(key), i * -8.75f, turn, turn, i);
                }
                movements += "</b>";
            }
            movements += "</mov>";
        }
        picture = canvas.toPng();
        skeleton = "<skeleton name=\"s\" frameRate=\"24\" version=\"2.0\"><armatures><armature name=\"a\">" +
                   bones + "</armature></armatures><animations><animation name=\"a\">" + movements +
                   "</animation></animations></skeleton>";
        atlas = "<TextureAtlas>" + textures + "</TextureAtlas>";
    }
};

// The length must be the size of the text before packing: it sizes the buffer and tells uncompress
// how much room there is. The parser is given the length that uncompress reports, since no closing
// zero follows the text.
void parse(const std::vector<uint8_t>& packed, size_t length) {
    std::unique_ptr<char[]> text(new char[length]);
    uLongf inflated = length;
    uncompress(reinterpret_cast<Bytef*>(text.get()), &inflated, packed.data(), packed.size());
    tinyxml2::XMLDocument document;
    document.Parse(text.get(), inflated);
    keep(document);
}

std::vector<uint8_t> pack(const std::string& text) {
    // compressBound gives the largest size the result can have, so compress2 has room enough. It
    // then sets the length to what it used, and the rest is cut off.
    std::vector<uint8_t> packed(compressBound(text.size()));
    uLongf length = packed.size();
    compress2(packed.data(), &length, reinterpret_cast<const Bytef*>(text.data()), text.size(), 9);
    packed.resize(length);
    return packed;
}

const Comparison decoding("decoding an armature file / its picture and texts read with the bare libraries",
                          1.3, [] {
                              // Shared, because the bare function reads the picture and the text
                              // lengths in each run, long after this setup has returned.
                              auto parts = std::make_shared<Parts>();
                              auto file = joinArmature(parts->picture, parts->skeleton, parts->atlas);
                              auto skeleton = pack(parts->skeleton), atlas = pack(parts->atlas);
                              auto decode = [=] {
                                  eng::ReleasePool pool;
                                  tinyxml2::XMLDocument document;
                                  // This call gives back the picture's bytes and fills the
                                  // document, from which decodeSkeleton reads below, so it has to
                                  // come first.
                                  auto bytes = sp::readArmatureFile(file, document, "bench");
                                  eng::Image image;
                                  image.initWithData(bytes);
                                  sp::_ArmatureFileInfo info;
                                  sp::SkeletonDatas datas;
                                  sp::decodeSkeleton(document, 1, &info, datas);
                                  keep(datas);
                              };
                              auto bare = [=] {
                                  // The simplified interface of libpng wants a zeroed structure
                                  // with its version set before reading begins. The format is
                                  // chosen after the header is read and before PNG_IMAGE_SIZE is
                                  // used, as that size depends on it.
                                  png_image image{};
                                  image.version = PNG_IMAGE_VERSION;
                                  png_image_begin_read_from_memory(&image, parts->picture.data(),
                                                                   parts->picture.size());
                                  image.format = PNG_FORMAT_RGBA;
                                  std::unique_ptr<uint8_t[]> pixels(new uint8_t[PNG_IMAGE_SIZE(image)]);
                                  png_image_finish_read(&image, nullptr, pixels.get(), 0, nullptr);
                                  parse(skeleton, parts->skeleton.size());
                                  parse(atlas, parts->atlas.size());
                              };
                              return Sides{decode, bare};
                          });

}  // namespace
