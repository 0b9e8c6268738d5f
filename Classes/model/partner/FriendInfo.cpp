/*
 * Reads friends from the server's JSON and tells from the times of their gifts which came or went
 * today.
 */
#include "model/partner/FriendInfo.h"

#include "managers/Shortcuts.h"

namespace partner {

void FriendBasic::load(JsonView data) {
    data["friend_id"].to(m_id);
    data["friend_name"].to(m_name);
    data["friend_lv"].to(m_level);
    data["requested"].to(m_hasRequested);
    data["friend_off_time"].to(m_offTime);
    data["friend_fight"].to(m_fight);
}

// FriendInfo passes "friend_", so the state of a gift is read from "friend_gs"; the same member
// names serve records with another prefix.
void Friendship::loadGifts(JsonView data, const std::string& prefix) {
    data[prefix + "sgTs"].to(m_presentTs);
    data[prefix + "rgTs"].to(m_receiveTs);
    data[prefix + "cTs"].to(m_associateTs);
    data[prefix + "gs"].to(m_giftState);
}

bool Friendship::hasSentToday() const {
    return m_presentTs >= todayAt(0);
}

bool Friendship::hasReceivedToday() const {
    return m_receiveTs > todayAt(0);
}

void FriendInfo::load(JsonView data) {
    FriendBasic::load(data);
    loadGifts(data, "friend_");
}

}  // namespace partner
