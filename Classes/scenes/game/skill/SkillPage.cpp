/*
 * Holds what the skill pages share: the layout with its close button, the bar on entering, and the
 * labels for texts and attack ratio.
 */
#include "scenes/game/skill/SkillPage.h"

#include "managers/DataManager.h"
#include "model/skill/SkillModel.h"
#include "scenes/game/warrior/WarriorLook.h"

bool SkillPage::initWithLayout(const char* layout) {
    if (!DLayer::init() || !addLayout(this, layout)) return false;
    whenTapped(m_pCloseButton, this, &SkillPage::closeCallBack);
    return true;
}

void SkillPage::onEnter() {
    WarriorPage::onEnter();
    showSimpleBar(this);
}

void SkillPage::showTexts(const skill::Skill* skill) {
    const skill::SkillZoneInfo* zone = models()->getSkillModel()->getSkillZoneInfo(skill->zone);
    setLabel(m_pDesc, skill->desc);
    setLabel(m_pTriggerProbability, skill->trigger_probability);
    // A skill whose zone is unknown gets an empty label, not the one of an earlier skill.
    setLabel(m_pZone, zone ? zone->desc : "");
    showOnly(m_pSkillTypes, skill->type);
}

void SkillPage::showRatio(const skill::Skill* skill, uint32_t level) {
    // The ratio is a fraction: 1.25 reads "125%", and 0.5 is padded with a blank to three places.
    setLabel(m_pAttackRatio, "%3.0f%%", skill->getAttackRatio(level) * 100);
}
