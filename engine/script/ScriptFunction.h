#pragma once

#include <utility>

#include "script/ScriptEngine.h"

namespace eng {

/// Calls the script function of that id; without function or engine nothing happens.
template <class... Args>
void callScript(int function, const Args&... arguments) {
    ScriptEngine* engine = function ? ScriptEngine::of(function) : nullptr;
    if (!engine) return;
    (engine->push(arguments), ...);
    engine->call(function, sizeof...(arguments));
}

/// Calls the script function of that id and gives its answer, or `otherwise` when it gives none of this kind.
template <class... Args>
bool askScript(bool otherwise, int function, const Args&... arguments) {
    ScriptEngine* engine = function ? ScriptEngine::of(function) : nullptr;
    if (!engine) return otherwise;
    (engine->push(arguments), ...);
    return engine->call(function, sizeof...(arguments), 1) ? engine->takeBool(otherwise) : otherwise;
}

/// Owns a function that a script handed to native code. Bound functions take it by value.
class ScriptFunction {
public:
    ScriptFunction() = default;
    explicit ScriptFunction(int id) : m_id(id) {}
    ScriptFunction(ScriptFunction&& other) noexcept : m_id(std::exchange(other.m_id, 0)) {}
    ~ScriptFunction() {
        if (ScriptEngine* engine = m_id ? ScriptEngine::of(m_id) : nullptr) engine->releaseFunction(m_id);
    }
    ScriptFunction& operator=(ScriptFunction other) noexcept {
        std::swap(m_id, other.m_id);
        return *this;
    }

    /// The same function under an id of its own.
    ScriptFunction copy() const {
        ScriptEngine* engine = m_id ? ScriptEngine::of(m_id) : nullptr;
        return ScriptFunction(engine ? engine->copyFunction(m_id) : 0);
    }

    int id() const { return m_id; }
    explicit operator bool() const { return m_id != 0; }
    template <class... Args>
    void operator()(const Args&... arguments) const {
        callScript(m_id, arguments...);
    }

private:
    int m_id = 0;
};

}  // namespace eng
