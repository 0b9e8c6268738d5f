/*
 * Shows a warrior's skill at its present and next level and trades items for the step between
 * them. updateWarriorInfo() redraws the whole page from m_warrior, while a change in the item
 * count redraws just the cost through updateItems(). A tap on submit reaches menuCallBack(), which
 * weighs the items held against missingExperience() and posts either a shortage notice or the
 * request. upgradeCallBack() only plays the effect and sound; it does not touch the numbers.
 */
#include "scenes/game/skill/SkillUpgradeView.h"

#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/item/ItemModel.h"
#include "model/skill/SkillModel.h"
#include "network/HttpClient.h"
#include "scenes/game/warrior/WarriorLook.h"

namespace {

uint32_t skillItem() {
    return configUnsigned("ITEM_NEILIDAN");
}

std::string ratioText(const skill::Skill* skill, uint32_t level) {
    // The ratio is a fraction: 1.25 becomes "x125%". The width of three pads smaller values, so
    // 0.8 becomes "x 80%".
    return eng::format("x%3.0f%%", skill->getAttackRatio(level) * 100);
}

}  // namespace

bool SkillUpgradeView::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_jineng/SN_jinengshengji")) return false;
    whenTapped(m_pSubmitButton, this, &SkillUpgradeView::menuCallBack);
    whenTapped(m_pReturnButton, this, &SkillUpgradeView::closeCallBack);
    whenTapped(m_pCloseButton, this, &SkillUpgradeView::closeCallBack);
    return true;
}

void SkillUpgradeView::onEnter() {
    // An effect still left from an earlier stay must not show up again with the page.
    if (m_effect) m_effect->removeFromParent();
    WarriorPage::onEnter();
    models()->getItemModel()->listenOnScene(this, &SkillUpgradeView::updateItems, "update itemNum");
    showSimpleBar(this);
}

skill::Skill* SkillUpgradeView::getSkill() const {
    const warrior::WarriorBaseInfo* base = m_warrior ? m_warrior->getBaseInfo() : nullptr;
    return base ? models()->getSkillModel()->getSkill(base->getSkillId()) : nullptr;
}

uint32_t SkillUpgradeView::missingExperience() const {
    const skill::Skill* skill = getSkill();
    // Without a warrior getSkill() is null, so this test also keeps m_warrior from being read as
    // null.
    if (!skill || m_warrior->checkSkillLimit()) return 0;
    const uint32_t needed = models()->getSkillModel()->getSkillUpExp(skill->grade, m_warrior->getSlv());
    // Both values are unsigned, so they are compared before subtracting. With 500 needed and 320
    // gathered 180 are missing; with 600 gathered the difference would wrap round, hence the 0.
    return needed > m_warrior->getSexp() ? needed - m_warrior->getSexp() : 0;
}

void SkillUpgradeView::updateWarriorInfo() {
    skill::Skill* skill = getSkill();
    // Comes before the early return, so that a page without a skill also gets its button disabled.
    enableIf(m_pSubmitButton, skill && !m_warrior->checkSkillLimit());
    if (!skill) return BaseTips::error(tr(errorText()));
    m_pSkillBox->updateView(skill, int8_t(m_warrior->getSlv()));
    showOnly(m_pSkillTypes, skill->type);
    showLevels(skill);
    updateItems();
}

void SkillUpgradeView::showLevels(const skill::Skill* skill) {
    const uint32_t level = m_warrior->getSlv();
    const bool isLast = m_warrior->checkSkillLimit();
    setLabel(m_pBigSkillLevel, level);
    setLabel(m_pCurUpLevel, level);
    // At the limit there is no next level: the present one is repeated and its ratio below stays
    // blank.
    setLabel(m_pToUpLevel, isLast ? level : level + 1);
    setLabel(m_pCurProps, ratioText(skill, level));
    setLabel(m_pToProps, isLast ? "" : ratioText(skill, level + 1));
}

void SkillUpgradeView::updateItems() {
    const uint32_t item = skillItem();
    fill(m_pIconContainer, resources()->getItemIcon40P(int(item)));
    setLabel(m_pItemName, models()->getItemModel()->getItemName(item));
    setLabel(m_pNeedCount, "X%d", missingExperience());
    setLabel(m_pCurrentCount, itemsHeld(item));
}

void SkillUpgradeView::menuCallBack() {
    if (!getSkill()) return;
    if (itemsHeld(skillItem()) < missingExperience())
        return postToGame("not enough items", eng::Integer::create(int32_t(skillItem())));
    gameServer()->upgradeSkill(m_warrior->getWid(), {this, &SkillUpgradeView::upgradeCallBack});
}

void SkillUpgradeView::upgradeCallBack(const Json::Value&, const Json::Value& answer) {
    // The answer may arrive after the page has left the scene; then there is nothing to play.
    if (!succeeded(answer) || !isRunning()) return;
    // A quick second upgrade replaces the effect of the first instead of playing over it.
    if (m_effect) m_effect->removeFromParent();
    m_effect = resources()->getUIAnimate("skillupgrade");
    playAndRemove(m_pEffectNode, m_effect);
    playSfx("skill_lvup");
}
