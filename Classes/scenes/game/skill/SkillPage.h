/*
 * Gathers the parts that pages about a skill share: the skill's box, description, trigger chance,
 * zone, level and ratio, and one sprite for each skill type. A derived page passes its own layout
 * to initWithLayout() and can then fill the texts and the ratio separately, the ratio for a given
 * level.
 */
#pragma once

#include "model/skill/Skill.h"
#include "scenes/game/common/gui/SkillBox.h"
#include "scenes/game/warrior/UnitPage.h"

/// What the details of every skill show: its texts, kind and strength.
class SkillPage : public WarriorPage {
public:
    void onEnter() override;

protected:
    bool initWithLayout(const char* layout);
    void showTexts(const skill::Skill* skill);
    void showRatio(const skill::Skill* skill, uint32_t level);
    void closeCallBack() { closeAs(kSkillInfoView); }

    Member<SkillBox> m_pSkillBox{this, "m_pSkillBox"};
    Member<Label> m_pDesc{this, "m_pDesc"};
    Member<Label> m_pTriggerProbability{this, "m_pTriggerProbability"};
    Member<Label> m_pZone{this, "m_pZone"};
    Member<BitmapLabel> m_pBigSkillLevel{this, "m_pBigSkillLevel"};
    Member<BitmapLabel> m_pAttackRatio{this, "m_pAttackRatio"};
    Members<Sprite, skill::kSkillTypes> m_pSkillTypes{this, "m_pSkillType", 0};
    Member<DButton> m_pSubmitButton{this, "m_pSubmitButton"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    // The handler is looked up by this string, so the key must match the name the layout uses.
    Callbacks m_callbacks{this, {{"closeCallBack", &SkillPage::closeCallBack}}};
};
