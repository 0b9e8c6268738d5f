/*
 * Turns the rewards of a server answer into Drop objects, credits them to the player and keeps
 * lists of them for screens. parseDrop builds a Drop through the model that owns its kind, inDrops
 * joins like with like, and saveDrops passes the result to the owning models and to analytics. The
 * lists stay in m_lists under the request's key until they are taken, removed or replaced.
 * Crediting is done inside addDrops and addDrop, so taking or merging lists later grants nothing
 * more. The static functions at the end turn a reward into text, a number or an icon, and accept
 * null.
 */
#include "model/drop/DropModel.h"

#include "core/Format.h"
#include "core/Log.h"
#include "core/Values.h"
#include "managers/AnalyticsManager.h"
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
#include "utils/Saturate.h"

using namespace drop;

namespace {

/// What the tables do not know can be neither owned nor shown.
Drop* ifKnown(auto* record) {
    // A null record and one without base info end the same way, as a logged null, which addDrops
    // skips while it still grants the other rewards.
    if (record && record->getBaseInfo()) return Drop::create(record);
    eng::logError("a reward is not in the tables");
    return nullptr;
}

// The getters give null or 0 for other kinds, so this is a test of the kind. A VIP reward carries
// a level, not an amount: joining two of level 3 would wrongly make 6.
bool joinsItsLike(const Drop* reward) {
    return reward->getItem() || reward->getSoul() || reward->getAlchemy() || reward->getCoin() ||
           reward->getPoint() || reward->getPower();
}

/// A new reward that holds both.
Drop* join(const Drop* a, const Drop* b) {
    // Added in 64 bits, so that two large stacks cannot wrap around before saturate sees the sum.
    uint32_t sum = saturate(int64_t(a->getCount()) + b->getCount());
    // Pills need a record built here, because the create by type, id and count cannot describe
    // them.
    if (a->getAlchemy()) return Drop::create(alchemy::AlchemyCurInfo::create(a->getId(), sum));
    return Drop::create(a->getType(), a->getId(), sum);
}

// Amounts and stacks report their own count and return. Single things break out of the switch and
// share the last line, which reports 1.
void save(const Drop* reward) {
    uint32_t count = reward->getCount();
    auto report = [](const std::string& name, uint32_t count) {
        analytics()->dropItem(name, saturate<int>(count));
    };
    switch (reward->getType()) {
        case kDropTypeCoin:
            player()->changeCoins(count);
            return report("coin", count);
        case kDropTypePoint:
            player()->changePoints(count);
            return report("point", count);
        case kDropTypeVip:
            // The count of a VIP reward is the level to reach, hence a raise and not an addition.
            player()->raiseVipLevel(count);
            return report("vip", count);
        case kDropTypePower:
            player()->changePower(count, true);
            return report("power", count);
        case kDropTypeChi: {
            // The pill model takes chi in the JSON form of an answer, so the number is wrapped
            // first.
            Json::Value gained = count;
            pills()->parseDropChiNum(gained);
            return report("chi", count);
        }
        case kDropTypeItem:
            models()->getItemModel()->addItemNumByID(reward->getId(), count);
            return report(reward->getName(), count);
        case kDropTypeSoul:
            // A stack of its own: the model may keep it, and later gains must not show in this reward.
            warriors()->addSoul(warrior::SoulInfo::create(reward->getId(), count), true);
            return report("soul_" + reward->getName(), count);
        case kDropTypeWarrior:
            // Done before the hand-over, as for pets below, so that the model receives a warrior
            // whose props are already worked out.
            reward->getWarrior()->computeWarriorProps();
            warriors()->addWarrior(reward->getWarrior(), true);
            break;
        case kDropTypePet:
            reward->getPetInfo()->computeWarriorProps();
            warriors()->addPet(reward->getPetInfo(), true);
            break;
        case kDropTypeEquip:
            equips()->addEquip(reward->getEquip(), true);
            break;
        case kDropTypeJw:
            equips()->addJiwu(reward->getJiwuInfo(), true);
            break;
        case kDropTypeAvatar:
            models()->getAvatarModel()->addAvatar(reward->getAvatarInfo());
            break;
        case kDropTypeAlchemy:
            pills()->addAlchemy(reward->getAlchemy(), true);
            break;
        default:
            return;
    }
    report(reward->getName(), 1);
}

eng::Sprite* iconOfItem(const item::ItemInfo* stack) {
    item::ItemBase* base = stack->getBaseInfo();
    // A fragment is drawn with the equipment picture that its resID names; other items, and those
    // without base info, use their own id.
    if (base && base->getItemType() == item::kItemTypeFragment)
        return resources()->getEquipIcon40P(int(base->getResID()));
    return resources()->getItemIcon40P(int(stack->getItemId()));
}

eng::Sprite* iconOfVip(uint32_t level) {
    // A VIP level has no picture of its own and borrows that of the item named in its table row.
    // Without a row there is no icon.
    user_zelk::VipInfo* vip = models()->getUserModel()->getVipInfoByVipLevel(level);
    return vip ? resources()->getItemIcon40P(int(vip->getVipItemId())) : nullptr;
}

}  // namespace

Drop* DropModel::parseDrop(JsonView reward) const {
    // The type decides which field of the object is read. Arena score and ling both arrive under
    // "point", like the points themselves.
    switch (reward["type"].value<uint8_t>()) {
        case kDropTypeItem:
        case kDropTypePkg:
            return Drop::create(models()->getItemModel()->parseItem(reward["item"]));
        case kDropTypeEquip:
            return ifKnown(equips()->parseEquip(reward["equip"]));
        case kDropTypeSoul:
            return ifKnown(warriors()->parseSoul(reward["soul"]));
        case kDropTypeWarrior:
            return ifKnown(warriors()->parseWarrior(reward["warrior"]));
        case kDropTypeCoin:
            return Drop::createCoin(reward["coin"]);
        case kDropTypePoint:
            return Drop::createPoint(reward["point"]);
        case kDropTypeVip:
            return Drop::createVip(reward["vip"]);
        case kDropTypePower:
            return Drop::createPower(reward["power"]);
        case kDropTypeAvatar:
            return ifKnown(models()->getAvatarModel()->parseDress(reward["dress"]));
        case kDropTypeJJCScore:
            return Drop::createJJCScore(reward["point"]);
        case kDropTypeAlchemy:
            return ifKnown(pills()->parseAlchemy(reward["pill"]));
        case kDropTypeChi:
            return Drop::createChiNum(reward["chi"]);
        case kDropTypeLing:
            return Drop::createLingNum(reward["point"]);
        case kDropTypePet:
            return ifKnown(warriors()->parsePet(reward["pet"]));
        case kDropTypeJw:
            return ifKnown(equips()->parseJiwu(reward["jw"]));
        default:
            return nullptr;
    }
}

void DropModel::addDrops(JsonView rewards, uint32_t key, bool noMerge) {
    // Two lists are filled from the same rewards: this one is for the screen, `applied` is for
    // crediting. Two pills of one kind can show as a single entry while both records reach the
    // pill model.
    eng::Array* shown = resetDrop(key);
    eng::Array applied;
    for (JsonView object : rewards) {
        Drop* reward = parseDrop(object);
        if (!reward) continue;
        inDrops(reward, shown, noMerge);
        // Each pill has an id of its own, which the sum that is shown lacks.
        inDrops(reward, &applied, noMerge || reward->getAlchemy());
    }
    // Saved after the loop, when like rewards have met: coins of 100 and 50 become one change of
    // 150 and one report, or two of each under `noMerge`.
    saveDrops(&applied);
}

// A single reward has nothing to join, so one list serves both for showing and for crediting.
void DropModel::addDrop(JsonView reward, uint32_t key) {
    eng::Array* list = resetDrop(key);
    list->add(parseDrop(reward));
    saveDrops(list);
}

void DropModel::inDrops(Drop* reward, eng::Array* list, bool noMerge) const {
    if (!reward || !list) return;
    if (noMerge || !joinsItsLike(reward)) return list->add(reward);
    // Amounts have the id 0, so two coin rewards match by type alone, while items must also share
    // their id.
    Drop* like = list->find<Drop>([type = reward->getType(), id = reward->getId()](Drop* other) {
        return other->getType() == type && other->getId() == id;
    });
    // The joined reward takes the place of the old one, which keeps the order of arrival. The old
    // Drop is left unchanged because addDrops may have put the same object in its other list.
    if (like)
        list->replace(size_t(list->indexOf(like)), join(like, reward));
    else
        list->add(reward);
}

// Every call credits the whole list again. Lists filled by addDrops or addDrop have been through
// here already and must not be passed a second time.
void DropModel::saveDrops(const eng::Array* list) {
    if (!list) return;
    // Whoever hears of a gain may take or sort the list.
    for (Drop* reward : list->copy()->each<Drop>())
        if (reward) save(reward);
}

// --- the lists ---

eng::Array* DropModel::resetDrop(uint32_t key) {
    eng::Array* list = eng::Array::create();
    // The key is cast to a signed number here and in each other access to m_lists. Large keys turn
    // negative, but do so alike everywhere, so they still match.
    m_lists.set(int32_t(key), list);
    return list;
}

eng::Array* DropModel::getDropArray(uint32_t key, bool take) {
    eng::Array* list = m_lists.get<eng::Array>(int32_t(key));
    if (!list || !take) return list;
    // Holds the list while removeDrop takes it out of the dictionary, which may have the last
    // other reference.
    eng::Ref<eng::Array> leaving = list;
    removeDrop(key);
    eng::letGo(leaving);
    // Highest grade first. A list that is looked at without being taken stays in its order of
    // arrival.
    list->sort<Drop>(dropSort);
    return list;
}

void DropModel::mergeDrops(const eng::Array* keys, uint32_t targetKey) {
    if (!keys) return;
    // Looked up without taking, so that the target stays under its key and is not sorted yet.
    eng::Array* target = getDropArray(targetKey, false);
    if (!target) target = resetDrop(targetKey);
    for (eng::Integer* key : keys->each<eng::Integer>()) {
        // Taking the target as a source would remove it from m_lists in the middle of the merge.
        // With keys 5, 7, 5 and target 7, the first 5 is moved, 7 is skipped and the second 5
        // finds no list.
        if (!key || key->getUnsigned() == targetKey) continue;
        if (eng::Array* list = getDropArray(key->getUnsigned(), true))
            for (Drop* reward : list->each<Drop>()) inDrops(reward, target);
    }
}

// --- for showing ---

std::string DropModel::dropContent(const Drop* reward) {
    // Null is treated as kDropTypeNone, so that one switch covers both.
    switch (reward ? reward->getType() : kDropTypeNone) {
        case kDropTypeNone:
        case kDropTypeJJCScore:
        case kDropTypeChi:
        case kDropTypeLing:
            return "";
        case kDropTypeVip:
            return eng::format("VIP%u", reward->getVip());
        case kDropTypeSoul:
            return eng::format("%sx%u", tr("%sSoul", reward->getName()), reward->getCount());
        default:
            return eng::format("%sx%u", reward->getName(), reward->getCount());
    }
}

uint32_t DropModel::getDropCount(const Drop* reward) {
    switch (reward ? reward->getType() : kDropTypeNone) {
        case kDropTypeNone:
        case kDropTypeVip:
        case kDropTypeJJCScore:
        case kDropTypeChi:
        case kDropTypeLing:
            return 0;
        case kDropTypeAlchemy:
            return 1;
        default:
            return reward->getCount();
    }
}

eng::Sprite* DropModel::getDropIconSprite(const Drop* reward) {
    if (!reward) return nullptr;
    int id = int(reward->getId());
    switch (reward->getType()) {
        case kDropTypeItem:
            return iconOfItem(reward->getItem());
        case kDropTypeEquip:
            return resources()->getEquipIcon40P(id);
        case kDropTypeSoul:
        case kDropTypeWarrior:
            return resources()->getWarriorIcon40PForDestiny(id);
        case kDropTypeCoin:
            // Coins, points, power and chi borrow the picture of an item whose id comes from the
            // configuration.
            return resources()->getItemIcon40P(configInt("ITEM_COIN"));
        case kDropTypePoint:
            return resources()->getItemIcon40P(configInt("ITEM_POINT"));
        case kDropTypePower:
            return resources()->getItemIcon40P(configInt("ITEM_POWER"));
        case kDropTypeChi:
            return resources()->getItemIcon40P(configInt("ITEM_CHINUM"));
        case kDropTypeVip:
            return iconOfVip(reward->getVip());
        case kDropTypeAvatar:
            // These pictures are numbered by the avatar id times 1000: id 12 asks for 12000.
            return resources()->getWarriorIconForAward(int(reward->getId() * 1000));
        case kDropTypeAlchemy:
            return resources()->getAlchemyIcon40P(id);
        case kDropTypePet:
            return resources()->getPetIcon40PForDestiny(id);
        case kDropTypeJw:
            // The picture of a jiwu piece depends on its level as well as its id.
            return resources()->getJiwuEquipIcon40P(id, reward->getJiwuInfo()->getLevel());
        default:
            return nullptr;
    }
}
