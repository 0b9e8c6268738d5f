/*
 * Declares the popup for writing to one player. Its creator sets the name, the id and, for guild
 * mail, the type before the user can send; the delegate is optional and decides who closes the
 * popup.
 */
#pragma once

#include <json/forwards.h>

#include "model/mail/MailInfo.h"
#include "scenes/game/common/MyTextFieldTTF.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/friends/FriendsViewDelegate.h"

/// A short message to a friend, or to a member of the guild.
class FriendsMessageView : public DPopup, public LayoutOwner, public eng::EditBoxDelegate {
public:
    static FriendsMessageView* create() { return eng::create<FriendsMessageView>(); }
    bool init() override;

    void setName(const std::string& name) { setLabel(m_pTTFName, name); }
    void setUserID(uint32_t id) { m_userId = id; }
    void setType(mail::MailType type) { m_type = type; }
    /// Closes the popup in place of the game scene.
    void setDelegate(FriendsViewDelegate* delegate) { m_delegate = delegate; }

    void closePopup() override;
    void editBoxReturn(eng::EditBox* box) override;

private:
    void callBackEnter();
    void callBackSend(const Json::Value& request, const Json::Value& answer);

    // Weak, because the host holds the popup and a strong reference back would keep both alive.
    WeakRef<FriendsViewDelegate> m_delegate;
    Ref<MyTextFieldTTF> m_input;
    // 0 means that no receiver was set, and `callBackEnter` then sends nothing.
    uint32_t m_userId = 0;
    // Friend mail unless `setType` says otherwise, so `Friends` need not call it.
    mail::MailType m_type = mail::kMailTypeFriend;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Label> m_pTTFName{this, "m_pTTFName"};
    Member<DButton> m_pCloseBtn{this, "m_pCloseBtn"};
    Member<DButton> m_pSendBtn{this, "m_pSendBtn"};
};
