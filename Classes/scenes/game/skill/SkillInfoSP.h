#pragma once

#include "scenes/game/skill/SkillPage.h"

/// A joint skill, which needs the warrior's partners beside him.
class SkillInfoSP : public SkillPage {
public:
    bool init() override;

private:
    void updateWarriorInfo() override;
    void showPartners(const skill::Skill* skill);
    void showStrength(skill::Skill* skill);

    Member<Label> m_pWarNum{this, "m_pWarNum"};
    Member<Node> m_pWarContainer{this, "m_pWarContainer"};
    // A joint skill has no level of its own.
    Member<Node> m_pNodeLevel{this, "m_pNodeLevel"};
};
