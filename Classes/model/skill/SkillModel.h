#pragma once

#include "model/Model.h"
#include "model/skill/Skill.h"

/// The tables of skills: what they do, their levels, colours and zones. What is unknown is null or 0.
class SkillModel : public Model {
public:
    static constexpr uint32_t kMaxLevel = 20;

    bool init() override;

    skill::Skill* getSkill(uint32_t skillId) const;
    /// Every skill by its id.
    const eng::Dictionary& getSkills() const { return m_skills; }
    /// Fills the list with the joint skills, in the order of the table.
    void getSpecialSkills(eng::Array* skills) const;
    /// The lowest up-level among the partners of a joint skill; -1 unless all of them are placed.
    int8_t getSpecialSkillLv(const skill::Skill* skill) const;

    skill::SkillColorConfig* getSkillColorConfig(uint32_t grade) const;
    eng::Color3 getSkillColor(uint32_t grade) const;
    skill::SkillZoneInfo* getSkillZoneInfo(uint32_t zoneId) const;
    /// Every zone by its id.
    const eng::Dictionary& getSkillZones() const { return m_zones; }

    /// The total experience needed for the level after this one.
    uint32_t getSkillUpExp(uint32_t grade, uint32_t level) const;
    /// The total experience needed for this level.
    uint32_t getSkillUpTotalAmount(uint32_t grade, uint32_t level) const;
    uint32_t getSkillLevelByExp(uint32_t skillId, uint32_t exp) const;

private:
    eng::Dictionary m_skills, m_colors, m_zones;
    eng::Array m_levels;
};
