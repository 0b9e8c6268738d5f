#include "Resources.h"

#include <gmock/gmock.h>

#include <fstream>

#include "common/LogCatcher.h"
#include "common/TestFolder.h"
#include "files/Files.h"
#include "graphics/Image.h"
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

namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::IsEmpty;

struct PackingTest : testing::Test {
    void write(const std::string& path, const std::string& text) {
        fs::create_directories(fs::path(source / path).parent_path());
        std::ofstream(source / path) << text;
    }
    /// The files that packing writes.
    std::set<std::string> pack(const std::string& maker = "") {
        const auto longAgo = fs::file_time_type::clock::now() - std::chrono::hours(1);
        for (auto& file : fs::directory_iterator(target.path())) fs::last_write_time(file, longAgo);
        EXPECT_TRUE(makeResources(source.path(), target.path(), maker));
        std::set<std::string> written;
        for (auto& file : fs::directory_iterator(target.path()))
            if (file.last_write_time() > longAgo + std::chrono::minutes(1))
                written.insert(file.path().filename());
        written.erase(".packed");
        return written;
    }
    std::string table(const std::string& name) {
        return DecodeAES(tableKey(), readWholeFile(target / (name + ".txt.brova")));
    }

    TestFolder source, target;
};

}  // namespace

TEST_F(PackingTest, MakesOnlyWhatHasChanged) {
    write("kit/a.xml", "<kit><Dot><picture><shape color='{gold}'/></picture></Dot></kit>");
    write("kit/b.xml", "<kit><constants gold='#ffcc00' red='#ff0000'/></kit>");
    write("dots.xml", "<resources><Dot each='1..2' name='dot{n}'/></resources>");
    write("screen.xml", "<Node/>");
    write("README.md", "For people.");
    EXPECT_THAT(pack(), ElementsAre("dot1.png", "dot2.png", "screen.ccbi.brova"));
    EXPECT_THAT(pack(), IsEmpty());

    write("kit/b.xml", "<kit><constants gold='#ffcc00' red='#ee0000'/></kit>");
    write("screen.xml", "<Layer/>");
    EXPECT_THAT(pack(), ElementsAre("screen.ccbi.brova"));
    write("kit/b.xml", "<kit><constants gold='#eebb00'/></kit>");
    EXPECT_THAT(pack(), ElementsAre("dot1.png", "dot2.png"));
    EXPECT_EQ(pack("another version").size(), 3u);

    write("dots.xml", "<resources><Dot name='dot1'/></resources>");
    fs::remove(source / "screen.xml");
    EXPECT_THAT(pack("another version"), ElementsAre("dot1.png"));
    EXPECT_FALSE(fs::exists(target / "dot2.png"));
    EXPECT_FALSE(fs::exists(target / "screen.ccbi.brova"));

    LogCatcher log;
    write("more.xml", "<resources><Dot name='dot1'/></resources>");
    for (int time = 0; time < 2; ++time) EXPECT_FALSE(makeResources(source.path(), target.path()));
}

TEST_F(PackingTest, ListsTheFilesOfNumberedResources) {
    write("platform/version.json", "");
    write("a.bin", "a");
    write("b.bin", "a");
    write("c.bin", "a");
    pack();
    write("b.bin", "abc");
    fs::remove(source / "c.bin");
    pack();
    EXPECT_EQ(table("platform/version"),
              "file\tmd5\tsize\r\n"
              "a.bin\t0cc175b9c0f1b6a831c399e269772661\t1\r\n"
              "b.bin\t900150983cd24fb0d6963f7d28e17f72\t3\r\n"
              "platform/version.json\td41d8cd98f00b204e9800998ecf8427e\t0\r\n");
}

TEST_F(PackingTest, JoinsThePiecesOfATable) {
    write("texts/header.txt", "key\ttext\n");
    write("texts/mail.txt", "key\ttext\nOK\tFine\nMail\tPost");
    write("texts/shop.txt", "Buy\tTake\r\nOK\tFine\r\n\r\n");
    write("voices/header.txt", "unit*\tindex*\tfile\n");
    write("voices/a.txt", "7\t1\tx\n7\t2\ty\n");
    EXPECT_THAT(pack(), ElementsAre("texts.txt.brova", "voices.txt.brova"));
    EXPECT_EQ(table("texts"), "key\ttext\r\nOK\tFine\r\nMail\tPost\r\nBuy\tTake\r\n");
    EXPECT_EQ(table("voices"), "unit\tindex\tfile\r\n7\t1\tx\r\n7\t2\ty\r\n");

    LogCatcher log;
    write("texts/tower.txt", "OK\tGood\n");
    EXPECT_FALSE(makeResources(source.path(), target.path()));
}
