#pragma once

#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace user_zelk {

/// A level of the player.
class UserBase : public ValueObjcet {
public:
    static UserBase* create() { return eng::create<UserBase>(); }
    void load(const TableRow& row);

    uint32_t getUserLv() const { return m_userLv; }
    /// The experience of this level alone.
    uint32_t getMaxExp() const { return m_maxExp; }
    /// The experience that reaches this level.
    uint32_t getTotalExp() const { return m_totalExp; }
    uint32_t getMaxPower() const { return m_maxPower; }
    uint32_t getMaxEndu() const { return m_maxEndu; }

private:
    uint32_t m_userLv = 0, m_maxExp = 0, m_totalExp = 0, m_maxPower = 0, m_maxEndu = 0;
};

/// What reaching a level gives.
class UserUpAward : public ValueObjcet {
public:
    static UserUpAward* create() { return eng::create<UserUpAward>(); }
    void load(const TableRow& row);

    uint32_t getUserLv() const { return m_userLv; }
    uint32_t getPoints() const { return m_points; }
    uint32_t getCoins() const { return m_coins; }
    uint8_t getUnlockPosNum() const { return m_unlockPosNum; }

private:
    uint32_t m_userLv = 0, m_points = 0, m_coins = 0;
    uint8_t m_unlockPosNum = 0;
};

/// A VIP level. Without a row it is level 0.
class VipInfo : public ValueObjcet {
public:
    static VipInfo* create() { return eng::create<VipInfo>(); }
    void load(const TableRow& row);

    uint8_t getVipLv() const { return m_vipLv; }
    /// The recharged points that reach it.
    uint32_t getPoint() const { return m_point; }
    const std::string& getVipDesc() const { return m_vipDesc; }
    /// What those points cost in money.
    uint32_t getRmb() const { return m_rmb; }
    uint8_t getAddPowerCountMax() const { return m_addPowerCountMax; }
    float getPrestigeRatio() const { return m_prestigeRatio; }
    uint32_t getVipItemId() const { return m_vipItemId; }
    uint32_t getVipBoxId() const { return m_vipBoxId; }
    uint32_t getPvpMax() const { return m_pvpMax; }
    uint32_t getPractiseMax() const { return m_practiseMax; }
    uint32_t getFriendsMax() const { return m_friendsMax; }
    uint32_t getTeamResetMax() const { return m_teamResetMax; }

private:
    std::string m_vipDesc;
    uint32_t m_point = 0, m_rmb = 0, m_vipItemId = 0, m_vipBoxId = 0, m_pvpMax = 0, m_practiseMax = 0,
             m_friendsMax = 0, m_teamResetMax = 0;
    float m_prestigeRatio = 1;
    uint8_t m_vipLv = 0, m_addPowerCountMax = 1;
};

/// One of the gifts for the first recharge.
class FirstPunchInfo : public ValueObjcet {
public:
    static FirstPunchInfo* create() { return eng::create<FirstPunchInfo>(); }
    void load(const TableRow& row);

    uint32_t getIndex() const { return m_index; }
    /// A drop::DropType.
    uint32_t getType() const { return m_type; }
    uint32_t getID() const { return m_id; }
    uint32_t getNum() const { return m_num; }

private:
    uint32_t m_index = 0, m_type = 0, m_id = 0, m_num = 0;
};

/// What a privilege allows below the VIP level that it otherwise takes.
enum PrivilegeType : uint32_t {
    kPrivilegeAutoEnhance = 1,
    kPrivilegeRush = 2,
    kPrivilegeOnceMore = 4,
    kPrivilegeBattleSpeed = 8,
};

/// Rights that the server grants for a time.
class Privilege : public ValueObjcet {
public:
    void load(const TableRow& row);
    void grant(JsonView privilege);
    void revoke() { m_enabled = false; }

    uint32_t getID() const { return m_id; }
    /// 0 when no end is known.
    uint32_t getEndTs() const { return m_endTs; }
    const std::string& getContent() const { return m_content; }
    /// Bits of PrivilegeType.
    uint32_t getPrivilegeType() const { return m_type; }
    bool getEnabled() const { return m_enabled; }

private:
    std::string m_content;
    uint32_t m_id = 0, m_endTs = 0, m_type = 0;
    bool m_enabled = false;
};

/// The present event of the campaign.
class ExporeActivityInfo : public ValueObjcet {
public:
    void load(JsonView activity);
    void set(int32_t id, uint32_t mapId, uint32_t awardState, uint32_t startTs, uint32_t endTs);

    uint32_t getStartTs() const { return m_startTs; }
    uint32_t getEndTs() const { return m_endTs; }
    /// Above 0 when there is an event.
    int32_t getExploreActivityId() const { return m_id; }
    uint32_t getAwardState() const { return m_awardState; }
    uint32_t getActivityMid() const { return m_mapId; }

private:
    int32_t m_id = -1;
    uint32_t m_startTs = 0, m_endTs = 0, m_awardState = 0, m_mapId = 0;
};

}  // namespace user_zelk
