/*
 * Checks the AES containers, the Base64 text and the MD5 hashes against fixed results and by round
 * trips. Bad input, such as a short key or damaged text, has to give an empty string.
 */
#include "utils/Cipher.h"

#include <gtest/gtest.h>

namespace {
const std::string kKey = "0123456789abcdef";
}

TEST(Cipher, ContainersGiveBackWhatWasPutIn) {
    struct {
        std::string plain;
        size_t size;
    } cases[] = {{"", 16},
                 {"a", 32},
                 {std::string(16, 'b'), 32},
                 {std::string(17, 'c'), 48},
                 {std::string(20, '\0'), 48}};
    // A container takes the text rounded up to blocks of 16 bytes, and one block more: 17 bytes
    // give 32 + 16 = 48. The zeros must come back too, so the length cannot be guessed from
    // padding.
    for (auto& [plain, size] : cases) {
        std::string container = EncodeAES(kKey, plain);
        EXPECT_EQ(container.size(), size);
        // Only the first 16 bytes of the key count, and bytes behind the container are ignored.
        EXPECT_EQ(DecodeAES(kKey + "more", container + "behind"), plain);
    }
    // The block and its cipher text that the AES standard gives as an example.
    std::string key, block;
    for (int i = 0; i < 16; ++i) {
        key += char(i);
        block += char(i * 0x11);
    }
    EXPECT_EQ(EncodeAES(key, block).substr(0, 8), "\x69\xc4\xe0\xd8\x6a\x7b\x04\x30");
}

TEST(Cipher, RefusesWhatIsNoContainer) {
    EXPECT_EQ(DecodeAES(kKey, "too short"), "");
    // The length is a whole number of blocks, so it is the content that gets refused.
    EXPECT_EQ(DecodeAES(kKey, std::string(64, 'x')), "");
    EXPECT_EQ(DecodeAES("short key", EncodeAES(kKey, "text")), "");
    EXPECT_EQ(EncodeAES("short key", "text"), "");
}

TEST(Cipher, Base64InLines) {
    struct {
        std::string bytes, text;
    } cases[] = {
        {"", ""},
        {"Hello", "SGVsbG8="},
        {std::string(48, '\0'), std::string(64, 'A')},
        {std::string(49, '\0'), std::string(64, 'A') + "\nAA=="},
        {std::string(150, '\0'), std::string(64, 'A') + "\n" + std::string(64, 'A') + "\n" +
                                     std::string(64, 'A') + "\n" + std::string(8, 'A')},
    };
    // A line holds 64 characters, which are 48 bytes, and a break comes only between lines: 150
    // bytes make three full lines and 8 characters.
    for (auto& [bytes, text] : cases) {
        EXPECT_EQ(base64_encode(bytes), text);
        EXPECT_EQ(base64_decode(text), bytes);
    }
    EXPECT_EQ(base64_decode(std::string(4000, 'A')), std::string(3000, '\0')) << "one long line";
    EXPECT_EQ(base64_decode("SGV*bG8="), "");
}

TEST(Cipher, Md5) {
    EXPECT_EQ(md5(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
}
