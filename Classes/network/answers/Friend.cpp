/*
 * Keeps the friend screen's model and the dungeon's model in step with the answers about friends,
 * requests, gifts and shared dungeons. Lists go to both models, while a change of a single friend
 * updates the screen's model and expires the dungeon's list. Dungeon answers are parsed first, and
 * a battle or drops follow. Refusals show a tip, correct what is known locally and, where the
 * lists are out of date, fetch them anew.
 */
#include <algorithm>

#include "model/battle/BattleModel.h"
#include "model/friends/FriendsModel.h"
#include "model/item/ItemModel.h"
#include "model/partner/FriendModel.h"
#include "network/HttpClient.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

// --- the lists, which the friend screen and the dungeon each keep in a form of their own ---

void friendGetFriends(JsonView friends) {
    friendModel()->parseFriend(friends);
    friendsDungeon()->parseFriends(friends);
}

void friendRecommend(JsonView data) {
    friendModel()->parseRecommend(data);
    friendsDungeon()->parseRecommend(data);
}

void friendGetNewRequest(JsonView counts) {
    friendModel()->requestsCountGot(counts);
    friendsDungeon()->requestsCountGot(counts);
}

void friendRefuse(JsonView request, JsonView) {
    friendModel()->removeRequest(request["fid"]);
}

void friendAccept(JsonView request, JsonView data) {
    // The new friend is added to the friend screen's list only, so the dungeon's own list is
    // marked as expired.
    friendsDungeon()->expireFriends();
    friendModel()->removeRequest(request["fid"]);
    friendModel()->addFriend(data["friend"]);
}

void friendDeleteFriend(JsonView request, JsonView) {
    friendsDungeon()->expireFriends();
    // The whole request is passed on, since it names the friends to remove.
    friendModel()->removeFriends(request);
}

void friendReceiveGift(JsonView request, JsonView) {
    friendModel()->onReceiveGift(request);
}

// --- battles ---

void friendChallenge() {
    // Set before startBattle(), so that the battle begins with its type known.
    battles()->setBattleType(battle::kBattleFriend);
    startBattle();
}

void friendResetDungeon(JsonView request, JsonView) {
    friendsDungeon()->resetDungeon(request);
}

void friendGo(JsonView request, JsonView dungeon) {
    friendsDungeon()->parseDungeon(dungeon);
    // Works on a copy of the counts, so changes in the model cannot disturb the loop. The items
    // are used up here: a count of 3 changes the number by -3, and the limit keeps the negated
    // value within int.
    for (auto [itemId, count] : FriendsModel::ItemCounts(friendsDungeon()->getBuffItemNum()))
        models()->getItemModel()->changeItemNumByID(itemId, -int(std::min<uint32_t>(count, INT32_MAX)));
    // Emptied once paid for, or the next start would take the same items again.
    friendsDungeon()->setBuffItemNum({});
    startBattle(battle::kSkipNotInDungeon);
    showDrops(request);
}

void friendRush(JsonView request, JsonView dungeon) {
    friendsDungeon()->parseDungeonRush(dungeon);
    showDrops(request);
}

// --- refusals ---

HttpHandler::Row onHelperGone(const char* code) {
    // The chosen helper is dropped before the friends are fetched, so the selection does not point
    // to one who is gone.
    return askAfterTip(code, [] {
        friendsDungeon()->selectFriend(nullptr);
        gameServer()->getFriends();
    });
}

// Fetches both the count of new requests and the list itself, which come by separate requests.
void refreshRequests() {
    gameServer()->friendGetNewRequest();
    gameServer()->getFriendRequests();
}

/// What is fetched anew tells nothing of a last request that is gone.
void requestGone(JsonView request, JsonView) {
    showErrorTip("4407");
    friendModel()->removeRequest(request["fid"]);
    // The tip is shown and the entry removed at once; only the fetching is left to askAnew.
    gameServer()->getHttpHandler()->askAnew(refreshRequests);
}

// Code 4416 leaves the request to the dungeon's model, which learns from it which gift was
// refused.
void friendsGiftFull(JsonView request, JsonView) {
    showErrorTip("4416");
    friendsDungeon()->friendGiftFull(request);
}

const Rows rows{
    onRequest("Friend_getFriends", "friends", friendGetFriends),
    onRequest("Friend_recommend", friendRecommend),
    onRequest("Friend_getNewRequest", friendGetNewRequest),
    onRequest("Friend_search", "recommend", &FriendsModel::parseFound),
    onRequest("Friend_accept", friendAccept),
    onRequest("Friend_refuse", friendRefuse),
    onRequest("Friend_refuseAll", &FriendModel::clearRequest),
    onRequest("Friend_deleteFriends", friendDeleteFriend),
    onRequest("Friend_sendMail", &FriendsModel::msgSent),
    onRequest("Friend_sendGift", &FriendModel::onSendGift),
    onRequest("Friend_receiveGift", friendReceiveGift),
    onRequest("Friend_receiveAndSendGiftAll", &FriendModel::onReceiveAndSendGiftAll),
    onRequest("Friend_challenge", friendChallenge),
    onRequest("Friend_dungeon", "friendDungeon", &FriendsModel::parseDungeon),
    onRequest("Friend_resetDungeon", friendResetDungeon),
    onRequest("Friend_go", "friendDungeon", friendGo),
    onRequest("Friend_rush", "friendDungeon", friendRush),
    onHelperGone("4402"),                  // no friend any more
    onHelperGone("4312"),                  // the warrior has left the friend's line-up
    askAfterTip("4404", refreshRequests),  // the other's list is full
    onError("4407", requestGone),
    onError("4416", friendsGiftFull),
};

}  // namespace
