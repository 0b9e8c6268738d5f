/*
 * Copies the cells of a table row into the fields of a typed record, by fixed column numbers.
 * Nothing here reads headings, so a column that moves in a table has to move in its load method
 * too. Cells that differ by grade or quality go into small arrays, which the getters index by
 * grade or quality.
 */
#include "model/equip/EquipTables.h"

namespace equip {

void ByGrade::load(const TableRow& row, size_t firstColumn, size_t step) {
    for (size_t i = 0; i < values.size(); ++i) values[i] = row[firstColumn + i * step];
}

void EquipEhanceInfo::load(const TableRow& row) {
    // A grade takes six columns side by side, so from green to red the costs are in columns 1, 7,
    // 13 and 19 and the totals in 2, 8, 14 and 20.
    constexpr size_t kColumnsOfGrade = 6;
    m_level = row[0];
    cost.load(row, 1, kColumnsOfGrade);
    total.load(row, 2, kColumnsOfGrade);
    treasureCoinCost.load(row, 3, kColumnsOfGrade);
    treasureStoneNum.load(row, 5, kColumnsOfGrade);
}

void EquipRefineItemInfo::load(const TableRow& row) {
    m_beginLevel = row[1];
    m_endLevel = row[2];
    m_itemId = row[3];
    m_exp = row[4];
    m_expDouble = row[5];
}

void EquipRefineExpInfo::load(const TableRow& row) {
    m_level = row[0];
    // The row has no green cell, so green needs 0.
    m_exp.values = {0, row[1], row[2], row[3]};
}

void EquipBurnItemInfo::load(const TableRow& row) {
    m_grade = EquipGrade(row[1].value<uint32_t>());
    m_itemNum = row[3];
    m_coinNum = row[4];
}

void EquipWashInfo::load(const TableRow& row) {
    m_type = row[1];
    m_maxBase = row[3];
    m_grow = row[4];
}

void EquipWashCost::load(const TableRow& row) {
    m_lines = {Line{row[2], row[3], row[4]}, Line{row[5], row[6], row[7]}};
}

void EquipUpStarInfo::load(const TableRow& row) {
    m_type = row[0];
    m_star = row[1];
    m_starType = row[2];
    m_bonus.values = {row[3], row[4], row[5]};
    m_breachType = row[6];
    m_breach.values = {row[7], row[8], row[9]};
}

void EquipUpStarNeedExp::load(const TableRow& row) {
    m_star = row[0];
    for (size_t i = 0; i < m_exp.values.size(); ++i) m_exp.values[i] = float(row[1 + i].value<int32_t>());
}

void EquipUpStarExp::load(const TableRow& row) {
    m_quality = row[0];
    m_exp = row[1];
}

void JiwuUpInfo::load(const TableRow& row) {
    m_type = EquipType(row[0].value<uint32_t>());
    m_level = row[1];
    m_price = row[2];
    m_itemType = row[3];
    m_itemId = row[4];
    m_itemNum = row[5];
}

}  // namespace equip
