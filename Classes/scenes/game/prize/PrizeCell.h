/*
 * Defines a row for a prize and the delegate through which it asks for details. The delegate joins
 * three interfaces whose methods share the same names; the using declarations bring all overloads
 * into one scope, as a call through PrizeDelegate would otherwise be ambiguous.
 */
#pragma once

#include "model/prize/PrizeItem.h"
#include "scenes/game/common/InventoryDelegate.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/equip/EquipDelegate.h"
#include "scenes/game/warrior/WarriorDelegate.h"

/// Shows the details of a prize's reward.
class PrizeDelegate : public InventoryDelegate, public EquipDelegate, public WarriorDelegate {
public:
    using EquipDelegate::closeInfoView, EquipDelegate::showInfoView;
    using InventoryDelegate::closeInfoView, InventoryDelegate::showInfoView;
    using WarriorDelegate::closeInfoView, WarriorDelegate::showInfoView;
};

/// A prize: its reward, what earns it, and the button that draws it.
class PrizeCell : public TableCell, public LayoutOwner {
public:
    bool init() override { return TableCell::init() && addLayout(this, "ui/ccb/activity/getAwardCell"); }

    PrizeDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(PrizeDelegate* delegate) { m_delegate = delegate; }
    // Gives the cell its content and redraws it; it has to be called before a button of the row
    // can be used.
    void setPrizeItem(prize::PrizeItem* prize);

private:
    void updateView();
    void viewCallBack();
    void drawCallBack();

    // Weak, so that a row does not keep its screen alive; viewCallBack checks it before use.
    WeakRef<PrizeDelegate> m_delegate;
    Ref<prize::PrizeItem> m_prize;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Sprite> m_pBgGrade{this, "m_pBgGrade"};
    Member<Sprite> m_pSoulMark{this, "m_pSoulMark"};
    Member<Sprite> m_pDressMark{this, "m_pDressMark"};
    Member<Label> m_pName{this, "m_pName"};
    Member<Label> m_pDesc{this, "m_pDesc"};
    Member<Node> m_pAmountContainer{this, "m_pAmountContainer"};
    Member<BitmapLabel> m_pAmount{this, "m_pAmount"};
    Member<Sprite> m_pInProcess{this, "m_pInProcess"};
    Member<Node> m_pDrawContainer{this, "m_pDrawContainer"};
    // The keys are the names under which the layout refers to these methods, so they must change
    // together with it.
    Callbacks m_callbacks{
        this, {{"viewCallBack", &PrizeCell::viewCallBack}, {"drawCallBack", &PrizeCell::drawCallBack}}};
};
