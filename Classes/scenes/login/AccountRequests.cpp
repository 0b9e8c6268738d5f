#include "scenes/login/AccountRequests.h"

#include "managers/AnalyticsManager.h"
#include "managers/DataManager.h"
#include "managers/GameManager.h"
#include "managers/PlatformManager.h"
#include "managers/Shortcuts.h"
#include "model/ErrorTipModel.h"
#include "model/platform/PlatformModel.h"
#include "network/HttpClient.h"
#include "network/Query.h"
#include "utils/SystemUtil.h"

using platform::CurrentAccount;

namespace {

constexpr const char* kMaintenance = "9005";
constexpr const char* kSessionExpired = "8999";

/// A dialog may send its request before the server selection has ever been shown.
void aimAtCurrentServer() {
    gameServer()->setURL(platformModel()->getServerURL());
}

void keepCurrentServer() {
    platformModel()->setCurrentServer(platformModel()->getCurrentServer());
}

/// What all the account server's actions are told.
json_serializer accountParams(const std::string& name, const std::string& password,
                              const std::string& again) {
    json_serializer params;
    params << "un" << name << "p" << password << "rp" << again;
    params << "c" << SystemUtil::getUDID() << "et" << urlEncode(SystemUtil::getDeviceInfo());
    return params;
}

}  // namespace

AccountRequests::AccountRequests(eng::ActionCallback showServers)
    : m_showServers(showServers), m_formerId(CurrentAccount::platId()) {}

AccountRequests::Credentials AccountRequests::Credentials::current() {
    return {CurrentAccount::name(), CurrentAccount::password()};
}

void AccountRequests::Credentials::makeCurrent() const {
    CurrentAccount::setName(name);
    CurrentAccount::setPassword(password);
    CurrentAccount::flush();
}

void AccountRequests::tryLogin(const Credentials& credentials, const AnswerCallback& answer) {
    Query query;
    query.add("u", credentials.name).add("p", credentials.password).addDevice();
    gameServer()->tryLogin(query.text(), answer);
}

// --- the publisher's accounts ---

void AccountRequests::getServerList() {
    platformModel()->addObserver(this, &AccountRequests::getServerListCallBack, "on get server list");
    platformModel()->syncServerList();
    getServerListCallBack();
}

void AccountRequests::getServerListCallBack() {
    if (!platformModel()->isSynced) return;
    platformModel()->removeObserver(this, "on get server list");
    gameCenter()->addObserver(this, &AccountRequests::registerLoginSucHandler, "logout Succeed");
    gameCenter()->addObserver(this, &AccountRequests::LoginPlatform, "login Succeed");
    // The plug-in may have been quicker than the list.
    if (publisher()->getUserId().empty()) LoginPlatform();
}

void AccountRequests::stopFollowing() {
    gameCenter()->removeAllObservers(this);
}

/// What was asked for the account that has left would still bring its id, or its player.
void AccountRequests::registerLoginSucHandler() {
    m_isEntering = false;
    gameServer()->reset();
    gameServer()->abandonRequests();
    m_showServers();
}

void AccountRequests::LoginPlatform() {
    if (!publisher()->isOwnAccount() && publisher()->isLogined()) askForToken();
}

void AccountRequests::askForToken() {
    gameServer()->loginSetTokken(publisher()->getLoginCBParam(),
                                 {this, &AccountRequests::LoginPlatformCallBack});
}

void AccountRequests::LoginPlatformCallBack(const Json::Value&, const Json::Value& answer) {
    const bool isEntering = std::exchange(m_isEntering, false);
    if (succeeded(answer)) {
        publisher()->setLoginCallBack(JsonView(answer)["data"].json());
        if (isEntering) sendLogin();
    } else if (JsonView(answer)["code"] == kSessionExpired && !std::exchange(m_hasRenewedSession, true)) {
        publisher()->login();
    }
}

// --- "Enter" ---

void AccountRequests::loginGame(const std::string& name, const std::string& password) {
    if (!publisher()->isLogined()) {
        publisher()->login();
        return;
    }
    // Without one this has asked for the list; the player has yet to see where he would go.
    platform::ServerInfo* server = platformModel()->getCurrentServer();
    if (!server) return tip("checkNetworkRetry");
    m_typed = {name, password};
    if (!server->isUnderMaintenance()) return enter();
    // That is what the list said when it came, which may be long ago.
    gameServer()->getServerList({this, &AccountRequests::enterIfOpen});
}

void AccountRequests::enterIfOpen(const Json::Value& request, const Json::Value& answer) {
    platformModel()->parseServerList(request, answer);
    if (platformModel()->getCurrentServer()->isUnderMaintenance()) return tip("$weihutips");
    enter();
}

void AccountRequests::enter() {
    aimAtCurrentServer();
    m_hasRenewedSession = false;
    const LoginType type = CurrentAccount::type();
    const bool isSocial = type == kLoginFacebook || type == kLoginGoogle;
    if (publisher()->isOwnAccount() && !isSocial) takeTyped();

    const bool lacksId = !publisher()->isOwnAccount() && publisher()->getUserId().empty();
    m_isEntering = lacksId || isBindingOpen();
    if (lacksId || isSocial)
        askForToken();
    else if (m_isEntering)
        askWhetherBound();
    if (!m_isEntering) sendLogin();
}

void AccountRequests::takeTyped() {
    if (m_typed.name.empty() || m_typed.password.empty()) return;
    // Without a plug-in the login sends the id, which would still be the previous account's.
    if (!publisher()->hasAccountPlugin() && m_typed.name != CurrentAccount::name())
        CurrentAccount::setPlatId(m_typed.name);
    m_typed.makeCurrent();
}

void AccountRequests::sendLogin() {
    GameManager::sharedGameManager()->login({this, &AccountRequests::settleLogin});
    keepCurrentServer();
}

/// The server selection leads to no other page, so a name or a password that is refused there must: back to
/// the accounts of the device, of which a guest's cannot be typed.
void AccountRequests::settleLogin(const Json::Value&, const Json::Value& answer) {
    if (succeeded(answer) || JsonView(answer)["code"] == kMaintenance) return;
    if (!publisher()->isOwnAccount()) return publisher()->setUserId("");
    if (CurrentAccount::type() != kLoginOther) return;
    using platform::UserLoginInfo;
    UserLoginInfo* proven = platformModel()->getLoginedUserByName(CurrentAccount::platId(), kLoginOther);
    eng::Array* saved = platformModel()->getLoginedUsers();
    if (!proven)
        proven = saved->find<UserLoginInfo>([&](auto user) { return user->getPlatId() == m_formerId; });
    if (!proven) proven = saved->at<UserLoginInfo>(0);
    if (proven) proven->makeCurrent();
    CurrentAccount::flush();
    postToGame("login failed");
}

// --- registering ---

void AccountRequests::tryCredentials(const Credentials& credentials) {
    keepCurrentServer();
    m_earlier = Credentials::current();
    credentials.makeCurrent();
}

void AccountRequests::registerUser(const std::string& name, const std::string& password,
                                   const std::string& again, const std::string& email) {
    // On some platforms this logs in at once.
    if (!platformModel()->getCurrentServer()) return;
    aimAtCurrentServer();
    if (platformModel()->getConfig().isTaiwan()) {
        gameServer()->registerUserTW({this, &AccountRequests::registered},
                                     accountParams(name, password, again) << "e" << email);
    } else {
        Query query;
        query.add("u", name).add("p", password).add("rp", again).add("e", email);
        query.addDevice().add("un", CurrentAccount::name());
        GameManager::sharedGameManager()->registerUser(query.text(),
                                                       {this, &AccountRequests::settleRegistration});
    }
    tryCredentials({name, password});
}

void AccountRequests::settleRegistration(const Json::Value&, const Json::Value& answer) {
    if (succeeded(answer)) return takeNewName(answer);
    m_changed = Credentials::current();
    m_earlier.makeCurrent();
    tryLogin(m_changed, {this, &AccountRequests::settleRefusedName});
}

void AccountRequests::takeNewName(const Json::Value& login) {
    // The plug-in's token may have yet to bring the id. The one before it is another account's.
    const std::string id =
        publisher()->hasAccountPlugin() ? JsonView(login)["data"]["plat_id"].text() : CurrentAccount::name();
    CurrentAccount::setPlatId(id);
    publisher()->setUserId(id);
}

void AccountRequests::settleRefusedName(const Json::Value& request, const Json::Value& answer) {
    const Json::Value& login = JsonView(answer)["data"].json();
    if (!succeeded(login)) return;
    m_changed.makeCurrent();
    if (platformModel()->getConfig().isTaiwan()) return registered(request, login);
    takeNewName(login);
    sendLogin();
}

void AccountRequests::registered(const Json::Value& request, const Json::Value& answer) {
    settleRegistration(request, answer);
    if (!succeeded(answer)) return;
    analytics()->registerAccount();
    goOnAsNamed();
}

void AccountRequests::goOnAsNamed() {
    CurrentAccount::setType(kLoginOther);
    CurrentAccount::flush();
    platformModel()->setLoginForbrova(true);
    m_showServers();
}

// --- a new password ---

void AccountRequests::resetPass(const std::string& name, const std::string& oldPassword,
                                const std::string& password, const std::string& again) {
    if (!platformModel()->getCurrentServer()) return;
    m_changed = {name, password};
    AnswerCallback answer(this, &AccountRequests::resetPassCallback);
    if (platformModel()->getConfig().isTaiwan())
        return gameServer()->resetPassTW(answer, accountParams(name, password, again) << "op" << oldPassword);
    Query query;
    query.add("u", name).add("op", oldPassword).add("p", password).add("rp", again).addDevice();
    gameServer()->resetPass(query.text(), answer);
}

void AccountRequests::resetPassCallback(const Json::Value&, const Json::Value& answer) {
    succeeded(answer) ? takeNewPassword()
                      : tryLogin(m_changed, {this, &AccountRequests::settleRefusedPassword});
}

void AccountRequests::settleRefusedPassword(const Json::Value&, const Json::Value& answer) {
    if (succeeded(JsonView(answer)["data"].json())) takeNewPassword();
}

void AccountRequests::takeNewPassword() {
    platformModel()->changePassword(m_changed.name, m_changed.password);
    tip("$logintips14");
}

// --- binding a guest ---
// Until the server has spoken, the guest has the typed name and password. They outlive the game, so that
// "Enter" can ask again.

void AccountRequests::bindAccount(const std::string& name, const std::string& password,
                                  const std::string& again) {
    if (CurrentAccount::type() != kLoginGuest || !platformModel()->getCurrentServer()) return;
    std::string guest = CurrentAccount::platId();
    json_serializer params = accountParams(name, password, again);
    params << "guessId" << guest << "platName" << platformModel()->getConfig().getPlatform();
    gameServer()->bindAccount({this, &AccountRequests::binded}, params);
    CurrentAccount::setPendingGuest(guest);
    tryCredentials({name, password});
}

bool AccountRequests::isBindingOpen() const {
    return CurrentAccount::type() == kLoginGuest && !CurrentAccount::password().empty() &&
           CurrentAccount::pendingGuest() == CurrentAccount::platId();
}

void AccountRequests::binded(const Json::Value&, const Json::Value& answer) {
    if (!succeeded(answer)) return askWhetherBound();
    becomeBound();
    platformModel()->removeLoginedUser(CurrentAccount::pendingGuest(), kLoginGuest, false);
}

void AccountRequests::becomeBound() {
    CurrentAccount::setPlatId("");
    publisher()->setUserId("");
    goOnAsNamed();
}

/// The server refuses a binding also when it has made it before and the answer was lost. The guest is no more
/// then, and would start anew.
void AccountRequests::askWhetherBound() {
    tryLogin(Credentials::current(), {this, &AccountRequests::settleBinding});
}

void AccountRequests::settleBinding(const Json::Value&, const Json::Value& answer) {
    const bool isEntering = std::exchange(m_isEntering, false);
    const JsonView login = JsonView(answer)["data"];
    // That account may have been the player's before, so the guest stays in the list.
    if (succeeded(login.json())) return becomeBound();
    if (!isEntering) return;
    if (!login.has("code") || login["code"] == kMaintenance)
        return models()->getErrorTipModel()->showErrorTips(kMaintenance);
    askForGuest();
}

/// A refusal may have passed by the next time, and proves nothing. The guest himself does.
void AccountRequests::askForGuest() {
    Query query;
    query.add("u", CurrentAccount::platId()).add("p", "").addDevice();
    gameServer()->login(query.text(), {this, &AccountRequests::settleGuest});
}

void AccountRequests::settleGuest(const Json::Value&, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    const std::string guest = CurrentAccount::platId();
    if (JsonView(answer)["data"]["plat_id"].text(guest) == guest) {
        Credentials{}.makeCurrent();
        return sendLogin();
    }
    // The server did not know him and has made a new one, whom nobody wants.
    becomeBound();
    platformModel()->removeLoginedUser(guest, kLoginGuest, false);
}
