/*
 * Holds a level's slots and reward, and works out the growing bonus of destinies that take any
 * soul.
 */
#include "model/destiny/DestinyUpgradeInfo.h"

#include <cmath>

#include "core/Log.h"
#include "model/destiny/DestinyInfo.h"

namespace destiny {

void DestinyUpgradeInfo::copyFrom(const DestinyUpgradeInfo* other) {
    if (!other) return;
    m_rewardType = other->m_rewardType;
    m_rewardId = other->m_rewardId;
    m_rewardNum = other->m_rewardNum;
}

void DestinyUpgradeInfo::setOwner(DestinyInfo* owner) {
    m_owner = owner;
}

void DestinyUpgradeInfo::addSlot(DestinySlot* slot) {
    if (slot) m_slots.add(slot);
}

float DestinyAnyUpgradeInfo::getRewardItemNum() const {
    if (!eng::check(m_owner, "a level without its destiny")) return 0;
    // The sum of a geometric series: a base of 100 gives 0 at level 0, 100 at level 1 and 100 +
    // 105 = 205 at level 2.
    return DestinyUpgradeInfo::getRewardItemNum() * (std::pow(1.05f, float(m_owner->getLevel())) - 1) / 0.05f;
}

}  // namespace destiny
