// What the pages and dialogs of the login scene have in common.
#pragma once

#include "managers/PlatformManager.h"
#include "model/platform/PlatformModel.h"
#include "scenes/game/common/Screen.h"
#include "scenes/login/LoginDelegate.h"

using platform::CurrentAccount;

/// A page, dialog or row that acts through the scene. It is given the scene before it is shown.
class LoginPart {
public:
    LoginDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(LoginDelegate* delegate) { m_delegate = delegate; }

protected:
    void showPage(LoginPage page) const {
        if (m_delegate) m_delegate->showInfo(page, kFromPage);
    }
    void openDialog(PopupView view) const {
        if (m_delegate) m_delegate->openPopup(view);
    }

private:
    WeakRef<LoginDelegate> m_delegate;
};

/// For a page that may have its own use for the back key.
class LoginBackKeyInterface {
public:
    virtual ~LoginBackKeyInterface() = default;
    /// False when the page has taken the key; otherwise the scene asks whether to quit.
    virtual bool onBackKey() { return true; }
};

/// Leaves the login to the publisher's plug-in.
inline void loginWithNetwork(LoginType network) {
    CurrentAccount::setType(network);
    CurrentAccount::flush();
    publisher()->loginByType(network);
}
