/*
 * Fills the growth records from table rows, plain arguments or a JSON object. The column numbers
 * are the contract with the tables, so a column moved there must move here too. `WarriorUpSoul`
 * spreads a row over three arrays by grade, from which `getCost` picks one cell.
 */
#include "model/warrior/GrowthInfo.h"

namespace warrior {

void WarriorGrowInfo::load(const TableRow& row) {
    m_grade = row[0];
    m_colorGrade = row[1];
    m_recruitSouls = row[2];
    m_growRate = row[3];
    m_soulValue = row[4];
    m_color = eng::toColor(row[5]);
    // Column 6 is not read.
    m_growValue = row[7];
}

void WarriorUpSoul::load(const TableRow& row) {
    m_upLevel = row[0];
    // Each kind of cost is a block of four columns, one for each grade: index 2 takes souls from
    // 3, items from 7 and coins from 11.
    for (size_t grade = 0; grade < kGrades; ++grade) {
        m_souls[grade] = row[1 + grade];
        m_items[grade] = row[5 + grade];
        m_coins[grade] = row[9 + grade];
    }
    m_levelLimit = row[13];
}

uint32_t WarriorUpSoul::getCost(UpCostType type, WarriorGrade grade) const {
    // Keeps the index below from wrapping or leaving the arrays; blue is index 0.
    if (grade < kWarGradeBlue || grade > kWarGradeDeepRed) return 0;
    size_t column = size_t(grade - kWarGradeBlue);
    switch (type) {
        case kUpCostCoins:
            return m_coins[column];
        case kUpCostItems:
            return m_items[column];
        case kUpCostSouls:
            return m_souls[column];
    }
    return 0;
}

UpgradeItemInfo* UpgradeItemInfo::create(uint32_t itemId, uint32_t coins, uint32_t criticalTriggerValue,
                                         uint32_t experience) {
    auto item = eng::create<UpgradeItemInfo>();
    item->m_itemId = itemId;
    item->m_coins = coins;
    item->m_criticalTriggerValue = criticalTriggerValue;
    item->m_experience = experience;
    return item;
}

UpgradeCriticalData* UpgradeCriticalData::create(uint32_t type, float factor, float probability) {
    auto critical = eng::create<UpgradeCriticalData>();
    critical->m_type = type;
    critical->m_factor = factor;
    critical->m_probability = probability;
    return critical;
}

void PetBurnUpInfo::load(const TableRow& row) {
    grade = row[0];
    worth = row[1];
    requiredExp = row[2];
}

void PotBuff::load(JsonView buff) {
    buff["wid"].to(wid);
    buff["hp"].to(hp);
    buff["att"].to(attack);
    buff["def"].to(defence);
    buff["cost"].to(cost);
    // Assigned, so a missing type replaces the default 1, while the members above keep their
    // values.
    type = buff["type"];
}

}  // namespace warrior
