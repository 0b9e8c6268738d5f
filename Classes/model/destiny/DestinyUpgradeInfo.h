#pragma once

#include "core/Geometry.h"
#include "model/destiny/DestinySlot.h"

namespace destiny {

inline constexpr int MAX_SLOTS = 6;

enum DestinyRewardItemType : uint32_t {
    kDestinyRewardItemNone = 0,
    kDestinyRewardItemEquip = 2,
    kDestinyRewardItemItem,
    kDestinyRewardItemPower,
    kDestinyRewardItemCoin,
    kDestinyRewardItemProperty,
    kDestinyRewardItemOutSideProperty,
};

/// One level of a destiny: its slots and its reward.
class DestinyUpgradeInfo : public ValueObjcet {
public:
    static DestinyUpgradeInfo* create() { return eng::create<DestinyUpgradeInfo>(); }
    /// Only the reward.
    void copyFrom(const DestinyUpgradeInfo* other);
    void setOwner(DestinyInfo* owner);

    const eng::Array& getSlots() const { return m_slots; }
    void addSlot(DestinySlot* slot);

    DestinyRewardItemType getRewardItemType() const { return m_rewardType; }
    void setRewardItemType(DestinyRewardItemType type) { m_rewardType = type; }
    uint32_t getRewardItemID() const { return m_rewardId; }
    void setRewardItemID(uint32_t id) { m_rewardId = id; }
    /// The amount of the reward, or the bonus.
    virtual float getRewardItemNum() const { return m_rewardNum; }
    uint32_t getWholeRewardItemNum() const { return eng::toUnsigned(getRewardItemNum()); }
    void setRewardItemNum(float amount) { m_rewardNum = amount; }

protected:
    eng::WeakRef<DestinyInfo> m_owner;

private:
    eng::Array m_slots;
    DestinyRewardItemType m_rewardType = kDestinyRewardItemNone;
    uint32_t m_rewardId = 0;
    float m_rewardNum = 0;
};

/// Stands for every level of a destiny that takes any soul. Each adds 5% more than the one before.
class DestinyAnyUpgradeInfo : public DestinyUpgradeInfo {
public:
    static DestinyAnyUpgradeInfo* create() { return eng::create<DestinyAnyUpgradeInfo>(); }
    float getRewardItemNum() const override;
};

}  // namespace destiny
