/*
 * Adapts native calls to what scripts pass and expect: functions given by id or by stack place,
 * and results left on the Lua stack. A Pushed result means that the values are already there and
 * tells how many. The layout helpers pass on to LayoutProxy; those that remove a function first
 * look up the id under which the proxy knows it.
 */
#include "script_bridge/LuaProxy/Helpers.h"

#include <cmath>

#include "files/Files.h"

using namespace eng;

namespace scripts {

std::optional<std::string> copyAssetFileToData(std::string_view source, std::string_view destination) {
    std::vector<uint8_t> bytes = source.empty() ? std::vector<uint8_t>() : Files::shared().read(source);
    // A source that yields no bytes gives nothing, so an empty file is not copied.
    if (bytes.empty()) return {};
    std::string path = Files::shared().writablePath();
    // The name keeps its folders: "a/b.txt" without a destination lands at "a/b.txt" below the
    // writable folder.
    path += destination.empty() ? source : destination;
    if (!Files::shared().writeFile(path, bytes)) return {};
    return path;
}

std::string fileContentsForPath(std::string_view path) {
    return path.empty() ? std::string() : Files::shared().readText(path);
}

Pushed touchedNodesChild(lua_State* state, Node* node, float x, float y, std::string_view type) {
    Node* touched = nullptr;
    if (node) {
        // The boxes of the children are in the node's own space, so the point is converted once
        // for all of them. Fractions are cut towards zero first: 10.9 becomes 10 and -0.5 becomes
        // 0.
        Point place = node->convertToNodeSpace({std::trunc(x), std::trunc(y)});
        // Where children overlap, the first in the list wins.
        for (Node* child : node->getChildren())
            if (!touched && child->boundingBox().contains(place)) touched = child;
    }
    LayoutProxy::nodeToTypeForLua(state, touched, type);
    return {1};
}

// --- layouts ---

Pushed getNodeWithType(LayoutProxy& proxy, lua_State* state, std::string_view name, std::string_view type) {
    return nodeToType(proxy, state, proxy.getNode(name), type);
}

Pushed nodeToType(LayoutProxy&, lua_State* state, Object* object, std::string_view type) {
    LayoutProxy::nodeToTypeForLua(state, object, type);
    return {1};
}

LayoutProxy* handleMenuEvent00(LayoutProxy& proxy, Object* item, ScriptFunction function) {
    return proxy.handleMenuEvent(item, std::move(function));
}

LayoutProxy* handleMenuEvent00(LayoutProxy& proxy, std::string_view callback, ScriptFunction function) {
    return proxy.handleMenuEvent(callback, function);
}

LayoutProxy* removeHandler(LayoutProxy& proxy, LuaEventHandler* handler) {
    proxy.removeHandler(handler);
    return &proxy;
}

/// The id under which the proxy keeps the function.
static int idOf(LayoutProxy& proxy, lua_State* state, FunctionPlace function) {
    // The functions themselves are compared, since the script passes the function and not its id.
    for (auto handler : proxy.getHandlers()->each<LuaEventHandler>())
        if (ScriptEngine::isFunction(state, function.index, handler->getHandler()))
            return handler->getHandler();
    return 0;
}

LayoutProxy* removeFunction(LayoutProxy& proxy, lua_State* state, FunctionPlace function) {
    proxy.removeFunction(idOf(proxy, state, function));
    return &proxy;
}

LayoutProxy* removeKeypadHandler(LayoutProxy& proxy, lua_State* state, FunctionPlace function) {
    proxy.removeKeypadHandler(idOf(proxy, state, function));
    return &proxy;
}

// --- events and tables ---

LuaEventHandler* create(FunctionId function) {
    auto handler = LuaEventHandler::create();
    return function.id ? handler->handle(function.id, false, 0, false) : handler;
}

LuaEventHandler* createAppHandler(lua_State* state, FunctionId function) {
    // luaL_error does not return, so an id of 0 goes no further.
    if (!function.id) luaL_error(state, "unlocked references are obsolete");
    return LuaEventHandler::createAppHandler(function.id);
}

LuaEventHandler* handleHttpRequest(LuaEventHandler& handler, lua_State* state, WebRequest* request,
                                   FunctionId function) {
    // The request gets a reference of its own before the script's one, at stack place 2 after the
    // handler, is given up. In the other order it could be gone before it is sent.
    handler.handle(Ref<WebRequest>(request), function.id);
    // The script gives its reference away.
    deleteValue(state, 2);
    return &handler;
}

LuaTableView* reloadData(LuaTableView& table) {
    table.reloadData();
    return &table;
}

Pushed getData(CSVDecoder& table, lua_State* state) {
    auto& rows = table.getData();
    // Lua lists count from 1, so rows[0][2] becomes t[1][3]. The bytes of each cell are copied
    // into Lua strings, so the result does not depend on the decoder afterwards.
    lua_createtable(state, int(rows.size()), 0);
    for (size_t row = 0; row < rows.size(); ++row) {
        lua_createtable(state, int(rows[row].size()), 0);
        for (size_t column = 0; column < rows[row].size(); ++column) {
            std::string_view cell = rows[row][column];
            lua_pushlstring(state, cell.data(), cell.size());
            lua_rawseti(state, -2, int(column) + 1);
        }
        lua_rawseti(state, -2, int(row) + 1);
    }
    return {1};
}

}  // namespace scripts
