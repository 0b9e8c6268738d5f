#pragma once

#include <map>

#include "model/Model.h"
#include "model/TodayCount.h"
#include "model/soulhunter/SoulHunterInfo.h"
#include "model/warrior/WarriorCurInfo.h"

/// Hunting rivals for the souls of one of the player's warriors. Posts "hunter updated", "rivals update",
/// "snatch finish" after an attack, and "not exsit" when the rival is gone.
class SoulHunterModel : public Model {
public:
    void reset() override;

    soulhunter::SoulHunterInfo* getSoulHunterInfo() const { return m_info; }
    /// The soulhunter::SoulHunterRivalInfo of the target warrior.
    eng::Array* getRivals() const { return m_rivals; }
    /// The warrior whose rivals are asked for.
    void seTargetWarrior(warrior::WarriorCurInfo* warrior) { m_target = warrior; }

    // --- attacks ---
    void setLastBattle(uint32_t rivalId, uint32_t warriorId, uint8_t isNpc);
    /// Attacks as `setLastBattle` was told. The caller looks at the power.
    void doLastBattleRequest();
    soulhunter::SoulHunterType getCurSoulHunterType() const { return m_result; }
    /// The rewards of the last attack, the best first; null without any.
    eng::Array* getHunterDrops() const { return m_drops; }
    void setHunterDrops(eng::Array* drops) { m_drops = drops; }

    // --- warriors whose souls cannot be hunted any more today ---
    bool cannotSnatchWarroir(const warrior::WarriorCurInfo* warrior) const;
    void insertWarroirNoMoreSnatch(const warrior::WarriorCurInfo* warrior);

    // --- answers ---
    void parseSoulHunterInfo(JsonView hunt);
    void parseSoulHunterRivalsInfo(JsonView rivals);
    void parseSoulHunterAwardInfo(JsonView request, JsonView data);
    void handleWarriorNoMoreSnatch() { insertWarroirNoMoreSnatch(m_target); }
    void handleRivalNotExist() { postNotification("not exsit"); }

private:
    void deductPower();

    eng::Ref<soulhunter::SoulHunterInfo> m_info = eng::create<soulhunter::SoulHunterInfo>();
    eng::Ref<soulhunter::SoulHunterLastBattleInfo> m_lastBattle =
        eng::create<soulhunter::SoulHunterLastBattleInfo>();
    eng::Ref<eng::Array> m_rivals = eng::Array::create(), m_drops;
    eng::Ref<warrior::WarriorCurInfo> m_target;
    /// By warrior.
    std::map<uint32_t, TodayCount> m_noMoreSnatch;
    soulhunter::SoulHunterType m_result = soulhunter::kHuntNone;
};

SoulHunterModel* soulHunt();
