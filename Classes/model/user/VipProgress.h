#pragma once

#include <cstdint>
#include <optional>

namespace user_zelk {

/// The player's way to the next VIP level, in recharged points.
struct VipProgress {
    /// None at the highest level, or when the table lacks one of the two.
    static std::optional<VipProgress> ofPlayer();
    float fraction() const { return span > 0 ? float(gained) / float(span) : 0; }

    uint32_t level;
    /// `gained` counts from the present level. It exceeds the span, with nothing missing, while the server
    /// has not raised that yet.
    int32_t gained, span, missing;
};

}  // namespace user_zelk
