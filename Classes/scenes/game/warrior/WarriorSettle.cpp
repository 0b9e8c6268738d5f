#include "scenes/game/warrior/WarriorSettle.h"

#include "managers/TipsManager.h"
#include "scenes/game/Game.h"
#include "scenes/game/warrior/WarriorLook.h"

// --- what they share ---

bool WarriorSettlePage::initWithLayout(const char* layout, const char* effect) {
    m_effect = effect;
    return DLayerModal::init() && addLayout(this, layout);
}

void WarriorSettlePage::onEnter() {
    DLayerModal::onEnter();
    if (m_warrior && m_warrior->getBaseInfo())
        updateWarriorSettle();
    else
        BaseTips::error(tr("WarriorInfoError"));
}

void WarriorSettlePage::updateWarriorSettle() {
    m_card.show(m_warrior, resources()->getUnitAnimate2X(int(m_warrior->getAvatarId())));
    fill(m_pEffectNode, resources()->getUIAnimate(m_effect));
    showFinalValues({m_pAttack, m_pDefence, m_pHp, m_pSpeed}, m_warrior);
}

// --- recruited ---

bool RecruitSettleView::init() {
    if (!initWithLayout("SN_ui/ccb/sn_zhaomu_cg/sn_zhaomu", "zhaomu_success")) return false;
    whenTapped(m_pDBtnView, this, &RecruitSettleView::viewCallback);
    return true;
}

void RecruitSettleView::onEnter() {
    game()->setNavigatorVisable(true);
    WarriorSettlePage::onEnter();
}

void RecruitSettleView::onExit() {
    m_details->close();
    game()->setNavigatorVisable(true);
    WarriorSettlePage::onExit();
}

void RecruitSettleView::updateWarriorSettle() {
    WarriorSettlePage::updateWarriorSettle();
    m_pWarriorGradeBg->setWarriorGrade(m_warrior->getColorGrade());
}

void RecruitSettleView::viewCallback() {
    if (m_warrior) showDetails(m_details, nullptr, m_warrior);
}

void RecruitSettleView::menuCallBack() {
    m_delegate ? m_delegate->closeInfoView(kRecruitSettleView) : removeFromParent();
}

void RecruitSettleView::onBackKey() {
    if (!m_details->close()) menuCallBack();
}

// --- growth received ---

void WarriorTransForceSettleView::onEnter() {
    game()->setNavigatorVisable(false);
    WarriorSettlePage::onEnter();
}

void WarriorTransForceSettleView::onExit() {
    game()->setNavigatorVisable(true);
    WarriorSettlePage::onExit();
}

void WarriorTransForceSettleView::menuCallBack() {
    if (m_delegate) m_delegate->showInfoView(kTransForceView, m_warrior, nullptr);
}
