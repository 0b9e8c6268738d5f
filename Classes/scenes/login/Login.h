#pragma once

#include <array>

#include "scenes/BaseScenes.h"
#include "scenes/game/common/Screen.h"
#include "scenes/login/AccountRequests.h"
#include "scenes/login/LoginDelegate.h"

class BusyLayer;

/// The scene between the splash and the game. It shows one page at a time: the update, the choice of an
/// account, the choice of a server.
class Login : public BaseScenes, public LayoutOwner, public LoginDelegate {
public:
    bool init() override;
    void onExit() override;
    void keyBackClicked() override;

    void showInfo(LoginPage page, PageFrom from) override;
    void selectServer(platform::ServerInfo* server) override;
    void openPopup(PopupView view) override;
    void getAnnounce() override;
    void loginGame(const std::string& name, const std::string& password) override {
        m_requests->loginGame(name, password);
    }
    void registerUser(const std::string& name, const std::string& password, const std::string& again,
                      const std::string& email) override {
        m_requests->registerUser(name, password, again, email);
    }
    void bindAccount(const std::string& name, const std::string& password,
                     const std::string& again) override {
        m_requests->bindAccount(name, password, again);
    }
    void resetPass(const std::string& name, const std::string& oldPassword, const std::string& password,
                   const std::string& again) override {
        m_requests->resetPass(name, oldPassword, password, again);
    }

private:
    // --- pages ---
    using Step = void (Login::*)();
    /// Plays the opening if asked to, then the title, and shows the page after the pause.
    void leadTo(Step page, bool withOpening, float pause);
    template <class Page>
    void addPage(Page* page, int zOrder);
    void showSelectLoginType();
    void showSelectServer();
    void goToServers() { showInfo(kPageServer, kFromPage); }
    void getAnnouceCallBack(const Json::Value& request, const Json::Value& answer);

    // --- the title's animations ---
    void preLoadAnimation();
    void animateLoginStart();
    void animateLogin();
    void logoAniComplete(sp::Armature* logo, std::string_view event, std::string_view movement);

    // --- news from the network and the plug-in ---
    void addNotifyHandler();
    void systemMaintain(Object*);
    void requestFailed(Object*);
    void requestFailedCallBack(MessageType, DMessageBox*);
    void loginFailed(Object*);
    void showFacebookBusyLayer();
    void hideFacebookBusyLayer();
    void showGuestLogin();
    void onQuitConfirm(MessageType answer, DMessageBox*);

    Ref<AccountRequests> m_requests;
    Ref<DPopupLayer> m_popups;
    /// Shown while the plug-in works; the requests have their own.
    WeakRef<BusyLayer> m_busy;
    /// The title's layers from front to back; the first is the logo.
    std::array<Ref<sp::Armature>, 7> m_armatures;
    WeakRef<Node> m_page;
    WeakRef<DMessageBox> m_retryBox;
    bool m_isAnnounceShown = false;

    Member<Sprite> m_pBg{this, "m_pBg"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<BitmapLabel> m_pVersion{this, "m_pVersion"};
};
