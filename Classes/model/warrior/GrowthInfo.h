#pragma once

#include <array>

#include "core/Geometry.h"
#include "model/ValueObjcet.h"
#include "model/warrior/WarriorTypes.h"
#include "utils/Json.h"

// The rules by which warriors and pets grow.

namespace warrior {

/// What a real grade means.
class WarriorGrowInfo : public ValueObjcet {
public:
    static WarriorGrowInfo* create() { return eng::create<WarriorGrowInfo>(); }
    void load(const TableRow& row);

    uint16_t getGrade() const { return m_grade; }
    /// Its colour grade.
    uint16_t getColor() const { return m_colorGrade; }
    /// The colour of names.
    eng::Color3 getColorValue() const { return m_color; }
    /// The souls that recruit a warrior.
    uint16_t getRctSoul() const { return m_recruitSouls; }
    /// The part of the potential that is withheld.
    float getGrowRate() const { return m_growRate; }
    uint16_t getSoulValue() const { return m_soulValue; }
    /// The potential of each level above 180.
    uint16_t getGrowValue() const { return m_growValue; }

private:
    uint16_t m_grade = 0, m_colorGrade = 0, m_recruitSouls = 0, m_soulValue = 0, m_growValue = 0;
    float m_growRate = 0;
    eng::Color3 m_color{0, 0, 0};
};

/// What one promotion takes.
class WarriorUpSoul : public ValueObjcet {
public:
    static WarriorUpSoul* create() { return eng::create<WarriorUpSoul>(); }
    void load(const TableRow& row);

    /// The promotion level that it leads to.
    uint16_t getUpLevel() const { return m_upLevel; }
    /// The level that the warrior must have.
    uint32_t getLevelLimit() const { return m_levelLimit; }
    /// 0 for a grade that is not promoted.
    uint32_t getCost(UpCostType type, WarriorGrade grade) const;

    // The same for blue, purple, red and deep red.
    uint16_t getGradeSoul() const { return m_souls[0]; }
    uint16_t getPGradeSoul() const { return m_souls[1]; }
    uint16_t getRGradeSoul() const { return m_souls[2]; }
    uint16_t getDRGradeSoul() const { return m_souls[3]; }
    uint16_t getGradeItem() const { return m_items[0]; }
    uint16_t getPGradeItem() const { return m_items[1]; }
    uint16_t getRGradeItem() const { return m_items[2]; }
    uint16_t getDRGradeItem() const { return m_items[3]; }
    uint32_t getGradeCoin() const { return m_coins[0]; }
    uint32_t getPGradeCoin() const { return m_coins[1]; }
    uint32_t getRGradeCoin() const { return m_coins[2]; }
    uint32_t getDRGradeCoin() const { return m_coins[3]; }

    static constexpr size_t kGrades = 4;

private:
    uint16_t m_upLevel = 0;
    uint32_t m_levelLimit = 0;
    std::array<uint16_t, kGrades> m_souls{}, m_items{};
    std::array<uint32_t, kGrades> m_coins{};
};

/// An item that is fed to a warrior or pet.
class UpgradeItemInfo : public ValueObjcet {
public:
    static UpgradeItemInfo* create(uint32_t itemId, uint32_t coins, uint32_t criticalTriggerValue,
                                   uint32_t experience);

    uint32_t getItemId() const { return m_itemId; }
    /// Coins and experience count for each item.
    uint32_t getCoinConsum() const { return m_coins; }
    uint32_t getCriticalTriggerValue() const { return m_criticalTriggerValue; }
    uint32_t getExperience() const { return m_experience; }

private:
    uint32_t m_itemId = 0, m_coins = 0, m_criticalTriggerValue = 0, m_experience = 0;
};

/// A stroke of luck in feeding.
class UpgradeCriticalData : public ValueObjcet {
public:
    static UpgradeCriticalData* create(uint32_t type, float factor, float probability);

    uint32_t getType() const { return m_type; }
    float getFactor() const { return m_factor; }
    float getProbability() const { return m_probability; }
    void setProbability(float probability) { m_probability = probability; }

private:
    uint32_t m_type = kUpgradeCriticalType_1;
    float m_factor = 0, m_probability = 0;
};

/// The upgrade of the pets of one colour grade.
class PetBurnUpInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t grade = 0;
    /// The upgrade experience that such a pet is worth.
    uint32_t worth = 0;
    /// The upgrade experience that it needs.
    uint32_t requiredExp = 0;
};

/// The result of a training, which the player has yet to keep or to reject.
class PotBuff : public ValueObjcet {
public:
    /// Takes the members that the object has; a missing type is 0.
    void load(JsonView buff);

    uint32_t wid = 0;
    int32_t hp = 0, attack = 0, defence = 0;
    /// The potential that it spends.
    int32_t cost = 0;
    uint32_t type = 1;
};

}  // namespace warrior
