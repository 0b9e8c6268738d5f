/*
 * Fills a list row from a warrior's record, and again when that record announces a change.
 */
#include "scenes/game/warrior/WarriorCell.h"

#include "managers/DataManager.h"
#include "model/formation/FormationModel.h"
#include "model/riravu/RiravuEngineerFModel.h"
#include "scenes/game/warrior/WarriorLook.h"

void WarriorCell::setWarrior(warrior::WarriorCurInfo* warrior) {
    // The same record needs no new registration, just fresh values.
    if (warrior == m_warrior) return updateView();
    showRecord(m_warrior, warrior, this, &WarriorCell::updateView, "update warriorInfo");
}

void WarriorCell::updateView() {
    if (!m_warrior || !m_warrior->getBaseInfo()) return;
    warrior::WarriorBaseInfo* base = m_warrior->getBaseInfo();
    const uint32_t id = m_warrior->getWid();
    // Some rows have one label for both.
    const bool isReborn = m_warrior->getReborn() && m_pRebornUpLevel;

    setLabel(m_pName, base->getWarriorName());
    // Colour grades count from 1, the nodes from 0: grade 3 shows gradePurple.
    showOnly(m_grades, base->getColorGrade() - 1);
    setLabel(m_pLevel, m_warrior->getWarriorLv());
    setLabel(m_pFight, m_warrior->computeWarriorForce());
    setLabel(m_pZizhiNum, aptitude(m_warrior));
    for (BitmapLabel* label : {m_pUpLevel.get(), m_pRebornUpLevel.get()}) {
        setLabel(label, "+%d", shownUpLevel(m_warrior));
        // A reborn warrior shows the second label where the row has one. Without it isReborn is
        // false, and m_pUpLevel serves him too.
        showIf(label, (label == m_pRebornUpLevel) == isReborn);
    }
    showIf(m_pInFormation, lineUp()->isWarriorBattle(id));
    showIf(m_pInRiravu, models()->getRiravuEFModel()->isEgineerBattle(id));
    m_pWarriorTypeMark->setWarriorInfo(base);
    fill(m_pAvatorContainer, resources()->getWarriorIcon50PForList(int(m_warrior->getAvatarId())));
}
