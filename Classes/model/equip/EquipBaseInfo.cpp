/*
 * Fills the base records of equipment and jiwu pieces from table rows and finds the main property
 * of a piece. Both loaders read by fixed column number, so a change in a table's column order must
 * be matched here.
 */
#include "model/equip/EquipBaseInfo.h"

#include "core/Log.h"

namespace equip {

// Reads six columns in a row, a type and then its value for each bonus: 17 to 22 for equipment, 8
// to 13 for jiwu.
void PieceBase::loadLevelRates(const TableRow& row, size_t firstColumn) {
    for (uint32_t* field :
         {&levelRate5Type, &m_levelRate5, &levelRate10Type, &m_levelRate10, &levelRate15Type, &m_levelRate15})
        *field = row[firstColumn++];
}

EquipPropType PieceBase::propertyOfType() const {
    if (hasOneProperty(m_type)) return propertyOf(m_type);
    eng::log("error type in getPropertyType.");
    // An index one past the properties, for which getProperty gives 0.
    return kEquipPropTotal;
}

EquipBaseInfo* EquipBaseInfo::createForMatrix(uint32_t id, std::string_view name, EquipGrade grade) {
    auto base = create();
    base->m_equipId = id;
    base->m_type = kEquipTypeMatrix;
    base->m_name = name;
    base->m_grade = grade;
    return base;
}

void EquipBaseInfo::load(const TableRow& row) {
    m_equipId = row[0];
    m_type = EquipType(row[1].value<uint32_t>());
    m_grade = EquipGrade(row[2].value<uint32_t>());
    m_name = row[3];
    m_desc = row[4];
    m_properties[kEquipPropHp] = row[5];
    m_properties[kEquipPropAttack] = row[6];
    m_properties[kEquipPropDefence] = row[7];
    m_properties[kEquipPropSpeed] = row[8];
    m_properties[kEquipPropDodge] = row[9];
    m_properties[kEquipPropCritical] = row[10];
    m_properties[kEquipPropBlock] = row[11];
    // Column 12 is not read.
    m_expGrow = row[13];
    m_grow = row[14];
    m_properties[kEquipPropHit] = row[15];
    m_quality = row[16];
    loadLevelRates(row, 17);
    m_burnItemNum = row[23];
    refineRate1Type = row[24];
    m_refineRate1 = row[25];
    refineRate2Type = row[26];
    m_refineRate2 = row[27];
}

EquipPropType EquipBaseInfo::getPropertyType() const {
    if (!isTreasure()) return propertyOfType();
    // The first property that is not 0 wins, in this order: with speed 0, dodge 5 and critical 3,
    // the answer is dodge.
    for (auto kind : {kEquipPropSpeed, kEquipPropDodge, kEquipPropCritical, kEquipPropBlock, kEquipPropHit})
        if (m_properties[kind]) return kind;
    eng::log("error prop");
    return kEquipPropTotal;
}

void JiwuBaseInfo::load(const TableRow& row) {
    m_eid = row[0];
    m_equipId = row[1];
    m_type = EquipType(row[2].value<uint32_t>());
    m_grade = EquipGrade(row[3].value<uint32_t>());
    m_level = row[4];
    // The order differs from the equipment table, where health comes before attack and defence.
    m_properties[kEquipPropAttack] = row[5];
    m_properties[kEquipPropDefence] = row[6];
    m_properties[kEquipPropHp] = row[7];
    loadLevelRates(row, 8);
    m_resId = row[14];
    m_name = row[15];
}

}  // namespace equip
