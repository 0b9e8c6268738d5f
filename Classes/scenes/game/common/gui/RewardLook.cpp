/*
 * Reduces a drop of whatever kind to one record of picture, name, description, grade and colour,
 * so that widgets need not know the kinds. RewardLook::of finds what the drop holds and passes its
 * base record to the helper for that kind; a missing record gives an empty result. Amounts and VIP
 * levels borrow the record of an item. The picture kind and pictureId belong together: listIcon
 * uses the first to choose the lookup in which the second is valid.
 */
#include "scenes/game/common/gui/RewardLook.h"

#include "managers/DataManager.h"
#include "managers/ResourceManager.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/alchemy/AlchemyModel.h"
#include "model/avatar/AvatarModel.h"
#include "model/equip/EquipModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"

namespace {

using Look = std::optional<RewardLook>;
using Picture = RewardLook::Picture;

Look ofItem(const item::ItemBase* item) {
    if (!item) return {};
    RewardLook look{Picture::Item, int(item->getItemId()), 0, item->getItemName(), item->getItemDesc()};
    if (item->getItemType() == item::kItemTypeFragment) {
        // The kind and the id must change together, because fragments are looked up among the
        // equip pictures, where the item id would not fit.
        look.picture = Picture::Fragment;
        look.pictureId = int(item->getResID());
    }
    look.grade = item->getItemGrade();
    // Grade 0 means no grade, so the colour stays empty instead of being asked for.
    if (look.grade) look.color = models()->getItemModel()->getItemColorByGrade(look.grade);
    return look;
}

// Only the picture, name and description are borrowed. The item's grade is not copied, so an
// amount gets neither frame nor highlight even if its item has a grade.
Look ofAmount(uint32_t itemId) {
    auto item = models()->getItemModel()->getItemBaseByID(itemId);
    if (!item) return {};
    return RewardLook{Picture::Item, int(itemId), 0, item->getItemName(), item->getItemDesc()};
}

// Goes from the level to its VIP record and from there to an item; the result is empty if either
// is missing.
Look ofVip(uint32_t level) {
    auto vip = models()->getUserModel()->getVipInfoByVipLevel(level);
    return vip ? ofAmount(vip->getVipItemId()) : Look();
}

// The part that equipment and jiwu pieces share. It takes a reference, so callers check for null
// first, and it leaves the description empty: ofEquip adds one, ofJiwu adds the level instead.
RewardLook ofPiece(Picture picture, const equip::PieceBase& piece) {
    RewardLook look{picture, int(piece.getEquipId()), 0, piece.getEquipName()};
    look.grade = int(piece.getEquipGrade());
    if (look.grade) look.color = equips()->getEquipColorByGrade(piece.getEquipGrade());
    return look;
}

Look ofEquip(const equip::EquipBaseInfo* equip) {
    if (!equip) return {};
    RewardLook look = ofPiece(Picture::Equip, *equip);
    look.description = equip->getEquipDesc();
    return look;
}

Look ofJiwu(const equip::JiwuBaseInfo* jiwu) {
    if (!jiwu) return {};
    RewardLook look = ofPiece(Picture::Jiwu, *jiwu);
    look.level = int(jiwu->getLevel());
    return look;
}

Look ofWarrior(Picture picture, const warrior::WarriorBaseInfo* warrior) {
    if (!warrior) return {};
    RewardLook look{picture, int(warrior->getWarriorId()), 0, warrior->getWarriorName()};
    look.description = warrior->getWarriorDesc();
    // Two different grades are in use: the colour grade picks the frame, the real grade picks the
    // highlight. For a pet both come from the colour grade.
    look.grade = warrior->getColorGrade();
    look.color = warriors()->getWarriorColorByGrade(warrior->getRealGrade());
    return look;
}

Look ofPet(const warrior::PetBaseInfo* pet) {
    if (!pet) return {};
    RewardLook look{Picture::Pet, int(pet->getWarriorId()), 0, pet->getWarriorName()};
    look.grade = pet->getColorGrade();
    look.color = warriors()->getWarriorColorByColorGrade(look.grade);
    return look;
}

Look ofDress(const avatar::AvatarBaseInfo* dress) {
    if (!dress) return {};
    return RewardLook{Picture::Dress, int(dress->getResId()), 0, dress->getName(), dress->getDesc()};
}

Look ofPill(const alchemy::AlchemyBaseInfo* pill) {
    if (!pill) return {};
    RewardLook look{Picture::Pill, int(pill->getResId()), 0, pill->getAlchemyName(), pill->getAlchemyDesc()};
    // A pill has a highlight colour although its frame grade stays 0, so a colour does not imply a
    // frame.
    look.color = pills()->getAlchemyColorByGrade(pill->getAlchemyGrade());
    return look;
}

}  // namespace

// The first thing found decides. If its base record is missing, the result is empty and the later
// checks are not tried. The amounts at the end count as present only when they are not zero.
std::optional<RewardLook> RewardLook::of(const drop::Drop* reward) {
    if (!reward) return {};
    if (auto item = reward->getItem()) return ofItem(item->getBaseInfo());
    if (auto equip = reward->getEquip()) return ofEquip(equip->getBaseInfo());
    if (auto jiwu = reward->getJiwuInfo()) return ofJiwu(jiwu->getBaseInfo());
    if (auto soul = reward->getSoul()) return ofWarrior(Picture::Soul, soul->getBaseInfo());
    if (auto warrior = reward->getWarrior()) return ofWarrior(Picture::Warrior, warrior->getBaseInfo());
    if (auto pet = reward->getPetInfo()) return ofPet(pet->getBaseInfo());
    if (auto dress = reward->getAvatarInfo()) return ofDress(dress->getBaseInfo());
    if (auto pill = reward->getAlchemy()) return ofPill(pill->getBaseInfo());
    if (reward->getCoin()) return ofAmount(configUnsigned("ITEM_COIN"));
    if (reward->getPoint()) return ofAmount(configUnsigned("ITEM_POINT"));
    if (reward->getPower()) return ofAmount(configUnsigned("ITEM_POWER"));
    if (reward->getChiNum()) return ofAmount(configUnsigned("ITEM_CHINUM"));
    if (reward->getLingNum()) return ofAmount(configUnsigned("ITEM_LINGNUM"));
    if (reward->getVip()) return ofVip(reward->getVip());
    return {};
}

// Souls, warriors and dresses share one lookup here, though a dress passes its resource id and the
// others a warrior id. Each kind has its case and there is no default, so a new Picture value
// needs a case too, or it ends at the null below.
eng::Sprite* RewardLook::listIcon() const {
    ResourceManager* pictures = resources();
    switch (picture) {
        case Picture::Item:
            return pictures->getItemIcon50PForList(pictureId);
        case Picture::Fragment:
        case Picture::Equip:
            return pictures->getEquipIcon50PForList(pictureId);
        case Picture::Jiwu:
            return pictures->getJiwuEquipIcon50PForList(pictureId, level);
        case Picture::Soul:
        case Picture::Warrior:
        case Picture::Dress:
            return pictures->getWarriorIcon50PForActivityList(pictureId);
        case Picture::Pet:
            return pictures->getPetIcon50PForActivityList(pictureId);
        case Picture::Pill:
            return pictures->getAlchemyIcon50P(pictureId);
    }
    return nullptr;
}
