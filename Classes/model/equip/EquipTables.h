#pragma once

#include <array>

#include "core/Geometry.h"
#include "model/ValueObjcet.h"
#include "model/equip/EquipTypes.h"

// The rows of the tables that say what improving a piece costs and brings.

namespace equip {

/// A table's cells for the qualities 16, 17 and 18.
struct ByQuality {
    static constexpr uint32_t kLowest = 16;
    /// 0 for any other quality.
    float of(uint32_t quality) const { return quality - kLowest < 3 ? values[quality - kLowest] : 0; }
    std::array<float, 3> values{};
};

/// A table's cells for the grades from green to red.
struct ByGrade {
    /// 0 for any other grade.
    uint32_t of(uint32_t grade) const {
        return grade - kEquipGradeGreen < 4 ? values[grade - kEquipGradeGreen] : 0;
    }
    void load(const TableRow& row, size_t firstColumn, size_t step);
    std::array<uint32_t, 4> values{};
};

class EquipColorConfig : public ValueObjcet {
public:
    static EquipColorConfig* create() { return eng::create<EquipColorConfig>(); }
    void load(const TableRow& row) { m_color = eng::toColor(row[1]); }
    eng::Color3 getColor() const { return m_color; }

private:
    eng::Color3 m_color{0, 0, 0};
};

/// What it costs to reach one enhance level from the one before, and in total.
class EquipEhanceInfo : public ValueObjcet {
public:
    static EquipEhanceInfo* create() { return eng::create<EquipEhanceInfo>(); }
    void load(const TableRow& row);

    uint16_t getEquipLv() const { return m_level; }
    uint32_t getGreenCost() const { return cost.of(kEquipGradeGreen); }
    uint32_t getBlueCost() const { return cost.of(kEquipGradeBlue); }
    uint32_t getPurpleCost() const { return cost.of(kEquipGradePurple); }
    uint32_t getRedCost() const { return cost.of(kEquipGradeRed); }
    uint32_t getGreenTotal() const { return total.of(kEquipGradeGreen); }
    uint32_t getBlueTotal() const { return total.of(kEquipGradeBlue); }
    uint32_t getPurpleTotal() const { return total.of(kEquipGradePurple); }
    uint32_t getRedTotal() const { return total.of(kEquipGradeRed); }

    ByGrade cost, total, treasureCoinCost, treasureStoneNum;

private:
    uint16_t m_level = 0;
};

/// The item that refines within a range of refine levels.
class EquipRefineItemInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t getBeginLevel() const { return m_beginLevel; }
    uint32_t getEndLevel() const { return m_endLevel; }
    bool covers(uint32_t level) const { return m_beginLevel <= level && level <= m_endLevel; }
    uint32_t getItemId() const { return m_itemId; }
    uint32_t getExp() const { return m_exp; }
    uint32_t getExpDouble() const { return m_expDouble; }
    /// The refining screen's working count.
    uint32_t getItemNum() const { return m_itemNum; }
    void setItemNum(uint32_t count) { m_itemNum = count; }

private:
    uint32_t m_beginLevel = 0, m_endLevel = 0, m_itemId = 0, m_exp = 0, m_expDouble = 0, m_itemNum = 0;
};

/// The total experience needed for a refine level.
class EquipRefineExpInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint16_t getLevel() const { return m_level; }
    /// 0 for a grade without a column.
    uint32_t getExp(EquipGrade grade) const { return m_exp.of(grade); }
    uint32_t getBlueExp() const { return getExp(kEquipGradeBlue); }
    uint32_t getPurpleExp() const { return getExp(kEquipGradePurple); }
    uint32_t getRedExp() const { return getExp(kEquipGradeRed); }

private:
    uint16_t m_level = 0;
    ByGrade m_exp;
};

/// What decomposing a piece of a grade yields.
class EquipBurnItemInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    EquipType getEquipType() const { return kEquipTypeALL; }
    EquipGrade getEquipGrade() const { return m_grade; }
    uint32_t getCoinNum() const { return m_coinNum; }
    uint32_t getItemNum() const { return m_itemNum; }

private:
    EquipGrade m_grade = kEquipGradeWhite;
    uint32_t m_coinNum = 0, m_itemNum = 0;
};

/// How high a washed property can get.
class EquipWashInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    /// The property plus one.
    uint32_t getType() const { return m_type; }
    float getMaxBase() const { return m_maxBase; }
    /// For every ten enhance levels.
    float getGrow() const { return m_grow; }

private:
    uint32_t m_type = 0;
    float m_maxBase = 0, m_grow = 0;
};

/// The two things that one wash of a kind costs.
class EquipWashCost : public ValueObjcet {
public:
    enum Means : uint32_t { kItems = 1, kCoins = 6, kPoints = 7 };
    struct Line {
        uint32_t type = 0, id = 0, cost = 0;
    };

    void load(const TableRow& row);

    const std::array<Line, 2>& getLines() const { return m_lines; }
    uint32_t getType1() const { return m_lines[0].type; }
    uint32_t getId1() const { return m_lines[0].id; }
    uint32_t getCost1() const { return m_lines[0].cost; }
    uint32_t getType2() const { return m_lines[1].type; }
    uint32_t getId2() const { return m_lines[1].id; }
    uint32_t getCost2() const { return m_lines[1].cost; }

private:
    std::array<Line, 2> m_lines;
};

/// What a star, and a breach at that star, bring a type of equipment.
class EquipUpStarInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t getType() const { return m_type; }
    uint32_t getStar() const { return m_star; }
    /// The codes of the two bonuses.
    uint32_t getStarType() const { return m_starType; }
    uint32_t getBreachType() const { return m_breachType; }
    float getValue(uint32_t quality, bool breach) const { return (breach ? m_breach : m_bonus).of(quality); }
    float getSixteenProValue() const { return m_bonus.of(16); }
    float getSeventeenProValue() const { return m_bonus.of(17); }
    float getEighteenProValue() const { return m_bonus.of(18); }
    float getSixteenBreachProValue() const { return m_breach.of(16); }
    float getSeventeenBreachProValue() const { return m_breach.of(17); }
    float getEighteenBreachProValue() const { return m_breach.of(18); }

private:
    uint32_t m_type = 0, m_star = 0, m_starType = 0, m_breachType = 0;
    ByQuality m_bonus, m_breach;
};

/// The experience needed for a star.
class EquipUpStarNeedExp : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t getStar() const { return m_star; }
    float getValue(uint32_t quality) const { return m_exp.of(quality); }
    float getSixteenProValue() const { return m_exp.of(16); }
    float getSeventeenProValue() const { return m_exp.of(17); }
    float getEighteenProValue() const { return m_exp.of(18); }

private:
    uint32_t m_star = 0;
    ByQuality m_exp;
};

/// The experience towards a star that a piece of a quality gives as material.
class EquipUpStarExp : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t getQuality() const { return m_quality; }
    uint32_t getExp() const { return m_exp; }

private:
    uint32_t m_quality = 0, m_exp = 0;
};

/// What it takes to raise a jiwu piece of a type from a level.
class JiwuUpInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    EquipType getEquipType() const { return m_type; }
    uint16_t getLevel() const { return m_level; }
    uint32_t getPrice() const { return m_price; }
    /// The material, as a reward is named.
    uint32_t getItemType() const { return m_itemType; }
    uint32_t getItemId() const { return m_itemId; }
    uint32_t getItemNum() const { return m_itemNum; }

private:
    EquipType m_type = kEquipTypeALL;
    uint16_t m_level = 0;
    uint32_t m_price = 0, m_itemType = 0, m_itemId = 0, m_itemNum = 0;
};

}  // namespace equip
