#pragma once

#include <array>
#include <string>
#include <tuple>

#include "script/ScriptClass.h"
#include "script/ScriptFunction.h"

/// What generated bindings are made of: it turns C++ functions into Lua functions that check the types of
/// their arguments before they do anything. Only generated files and hand-written helpers for scripts include
/// it.
namespace eng::binding {

/// Returned by functions that have pushed their results themselves.
struct Pushed {
    int count;
};

/// A parameter through which a script function comes as a plain id.
struct FunctionId {
    int id;
    operator int() const { return id; }
};

/// A parameter that takes a script function where it stands on the stack, without keeping it.
struct FunctionPlace {
    int index;
};

/// A text parameter that takes no numbers.
struct Name {
    std::string_view text;
    operator std::string_view() const { return text; }
};

template <class T>
concept Text = std::is_same_v<T, std::string> || std::is_same_v<T, std::string_view>;
template <class T>
concept Number = (std::is_arithmetic_v<T> && !std::is_same_v<T, bool>) || std::is_enum_v<T>;

// --- from scripts ---

using Fits = bool (*)(lua_State*, int index, tolua_Error*);
bool fitsBool(lua_State* state, int index, tolua_Error* error);
bool fitsNumber(lua_State* state, int index, tolua_Error* error);
bool fitsText(lua_State* state, int index, tolua_Error* error);
bool fitsName(lua_State* state, int index, tolua_Error* error);
bool fitsFunction(lua_State* state, int index, tolua_Error* error);
/// Nil and what is gone do not fit a reference.
bool fitsReference(lua_State* state, int index, const ScriptClass& type, tolua_Error* error);
Object* toObject(lua_State* state, int index);
void* toPlain(lua_State* state, int index, const ScriptClass& type);
/// What is no whole number gives 0. Unsigned ids pass through signed parameters and back unchanged.
int64_t toWhole(lua_State* state, int index);
std::string_view toText(lua_State* state, int index);
int toFunction(lua_State* state, int index);

/// How a parameter of type T is checked and read. One without a check takes no place among the arguments.
template <class T>
struct Argument {
    static_assert(std::is_class_v<T>, "scripts cannot give an argument of this type");
    static bool fits(lua_State* state, int index, tolua_Error* error) {
        return fitsReference(state, index, scriptClass<T>, error);
    }
    static T& get(lua_State* state, int index) { return *Argument<T*>::get(state, index); }
};

template <class T>
struct Argument<T*> {
    using Class = std::remove_const_t<T>;
    static bool fits(lua_State* state, int index, tolua_Error* error) {
        return isOfScriptClass(state, index, scriptClass<Class>, error);
    }
    static T* get(lua_State* state, int index) {
        static_assert(sizeof(T) > 0, "the declaration file must include the header of this class");
        if constexpr (std::is_base_of_v<Object, T>) {
            return static_cast<T*>(toObject(state, index));
        } else {
            if constexpr (std::is_polymorphic_v<Class>)
                if (Object* object = toObject(state, index)) return dynamic_cast<Class*>(object);
            return static_cast<Class*>(toPlain(state, index, scriptClass<Class>));
        }
    }
};

template <class T>
struct Argument<Ref<T>> : Argument<T*> {};

template <>
struct Argument<bool> {
    static constexpr Fits fits = fitsBool;
    static bool get(lua_State* state, int index) { return tolua_toboolean(state, index, 0); }
};

template <Number T>
struct Argument<T> {
    static_assert(
        !std::is_enum_v<T> || requires { T{0}; },
        "scripts may pass any number: the enumeration needs a type, as in `enum Mode : int`");
    static constexpr Fits fits = fitsNumber;
    static T get(lua_State* state, int index) {
        if constexpr (std::is_floating_point_v<T>)
            return T(tolua_tonumber(state, index, 0));
        else
            return T(toWhole(state, index));
    }
};

template <Text T>
struct Argument<T> {
    static constexpr Fits fits = fitsText;
    static T get(lua_State* state, int index) { return T(toText(state, index)); }
};

template <>
struct Argument<Name> {
    static constexpr Fits fits = fitsName;
    static Name get(lua_State* state, int index) { return {toText(state, index)}; }
};

template <>
struct Argument<lua_State*> {
    static constexpr Fits fits = nullptr;
    static lua_State* get(lua_State* state, int) { return state; }
};

template <>
struct Argument<FunctionId> {
    static constexpr Fits fits = fitsFunction;
    static FunctionId get(lua_State* state, int index) { return {toFunction(state, index)}; }
};

template <>
struct Argument<FunctionPlace> {
    static constexpr Fits fits = fitsFunction;
    static FunctionPlace get(lua_State*, int index) { return {index}; }
};

template <>
struct Argument<ScriptFunction> {
    static constexpr Fits fits = fitsFunction;
    static ScriptFunction get(lua_State* state, int index) {
        return ScriptFunction(toFunction(state, index));
    }
};

// --- to scripts ---

template <class T>
void pushPointer(lua_State* state, const T* pointer) {
    static_assert(sizeof(T) > 0, "the declaration file must include the header of this class");
    if constexpr (std::is_polymorphic_v<T>)
        if (auto* object = as<const Object>(pointer)) return void(pushObject(state, object));
    pushPlain(state, std::shared_ptr<void>(std::shared_ptr<void>(), const_cast<T*>(pointer)), scriptClass<T>);
}

void pushText(lua_State* state, std::string_view text);

/// Pushes a result and gives the number of values. An empty optional is nil. Values are copied, lists and
/// maps become tables.
template <class T>
int push(lua_State* state, T&& value) {
    using Plain = std::remove_cvref_t<T>;
    if constexpr (std::is_same_v<Plain, Pushed>) {
        return value.count;
    } else if constexpr (std::is_same_v<Plain, bool>) {
        tolua_pushboolean(state, value);
    } else if constexpr (Number<Plain>) {
        tolua_pushnumber(state, lua_Number(value));
    } else if constexpr (std::is_convertible_v<Plain, const char*>) {
        tolua_pushstring(state, value);
    } else if constexpr (Text<Plain>) {
        pushText(state, value);
    } else if constexpr (requires { value.has_value(); }) {
        return value ? push(state, *std::forward<T>(value)) : push(state, std::string_view());
    } else if constexpr (requires { value.get()->retain(); }) {
        pushObject(state, value.get());
    } else if constexpr (std::is_convertible_v<Plain, const Object*>) {
        pushObject(state, value);
    } else if constexpr (std::is_pointer_v<Plain>) {
        pushPointer(state, value);
    } else if constexpr (std::is_base_of_v<Object, Plain>) {
        pushObject(state, &value);
    } else if constexpr (std::is_polymorphic_v<Plain> || !std::is_copy_constructible_v<Plain>) {
        pushPointer(state, &value);
    } else if constexpr (requires { value.begin()->second; }) {
        lua_newtable(state);
        for (auto& [key, element] : value) {
            push(state, key);
            push(state, element);
            lua_rawset(state, -3);
        }
    } else if constexpr (requires { value.begin(); }) {
        lua_newtable(state);
        int place = 0;
        for (auto& element : value) {
            push(state, element);
            lua_rawseti(state, -2, ++place);
        }
    } else {
        pushPlain(state, std::make_shared<Plain>(std::forward<T>(value)), scriptClass<Plain>);
    }
    return 1;
}

// --- calls ---

template <class... P>
struct Types {
    static constexpr int kCount = sizeof...(P);
    static constexpr Fits kFits[] = {Argument<std::remove_cvref_t<P>>::fits..., nullptr};
    /// The place of each argument, counted from the first one.
    static constexpr std::array<int, kCount + 1> kPlaces = [] {
        constexpr bool kIsArgument[] = {!std::is_same_v<P, lua_State*>..., false};
        std::array<int, kCount + 1> places{};
        for (int i = 0; i < kCount; ++i) places[i + 1] = places[i] + kIsArgument[i];
        return places;
    }();
};

// The parameter types of a function that is not overloaded.
template <class R, class C, class... P>
Types<P...> parameters(R (C::*)(P...));
template <class R, class C, class... P>
Types<P...> parameters(R (C::*)(P...) const);
template <class R, class... P>
Types<P...> parameters(R (*)(P...));

/// Those of a free function that scripts see as one of the class Self.
template <class Self, class F>
struct Adapter;
template <class Self, class R, class... P>
struct Adapter<Self, R (*)(P...)> : Types<P...> {};
template <class Self, class R, class... P>
struct Adapter<Self, R (*)(Self&, P...)> : Types<P...> {};

/// One form of a function: how its arguments are checked, and the call itself.
struct Form {
    const Fits* fits;
    int count;
    bool isStatic;
    int (*call)(lua_State*);
    /// The same without the last argument, when C++ has a default for it.
    const Form* shorter;
};
/// Tries the last form first. Only the first form reports its error.
int call(lua_State* state, const ScriptClass* type, const char* name, std::span<const Form* const> forms);
// Raise a script error.
int reportMismatch(lua_State* state, const ScriptClass* type, const char* name, tolua_Error* error);
void reportDeadSelf(lua_State* state, const char* function);

template <class Self>
Self& toSelf(lua_State* state, const char* function) {
    Self* self = Argument<Self*>::get(state, 1);
    if (!self) reportDeadSelf(state, function);
    return *self;
}

template <class T>
using ArgumentOf = Argument<std::remove_cvref_t<T>>;

// Structs that call the C++ functions of one name, so that C++ picks the overload and fills in defaults: on
// an object, or without one.
#define SCRIPT_CALLS(struct_, name, self_, free_)              \
    struct struct_ {                                           \
        static constexpr const char* kText = #name;            \
        template <class T, class... A>                         \
        static auto on(T& self, A&&... a) -> decltype(self_) { \
            return self_;                                      \
        }                                                      \
        template <class T, class... A>                         \
        static auto of(A&&... a) -> decltype(free_) {          \
            return free_;                                      \
        }                                                      \
    };
#define SCRIPT_MEMBER(struct_, name) \
    SCRIPT_CALLS(struct_, name, self.name(std::forward<A>(a)...), T::name(std::forward<A>(a)...))
#define SCRIPT_FREE(struct_, name, function) \
    SCRIPT_CALLS(struct_, name, function(self, std::forward<A>(a)...), function(std::forward<A>(a)...))

template <class Self, class Name, class... P>
constexpr bool isStatic(Types<P...>) {
    return requires {
        Name::template of<Self>(ArgumentOf<P>::get(nullptr, 0)...);
    };
}
template <class Self, class Name, bool kStatic, class... P>
constexpr bool canCall(Types<P...>) {
    if constexpr (kStatic)
        return isStatic<Self, Name>(Types<P...>());
    else
        return requires(Self & self) {
            Name::on(self, ArgumentOf<P>::get(nullptr, 0)...);
        };
}

/// Whether a `create` without arguments is one of a base, which would make an instance of that base.
template <class Self, class Name, class Result, class... P>
constexpr bool makesOnlyBase() {
    if constexpr (std::is_base_of_v<Object, Self> && std::is_pointer_v<Result> && sizeof...(P) == 0)
        return std::string_view(Name::kText) == "create" && !std::is_convertible_v<Result, Self*> &&
               std::is_convertible_v<Self*, Result>;
    else
        return false;
}

template <class Self, class Name, bool kStatic, class... P, size_t... I>
int callForm(lua_State* state, Types<P...>, std::index_sequence<I...>) {
    constexpr auto& places = Types<P...>::kPlaces;
    constexpr int kFirst = std::is_void_v<Self> ? 1 : 2;
    if constexpr (kStatic) {
        using Result = decltype(Name::template of<Self>(ArgumentOf<P>::get(state, 0)...));
        if constexpr (std::is_void_v<Result>)
            return Name::template of<Self>(ArgumentOf<P>::get(state, kFirst + places[I])...), 0;
        else if constexpr (makesOnlyBase<Self, Name, Result, P...>())
            return push(state, eng::create<Self>());
        else
            return push(state, Name::template of<Self>(ArgumentOf<P>::get(state, kFirst + places[I])...));
    } else {
        Self& self = toSelf<Self>(state, Name::kText);
        if constexpr (std::is_void_v<decltype(Name::on(self, ArgumentOf<P>::get(state, 0)...))>)
            return Name::on(self, ArgumentOf<P>::get(state, kFirst + places[I])...), 0;
        else
            return push(state, Name::on(self, ArgumentOf<P>::get(state, kFirst + places[I])...));
    }
}

template <class... P, size_t... I>
Types<std::tuple_element_t<I, std::tuple<P...>>...> shorten(Types<P...>, std::index_sequence<I...>);

template <class Self, class Name, class Parameters>
constexpr Form makeForm();
template <class Self, class Name, class Parameters>
inline constexpr Form kForm = makeForm<Self, Name, Parameters>();

template <class Self, class Name, bool kStatic, class Parameters>
constexpr const Form* shorterForm() {
    if constexpr (Parameters::kCount > 0) {
        using Shorter = decltype(shorten(Parameters(), std::make_index_sequence<Parameters::kCount - 1>()));
        if constexpr (canCall<Self, Name, kStatic>(Shorter())) return &kForm<Self, Name, Shorter>;
    }
    return nullptr;
}

template <class Self, class Name, class Parameters>
constexpr Form makeForm() {
    constexpr bool kStatic = isStatic<Self, Name>(Parameters());
    auto call = [](lua_State* state) {
        return callForm<Self, Name, kStatic>(state, Parameters(),
                                             std::make_index_sequence<Parameters::kCount>());
    };
    return {Parameters::kFits, Parameters::kCount, kStatic, call,
            shorterForm<Self, Name, kStatic, Parameters>()};
}

template <class Self>
constexpr const ScriptClass* classOf() {
    if constexpr (std::is_void_v<Self>)
        return nullptr;
    else
        return &scriptClass<Self>;
}

/// Parameters of a function that Name calls.
template <class Name, class Parameters>
struct Overload {
    static constexpr const char* kText = Name::kText;
    template <class Self>
    static constexpr const Form* form = &kForm<Self, Name, Parameters>;
};

/// The Lua function for all overloads of one name.
template <class Self, class First, class... Others>
int function(lua_State* state) {
    static constexpr const Form* kForms[] = {First::template form<Self>, Others::template form<Self>...};
    return call(state, classOf<Self>(), First::kText, kForms);
}

// --- instances made by scripts ---

/// With kKeep the instance lives until the script deletes it, else until the script drops it.
template <bool kKeep>
struct New {
    static constexpr const char* kText = kKeep ? "new" : "new_local";

    template <class T, class... A>
    requires std::is_constructible_v<T, A...>
    static Pushed of(lua_State* state, A&&... arguments) {
        if constexpr (std::is_base_of_v<Object, T>) {
            auto object = Ref<T>::adopt(new T(std::forward<A>(arguments)...));
            pushObject(state, object)->owned = object;
        } else {
            pushPlain(state, std::make_shared<T>(std::forward<A>(arguments)...), scriptClass<T>);
        }
        if (kKeep) keepUntilDeleted(state);
        return {1};
    }
};

int remove(lua_State* state, const ScriptClass& type);
template <class Self>
int remove(lua_State* state) {
    return remove(state, scriptClass<Self>);
}

// --- variables ---

template <class Self, auto kField>
int getField(lua_State* state) {
    const auto& field = toSelf<Self>(state, "variable").*kField;
    using Value = std::remove_cvref_t<decltype(field)>;
    constexpr bool kIsValue = std::is_class_v<Value> && std::is_trivially_copyable_v<Value> && !Text<Value>;
    if constexpr (kIsValue && !std::is_polymorphic_v<Self>) {
        // Scripts change a value's parts in place: rect.origin.x = 5
        std::shared_ptr<void> part(toScriptValue(state, 1)->plain, const_cast<Value*>(&field));
        pushPlain(state, std::move(part), scriptClass<Value>);
        return 1;
    } else {
        return push(state, field);
    }
}

template <class Self, auto kField>
int setField(lua_State* state) {
    auto& field = toSelf<Self>(state, "variable").*kField;
    using Value = ArgumentOf<decltype(field)>;
    tolua_Error error;
    if (!Value::fits(state, 2, &error)) tolua_error(state, "#vinvalid type in variable assignment.", &error);
    field = Value::get(state, 2);
    return 0;
}

// --- declarations ---

/// Fills the script side of a class.
template <class T, class Base>
const ScriptClass* declare(const char* type, const char* table, std::span<const ScriptClass* const> others,
                           std::span<const ScriptClass::Function> functions,
                           std::span<const ScriptClass::Variable> variables,
                           std::span<const ScriptClass::Constant> constants) {
    if constexpr (!std::is_void_v<Base>) static_assert(std::is_base_of_v<Base, T>, "not the script base");
    ScriptClass& filled = scriptClass<T>;
    filled.type = type;
    filled.table = table;
    filled.base = classOf<Base>();
    if constexpr (!std::is_void_v<Base> && !std::is_base_of_v<Object, T>)
        filled.toBase = [](void* instance) -> void* { return static_cast<Base*>(static_cast<T*>(instance)); };
    filled.others = others;
    filled.functions = functions;
    filled.variables = variables;
    filled.constants = constants;
    return &filled;
}

}  // namespace eng::binding
