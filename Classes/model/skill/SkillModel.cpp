/*
 * Loads four tables at start and answers questions about them. Skills, colours and zones are
 * looked up by id, while the level rows are searched by grade and level. Experience in those rows
 * is a running total, not the step from one level to the next.
 */
#include "model/skill/SkillModel.h"

using namespace skill;

bool SkillModel::init() {
    loadRecords<Skill>("data/skill/skill", m_skills);
    loadRecords<SkillUpInfo>("data/skill_lv/skill_lv_exp", m_levels);
    loadRecords<SkillColorConfig>("data/skill/skill_color", m_colors);
    loadRecords<SkillZoneInfo>("data/skill/skill_zone", m_zones);
    return Model::init();
}

Skill* SkillModel::getSkill(uint32_t skillId) const {
    return m_skills.get<Skill>(int32_t(skillId));
}

// The list belongs to the caller and loses its former content; null is ignored.
void SkillModel::getSpecialSkills(eng::Array* skills) const {
    if (!skills) return;
    skills->clear();
    for (auto skill : m_skills.each<Skill>())
        if (skill->isSpecial()) skills->add(skill);
}

SkillColorConfig* SkillModel::getSkillColorConfig(uint32_t grade) const {
    return m_colors.get<SkillColorConfig>(int32_t(grade));
}

eng::Color3 SkillModel::getSkillColor(uint32_t grade) const {
    auto colors = getSkillColorConfig(grade);
    return colors ? colors->color : eng::Color3{0, 0, 0};
}

SkillZoneInfo* SkillModel::getSkillZoneInfo(uint32_t zoneId) const {
    return m_zones.get<SkillZoneInfo>(int32_t(zoneId));
}

uint32_t SkillModel::getSkillUpExp(uint32_t grade, uint32_t level) const {
    // The row of a level holds what is needed to reach it, hence level + 1. At the last level no
    // row is found and the result is 0.
    auto next =
        m_levels.find<SkillUpInfo>([&](auto row) { return row->grade == grade && row->lv == level + 1; });
    return next ? next->exp : 0;
}

uint32_t SkillModel::getSkillUpTotalAmount(uint32_t grade, uint32_t level) const {
    // Level 1 is where a skill starts, so it costs nothing whatever the table says.
    if (level <= 1) return 0;
    uint32_t total = 0;
    for (auto row : m_levels.each<SkillUpInfo>())
        if (row->grade == grade && row->lv == level) total = row->exp;
    return total;
}

uint32_t SkillModel::getSkillLevelByExp(uint32_t skillId, uint32_t exp) const {
    auto skill = getSkill(skillId);
    if (!skill) return 0;
    // With totals of 100 for level 2 and 300 for level 3, an exp of 100 or 150 gives level 2. The
    // cap is needed because a level without a row costs 0 and would not stop the loop.
    uint32_t level = 1;
    while (level < kMaxLevel && getSkillUpExp(skill->grade, level) <= exp) ++level;
    return level;
}
