#pragma once

#include "model/Model.h"
#include "model/user/UserInfo.h"
#include "model/user/UserTables.h"
#include "utils/OwnedTimer.h"

/// The player who is logged in, the tables of levels and VIP levels, and the privileges.
///
/// Posts "user levelup" and "user viplevelup" (both also on the notification center), "pve rush time" and
/// "get privileges".
class UserModel : public Model {
public:
    UserModel();
    bool init() override;
    /// Keeps the player, whom the server will tell anew.
    void reset() override;

    // --- the player ---
    bool getLogin() const { return m_login; }
    void setLogin(bool login) { m_login = login; }
    user_zelk::UserInfo* getUserInfo() const { return m_userInfo; }
    bool checkCurrentUser(uint32_t userId) const { return userId == m_userInfo->getUserId(); }
    /// The "user" object of an answer. The first level that it tells, also after a reset, is no level-up.
    void parseUserInfo(JsonView user, bool* levelledUp = nullptr);
    /// Fills the record, or a new one.
    user_zelk::UserInfo* parseUser(JsonView user, user_zelk::UserInfo* record = nullptr);
    /// Asks the server in the background; it runs every 200 seconds.
    void updateUserInfo(float = 0);
    /// Begins those seconds anew.
    void resetSchedule();
    void onBuyMonthCard();

    // --- the event of the campaign ---
    user_zelk::ExporeActivityInfo* getExploreActivity() const { return m_exploreActivity; }
    void parseExploreActivity(JsonView activity);
    void parseExploreActivity(int32_t id, uint32_t mapId, uint32_t awardState, uint32_t startTs,
                              uint32_t endTs);

    // --- tables; what they lack is null ---
    user_zelk::UserBase* getUserBaseByLv(uint32_t level) const;
    user_zelk::UserUpAward* getUserUpAwardByLv(uint32_t level) const;
    /// Level 0 always has a row.
    user_zelk::VipInfo* getVipInfoByVipLevel(uint32_t level) const;
    eng::Array* getVipInfos() const { return m_vipInfos; }
    uint8_t getMaxVipLevel() const { return m_maxVipLevel; }
    /// The points still to be recharged for that level.
    uint32_t getToVipLevelCost(uint32_t level) const;
    eng::Array* getFirstPunchInfos() const { return m_firstPunchInfos; }

    // --- privileges ---
    bool getPrivilegesSynced() const { return m_privilegesSynced; }
    void parsePrivileges(JsonView privileges);
    /// Fills the array with those that are granted.
    void getPrivileges(eng::Array* granted) const;
    /// One of the bits of user_zelk::PrivilegeType is granted.
    bool checkPrivilegeType(uint32_t type) const;
    void resetPrivileges();
    /// Drops them and asks the server; it runs just after the first one has ended.
    void refreshPrivileges(float = 0);

private:
    static constexpr uint32_t kNever = 0xFFFFFFFF;

    void announce(std::string_view name);
    /// Tells the campaign of the event.
    void followActivity();

    eng::Ref<user_zelk::UserInfo> m_userInfo;
    eng::Ref<user_zelk::ExporeActivityInfo> m_exploreActivity;
    eng::Dictionary m_levels, m_upAwards, m_privileges;
    eng::Ref<eng::Array> m_vipInfos, m_firstPunchInfos;
    OwnedTimer m_refreshTimer, m_privilegeTimer;
    uint32_t m_earliestPrivilegeEnd = kNever;
    uint8_t m_maxVipLevel = 0;
    bool m_login = false, m_privilegesSynced = false, m_isLevelOutdated = false;
};

/// The player's record by a short name.
user_zelk::UserInfo* player();
