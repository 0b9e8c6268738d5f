#pragma once

#include <vector>

#include "scene/Layer.h"

namespace eng {

/// Something for a finger to work with, which tells its targets what happens to it. What a touch does is up
/// to the kinds of controls.
class Control : public Layer {
public:
    enum Event : unsigned {
        kTouchDown = 1,
        kDragInside = 2,
        kDragOutside = 4,
        kDragEnter = 8,
        kDragExit = 16,
        kTouchUpInside = 32,
        kTouchUpOutside = 64,
        kTouchCancel = 128,
        kValueChanged = 256,
        kLongPress = 512,
        kLongPressEnd = 1024
    };
    enum State : unsigned { kNormal = 1, kHighlighted = 2, kDisabled = 4, kSelected = 8 };
    /// Gets the control and the event.
    using Target = Callback<void(Object*, unsigned)>;

    /// One target may wait for several events.
    void addTarget(const Target& target, unsigned events);
    template <class T, class Base>
    void addTarget(T* target, void (Base::*function)(Object*, unsigned), unsigned events) {
        addTarget(Target(target, function), events);
    }
    void removeTarget(const Target& target, unsigned events);
    virtual void sendActionsForControlEvents(unsigned events);

    bool isEnabled() const { return m_enabled; }
    virtual void setEnabled(bool enabled);
    bool isSelected() const { return m_selected; }
    virtual void setSelected(bool selected);
    bool isHighlighted() const { return m_highlighted; }
    virtual void setHighlighted(bool highlighted);
    State getState() const;

    bool isTouchInside(Touch* touch) const;
    /// In the control's own space.
    Point getTouchLocation(Touch* touch) const;
    bool hasVisibleParents() const { return !getParent() || getParent()->isSeen(); }

    bool onTouchBegan(Touch*, eng::Event*) override { return false; }

protected:
    bool hasTarget(unsigned events) const;
    /// The state changed.
    virtual void updateLook() {}

private:
    struct Entry {
        Target target;
        unsigned events;
    };
    std::vector<Entry> m_targets;
    bool m_enabled = true;
    bool m_selected = false;
    bool m_highlighted = false;
};

}  // namespace eng
