/*
 * Reads hand-written bytes with ByteReader and checks the values, and that an error, once made,
 * stays.
 */
#include "core/ByteReader.h"

#include "gtest/gtest.h"

using eng::ByteReader;

TEST(ByteReader, ReadsNumbersAndTexts) {
    // The length is given because the bytes contain zeros. AC 02 is 0x2C + 2 * 128 = 300; the
    // signed 3 stands for -2.
    ByteReader reader(std::string_view("\x07\x34\x12\x00\x00\x80\x3f\xac\x02\x03hello", 15));
    EXPECT_EQ(reader.byte(), 7);
    EXPECT_EQ(reader.number<uint16_t>(), 0x1234);
    EXPECT_EQ(reader.number<float>(), 1.0f);
    EXPECT_EQ(reader.varint(), 300u);
    EXPECT_EQ(reader.signedVarint(), -2);
    EXPECT_EQ(reader.part(5).bytes(5), "hello");
    EXPECT_FALSE(reader.failed());
    EXPECT_EQ(reader.byte(), 0);
    EXPECT_TRUE(reader.failed());
}

TEST(ByteReader, TakesNoFloatThatFitsNoInteger) {
    // NaN, minus infinity and 1e10 are each read as 0 without counting as an error; the last
    // number is a plain 1.
    ByteReader reader(
        std::string_view("\x00\x00\xc0\x7f\x00\x00\x80\xff\xf9\x02\x15\x50\x00\x00\x80\x3f", 16));
    for (float expected : {0, 0, 0, 1}) EXPECT_EQ(reader.number<float>(), expected);
    EXPECT_FALSE(reader.failed());
}

TEST(ByteReader, StaysFailedAfterDamage) {
    // Each byte says that another follows, so the number never ends.
    ByteReader endless("\xff\xff\xff\xff\xff\xff");
    EXPECT_EQ(endless.varint(), 0u);
    EXPECT_TRUE(endless.failed());

    ByteReader tooShort("abc");
    EXPECT_EQ(tooShort.bytes(4), "");
    // A read that asks for too much uses up the rest, and parts taken afterwards have failed too.
    EXPECT_EQ(tooShort.left(), 0u);
    EXPECT_TRUE(tooShort.part(0).failed());
}
