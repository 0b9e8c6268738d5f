/*
 * Joins a small picture, skeleton and atlas into one armature file, damages it in many places and
 * checks what can still be read. The helper turns each outcome into letters: "ps" means that
 * picture and skeleton came through and the atlas did not. A damaged skeleton costs the atlas as
 * well, while the picture is lost only when the block's length no longer fits the file.
 */
#include "utils/SPArmatureFile.h"

#include <gmock/gmock.h>

#include "ArmatureWriter.h"
#include "common/LogCatcher.h"

using Bytes = std::vector<uint8_t>;

namespace {

const Bytes kPicture = {1, 2, 3};
constexpr auto kSkeleton = "<s name='s'><armatures/></s>";
constexpr auto kAtlas = "<TextureAtlas><SubTexture name='head' x='1'/></TextureAtlas>";

/// What is left of a file: picture, skeleton, atlas.
std::string read(const Bytes& file) {
    tinyxml2::XMLDocument document;
    auto picture = sp::readArmatureFile(file, document, "file");
    std::string found =
        std::equal(picture.begin(), picture.end(), kPicture.begin(), kPicture.end()) ? "p" : "";
    auto root = document.RootElement();
    if (root && root->FirstChildElement("armatures")) found += "s";
    // The atlas ends up under the skeleton's root, so without a root there is none to find.
    auto atlas = root ? root->LastChildElement("TextureAtlas") : nullptr;
    if (atlas && atlas->FirstChildElement("SubTexture")->IntAttribute("x") == 1) found += "a";
    return found;
}

}  // namespace

TEST(ArmatureFile, ReadsPictureAndDocuments) {
    EXPECT_EQ(read(joinArmature(kPicture, kSkeleton, kAtlas)), "psa");
}

TEST(ArmatureFile, SurvivesDamage) {
    const Bytes whole = joinArmature(kPicture, kSkeleton, kAtlas);
    // The last eight bytes are the skeleton's packed and inflated lengths, four bytes each, the
    // highest first. Taking one byte for the packed length holds only while it stays below 256.
    // The atlas block, with eight such bytes of its own, ends where the skeleton's begins.
    size_t skeletonLength = whole[whole.size() - 5], atlasEnd = whole.size() - 8 - skeletonLength;
    auto with = [&](size_t place, uint8_t value) {
        Bytes file = whole;
        file[place] = value;
        return read(file);
    };
    EXPECT_EQ(with(whole.size() - 4, 0xff), "p") << "inflated length beyond what a stream can hold";
    EXPECT_EQ(with(whole.size() - 1, 1), "p") << "inflated length too short";
    EXPECT_EQ(with(whole.size() - 8, 0xff), "") << "block longer than the file";
    EXPECT_EQ(with(whole.size() - 10, whole[whole.size() - 10] ^ 1), "p") << "wrong checksum";
    EXPECT_EQ(with(atlasEnd - 8, 0xff), "s");
    LogCatcher log;
    EXPECT_EQ(read(joinArmature(kPicture, "<s", kAtlas)), "p");
    EXPECT_THAT(log.take(), testing::ElementsAre("SN_ERROR_LOG: damaged armature file: file"));
    EXPECT_EQ(read(joinArmature(kPicture, kSkeleton, "")), "ps");
    // 33 MiB of blanks pack into little, but a text that long is refused.
    EXPECT_EQ(read(joinArmature(kPicture, kSkeleton + std::string(33 << 20, ' '), kAtlas)), "p");

    // Whatever the damage, nothing is read beyond the file.
    for (size_t length = 0; length < whole.size(); ++length)
        read({whole.begin(), whole.begin() + long(length)});
    for (size_t i = 0; i < whole.size(); ++i) with(i, whole[i] ^ 0x80);
}
