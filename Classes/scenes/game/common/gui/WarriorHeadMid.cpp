/*
 * Fills one line-up position with a warrior, or with its locked or open state when there is none.
 * The friend version reuses the main one and then overwrites the picture and the level.
 */
#include "scenes/game/common/gui/WarriorHeadMid.h"

#include <algorithm>

#include "components/NumberBy.h"
#include "model/formation/FormationModel.h"
#include "model/friends/FriendInfo.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorCurInfo.h"

using namespace warrior;

namespace {
constexpr int kCountUpTag = 1;
constexpr float kCountUpSeconds = 1;
}  // namespace

void WarriorHeadMid::updateView(WarriorCurInfo* warrior, int exp, bool levelUp, int position) {
    const WarriorBaseInfo* base = warrior ? warrior->getBaseInfo() : nullptr;
    fill(m_pWarriorHead, nullptr);
    showIf(m_pWarriorContainer, base);
    if (!base) return showEmptyPosition(position);

    showIf(m_pLock, false);
    fill(m_pLevelupEffect, levelUp ? resources()->getUIAnimate("warriorlevelup") : nullptr);
    // The best grade, red, gives ground 0 and each grade below it the next one. Clamping keeps
    // grades outside green to red within that range.
    showOnly(m_pGrounds, kWarGradeRed - std::clamp(base->getColorGrade(), kWarGradeGreen, kWarGradeRed));
    countUp(exp);
    setLabel(m_pLevel, warrior->getWarriorLv());
    setLabel(m_pWarriorName, base->getWarriorName());
    fill(m_pWarriorHead, resources()->getWarriorIconForChangeFormation(int(warrior->getAvatarId())));
}

void WarriorHeadMid::updateView(friends::FriendWarrior* warrior, int level) {
    // Without a warrior this call marks the place as open, so both marks are hidden right after
    // it.
    updateView(warrior ? WarriorCurInfo::create(warrior->getWID()) : nullptr, 0, false);
    if (!warrior) return hideAll({m_pLock, m_pUnlock});
    fill(m_pWarriorHead, resources()->getWarriorIcon50PForFormation(int(warrior->getAvatarID())));
    setLabel(m_pLevel, level);
}

// A place that needs level 20 is locked at level 19 and open at 20. Without a position the needed
// level is 0, so it counts as open.
void WarriorHeadMid::showEmptyPosition(int position) {
    const uint32_t level = position > 0 ? lineUp()->getUnlockLevel(uint8_t(position)) : 0;
    const bool isLocked = player()->getUserLv() < level;
    if (position > 0) setLabel(m_pUnlockLevel, level);
    showEither(m_pLock, m_pUnlock, isLocked);
}

void WarriorHeadMid::countUp(int exp) {
    // A count still running from an earlier update would go on writing to the same label.
    stopActionByTag(kCountUpTag);
    showIf(m_pExpAddNode, exp > 0);
    updateAddExp(0);
    if (exp <= 0) return;
    auto count = NumberTo::create(kCountUpSeconds, 0, float(exp), &WarriorHeadMid::updateAddExp);
    count->setTag(kCountUpTag);
    runAction(count);
}
