/*
 * Shows a skill with its story, level and box, in one of two modes. For a warrior,
 * updateWarriorInfo reads the skill from his data; for an array, setMatrixSkillInfo is given the
 * skill and no warrior is involved.
 */
#include "scenes/game/skill/SkillInfo.h"

#include "managers/DataManager.h"
#include "model/skill/SkillModel.h"
#include "model/warrior/WarriorModel.h"

bool SkillInfo::init() {
    if (!initWithLayout("SN_ui/ccb/sn_jineng/SN_jinengjieshao")) return false;
    whenTapped(m_pSubmitButton, this, &SkillInfo::menuCallBack);
    return true;
}

void SkillInfo::onEnter() {
    // An array's page has no warrior, so it passes over what SkillPage does on entering, the
    // simple bar included. The mode therefore has to be set before the page enters.
    m_isOfMatrix ? DLayer::onEnter() : SkillPage::onEnter();
}

void SkillInfo::setViewOnly(bool isViewOnly) {
    showIf(m_pSubmitButton->getParent(), !isViewOnly);
}

void SkillInfo::updateWarriorInfo() {
    const uint32_t skillId = m_warrior->getBaseInfo()->getSkillId();
    skill::Skill* skill = models()->getSkillModel()->getSkill(skillId);
    if (!skill) return BaseTips::error(tr("SkillInfoError"));
    m_pSkillBox->updateView(skill, int8_t(m_warrior->getSlv()));
    showSkill(skill, m_warrior->getSlv());
    showRatio(skill, m_warrior->getSlv());
    // At the skill's limit there is no next level to go to.
    enableIf(m_pSubmitButton, !m_warrior->checkSkillLimit());
}

void SkillInfo::setMatrixSkillInfo(skill::Skill* skill) {
    m_isOfMatrix = true;
    showEither(m_pTitleMatrixSkill, m_pTitleHeroSkill, true);
    showIf(m_pSkillLevelNode, false);
    m_pSkillBox->updateMatrixSkill(skill, true);
    // An array's skill is always shown at level 1, and its attack ratio is not filled in.
    showSkill(skill, 1);
}

void SkillInfo::showSkill(const skill::Skill* skill, int level) {
    showTexts(skill);
    setLabel(m_pStory, skill->story);
    setLabel(m_pBigSkillLevel, level);
}

void SkillInfo::menuCallBack() {
    // Only the player's own warrior can go on to the upgrade; for others the tap does nothing.
    if (m_delegate && warriors()->isMyWarrior(m_warrior))
        m_delegate->showInfoView(kSkillUpgradeView, m_warrior, nullptr);
}
