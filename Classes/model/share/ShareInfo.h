#pragma once

#include "model/ValueObjcet.h"

namespace share {

/// A social network on which the player can share.
class ShareInfo : public ValueObjcet {
public:
    static constexpr size_t kColumns = 4;

    void load(const TableRow& row) {
        m_key = row[0].text();
        m_appKey = row[1].text();
        m_iconPath = row[2].text();
        m_shareUrl = row[3].text();
    }

    /// The name of its plug-in.
    const std::string& getKey() const { return m_key; }
    const std::string& getAppKey() const { return m_appKey; }
    const std::string& getIconPath() const { return m_iconPath; }
    const std::string& getShareUrl() const { return m_shareUrl; }

private:
    std::string m_key, m_appKey, m_iconPath, m_shareUrl;
};

}  // namespace share
