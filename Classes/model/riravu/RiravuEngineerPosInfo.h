#pragma once

#include "model/ValueObjcet.h"

namespace riravu_engineer_formation {

/// The place of a partner beside the line-up.
class RiravuEngineerPosInfo : public ValueObjcet {
public:
    static RiravuEngineerPosInfo* create(uint32_t number, uint32_t warriorId) {
        auto* position = eng::create<RiravuEngineerPosInfo>();
        position->iId = number;
        position->iPosId = uint8_t(number);
        position->iWarriorId = warriorId;
        return position;
    }

    /// 0 for an empty place.
    uint32_t getWarriorId() const { return iWarriorId; }

    uint32_t iId = 0, iWarriorId = 0;
    uint8_t iPosId = 0;
    bool isUnlocked = false;
    /// The warrior's promotion level; known only in other players' line-ups.
    uint32_t iUpLevel = 0;
};

/// The player level at which such a place opens.
class RiravuEngineerUnlockConfig : public ValueObjcet {
public:
    void load(const TableRow& row) {
        iPosId = row[0];
        iLevel = row[1];
    }

    uint8_t iPosId = 0;
    int iLevel = 0;
};

/// The line-up gains this part of the partners' attack, defence and hp.
inline constexpr uint32_t kBonusDivisor = 10;

}  // namespace riravu_engineer_formation
