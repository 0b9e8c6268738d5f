/*
 * Keeps a list of distinct key delegates, each with a counted reference, and calls them in the
 * order they were added.
 */
#include "input/KeyDispatcher.h"

#include <algorithm>

namespace eng {

bool KeyDispatcher::has(KeyDelegate* delegate) const {
    return std::any_of(m_entries.begin(), m_entries.end(),
                       [&](auto& entry) { return entry.delegate == delegate; });
}

void KeyDispatcher::add(KeyDelegate* delegate) {
    if (delegate && !has(delegate)) m_entries.push_back({delegate, as<Object>(delegate)});
}

void KeyDispatcher::remove(KeyDelegate* delegate) {
    auto found =
        std::find_if(m_entries.begin(), m_entries.end(), [&](auto& e) { return e.delegate == delegate; });
    if (found == m_entries.end()) return;
    // Keeps the object past the erase, so its destructor cannot run while the list changes.
    Ref<Object> hold = std::move(found->object);
    m_entries.erase(found);
    letGo(hold);
}

void KeyDispatcher::tell(void (KeyDelegate::*call)()) {
    // The copy lets delegates add or remove others meanwhile; has skips those removed.
    auto entries = m_entries;
    for (auto& entry : entries)
        if (has(entry.delegate)) (entry.delegate->*call)();
}

}  // namespace eng
