#pragma once

/// What the older friends screens show: pages, and popups over them.
enum FriendsNav : int {
    kFriendsNavNoPopup = -1,
    kFriendsNavLists = 0,
    kFriendsNavRemove = 1,
    kFriendsNavChooseReceiver = 2,
    kFriendsNavSearch = 3,
    kFriendsNavMessage = 4,
    kFriendsNavConfirmRemoval = 5,
    kFriendsNavFull = 6,
    kFriendsNavFriends = 7,
    kFriendsNavAdd = 8,
    kFriendsNavFound = 9,
};

/// The root of those screens.
class FriendsViewDelegate {
public:
    virtual ~FriendsViewDelegate() = default;
    virtual void FriendsNavigateTo(FriendsNav nav) = 0;
};
