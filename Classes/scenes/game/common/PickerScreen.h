#pragma once

#include "scenes/game/common/Screen.h"

/// The frame of a screen on which the player picks from a list: the list's place, "confirm" and "back". It
/// lies over the screen that asks, without the bottom bar, and goes with either button.
class PickerScreen : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;

protected:
    /// Hands over what is picked.
    virtual void confirm() = 0;
    /// Tells that nothing was picked.
    virtual void cancel() = 0;
    /// False when the screen beneath has no bottom bar either.
    virtual bool bringsBarBack() const { return true; }

    Member<Node> m_pContainer{this, "m_pContainer"};

private:
    void onConfirmClick();
    void onBackClick();

    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton"};
    Member<DButton> m_pBackButton{this, "m_pBackButton"};
};
