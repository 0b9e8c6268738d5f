#pragma once

#include "scenes/game/warrior/ChoicePopup.h"
#include "scenes/game/warrior/FiltableWarriorList.h"

/// Lets the player choose how his warriors are sorted.
class WarriorSortView : public ChoicePopup {
public:
    static WarriorSortView* create(WarriorSortDelegate* delegate) {
        return eng::create<WarriorSortView>(&WarriorSortView::initWithDelegate, delegate);
    }
    bool initWithDelegate(WarriorSortDelegate* delegate) {
        m_delegate = delegate;
        if (!initWithChoices("SN_ui/ccb/sn_hero/SN_hero_paixu", "SN_ui/ccb/sn_hero/SN_hero_paixu_btn", 4))
            return false;
        // Its layout belongs in the middle of the screen, and dims that by itself.
        standWithParent();
        setOpacity(0);
        return true;
    }

private:
    void choose(int choice) override {
        if (m_delegate) m_delegate->setSortList(warrior::WarriorSortType(choice));
    }

    WeakRef<WarriorSortDelegate> m_delegate;
};
