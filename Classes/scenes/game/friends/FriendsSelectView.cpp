/*
 * Lists the friends with tick boxes and hands the chosen ones to the model, for either removal or
 * a message. The type decides how a tap changes `m_chosen`: a receiver replaces the former choice,
 * while removal gathers several. The next view takes the choice from the model, so it is stored
 * there before the delegate is told to navigate.
 */
#include "scenes/game/friends/FriendsSelectView.h"

#include "model/friends/FriendsModel.h"

using friends::FriendInfo;

bool FriendsSelectView::init() {
    if (!DLayer::init() || !addLayout(this, "ui/ccb/friends/friendsDeleteMail")) return false;
    m_list = addList<FriendsSelectViewCell>(m_pNodeContainer, layoutSize(FriendsSelectViewCell::kLayout),
                                            m_friends, [this](FriendsSelectViewCell* cell, FriendInfo* info) {
                                                cell->setDelegate(this);
                                                // The tick comes from `m_chosen` and not from the
                                                // cell, because a table cell may be used for another
                                                // friend as the list scrolls.
                                                cell->setSelected(m_chosen->contains(info));
                                                cell->setData(info);
                                            });
    whenTapped(m_pDBtnBack, this, &FriendsSelectView::callBackBack);
    whenTapped(m_pDBtnDelete, this, &FriendsSelectView::callBackRemove);
    whenTapped(m_pDBtnSend, this, &FriendsSelectView::callBackMessage);
    return true;
}

void FriendsSelectView::onEnter() {
    DLayer::onEnter();
    updateView();
}

void FriendsSelectView::setType(FriendsNav type) {
    m_type = type;
    showEither(m_pNodeMail, m_pNodeDelete, type == kFriendsNavChooseReceiver);
}

void FriendsSelectView::updateView() {
    // Refills the array on which the list was built, so the rows must be reloaded afterwards.
    friendsDungeon()->getFriends(m_friends);
    m_list->reloadFromStart();
    setLabel(m_pBMFCount, "%u/%u", friendsDungeon()->getFriendsCount(), friendsDungeon()->getFriendsMax());
}

void FriendsSelectView::FriendsSelectViewCellSelected(FriendsSelectViewCell* cell) {
    auto info = m_friends->at<FriendInfo>(cell->getIdx());
    if (m_type == kFriendsNavChooseReceiver) {
        // With A ticked, a tap on B empties the choice, adds B and redraws, which takes A's tick
        // away. A second tap on B unticks the cell for a moment, but B is added again and the
        // redraw restores the tick.
        m_chosen->clear();
        m_chosen->add(info);
        m_list->reloadData();
    } else if (m_chosen->contains(info)) {
        m_chosen->remove(info);
    } else {
        m_chosen->add(info);
    }
}

void FriendsSelectView::callBackMessage() {
    if (m_chosen->empty()) return;
    // A receiver choice holds one friend at most, so the first is the one meant.
    friendsDungeon()->setMsgReceiver(m_chosen->at<FriendInfo>(0));
    if (m_delegate) m_delegate->FriendsNavigateTo(kFriendsNavMessage);
}

void FriendsSelectView::callBackRemove() {
    if (m_chosen->empty()) return;
    // A copy, so that later taps here do not alter the list awaiting confirmation.
    friendsDungeon()->setRemoveFriends(m_chosen->copy());
    if (m_delegate) m_delegate->FriendsNavigateTo(kFriendsNavConfirmRemoval);
}

void FriendsSelectView::callBackBack() {
    if (m_delegate) m_delegate->FriendsNavigateTo(kFriendsNavLists);
}
