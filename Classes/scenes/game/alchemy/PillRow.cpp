/*
 * Fills a list row with what the kinds of pill rows share, then leaves the buttons to showButtons
 * and the choice of the worn mark to isMarkedAsWorn. A new pill goes through showRecord, which
 * ties its updates to updateCellView.
 */
#include "scenes/game/alchemy/PillRow.h"

#include "managers/TipsManager.h"
#include "model/formation/FormationModel.h"
#include "model/warrior/WarriorModel.h"

using namespace alchemy;

bool PillRow::initWithLayout(const char* layout) {
    return TableCell::init() && addLayout(this, layout, {alchemyPropertyTypeLoader()});
}

void PillRow::setAlchemyInfo(AlchemyCurInfo* pill) {
    // The same pill needs no new observer, but its wearer may have changed, so the row is drawn
    // again.
    if (m_pill == pill) return updateCellView();
    showRecord(m_pill, pill, this, &PillRow::updateCellView, "update alchemyInfo");
}

void PillRow::updateCellView() {
    const AlchemyBaseInfo* kind = m_pill ? m_pill->getBaseInfo() : nullptr;
    if (!kind) return BaseTips::error(tr(errorText()));
    fill(m_pContainer, resources()->getAlchemyIcon50P(int(kind->getResId())));
    setLabel(m_pName, kind->getAlchemyName());
    setLabel(m_pLevel, m_pill->getLevel());
    showOnly(m_pGradeBgs, int64_t(m_pill->getGrade()) - 1);
    showPillProperty(m_pAlchemyPropertyType, m_pProperty, m_pill);
    showIf(m_pLevelNode, !isRedPill(m_pill));
    // Has to follow showPillProperty, which may have shown both.
    if (isRedPill(m_pill)) hideAll({m_pAlchemyPropertyType, m_pProperty});
    showWearer();
    showButtons();
}

void PillRow::showWearer() {
    // The name is found from pill to position to warrior; a null at any step leaves it empty.
    auto position = m_pill->isEquiped() ? lineUp()->getPositionInfoById(m_pill->getPid()) : nullptr;
    auto warrior = position ? warriors()->getWarriorCurInfoByWID(position->getWarriorId()) : nullptr;
    showEither(m_pEquiped, m_pUnEquip, isMarkedAsWorn(position));
    setLabel(m_pEquipedOn, warrior && warrior->getBaseInfo() ? warrior->getBaseInfo()->getWarriorName() : "");
}
