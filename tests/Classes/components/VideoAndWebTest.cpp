/*
 * Drives the video player and the web view through a Java machine and reads what is written to
 * stderr meanwhile. A video's end travels in two stages: Java events have to run first, then the
 * main thread's queued work calls the delegates. The web view is judged by the place and size it
 * logs.
 */
#include <gmock/gmock.h>

#include "common/JavaMachine.h"
#include "components/VideoPlayer.h"
#include "components/WebView.h"
#include "core/MainThread.h"
#include "scene/Director.h"

using namespace testing;

namespace {

struct Viewer : eng::Object, VideoPlayerDelegate {
    int ends = 0;
    eng::Ref<VideoPlayer> player = eng::create<VideoPlayer>();

    Viewer() { player->setDelegate(this); }
    // Releases the player inside its own callback, so whatever walks the players must bear one
    // going away meanwhile. The Viewer itself lives on the test's stack.
    void playEnd() override {
        ++ends;
        // Screens drop their player when the last video is over.
        player = nullptr;
    }
};

struct VideoAndWebTest : Test {
    void SetUp() override { ASSERT_TRUE(JavaMachine::start()); }
    /// What the Java side logs meanwhile.
    template <class Work>
    std::string logOf(Work work) {
        internal::CaptureStderr();
        work();
        return internal::GetCapturedStderr();
    }
    eng::ReleasePool pool;
};

}  // namespace

TEST_F(VideoAndWebTest, TheEndOfAVideoReachesEveryLivingPlayer) {
    Viewer first, second, deaf;
    deaf.player->setDelegate(nullptr);
    EXPECT_THAT(logOf([&] { first.player->playVideo("intro.mp4"); }), HasSubstr("video intro.mp4"));
    JavaMachine::runEvents(59);
    EXPECT_EQ(first.ends, 0);
    JavaMachine::runEvents();
    EXPECT_EQ(first.ends, 0) << "there may be no surface before the next frame";
    eng::runMainThreadWork();
    EXPECT_EQ(first.ends, 1);
    EXPECT_EQ(second.ends, 1);
    EXPECT_EQ(deaf.ends, 0);
}

TEST_F(VideoAndWebTest, AVideoEndsWithItsPlayer) {
    Viewer other;
    {
        // This pool's end releases the player before the events run; had the video outlived it,
        // `other` would count an end as `second` does above.
        eng::ReleasePool inner;
        eng::create<VideoPlayer>()->playVideo("intro.mp4");
    }
    JavaMachine::runEvents(61);
    eng::runMainThreadWork();
    EXPECT_EQ(other.ends, 0);
}

TEST_F(VideoAndWebTest, AWebViewLiesByTheNodesAnchorInPixels) {
    auto& view = eng::Director::shared().getView();
    view.setFrameSize({960, 1704});
    view.setDesignResolution({640, 1136}, eng::ResolutionPolicy::FixedWidth);
    auto parent = eng::Node::create(), node = eng::Node::create();
    parent->setPosition(300, 500);
    parent->setScale(2);
    parent->addChild(node);
    node->setAnchorPoint({0.5f, 0.5f});
    node->setContentSize({600, 400});
    node->setPosition(10, 34);

    auto web = eng::create<WebView>();
    // The screen scale is 960 / 640 = 1.5. The anchor lies at 300 + 2 * 10 = 320 and 500 + 2 * 34
    // = 568, hence 480 and 852 pixels. The size takes the 1.5 but not the parent's 2, so 600 x 400
    // becomes 900 x 600.
    EXPECT_THAT(
        logOf([&] { web->showWebView("http://127.0.0.1/help?token=1", node); }),
        AllOf(HasSubstr("web view at 480, 852, size 900 x 600"), HasSubstr("open http://127.0.0.1/help")));
    // Fractions are cut towards zero: -10.9 gives -10, not -11.
    EXPECT_THAT(logOf([&] { web->showWebView("", 10.9f, -10.9f, 1, 2); }),
                HasSubstr("at 10, -10, size 1 x 2"));
    EXPECT_THAT(logOf([&] { web->removeWebView(); }), HasSubstr("web view closed"));
}
