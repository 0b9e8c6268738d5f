/*
 * Shows a sweep's gains in the layout of a battle's result, with the parts that belong to a fought
 * battle hidden. `setInfo` must supply the result before the popup enters; leaving shows the drops
 * and lets the result go.
 */
#include "scenes/game/pve/RushSettle.h"

#include "core/Log.h"
#include "managers/DataManager.h"
#include "managers/GamePosts.h"
#include "model/pve/PveModel.h"
#include "scenes/game/settlement/LineUpGains.h"

bool RushSettle::init() {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_battle/SN_battleover")) return false;
    whenTapped(m_pClose, this, &RushSettle::closeCallBack);
    showIf({m_pSaodang, m_pWarriors}, true);
    hideAll({m_pWin, m_pLose, m_pUpgrade, m_pStarMenu, m_pReplayNode});
    return true;
}

void RushSettle::onEnter() {
    eng::check(m_info, "RushSettle m_pInfo is null!!");
    updateView();
    DPopup::onEnter();
}

void RushSettle::onExit() {
    // Must come before `m_info` is cleared, as it takes the drops' uuid from there.
    releaseRewards();
    m_info = nullptr;
    DPopup::onExit();
}

void RushSettle::setType(settlement::RushType type) {
    if (type == settlement::kRushElite) hideAll({m_pMapName, m_pExpFirst});
}

void RushSettle::setInfo(settlement::SettlementInfoPve* info) {
    m_info = info;
    updateView();
}

void RushSettle::updateView() {
    // `setInfo` may pass null, which leaves the labels as they were.
    if (!m_info) return;
    // A slot's place among the nodes, counted from 0, picks the line-up member it shows.
    for (uint8_t index = 0; WarriorHeadMid * slot : m_pWarriorNodes) showLineUpGain(slot, index++, *m_info);
    setLabel(m_pGold, m_info->coin);
    setLabel(m_pExp, m_info->exp);
    const pve::MapInfo* map = models()->getPveModel()->getMapInfo(m_info->mid);
    // A map that the model doesn't know gets an empty name.
    setLabel(m_pMapName, map ? map->name : "");
}

void RushSettle::releaseRewards() {
    if (!m_info) return;
    showDrops(m_info->uuid);
    postToGame("pve can get reputation");
}

void RushSettle::closeCallBack() {
    releaseRewards();
    closePopup();
}
