/*
 * Fills the descriptions of warriors and pets from table rows by fixed column numbers; a warrior's
 * row goes into its defaults, and restoreDefaults copies these into the values in use.
 */
#include "model/warrior/BaseInfo.h"

#include "core/Values.h"

namespace warrior {

BasicValues BasicValues::read(const TableRow& row, size_t first) {
    return {row[first], row[first + 1], row[first + 2], row[first + 3], row[first + 4], row[first + 5]};
}

void WarriorBaseInfo::load(const TableRow& row) {
    m_id = row[0];
    m_name = row[1].text();
    m_desc = row[2].text();
    m_colorGrade = WarriorGrade(row[3].value<int32_t>());
    m_realGrade = row[4];
    m_default = BasicValues::read(row, 5);
    // The six columns from 5 end at 10, so speed is read apart, from column 11.
    m_default.speed = row[11];
    m_location = row[12];
    m_defaultSkillId = row[13];
    m_spSkillId = row[14];
    m_showInEquipFate = row[15].value<int>() == 1;
    resId = row[16];
    m_attackDamageDelay = row[17].value<float>() / 1000;
    hasResId = row[19].value<int>() == 1;
    m_quality = row[20];
    m_flipRes = row[21];
    m_flipDialogRes = row[22];
    restoreDefaults();
}

void WarriorBaseInfo::restoreDefaults() {
    m_basic = m_default;
    m_skillId = m_defaultSkillId;
}

void PetBaseInfo::load(const TableRow& row) {
    m_id = row[0];
    m_colorGrade = WarriorGrade(row[1].value<int32_t>());
    m_name = row[2].text();
    m_talentId = row[3];
    m_basic = BasicValues::read(row, 4);
    // Emptied first, so that a second load leaves three entries and not six; zeros are kept.
    m_equipTypes->clear();
    for (size_t column : {10, 11, 12}) m_equipTypes->add(eng::Integer::create(row[column]));
    m_upgradedTalentId = row[13];
}

}  // namespace warrior
