/*
 * Keeps the entries in a list for their order, with one hash index for text keys and one for
 * integer keys, both holding iterators into that list. List iterators stay valid while other
 * entries come and go, so the indexes need no repair. Storing null removes the key. A dropped
 * value is released only when list and indexes agree again, since its destructor might come back
 * here.
 */
#include "core/Dictionary.h"

#include "core/Array.h"
#include "core/Values.h"

namespace eng {

namespace {
template <class Map, class Key>
Object* find(const Map& map, Key key) {
    auto found = map.find(key);
    return found == map.end() ? nullptr : found->second->value.get();
}
}  // namespace

Object* Dictionary::get(std::string_view key) const {
    return find(m_texts, key);
}
Object* Dictionary::get(int32_t key) const {
    return find(m_ids, key);
}

void Dictionary::set(std::string_view key, Object* value) {
    if (!value) return remove(key);
    if (auto found = m_texts.find(key); found != m_texts.end()) {
        found->second->value = value;
        return;
    }
    auto place = m_entries.insert(m_entries.end(), {std::string(key), 0, true, value});
    // The index key is a view of the string inside the entry, not of the caller's text, so the
    // entry has to be stored first.
    m_texts.emplace(place->key, place);
}

void Dictionary::set(int32_t key, Object* value) {
    if (!value) return remove(key);
    if (auto found = m_ids.find(key); found != m_ids.end()) {
        found->second->value = value;
        return;
    }
    m_ids.emplace(key, m_entries.insert(m_entries.end(), {{}, key, false, value}));
}

void Dictionary::remove(std::string_view key) {
    auto found = m_texts.find(key);
    if (found == m_texts.end()) return;
    Place place = found->second;
    Ref<Object> dropped = place->value;
    // The index goes first, because its key views the string that dies with the entry.
    m_texts.erase(found);
    m_entries.erase(place);
}

void Dictionary::remove(int32_t key) {
    auto found = m_ids.find(key);
    if (found == m_ids.end()) return;
    Ref<Object> dropped = found->second->value;
    // The iterator is read out of the index here, so the index entry must go second.
    m_entries.erase(found->second);
    m_ids.erase(found);
}

void Dictionary::clear() {
    // Takes over the entries last and releases the values on return, when the dictionary is
    // already empty.
    std::list<Entry> dropped;
    m_texts.clear();
    m_ids.clear();
    dropped.swap(m_entries);
}

Array* Dictionary::keys() const {
    auto keys = Array::create(m_entries.size());
    for (auto& entry : m_entries) {
        if (entry.isText)
            keys->add(String::create(entry.key));
        else
            keys->add(Integer::create(entry.id));
    }
    return keys;
}

Dictionary* Dictionary::copy() const {
    // Setting in list order gives the copy the same order. The values themselves are shared.
    auto copy = create();
    for (auto& entry : m_entries) {
        if (entry.isText)
            copy->set(entry.key, entry.value);
        else
            copy->set(entry.id, entry.value);
    }
    return copy;
}

}  // namespace eng
