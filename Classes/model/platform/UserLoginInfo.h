#pragma once

#include "model/ValueObjcet.h"
#include "model/platform/CurrentAccount.h"
#include "utils/Json.h"

namespace platform {

/// An account that has logged in on this device. Password and business token are plain here and protected
/// where they are stored.
class UserLoginInfo : public ValueObjcet {
public:
    void load(JsonView stored);
    Json::Value toJson() const;

    bool is(const std::string& platId, int type) const { return m_platId == platId && m_logType == type; }
    /// Gives the current account this one's name, password, type and id.
    void makeCurrent() const;

    LoginType getLogType() const { return m_logType; }
    void setLogType(int type) { m_logType = LoginType(type); }
    const std::string& getLoginName() const { return m_loginName; }
    void setLoginName(const std::string& text) { m_loginName = text; }
    const std::string& getPassword() const { return m_password; }
    void setPassword(const std::string& text) { m_password = text; }
    const std::string& getEmail() const { return m_email; }
    void setEmail(const std::string& text) { m_email = text; }
    const std::string& getFacebookName() const { return m_facebookName; }
    void setFacebookName(const std::string& text) { m_facebookName = text; }
    const std::string& getUniqueId() const { return m_uniqueId; }
    void setUniqueId(const std::string& text) { m_uniqueId = text; }
    const std::string& getPlatId() const { return m_platId; }
    void setPlatId(const std::string& text) { m_platId = text; }
    const std::string& getBusinessToken() const { return m_businessToken; }
    void setBusinessToken(const std::string& text) { m_businessToken = text; }

private:
    LoginType m_logType = kLoginOther;
    std::string m_loginName, m_password, m_email, m_facebookName, m_uniqueId, m_platId, m_businessToken;
};

}  // namespace platform
