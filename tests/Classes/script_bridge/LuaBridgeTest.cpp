/*
 * Tests how C++ loads Lua modules and calls Lua functions by id. A test turns Lua text into a
 * function id, pushes the arguments, runs the id and looks at the result and at the height of the
 * Lua stack. Each call must leave the stack as it found it, at once or after the caller has
 * finished reading.
 */
#include "script_bridge/LuaBridge.h"

#include <gmock/gmock.h>

#include <lua.hpp>

#include "common/Scripts.h"
#include "common/TestTables.h"

using eng::ScriptEngine;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Members are built before the constructor's body, so the searcher joins an engine for which
// `scripts` already exists.
class LuaBridgeTest : public testing::Test {
protected:
    LuaBridgeTest() { ScriptEngine::current()->addSearcher(lua_loader); }
    // The file system object is shared by the process, so search paths set by one test would
    // otherwise reach the next.
    ~LuaBridgeTest() override { eng::Files::shared().setSearchPaths({""}); }

    /// The id of the function that the text is.
    int handler(const std::string& function) {
        // Goes through the global `f`, which each call overwrites; the id keeps the earlier
        // functions reachable. The pop matters because tests expect a stack height of 0
        // afterwards.
        scripts.run("f = " + function);
        lua_getglobal(scripts.state(), "f");
        int id = ScriptEngine::keepFunction(scripts.state(), -1);
        lua_pop(scripts.state(), 1);
        return id;
    }

    TestTables files;
    Scripts scripts;
};

TEST_F(LuaBridgeTest, ModulesAreFoundUnderEachFormOfTheirName) {
    // The order decides: `a.lua` exists in both folders, and the one under `lang/` wins.
    eng::Files::shared().setSearchPaths({"lang/scripts/", "scripts/"});
    files.writeScript("scripts/ui/main.lua", "return {name = ...}");
    files.writeScript("scripts/a.lua", "return 'shipped'");
    files.writeScript("lang/scripts/a.lua", "return 'localised'");
    // A module receives its name exactly as it was asked for, so the three spellings of one file
    // give three names.
    EXPECT_THAT(
        scripts.run("print(require('ui.main').name, require('ui/main').name, require('ui.main.lua').name)"),
        ElementsAre("ui.main\tui/main\tui.main.lua"));
    // What follows `.lua` in the name is dropped, which leads to `a.lua`.
    EXPECT_THAT(scripts.run("print(require('a.lua.b'))"), ElementsAre("localised"));
}

TEST_F(LuaBridgeTest, MissingAndFaultyModulesFailTheirRequire) {
    files.writeScript("faulty.lua", "x =");
    EXPECT_THAT(scripts.run("require('no.such')"),
                testing::Contains(HasSubstr("can not get file data of no/such.lua")));
    // The loader's own text follows the standard one with no separator, hence the name twice in a
    // row.
    EXPECT_THAT(scripts.run("print(pcall(require, 'no.such'))"),
                testing::Contains(HasSubstr("package.preload['no.such']no.such\n")));
    EXPECT_THAT(scripts.run("print(pcall(require, 'faulty'))"),
                ElementsAre(AllOf(HasSubstr("error loading module faulty from file faulty.lua :\n\t"),
                                  HasSubstr("faulty.lua:1:"))));
}

TEST_F(LuaBridgeTest, AnswersComeBackAsNumbers) {
    struct {
        const char* answer;
        int number;
    } cases[] = {{"true", 1}, {"false", 0}, {"nil", 0}, {"2.9", 2},
                 {"'7'", 7},  {"'x'", 0},   {"0/0", 0}, {"{}", 0}};
    // Fractions are cut, so 2.9 gives 2; numeric text counts as its number, and NaN, tables and
    // other text give 0.
    for (auto& [answer, number] : cases) {
        int id = handler("function(a, b) assert(a == 1 and b == 2) return " + std::string(answer) + " end");
        // Arguments are pushed in order before the call, and the count passed to it must match.
        // With `true` as the last argument the stack is emptied by the call itself.
        sharedEngine()->push(1);
        sharedEngine()->push(2);
        EXPECT_EQ(runLuaFunction(id, 2, true), number) << answer;
        EXPECT_EQ(lua_gettop(scripts.state()), 0);
    }
}

TEST_F(LuaBridgeTest, AnAnswerIsLeftUntilTheCallerHasReadIt) {
    for (const char* traceback : {"nil", "function() end"}) {
        scripts.run("__G__TRACKBACK__ = " + std::string(traceback));
        EXPECT_EQ(runLuaFunction(handler("function() return 'answer' end"), 0, false), 0);
        // With `false` the answer stays on top of one other slot, whether or not a traceback
        // function is set.
        EXPECT_EQ(lua_gettop(scripts.state()), 2);
        EXPECT_STREQ(lua_tostring(scripts.state(), -1), "answer");
        finishRunLuaFunction(scripts.state());
        EXPECT_EQ(lua_gettop(scripts.state()), 0);

        // A function that fails leaves two slots as well, so the caller must finish the call in
        // that case too.
        runLuaFunction(handler("function() error('no answer') end"), 0, false);
        EXPECT_EQ(lua_gettop(scripts.state()), 2);
        finishRunLuaFunction(scripts.state());
    }
}

TEST_F(LuaBridgeTest, AStaleHandlerLeavesTheStackAsItWas) {
    int released = handler("function() end");
    sharedEngine()->releaseFunction(released);
    for (int id : {0, released}) {
        // Measured before the push: the refused call must also remove the argument it was given.
        LuaStackHeight height(scripts.state());
        sharedEngine()->push("argument");
        EXPECT_EQ(runLuaFunction(id, 1, false), 0);
        EXPECT_FALSE(height.isExceeded());
        EXPECT_THAT(scripts.printed(), ElementsAre("[LUA ERROR] function refid '" + std::to_string(id) +
                                                   "' does not reference a Lua function"));
    }
}

}  // namespace
