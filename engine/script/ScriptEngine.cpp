/*
 * Opens a Lua state and leads native calls into its scripts through callPushed, where faults are
 * caught. Arguments are pushed first; call then fetches the kept function by its id from a table
 * in the registry and moves it beneath them. Ids are counted across all engines, so of can tell
 * from the number alone whether to ask the current engine or the one just replaced.
 */
#include "script/ScriptEngine.h"

#include <lua.hpp>

#include "core/Log.h"
#include "script/ScriptClass.h"

namespace eng {

namespace binding {
void openCore(lua_State* state);
}

namespace {

ScriptEngine* currentEngine = nullptr;
/// Was replaced in this frame.
ScriptEngine* formerEngine = nullptr;
// Counts for all engines together, so that an id stays unique after a switch. The first id is 1,
// which leaves 0 for none.
int lastFunction = 0;
/// Whose scripts run on this thread.
thread_local lua_State* runningState = nullptr;
/// Its address is the key of the kept functions in Lua's registry.
char functionsKey;

void pushFunctions(lua_State* state) {
    lua_pushlightuserdata(state, &functionsKey);
    lua_rawget(state, LUA_REGISTRYINDEX);
}

// lua_tostring gives null for tables, nil and booleans, so the name of the type stands in. Text
// from Lua is good only while its value is on the stack.
const char* describe(lua_State* state, int index) {
    const char* text = lua_tostring(state, index);
    return text ? text : luaL_typename(state, index);
}

/// Runs where the fault happened, so that the scripts' function sees the whole stack.
int reportFault(lua_State* state) {
    ScriptEngine::pushFaultFunction(state);
    // Without a function of the scripts the fault is logged here. The error value then becomes
    // nil, which callPushed still takes off.
    if (!lua_isfunction(state, -1)) {
        logError("[LUA ERROR] %s", describe(state, 1));
        return 0;
    }
    lua_pushvalue(state, 1);
    lua_call(state, 1, 1);
    return 1;
}

/// "page.lua:12: ", the line that has called native code.
std::string runningLine() {
    if (!runningState || !lua_checkstack(runningState, LUA_MINSTACK)) return {};
    luaL_where(runningState, 1);
    std::string line = lua_tostring(runningState, -1);
    lua_pop(runningState, 1);
    return line;
}

int print(lua_State* state) {
    int count = lua_gettop(state);
    // Room for the strings, the tabs between them and one call of tostring: with three values the
    // last call needs six places at its peak.
    luaL_checkstack(state, 2 * count + 2, "too many values to print");
    for (int i = 1; i <= count; ++i) {
        if (i > 1) lua_pushliteral(state, "\t");
        lua_getglobal(state, "tostring");
        lua_pushvalue(state, i);
        lua_call(state, 1, 1);
    }
    lua_concat(state, lua_gettop(state) - count);
    log("%s", describe(state, -1));
    return 0;
}

}  // namespace

ScriptEngine* ScriptEngine::create() {
    return eng::create<ScriptEngine>(&ScriptEngine::init);
}

bool ScriptEngine::init() {
    m_state = luaL_newstate();
    if (!m_state) return false;
    luaL_openlibs(m_state);
    lua_register(m_state, "print", print);
    lua_pushlightuserdata(m_state, &functionsKey);
    lua_newtable(m_state);
    lua_rawset(m_state, LUA_REGISTRYINDEX);
    m_classes = std::make_unique<ScriptClasses>(m_state);
    binding::openCore(m_state);
    m_firstFunction = lastFunction + 1;
    setAssertionCause(runningLine);
    return true;
}

ScriptEngine::~ScriptEngine() {
    // Forgotten before the state closes, so finalizers that run in lua_close no longer find this
    // engine through current or of.
    if (currentEngine == this) currentEngine = nullptr;
    if (formerEngine == this) formerEngine = nullptr;
    if (m_state) lua_close(m_state);
}

ScriptEngine* ScriptEngine::current() {
    return currentEngine;
}

void ScriptEngine::setCurrent(ScriptEngine* engine) {
    if (engine == currentEngine) return;
    if (engine) engine->retain();
    // Its scripts may be running right now.
    if (currentEngine) {
        ReleasePool::releaseAfterFrame(currentEngine);
        formerEngine = currentEngine;
    }
    currentEngine = engine;
}

ScriptEngine* ScriptEngine::of(int function) {
    // If the current engine began at id 41, id 40 goes to the former engine while that still
    // lives, and 41 to the current one.
    const bool isNew = currentEngine && function >= currentEngine->m_firstFunction;
    return formerEngine && !isNew ? formerEngine : currentEngine;
}

void ScriptEngine::addSearcher(int (*searcher)(lua_State*)) {
    constexpr int kPlace = 2;
    lua_getglobal(m_state, "package");
    lua_getfield(m_state, -1, "loaders");
    // Moves the loaders up from the last one down, so none is overwritten: with four, 4 goes to 5,
    // 3 to 4 and 2 to 3. The first, which looks in package.preload, keeps its place.
    for (int i = int(lua_objlen(m_state, -1)); i >= kPlace; --i) {
        lua_rawgeti(m_state, -1, i);
        lua_rawseti(m_state, -2, i + 1);
    }
    lua_pushcfunction(m_state, searcher);
    lua_rawseti(m_state, -2, kPlace);
    lua_pop(m_state, 2);
}

int ScriptEngine::load(lua_State* state, std::string_view code, const char* chunkName) {
    // Lua trusts compiled scripts blindly.
    if (code.starts_with(LUA_SIGNATURE[0])) {
        // Leaves a message on the stack as luaL_loadbuffer does on failure, so callers treat both
        // alike.
        lua_pushfstring(state, "%s is not a text", chunkName);
        return LUA_ERRSYNTAX;
    }
    return luaL_loadbuffer(state, code.data(), code.size(), chunkName);
}

bool ScriptEngine::run(std::string_view code, const char* chunkName) {
    lua_checkstack(m_state, LUA_MINSTACK);
    if (load(m_state, code, chunkName) == 0) return callPushed(0, 0);
    logError("[LUA ERROR] %s", describe(m_state, -1));
    lua_pop(m_state, 1);
    return false;
}

void ScriptEngine::clean() {
    if (m_running == 0) lua_settop(m_state, 0);
}

void ScriptEngine::push(std::nullptr_t) {
    lua_checkstack(m_state, LUA_MINSTACK);
    lua_pushnil(m_state);
}

void ScriptEngine::push(std::string_view text) {
    if (!text.data()) return push(nullptr);
    lua_checkstack(m_state, LUA_MINSTACK);
    lua_pushlstring(m_state, text.data(), text.size());
}

void ScriptEngine::pushBool(bool value) {
    lua_checkstack(m_state, LUA_MINSTACK);
    lua_pushboolean(m_state, value);
}

void ScriptEngine::pushNumber(double value) {
    lua_checkstack(m_state, LUA_MINSTACK);
    lua_pushnumber(m_state, value);
}

void ScriptEngine::push(const Object* object) {
    push(object, {});
}

void ScriptEngine::push(const Object* object, std::string_view type) {
    lua_checkstack(m_state, LUA_MINSTACK);
    pushObject(m_state, object, type);
}

bool ScriptEngine::takeBool(bool otherwise) {
    // Asks for the kind first, since lua_toboolean would read nil as false and the number 0 as
    // true.
    bool result = lua_isboolean(m_state, -1) ? lua_toboolean(m_state, -1) : otherwise;
    lua_pop(m_state, 1);
    return result;
}

void ScriptEngine::setGlobal(const char* name) {
    lua_pushstring(m_state, name);
    lua_insert(m_state, -2);
    lua_rawset(m_state, LUA_GLOBALSINDEX);
}

void ScriptEngine::pushFaultFunction(lua_State* state) {
    lua_pushliteral(state, "__G__TRACKBACK__");
    lua_rawget(state, LUA_GLOBALSINDEX);
}

int ScriptEngine::keepFunction(lua_State* state, int index) {
    // Copied before anything else is pushed, because a negative index would then point elsewhere.
    lua_pushvalue(state, index);
    pushFunctions(state);
    lua_insert(state, -2);
    lua_rawseti(state, -2, ++lastFunction);
    lua_pop(state, 1);
    return lastFunction;
}

bool ScriptEngine::isFunction(lua_State* state, int index, int function) {
    lua_pushvalue(state, index);
    pushFunctions(state);
    lua_rawgeti(state, -1, function);
    bool equal = lua_rawequal(state, -1, -3);
    lua_pop(state, 3);
    return equal;
}

bool ScriptEngine::pushFunction(int function) {
    lua_checkstack(m_state, LUA_MINSTACK);
    pushFunctions(m_state);
    lua_rawgeti(m_state, -1, function);
    lua_remove(m_state, -2);
    if (lua_isfunction(m_state, -1)) return true;
    lua_pop(m_state, 1);
    logError("[LUA ERROR] function refid '%d' does not reference a Lua function", function);
    return false;
}

bool ScriptEngine::call(int function, int arguments, int results) {
    if (!pushFunction(function)) {
        lua_pop(m_state, arguments);
        return false;
    }
    lua_insert(m_state, -arguments - 1);
    return callPushed(arguments, results);
}

bool ScriptEngine::callPushed(int arguments, int results) {
    // With the function at 5 and two arguments above it, place is 5: the handler goes in there and
    // moves the function to 6. Once the handler is removed, the results begin at 5.
    int place = lua_gettop(m_state) - arguments;
    lua_pushcfunction(m_state, reportFault);
    lua_insert(m_state, place);
    ++m_running;
    // Put back after the call, so that when a script of one engine leads into another, the outer
    // one counts as running again.
    lua_State* outer = std::exchange(runningState, m_state);
    int status = lua_pcall(m_state, arguments, results, place);
    runningState = outer;
    --m_running;
    lua_remove(m_state, place);
    if (status == 0) return true;
    // For LUA_ERRRUN reportFault has already told of the fault. Lack of memory never reaches it,
    // and a fault inside it ends in another status, so those are logged here.
    if (status != LUA_ERRRUN) logError("[LUA ERROR] %s", describe(m_state, -1));
    lua_pop(m_state, 1);
    return false;
}

int ScriptEngine::copyFunction(int function) {
    if (!pushFunction(function)) return 0;
    int copy = keepFunction(m_state, -1);
    lua_pop(m_state, 1);
    return copy;
}

void ScriptEngine::report(std::string_view message) {
    lua_checkstack(m_state, LUA_MINSTACK);
    // lua_error raises its argument, so the message goes through reportFault just as a script's
    // own fault does.
    lua_pushcfunction(m_state, lua_error);
    push(message);
    callPushed(1);
}

void ScriptEngine::releaseFunction(int function) {
    lua_checkstack(m_state, LUA_MINSTACK);
    pushFunctions(m_state);
    lua_pushnil(m_state);
    // Nil frees the function for Lua's collector. The id is not given out again, as lastFunction
    // only grows.
    lua_rawseti(m_state, -2, function);
    lua_pop(m_state, 1);
}

}  // namespace eng
