/*
 * Draws one player as a row with one of three sets of buttons, and sends what is tapped to the
 * server under that player's id. `setFriendBasic` ties the row to a record and to
 * "friend_basic_refresh", so `updateCell` must be able to run repeatedly on the same record.
 */
#include "scenes/game/friend/FriendRecommendCell.h"

#include "model/partner/FriendModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"

bool FriendRecommendCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_haoyou/sn_haoyou_tuijianlingqu_cell"))
        return false;
    whenTapped(m_pBtnApply, this, &FriendRecommendCell::doApply);
    whenTapped(m_pBtnAccept, this, &FriendRecommendCell::doAgree);
    whenTapped(m_pBtnIgnore, this, &FriendRecommendCell::doRefuse);
    whenTapped(m_pBtnAward, this, &FriendRecommendCell::doAward);
    return true;
}

void FriendRecommendCell::setFriendBasic(partner::FriendBasic* player) {
    showRecord(m_player, player, this, &FriendRecommendCell::updateCell, "friend_basic_refresh");
}

void FriendRecommendCell::updateCell() {
    showPlayer(*m_player);
    const bool isSelf = m_player->getFriendID() == player()->getUserId();
    enableIf(m_pBtnApply, !m_player->getHasRequested() && !isSelf);
    // Gift mode outranks the rest. Without it a new request shows accept and ignore, and its
    // absence shows apply, so just one of the three nodes is visible.
    showIf(m_pNodeAward, m_isGift);
    showIf(m_pNodeAccept, !m_isGift && m_player->getNewRequest());
    showIf(m_pNodeApply, !m_isGift && !m_player->getNewRequest());
}

void FriendRecommendCell::doApply() {
    const uint32_t id = m_player->getFriendID();
    // Somebody may have become a friend since the row was drawn, so the model is asked again.
    if (friendModel()->getFriendInfoByID(id)) return tipText("You are already friend!");
    friendModel()->doApply(id);
}

void FriendRecommendCell::doAgree() {
    gameServer()->acceptFriend(m_player->getFriendID());
}

void FriendRecommendCell::doRefuse() {
    gameServer()->refuseFriend(m_player->getFriendID());
}

void FriendRecommendCell::doAward() {
    gameServer()->friendReceiveGift(m_player->getFriendID());
}
