/*
 * Shows an expedition warrior by combining the expedition's record, for state and health, with the
 * player's own warrior, for name, grade and picture.
 */
#include "scenes/game/common/gui/WarriorExpeditionHead.h"

#include <algorithm>

#include "model/warrior/WarriorModel.h"

using expedition::kFullHp;

void WarriorExpeditionHead::updateView(expedition::ExMyWarriorInfo* info) {
    m_info = info;
    m_warriorId = info ? info->getWid() : 0;
    showIf(m_pContainer, info);
    if (!info) return setSelect(false);
    auto warrior = warriors()->getWarriorCurInfoByWID(m_warriorId);
    // The record and id are already stored here, but picture, mark and bar keep their earlier
    // state.
    if (!warrior) return;

    showWarrior(*warrior->getBaseInfo(), createHead(m_warriorId));
    setReborn(info->getState());
    setHpProgress(info->getRestHp());
}

void WarriorExpeditionHead::updateView() {
    WarriorHead::updateView();
    showIf(m_pCanRelive, false);
}

void WarriorExpeditionHead::setHpProgress(uint32_t percent) {
    // Capped at kFullHp, so the bar never gets more than 1.
    if (m_pProgressBar) m_pProgressBar->setPercent(float(std::min(percent, kFullHp)) / kFullHp, 0);
}

void WarriorExpeditionHead::setReborn(bool hasFallen) {
    WarriorHead::setReborn(hasFallen);
    showIf(m_pProgressBar, !hasFallen);
}
