#pragma once

#include <cstdint>

#include "model/warrior/WarriorTypes.h"

namespace formation {
class PositionInfo;
}

namespace warrior {

class WarriorCurInfo;

/// A property of one of the player's warriors, or its fight, with all that the player's belongings add.
/// Without a position, the one of the line-up in which it stands counts.
uint32_t computeFinalProp(const WarriorCurInfo& warrior, WarriorPropType type,
                          const formation::PositionInfo* position);

}  // namespace warrior
