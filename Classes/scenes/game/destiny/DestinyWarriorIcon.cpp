/*
 * Fills an icon from a warrior's id, and an item from a slot, which passes the slot's warrior on
 * to its icon.
 */
#include "scenes/game/destiny/DestinyWarriorIcon.h"

#include "model/warrior/WarriorModel.h"
#include "scenes/game/destiny/DestinyLook.h"

void DestinyWarriorIcon::setWarriorId(uint32_t warriorId) {
    const warrior::WarriorBaseInfo* base = warriors()->getWarriorBaseByWID(warriorId);
    tint(m_pGrade, warriors()->getWarriorColorByWid(warriorId));
    fill(m_pContainer, resources()->getWarriorIcon40PForDestiny(int(warriorId)));
    // An id without a base record gets an empty name.
    setLabel(m_pName, base ? base->getWarriorName() : "");
}

void DestinyWarriorIconItem::setSlot(const destiny::DestinySlot* slot) {
    const bool isFilled = slot->isSlotUnlock();
    showEffect(m_pCanBeCollected, slot->isCanCollect(), "collect");
    setLabel(m_pCount, "%d/%d", slot->getCurrentNum(), slot->getUpgradeNum());
    m_pIcon->setWarriorId(slot->getWarriorID());
    // A filled slot can no longer be tapped; the highlight effect below marks it instead.
    enableIf(m_pIcon->getMenuItem(), !isFilled);
    showEffect(m_pIcon->getHighLight(), isFilled, "destinycomplete", 0.6f);
}
