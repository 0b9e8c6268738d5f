/*
 * Empties the icons, names and money of a reward page, and clears the in-battle flag before going
 * back.
 */
#include "scenes/game/tower/TowerReward.h"

bool TowerReward::init() {
    return initWithLayout("ui/ccb/tower/TowerReward");
}

void TowerReward::UpdateInfo() {
    for (Node* icon : m_icons) fill(icon, nullptr);
    for (Node* name : m_names) setLabel(name, "");
    setLabel(m_GetMoney, 0);
}

void TowerReward::onClose() {
    towerModel()->SetInBattle(false);
    onTouchBack();
}
