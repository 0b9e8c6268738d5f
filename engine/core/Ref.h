#pragma once

#include <functional>
#include <type_traits>
#include <utility>

#include "core/Object.h"

namespace eng {

/// Casts between an object and any of its bases or interfaces, in every direction; null when it does not fit.
template <class T, class U>
T* as(U* pointer) {
    if constexpr (std::is_convertible_v<U*, T*>)
        return pointer;
    else
        return pointer ? dynamic_cast<T*>(pointer) : nullptr;
}

/// Owns one reference to an object.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : m_object(object) { hold(); }
    Ref(const Ref& other) : m_object(other.m_object) { hold(); }
    Ref(Ref&& other) noexcept : m_object(std::exchange(other.m_object, nullptr)) {}
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : m_object(other.get()) { hold(); }
    ~Ref() {
        if (m_object) m_object->release();
    }

    /// Takes over the reference that `new` gives.
    static Ref adopt(T* object) {
        Ref ref;
        ref.m_object = object;
        return ref;
    }

    // The new object is held before the old one goes: both may be the same, or one own the other.
    Ref& operator=(Ref other) noexcept {
        std::swap(m_object, other.m_object);
        return *this;
    }

    T* get() const { return m_object; }
    T* operator->() const { return m_object; }
    T& operator*() const { return *m_object; }
    operator T*() const { return m_object; }

private:
    void hold() {
        if (m_object) m_object->retain();
    }
    T* m_object = nullptr;
};

/// A Ref for the objects that live as long as the process. Those left at its end are not destroyed: what they
/// would need for that may be gone already.
template <class T>
class StaticRef {
public:
    StaticRef() : m_ref() {}
    ~StaticRef() {}
    StaticRef(const StaticRef&) = delete;
    StaticRef& operator=(const StaticRef&) = delete;
    StaticRef& operator=(Ref<T> ref) {
        m_ref = std::move(ref);
        return *this;
    }

    T* get() const { return m_ref.get(); }
    T* operator->() const { return m_ref.get(); }
    operator T*() const { return m_ref.get(); }

private:
    union {
        Ref<T> m_ref;
    };
};

/// Gives up a hold whose end may come from a method of the held object itself: it lives on until the open
/// release pool is emptied.
template <class T>
void letGo(Ref<T>& hold) {
    if (!hold) return;
    hold->retain();
    hold->autorelease();
    hold = nullptr;
}

/// Shared by all weak references to one object.
class WeakLink {
public:
    static WeakLink* of(const Object* object);
    /// The object behind an interface. Nothing else can be watched, which is reported.
    template <class T>
    static Object* objectBehind(T* pointer) {
        auto object = as<Object>(pointer);
        if (pointer && !object) reportNoObject();
        return object;
    }
    Object* object() const { return m_object; }
    void retain() { ++m_count; }
    void release() {
        if (--m_count == 0) delete this;
    }

private:
    friend class Object;
    explicit WeakLink(Object* object) : m_object(object) {}
    static void reportNoObject();
    void cut();
    Object* m_object;
    unsigned m_count = 1;
};

/// Points to an object without holding it and reads null once the object is gone.
template <class T>
class WeakRef {
public:
    WeakRef() = default;
    WeakRef(T* object)
        : m_link(WeakLink::of(WeakLink::objectBehind(object))), m_pointer(m_link ? object : nullptr) {}
    WeakRef(const WeakRef& other) : m_link(other.m_link), m_pointer(other.m_pointer) {
        if (m_link) m_link->retain();
    }
    WeakRef(WeakRef&& other) noexcept
        : m_link(std::exchange(other.m_link, nullptr)), m_pointer(std::exchange(other.m_pointer, nullptr)) {}
    ~WeakRef() {
        if (m_link) m_link->release();
    }
    WeakRef& operator=(WeakRef other) noexcept {
        std::swap(m_link, other.m_link);
        std::swap(m_pointer, other.m_pointer);
        return *this;
    }

    T* get() const { return m_link && m_link->object() ? m_pointer : nullptr; }
    T* operator->() const { return get(); }
    operator T*() const { return get(); }

private:
    WeakLink* m_link = nullptr;
    T* m_pointer = nullptr;
};

/// Builds an object in its two steps, construction and initialiser, and gives it automatically released, or
/// null when the initialiser refuses. The initialiser is a member function or anything called with the
/// object: `static Foo* create(int size) { return eng::create<Foo>(&Foo::initWithSize, size); }`.
template <class T, class Init, class... Args>
T* create(Init init, Args&&... args) {
    Ref<T> object = Ref<T>::adopt(new T);
    if (!std::invoke(init, object.get(), std::forward<Args>(args)...)) return nullptr;
    object->retain();
    object->autorelease();
    return object;
}

template <class T>
T* create() {
    return create<T>([](T* object) { return object->init(); });
}

/// Gives a new object automatically released, for kinds whose constructor does all the work.
template <class T, class... Args>
T* make(Args&&... args) {
    T* object = new T(std::forward<Args>(args)...);
    object->autorelease();
    return object;
}

}  // namespace eng
