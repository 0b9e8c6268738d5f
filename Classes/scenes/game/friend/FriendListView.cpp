/*
 * Lists the player's friends and tells the delegate whether there are any. The model fills one
 * array that the table reads, on entering and again at each change of the friend list, so the
 * array and the table must be brought up to date together.
 */
#include "scenes/game/friend/FriendListView.h"

#include "model/partner/FriendModel.h"
#include "scenes/game/friend/FriendListCell.h"

bool FriendListView::initWithDelegate(FriendListDelegate* delegate, Size size) {
    if (!DLayer::init()) return false;
    m_delegate = delegate;
    setContentSize(size);
    m_list = addList<FriendListCell>(
        this, FriendRow::kSize, m_friends,
        [this](FriendListCell* cell, partner::FriendInfo* info) {
            cell->setDelegate(m_delegate);
            cell->setFriendInfo(info);
        },
        eng::FlyInStyle::OnEnter);
    return true;
}

void FriendListView::onEnter() {
    // The rows that are there by now fly in.
    updateFriendListView();
    DLayer::onEnter();
    friendModel()->listenOnScene(this, &FriendListView::updateFriendListView, "friend_list");
}

void FriendListView::onExit() {
    // The word for an empty list belongs to the screen around, so it would stay visible over the
    // next tab if it were not hidden here.
    if (m_delegate) m_delegate->toggleView(false);
    DLayer::onExit();
}

void FriendListView::updateFriendListView() {
    friendModel()->getFriendList(m_friends);
    if (m_delegate) m_delegate->toggleView(m_friends->empty());
    // Needed after each refill, since the table does not watch the array.
    m_list->reloadData();
}
