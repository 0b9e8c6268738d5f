#include <gmock/gmock.h>

#include <lua.hpp>

#include "core/Array.h"
#include "core/Values.h"
#include "script/ScriptFunction.h"
#include "support/LogCatcher.h"

using namespace eng;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class ScriptEngineTest : public testing::Test {
protected:
    ScriptEngineTest() {
        restart();
        lua_register(engine->getState(), "keep", keep);
    }
    ~ScriptEngineTest() override {
        engine = nullptr;
        ScriptEngine::setCurrent(nullptr);
        ReleasePool::emptyFramePool();
    }

    void restart() {
        ReleasePool pool;
        engine = ScriptEngine::create();
        ScriptEngine::setCurrent(engine);
    }
    /// What the script function `keep` was given last.
    static inline int kept = 0;
    static int keep(lua_State* state) {
        kept = ScriptEngine::keepFunction(state, 1);
        return 0;
    }
    /// A global of the script, as text.
    std::string global(const char* name) {
        lua_State* state = engine->getState();
        lua_getglobal(state, "tostring");
        lua_getglobal(state, name);
        lua_call(state, 1, 1);
        std::string text = lua_tostring(state, -1);
        lua_pop(state, 1);
        return text;
    }

    LogCatcher log;
    Ref<ScriptEngine> engine;
};

TEST_F(ScriptEngineTest, FaultsEndInTheLogOrTheTracebackFunction) {
    EXPECT_FALSE(engine->run("x ="));
    EXPECT_FALSE(engine->run("error('early', 0)"));
    EXPECT_FALSE(engine->run("\x1bLua"));
    EXPECT_THAT(log.take(), ElementsAre(HasSubstr("[LUA ERROR] script:1:"), "[LUA ERROR] early",
                                        HasSubstr("is not a text")));
    engine->run("function __G__TRACKBACK__(message) seen = message end");
    EXPECT_FALSE(engine->run("error('late', 0)"));
    EXPECT_EQ(global("seen"), "late");
    EXPECT_THAT(log.take(), IsEmpty());
    engine->run("function __G__TRACKBACK__() error('again') end");
    EXPECT_FALSE(engine->run("error('late', 0)"));
    EXPECT_THAT(log.take(), ElementsAre(HasSubstr("[LUA ERROR]")));
    EXPECT_EQ(lua_gettop(engine->getState()), 0);
}

TEST_F(ScriptEngineTest, FunctionsAreCalledByIdWithAnyArguments) {
    engine->run("keep(function(...) count = select('#', ...); a, b, c, d, e = ...; return true end)");
    callScript(kept, 7, 2.5, std::string_view("a\0b", 3), nullptr, false);
    EXPECT_EQ(global("count"), "5");
    EXPECT_EQ(global("a"), "7");
    EXPECT_EQ(global("b"), "2.5");
    EXPECT_EQ(global("c").size(), 1u);
    EXPECT_EQ(global("e"), "false");
    EXPECT_TRUE(askScript(false, kept));
    EXPECT_EQ(lua_gettop(engine->getState()), 0);
}

TEST_F(ScriptEngineTest, StaleIdsAreReportedAndNeverUsedAgain) {
    engine->run("keep(function() end)");
    int first = kept;
    engine->releaseFunction(first);
    engine->push(1);
    EXPECT_FALSE(engine->call(first, 1));
    EXPECT_THAT(log.take(), ElementsAre("[LUA ERROR] function refid '" + std::to_string(first) +
                                        "' does not reference a Lua function"));
    EXPECT_EQ(lua_gettop(engine->getState()), 0);

    restart();
    lua_register(engine->getState(), "keep", keep);
    engine->run("keep(function() end)");
    EXPECT_GT(kept, first);
    engine->releaseFunction(first);
    EXPECT_TRUE(engine->call(kept, 0));
}

TEST_F(ScriptEngineTest, CanBeReplacedByItsOwnScript) {
    lua_register(engine->getState(), "restart", [](lua_State*) {
        ScriptEngine::setCurrent(nullptr);
        ReleasePool pool;
        ScriptEngine::setCurrent(ScriptEngine::create());
        return 0;
    });
    Object* old = engine;
    engine->run("keep(function() restart(); return 'still here' end)");
    engine = nullptr;
    callScript(kept);
    EXPECT_NE(ScriptEngine::current(), old);
    callScript(kept);
    EXPECT_THAT(log.take(), ElementsAre(HasSubstr("does not reference a Lua function")));
}

TEST_F(ScriptEngineTest, SearchersComeBeforeLuasOwn) {
    engine->addSearcher([](lua_State* state) {
        ScriptEngine::load(state, "return 'found'", "module");
        return 1;
    });
    engine->run("package.preload.known = function() return 'preloaded' end");
    engine->run("a, b = require('known'), require('other')");
    EXPECT_EQ(global("a"), "preloaded");
    EXPECT_EQ(global("b"), "found");
}

TEST_F(ScriptEngineTest, CleaningSparesWhatRunningScriptsUse) {
    engine->push(1);
    engine->clean();
    EXPECT_EQ(lua_gettop(engine->getState()), 0);
    lua_register(engine->getState(), "clean", [](lua_State* state) {
        ScriptEngine::current()->clean();
        return lua_gettop(state);
    });
    engine->run("kept = clean('argument')");
    EXPECT_EQ(global("kept"), "argument");
}

}  // namespace
