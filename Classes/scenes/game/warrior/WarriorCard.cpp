/*
 * Fills the nodes that tell who a warrior is, or blanks them.
 */
#include "scenes/game/warrior/WarriorCard.h"

#include "model/warrior/WarriorModel.h"

// The warrior and his base info must both exist; for nobody there is reset.
void WarriorCard::show(const warrior::WarriorCurInfo* warrior, Node* picture) {
    warrior::WarriorBaseInfo* base = warrior->getBaseInfo();
    fill(m_pContainer, picture);
    tint(m_pGrade, warriors()->getWarriorColorByGrade(uint8_t(base->getRealGrade())));
    setLabel(m_pName, base->getWarriorName());
    setLabel(m_pLevel, warrior->getWarriorLv());
    m_pWarriorTypeMark->setWarriorInfo(base);
}

void WarriorCard::reset() {
    fill(m_pContainer, nullptr);
    // An empty card takes the colour of grade 1.
    tint(m_pGrade, warriors()->getWarriorColorByGrade(uint8_t(1)));
    setLabel(m_pName, "");
    setLabel(m_pLevel, 0);
    m_pWarriorTypeMark->reset();
}
