#pragma once

#include <array>
#include <cstddef>
#include <cstring>
#include <source_location>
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

/// One line of a class's list of members and buttons: the name in the layout beside the field or function.
class LayoutMember {
public:
    using Place = std::source_location;

    /// A node or a custom value. One of another kind is reported and leaves the field empty.
    template <class Owner, class T>
    LayoutMember(const char* name, Ref<T> Owner::*field, Place place = Place::current())
        : LayoutMember(name, &field, sizeof field, place) {
        m_bind = [](const LayoutMember& member, Object* owner, Object* value, size_t) {
            auto field = member.stored<Ref<T> Owner::*>();
            return set(as<Owner>(owner)->*field, value);
        };
    }
    /// Members that are numbered in the layout: {"m_pStar", &Hero::m_stars, 1} binds m_pStar1, m_pStar2 ...
    template <class Owner, class T, size_t count>
    LayoutMember(const char* name, std::array<Ref<T>, count> Owner::*fields, int first,
                 Place place = Place::current())
        : LayoutMember(name, &fields, sizeof fields, place) {
        m_first = first;
        m_count = count;
        m_bind = [](const LayoutMember& member, Object* owner, Object* value, size_t index) {
            auto fields = member.stored<std::array<Ref<T>, count> Owner::*>();
            return set((as<Owner>(owner)->*fields)[index], value);
        };
    }
    /// A button's callback.
    template <class Owner>
    LayoutMember(const char* name, void (Owner::*function)(Object*), Place place = Place::current())
        : LayoutMember(name, &function, sizeof function, place) {
        m_resolve = [](const LayoutMember& member, Object* owner) {
            return SenderCallback(as<Owner>(owner), member.stored<void (Owner::*)(Object*)>());
        };
    }

private:
    friend class LayoutMembers;

    LayoutMember(const char* name, const void* pointer, size_t size, Place place)
        : m_name(name), m_place(place) {
        std::memcpy(m_pointer, pointer, size);
    }
    template <class Pointer>
    Pointer stored() const {
        static_assert(sizeof(Pointer) <= sizeof m_pointer);
        Pointer pointer;
        std::memcpy(&pointer, m_pointer, sizeof pointer);
        return pointer;
    }
    template <class T>
    static bool set(Ref<T>& field, Object* value) {
        field = as<T>(value);
        return field;
    }
    /// The place in the numbered members, or -1 for another name.
    int indexOf(std::string_view name) const;

    std::string_view m_name;
    std::byte m_pointer[2 * sizeof(void*)];
    int m_first = 0;
    size_t m_count = 0;
    /// Some layout has had the name, or it was reported that none has.
    mutable bool m_known = false;
    bool (*m_bind)(const LayoutMember&, Object* owner, Object* value, size_t index) = nullptr;
    SenderCallback (*m_resolve)(const LayoutMember&, Object* owner) = nullptr;
    Place m_place;
};

/// A class's list of members and buttons.
class LayoutMembers {
public:
    LayoutMembers(std::initializer_list<LayoutMember> members) : m_members(members) {}
    /// The list of a base class with more members: `Cell::layoutMembers().with({...})`.
    LayoutMembers with(std::initializer_list<LayoutMember> more) &&;

    /// False when the list has no such name.
    bool bind(Object* owner, std::string_view name, Object* value) const;
    SenderCallback resolve(Object* owner, std::string_view name) const;
    /// After a layout was read: names that it should have had are reported, each once.
    void reportMissing() const;

private:
    std::vector<LayoutMember> m_members;
};

/// A base for whoever fills its fields from a layout. The fields are released with the object, and a later
/// node of the same name takes the place of an earlier one.
///
///     LayoutMembers layoutMembers() const override {
///         return {{"m_pTitle", &Mail::m_title}, {"onClose", &Mail::onClose}};
///     }
class LayoutOwner : public MemberAssigner, public CallbackResolver {
public:
    bool assignMember(Object* target, std::string_view name, Node* node) override;
    bool assignCustomProperty(Object* target, std::string_view name, Object* value) override;
    SenderCallback resolveMenuCallback(Object* target, std::string_view name) override;
    /// The layout that this object was the owner for is complete.
    void onLayoutRead() { members().reportMissing(); }

protected:
    /// Asked once for each class.
    virtual LayoutMembers layoutMembers() const = 0;

private:
    bool isSelf(Object* target) const;
    const LayoutMembers& members();

    const LayoutMembers* m_members = nullptr;
};

}  // namespace eng
