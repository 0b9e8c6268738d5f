/*
 * Holds three lists of players and keeps them in step with the server. The sync functions either
 * post a list that is already there or ask for it; the answers then come in through the parse
 * functions, which refill the list, note the time and post. Smaller answers change single records
 * or entries in place. Screens get merged, sorted or filtered copies, so the lists here keep the
 * server's order.
 */
#include "model/partner/FriendModel.h"

#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "network/HttpClient.h"
#include "utils/TimeUtil.h"

using namespace partner;

namespace {

constexpr std::string_view kFriendsChanged = "friend_list";
constexpr std::string_view kRecommendChanged = "friend_recommend";
constexpr std::string_view kGiftsChanged = "friend_gift_list";
constexpr uint32_t kFreshSeconds = 900;

}  // namespace

FriendModel* friendModel() {
    return models()->getFriendModel();
}

void FriendModel::onEnter() {
    syncFriend();
    syncRecommend();
}

// A list aged 899 seconds is posted as it is, and at 900 it is fetched anew.
void FriendModel::syncFriend() {
    if (m_friendsTime.getAge() < kFreshSeconds) return postNotification(kFriendsChanged);
    gameServer()->getFriends();
}

// Unlike friends, recommendations do not age: once known they are only posted again, until
// requestsCountGot forgets their time.
void FriendModel::syncRecommend() {
    if (m_recommendTime.isKnown()) return postNotification(kRecommendChanged);
    gameServer()->recommendFriend(0);
}

void FriendModel::doApply(uint32_t playerId) {
    gameServer()->addFriend(playerId, {this, &FriendModel::onApply});
}

// Sorting the copy leaves m_friends in the server's order. The list passed in must not be
// m_friends itself, because emptied clears it before the friends are copied.
eng::Array* FriendModel::getFriendList(eng::Array* list) const {
    list = emptied(list);
    list->addAll(m_friends);
    list->sort<FriendInfo>([](auto* a, auto* b) { return a->getOffTime() < b->getOffTime(); });
    return list;
}

eng::Array* FriendModel::getRecommend(eng::Array* list) const {
    list = emptied(list);
    list->addAll(m_requests);
    for (auto* player : m_recommended->each<FriendBasic>())
        if (!getFriendInfoByID(player->getFriendID())) list->add(player);
    return list;
}

eng::Array* FriendModel::getGiftList(eng::Array* list) const {
    list = emptied(list);
    list->refill<FriendInfo>(m_friends, &FriendInfo::isGiftWaiting);
    return list;
}

FriendInfo* FriendModel::getFriendInfoByID(uint32_t id) const {
    return findPlayer<FriendInfo>(m_friends, id);
}

// The order of the checks matters: a gift not yet taken comes before the question of a return.
// Once it is taken, the result is kGiftToReturn until the player has sent one today, then
// kGiftNone.
GiftState FriendModel::getGiftState(const FriendInfo* info) {
    if (!info || !info->hasReceivedToday()) return kGiftNone;
    if (info->isGiftWaiting()) return kGiftWaiting;
    return info->hasSentToday() ? kGiftNone : kGiftToReturn;
}

std::string FriendModel::getStateString(uint32_t offlineSeconds) {
    constexpr int64_t kHour = 3600;
    constexpr std::pair<int64_t, const char*> kTextsByDays[] = {
        {0, "friendtips10"}, {1, "friendtips11"}, {2, "friendtips12"},
        {3, "friendtips13"}, {7, "friendtips14"}, {14, "friendtips15"},
    };
    if (offlineSeconds < kHour) return tr("friendtips9");
    // Offline time less the part of today that has passed, so negative for someone seen since
    // midnight. At 10:00, 36000 seconds into the day, 40000 seconds offline give 4000: not below 0
    // but below one day, hence "friendtips11". The table must stay in ascending order, as the
    // first match wins.
    int64_t beforeToday = int64_t(todayAt(0)) + offlineSeconds - serverTime();
    for (auto [days, key] : kTextsByDays)
        if (beforeToday < days * TimeUtil::kDay) return tr(key);
    return tr("friendtips16");
}

// --- answers ---

void FriendModel::parseFriend(JsonView friends) {
    loadPlayers<FriendInfo>(m_friends, friends);
    m_friendsTime.note();
    postNotification(kFriendsChanged);
}

// Posts nothing itself. The mark lets a screen tell requests from recommendations after
// getRecommend has put both into one list.
void FriendModel::parseRequest(JsonView players) {
    loadPlayers<FriendBasic>(m_requests, players);
    for (auto* player : m_requests->each<FriendBasic>()) player->setNewRequest(true);
}

void FriendModel::parseRecommend(JsonView data) {
    parseRequest(data["friendRequests"]);
    loadPlayers<FriendBasic>(m_recommended, data["recommends"]);
    // Eight bits wide, so the count returns to 0 after 255.
    ++m_recommendTimes;
    m_recommendTime.note();
    postNotification(kRecommendChanged);
}

void FriendModel::requestsCountGot(JsonView counts) {
    uint32_t requests = counts["new"], friends = counts["friend"];
    // A count of 0 never causes a fetch, even if requests are still listed here. The time has to
    // be forgotten first, or syncRecommend would merely post the old list.
    if (m_recommendTime.isKnown() && requests != 0 && requests != m_requests->count()) {
        m_recommendTime.forget();
        syncRecommend();
    }
    // Only a higher count of friends leads to a fetch; a lower one leaves the list alone.
    if (m_friendsTime.isKnown() && friends > m_friends->count()) {
        m_friendsTime.forget();
        syncFriend();
    }
}

void FriendModel::addFriend(JsonView data) {
    auto* info = createRecord<FriendInfo>(data);
    // An empty object or a friend already listed ends here, before the tip, so that a repeated
    // message adds no second record.
    if (data.empty() || getFriendInfoByID(info->getFriendID())) return;
    tip("friendtips7");
    m_friends->add(info);
    postNotification(kFriendsChanged);
    if (auto* recommended = findPlayer<FriendBasic>(m_recommended, info->getFriendID())) {
        m_recommended->remove(recommended);
        postNotification(kRecommendChanged);
    }
}

void FriendModel::removeFriends(JsonView request) {
    tip("friendtips8");
    auto* info = getFriendInfoByID(request["fid"]);
    if (!info) return;
    m_friends->remove(info);
    postNotification(kFriendsChanged);
}

void FriendModel::removeRequest(uint32_t playerId) {
    if (auto* player = findPlayer<FriendBasic>(m_requests, playerId)) m_requests->remove(player);
    postNotification(kRecommendChanged);
}

void FriendModel::clearRequest() {
    m_requests->clear();
    postNotification(kRecommendChanged);
}

// The player is looked up by the id in the request, and among the recommended only. A refused
// request leaves the mark unset.
void FriendModel::onApply(const Json::Value& request, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    tip("friendtips3");
    auto* player = findPlayer<FriendBasic>(m_recommended, JsonView(request)["fid"]);
    if (!player) return;
    player->setHasRequested(true);
    player->postNotification("friend_basic_refresh");
}

void FriendModel::onSendGift(JsonView request, JsonView) {
    tip("friendtips4");
    auto* info = getFriendInfoByID(request["fid"]);
    if (!info) return;
    // Makes hasSentToday true, which turns kGiftToReturn into kGiftNone without another fetch of
    // the list.
    info->setPresentTs(serverTime());
    info->postNotification("friend_info_refresh");
}

void FriendModel::onReceiveGift(JsonView request) {
    tip("friendtips5");
    auto* info = getFriendInfoByID(request["fid"]);
    if (!info) return;
    info->takeGift();
    postNotification(kGiftsChanged);
}

void FriendModel::onReceiveAndSendGiftAll() {
    tip("friendtips6");
    // getGiftList makes a new list here, so taking gifts, which ends isGiftWaiting, does not
    // disturb the loop. Friends without a waiting gift are not marked as sent to.
    for (auto* info : getGiftList()->each<FriendInfo>()) {
        info->takeGift();
        if (!info->hasSentToday()) info->setPresentTs(serverTime());
    }
    postNotification(kGiftsChanged);
}
