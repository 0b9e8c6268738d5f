/*
 * Copies rows of the alchemy tables into their records by column position, so the columns' order
 * and these indexes must change together.
 */
#include "model/alchemy/AlchemyTables.h"

namespace alchemy {

void AlchemyBaseInfo::load(const TableRow& row) {
    m_id = row[0];
    m_propType = row[1];
    m_grade = row[2];
    m_name = row[3].text();
    m_desc = row[4].text();
    m_baseValue = row[5];
    m_growth = row[6];
    m_resId = row[7];
}

void AlchemyEhanceInfo::load(const TableRow& row) {
    m_level = row[0];
    // Chi and coins alternate from column 1, one pair a grade: purple, the third, reads columns 5
    // and 6.
    size_t column = 1;
    for (Cost& cost : m_costs) {
        cost.chi = row[column++];
        cost.coins = row[column++];
    }
}

void AlchemyMakeCost::load(const TableRow& row) {
    m_state = row[0];
    m_cost = row[1];
}

void AlchemyVipCount::load(const TableRow& row) {
    m_vip = row[0];
    m_count = row[1];
}

}  // namespace alchemy
