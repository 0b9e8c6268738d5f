#pragma once

#include "script/Binding.h"
#include "script_bridge/LayoutProxy.h"
#include "script_bridge/LuaTableView.h"
#include "utils/CSVDecoder.h"

/// Functions that scripts get in another form than native code.
namespace scripts {

using eng::binding::FunctionId;
using eng::binding::FunctionPlace;
using eng::binding::Pushed;

/// The systems that scripts know of, and the one that they see.
enum class Platform { Unknown, IOS, Android, Win32, Linux = 5, Mac = 8 };
constexpr Platform kTargetPlatform = Platform::Android;

/// Copies a shipped file into the writable folder and gives its path there, or nothing. Without a destination
/// it keeps its name.
std::optional<std::string> copyAssetFileToData(std::string_view source, std::string_view destination);
std::string fileContentsForPath(std::string_view path);
/// The first child that contains the point.
Pushed touchedNodesChild(lua_State* state, eng::Node* node, float x, float y, std::string_view type = {});

// --- layouts ---

Pushed getNodeWithType(LayoutProxy& proxy, lua_State* state, std::string_view name, std::string_view type);
Pushed nodeToType(LayoutProxy& proxy, lua_State* state, eng::Object* object, std::string_view type);
LayoutProxy* handleMenuEvent00(LayoutProxy& proxy, eng::Object* item, eng::ScriptFunction function);
LayoutProxy* handleMenuEvent00(LayoutProxy& proxy, std::string_view callback, eng::ScriptFunction function);
LayoutProxy* removeHandler(LayoutProxy& proxy, LuaEventHandler* handler);
LayoutProxy* removeFunction(LayoutProxy& proxy, lua_State* state, FunctionPlace function);
LayoutProxy* removeKeypadHandler(LayoutProxy& proxy, lua_State* state, FunctionPlace function);

// --- event handlers and tables ---

LuaEventHandler* create(FunctionId function = {});
LuaEventHandler* createAppHandler(lua_State* state, FunctionId function);
LuaEventHandler* handleHttpRequest(LuaEventHandler& handler, lua_State* state, eng::WebRequest* request,
                                   FunctionId function);
LuaTableView* reloadData(LuaTableView& table);
/// The rows from 1, each with its cells from 1.
Pushed getData(CSVDecoder& table, lua_State* state);

}  // namespace scripts
