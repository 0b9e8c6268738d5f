#pragma once

#include <cmath>
#include <cstdint>

#include "utils/Saturate.h"

namespace drop {

/// What the coins of a table come to for a player of that level. The factor is worked out in single precision
/// and cut to a whole number before it multiplies, as on the server, whose amounts must be met exactly.
inline uint32_t coinsAtLevel(uint32_t coins, uint16_t level) {
    constexpr float kGrowthPerLevel = 1.12f;
    uint32_t factor = saturate(std::pow(kGrowthPerLevel, float(3 * level - 1) / 3));
    return saturate(double(factor) * coins);
}

}  // namespace drop
