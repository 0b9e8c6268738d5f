#include "core/Text.h"

#include <gtest/gtest.h>

using namespace eng;

TEST(Text, TurnsIntoUtf16AndBack) {
    std::u16string wide;
    std::string narrow;
    ASSERT_TRUE(toUtf16("战士 😀", wide));
    EXPECT_EQ(wide, u"战士 😀");
    ASSERT_TRUE(toUtf8(std::u16string_view(wide), narrow));
    EXPECT_EQ(narrow, "战士 😀");
}

TEST(Text, RefusesDamagedBytes) {
    std::u16string wide;
    std::string narrow;
    EXPECT_FALSE(toUtf16("\xf0\x9f\x98", wide));
    EXPECT_FALSE(toUtf8(u"\xd83d", narrow));
}
