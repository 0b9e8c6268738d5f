#pragma once

#include "model/battle/SkipBattleType.h"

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
