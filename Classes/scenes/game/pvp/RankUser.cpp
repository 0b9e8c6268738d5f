/*
 * Fills one figure of the arena from the target it is handed, hides it when there is none, and
 * passes a tap on to the delegate together with that target.
 */
#include "scenes/game/pvp/RankUser.h"

#include "model/pvp/PvpModel.h"

void RankUser::setTargetInfo(pvp::ChTargetInfo* target) {
    m_target = target;
    setVisible(target);
    if (target) updateView();
}

void RankUser::updateView() {
    const uint32_t rank = m_target->getRank();
    setLabel(m_pBMFRank, rank);
    setLabel(m_pTTFName, m_target->getName());
    setLabel(m_pTTFPoint, m_target->getPointGrow());
    fill(m_pNodeHead, resources()->getWarriorIcon25PForPvp(int(m_target->getAvatarId())));
    // The bound counts as top: a rank equal to countTopRanks() still gets the top node.
    showEither(m_pNodeTop, m_pNodeBottom, rank <= PvpModel::countTopRanks());
    showEither(m_pMyStone, m_pOthersStone, rank == arena()->getChallengeInfo()->getRank());
}

void RankUser::callBackTouch() {
    if (m_delegate) m_delegate->showTargetInfo(m_target);
}
