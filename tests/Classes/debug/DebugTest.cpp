/*
 * Exercises the debug tools: the button with its command layer, the requests and replays those
 * commands start, and the overlay that shows fonts. Commands are run by number through a node's
 * tag, as a menu item would do it, and their effect is read from a local server, from the
 * notification center or from written files. The fixture sets up its own tables and writable
 * folder and takes the shared objects down after each test.
 */
#include <gmock/gmock.h>

#include "common/LogCatcher.h"
#include "common/Stage.h"
#include "common/TestServer.h"
#include "common/TestTables.h"
#include "debug/DebugButton.h"
#include "debug/FontTable.h"
#include "debug/SkillDebugLayer.h"
#include "graphics/BitmapFont.h"
#include "graphics/Image.h"
#include "managers/DataManager.h"
#include "managers/GameManager.h"
#include "managers/Shortcuts.h"
#include "model/battle/BattleModel.h"
#include "model/platform/PlatformModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "ui/Menu.h"

using namespace eng;
using testing::Contains;
using testing::HasSubstr;

namespace {

// Object is a base because the notification center needs one as the target of its observers.
struct DebugTest : testing::Test, Object {
    TestTables resources;
    TestFolder writable;
    Stage stage;
    LogCatcher log;
    int fights = 0;

    DebugTest() {
        Files::shared().setWritablePath(writable.path());
        // Both kinds of handler, with and without an argument, are registered under one name; only
        // the first counts, so one battle adds 1 to `fights`.
        NotificationCenter::sharedNotificationCenter()->addObserver(this, &DebugTest::onBattle,
                                                                    "start battle");
        NotificationCenter::sharedNotificationCenter()->addObserver(this, &DebugTest::onReplay,
                                                                    "start battle");
    }
    ~DebugTest() override {
        // The destructor's body runs before the members are destroyed, so the game closes while
        // the stage and the tables still exist.
        Game::closeSharedGame();
        NotificationCenter::purgeNotificationCenter();
        GameManager::purgeGameManager();
        DataManager::purgeSharedDataManager();
    }
    void onBattle(Object*) { ++fights; }
    void onReplay() {}
    static void run(DebugLayer* layer, int command) {
        auto sender = Node::create();
        sender->setTag(command);
        layer->execute(sender);
    }
};

}  // namespace

TEST_F(DebugTest, TheButtonOpensAndClosesTheCommands) {
    stage.add(Game::sharedGame());
    auto button = create<DebugButton>();
    // The high order keeps the button above the popup, as the second tap on the same spot has to
    // reach it again.
    Game::sharedGame()->addChild(button, 100);
    stage.tap(630, 1130);
    auto layer = as<DebugLayer>(game()->getTopPopup());
    ASSERT_TRUE(layer);
    EXPECT_EQ(layer->getCtrlButton(), button);
    stage.tap(630, 1130);
    EXPECT_FALSE(game()->getTopPopup());

    // The button is forgotten once it is gone.
    Ref<DebugLayer> hold(layer);
    run(layer, 6);
    // The frame lets the removed button be freed, so the second run meets a layer whose button is
    // gone.
    stage.frame();
    run(layer, 6);
    EXPECT_FALSE(layer->getCtrlButton());
}

TEST_F(DebugTest, CommandsReachTheServer) {
    TestServer server([](auto&) { return TestServer::Answer{404, ""}; });
    gameServer()->setURL("http://127.0.0.1:" + std::to_string(server.port()));
    Ref<DebugLayer> layer = create<DebugLayer>();
    // There is no debug.json yet and nothing may be sent: a request from this run would take the
    // first place in the list checked below.
    run(layer, 0);
    resources.writePlain("debug.json", "{}");
    run(layer, 0);
    run(layer, 1);
    // Frames keep the client going while the server answers; the wait gives up after 3000 rounds
    // of at least a millisecond.
    for (int i = 0; i < 3000 && server.requests().size() < 2; ++i) {
        stage.frame();
        usleep(1000);
    }
    auto requests = server.requests();
    ASSERT_EQ(requests.size(), 2u);
    // The file's text travels in base64 inside percent-encoded JSON: {} becomes e30=, whose equals
    // sign becomes %3D.
    EXPECT_THAT(requests[0].target, HasSubstr("s=Test&m=battle&a=%7B%22filecontent%22%3A%22e30%3D%22%7D"));
    EXPECT_THAT(requests[1].target, HasSubstr("s=Test&m=enterStage&a=%7B%22mid%22%3A%22%22%7D"));

    std::string usual = platformModel()->getServerURL();
    std::vector<std::string> urls;
    for (int i = 0; i < 3; ++i) {
        run(layer, 2);
        urls.push_back(gameServer()->getURL());
    }
    // The command switches between two addresses. The test server's is neither of them, so the
    // first run leads to the usual one and the third returns to it.
    EXPECT_THAT(urls, testing::ElementsAre(usual, "", usual));
}

TEST_F(DebugTest, ReplaysABattleFromAFile) {
    Ref<DebugLayer> layer = create<DebugLayer>();
    run(layer, 8);
    EXPECT_EQ(fights, 0);
    resources.writePlain("battle.json", "// a comment\n{\"map\": 7}");
    // Makes the next run look for the file afresh after the lookup that failed.
    Files::shared().purgePathCache();
    run(layer, 8);
    EXPECT_EQ(fights, 1);
    EXPECT_EQ(battles()->getBattleInfo()->map, 7u);
}

TEST_F(DebugTest, ShowsSkillNamesInAFont) {
    resources.write("data/skill/skill", "id\tname\r7\tSword\r8\tBow\r");
    const std::string font =
        "common lineHeight=20 base=16\npage id=0 file=\"a.png\"\nchars count=2\n"
        "char id=83 x=0 y=0 width=10 height=20 xoffset=0 yoffset=0 xadvance=11\n"
        "char id=25112 x=10 y=0 width=10 height=20 xoffset=0 yoffset=0 xadvance=11\n";
    resources.writePlain("fonts/a.fnt", font);
    Image picture;
    // 20 x 20 pixels of four bytes make the 1600; the two glyphs of 10 x 20 lie side by side in
    // it.
    picture.initWithPixels(20, 20, std::vector<uint8_t>(1600, 200), false);
    auto png = picture.encodePng();
    resources.writePlain("fonts/a.png", {reinterpret_cast<char*>(png.data()), png.size()});
    Ref<SkillDebugLayer> overlay = eng::create<SkillDebugLayer>();
    stage.add(overlay);
    overlay->getFontsLayer()->setFileList({"fonts/a.fnt"});
    overlay->getFontsLayer()->setFontNames({"a", "b"});
    // The second name has no file.
    stage.tap(100, 1005);
    EXPECT_EQ(overlay->getFontsLayer()->getCurrentFont(), "");
    stage.tap(100, 1035);
    EXPECT_EQ(overlay->getFontsLayer()->getCurrentFont(), "fonts/a.fnt");
    stage.tap(320, 1130);
    stage.tap(630, 1130);
    EXPECT_FALSE(overlay->getParent());

    saveFntStringMappingTable(BitmapFont::load("fonts/a.fnt"), "fonts/a.fnt");
    // A line holds the code of a glyph and the character itself: 83 is S, and 25112 is U+6218.
    EXPECT_EQ(Files::shared().readText("fonts/a.fnt.txt"), "83\tS\r\n25112\t战\r\n");
}
