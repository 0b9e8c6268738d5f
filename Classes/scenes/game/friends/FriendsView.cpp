/*
 * Builds a screen of two tabs over two player tables and keeps it in step with the friends model.
 * `onEnter` subscribes to the model and asks it for the friends; its notifications then lead to
 * `updateView` for the count and `updateRequest` for the badge. The second table serves two lists,
 * and its own type is the only record of which one is on show, so `showOthers` sets that type
 * before anything else reads it. Popups are left to the delegate.
 */
#include "scenes/game/friends/FriendsView.h"

#include "model/friends/FriendsModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"

namespace {

// The values are tab indices, so they must follow the order of the `addTab` calls in `init`.
enum Tab { kFriendsTab, kAddTab };
/// The tags of the buttons, in pairs.
enum { kRemove, kMessage };
// Both pairs count from 0, so `kRemove` equals `kRequests`. That does no harm as long as each pair
// has its own callback.
enum { kRequests, kRecommended };

constexpr TabLook kWideTabs{"ui/common/sheet_bg_wider.png", "ui/common/sheet_bg_wider_h.png", 270};

}  // namespace

bool FriendsView::init() {
    Node* layout = DLayer::init() ? addLayout(this, "ui/ccb/friends/friends") : nullptr;
    if (!layout) return false;
    m_friends = FriendsTable::create(m_pNodeContainerFriends);
    m_others = FriendsTable::create(m_pNodeContainerAdd);
    if (!m_friends || !m_others) return false;
    // `showsRequests` reads this type, so it needs a value before any update runs.
    m_others->setType(kFriendsRecommended);

    m_tabs = DTabView::create({0, 200, 640, 534}, kWideTabs.margin);
    m_tabs->setDelegate(this);
    m_tabs->addTab(m_friends, "", kWideTabs.normal, kWideTabs.selected, "",
                   "ui/common/font_sheet_friendNow.png");
    m_tabs->addTab(m_others, "", kWideTabs.normal, kWideTabs.selected, "",
                   "ui/common/font_sheet_friendAdd.png");
    layout->addChild(m_tabs);
    // The tabs join the layout after its own nodes and would be drawn over the badge at an equal z
    // order.
    m_pNodeRequestNum->setZOrder(1);

    whenTapped(m_pBtnRemove, this, &FriendsView::callBackPopup, kRemove);
    whenTapped(m_pBtnMessage, this, &FriendsView::callBackPopup, kMessage);
    whenTapped(m_pBtnApply, this, &FriendsView::callBackSwitch, kRequests);
    whenTapped(m_pBtnRecommend, this, &FriendsView::callBackSwitch, kRecommended);
    whenTapped(m_pDBtnBottom, this, &FriendsView::callBackBottom);
    return true;
}

void FriendsView::onEnter() {
    DLayer::onEnter();
    setLabel(m_pBMFID, player()->getUserId());
    friendsDungeon()->observeOnScene(this, &FriendsView::updateRequest, "friends_new_request");
    friendsDungeon()->listenOnScene(this, &FriendsView::updateView, "friends_get");
    friendsDungeon()->syncFriends();
}

void FriendsView::updateView() {
    setLabel(m_pBMFCount, "%u/%u", friendsDungeon()->getFriendsCount(), friendsDungeon()->getFriendsMax());
    // An empty friends list gives way to the other tab. The check on the selected tab keeps a
    // later update from selecting it again.
    if (friendsDungeon()->getFriendsCount() == 0 && m_tabs->getSelectedIndex() == kFriendsTab)
        m_tabs->selectedTab(kAddTab);
}

void FriendsView::updateRequest() {
    const uint32_t requests = friendsDungeon()->getRequestsCount();
    showBadge(m_pNodeRequestNum, m_pBMFRequestNum, requests);
    showIf(m_pNodeNoApply, showsRequests() && requests == 0);
    // The badge needs only the count, so the requests themselves are fetched just while their list
    // is in front.
    if (showsRequests() && m_tabs->getSelectedIndex() == kAddTab) friendsDungeon()->syncRequests();
}

void FriendsView::SelectTabAtIndex(DTabView*, unsigned index) {
    showEither(m_pNodeFriends, m_pNodeAdd, index == kFriendsTab);
    // Waiting requests come first; with a count of 0 the tab opens on the recommended players.
    if (index == kAddTab)
        showOthers(friendsDungeon()->getRequestsCount() ? kFriendsRequest : kFriendsRecommended);
}

void FriendsView::showOthers(FriendsViewCellType type) {
    m_others->setType(type);
    selectIf(m_pBtnApply, showsRequests());
    selectIf(m_pBtnRecommend, !showsRequests());
    showEither(m_pNodeIgnore, m_pNodeSearch, showsRequests());
    // This also fetches the requests if they are on show, which is why only the recommended
    // players are synced below.
    updateRequest();
    if (!showsRequests()) friendsDungeon()->syncRecommend();
}

void FriendsView::callBackSwitch(Object* sender) {
    showOthers(tagOf(sender) == kRequests ? kFriendsRequest : kFriendsRecommended);
}

void FriendsView::callBackPopup(Object* sender) {
    if (m_delegate)
        m_delegate->FriendsNavigateTo(tagOf(sender) == kRemove ? kFriendsNavRemove
                                                               : kFriendsNavChooseReceiver);
}

/// Refreshes the friends, searches for a player, or ignores all requests.
void FriendsView::callBackBottom() {
    if (m_tabs->getSelectedIndex() == kFriendsTab) return friendsDungeon()->refreshFriendsIfNeeded();
    if (showsRequests()) {
        // With an empty list there is nothing to refuse, so the server isn't asked.
        if (m_others->count() > 0) gameServer()->refuseAllFriend();
    } else if (m_delegate) {
        m_delegate->FriendsNavigateTo(kFriendsNavSearch);
    }
}
