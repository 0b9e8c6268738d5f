/*
 * Declares the page on which a warrior's skill is raised. setWarriorInfo() supplies the warrior
 * that the rest depends on: the levels, the ratios and the price are derived from it whenever they
 * are drawn, and no copy of them is kept. The submit button sends the request, and its answer
 * comes back to upgradeCallBack().
 */
#pragma once

#include "model/skill/Skill.h"
#include "scenes/game/common/gui/SkillBox.h"
#include "scenes/game/warrior/UnitPage.h"

/// Raises a warrior's own skill by a level at a time, for an item for each point of experience that is
/// missing.
class SkillUpgradeView : public WarriorPage {
public:
    bool init() override;
    void onEnter() override;
    void setWarriorInfo(warrior::WarriorCurInfo* warrior) { setWarrior(warrior); }

private:
    void updateWarriorInfo() override;
    // A key for tr(), shown as an error when the warrior has no skill to display.
    const char* errorText() const override { return "SkillInfoError"; }
    void showLevels(const skill::Skill* skill);
    void updateItems();
    /// Null when the tables lack it.
    skill::Skill* getSkill() const;
    // Zero has three causes: no skill, the limit reached, or enough experience already.
    uint32_t missingExperience() const;

    void menuCallBack();
    void upgradeCallBack(const Json::Value& request, const Json::Value& answer);
    void closeCallBack() { closeAs(kSkillUpgradeView); }

    // Weak, because the effect is removed once it has played and may be gone at the next use.
    WeakRef<sp::Armature> m_effect;

    Member<SkillBox> m_pSkillBox{this, "m_pSkillBox"};
    Members<Node, skill::kSkillTypes> m_pSkillTypes{this, "m_pSkillType", 0};
    Member<BitmapLabel> m_pBigSkillLevel{this, "m_pBigSkillLevel"};
    Member<BitmapLabel> m_pCurUpLevel{this, "m_pCurUpLevel"};
    Member<BitmapLabel> m_pToUpLevel{this, "m_pToUpLevel"};
    Member<BitmapLabel> m_pCurProps{this, "m_pCurProps"};
    Member<BitmapLabel> m_pToProps{this, "m_pToProps"};
    // What it takes
    Member<Node> m_pIconContainer{this, "m_pIconContainer"};
    Member<Label> m_pItemName{this, "m_pItemName"};
    Member<BitmapLabel> m_pNeedCount{this, "m_pNeedCount"};
    Member<BitmapLabel> m_pCurrentCount{this, "m_pCurrentCount"};

    Member<Node> m_pEffectNode{this, "m_pEffectNode"};
    Member<DButton> m_pSubmitButton{this, "m_pSubmitButton"};
    Member<DButton> m_pReturnButton{this, "m_pReturnButton"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Callbacks m_callbacks{this, {{"closeCallBack", &SkillUpgradeView::closeCallBack}}};
};
