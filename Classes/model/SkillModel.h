#pragma once

#include "model/Model.h"
#include "model/ValueObjcet.h"

namespace skill {

/// A skill as the tables describe it.
class Skill : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t getSid() const { return sid; }
    const std::string& getSkillName() const { return name; }
    /// The number of the battle animation of its own, 0 when it has none.
    uint32_t getResId() const { return have_resource ? m_resId : 0; }
    /// A joint skill, which needs its partners.
    bool isSpecial() const { return wid1 || wid2 || wid3; }

    uint32_t sid = 0;
    std::string name;
    uint32_t wid1 = 0, wid2 = 0, wid3 = 0;
    bool have_resource = false;

private:
    uint32_t m_resId = 0;
};

}  // namespace skill

/// The table of skills.
class SkillModel : public Model {
public:
    bool init() override;
    /// Null for an unknown skill.
    skill::Skill* getSkill(uint32_t skillId) const;
    /// Appends every joint skill.
    void getSpecialSkills(eng::Array* skills) const;
    /// Every skill by its id.
    const eng::Dictionary& getSkills() const { return m_skills; }

private:
    eng::Dictionary m_skills;
};
