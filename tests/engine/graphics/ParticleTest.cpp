/*
 * Writes particle files with a picture packed into them, loads them and follows a single particle
 * through its life by reading pixels. particleFile() builds the settings, into which a test puts
 * picture data from packedPicture() or damaged data. The times follow from the settings: 2
 * particles at most and 2 seconds of life make one new particle a second, and no more start after
 * 1.5 seconds.
 */
#include <gtest/gtest.h>
#include <openssl/evp.h>
#include <zlib.h>

#include "common/Stage.h"
#include "common/TestFolder.h"
#include "files/Files.h"
#include "graphics/Image.h"
#include "graphics/ParticleSystem.h"
#include "graphics/TextureCache.h"

using namespace eng;

namespace {

const Color4 kRed{255, 0, 0, 255}, kBlack{0, 0, 0, 255};

/// A white picture as particle files carry it.
std::string packedPicture() {
    Image image;
    image.initWithPixels(4, 4, std::vector<uint8_t>(64, 255), true);
    std::vector<uint8_t> png = image.encodePng(), packed(1000);
    // compress reads the length as the room there is and writes back the bytes it used, so it must
    // hold the buffer's size beforehand.
    uLongf length = packed.size();
    compress(packed.data(), &length, png.data(), png.size());
    std::string text(2000, '\0');
    // Base64 makes 4 characters of 3 bytes and ends with a zero, so 1000 bytes need at most 1337.
    // The return value leaves out that zero, and resize cuts the text there.
    text.resize(size_t(EVP_EncodeBlock(reinterpret_cast<uint8_t*>(text.data()), packed.data(), int(length))));
    return text;
}

/// One red particle of 20 points a second, flying to the right.
std::string particleFile(const std::string& values) {
    std::string text = "<?xml version=\"1.0\"?><plist version=\"1.0\"><dict>";
    for (std::string line :
         {"maxParticles=2", "particleLifespan=2", "duration=1.5", "startParticleSize=20",
          "finishParticleSize=-1", "speed=40", "startColorRed=1", "startColorAlpha=1", "finishColorRed=1",
          "finishColorAlpha=1", "blendFuncSource=770", "blendFuncDestination=771"})
        text += "<key>" + line.substr(0, line.find('=')) + "</key><real>" + line.substr(line.find('=') + 1) +
                "</real>";
    return text + values + "<key>textureFileName</key><string>dot.png</string></dict></plist>";
}

TEST(ParticleTest, ParticlesFromAFileFlyStayInTheWorldAndEnd) {
    TestFolder folder;
    // The folder gets no dot.png, so the texture can come only from the data within the file.
    Files::shared().writeFile(folder / "dot.plist", particleFile("<key>textureImageData</key><string>" +
                                                                 packedPicture() + "</string>"));
    Stage stage(200, 200);
    // The reference keeps the system alive after it has removed itself, so that it can still be
    // asked whether it runs.
    Ref<ParticleSystem> system = ParticleQuad::create(folder / "dot.plist");
    ASSERT_TRUE(system);
    ASSERT_TRUE(system->getTexture());
    system->setPosition(50, 100);
    system->setAutoRemoveOnFinish(true);
    stage.add(system);
    // The first particle is due after one second and has hardly moved. It is 20 points wide,
    // covers about 40 to 60, and leaves 62 black.
    stage.step(1.01f);
    EXPECT_EQ(system->getParticleCount(), 1u);
    EXPECT_EQ(stage.pixel(50, 100), kRed);
    EXPECT_EQ(stage.pixel(62, 100), kBlack);

    // Particles already flying stay behind when the system moves. One second at 40 points takes
    // the first from 50 to 90, still at y = 100. The second would be due after the 1.5 seconds, so
    // nothing appears at the new place.
    system->setPosition(50, 50);
    stage.step(1);
    EXPECT_EQ(stage.pixel(90, 100), kRed);
    EXPECT_EQ(stage.pixel(50, 50), kBlack);
    EXPECT_FALSE(system->isActive());
    EXPECT_TRUE(system->isRunning());
    // The particle born at 1 second dies at 3, and this step ends at 3.11. With the last particle
    // gone the system leaves the stage.
    stage.step(1.1f);
    EXPECT_FALSE(system->isRunning());
    TextureCache::shared().clear();
}

TEST(ParticleTest, DamagedFilesGiveNoPicture) {
    TestFolder folder;
    Stage stage(20, 20);
    // The first is no base64, the second is too short to hold a packed picture, and the third
    // breaks off in the middle. The system is still made, merely without a texture, while a
    // missing file gives no system at all.
    for (std::string data : {std::string("!!!!"), std::string("QUJD"), packedPicture().substr(0, 40)}) {
        Files::shared().writeFile(folder / "bad.plist",
                                  particleFile("<key>textureImageData</key><string>" + data + "</string>"));
        ParticleSystem* system = ParticleSystem::create(folder / "bad.plist");
        ASSERT_TRUE(system);
        EXPECT_FALSE(system->getTexture());
    }
    EXPECT_FALSE(ParticleSystem::create(folder / "missing.plist"));
}

}  // namespace
