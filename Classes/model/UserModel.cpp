/*
 * Creates the player's record, which parseUserInfo() needs, and reads the level.
 */
#include "model/UserModel.h"

void user_zelk::UserInfo::load(JsonView user) {
    user["lv"].to(m_userLv);
}

bool UserModel::init() {
    m_userInfo = eng::create<user_zelk::UserInfo>();
    return Model::init();
}
