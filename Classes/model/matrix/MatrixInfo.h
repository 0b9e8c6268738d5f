#pragma once

#include <array>
#include <string>

#include "model/ValueObjcet.h"
#include "model/equip/EquipTypes.h"
#include "utils/Json.h"

namespace avatar {
class AvatarPropertyInfo;
}

namespace matrix {

/// What a slot raises. The last digit of its code is this plus one.
enum MatrixType : uint32_t { kMatrixAttack, kMatrixDefence, kMatrixHp };
/// The two materials of an advancement, by their item ids.
enum MatrixPromotionType : uint32_t { kMatrixMaterial1 = 10244, kMatrixMaterial2 = 10245 };

/// A kind of battle array.
class MatrixBaseInfo : public ValueObjcet {
public:
    /// The fate type that stands for warriors of every location.
    static constexpr uint32_t kFateOfAll = 4;

    void load(const TableRow& row);

    int32_t getId() const { return m_id; }
    int32_t getGrade() const { return m_grade; }
    const std::string& getMatrixName() const { return m_name; }
    // For each slot of that property.
    uint32_t getHp() const { return m_hp; }
    uint32_t getAttack() const { return m_attack; }
    uint32_t getDefence() const { return m_defence; }
    float getGrow() const { return m_grow; }
    // An array has one of these; it grows with the up-level.
    uint32_t getSpeed() const { return m_speed; }
    uint32_t getDodgeRate() const { return m_dodgeRate; }
    uint32_t getCriticalRate() const { return m_criticalRate; }
    uint32_t getBlockRate() const { return m_blockRate; }
    uint32_t getHitRate() const { return m_hitRate; }
    float getGrowCaculate() const { return m_rateGrow; }

    uint32_t getSkill5() const { return m_skill5; }
    uint32_t getSkill10() const { return m_skill10; }
    /// The location of the warriors who get the fate's bonus.
    uint32_t getFateType() const { return m_fateType; }
    /// The code and the value of that bonus.
    uint32_t getRateType() const { return m_rateType; }
    uint32_t getFateRate() const { return m_fateRate; }
    /// The ids of the warriors who wake the fate, as eng::Integer.
    eng::Array* getFateArray() const { return m_fateWarriors; }

private:
    int32_t m_id = 0, m_grade = 0;
    std::string m_name;
    uint32_t m_hp = 0, m_attack = 0, m_defence = 0;
    uint32_t m_speed = 0, m_dodgeRate = 0, m_criticalRate = 0, m_blockRate = 0, m_hitRate = 0;
    float m_grow = 0, m_rateGrow = 0;
    uint32_t m_skill5 = 0, m_skill10 = 0, m_fateType = 0, m_rateType = 0, m_fateRate = 0;
    eng::Ref<eng::Array> m_fateWarriors = eng::Array::create();
};

/// The materials that have gone into an array of each grade by one up-level.
class MatrixPromotionInfo : public ValueObjcet {
public:
    void load(const TableRow& row);
    /// 0 for another material or grade.
    int32_t getTotal(MatrixPromotionType material, int32_t grade) const;

private:
    std::array<int32_t, 4> m_first{}, m_second{};
};

/// A battle array that somebody owns.
class MatrixInfo : public ValueObjcet {
public:
    static MatrixInfo* create() { return eng::create<MatrixInfo>(); }
    void load(JsonView record);

    uint32_t getId() const { return m_id; }
    uint32_t getLevel() const { return m_level; }
    uint32_t getUpLevel() const { return m_upLevel; }
    /// A code like those of the slots.
    uint32_t getMainType() const { return m_mainType; }
    /// Always false: the model knows which array is in use.
    bool getIsUsing() const { return false; }
    MatrixBaseInfo* getBaseInfo() const { return m_base; }
    void setBaseInfo(MatrixBaseInfo* base) { m_base = base; }

    /// What the slots of a type have cost so far, and what their next level costs.
    uint32_t getTotalCost(MatrixType type) const;
    uint32_t getEnhanceCost(MatrixType type) const;
    /// The same for the materials of advancing.
    uint32_t getPromotionTotalCostByType(MatrixPromotionType material) const;
    uint32_t getPromotionCostByType(MatrixPromotionType material) const;

    /// Attack, defence or hit points; with `growthOnly`, what one level adds.
    uint32_t getPropertyByType(equip::EquipPropType kind, bool growthOnly = false) const;
    /// The speed or rate that it brings, with `preview` at the next up-level; null when it has none.
    avatar::AvatarPropertyInfo* getPropertyAndType(bool preview = false) const;
    /// Whether one of the fate's warriors stands in the player's line-up.
    bool getFateState() const;

    /// The codes of the slots.
    std::array<uint32_t, 5> m_attrElem{};

private:
    uint32_t countSlots(uint32_t type) const;
    int32_t getGrade() const { return m_base ? m_base->getGrade() : 0; }

    uint32_t m_id = 0, m_level = 1, m_upLevel = 0, m_mainType = 0;
    eng::Ref<MatrixBaseInfo> m_base;
};

/// Somebody who can be robbed of an array.
class MatrixUserInfo : public ValueObjcet {
public:
    static MatrixUserInfo* create(uint32_t rank, uint32_t level, std::string name, uint32_t avatarId);

    uint32_t getRank() const { return m_rank; }
    uint32_t getLevel() const { return m_level; }
    const std::string& getName() const { return m_name; }
    uint32_t getAvatarId() const { return m_avatarId; }

private:
    uint32_t m_rank = 0, m_level = 0, m_avatarId = 0;
    std::string m_name;
};

}  // namespace matrix
