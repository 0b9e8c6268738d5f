#pragma once

#include "scenes/game/skill/SkillPage.h"

/// A warrior's own skill, or that of a battle array.
class SkillInfo : public SkillPage {
public:
    bool init() override;
    void onEnter() override;
    /// Hides the way to the next level.
    void setViewOnly(bool isViewOnly);
    /// From now on the page belongs to an array.
    void setMatrixSkillInfo(skill::Skill* skill);

private:
    void updateWarriorInfo() override;
    void showSkill(const skill::Skill* skill, int level);
    void menuCallBack();

    bool m_isOfMatrix = false;

    Member<Label> m_pStory{this, "m_pStory"};
    Member<Node> m_pSkillLevelNode{this, "m_pSkillLevelNode"};
    Member<Node> m_pTitleHeroSkill{this, "m_pTitleHeroSkill"};
    Member<Node> m_pTitleMatrixSkill{this, "m_pTitleMatrixSkill"};
};
