/*
 * Links the game with the publisher's account and payment plug-ins, which init supplies with
 * settings and listeners. Account results come to MyUserActionResult, which posts them as game
 * events; the login queries are built from the stored account, m_userId and the plug-in's session.
 * A purchase runs from buy through the plug-in to onPayResult, after which MyPayResultListener
 * asks the game server for the credit. It either waits for it, with m_isAwaited set and the busy
 * overlay up between questions, or asks in passing for the account in m_payer. startAsking and
 * stopWaiting mark the player's time in the game.
 */
#include "managers/PlatformManager.h"

#include "core/Format.h"
#include "core/Geometry.h"
#include "core/Log.h"
#include "core/Shared.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/platform/PlatformModel.h"
#include "model/user/UserModel.h"
#include "network/BusyLayer.h"
#include "network/HttpClient.h"
#include "network/Query.h"
#include "scene/Director.h"
#include "utils/Json.h"

using namespace eng;
using platform::CurrentAccount;
using platform::RechargeInfo;

namespace {

// The numbers have to match what the account plug-in sends. The entries without a number count on
// from 2, so kFetchingEmail is 3 and kGuestLogin is 5; onActionResult ignores other codes.
enum AccountResult { kLoggedIn = 0, kLoggedOut = 2, kFetchingEmail, kFetchedEmail, kGuestLogin };
enum PayResult { kPaid = 0, kPayFailed = PaymentListener::kFailed, kPayUncertain = 4 };
constexpr float kRetrySeconds = 5;
// The retries that follow a first question, so a credit is asked for up to four times.
constexpr int kRetries = 3;
/// The product's entry for the account that pays.
constexpr const char* kPayer = "platformUserId";

StaticRef<PlatformManager> s_platformManager;

// Looked up by its configured name at each use; callers have to allow for null.
AccountPlugin* accountPlugin() {
    return Plugin::load<AccountPlugin>(platformModel()->getConfig().getUser());
}

PaymentPlugin* paymentPlugin() {
    return Plugin::load<PaymentPlugin>(platformModel()->getConfig().getIAP());
}

/// False without the plug-in.
bool call(Plugin* plugin, const char* method, const Plugin::Parameters& parameters = {}) {
    if (plugin) plugin->call(method, parameters);
    return plugin != nullptr;
}

std::string describe(const RechargeInfo& offer) {
    // A month card goes before an extra rate. The last key has one number fewer, as there is no
    // extra rate to tell.
    const char* key = offer.isMonthCard()      ? "monthCardDeposit%s%d%d"
                      : offer.getExtRate() > 0 ? "deposit%s%d%d"
                                               : "deposit%s%d";
    return tr(key, offer.getPrice(), offer.getPoint(), toUnsigned(offer.getExtRate()));
}

TextMap roleData(int scene, bool collectAndPost) {
    using std::to_string;
    user_zelk::UserInfo* player = models()->getUserModel()->getUserInfo();
    platform::ServerInfo* server = platformModel()->getCurrentServer();
    // All values are texts. Without a current server the ids are "0" and the name is empty. The
    // keys serverId and SeverId carry different values, getID and getSID.
    return {{"userId", to_string(player->getUserId())},
            {"serverId", to_string(server ? server->getID() : 0)},
            {"serverUrl", platformModel()->getPlatformURL()},
            {"RoleId", to_string(player->getUserId())},
            {"RoleName", player->getUserName()},
            {"UserLevel", to_string(player->getUserLv())},
            {"UserVip", to_string(player->getVipLevel())},
            {"Balance", to_string(player->getPoints())},
            {"SeverId", to_string(server ? server->getSID() : 0)},
            {"SeverName", server ? server->getName() : ""},
            {"CollectAndPost", collectAndPost ? "true" : "false"},
            {"scene", to_string(scene)}};
}

}  // namespace

PlatformManager* PlatformManager::sharedPlatformManager() {
    return obtain(s_platformManager, &PlatformManager::init);
}

void PlatformManager::purgePlatformManager() {
    s_platformManager = nullptr;
}

bool PlatformManager::init() {
    log("User Plugin:%s", platformModel()->getConfig().getUser().c_str());
    // Either plug-in may be missing; its set-up here and its release in the destructor are then
    // skipped.
    if ((m_account = accountPlugin())) {
        m_account->setDeveloperInfo(platformModel()->getParameter());
        m_account->setActionListener(&m_accountListener);
    }
    if ((m_payment = paymentPlugin())) {
        m_payment->setDeveloperInfo(platformModel()->getParameter());
        m_payment->setResultListener(m_payListener);
    }
    return true;
}

PlatformManager::~PlatformManager() {
    if (m_account) {
        // The listener is a member of this object, so the plug-in has to let go of its address
        // before the object ends.
        m_account->setActionListener(nullptr);
        Plugin::unload(m_account->getName());
    }
    if (m_payment) {
        m_payment->setResultListener(nullptr);
        Plugin::unload(m_payment->getName());
    }
}

// --- the account ---

bool PlatformManager::isGuess() const {
    // A guest counts as one only under the Taiwan configuration; elsewhere this is false whatever
    // the account type.
    return platformModel()->getConfig().isTaiwan() && CurrentAccount::type() == kLoginGuest;
}

bool PlatformManager::isLogined() const {
    if (isOwnAccount()) return true;
    auto account = accountPlugin();
    // Without an account plug-in there is nobody to ask, and the player counts as logged in, as
    // with an own account.
    return !account || account->isLogined();
}

bool PlatformManager::login() {
    auto account = accountPlugin();
    // False tells the caller that no login was started by a plug-in.
    if (!account || isGuess()) return false;
    account->login();
    return true;
}

bool PlatformManager::loginByType(LoginType type) {
    return call(accountPlugin(), "loginWithType", {int(type)});
}

bool PlatformManager::loginForbrova(const std::string& name, const std::string& password) {
    return call(accountPlugin(), "loginForbrova", {TextMap{{"userName", name}, {"passWord", password}}});
}

void MyUserActionResult::onActionResult(AccountPlugin*, int code, const std::string&) {
    switch (code) {
        case kLoggedIn:
            return postToGame("login Succeed");
        case kLoggedOut:
            postToGame("logout Succeed");
            // Only now: what the game has stored at its end still belongs to that account.
            return publisher()->setUserId("");
        case kFetchingEmail:
            return postToGame("fetching facebook email");
        case kFetchedEmail:
            return postToGame("fetch facebook email done");
        case kGuestLogin:
            return postToGame("vemora Guest Login");
    }
}

// --- the publisher's pages ---

void PlatformManager::showBindAccount() {
    if (hasAccountPlugin()) call(accountPlugin(), "bindAccount");
}

void PlatformManager::sendAppInvite() {
    call(accountPlugin(), "sendAppInvite");
}

void PlatformManager::showUserCenter() {
    call(accountPlugin(), "showCenter");
}

void PlatformManager::showFourm() {
    if (hasAccountPlugin()) call(accountPlugin(), "showFourm", {platformModel()->getConfig().getFourmURL()});
}

std::string PlatformManager::getFacebookUserName() {
    auto account = accountPlugin();
    return account ? account->callText("getFacebookName") : "";
}

bool PlatformManager::openURL(const std::string& first, const std::string& second) {
    auto account = accountPlugin();
    return account && account->callBool("openFaceBookURL", {first, second});
}

// --- logging in to the servers ---

std::string PlatformManager::getDefaultLoginParam() {
    std::string platId = CurrentAccount::platId();
    // Building the query also sets m_userId, which buy later uses as the payer. An own account
    // goes by its platform id once it has one, otherwise by the account name.
    setUserId(isOwnAccount() && !platId.empty() ? platId : CurrentAccount::name());
    return Query().add("u", m_userId).add("p", CurrentAccount::password()).addDevice().text();
}

std::string PlatformManager::getLoginParam() {
    auto account = accountPlugin();
    if (!account) return getDefaultLoginParam();
    // Only a guest with a known platform id replaces m_userId here; for others it stays as it was
    // set before.
    if (std::string platId = CurrentAccount::platId(); isGuess() && !platId.empty()) setUserId(platId);
    Query query;
    query.add("u", m_userId).add("p", CurrentAccount::password()).addDevice();
    // The token query is the proof that setLoginCallBack stored under the same user id.
    query.addEncoded("t", account->getSessionId()).addQuery(CurrentAccount::tokenQuery(m_userId));
    return query.text();
}

std::string PlatformManager::getLoginCBParam() {
    auto account = accountPlugin();
    if (!account) return getDefaultLoginParam();
    // Under the Taiwan configuration the name, id, email and platform type come from the plug-in;
    // elsewhere m_userId and an empty email are sent.
    bool isTaiwan = platformModel()->getConfig().isTaiwan();
    Query query;
    query.add("u", isTaiwan ? account->callText("getPlatName") : m_userId).addDevice();
    query.addEncoded("t", account->getSessionId()).add("lt", std::to_string(CurrentAccount::type()));
    if (!isTaiwan) return query.add("email", "").text();
    query.add("unique_id", account->callText("getUserId"));
    query.add("email", account->callText("getUsrEmail"));
    query.add("bu_to", account->callText("getPlatType"));
    return query.text();
}

void PlatformManager::setLoginCallBack(const Json::Value& json) {
    JsonView data(json), proof = data["plat_auth"];
    // The user id has to be read first, because the platform id and the proof are stored with it.
    // An expiry of 100 and a signature of ab are kept as e=100&s=ab.
    data["plat_id"].to(m_userId);
    CurrentAccount::setPlatId(m_userId);
    CurrentAccount::setTokenQuery(m_userId, format("e=%s&s=%s", proof["expire"].text(), proof["sig"].text()));
    saveAccountInfo(json);

    TextMap tokens{{"refresh_token_url", platformModel()->getPlatformURL() + "/refresh.php"}};
    // Only tokens that the answer contains are passed on, so the plug-ins do not get empty entries
    // for the others.
    for (const char* key : {"access_token", "refresh_token", "expires_in", "plat_name"})
        if (data.has(key)) tokens[key] = data[key].text();
    call(paymentPlugin(), "GameLoginCB", {tokens});
    call(accountPlugin(), "GameLoginCB", {tokens});
}

void PlatformManager::keepOwnAccount(const Json::Value& json) {
    JsonView data(json);
    const std::string platId = data["plat_id"].text();
    // An answer without plat_id leaves the stored ids as they are.
    if (data.has("plat_id")) {
        CurrentAccount::setPlatId(platId);
        setUserId(platId);
    }
    // Comes before saveLoginedUser, which is given the account type that is stored here.
    if (data.has("account_type")) saveAccountInfo(json);
    platformModel()->saveLoginedUser(CurrentAccount::name(), CurrentAccount::password(),
                                     CurrentAccount::type(), CurrentAccount::email(), "",
                                     CurrentAccount::uniqueId(), platId, CurrentAccount::businessToken());
    // One that was kept already may have had another password.
    if (CurrentAccount::type() == kLoginOther)
        platformModel()->changePassword(CurrentAccount::name(), CurrentAccount::password());
}

std::string PlatformManager::getServersParam() const {
    Json::Value query;
    query["platId"] = CurrentAccount::platId();
    query["plat"] = isGuess() ? "1" : platformModel()->getConfig().getServerPlatformId();
    return writeJson(query);
}

void PlatformManager::saveAccountInfo(const Json::Value& data) {
    if (JsonView name = JsonView(data)["account_type"]; name.exists()) {
        // A name that is not listed becomes kLoginOther, while an answer without account_type
        // keeps the stored type.
        LoginType type = name == "facebook" ? kLoginFacebook
                         : name == "google" ? kLoginGoogle
                         : name == "guess"  ? kLoginGuest
                                            : kLoginOther;
        CurrentAccount::setType(type);
        log("logined user--saved AccountInfo  %s, %d", name.text().c_str(), type);
    }
    // Done also without a type, because setLoginCallBack has stored the platform id and the proof
    // just before.
    CurrentAccount::flush();
}

// --- the player in the game ---

void PlatformManager::setServerInfoToPlugin() {
    TextMap role = roleData(kSceneEnter, true);
    // The payment plug-in is told of a guest's role too; the account plug-in is not.
    call(paymentPlugin(), "setServerInfo", {role});
    if (!isGuess()) call(accountPlugin(), "setServerInfo", {role});
}

void PlatformManager::collectUserInfo(int scene) {
    log("PlatformManager::collectUserInfo %d", scene);
    if (!isGuess()) call(accountPlugin(), "setServerInfo", {roleData(scene, false)});
}

// --- payment ---

bool PlatformManager::buy(RechargeInfo* offer, unsigned billNumber, const std::string& token,
                          const std::string&) {
    log("IAP Plugin:%s", platformModel()->getConfig().getIAP().c_str());
    auto payment = paymentPlugin();
    if (!payment || !offer) return false;
    if (payment->isPaying()) {
        tip("NowIsPaying");
        return false;
    }
    // Comes before pay(), because the plug-in may give its result within that call, and
    // onPayResult recognises a purchase of this session by the flag set here.
    m_payListener->onPayStart();
    TextMap product{{"ID", offer->getIdentifier()},
                    {"name", offer->getRechargeName()},
                    {"desc", describe(*offer)},
                    {"price", offer->getPrice()},
                    {"billNO", std::to_string(billNumber)},
                    {"token", token},
                    {kPayer, m_userId}};
    // Left out when empty, so that the plug-in sees the entry only when there is a name.
    if (!offer->getPayEventName().empty()) product["payEventName"] = offer->getPayEventName();
    payment->pay(product);
    return true;
}

void MyPayResultListener::onPayStart() {
    postToGame("pay start");
    m_isPayStarted = true;
}

void MyPayResultListener::onPayResult(int code, const std::string&, const TextMap& product) {
    if (code == kPayFailed) tip("PayFailed");
    const bool mayHavePaid = code == kPaid || code == kPayUncertain;
    // A purchase begun in the game is asked about at once. kPaid makes the credit awaited, with
    // retries; kPayUncertain is asked about this one time. A result that comes without a started
    // purchase goes the quiet way below, unless another credit is being awaited.
    if (mayHavePaid && m_isPayStarted) {
        m_isAwaited = code == kPaid;
        m_retriesLeft = kRetries;
        gameServer()->getChargeResult({this, &MyPayResultListener::onGetResult});
    } else if (mayHavePaid && !m_isAwaited) {
        // The id that buy put into the product tells whose payment this was. Without the entry the
        // payer is empty, which isPayerInGame accepts for any player.
        auto payer = product.find(kPayer);
        m_payer = payer == product.end() ? "" : payer->second;
        // No retries: one question now if the payer is in the game. If not, m_payer stays set and
        // startAsking asks later.
        m_retriesLeft = 0;
        askInPassing();
    }
    // Must come last, as it clears m_isPayStarted, which the branches above have read.
    completePay();
}

void MyPayResultListener::startAsking() {
    // A second call while the player is in the game does nothing, so the observer is added once
    // for each stay.
    if (std::exchange(m_isInGame, true)) return;
    gameCenter()->addObserver(this, &MyPayResultListener::onPlayerOutdated, "player outdated");
    askInPassing();
}

bool MyPayResultListener::isPayerInGame() const {
    // An m_payer without a value means that nothing is left to ask about, and an empty text means
    // that the payer is unknown.
    return m_isInGame && m_payer && (m_payer->empty() || *m_payer == publisher()->getUserId());
}

void MyPayResultListener::askInPassing() {
    if (!isPayerInGame()) return;
    gameServer()->getChargeResult({this, &MyPayResultListener::onGetResult}, true, false);
    // Such an answer may be lost without a word.
    if (m_retriesLeft == 0) return;
    // Counted when asking, not when answered. Once an answer has reset m_payer, isPayerInGame ends
    // the chain at its next turn, even with retries left.
    --m_retriesLeft;
    askAgainLater();
}

void MyPayResultListener::askAgainLater() {
    // Not on the server's clock: that stands while the connection is lost, and the overlay with it.
    eng::Director::shared().getScheduler().scheduleOnce({this, &MyPayResultListener::retryGetResult},
                                                        kRetrySeconds);
}

void MyPayResultListener::completePay() {
    // Each start is matched by one completion, whether the result or stopWaiting comes first.
    if (std::exchange(m_isPayStarted, false)) postToGame("pay complete");
}

void MyPayResultListener::onGetResult(const Json::Value&, const Json::Value& answer) {
    // While a retry is pending its question has not been sent yet, so an answer arriving now
    // belongs to an earlier one and must not use up a retry.
    if (m_isRetryWaiting) return;
    const bool isCredited = succeeded(answer) && JsonView(answer)["data"]["cAmount"].value<unsigned>() != 0;
    if (!m_isAwaited) {
        // Quiet questions end with a credit, or with a successful answer without one when no
        // retries are left. A failed answer leaves m_payer set, so that startAsking can take it up
        // again.
        const bool isLast = isCredited || (succeeded(answer) && m_retriesLeft == 0);
        if (isLast && isPayerInGame()) m_payer.reset();
        return;
    }
    // From 3 retries, answers without a credit lower the count to 2, 1 and 0; the fourth such
    // answer finds 0 and ends the wait.
    m_isAwaited = !isCredited && m_retriesLeft > 0;
    if (isCredited) return;
    // The credit may have come by another way, and with it what a first payment brings.
    if (!m_isAwaited) return postToGame("player outdated");
    // The publisher may not have told the game server yet.
    --m_retriesLeft;
    // Stands for the overlay raised below, which endRetryWait takes down only if this was set.
    m_isRetryWaiting = true;
    if (BusyLayer* busy = gameServer()->getBusyLayer()) busy->showBusy();
    askAgainLater();
}

void MyPayResultListener::retryGetResult(float) {
    // One timer serves both ways: when no credit is awaited, its call is the next quiet question.
    if (!m_isAwaited) return askInPassing();
    // Has to come before the question, because onGetResult drops answers while m_isRetryWaiting is
    // set.
    endRetryWait();
    gameServer()->getChargeResult({this, &MyPayResultListener::onGetResult});
}

void MyPayResultListener::endRetryWait() {
    BusyLayer* busy = gameServer()->getBusyLayer();
    if (std::exchange(m_isRetryWaiting, false) && busy) busy->hideBusy();
}

/// The server tells of a credit once. If that answer was lost, the player who is fetched anew has it, and
/// need not wait. If there was none yet, it is still to come.
void MyPayResultListener::onPlayerOutdated() {
    // When onGetResult posts this event itself, m_isAwaited is already false, so nothing is
    // started again.
    if (!std::exchange(m_isAwaited, false)) return;
    endRetryWait();
    // Turns the wait into quiet questions for the current user, with a full set of retries, the
    // first after kRetrySeconds.
    m_payer = publisher()->getUserId();
    m_retriesLeft = kRetries;
    askAgainLater();
}

void MyPayResultListener::stopWaiting() {
    m_isInGame = false;
    gameCenter()->removeAllObservers(this);
    // A credit still awaited is noted for this user, so that startAsking asks for it when the same
    // user is back in the game.
    if (std::exchange(m_isAwaited, false)) m_payer = publisher()->getUserId();
    m_retriesLeft = 0;
    completePay();
    // Without this the timer would still fire after the player has left the game.
    eng::Director::shared().getScheduler().unschedule({this, &MyPayResultListener::retryGetResult});
    endRetryWait();
}
