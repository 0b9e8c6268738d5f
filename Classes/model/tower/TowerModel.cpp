/*
 * Holds the tower's state between server answers and tells listeners when it changes. The answer
 * methods write into records that live as long as the model and then post, apart from
 * SetFightResult, which posts nothing. Rankings are asked for only when the last answer is too
 * old, and isSynced drops at each midnight of the server, so that the state is fetched anew.
 */
#include "model/tower/TowerModel.h"

#include <algorithm>

#include "managers/DataManager.h"
#include "managers/GamePosts.h"
#include "managers/Shortcuts.h"
#include "model/ParsedRecords.h"
#include "model/battle/BattleModel.h"
#include "model/drop/LevelCoins.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "utils/TimeUtil.h"

using namespace tower;

TowerModel* towerModel() {
    return models()->getTowerModel();
}

bool TowerModel::init() {
    loadRecords<TowerContinueData>("data/tower/towercontinue", m_revives);
    m_revives.refill<TowerContinueData>(&m_revives, &TowerContinueData::number);
    loadRecords<TowerExchangeInfo>("data/tower/tower_exchange", m_offers);
    dailyReset();
    return Model::init();
}

void TowerModel::dailyReset(float) {
    isSynced = false;
    // Each firing arms the next midnight; init makes the first call and so starts the chain.
    m_midnight.at(TimeUtil::getStartTimeOfTomorrow(serverTime()), {this, &TowerModel::dailyReset});
}

void TowerModel::ClearTowerBuff() {
    // pendingChoices stays, so IsCleanDown keeps its answer and a later TowerInfo::load may raise
    // the flag again.
    m_info->buffs->clear();
    m_info->needChooseBuf = false;
}

TowerModel::Revive TowerModel::getNextRevive() const {
    Revive next;
    for (auto* row : m_revives.each<TowerContinueData>()) {
        // With 2 revives used this picks row number 3. The limit is the highest number among rows
        // whose vipLevel equals the player's, and stays 0 if there is none.
        if (row->number == uint16_t(m_info->revives + 1)) next.row = row;
        if (row->vipLevel == player()->getVipLevel()) next.limit = std::max(next.limit, row->number);
    }
    // Once the table is used up, its last row stands in and its number replaces the VIP limit:
    // after 5 of 5 revives the result is row 5 with limit 5. An empty table gives a null row and
    // limit 0.
    if (next.row || m_revives.empty()) return next;
    auto* last = eng::as<TowerContinueData>(m_revives.last());
    return {last, last->number};
}

uint32_t TowerModel::getNeedCoins(const TowerContinueData* revive) const {
    return revive ? drop::coinsAtLevel(revive->coinBase, player()->getUserLv()) : 0;
}

void TowerModel::getExchangeArray(eng::Array* offers) const {
    copyRecords(m_offers, offers);
}

void TowerModel::updateTowerRank(bool force) {
    constexpr uint32_t kFreshSeconds = 600;
    // A ranking from before midnight is asked for again even if it is a minute old; one of today
    // lasts until its age reaches 600 seconds.
    if (force || !m_rankTime.isOfToday() || m_rankTime.getAge() >= kFreshSeconds) gameServer()->towerRank();
}

void TowerModel::updateTowerOldRank() {
    if (!m_oldRankTime.isOfToday()) gameServer()->towerOldRank();
}

void TowerModel::replayBattle() {
    if (!isCanReplayBattle()) return;
    battles()->parseInfo(m_battleRecord);
    startBattle();
}

void TowerModel::tower_get(JsonView tower, bool post) {
    m_info->load(tower);
    isSynced = true;
    if (post) postNotification("update tower info");
}

void TowerModel::tower_add(JsonView bonuses) {
    m_add->load(bonuses);
    postNotification("update tower add");
}

void TowerModel::SetFightResult(JsonView fight) {
    m_status->fightResult->load(fight);
    // Stays set until SetInBattle clears it.
    m_status->inBattle = true;
}

void TowerModel::updateTowerRanks(JsonView ranks, uint32_t myRank, uint32_t time) {
    parseRecords<TowerRankInfo>(ranks, *m_ranks);
    const TowerRankInfo* above = nullptr;
    for (auto* row : m_ranks->each<TowerRankInfo>()) {
        // Rows with equal floors share a rank and the next rank follows without a gap: floors 30,
        // 30, 28 give 1, 1, 2. This needs equal floors to stand next to each other in the answer.
        row->rank = above ? above->rank + (row->floors != above->floors) : 1;
        above = row;
    }
    m_myRank = myRank;
    m_rankTime.note(time);
    postNotification("update tower rank");
}

void TowerModel::updateTowerOldRanks(JsonView ranks) {
    m_oldRankTime.note();
    parseRecords<TowerRankInfo>(ranks, *m_oldRanks);
    uint16_t rank = 0;
    // Unlike the current ranking, ties get separate numbers here, in the order of the answer.
    for (auto* row : m_oldRanks->each<TowerRankInfo>()) row->rank = ++rank;
    postNotification("update tower old rank");
}
