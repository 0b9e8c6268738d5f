/*
 * Declares a row of the shop's list, which is reused for different offers: setDelegate and setData
 * are called each time it is to show one. m_offer is what all its labels and both its buttons
 * refer to, so setData has to come before them.
 */
#pragma once

#include "model/pvp/ArenaInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/pvp/PvpDelegate.h"

// A declaration is enough here, as the header only takes a RewardLook by reference.
struct RewardLook;

/// An offer of the arena's shop.
class PvpExchangeViewCell : public TableCell, public LayoutOwner {
public:
    // Public because PvpExchangeView measures this layout to get the size of its rows.
    static constexpr const char* kLayout = "SN_ui/ccb/sn_lunjian/SN_lunjian_duihuan_cell";

    bool init() override;
    void setDelegate(PvpDelegate* delegate) { m_delegate = delegate; }
    void setData(pvp::ChMallItem* offer);

private:
    void updateView();
    void showIcon(const RewardLook& look);
    /// How much the player has of what it takes many of.
    void showAmounts(uint32_t held, uint32_t needed);

    void viewCallBack();
    void onBuy();
    void onConfirm(MessageType answer, DMessageBox* box);

    WeakRef<PvpDelegate> m_delegate;
    Ref<pvp::ChMallItem> m_offer;

    Member<Node> m_pIconContainer{this, "m_pIconContainer"};
    // Used in place of m_pIconContainer for souls, warriors and dresses.
    Member<Node> m_pWarriorContainer{this, "m_pWarriorContainer"};
    Member<Label> m_pName{this, "m_pName"};
    Member<Label> m_pDesc{this, "m_pDesc"};
    Member<BitmapLabel> m_pNum{this, "m_pNum"};
    Member<BitmapLabel> m_pBMFNeedPoints{this, "m_pBMFNeedPoints"};
    /// By what the offer costs: arena points or jade.
    Members<Node, 2> m_prices{this, {"m_pTxtRank", "m_pTxtPoint"}};
    // Ordered by grade, since updateView picks by index.
    Members<Node, 4> m_grades{this, {"m_pGradeGreen", "m_pGradeBlue", "m_pGradePurple", "m_pGradeOrange"}};
    Member<Node> m_pIconSoul{this, "m_pIconSoul"};
    Member<Node> m_pIconPiece{this, "m_pIconPiece"};
    Member<Node> m_pAmountNode{this, "m_pAmountNode"};
    Member<BitmapLabel> m_pHave{this, "m_pHave"};
    Member<BitmapLabel> m_pNeed{this, "m_pNeed"};
    Member<DButton> m_pButton{this, "m_pButton"};
    Member<MenuItem> m_pViewButton{this, "m_pViewButton"};
    // Lets the layout reach the method by this name.
    Callbacks m_callbacks{this, {{"viewCallBack", &PvpExchangeViewCell::viewCallBack}}};
};
