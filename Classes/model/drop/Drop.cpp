/*
 * Wraps a reward of whatever kind in one object, so that callers can ask for id, name, count and
 * grade without knowing the kind. A drop holds either a record, such as an item or a warrior, or a
 * bare amount, such as coins; its type tells which. The create functions choose between the two,
 * and the questions below try the typed getters in turn until one gives a record.
 */
#include "model/drop/Drop.h"

#include "managers/Shortcuts.h"
#include "model/alchemy/AlchemyCurInfo.h"
#include "model/avatar/AvatarInfo.h"
#include "model/equip/EquipCurInfo.h"
#include "model/item/ItemInfo.h"
#include "model/warrior/PetCurInfo.h"
#include "model/warrior/SoulInfo.h"
#include "model/warrior/WarriorCurInfo.h"

namespace drop {

namespace {

/// What the record's row in the tables says; empty or 0 without a row.
template <class Record, class Getter>
auto ofRow(const Record* record, Getter getter) {
    // The getter may return a reference, so Value strips that and const; Value() is then an empty
    // string or 0 of the same type as the other branch.
    auto row = record->getBaseInfo();
    using Value = std::remove_cvref_t<decltype((row->*getter)())>;
    return row ? (row->*getter)() : Value();
}

}  // namespace

Drop* Drop::ofAmount(DropType type, uint32_t amount) {
    // An amount of 0 makes no drop, so callers must be ready for null, just as with a missing
    // record below.
    if (amount == 0) return nullptr;
    auto reward = eng::create<Drop>();
    reward->m_type = type;
    reward->m_amount = amount;
    return reward;
}

Drop* Drop::ofRecord(DropType type, ValueObjcet* record) {
    if (!record) return nullptr;
    auto reward = eng::create<Drop>();
    reward->m_type = type;
    reward->m_record = record;
    return reward;
}

// Writes a matching pair for each kind: a create that stores the record under its type, and a
// getter that asks for it back under the same type. Both take the type from one argument, so they
// cannot drift apart. A new kind also needs its branches in the functions further down.
#define KIND(type, Record, getter)       \
    Drop* Drop::create(Record* record) { \
        return ofRecord(type, record);   \
    }                                    \
    Record* Drop::getter() const {       \
        return recordOf<Record>(type);   \
    }
KIND(kDropTypeItem, item::ItemInfo, getItem)
KIND(kDropTypeEquip, equip::EquipCurInfo, getEquip)
KIND(kDropTypeSoul, warrior::SoulInfo, getSoul)
KIND(kDropTypeWarrior, warrior::WarriorCurInfo, getWarrior)
KIND(kDropTypeAvatar, avatar::AvatarInfo, getAvatarInfo)
KIND(kDropTypeAlchemy, alchemy::AlchemyCurInfo, getAlchemy)
KIND(kDropTypePet, warrior::PetCurInfo, getPetInfo)
KIND(kDropTypeJw, equip::JiwuCurInfo, getJiwuInfo)
#undef KIND

Drop* Drop::create(uint32_t type, uint32_t id, uint32_t count) {
    switch (type) {
        case kDropTypeItem:
        case kDropTypePkg:
            // Both types end up as kDropTypeItem, because the create for items sets the type; a
            // package is found through getItem afterwards.
            return create(item::ItemInfo::create(id, count));
        case kDropTypeEquip:
            // The count is not used for equipment, nor for warriors, pets, avatars and jiwu below:
            // one drop stands for one piece, and getCount answers 1.
            return create(equip::EquipCurInfo::create(id));
        case kDropTypeSoul:
            return create(warrior::SoulInfo::create(id, count));
        case kDropTypeWarrior:
            return create(warrior::WarriorCurInfo::create(id));
        case kDropTypePet:
            return create(warrior::PetCurInfo::create(id));
        case kDropTypeAvatar:
            return create(avatar::AvatarInfo::create(id));
        case kDropTypeJw:
            return create(equip::JiwuCurInfo::create(id, 1));
        case kDropTypeCoin:
        case kDropTypePoint:
        case kDropTypeVip:
        case kDropTypePower:
        case kDropTypeJJCScore:
            // These have no record and no id, so just the count is kept.
            return ofAmount(DropType(type), count);
        default:
            // Alchemy ends here too, since it has no case above; such a drop is made from an
            // existing record.
            return nullptr;
    }
}

uint32_t Drop::getId() const {
    // The number comes from a different table for each kind, so an id means something only
    // together with the type. Bare amounts give 0.
    if (auto item = getItem()) return item->getItemId();
    if (auto equip = getEquip()) return equip->getEquipId();
    if (auto soul = getSoul()) return soul->getWid();
    if (auto warrior = getWarrior()) return warrior->getWid();
    if (auto dress = getAvatarInfo()) return dress->getId();
    if (auto pill = getAlchemy()) return pill->getAlchemyId();
    if (auto pet = getPetInfo()) return pet->getWid();
    if (auto jiwu = getJiwuInfo()) return jiwu->getEquipId();
    return 0;
}

std::string Drop::getName() const {
    if (auto item = getItem()) return ofRow(item, &item::ItemBase::getItemName);
    if (auto equip = getEquip()) return ofRow(equip, &equip::EquipBaseInfo::getEquipName);
    if (auto soul = getSoul()) return ofRow(soul, &warrior::WarriorBaseInfo::getWarriorName);
    if (auto warrior = getWarrior()) return ofRow(warrior, &warrior::WarriorBaseInfo::getWarriorName);
    if (auto dress = getAvatarInfo()) return ofRow(dress, &avatar::AvatarBaseInfo::getName);
    if (auto pill = getAlchemy()) return ofRow(pill, &alchemy::AlchemyBaseInfo::getAlchemyName);
    if (auto pet = getPetInfo()) return ofRow(pet, &warrior::PetBaseInfo::getWarriorName);
    if (auto jiwu = getJiwuInfo()) return ofRow(jiwu, &equip::JiwuBaseInfo::getEquipName);
    // Amounts have no table row, so their names are translated texts. Those without a line here
    // get an empty name.
    if (getCoin()) return tr("Coin");
    if (getPoint()) return tr("Point");
    if (getPower()) return tr("Power");
    return "";
}

uint32_t Drop::getCount() const {
    if (auto item = getItem()) return item->getNum();
    if (auto soul = getSoul()) return soul->getNum();
    if (auto pill = getAlchemy()) return pill->getNum();
    // Kinds that carry no number of their own count as one; without a record the bare amount is
    // the answer.
    return m_record ? 1 : m_amount;
}

uint32_t Drop::getGrade() const {
    // The grade is read from the table row, so a record without a row gives 0. Avatars, alchemy
    // and bare amounts have no branch here and give 0 as well.
    if (auto item = getItem()) return ofRow(item, &item::ItemBase::getItemGrade);
    if (auto equip = getEquip()) return ofRow(equip, &equip::EquipBaseInfo::getEquipGrade);
    if (auto soul = getSoul()) return ofRow(soul, &warrior::WarriorBaseInfo::getRealGrade);
    if (auto warrior = getWarrior()) return ofRow(warrior, &warrior::WarriorBaseInfo::getRealGrade);
    if (auto pet = getPetInfo()) return ofRow(pet, &warrior::PetBaseInfo::getColorGrade);
    if (auto jiwu = getJiwuInfo()) return ofRow(jiwu, &equip::JiwuBaseInfo::getEquipGrade);
    return 0;
}

}  // namespace drop
