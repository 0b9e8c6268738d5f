#pragma once

#include <cmath>

// What pagers have in common: how far a finger must go to turn a page.

inline bool isNoDrag(float distance) {
    return std::abs(distance) < 1.1920929e-7f;
}

/// A drag over more than a fifth of a page turns to a neighbour: 1 for the next page, when the finger went to
/// the left, -1 for the one before.
inline int pagesTurned(float drag, float pageSize) {
    if (std::abs(drag) <= 0.2f * pageSize) return 0;
    return drag < 0 ? 1 : -1;
}
