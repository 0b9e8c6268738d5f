/*
 * Steps a stage through time and reads pixels back to see what two rolling widgets show. For the
 * number roller, colour encodes the digit, so a pixel can be turned back into a number; for the
 * reel race, green, red and blue stand for waiting, racing and result. Each fixture puts its
 * widget on the stage in SetUp, and most tests then start a roll, step the clock and look at the
 * window.
 */
#include <gmock/gmock.h>

#include "common/Stage.h"
#include "common/TestFolder.h"
#include "components/DNumberBandit.h"
#include "components/DOneArmBandit.h"
#include "files/Files.h"
#include "graphics/ColorLayer.h"
#include "graphics/Image.h"

using namespace eng;

namespace {

constexpr int kHeight = 20;

struct NumberBanditTest : testing::Test {
    Stage stage{100, 100};
    TestFolder folder;
    DNumberBandit* bandit = nullptr;

    void SetUp() override {
        // Each digit has a red of its own.
        std::vector<uint8_t> pixels;
        // The strip is one pixel wide and 200 rows high. Row 45, for example, belongs to digit 45
        // / 20 = 2 and gets red 120.
        for (int row = 0; row < 10 * kHeight; ++row)
            for (int value : {100 + 10 * (row / kHeight), 0, 0, 255}) pixels.push_back(uint8_t(value));
        Image strip;
        strip.initWithPixels(1, 10 * kHeight, pixels, false);
        strip.saveToFile(folder / "strip.png");
        bandit = DNumberBandit::create(3, kHeight, folder / "strip.png");
        // Stretches the one-pixel strip to ten pixels, so that shown() can read at x = 5.
        bandit->setScaleX(10);
        bandit->setPosition(0, 50);
        stage.add(bandit);
    }
    /// The digit in the window's middle, or -1 when more or less than one shows.
    int shown() {
        // Red 170 gives 7. Black gives -10, which is no digit.
        auto at = [&](float y) { return (stage.pixel(5, y).r - 100) / 10; };
        // The window spans y 50 to 70. Equal colours near both ends mean that no border between
        // digits is in view, and black at 49 and 71 means that nothing spills out.
        bool whole = at(51) == at(69) && stage.pixel(5, 49).r == 0 && stage.pixel(5, 71).r == 0;
        return whole ? at(60) : -1;
    }
};

}  // namespace

TEST_F(NumberBanditTest, RollsToADigit) {
    EXPECT_EQ(shown(), 0);
    bandit->setToTarget(9);
    EXPECT_EQ(shown(), 9);
    bandit->setToTarget(0);
    bandit->start(0.5f, 7);
    // 3 turns and 7 digits, of which 6 are slow.
    EXPECT_FLOAT_EQ(bandit->getDur(), kHeight * 31 / 600.f + 1.2f);
    stage.step(0.4f);
    EXPECT_EQ(shown(), 0);
    // getDur() leaves out the delay of 0.5 s: after 0.4 s plus the duration the roll still lacks
    // 0.1 s, which the next step covers.
    stage.step(bandit->getDur());
    EXPECT_EQ(shown(), -1);
    stage.step(0.2f);
    EXPECT_EQ(shown(), 7);
}

TEST_F(NumberBanditTest, ANewRollTakesTheOldOnesPlace) {
    bandit->start(0, 3);
    stage.step(1);
    bandit->start(0, 5);
    stage.step(bandit->getDur() + 0.1f);
    EXPECT_EQ(shown(), 5);
    bandit->start(0, 8);
    stage.step(0.3f);
    bandit->setToTarget(1);
    // Longer than the broken-off roll would have needed, so a leftover of it would show here.
    stage.step(3);
    EXPECT_EQ(shown(), 1);
    // Its scene ends before it does.
    bandit->start(0, 6);
    stage.step(1);
    // Keeps the bandit alive between leaving the stage and coming back.
    Ref<Node> hold(bandit);
    bandit->removeFromParent();
    stage.add(bandit);
    EXPECT_EQ(shown(), 6);
}

TEST_F(NumberBanditTest, SlowsDownRightWithoutTurns) {
    bandit = DNumberBandit::create(0, kHeight, folder / "strip.png");
    bandit->start(0, 2);
    EXPECT_FLOAT_EQ(bandit->getDur(), kHeight * 4 / 600.f + 1.2f);
}

namespace {

struct OneArmBanditTest : testing::Test, Object, DOneArmBanditDelegate {
    Stage stage{300, 300};
    Node* result = ColorLayer::create({0, 0, 255, 255}, {100, 80});
    DOneArmBandit* bandit =
        DOneArmBandit::create(ColorLayer::create({0, 255, 0, 255}, {100, 80}), this, {100, 80});
    int starts = 0, ends = 0;

    void SetUp() override {
        bandit->setPosition(100, 100);
        stage.add(bandit);
        auto reels = Array::create();
        for (int i = 0; i < 5; ++i) reels->add(ColorLayer::create({255, 0, 0, 255}, {100, 80}));
        bandit->setData(result, reels);
    }
    void onStart(Node* node) override { starts += node == bandit; }
    void onComplete(Node* node) override { ends += node == bandit; }
};

}  // namespace

TEST_F(OneArmBanditTest, ReelsRaceUntilTheResultRests) {
    EXPECT_EQ(stage.pixel(150, 140), Color4(0, 255, 0, 255));
    for (int race = 1; race <= 2; ++race) {
        bandit->start();
        // A second start and new data during a race must change nothing: starts goes up by one,
        // and the blue result still appears at the end.
        bandit->start();
        bandit->setData(nullptr, Array::create());
        EXPECT_EQ(starts, race);
        bool red = false;
        // Thirty steps make 3.0 s, when the race must still be on; the 0.3 s after the loop must
        // end it.
        for (int i = 0; i < 30; ++i) {
            stage.step(0.1f);
            red |= stage.pixel(150, 140) == Color4(255, 0, 0, 255);
            // Only the window shows anything.
            EXPECT_EQ(stage.pixel(150, 190).a, stage.pixel(10, 10).a);
            EXPECT_EQ(stage.pixel(150, 90).r, 0);
        }
        EXPECT_TRUE(red);
        EXPECT_EQ(ends, race - 1);
        stage.step(0.3f);
        EXPECT_EQ(ends, race);
        EXPECT_EQ(stage.pixel(150, 140), Color4(0, 0, 255, 255));
    }
}

TEST_F(OneArmBanditTest, SomeReelsMayBeMissing) {
    bandit->setData(nullptr, Array::create());
    bandit->start();
    stage.step(3.4f);
    EXPECT_EQ(ends, 1);
}
