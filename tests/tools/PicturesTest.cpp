#include "Pictures.h"

#include <gtest/gtest.h>

#include "Mistakes.h"
#include "Sounds.h"
#include "support/LogCatcher.h"

namespace {

Canvas drawn(const std::string& parts, bool sound = true) {
    Mistakes mistakes("a.xml");
    Element picture = Element::parse("<picture width='40' height='40'>" + parts + "</picture>", mistakes);
    Canvas canvas = drawPicture(picture, mistakes);
    EXPECT_EQ(mistakes.any(), !sound) << parts;
    return canvas;
}

}  // namespace

TEST(Pictures, ShapesHaveSoftEdgesAndGradients) {
    Canvas box = drawn("<shape inset='10.5,0,0,0' color='#ff0000 #0000ff'/>");
    EXPECT_EQ(box.get(9, 20).a, 0);
    EXPECT_NEAR(box.get(10, 20).a, 0.5, 0.01);
    EXPECT_NEAR(box.get(30, 9).r, 1 - 9.5 / 40, 0.01);
    EXPECT_NEAR(box.get(30, 9).b, 9.5 / 40, 0.01);

    Canvas ring = drawn("<shape points='20,20' radius='15' stroke='4' color='#ffffff80'/>");
    EXPECT_EQ(ring.get(20, 20).a, 0);
    for (int x : {5, 34}) EXPECT_NEAR(ring.get(x, 20).a, 0.5, 0.01);
}

TEST(Pictures, GlyphsKeepOrLoseTheirColours) {
    Pixel red = drawn("<glyph string='🔴'/>").get(20, 20),
          grey = drawn("<glyph string='🔴' grey='true'/>").get(20, 20);
    EXPECT_GT(red.r, 2 * red.b);
    EXPECT_NEAR(red.a, 1, 0.02);
    EXPECT_EQ(grey.r, grey.b);

    LogCatcher log;
    for (const char* wrong :
         {"<glyph string='x'/>", "<glyph string='🔴🔴'/>", "<shape color='red'/>", "<circle/>"})
        drawn(wrong, false);
}

TEST(Sounds, HaveTheirLengthAndPitch) {
    Mistakes mistakes("a.xml");
    std::string wav = synthesise({"sound", {{"notes", "- A4"}, {"step", "1"}, {"ring", "1"}}}, mistakes);
    ASSERT_EQ(wav.size(), 44u + 2 * 2 * 22050);
    auto isNegative = [&](size_t sample) { return int8_t(wav[44 + 2 * sample + 1]) < 0; };
    int waves = 0;
    for (size_t i = 1; i < 22050 * 3 / 2; ++i) waves += isNegative(i) && !isNegative(i - 1);
    EXPECT_NEAR(waves, 220, 1);
}
