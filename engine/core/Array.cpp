/*
 * Edits a vector of owning references. Places past the end and null objects are turned away, so
 * the elements are real objects. Single removals go through take, which moves the reference out
 * before the list closes up.
 */
#include "core/Array.h"

#include "core/Random.h"

namespace eng {

Array* Array::create(size_t capacity) {
    constexpr size_t kMost = 1 << 16;  // a hint that asks for more is a mistake
    auto array = make<Array>();
    // Only room is limited here: the list may still grow past 65536 elements.
    array->m_items.reserve(std::min(capacity, kMost));
    return array;
}

Object* Array::random() const {
    return empty() ? nullptr : at(eng::random() % count());
}

int Array::indexOf(const Object* object) const {
    auto found =
        std::find_if(m_items.begin(), m_items.end(), [&](auto& item) { return item.get() == object; });
    return found == m_items.end() ? -1 : int(found - m_items.begin());
}

void Array::addAll(const Array* other) {
    if (!other) return;
    // The count is read beforehand, so adding an array to itself doubles it once instead of
    // running on without end.
    for (size_t i = 0, n = other->count(); i < n; ++i) add(other->at(i));
}

void Array::insert(Object* object, size_t index) {
    if (object) m_items.insert(m_items.begin() + std::min(index, m_items.size()), Ref<Object>(object));
}

void Array::replace(size_t index, Object* object) {
    if (index < m_items.size() && object) m_items[index] = object;
}

void Array::exchange(size_t a, size_t b) {
    if (a < m_items.size() && b < m_items.size()) std::swap(m_items[a], m_items[b]);
}

void Array::remove(const Object* object) {
    // For an absent object -1 turns into the largest size_t, which take refuses.
    removeAt(size_t(indexOf(object)));
}

void Array::removeAt(size_t index) {
    // The returned reference is dropped here, after the erase, so a destructor it runs finds the
    // list in order.
    take(index);
}

Ref<Object> Array::take(size_t index) {
    if (index >= m_items.size()) return {};
    Ref<Object> object = std::move(m_items[index]);
    m_items.erase(m_items.begin() + index);
    return object;
}

void Array::clear() {
    // A destructor may reach this array again: it must find it empty.
    std::vector<Ref<Object>> dropped;
    dropped.swap(m_items);
}

Array* Array::copy() const {
    auto copy = make<Array>();
    // Copies the references only: both arrays share the same objects.
    copy->m_items = m_items;
    return copy;
}

}  // namespace eng
