#pragma once

#include <array>

#include "core/Geometry.h"
#include "model/ValueObjcet.h"

namespace alchemy {

enum AlchemyGrade : uint32_t {
    kAlchemyGradeGreen = 1,
    kAlchemyGradeBlue,
    kAlchemyGradePurple,
    kAlchemyGradeRed
};
/// The property that a pill raises: 1 to 10, or 14.
using AlchemyPropType = uint32_t;
/// A family of pills. All are of the same so far.
using AlchemyType = uint32_t;

/// A kind of pill.
class AlchemyBaseInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t getAlchemyId() const { return m_id; }
    const std::string& getAlchemyName() const { return m_name; }
    const std::string& getAlchemyDesc() const { return m_desc; }
    AlchemyGrade getAlchemyGrade() const { return AlchemyGrade(m_grade); }
    AlchemyType getAlchemyType() const { return 0; }
    AlchemyPropType getAlchemyPropType() const { return m_propType; }
    uint32_t getResId() const { return m_resId; }
    /// The value at level 1, and what each further level adds.
    float getBaseValue() const { return m_baseValue; }
    float getGrowCaculate() const { return m_growth; }

private:
    std::string m_name, m_desc;
    uint32_t m_id = 0, m_grade = 0, m_propType = 0, m_resId = 0;
    float m_baseValue = 0, m_growth = 0;
};

/// What it takes to bring a pill to a level.
class AlchemyEhanceInfo : public ValueObjcet {
public:
    struct Cost {
        uint32_t chi = 0, coins = 0;
    };
    void load(const TableRow& row);

    uint16_t getAlchemyLv() const { return m_level; }
    /// Nothing for a grade beyond the four.
    Cost getCost(AlchemyGrade grade) const {
        return grade - 1 < m_costs.size() ? m_costs[grade - 1] : Cost();
    }
    uint32_t getGreenChiMuCost() const { return getCost(kAlchemyGradeGreen).chi; }
    uint32_t getBlueChiMuCost() const { return getCost(kAlchemyGradeBlue).chi; }
    uint32_t getPurpleChiMuCost() const { return getCost(kAlchemyGradePurple).chi; }
    uint32_t getRedChiMuCost() const { return getCost(kAlchemyGradeRed).chi; }
    uint32_t getGreenCoinCost() const { return getCost(kAlchemyGradeGreen).coins; }
    uint32_t getBlueCoinCost() const { return getCost(kAlchemyGradeBlue).coins; }
    uint32_t getPurpleCoinCost() const { return getCost(kAlchemyGradePurple).coins; }
    uint32_t getRedCoinCost() const { return getCost(kAlchemyGradeRed).coins; }

private:
    uint16_t m_level = 0;
    std::array<Cost, 4> m_costs;
};

/// The colour of a grade.
class AlchemyColorConfig : public ValueObjcet {
public:
    void load(const TableRow& row) { m_color = eng::toColor(row[1]); }
    eng::Color3 getColor() const { return m_color; }

private:
    eng::Color3 m_color;
};

/// The price of making a pill at a stage of the furnace.
class AlchemyMakeCost : public ValueObjcet {
public:
    void load(const TableRow& row);
    uint32_t getState() const { return m_state; }
    uint32_t getCost() const { return m_cost; }

private:
    uint32_t m_state = 0, m_cost = 0;
};

/// The premium makes that a day allows at a VIP level.
class AlchemyVipCount : public ValueObjcet {
public:
    void load(const TableRow& row);
    uint32_t getVip() const { return m_vip; }
    uint32_t getCount() const { return m_count; }

private:
    uint32_t m_vip = 0, m_count = 0;
};

}  // namespace alchemy
