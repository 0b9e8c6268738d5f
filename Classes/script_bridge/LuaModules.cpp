/*
 * Makes the game's native classes and the bundled libraries available in a Lua state. Three of the
 * openers run their binding functions at once, while the fourth only fills package.preload, so a
 * library there is opened when a script first requires it. Each returns 0 because it hands no
 * value to Lua.
 */
#include "script_bridge/LuaModules.h"

#include <lua.hpp>

#include "script/ScriptEngine.h"

extern "C" {
int luaopen_cjson(lua_State* state);
int luaopen_mime_core(lua_State* state);
int luaopen_socket_core(lua_State* state);
int luaopen_zlib(lua_State* state);
}

namespace eng::binding {
void openSPArmature(lua_State* state);
void openExtensions(lua_State* state);
void openLuaProxy(lua_State* state);
void openZELK(lua_State* state);
}  // namespace eng::binding

int luaopen_LuaProxy(lua_State* state) {
    eng::binding::openExtensions(state);
    eng::binding::openLuaProxy(state);
    return 0;
}

int luaopen_ZELK(lua_State* state) {
    eng::binding::openZELK(state);
    return 0;
}

int luaopen_SPArmature(lua_State* state) {
    eng::binding::openSPArmature(state);
    return 0;
}

int luaopen_lua_extensions(lua_State* state) {
    constexpr luaL_Reg libraries[] = {{"cjson", luaopen_cjson},
                                      {"mime.core", luaopen_mime_core},
                                      {"socket.core", luaopen_socket_core},
                                      {"zlib", luaopen_zlib}};
    lua_getglobal(state, "package");
    lua_getfield(state, -1, "preload");
    for (auto& library : libraries) {
        lua_pushcfunction(state, library.func);
        lua_setfield(state, -2, library.name);
    }
    // A null name ends the list. Each load has to leave one value on the stack, which lua_setfield
    // takes off as it stores it, so that preload is back on top for the next.
    for (auto* script = luaSocketScripts; script->first; ++script) {
        eng::ScriptEngine::load(state, script->second, script->first);
        lua_setfield(state, -2, script->first);
    }
    lua_pop(state, 2);
    return 0;
}
