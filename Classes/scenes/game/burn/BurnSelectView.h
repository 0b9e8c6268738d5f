#pragma once

#include "scenes/game/burn/TabbedPicker.h"
#include "scenes/game/warrior/SoulSelectTable.h"
#include "scenes/game/warrior/WarriorSelectPopup.h"

/// A list of which the player ticks as many warriors as the refinery still takes.
class BurnListSelectTable : public FiltableWarriorList {
public:
    static BurnListSelectTable* create(Size size) {
        return eng::create<BurnListSelectTable>(&BurnListSelectTable::initWithSize, size);
    }

    /// The warriors that are ticked, in that order.
    eng::Array* getSelecteMore() const { return m_ticked; }
    void forgetTicks() { m_ticked->clear(); }
    void setSelectedCell(WarriorCell* cell, WarriorCell* tapped, bool keepOthers) override;

private:
    WarriorCell* rowFor(TableView* table, warrior::WarriorCurInfo* warrior) override;

    Ref<eng::Array> m_ticked = eng::Array::create();
};

/// The player picks warriors or souls to be refined. What he has ticked stays while he turns the tabs, and is
/// forgotten when he leaves. He can also refine all souls of one colour at once.
class BurnSelectView : public TabbedPicker, public DTabViewDelegate {
public:
    static BurnSelectView* create(WarriorFilterDelegate* filter) {
        return eng::create<BurnSelectView>(&BurnSelectView::initWithFilter, filter);
    }
    bool initWithFilter(WarriorFilterDelegate* filter);
    void onExit() override;

    void setDelegate(WarriorSelectDelegate* delegate) { m_delegate = delegate; }
    void SelectTabAtIndex(DTabView* view, unsigned index) override;

private:
    /// When there are warriors, the souls stay.
    void confirm() override;
    void cancel() override;

    WeakRef<WarriorSelectDelegate> m_delegate;
    Ref<BurnListSelectTable> m_warriors;
    Ref<SoulSelectTable> m_souls;

    Member<Node> m_pBurnTips{this, "m_pBurnTips"};
    Member<MenuItem> m_pMenuSoul{this, "m_pMenuSoul"};
    Members<Node, 3> m_pFontEquips{this, "m_pFontEquip", 1};
};
