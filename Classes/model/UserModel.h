#pragma once

#include "model/Model.h"
#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace user_zelk {

/// The player.
class UserInfo : public ValueObjcet {
public:
    virtual uint16_t getUserLv() const { return m_userLv; }
    void load(JsonView user);

private:
    uint16_t m_userLv = 0;
};

}  // namespace user_zelk

/// The player who is logged in.
class UserModel : public Model {
public:
    bool init() override;
    virtual bool getLogin() const { return m_login; }
    virtual void setLogin(bool login) { m_login = login; }
    user_zelk::UserInfo* getUserInfo() const { return m_userInfo; }
    /// The "user" object of an answer.
    void parseUserInfo(JsonView user) { m_userInfo->load(user); }

private:
    bool m_login = false;
    eng::Ref<user_zelk::UserInfo> m_userInfo;
};
