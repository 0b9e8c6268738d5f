#pragma once

#include "core/Array.h"
#include "scenes/game/account/AccountDelegate.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/AwardItemSmall.h"
#include "scenes/game/common/gui/ItemBox.h"

/// What the player can buy for money, below his way to the next VIP level.
class RechargeView : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;

    AccountDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(AccountDelegate* delegate) { m_delegate = delegate; }

private:
    void updateVipInfo();
    void showNextLevel();
    void showNextGifts(uint32_t level);
    void showFirstRecharge();
    void updateRechargeView() { m_list->reloadData(); }
    /// Comes with the amount.
    void updateAfterRecharge(Object*);
    void viewVipCallBack();
    void closeCallBack();

    WeakRef<AccountDelegate> m_delegate;
    Ref<eng::Array> m_products;
    Ref<DList> m_list;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<BitmapLabel> m_pBMFVip{this, "m_pBMFVip"};
    Member<DButton> m_pDBtnVip{this, "m_pDBtnVip"};
    Member<DButton> m_pDBtnClose{this, "m_pDBtnClose"};
    Member<DProgressBar> m_pPBVip{this, "m_pPBVip"};
    Member<Label> m_pVipTips{this, "m_pVipTips"};
    Member<BitmapLabel> m_pBMFNextVip{this, "m_pBMFNextVip"};
    Member<Node> m_pNodeNextVip{this, "m_pNodeNextVip"};
    Member<Node> m_pNodeMaxVip{this, "m_pNodeMaxVip"};
    Member<Label> m_pExp{this, "m_pExp"};
    Member<Node> m_pExpInfoNode{this, "m_pExpInfoNode"};
    Member<Label> m_pExpCoin{this, "m_pExpCoin"};
    Member<Label> m_pExpLevel{this, "m_pExpLevel"};
    Member<Node> m_pTitleNode{this, "m_pTitleNode"};
    Member<Node> m_pNodeFirst{this, "m_pNodeFirst"};
    Members<AwardItemSmall, 5> m_pBoxes{this, "m_pBox", 0};
    Members<ItemBox, 4> m_pItemBoxes{this, "m_pItemBox", 1};
};

/// The same for a player who has never paid. It is kept apart, so that each has its own place in the list.
class RechargeFirstView : public RechargeView {};
