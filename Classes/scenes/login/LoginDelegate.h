#pragma once

#include <string>

namespace platform {
class ServerInfo;
}

enum LoginPage : int { kPageUpdate = 0, kPageAccount = 1, kPageServer = 3 };
enum PageFrom : int { kFromPage, kFromUpdate };
enum PopupView : int {
    kPopupLogin,
    kPopupLoginPW,
    kPopupRegister,
    kPopupChangePW,
    kPopupAnnounce,
    kPopupBinding,
    kPopupRemoveUser,
};

/// The login scene as its pages and dialogs know it.
class LoginDelegate {
public:
    virtual ~LoginDelegate() = default;

    /// Takes the present page away, also when that is the caller.
    virtual void showInfo(LoginPage page, PageFrom from) = 0;
    virtual void selectServer(platform::ServerInfo* server) = 0;
    virtual void openPopup(PopupView view) = 0;
    virtual void getAnnounce() = 0;
    /// Without name and password the stored account logs in.
    virtual void loginGame(const std::string& name, const std::string& password) = 0;
    virtual void registerUser(const std::string& name, const std::string& password, const std::string& again,
                              const std::string& email) = 0;
    virtual void bindAccount(const std::string& name, const std::string& password,
                             const std::string& again) = 0;
    virtual void resetPass(const std::string& name, const std::string& oldPassword,
                           const std::string& password, const std::string& again) = 0;
};
