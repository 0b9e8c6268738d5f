#pragma once

#include <cstdint>

/// The screen around the list of friends.
class FriendListDelegate {
public:
    virtual ~FriendListDelegate() = default;
    /// Offers what can be done with that friend.
    virtual void showMenu(uint32_t friendId) = 0;
    /// Shows or hides the word that there is nobody in the list.
    virtual void toggleView(bool empty) = 0;
};
