/*
 * Shows how many floors were reached today, and tells the model on entering that no battle is on.
 */
#include "scenes/game/tower/TowerFailed.h"

bool TowerFailed::init() {
    return initWithLayout("SN_ui/ccb/sn_huodong/SN_tianshoufuge/sn_tsfg_over");
}

void TowerFailed::onEnter() {
    TowerPage::onEnter();
    towerModel()->SetInBattle(false);
}

void TowerFailed::UpdateInfo() {
    setLabel(m_CurCount, run()->floorsToday);
}
