#pragma once

#include <algorithm>
#include <vector>

#include "core/Ref.h"

namespace eng {

/// An ordered list that holds its elements; the same object may stand in it several times. A place past the
/// end reads null. Walking it by `for` survives changes made on the way: it goes on by index.
class Array : public Object {
public:
    static Array* create(size_t capacity = 0);

    size_t count() const { return m_items.size(); }
    bool empty() const { return m_items.empty(); }
    Object* at(size_t index) const { return index < m_items.size() ? m_items[index].get() : nullptr; }
    template <class T>
    T* at(size_t index) const {
        return as<T>(at(index));
    }
    Object* first() const { return at(0); }
    Object* last() const { return at(m_items.size() - 1); }
    Object* random() const;
    /// The first place of the object, or -1.
    int indexOf(const Object* object) const;
    bool contains(const Object* object) const { return indexOf(object) >= 0; }

    void add(Object* object) { insert(object, m_items.size()); }
    void addAll(const Array* other);
    /// Past the end the object is appended.
    void insert(Object* object, size_t index);
    void replace(size_t index, Object* object);
    void exchange(size_t a, size_t b);
    void remove(const Object* object);
    void removeAt(size_t index);
    void removeLast() { removeAt(m_items.size() - 1); }
    /// Removes the element and hands it over alive.
    Ref<Object> take(size_t index);
    void clear();
    void reverse() { std::reverse(m_items.begin(), m_items.end()); }
    /// `less(a, b)` takes two pointers of the elements' kind.
    template <class T, class Less>
    void sort(Less less) {
        std::stable_sort(m_items.begin(), m_items.end(), [&](const Ref<Object>& a, const Ref<Object>& b) {
            return less(static_cast<T*>(a.get()), static_cast<T*>(b.get()));
        });
    }

    Array* copy() const override;

    template <class T>
    class Iterator {
    public:
        Iterator(const Array* array, size_t index) : m_array(array), m_index(index) {}
        T* operator*() const { return m_array->at<T>(m_index); }
        Iterator& operator++() {
            ++m_index;
            return *this;
        }
        bool operator!=(std::nullptr_t) const { return m_index < m_array->count(); }

    private:
        const Array* m_array;
        size_t m_index;
    };
    template <class T>
    struct Range {
        const Array* array;
        Iterator<T> begin() const { return {array, 0}; }
        std::nullptr_t end() const { return nullptr; }
    };
    Iterator<Object> begin() const { return {this, 0}; }
    std::nullptr_t end() const { return nullptr; }
    /// `for (Bone* bone : bones->each<Bone>())`; elements of another kind come as null.
    template <class T>
    Range<T> each() const {
        return {this};
    }

private:
    std::vector<Ref<Object>> m_items;
};

}  // namespace eng
