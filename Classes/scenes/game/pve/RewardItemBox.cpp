/*
 * Fills a box with one chapter reward. `setInfo` draws what stays the same, the icon, grade and
 * name, and `updateStatus` draws the count and the marks, again at each rise of the player's VIP
 * level. A missing reward, or one of a kind that can't be drawn, hides the box.
 */
#include "scenes/game/pve/RewardItemBox.h"

#include "model/ConfigModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/common/gui/RewardLook.h"

using namespace drop;

namespace {

/// Null for a kind that no chapter rewards.
Sprite* iconOf(const pve::PrestigeReward& award) {
    // Coins and points are not looked up by the award's id; each borrows the icon of a configured
    // item.
    switch (award.type) {
        case kDropTypeItem:
            return resources()->getItemIcon40P(award.id);
        case kDropTypeEquip:
            return resources()->getEquipIcon40P(award.id);
        case kDropTypeWarrior:
            return resources()->getWarriorIcon40P(award.id);
        case kDropTypeCoin:
            return resources()->getItemIcon40P(configInt("ITEM_COIN"));
        case kDropTypePoint:
            return resources()->getItemIcon40P(configInt("ITEM_POINT"));
        default:
            return nullptr;
    }
}

}  // namespace

void RewardItemBox::setInfo(pve::ChapterInfo* chapter, uint8_t vipLevel) {
    m_chapter = chapter;
    m_vipLevel = vipLevel;
    if (chapter && m_pTouchEvent) m_pTouchEvent->setTag(int(chapter->cid));
    setVisible(award() && showAward(*award()));
    // A hidden box stops here and does not register for VIP changes.
    if (!isVisible()) return;
    updateStatus();
    gameCenter()->addObserver(this, &RewardItemBox::onVipLevelUp, "user viplevelup");
}

bool RewardItemBox::showAward(const pve::PrestigeReward& award) {
    const auto type = DropType(award.type);
    const bool isMoney = type == kDropTypeCoin || type == kDropTypePoint;
    if (!isMoney && type != kDropTypeItem && type != kDropTypeEquip && type != kDropTypeWarrior) return false;
    // Money has no grade, so its look holds just a name and the frame is hidden below.
    const auto look = isMoney ? RewardLook{.name = tr(type == kDropTypeCoin ? "$tongbi" : "$yuanbao")}
                              : RewardLook::of(Drop::create(type, uint32_t(award.id), 1));
    if (!look) return false;

    showIf(m_pGrade, !isMoney);
    showGrade(m_pGrade, look->grade);
    fill(m_pContainer, iconOf(award));
    m_pContainer->setScale(0.7f);
    setLabel(m_pName, look->name);
    return true;
}

void RewardItemBox::updateStatus() {
    // An observer from an earlier `setInfo` can still call this after the chapter was set to null.
    if (!award()) return setVisible(false);
    const bool canGet = m_chapter->isPresAwardCanGet(m_vipLevel);
    setLabel(m_pCount, "X %d", award()->count);
    setLabel(m_pVipLevel, unsigned(m_vipLevel));
    // Marks a level still to be reached: for a reward of level 5 it shows at level 3 and goes at
    // 5.
    showIf(m_pVip, m_vipLevel > player()->getVipLevel());
    showIf(m_pCanGet, canGet);
    // Added once; later refreshes find it in place and only show or hide its holder.
    if (canGet && !guestOf(m_pCanGet)) lodge(m_pCanGet, resources()->getUIAnimate("collect_get"));
    showIf(m_pGotten, m_chapter->isPresAwardIsGotten(m_vipLevel));
}
