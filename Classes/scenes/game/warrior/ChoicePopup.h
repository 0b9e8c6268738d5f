#pragma once

#include "scenes/game/common/Screen.h"

/// One of a few choices: its caption, out of those of all choices, and a tick.
class ChoiceCell : public TableCell, public LayoutOwner {
public:
    static ChoiceCell* create(const char* layout) {
        return eng::create<ChoiceCell>(&ChoiceCell::initWithLayout, layout);
    }
    bool initWithLayout(const char* layout) { return init() && addLayout(this, layout); }
    /// Choices count from 1.
    void show(int choice, bool isChosen);
    std::function<void()> m_whenTapped;

private:
    void onClick() { m_whenTapped(); }

    Member<Node> m_pCheckBox{this, "m_pCheckBox"};
    Members<Node, 6> m_captions{this,
                                {"m_pGreenButton", "m_pBlueButton", "m_pPurpleButton", "m_pOrangeButton",
                                 "m_pRedButton?", "m_pExchangeButton?"}};
    Callbacks m_callbacks{this, {{"onClick", &ChoiceCell::onClick}}};
};

/// Lets the player tick one of a few choices. It may be kept: the tick stays where he has left it, also when
/// he closes the popup without confirming.
class ChoicePopup : public DPopup, public LayoutOwner {
protected:
    bool initWithChoices(const char* layout, const char* rowLayout, unsigned count);
    /// 0 when nothing was ever ticked.
    virtual void choose(int choice) = 0;

private:
    void onConfirmClick();

    int m_choice = 0;
    Ref<DList> m_list;

    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<Node> m_pContainer{this, "m_pContainer"};
};
