#pragma once

#include <initializer_list>

#include "scene/Layer.h"

namespace eng {

class MenuItem;

/// Holds menu items and lets a finger press them. Other children are allowed and never react.
class Menu : public Layer {
public:
    static Menu* create(std::initializer_list<MenuItem*> items = {});

    bool isEnabled() const { return m_enabled; }
    /// Switched off, nothing in the menu reacts.
    void setEnabled(bool enabled) { m_enabled = enabled; }

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;
    void onExit() override;

protected:
    enum class State { Waiting, Tracking };
    State getState() const { return m_state; }
    void setState(State state) { m_state = state; }
    MenuItem* getSelectedItem() const { return m_selected; }
    /// Shows the given item as the pressed one in place of the one before; null for none.
    void selectItem(MenuItem* item);
    /// The topmost item under the touch that is visible and enabled.
    MenuItem* itemForTouch(Touch* touch);

private:
    void stopTracking();
    Ref<MenuItem> m_selected;
    State m_state = State::Waiting;
    bool m_enabled = true;
};

}  // namespace eng
