/*
 * Connects the game to the Lua engine: it loads enciphered modules for scripts and calls script
 * functions by id. A caller pushes its arguments first and then runs the function, which either
 * turns the answer into a number or leaves it on the stack. In the second case the caller has to
 * clear up, with finishRunLuaFunction or a LuaStackHeight made before the arguments were pushed.
 */
#include "script_bridge/LuaBridge.h"

#include <algorithm>
#include <lua.hpp>

#include "core/Log.h"
#include "script/Binding.h"
#include "utils/Cipher.h"

using eng::ScriptEngine;

namespace {

std::string chunkNameFor(std::string_view module) {
    // The ending goes first, so its dot is not turned into a slash: "battle.effects.lua" and
    // "battle.effects" both give "battle/effects.lua".
    std::string name(module.substr(0, module.rfind(".lua")));
    std::replace(name.begin(), name.end(), '.', '/');
    return name + ".lua";
}

enum class Loading { Done, Missing, Faulty };

/// Leaves the chunk or the reason of the fault on the stack.
Loading loadModule(lua_State* state, const char* module) {
    std::string chunk = chunkNameFor(module);
    std::string code = readEnciphered(chunk, scriptKey());
    if (code.empty()) {
        eng::log("can not get file data of %s", chunk.c_str());
        return Loading::Missing;
    }
    if (ScriptEngine::load(state, code, ("@" + chunk).c_str()) == 0) return Loading::Done;
    lua_pushfstring(state, "error loading module %s from file %s :\n\t%s", module, chunk.c_str(),
                    lua_tostring(state, -1));
    return Loading::Faulty;
}

int toInt(lua_State* state, int index) {
    // True gives 1, the text "12" gives 12, and nil or a table gives 0.
    if (lua_isboolean(state, index)) return lua_toboolean(state, index);
    return lua_isnumber(state, index) ? int(eng::binding::toWhole(state, index)) : 0;
}

}  // namespace

int lua_loader(lua_State* state) {
    // An error jumps out of here: nothing that needs a destructor may live in this function.
    const char* module = luaL_checkstring(state, 1);
    if (loadModule(state, module) == Loading::Faulty) return lua_error(state);
    // For a missing file nothing was pushed, so this returns the value that was already on top.
    return 1;
}

ScriptEngine* sharedEngine() {
    return ScriptEngine::current();
}

lua_State* luaStateForEngine(ScriptEngine*) {
    return sharedEngine() ? sharedEngine()->getState() : nullptr;
}

bool pushLuaFunction(int handler) {
    return sharedEngine() && sharedEngine()->pushFunction(handler);
}

int runLuaFunction(int handler, int argumentCount, bool wantResult) {
    ScriptEngine* engine = sharedEngine();
    if (!engine) return 0;
    lua_State* state = engine->getState();
    if (!pushLuaFunction(handler)) {
        lua_pop(state, argumentCount);
        return 0;
    }
    // Lua wants the function below its arguments. With two, the stack a, b, f becomes f, a, b by
    // inserting at -3.
    lua_insert(state, -argumentCount - 1);
    // A failed call counts as a nil answer, which reads as 0.
    if (!engine->callPushed(argumentCount, 1)) lua_pushnil(state);
    if (wantResult) {
        int result = toInt(state, -1);
        lua_pop(state, 1);
        return result;
    }
    // Goes below the answer, which makes the two values that finishRunLuaFunction pops.
    ScriptEngine::pushFaultFunction(state);
    lua_insert(state, -2);
    return 0;
}

void finishRunLuaFunction(lua_State* state) {
    lua_pop(state, std::min(2, lua_gettop(state)));
}

LuaStackHeight::LuaStackHeight(lua_State* state) : m_state(state), m_height(state ? lua_gettop(state) : 0) {}

LuaStackHeight::~LuaStackHeight() {
    if (m_state) lua_settop(m_state, m_height);
}

bool LuaStackHeight::isExceeded() const {
    return m_state && lua_gettop(m_state) > m_height;
}
