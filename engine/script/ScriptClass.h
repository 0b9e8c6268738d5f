#pragma once

#include <tolua++.h>

#include <map>
#include <memory>
#include <span>
#include <string_view>
#include <typeindex>
#include <unordered_map>

#include "core/Ref.h"

namespace eng {

template <class T>
bool isOfClass(const Object* object) {
    if constexpr (std::is_polymorphic_v<T>)
        return dynamic_cast<const T*>(object);
    else
        return false;
}

/// A native class as scripts see it. The generated bindings fill one for each bound class.
struct ScriptClass {
    struct Function {
        const char* name;
        lua_CFunction call;
    };
    struct Variable {
        const char* name;
        lua_CFunction get, set;
    };
    struct Constant {
        const char* name;
        double value;
    };

    bool isObject = false;
    /// Whether an object is of this class.
    bool (*matches)(const Object*) = nullptr;

    /// The name under which objects are pushed; null while the class is not bound.
    const char* type = nullptr;
    /// The global table of its functions: the type without its namespace.
    const char* table = nullptr;
    const ScriptClass* base = nullptr;
    /// For classes that are no objects: from a pointer to this class to one to the script base.
    void* (*toBase)(void*) = nullptr;
    /// The other bases, interfaces of the engine included.
    std::span<const ScriptClass* const> others = {};
    std::span<const Function> functions = {};
    std::span<const Variable> variables = {};
    std::span<const Constant> constants = {};

    int depth() const { return base ? base->depth() + 1 : 0; }
};

/// The script side of the C++ class T.
template <class T>
inline ScriptClass scriptClass{.isObject = std::is_base_of_v<Object, T>, .matches = isOfClass<T>};

/// What one declaration file binds.
struct ScriptModule {
    std::span<const ScriptClass* const> classes;
    std::span<const ScriptClass::Function> functions;
    std::span<const ScriptClass::Constant> constants;
};

/// The classes that one script state knows.
class ScriptClasses {
public:
    explicit ScriptClasses(lua_State* state);
    static ScriptClasses& of(lua_State* state);

    /// The bases of the classes stand in one of the modules or are open already.
    void open(std::span<const ScriptModule> modules);
    const ScriptClass* find(std::string_view type) const;
    /// The most derived open class that an object is of.
    const ScriptClass* nearest(const Object* object);

private:
    void open(const ScriptClass& type);

    lua_State* m_state;
    std::map<std::string_view, const ScriptClass*> m_classes;
    std::unordered_map<std::type_index, const ScriptClass*> m_nearest;
};

/// What a script value of a native class refers to.
struct ScriptValue {
    /// Scripts do not hold objects; one that is gone reads null.
    WeakRef<Object> object;
    /// The reference to an object that the script has made itself.
    Ref<Object> owned;
    /// It was pushed under the type of its nearest class; no other type can say more.
    bool hasOwnType = false;
    /// An instance of a class that is no object.
    std::shared_ptr<void> plain;
    const ScriptClass* plainClass = nullptr;

    /// The plain instance as one of its classes; null when it is not of that class.
    void* plainAs(const ScriptClass& wanted) const;
};

/// Whether there stands nil or an instance of the class.
bool isOfScriptClass(lua_State* state, int index, const ScriptClass& wanted, tolua_Error* error);
/// The value at a place of the stack that was checked; null for nil.
inline ScriptValue* toScriptValue(lua_State* state, int index) {
    return static_cast<ScriptValue*>(tolua_tousertype(state, index, nullptr));
}
/// Pushes an object under the type of that name when it is of that class, else under that of its nearest
/// class.
ScriptValue* pushObject(lua_State* state, const Object* object, std::string_view type = {});
/// Pushes an instance of a class that is no object.
void pushPlain(lua_State* state, std::shared_ptr<void> instance, const ScriptClass& type);

/// Keeps the value on top of the stack until the script deletes it.
void keepUntilDeleted(lua_State* state);
/// Gives back what the script has made; false when it has not made it.
bool deleteValue(lua_State* state, int index);

}  // namespace eng
