#pragma once

#include <list>
#include <string>
#include <string_view>
#include <unordered_map>

#include "core/Ref.h"

namespace eng {

class Array;

/// Objects under keys, which are texts or 32-bit integers (unsigned ids come back unchanged). A missing key
/// reads null. It is walked in the order in which keys were first stored; storing a key again keeps its
/// place.
class Dictionary : public Object {
public:
    struct Entry {
        std::string key;
        int32_t id;
        bool isText;
        Ref<Object> value;
    };

    static Dictionary* create() { return make<Dictionary>(); }
    Dictionary() = default;
    // The indexes point into the entries: `copy` makes anew what an ordinary copy would share.
    Dictionary(const Dictionary&) = delete;
    Dictionary& operator=(const Dictionary&) = delete;

    Object* get(std::string_view key) const;
    Object* get(int32_t key) const;
    template <class T, class Key>
    T* get(Key key) const {
        return as<T>(get(key));
    }
    void set(std::string_view key, Object* value);
    void set(int32_t key, Object* value);
    void remove(std::string_view key);
    void remove(int32_t key);
    void clear();
    size_t count() const { return m_entries.size(); }
    bool empty() const { return m_entries.empty(); }
    /// The keys in order, as String and Integer objects.
    Array* keys() const;

    Dictionary* copy() const override;

    std::list<Entry>::const_iterator begin() const { return m_entries.begin(); }
    std::list<Entry>::const_iterator end() const { return m_entries.end(); }

    template <class T>
    struct Values {
        struct Iterator {
            std::list<Entry>::const_iterator at;
            T* operator*() const { return as<T>(at->value.get()); }
            void operator++() { ++at; }
            bool operator!=(const Iterator& other) const { return at != other.at; }
        };
        const Dictionary* dictionary;
        Iterator begin() const { return {dictionary->begin()}; }
        Iterator end() const { return {dictionary->end()}; }
    };
    /// `for (Skill* skill : skills.each<Skill>())`; values of another kind come as null.
    template <class T>
    Values<T> each() const {
        return {this};
    }

private:
    using Place = std::list<Entry>::iterator;
    std::list<Entry> m_entries;
    std::unordered_map<std::string_view, Place> m_texts;
    std::unordered_map<int32_t, Place> m_ids;
};

}  // namespace eng
