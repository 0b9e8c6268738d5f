/*
 * Reads the platform's two tables and the accounts kept on this device, and builds the server
 * addresses from the tables. The accounts are stored as one JSON text in the settings, with the
 * newest first. UserLoginInfo::load and toJson translate between a record and its short keys, so a
 * key changed in one must change in the other.
 */
#include "model/PlatformModel.h"

#include "core/Format.h"
#include "files/Files.h"
#include "files/Settings.h"
#include "network/HttpClient.h"
#include "utils/CSVDecoder.h"
#include "utils/Secret.h"

using eng::Settings;
using platform::UserLoginInfo;

namespace {

constexpr const char* kLoginedUsers = "KEY_lOGINED_USERS";
constexpr size_t kMostAccounts = 3;
constexpr int kFacebook = 2;

}  // namespace

const std::string& platform::PlatformConfig::get(std::string_view name) const {
    // Static because the method returns a reference, which has to outlive the call.
    static const std::string missing;
    auto found = m_values.find(name);
    return found == m_values.end() ? missing : found->second;
}

void platform::UserLoginInfo::load(JsonView account) {
    loginName = account["u"].text();
    // Reverses the protectText of toJson; if only one of them changes, stored passwords can no
    // longer be read.
    password = revealText(account["p"].text());
    email = account["e"].text();
    logType = account["lt"];
    facebookName = account["fn"].text();
    uniqueId = account["unid"].text();
    platId = account["pid"].text();
    businessToken = account["bid"].text();
}

Json::Value platform::UserLoginInfo::toJson() const {
    Json::Value account;
    account["u"] = loginName;
    account["p"] = protectText(password);
    account["e"] = email;
    account["lt"] = logType;
    account["fn"] = facebookName;
    account["unid"] = uniqueId;
    account["pid"] = platId;
    account["bid"] = businessToken;
    return account;
}

bool PlatformModel::init() {
    for (auto& row : CSVDecoder::create("platform/config")->getData())
        m_config.m_values.insert_or_assign(row[0], row[1].text());
    for (auto& row : CSVDecoder::create("platform/parameter")->getData())
        m_parameter.insert_or_assign(row[0], row[1].text());
    // Comes after the table has been read, so it replaces a "cookie" row there.
    m_parameter["cookie"] = eng::Files::shared().writablePath() + "cookie";
    loadLoginedUsers();
    return Model::init();
}

std::string PlatformModel::getServerURL() const {
    // Without a stored server the setting reads -1, and the address is made with 0.
    return eng::format(m_config.get("serverUrl"), std::max(0, Settings::shared().getInt("KEY_SERVERID", -1)));
}

std::string PlatformModel::getPlatformURL() const {
    return getServerURL() + "/" + m_config.getPlatform();
}

std::string PlatformModel::getAuthURL() const {
    return eng::format(m_config.get("authUrl"));
}

void PlatformModel::saveMyCurrentServer() {
    gameServer()->registerToPlat();
}

void PlatformModel::saveLoginedUser(const std::string& name, const std::string& password, int loginType,
                                    const std::string& email, const std::string& facebookName,
                                    const std::string& uniqueId, const std::string& platId,
                                    const std::string& businessToken) {
    // A match ends the method before anything changes: the kept account is neither updated nor
    // moved to the front. An empty platform id matches nothing, so such a login is added each
    // time.
    for (auto user : m_loginedUsers.each<UserLoginInfo>())
        if (!platId.empty() && user->platId == platId && user->logType == loginType) return;
    auto user = eng::create<UserLoginInfo>();
    user->loginName = name;
    user->password = password;
    user->logType = loginType;
    user->email = email;
    user->facebookName = facebookName;
    user->uniqueId = uniqueId;
    user->platId = platId;
    user->businessToken = businessToken;
    // With three accounts kept, the new one makes four, and the oldest drops off the end.
    m_loginedUsers.insert(user, 0);
    if (m_loginedUsers.count() > kMostAccounts) m_loginedUsers.removeLast();
    saveToClient();
}

void PlatformModel::loadLoginedUsers() {
    std::string text = Settings::shared().getText(kLoginedUsers);
    if (text.empty()) return;
    Json::Value stored = parseJson(text);
    for (JsonView account : JsonView(stored)["users"]) {
        auto user = createRecord<UserLoginInfo>(account);
        // An account of type 2 without a business token is not taken over. It stays in the
        // settings until the next saveToClient writes the list without it.
        bool isLost = user->logType == kFacebook && user->businessToken.empty();
        if (!isLost) m_loginedUsers.add(user);
    }
}

void PlatformModel::saveToClient() const {
    Json::Value stored;
    stored["users"] = Json::arrayValue;
    for (auto user : m_loginedUsers.each<UserLoginInfo>()) stored["users"].append(user->toJson());
    Settings::shared().setText(kLoginedUsers, writeJson(stored));
    Settings::shared().flush();
}
