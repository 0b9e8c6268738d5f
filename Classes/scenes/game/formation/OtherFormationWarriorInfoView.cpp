/*
 * Draws one page of another player's line-up from its warrior record, or the default picture while
 * there is none. Creation loads the layout and paints the empty state; after that only a different
 * record given to setWarriorInfo() paints again, with the experience drawn last.
 */
#include "scenes/game/formation/OtherFormationWarriorInfoView.h"

#include <algorithm>

#include "components/ArmatureLoader.h"
#include "model/warrior/WarriorModel.h"

OtherFormationWarriorInfoView* OtherFormationWarriorInfoView::create(unsigned index) {
    return eng::create<OtherFormationWarriorInfoView>(&OtherFormationWarriorInfoView::initWithIndex, index);
}

bool OtherFormationWarriorInfoView::initWithIndex(unsigned index) {
    if (!Node::init() || !addLayout(this, "ui/ccb/formation/otherWarriorShow")) return false;
    m_index = index;
    updateView();
    return true;
}

void OtherFormationWarriorInfoView::setWarriorInfo(otherFormation::WarriorPropInfo* warrior) {
    // Compares the objects, not their contents: a record that was changed in place is not drawn
    // again.
    if (warrior == m_warrior) return;
    m_warrior = warrior;
    updateView();
}

void OtherFormationWarriorInfoView::updateView() {
    showIf(m_pDefault, !m_warrior);
    showIf(m_pWarrior, m_warrior);
    if (!m_warrior) return;
    fill(m_pContainer, resources()->getUnitAnimate2XAsync(int(m_warrior->getAvatarId()), nullptr));
    setLabel(m_pName, m_warrior->getBaseInfo()->getWarriorName());
    tint(m_pGrade, warriors()->getWarriorColorByWid(m_warrior->getWid()));
    m_pWarriorTypeMark->setWarriorInfo(m_warrior->getBaseInfo());
    setLabel(m_pLevel, m_warrior->getWarriorLv());
    showExperience();
}

void OtherFormationWarriorInfoView::showExperience() {
    const int level = m_warrior->getWarriorLv(), grade = m_warrior->getBaseInfo()->getRealGrade();
    // A robot has less than its level takes.
    const int gained =
        std::max(0, warriors()->getWarriorCurExpByGetExp(int(m_warrior->getWarriorExp()), level, grade));
    // When checkLevelLimit() holds, the need of the level itself is taken, otherwise that of the
    // next: level 20 asks for 21.
    const int needed = warriors()->getWarriorUpExp(m_warrior->checkLevelLimit() ? level : level + 1, grade);
    setLabel(m_pExp, "%d/%d", gained, needed);
    // A need of 0 leaves the bar empty instead of dividing by it; 50 of 200 gives 0.25.
    m_pExpBar->setPercent(needed > 0 ? float(gained) / float(needed) : 0, 0);
}
