/*
 * Shows the ranking of today or the older one in a single list, and opens the formation of a
 * listed player. m_isToday decides which ranking is requested, titled and listed. A switch asks
 * the model for the data and shows at once what it already holds; updateView runs again when the
 * model reports a change.
 */
#include "scenes/game/tower/TowerRank.h"

#include "managers/DataManager.h"
#include "model/otherformation/OtherFormationModel.h"
#include "model/warrior/AvatarId.h"
#include "scenes/game/common/ExchangeCell.h"

using namespace tower;

// --- a player ---

bool TowerRankCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_huodong/SN_tianshoufuge/sn_tsfg_rank_cell"))
        return false;
    whenTapped(m_lookUserInfo, this, &TowerRankCell::onLookUser);
    return true;
}

void TowerRankCell::updateCell(TowerRankInfo* entry) {
    // Kept for onLookUser, which needs the uid of the player now shown in this row.
    m_entry = entry;
    setLabel(m_rankNum, entry->rank);
    setLabel(m_userName, "%d %s", entry->level, entry->name);
    setLabel(m_todayTotal, entry->floors);
    setLabel(m_allTotal, entry->inRank);
    fill(m_pContainer, resources()->getWarriorIcon50PForList(
                           int(warrior::dressedAvatarId(entry->leaderId, entry->leaderDressId))));
}

void TowerRankCell::onLookUser() {
    // A row that has not been filled yet has neither, and a tap on it does nothing.
    if (m_entry && m_delegate)
        m_delegate->showOtherFormation(
            models()->getOtherFormationModel()->getForamtionInfoByUid(m_entry->uid));
}

// --- the ranking ---

bool TowerRank::init() {
    constexpr Size kRowSize{618, 150};
    if (!initWithLayout("SN_ui/ccb/sn_huodong/SN_tianshoufuge/sn_tsfg_rank")) return false;
    whenTapped(m_pRankBtn, this, &TowerRank::onRankShow);
    m_ranking = towerModel()->getRanks();
    m_list = addList<TowerRankCell>(popupList(m_tabViewLayer), kRowSize, m_ranking,
                                    [this](TowerRankCell* cell, TowerRankInfo* entry) {
                                        // Asked for as each row is filled, since the tower sets
                                        // the delegate only after the page has been created.
                                        cell->setDelegate(getDelegate());
                                        cell->updateCell(entry);
                                    });
    return true;
}

void TowerRank::onEnter() {
    TowerPage::onEnter();
    // Each visit starts with today's ranking, set before the observers below can read it.
    m_isToday = true;
    // Both rankings report to the same method, which picks the array by m_isToday.
    towerModel()->observeOnScene(this, &TowerRank::updateView, "update tower old rank", "update tower rank");
    gameCenter()->observeOnScene(this, &TowerRank::fetch, "fetched anew");
}

void TowerRank::fetch() {
    m_isToday ? towerModel()->updateTowerRank(true) : towerModel()->updateTowerOldRank();
}

void TowerRank::updateView() {
    setRankState();
    // The array is exchanged before the reload, so that the rows are filled from the chosen
    // ranking.
    m_ranking = m_isToday ? towerModel()->getRanks() : towerModel()->getOldRanks();
    m_list->reloadFromStart();
}

void TowerRank::setRankState() {
    // The title belongs to the ranking on show, the text paired with it to the other one.
    showEither({m_pNowTitle, m_pOldTxt}, {m_pOldTitle, m_pNowTxt}, m_isToday);
}

void TowerRank::onRankShow() {
    // Switched first, because both the request and updateView go by the new value.
    m_isToday = !m_isToday;
    if (m_isToday)
        towerModel()->updateTowerRank(false);
    else
        towerModel()->updateTowerOldRank();
    updateView();
}
