/*
 * Reads the skill table once in init() and answers lookups from the stored records.
 */
#include "model/SkillModel.h"

void skill::Skill::load(const TableRow& row) {
    sid = row[0];
    name = row[1];
    wid1 = row[6];
    wid2 = row[7];
    wid3 = row[8];
    // The number is stored even when this flag is off; getResId() then hides it behind 0.
    have_resource = row[15];
    m_resId = row[18];
}

bool SkillModel::init() {
    loadRecords<skill::Skill>("data/skill/skill", m_skills);
    return Model::init();
}

skill::Skill* SkillModel::getSkill(uint32_t skillId) const {
    return m_skills.get<skill::Skill>(int32_t(skillId));
}

// Hands out the stored records themselves.
void SkillModel::getSpecialSkills(eng::Array* skills) const {
    for (auto& entry : m_skills) {
        auto skill = eng::as<skill::Skill>(entry.value.get());
        if (skill->isSpecial()) skills->add(skill);
    }
}
