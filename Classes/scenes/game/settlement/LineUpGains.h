#pragma once

#include <cstdint>

class WarriorHeadMid;
namespace settlement {
class SettlementInfoPve;
}

/// Shows the line-up's position of that index with what its warrior has gained, or as an empty place.
void showLineUpGain(WarriorHeadMid* slot, uint8_t index, const settlement::SettlementInfoPve& result);
