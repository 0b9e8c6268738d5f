#pragma once

#include <memory>
#include <string_view>
#include <type_traits>

#include "core/Ref.h"

struct lua_State;

namespace eng {

class ScriptClasses;

/// A Lua state of its own, with the engine's classes in it, and the way from native code into its scripts.
/// A fault in a script goes to the script function `__G__TRACKBACK__`, or to the log when there is none; it
/// never reaches native code.
class ScriptEngine : public Object {
public:
    static ScriptEngine* create();
    ~ScriptEngine() override;

    /// The engine that scripts run in, or null. It can be released and made anew at any time, also from a
    /// script: the old one lives until the frame ends.
    static ScriptEngine* current();
    static void setCurrent(ScriptEngine* engine);
    /// The one that a kept function belongs to, also in the frame in which it was replaced. For the functions
    /// of those that are gone, and for none, the current one.
    static ScriptEngine* of(int function);

    lua_State* getState() const { return m_state; }
    /// Asks `searcher` for a required module before Lua looks for files itself.
    void addSearcher(int (*searcher)(lua_State*));
    /// Whether a script is running right now, and thus what stands on the stack may be its own.
    bool isRunning() const { return m_running > 0; }
    /// Runs a script; false when it has a fault.
    bool run(std::string_view code, const char* chunkName = "=script");
    /// Puts a script on the stack as a function, or the reason why it is none, and gives Lua's status.
    static int load(lua_State* state, std::string_view code, const char* chunkName);

    // --- the script stack ---
    /// Drops what native code left behind. What running scripts still use stays.
    void clean();
    void push(std::nullptr_t);
    void push(std::string_view text);
    void push(const char* text) { push(text ? std::string_view(text) : std::string_view()); }
    template <class T>
    requires std::is_arithmetic_v<T>
    void push(T value) {
        if constexpr (std::is_same_v<T, bool>)
            pushBool(value);
        else
            pushNumber(double(value));
    }
    /// Under the type of the object's class. Scripts do not hold the object; once it is gone they find out.
    void push(const Object* object);
    /// Under the type of that name when the object is of that class, else under its own.
    void push(const Object* object, std::string_view type);
    /// Takes the top value off the stack and reads it; a value of another kind gives `otherwise`.
    bool takeBool(bool otherwise);
    // Scripts may guard their globals; these pass the guard, whose faults native code could not catch.
    /// Takes the top value off the stack and keeps it under a global name.
    void setGlobal(const char* name);
    /// Puts `__G__TRACKBACK__` or nil on the stack.
    static void pushFaultFunction(lua_State* state);

    // --- functions that scripts handed to native code ---
    /// Keeps the function at that place of the stack under a new id. Ids are above 0 and never used twice,
    /// not even by another engine.
    static int keepFunction(lua_State* state, int index);
    /// Whether the value at that place of the stack is the function of the id.
    static bool isFunction(lua_State* state, int index, int function);
    /// Puts the function on the stack. When the id names none, nothing is put there and a line is logged.
    bool pushFunction(int function);
    /// Calls a function with the top values of the stack, which are taken off. On success as many results as
    /// are wanted stand there instead; on failure nothing does.
    bool call(int function, int arguments, int results = 0);
    /// The same for a function that stands on the stack, beneath its arguments.
    bool callPushed(int arguments, int results = 0);
    void releaseFunction(int function);
    /// The same function under another id; 0 when the id names none.
    int copyFunction(int function);

    /// Reports a fault that native code found in what scripts do, as if a script had raised it.
    void report(std::string_view message);

private:
    bool init();
    void pushBool(bool value);
    void pushNumber(double value);

    lua_State* m_state = nullptr;
    std::unique_ptr<ScriptClasses> m_classes;
    int m_running = 0;
    int m_firstFunction = 0;
};

}  // namespace eng
