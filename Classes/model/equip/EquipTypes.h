#pragma once

#include <cstdint>

namespace equip {

enum EquipType : uint32_t {
    /// Any type, in filters.
    kEquipTypeALL,
    kEquipTypeWeapon,
    kEquipTypeArmor,
    kEquipTypeOrnament,
    kEquipTypeTreasure,
    kEquipTypeCount,
    /// Battle arrays, which the server reports as equipment.
    kEquipTypeMatrix
};

/// Who wears a piece.
enum EquipToType : uint32_t { kEquipToTypeNone, kEquipToTypeHero, kEquipToTypePet };

enum EquipGrade : uint32_t {
    kEquipGradeWhite,
    kEquipGradeGreen,
    kEquipGradeBlue,
    kEquipGradePurple,
    kEquipGradeRed,
    /// Any grade, in filters.
    kEquipGradeAny
};

enum EquipPropType : uint32_t {
    kEquipPropAttack,
    kEquipPropDefence,
    kEquipPropHp,
    kEquipPropSpeed,
    kEquipPropDodge,
    kEquipPropCritical,
    kEquipPropBlock,
    kEquipPropHit,
    /// The number of properties, and the answer when none applies.
    kEquipPropTotal
};

/// A bonus code of the tables minus one.
enum TreasurePropType : uint32_t {};
/// The key of a row of wash costs, from 0.
enum EquipWashType : uint32_t {};

/// What smelting a piece gives back.
enum EquipBurnKind : uint32_t { kBurnCoins = 1, kBurnItems, kBurnRefineItems, kBurnWashItems };

/// What the player lacks for washing.
enum WashLack : uint32_t { kWashLacksNothing = 0, kWashLacksCoins = 2, kWashLacksPoints, kWashLacksItems };

/// Every so many enhance levels bring a set level, a refine level and higher washed values.
constexpr uint32_t kLevelsPerStep = 10;

/// Whether a value passes a filter.
constexpr bool matches(EquipType type, EquipType wanted) {
    return wanted == kEquipTypeALL || type == wanted;
}
constexpr bool matches(EquipGrade grade, EquipGrade wanted) {
    return wanted == kEquipGradeAny || grade == wanted;
}

/// Weapons, armour and ornaments each raise one property, which `propertyOf` names.
constexpr bool hasOneProperty(EquipType type) {
    return type >= kEquipTypeWeapon && type <= kEquipTypeOrnament;
}
constexpr EquipPropType propertyOf(EquipType type) {
    return EquipPropType(type - kEquipTypeWeapon);
}

/// Whether a base id is that of a battle array.
constexpr bool isMatrixId(uint32_t equipId) {
    return equipId >= 50000 && equipId <= 59999;
}

}  // namespace equip
