/*
 * Declares the tab with the player's friends, which draws from its own array and reports an empty
 * list to the delegate.
 */
#pragma once

#include "core/Array.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/friend/FriendListDelegate.h"

/// The player's friends; those who were here last come first.
class FriendListView : public DLayer {
public:
    static FriendListView* create(FriendListDelegate* delegate, Size size) {
        return eng::create<FriendListView>(&FriendListView::initWithDelegate, delegate, size);
    }
    bool initWithDelegate(FriendListDelegate* delegate, Size size);
    void onEnter() override;
    void onExit() override;

private:
    void updateFriendListView();

    WeakRef<FriendListDelegate> m_delegate;
    // Created once and refilled in place, because the table was given this very array in
    // initWithDelegate.
    Ref<eng::Array> m_friends = eng::Array::create();
    Ref<DList> m_list;
};
