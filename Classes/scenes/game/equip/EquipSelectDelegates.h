// Who hears what was picked from a list of equipment. A list takes the one of its purpose.
#pragma once

#include "core/Array.h"
#include "model/equip/EquipTypes.h"

namespace equip {
class EquipCurInfo;
class JiwuCurInfo;
}  // namespace equip

/// For a slot of the line-up; null when nothing was picked.
class EquipSelecteDelegate {
public:
    virtual ~EquipSelecteDelegate() = default;
    virtual void selectedEquip(equip::EquipCurInfo* equip, equip::EquipToType wearer) = 0;
};

/// For a jiwu slot of a warrior.
class JiwuSelecteDelegate {
public:
    virtual ~JiwuSelecteDelegate() = default;
    virtual void selectedEquip(equip::JiwuCurInfo* jiwu) = 0;
};

/// Treasures to be fed to another; null when nothing was picked.
class TreasureSelectDelegate {
public:
    virtual ~TreasureSelectDelegate() = default;
    virtual void setSelectedTreasureList(eng::Array*) {}
};

/// Pieces to be used up for another one's stars; null when nothing was picked.
class EquipUpStarSelectDelegate {
public:
    virtual ~EquipUpStarSelectDelegate() = default;
    virtual void setSelectedEquipList(eng::Array*) {}
};

/// Pieces to be refined: they are in the refining model.
class EquipBurnDelegate {
public:
    virtual ~EquipBurnDelegate() = default;
    virtual void onSelectConfirm() {}
};

/// Hears which piece is to pass its growth on or to take it over; null when none was picked.
class EquipInheritDelegate {
public:
    virtual ~EquipInheritDelegate() = default;
    virtual void onSelectConfirm(equip::EquipCurInfo*) {}
};

/// A tap on such a piece.
class EquipInheritSelectDelegate {
public:
    virtual ~EquipInheritSelectDelegate() = default;
    virtual void onSelectInheritConfirm(equip::EquipCurInfo*) {}
};
