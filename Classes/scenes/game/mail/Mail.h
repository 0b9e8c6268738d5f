/*
 * Declares the mail screen, which is at once the owner of its layout's nodes and the delegate of
 * its tab view. Mailbox notices and tab changes arrive at the private methods, which read the
 * shared mailbox model, so the screen itself stores no mails or counts.
 */
#pragma once

#include "scenes/game/NavigationDelegate.h"
#include "scenes/game/common/Screen.h"

/// The mailbox, with a tab for rewards, one for events and one for what friends write.
class Mail : public DLayer, public LayoutOwner, public DTabViewDelegate {
public:
    static Mail* create(NavigationDelegate* delegate) {
        return eng::create<Mail>(&Mail::initWithDelegate, delegate);
    }
    bool initWithDelegate(NavigationDelegate* delegate);
    void onEnter() override;
    // The index decides whether the box with the button for taking everything is visible.
    void SelectTabAtIndex(DTabView* tabs, unsigned index) override;

private:
    void getNewMails();
    void updateView();
    void onUpdateNewMailCount();
    void reciveAllButtonCallBack();
    void closeCallBack();

    // Weak, so the screen does not keep its opener alive; closeCallBack tests it before use.
    WeakRef<NavigationDelegate> m_delegate;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pEmpty{this, "m_pEmpty?"};
    Member<Node> m_pNav{this, "m_pNav"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<Node> m_pBtnBox{this, "m_pBtnBox"};
    Member<ImageMenuItem> m_pReciveAllItem{this, "m_pReciveAllItem"};
    Member<Node> m_pNewMailBg{this, "m_pNewMailBg"};
    Member<BitmapLabel> m_pNewMailLabel{this, "m_pNewMailLabel"};
    Member<Node> m_pNewMailAttBg{this, "m_pNewMailAttBg"};
    Member<BitmapLabel> m_pNewMailAttLabel{this, "m_pNewMailAttLabel"};
    Member<Node> m_pNewFriendBg{this, "m_pNewFriendBg"};
    Member<BitmapLabel> m_pNewFriendLabel{this, "m_pNewFriendLabel"};
};
