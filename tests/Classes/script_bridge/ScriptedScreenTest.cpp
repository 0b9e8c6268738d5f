#include <gmock/gmock.h>

#include "script_bridge/LuaBridge.h"
#include "script_bridge/LuaModules.h"
#include "support/SampleResources.h"
#include "support/Scripts.h"
#include "support/Stage.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// A scripted screen as the sample has one: a layout, a list and buttons.
class ScriptedScreenTest : public testing::Test {
protected:
    ScriptedScreenTest() {
        eng::Files::shared().setSearchPaths({"", "scripts/"});
        eng::ScriptEngine::current()->addSearcher(lua_loader);
        luaopen_LuaProxy(scripts.state());
        luaopen_ZELK(scripts.state());
        scripts.run("root = DRoot:create() Director:shared():getRunningScene():addChild(root)");
    }
    ~ScriptedScreenTest() override { eng::Files::shared().setSearchPaths({""}); }

    SampleResources resources;
    Stage stage;
    Scripts scripts;
};

TEST_F(ScriptedScreenTest, ListsAndButtonsCallTheScript) {
    EXPECT_THAT(scripts.run("screen = require('board.board').open(root, "
                            "{'one', 'two', 'three'})"),
                IsEmpty());
    stage.step(0.5f);
    stage.tap(200, 280 + 580 - 100);
    EXPECT_THAT(scripts.printed(), ElementsAre("notice two"));
    stage.tap(200, 235);
    stage.tap(200, 280 + 580 - 100);
    EXPECT_THAT(scripts.printed(), IsEmpty());
    EXPECT_THAT(scripts.run("print(tolua.isnull(screen))"), ElementsAre("false"));
    stage.tap(440, 235);
    EXPECT_THAT(scripts.run("print(tolua.isnull(screen))"), ElementsAre("true"));
}

}  // namespace
