/*
 * Shows a target of the arena in a popup and lets the player challenge him or look at his whole
 * line-up. setInfo has to come before onEnter: it picks the line-up that onEnter fetches and
 * observes. The record is shown at once, while the warriors and the battle array follow when the
 * line-up announces them. Both actions go to the delegate, and then the popup closes.
 */
#include "scenes/game/pvp/PvpTargetView.h"

#include <algorithm>

#include "managers/DataManager.h"
#include "model/equip/EquipModel.h"
#include "model/pvp/PvpModel.h"
#include "model/user/UserModel.h"

using otherFormation::FormationInfo;

namespace {

// A user id of 0 marks a robot, whose line-up is found by its formation's id, its level and its
// rank; without a formation, 0 is passed as the id.
FormationInfo* lineUpOf(const pvp::ChTargetInfo& target) {
    OtherFormationModel* lineUps = models()->getOtherFormationModel();
    if (target.getUserId() != 0) return lineUps->getForamtionInfoByUid(target.getUserId());
    const otherFormation::RobotFormationInfo* robot = target.getRobotFormation();
    return lineUps->getRobotFormationInfoByFid(robot ? robot->getId() : 0, target.getLevel(),
                                               target.getRank());
}

// In percent: 3 wins and 1 defeat give 75. Without any fight it is 0, which avoids a division by
// zero.
float winRate(const pvp::ChTargetInfo& target) {
    const float wins = float(target.getWin()), fights = wins + float(target.getLose());
    return fights > 0 ? wins / fights * 100 : 0;
}

}  // namespace

bool PvpTargetView::init() {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_lunjian/SN_lunjian_chakan", {warriorHeadLoader()}))
        return false;
    closes(m_pDBtnClose, this);
    whenTapped(m_pDBtnChallenge, this, &PvpTargetView::callBackChallenge);
    whenTapped(m_pDBtnView, this, &PvpTargetView::callBackView);
    return true;
}

void PvpTargetView::setInfo(pvp::ChTargetInfo* target) {
    m_target = target;
    // Kept as a member because the later updates and both buttons read it.
    m_lineUp = lineUpOf(*target);
    setLabel(m_pTTFName, target->getName());
    setLabel(m_pBMFWin, target->getWin());
    setLabel(m_pBMFLose, target->getLose());
    setLabel(m_pBMFRate, "%.1f%%", winRate(*target));
    setLabel(m_pLevel, target->getVipLevel());
    showIf(m_pLevel->getParent(), target->getVipLevel() != 0);
    // Only players can be viewed, not robots, whose user id is 0.
    enableIf(m_pDBtnView, target->getUserId() != 0);
    enableIf(m_pDBtnChallenge, canChallenge());
}

/// Among the ten best everybody may challenge everybody else; below them only better ranks count.
bool PvpTargetView::canChallenge() const {
    const uint32_t own = arena()->getChallengeInfo()->getRank(), rank = m_target->getRank();
    if (!arena()->isTarget(rank)) return false;
    // The worse of both ranks decides. From rank 15, rank 12 may be challenged and rank 18 may
    // not; from rank 8, rank 12 may not. Ranks 3 and 7 are both among the ten, so either may
    // challenge the other, and only the player himself is ruled out.
    if (std::max(own, rank) > pvp::kTopTen) return rank < own;
    return m_target->getUserId() != player()->getUserId();
}

void PvpTargetView::onEnter() {
    DPopup::onEnter();
    models()->getOtherFormationModel()->fetch(*m_lineUp);
    m_lineUp->observeOnScene(this, &PvpTargetView::updateFormation, "update otherformation");
    m_lineUp->observeOnScene(this, &PvpTargetView::updateMatrix, "update otherformation matrix");
}

// --- the line-up ---

void PvpTargetView::updateFormation() {
    if (!m_lineUp->isFresh()) return;
    const eng::Array& positions = m_lineUp->getPositions();
    // Stops before the last head, which is kept for the battle array. With fewer than nine
    // positions the remaining heads stay as they are.
    for (size_t i = 0; i < std::min(positions.count(), kArray); ++i)
        showWarrior(*m_pWarriors[i], positions.at<formation::PositionInfo>(i)->getWarriorId());
    setLabel(m_pBMFFight, m_lineUp->getFormationTotalForce());
}

void PvpTargetView::showWarrior(WarriorHead& head, uint32_t warriorId) {
    auto* warrior = warrior::WarriorCurInfo::create(warriorId);
    // An id that yields no warrior leaves the head untouched.
    if (!warrior) return;
    head.setWarriorBaseInfo(warrior->getBaseInfo());
    head.showHead(warriorId);
    // The base info is the same for everybody; whether this warrior is reborn depends on the
    // line-up's own data, which may lack him.
    const auto* own = m_lineUp->getWarriorPropInfoByWid(warriorId);
    head.setReborn(own && own->getIsReincarnation() != 0);
}

void PvpTargetView::updateMatrix() {
    const uint32_t arrayId = m_lineUp->getMatrixId();
    const equip::EquipBaseInfo* base = equips()->getEquipBaseInfoByID(arrayId);
    // Without a battle array the id is 0: the picture is removed, and the head behind it gets
    // colour 0.
    fill(m_pMatrixContainer, arrayId ? resources()->getEquipIcon30P(int(arrayId)) : nullptr);
    m_pWarriors[kArray]->setColor(base ? base->getEquipGrade() : 0);
}

// --- buttons ---

void PvpTargetView::callBackChallenge() {
    models()->getOtherFormationModel()->setCurrentWarriorId(m_lineUp->getID());
    // Neither flag is set: this is a challenge to the given target, not to the boss or the arena's
    // robot.
    if (m_delegate) m_delegate->willChallenge(m_target, false, false);
    closePopup();
}

void PvpTargetView::callBackView() {
    if (m_delegate) m_delegate->showOtherFormation(m_lineUp);
    closePopup();
}
