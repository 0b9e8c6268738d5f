/*
 * Steers the older friend screens as a small state machine. The child views hold it as their
 * delegate and name a destination through `FriendsNavigateTo`, which builds the view and puts it
 * in the page holder or the popup holder. `m_pageNav` and `m_popupNav` record what is open and
 * must change together with the holders, which is why `showPage` and `showPopup` do both.
 */
#include "scenes/game/friends/Friends.h"

#include "model/friends/FriendsModel.h"
#include "scenes/game/common/UserInfoView.h"
#include "scenes/game/friend/FriendsMessageView.h"
#include "scenes/game/friends/FriendsFoundView.h"
#include "scenes/game/friends/FriendsSearchView.h"
#include "scenes/game/friends/FriendsSelectView.h"
#include "scenes/game/friends/FriendsTipsView.h"

namespace {

template <class View>
View* createFor(FriendsViewDelegate* root) {
    auto view = View::create();
    view->setDelegate(root);
    return view;
}

FriendsSelectView* createSelection(FriendsViewDelegate* root, FriendsNav type) {
    auto page = createFor<FriendsSelectView>(root);
    page->setType(type);
    return page;
}

FriendsTipsView* createTips(FriendsViewDelegate* root, FriendsNav nav) {
    auto popup = createFor<FriendsTipsView>(root);
    popup->setNav(nav);
    return popup;
}

FriendsMessageView* createMessage(FriendsViewDelegate* root) {
    auto popup = createFor<FriendsMessageView>(root);
    // Without a receiver the popup still opens, but its id stays 0 and it sends nothing.
    if (auto receiver = friendsDungeon()->getMsgReceiver()) {
        popup->setName(receiver->getName());
        popup->setUserID(receiver->getFriendID());
    }
    return popup;
}

}  // namespace

bool Friends::init() {
    if (!FriendRequestPoll::init()) return false;
    m_lists = createFor<FriendsView>(this);
    addChild(m_lists);
    UserInfoView::showIn(this, user_zelk::kUserInfoFull, 1);
    m_page = addDetails(this);
    m_popup = addDetails(this);
    return true;
}

void Friends::onExit() {
    FriendRequestPoll::onExit();
    // Drops the open page and popup, so the next entering starts from the bare lists.
    FriendsNavigateTo(kFriendsNavLists);
}

void Friends::FriendsNavigateTo(FriendsNav nav) {
    // Skips what is already on top. With the removal page under its confirmation, asking for the
    // page goes through, because the popup must close; with no popup open the same request returns
    // here.
    if (nav == m_popupNav || (m_popupNav == kFriendsNavNoPopup && nav == m_pageNav)) return;
    switch (nav) {
        case kFriendsNavNoPopup:
            return showPopup(nav);
        case kFriendsNavLists:
            return showPage(nav);
        case kFriendsNavRemove:
        case kFriendsNavChooseReceiver:
            return showPage(nav, createSelection(this, nav));
        case kFriendsNavSearch:
            return showPopup(nav, createFor<FriendsSearchView>(this));
        case kFriendsNavMessage:
            return showPopup(nav, createMessage(this));
        case kFriendsNavConfirmRemoval:
        case kFriendsNavFull:
            return showPopup(nav, createTips(this, nav));
        case kFriendsNavFriends:
        case kFriendsNavAdd:
            // No page is given, so whatever covers the lists goes away before they switch to the
            // wanted kind.
            showPage(nav);
            return m_lists->setType(nav);
        case kFriendsNavFound:
            return showPopup(nav, createFor<FriendsFoundView>(this));
    }
}

void Friends::showPage(FriendsNav nav, Node* page) {
    // A popup belongs to the page beneath it, so it closes first and `m_popupNav` is reset with
    // it.
    showPopup(kFriendsNavNoPopup);
    m_pageNav = nav;
    m_page->show(page);
}

void Friends::showPopup(FriendsNav nav, Node* popup) {
    m_popupNav = nav;
    m_popup->show(popup);
}

void Friends::onBackKey() {
    // Peels off one layer for each press: the popup, then the page, and with neither open the base
    // class handles the key.
    if (m_popup->isOpen())
        FriendsNavigateTo(kFriendsNavNoPopup);
    else if (m_page->isOpen())
        FriendsNavigateTo(kFriendsNavLists);
    else
        BackKeyInterface::onBackKey();
}
