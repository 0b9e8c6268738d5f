/*
 * Keeps the lists of friends, recommended players and friend requests, each with the time it
 * arrived. A sync call posts the list's notification at once when that time is known and otherwise
 * asks the server; the answer then replaces the list, notes the time and posts the same
 * notification. Listeners therefore need not care which way the data came. Forgetting a time is
 * what makes the next sync ask again.
 */
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/friends/FriendsModel.h"
#include "network/HttpClient.h"

using namespace friends;
using partner::emptied;
using partner::findPlayer;
using partner::loadPlayers;

namespace {

constexpr std::string_view kFriendsChanged = "friends_get";
constexpr std::string_view kRecommendChanged = "friends_recommend";
constexpr std::string_view kRequestsChanged = "friends_requests";

}  // namespace

void FriendsModel::syncFriends() {
    if (m_friends.time.isKnown()) return postNotification(kFriendsChanged);
    gameServer()->getFriends();
}

void FriendsModel::syncRecommend() {
    if (m_recommended.time.isKnown()) return postNotification(kRecommendChanged);
    gameServer()->recommendFriend(0);
}

void FriendsModel::syncRequests() {
    if (m_requests.time.isKnown()) return postNotification(kRequestsChanged);
    gameServer()->getFriendRequests({this, &FriendsModel::onRequests});
}

// Unlike `syncFriends`, this asks even when the list is known, but not before the cooldown is
// over. A list noted at 1000 with a cooldown of 60 still gives the tip at 1060 and is requested
// from 1061 on.
void FriendsModel::refreshFriendsIfNeeded() {
    uint32_t allowedAfter = m_friends.time.get() + configUnsigned("FRIENDS_REFRESH_CD");
    if (serverTime() <= allowedAfter) return tip("FriendRefreshCD%u", secondsUntil(allowedAfter));
    gameServer()->getFriends();
}

eng::Array* FriendsModel::getFriends(eng::Array* list) const {
    list = emptied(list);
    // One pass for each state puts the friends in groups: waiting gifts first, then gifts to
    // return, then those without any, and last those already served.
    for (auto state : {partner::kGiftWaiting, partner::kGiftToReturn, partner::kGiftNone, partner::kGiftSent})
        for (auto* info : m_friends.players->each<FriendInfo>())
            if (getGiftState(info) == state) list->add(info);
    return list;
}

bool FriendsModel::isFriend(uint32_t id) const {
    return findPlayer<FriendInfo>(m_friends.players, id);
}

// The first match wins, so the order of the tests matters. A friend who was sent a gift today
// counts as sent even if one also came from them; a return is due only while nothing was sent.
partner::GiftState FriendsModel::getGiftState(const FriendInfo* info) {
    if (!info) return partner::kGiftNone;
    if (info->isGiftWaiting()) return partner::kGiftWaiting;
    if (info->hasSentToday()) return partner::kGiftSent;
    return info->hasReceivedToday() ? partner::kGiftToReturn : partner::kGiftNone;
}

eng::Array* FriendsModel::getRecommend(eng::Array* list) const {
    list = emptied(list);
    // Friends are filtered out on reading, so a player who has become one since the answer
    // disappears without a new request.
    list->refill<FriendBasic>(m_recommended.players,
                              [this](auto* player) { return !isFriend(player->getFriendID()); });
    return list;
}

eng::Array* FriendsModel::getRequests(eng::Array* list) const {
    list = emptied(list);
    list->addAll(m_requests.players);
    return list;
}

// Sends one request for each player and leaves the local friends list as it is.
void FriendsModel::removeFriendsServer() {
    if (!m_removeFriends) return;
    for (auto* info : m_removeFriends->each<FriendBasic>())
        if (info) gameServer()->deleteFriend(info->getFriendID());
}

void FriendsModel::msgSent() {
    m_messageTime = serverTime();
}

// Counts from the last `msgSent`: sent at 500 with a cooldown of 30, there are 20 seconds left at
// 510.
uint32_t FriendsModel::getMsgCD() const {
    return secondsUntil(m_messageTime + configUnsigned("FRIENDS_MESSAGE_CD"));
}

// --- answers ---

void FriendsModel::parseFriends(JsonView players) {
    loadPlayers<FriendInfo>(m_friends.players, players);
    m_friends.time.note();
    postNotification(kFriendsChanged);
}

void FriendsModel::parseRecommend(JsonView data) {
    // Requests may come along with the recommendations; they are then stored and announced first.
    if (data.has("friendRequests")) parseRequests(data["friendRequests"]);
    loadPlayers<FriendBasic>(m_recommended.players, data["recommends"]);
    m_recommended.time.note();
    postNotification(kRecommendChanged);
}

// A failed answer changes nothing: a list that was unknown stays so, and the next `syncRequests`
// asks again.
void FriendsModel::onRequests(const Json::Value&, const Json::Value& answer) {
    if (succeeded(answer)) parseRequests(JsonView(answer)["data"]);
}

void FriendsModel::parseRequests(JsonView players) {
    loadPlayers<FriendBasic>(m_requests.players, players);
    m_requests.time.note();
    setRequestsCount(uint32_t(m_requests.players->count()));
    postNotification(kRequestsChanged);
}

// An empty answer clears the previous find.
void FriendsModel::parseFound(JsonView player) {
    m_found = player.empty() ? nullptr : createRecord<FriendBasic>(player);
}

void FriendsModel::requestsCountGot(JsonView counts) {
    // More friends on the server than held here means that the list is out of date.
    if (counts["friend"].value<uint32_t>() > getFriendsCount()) expireFriends();
    uint32_t requests = counts["new"].value(m_requestsCount);
    // Without "new" the last count stands. With 2 requests held and "new" at 3, the list is
    // forgotten but not fetched until the next `syncRequests`.
    if (requests != m_requests.players->count()) m_requests.time.forget();
    setRequestsCount(requests);
}

void FriendsModel::setRequestsCount(uint32_t count) {
    // `std::exchange` stores the new count and returns the old one, so going from 2 to 3 posts and
    // from 3 to 3 does not.
    if (std::exchange(m_requestsCount, count) != count) postNotification("friends_new_request");
}

// The friend is taken from the parameters that were sent. The record itself posts the change, not
// this model.
void FriendsModel::friendGiftFull(JsonView request) {
    for (auto* info : m_friends.players->each<FriendInfo>()) {
        if (info->getFriendID() != request["fid"].value<uint32_t>()) continue;
        info->setPresentTs(serverTime());
        info->postNotification("friends_status_refresh");
    }
}
