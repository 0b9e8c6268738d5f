#pragma once

#include "model/warrior/UnitCurInfo.h"

namespace warrior {

/// `addExp` with its level-up flag, which scripts give as a value and get back as the result.
inline bool addExpWithFlag(UnitCurInfo& unit, int32_t exp, float delay, bool levelledUp) {
    unit.addExp(exp, delay, &levelledUp);
    return levelledUp;
}

}  // namespace warrior
