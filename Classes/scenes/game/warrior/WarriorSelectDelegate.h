#pragma once

#include <cstdint>

#include "core/Array.h"

namespace warrior {
class WarriorCurInfo;
}

/// Decides which warriors a list offers.
class WarriorFilterDelegate : public eng::Object {
public:
    virtual bool operator()(warrior::WarriorCurInfo* warrior) = 0;
};

/// Gets what was picked from a list of warriors.
class WarriorSelectDelegate {
public:
    virtual ~WarriorSelectDelegate() = default;
    /// Null when the list was left without a choice.
    virtual void setSelectedWarrior(warrior::WarriorCurInfo* warrior) = 0;
    virtual void setSelectedWarriorMore(eng::Array* warriors, uint8_t kind) = 0;
};
