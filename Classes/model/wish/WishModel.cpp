/*
 * Keeps five wish slots, has the server fill them and sends their warriors back with a wish. A
 * warrior id passes through ifOwned on its way in and out, so one that the player does not own
 * turns into 0, an empty slot. The answer to a wish replaces the last results and pays for them.
 */
#include "model/wish/WishModel.h"

#include "core/Values.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "managers/TipsManager.h"
#include "model/ConfigModel.h"
#include "model/item/ItemModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "utils/Saturate.h"

using wish::WishItem;

namespace {

// By slot index. A player of VIP level 3 has the slots 0, 1 and 2.
constexpr uint8_t kSlotVipLevels[WishModel::kSlotCount] = {0, 0, 3, 7, 9};

/// The id of a warrior whom the player owns, else 0.
uint32_t ifOwned(uint32_t warriorId) {
    return warriors()->getWarriorCurInfoByWID(warriorId) ? warriorId : 0;
}

}  // namespace

WishModel* wishes() {
    return models()->getWishModel();
}

bool WishModel::init() {
    for (uint32_t index = 0; index < kSlotCount; ++index) {
        auto* slot = eng::create<WishItem>();
        slot->setIndex(index);
        slot->setVipLevel(kSlotVipLevels[index]);
        m_wishes->set(index, slot);
    }
    return Model::init();
}

void WishModel::syncFromServer() {
    // wishesGet sets isSynced, so until its answer has come another call asks again.
    if (!isSynced) gameServer()->getWishesInfo();
}

bool WishModel::isWarriorWished(uint32_t warriorId) const {
    for (uint32_t index = 0; index < kSlotCount; ++index)
        if (getWishItem(index)->getWarriorId() == warriorId) return true;
    auto* base = warriors()->getWarriorBaseByWID(warriorId);
    // Of the known grades this leaves kWarGradeDeepRed, 5 > 4. An unknown warrior is not held
    // back.
    return base && base->getColorGrade() > warrior::kWarGradeRed;
}

void WishModel::saveWishWarriors() {
    if (!m_warriorsChanged) return;
    std::vector<uint32_t> warriorIds;
    // An empty unlocked slot is sent as 0 and not skipped, so the position in the list stays that
    // of the unlocked slot.
    for (uint32_t index = 0; index < kSlotCount; ++index)
        if (auto* slot = getWishItem(index); slot->isUnlocked())
            warriorIds.push_back(ifOwned(slot->getWarriorId()));
    gameServer()->wishChangeWarrior(warriorIds);
}

void WishModel::doWish(bool isTen) {
    // Whether there are enough for ten is the server's to say.
    if (int64_t(models()->getItemModel()->getItemNum(getSkylightId())) < getSkylightCost(1))
        return postToGame("not enough items", eng::Integer::create(int32_t(getSkylightId())));

    std::vector<uint32_t> warriorIds;
    for (uint32_t index = 0; index < kSlotCount; ++index) {
        auto* slot = getWishItem(index);
        if (!slot->isUnlocked()) continue;
        // The slot itself is emptied too, so the player finds it open for a new choice after the
        // warning.
        slot->setWarriorId(ifOwned(slot->getWarriorId()));
        if (slot->getWarriorId() == 0) return BaseTips::sharedTips()->warning(tr("WishNotFilled"));
        warriorIds.push_back(slot->getWarriorId());
    }
    gameServer()->wish(warriorIds, isTen);
}

uint32_t WishModel::getSkylightId() {
    return configUnsigned("ITEM_SKYLIGHT");
}

int WishModel::getSkylightCost(size_t wishes) {
    // Multiplied as double and then clamped, so a huge product ends at the limit of int and does
    // not overflow.
    return saturate<int>(double(configUnsigned("WISH_SKY_LIGHT_NUM_PER_TIME")) * double(wishes));
}

void WishModel::wishesGet(JsonView, JsonView data) {
    JsonView warriorIds = data["wish"];
    // A shorter list leaves the remaining slots as they are.
    for (uint32_t index = 0; index < kSlotCount && index < warriorIds.size(); ++index)
        getWishItem(index)->setWarriorId(ifOwned(warriorIds[int(index)]));
    isSynced = true;
    postNotification("wishes get");
}

void WishModel::doWishComplete(JsonView, JsonView data) {
    m_results->clear();
    for (JsonView warriorId : data["wishRes"])
        m_results->add(eng::Integer::create(int32_t(warriorId.value<uint32_t>())));
    // The price follows the number of results: ten results at 2 each take 20 off, an answer
    // without results takes nothing.
    models()->getItemModel()->changeItemNumByID(getSkylightId(), -getSkylightCost(m_results->count()));
    m_warriorsChanged = false;
    postNotification("wish res get");
}
