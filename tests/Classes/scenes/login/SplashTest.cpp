/*
 * Plays the opening videos on a stage without a phone: a test writes the video table, enters the
 * splash scene and then ends videos by notification or by taps, until the first child of the
 * running scene is a Login. The settings are shared, so they are purged before each test; a
 * KEY_VIDEO_SKIP left by one test would change how taps act in the next.
 */
#include "scenes/login/Splash.h"

#include <gtest/gtest.h>

#include <thread>

#include "common/Stage.h"
#include "common/TestTables.h"
#include "files/Settings.h"
#include "managers/SceneManager.h"
#include "scenes/login/Login.h"
#include "utils/Notification.h"

using namespace eng;

namespace {

struct SplashTest : testing::Test {
    Stage stage;
    TestTables tables;
    TestFolder writable;

    void SetUp() override {
        Settings::shared().purge();
        Files::shared().setWritablePath(writable.path());
    }
    void start(const std::string& videos) {
        // Rows end with \r, so an empty argument leaves the header alone, a table without videos.
        tables.write("data/video/video", "name\r" + videos);
        SceneManager::goScene(SceneManager::kSplash);
        stage.frame();
    }
    /// What the phone tells when a video is over.
    void endVideo() {
        NotificationCenter::sharedNotificationCenter()->postNotification("android video play end");
        stage.frame();
    }
    bool isAtLogin() { return as<Login>(stage.scene()->getChildren().at(0)); }
};

}  // namespace

TEST_F(SplashTest, PlaysTheVideosAndGoesOnToTheLogin) {
    start("a.mp4\rb.mp4\r");
    endVideo();
    EXPECT_FALSE(isAtLogin());
    EXPECT_FALSE(Settings::shared().getBool("KEY_VIDEO_SKIP"));
    endVideo();
    EXPECT_TRUE(isAtLogin());
    EXPECT_TRUE(Settings::shared().getBool("KEY_VIDEO_SKIP"));
}

TEST_F(SplashTest, ATouchSkipsTheLastVideoOnlyAfterAMoment) {
    start("a.mp4\rb.mp4\r");
    stage.tap(10, 10);
    // Two quick taps, as many as there are videos, do not reach the login; one more after two
    // seconds does.
    stage.tap(10, 10);
    EXPECT_FALSE(isAtLogin());
    std::this_thread::sleep_for(std::chrono::milliseconds(2000));
    stage.tap(10, 10);
    EXPECT_TRUE(isAtLogin());
}

TEST_F(SplashTest, SeenVideosAreSkippedAtOnce) {
    Settings::shared().setBool("KEY_VIDEO_SKIP", true);
    start("a.mp4\rb.mp4\r");
    stage.tap(10, 10);
    EXPECT_FALSE(isAtLogin());
    // With KEY_VIDEO_SKIP set, the second tap needs no wait.
    stage.tap(10, 10);
    EXPECT_TRUE(isAtLogin());
}

TEST_F(SplashTest, WithoutVideosTheLoginComesAtOnce) {
    start("");
    stage.frame();
    EXPECT_TRUE(isAtLogin());
}
