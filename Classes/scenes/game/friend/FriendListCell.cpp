/*
 * Draws one friend's row and passes its two taps on: the menu to the list's delegate, the gift to
 * the server. The row follows its friend's record, so a gift marked as sent there turns the button
 * off without a reload of the list.
 */
#include "scenes/game/friend/FriendListCell.h"

#include "network/HttpClient.h"

bool FriendListCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_haoyou/sn_haoyou_cell_wode")) return false;
    whenTapped(m_pMenu, this, &FriendListCell::onMenu);
    whenTapped(m_pGift, this, &FriendListCell::sendGift);
    return true;
}

void FriendListCell::setFriendInfo(partner::FriendInfo* info) {
    // All gifts may have been returned at once since the same friend was drawn.
    if (m_info == info) return updateCell();
    // A reused row gets another friend here and has to follow that record from now on.
    showRecord(m_info, info, this, &FriendListCell::updateCell, "friend_info_refresh");
}

void FriendListCell::updateCell() {
    showPlayer(*m_info);
    // One gift a day: after it the button is dead and the other sign takes its place.
    const bool canSend = !m_info->hasSentToday();
    enableIf(m_pGift, canSend);
    showEither(m_pCanSend, m_pCantSend, canSend);
}

void FriendListCell::onMenu() {
    if (m_delegate) m_delegate->showMenu(m_info->getFriendID());
}

void FriendListCell::sendGift() {
    gameServer()->friendSendGift(m_info->getFriendID());
}
