/*
 * Declares a layer that owns two player tables and the tab view that switches between them. Tab
 * changes come in through `SelectTabAtIndex`, button taps through the callbacks, and requests for
 * other pages go out to a weakly held delegate. `init` creates the tables and the tabs, so
 * `setType` may only be called on a view that `create` has returned.
 */
#pragma once

#include "scenes/game/friends/FriendsTable.h"
#include "scenes/game/friends/FriendsViewDelegate.h"

/// The player's friends in one tab; in the other those who have asked, or those whom the server recommends.
class FriendsView : public DLayer, public LayoutOwner, public DTabViewDelegate {
public:
    static FriendsView* create() { return eng::create<FriendsView>(); }
    bool init() override;
    void onEnter() override;

    void setDelegate(FriendsViewDelegate* delegate) { m_delegate = delegate; }
    /// Turns to the tab of `kFriendsNavFriends` or `kFriendsNavAdd`.
    void setType(FriendsNav nav) { m_tabs->selectedTab(nav == kFriendsNavAdd); }
    void SelectTabAtIndex(DTabView* tabs, unsigned index) override;

private:
    void updateView();
    void updateRequest();
    // Asks the second table instead of keeping a flag, so the buttons and the list can't disagree.
    bool showsRequests() const { return m_others->getType() == kFriendsRequest; }
    // Expects `kFriendsRequest` or `kFriendsRecommended`; the friends have a table of their own.
    void showOthers(FriendsViewCellType type);

    void callBackPopup(Object* sender);
    void callBackSwitch(Object* sender);
    void callBackBottom();

    // May be empty, so the callbacks test it before they navigate.
    WeakRef<FriendsViewDelegate> m_delegate;
    Ref<DTabView> m_tabs;
    Ref<FriendsTable> m_friends, m_others;

    Member<Node> m_pNodeFriends{this, "m_pNodeFriends"};
    Member<Node> m_pNodeAdd{this, "m_pNodeAdd"};
    Member<Node> m_pNodeContainerFriends{this, "m_pNodeContainerFriends"};
    Member<Node> m_pNodeContainerAdd{this, "m_pNodeContainerAdd"};
    Member<MenuItem> m_pBtnRemove{this, "m_pBtnRemove"};
    Member<MenuItem> m_pBtnMessage{this, "m_pBtnMessage"};
    Member<MenuItem> m_pBtnApply{this, "m_pBtnApply"};
    Member<MenuItem> m_pBtnRecommend{this, "m_pBtnRecommend"};
    Member<BitmapLabel> m_pBMFID{this, "m_pBMFID"};
    Member<BitmapLabel> m_pBMFCount{this, "m_pBMFCount"};
    Member<Node> m_pNodeNoApply{this, "m_pNodeNoApply"};
    Member<DButton> m_pDBtnBottom{this, "m_pDBtnBottom"};
    Member<Node> m_pNodeSearch{this, "m_pNodeSearch"};
    Member<Node> m_pNodeIgnore{this, "m_pNodeIgnore"};
    Member<Node> m_pNodeRequestNum{this, "m_pNodeRequestNum"};
    Member<BitmapLabel> m_pBMFRequestNum{this, "m_pBMFRequestNum"};
};
