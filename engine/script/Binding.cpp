/*
 * Checks what a Lua call passes, converts it and picks the C++ overload to run. The fits functions
 * test one argument and describe a mismatch in a tolua_Error, the to functions read an argument,
 * and call tries forms until one accepts the whole stack, then runs it. Mismatches end in
 * tolua_error, which leaves through Lua's error handling instead of returning.
 */
#include "script/Binding.h"

#include <cstdio>

#include "core/Log.h"

namespace eng::binding {

bool fitsBool(lua_State* state, int index, tolua_Error* error) {
    return tolua_isboolean(state, index, 0, error);
}

bool fitsNumber(lua_State* state, int index, tolua_Error* error) {
    return tolua_isnumber(state, index, 0, error);
}

bool fitsText(lua_State* state, int index, tolua_Error* error) {
    return tolua_isstring(state, index, 0, error);
}

bool fitsName(lua_State* state, int index, tolua_Error* error) {
    *error = {.index = index, .array = 0, .type = "string"};
    return lua_type(state, index) == LUA_TSTRING;
}

/// 0 is what scripts get as the id of no function.
static bool isNoFunction(lua_State* state, int index) {
    return lua_isnil(state, index) ||
           (lua_type(state, index) == LUA_TNUMBER && lua_tonumber(state, index) == 0);
}

bool fitsFunction(lua_State* state, int index, tolua_Error* error) {
    *error = {.index = index, .array = 0, .type = "function"};
    return lua_isfunction(state, index) || isNoFunction(state, index);
}

bool fitsReference(lua_State* state, int index, const ScriptClass& type, tolua_Error* error) {
    if (!isOfScriptClass(state, index, type, error)) return false;
    *error = {.index = index, .array = 0, .type = type.type ? type.type : "native object"};
    // The class check lets nil and destroyed objects pass, which a reference cannot stand for.
    ScriptValue* value = toScriptValue(state, index);
    return value && (value->object || value->plain);
}

Object* toObject(lua_State* state, int index) {
    ScriptValue* value = toScriptValue(state, index);
    return value ? value->object.get() : nullptr;
}

void* toPlain(lua_State* state, int index, const ScriptClass& type) {
    ScriptValue* value = toScriptValue(state, index);
    return value ? value->plainAs(type) : nullptr;
}

int64_t toWhole(lua_State* state, int index) {
    constexpr double kLimit = 9.2e18;
    double number = tolua_tonumber(state, index, 0);
    // Within the limit, just below 2^63, the cast is defined; NaN fails both comparisons and gives
    // 0. Fractions are cut off: 3.7 gives 3.
    return number > -kLimit && number < kLimit ? int64_t(number) : 0;
}

std::string_view toText(lua_State* state, int index) {
    size_t size = 0;
    // The view points into Lua's own string, so it holds only while that string stays reachable. A
    // number on the stack is turned into a string in place.
    const char* text = lua_tolstring(state, index, &size);
    return {text, size};
}

int toFunction(lua_State* state, int index) {
    return isNoFunction(state, index) ? 0 : ScriptEngine::keepFunction(state, index);
}

void pushText(lua_State* state, std::string_view text) {
    // An empty optional arrives here as a view without data and becomes nil; an empty std::string
    // still has an address and stays a string.
    if (text.data())
        lua_pushlstring(state, text.data(), text.size());
    else
        lua_pushnil(state);
}

static bool fits(lua_State* state, const ScriptClass* type, const Form& form, tolua_Error* error) {
    int place = 1;
    if (type) {
        // As in C++, what needs no object may be called on one too.
        bool hasSelf = (form.isStatic && tolua_isusertable(state, 1, type->type, 0, error)) ||
                       isOfScriptClass(state, 1, *type, error);
        if (!hasSelf) return false;
        ++place;
    }
    // A parameter without a check, such as lua_State*, uses up no place: for a method taking
    // (lua_State*, float), self is at 1, the number at 2, and nothing may stand at 3.
    for (int i = 0; i < form.count; ++i)
        if (form.fits[i] && !form.fits[i](state, place++, error)) return false;
    return tolua_isnoobj(state, place, error);
}

int call(lua_State* state, const ScriptClass* type, const char* name, std::span<const Form* const> forms) {
    tolua_Error error;
    for (size_t i = forms.size(); i > 0; --i)
        for (const Form* form = forms[i - 1]; form; form = form->shorter)
            if (fits(state, type, *form, &error)) return form->call(state);
    // The error still tells of the last form tried, so the first one runs its checks again to fill
    // it.
    fits(state, type, *forms[0], &error);
    return reportMismatch(state, type, name, &error);
}

int reportMismatch(lua_State* state, const ScriptClass* type, const char* name, tolua_Error* error) {
    // On the stack the message would stand where a missing argument is looked for.
    char message[200];
    // The prefix #f makes tolua_error add which argument is wrong, taken from error.
    std::snprintf(message, sizeof message, "#ferror in function '%s%s%s'.", type ? type->table : "",
                  type ? "." : "", name);
    tolua_error(state, message, error);
    return 0;
}

void reportDeadSelf(lua_State* state, const char* function) {
    tolua_error(state, lua_pushfstring(state, "invalid 'self' in function '%s'", function), nullptr);
}

int remove(lua_State* state, const ScriptClass& type) {
    tolua_Error error;
    if (!isOfScriptClass(state, 1, type, &error)) return reportMismatch(state, &type, "delete", &error);
    // Native code may still hold the object, so the script's reference is cleared to make it count
    // as gone from now on.
    if (deleteValue(state, 1))
        toScriptValue(state, 1)->object = nullptr;
    else
        assertion("a script deletes an object that it has not made");
    return 0;
}

}  // namespace eng::binding
