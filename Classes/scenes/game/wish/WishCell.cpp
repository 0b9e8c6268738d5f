#include "scenes/game/wish/WishCell.h"

#include "model/warrior/WarriorModel.h"
#include "model/wish/WishModel.h"

using namespace warrior;

// --- a colour ---

void WishCell::setColorGrade(int grade) {
    m_colorGrade = grade;
    showOnly(m_colors, grade - 1);
}

bool WishCell::accepts(const WishResult& result) const {
    return !result.isWished && result.colorGrade == m_colorGrade;
}

// --- a slot ---

bool WishCellVip::accepts(const WishResult& result) const {
    if (!m_item) return false;
    if (result.isWished) return m_item->getWarriorId() == result.warriorId;
    return !m_item->isUnlocked() && result.colorGrade == kWarGradeGreen;
}

void WishCellVip::updateView() {
    if (!m_item) return;
    const bool isOpen = m_item->isUnlocked();
    const WarriorCurInfo* warrior =
        isOpen ? warriors()->getWarriorCurInfoByWID(m_item->getWarriorId()) : nullptr;
    if (isOpen && !warrior) m_item->setWarriorId(0);

    showIf({m_pLock, m_pVipContainer}, !isOpen);
    showIf(m_pButton, true);
    setLabel(m_pVipLevel, m_item->getVipLevel());
    whenTapped(m_pButton, this, isOpen ? &WishCellVip::onSelectWarriorClick : &WishCellVip::unlockWarrior);
    fill(m_pHead, warrior ? resources()->getWarriorIcon40PForDestiny(int(warrior->getAvatarId())) : nullptr);
    const bool isFree = isOpen && !warrior;
    showIf(m_pSelectWarrior, isFree);
    if (isOpen) fill(m_pEffectNode, isFree ? resources()->getUIAnimate("wishprompt") : nullptr);
}

void WishCellVip::setSelectedWarrior(WarriorCurInfo* warrior) {
    if (!warrior || !m_item || warrior->getWid() == m_item->getWarriorId()) return;
    m_item->setWarriorId(warrior->getWid());
    wishes()->setWarriorChanged();
    updateView();
}

void WishCellVip::onSelectWarriorClick() {
    if (m_delegate) m_delegate->showWarriorSelectList(this);
}
