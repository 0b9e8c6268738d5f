#pragma once

#include <string>
#include <string_view>

#include "network/HttpRequest.h"
#include "utils/SystemUtil.h"

/// Writes the query of an address: `Query().add("u", name).add("p", password).text()`. Queries carry
/// passwords and never belong in the log.
class Query {
public:
    Query& add(std::string_view key, std::string_view value) { return addEncoded(key, urlEncode(value)); }
    /// For what comes ready for an address from a server or a plug-in.
    Query& addEncoded(std::string_view key, std::string_view value) {
        return addQuery(std::string(key).append("=").append(value));
    }
    Query& addQuery(std::string_view query) {
        m_text.append(m_text.empty() ? "" : "&").append(query);
        return *this;
    }
    /// "c" and "et", by which the account servers know the device.
    Query& addDevice() {
        return addEncoded("c", SystemUtil::getUDID()).add("et", SystemUtil::getDeviceInfo());
    }

    const std::string& text() const { return m_text; }

private:
    std::string m_text;
};
