/*
 * A table cell that holds one product at a time, together with the delegate that is told of a tap.
 */
#pragma once

#include "model/platform/RechargeInfo.h"
#include "scenes/game/account/AccountDelegate.h"
#include "scenes/game/common/Screen.h"

/// Something that is sold for money: points, or a month card.
class RechargeViewCell : public TableCell, public LayoutOwner {
public:
    // Public because RechargeView measures this layout for the cell size, while init loads it for
    // the content.
    static constexpr const char* kLayout = "SN_ui/ccb/sn_chongzhi/sn_chongzhi_cell";

    bool init() override;
    AccountDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(AccountDelegate* delegate) { m_delegate = delegate; }
    // Reads the product at once, so it must not be null; RechargeItem, by contrast, takes null to
    // hide itself.
    void setRechargeInfo(platform::RechargeInfo* product);

private:
    void callBackCharge();

    WeakRef<AccountDelegate> m_delegate;
    // Held from one setRechargeInfo to the next, since the tap comes later.
    Ref<platform::RechargeInfo> m_product;

    Member<BitmapLabel> m_pBMFPoint{this, "m_pBMFPoint"};
    Member<BitmapLabel> m_pBMFAddition{this, "m_pBMFAddition"};
    Member<BitmapLabel> m_pBMFPrice{this, "m_pBMFPrice"};
    Member<DButton> m_pDBtnCharge{this, "m_pDBtnCharge"};
    Member<Node> m_pMonthCard{this, "m_pMonthCard"};
    Member<Node> m_pNoMonthCard{this, "m_pNoMonthCard"};
    Member<BitmapLabel> m_pMonthCardPrice{this, "m_pMonthCardPrice"};
    Member<Node> m_pIconContainer{this, "m_pIconContainer"};
    Member<BitmapLabel> m_pMCFirst{this, "m_pMCFirst"};
    Member<BitmapLabel> m_pMCDay{this, "m_pMCDay"};
    Member<BitmapLabel> m_pMCTimes{this, "m_pMCTimes"};
};
