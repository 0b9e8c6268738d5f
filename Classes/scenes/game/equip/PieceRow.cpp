/*
 * Finds the name of whoever wears a piece. Equipment knows only its place in the line-up, which
 * leads to a warrior or a pet, whereas a jiwu names its warrior directly. A missing link on the
 * way gives an empty name.
 */
#include "scenes/game/equip/PieceRow.h"

#include "model/formation/FormationModel.h"
#include "model/warrior/WarriorModel.h"

namespace {

std::string warriorName(uint32_t warriorId) {
    auto warrior = warriors()->getWarriorCurInfoByWID(warriorId);
    return warrior && warrior->getBaseInfo() ? warrior->getBaseInfo()->getWarriorName() : "";
}

// Null both for a piece that is not worn and for one whose place is not found.
const formation::PositionInfo* placeOf(const equip::EquipCurInfo* piece) {
    return piece->isEquiped() ? lineUp()->getPositionInfoById(piece->getPid()) : nullptr;
}

}  // namespace

std::string wearerOf(const equip::EquipCurInfo* piece) {
    const formation::PositionInfo* place = placeOf(piece);
    // Without a place this also ends in an empty name.
    if (!place || piece->getTargetType() != equip::kEquipToTypePet) return warriorAtPlaceOf(piece);
    auto pet = warriors()->getPetCurInfoByNID(place->getPetId());
    return pet && pet->getBaseInfo() ? pet->getBaseInfo()->getWarriorName() : "";
}

std::string wearerOf(const equip::JiwuCurInfo* piece) {
    return piece->isEquiped() ? warriorName(piece->getWid()) : "";
}

std::string warriorAtPlaceOf(const equip::EquipCurInfo* piece) {
    const formation::PositionInfo* place = placeOf(piece);
    return place ? warriorName(place->getWarriorId()) : "";
}

bool isWorn(const equip::EquipCurInfo* piece) {
    return placeOf(piece) != nullptr;
}
