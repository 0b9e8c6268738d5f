/*
 * Pins down the results of the text helpers: formatting that checks its arguments, number reading,
 * conversion between UTF-8, UTF-16 and UTF-32, cutting and escaping, and the geometry types with
 * their text forms. The tests call these directly and share nothing but the log sink, which one of
 * them replaces and clears again.
 */
#include "core/Format.h"
#include "core/Geometry.h"
#include "core/Log.h"
#include "core/Text.h"

#include <gtest/gtest.h>

namespace {

using namespace eng;

TEST(Format, FillsWhatFits) {
    EXPECT_EQ(format("%s has %d of %u, %.2f%% [%c]", "李", -3, 4000000000u, 1.5f, 'x'),
              "李 has -3 of 4000000000, 1.50% [x]");
    EXPECT_EQ(format("%02d:%-4d|%4s|%-4s|%.1s|%x", 7, 5, "ab", "ab", "ab", 255), "07:5   |  ab|ab  |a|ff");
    EXPECT_EQ(format("%llu %d", uint64_t(1) << 40, int8_t(-1)), "1099511627776 -1");
    EXPECT_EQ(format("100%"), "100%") << "a lone sign stays";
}

TEST(Format, ShowsAValueOfAnotherKindThanItsPlaceholder) {
    // The value decides the form here: 2.5f gets two decimals, 7.0 none, and a precision of 1 does
    // not cut the number 12 to 1.
    EXPECT_EQ(format("%s %s %s %s|%5s|%.1s", -3, 4000000000u, 2.5f, 7.0, 9, 12),
              "-3 4000000000 2.50 7|    9|12");
    EXPECT_EQ(format("%d %u %.2f %c", "five", "30", "12.5", "ab"), "five 30 12.5 ab");
    EXPECT_EQ(format("%.1f%% %d", 5, 12.25f), "5% 12.25");
}

TEST(Format, LeavesTextsAloneThatDoNotFit) {
    int errors = 0;
    setLogSink(
        [&](LogLevel level, std::string_view, std::string_view) { errors += level == LogLevel::Error; });
    // A missing argument, two refused placeholders and an enormous width: each text comes back
    // unchanged, and together they log four errors.
    EXPECT_EQ(format("%s and %s", "one"), "%s and %s");
    EXPECT_EQ(format("%p", "five"), "%p");
    EXPECT_EQ(format("%n", 5), "%n");
    EXPECT_EQ(format("%999999999d", 5), "%999999999d");
    // The sink refers to the local counter, so it has to go before the test ends.
    setLogSink(nullptr);
    EXPECT_EQ(errors, 4);
}

TEST(Text, NumbersCountTheirLeadingDigits) {
    struct Case {
        const char* text;
        int64_t value;
    };
    // The row of twenty nines is beyond 64 bits and gives 0, not the largest number.
    for (auto [text, value] : {Case{"12ab", 12},
                               {" -7", -7},
                               {"+5", 5},
                               {"ab", 0},
                               {"", 0},
                               {"-", 0},
                               {"99999999999999999999", 0},
                               {"3.9", 3}})
        EXPECT_EQ(toInteger(text), value) << text;
    // Base 0 takes the base from the prefix: 0x1F is 16 + 15, and 017 is octal, 8 + 7.
    EXPECT_EQ(toInteger("0x1F", 0), 31);
    EXPECT_EQ(toInteger("017", 0), 15);
    EXPECT_FLOAT_EQ(toFloat(" 2.5px"), 2.5f);
}

TEST(Text, ConvertsBetweenEncodings) {
    std::string text = "a é 李 😀", back;
    std::u16string wide;
    ASSERT_TRUE(toUtf16(text, wide));
    // Seven characters but eight units, as the emoji needs a surrogate pair.
    EXPECT_EQ(wide.size(), 8u);
    ASSERT_TRUE(toUtf8(wide, back));
    EXPECT_EQ(back, text);
    EXPECT_EQ(characterCount(text), 7u);
    for (const char* damaged : {"\xC0\xAF", "\xED\xA0\x80", "\xF5\x80\x80\x80", "\xE6\x9D", "\x80"})
        EXPECT_FALSE(toUtf16(damaged, wide)) << "over-long, surrogate, out of range, cut, stray";
    EXPECT_FALSE(toUtf8(std::u16string_view(u"\xD83D"), back));
    // Both bytes of the cut character are replaced one by one, and z survives.
    EXPECT_EQ(toUtf32("\xE6\x9Dz"), U"\xFFFD\xFFFDz");
}

TEST(Geometry, TransformsMapAndInvert) {
    // A quarter turn and a move: x becomes 10 - y and y becomes 20 + x, so (1, 0) lands on (10,
    // 21).
    AffineTransform turn{0, 1, -1, 0, 10, 20};
    EXPECT_EQ(turn.apply(Point{1, 0}), (Point{10, 21}));
    EXPECT_EQ(turn.then(turn.inverted()), AffineTransform{});
    EXPECT_EQ(turn.apply(Rect(0, 0, 2, 4)), Rect(6, 20, 4, 2));
    // then() applies its argument last: the origin moves to (5, 0) and from there turns to (10,
    // 25).
    AffineTransform moveThenTurn = AffineTransform{1, 0, 0, 1, 5, 0}.then(turn);
    EXPECT_EQ(moveThenTurn.apply(Point{}), (Point{10, 25}));
}

TEST(Geometry, TextsGoBothWays) {
    EXPECT_EQ(toText(Rect(1, 2, 3.5f, 4)), "{{1.000000, 2.000000}, {3.500000, 4.000000}}");
    EXPECT_EQ(toRect("{{1, 2}, {3.5, 4}}"), Rect(1, 2, 3.5f, 4));
    EXPECT_EQ(toRect("{{1, 2}, {3}}"), Rect());
    EXPECT_EQ(toSize("{5,6}"), (Size{5, 6}));
    EXPECT_EQ(toColor("0xFF8000"), (Color3{255, 128, 0}));
    EXPECT_EQ(toUnsigned(-3), 0u);
    EXPECT_EQ(toUnsigned(3.99), 3u);
}

}  // namespace

TEST(Text, ReadsDecimalsToTheNearestNumber) {
    for (auto text :
         {"0", "-0.5", ".5", "7.", "1.5e3", "2E-2", "123456789012345678", "0.30000000000000004", "1.2.3"})
        EXPECT_EQ(findDecimal(text), std::strtod(text, nullptr)) << text;
    for (auto text : {"", "-", ".", "e5", "nan", "inf"}) EXPECT_EQ(findDecimal(text), std::nullopt) << text;
    for (int i = 0; i < 10'000; ++i) {
        std::string text = std::to_string(i * 7919) + "." + std::to_string(i * 104729);
        ASSERT_EQ(findDecimal(text), std::strtod(text.c_str(), nullptr)) << text;
    }
}

TEST(Text, CutsReplacesAndEscapes) {
    EXPECT_EQ(eng::cutCharacters("aé漢b", 3), "aé漢");
    EXPECT_EQ(eng::cutCharacters("ab", 3), "ab");
    // Inserted text is not searched again, or this would not end.
    EXPECT_EQ(eng::replaceAll("a-a", "a", "aa"), "aa-aa");
    EXPECT_EQ(eng::escapeMarkup("[b]x"), "\\[b\\]x");
    EXPECT_EQ(eng::escapeMarkup("漢\\a\\"), "漢\\a\\\u200B") << "or it would escape the next tag";
    EXPECT_EQ(eng::escapeMarkup("a\u202Eb\a\nc"), "ab c");
}
