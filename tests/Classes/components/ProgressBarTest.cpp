/*
 * Checks a progress bar that slides a masked picture to its value, along with its flash, its
 * shine, its colours and the number actions. The fixture builds the bar from blank sprites of
 * known size, so the value on show can be worked out from the bar's position alone. The value that
 * was set counts at once, while the one on show follows as the stage steps through time. Most
 * checks compare the two at chosen moments. Where the result depends on textures or masks, the
 * tests read pixels from the stage instead.
 */
#include "components/DProgressBar.h"

#include <gtest/gtest.h>

#include "common/LogCatcher.h"
#include "common/Pictures.h"
#include "common/SampleResources.h"
#include "common/Stage.h"
#include "components/DCCBReader.h"
#include "components/DMaskedSprite.h"
#include "components/DSprite.h"
#include "components/NumberBy.h"
#include "graphics/ShaderCache.h"
#include "graphics/SpriteFrame.h"
#include "utils/UIUtil.h"

using namespace eng;

namespace {

// Records each number that an action passes to it, so a test can look at the whole course and not
// just at the end.
struct Counter : Node {
    std::vector<float> values;
    void count(float value) { values.push_back(value); }
};

struct ProgressBarTest : testing::Test {
    SampleResources resources;
    Stage stage;
    DMaskedSprite* bar = DMaskedSprite::create();
    DProgressBar* progress = nullptr;

    void SetUp() override {
        auto background = Sprite::create();
        background->setTextureRect({0, 0, 120, 20});
        bar->setTextureRect({0, 0, 102, 10});
        progress = DProgressBar::create(background, bar);
        stage.add(progress);
    }
    /// Where the front of the bar is, from 0 to 1.
    float shown() const { return 1 + (bar->getPositionX() - 60) / 100; }
};

}  // namespace

TEST_F(ProgressBarTest, SlidesToItsValue) {
    EXPECT_EQ(progress->getContentSize(), Size(120, 20));
    EXPECT_EQ(shown(), 1);
    // A value below 0 is raised to 0, and a duration this short counts as none: the bar is there
    // before a frame has passed.
    progress->setPercent(-0.2f, 1e-8f);
    EXPECT_EQ(shown(), 0);
    // 1.5 is cut to 1. Asking for 1 again right away must not disturb the slide.
    for (float wrong : {1.5f, 1.f}) {
        progress->setPercent(wrong, 1);
        EXPECT_EQ(progress->getPercent(), 1);
    }
    stage.step(0.5f);
    EXPECT_NEAR(shown(), 0.5f, 0.03f);
    // On from where it is.
    progress->setPercent(0.2f, 1);
    EXPECT_NEAR(shown(), 0.5f, 0.03f);
    stage.step(1.1f);
    EXPECT_FLOAT_EQ(shown(), 0.2f);
    // Not a number passes through ordinary comparisons unnoticed, so it needs its own case and
    // ends up as 0.
    progress->setPercent(std::nanf(""), 0);
    EXPECT_EQ(progress->getPercent(), 0);
}

TEST_F(ProgressBarTest, ANewLevelFillsTheBarFirst) {
    // The flash is the last child and the shine the one at index 2, so the tests here depend on
    // the order in which the bar adds its parts.
    auto flash = as<ColorNode>(progress->getChildren().last());
    EXPECT_FALSE(flash->isVisible());
    progress->setPercent(0.8f, 0);
    // With a new level the bar first runs from 0.8 to 1 and then from 0 to 0.3, and each way takes
    // the full 2 seconds.
    progress->setPercentWithFlash(0.3f, 2, 1, true);
    stage.step(1);
    // One second is half of the first way, so the bar is between 0.8 and 1.
    EXPECT_NEAR(shown(), 0.9f, 0.02f);
    EXPECT_TRUE(flash->isVisible());
    // The flash rides on the front of the bar, measured on the background's width of 120: at 0.9
    // it stands at 108.
    EXPECT_FLOAT_EQ(flash->getPositionX(), shown() * 120);
    stage.step(2);
    // Three seconds in, half of the second way: 0.15 of 0.3.
    EXPECT_NEAR(shown(), 0.15f, 0.02f);
    stage.step(1.3f);
    // The bar arrived after 4 seconds, and 0.3 seconds later the flash is about half gone.
    EXPECT_NEAR(flash->getOpacity(), 127, 20);
    progress->setPercentWithFlash(0.3f, 2, 0, true);
    stage.step(1);
    // A new run gives the half faded flash its full strength back.
    EXPECT_EQ(flash->getOpacity(), 255);
    // What was cut short counts as done.
    progress->setPercentWithFlash(0.5f, 1, 0, false);
    stage.frame();
    // The run before was on its way to 1, but its target was 0.3, so this one starts there.
    EXPECT_NEAR(shown(), 0.3f, 0.02f);
    stage.step(1.1f);
    EXPECT_FLOAT_EQ(shown(), 0.5f);
}

TEST_F(ProgressBarTest, ComesBackWithItsValue) {
    progress->setPercentWithFlash(0.4f, 1, 0, true);
    stage.step(0.5f);
    // Holds the bar while it has no parent.
    Ref<Node> hold(progress);
    progress->removeFromParent();
    stage.add(progress);
    // Leaving the scene ends the run: the bar comes back at its target and without the flash.
    EXPECT_FLOAT_EQ(shown(), 0.4f);
    EXPECT_FALSE(progress->getChildren().last()->isVisible());
}

TEST_F(ProgressBarTest, TakesTheColorOfItsPercent) {
    const Color3 red{255, 0, 0}, green{0, 255, 0};
    progress->setColorWithPercent(red, 50);
    progress->setColorWithPercent(green, 101);
    // Thresholds outside 0 to 100 are ignored. Were this one kept, the bar would turn green at 40
    // percent below.
    progress->setColorWithPercent(green, -1);
    progress->setPercent(0.4f, 0);
    EXPECT_EQ(bar->getColor(), Color3());
    progress->setPercent(0.7f, 0);
    EXPECT_EQ(bar->getColor(), red);
    progress->setPercent(0.2f, 0);
    // No threshold is at or below 20 percent yet, so the bar keeps the colour it has.
    EXPECT_EQ(bar->getColor(), red);
    progress->setColorWithPercent(green, 20);
    progress->setPercent(0.2f, 0);
    // A threshold counts from its own value on, so 20 applies at exactly 20 percent.
    EXPECT_EQ(bar->getColor(), green);
}

TEST_F(ProgressBarTest, TheShineBreathesUntilTheNextValue) {
    auto shine = as<DMaskedSprite>(progress->getChildren().at(2));
    progress->setShining(true);
    progress->setPercentWithShine(0.5f);
    progress->setPercentWithShine(0.6f);
    // The second call replaces the running breath; two at once would both write the opacity.
    EXPECT_EQ(progress->getRunningActionsCount(), 1u);
    stage.step(1.6f);
    EXPECT_NEAR(shine->getOpacity(), 255, 5);
    stage.step(0.8f);
    EXPECT_NEAR(shine->getOpacity(), 127, 5);
    progress->setPercent(1, 0);
    stage.step(0.4f);
    // The breath stopped where it was: had it gone on, 0.4 seconds would have taken it well away
    // from 127.
    EXPECT_NEAR(shine->getOpacity(), 127, 5);
    EXPECT_TRUE(shine->isVisible());
}

TEST_F(ProgressBarTest, ALayoutMayGiveThePicturesAfterTheValue) {
    // Replaces the program stored under this key by one built from the real mask shader, before
    // the bar that is to be drawn with it exists.
    UIUtil::shaderForKey("shader_mask", ShaderCache::vertexSource(),
                         Files::shared().readText("shader/mask.fsh"));
    const Color4 red{255, 0, 0, 255}, black{0, 0, 0, 255};
    auto frame = [](const char* name, float width, Color4 color) {
        addPicture(name, int(width), 10, color);
        return SpriteFrame::create(TextureCache::shared().get(name), {0, 0, width, 10});
    };
    auto late = eng::create<DProgressBar>();
    late->setPosition(320, 500);
    stage.add(late);
    late->setPercent(0.5f, 0);
    late->setBgSpriteFrame(frame("back.png", 120, black));
    late->setBarSpriteFrame(frame("bar.png", 100, red));
    // As every mask, it ends within its picture.
    std::vector<uint8_t> mask(100 * 10 * 4, 255);
    // A row has 100 * 4 = 400 bytes, so offsets 3 and 399 are the alpha of its first and last
    // pixel.
    for (size_t row = 0; row < 10; ++row) mask[row * 400 + 3] = mask[row * 400 + 399] = 0;
    auto image = make<Image>();
    image->initWithPixels(100, 10, std::move(mask), true);
    late->setMaskSpriteFrame(
        SpriteFrame::create(TextureCache::shared().add(image, "late mask"), {0, 0, 100, 10}));
    // The bar goes from 270 to 370.
    const auto colorsAt = [&] {
        return std::array{stage.pixel(265, 500), stage.pixel(300, 500), stage.pixel(340, 500)};
    };
    // At 0.5 the front is at 320: 265 is background, 300 lies in the bar and 340 beyond it.
    EXPECT_EQ(colorsAt(), (std::array{black, red, black}));

    late->setShining(true);
    late->setPercentWithShine(0.8f);
    stage.step(1.6f);
    // At 0.8 the preview reaches 350, so 340 is now covered and 360 is not. After 1.6 seconds the
    // shine is at its brightest.
    EXPECT_NEAR(stage.pixel(340, 500).r, 255, 10) << "the preview has the bar's picture";
    EXPECT_EQ(stage.pixel(265, 500), black);
    EXPECT_EQ(stage.pixel(360, 500), black);
}

TEST(DSprite, EachCornerOfAColorRunHasItsOwn) {
    Stage stage(100, 100);
    addPicture("white.png", 100, 100);
    auto sprite = DSprite::create("white.png");
    sprite->setPosition(50, 50);
    stage.add(sprite);
    const Color3 colors[] = {{255, 0, 0}, {0, 255, 0}, {0, 0, 255}, {255, 255, 0}};
    sprite->setColor(colors[0], colors[1], colors[2], colors[3]);
    for (int i = 0; Point corner : {Point{2, 97}, {97, 97}, {2, 2}, {97, 2}}) {
        const Color4 shown = stage.pixel(corner.x, corner.y);
        // A pixel about 2.5 in from both edges already takes some 5 percent from other corners, up
        // to 13 of 255, which the tolerance of 15 allows for.
        EXPECT_NEAR(shown.r, colors[i].r, 15) << i;
        EXPECT_NEAR(shown.g, colors[i].g, 15) << i;
        EXPECT_NEAR(shown.b, colors[i].b, 15) << i;
        ++i;
    }
}

TEST_F(ProgressBarTest, StandsWithoutPictures) {
    // Catches what is logged about the missing pictures.
    LogCatcher log;
    auto empty = DProgressBar::create("none.png", "none.png", "none.png");
    ASSERT_TRUE(empty);
    empty->setPercentWithFlash(0.5f, 0, 0, true);
    EXPECT_EQ(empty->getPercent(), 0.5f);
}

TEST_F(ProgressBarTest, NumbersEndExactly) {
    auto counter = make<Counter>();
    stage.add(counter);
    counter->runAction(NumberTo::create(1, 10, 0.1f, &Counter::count));
    stage.step(1.1f);
    // Compared without tolerance: the last step must hand over the target itself, as 10 plus the
    // difference may be off by a rounding error.
    EXPECT_EQ(counter->values.back(), 0.1f);
    // Sorted from the back means that the values never rise on the way from 10 down to 0.1.
    EXPECT_TRUE(std::is_sorted(counter->values.rbegin(), counter->values.rend()));
    counter->runAction(NumberBy::create(0.5f, 3, 4, &Counter::count));
    stage.step(0.6f);
    // Starts at 3 and adds 4.
    EXPECT_EQ(counter->values.back(), 7);
}
