/*
 * Loads the platform's tables, tracks game servers and saved accounts, and starts purchases. init
 * reads the tables and the stored accounts before the base class's init runs. Server lists arrive
 * through callbacks: the player's own list holds mere ids, which are looked up in the list of all
 * servers, so that one has to be there first. The current server's id then fills the server and
 * platform URLs. Accounts are changed in m_loginedUsers and written back as JSON by saveToClient.
 */
#include "model/platform/PlatformModel.h"

#include "core/Format.h"
#include "core/Log.h"
#include "core/Text.h"
#include "core/Values.h"
#include "files/Files.h"
#include "files/Settings.h"
#include "managers/AnalyticsManager.h"
#include "managers/DataManager.h"
#include "managers/PlatformManager.h"
#include "managers/Shortcuts.h"
#include "network/HttpClient.h"

using namespace eng;
using namespace platform;

namespace {

// The odd capitals belong to the stored key; with another spelling the accounts already saved
// would not be found.
constexpr const char* kLoginedUsers = "KEY_lOGINED_USERS";
constexpr const char* kServerId = "KEY_SERVERID";
constexpr size_t kMostAccounts = 3;

void loadPlugins(std::string_view table, Dictionary& plugins) {
    // Plug-ins that a newly read table no longer names must not linger.
    plugins.clear();
    for (auto& row : CSVDecoder::create(table)->getData()) plugins.set(row[0].text(), String::create(row[1]));
}

}  // namespace

PlatformModel* platformModel() {
    return models()->getPlatformModel();
}

// --- the configuration ---

bool PlatformModel::init() {
    loadData();
    return Model::init();
}

// parseRechargeList and loadLoginedUsers append without clearing, so a second call would list
// offers and accounts twice.
void PlatformModel::loadData() {
    parseRechargeList(CSVDecoder::create("platform/recharge")->getData());
    parseConfig(CSVDecoder::create("platform/config")->getData());
    parseDeveloperInfo(CSVDecoder::create("platform/parameter")->getData());
    // Set after the table has been read, so this path replaces any row named "cookie".
    m_parameter["cookie"] = Files::shared().writablePath() + "cookie";
    loadAnalyticsData();
    loadAdsData();
    loadLoginedUsers(Settings::shared().getText(kLoginedUsers));
}

void PlatformModel::parseConfig(const std::vector<TableRow>& rows) {
    m_config.load(rows);
    log("platform URL: %s, authorisation URL: %s", m_config.m_platformURL.c_str(),
        m_config.m_authURL.c_str());
}

void PlatformModel::parseDeveloperInfo(const std::vector<TableRow>& rows) {
    for (auto& row : rows) m_parameter.insert_or_assign(row[0].text(), row[1].text());
}

void PlatformModel::loadAnalyticsData() {
    loadPlugins("platform/analytics", *m_analytics);
}

void PlatformModel::loadAdsData() {
    loadPlugins("platform/ads", *m_ads);
}

bool PlatformModel::getSettingVisibleByIndex(int index) const {
    // A set bit hides its entry: 5, binary 101, hides entries 0 and 2. The mask keeps the shift
    // below 32, as a longer one would be undefined, so index 32 shares the bit of index 0.
    return (unsigned(m_config.getSettingConfig()) & 1u << (index & 31)) == 0;
}

// Gives 0 while there is no server. Through getCurrentServer this may also start a request for the
// list, and so may the URL functions below that use it.
int64_t PlatformModel::currentServerId() {
    ServerInfo* server = getCurrentServer();
    return server ? server->getID() : 0;
}

std::string PlatformModel::getServerURL() {
    return format(m_config.m_serverURL, currentServerId());
}

std::string PlatformModel::getPlatformURL() {
    return format(m_config.m_platformURL, currentServerId());
}

std::string PlatformModel::getMaintainURL() {
    return getPlatformURL() + "/maint.html";
}

std::string PlatformModel::getAuthURL() const {
    return format(m_config.m_authURL);
}

// --- game servers ---

void PlatformModel::syncServerList() {
    if (!isSynced) refreshServerList();
}

void PlatformModel::refreshServerList() {
    gameServer()->getServerList({this, &PlatformModel::parseServerList});
}

void PlatformModel::parseServerList(const Json::Value&, const Json::Value& answer) {
    JsonView list = JsonView(answer)["data"];
    // An answer without an array keeps the servers already known and posts nothing.
    if (!list.json().isArray()) return;
    for (JsonView entry : list) {
        // The list may have been asked for more than once.
        ServerInfo* server = getServerInfoById(entry["id"]);
        // Known servers are updated in place, so m_myServers goes on pointing to current records.
        // Servers that a later list omits stay in m_servers.
        if (server)
            server->load(entry);
        else
            m_servers->add(server = createRecord<ServerInfo>(entry));
        log("serverlist---%d,%d,%s,%d ", server->getID(), server->getSID(), server->getName().c_str(),
            server->getStatus());
    }
    // An empty list does not count as synced, so the next syncServerList asks again.
    isSynced = !m_servers->empty();
    postNotification("on get server list");
}

// m_myServersOf remembers the parameter for which the list was loaded. When the publisher gives a
// different one, the list counts as not loaded.
bool PlatformModel::hasMyServers() const {
    return m_myServersOf == publisher()->getServersParam();
}

void PlatformModel::syncMyServerList() {
    if (hasMyServers()) return;
    m_myServers->clear();
    gameServer()->getMyServerList(publisher()->getServersParam(), {this, &PlatformModel::parseMyServerList});
}

void PlatformModel::parseMyServerList(const Json::Value&, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    for (JsonView id : JsonView(answer)["data"]["servers"]) {
        ServerInfo* server = getServerInfoById(id);
        // Ids of unknown servers are skipped, and the check for duplicates covers answers to
        // overlapping requests.
        if (server && !m_myServers->contains(server)) m_myServers->add(server);
    }
    // Before the list of all servers none of them is known, and the next look has to ask again.
    if (isSynced) m_myServersOf = publisher()->getServersParam();
    postNotification("on get my server list");
}

ServerInfo* PlatformModel::getServerInfoById(uint32_t id) const {
    return m_servers->find<ServerInfo>([&](ServerInfo* server) { return server->getID() == id; });
}

// The stored choice counts only while the player is logged in and the server is still listed;
// otherwise the first server is taken. -1 stands for no choice. Callers have to allow for null, as
// the list may still be empty.
ServerInfo* PlatformModel::getCurrentServer() {
    if (m_servers->empty()) syncServerList();
    int id = publisher()->isLogined() ? Settings::shared().getInt(kServerId, -1) : -1;
    ServerInfo* chosen = id != -1 ? getServerInfoById(id) : nullptr;
    return chosen ? chosen : m_servers->at<ServerInfo>(0);
}

void PlatformModel::setCurrentServer(ServerInfo* server) {
    if (!server || !publisher()->isLogined()) return;
    Settings::shared().setInt(kServerId, int(server->getID()));
    Settings::shared().flush();
    postNotification("on select server");
}

// Registers the current server unless the player's own list is loaded and already contains it.
// While that list is not loaded, it registers in any case.
void PlatformModel::saveMyCurrentServer() {
    if (hasMyServers()) {
        ServerInfo* server = getCurrentServer();
        if (!server || m_myServers->contains(server)) return;
    }
    gameServer()->registerToPlat({this, &PlatformModel::onSaveMyCurrentServer});
}

void PlatformModel::onSaveMyCurrentServer(const Json::Value&, const Json::Value&) {
    ServerInfo* server = getCurrentServer();
    if (server && !m_myServers->contains(server)) m_myServers->add(server);
}

// --- saved accounts ---

void PlatformModel::loadLoginedUsers(const std::string& text) {
    if (text.empty()) return;
    Json::Value stored = parseJson(text);
    for (JsonView account : JsonView(stored)["users"]) {
        auto user = createRecord<UserLoginInfo>(account);
        // A Facebook account stored without its business token is left out here, and so disappears
        // from the settings with the next saveToClient.
        bool isLost = user->getLogType() == kLoginFacebook && user->getBusinessToken().empty();
        if (!isLost) m_loginedUsers->add(user);
    }
}

void PlatformModel::saveToClient() const {
    Json::Value stored;
    // Without this, an empty list of accounts would be stored as null instead of an empty array.
    stored["users"] = Json::arrayValue;
    for (auto user : m_loginedUsers->each<UserLoginInfo>()) stored["users"].append(user->toJson());
    Settings::shared().setText(kLoginedUsers, writeJson(stored));
    log("all logined users: %s", std::to_string(m_loginedUsers->count()).c_str());
    Settings::shared().flush();
}

UserLoginInfo* PlatformModel::getLoginedUserByName(const std::string& platId, int loginType) const {
    return m_loginedUsers->find<UserLoginInfo>([&](auto user) { return user->is(platId, loginType); });
}

void PlatformModel::saveLoginedUser(const std::string& name, const std::string& password, int loginType,
                                    const std::string& email, const std::string& facebookName,
                                    const std::string& uniqueId, const std::string& platId,
                                    const std::string& businessToken) {
    // An account already saved under this id and type keeps its place and its data. With an empty
    // id there is nothing to compare, and a new record is added.
    if (!platId.empty() && getLoginedUserByName(platId, loginType)) return;
    auto user = create<UserLoginInfo>();
    user->setLoginName(name);
    user->setPassword(password);
    user->setLogType(loginType);
    user->setEmail(email);
    user->setFacebookName(facebookName);
    user->setUniqueId(uniqueId);
    user->setPlatId(platId);
    user->setBusinessToken(businessToken);
    // The newest goes first; dropOldestAccount and the choice of a successor in removeLoginedUser
    // build on this order.
    m_loginedUsers->insert(user, 0);
    if (m_loginedUsers->count() > kMostAccounts) dropOldestAccount();
    saveToClient();
}

// Searches from the end for an account that is no guest, so guests are kept as long as possible.
// With new, other, guest, guest, place goes from 3 to 1 and the second entry is removed. If all
// after the first are guests, place reaches 0 and the last one goes instead. The list must not be
// empty, or the unsigned subtraction wraps.
void PlatformModel::dropOldestAccount() {
    auto isGuest = [&](size_t place) {
        return m_loginedUsers->at<UserLoginInfo>(place)->getLogType() == kLoginGuest;
    };
    size_t place = m_loginedUsers->count() - 1;
    while (place > 0 && isGuest(place)) --place;
    // The first one has only just come.
    m_loginedUsers->removeAt(place > 0 ? place : m_loginedUsers->count() - 1);
}

// Prefers the saved guest with the current id, then the first saved guest. Only when there is none
// are the current name and password cleared.
void PlatformModel::becomeGuest() {
    if (CurrentAccount::type() == kLoginGuest) return;
    auto guest = getLoginedUserByName(CurrentAccount::platId(), kLoginGuest);
    if (!guest)
        guest =
            m_loginedUsers->find<UserLoginInfo>([](auto user) { return user->getLogType() == kLoginGuest; });
    if (guest)
        guest->makeCurrent();
    else
        CurrentAccount::becomeGuest();
    CurrentAccount::flush();
}

// The id is taken by value because the caller's text may belong to the very record that refill
// drops.
void PlatformModel::removeLoginedUser(std::string platId, int loginType, bool notify) {
    m_loginedUsers->refill<UserLoginInfo>(m_loginedUsers,
                                          [&](auto user) { return !user->is(platId, loginType); });
    // Checked after the removal, so the successor is the newest account that remains. If none is
    // left, a blank record becomes current, and no data of the removed account stays in use.
    if (platId == CurrentAccount::platId() && loginType == CurrentAccount::type()) {
        auto next = m_loginedUsers->at<UserLoginInfo>(0);
        (next ? next : create<UserLoginInfo>())->makeCurrent();
    }
    saveToClient();
    if (notify) postNotification("on logined user");
}

void PlatformModel::removeLoginedUser(UserLoginInfo* user) {
    if (user) removeLoginedUser(user->getPlatId(), user->getLogType(), true);
}

// Other types of login may share the name, so only saved accounts of type kLoginOther change. The
// flush in saveToClient also writes the current account's password, which its setter leaves
// unflushed.
void PlatformModel::changePassword(const std::string& name, const std::string& password) {
    if (name == CurrentAccount::name()) CurrentAccount::setPassword(password);
    for (auto user : m_loginedUsers->each<UserLoginInfo>())
        if (user->getLoginName() == name && user->getLogType() == kLoginOther) user->setPassword(password);
    saveToClient();
}

// --- offers ---

void PlatformModel::parseRechargeList(const std::vector<TableRow>& rows) {
    for (auto& row : rows) {
        auto offer = createRecord<RechargeInfo>(row);
        // The offer priced 1 is kept apart in m_oneOffer and does not appear in m_offers; if there
        // are several, the last one wins.
        if (toInteger(offer->getPrice()) == 1)
            m_oneOffer = offer;
        else
            m_offers->add(offer);
    }
}

// m_pendingOffer has to be set beforehand. Without an order method the purchase starts at once
// with bill number 0; otherwise it waits for onGetChargeOrder, where 0 means that the order
// failed.
void PlatformModel::getChargeOrder() {
    if (!m_pendingOffer) return;
    if (m_config.getOrderMethod().empty()) return buy(0, "");
    gameServer()->getChargeOrder(m_config.getOrderMethod(), m_pendingOffer->getMonthCardId(),
                                 m_pendingOffer->getPrice(), {this, &PlatformModel::onGetChargeOrder});
}

void PlatformModel::onGetChargeOrder(const Json::Value&, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    const JsonView order = JsonView(answer)["data"];
    const uint32_t billNumber = order["billno"];
    // The player would pay for an order that the server does not know.
    if (billNumber == 0) return tip("PayFailed");
    buy(billNumber, order["token"].text());
}

void PlatformModel::buy(uint32_t billNumber, const std::string& token) {
    // Needed again although getChargeOrder has checked it, since the pending offer may have
    // changed before the answer came.
    if (!m_pendingOffer) return tipText("error");
    // Reported before the publisher starts, so this records an attempt and not a completed
    // payment. A price without a readable number is reported as 0.
    analytics()->chargeRequst(std::to_string(billNumber), "",
                              findDecimal(m_pendingOffer->getPrice()).value_or(0), "CNY",
                              m_pendingOffer->getPoint(), m_config.getPlatform());
    publisher()->buy(m_pendingOffer, billNumber, token, "");
}
