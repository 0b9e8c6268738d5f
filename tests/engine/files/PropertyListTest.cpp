/*
 * Writes property lists into a temporary folder and reads them back. One test checks the values of
 * a sound list, the other feeds in cut, malformed and altered ones, where a refusal must give null
 * and one log line. Both use the fixture's read(), which overwrites the same file each time.
 */
#include "files/PropertyList.h"

#include <gtest/gtest.h>

#include <fstream>
#include <thread>

#include "common/LogCatcher.h"
#include "common/TestFolder.h"
#include "core/Array.h"
#include "core/Values.h"

using eng::Array;
using eng::Dictionary;
using eng::Ref;
using eng::String;

namespace {

const std::string kList = R"(<?xml version="1.0" encoding="UTF-8"?>
<!DOCTYPE plist SYSTEM "list.dtd">
<plist version="1.0"><dict>
    <key>frames</key>
    <dict>
        <key>a&amp;b.png</key>
        <dict>
            <key>frame</key><string>{{2, 4}, {10, 20}}</string>
            <key>rotated</key><true/>
            <key>scale</key><real>1.5</real>
            <key>offset</key><integer>-3</integer>
        </dict>
    </dict>
    <key>names</key>
    <array><string>one</string><string/></array>
</dict></plist>
)";

class PropertyListTest : public testing::Test {
protected:
    Ref<Dictionary> read(const std::string& text) {
        std::ofstream(folder / "a.plist") << text;
        return eng::readPropertyList(folder / "a.plist");
    }
    TestFolder folder;
};

TEST_F(PropertyListTest, GivesItsValuesAsObjects) {
    Ref<Dictionary> list;
    // The list has to outlive the thread that read it.
    std::thread([&] { list = read(kList); }).join();
    ASSERT_TRUE(list);
    auto frame = list->get<Dictionary>("frames")->get<Dictionary>("a&b.png");
    EXPECT_EQ(frame->get<String>("frame")->get(), "{{2, 4}, {10, 20}}");
    // Truth values and numbers are String objects as well, and true reads as 1.
    EXPECT_EQ(frame->get<String>("rotated")->intValue(), 1);
    EXPECT_EQ(frame->get<String>("scale")->floatValue(), 1.5f);
    EXPECT_EQ(frame->get<String>("offset")->intValue(), -3);
    auto names = list->get<Array>("names");
    ASSERT_EQ(names->count(), 2u);
    EXPECT_EQ(names->at<String>(1)->get(), "");
}

TEST_F(PropertyListTest, RefusesDamage) {
    LogCatcher log;
    // So many open arrays would exhaust the stack of a reader that recurses without a limit.
    std::string deep;
    for (int i = 0; i < 100000; ++i) deep += "<array>";
    // In turn: a list cut in half, an array as the root, a key without a value, a value without a
    // key, an unknown element, and the deep nesting.
    for (const std::string& text : {
             kList.substr(0, kList.size() / 2),
             std::string("<plist><array/></plist>"),
             std::string("<plist><dict><key>a</key></dict></plist>"),
             std::string("<plist><dict><string>a</string><string>b</string></dict></plist>"),
             std::string("<plist><dict><key>a</key><script/></dict></plist>"),
             "<plist><dict><key>a</key>" + deep,
         }) {
        EXPECT_FALSE(read(text)) << text.substr(0, 100);
        EXPECT_EQ(log.take().size(), 1u);
    }
    // Steps of 3 reach each bit position in turn: bits 0, 3 and 6 of the first byte, 1, 4 and 7 of
    // the second, 2 and 5 of the third.
    for (size_t bit = 0; bit < kList.size() * 8; bit += 3) {
        std::string flipped = kList;
        flipped[bit / 8] ^= char(1 << bit % 8);
        bool isRead = read(flipped);
        // Some flips, as in a letter of a value, leave a sound list, so either result passes if
        // the log agrees with it.
        EXPECT_EQ(log.take().size(), isRead ? 0u : 1u) << bit;
    }
}

}  // namespace
