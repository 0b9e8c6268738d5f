/*
 * Turns a saved account into JSON and back, and can copy it into the current account. load and
 * toJson must agree on the keys, and on which two texts pass through protectText and revealText.
 */
#include "model/platform/UserLoginInfo.h"

#include "utils/Secret.h"

namespace platform {

void UserLoginInfo::load(JsonView stored) {
    m_loginName = stored["u"].text();
    m_password = revealText(stored["p"].text());
    m_email = stored["e"].text();
    m_logType = LoginType(stored["lt"].value<int>());
    m_facebookName = stored["fn"].text();
    m_uniqueId = stored["unid"].text();
    m_platId = stored["pid"].text();
    m_businessToken = revealText(stored["bid"].text());
}

Json::Value UserLoginInfo::toJson() const {
    Json::Value stored;
    stored["u"] = m_loginName;
    stored["p"] = protectText(m_password);
    stored["e"] = m_email;
    // The number of the enumerator is what gets stored, so renumbering LoginType would change the
    // meaning of accounts already saved.
    stored["lt"] = int(m_logType);
    stored["fn"] = m_facebookName;
    stored["unid"] = m_uniqueId;
    stored["pid"] = m_platId;
    stored["bid"] = protectText(m_businessToken);
    return stored;
}

void UserLoginInfo::makeCurrent() const {
    CurrentAccount::setName(m_loginName);
    CurrentAccount::setPassword(m_password);
    CurrentAccount::setType(m_logType);
    CurrentAccount::setPlatId(m_platId);
}

}  // namespace platform
