/*
 * Paints a slot as empty, from a warrior's base record, or from his current record. The last goes
 * through reset() and then the base version, and adds level, percentage and head on top; the lock
 * is switched apart from all this.
 */
#include "scenes/game/formation/PetHeroBox.h"

#include "model/warrior/WarriorModel.h"

using namespace warrior;

void PetHeroBox::reset() {
    m_warrior = nullptr;
    hideContent();
    hideAll({m_pCanAdd, m_pUpLevelNode, m_pFateNode});
    showGrade(m_pEquipGradeBg, 0);
    showOnly(m_pPlaceholders, m_typeNum);
    // Below 0 no placeholder has been picked, so this node stands for the empty slot.
    showIf(m_pNoEquip, m_typeNum < 0);
    setLabel(m_pAddTxt, "0%");
}

void PetHeroBox::setWarriorInfo(WarriorBaseInfo* base) {
    fill(m_pContainer, nullptr);
    if (!base) return reset();
    hideAll(m_pPlaceholders);
    hideAll({m_pNoEquip, m_pNoOpen, m_pFateNode});
    showIf({m_pNameBg, m_pName, m_pUpLevelNode}, true);
    showGrade(m_pEquipGradeBg, base->getColorGrade());
    setLabel(m_pName, base->getWarriorName());
}

void PetHeroBox::setWarriorInfo(WarriorCurInfo* warrior, WarriorPropType slot) {
    // Keeps the warrior alive through reset(), which drops m_warrior and with it perhaps the last
    // reference to the one passed in.
    const Ref<WarriorCurInfo> shown(warrior);
    m_slot = slot;
    reset();
    showIf(m_pCanAdd, !warrior);
    if (!warrior) return;
    m_warrior = shown;
    setWarriorInfo(warrior->getBaseInfo());
    setLabel(m_pUpLevel, warrior->getWarriorUpLv());
    const eng::Integer* lent = warriors()->getPetHeroFightByLevel(warrior->getWarriorUpLv());
    setLabel(m_pAddTxt, "%d%%", lent ? lent->get() : 0);
    showIf(m_pContainer, true);
    // The base version has emptied the container, so the head goes in after it.
    fill(m_pContainer, resources()->getWarriorHeadIcon(int(warrior->getAvatarId()), {70, 70}));
}

void PetHeroBox::setLock(bool isLocked) {
    m_isLocked = isLocked;
    showIf(m_pNoOpen, isLocked);
    showIf(m_pTypeBox, !isLocked);
}
