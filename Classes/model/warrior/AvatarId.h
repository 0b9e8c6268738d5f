#pragma once

#include <cstdint>

namespace warrior {

/// The number of a warrior's pictures: its own, or that of the dress that it wears (0 for none). Those of
/// dresses are numbered in thousands.
constexpr uint32_t dressedAvatarId(uint32_t ownId, uint32_t dressId) {
    return dressId ? dressId * 1000 : ownId;
}

}  // namespace warrior
