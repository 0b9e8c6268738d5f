/*
 * Combines the level table of the sword with the player's own state. refresh, upgrade and buy just
 * send requests; the level and power change when onSuperWeapon gets the answer. It stores the data
 * first and then posts the event that fits the request.
 */
#include "model/sword/SwordModel.h"

#include "core/Values.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/drop/Drop.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"

SwordModel* swords() {
    return models()->getSwordModel();
}

bool SwordModel::init() {
    LoadLocalData();
    LoadVipData();
    return Model::init();
}

void SwordModel::LoadLocalData() {
    size_t bonuses = 0;
    for (auto& row : CSVDecoder::create("data/super_weapon/super_weapon")->getData()) {
        auto* level = createRecord<sword::LocalInfo>(row);
        m_levels->add(level);
        // Every level joins the list, but only the first kBonusCount bonus levels get a slot,
        // which keeps the writes below inside the arrays.
        if (!level->getIsActiveLevel() || bonuses == kBonusCount) continue;
        m_activeProperty[bonuses] = avatar::AvatarPropertyInfo::create(row[9], row[10]);
        m_activeLevel[bonuses++] = uint32_t(level->getLevel());
    }
}

void SwordModel::LoadVipData() {
    for (auto& row : CSVDecoder::create("data/super_weapon/super_weapon_vip")->getData())
        m_vipTimes->add(eng::Integer::create(row[1]));
}

size_t SwordModel::getActiveCount(uint32_t level) const {
    size_t count = 0;
    // Slots without a bonus are null and must not count. With bonuses at levels 10, 20 and 30,
    // level 20 gives 2.
    for (size_t i = 0; i < kBonusCount; ++i) count += m_activeProperty[i] && level >= m_activeLevel[i];
    return count;
}

void SwordModel::refresh() {
    constexpr uint32_t kFreshSeconds = 600;
    // Data noted within the last ten minutes is taken as fresh and saves the request.
    if (!m_updateTime.isWithin(kFreshSeconds)) gameServer()->superWeaponRefresh();
}

void SwordModel::upgrade() {
    // The number of rows is the highest level, so a sword that has reached it has no next one.
    auto* next =
        m_userInfo->getLevel() < m_levels->count() ? getLocalInfo(m_userInfo->getLevel() + 1) : nullptr;
    if (!next) return;
    auto lacks = [&](int currency, uint64_t owned) {
        // std::cmp_less compares the unsigned balance with the signed cost by value; a plain
        // comparison would turn a negative cost into a huge one.
        return next->getMoneyType() == currency && std::cmp_less(owned, next->getMoneyCost());
    };
    // Power is checked before money, and the first shortage ends the attempt, so the player gets
    // one message.
    if (std::cmp_less(m_userInfo->getPower(), next->getPowerCost()))
        return postNotification("SWORD_POWERLESS");
    if (lacks(drop::kDropTypeCoin, player()->getCoins())) return postToGame("not enough coin");
    if (lacks(drop::kDropTypePoint, player()->getPoints())) return postToGame("not enough point");
    gameServer()->superWeaponUpgrade();
}

void SwordModel::buy(uint32_t count) {
    gameServer()->superWeaponBuy(count);
}

// Null does not mean failure: the player's own data goes into m_userInfo, and just another
// player's sword is returned as a new record. Data without a level changes nothing.
sword::UserInfo* SwordModel::parseSwordInfo(JsonView data, bool isOwn) {
    if (!data.has("level")) return nullptr;
    if (!isOwn) return createRecord<sword::UserInfo>(data);
    m_userInfo->load(data);
    m_updateTime.note(data["updateTs"]);
    return nullptr;
}

void SwordModel::onSuperWeapon(JsonView request, JsonView data) {
    parseSwordInfo(data, true);
    // The kind of request is told by the key it carries, and the first match wins.
    if (request.has("refresh"))
        postNotification("SWORD_INFO");
    else if (request.has("upgrade"))
        postNotification("SWORD_UPGRADE");
    else if (request.has("num"))
        postNotification("SWORD_BUY");
}
