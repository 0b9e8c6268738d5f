/*
 * Offers the handbook's categories in a popup and reports the chosen one through a small
 * interface, so that the popup needs to know nothing of the page behind it.
 */
#pragma once

#include "model/warrior/WarriorTypes.h"
#include "scenes/game/warrior/ChoicePopup.h"

class WarriorListFilterDelegate {
public:
    virtual ~WarriorListFilterDelegate() = default;
    virtual void setWarriorListFilter(warrior::WarriorHandBookFilter filter) = 0;
};

/// Lets the player choose a category of the handbook.
class PictureFilter : public ChoicePopup {
public:
    static PictureFilter* create(WarriorListFilterDelegate* delegate) {
        return eng::create<PictureFilter>(&PictureFilter::initWithDelegate, delegate);
    }
    bool initWithDelegate(WarriorListFilterDelegate* delegate) {
        m_delegate = delegate;
        return initWithChoices("SN_ui/ccb/sn_hero/SN_hero_tujian_fenlei",
                               "SN_ui/ccb/sn_hero/SN_hero_tujian_fenlei_cell", 6);
    }

private:
    void choose(int choice) override {
        // The choice number is taken as the category's value unchanged, so the order of the
        // choices has to follow the enum.
        if (m_delegate) m_delegate->setWarriorListFilter(warrior::WarriorHandBookFilter(choice));
    }

    // Weak, because the delegate may own this popup, as `PictureCollect` does, and two strong
    // references would keep both alive.
    WeakRef<WarriorListFilterDelegate> m_delegate;
};
