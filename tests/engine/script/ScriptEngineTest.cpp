/*
 * Checks the script engine itself: how faults are reported, how native code calls kept functions
 * by id, and what survives when the engine is replaced or cleaned. Scripts hand a function to a
 * registered helper, which stores its id in a static for the test to use. Several tests end by
 * checking that the Lua stack is empty, since a value left behind would pile up with every call.
 */
#include <gmock/gmock.h>

#include <lua.hpp>

#include "common/Scripts.h"
#include "script/ScriptFunction.h"

using namespace eng;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class ScriptEngineTest : public testing::Test {
protected:
    ScriptEngineTest() { lua_register(scripts.state(), "keep", keep); }

    ScriptEngine* engine() { return ScriptEngine::current(); }
    // Drops the current engine before it makes the next. The helper was registered with the old
    // Lua state, so the new one needs it again.
    static void restart() {
        ScriptEngine::setCurrent(nullptr);
        ReleasePool pool;
        ScriptEngine::setCurrent(ScriptEngine::create());
        lua_register(ScriptEngine::current()->getState(), "keep", keep);
    }
    /// What the script function `keep` was given last.
    static inline int kept = 0;
    static int keep(lua_State* state) {
        kept = ScriptEngine::keepFunction(state, 1);
        return 0;
    }

    Scripts scripts;
};

TEST_F(ScriptEngineTest, FaultsEndInTheLogOrTheTracebackFunction) {
    EXPECT_THAT(scripts.run("x ="), ElementsAre(HasSubstr("[LUA ERROR] script:1:")));
    EXPECT_THAT(scripts.run("error('early', 0)"), ElementsAre("[LUA ERROR] early"));
    // These bytes open a precompiled Lua chunk, which the engine refuses to load.
    EXPECT_THAT(scripts.run("\x1bLua"), ElementsAre(HasSubstr("is not a text")));
    scripts.run("function __G__TRACKBACK__(message) print('seen ' .. message) end");
    EXPECT_THAT(scripts.run("error('late', 0)"), ElementsAre("seen late"));
    // A traceback function that fails itself must still lead to a line in the log.
    scripts.run("function __G__TRACKBACK__() error('again') end");
    EXPECT_THAT(scripts.run("error('late', 0)"), ElementsAre(HasSubstr("[LUA ERROR]")));
    EXPECT_EQ(lua_gettop(scripts.state()), 0);
}

TEST_F(ScriptEngineTest, FunctionsAreCalledByIdWithAnyArguments) {
    scripts.run("keep(function(a, b, c, ...) print(a, b, #c, select('#', ...), ...) return true end)");
    // The text holds a zero byte, so its length of 3 shows that it is passed with its size. The
    // null pointer arrives as nil and still counts among the extra arguments.
    callScript(kept, 7, 2.5, std::string_view("a\0b", 3), nullptr, false);
    EXPECT_THAT(scripts.printed(), ElementsAre("7\t2.5\t3\t2\tnil\tfalse"));
    EXPECT_TRUE(askScript(false, kept, 1, 2, "x"));
    EXPECT_EQ(lua_gettop(scripts.state()), 0);
}

TEST_F(ScriptEngineTest, StaleIdsAreReportedAndNeverUsedAgain) {
    scripts.run("keep(function() end)");
    int first = kept;
    engine()->releaseFunction(first);
    // An argument is already on the stack when the call fails, and the call has to take it off all
    // the same.
    engine()->push(1);
    EXPECT_FALSE(engine()->call(first, 1));
    EXPECT_THAT(scripts.printed(), ElementsAre("[LUA ERROR] function refid '" + std::to_string(first) +
                                               "' does not reference a Lua function"));
    EXPECT_EQ(lua_gettop(scripts.state()), 0);

    restart();
    scripts.run("keep(function() end)");
    // Ids go on counting across engines. Releasing an old id therefore cannot hit a function of
    // the new engine, as the next lines show.
    EXPECT_GT(kept, first);
    engine()->releaseFunction(first);
    EXPECT_TRUE(engine()->call(kept, 0));
}

TEST_F(ScriptEngineTest, CanBeReplacedByItsOwnScript) {
    lua_register(scripts.state(), "restart", [](lua_State*) {
        restart();
        return 0;
    });
    scripts.run("keep(function() restart(); print('still here') end)");
    // The function replaces the engine it is running in and then prints, so the old Lua state must
    // last until it returns.
    callScript(kept);
    EXPECT_THAT(scripts.printed(), ElementsAre("still here"));
    ReleasePool::emptyFramePool();
    // The old engine is gone now, and the new one does not know this id.
    callScript(kept);
    EXPECT_THAT(scripts.printed(), ElementsAre(HasSubstr("does not reference a Lua function")));
}

TEST_F(ScriptEngineTest, SearchersComeBeforeLuasOwn) {
    // Answers to any module name. That 'known' still yields the preloaded value shows that
    // package.preload is asked earlier.
    engine()->addSearcher([](lua_State* state) {
        ScriptEngine::load(state, "return 'found'", "module");
        return 1;
    });
    EXPECT_THAT(scripts.run("package.preload.known = function() return 'preloaded' end "
                            "print(require('known'), require('other'))"),
                ElementsAre("preloaded\tfound"));
}

TEST_F(ScriptEngineTest, CleaningSparesWhatRunningScriptsUse) {
    // Pushed with no script running, so nobody needs it and cleaning may drop it.
    engine()->push(1);
    engine()->clean();
    EXPECT_EQ(lua_gettop(scripts.state()), 0);
    lua_register(scripts.state(), "clean", [](lua_State* state) {
        ScriptEngine::current()->clean();
        // Returns whatever is left on the stack as results, so the argument comes back only if
        // cleaning has spared it.
        return lua_gettop(state);
    });
    EXPECT_THAT(scripts.run("print(clean('argument'))"), ElementsAre("argument"));
}

}  // namespace
