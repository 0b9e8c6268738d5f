/*
 * Enciphers a small folder and reads the results through the game's own decoders, so both sides
 * must agree on names, keys and format.
 */
#include "Encipher.h"

#include <gtest/gtest.h>

#include "files/Files.h"
#include "support/TestFolder.h"
#include "utils/CSVDecoder.h"
#include "utils/Cipher.h"

TEST(Encipher, GivesTheFilesThatTheGameReads) {
    TestFolder source, target;
    auto& files = eng::Files::shared();
    std::filesystem::create_directories(source / "data/pvp");
    files.writeFile(source / "data/pvp/shop.txt", "id\tname\n1\tSword\n");
    files.writeFile(source / "init.lua", "print('a')\n");
    files.writeFile(source / "picture.png", "png");
    ASSERT_TRUE(encipherFolder(source.path(), target.path()));

    files.setResourceRoot(target.path());
    eng::ReleasePool pool;
    auto& rows = CSVDecoder::create("data/pvp/shop")->getData();
    // The line with the column names is not counted as a row.
    ASSERT_EQ(rows.size(), 1u);
    EXPECT_EQ(rows[0][1], "Sword");
    EXPECT_EQ(readEnciphered("init.lua", scriptKey()), "print('a')\n");
    // Only some kinds of file are enciphered; a picture gets no such counterpart.
    EXPECT_FALSE(files.exists("picture.png.brova"));

    EXPECT_FALSE(encipherFolder(source / "none", target.path()));
}
