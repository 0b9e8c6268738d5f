#pragma once

#include <map>
#include <string>

#include "model/Model.h"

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

private:
    platform::PlatformConfig m_config;
    std::map<std::string, std::string> m_parameter;
};
