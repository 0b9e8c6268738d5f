/*
 * Composes the addresses of the account, server list, version and news pages and passes each to
 * getPage together with a name, the listener and, for some, a page mode. Both getPage and getURL
 * come from the class that implements these actions, here HttpClient. Pages differ in their base
 * address: platform, authentication, version check or the game server itself.
 */
#include "network/actions/AccountActions.h"

#include "core/Format.h"
#include "core/Log.h"
#include "managers/PlatformManager.h"
#include "model/platform/PlatformModel.h"
#include "utils/SystemUtil.h"

using eng::format;

namespace {

// The query goes in as it stands, so its values must be encoded already, as Query does. Server S,
// page "register.php" and query "u=a" give "S/register.php?u=a&v=" and the version.
std::string pageURL(const std::string& server, const char* page, const std::string& query) {
    return format("%s/%s?%s&v=%s", server, page, query, SystemUtil::getVersion());
}

/// A page that is the same for all players of this platform.
std::string listURL(const std::string& server, const char* page) {
    // For platform x the query is "p=x&s=android", to which pageURL adds the version.
    return pageURL(server, page, "p=" + platformModel()->getConfig().getPlatform() + "&s=android");
}

}  // namespace

void AccountActions::login(const std::string& query, Answer answer) {
    // The publisher decides which page handles the login; the query and the name of the request
    // stay the same.
    const char* page = publisher()->isGuess() ? "guess_login.php" : "login2.php";
    getPage(pageURL(platformModel()->getPlatformURL(), page, query) + "&sys=android", "login", answer);
}

void AccountActions::tryLogin(const std::string& query, Answer answer) {
    // Uses "login2.php" whatever the publisher says, and passes its answer on in raw mode, unlike
    // login.
    getPage(pageURL(platformModel()->getPlatformURL(), "login2.php", query) + "&sys=android", "tryLogin",
            answer, Page::Raw);
}

void AccountActions::loginSetTokken(const std::string& query, Answer answer) {
    getPage(pageURL(platformModel()->getPlatformURL(), "login_cb2.php", query), "loginSetTokken", answer);
}

void AccountActions::registerUser(const std::string& query, Answer answer) {
    // Registration and password reset go out under the name "login" as well, so that name does not
    // tell which page was asked.
    getPage(pageURL(platformModel()->getAuthURL(), "register.php", query), "login", answer);
}

void AccountActions::resetPass(const std::string& query, Answer answer) {
    getPage(pageURL(platformModel()->getPlatformURL(), "resetpw.php", query), "login", answer);
}

// Shared by the three actions below, which differ only in the action name; the parameters travel
// as JSON text in the address.
void AccountActions::sendToRegister(const char* action, const Params& params, Answer answer) {
    getPage(actionURL(platformModel()->getAuthURL(), "UserRegister", action, params.toString()), "login",
            answer);
}

void AccountActions::registerUserTW(Answer answer, const Params& params) {
    sendToRegister("regVemora", params, answer);
}

void AccountActions::resetPassTW(Answer answer, const Params& params) {
    sendToRegister("resetVemoraPassword", params, answer);
}

void AccountActions::bindAccount(Answer answer, const Params& params) {
    sendToRegister("bindAccount", params, answer);
}

void AccountActions::checkMaint() {
    // Nobody is given to hear the answer.
    getPage(format("%s/checkMaint.php?v=%s", getURL(), SystemUtil::getVersion()), "checkMaint", {},
            Page::Quiet);
}

void AccountActions::getMyServerList(const std::string& query, Answer answer) {
    // Here the whole query is the value of one parameter, so it is encoded once more: "u=a&p=b"
    // becomes "u%3Da%26p%3Db". Without this its "&" would split it into parameters of the outer
    // address.
    getPage(format("%s/interface.php?s=UserServer&m=get&a=%s&sys=android", platformModel()->getAuthURL(),
                   urlEncode(query)),
            "getMyServerList", answer);
}

void AccountActions::getAnnounce(Answer answer) {
    std::string url = platformModel()->getAnnounceURL();
    eng::log("Announce url:%s", url.c_str());
    // Nobody has to wait for the news, or for a page of it that is gone.
    getPage(url, "getAnnounce", answer, Page::Quiet);
}

void AccountActions::getServerList(Answer answer) {
    getPage(listURL(platformModel()->getAuthURL(), "server.php"), "getServerList", answer, Page::Raw);
}

void AccountActions::getVersion(Answer answer) {
    // The version page has a configured address of its own, apart from the authentication server
    // that supplies the server list.
    getPage(listURL(platformModel()->getConfig().getCheckVersionURL(), "version.php"), "getVersion", answer,
            Page::Raw);
}

void AccountActions::getFileVersion(Answer answer, const std::string& url) {
    // The caller brings the complete address; no platform or version is added.
    getPage(url, "getFileVersion", answer, Page::Raw);
}
