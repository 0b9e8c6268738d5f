/*
 * Tests folder building, removal, hashing, unpacking and the limit on the log's size on real files
 * in a temporary folder. The archive tests build a zip in memory, write it as a.zip and unpack it
 * in place, then look at the files and at the caught log lines. A success removes the archive,
 * while a failure keeps it and leaves later entries unpacked.
 */
#include "utils/FileUtil.h"

#include <gmock/gmock.h>
#include <sys/stat.h>

#include <fstream>
#include <map>

#include "common/LogCatcher.h"
#include "common/TestFolder.h"
#include "common/ZipBuilder.h"
#include "files/Files.h"

using namespace testing;
namespace fs = std::filesystem;

namespace {

class FileUtilTest : public Test {
protected:
    void write(const std::string& name, const std::string& content) {
        std::ofstream(m_folder / name, std::ios::binary) << content;
    }
    // Writes the archive anew each time, so a case does not depend on whether the last one removed
    // it.
    bool uncompress(const ZipBuilder& zip) {
        write("a.zip", zip.bytes());
        return FileUtil::uncompress(m_folder.path(), "a.zip");
    }
    bool has(const std::string& name) { return fs::exists(m_folder / name); }

    LogCatcher m_log;
    TestFolder m_folder;
};

}  // namespace

TEST_F(FileUtilTest, BuildsTheFoldersOfAPath) {
    struct {
        const char* path;
        std::vector<std::string> made, notMade;
    } cases[] = {
        {"a/b/c.txt", {"a/b"}, {"a/b/c.txt"}},
        {"d\\e/", {"d/e"}, {"d\\e"}},
        {"f//g/h", {"f/g"}, {"f/g/h"}},
    };
    // Only what stands before the last separator becomes a folder, so "a/b/c.txt" makes a/b but no
    // c.txt. A backslash separates too, and a doubled slash counts as one.
    for (auto& [path, made, notMade] : cases) {
        EXPECT_TRUE(FileUtil::builddir(m_folder / path));
        for (auto& name : made) EXPECT_TRUE(has(name)) << name;
        for (auto& name : notMade) EXPECT_FALSE(has(name)) << name;
    }
    struct stat status;
    ASSERT_EQ(stat((m_folder / "a").c_str(), &status), 0);
    EXPECT_EQ(status.st_mode & 0777, 0755u);

    write("file", "");
    // A folder that exists already is a success, but a file of that name is not, nor can a path
    // lead through it.
    EXPECT_TRUE(FileUtil::mkdir(m_folder / "a"));
    EXPECT_FALSE(FileUtil::mkdir(m_folder / "file"));
    EXPECT_FALSE(FileUtil::builddir(m_folder / "file/x/"));
}

TEST_F(FileUtilTest, RemovesTreesButNotWhatLinksPointTo) {
    FileUtil::builddir(m_folder / "tree/sub/");
    write("kept", "x");
    write("tree/sub/file", "x");
    // The link leads back to the folder that holds the tree, so following it would delete "kept"
    // as well.
    fs::create_directory_symlink(m_folder.path(), m_folder / "tree/link");
    EXPECT_TRUE(FileUtil::removeDirectory(m_folder / "tree"));
    EXPECT_FALSE(has("tree"));
    EXPECT_TRUE(has("kept"));
    // The tree is gone by now, and removing what does not exist reports false. A plain file can be
    // removed the same way.
    EXPECT_FALSE(FileUtil::removeDirectory(m_folder / "tree"));
    EXPECT_TRUE(FileUtil::removeDirectory(m_folder / "kept"));
}

TEST_F(FileUtilTest, HashesAnOpenFile) {
    for (auto& [content, hash] : std::map<std::string, std::string>{
             {"", "d41d8cd98f00b204e9800998ecf8427e"}, {"abc", "900150983cd24fb0d6963f7d28e17f72"}}) {
        write("file", content);
        FILE* file = std::fopen((m_folder / "file").c_str(), "rb");
        // With two bytes, "abc" takes more than one read, so the hash has to carry on across
        // pieces.
        char buffer[2];
        // Starting at -1 shows that both numbers are set even for the empty file, where they must
        // be 0.
        double read = -1, total = -1;
        EXPECT_EQ(FileUtil::filehash_md5str(file, buffer, sizeof buffer, &read, &total), hash);
        EXPECT_EQ(read, content.size());
        EXPECT_EQ(total, content.size());
        std::fclose(file);
    }
}

TEST_F(FileUtilTest, UnpacksAndRemovesAnArchive) {
    std::string large(100'000, 'x');
    ZipBuilder zip;
    // The archive has a folder entry, a packed file and a name with two dots inside, which must
    // not be taken for a step to the parent folder.
    zip.add(ZipBuilder::stored("ui/", ""))
        .add(ZipBuilder::deflated("ui/a", large))
        .add(ZipBuilder::stored("b..c", "b"));
    // The old content is longer than the new "b", so any rest of it would show.
    write("b..c", "an older and longer one");
    EXPECT_TRUE(uncompress(zip));
    EXPECT_EQ(eng::Files::shared().readText(m_folder / "ui/a"), large);
    EXPECT_EQ(eng::Files::shared().readText(m_folder / "b..c"), "b");
    EXPECT_FALSE(has("a.zip"));

    // Drops the lines of the first archive, as the next check expects exactly two.
    m_log.take();
    EXPECT_TRUE(uncompress(ZipBuilder()));
    EXPECT_THAT(m_log.take(), ElementsAre("start uncompressing",
                                          "end uncompressing and remove zip file: " + m_folder / "a.zip"));
}

TEST_F(FileUtilTest, KeepsAnArchiveThatFails) {
    auto damaged = ZipBuilder::stored("damaged", "content");
    // Flipping one bit of the checksum makes the entry fail although its content is whole.
    damaged.checksum ^= 1;
    struct {
        ZipBuilder::Entry entry;
        std::string line;
    } cases[] = {
        {damaged, "can not read zip file damaged, error code is -1"},
        {ZipBuilder::stored("none/file", "x"), "can not open destination file " + m_folder / "none/file"},
        {ZipBuilder::stored("../outside", "x"), "file ../outside would leave its folder"},
        {ZipBuilder::stored("in/..\\..\\outside/", ""), "file in/..\\..\\outside/ would leave its folder"},
        {ZipBuilder::stored("/tmp/outside", "x"), "file /tmp/outside would leave its folder"},
        {ZipBuilder::stored(std::string(512, 'n'), "x"), "can not read file info"},
    };
    // The bad entry comes first, so "later" shows that unpacking stops there. The names that lead
    // outside cover slashes, backslashes and an absolute path.
    for (auto& [entry, line] : cases) {
        EXPECT_FALSE(uncompress(ZipBuilder().add(entry).add(ZipBuilder::stored("later", "x"))));
        EXPECT_THAT(m_log.take(), Contains(line));
        EXPECT_TRUE(has("a.zip"));
        EXPECT_FALSE(has("damaged"));
        EXPECT_FALSE(has("later"));
    }
}

TEST_F(FileUtilTest, DoesNotBeginAnArchiveThatWouldFillTheDevice) {
    auto huge = ZipBuilder::stored("huge", "x");
    // The entry only claims this size: 1 << 30 is 1073741824, and the one byte of "first" makes
    // the 1073741825 in the log.
    huge.size = 1 << 30;
    EXPECT_FALSE(uncompress(ZipBuilder().add(ZipBuilder::stored("first", "x")).add(huge)));
    EXPECT_THAT(m_log.take(), Contains(m_folder / "a.zip would grow to 1073741825 bytes"));
    // The sizes are added up before anything is written, so even the small entry in front is
    // missing.
    EXPECT_FALSE(has("first"));
}

TEST_F(FileUtilTest, ADamagedEntryLeavesTheFileInUse) {
    auto damaged = ZipBuilder::stored("script", "new");
    damaged.checksum ^= 1;
    write("script", "old");
    EXPECT_FALSE(uncompress(ZipBuilder().add(damaged)));
    EXPECT_EQ(eng::Files::shared().readText(m_folder / "script"), "old");
    // No half-written copy may stay beside the file in use.
    EXPECT_FALSE(has("script.new"));
}

TEST_F(FileUtilTest, RemovesALogThatGrewTooLarge) {
    eng::Files::shared().setWritablePath(m_folder.path());
    // There is no log yet, which the check has to bear.
    FileUtil::checkLogFileSize();
    for (auto [size, stays] : {std::pair{9'999'999, true}, {10'000'000, false}}) {
        write("__kesu", "");
        // Sets the size without writing ten million bytes. The log stays at 9,999,999 and goes at
        // exactly 10,000,000.
        fs::resize_file(m_folder / "__kesu", size);
        FileUtil::checkLogFileSize();
        EXPECT_EQ(has("__kesu"), stays);
    }
}
