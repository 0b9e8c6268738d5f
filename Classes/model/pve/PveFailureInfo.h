#pragma once

#include <string>

#include "model/ValueObjcet.h"

namespace pve {

/// What the player could do to become stronger.
enum PveFailureType : int32_t {
    kFailureFormation = 1,
    kFailureEnhance,
    kFailurePromote,
    kFailureDevelop,
    kFailureSkill,
    kFailureLevel,
    kFailureDefault,
    kFailureEquip,
    /// Advice for advanced players, which has no condition.
    kFailureHigherFirst = 1001,
    kFailureHigherLast = 1004,
};

/// A piece of advice after a lost battle.
class PveFailureInfo : public ValueObjcet {
public:
    void load(const TableRow& row);
    bool isLevelReached() const;
    /// The player has its level, and has left undone what it advises.
    bool applies() const;

    /// A PveFailureType.
    int32_t type = kFailureDefault;
    std::string text, picture;
    int32_t minLevel = 0;
    /// The smallest wins; 0 never does.
    int32_t priority = 0;
};

}  // namespace pve
