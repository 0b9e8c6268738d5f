#pragma once

#include <map>
#include <string>

#include "utils/CSVDecoder.h"

namespace platform {

/// The settings of the publisher's platform, by their names in the table. What it lacks is empty, 0 or false.
class PlatformConfig {
public:
    void load(const std::vector<TableRow>& rows);

    /// The names of the account and payment plug-ins.
    const std::string& getUser() const { return get("user"); }
    const std::string& getIAP() const { return get("iap"); }
    /// The action of module "Charge" that makes an order; empty when purchases need none.
    const std::string& getOrderMethod() const { return get("order"); }
    /// The short name of the platform.
    const std::string& getPlatform() const { return get("platformPath"); }
    const std::string& getFourmURL() const { return get("fourmUrl"); }
    /// Templates that take the platform and a version: where resources, and where the application come from.
    const std::string& getVersionURL() const { return get("versionUrl"); }
    const std::string& getIPAURL() const { return get("ipaUrl"); }
    const std::string& getCheckVersionURL() const { return get("checkVersionUrl"); }
    /// The strategy page.
    const std::string& getPqtrvURL() const { return get("pqtrv"); }
    const std::string& getChannelId() const { return get("channelId"); }
    bool getIsHideService() const { return Cell(get("hideService")).value<bool>(); }
    /// A bit for each entry of the settings that is hidden.
    int getSettingConfig() const { return Cell(get("setting_config")).key(); }
    bool getStrategyHidden() const { return Cell(get("strategy_hidden")).value<bool>(); }
    const std::string& getServerPlatformId() const { return get("serverPlatformId"); }

    /// The one account plug-in that knows guests, and whose accounts the account server manages.
    bool isTaiwan() const { return getUser() == "UserTaiwan"; }

    /// Templates that take the id of a game server.
    std::string m_serverURL, m_platformURL;
    std::string m_announceURL, m_authURL;

private:
    const std::string& get(std::string_view name) const;
    std::map<std::string, std::string, std::less<>> m_values;
};

}  // namespace platform
