#pragma once

#include <algorithm>
#include <iterator>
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

    // Like `sort`, the following are for lists of one kind: `test(element)` takes a pointer to it.

    /// The first element that passes the test, or null.
    template <class T, class Test>
    T* find(Test test) const {
        return static_cast<T*>(at(placeOfFirst<T>(test)));
    }
    template <class T, class Test>
    size_t countIf(Test test) const {
        return std::count_if(m_items.begin(), m_items.end(), typed<T>(test));
    }
    /// Holds afterwards those of the source that pass the test, in their order. It may be the source itself.
    template <class T, class Test>
    void refill(const Array* source, Test test) {
        std::vector<Ref<Object>> passed;
        if (source)
            std::copy_if(source->m_items.begin(), source->m_items.end(), std::back_inserter(passed),
                         typed<T>(test));
        m_items.swap(passed);
    }
    /// Inserts before the first element that passes the test, or else at the end, and tells the place.
    template <class T, class Test>
    size_t insertBefore(T* object, Test test) {
        size_t place = placeOfFirst<T>(test);
        insert(object, place);
        return place;
    }
    /// Takes an element out and inserts it as `insertBefore` does. True when its place has changed; nothing
    /// happens for an object that is not in the list.
    template <class T, class Test>
    bool moveBefore(T* object, Test test) {
        size_t former = size_t(indexOf(object));
        Ref<Object> held = take(former);
        return held && insertBefore(object, test) != former;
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
    template <class T, class Test>
    static auto typed(Test& test) {
        return
            [&test](const Ref<Object>& item) { return bool(std::invoke(test, static_cast<T*>(item.get()))); };
    }
    template <class T, class Test>
    size_t placeOfFirst(Test& test) const {
        return std::find_if(m_items.begin(), m_items.end(), typed<T>(test)) - m_items.begin();
    }

    std::vector<Ref<Object>> m_items;
};

}  // namespace eng
