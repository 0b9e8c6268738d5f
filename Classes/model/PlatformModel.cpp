#include "model/PlatformModel.h"

#include "core/Format.h"
#include "files/Files.h"
#include "files/Settings.h"
#include "utils/CSVDecoder.h"

const std::string& platform::PlatformConfig::get(std::string_view name) const {
    static const std::string missing;
    auto found = m_values.find(name);
    return found == m_values.end() ? missing : found->second;
}

bool PlatformModel::init() {
    for (auto& row : CSVDecoder::create("platform/config")->getData())
        m_config.m_values.insert_or_assign(row[0], row[1].text());
    for (auto& row : CSVDecoder::create("platform/parameter")->getData())
        m_parameter.insert_or_assign(row[0], row[1].text());
    m_parameter["cookie"] = eng::Files::shared().writablePath() + "cookie";
    return Model::init();
}

std::string PlatformModel::getServerURL() const {
    return eng::format(m_config.get("serverUrl"),
                       std::max(0, eng::Settings::shared().getInt("KEY_SERVERID", -1)));
}

std::string PlatformModel::getPlatformURL() const {
    return getServerURL() + "/" + m_config.getPlatform();
}

std::string PlatformModel::getAuthURL() const {
    return eng::format(m_config.get("authUrl"));
}
