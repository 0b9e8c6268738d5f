#pragma once

#include "model/ValueObjcet.h"

namespace alchemy {
class AlchemyCurInfo;
}
namespace avatar {
class AvatarInfo;
}
namespace equip {
class EquipCurInfo;
class JiwuCurInfo;
}  // namespace equip
namespace item {
class ItemInfo;
}
namespace warrior {
class PetCurInfo;
class SoulInfo;
class WarriorCurInfo;
}  // namespace warrior

namespace drop {

enum DropType : uint32_t {
    kDropTypeNone = 0,
    kDropTypeItem = 1,
    /// Only the server and the tables say so: the reward is an item.
    kDropTypePkg = 2,
    kDropTypeEquip = 3,
    kDropTypeSoul = 4,
    kDropTypeWarrior = 5,
    kDropTypeCoin = 6,
    kDropTypePoint = 7,
    kDropTypeVip = 9,
    kDropTypePower = 12,
    kDropTypeAvatar = 15,
    kDropTypeJJCScore = 17,
    kDropTypeAlchemy = 20,
    kDropTypeChi = 21,
    kDropTypeLing = 24,
    kDropTypePet = 25,
    kDropTypeJw = 26,
};

/// A reward: one record or one amount. The getters of the other kinds give null or 0.
class Drop : public ValueObjcet {
public:
    // No record, or an amount of 0, gives null.
    static Drop* create(item::ItemInfo* item);
    static Drop* create(equip::EquipCurInfo* equip);
    static Drop* create(warrior::SoulInfo* soul);
    static Drop* create(warrior::WarriorCurInfo* warrior);
    static Drop* create(avatar::AvatarInfo* dress);
    static Drop* create(alchemy::AlchemyCurInfo* pill);
    static Drop* create(warrior::PetCurInfo* pet);
    static Drop* create(equip::JiwuCurInfo* jiwu);
    static Drop* createCoin(uint32_t amount) { return ofAmount(kDropTypeCoin, amount); }
    static Drop* createPoint(uint32_t amount) { return ofAmount(kDropTypePoint, amount); }
    static Drop* createVip(uint32_t level) { return ofAmount(kDropTypeVip, level); }
    static Drop* createPower(uint32_t amount) { return ofAmount(kDropTypePower, amount); }
    static Drop* createJJCScore(uint32_t amount) { return ofAmount(kDropTypeJJCScore, amount); }
    static Drop* createChiNum(uint32_t amount) { return ofAmount(kDropTypeChi, amount); }
    static Drop* createLingNum(uint32_t amount) { return ofAmount(kDropTypeLing, amount); }
    /// A reward as tables describe it, by a DropType. They cannot describe pills, chi or ling.
    static Drop* create(uint32_t type, uint32_t id, uint32_t count);

    DropType getType() const { return m_type; }
    item::ItemInfo* getItem() const;
    equip::EquipCurInfo* getEquip() const;
    warrior::SoulInfo* getSoul() const;
    warrior::WarriorCurInfo* getWarrior() const;
    avatar::AvatarInfo* getAvatarInfo() const;
    alchemy::AlchemyCurInfo* getAlchemy() const;
    warrior::PetCurInfo* getPetInfo() const;
    equip::JiwuCurInfo* getJiwuInfo() const;
    uint32_t getCoin() const { return amountOf(kDropTypeCoin); }
    uint32_t getPoint() const { return amountOf(kDropTypePoint); }
    uint32_t getVip() const { return amountOf(kDropTypeVip); }
    uint32_t getPower() const { return amountOf(kDropTypePower); }
    uint32_t getScore() const { return amountOf(kDropTypeJJCScore); }
    uint32_t getChiNum() const { return amountOf(kDropTypeChi); }
    uint32_t getLingNum() const { return amountOf(kDropTypeLing); }

    // --- whatever the kind ---
    /// The id in the tables of its kind; 0 for an amount.
    uint32_t getId() const;
    /// The name in the tables (for souls, the warrior's), or the localised word for coins, points and power.
    /// Empty for other amounts and for an id that the tables lack.
    std::string getName() const;
    /// The size of the stack, the amount, or 1 for a single thing.
    uint32_t getCount() const;
    /// Of items and equipment the grade, of warriors and souls the real grade, of pets the colour grade.
    uint32_t getGrade() const;

private:
    static Drop* ofAmount(DropType type, uint32_t amount);
    static Drop* ofRecord(DropType type, ValueObjcet* record);
    uint32_t amountOf(DropType type) const { return m_type == type ? m_amount : 0; }
    template <class Record>
    Record* recordOf(DropType type) const {
        return m_type == type ? static_cast<Record*>(m_record.get()) : nullptr;
    }

    DropType m_type = kDropTypeNone;
    eng::Ref<ValueObjcet> m_record;
    uint32_t m_amount = 0;
};

}  // namespace drop
