/*
 * Runs a Downloader against a local server and checks what lands in a temporary folder and what
 * its delegate hears. The fixture is that delegate: start() builds a downloader, add() queues a
 * file under a page of the server, and the reports arrive while frame() turns the scheduler by
 * hand. A test can therefore let the transfers finish first and look at the reports frame by
 * frame.
 */
#include "network/Downloader.h"

#include <gmock/gmock.h>

#include <chrono>
#include <filesystem>

#include "common/LogCatcher.h"
#include "common/TestFolder.h"
#include "common/TestServer.h"
#include "common/ZipBuilder.h"
#include "core/Format.h"
#include "files/Files.h"
#include "scene/Director.h"
#include "utils/Cipher.h"
#include "utils/FileUtil.h"

using namespace eng;
using namespace std::chrono_literals;
using Moment = std::chrono::steady_clock;
using testing::ElementsAre;
using version::FileInfo;

namespace {

// The path alone picks the answer, so a case names its kind of failure by its page. An unlisted
// path makes at() throw.
TestServer::Answer serve(const TestServer::Request& request) {
    static const std::map<std::string, TestServer::Answer> kAnswers = {
        {"/new", {200, "new"}},
        {"/moved", {302, "see there", {"Location: /new"}}},
        {"/other", {200, "odd"}},
        {"/unchanged", {304, ""}},
        {"/gone", {404, "no such file"}},
        {"/broken", {500, "new"}},
        {"/cut", {.body = "new", .cutAt = 2}},
        // Who reads on hears of the cut.
        {"/long", {.body = "new and much more", .cutAt = 9}},
        {"/slow", {.body = "new", .delay = 30}},
    };
    return kAnswers.at(request.target);
}

struct DownloaderTest : testing::Test, DownloaderDelegate {
    void onComplete(FileInfo*) override { reports.push_back("complete"); }
    void onErrorCountLimit(FileInfo*) override { reports.push_back("wrong"); }
    void onError(FileInfo*, Downloader::ErrorCode code, unsigned status) override {
        reports.push_back(format("error %d %u", code, status));
        // The downloader is destroyed inside its own callback, which it has to survive. Nothing
        // more is reported until start() makes a new one.
        downloader = nullptr;
    }

    void start(bool checksSize = false) {
        reports.clear();
        downloader = std::make_unique<Downloader>(checksSize);
        downloader->setDelegate(this);
    }
    /// The listed content is "new", with its checksum in capitals.
    void add(const std::string& page, const std::string& name, int size = 3) {
        // The default size is the length of "new"; a case passes 4 to make list and page disagree.
        auto file = Ref<FileInfo>::adopt(new FileInfo(name, "22AF645D1859CB5CA6DA0C484F1F37EA", size, 2));
        file->setURLs(server.url(page), folder / name);
        downloader->addFile(file);
    }
    void frame() { Director::shared().getScheduler().update(0); }
    void waitUntil(const std::function<bool()>& done) {
        // After 20 seconds the assertion leaves this function only, and the caller goes on with
        // its own checks.
        for (auto limit = Moment::now() + 20s; !done(); std::this_thread::sleep_for(1ms))
            ASSERT_LT(Moment::now(), limit);
    }
    void waitForReports(size_t count) {
        // The comma turns a frame before each look at the count, since waiting alone would bring
        // no report.
        waitUntil([&] { return frame(), reports.size() >= count; });
    }
    /// Adds a file that never arrives: once it is asked for, those before it are done.
    void waitForWorker() {
        add("/slow", "slow");
        // No frame is turned here, so the reports of the finished files are still held back.
        waitUntil([&] { return !server.requests().empty() && server.requests().back().target == "/slow"; });
    }
    std::string content(const std::string& name) {
        return Files::shared().exists(folder / name) ? Files::shared().readText(folder / name) : "none";
    }

    LogCatcher log;
    TestFolder folder;
    TestServer server{serve};
    std::vector<std::string> reports;
    // Declared last and so destroyed first, while the reports, the server and the folder still
    // exist.
    std::unique_ptr<Downloader> downloader;
};

}  // namespace

TEST_F(DownloaderTest, ReplacesAFileOnlyWithTheListedOne) {
    // The size counts only with checksSize: "/new" listed with 4 bytes is complete without it and
    // wrong with it. A 404 removes the old file in both modes, but is complete only without the
    // check. "/long" is cut too, yet 9 bytes already exceed the listed 3, so it is wrong and no
    // error.
    struct {
        const char* page;
        bool checksSize;
        int size;
        const char *report, *content;
    } cases[] = {
        {"/new", true, 3, "complete", "new"},       {"/moved", true, 3, "complete", "new"},
        {"/new", false, 4, "complete", "new"},      {"/new", true, 4, "wrong", "old"},
        {"/other", false, 3, "wrong", "old"},       {"/unchanged", false, 3, "wrong", "old"},
        {"/gone", false, 3, "complete", "none"},    {"/gone", true, 3, "wrong", "none"},
        {"/broken", true, 3, "error 1 500", "old"}, {"/cut", true, 3, "error 1 0", "old"},
        {"/long", true, 3, "wrong", "old"},
    };
    for (auto& [page, checksSize, size, report, expected] : cases) {
        SCOPED_TRACE(format("%s %d %d", page, checksSize, size));
        Files::shared().writeFile(folder / "a", "old");
        start(checksSize);
        add(page, "a", size);
        waitForReports(1);
        EXPECT_THAT(reports, ElementsAre(report));
        EXPECT_EQ(content("a"), expected);
        EXPECT_EQ(content("a.part"), "none");
    }
}

TEST_F(DownloaderTest, MakesFoldersAndTellsWhenItCannotWrite) {
    start();
    add("/new", "a/b/c");
    // By now "c" is a file and cannot serve as a folder.
    add("/new", "a/b/c/below a file");
    waitForReports(2);
    EXPECT_THAT(reports, ElementsAre("complete", "error 0 0"));

    start();
    // Here "b" is a folder with a file in it, which must outlive the failed attempt.
    add("/new", "a/b");
    waitForReports(1);
    EXPECT_THAT(reports, ElementsAre("error 0 0"));
    EXPECT_EQ(content("a/b/c"), "new");
    EXPECT_EQ(content("a/b.part"), "none");
}

TEST_F(DownloaderTest, ReportsTwoFilesAFrameUntilItsDelegateEndsIt) {
    start();
    for (const char* page : {"/new", "/other", "/broken", "/new"}) add(page, "a");
    waitForWorker();
    add("/new", "waiting");
    // The slow file is in work and the four before it are done, so just the last one waits.
    EXPECT_EQ(downloader->getWaitingCount(), 1u);
    frame();
    EXPECT_THAT(reports, ElementsAre("complete", "wrong"));

    const auto before = Moment::now();
    // The third file's error destroys the downloader in this frame, with the slow transfer still
    // open. The fourth file's report is lost with it, and the next frame must find nobody to call.
    frame();
    frame();
    EXPECT_LT(Moment::now() - before, 10s) << "the transfer is given up";
    EXPECT_THAT(reports, ElementsAre("complete", "wrong", "error 1 500"));
    for (const char* name : {"slow", "slow.part", "waiting"}) EXPECT_EQ(content(name), "none") << name;
}

TEST_F(DownloaderTest, FourWorkSideBySide) {
    std::vector<std::unique_ptr<Downloader>> all;
    for (int worker = 0; worker < 4; ++worker) {
        // Clearing the reports again loses none, because no frame has been turned yet.
        start();
        for (int i = 0; i < 25; ++i) add("/new", format("%d/%d", i, worker));
        all.push_back(std::move(downloader));
    }
    waitUntil([&] {
        for (auto& each : all) EXPECT_LE(each->getCurSize(), 3);
        return frame(), reports.size() == 100;
    });
    EXPECT_THAT(reports, testing::Each("complete"));
    // Number 7 is "1/3", the second file of the last worker; all four write into the same folders.
    for (int i = 0; i < 100; ++i) EXPECT_EQ(content(format("%d/%d", i / 4, i % 4)), "new");
}

TEST_F(DownloaderTest, AnArchiveDoesNotHoldUpItsEnd) {
    constexpr int kEntries = 500;
    ZipBuilder zip;
    for (int i = 0; i < kEntries; ++i) zip.add(ZipBuilder::stored(std::to_string(i), "x"));
    Files::shared().writeFile(folder / "a.zip", zip.bytes());
    auto unpack = [&](const FileInfo&, const std::atomic<bool>& cancelled) {
        return FileUtil::uncompress(folder.path(), "a.zip", &cancelled);
    };
    downloader = std::make_unique<Downloader>(false, unpack);
    add("/new", "new");
    waitUntil([&] { return content("0") == "x"; });
    // Entry 0 shows that unpacking has begun. Destroying the downloader must stop it before the
    // last entry, and the archive stays.
    downloader = nullptr;
    EXPECT_EQ(content(std::to_string(kEntries - 1)), "none");
    EXPECT_NE(content("a.zip"), "none");
}
