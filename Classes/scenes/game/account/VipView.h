/*
 * Declares a page whose state is the two level numbers and the list's original measures; what is
 * on screen is derived from these and from the models.
 */
#pragma once

#include "scenes/game/account/AccountDelegate.h"
#include "scenes/game/common/Screen.h"
#include "ui/ScrollView.h"

namespace mall {
// Used here by pointer and reference alone, so the full headers are needed just in the
// implementation.
class ProductBase;
class ProductInfo;
}  // namespace mall
namespace user_zelk {
class VipInfo;
}

/// What each VIP level brings, and the gift bag that may be bought at it once.
class VipView : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;

    AccountDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(AccountDelegate* delegate) { m_delegate = delegate; }

private:
    void fetchPrices();
    void followPlayer();
    // Run it before selectLevel when the player's level has changed. It rebuilds the buttons but
    // leaves the choice as it is.
    void updateLevels();
    void showLevels(uint32_t last);
    void shortenList(uint32_t lastLevel);
    // Takes a level from 1 up, not a button index.
    void selectLevel(uint32_t level);
    void updateInfo();
    // Separate from updateInfo, so that gained points can be shown without touching the bag.
    void showProgress();
    void showBag(const user_zelk::VipInfo& level);
    // May be null, so test it before use, as the callers do.
    const user_zelk::VipInfo* selected() const;
    mall::ProductBase* bagOf(const user_zelk::VipInfo& level) const;
    /// The bag of the chosen level; null while the server does not sell it.
    const mall::ProductInfo* product() const;
    // 0 without a product, so ask product() first where 0 would mislead.
    uint32_t price() const;

    void buyCallBack();
    void onConfirm();
    void onBought(const Json::Value& request, const Json::Value& answer);
    // The layout must give each button its level as its tag, beginning with 1.
    void levelCallBack(Object* sender) { selectLevel(uint32_t(tagOf(sender))); }
    void viewCallBack();
    void backCallBack();
    void closeCallBack();

    WeakRef<AccountDelegate> m_delegate;
    /// The player's own when the levels were shown, and the chosen one.
    uint32_t m_playersLevel = 0, m_level = 1;
    /// As the layout has them, for all levels.
    Size m_listSize;
    // Where the buttons stand with the list at full length; shortenList moves them down from here.
    float m_buttonsY = 0;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Label> m_pTitle{this, "m_pTitle"};
    Member<Label> m_pContent{this, "m_pContent"};
    Member<DButton> m_pBuy{this, "m_pBuy"};
    Member<DButton> m_pRechargeButton{this, "m_pRechargeButton"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<Node> m_pCanBuy{this, "m_pCanBuy"};
    Member<Node> m_pHave{this, "m_pHave"};
    Member<BitmapLabel> m_pPrice{this, "m_pPrice"};
    Member<BitmapLabel> m_pPriceNow{this, "m_pPriceNow"};
    Member<BitmapLabel> m_pVipNow{this, "m_pVipNow"};
    Member<BitmapLabel> m_pVipSelected{this, "m_pVipSelected"};
    Member<Node> m_pExpInfoNode{this, "m_pExpInfoNode"};
    Member<Label> m_pExpInfo{this, "m_pExpInfo"};
    Member<Label> m_pExpCoin{this, "m_pExpCoin"};
    Member<Label> m_pExpLevel{this, "m_pExpLevel"};
    Member<Label> m_pExp{this, "m_pExp"};
    Member<DProgressBar> m_pProgress{this, "m_pProgress"};
    Member<eng::ScrollView> m_pScrollView{this, "m_pScrollView"};
    Member<Node> m_pFixNode{this, "m_pFixNode"};
    Member<Node> m_pScrollNode{this, "m_pScrollNode"};
    Member<Node> m_pButtonsNode{this, "m_pButtonsNode"};
    // Numbered from 1, so index 0 is level 1 and index 8 is level 9.
    Members<ImageMenuItem, 9> m_pVips{this, "m_pVip", 1};
    // A level above 15 would need a further slot here and in the layout.
    Members<ImageMenuItem, 15> m_pVipAlls{this, "m_pVipAll", 1};
    // The level buttons and the bag's details are reached through these names, which must match
    // the layout's.
    Callbacks m_callbacks{this,
                          {{"closeCallBack", &VipView::closeCallBack},
                           {"backCallBack", &VipView::backCallBack},
                           {"viewCallBack", &VipView::viewCallBack},
                           {"levelCallBack", &VipView::levelCallBack}}};
};
