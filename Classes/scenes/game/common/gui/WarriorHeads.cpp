/*
 * Fills the warrior heads used across the screens. The large head draws from a stored base record,
 * the small one resets or fills its parts on each call, and the up-level head wraps a small one
 * and adds a name and a level. In the small head, versions for different kinds of warrior data
 * lead to one that clears the container first and then puts in the picture.
 */
#include "scenes/game/common/gui/WarriorHeads.h"

#include "model/warrior/ShowInfo.h"

using warrior::WarriorBaseInfo, warrior::WarriorCurInfo;

// --- WarriorHead ---

void WarriorHead::setWarriorBaseInfo(WarriorBaseInfo* base) {
    m_base = base;
    updateView();
}

void WarriorHead::updateView() {
    // Without a record nothing is redrawn, so the last warrior stays visible.
    if (m_base) showWarrior(*m_base, resources()->getWarriorIcon(int(m_base->getWarriorId()), 0.35f));
}

void WarriorHead::showWarrior(const WarriorBaseInfo& base, Sprite* picture) {
    setWarriorGrade(base.getColorGrade());
    fill(m_pIconSprite, picture);
    setLabel(m_pItemName, base.getWarriorName());
}

Sprite* WarriorHead::createHead(uint32_t warriorId) {
    Sprite* head = resources()->getWarriorHeadIcon(int(warriorId), {90, 90});
    // The anchor is the lower left corner, so the head is placed by that corner and not by its
    // centre.
    if (head) head->setAnchorPoint({0, 0});
    return head;
}

void WarriorHead::setNum(uint32_t count) {
    // A count of 0 hides the number.
    showIf(m_pBMFNum, count != 0);
    setLabel(m_pBMFNum, count);
}

void WarriorHead::setColor(uint32_t equipGrade) {
    // Grade 2 shows only the frame at index 2; a grade of kHighestGrade or more hides them all.
    for (uint32_t grade = 0; grade < kHighestGrade; ++grade) showIf(m_pGrades[grade], grade == equipGrade);
}

// --- WarriorHeadSmall ---

void WarriorHeadSmall::resetWarriorInfo() {
    lodge(m_pContainer, nullptr);
    showIf({m_pDefault, m_pNotInBattle}, true);
    hideAll({m_pHead, m_pGrade});
}

void WarriorHeadSmall::updateWarriorInfo(WarriorBaseInfo* base) {
    if (!base) return resetWarriorInfo();
    // The old picture goes here and no new one comes, so a caller that wants a head must add it
    // afterwards.
    lodge(m_pContainer, nullptr);
    hideAll({m_pDefault, m_pNotInBattle, m_pTouchToChange});
    showIf({m_pHead, m_pGrade}, true);
    showGrade(m_pGrade, base->getColorGrade());
    setLabel(m_pName, base->getWarriorName());
}

void WarriorHeadSmall::setWarriorInfo(WarriorBaseInfo* base, uint32_t pictureId) {
    updateWarriorInfo(base);
    lodge(m_pContainer, resources()->getWarriorHeadIcon(int(pictureId), {70, 70}));
}

void WarriorHeadSmall::setWarriorInfo(WarriorBaseInfo* base) {
    base ? setWarriorInfo(base, base->getWarriorId()) : resetWarriorInfo();
}

void WarriorHeadSmall::setWarriorInfo(WarriorCurInfo* warrior) {
    // The picture follows the avatar, which may differ from the warrior, while name and grade come
    // from the base record.
    warrior ? setWarriorInfo(warrior->getBaseInfo(), warrior->getAvatarId()) : resetWarriorInfo();
}

void WarriorHeadSmall::setWarriorInfoOnBurn(WarriorCurInfo* warrior) {
    setWarriorInfo(warrior);
    showIf(m_pAddBurn, !warrior);
    showIf(m_pTouchToChange, false);
    // Filling the head has just hidden this node; here it has to show with a warrior as well as
    // without.
    showIf(m_pDefault, true);
    if (m_pDefault) m_pDefault->setScale(1.1f);
}

// --- WarriorHeadUpLevel ---

void WarriorHeadUpLevel::resetWarriorInfo() {
    setLabel(m_pName, "");
    setLabel(m_pUpLevel, 0);
}

void WarriorHeadUpLevel::setWarriorInfo(WarriorBaseInfo* base) {
    resetWarriorInfo();
    if (m_pWarriorHeadSmall) m_pWarriorHeadSmall->setWarriorInfo(base);
    if (base) setLabel(m_pName, base->getWarriorName());
}

void WarriorHeadUpLevel::setWarriorInfo(WarriorCurInfo* warrior) {
    // Passes on the base record alone, so the small head shows the warrior's own picture and not
    // its avatar.
    setWarriorInfo(warrior ? warrior->getBaseInfo() : nullptr);
    if (!warrior) return;
    // For a reborn warrior the levels of the earlier life are taken off, so a stored level equal
    // to kRebornUpLevel shows as 0.
    const int earlierLife = warrior->getReborn() ? WarriorCurInfo::kRebornUpLevel : 0;
    setLabel(m_pUpLevel, warrior->getWarriorUpLv() - earlierLife);
}

void WarriorHeadUpLevel::setNotInBattleTipVisible(bool visible) {
    if (m_pWarriorHeadSmall) showIf(m_pWarriorHeadSmall->getNotInBattle(), visible);
}

void WarriorHeadUpLevel::setHeadSprite(Sprite* picture) {
    // With a null picture no container is chosen, so the head already shown stays.
    Node* container = picture && m_pWarriorHeadSmall ? m_pWarriorHeadSmall->getHeadContainer() : nullptr;
    fill(container, nullptr);
    lodge(container, picture);
}

// --- WarriorTypeMark ---

void WarriorTypeMark::setWarriorInfobyHandBook(warrior::WarriorHandBookInfo* entry) {
    // Location 0 stands for a missing entry.
    setLocation(entry ? int(entry->getLocationg()) : 0);
}
