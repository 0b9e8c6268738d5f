#pragma once

#include "script/ScriptEngine.h"

// How the game finds its scripts and calls the functions that they hand over.

/// Finds, deciphers and loads the script that `require` asks for: "battle.effects" is the file
/// "battle/effects.lua.brova" in the search paths.
int lua_loader(lua_State* state);

/// The engine that scripts run in, or null.
eng::ScriptEngine* sharedEngine();
/// The state of the present engine, whichever is given.
lua_State* luaStateForEngine(eng::ScriptEngine* engine = nullptr);

/// Puts a script function on the stack. When the id names none, nothing is put there and false comes back.
bool pushLuaFunction(int handler);
/// Calls a script function with the arguments on top of the stack. With `wantResult` its answer, a number, a
/// text with a number in it or a truth value, comes back as a number and the stack is clean. Without, the
/// answer is left on the stack for the caller, who then calls `finishRunLuaFunction`; a handler that names no
/// function leaves nothing, so note the height of the stack first (LuaStackHeight does).
int runLuaFunction(int handler, int argumentCount, bool wantResult);
void finishRunLuaFunction(lua_State* state);

/// Brings the stack back to its height at the end of the scope.
class LuaStackHeight {
public:
    explicit LuaStackHeight(lua_State* state);
    ~LuaStackHeight();
    LuaStackHeight(const LuaStackHeight&) = delete;
    LuaStackHeight& operator=(const LuaStackHeight&) = delete;
    /// Whether something was left above it.
    bool isExceeded() const;

private:
    lua_State* m_state;
    int m_height;
};
