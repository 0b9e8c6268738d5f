/*
 * Feeds touches and keys into a Game as the phone would and looks at what a recording layer on the
 * stage hears of them. The dialog and quit tests go the other way: they call the Java helper
 * through JNI and watch how the next drawFrame() reacts. The last test needs none of these
 * objects; it runs the host program as a process of its own and examines the picture left behind.
 */
#include "Game.h"

#include <gmock/gmock.h>
#include <sys/wait.h>

#include <cstdlib>

#include "Java.h"
#include "app/Application.h"
#include "common/JavaMachine.h"
#include "common/Stage.h"
#include "common/TestFolder.h"
#include "core/Text.h"
#include "graphics/Image.h"
#include "java/Jni.h"
#include "scene/Layer.h"

using namespace eng;
using testing::ElementsAre;

namespace {

/// Writes down what reaches it.
class Screen : public Layer {
public:
    bool init() override {
        setTouchEnabled(true);
        setKeypadEnabled(true);
        return Layer::init();
    }
    bool onTouchBegan(Touch* touch, Event*) override { return note("began", touch); }
    void onTouchMoved(Touch* touch, Event*) override { note("moved", touch); }
    void onTouchEnded(Touch* touch, Event*) override { note("ended", touch); }
    void keyBackClicked() override { m_heard.push_back("back"); }
    void keyMenuClicked() override { m_heard.push_back("menu"); }

    std::vector<std::string> m_heard;

private:
    // Answers true each time, so that onTouchBegan can pass the result on as its own.
    bool note(const char* what, Touch* touch) {
        m_heard.push_back(what + toText(touch->getLocation()));
        return true;
    }
};

// The native callback has no test object to write to, hence a global. It is set to "none" before
// each question, so an early answer and a missing one can both be told from a real one.
std::string s_dialogResult;

// Text comes as plain bytes. The modified UTF-8 of JNI strings spells an emoji as two surrogates
// of three bytes each, which would not equal the literal in the test.
void takeDialogResult(JNIEnv* env, jclass, jbyteArray text) {
    const auto bytes = Jni::toBytes(env, text);
    s_dialogResult.assign(bytes.begin(), bytes.end());
}

}  // namespace

class GameTest : public testing::Test {
protected:
    // Members are built in the order of declaration, so the machine runs before the Game receives
    // its environment. Keep this line first.
    JNIEnv* m_env = JavaMachine::start();
    Game m_game{m_env};
    Stage m_stage;
};

TEST_F(GameTest, HearsTouchesAndKeysOfThePhone) {
    auto screen = create<Screen>();
    m_stage.add(screen);
    // The phone counts y downwards from the top, the layer upwards from the bottom. With a height
    // of 1136, 36 becomes 1136 - 36 = 1100, 136 becomes 1000 and 1136 becomes 0.
    m_game.touchBegan(100, 36);
    m_game.touchMoved(100, 136);
    m_game.touchEnded(0, 1136);
    m_game.keyDown(Game::kBackKey);
    m_game.keyDown(Game::kMenuKey);
    // This key is missing from the expected list: what is neither back nor menu must not reach the
    // layer.
    m_game.keyDown(24);
    EXPECT_THAT(screen->m_heard,
                ElementsAre("began" + toText(Point{100, 1100}), "moved" + toText(Point{100, 1000}),
                            "ended" + toText(Point{0, 0}), "back", "menu"));
}

TEST_F(GameTest, TextDialogAnswersInALaterFrame) {
    const char* helper = "zelk/lib/ZelkHelper";
    JNINativeMethod native{const_cast<char*>("nativeSetMultiEditTextDialogResult"),
                           const_cast<char*>("([B)V"), reinterpret_cast<void*>(takeDialogResult)};
    m_env->RegisterNatives(m_env->FindClass(helper), &native, 1);
    auto ask = [&](const char* text) {
        s_dialogResult = "none";
        Jni::callStatic(helper, "showEditTextDialog", "(Ljava/lang/String;ZIIIIIIIIIIII)V", text, true, 6, 4,
                        0, 0, 0, 0, 100, 30, 20, 255, 255, 255);
        // Nothing may arrive during the call itself; the answer is due in drawFrame().
        EXPECT_EQ(s_dialogResult, "none");
        EXPECT_TRUE(m_game.drawFrame());
    };
    ask("战士😀");
    EXPECT_EQ(s_dialogResult, "战士😀");
    m_game.setTypedText("typed😀");
    ask("old");
    EXPECT_EQ(s_dialogResult, "typed😀");
}

TEST_F(GameTest, HelperHasEveryMethodThatTheGameCalls) {
    const std::pair<const char*, const char*> methods[] = {
        {"getDeviceInfo", "()Ljava/lang/String;"},
        {"getVerSionName", "()Ljava/lang/String;"},
        {"getNetworkType", "()I"},
        {"getAvailMemory", "()D"},
        {"getUseMemory", "()D"},
        {"getTotalMemory", "()D"},
        {"setScreenLock", "(Z)V"},
        {"customizeNotification", "(Ljava/lang/String;D)V"},
        {"cancelNotificationTask", "()V"},
        {"openUrl", "(Ljava/lang/String;)V"},
        {"copyStringToClipBoard", "(Ljava/lang/String;)V"},
        {"fullScreen", "(Z)V"},
        {"quitGame", "()V"},
        {"showEditTextDialog", "(Ljava/lang/String;ZIIIIIIIIIIII)V"},
        {"playVideo", "(Ljava/lang/String;)V"},
        {"finishVideoEnforce", "()V"},
        {"displayWebView", "(IIII)V"},
        {"updateURL", "(Ljava/lang/String;)V"},
        {"removeWebView", "()V"},
    };
    jclass helper = m_env->FindClass("zelk/lib/ZelkHelper");
    for (auto [name, signature] : methods) {
        EXPECT_TRUE(m_env->GetStaticMethodID(helper, name, signature)) << name;
        // A failed lookup leaves a Java exception pending, under which further lookups are not
        // allowed. Clearing it lets the loop name each missing method.
        m_env->ExceptionClear();
    }
}

TEST_F(GameTest, EndsWhenTheGameQuits) {
    EXPECT_TRUE(m_game.drawFrame());
    // The call only asks for the end; the next frame reports it by returning false.
    Jni::callStatic("zelk/lib/ZelkHelper", "quitGame", "()V");
    EXPECT_FALSE(m_game.drawFrame());
}

TEST(Host, RunsWithoutADisplayAndWritesAPicture) {
    TestFolder folder;
    const std::string picture = folder / "picture.png";
    const std::string command = "unset DISPLAY WAYLAND_DISPLAY; '" + programFolder() +
                                "host' --headless --frames 20 --tap 320,568@5 --picture '" + picture +
                                "' --data '" + (folder / "data") + "'";
    // The second run finds what the first one wrote.
    for (int run = 0; run < 2; ++run) {
        ASSERT_EQ(std::system(command.c_str()), 0);
        Image* image = Image::create(picture);
        ASSERT_TRUE(image);
        EXPECT_EQ(image->getWidth(), 640);
        EXPECT_EQ(image->getHeight(), 1136);
        // Without this the second run could pass with the first run's picture. The data folder
        // stays.
        std::filesystem::remove(picture);
    }
}
