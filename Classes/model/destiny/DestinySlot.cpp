/*
 * Decides whether a slot can take something, from the state of the owning destiny and the warriors
 * and souls the player has, and works out the progress within a level for the slot that takes any
 * soul.
 */
#include "model/destiny/DestinySlot.h"

#include "model/ConfigModel.h"
#include "model/destiny/DestinyInfo.h"
#include "model/formation/FormationModel.h"
#include "model/warrior/WarriorModel.h"

namespace destiny {

namespace {

/// Level n takes n times so many souls.
uint32_t upgradeRate() {
    return configUnsigned("destiny_upgrade_rate");
}

}  // namespace

void DestinySlot::copyFrom(const DestinySlot* other) {
    if (!other) return;
    m_owner = other->m_owner;
    m_warriorId = other->m_warriorId;
    // Takes the stored count, not getCurrentNum, which would give the full number for a closed
    // slot.
    m_currentNum = other->m_currentNum;
    m_upgradeNum = other->m_upgradeNum;
}

void DestinySlot::setOwner(DestinyInfo* owner) {
    m_owner = owner;
}

bool DestinySlot::isClosed() const {
    return m_owner && (m_owner->isFullLevel() || m_owner->isWaitingForReward());
}

bool DestinySlot::isCanCollect() const {
    if (isSlotUnlock()) return false;
    // A soul is enough, even if the warrior is in the line-up; the warrior itself must be out of
    // it.
    if (warriors()->getSoulInfoByWID(m_warriorId)) return true;
    return warriors()->getWarriorCurInfoByWID(m_warriorId) && !lineUp()->isWarriorBattle(m_warriorId);
}

bool DestinySlotAny::isAtLimit() const {
    return !m_owner || m_owner->isFullLevel() || m_owner->isEqUserLevel();
}

bool DestinySlotAny::isCanCollect() const {
    if (isAtLimit()) return false;
    return !warriors()->getSouls()->empty() || warriors()->isHasWarriorsUnBattle();
}

uint32_t DestinySlotAny::getLvUpgradeNum() const {
    if (!m_owner) return 0;
    return uint16_t(m_owner->getLevel() + (m_owner->isFullLevel() ? 0 : 1)) * upgradeRate();
}

uint32_t DestinySlotAny::getLvCurrentNum() const {
    // At the limit the step reads as complete. This also covers a missing owner before it is used
    // below.
    if (isAtLimit()) return getLvUpgradeNum();
    uint32_t level = m_owner->getLevel();
    // The sum of the steps already done: at rate 10 and level 3 it is 10 + 20 + 30 = 60, so a
    // total of 75 leaves 15 towards the next 40.
    float spent = 0.5f * float(upgradeRate() * (level + 1)) * float(level);
    return eng::toUnsigned(float(m_currentNum) - spent);
}

}  // namespace destiny
