/*
 * Shows friends, recommended players or requests in one list and sends what its rows ask for to
 * the server. The type selects which model list `loadPlayers` copies into `m_players`, and news
 * from the model brings the rows up to date through `updateView`. `m_askedRow` carries the place
 * of the last player asked across such a reload, so the list does not jump back to the start.
 */
#include "scenes/game/friends/FriendsTable.h"

#include "managers/DataManager.h"
#include "model/friends/FriendsModel.h"
#include "model/otherformation/OtherFormationModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/formation/OtherFormationView.h"

bool FriendsTable::initWithHost(Node* host) {
    // The list is placed in the host and not in this layer, so there is no table without one.
    if (!host || !DLayer::init()) return false;
    m_rowSize = layoutSize(FriendsViewCell::kLayout);
    m_list = addList<FriendsViewCell>(host, m_rowSize, m_players,
                                      [this](FriendsViewCell* cell, friends::FriendBasic* player) {
                                          cell->setDelegate(this);
                                          cell->setType(m_type);
                                          cell->setData(player);
                                      });
    return true;
}

void FriendsTable::onEnter() {
    DLayer::onEnter();
    // Shows the list again if the scene was left while a line-up still hid it.
    showIf(m_list, true);
    friendsDungeon()->observeOnScene(this, &FriendsTable::updateView, "friends_get", "friends_requests",
                                     "friends_recommend");
}

void FriendsTable::setType(FriendsViewCellType type) {
    if (type == m_type) return;
    m_type = type;
    // The row number belongs to the former list and would scroll the new one to an unrelated
    // player.
    m_askedRow = -1;
    updateView();
}

void FriendsTable::updateView() {
    loadPlayers();
    m_list->reloadFromStart();
    if (m_askedRow < 0) return;
    // Counts the rows beneath the asked one, as a negative number: row 4 of 20 gives 5 - 20 = -15,
    // an offset of 15 row heights. Both sides become float first, because `count()` is unsigned
    // and the difference would wrap. If the list has shrunk below that row the result is positive,
    // and clamping brings it back into range.
    const float below = float(m_askedRow + 1) - float(count());
    m_list->setContentOffset(m_list->clampedOffset({0, below * m_rowSize.height}));
}

void FriendsTable::loadPlayers() {
    switch (m_type) {
        case kFriendsFriend:
            friendsDungeon()->getFriends(m_players);
            break;
        case kFriendsRecommended:
            friendsDungeon()->getRecommend(m_players);
            break;
        case kFriendsRequest:
            friendsDungeon()->getRequests(m_players);
            break;
    }
}

// --- what the rows ask for ---

void FriendsTable::FriendsViewCellGift(FriendsViewCell* cell) {
    gameServer()->friendSendGift(cell->getData()->getFriendID());
}

void FriendsTable::FriendsViewCellReceive(FriendsViewCell* cell) {
    gameServer()->friendReceiveGift(cell->getData()->getFriendID());
}

void FriendsTable::FriendsViewCellFormation(FriendsViewCell* cell) {
    auto lineUp = eng::create<OtherFormationView>();
    lineUp->setFormationInfo(
        models()->getOtherFormationModel()->getForamtionInfoByUid(cell->getData()->getFriendID()));
    // Must be set before opening, as `onPopupClose` is what brings the hidden list back.
    lineUp->setPopupDelegate(this);
    showIf(m_list, false);
    game()->openPopup(lineUp);
}

void FriendsTable::onPopupClose(DPopup*) {
    showIf(m_list, true);
}

void FriendsTable::FriendsViewCellAdd(FriendsViewCell* cell) {
    if (friendsDungeon()->lacksRoom()) return;
    // Noted before the request goes out, so the reload that follows the answer can return to this
    // row.
    m_askedRow = int(cell->getIdx());
    gameServer()->addFriend(cell->getData()->getFriendID());
}

void FriendsTable::FriendsViewCellRefuse(FriendsViewCell* cell) {
    gameServer()->refuseFriend(cell->getData()->getFriendID());
}

void FriendsTable::FriendsViewCellAgree(FriendsViewCell* cell) {
    // Accepting adds a friend, so it needs room just as asking does; refusing does not.
    if (!friendsDungeon()->lacksRoom()) gameServer()->acceptFriend(cell->getData()->getFriendID());
}
