/*
 * Asks the loader for armature files from several requesters and checks who is called back, when
 * and in which order. Requests only queue work for a thread; the calls come while frames run, so a
 * test has to run frames before it looks at the shared list of calls. The fixture empties that
 * list for each test, since it outlives them.
 */
#include <gmock/gmock.h>

#include <chrono>
#include <thread>

#include "../ArmatureFolder.h"

using testing::ElementsAre;

namespace {

std::vector<std::string> calls;

class Requester : public eng::Object {
public:
    explicit Requester(std::string name) : m_name(std::move(name)) {}
    void loaded() {
        // This looks for "s" whatever name was requested, so tests that use other names can only
        // count the calls.
        bool there = sp::ArmatureDataManager::sharedArmatureDataManager()->getArmatureFileInfo("s");
        calls.push_back(m_name + (there ? "" : " without file"));
    }

private:
    std::string m_name;
};

struct AsyncLoader : testing::Test {
    ArmatureFolder files;
    eng::Ref<Requester> one = eng::Ref<Requester>::adopt(new Requester("one")),
                        two = eng::Ref<Requester>::adopt(new Requester("two"));

    AsyncLoader() { calls.clear(); }
    void request(const std::string& path, Requester* requester, const std::string& name = "s",
                 bool high = true) {
        files.manager()->addArmatureFileInfoAsync(path, name, {requester, &Requester::loaded}, high);
    }
    /// Runs frames until so many calls have come, or for ten seconds.
    size_t waitForCalls(size_t count) {
        // The pause leaves the loading thread time to work between frames. After ten seconds the
        // count is returned as it is, so a test must compare it or the list itself.
        for (int i = 0; i < 10000 && calls.size() < count; ++i) {
            files.stage().frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return calls.size();
    }
};

}  // namespace

TEST_F(AsyncLoader, LoadsAFileOnceForAllWhoAsk) {
    auto path = files.writeSquare("a.png");
    request(path, one, "s", false);
    request(path, two);
    EXPECT_TRUE(calls.empty());
    waitForCalls(2);
    EXPECT_THAT(calls, ElementsAre("one", "two"));
    EXPECT_NE(files.manager()->getAnimationData("s", "a"), nullptr);
    EXPECT_NE(eng::SpriteFrameCache::shared().get("square.png"), nullptr);
    // The first request wanted low quality and the second high; the file is loaded once, as the
    // first asked. The default format must be back afterwards, or later textures would be made in
    // the reduced one.
    EXPECT_EQ(eng::TextureCache::shared().get(path)->getPixelFormat(), eng::PixelFormat::RGBA4444);
    EXPECT_EQ(eng::Texture::getDefaultFormat(), eng::PixelFormat::RGBA8888);
    // Only the fixture's own reference is left: the loader has let go of the requester after
    // calling it.
    EXPECT_EQ(one->retainCount(), 1u);

    request(path, one);
    EXPECT_EQ(calls.size(), 3u) << "a loaded file answers at once";
}

TEST_F(AsyncLoader, HandsOverOneFileAFrame) {
    sp::AsyncLoader::setInStep(true);
    for (auto name : {"1", "2", "3"}) request(files.writeSquare(name), one, name);
    sp::AsyncLoader::setInStep(false);
    // These frames run without a pause, and each must bring exactly one call even though three
    // files were requested.
    for (size_t i = 1; i <= 3; ++i) {
        files.stage().frame();
        EXPECT_EQ(calls.size(), i);
    }
}

TEST_F(AsyncLoader, ReportsFilesThatCannotBeRead) {
    files.writeBytes("broken.png", "no picture at all");
    request("missing.png", one);
    request("broken.png", two);
    request(files.writeSquare("a.png"), one);
    waitForCalls(3);
    // Failures are reported by the same call as successes and keep their place in the order. They
    // also leave nothing behind under "s", which the third request then fills.
    EXPECT_THAT(calls, ElementsAre("one without file", "two without file", "one"));
}

TEST_F(AsyncLoader, LeavesOutWhoeverIsGone) {
    eng::WeakRef<Requester> gone = two.get();
    request(files.writeSquare("a.png"), two);
    request("a.png", two);
    request("a.png", one);
    // From here on only the loader holds this requester. It is kept alive until the file arrives,
    // but is then released without a call because nobody else wants it.
    two = nullptr;
    EXPECT_TRUE(gone) << "held until the file is there";
    waitForCalls(1);
    EXPECT_THAT(calls, ElementsAre("one"));
    EXPECT_FALSE(gone);
}

TEST_F(AsyncLoader, DropsWaitingRequests) {
    files.writeSquare("a.png");
    for (int i = 0; i < 50; ++i) request("a.png", one, std::to_string(i));
    sp::DataReaderHelper::clearLoadingQueue();
    // Each pending request holds the requester once, and the fixture holds it once more, so the
    // rest is the number of files that the thread had already taken. It may be zero.
    size_t started = one->retainCount() - 1;
    EXPECT_LT(started, 50u);
    EXPECT_EQ(waitForCalls(started), started) << "files on which the thread had started arrive";
    request("a.png", two);
    waitForCalls(started + 1);
    EXPECT_EQ(calls.back(), "two");
}

TEST_F(AsyncLoader, LetsGoOfAFileWhoseNameIsKnown) {
    for (int i = 0; i < 20; ++i) request(files.writeSquare(std::to_string(i)), one);
    EXPECT_EQ(waitForCalls(20), 20u);
    // All twenty files were requested under one name before the first arrived. The first one keeps
    // the name, and the other requesters are still called.
    EXPECT_EQ(files.manager()->getArmatureFileInfo("s")->imagePath, "0");
}

// The requester aborts when it is destroyed, so exit code 0 proves that neither the reset nor the
// end of the process destroyed it while its request was pending.
TEST(AsyncLoaderDeathTest, DestroysNobodyAtTheEndOfTheProcess) {
    struct Screen : eng::Object {
        ~Screen() override { std::abort(); }
        void loaded() {}
    };
    auto endWhileLoading = [] {
        sp::ArmatureDataManager::sharedArmatureDataManager()->addArmatureFileInfoAsync(
            "missing.png", "s", {eng::make<Screen>(), &Screen::loaded}, true);
        eng::Director::shared().reset();
        std::exit(0);
    };
    // This style starts the program anew for the child instead of only forking, which would leave
    // the other threads behind.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT(endWhileLoading(), testing::ExitedWithCode(0), "");
}
