/*
 * Draws a skill in its box. Each update goes through showSkill, which clears the box and then
 * shows the parts that do not depend on the level; showLevel and the mark for a possible raise
 * come after it, because the clearing hides them.
 */
#include "scenes/game/common/gui/SkillBox.h"

#include "graphics/ShaderCache.h"
#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/item/ItemModel.h"
#include "model/skill/SkillModel.h"
#include "model/warrior/WarriorCurInfo.h"

namespace {

Sprite* makeIcon(const skill::Skill& skill, bool isLearned) {
    Sprite* icon = skill.getSid() ? resources()->getSkillIcon(int(skill.getSid())) : nullptr;
    if (!icon) return nullptr;
    if (!isLearned)
        icon->setShaderProgram(eng::ShaderCache::sharedShaderCache()->programForKey("shader_mask_gray"));
    icon->setScale(0.9f);
    return icon;
}

// Each held item counts as one point on top of the warrior's skill experience: with 100 needed, 60
// held and 40 gained are just enough. The sum is made in 64 bits so that it cannot wrap around.
bool canRaiseNow(const skill::Skill& skill, const warrior::WarriorCurInfo& warrior) {
    const uint32_t needed = models()->getSkillModel()->getSkillUpExp(skill.grade, warrior.getSlv());
    const uint32_t held = itemsHeld(configUnsigned("ITEM_NEILIDAN"));
    return !warrior.checkSkillLimit() && uint64_t(held) + warrior.getSexp() >= needed;
}

}  // namespace

void SkillBox::updateView(skill::Skill* skill, int8_t level) {
    showSkill(skill, level >= 0);
    // Level 0 counts as learned. showLevel reads m_skill, so it may run only after showSkill has
    // stored one.
    if (skill && level >= 0) showLevel(level);
}

void SkillBox::updateView(skill::Skill* skill, warrior::WarriorCurInfo* warrior) {
    updateView(skill, warrior ? int8_t(warrior->getSlv()) : kLocked);
    showIf(m_pCanEnhance, m_showCanEnhance && skill && warrior && canRaiseNow(*skill, *warrior));
}

void SkillBox::updateMatrixSkill(skill::Skill* skill, bool isUsable) {
    showSkill(skill, isUsable);
}

void SkillBox::reset() {
    m_skill = nullptr;
    hideAll({m_pNameBg, m_pSkillSprite, m_pSkillName, m_pSkillGrade, m_pUnForce, m_pCanEnhance});
    hideAll({m_pSkillUpLevel, m_pSkillLevel, m_pNodeLevel, m_pLevelNode});
}

void SkillBox::showSkill(skill::Skill* skill, bool isLearned) {
    // reset lets go of m_skill, which may be the very skill passed in; this reference keeps it
    // alive until it is stored again.
    Ref<skill::Skill> hold(skill);
    reset();
    fill(m_pSkillUpLevel, nullptr);
    fill(m_pSkillSprite, skill ? makeIcon(*skill, isLearned) : nullptr);
    if (!skill) return showIf(m_pNoneSkill, true);

    m_skill = skill;
    showIf({m_pNameBg, m_pSkillSprite, m_pSkillName, m_pSkillGrade}, true);
    setLabel(m_pSkillName, skill->getSkillName());
    tint(m_pSkillGrade, models()->getSkillModel()->getSkillColor(skill->grade));
    showIf(m_pUnForce, !isLearned && skill->getSid());
    showIf(m_pNodeLevel, isLearned);
}

void SkillBox::showLevel(int8_t level) {
    const bool isJoint = m_skill->isSpecial();
    showIf(m_pSkillUpLevel, isJoint);
    if (isJoint) fill(m_pSkillUpLevel, resources()->getUpLevel(level));
    // An ordinary skill shows its level as a number. A joint one shows a picture instead, so the
    // level node that showSkill has just turned on is hidden again.
    showIf({m_pSkillLevel, m_pNodeLevel}, !isJoint);
    setLabel(m_pSkillLevel, level);
    showIf(m_pLevelNode, m_pLevel && level != 0);
    setLabel(m_pLevel, level);
}
