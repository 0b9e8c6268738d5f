#pragma once

#include <json/value.h>

#include <string>

#include "core/Ref.h"

/// The bridge to the publisher's account and payment services.
class PlatformManager : public eng::Object {
public:
    static PlatformManager* sharedPlatformManager();
    static void purgePlatformManager();

    /// The account's id with the publisher.
    virtual std::string getUserId() const { return m_userId; }
    virtual void setUserId(const std::string& id) { m_userId = id; }

    /// Without one the game logs in with its own stored account, as a guest would.
    bool hasAccountPlugin() const { return m_hasAccountPlugin; }
    bool isGuess() const;
    /// The query of a login with the game's own account, and with one of the publisher's.
    std::string getDefaultLoginParam();
    std::string getLoginParam();
    /// Remembers the kind of account that a login answer names in "account_type".
    void saveAccountInfo(const Json::Value& data);

private:
    bool init();

    std::string m_userId;
    bool m_hasAccountPlugin = false;
};
