#pragma once

#include <array>
#include <functional>
#include <initializer_list>
#include <source_location>
#include <string>
#include <string_view>
#include <vector>

#include "core/Callback.h"

namespace eng {

class Node;
class NodeLoader;

// What takes part in the reading of a layout. The target of a name is the owner of the reading, or the root
// of the file that the name stands in, as the file says.

/// Takes the named nodes of a layout.
class MemberAssigner {
public:
    virtual ~MemberAssigner() = default;
    /// Tells whether the node was taken; others are asked otherwise.
    virtual bool assignMember(Object* target, std::string_view name, Node* node) = 0;
    /// The same for values that the layout gives to a node without a property of that name.
    virtual bool assignCustomProperty(Object*, std::string_view, Object*) { return false; }
};

/// Gives the functions behind the named callbacks of a layout, or none.
class CallbackResolver {
public:
    virtual ~CallbackResolver() = default;
    virtual SenderCallback resolveMenuCallback(Object* target, std::string_view name) = 0;
    virtual ControlCallback resolveControlCallback(Object*, std::string_view) { return {}; }
};

/// Hears of each node once it has all its properties and children. A node that listens itself hears of
/// itself.
class NodeLoadedListener {
public:
    virtual ~NodeLoadedListener() = default;
    virtual void onNodeLoaded(Node* node, NodeLoader* loader) = 0;
};

/// An owner that scripts stand behind.
class ScriptOwner {
public:
    virtual ~ScriptOwner() = default;
    /// A fresh owner of the same kind, which belongs to the caller.
    virtual Object* createNewOwner() = 0;
};

class MemberBase;
class Callbacks;

/// A base for whoever is filled from a layout. Its fields say what it takes, each beside its name there:
///
///     class Mail : public DLayer, public LayoutOwner {
///         Member<Label> m_pTitle{this, "m_pTitle"};
///         Members<Node, 5> m_pGrades{this, "m_pGrade", 1};
///         Callbacks m_callbacks{this, {{"onClose", &Mail::onClose}}};
///     };
///
/// A later node of the same name takes the place of an earlier one. A name that ends in "?", as in
/// {this, "m_pShareButton?"}, may be missing from the layouts; all others are expected in one of them.
class LayoutOwner : public MemberAssigner, public CallbackResolver {
public:
    LayoutOwner() = default;
    LayoutOwner(const LayoutOwner&) = delete;
    LayoutOwner& operator=(const LayoutOwner&) = delete;

    bool assignMember(Object* target, std::string_view name, Node* node) override;
    bool assignCustomProperty(Object* target, std::string_view name, Object* value) override;
    SenderCallback resolveMenuCallback(Object* target, std::string_view name) override;
    ControlCallback resolveControlCallback(Object* target, std::string_view name) override;

private:
    friend class MemberBase;
    friend class Callbacks;
    bool isSelf(Object* target) const;

    // Each field links to the one declared before it.
    MemberBase* m_lastMember = nullptr;
    Callbacks* m_lastCallbacks = nullptr;
};

/// Hears, when an owner goes, of each member that none of the layouts read for it had, as
/// "Mail.h:21: no layout has m_pTitle"; until null is set again.
using MissingMemberWatcher = std::function<void(const std::string& fault)>;
void watchMissingMembers(MissingMemberWatcher watcher);

/// What members of all kinds share.
class MemberBase {
public:
    ~MemberBase();
    MemberBase(const MemberBase&) = delete;
    MemberBase& operator=(const MemberBase&) = delete;

protected:
    using Place = std::source_location;
    using KindTest = bool (*)(Object*);
    static constexpr int kUnnumbered = -1;

    MemberBase() = default;
    void attach(LayoutOwner* owner, const char* name, int number, KindTest isOfKind, Place place);
    /// The node, or else the stand-in, which is made on its first use.
    Object* use(Object* (*makeStandIn)()) const;

    Ref<Object> m_value;

private:
    friend class LayoutOwner;
    /// An optional member is settled from the start.
    enum class State : uint8_t { Unread, Missing, Settled };
    std::string fullName() const;
    std::string placeAndName(const char* fault) const;
    /// False for another name. A value of the wrong kind is reported and leaves the member unbound.
    bool bind(std::string_view name, Object* value);

    mutable Ref<Object> m_standIn;
    MemberBase* m_previous = nullptr;
    std::string_view m_name;
    int m_number = kUnnumbered;
    State m_state = State::Unread;
    KindTest m_isOfKind = nullptr;
    Place m_place;
};

/// A named node or custom value of a layout, held by its owner. While no layout has given one, it is a null
/// pointer to all who test it or are handed it; a call through `->` or `*` is logged once and goes to a
/// stand-in that nobody sees.
template <class T>
class Member : public MemberBase {
public:
    Member(LayoutOwner* owner, const char* name, Place place = Place::current()) {
        attach(owner, name, kUnnumbered, isOfKind, place);
    }
    Member& operator=(T* value) {
        m_value = value;
        return *this;
    }

    T* get() const { return static_cast<T*>(m_value.get()); }
    operator T*() const { return get(); }
    T* operator->() const { return static_cast<T*>(use(makeStandIn)); }
    T& operator*() const { return *operator->(); }

private:
    template <class, size_t>
    friend class Members;
    Member() = default;

    static bool isOfKind(Object* value) { return as<T>(value); }
    static Object* makeStandIn() {
        if constexpr (requires(T * object) { object->init(); })
            if (T* object = create<T>()) return object;
        return make<T>();
    }
};

/// A row of members, counted from 0. A place that the row does not have is an unbound member too.
template <class T, size_t count>
class Members {
public:
    using Place = std::source_location;
    struct OtherName {
        size_t index;
        const char* name;
    };

    /// `{this, "m_pStar", 1}` takes m_pStar1, m_pStar2 and so on; "m_pItem%dName" has the number inside.
    Members(LayoutOwner* owner, const char* name, int first, Place place = Place::current())
        : Members(owner, name, first, {count, nullptr}, place) {}
    /// One place goes by another name: `{this, "m_pBar", 1, {2, "m_pBar"}}`.
    Members(LayoutOwner* owner, const char* name, int first, OtherName other,
            Place place = Place::current()) {
        for (size_t i = 0; i < count; ++i) {
            if (i == other.index)
                attach(i, owner, other.name, Member<T>::kUnnumbered, place);
            else
                attach(i, owner, name, first + int(i), place);
        }
    }
    /// Each place has a name of its own: `{this, {"m_pWhite", "m_pGreen", "m_pBlue"}}`.
    Members(LayoutOwner* owner, const char* const (&names)[count], Place place = Place::current()) {
        for (size_t i = 0; i < count; ++i)
            if (names[i]) attach(i, owner, names[i], Member<T>::kUnnumbered, place);
    }

    static constexpr size_t size() { return count; }
    const Member<T>& operator[](size_t index) const { return m_members[index < count ? index : count]; }
    const Member<T>* begin() const { return m_members; }
    const Member<T>* end() const { return m_members + count; }
    /// The place of a node, such as the sender of a tap; -1 for any other.
    int indexOf(const Object* node) const {
        for (size_t i = 0; node && i < count; ++i)
            if (m_members[i].get() == node) return int(i);
        return -1;
    }

private:
    void attach(size_t index, LayoutOwner* owner, const char* name, int number, Place place) {
        m_members[index].attach(owner, name, number, Member<T>::isOfKind, place);
    }

    Member<T> m_members[count + 1];
};

/// The functions behind the buttons of a layout. A derived class may have a list of its own, which goes
/// first.
class Callbacks {
public:
    struct Entry {
        template <class Owner>
        Entry(const char* name, void (Owner::*function)(Object*))
            : name(name), menu(static_cast<decltype(menu)>(function)) {}
        template <class Owner>
        Entry(const char* name, void (Owner::*function)())
            : name(name), plain(static_cast<decltype(plain)>(function)) {}
        template <class Owner>
        Entry(const char* name, void (Owner::*function)(Object*, unsigned))
            : name(name), control(static_cast<decltype(control)>(function)) {}

        std::string_view name;
        void (Object::*menu)(Object*) = nullptr;
        /// In place of `menu`, for a function that does not ask who was tapped.
        void (Object::*plain)() = nullptr;
        void (Object::*control)(Object*, unsigned) = nullptr;
    };

    Callbacks(LayoutOwner* owner, std::initializer_list<Entry> entries)
        : m_previous(std::exchange(owner->m_lastCallbacks, this)), m_entries(entries) {}
    Callbacks(const Callbacks&) = delete;
    Callbacks& operator=(const Callbacks&) = delete;

private:
    friend class LayoutOwner;
    /// In this list or one before it.
    const Entry* find(std::string_view name) const;

    Callbacks* m_previous;
    std::vector<Entry> m_entries;
};

}  // namespace eng
