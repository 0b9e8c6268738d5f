#pragma once

#include <cstdint>

namespace battle {

/// What the skip button does in a battle. Any other value lets the player skip.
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
