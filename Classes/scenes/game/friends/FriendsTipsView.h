/*
 * Holds one popup layer that serves two messages, told apart by a single nav value. It keeps only
 * a weak link to the delegate, so whoever shows the popup sets both the delegate and the nav after
 * `create`.
 */
#pragma once

#include "scenes/game/common/Screen.h"
#include "scenes/game/friends/FriendsViewDelegate.h"

/// Asks whether the chosen friends shall go, or says that there is no room for more.
class FriendsTipsView : public DLayer, public LayoutOwner {
public:
    static FriendsTipsView* create() { return eng::create<FriendsTipsView>(); }
    bool init() override;
    void setDelegate(FriendsViewDelegate* delegate) { m_delegate = delegate; }
    /// `kFriendsNavConfirmRemoval` or `kFriendsNavFull`.
    void setNav(FriendsNav nav);

private:
    void callBackEnter();
    void callBackCancel();
    void leaveTo(FriendsNav nav);

    // Held weakly, so an open popup doesn't keep the delegate alive.
    WeakRef<FriendsViewDelegate> m_delegate;
    // Until `setNav` is called, the popup counts as the notice that there is no room.
    FriendsNav m_nav = kFriendsNavFull;

    Member<DButton> m_pDBtnEnter{this, "m_pDBtnEnter"};
    Member<DButton> m_pDBtnCancel{this, "m_pDBtnCancel"};
    Member<Label> m_pTTFFullTips{this, "m_pTTFFullTips"};
    Member<Label> m_pTTFRemoveTips{this, "m_pTTFRemoveTips"};
    Member<BitmapLabel> m_pBMFCount{this, "m_pBMFCount"};
    Member<Node> m_pNodeFullError{this, "m_pNodeFullError"};
    Member<Node> m_pNodeRemoveConfirm{this, "m_pNodeRemoveConfirm"};
};
