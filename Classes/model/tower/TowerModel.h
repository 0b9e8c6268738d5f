#pragma once

#include <vector>

#include "model/AnswerTime.h"
#include "model/Model.h"
#include "model/tower/TowerInfo.h"
#include "utils/OwnedTimer.h"

/// The tower: the day's runs, their bonuses, the shop and the rankings. Posts "update tower info", "update
/// tower add", "update tower rank" and "update tower old rank".
class TowerModel : public Model {
public:
    struct Revive {
        /// The price and bonus of the run's next revive; null without a table.
        tower::TowerContinueData* row = nullptr;
        /// How many revives the player may use in a run.
        uint16_t limit = 0;
    };

    bool init() override;
    /// Makes the next visit ask for the state again, and repeats at the start of each of the server's days.
    void dailyReset(float = 0);

    // --- the run ---
    tower::TowerInfo* getTowerInfo() const { return m_info; }
    tower::TowerAdd* getTowerAdd() const { return m_add; }
    tower::TowerStatus* getTowerStatus() const { return m_status; }
    void AddTowerScores(int delta) { m_info->scores = uint16_t(m_info->scores + unsigned(delta)); }
    void ClearTowerBuff();
    void SetNeedChooseBuf(bool need) { m_info->needChooseBuf = need; }
    bool IsNeedChooseBuf() const { return m_info->needChooseBuf; }
    bool IsCleanDown() const { return m_info->pendingChoices != 0; }
    void SetInBattle(bool inBattle) { m_status->inBattle = inBattle; }
    bool IsInBattle() const { return m_status->inBattle; }
    void SetCurrentType(tower::NavigationType page) { m_status->page = page; }
    tower::NavigationType GetCurrentType() const { return m_status->page; }
    bool IsWin() const { return m_status->fightResult->win; }

    // --- prices ---
    Revive getNextRevive() const;
    /// At the player's level; 0 for a revive that costs points.
    uint32_t getNeedCoins(const tower::TowerContinueData* revive) const;
    /// Fills the list with the shop's tower::TowerExchangeInfo.
    void getExchangeArray(eng::Array* offers) const;

    // --- rankings, of tower::TowerRankInfo ---
    uint32_t getMyRank() const { return m_myRank; }
    eng::Array* getRanks() const { return m_ranks; }
    eng::Array* getOldRanks() const { return m_oldRanks; }
    /// Asks for the ranking unless it is younger than ten minutes.
    void updateTowerRank(bool force);
    /// Asks for the previous ranking unless it has come.
    void updateTowerOldRank();

    // --- the last battle, which is not kept ---
    void cacheBattleInfo() {}
    bool isCanReplayBattle() const { return !m_battleRecord.empty(); }
    void replayBattle();

    // --- answers ---
    void tower_get(JsonView tower, bool post);
    void tower_add(JsonView bonuses);
    void SetFightResult(JsonView fight);
    void updateTowerRanks(JsonView ranks, uint32_t myRank, uint32_t time);
    void updateTowerOldRanks(JsonView ranks);

private:
    eng::Ref<tower::TowerInfo> m_info = eng::create<tower::TowerInfo>();
    eng::Ref<tower::TowerAdd> m_add = eng::create<tower::TowerAdd>();
    eng::Ref<tower::TowerStatus> m_status = eng::create<tower::TowerStatus>();
    eng::Ref<eng::Array> m_ranks = eng::Array::create(), m_oldRanks = eng::Array::create();
    eng::Array m_revives, m_offers;
    OwnedTimer m_midnight;
    std::vector<uint8_t> m_battleRecord;
    uint32_t m_myRank = 0;
    AnswerTime m_rankTime, m_oldRankTime;
};

TowerModel* towerModel();
