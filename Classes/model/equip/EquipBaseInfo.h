#pragma once

#include <array>
#include <string>

#include "model/ValueObjcet.h"
#include "model/equip/EquipTypes.h"

namespace equip {

/// What the tables say of equipment and of jiwu pieces alike.
class PieceBase : public ValueObjcet {
public:
    uint32_t getEquipId() const { return m_equipId; }
    const std::string& getEquipName() const { return m_name; }
    const std::string& getEquipDesc() const { return m_desc; }
    EquipGrade getEquipGrade() const { return m_grade; }
    EquipType getEquipType() const { return m_type; }
    bool isNeedShowGradeColor() const { return m_grade != kEquipGradeWhite; }

    /// 0 for what is no property.
    uint32_t getProperty(EquipPropType kind) const { return kind < kEquipPropTotal ? m_properties[kind] : 0; }
    uint32_t getAttack() const { return m_properties[kEquipPropAttack]; }
    uint32_t getDefence() const { return m_properties[kEquipPropDefence]; }
    uint32_t getHp() const { return m_properties[kEquipPropHp]; }
    uint32_t getSpeed() const { return m_properties[kEquipPropSpeed]; }

    /// Three bonuses, each a code and a value: a treasure's from levels 5, 10 and 15, a jiwu piece's from 10,
    /// 20 and 30.
    uint32_t levelRate5Type = 0, levelRate10Type = 0, levelRate15Type = 0;
    uint32_t getLevelRate5() const { return m_levelRate5; }
    uint32_t getLevelRate10() const { return m_levelRate10; }
    uint32_t getLevelRate15() const { return m_levelRate15; }

protected:
    void loadLevelRates(const TableRow& row, size_t firstColumn);
    /// The one property of a weapon, armour or ornament. Other types have none, and are logged.
    EquipPropType propertyOfType() const;

    uint32_t m_equipId = 0;
    std::string m_name, m_desc;
    EquipGrade m_grade = kEquipGradeWhite;
    EquipType m_type = kEquipTypeALL;
    std::array<uint32_t, kEquipPropTotal> m_properties{};
    uint32_t m_levelRate5 = 0, m_levelRate10 = 0, m_levelRate15 = 0;
};

/// A kind of equipment.
class EquipBaseInfo : public PieceBase {
public:
    static EquipBaseInfo* create() { return eng::create<EquipBaseInfo>(); }
    /// The record under which lists and rewards show a battle array.
    static EquipBaseInfo* createForMatrix(uint32_t id, std::string_view name, EquipGrade grade);
    void load(const TableRow& row);

    bool isTreasure() const { return m_type == kEquipTypeTreasure; }
    /// The main property; kEquipPropTotal when there is none.
    EquipPropType getPropertyType() const;
    uint32_t getDodgeRate() const { return m_properties[kEquipPropDodge]; }
    uint32_t getCriticalRate() const { return m_properties[kEquipPropCritical]; }
    uint32_t getBlockRate() const { return m_properties[kEquipPropBlock]; }
    uint32_t getHitRate() const { return m_properties[kEquipPropHit]; }
    float getGrow() const { return m_grow; }
    uint32_t getExpGrow() const { return m_expGrow; }
    /// 16, 17 or 18: chooses the columns of the star tables.
    uint32_t getQuality() const { return m_quality; }
    uint32_t getBurnItemNum() const { return m_burnItemNum; }

    /// Two bonuses for each refine level. The first goes to the piece's own property.
    uint32_t refineRate1Type = 0, refineRate2Type = 0;
    uint32_t getRefineRate1() const { return m_refineRate1; }
    float getRefineRate2() const { return m_refineRate2; }

private:
    float m_grow = 0, m_refineRate2 = 0;
    uint32_t m_expGrow = 0, m_quality = 0, m_burnItemNum = 0, m_refineRate1 = 0;
};

/// A jiwu piece at one level.
class JiwuBaseInfo : public PieceBase {
public:
    static JiwuBaseInfo* create() { return eng::create<JiwuBaseInfo>(); }
    void load(const TableRow& row);

    /// The id of the row; `getEquipId` is that of the piece.
    uint32_t getEid() const { return m_eid; }
    uint32_t getLevel() const { return m_level; }
    /// The number of the icon.
    uint32_t getResId() const { return m_resId; }
    /// The main property; kEquipPropTotal when there is none.
    EquipPropType getPropertyType() const { return propertyOfType(); }

private:
    uint32_t m_eid = 0, m_level = 0, m_resId = 0;
};

}  // namespace equip
