/*
 * Checks how text is broken into lines, measured and drawn with the fonts of the system, and how
 * damaged font files are borne. Drawn pictures are judged by Extent, the box around their covered
 * pixels, mostly with tolerances, as the exact shapes depend on the installed font. Loaded fonts
 * are kept until purgeFonts(), so a test that changes a font file under the same name has to purge
 * before it draws.
 */
#include "graphics/Font.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <fstream>

#include "common/LogCatcher.h"
#include "common/TestFolder.h"
#include "core/Text.h"
#include "files/Files.h"
#include "graphics/Image.h"
#include "graphics/LineBreak.h"
#include "graphics/SystemFonts.h"

using namespace eng;

namespace {

TEST(LineBreakTest, LinesEndAfterBlanksAndBesideChineseCharacters) {
    // Expected lines are joined by a bar. A blank at a break belongs to neither line, and a word
    // wider than a line is cut. Four Chinese characters fill a line, but as a comma may not begin
    // the next, the character before it moves down too.
    struct Case {
        const char *text, *lines;
    };
    // Latin characters are 1 wide, Chinese ones 2; eight fit into a line.
    const Case cases[] = {
        {"one two three", "one two|three"},   {"extraordinary", "extraord|inary"},
        {"你好世界再见", "你好世界|再见"},    {"你好世界，再见", "你好世|界，再见"},
        {"你好hello世界", "你好|hello世|界"}, {"a\n\nb", "a||b"},
        {"12345678 9", "12345678|9"},         {"", ""},
    };
    for (const Case& c : cases) {
        std::string lines;
        breakText(
            toUtf32(c.text), 8, [](char32_t character) { return character < 256 ? 1.0f : 2.0f; },
            [&](std::u32string_view line) { lines += "|" + toUtf8(line); });
        // Each line puts a bar in front, so the first is dropped. Empty text must still give one
        // empty line, or substr() would throw.
        EXPECT_EQ(lines.substr(1), c.lines);
    }
}

/// Leftmost, rightmost, upper and lower pixel that is covered.
struct Extent {
    // Starts inside out, so the first covered pixel sets all four bounds; a picture without one
    // gives a negative size.
    int left = 9999, right = -1, top = 9999, bottom = -1;
    // The distance between the outermost pixels, one less than their number.
    Size size() const { return {float(right - left), float(bottom - top)}; }
    explicit Extent(const Image& image, int least = 128) {
        for (int y = 0; y < image.getHeight(); ++y)
            for (int x = 0; x < image.getWidth(); ++x) {
                if (image.getPixels()[size_t(y * image.getWidth() + x) * 4 + 3] < least) continue;
                left = std::min(left, x);
                right = std::max(right, x);
                top = std::min(top, y);
                bottom = std::max(bottom, y);
            }
    }
};

TEST(FontTest, TextsAreAlignedInTheirDimensionsAndOutlined) {
    FontDefinition font;
    font.fontSize = 40;
    font.dimensions = {200, 200};
    Extent middle(*drawText("中", font));
    // Centred across and at the top unless told otherwise: the middle of 200 pixels is 100.
    EXPECT_NEAR((middle.left + middle.right) / 2, 100, 3);
    EXPECT_LT(middle.top, 20);
    EXPECT_NEAR(middle.right - middle.left, 32, 6);
    font.alignment = TextAlignment::Right;
    font.verticalAlignment = VerticalTextAlignment::Bottom;
    Extent corner(*drawText("中", font));
    EXPECT_GT(corner.right, 190);
    EXPECT_GT(corner.bottom, 180);

    font.dimensions = {};
    Size plain = measureText("中", font);
    font.strokeEnabled = true;
    font.strokeSize = 3;
    // A stroke of 3 goes around all sides, which adds 6 to the width and to the height.
    EXPECT_EQ(measureText("中", font), (Size{plain.width + 6, plain.height + 6}));
    Extent outlined(*drawText("中", font));
    EXPECT_NEAR(outlined.right - outlined.left, middle.right - middle.left + 6, 1);
}

TEST(FontTest, NoLetterIsCutOff) {
    for (float size : {12.f, 18.f, 24.f, 40.f}) {
        FontDefinition font;
        font.fontSize = size;
        Ref<Image> text = drawText("gjÅ国|f", font);
        FontDefinition roomy = font;
        // With 20 pixels more each way nothing touches the edge, so equal extents mean that the
        // tight picture cut nothing off. The low limit of 20 lets faint edge pixels count as well.
        roomy.dimensions = {float(text->getWidth() + 20), float(text->getHeight() + 20)};
        roomy.verticalAlignment = VerticalTextAlignment::Center;
        EXPECT_EQ(Extent(*text, 20).size(), Extent(*drawText("gjÅ国|f", roomy), 20).size()) << size;
    }
}

TEST(FontTest, UnknownFontsGiveTheDefaultAndDamagedFilesALine) {
    TestFolder folder;
    Files::shared().writeFile(folder / "bad.ttf", "no font at all");
    FontDefinition font;
    Size size = measureText("text", font);
    font.fontName = "No Such Family";
    EXPECT_EQ(measureText("text", font), size);
    LogCatcher log;
    font.fontName = folder / "bad.ttf";
    EXPECT_EQ(measureText("text", font), size);
    EXPECT_EQ(log.take().size(), 1u);
    purgeFonts();
    EXPECT_EQ(drawText("", font), nullptr);
    font.dimensions = {1e9f, 1e9f};
    // A billion units each way must be limited to an area of 16,777,216, as of 4096 x 4096.
    EXPECT_LE(measureText("text", font).width * measureText("text", font).height, 1 << 24);
}

TEST(FontTest, DamagedFontsDoNoHarm) {
    TestFolder folder;
    const std::string whole = Files::shared().readText(findSystemFont("").path);
    FontDefinition font;
    font.fontName = folder / "damaged.ttf";
    font.fontSize = 200;
    LogCatcher log;
    // Replaces the file under the same name, draws from it and gives the number of lines logged.
    auto draw = [&](const std::string& bytes) {
        std::ofstream(font.fontName) << bytes;
        purgeFonts();
        drawText("Ag1", font);
        return log.take().size();
    };
    EXPECT_EQ(draw(whole), 0u);
    // At most one line, not exactly one, since a longer piece may still hold all that the three
    // letters need.
    for (size_t size = 1; size < whole.size(); size *= 2) EXPECT_LE(draw(whole.substr(0, size)), 1u) << size;
    // The table of contents, and places all over the file.
    for (size_t i = 0; i < 200; ++i) {
        std::string flipped = whole;
        // The first hundred rounds hit bytes 1, 5, 9 and so on up to 397, the others step through
        // the file by hundredths.
        flipped[i < 100 ? 4 * i + 1 : whole.size() / 100 * (i - 100)] ^= char(1 << i % 8);
        EXPECT_LE(draw(flipped), 1u) << i;
    }
    // As if each letter were a thousand times as large.
    std::string huge = whole;
    size_t head = 0;
    // In the table directory, the tag is followed by a checksum of four bytes and then the table's
    // offset, highest byte first, at 8 to 11 after the start of the tag.
    for (int i = 3; i >= 0; --i) head |= size_t(uint8_t(huge[huge.find("head") + 11 - size_t(i)])) << 8 * i;
    // Byte 18 of this table begins the units per em. They become 16, the least the format allows,
    // where 1000 or 2048 are usual, so the outlines grow enormously.
    huge[head + 18] = 0, huge[head + 19] = 16;
    EXPECT_LE(draw(huge), 1u);
    purgeFonts();
}

}  // namespace
