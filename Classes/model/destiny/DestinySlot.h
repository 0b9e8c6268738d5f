#pragma once

#include "model/ValueObjcet.h"

namespace destiny {

class DestinyInfo;

/// What a level of a destiny asks for: so many of one warrior, or of its souls.
class DestinySlot : public ValueObjcet {
public:
    static DestinySlot* create() { return eng::create<DestinySlot>(); }
    void copyFrom(const DestinySlot* other);
    void setOwner(DestinyInfo* owner);

    uint32_t getWarriorID() const { return m_warriorId; }
    void setWarriorID(uint32_t warriorId) { m_warriorId = warriorId; }
    /// The slot counts as filled while the destiny takes nothing.
    uint32_t getCurrentNum() const { return isClosed() ? m_upgradeNum : m_currentNum; }
    void setCurrentNum(uint32_t count) { m_currentNum = count; }
    uint32_t getUpgradeNum() const { return m_upgradeNum; }
    void setUpgradeNum(uint32_t count) { m_upgradeNum = count; }

    /// The slot is filled.
    virtual bool isSlotUnlock() const { return getCurrentNum() >= m_upgradeNum; }
    /// The player has something to put in.
    virtual bool isCanCollect() const;

protected:
    bool isClosed() const;

    eng::WeakRef<DestinyInfo> m_owner;
    uint32_t m_warriorId = 0, m_currentNum = 0, m_upgradeNum = 0;
};

/// The one slot of a destiny that takes any warrior or soul. It counts all that was ever put in.
class DestinySlotAny : public DestinySlot {
public:
    static DestinySlotAny* create() { return eng::create<DestinySlotAny>(); }

    bool isSlotUnlock() const override { return false; }
    bool isCanCollect() const override;
    /// What the step to the next level takes, and how much of that is there.
    uint32_t getLvUpgradeNum() const;
    uint32_t getLvCurrentNum() const;

private:
    bool isAtLimit() const;
};

}  // namespace destiny
