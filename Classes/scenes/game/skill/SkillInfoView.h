#pragma once

#include "scenes/game/skill/SkillInfo.h"
#include "scenes/game/skill/SkillInfoSP.h"

/// The details of one of a warrior's skills. It stands on the screen's lower edge, like his other pages.
class SkillInfoView : public DLayer {
public:
    bool init() override;
    void onEnter() override;
    void setDelegate(WarriorDelegate* delegate);
    /// Without the way to the next level.
    void setSkillViewOnly(bool isViewOnly) { m_ownSkill->setViewOnly(isViewOnly); }
    /// His own skill; any other id stands for the one that he has with his partners.
    void setSkillInfo(warrior::WarriorCurInfo* warrior, uint32_t skillId);
    /// The id as `showInfoView` gives it, in an `Integer`.
    void setSkillInfo(warrior::WarriorCurInfo* warrior, Object* skillId);

private:
    void show(SkillPage* page, warrior::WarriorCurInfo* warrior);

    Ref<SkillInfo> m_ownSkill;
    Ref<SkillInfoSP> m_jointSkill;
};
