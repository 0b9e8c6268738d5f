/*
 * Follows textures from a file through the shared TextureCache to the screen, and through the loss
 * of the graphics context. The fixture writes one red picture into a folder of its own and makes
 * that folder the search path, so short names find it. Restoring the context makes textures anew
 * from their source. The cache and the search paths outlive a test, so the destructor resets both.
 */
#include "graphics/Texture.h"

#include <EGL/egl.h>
#include <gmock/gmock.h>

#include "common/LogCatcher.h"
#include "common/Stage.h"
#include "common/TestFolder.h"
#include "files/Files.h"
#include "graphics/Image.h"
#include "graphics/Label.h"
#include "graphics/Renderer.h"
#include "graphics/ShaderCache.h"
#include "graphics/TextureCache.h"

using namespace eng;

namespace {

const Color4 kRed{255, 0, 0, 255};

class TextureTest : public testing::Test {
protected:
    TextureTest() {
        Image image;
        image.initWithPixels(10, 10, red(), true);
        image.saveToFile(folder / "red.png");
        Files::shared().setSearchPaths({folder.path()});
    }
    ~TextureTest() override {
        // The stage is a member and still alive here, so the textures are released while there is
        // a context.
        cache.clear();
        Files::shared().setSearchPaths({""});
    }
    static std::vector<uint8_t> red() {
        std::vector<uint8_t> pixels;
        for (int i = 0; i < 100; ++i) pixels.insert(pixels.end(), {255, 0, 0, 255});
        return pixels;
    }

    TestFolder folder;
    Stage stage{100, 100};
    TextureCache& cache = TextureCache::shared();
};

TEST_F(TextureTest, CacheFindsATextureUnderEveryPathAndDropsUnusedOnes) {
    EXPECT_FALSE(cache.get("red.png"));
    Texture* texture = cache.load("red.png");
    ASSERT_TRUE(texture);
    // The short name and the full path lead to the same entry, so the picture is not loaded twice.
    EXPECT_EQ(cache.load(folder / "red.png"), texture);
    EXPECT_EQ(cache.get("red.png"), texture);

    Files::shared().writeFile(folder / "bad.png", "bad");
    LogCatcher log;
    // The failure is logged once by the reading of the picture and once by the cache, and leaves
    // no entry behind.
    EXPECT_FALSE(cache.load("bad.png"));
    EXPECT_THAT(log.take(),
                testing::ElementsAre(testing::HasSubstr("is refused"), testing::StartsWith("no picture")));
    EXPECT_FALSE(cache.get("bad.png"));

    auto image = Ref<Image>::adopt(new Image);
    image->initWithPixels(10, 10, red(), true);
    Ref<Texture> held = cache.add(image, "any key");
    // Lets go of what was created in this frame. Until then the pool still holds objects, and a
    // texture held by more than the cache counts as used.
    ReleasePool::emptyFramePool();
    cache.removeUnused();
    EXPECT_FALSE(cache.get("red.png"));
    EXPECT_EQ(cache.get("any key"), held);
}

TEST_F(TextureTest, SmallFormatsKeepTheColoursNearly) {
    for (PixelFormat format : {PixelFormat::RGBA4444, PixelFormat::RGB565}) {
        // Sets the default format for one pass of the loop and puts the old one back, which the
        // last line checks.
        PixelFormatScope scope(format);
        // Otherwise the second pass would get the texture of the first, still in the other format.
        cache.clear();
        Sprite* sprite = Sprite::create("red.png");
        sprite->setPosition(50, 50);
        stage.add(sprite);
        // 10 x 10 pixels of 2 bytes each.
        EXPECT_EQ(sprite->getTexture()->getByteCount(), 200u);
        EXPECT_EQ(stage.pixel(50, 50), kRed);
    }
    EXPECT_EQ(Texture::getDefaultFormat(), PixelFormat::RGBA8888);
}

TEST_F(TextureTest, PicturesAndTextsComeBackAfterALostContext) {
    Sprite* sprite = Sprite::create("red.png");
    sprite->setPosition(50, 50);
    stage.add(sprite);
    // The full block fills its whole box, so the label's middle has the plain text colour in any
    // font.
    Label* label = Label::create("█", "", 40);
    label->setPosition(20, 50);
    stage.add(label);
    EXPECT_EQ(stage.pixel(20, 50), Color4());
    unsigned name = sprite->getTexture()->getName();
    // The same context does for a new one: nothing of before is used again.
    Renderer::shared().restoreContext();
    // Another name shows that the texture was made again and not merely kept.
    EXPECT_NE(sprite->getTexture()->getName(), name);
    EXPECT_EQ(stage.pixel(50, 50), kRed);
    EXPECT_EQ(stage.pixel(20, 50), Color4());
}

TEST_F(TextureTest, PicturesComeBackOneByOne) {
    // Weak, so that it tells whether the picture read before is gone without keeping it alive.
    WeakRef<Image> last;
    auto read = [&]() -> Ref<Image> {
        EXPECT_FALSE(last) << "a phone has no room for all of them at once";
        Image* image = Image::create("red.png");
        last = image;
        return image;
    };
    for (const char* key : {"one", "other"}) cache.add(Image::create("red.png"), key)->setSource(read);
    Renderer::shared().restoreContext();
    EXPECT_FALSE(last);
    // The sources refer to variables of this function, so the textures must go before it returns.
    cache.clear();
}

TEST_F(TextureTest, WhatIsMadeWhileTheSurfaceIsAwayIsSeenOnTheNext) {
    // Drops the programs while their context is still current, so they too have to be made again
    // on the next.
    ShaderCache::purgeSharedShaderCache();
    const EGLDisplay display = eglGetCurrentDisplay();
    const EGLSurface surface = eglGetCurrentSurface(EGL_DRAW);
    const EGLContext context = eglGetCurrentContext();
    eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
    Sprite* sprite = Sprite::create("red.png");
    sprite->setPosition(50, 50);
    stage.add(sprite);
    // Without a context there is no texture to name. The sprite exists all the same, and
    // restoreContext makes up for it.
    EXPECT_EQ(sprite->getTexture()->getName(), 0u);
    eglMakeCurrent(display, surface, surface, context);
    Renderer::shared().restoreContext();
    EXPECT_EQ(stage.pixel(50, 50), kRed);
}

}  // namespace
