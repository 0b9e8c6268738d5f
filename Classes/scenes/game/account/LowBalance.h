#pragma once

#include "scenes/game/account/AccountDelegate.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/ItemBox.h"

/// Tells the player that the points or the VIP level do not suffice, and how far the next level is.
class LowBalance : public DPopup, public LayoutOwner {
public:
    using DPopup::init;
    bool init() override;

    /// It speaks of points unless this is called.
    void setVipNotEnough() { showOnly({m_pTVip, m_pTPoint}, 0); }
    /// The wording is the layout's, whatever the text.
    void setTips(std::string_view) {}

    AccountDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(AccountDelegate* delegate) { m_delegate = delegate; }

protected:
    void showFirstRechargeGifts();

private:
    bool loadUI();
    void showVipProgress();

    void rechargeCallBack();
    void vipCallBack();

    WeakRef<AccountDelegate> m_delegate;

    Member<Node> m_pTPoint{this, "m_pTPoint"};
    Member<Node> m_pTVip{this, "m_pTVip"};
    Member<Node> m_pVipNode{this, "m_pVipNode"};
    Member<BitmapLabel> m_pVipNow{this, "m_pVipNow"};
    Member<BitmapLabel> m_pVipNext{this, "m_pVipNext"};
    Member<BitmapLabel> m_pPoint{this, "m_pPoint"};
    Member<BitmapLabel> m_pPercent{this, "m_pPercent"};
    Member<DProgressBar> m_pProgressBar{this, "m_pProgressBar"};
    Member<Node> m_pFirstRechargeNode{this, "m_pFirstRechargeNode"};
    Members<ItemBox, 4> m_pItemBoxes{this, "m_pItemBox", 1};
    Member<ImageMenuItem> m_pVipMenuItem{this, "m_pVipMenuItem"};
    Member<DButton> m_pRecharge{this, "m_pRecharge"};
    Member<DButton> m_pClose{this, "m_pClose"};
};

/// The same for a player who has never paid, with the gifts for the first recharge.
class LowBalanceFirst : public LowBalance {
public:
    using LowBalance::init;
    bool init() override;
};
