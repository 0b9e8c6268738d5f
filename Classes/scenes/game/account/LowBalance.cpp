/*
 * Tells the player what is lacking, shows the VIP progress, and offers ways to the recharge and
 * VIP screens. The variant for a first recharge runs the same set-up and then puts the gifts in
 * place of the progress.
 */
#include "scenes/game/account/LowBalance.h"

#include "managers/DataManager.h"
#include "model/user/UserModel.h"
#include "model/user/VipProgress.h"
#include "scenes/game/Game.h"
#include "scenes/game/account/FirstRechargeGift.h"

bool LowBalance::init() {
    if (!DPopup::init(kAnimated) || !loadUI()) return false;
    showOnly({m_pTPoint, m_pTVip}, 0);
    showIf(m_pFirstRechargeNode, false);
    showVipProgress();
    return true;
}

bool LowBalanceFirst::init() {
    // This has to come first: it loads the layout and hides the gift node, which the next step
    // shows again.
    if (!LowBalance::init()) return false;
    showFirstRechargeGifts();
    return true;
}

bool LowBalance::loadUI() {
    if (!addLayout(this, "SN_ui/ccb/sn_shop/SN_beibao_daojubuzu")) return false;
    whenTapped(m_pRecharge, this, &LowBalance::rechargeCallBack);
    whenTapped(m_pVipMenuItem, this, &LowBalance::vipCallBack);
    closes(m_pClose, this);
    return true;
}

void LowBalance::showVipProgress() {
    auto vip = user_zelk::VipProgress::ofPlayer();
    showIf(m_pVipNode, vip.has_value());
    // Without progress to show, the whole node is hidden and its labels stay untouched.
    if (!vip) return;
    setLabel(m_pVipNow, vip->level);
    setLabel(m_pVipNext, vip->level + 1);
    setLabel(m_pPoint, vip->missing);
    // At level 3 with 30 gained of a span of 100, the labels read 3, 4 and "30/100".
    setLabel(m_pPercent, "%d/%d", vip->gained, vip->span);
    m_pProgressBar->setPercent(vip->fraction(), 0.5f);
}

void LowBalance::showFirstRechargeGifts() {
    showOnly({m_pFirstRechargeNode, m_pVipNode}, 0);
    const eng::Array* gifts = models()->getUserModel()->getFirstPunchInfos();
    for (size_t i = 0; i < m_pItemBoxes.size(); ++i)
        showFirstRechargeGift(m_pItemBoxes[i], gifts->at<user_zelk::FirstPunchInfo>(i));
}

void LowBalance::rechargeCallBack() {
    game()->showRecharge(true);
    closePopup();
}

void LowBalance::vipCallBack() {
    game()->NavigateTo(navigation::kNavVip);
    closePopup();
}
