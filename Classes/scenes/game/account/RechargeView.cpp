/*
 * Fills a VIP header and a list of products for sale. init builds the list, and onEnter subscribes
 * to the events that refresh the header and reloads the list. The header has a form for the
 * highest level and one for the way to the next, and the first-recharge gifts are laid over either
 * for a player who has not paid. Taps leave through the delegate, which the list passes on to its
 * cells.
 */
#include "scenes/game/account/RechargeView.h"

#include "managers/DataManager.h"
#include "model/item/ItemModel.h"
#include "model/platform/PlatformModel.h"
#include "model/user/UserModel.h"
#include "model/user/VipProgress.h"
#include "scenes/game/account/RechargeViewCell.h"

bool RechargeView::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_chongzhi/sn_chongzhi")) return false;
    whenTapped(m_pDBtnVip, this, &RechargeView::viewVipCallBack);
    whenTapped(m_pDBtnClose, this, &RechargeView::closeCallBack);
    // The view keeps an array of its own, filled once: a product that joins the model's list later
    // does not appear on a reload.
    m_products = eng::Array::create();
    for (Object* product : *platformModel()->getRechargeList()) m_products->add(product);
    m_list =
        addList<RechargeViewCell>(shortened(m_pContainer), layoutSize(RechargeViewCell::kLayout), m_products,
                                  [this](RechargeViewCell* cell, platform::RechargeInfo* product) {
                                      // Read when a cell is filled, not when the list is built, so
                                      // a delegate that is set after init still reaches the cells.
                                      cell->setDelegate(m_delegate);
                                      cell->setRechargeInfo(product);
                                  });
    return true;
}

void RechargeView::onEnter() {
    DLayer::onEnter();
    gameCenter()->listenOnScene(this, &RechargeView::updateAfterRecharge, "user charge suc");
    player()->observeOnScene(this, &RechargeView::updateVipInfo, "update useinfo");
    updateRechargeView();
}

void RechargeView::updateAfterRecharge(Object*) {
    updateVipInfo();
    updateRechargeView();
}

void RechargeView::updateVipInfo() {
    const auto level = player()->getVipLevel();
    const bool isHighest = level >= models()->getUserModel()->getMaxVipLevel();
    setLabel(m_pBMFVip, level);
    setLabel(m_pBMFNextVip, level + 1);
    showEither({m_pNodeMaxVip, m_pVipTips}, {m_pTitleNode, m_pNodeNextVip, m_pExpInfoNode}, isHighest);
    setLabel(m_pVipTips, tr("VipMaxTip"));
    if (!isHighest) showNextLevel();
    showIf(m_pNodeFirst, !player()->isPayed());
    // Has to come last, as it hides title and level nodes that the steps above may have shown.
    if (!player()->isPayed()) showFirstRecharge();
}

void RechargeView::showNextLevel() {
    const auto vip = user_zelk::VipProgress::ofPlayer();
    // Without progress data this takes back what updateVipInfo has just shown.
    showIf({m_pExpInfoNode, m_pNodeNextVip}, vip.has_value());
    if (!vip) return;
    setLabel(m_pExpCoin, vip->missing);
    setLabel(m_pExpLevel, vip->level + 1);
    setLabel(m_pExp, "%d/%d", vip->gained, vip->span);
    // Back to zero first, so that a refresh starts from an empty bar and not from the former
    // value.
    m_pPBVip->setPercent(0, 0);
    m_pPBVip->setPercent(vip->fraction(), 0.5f);
    showNextGifts(vip->level + 1);
}

// The level's VIP item is a package, and its contents are the gifts: a player at level 3 sees
// those of level 4.
void RechargeView::showNextGifts(uint32_t level) {
    const uint32_t package = models()->getUserModel()->getVipInfoByVipLevel(level)->getVipItemId();
    const eng::Array* gifts = models()->getItemModel()->getVipPkgInfo(package);
    for (size_t i = 0; i < m_pBoxes.size(); ++i) m_pBoxes[i]->updateView(gifts->at<drop::Drop>(i));
}

void RechargeView::showFirstRecharge() {
    showIf({m_pTitleNode, m_pNodeNextVip, m_pNodeMaxVip}, false);
    const eng::Array* gifts = models()->getUserModel()->getFirstPunchInfos();
    for (size_t i = 0; i < m_pItemBoxes.size(); ++i) {
        auto gift = gifts->at<user_zelk::FirstPunchInfo>(i);
        // A missing gift, or one that is neither item nor equipment, leaves its box untouched.
        if (!gift || (gift->getType() != drop::kDropTypeItem && gift->getType() != drop::kDropTypeEquip))
            continue;
        m_pItemBoxes[i]->updateDropItem(drop::Drop::create(gift->getType(), gift->getID(), gift->getNum()));
    }
}

void RechargeView::viewVipCallBack() {
    if (m_delegate) m_delegate->showInfo(kAccountVip);
}

void RechargeView::closeCallBack() {
    if (m_delegate) m_delegate->closeInfo();
}
