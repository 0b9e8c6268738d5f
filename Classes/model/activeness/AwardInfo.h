#pragma once

#include "model/ValueObjcet.h"

namespace drop {
class Drop;
}

namespace activeness {

/// A tier: the rewards for so many points on one day.
class AwardInfo : public ValueObjcet {
public:
    static AwardInfo* create() { return eng::create<AwardInfo>(); }
    /// Each of the tier's rows adds a reward.
    void loadLine(const TableRow& row);

    uint32_t getRequirePoint() const { return m_requirePoint; }
    /// By how much described coins grow with each level. No table or answer gives one.
    float getCoinFactor() const { return m_coinFactor; }
    /// drop::Drop.
    eng::Array* getAwardItems() const { return m_items; }

private:
    uint32_t m_requirePoint = 0;
    float m_coinFactor = 0;
    eng::Ref<eng::Array> m_items = eng::Array::create();
};

/// A reward as scripts describe it.
class AwardItemInfo : public ValueObjcet {
public:
    enum AwardItemType : uint32_t {
        kAwardTypeNone,
        kAwardTypeCoin,
        kAwardTypePoint,
        kAwardTypeItem,
        kAwardTypeEquip
    };

    static AwardItemInfo* create() { return eng::create<AwardItemInfo>(); }

    AwardItemType getType() const { return m_type; }
    void setType(AwardItemType type) { m_type = type; }
    uint32_t getId() const { return m_id; }
    void setId(uint32_t id) { m_id = id; }
    uint32_t getNum() const { return m_count; }
    void setNum(uint32_t count) { m_count = count; }

    /// Coins grow with the player's level by the tier's factor. Null for what is no reward.
    drop::Drop* toDrop(const AwardInfo* tier) const;

private:
    AwardItemType m_type = kAwardTypeNone;
    uint32_t m_id = 0, m_count = 0;
};

}  // namespace activeness
