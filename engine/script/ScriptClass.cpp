/*
 * Shows native instances to Lua as userdata holding a ScriptValue, and registers their classes
 * with tolua. The constructor must run first, since it creates the registry tables that the push
 * functions and ScriptClasses::of rely on; open then registers classes, bases before derived ones.
 * Pushing a native instance looks up its address to reuse a value that scripts already have. What
 * scripts own hangs on the ScriptValue, which the collector deletes along with its userdata.
 */
#include "script/ScriptClass.h"

#include <algorithm>
#include <string>
#include <vector>

#include "core/Log.h"
#include "core/Values.h"

namespace eng {

namespace {

// The addresses are keys in Lua's registry: of the known classes, of the values that scripts refer to, by the
// address of the native instance, and of the values that live until they are deleted.
char classesKey, valuesKey, keptKey;

void pushFromRegistry(lua_State* state, void* key) {
    lua_pushlightuserdata(state, key);
    lua_rawget(state, LUA_REGISTRYINDEX);
}

// Mode "v" makes the table weak, so that an entry does not keep its value from being collected;
// without a mode the table holds on to its entries.
void createInRegistry(lua_State* state, void* key, const char* mode) {
    lua_pushlightuserdata(state, key);
    lua_newtable(state);
    if (mode) {
        lua_newtable(state);
        lua_pushstring(state, mode);
        lua_setfield(state, -2, "__mode");
        lua_setmetatable(state, -2);
    }
    lua_rawset(state, LUA_REGISTRYINDEX);
}

/// Pushes the value under which scripts know the instance at an address; without one, nothing is pushed.
ScriptValue* pushKnownValue(lua_State* state, const void* address) {
    pushFromRegistry(state, &valuesKey);
    lua_pushlightuserdata(state, const_cast<void*>(address));
    lua_rawget(state, -2);
    lua_remove(state, -2);
    ScriptValue* value = toScriptValue(state, -1);
    if (!value) lua_pop(state, 1);
    return value;
}

void pushNewValue(lua_State* state, ScriptValue* value, const void* address, const char* type) {
    tolua_pushusertype(state, value, type);
    pushFromRegistry(state, &valuesKey);
    lua_pushlightuserdata(state, const_cast<void*>(address));
    lua_pushvalue(state, -3);
    lua_rawset(state, -3);
    lua_pop(state, 1);
}

int collect(lua_State* state) {
    auto* place = static_cast<ScriptValue**>(lua_touserdata(state, 1));
    // The pointer in the userdata becomes null, so a second run deletes nothing.
    delete std::exchange(*place, nullptr);
    return 0;
}

/// The script function `tolua.cast`: nil when the value is not of the class.
int cast(lua_State* state) {
    // An unknown class name and a failed check both give nil. A live object is pushed again with
    // the requested class name; other values go back as they are.
    const ScriptClass* type = ScriptClasses::of(state).find(luaL_checkstring(state, 2));
    tolua_Error error;
    ScriptValue* value = type && isOfScriptClass(state, 1, *type, &error) ? toScriptValue(state, 1) : nullptr;
    if (!value)
        lua_pushnil(state);
    else if (value->object)
        pushObject(state, value->object, type->type);
    else
        lua_pushvalue(state, 1);
    return 1;
}

/// The script function `tolua.isnull`: whether the native instance is gone.
int isNull(lua_State* state) {
    // Only userdata with this collector holds a ScriptValue, so nothing else is read as one; a
    // number or a table counts as null.
    bool isNative = luaL_getmetafield(state, 1, "__gc") && lua_tocfunction(state, -1) == collect;
    ScriptValue* value = isNative ? toScriptValue(state, 1) : nullptr;
    lua_pushboolean(state, !value || !(value->object || value->plain));
    return 1;
}

int pushSelf(lua_State* state) {
    // Getters receive the object first; dropping whatever follows makes the object itself the
    // result.
    lua_settop(state, 1);
    return 1;
}

bool isMaker(std::string_view function) {
    return function == "new" || function == "new_local" || function == ".call" || function == "delete";
}

// Inherited names count as well, so openOtherBase does not let a function of the other base hide
// one from the script bases.
bool hasFunction(const ScriptClass* type, std::string_view name) {
    return type &&
           (std::ranges::any_of(type->functions, [&](auto& function) { return function.name == name; }) ||
            hasFunction(type->base, name));
}

/// A variable named after the other base gives the object itself, which finds that base's functions too.
void openOtherBase(lua_State* state, const ScriptClass& type, const ScriptClass& other) {
    if (!check(other.table, std::string("other base not bound: ") + type.type)) return;
    tolua_variable(state, ("__" + std::string(other.table) + "__").c_str(), pushSelf, nullptr);
    for (const ScriptClass* base = &other; base; base = base->base)
        for (auto& function : base->functions)
            if (!isMaker(function.name) && !hasFunction(&type, function.name))
                tolua_function(state, function.name, function.call);
}

void setCollector(lua_State* state, const std::string& type) {
    luaL_getmetatable(state, type.c_str());
    lua_pushcfunction(state, collect);
    lua_setfield(state, -2, "__gc");
    lua_pop(state, 1);
}

}  // namespace

ScriptClasses::ScriptClasses(lua_State* state) : m_state(state) {
    lua_pushlightuserdata(state, &classesKey);
    // The registry keeps the bare address, so this object must stay in place for as long as
    // scripts call into it.
    lua_pushlightuserdata(state, this);
    lua_rawset(state, LUA_REGISTRYINDEX);
    createInRegistry(state, &valuesKey, "v");
    createInRegistry(state, &keptKey, nullptr);

    tolua_open(state);
    lua_getglobal(state, "tolua");
    lua_pushcfunction(state, cast);
    lua_setfield(state, -2, "cast");
    lua_pushcfunction(state, isNull);
    lua_setfield(state, -2, "isnull");
    lua_pop(state, 1);
}

ScriptClasses& ScriptClasses::of(lua_State* state) {
    pushFromRegistry(state, &classesKey);
    auto* classes = static_cast<ScriptClasses*>(lua_touserdata(state, -1));
    lua_pop(state, 1);
    return *classes;
}

void ScriptClasses::open(std::span<const ScriptModule> modules) {
    std::vector<const ScriptClass*> types;
    // Classes of all modules are sorted together, as a base may come from a later module than the
    // class derived from it.
    for (auto& module : modules) types.insert(types.end(), module.classes.begin(), module.classes.end());
    std::ranges::stable_sort(types, {}, &ScriptClass::depth);  // bases first
    for (const ScriptClass* type : types) tolua_usertype(m_state, type->type);

    tolua_module(m_state, nullptr, 0);
    tolua_beginmodule(m_state, nullptr);
    for (const ScriptClass* type : types) open(*type);
    for (auto& module : modules) {
        for (auto& function : module.functions) tolua_function(m_state, function.name, function.call);
        for (auto& constant : module.constants) tolua_constant(m_state, constant.name, constant.value);
    }
    tolua_endmodule(m_state);
}

void ScriptClasses::open(const ScriptClass& type) {
    bool baseIsOpen = !type.base || (type.base->type && m_classes.contains(type.base->type));
    if (!check(baseIsOpen, std::string("script base not bound: ") + type.type)) return;
    m_classes[type.type] = &type;
    // A new class may be nearer to some objects than the answer remembered for them.
    m_nearest.clear();

    tolua_cclass(m_state, type.table, type.type, type.base ? type.base->type : "", nullptr);
    tolua_beginmodule(m_state, type.table);
    for (auto& function : type.functions) tolua_function(m_state, function.name, function.call);
    for (auto& variable : type.variables) tolua_variable(m_state, variable.name, variable.get, variable.set);
    for (auto& constant : type.constants) tolua_constant(m_state, constant.name, constant.value);
    for (const ScriptClass* other : type.others) openOtherBase(m_state, type, *other);
    tolua_endmodule(m_state);
    setCollector(m_state, type.type);
    // tolua_usertype registers a const variant of each type with a metatable of its own, which
    // needs the collector too.
    setCollector(m_state, std::string("const ") + type.type);
}

const ScriptClass* ScriptClasses::find(std::string_view type) const {
    auto found = m_classes.find(type);
    return found == m_classes.end() ? nullptr : found->second;
}

const ScriptClass* ScriptClasses::nearest(const Object* object) {
    // The answer is kept per dynamic type, null included. If Object and Scene are open but
    // FadeUpTransition is not, a FadeUpTransition matches both and gets Scene, the deeper one. The
    // object must not be null, or typeid throws.
    auto [place, isNew] = m_nearest.emplace(typeid(*object), nullptr);
    const ScriptClass*& nearest = place->second;
    if (!isNew) return nearest;
    for (auto& [name, type] : m_classes)
        if (type->isObject && type->matches(object) && (!nearest || type->depth() > nearest->depth()))
            nearest = type;
    return nearest;
}

void* ScriptValue::plainAs(const ScriptClass& wanted) const {
    void* instance = plain.get();
    // The pointer is converted at each step because a base may lie at another offset in the
    // instance. Without a conversion the walk ends in null.
    for (const ScriptClass* seen = plainClass; seen && instance; seen = seen->base) {
        if (seen == &wanted) return instance;
        instance = seen->toBase ? seen->toBase(instance) : nullptr;
    }
    return nullptr;
}

bool isOfScriptClass(lua_State* state, int index, const ScriptClass& wanted, tolua_Error* error) {
    // Nil passes for every class, so code that needs an instance has to test for one itself, as
    // toSelf does.
    if (lua_isnil(state, index)) return true;
    if (wanted.type && tolua_isusertype(state, index, wanted.type, 0, error)) return true;
    // Other bases than the first are not on the way up through the script bases.
    tolua_Error ignored;
    ScriptValue* value = tolua_isusertype(state, index, scriptClass<Object>.type, 0, &ignored)
                             ? toScriptValue(state, index)
                             : nullptr;
    // One that is gone is told as such by whoever needs it.
    if (value && (!value->object || wanted.matches(value->object))) return true;
    *error = {.index = index, .array = 0, .type = wanted.type ? wanted.type : "native object"};
    return false;
}

ScriptValue* pushObject(lua_State* state, const Object* object, std::string_view typeName) {
    ScriptValue* value = object ? pushKnownValue(state, object) : nullptr;
    // Another object may have stood at this address before.
    bool isKnown = value && value->object == object;
    // A value already shown as its nearest class is reused even if typeName asks for another.
    if (isKnown && value->hasOwnType) return value;
    if (value) lua_pop(state, 1);

    WeakRef<Object> weak(const_cast<Object*>(object));
    if (!weak) {
        lua_pushnil(state);
        return nullptr;
    }
    ScriptClasses& classes = ScriptClasses::of(state);
    const ScriptClass* type = typeName.empty() ? nullptr : classes.find(typeName);
    bool isOwnType = !type || !type->matches(object);
    if (isOwnType) type = classes.nearest(object);
    if (isKnown) {
        tolua_pushusertype(state, value, type->type);
    } else {
        value = new ScriptValue;
        value->object = weak;
        pushNewValue(state, value, object, type->type);
    }
    // After a cast this is false, so that the next push gets past the early return and chooses the
    // type anew.
    value->hasOwnType = isOwnType;
    return value;
}

void pushPlain(lua_State* state, std::shared_ptr<void> instance, const ScriptClass& type) {
    if (!instance || !check(type.type, "scripts do not know the class of a value")) return lua_pushnil(state);
    // Native instances keep their identity, fresh copies need none.
    void* address = instance.use_count() ? nullptr : instance.get();
    // pushPointer wraps a native pointer without an owner, so use_count is 0 and the address
    // serves as the key; a copy from make_shared has an owner and is not looked up.
    ScriptValue* value = address ? pushKnownValue(state, address) : nullptr;
    // The class must match too, since a struct and its first member can share an address.
    if (value && value->plain == instance && value->plainClass == &type) return;
    if (value) lua_pop(state, 1);

    value = new ScriptValue;
    value->plain = std::move(instance);
    value->plainClass = &type;
    if (address)
        pushNewValue(state, value, address, type.type);
    else
        tolua_pushusertype(state, value, type.type);
}

void keepUntilDeleted(lua_State* state) {
    pushFromRegistry(state, &keptKey);
    // The userdata itself is the key: the strong table keeps it, and with it what its ScriptValue
    // owns, from being collected.
    lua_pushvalue(state, -2);
    lua_pushboolean(state, true);
    lua_rawset(state, -3);
    lua_pop(state, 1);
}

bool deleteValue(lua_State* state, int index) {
    ScriptValue* value = toScriptValue(state, index);
    if (!value) return false;
    pushFromRegistry(state, &keptKey);
    // The index must count from the bottom: the table pushed above would shift a negative one.
    lua_pushvalue(state, index);
    lua_pushnil(state);
    lua_rawset(state, -3);
    lua_pop(state, 1);
    // An object made by native code has neither, as pushObject only refers to it weakly.
    if (!value->owned && !value->plain) return false;
    // A call of its own may be what led here.
    letGo(value->owned);
    make<Value<std::shared_ptr<void>>>(std::move(value->plain));
    return true;
}

}  // namespace eng
