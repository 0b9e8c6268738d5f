/*
 * Declares a box that displays one skill and holds a reference to it. The public updates differ in
 * where the level comes from: the caller, a warrior, or nowhere. All of them replace the whole
 * content, so nothing from an earlier skill has to be cleared by the owner.
 */
#pragma once

#include "model/skill/Skill.h"
#include "scenes/game/common/Screen.h"

namespace warrior {
class WarriorCurInfo;
}

/// A skill's icon with its name, grade and level. No skill shows the placeholder.
class SkillBox : public Node, public LayoutOwner {
public:
    // Any negative level means not learned; this value is passed when there is no warrior to take
    // a level from.
    static constexpr int8_t kLocked = -1;

    /// Below level 0 the skill is not learned yet.
    void updateView(skill::Skill* skill, int8_t level);
    /// At the warrior's level, marked when the player can raise that now.
    void updateView(skill::Skill* skill, warrior::WarriorCurInfo* warrior);
    /// That of a battle array has no level.
    void updateMatrixSkill(skill::Skill* skill, bool isUsable);
    // Lets go of the skill and hides its parts. Unlike an update with null, it does not turn on
    // the placeholder.
    void reset();

    // Null after reset or an update without a skill.
    skill::Skill* getSkillInfo() const { return m_skill; }
    bool getShowCanEnhance() const { return m_showCanEnhance; }
    // Takes effect at the next update with a warrior; a mark already on screen does not change.
    void setShowCanEnhance(bool show) { m_showCanEnhance = show; }

    Node* getSkillGrade() const { return m_pSkillGrade; }
    Node* getSkillSprite() const { return m_pSkillSprite; }
    BitmapLabel* getSkillName() const { return m_pSkillName; }
    Node* getSkillUpLevel() const { return m_pSkillUpLevel; }
    MenuItem* getTouchMenu() const { return m_pTouchMenu; }
    BitmapLabel* getSkillLevel() const { return m_pSkillLevel; }
    Sprite* getUnForce() const { return m_pUnForce; }
    Node* getNameBg() const { return m_pNameBg; }
    Node* getNoneSkill() const { return m_pNoneSkill; }
    Node* getCanEnhance() const { return m_pCanEnhance; }

private:
    void showSkill(skill::Skill* skill, bool isLearned);
    // Needs a skill in m_skill, as it reads it without a check.
    void showLevel(int8_t level);

    Ref<skill::Skill> m_skill;
    bool m_showCanEnhance = true;

    Member<Node> m_pSkillGrade{this, "m_pSkillGrade"};
    Member<Node> m_pSkillSprite{this, "m_pSkillSprite"};
    Member<BitmapLabel> m_pSkillName{this, "m_pSkillName"};
    Member<Node> m_pSkillUpLevel{this, "m_pSkillUpLevel"};
    Member<MenuItem> m_pTouchMenu{this, "m_pTouchMenu"};
    Member<BitmapLabel> m_pSkillLevel{this, "m_pSkillLevel"};
    Member<Sprite> m_pUnForce{this, "m_pUnForce"};
    Member<Node> m_pNameBg{this, "m_pNameBg?"};
    Member<Node> m_pNoneSkill{this, "m_pNoneSkill"};
    Member<Node> m_pCanEnhance{this, "m_pCanEnhance"};
    Member<Node> m_pNodeLevel{this, "m_pNodeLevel"};
    // The level node is shown only if this label exists and the level is not 0.
    Member<BitmapLabel> m_pLevel{this, "m_pLevel?"};
    Member<Node> m_pLevelNode{this, "m_pLevelNode?"};
};

using SkillBoxLoader = eng::LoaderOf<SkillBox>;
