/*
 * Fills line-up records from server JSON and from rows of the level table, and sorts or searches
 * lists of positions.
 */
#include "model/formation/PositionInfo.h"

namespace formation {

void PositionInfo::load(JsonView position) {
    iId = position["id"];
    iWarriorId = position["wid"];
    iPosId = position["pid"];
    iStatus = position["pstatus"];
    iPetId = position["petid"];
}

void sortPositions(eng::Array& positions) {
    positions.sort<PositionInfo>([](auto* a, auto* b) { return a->iPosId < b->iPosId; });
}

// The test is on the status alone, so a leader's position without a warrior gives 0, just like a
// list without a leader.
uint32_t findLeader(const eng::Array& positions) {
    auto* leader = positions.find<PositionInfo>(&PositionInfo::isLeader);
    return leader ? leader->iWarriorId : 0;
}

void FormationUnLockConfig::load(const TableRow& row) {
    iLevel = row[0];
    iPosId = row[kKeyColumn];
}

void PetGundomPosInfo::load(JsonView slot) {
    slot["id"].to(iId);
    slot["warriorId"].to(iWarriorId);
    slot["posId"].to(iPosId);
    slot["type"].to(iType);
    slot["uplv"].to(iUpLevel);
}

}  // namespace formation
