/*
 * Declares a tickable friend row and the interface through which it reports taps. The row keeps no
 * friend, just the state of its tick; the delegate works out who is meant from the row's index.
 */
#pragma once

#include "model/friends/FriendInfo.h"
#include "scenes/game/common/Screen.h"

// Needed because the delegate names the row before the class is defined.
class FriendsSelectViewCell;

class FriendsSelectViewCellDelegate {
public:
    virtual ~FriendsSelectViewCellDelegate() = default;
    /// The row was ticked, or its tick taken away.
    virtual void FriendsSelectViewCellSelected(FriendsSelectViewCell* cell) = 0;
};

/// A friend with a box to tick.
class FriendsSelectViewCell : public TableCell, public LayoutOwner {
public:
    // `FriendsSelectView` measures its rows by this same layout, so both follow a change here.
    static constexpr const char* kLayout = "ui/ccb/friends/friendsDeleteMailCell";

    static FriendsSelectViewCell* create() { return eng::create<FriendsSelectViewCell>(); }
    bool init() override;
    void setDelegate(FriendsSelectViewCellDelegate* delegate) { m_delegate = delegate; }
    void setSelected(bool selected);
    /// Null changes nothing.
    void setData(friends::FriendInfo* info);

private:
    void callBackCheck();

    WeakRef<FriendsSelectViewCellDelegate> m_delegate;
    // Mirrors the page's choice, and `setSelected` keeps the button in step with it.
    bool m_selected = false;

    Member<Label> m_pTTFName{this, "m_pTTFName"};
    Member<Node> m_pNodeAvatorContainer{this, "m_pNodeAvatorContainer"};
    Member<BitmapLabel> m_pBMFLevel{this, "m_pBMFLevel"};
    Member<MenuItem> m_pBtnCheck{this, "m_pBtnCheck"};
};
