#include "Pictures.h"

#include <gtest/gtest.h>

#include <tuple>

#include "Mistakes.h"
#include "Sounds.h"
#include "common/LogCatcher.h"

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

TEST(Pictures, HoldOthersDrawnToTheirSize) {
    Canvas standing = drawn(
        "<picture width='10' height='10' scale='2' foot='20,30' veil='#0000ff80'><shape "
        "color='#ff0000'/></picture>");
    for (auto [x, y, alpha] : {std::tuple(10, 10, 1.f), {29, 29, 1.f}, {9, 20, 0.f}, {20, 30, 0.f}})
        EXPECT_FLOAT_EQ(standing.get(x, y).a, alpha) << x << ' ' << y;
    EXPECT_NEAR(standing.get(20, 20).r, 0.5, 0.01);
    EXPECT_NEAR(standing.get(20, 20).b, 0.5, 0.01);

    Canvas raised =
        drawn("<picture width='40' height='40' above='10'><shape points='0,-10 40,-10 40,0 0,0'/></picture>");
    EXPECT_EQ(raised.get(20, 5).a, 1);
    EXPECT_EQ(raised.get(20, 15).a, 0);
}

TEST(Pictures, LandsAreMadeOfCoursesPatchesAndWhatStandsAbout) {
    Canvas road = drawn("<shape course='10,-5,4 10,20,4 30,45,8'/>");
    EXPECT_EQ(road.get(10, 2).a, 1);
    EXPECT_EQ(road.get(16, 2).a, 0);
    EXPECT_EQ(road.get(26, 39).a, 1);

    Canvas meadow = drawn("<shape patches='6' share='0.3'/>"),
           wood = drawn(
               "<scatter points='4,4 20,4 20,36 4,36' count='12'><picture width='2' "
               "height='2'><shape/></picture></scatter>");
    float patches = 0, near = 0, outside = 0;
    for (int y = 0; y < 40; ++y)
        for (int x = 0; x < 40; ++x) {
            patches += meadow.get(x, y).a / 1600;
            (x < 3 || x > 21 || y < 1 ? outside : near) += wood.get(x, y).a;
        }
    EXPECT_GT(patches, 0.1);
    EXPECT_LT(patches, 0.5);
    EXPECT_GT(near, 20);
    EXPECT_EQ(outside, 0);
    drawn("<scatter count='3'/>", false);
}

TEST(Pictures, OnlyLargeOnesWithoutHolesAreStoredAsPhotos) {
    Canvas photo(1000, 400);
    photo.draw(Shape{{{0, 0}, {1000, 0}, {1000, 400}, {0, 400}}, 9}, {});
    EXPECT_EQ(photo.toBytes()[0], 0xff);
    photo.at(5, 5) = {};
    EXPECT_EQ(photo.toBytes()[0], 0x89);
    EXPECT_EQ(drawn("<shape/>").toBytes()[0], 0x89);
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
