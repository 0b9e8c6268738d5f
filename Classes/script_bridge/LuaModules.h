#pragma once

#include <string_view>
#include <utility>

struct lua_State;

// What scripts find in a new state. The modules are opened in this order.

/// The bridge between layouts, tables and scripts, after the engine's widgets and layouts.
int luaopen_LuaProxy(lua_State* state);
/// Lets scripts require "cjson", "zlib" and LuaSocket's modules.
int luaopen_lua_extensions(lua_State* state);
/// The game's managers, models, screens and widgets.
int luaopen_ZELK(lua_State* state);
/// The bone animation.
int luaopen_SPArmature(lua_State* state);

/// Name and text of LuaSocket's own scripts; the last entry is empty.
extern const std::pair<const char*, std::string_view> luaSocketScripts[];
