#include "scenes/login/AccountRequests.h"

#include "managers/AnalyticsManager.h"
#include "managers/DataManager.h"
#include "managers/GameManager.h"
#include "managers/PlatformManager.h"
#include "managers/Shortcuts.h"
#include "model/platform/PlatformModel.h"
#include "network/HttpClient.h"
#include "network/Query.h"
#include "utils/SystemUtil.h"

using platform::CurrentAccount;

namespace {

PlatformModel* model() {
    return models()->getPlatformModel();
}

PlatformManager* bridge() {
    return PlatformManager::sharedPlatformManager();
}

/// A dialog may send its request before the server selection has ever been shown.
void aimAtCurrentServer() {
    gameServer()->setURL(model()->getServerURL());
}

void keepCurrentServer() {
    model()->setCurrentServer(model()->getCurrentServer());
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

void AccountRequests::Credentials::makeCurrent() const {
    CurrentAccount::setName(name);
    CurrentAccount::setPassword(password);
    CurrentAccount::flush();
}

void AccountRequests::tryCredentials(const Credentials& credentials) {
    keepCurrentServer();
    m_earlier = {CurrentAccount::name(), CurrentAccount::password()};
    credentials.makeCurrent();
}

// --- the game login ---

void AccountRequests::loginGame(const std::string& name, const std::string& password) {
    if (!bridge()->isLogined()) {
        bridge()->login();
        return;
    }
    platform::ServerInfo* server = model()->getCurrentServer();
    if (server && server->isUnderMaintenance()) return tip("$weihutips");

    aimAtCurrentServer();
    LoginType type = CurrentAccount::type();
    if (type == kLoginFacebook || type == kLoginGoogle) {
        gameServer()->loginSetTokken(bridge()->getLoginCBParam(), m_onToken);
    } else if (bridge()->isOwnAccount() && !name.empty() && !password.empty()) {
        // Without a plug-in the login sends the id, which would still be the previous account's.
        if (!bridge()->hasAccountPlugin() && name != CurrentAccount::name()) CurrentAccount::setPlatId(name);
        Credentials{name, password}.makeCurrent();
    }
    GameManager::sharedGameManager()->login({this, &AccountRequests::settleLogin});
    keepCurrentServer();
}

/// The server selection leads to no other page, so a name or a password that is refused there must: back to
/// the accounts of the device, of which a guest's cannot be typed.
void AccountRequests::settleLogin(const Json::Value&, const Json::Value& answer) {
    constexpr const char* kMaintenance = "9005";
    const bool wasTyped = bridge()->isOwnAccount() && CurrentAccount::type() == kLoginOther;
    if (succeeded(answer) || !wasTyped || JsonView(answer)["code"] == kMaintenance) return;
    auto saved = model()->getLoginedUserByName(CurrentAccount::platId(), kLoginOther);
    if (!saved) saved = model()->getLoginedUsers()->at<platform::UserLoginInfo>(0);
    if (saved) saved->makeCurrent();
    CurrentAccount::flush();
    postToGame("login failed");
}

// --- registering ---

void AccountRequests::registerUser(const std::string& name, const std::string& password,
                                   const std::string& again, const std::string& email) {
    aimAtCurrentServer();
    if (model()->getConfig().isTaiwan()) {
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
    if (!succeeded(answer)) return m_earlier.makeCurrent();
    if (!bridge()->hasAccountPlugin()) CurrentAccount::setPlatId(CurrentAccount::name());
}

void AccountRequests::registered(const Json::Value& request, const Json::Value& answer) {
    settleRegistration(request, answer);
    if (!succeeded(answer)) return;
    CurrentAccount::setType(kLoginOther);
    analytics()->registerAccount();
    m_showServers();
}

// --- a new password ---

void AccountRequests::resetPass(const std::string& name, const std::string& oldPassword,
                                const std::string& password, const std::string& again) {
    m_changed = {name, password};
    AnswerCallback answer(this, &AccountRequests::resetPassCallback);
    if (model()->getConfig().isTaiwan())
        return gameServer()->resetPassTW(answer, accountParams(name, password, again) << "op" << oldPassword);
    Query query;
    query.add("u", name).add("op", oldPassword).add("p", password).add("rp", again).addDevice();
    gameServer()->resetPass(query.text(), answer);
}

void AccountRequests::resetPassCallback(const Json::Value&, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    model()->changePassword(m_changed.name, m_changed.password);
    tip("$logintips14");
}

// --- binding a guest ---

void AccountRequests::bindAccount(const std::string& name, const std::string& password,
                                  const std::string& again) {
    if (CurrentAccount::type() != kLoginGuest) return;
    std::string guest = CurrentAccount::platId();
    json_serializer params = accountParams(name, password, again);
    params << "guessId" << guest << "platName" << model()->getConfig().getPlatform();
    gameServer()->bindAccount({this, &AccountRequests::binded}, params);
    CurrentAccount::setPendingGuest(guest);
    tryCredentials({name, password});
}

void AccountRequests::binded(const Json::Value&, const Json::Value& answer) {
    std::string guest = CurrentAccount::pendingGuest();
    if (!succeeded(answer)) {
        CurrentAccount::setPlatId(guest);
        return Credentials{m_earlier.name, ""}.makeCurrent();
    }
    CurrentAccount::setType(kLoginOther);
    CurrentAccount::setPlatId("");
    model()->removeLoginedUser(guest, kLoginGuest, false);
    model()->setLoginForbrova(true);
    m_showServers();
}
