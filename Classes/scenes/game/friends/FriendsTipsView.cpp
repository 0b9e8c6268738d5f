/*
 * Serves as two notices in one layout: the confirmation of a removal and the word that the friend
 * list is full. The players to remove wait in the model, where confirming sends them off and
 * cancelling clears them.
 */
#include "scenes/game/friends/FriendsTipsView.h"

#include "model/friends/FriendsModel.h"

bool FriendsTipsView::init() {
    if (!DLayer::init() || !addLayout(this, "ui/ccb/friends/friendsTipsBox")) return false;
    whenTapped(m_pDBtnEnter, this, &FriendsTipsView::callBackEnter);
    whenTapped(m_pDBtnCancel, this, &FriendsTipsView::callBackCancel);
    setLabel(m_pTTFRemoveTips, tr("FriendsDeleteConfirm"));
    setLabel(m_pTTFFullTips, tr("FriendsFullError"));
    // Read once, on creation, so the players must be stored in the model before this popup is
    // made.
    if (auto chosen = friendsDungeon()->getRemoveFriends()) setLabel(m_pBMFCount, chosen->count());
    setNav(m_nav);
    return true;
}

void FriendsTipsView::setNav(FriendsNav nav) {
    m_nav = nav;
    showEither(m_pNodeFullError, m_pNodeRemoveConfirm, nav == kFriendsNavFull);
}

void FriendsTipsView::callBackEnter() {
    if (m_nav == kFriendsNavConfirmRemoval) friendsDungeon()->removeFriendsServer();
    // Leads to the friend list in both cases, which closes the selection page as well, while
    // cancelling closes just the popup.
    leaveTo(kFriendsNavFriends);
}

void FriendsTipsView::callBackCancel() {
    if (m_nav == kFriendsNavConfirmRemoval) friendsDungeon()->setRemoveFriends(nullptr);
    leaveTo(kFriendsNavNoPopup);
}

void FriendsTipsView::leaveTo(FriendsNav nav) {
    if (m_delegate) m_delegate->FriendsNavigateTo(nav);
}
