/*
 * Declares the friends screen, which is at once the host of the tabs and the delegate of the
 * friend list. The list reports through showMenu and toggleView, and the private handlers then act
 * on the one friend id kept here.
 */
#pragma once

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/friend/FriendListDelegate.h"
#include "scenes/game/friend/FriendRequestPoll.h"

class FriendFormation;

/// The player's friends, with a tab to find new ones and one for their gifts, and a menu for each friend.
class Friend : public FriendRequestPoll,
               public LayoutOwner,
               public BackKeyInterface,
               public FriendListDelegate {
public:
    static Friend* create() { return eng::create<Friend>(); }
    bool init() override;
    void onEnter() override;

    void showMenu(uint32_t friendId) override;
    void toggleView(bool empty) override;
    void onBackKey() override;

private:
    void onMenu(Object* item);
    void onMenuClose();
    void closeCallBack();
    void showLineUp();
    void challenge();
    void writeMessage();

    // The friend the menu was last opened for, or 0 before the first time. Closing the menu does
    // not reset it.
    uint32_t m_friendId = 0;
    // Weak, because the view is kept by its parent and removes itself on closing. The back key
    // tests this to learn whether a line-up is still open.
    WeakRef<FriendFormation> m_lineUp;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pContainerPos{this, "m_pContainerPos"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<Node> m_pFriendless{this, "m_pFriendless"};
    Member<Node> m_pPopup{this, "m_pPopup"};
    Member<ImageMenuItem> m_pView{this, "m_pView"};
    Member<ImageMenuItem> m_pChallenge{this, "m_pChallenge"};
    Member<ImageMenuItem> m_pDelete{this, "m_pDelete"};
    Member<ImageMenuItem> m_pMail{this, "m_pMail"};
    Member<DButton> m_pBtnClose{this, "m_pBtnClose"};
    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton"};
};
