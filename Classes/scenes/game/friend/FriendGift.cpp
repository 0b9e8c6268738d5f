/*
 * Shows the friends whose gift waits and takes all gifts at once. Entering the tab or a change in
 * the model calls updateView, which refills the shared array and has FriendPage redraw it; the
 * button just sends the request.
 */
#include "scenes/game/friend/FriendGift.h"

#include "model/partner/FriendModel.h"
#include "network/HttpClient.h"

bool FriendGift::init() {
    if (!initWithLayout("SN_ui/ccb/sn_haoyou/sn_haoyou_lingqu", true)) return false;
    whenTapped(m_pReceiveAll, this, &FriendGift::revieveAllWithGift);
    return true;
}

void FriendGift::onEnter() {
    FriendPage::onEnter();
    friendModel()->listenOnScene(this, &FriendGift::updateView, "friend_gift_list", "friend_list");
}

void FriendGift::updateView() {
    friendModel()->getGiftList(m_players);
    showPlayers();
}

void FriendGift::revieveAllWithGift() {
    gameServer()->receiveAndSendGiftAll();
}
