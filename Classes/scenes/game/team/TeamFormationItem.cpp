/*
 * Draws one place of the line-up, either plainly for the preparation or with health and item marks
 * during a run. updateView is the common base: it hides the state marks, and the run's variant
 * then shows again those that apply. The warrior stored by updateViewWithHealth is what
 * selectedIfAvailable judges, so the place has to be drawn before it can be lit.
 */
#include "scenes/game/team/TeamFormationItem.h"

#include <algorithm>

#include "model/ConfigModel.h"
#include "model/warrior/WarriorModel.h"

using namespace friends;

namespace {

// Multiplies before dividing, so that small values survive: 30 percent of 250 is 7500 / 100 = 75,
// whereas 30 / 100 alone would be 0.
uint64_t shareOf(uint64_t health, std::string_view percentKey) {
    return health * configUnsigned(percentKey) / 100;
}

/// What the next battle will find. The server reckons the same.
uint64_t healthAfterItems(const DungeonWarrior& warrior) {
    uint64_t health = warrior.getHP(), full = warrior.getMaxHP();
    // Revival comes first because recovery does nothing for the dead. With a full health of 1000
    // and shares of 50 and 30 percent, a dead warrior with both marks gets 500, then 800.
    if (health == 0 && warrior.getRevival()) health = shareOf(full, "TEAM_REVIVAL_PERCENT");
    if (health > 0 && warrior.getRecover())
        health = std::min(health + shareOf(full, "TEAM_RECOVER_PERCENT"), full);
    return health;
}

bool isOfUse(uint32_t itemId, const DungeonWarrior& warrior) {
    // A mark for revival already counts as alive, so a dead warrior can be given recovery or
    // enhancement in the same pause.
    const bool isAlive = warrior.getHP() > 0 || warrior.getRevival();
    switch (itemId) {
        case kTeamRevival:
            return !isAlive;
        case kTeamRecovery:
            return isAlive && warrior.getHP() < warrior.getMaxHP() && !warrior.getRecover();
        case kTeamEnhancement:
            return isAlive && !warrior.getEnhance();
        default:
            return false;
    }
}

void playIf(UIAnimate* animation, bool shown) {
    showIf(animation, shown);
    if (animation && shown) animation->playAtIndex(0);
}

}  // namespace

void TeamFormationItem::updateView(FriendWarrior* warrior, int level, bool isFriend) {
    hideAll({m_pNodeDead, m_pNodeAttack, m_pNodeDefense, m_pAnimateSelected});
    m_pWarrior->updateView(warrior, level);
    showIf({m_pWarriorTypeMark, m_pPBHealth}, warrior);
    playIf(m_pAnimateAdd, isFriend && !warrior);
    showIf(m_pNodeFriend, isFriend);
    if (warrior) m_pWarriorTypeMark->setWarriorInfo(warriors()->getWarriorBaseByWID(warrior->getWID()));
}

void TeamFormationItem::updateViewUnlock(int position) {
    // Passing null also clears the stored warrior, so the place cannot be lit for an item. The
    // head is then drawn once more, this time with the position.
    updateViewWithHealth(nullptr, false);
    m_pWarrior->updateView(nullptr, 0, false, position);
}

void TeamFormationItem::updateViewWithHealth(DungeonWarrior* warrior, bool isFriend) {
    m_dungeonWarrior = warrior;
    updateView(warrior, warrior ? int(warrior->getLevel()) : 1, isFriend);
    if (!warrior) return;
    const uint64_t health = healthAfterItems(*warrior);
    // A fraction from 0 to 1: 800 of 1000 gives 0.8. A maximum of 0 shows an empty bar instead of
    // dividing by zero.
    m_pPBHealth->setPercent(warrior->getMaxHP() ? float(health) / float(warrior->getMaxHP()) : 0, 0);
    showIf(m_pNodeDead, health == 0);
    // The parity of the position picks the mark: position 4 shows the attack node, position 3 the
    // defense node.
    if (warrior->getEnhance()) showEither(m_pNodeAttack, m_pNodeDefense, warrior->getPosition() % 2 == 0);
}

void TeamFormationItem::selectedIfAvailable(uint32_t itemId) {
    m_isAnimating = m_dungeonWarrior && isOfUse(itemId, *m_dungeonWarrior);
    playIf(m_pAnimateSelected, m_isAnimating);
}
