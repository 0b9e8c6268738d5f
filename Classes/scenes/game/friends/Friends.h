// Nothing here shows this; it stays for the phone.
#pragma once

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/friend/FriendRequestPoll.h"
#include "scenes/game/friends/FriendsView.h"

/// The friends in their older form: the lists, at most one page over them, and at most one popup over that.
class Friends : public FriendRequestPoll, public BackKeyInterface, public FriendsViewDelegate {
public:
    static Friends* create() { return eng::create<Friends>(); }
    bool init() override;
    void onExit() override;
    /// Opens what the value names. A page takes the place of all that is open, a popup that of a popup.
    void FriendsNavigateTo(FriendsNav nav) override;
    void onBackKey() override;

private:
    /// Null leaves the lists.
    void showPage(FriendsNav nav, Node* page = nullptr);
    void showPopup(FriendsNav nav, Node* popup = nullptr);

    Ref<FriendsView> m_lists;
    Ref<DetailHolder> m_page, m_popup;
    FriendsNav m_pageNav = kFriendsNavLists, m_popupNav = kFriendsNavNoPopup;
};
