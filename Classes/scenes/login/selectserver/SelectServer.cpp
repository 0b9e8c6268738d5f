/*
 * Shows the account and the current server and enters the game. On entering the scene it listens
 * for login results and the server list, asks for that list, and starts a platform login if none
 * is active. A chosen server is shown through showMyServer, while a login or logout leads to
 * updateMyServer after a delay. Entering the game and opening the server list both need a login;
 * without one, the tap starts it instead.
 */
#include "scenes/login/selectserver/SelectServer.h"

#include "network/HttpClient.h"
#include "utils/Cipher.h"

bool SelectServer::init() {
    if (!DLayer::init() ||
        !addLayout(this, "SN_ui/ccb/sn_denglu/SN_selectServer", {loaderOf<ServerStatus>("ServerStatus")}))
        return false;
    whenTapped(m_pUserCenter, this, &SelectServer::showUserCenter);
    showIf(m_pUserCenterNode, false);
    if (platformModel()->getConfig().isTaiwan()) showIf(m_pUserNameNode, false);
    return true;
}

void SelectServer::onEnter() {
    DLayer::onEnter();
    gameCenter()->listenOnScene(this, &SelectServer::delayUpdateMyServer, "login Succeed", "logout Succeed");
    platformModel()->observeOnScene(this, &SelectServer::updateView, "on get server list");
    // Asked for after the observer is in place, so that an answer which comes at once is not
    // missed.
    platformModel()->syncServerList();
    // The flag asks for a login with the stored name and password, even if the publisher is logged
    // in already.
    if (platformModel()->getLoginForbrova() || !publisher()->isLogined()) startPlatformLogin();
    showAccount();
}

// --- the account ---

void SelectServer::startPlatformLogin() {
    if (!platformModel()->getLoginForbrova()) {
        publisher()->login();
        return;
    }
    publisher()->loginForbrova(CurrentAccount::name(), md5(CurrentAccount::password()));
    // The request is used up, so the next time the page is entered it is not repeated.
    platformModel()->setLoginForbrova(false);
}

void SelectServer::showAccount() {
    if (!publisher()->isOwnAccount()) return hideAll({m_pUserName, m_pUsernameMenuItem});
    // A guest may have typed one that he has not got yet.
    const std::string name = publisher()->isGuess() ? "" : CurrentAccount::name();
    setLabel(m_pUserName, name.empty() ? tr("$logintips8") : name);
}

// --- the current server ---

void SelectServer::updateView() {
    if (!platformModel()->isSynced) return;
    // The first synced list only registers for the chosen server. Later lists find that observer
    // and go on to the redraw below, which neither sets the URL nor asks about maintenance.
    if (!platformModel()->observerExisted(this, "on select server"))
        return platformModel()->observeOnScene(this, &SelectServer::showMyServer, "on select server");
    // The same servers, some of which may have closed or opened.
    showServer(platformModel()->getCurrentServer());
}

void SelectServer::showMyServer() {
    platform::ServerInfo* server = platformModel()->getCurrentServer();
    if (!server) return;
    showServer(server);
    // Set before checkMaint, so that the question goes to the server that is now current.
    gameServer()->setURL(platformModel()->getServerURL());
    gameServer()->checkMaint();
}

void SelectServer::delayUpdateMyServer() {
    constexpr float kDelay = 1.5f;
    constexpr int kTag = 1;
    callAfter(this, kDelay, &SelectServer::updateMyServer, kTag);
}

void SelectServer::updateMyServer() {
    platform::ServerInfo* server = platformModel()->getCurrentServer();
    if (!server) return;
    const bool isLoggedIn = publisher()->isLogined();
    showIf(m_pMyServerContainer, isLoggedIn);
    if (isLoggedIn) return showMyServer();
    showServer(server);
    // After a logout the login starts again at once; its success comes back here through
    // delayUpdateMyServer.
    publisher()->login();
}

// --- buttons ---

void SelectServer::loginServerCallBack(Object* sender) {
    switch (tagOf(sender)) {
        case kAccount:
            return openDialog(CurrentAccount::password().empty() ? kPopupLogin : kPopupLoginPW);
        case kServerList:
            return changeServerCallBack();
        case kEnter:
            return enterGameCallBack();
    }
}

void SelectServer::changeServerCallBack() {
    if (!publisher()->isLogined()) {
        publisher()->login();
        return;
    }
    // The view is made once and kept. If it has a parent it is already open, and a second tap does
    // nothing.
    if (!createOnce(m_serverList) || m_serverList->getParent()) return;
    m_serverList->setDelegate(getDelegate());
    addChild(m_serverList);
}

void SelectServer::enterGameCallBack() {
    if (!publisher()->isLogined())
        publisher()->login();
    else if (LoginDelegate* scene = getDelegate())
        scene->loginGame({}, {});
}

bool SelectServer::onBackKey() {
    if (!m_serverList || !m_serverList->getParent()) return true;
    // Without cleanup, and still held by m_serverList, the view can be added again later. False is
    // returned only when the key has closed the list.
    m_serverList->removeFromParentAndCleanup(false);
    return false;
}
