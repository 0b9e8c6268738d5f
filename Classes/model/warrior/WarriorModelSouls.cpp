/*
 * Keeps the player's souls as one stack for each warrior id. addSoul merges into a stack that
 * exists and otherwise inserts a new one; removeSoul takes a number away and drops the stack at
 * zero. Changes of a count go through notifySoulInfoUpdate, which tells the warrior's observers
 * too.
 */
#include "core/Log.h"
#include "model/warrior/WarriorModel.h"
#include "utils/Saturate.h"

using namespace warrior;

uint32_t WarriorModel::getSoulCount(uint32_t warriorId) const {
    SoulInfo* stack = getSoulInfoByWID(warriorId);
    return stack ? stack->getNum() : 0;
}

SoulExchangeInfo* WarriorModel::getSoulExchangeInfoByWID(uint32_t warriorId) const {
    return m_soulExchangeDic.get<SoulExchangeInfo>(int32_t(warriorId));
}

bool WarriorModel::checkRow(const SoulInfo& soul) {
    if (!soul.getBaseInfo()) eng::logError("error pSoul!");
    return soul.getBaseInfo();
}

void WarriorModel::addSoul(SoulInfo* soul, bool notify) {
    if (!soul || !soul->getWid()) return eng::logError("error pSoul！");
    soul->setBaseInfo(getWarriorBaseByWID(soul->getWid()));
    if (SoulInfo* stack = getSoulInfoByWID(soul->getWid())) {
        // Added in 64 bits and clamped, so a large sum does not wrap round.
        stack->setNum(saturate(int64_t(stack->getNum()) + soul->getNum()));
        return notifySoulInfoUpdate(stack);
    }
    addSoulInorder(soul);
    if (notify) postNotification("update soulList");
}

void WarriorModel::addSoulInorder(SoulInfo* soul) {
    if (soul && checkRow(*soul)) m_souls.insert(soul);
}

void WarriorModel::removeSoul(const SoulInfo* soul, bool notify) {
    // The reference keeps the stack alive past its removal from the roster. If the soul passed in
    // is the stack itself, the whole count goes.
    eng::Ref<SoulInfo> stack = soul ? getSoulInfoByWID(soul->getWid()) : nullptr;
    if (!stack) return;
    stack->setNum(saturate(int64_t(stack->getNum()) - soul->getNum()));
    notifySoulInfoUpdate(stack);
    if (stack->getNum()) return;
    m_souls.remove(stack);
    if (notify) postNotification("update soulList");
}

void WarriorModel::removeSouls(const eng::Array* souls) {
    if (!souls || souls->empty()) return;
    // A copy, as the array may be the player's own list.
    eng::Array taken;
    taken.addAll(souls);
    for (SoulInfo* soul : taken.each<SoulInfo>()) removeSoul(soul, false);
    postNotification("update soulList");
}

void WarriorModel::notifySoulInfoUpdate(SoulInfo* soul) {
    if (!soul) return;
    // Read first, so that the soul is not touched after its observers have run.
    uint32_t warriorId = soul->getWid();
    soul->postNotification("update soulInfo");
    if (auto warrior = getWarriorCurInfoByWID(warriorId)) warrior->postNotification("update warriorInfo");
}
