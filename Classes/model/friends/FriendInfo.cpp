/*
 * Builds the records of other players and of the warriors they lend, from server JSON or from one
 * of the player's own warriors. A friend is loaded in layers: first the basic data, then the
 * gifts, then the two lent warriors.
 */
#include "model/friends/FriendInfo.h"

#include "model/warrior/AvatarId.h"
#include "model/warrior/WarriorCurInfo.h"

namespace friends {

namespace {

// Null for empty data, so a reload also drops a warrior whom the friend no longer lends.
FriendWarrior* findWarrior(JsonView data) {
    return data.empty() ? nullptr : createRecord<FriendWarrior>(data);
}

}  // namespace

FriendWarrior* FriendWarrior::create(const warrior::WarriorCurInfo* warrior) {
    if (!warrior) return nullptr;
    auto* record = eng::create<FriendWarrior>();
    record->m_wid = warrior->getWid();
    record->m_upLevel = warrior->getWarriorUpLv();
    record->m_dressId = warrior->getDressId();
    record->m_skillLevel = warrior->getSlv();
    return record;
}

void FriendWarrior::load(JsonView data) {
    m_wid = data["wid"];
    m_upLevel = data["up"];
    m_dressId = data["did"];
    m_skillLevel = data["slv"];
    m_fight = data["f"];
}

uint32_t FriendWarrior::getAvatarID() const {
    return warrior::dressedAvatarId(m_wid, m_dressId);
}

void FriendBasic::load(JsonView data) {
    // The long key is read only when the short one gives nothing: an object with just "friend_id"
    // 7 still yields the id 7.
    if (!data["fid"].to(m_id)) data["friend_id"].to(m_id);
    if (!data["name"].to(m_name)) data["friend_name"].to(m_name);
    if (!data["lv"].to(m_level)) data["friend_lv"].to(m_level);
    data["lid"].to(m_leaderId);
    data["ldid"].to(m_leaderDressId);
    data["requested"].to(m_hasRequested);
}

uint32_t FriendBasic::getAvatarID() const {
    return warrior::dressedAvatarId(m_leaderId, m_leaderDressId);
}

void FriendInfo::load(JsonView data) {
    FriendBasic::load(data);
    // The gift data is read for both key forms too, the one without a prefix last.
    loadGifts(data, "friend_");
    loadGifts(data, "");
    m_front = findWarrior(data["fw"]);
    m_back = findWarrior(data["bw"]);
}

}  // namespace friends
