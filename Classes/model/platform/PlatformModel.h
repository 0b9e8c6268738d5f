#pragma once

#include <map>
#include <string>

#include "model/Model.h"
#include "model/platform/PlatformConfig.h"
#include "model/platform/RechargeInfo.h"
#include "model/platform/ServerInfo.h"
#include "model/platform/UserLoginInfo.h"

/// What differs from one publisher's platform to the next: its addresses and plug-ins, the game servers, the
/// accounts used on this device and the offers for real money.
class PlatformModel : public Model {
public:
    bool init() override;

    // --- the configuration ---
    platform::PlatformConfig& getConfig() { return m_config; }
    /// What the account and payment plug-ins are told.
    const std::map<std::string, std::string>& getParameter() const { return m_parameter; }
    /// The application keys, as strings, under the names of the plug-ins.
    eng::Dictionary* getDictForAnalytics() const { return m_analytics; }
    eng::Dictionary* getDictForAds() const { return m_ads; }
    bool getSettingVisibleByIndex(int index) const;

    /// The base address of the current game server; that of server 0 while there is none.
    std::string getServerURL();
    /// The same for accounts of this platform.
    std::string getPlatformURL();
    std::string getMaintainURL();
    /// The base address of the account server.
    std::string getAuthURL() const;
    std::string getAnnounceURL() const { return m_config.m_announceURL; }

    // --- game servers ---
    eng::Array* getServerList() const { return m_servers; }
    /// Those on which the account has played.
    eng::Array* getMyServerList() const { return m_myServers; }
    /// Ask for a list unless it is here. They end in "on get server list" and "on get my server list".
    void syncServerList();
    void syncMyServerList();
    /// Asks in any case: a server may have been closed or opened since.
    void refreshServerList();
    void parseServerList(const Json::Value& request, const Json::Value& answer);
    void parseMyServerList(const Json::Value& request, const Json::Value& answer);
    platform::ServerInfo* getServerInfoById(uint32_t id) const;
    /// The one that the account chose last, or else the first. While there are none it asks for the list and
    /// gives null.
    platform::ServerInfo* getCurrentServer();
    /// Posts "on select server". Nothing happens while no account is logged in.
    void setCurrentServer(platform::ServerInfo* server);
    /// Tells the platform that the account plays on the current server.
    void saveMyCurrentServer();

    // --- saved accounts ---
    /// The newest first.
    eng::Array* getLoginedUsers() const { return m_loginedUsers; }
    void setLoginedUsers(eng::Array* users) { m_loginedUsers = users ? users : eng::Array::create(); }
    platform::UserLoginInfo* getLoginedUserByName(const std::string& platId, int loginType) const;
    /// Keeps the account in front of the others, unless one with its platform id and type is kept already. At
    /// most three stay; a guest, who has nothing else to show for his player, is the last to go.
    void saveLoginedUser(const std::string& name, const std::string& password, int loginType,
                         const std::string& email = {}, const std::string& facebookName = {},
                         const std::string& uniqueId = {}, const std::string& platId = {},
                         const std::string& businessToken = {});
    /// When it was the current account, the newest that is left takes its place. `notify` posts "on logined
    /// user".
    void removeLoginedUser(std::string platId, int loginType, bool notify);
    void removeLoginedUser(platform::UserLoginInfo* user);
    /// For the named accounts of that name, saved or current.
    void changePassword(const std::string& name, const std::string& password);
    void saveToClient() const;
    /// Makes the current account a guest: the one it is, or the newest of the device, or else a new one.
    void becomeGuest();
    /// A guest has just become a named account, which the plug-in has yet to log in.
    bool getLoginForbrova() const { return m_loginForbrova; }
    void setLoginForbrova(bool pending) { m_loginForbrova = pending; }

    // --- offers ---
    eng::Array* getRechargeList() const { return m_offers; }
    /// The offer for one unit of money, which is not in the list; may be null.
    platform::RechargeInfo* getOneRechargeInfo() const { return m_oneOffer; }
    void setOneRechargeInfo(platform::RechargeInfo* offer) { m_oneOffer = offer; }
    /// The offer that is being bought.
    platform::RechargeInfo* getRechargeInfo() const { return m_pendingOffer; }
    void setRechargeInfo(platform::RechargeInfo* offer) { m_pendingOffer = offer; }
    /// Starts its purchase, with an order of the game server where the platform wants one.
    void getChargeOrder();
    void buy(uint32_t billNumber, const std::string& token);

private:
    void loadData();
    void parseConfig(const std::vector<TableRow>& rows);
    void parseDeveloperInfo(const std::vector<TableRow>& rows);
    void parseRechargeList(const std::vector<TableRow>& rows);
    void loadAnalyticsData();
    void loadAdsData();
    void loadLoginedUsers(const std::string& text);
    /// As wide as it takes for the "%d" in an address.
    int64_t currentServerId();
    bool hasMyServers() const;
    void dropOldestAccount();
    void onSaveMyCurrentServer(const Json::Value& request, const Json::Value& answer);
    void onGetChargeOrder(const Json::Value& request, const Json::Value& answer);

    platform::PlatformConfig m_config;
    std::map<std::string, std::string> m_parameter;
    eng::Ref<eng::Dictionary> m_analytics = eng::Dictionary::create(), m_ads = eng::Dictionary::create();

    eng::Ref<eng::Array> m_servers = eng::Array::create(), m_myServers = eng::Array::create();
    /// The question to which the latter are the answer: it names the account.
    std::string m_myServersOf;

    eng::Ref<eng::Array> m_loginedUsers = eng::Array::create();
    bool m_loginForbrova = false;

    eng::Ref<eng::Array> m_offers = eng::Array::create();
    eng::Ref<platform::RechargeInfo> m_oneOffer, m_pendingOffer;
};

PlatformModel* platformModel();
