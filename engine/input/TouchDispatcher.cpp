/*
 * Offers each new touch to a priority-ordered list of delegates and remembers who claimed it;
 * moves, ends and cancels then go to those claimers alone. Entries are shared between the list and
 * the active touches, so marking one as removed silences it in both. Delegates are held weakly
 * here and strongly only during a call.
 */
#include "input/TouchDispatcher.h"

#include <algorithm>

namespace eng {

void TouchDispatcher::add(TouchDelegate* delegate, int priority, bool swallows) {
    if (!delegate) return;
    // Leaves at most one entry per delegate; claims made under the old entry end without a call.
    remove(delegate);
    auto entry = std::make_shared<Entry>();
    entry->delegate = delegate;
    entry->object = as<Object>(delegate);
    entry->priority = priority;
    entry->swallows = swallows;
    insert(std::move(entry));
}

void TouchDispatcher::insert(std::shared_ptr<Entry> entry) {
    // Stops at the first equal priority: a new 5 in 1, 5, 5 goes right after the 1.
    auto place = std::find_if(m_entries.begin(), m_entries.end(),
                              [&](auto& other) { return other->priority >= entry->priority; });
    m_entries.insert(place, std::move(entry));
}

void TouchDispatcher::remove(TouchDelegate* delegate) {
    std::erase_if(m_entries, [&](auto& entry) {
        if (entry->delegate != delegate) return false;
        entry->removed = true;
        return true;
    });
}

void TouchDispatcher::switchOff(TouchDelegate* delegate) {
    // Collected before remove, which marks the entries and would hide their claims.
    std::vector<Ref<Touch>> claimed;
    for (auto& [id, active] : m_touches)
        for (auto& entry : active->claimers)
            if (entry->delegate == delegate && !entry->removed) claimed.push_back(active->touch);
    // Tells a touchBegan that is under way to cancel a touch claimed after this point.
    for (auto& entry : m_entries)
        if (entry->delegate == delegate) entry->switchedOff = true;
    remove(delegate);
    for (Touch* touch : claimed) delegate->onTouchCancelled(touch, nullptr);
}

void TouchDispatcher::setPriority(TouchDelegate* delegate, int priority) {
    auto found =
        std::find_if(m_entries.begin(), m_entries.end(), [&](auto& e) { return e->delegate == delegate; });
    if (found == m_entries.end()) return;
    // The same entry goes back in, so touches it has claimed stay with it.
    auto entry = *found;
    m_entries.erase(found);
    entry->priority = priority;
    insert(std::move(entry));
}

void TouchDispatcher::touchBegan(int id, Point window) {
    if (!m_enabled) return;
    // A finger whose end never came starts anew.
    if (m_touches.count(id)) touchCancelled(id, window);
    auto active = std::make_shared<ActiveTouch>();
    active->touch = Touch::create(id, window);
    // A copy, since delegates may change the list from within onTouchBegan.
    auto entries = m_entries;
    for (auto& entry : entries) {
        Ref<Object> hold(entry->object.get());
        if (entry->removed || !hold || !entry->delegate->onTouchBegan(active->touch, nullptr)) continue;
        active->claimers.push_back(entry);
        // By what its own touch did.
        if (entry->switchedOff) entry->delegate->onTouchCancelled(active->touch, nullptr);
        if (entry->swallows) break;
    }
    if (!active->claimers.empty()) m_touches[id] = std::move(active);
}

void TouchDispatcher::tell(ActiveTouch& active, Call call) {
    for (auto& entry : active.claimers) {
        Ref<Object> hold(entry->object.get());
        if (!entry->removed && hold) (entry->delegate->*call)(active.touch, nullptr);
    }
}

void TouchDispatcher::touchMoved(int id, Point window) {
    auto found = m_touches.find(id);
    if (!m_enabled || found == m_touches.end()) return;
    // Shares ownership, so the touch survives if a delegate ends it during the call.
    auto active = found->second;
    active->touch->setWindowLocation(id, window);
    tell(*active, &TouchDelegate::onTouchMoved);
}

void TouchDispatcher::finish(int id, Point window, Call call) {
    auto found = m_touches.find(id);
    if (found == m_touches.end()) return;
    auto active = std::move(found->second);
    // Taken out before the delegates hear of it, so a new touch with this id can begin from within
    // the call.
    m_touches.erase(found);
    active->touch->setWindowLocation(id, window);
    tell(*active, call);
}

void TouchDispatcher::touchEnded(int id, Point window) {
    // While disabled, claimers still learn that the touch is over, but as a cancel.
    finish(id, window, m_enabled ? &TouchDelegate::onTouchEnded : &TouchDelegate::onTouchCancelled);
}

void TouchDispatcher::touchCancelled(int id, Point window) {
    finish(id, window, &TouchDelegate::onTouchCancelled);
}

}  // namespace eng
