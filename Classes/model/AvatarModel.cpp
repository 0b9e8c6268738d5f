/*
 * Holds two tables by dress id: the dresses that the data file describes and those that the player
 * owns. An answer with the owned dresses goes through parseDresses, which refills that table,
 * marks the model synced and tells the observers.
 */
#include "model/AvatarModel.h"

#include "managers/DataManager.h"
#include "model/MallModel.h"
#include "model/WarriorModel.h"

using namespace avatar;

bool AvatarModel::init() {
    loadRecords<AvatarBaseInfo>("data/dress/dress", m_bases);
    return Model::init();
}

AvatarBaseInfo* AvatarModel::getAvatarBaseInfoById(uint32_t dressId) const {
    return m_bases.get<AvatarBaseInfo>(dressId);
}

AvatarInfo* AvatarModel::getAvatarInfoById(uint32_t dressId) const {
    return m_owned.get<AvatarInfo>(dressId);
}

bool AvatarModel::hasAvatarOfWarrior(uint32_t warriorId) const {
    return !findAvatarForWarrior(warriorId)->empty();
}

eng::Array* AvatarModel::findAvatarForWarrior(uint32_t warriorId) const {
    auto* dresses = eng::Array::create();
    for (auto& entry : m_owned) {
        // addAvatar also takes a dress without a base record, so the base can be null here.
        auto* base = static_cast<AvatarInfo*>(entry.value.get())->getBaseInfo();
        if (base && base->getWarriorId() == warriorId) dresses->add(entry.value);
    }
    return dresses;
}

eng::Array* AvatarModel::findAvatarInfoForWarrior(uint32_t warriorId) const {
    auto* dresses = eng::Array::create();
    for (auto& entry : m_bases) {
        auto* dress = static_cast<AvatarBaseInfo*>(entry.value.get());
        if (dress->getWarriorId() != warriorId) continue;
        // The shop decides what is listed: even an owned dress is left out when no product sells
        // it.
        if (!models()->getMallModel()->getProductByItemId(dress->getId())) continue;
        // The mark sits in the shared record, not in a copy, so it is renewed here before the sort
        // reads it.
        dress->setIsOwn(getAvatarInfoById(dress->getId()) != nullptr);
        dresses->add(dress);
    }
    // True is greater than false, so owned dresses come first.
    dresses->sort<AvatarBaseInfo>([](auto* a, auto* b) { return a->getIsOwn() > b->getIsOwn(); });
    return dresses;
}

void AvatarModel::addAvatar(AvatarInfo* dress) {
    if (dress && !getAvatarInfoById(dress->getId())) m_owned.set(dress->getId(), dress);
}

AvatarInfo* AvatarModel::parseDress(JsonView data, AvatarInfo* dress) {
    if (!dress) dress = AvatarInfo::create();
    dress->parseInfo(data);
    return dress;
}

void AvatarModel::parseDresses(JsonView dresses) {
    m_owned.clear();
    for (JsonView data : dresses) {
        auto* dress = parseDress(data);
        auto* base = dress->getBaseInfo();
        if (!base) continue;
        m_owned.set(dress->getId(), dress);
    }
    // Set before the event goes out, so that observers find the model synced.
    isSynced = true;
    postNotification("D_EVENT_AVATAR_LIST_UPDATE");
}
