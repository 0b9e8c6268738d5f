#pragma once

#include <cstdint>

namespace battle {

/// Comes with "start battle" and decides what the skip button does. Any other value lets the player skip.
enum SkipBattleType : int32_t {
    kSkipAlways,
    kSkipNotInCampaign,
    kSkipNotInTower,
    kSkipArena,
    kSkipCup = 5,
    kSkipNotInDungeon,
    kSkipNever,
};

}  // namespace battle

/// What the battlefield tells whoever plays a battle on it.
class BattleDelegate {
public:
    virtual ~BattleDelegate() = default;
    /// The skip type that the battle began with, also after its end.
    virtual battle::SkipBattleType getPrevSkipType() const { return m_prevSkipType; }
    virtual void skipBattle() = 0;
    virtual void endBattle() = 0;
    virtual void playNextDialog() = 0;
    /// The fates have been shown.
    virtual void beforeStartBattle() = 0;

protected:
    battle::SkipBattleType m_prevSkipType = battle::kSkipAlways;
};
