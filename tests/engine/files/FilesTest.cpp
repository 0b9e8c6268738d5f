/*
 * Runs the shared Files object against temporary folders: how names are looked up along the search
 * paths, how long found places are remembered, and whether a write can leave a torn file. Files is
 * shared beyond this fixture, so SetUp() saves its root, search paths and writable path, and
 * TearDown() puts them back.
 */
#include "files/Files.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "common/TestFolder.h"

using eng::Files;

namespace {

class FilesTest : public testing::Test {
protected:
    void SetUp() override {
        m_root = files.getResourceRoot();
        m_paths = files.getSearchPaths();
        m_writable = files.writablePath();
        files.setResourceRoot(folder.path());
        files.setSearchPaths({""});
    }
    void TearDown() override {
        files.setResourceRoot(m_root);
        files.setSearchPaths(m_paths);
        files.setWritablePath(m_writable);
    }
    // Writes past Files, so the places it remembers are not touched.
    void put(const std::string& name, const std::string& text) {
        std::filesystem::create_directories(std::filesystem::path(folder / name).parent_path());
        std::ofstream(folder / name) << text;
    }

    Files& files = Files::shared();
    TestFolder folder;

private:
    std::string m_root, m_writable;
    std::vector<std::string> m_paths;
};

TEST_F(FilesTest, SearchPathsDecideInTheirOrder) {
    put("a.txt", "shipped");
    put("lang/a.txt", "translated");
    put("ui/b.txt", "layout");
    EXPECT_EQ(files.readText("a.txt"), "shipped");

    files.setSearchPaths({"lang/", ""});
    files.addSearchPath("ui");
    EXPECT_EQ(files.readText("a.txt"), "translated");
    EXPECT_EQ(files.fullPath("b.txt"), folder / "ui/b.txt");

    TestFolder downloads;
    std::ofstream(downloads / "a.txt") << "downloaded";
    files.setSearchPaths({downloads.path(), "lang/", ""});
    EXPECT_EQ(files.readText("a.txt"), "downloaded");
    // An absolute name passes by the search paths, so the download does not hide this file.
    EXPECT_EQ(files.readText(folder / "a.txt"), "shipped");
}

TEST_F(FilesTest, MissingNamesStayAsTheyAre) {
    put("folder/a.txt", "");
    // A folder is no file, so its name counts as missing too.
    for (const char* name : {"missing.txt", "/missing/a.txt", "folder", ""}) {
        EXPECT_EQ(files.fullPath(name), name);
        EXPECT_FALSE(files.exists(name)) << name;
        EXPECT_TRUE(files.read(name).empty());
    }
}

TEST_F(FilesTest, PlacesAreRememberedUntilPurged) {
    put("lang/a.txt", "old");
    files.setSearchPaths({"", "lang/"});
    EXPECT_EQ(files.readText("a.txt"), "old");
    put("a.txt", "new");
    // The first lookup remembered lang/a.txt, so the new file goes unseen until the purge,
    // although its search path comes first.
    EXPECT_EQ(files.readText("a.txt"), "old");
    files.purgePathCache();
    EXPECT_EQ(files.readText("a.txt"), "new");
    std::filesystem::remove(folder / "a.txt");
    // No purge is needed here: when the file at a remembered place is gone, the search starts
    // anew.
    EXPECT_EQ(files.readText("a.txt"), "old");
}

TEST_F(FilesTest, WritesLeaveTheOldOrTheNewFileWhole) {
    files.setWritablePath(folder / "device");
    std::string path = files.writablePath() + "state";
    EXPECT_EQ(path, folder / "device/state");
    // Different letters and lengths, so a mixture of the two matches neither.
    const std::string contents[] = {std::string(300000, 'a'), std::string(500000, 'b')};
    ASSERT_TRUE(files.writeFile(path, contents[0]));

    for (int round = 0; round < 10; ++round) {
        pid_t writer = fork();
        if (writer == 0) {
            // The child stays in this loop until it is killed, after 2000 microseconds in the
            // first round and 8300 in the last, so the kill hits different moments of a write.
            for (int i = 0;; ++i) files.writeFile(path, contents[i % 2]);
        }
        usleep(useconds_t(2000 + 700 * round));
        kill(writer, SIGKILL);
        // Once the child is reaped, no write of its own can still be under way while the file is
        // read.
        waitpid(writer, nullptr, 0);
        std::string text = files.readText(path);
        EXPECT_TRUE(text == contents[0] || text == contents[1]) << text.size();
    }
    EXPECT_FALSE(files.writeFile(folder / "none/state", contents[0]));
}

}  // namespace
