/*
 * Runs the downloader against a local server that answers by path, with frames driven by hand. The
 * fixture counts completion events, and await() advances the stage until the expected number has
 * come in. Pictures are then looked for in the texture cache and on disk, and the server's list of
 * requests shows how many downloads went out. TearDown destroys the downloader, so no test
 * inherits another's requests.
 */
#include "network/ImageDownloader.h"

#include <gtest/gtest.h>

#include <thread>

#include "common/LogCatcher.h"
#include "common/Stage.h"
#include "common/TestFolder.h"
#include "common/TestServer.h"
#include "files/Files.h"
#include "graphics/Image.h"
#include "graphics/TextureCache.h"

using namespace eng;

namespace {

std::string picture() {
    Image image;
    // 24 bytes are 3 * 2 pixels of four bytes each.
    image.initWithPixels(3, 2, std::vector<uint8_t>(24, 255), false);
    auto png = image.encodePng();
    return {png.begin(), png.end()};
}

struct ImageDownloaderTest : testing::Test, Object {
    Stage stage;
    TestFolder folder;
    TestServer server{[](const TestServer::Request& request) -> TestServer::Answer {
        // The body is a valid picture even here, so only the status can make this download fail.
        if (request.target == "/missing.png") return {404, picture()};
        if (request.target == "/text") return {200, "no picture"};
        return {200, picture()};
    }};
    int completed = 0;

    void TearDown() override { ImageDownloader::destroyInstance(); }
    ImageRequest* download(const std::string& target, const std::string& file) {
        auto request = ImageDownloader::getInstance()->download(server.url(target), folder / file);
        request->addObserver(this, &ImageDownloaderTest::onComplete, ImageRequest::DOWNLOAD_COMPLETE);
        return request;
    }
    void onComplete() { ++completed; }
    void await(int count) {
        for (int i = 0; i < 5000 && completed < count; ++i) {
            // Taken before the frame, so two completions in one frame are noticed even when the
            // final count is right.
            int before = completed;
            stage.frame();
            EXPECT_LE(completed, before + 1) << "one in a frame";
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        ASSERT_EQ(completed, count);
    }
};

}  // namespace

TEST_F(ImageDownloaderTest, PutsPicturesIntoTheCacheAndAFile) {
    auto request = download("/a.png", "dimages/a.png");
    EXPECT_EQ(download("/other.png", "dimages/a.png"), request) << "the local file tells them apart";
    download("/b.png", "dimages/b.png");
    await(2);
    auto texture = TextureCache::shared().get(folder / "dimages/a.png");
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->getPixelsWide(), 3);
    EXPECT_EQ(Files::shared().readText(folder / "dimages/b.png"), picture());
    // Three calls led to two requests, as the repeated one joined the first.
    EXPECT_EQ(server.requests().size(), 2u);
}

TEST_F(ImageDownloaderTest, AlsoTellsOfFailures) {
    LogCatcher log;
    download("/missing.png", "a.png");
    download("/text", "b.png");
    await(2);
    EXPECT_FALSE(Files::shared().exists(folder / "a.png"));
    EXPECT_FALSE(TextureCache::shared().get(folder / "b.png"));
    // An answer that is no picture is still kept as a file; just the cache goes without it.
    EXPECT_EQ(Files::shared().readText(folder / "b.png"), "no picture");
    // The next try is a request of its own.
    download("/a.png", "a.png");
    await(3);
    EXPECT_TRUE(Files::shared().exists(folder / "a.png"));
    // Nobody hears of one that is given up.
    download("/a.png", "c.png");
}
