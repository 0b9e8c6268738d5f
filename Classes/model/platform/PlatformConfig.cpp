/*
 * Collects the table's rows by name, the last of equal names winning, and derives the URL
 * templates from them.
 */
#include "model/platform/PlatformConfig.h"

namespace platform {

void PlatformConfig::load(const std::vector<TableRow>& rows) {
    for (auto& row : rows) m_values.insert_or_assign(row[0].text(), row[1].text());
    m_serverURL = get("serverUrl");
    m_platformURL = m_serverURL + "/" + getPlatform();
    m_announceURL = get("announceUrl");
    m_authURL = get("authUrl");
}

const std::string& PlatformConfig::get(std::string_view name) const {
    // Static, because the reference returned has to outlive the call.
    static const std::string missing;
    auto found = m_values.find(name);
    return found == m_values.end() ? missing : found->second;
}

}  // namespace platform
