/*
 * Shows one warrior with the number of his souls and the time his protection lasts, or a blank
 * place for null. setData() draws what stays the same and moves the observer to the new warrior;
 * updateView() redraws the souls at each of his updates. The effect exists only while the node is
 * on the scene.
 */
#include "scenes/game/soulhunter/SoulHunterWarriorView.h"

#include "model/warrior/SoulInfo.h"
#include "model/warrior/WarriorModel.h"

void SoulHunterWarriorView::onEnter() {
    fill(m_pEffectNode, resources()->getUIAnimate("soul"));
    Node::onEnter();
}

void SoulHunterWarriorView::onExit() {
    fill(m_pEffectNode, nullptr);
    Node::onExit();
}

void SoulHunterWarriorView::setData(warrior::WarriorCurInfo* warrior) {
    // Places are reused, so the former warrior must stop reporting here before he is replaced.
    if (m_warrior) m_warrior->removeObserver(this, "update warriorInfo");
    m_warrior = warrior;
    // An empty place stays as it is.
    if (warrior) setVisible(true);
    showIf({m_pSnatchMenuItem, m_pBgGrade, m_pAvatorContainer, m_pSoulNum, m_pSoulNumBg}, warrior);
    lodge(m_pAvatorContainer,
          warrior ? resources()->getWarriorIcon50ForSoulHunter(int(warrior->getAvatarId())) : nullptr);
    setLabel(m_pName, warrior ? warrior->getBaseInfo()->getWarriorName() : "? ? ?");
    // Also runs for an empty place, to clear the numbers of the warrior shown before.
    updateView();
    if (!warrior) return;
    warrior->addObserver(this, &SoulHunterWarriorView::updateView, "update warriorInfo");
    tint(m_pBgGrade, warriors()->getWarriorColorByWid(warrior->getWid()));
}

void SoulHunterWarriorView::updateView() {
    const warrior::SoulInfo* souls = m_warrior ? warriors()->getSoulInfoByWID(m_warrior->getWid()) : nullptr;
    setLabel(m_pSoulNum, souls ? souls->getNum() : 0);
    setLabel(m_pProtectLeftTime,
             souls ? TimeUtil::getSeconds2String(int32_t(souls->getHpts()), "%H:%M") : "");
    showIf(m_pProtectOn, souls && souls->getHpts());
}
