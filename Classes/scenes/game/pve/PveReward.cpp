/*
 * Shows the three prestige rewards of one chapter and passes claims and closing on to a delegate.
 * UpdateInfo subscribes to the chapter; from then on its updates and the player's VIP level-ups
 * both end in updateInfo, which redraws every slot, so a claim needs no answer here.
 */
#include "scenes/game/pve/PveReward.h"

#include "model/user/UserModel.h"

bool PveReward::init() {
    if (!Layer::init() ||
        !addLayout(this, "SN_ui/ccb/sn_shengwangjiangli/SN_shengwangjiangli", {rewardItemBoxLoader()}))
        return false;
    // Tags count from 1, and onTouchGet subtracts that again: tags 1 to 3 stand for rewards 0 to
    // 2.
    for (int tag = 1; Node * button : m_btnGets) whenTapped(button, this, &PveReward::onTouchGet, tag++);
    gameCenter()->addObserver(this, &PveReward::updateInfo, "user viplevelup");
    return true;
}

void PveReward::UpdateInfo(pve::ChapterInfo* chapter, PveRewardDelegate* delegate) {
    if (chapter && chapter == m_chapter) return;
    // Without this the former chapter would go on redrawing the popup.
    if (m_chapter) m_chapter->removeAllObservers(this);
    m_chapter = chapter;
    m_delegate = delegate;
    if (chapter) chapter->addObserver(this, &PveReward::updateInfo, "pve chapter updated");
    updateInfo();
}

const pve::PrestigeReward* PveReward::awardAt(size_t index) const {
    return m_chapter ? m_chapter->getAwardByIndex(index) : nullptr;
}

void PveReward::updateInfo() {
    for (size_t i = 0; i < kRewards; ++i) showAward(i);
    setLabel(m_ChapterName, m_chapter ? m_chapter->name : "");
    setLabel(m_pLblPlan, m_chapter ? eng::format("%d/%d", m_chapter->pres, m_chapter->getMaxPrestige()) : "");
}

void PveReward::showAward(size_t index) {
    const pve::PrestigeReward* award = awardAt(index);
    showIf({m_btnGets[index], m_itemIcons[index], m_pTxtGets[index], m_pTxtGots[index]}, award != nullptr);
    // awardAt also gives null when there is no chapter, so past this line m_chapter can be used.
    if (!award) return;
    const bool isTaken = m_chapter->isPresAwardIsGotten(award->vipLevel);
    // Also above the player's VIP level: the tap then tells what is missing.
    enableIf(m_btnGets[index], !isTaken && m_chapter->isPrestigeFull());
    showOnly({m_pTxtGets[index], m_pTxtGots[index]}, isTaken);
    m_itemIcons[index]->setInfo(m_chapter, award->vipLevel);
}

void PveReward::onTouchGet(Object* sender) {
    const pve::PrestigeReward* award = awardAt(size_t(tagOf(sender) - 1));
    if (!award) return;
    if (award->vipLevel > player()->getVipLevel()) return postToGame("not enough vip level");
    if (m_delegate) m_delegate->onTouchPveRewardOk(m_chapter->cid, award->vipLevel);
}

void PveReward::onTouchBack() {
    // An id of 0 stands for no chapter.
    if (m_delegate) m_delegate->onTouchPveRewardCancel(m_chapter ? m_chapter->cid : 0);
}
