/*
 * Declares a row of the friend list. The table reuses rows, so the delegate and the record are
 * handed in anew at each filling.
 */
#pragma once

#include "scenes/game/friend/FriendListDelegate.h"
#include "scenes/game/friend/FriendRow.h"

/// A friend, who can be sent a gift each day.
class FriendListCell : public FriendRow {
public:
    bool init() override;

    void setDelegate(FriendListDelegate* delegate) { m_delegate = delegate; }
    void setFriendInfo(partner::FriendInfo* info);

private:
    void updateCell();
    void onMenu();
    void sendGift();

    // Weak, since the screen contains the list and its rows and must not be kept alive by them.
    WeakRef<FriendListDelegate> m_delegate;
    // Must be set before the row is drawn or tapped, as both read the id or the state from it.
    Ref<partner::FriendInfo> m_info;

    Member<ImageMenuItem> m_pGift{this, "m_pGift"};
    Member<ImageMenuItem> m_pMenu{this, "m_pMenu"};
    Member<Node> m_pCanSend{this, "m_pCanSend"};
    Member<Node> m_pCantSend{this, "m_pCantSend"};
};
