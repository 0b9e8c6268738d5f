/*
 * Fills one card with a warrior's present state and the state after his next step, reading both
 * from the same record without changing it. The owner's layout supplies the nodes, which are bound
 * by name in the constructor, and each call to show overwrites what the last one left.
 */
#include "scenes/game/warrior/PromotionPreview.h"

#include "scenes/game/warrior/WarriorLook.h"

using namespace warrior;

PromotionPreview::PromotionPreview(LayoutOwner* owner)
    : m_card(owner),
      m_pWarriorGradeBg(owner, "m_pWarriorGradeBg"),
      m_pColorGrades(owner, "m_pColorGrade", 1),
      m_pCurUpLevel(owner, "m_pCurUpLevel"),
      m_pToUpLevel(owner, "m_pToUpLevel"),
      m_values(owner, {"m_pAttack", "m_pDefence", "m_pHp", "m_pPotential"}),
      m_nextValues(owner, {"m_pAddAttack", "m_pAddDefence", "m_pAddHp", "m_pAddPotential"}),
      m_rises(owner, {"m_pAttackArrow", "m_pDefenceArrow", "m_pHpArrow", "m_pSpeedArrow"}) {}

void PromotionPreview::show(WarriorCurInfo* warrior, Node* picture) {
    m_card.show(warrior, picture);
    m_pWarriorGradeBg->setWarriorGrade(warrior->getColorGrade());
    showOnly(m_pColorGrades, warrior->getColorGrade() - 1);
    setLabel(m_pCurUpLevel, shownUpLevel(warrior));
    setLabel(m_pToUpLevel, nextShownUpLevel(warrior));

    // The order must match the name lists in the constructor, since one index picks label, next
    // label and arrow. The fourth arrow, m_pSpeedArrow, therefore goes with potential.
    const std::pair<uint32_t, uint32_t> values[kValues] = {
        {warrior->computeWarriorFinalProps(kPropTypeAttak),
         warrior->computeNextUpLevelWarriorProps(kPropTypeAttak)},
        {warrior->computeWarriorFinalProps(kPropTypeDefence),
         warrior->computeNextUpLevelWarriorProps(kPropTypeDefence)},
        {warrior->computeWarriorFinalProps(kPropTypeHp),
         warrior->computeNextUpLevelWarriorProps(kPropTypeHp)},
        {warrior->getPotential(), warrior->getWarriorNextUpLevelPotential()}};
    for (size_t i = 0; auto [now, next] : values) {
        setLabel(m_values[i], now);
        setLabel(m_nextValues[i], next);
        // The index moves on only here, after both labels have used it. An arrow needs a real
        // rise: 120 to 150 shows it, 150 to 150 hides it.
        showIf(m_rises[i++], next > now);
    }
}
