#pragma once

#include <cstddef>
#include <cstring>

#include "core/Ref.h"

namespace eng {

/// A member function together with the object it is called on: `Callback<void(float)>(this, &Foo::tick)`.
/// The target is held weakly and calls to a dead one are dropped; while a call runs, the target is held.
/// Two callbacks are equal when target and function are, so that a stored one can be taken back.
template <class Signature>
class Callback;

template <class R, class... Args>
class Callback<R(Args...)> {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class T, class Base>
    requires std::is_base_of_v<Base, T> Callback(T* target, R (Base::*method)(Args...)) {
        if (!target || !method) return;
        store<Base>(target, method);
        m_call = [](void* self, const std::byte* stored, Args... args) -> R {
            R (Base::*function)(Args...);
            std::memcpy(&function, stored, sizeof function);
            return (static_cast<Base*>(self)->*function)(std::forward<Args>(args)...);
        };
    }
    /// A function that reads none of the arguments may leave them all out.
    template <class T, class Base>
    requires(std::is_base_of_v<Base, T> && sizeof...(Args) > 0) Callback(T* target, R (Base::*method)()) {
        if (!target || !method) return;
        store<Base>(target, method);
        m_call = [](void* self, const std::byte* stored, Args...) -> R {
            R (Base::*function)();
            std::memcpy(&function, stored, sizeof function);
            return (static_cast<Base*>(self)->*function)();
        };
    }

    R operator()(Args... args) const {
        Ref<Object> hold(m_target.get());
        if (!hold) return R();
        // The call may replace or destroy this very callback.
        Callback call = *this;
        return call.m_call(call.m_self, call.m_method, std::forward<Args>(args)...);
    }

    Object* target() const { return m_target.get(); }
    explicit operator bool() const { return m_target.get() != nullptr; }
    bool operator==(const Callback& other) const {
        return target() == other.target() && std::memcmp(m_method, other.m_method, sizeof m_method) == 0;
    }

private:
    template <class Base, class T, class Method>
    void store(T* target, Method method) {
        m_target = WeakLink::objectBehind(target);
        m_self = static_cast<Base*>(target);
        static_assert(sizeof method <= sizeof m_method);
        std::memcpy(m_method, &method, sizeof method);
    }

    WeakRef<Object> m_target;
    void* m_self = nullptr;
    R (*m_call)(void*, const std::byte*, Args...) = nullptr;
    alignas(void*) std::byte m_method[2 * sizeof(void*)] = {};
};

class Node;

using TimerCallback = Callback<void(float)>;
using ActionCallback = Callback<void()>;
/// The callback of buttons, menu items and everything else that reports itself.
using SenderCallback = Callback<void(Object*)>;
/// The callback of controls: the sender and the bit of the event.
using ControlCallback = Callback<void(Object*, unsigned)>;
using NodeCallback = Callback<void(Node*, Object*)>;

}  // namespace eng
