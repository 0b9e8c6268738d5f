#include "Resources.h"

#include <gtest/gtest.h>

#include "files/Files.h"
#include "graphics/Image.h"
#include "support/LogCatcher.h"
#include "support/TestFolder.h"
#include "utils/CSVDecoder.h"
#include "utils/Cipher.h"

TEST(Resources, AreTheFilesThatTheGameReads) {
    TestFolder source, target;
    auto& files = eng::Files::shared();
    std::filesystem::create_directories(source / "data/pvp");
    files.writeFile(source / "data/pvp/shop.txt", "id\tname\n1\tSword\n");
    files.writeFile(source / "init.lua", "print('a')\n");
    files.writeFile(source / "gray.fsh", "void main() {}");
    files.writeFile(source / "data/all.xml",
                    "<pictures><picture name='dot' width='16' height='8'><shape points='8,4' radius='9'/>"
                    "</picture></pictures>");
    ASSERT_TRUE(makeResources(source.path(), target.path()));

    files.setResourceRoot(target.path());
    eng::ReleasePool pool;
    auto& rows = CSVDecoder::create("data/pvp/shop")->getData();
    ASSERT_EQ(rows.size(), 1u);
    EXPECT_EQ(rows[0][1], "Sword");
    EXPECT_EQ(readEnciphered("init.lua", scriptKey()), "print('a')\n");
    EXPECT_EQ(files.readText("gray.fsh"), "void main() {}");
    eng::Image dot;
    ASSERT_TRUE(dot.initWithFile(files.fullPath("data/dot.png")));
    EXPECT_EQ(dot.getWidth(), 16);

    LogCatcher log;
    files.writeFile(source / "data/bad.xml", "<pictures><picture");
    EXPECT_FALSE(makeResources(source.path(), target.path()));
    EXPECT_FALSE(makeResources(source / "none", target.path()));
}
