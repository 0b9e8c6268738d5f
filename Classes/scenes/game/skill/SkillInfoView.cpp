/*
 * Holds a page for the warrior's own skill and one for the joint skill, and shows whichever fits
 * the given id.
 */
#include "scenes/game/skill/SkillInfoView.h"

bool SkillInfoView::init() {
    // Both pages exist from the start, so the delegate and the view-only mode can be set before a
    // skill is chosen.
    return DLayer::init() && createOnce(m_ownSkill) && createOnce(m_jointSkill);
}

void SkillInfoView::onEnter() {
    standAt(this, ScreenPlace::LowerEdge);
    DLayer::onEnter();
}

void SkillInfoView::setDelegate(WarriorDelegate* delegate) {
    m_ownSkill->setDelegate(delegate);
    m_jointSkill->setDelegate(delegate);
}

void SkillInfoView::setSkillInfo(warrior::WarriorCurInfo* warrior, uint32_t skillId) {
    const warrior::WarriorBaseInfo* base = warrior ? warrior->getBaseInfo() : nullptr;
    // Without a warrior the choice falls on the own skill's page.
    const bool isOwn = !base || base->getSkillId() == skillId;
    isOwn ? show(m_ownSkill, warrior) : show(m_jointSkill, warrior);
}

void SkillInfoView::setSkillInfo(warrior::WarriorCurInfo* warrior, Object* skillId) {
    auto id = eng::as<eng::Integer>(skillId);
    // An object that is no Integer counts as id 0.
    setSkillInfo(warrior, id ? id->getUnsigned() : 0);
}

void SkillInfoView::show(SkillPage* page, warrior::WarriorCurInfo* warrior) {
    // The page gets its warrior before it is put into the view.
    page->setWarrior(warrior);
    fill(this, page);
}
