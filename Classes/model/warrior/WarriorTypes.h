#pragma once

#include <cstdint>

namespace warrior {

/// The colour of rarity. It orders the lists and picks the costs of promotion and reincarnation.
enum WarriorGrade : int32_t {
    kWarGradeGreen = 1,
    kWarGradeBlue,
    kWarGradePurple,
    kWarGradeRed,
    kWarGradeDeepRed,
};

/// The role in battle.
enum WarriorLocationType : uint32_t { kLocationTypeT = 1, kLocationTypeDPS = 2, kLocationTypeAny = 4 };

enum FateType : uint32_t { kFateTypeWarrior = 1, kFateTypeEquip };

enum WarriorIconType : int32_t {
    kIconTypeWarriorList = 1,
    kIconTypeChangeFormation,
    kIconTypeFull,
    kIconTypeMax,
};

enum UpgradeCriticalType : uint32_t {
    kUpgradeCriticalType_1 = 1,
    kUpgradeCriticalType_2,
    kUpgradeCriticalType_3,
};

enum WarriorTalentType : int32_t {
    kTalentTypeHP = 1,
    kTalentTypeAttack = 4,
    kTalentTypeDefence = 5,
    kTalentTypeAttackBuff = 14,
    kTalentTypeDebuffImmunity = 15,
    kTalentTypeSpeed = 31,
    kTalentTypeOther = 9999,
};

/// `kPropTypeAll`, like every value that is no property, stands for the fight.
enum WarriorPropType : int32_t {
    kPropTypeAttak,
    kPropTypeDefence,
    kPropTypeHp,
    kPropTypeSpeed,
    kPropTypeAll
};

/// How the player has his warriors listed, the highest first.
enum WarriorSortType : uint32_t {
    kSortTypeNone,
    kSortTypeLevel,
    kSortTypeColorGrade,
    kSortTypeQuality,
    kSortTypeForce,
};

/// A category of the handbook.
enum WarriorHandBookFilter : int32_t {
    kHandBookFilterNone,
    kHandBookFilterAll,
    kHandBookFilterNew,
    kHandBookFilterArea2,
    kHandBookFilterArea3,
    kHandBookFilterArea4,
    /// Their souls can be exchanged now.
    kHandBookFilterExchange,
};

/// What a promotion is paid with.
enum UpCostType : int32_t { kUpCostCoins = 1, kUpCostItems, kUpCostSouls };

/// Whether the next promotion can be made, or the first thing that stands in its way.
enum UpState : int32_t {
    kUpReady = 1,
    kUpNoWarrior,
    kUpLacksCoins,
    kUpLacksItems,
    kUpLacksSouls,
    kUpLevelTooLow,
    kUpNoRow,
};

/// Warriors and pets may have this many times the player's level.
inline constexpr uint32_t kLevelsPerUserLevel = 3;
/// What each promotion adds to hp, attack and defence, as a part of them.
inline constexpr double kPromotionRate = 0.025;

}  // namespace warrior
