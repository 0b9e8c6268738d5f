/*
 * Runs short scripts against the classes and functions that the game offers to Lua, and compares
 * what they print. Globals set in one run are still there in the next, which lets a test change
 * something from C++ in between, such as running frames, posting a notification or purging the
 * data. Errors arrive as printed lines too, so an empty result also shows that nothing failed.
 */
#include <gmock/gmock.h>

#include "common/GameScripts.h"
#include "common/TestServer.h"
#include "common/TestTables.h"
#include "components/DButton.h"
#include "managers/DataManager.h"
#include "model/user/UserModel.h"
#include "net/WebClient.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace eng::binding {
// Makes the class `Record` known to a Lua state; it has to run before a script names that class.
void openRecords(lua_State* state);
}

namespace {

/// What scripts find in the modules beside layouts and lists.
class LuaProxyTest : public testing::Test {
protected:
    // Copies land in the writable path, so it is pointed at the test's own folder.
    LuaProxyTest() { eng::Files::shared().setWritablePath(folder.path()); }

    // Members are destroyed in reverse order, so the scripts end before the folder and files they
    // work with.
    TestFolder folder;
    TestTables files;
    GameScripts scripts;
};

TEST_F(LuaProxyTest, FilesAreReadAndCopied) {
    files.writePlain("a.db", "content");
    EXPECT_THAT(scripts.run("print(fileContentsForPath('a.db'), fileContentsForPath('') == '')"),
                ElementsAre("content\ttrue"));
    // An empty target keeps the source's name; either way the full path of the copy is returned.
    EXPECT_THAT(scripts.run("print(copyAssetFileToData('a.db', ''), copyAssetFileToData('a.db', 'b.db'))"),
                ElementsAre(folder / "a.db" + "\t" + folder / "b.db"));
    EXPECT_EQ(eng::Files::shared().readText(folder / "b.db"), "content");
    // A missing source gives nil, possibly with other lines printed around it.
    EXPECT_THAT(scripts.run("print(copyAssetFileToData('none', 'c.db'))"), testing::Contains("nil"));
}

TEST_F(LuaProxyTest, TablesComeAsRowsOfCells) {
    // Tabs part the cells and `\r` ends a row. The header is not counted, so two rows remain and
    // `rows[2]` is the one with the Bow.
    files.write("data/t", "id\tname\r1\tSword\r2\tBow\r");
    EXPECT_THAT(
        scripts.run("rows = CSVDecoder:create('data/t'):getData() print(#rows, rows[2][1], rows[2][2])"),
        ElementsAre("2\t2\tBow"));
    EXPECT_THAT(scripts.run("print(#CSVDecoder:create('none'):getData())"), testing::Contains("0"));
}

TEST_F(LuaProxyTest, RecordsReadAnswersAndRowsOfScripts) {
    eng::binding::openRecords(scripts.state());
    // JSON text is turned into either of the two JSON types that the methods take. A Lua table
    // becomes a row whose cells count from 0 in C++, so `row[1]` is 'Sword'. A cell that is a
    // number or absent falls back to "none", and a plain string in place of the table is an error;
    // it is argument 2 because the object itself is argument 1.
    EXPECT_THAT(
        scripts.run(R"(
        record = Record()
        print(record:load('{"lv": 7}'), record:parse('{"lv": 8}'))
        print(record:loadLine({'1', 'Sword'}), record:loadLine({'1', 2}), record:loadLine({}))
        record:loadLine('1'))"),
        ElementsAre("7\t8", "Sword\tnone\tnone", HasSubstr("argument #2 is 'string'; 'table' expected")));
}

TEST_F(LuaProxyTest, TheFirstChildUnderAPointIsFound) {
    // Both children cover 0 to 50 from the origin, so (10, 10) lies in both and the one added
    // first is returned. (60, 10) lies in neither, and a type name that no child has gives nil.
    EXPECT_THAT(scripts.run(R"(
        for tag = 1, 2 do
            child = Node:create() child:setContentSize(Size(50, 50)) root:addChild(child, 0, tag)
        end
        print(touchedNodesChild(root, 10, 10):getTag(), touchedNodesChild(root, 60, 10),
              touchedNodesChild(root, 10, 10, 'Sprite')))"),
                ElementsAre("1\tnil\tnil"));
}

TEST_F(LuaProxyTest, RequestsAnswerTheFunction) {
    // The body is empty on purpose: the script must get an empty string for it, not nil.
    TestServer server([](auto&) { return TestServer::Answer{200, ""}; });
    scripts.run("request = HttpRequest:new() request:setUrl('" + server.url() +
                "') "
                "request:setRequestType(HttpRequest.kHttpGet) "
                "LuaEventHandler:create():handleHttpRequest(request, function(response, handler) "
                "print(response:getStatus(), response:getText() == '', tolua.type(handler)) end)");
    std::vector<std::string> printed;
    // The answer comes over the network, so frames are run until something is printed, with at
    // least two seconds of waiting before the loop gives up.
    for (int i = 0; i < 200 && printed.empty(); ++i) {
        scripts.stage.frame();
        usleep(10000);
        printed = scripts.printed();
    }
    EXPECT_THAT(printed, ElementsAre("200\ttrue\tLuaEventHandler"));
    // After the answer the request is gone although the script created it with `new`; the global
    // then refers to a dead object.
    EXPECT_THAT(scripts.run("print(tolua.isnull(request))"), ElementsAre("true"));
    // The client is shared by the process, so it is ended here and does not reach into later
    // tests.
    eng::WebClient::destroyShared();
}

TEST_F(LuaProxyTest, WhatIsMissingOrGoneIsToldWithItsLine) {
    EXPECT_THAT(scripts.run("print(LuaEventHandler:create():handleHttpRequest(nil, print) ~= nil)"),
                ElementsAre("true"));
    EXPECT_THAT(scripts.run("\nroot:addChild(nil)"),
                ElementsAre(testing::StartsWith("script:2: no node to add")));
    // Nothing but a script variable refers to the label, so it is gone by the next run. Each use
    // must then raise a Lua error and not touch freed memory.
    scripts.run("gone = Label:create()");
    for (const char* use : {"gone:getString()", "gone:getPosition()", "gone:getFontSize()"})
        EXPECT_THAT(scripts.run(use), ElementsAre(HasSubstr("script:1: invalid 'self' in function"))) << use;
}

TEST_F(LuaProxyTest, ActionsCallFunctionsWithTheirProgress) {
    // The script prints just the two ends of the progress, since the values in between depend on
    // the frame times.
    EXPECT_THAT(
        scripts.run("root:runAction(LuaCallFuncInterval:create(0.1, function(progress, node) "
                    "if progress == 'start' or progress == 1 then print(progress, node == root) end end))"),
        ElementsAre("start\ttrue"));
    // 0.2 is longer than the action's 0.1, yet the progress stops at exactly 1.
    scripts.stage.step(0.2f);
    EXPECT_THAT(scripts.printed(), ElementsAre("1\ttrue"));
}

TEST_F(LuaProxyTest, ObjectsThatScriptsDoNotInitialiseAreHarmless) {
    // `new` skips the setup that `create` does. The objects must still take a call, join the scene
    // and live through a frame.
    for (auto use :
         {"o = DMarqueeView:new() o:addString('x')", "o = DSlideView:new() o:setTouchMovedEnabled(true)",
          "o = DNumberBandit:new() o:setToTarget(1)"})
        EXPECT_THAT(scripts.run(std::string(use) + " root:addChild(o)"), IsEmpty()) << use;
    scripts.stage.step(0.1f);
    EXPECT_THAT(scripts.run("print(DisplayManager:create(nil)) DisplayManager:new():setVisible(false)"),
                testing::Contains("nil"));
    // An identity transform has 1 as its `a`.
    EXPECT_THAT(scripts.run("print(Armature:new():nodeToParentTransform().a)"), ElementsAre("1"));
}

TEST_F(LuaProxyTest, WidgetsAreWhatTheirLayoutsFill) {
    constexpr const char* kWidgets =
        "AwardItemSmall ItemBox EquipBox SkillBox WarriorGradeBg WarriorHeadGradeBg WarriorHeadSmall "
        "WarriorHeadUpLevel WarriorHeadMid WarriorTypeMark";
    // Prints the names of widgets that fail, so a mismatch shows the culprits. `%%` is needed
    // because the text passes through `format` first.
    EXPECT_THAT(
        scripts.run(eng::format("for name in ('%s'):gmatch('%%w+') do "
                                "if not _G[name]:create().__MemberAssigner__ then print(name) end end",
                                kWidgets)),
        IsEmpty());
    EXPECT_THAT(scripts.run("local icon = AwardItemSmall:create() print(icon.__CallbackResolver__ == icon, "
                            "UserInfoView.resolveMenuCallback and UserInfoView.assignMember and true, "
                            "UIAnimate.onNodeLoaded and true)"),
                ElementsAre("true\ttrue\ttrue"));
    // The page has no table yet, so it answers with no rows and no cell.
    EXPECT_THAT(
        scripts.run("local page = EquipInfoView:create(1) print(page.__TableViewDataSource__ == page, "
                    "page:numberOfCellsInTableView(nil), page:tableCellAtIndex(nil, 0))"),
        ElementsAre("true\t0\tnil"));
}

TEST_F(LuaProxyTest, AButtonWithoutAnItemGivesNone) {
    // `make` builds the button without its item, the state in which `getButton` has nothing to
    // return.
    scripts.stage.scene()->getChildren().at(0)->addChild(eng::make<DButton>());
    EXPECT_THAT(scripts.run("print(root:getChildren():first():getButton())"), ElementsAre("nil"));
}

TEST_F(LuaProxyTest, EffectsAreSwitchedOffAsLayersAre) {
    EXPECT_THAT(scripts.run("local effect = DEffectNode:create() effect:setDTouchEnabled(false) "
                            "print(effect:isDTouchEnabled())"),
                ElementsAre("false"));
}

TEST_F(LuaProxyTest, TheGamesClassesAreItsOwnObjects) {
    // `FormationModel.new` is nil: scripts can reach that model but not construct one.
    EXPECT_THAT(
        scripts.run("print(kNavAccount, HttpRequest.kHttpPost, kMessageTypeCancel, FormationModel.new)"),
        ElementsAre("35\t1\t1\tnil"));
    scripts.run(
        "user = DataManager:sharedDataManager():getUserModel() heard = 0 "
        "user.__Notification__:registerScriptObserver(root, function(name) heard = name end, 'x')");
    // The notification is posted from C++ on the same model that the script observes, and `heard`
    // receives its name.
    auto user = models()->getUserModel();
    user->postNotification("x");
    EXPECT_THAT(scripts.run("print(heard, tolua.type(user))"), ElementsAre("x\tUserModel"));
    // The script still holds `user` after the purge; using it must give an error.
    DataManager::purgeSharedDataManager();
    EXPECT_THAT(scripts.run("user:getUserInfo()"), testing::Contains(HasSubstr("invalid 'self'")));
}

}  // namespace
