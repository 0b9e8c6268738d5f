/*
 * Loads armatures from files and pictures from a local server, and checks what stands in the
 * loader before, during and after. Loading goes on in the background, so the tests run frames in
 * await() until a condition holds. Armature loaders report to the fixture as their delegate,
 * picture loaders through a notification; both are counted. What is already loaded has to appear
 * at once, without waiting.
 */
#include <gmock/gmock.h>

#include <thread>

#include "SPArmature.h"
#include "common/LogCatcher.h"
#include "common/SampleResources.h"
#include "common/Stage.h"
#include "common/TestFolder.h"
#include "common/TestServer.h"
#include "components/ArmatureLoader.h"
#include "components/ImageLoader.h"
#include "graphics/Image.h"
#include "graphics/Sprite.h"
#include "graphics/TextureCache.h"
#include "network/ImageDownloader.h"
#include "utils/Cipher.h"
#include "utils/SPArmatureDataManager.h"
#include "utils/SPDataReaderHelper.h"

using namespace eng;

namespace {

struct LoadersTest : testing::Test, Object, ArmatureLoaderDelegate {
    SampleResources resources;
    Stage stage;
    LogCatcher log;
    int finished = 0;

    void loadingFinished(ArmatureLoader* loader) override {
        EXPECT_TRUE(loader->getArmature());
        ++finished;
    }
    ArmatureLoader* load(const std::string& file, const std::string& name) {
        auto loader = eng::create<ArmatureLoader>();
        // Set before load(), because a file that is already loaded reports its end within that
        // call.
        loader->setDelegate(this);
        stage.add(loader);
        loader->load(file, name, "unit", true);
        return loader;
    }
    template <class Condition>
    bool await(Condition condition) {
        // Allows at least five seconds in all. The frames let finished work reach the scene, and
        // the sleep leaves time for the background work.
        for (int i = 0; i < 5000 && !condition(); ++i) {
            stage.frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        // Asks once more after the loop, so a condition must still hold when it is asked again
        // after success.
        return condition();
    }
    bool isLoading(Node* node) {
        // The animation is looked for as the last child, and told from a loaded armature by its
        // skeleton name.
        auto armature = as<sp::Armature>(node->getChildren().last());
        return armature && armature->getSkeletonName() == "loading";
    }
};

struct ImageLoaderTest : LoadersTest {
    TestFolder writable;
    TestServer server{[](const TestServer::Request& request) -> TestServer::Answer {
        if (request.target == "/missing") return {404, ""};
        Image image;
        // 30 * 20 pixels of four bytes each make 2400.
        image.initWithPixels(30, 20, std::vector<uint8_t>(2400, 255), false);
        auto png = image.encodePng();
        return {200, {png.begin(), png.end()}};
    }};
    int posts = 0;

    void SetUp() override {
        Files::shared().setWritablePath(writable.path());
        NotificationCenter::sharedNotificationCenter()->addObserver(this, &ImageLoaderTest::onLoaded,
                                                                    "imageLoaderComplete");
    }
    // Runs before the fields are destroyed, so the downloader is gone before the server and the
    // folder that it works with.
    void TearDown() override { ImageDownloader::destroyInstance(); }
    void onLoaded() { ++posts; }
    ImageLoader* show(const std::string& target) {
        auto loader = ImageLoader::create(server.url(target));
        stage.add(loader);
        return loader;
    }
};

}  // namespace

TEST_F(LoadersTest, AnArmatureTakesThePlaceOfTheLoadingAnimation) {
    auto loader = load("battle/unit/1.png", "UNIT_1");
    EXPECT_TRUE(isLoading(loader));
    ASSERT_TRUE(await([&] { return finished == 1; }));
    EXPECT_EQ(loader->getChildrenCount(), 1u);
    EXPECT_EQ(loader->getChildren().at(0), loader->getArmature());
    EXPECT_EQ(loader->getArmature()->getSkeletonName(), "UNIT_1");
    // The file is there now.
    load("battle/unit/1.png", "UNIT_1");
    // No await() here: the second load has to finish inside the call.
    EXPECT_EQ(finished, 2);
}

TEST_F(LoadersTest, AFileThatCannotBeReadLeavesTheLoadingAnimation) {
    auto loader = load("battle/unit/none.png", "UNIT_0");
    bool failed = false;
    ASSERT_TRUE(await([&] {
        // take() empties the log, so a match is kept in failed. Without that, the last question in
        // await() would find no line and answer false.
        for (auto& line : log.take()) failed |= line.starts_with("can not load");
        return failed;
    }));
    // Gives a late result the chance to replace the animation before the check.
    stage.step(0.1f);
    EXPECT_TRUE(isLoading(loader));
    EXPECT_EQ(finished, 0);
}

TEST_F(ImageLoaderTest, ShowsThePictureOfAnAddress) {
    auto first = show("/a.png"), second = show("/a.png");
    EXPECT_TRUE(isLoading(first));
    EXPECT_THAT(log.take(), testing::Not(testing::Contains(testing::HasSubstr("dimages"))))
        << "a picture that is not there yet is no fault";
    // Each loader posts its own notification, though the server sees a single request: loaders for
    // one address share the download.
    ASSERT_TRUE(await([&] { return posts == 2; }));
    EXPECT_EQ(first->getContentSize(), Size(30, 20));
    EXPECT_TRUE(as<Sprite>(second->getChildren().at(0)));
    EXPECT_EQ(server.requests().size(), 1u);
    // The file is named after the MD5 of the whole address, not just of its path.
    EXPECT_TRUE(Files::shared().exists(writable / "dimages/" + md5(server.url("/a.png")) + ".png"));
    // From now on it is there at once, also from the file alone.
    EXPECT_EQ(show("/a.png")->getContentSize(), Size(30, 20));
    // Empties the memory cache, so the next loader has to take the picture from the saved file.
    TextureCache::shared().clear();
    EXPECT_EQ(show("/a.png")->getContentSize(), Size(30, 20));
    // Pictures that were there at once post no notification.
    EXPECT_EQ(posts, 2);
}

TEST_F(ImageLoaderTest, StaysEmptyWithoutAPicture) {
    auto loader = show("/missing");
    // A failed download takes the loading animation away and puts nothing in its place.
    ASSERT_TRUE(await([&] { return loader->getChildrenCount() == 0; }));
    EXPECT_EQ(posts, 0);
}
