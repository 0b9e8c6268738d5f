#pragma once

#include <string>

#include "model/Model.h"
#include "model/TodayCount.h"
#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace worldBoss {

/// One row of the ranking.
class WorldBossInfo : public ValueObjcet {
public:
    void parseInfo(JsonView entry, int32_t rank);

    const std::string& getName() const { return m_name; }
    uint32_t getFight() const { return m_fight; }
    uint32_t getLevel() const { return m_level; }
    uint32_t getDamages() const { return m_damages; }
    int32_t getRank() const { return m_rank; }

private:
    std::string m_name;
    uint32_t m_fight = 0, m_level = 0, m_damages = 0;
    int32_t m_rank = 0;
};

}  // namespace worldBoss

/// The world boss, whom the player taps against the clock. The hits are worked out here and reported signed.
///
/// Posts "eventWorldBossChange" and "eventWorldBossRank".
class WorldBossModel : public Model {
public:
    void reset() override;
    WorldBossModel* getInfo() { return this; }
    /// As worldBoss::WorldBossInfo, the best first.
    eng::Array* getMemberRank() const { return m_ranking; }

    // --- today ---

    /// The games played.
    uint32_t getPlayTime() const { return m_playTime; }
    void setPlayTime(uint32_t games) { m_playTime = games; }
    /// The games left.
    uint32_t getFightNum() const;
    /// The taps made.
    uint32_t getRaidNum() const { return m_raidNum; }
    void setRaidNum(uint32_t taps) { m_raidNum = taps; }
    uint32_t getDamages() const { return m_damages; }
    void setDamages(uint32_t damages) { m_damages = damages; }

    // --- one game ---

    /// The player's strength against the boss, which the server tells at the start.
    uint32_t getFight() const { return m_fight; }
    void setFight(uint32_t fight) { m_fight = fight; }
    bool getIsFighting() const { return m_isFighting; }
    void setIsFighting(bool isFighting) { m_isFighting = isFighting; }
    bool getIsAward() const { return m_isAward; }
    void setIsAward(bool isAward) { m_isAward = isAward; }
    /// Draws the damage of a hit.
    uint32_t getOneHurt() const;
    /// Counts a tap and its hit.
    void touchFresh();
    /// The hits as eng::Integer. They stay until `resetGame`, so a report that failed can be sent again.
    eng::Array* getHurtArr() const { return m_hits; }
    /// The signature of the hits. A game without any gets a single hit of 0 first.
    std::string getHurtSign();
    void resetGame() { m_hits->clear(); }

    void parseInfo(JsonView info);
    void parseRankInfo(JsonView ranking);

private:
    eng::Ref<eng::Array> m_ranking = eng::Array::create(), m_hits = eng::Array::create();
    TodayCount m_playTime, m_raidNum, m_damages;
    uint32_t m_fight = 0;
    bool m_isFighting = false, m_isAward = false;
};

WorldBossModel* worldBossModel();
