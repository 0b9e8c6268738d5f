/*
 * Keeps one entry per target with a mask of the events it waits for, and three flags from which
 * getState works out a single state. Events go out through sendActionsForControlEvents, and each
 * setter calls updateLook after storing its flag, so overrides see the new state.
 */
#include "ui/Control.h"

#include <algorithm>

#include "ui/Hit.h"

namespace eng {

void Control::addTarget(const Target& target, unsigned events) {
    auto known = std::find_if(m_targets.begin(), m_targets.end(),
                              [&](Entry& entry) { return entry.target == target; });
    if (known != m_targets.end())
        known->events |= events;
    else if (target)
        m_targets.push_back({target, events});
}

void Control::removeTarget(const Target& target, unsigned events) {
    for (Entry& entry : m_targets)
        if (entry.target == target) entry.events &= ~events;
    // A target added for 1 and 32 has the mask 33. Without 1 it stays for 32, and it goes once no
    // bit is left.
    std::erase_if(m_targets, [](Entry& entry) { return !entry.events; });
}

bool Control::hasTarget(unsigned events) const {
    return std::any_of(m_targets.begin(), m_targets.end(),
                       [&](const Entry& entry) { return (entry.events & events) && entry.target; });
}

void Control::sendActionsForControlEvents(unsigned events) {
    // A target may drop the last other reference to this control.
    Ref<Control> hold(this);
    for (unsigned event = 1; event; event <<= 1) {
        if (!(events & event) || !hasTarget(event)) continue;
        // Targets may add and remove others.
        auto targets = m_targets;
        // A target added during these calls waits for the next event.
        for (Entry& entry : targets)
            if (entry.events & event) entry.target(this, event);
    }
}

void Control::setEnabled(bool enabled) {
    m_enabled = enabled;
    updateLook();
}

void Control::setSelected(bool selected) {
    m_selected = selected;
    updateLook();
}

void Control::setHighlighted(bool highlighted) {
    m_highlighted = highlighted;
    updateLook();
}

Control::State Control::getState() const {
    // Disabled goes before highlighted, and highlighted before selected.
    if (!m_enabled) return kDisabled;
    if (m_highlighted) return kHighlighted;
    return m_selected ? kSelected : kNormal;
}

Point Control::getTouchLocation(Touch* touch) const {
    return touch ? convertToNodeSpace(touch->getLocation()) : Point();
}

bool Control::isTouchInside(Touch* touch) const {
    Size size = getContentSize();
    return touch && isHit(this, {{}, size}, touch->getLocation());
}

}  // namespace eng
