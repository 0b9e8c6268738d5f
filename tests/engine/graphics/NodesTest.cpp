/*
 * Puts nodes on a small stage and reads single pixels back, so that drawing is judged by what is
 * seen and not by how it is done. Most tests follow one path: build a picture in memory, place the
 * node with put(), change a property, then compare stage.pixel() or around() with colours worked
 * out by hand. Stage points count upward from the lower left, while picture rows run from the top
 * down. The Director and the Renderer are shared by the process, so a test that switches something
 * on there also switches it off.
 */
#include <gtest/gtest.h>

#include "common/LogCatcher.h"
#include "common/Stage.h"
#include "common/TestFolder.h"
#include "files/Files.h"
#include "graphics/BitmapLabel.h"
#include "graphics/ClippingNode.h"
#include "graphics/ColorLayer.h"
#include "graphics/Image.h"
#include "graphics/Label.h"
#include "graphics/NineSliceSprite.h"
#include "graphics/RenderTexture.h"
#include "graphics/Renderer.h"
#include "graphics/Sprite.h"
#include "graphics/SpriteBatchNode.h"

using namespace eng;

namespace {

const Color4 kRed{255, 0, 0, 255}, kGreen{0, 255, 0, 255}, kBlue{0, 0, 255, 255}, kWhite,
    kBlack{0, 0, 0, 255};

/// Red and green above, blue and white below, each a quarter.
Texture* quarters(int width = 20, int height = 20) {
    std::vector<uint8_t> pixels;
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            // Integer division sets the borders: with 20 x 20, columns 0 to 9 are the left half
            // and rows 0 to 9 the upper one, because the first row is the top of the picture.
            Color4 c = y < height / 2 ? (x < width / 2 ? kRed : kGreen) : (x < width / 2 ? kBlue : kWhite);
            pixels.insert(pixels.end(), {c.r, c.g, c.b, c.a});
        }
    return eng::create<Texture>([&](Texture* texture) {
        return texture->initWithPixels(pixels, width, height, PixelFormat::RGBA8888);
    });
}

class NodesTest : public testing::Test {
protected:
    // Gives the node back in its own type, so that a call such as setOpacity can follow directly.
    template <class T>
    T* put(T* node, float x, float y) {
        node->setPosition(x, y);
        stage.add(node);
        return node;
    }
    /// The colours around a point: upper left, upper right, lower left, lower right.
    std::vector<Color4> around(float x, float y, float distance = 5) {
        // With the usual distance of 5 the points fall in the middle of the four 10 x 10 quarters
        // of an unscaled 20 x 20 picture. Smaller pictures need a smaller distance.
        return {stage.pixel(x - distance, y + distance), stage.pixel(x + distance, y + distance),
                stage.pixel(x - distance, y - distance), stage.pixel(x + distance, y - distance)};
    }
    using Colors = std::vector<Color4>;
    Stage stage{200, 200};
};

TEST_F(NodesTest, SpriteShowsFlipsTintsAndCuts) {
    Sprite* sprite = put(Sprite::createWithTexture(quarters()), 50, 50);
    EXPECT_EQ(around(50, 50), (Colors{kRed, kGreen, kBlue, kWhite}));
    // The position is the sprite's centre, so it covers 40 to 60 and 39 is the first point
    // outside.
    EXPECT_EQ(stage.pixel(39, 50), kBlack);
    sprite->setFlipX(true);
    EXPECT_EQ(around(50, 50), (Colors{kGreen, kRed, kWhite, kBlue}));
    sprite->setFlipX(false);
    sprite->setColor({255, 0, 0});
    sprite->setOpacity(128);
    // (55, 45) lies in the white quarter. The tint leaves 255 of red, and opacity 128 over black
    // makes 255 * 128 / 255 = 128.
    EXPECT_EQ(stage.pixel(55, 45), (Color4{128, 0, 0, 255}));
    sprite->setColor({});
    sprite->setOpacity(255);
    // The right half of the picture: green above white. The sprite shrinks to 10 points across and
    // covers 45 to 55, hence the distance of 4.
    sprite->setTextureRect({10, 0, 10, 20});
    EXPECT_EQ(around(50, 50, 4), (Colors{kGreen, kGreen, kWhite, kWhite}));
    EXPECT_EQ(sprite->getContentSize(), (Size{10, 20}));
}

TEST_F(NodesTest, TrimmedAndRotatedFramesStandUpright) {
    // The upright picture is 10 wide and 20 high; turned clockwise it fills the whole texture of 20 x 10.
    Texture* texture = quarters(20, 10);
    // The size is given upright, although the texture holds the picture lying down. The offset of
    // 5 puts the 10 wide picture into the right half of the untrimmed 20 x 20, at 50 to 60 on the
    // stage.
    SpriteFrame* frame = SpriteFrame::create(texture, {0, 0, 10, 20}, true, {5, 0}, {20, 20});
    Sprite* sprite = put(Sprite::createWithSpriteFrame(frame), 50, 50);
    EXPECT_EQ(sprite->getContentSize(), (Size{20, 20}));
    // Standing it up turns the texture counterclockwise: green goes from upper right to upper
    // left, white from lower right to upper right, red to lower left and blue to lower right.
    EXPECT_EQ(around(55, 50, 3), (Colors{kGreen, kWhite, kRed, kBlue}));
    EXPECT_EQ(stage.pixel(48, 50), kBlack);
    // Flipping mirrors the trimmed margin too, so the picture moves from 50 to 60 over to 40 to 50
    // and its centre from 55 to 45.
    sprite->setFlipX(true);
    EXPECT_EQ(around(45, 50, 3), (Colors{kWhite, kGreen, kBlue, kRed}));

    LogCatcher log;
    // An unknown frame name gives no sprite and exactly one line in the log.
    EXPECT_FALSE(Sprite::createWithSpriteFrameName("nobody.png"));
    std::vector<std::string> lines = log.take();
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_NE(lines[0].find("Invalid spriteFrameName: nobody.png"), std::string::npos);
}

TEST_F(NodesTest, BatchNodeDrawsItsSpritesInOneGoWithOthersAmongThem) {
    Texture* texture = quarters();
    auto batch = put(SpriteBatchNode::createWithTexture(texture), 0, 0);
    for (int i = 0; i < 50; ++i) {
        Sprite* sprite = Sprite::createWithTexture(texture);
        // The last two sprites stand at 144 and 147 and are the only ones to reach x = 152. Both
        // show their green quarter there, so adding them up still gives pure green.
        sprite->setPosition(float(i * 3), 30);
        sprite->setBlendFunction(BlendFunction::additive());
        batch->addChild(sprite);
    }
    EXPECT_EQ(stage.pixel(152, 35), kGreen);
    EXPECT_EQ(Renderer::shared().getDrawCalls(), 1u);
    // A child that is no sprite is accepted as well. Its order of 1 lifts it over the sprites, and
    // its 40 points of height cover the point at y = 35.
    batch->addChild(ColorLayer::create(kBlue, {200, 40}), 1);
    EXPECT_EQ(stage.pixel(152, 35), kBlue);
    EXPECT_EQ(SpriteBatchNode::create("missing.png"), nullptr);
}

TEST_F(NodesTest, NineSliceKeepsItsCornersAndSharesTooLittleRoom) {
    auto slices =
        NineSliceSprite::createWithSpriteFrame(SpriteFrame::create(quarters(), {0, 0, 20, 20}), {8, 8, 4, 4});
    put(slices, 100, 100);
    slices->setContentSize({100, 60});
    // The node covers 50 to 150 by 70 to 130. Its upper left corner keeps its 8 points, 50 to 58
    // by 122 to 130, and this is the innermost pixel of it.
    EXPECT_EQ(stage.pixel(57, 122), kRed);
    EXPECT_EQ(stage.pixel(143, 122), kGreen);
    EXPECT_EQ(stage.pixel(57, 78), kBlue);
    EXPECT_EQ(stage.pixel(143, 78), kWhite);
    EXPECT_EQ(stage.pixel(49, 100), kBlack);
    // Two corners need 16 points but get 8, so they share the room with 4 points each, and a
    // distance of 2 meets the middle of each. The original size stays that of the frame.
    slices->setPreferredSize({8, 8});
    EXPECT_EQ(around(100, 100, 2), (Colors{kRed, kGreen, kBlue, kWhite}));
    EXPECT_EQ(slices->getOriginalSize(), (Size{20, 20}));
}

TEST_F(NodesTest, ColorLayersFillAndGradientsRun) {
    // A layer is placed by its lower left corner, unlike a sprite: this one covers 0 to 50, and x
    // = 51 is already free.
    put(ColorLayer::create(kRed, {50, 50}), 0, 0)->setOpacity(128);
    put(GradientLayer::create(kRed, kBlue), 100, 0)->setContentSize({50, 100});
    EXPECT_EQ(stage.pixel(25, 25), (Color4{128, 0, 0, 255}));
    EXPECT_EQ(stage.pixel(51, 25), kBlack);
    EXPECT_GT(stage.pixel(120, 99).r, 250);
    EXPECT_GT(stage.pixel(120, 0).b, 250);
    // Halfway up the 100 points red and blue are mixed evenly, about 128 each. The tolerance
    // leaves room for rounding.
    EXPECT_NEAR(stage.pixel(120, 50).r, 128, 3);
    // Without a size a layer takes that of the whole stage.
    EXPECT_EQ(ColorLayer::create()->getContentSize(), (Size{200, 200}));
}

TEST_F(NodesTest, LabelHasItsSizeAtOnceAndItsColours) {
    Label* label = Label::create("MMMM", "", 40);
    // The size is asked for before the label is on the stage or drawn, so it must be measured at
    // once.
    Size size = label->getContentSize();
    EXPECT_GT(size.width, 100);
    EXPECT_GT(size.height, 40);
    put(label, 100, 100);
    label->setFontFillColor({255, 0, 0});
    // A stem of the letter.
    auto brightest = [&] {
        Color4 best = kBlack;
        // Where the strokes lie depends on the font, so the row through the middle is searched for
        // its brightest pixel.
        for (float x = 60; x < 140; ++x)
            if (Color4 c = stage.pixel(x, 100); c.r + c.g + c.b > best.r + best.g + best.b) best = c;
        return best;
    };
    EXPECT_EQ(brightest(), kRed);
    // The node's colour multiplies the fill colour: red times cyan leaves 0 in each channel,
    // black.
    label->setColor({0, 255, 255});
    EXPECT_EQ(brightest(), kBlack);

    // A height of 0 leaves the height free. Four letters do not fit 60 points, so the text wraps
    // and grows taller.
    label->setDimensions({60, 0});
    EXPECT_EQ(label->getContentSize().width, 60);
    EXPECT_GT(label->getContentSize().height, size.height);
    // An empty text keeps the fixed width, has no height and needs no texture.
    label->setString("");
    EXPECT_EQ(label->getContentSize(), (Size{60, 0}));
    EXPECT_EQ(label->getTexture(), nullptr);
}

TEST_F(NodesTest, ClippingShowsChildrenInsideOrOutsideTheStencilAndNests) {
    // The outer stencil lets through 0 to 100 both ways, the inner one the lowest 50 points. Green
    // therefore needs x below 100 and y below 50, and (150, 25) stays black although the inner
    // stencil alone would pass it.
    auto clip = put(ClippingNode::create(ColorLayer::create(kBlack, {100, 100})), 0, 0);
    clip->addChild(ColorLayer::create(kRed, {200, 200}));
    auto inner = ClippingNode::create(ColorLayer::create(kBlack, {200, 50}));
    inner->addChild(ColorLayer::create(kGreen, {200, 200}));
    clip->addChild(inner);
    // Drawn after the clipping node and outside its stencil, this shows that clipping ends with
    // the node.
    put(ColorLayer::create(kBlue, {10, 10}), 190, 190);
    EXPECT_EQ(stage.pixel(50, 25), kGreen);
    EXPECT_EQ(stage.pixel(50, 75), kRed);
    EXPECT_EQ(stage.pixel(150, 25), kBlack);
    EXPECT_EQ(stage.pixel(195, 195), kBlue);
    // Inverting swaps the inside and outside of the inner stencil alone: green moves above y = 50,
    // and x = 150 is still cut off by the outer one.
    inner->setInverted(true);
    EXPECT_EQ(stage.pixel(50, 25), kRed);
    EXPECT_EQ(stage.pixel(50, 75), kGreen);
    EXPECT_EQ(stage.pixel(150, 75), kBlack);
    // The stencil does not count as a child.
    EXPECT_EQ(clip->getChildrenCount(), 2u);
}

TEST_F(NodesTest, ClippingByAPictureLeavesOutWhatTheThresholdDoes) {
    std::vector<uint8_t> pixels(20 * 4);
    // Sets the alpha bytes of columns 10 to 19, so the left half stays transparent. Scaled by 10,
    // the border between the halves lies at x = 100.
    for (size_t i = 10; i < 20; ++i) pixels[i * 4 + 3] = 255;
    auto half = eng::create<Texture>(
        [&](Texture* t) { return t->initWithPixels(pixels, 20, 1, PixelFormat::RGBA8888); });
    Sprite* stencil = Sprite::createWithTexture(half);
    stencil->setScale(10);
    auto clip = put(ClippingNode::create(stencil), 100, 100);
    clip->addChild(ColorLayer::create(kRed, {200, 200}));
    // Children are placed relative to the clipping node at (100, 100), so this moves the layer
    // back over the whole stage.
    clip->getChildren().at(0)->setPosition(-100, -100);
    EXPECT_EQ(stage.pixel(50, 100), kRed);
    // Until now the stencil's whole rectangle counted, transparent or not. With a threshold its
    // pixels of alpha 0 no longer do.
    clip->setAlphaThreshold(0.5f);
    EXPECT_EQ(stage.pixel(50, 100), kBlack);
    EXPECT_EQ(stage.pixel(150, 100), kRed);
}

TEST_F(NodesTest, RenderTextureKeepsWhatIsDrawnUpright) {
    RenderTexture* target = RenderTexture::create(40, 40);
    Sprite* sprite = Sprite::createWithTexture(quarters());
    sprite->setPosition(30, 30);
    Renderer& renderer = Renderer::shared();
    target->beginWithClear({0, 0, 0, 0});
    renderer.setScissorEnabled(true);
    // The sprite covers 20 to 40 both ways in the texture, and this lets through its upper half, y
    // from 30 to 40.
    renderer.setScissor({20, 30, 20, 10});
    sprite->visit();
    target->end();
    // The scissor set between begin and end does not reach the drawing that follows.
    EXPECT_FALSE(renderer.isScissorEnabled());

    // The upper half of the sprite, in the upper right quarter of the texture.
    put(target, 100, 100);
    // The texture stands at 80 to 120, so its y of 30 to 40 appears at 110 to 120. The points at
    // 111 and 119 both lie in the upper half of the sprite, hence the same pair twice.
    EXPECT_EQ(around(110, 115, 4), (Colors{kRed, kGreen, kRed, kGreen}));
    EXPECT_EQ(stage.pixel(106, 106), kBlack);
    Image* image = target->readImage();
    // Image rows count from the top: row 5 of 40 is y = 34 and column 25 is left of the sprite's
    // middle, so it is red. The first pixel keeps the transparency it was cleared with.
    const uint8_t* pixel = &image->getPixels()[(5 * 40 + 25) * 4];
    EXPECT_EQ((Color4{pixel[0], pixel[1], pixel[2], pixel[3]}), kRed);
    EXPECT_EQ(image->getPixels()[3], 0);
}

TEST_F(NodesTest, BitmapLabelWritesWithPartsOfAPicture) {
    TestFolder folder;
    Image picture;
    std::vector<uint8_t> pixels;
    for (int i = 0; i < 20 * 10; ++i) {
        Color4 c = i % 20 < 10 ? kRed : kGreen;
        pixels.insert(pixels.end(), {c.r, c.g, c.b, c.a});
    }
    picture.initWithPixels(20, 10, pixels, true);
    ASSERT_TRUE(picture.saveToFile(folder / "digits.png"));
    Files::shared().writeFile(
        folder / "digits.fnt",
        "common lineHeight=12 base=10\npage id=0 file=\"digits.png\"\nchars count=2\n"
        "char id=48 x=0 y=0 width=10 height=10 xoffset=0 yoffset=1 xadvance=11 page=0\n"
        "char id=49 x=10 y=0 width=10 height=10 xoffset=0 yoffset=1 xadvance=11 page=0\n"
        "kerning first=48 second=49 amount=5\n");
    auto label = put(BitmapLabel::create("0好1", folder / "digits.fnt"), 100, 100);
    ASSERT_TRUE(label->getFont());
    // The character without a glyph takes no room and does not part the pair: 11 for the first
    // digit, 5 of kerning and 11 for the second make 27.
    EXPECT_EQ(label->getContentSize(), (Size{27, 12}));
    // The label starts at 100 - 13.5 = 86.5. The first digit covers 86.5 to 96.5, the second
    // starts 16 later and covers 102.5 to 112.5, and 100 lies in the gap.
    EXPECT_EQ(stage.pixel(88, 100), kRed);
    EXPECT_EQ(stage.pixel(100, 100), kBlack);
    EXPECT_EQ(stage.pixel(105, 100), kGreen);
    // Both digits need 27 points, so they break into two lines of 12 even without a space between
    // them.
    label->setWidth(15);
    EXPECT_EQ(label->getContentSize(), (Size{15, 24}));
    EXPECT_EQ(label->getFont()->characters(), (std::vector<char32_t>{'0', '1'}));
    EXPECT_FALSE(label->getFont()->glyph(U'好'));

    // The length is given because a plain literal would end at the zero byte, and the file is
    // meant to contain it and what follows.
    Files::shared().writeFile(folder / "broken.fnt", std::string_view("char id=48 x=\0\xff", 16));
    LogCatcher log;
    label->setFontFile(folder / "broken.fnt");
    EXPECT_EQ(log.take().size(), 1u);
    EXPECT_EQ(label->getContentSize(), Size());
}

TEST_F(NodesTest, StatisticsStandOverTheScene) {
    put(ColorLayer::create(kRed), 0, 0);
    Director::shared().setDisplayStats(true);
    int others = 0;
    // Counts the pixels of one row that the figures cover, whatever they say.
    for (float x = 0; x < 40; ++x) others += stage.pixel(x, 12) != kRed;
    EXPECT_GT(others, 5);
    Director::shared().setDisplayStats(false);
    EXPECT_EQ(stage.pixel(4, 12), kRed);
}

}  // namespace
