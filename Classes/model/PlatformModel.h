#pragma once

#include <map>
#include <string>

#include "model/Model.h"
#include "model/ValueObjcet.h"
#include "utils/Json.h"

class PlatformModel;

namespace platform {

/// The settings of the publisher's platform, by their names in the table.
class PlatformConfig {
public:
    /// The names of the account and payment plug-ins.
    virtual const std::string& getUser() const { return get("user"); }
    virtual const std::string& getIAP() const { return get("iap"); }
    /// The short name of the platform.
    virtual const std::string& getPlatform() const { return get("platformPath"); }
    virtual ~PlatformConfig() = default;

private:
    friend class ::PlatformModel;
    /// Empty for what the table lacks.
    const std::string& get(std::string_view name) const;
    std::map<std::string, std::string, std::less<>> m_values;
};

/// An account that has logged in on this device.
class UserLoginInfo : public ValueObjcet {
public:
    void load(JsonView account);
    /// With the password in protected form.
    Json::Value toJson() const;

    int logType = 0;
    std::string loginName, password, email, facebookName, uniqueId, platId, businessToken;
};

}  // namespace platform

/// The publisher's platform: its addresses, the game servers and the accounts used on this device.
class PlatformModel : public Model {
public:
    bool init() override;
    virtual const platform::PlatformConfig& getConfig() const { return m_config; }
    /// What the account and payment plug-ins are told.
    virtual const std::map<std::string, std::string>& getParameter() const { return m_parameter; }

    /// The base address of the current game server.
    std::string getServerURL() const;
    /// The same for accounts of this platform.
    std::string getPlatformURL() const;
    /// The base address of the account server.
    std::string getAuthURL() const;

    /// Tells the platform that the account plays on the current server.
    void saveMyCurrentServer();
    /// Keeps the account in front of the others, of which at most three stay, unless one with its platform id
    /// and type is kept already.
    void saveLoginedUser(const std::string& name, const std::string& password, int loginType,
                         const std::string& email = {}, const std::string& facebookName = {},
                         const std::string& uniqueId = {}, const std::string& platId = {},
                         const std::string& businessToken = {});
    /// The newest first.
    virtual const eng::Array& getLoginedUsers() const { return m_loginedUsers; }

private:
    void loadLoginedUsers();
    void saveToClient() const;

    eng::Array m_loginedUsers;
    platform::PlatformConfig m_config;
    std::map<std::string, std::string> m_parameter;
};
