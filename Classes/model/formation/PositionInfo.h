#pragma once

#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace formation {

enum PositionStatus : uint8_t { kPositionLocked, kPositionOpen, kPositionLeader };

/// One position of a line-up. It keeps its id, warrior and pet when it moves on the board.
class PositionInfo : public ValueObjcet {
public:
    static PositionInfo* create() { return eng::create<PositionInfo>(); }
    void load(JsonView position);

    /// 0 for an empty position.
    uint32_t getWarriorId() const { return iWarriorId; }
    /// The place on the battle board.
    uint8_t getPosId() const { return iPosId; }
    /// The id of an owned pet, or 0.
    uint32_t getPetId() const { return iPetId; }
    bool isOpened() const { return iStatus != kPositionLocked; }
    bool isLeader() const { return iStatus == kPositionLeader; }
    bool isManned() const { return isOpened() && iWarriorId != 0; }

    /// What equipment, pills, gems and support slots are attached to.
    uint32_t iId = 0;
    uint32_t iWarriorId = 0, iPetId = 0;
    uint8_t iPosId = 0, iStatus = kPositionLocked;
    /// The pill slot that the player touched last, 1 to 8.
    uint32_t iEquipPos = 0;
};

/// Puts a list of PositionInfo into the order of the board.
void sortPositions(eng::Array& positions);
/// The warrior of the first leader in such a list, or 0.
uint32_t findLeader(const eng::Array& positions);

/// The player level at which a place on the board opens.
class FormationUnLockConfig : public ValueObjcet {
public:
    static constexpr size_t kKeyColumn = 1;
    void load(const TableRow& row);

    uint8_t iPosId = 0;
    uint32_t iLevel = 0;
};

/// A support slot: its warrior lends one property to the warrior of a position.
class PetGundomPosInfo : public ValueObjcet {
public:
    /// What the object lacks stays as it is.
    void load(JsonView slot);

    uint32_t iId = 0, iWarriorId = 0;
    /// The `iId` of the position that it serves.
    uint32_t iPosId = 0;
    /// 1 to 4: attack, defence, hp, speed.
    uint32_t iType = 0;
    /// The warrior's promotion level; known only in other players' line-ups.
    uint32_t iUpLevel = 0;
};

}  // namespace formation
