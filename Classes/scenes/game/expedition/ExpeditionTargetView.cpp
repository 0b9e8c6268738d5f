/*
 * Shows the enemies of one stage at their places and leads on to the choice of warriors. setInfo
 * fills the whole view, while a later event redraws just the formation. The choice opens in a
 * layer inside this view, which is why the back key is offered to that layer first.
 */
#include "scenes/game/expedition/ExpeditionTargetView.h"

#include "core/EventCenter.h"
#include "core/Log.h"
#include "model/expedition/ExpeditionModel.h"
#include "scenes/game/expedition/ExpeditionSelectView.h"

using namespace expedition;

namespace {

void showEnemy(WarriorExpeditionHead* head, const ExWarriorInfo& enemy) {
    Ref<warrior::WarriorCurInfo> warrior = warrior::WarriorCurInfo::create(enemy.getWid());
    if (!head || !warrior) return;
    head->setWarriorBaseInfo(warrior->getBaseInfo());
    head->setHpProgress(enemy.getHp());
    head->setReborn(enemy.getHp() == 0);
    head->showHead(enemy.getWid());
}

}  // namespace

bool ExpeditionTargetView::init() {
    if (!DPopup::init() ||
        !addLayout(this, "SN_ui/ccb/sn_yuanzheng/sn_yuanzheng_ckds", {expeditionHeadLoader()}))
        return false;
    // This popup stands on the screen's lower edge already, and with it those over it.
    m_popups->setPositionY(-heightShortfall() / 2);
    addChild(m_popups);
    closes(m_pDBtnClose, this);
    whenTapped(m_pStartBtn, this, &ExpeditionTargetView::callBackChallenge);
    eng::EventCenter::shared().add(this, &ExpeditionTargetView::updateFormation, "update expedition target");
    gameCenter()->addObserver(this, &ExpeditionTargetView::callBackClose, "start battle");
    return true;
}

void ExpeditionTargetView::setInfo(ExMatchInfo* stage) {
    m_stage = stage;
    if (!stage) return;
    setLabel(m_pTarName, stage->getName());
    setLabel(m_pLevel, stage->getLevel());
    setLabel(m_pMatchCount, "%u/%u", stage->getMatchId(), kStageCount);
    showEither(m_pVictory, m_pStartNode, isPassed());
    updateFormation();
}

bool ExpeditionTargetView::isPassed() const {
    // Stages are passed in the order of their ids: while the model stands at 5, stages 1 to 4 are
    // passed, and 5 and those after it are not.
    return m_stage && m_stage->getMatchId() < expeditionModel()->getMatchId();
}

void ExpeditionTargetView::updateFormation(Object*) {
    if (!m_stage) return;
    for (auto* enemy : m_stage->getWarriorInfos()->each<ExWarriorInfo>())
        if (const uint32_t place = enemy->getPosId() - 1; place < kPositions)
            showEnemy(m_pWarriors[place], *enemy);
}

void ExpeditionTargetView::callBackChallenge() {
    if (isPassed()) return eng::log("this match is challenged!");
    // Removes an earlier choice, so that two don't lie on top of each other.
    m_popups->removeAllChildren();
    m_popups->openPopup(eng::create<ExpeditionSelectView>());
}

void ExpeditionTargetView::onBackKey() {
    DPopup* upper = m_popups->getPopingUp();
    upper ? upper->onBackKey() : DPopup::onBackKey();
}
