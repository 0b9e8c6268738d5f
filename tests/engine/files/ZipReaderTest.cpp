/*
 * Builds archives in memory, some sound and some falsified, and walks through them with ZipReader.
 * unpack() does the walk: it opens the file, asks for the number of entries, then opens each and
 * reads it until nothing is left. All contents come back as one text, so the tests compare texts,
 * lengths or the last character.
 */
#include "files/ZipReader.h"

#include <gtest/gtest.h>

#include <fstream>

#include "common/TestFolder.h"
#include "common/ZipBuilder.h"

using eng::ZipReader;

namespace {

class ZipReaderTest : public testing::Test {
protected:
    /// "name=content" of each entry, "!" where reading fails, which also ends it.
    std::string unpack(const std::string& archive) {
        std::ofstream(folder / "a.zip") << archive;
        ZipReader zip;
        if (!zip.open(folder / "a.zip")) return "no archive";
        if (zip.entryCount() < 0) return "no list";
        std::string result;
        for (int i = 0; i < zip.entryCount(); ++i) {
            // open() already stands on the first entry, so next() is needed from the second on.
            if (i > 0 && !zip.next()) return result + "!";
            if (zip.entryName().empty() || !zip.openEntry()) return result + "!";
            result += zip.entryName() + "=";
            uint8_t piece[8192];
            int count;
            // read() gives a number of bytes, 0 at the end and a negative number on failure; what
            // came before a failure stays in the result.
            while ((count = zip.read(piece)) > 0)
                result.append(reinterpret_cast<char*>(piece), size_t(count));
            if (count < 0) return result + "!";
            result += ";";
        }
        return result;
    }
    TestFolder folder;
};

TEST_F(ZipReaderTest, ReadsEntriesInTheirOrder) {
    std::string large;
    // Over 200,000 characters, so that an entry takes many reads of at most 8192 bytes.
    for (int i = 0; i < 30000; ++i) large += std::to_string(i * 7919);
    ZipBuilder zip;
    zip.add(ZipBuilder::stored("ui/", ""))
        .add(ZipBuilder::deflated("ui/large", large))
        .add(ZipBuilder::stored("ui/plain", large))
        .add(ZipBuilder::deflated("empty", ""));
    EXPECT_EQ(unpack(zip.bytes()), "ui/=;ui/large=" + large + ";ui/plain=" + large + ";empty=;");
    EXPECT_EQ(unpack(ZipBuilder().bytes()), "");
    ZipReader missing;
    EXPECT_FALSE(missing.open(folder / "missing.zip"));
}

TEST_F(ZipReaderTest, RefusesEntriesThatLie) {
    const std::string content(100000, 'x');
    // The sizes lie in both directions about 100,000 bytes: 10, and nearly 4 GB. The last name is
    // built with its length, as its zero byte would otherwise end it.
    struct Case {
        const char* what;
        void (*change)(ZipBuilder::Entry&);
    } cases[] = {
        {"larger than stated", [](auto& entry) { entry.size = 10; }},
        {"smaller than stated", [](auto& entry) { entry.size = 0xfffffff0; }},
        {"wrong checksum", [](auto& entry) { entry.checksum ^= 1; }},
        {"cut", [](auto& entry) { entry.packed.resize(entry.packed.size() / 2); }},
        {"unknown packing", [](auto& entry) { entry.method = 12; }},
        {"enciphered", [](auto& entry) { entry.flags = 1; }},
        {"elsewhere", [](auto& entry) { entry.offset = 0x7fffffff; }},
        {"name too long", [](auto& entry) { entry.name = std::string(512, 'n'); }},
        {"name with an end inside", [](auto& entry) { entry.name = std::string("a\0b", 3); }},
    };
    for (auto& [what, change] : cases) {
        for (auto make : {&ZipBuilder::stored, &ZipBuilder::deflated}) {
            auto entry = make("a", content);
            change(entry);
            // Just the last character counts, since a lie such as a wrong checksum may show after
            // content has come out.
            EXPECT_EQ(unpack(ZipBuilder().add(entry).bytes()).back(), '!') << what;
        }
    }
}

TEST_F(ZipReaderTest, RefusesEntriesThatShareTheirData) {
    ZipBuilder zip;
    auto entry = ZipBuilder::deflated("a", std::string(5000000, 'x'));
    zip.add(entry);
    entry.offset = 0;
    // Twenty more entries in the list, all pointing to offset 0, where the first one lies.
    for (int i = 0; i < 20; ++i) zip.add(entry);
    std::string bytes = zip.bytes();
    // A local header takes 30 bytes, followed by the name of one letter and the packed data; there
    // the second copy begins. The list begins at its first signature.
    size_t second = 30 + 1 + entry.packed.size(), list = bytes.find("PK\1\2");
    // Drops the twenty copies but keeps their list entries, so one small piece of data is claimed
    // 21 times.
    bytes.erase(second, list - second);
    // The end record must point to where the list now begins.
    for (int i = 0; i < 4; ++i) bytes[bytes.size() - 6 + size_t(i)] = char(second >> 8 * i);
    // The first entry with its name, signs and a failure mark makes 5,000,004 characters; a second
    // would go far beyond the limit.
    EXPECT_LT(unpack(bytes).size(), 5000010u);
}

TEST_F(ZipReaderTest, SurvivesDamage) {
    std::string content = "some content that can be packed, packed, packed";
    std::string whole =
        ZipBuilder().add(ZipBuilder::deflated("a", content)).add(ZipBuilder::stored("b", content)).bytes();
    const std::string sound = unpack(whole);
    // The end record closes the file, so each cut takes some of it away and open() fails.
    for (size_t length = 0; length < whole.size(); ++length)
        EXPECT_EQ(unpack(whole.substr(0, length)), "no archive") << length;
    for (size_t bit = 0; bit < whole.size() * 8; bit += 3) {
        std::string flipped = whole;
        flipped[bit / 8] ^= char(1 << bit % 8);
        // One character more is allowed, for a failure mark after both entries came out whole.
        EXPECT_LE(unpack(flipped).size(), sound.size() + 1) << bit;
    }
}

}  // namespace
