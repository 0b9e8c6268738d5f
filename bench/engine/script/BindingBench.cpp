/*
 * Measures what a bound engine function costs when a Lua script calls it, against a bare C
 * function registered with Lua. Both sides run the same loop of 10,000 turns and differ only in
 * the expression in its body, so the cost of the loop is part of both.
 */
#include <lua.hpp>

#include "Comparison.h"
#include "scene/Node.h"
#include "script/ScriptEngine.h"

using namespace eng;

namespace {

/// 10,000 turns of a loop in a script; the work is the script's, the raw cost a Lua function without checks.
Sides inScript(const std::string& work, const std::string& raw) {
    ReleasePool pool;
    Ref<ScriptEngine> engine = ScriptEngine::create();
    lua_register(engine->getState(), "raw", [](lua_State* state) {
        lua_pushnumber(state, lua_tonumber(state, 2));
        return 1;
    });
    // The retain carries the node beyond the pool opened above, which closes when this function
    // returns, before the loops run.
    engine->run("node = Node:create() node:retain() child = Node:create() node:addChild(child, 0, 5)");
    auto loop = [engine](const std::string& body) {
        engine->run("function f() for i = 1, 10000 do " + body + " end end");
        lua_getglobal(engine->getState(), "f");
        // The second loop defines the global f anew, so each loop keeps its own function by the
        // number given here.
        int function = ScriptEngine::keepFunction(engine->getState(), -1);
        lua_pop(engine->getState(), 1);
        return [engine, function] {
            ReleasePool pool;
            engine->call(function, 0);
        };
    };
    return {loop(work), loop(raw)};
}

const Comparison getter("a bound getter in a script / a bare Lua function", 10,
                        [] { return inScript("node:getPositionX()", "raw(node, i)"); });
const Comparison object("a bound function that gives an object / a bare Lua function", 15,
                        [] { return inScript("node:getChildByTag(5)", "raw(node, i)"); });
const Comparison value("a bound function that gives a point / a bare Lua function", 30,
                       [] { return inScript("node:getPosition()", "raw(node, i)"); });

}  // namespace
