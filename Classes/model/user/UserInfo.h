#pragma once

#include "model/TodayCount.h"
#include "model/ValueObjcet.h"
#include "model/user/Stamina.h"
#include "utils/Json.h"

namespace user_zelk {

/// The player. Every change that shows posts "update useinfo", after `delay` seconds where one is given.
class UserInfo : public ValueObjcet {
public:
    /// The one level whose reaching goes to the analytics services.
    static constexpr uint16_t kReportedLevel = 11;

    static UserInfo* create() { return eng::create<UserInfo>(); }
    /// Takes the members that a "user" object has. A new "up_ts" posts "reset schedule".
    void load(JsonView user);

    uint32_t getUserId() const { return m_userId; }
    const std::string& getPlatId() const { return m_platId; }
    const std::string& getUserName() const { return m_userName; }
    uint32_t getRegTs() const { return m_regTs; }
    bool getLocked() const { return m_locked; }
    /// Posts only when it unlocks.
    void setLocked(bool locked, float delay = 0);

    // --- level ---
    uint16_t getUserLv() const { return m_userLv; }
    /// All experience since level 1.
    uint32_t getUserExp() const { return m_userExp; }
    bool checkLevelLimit() const;
    /// Raises the level by one at most; that posts "user levelup" here and on the notification center.
    void addExp(uint32_t exp, float delay = 0);
    /// Fills power and endurance and adds what the present level awards, without a post.
    void getUpAward();

    // --- currencies; they stop at 0, and an amount that stays posts nothing ---
    uint32_t getPoints() const { return m_points; }
    uint64_t getCoins() const { return m_coins; }
    void updatePoints(uint32_t points, float delay = 0);
    void updateCoins(uint64_t coins, float delay = 0);
    void changePoints(int64_t change, float delay = 0);
    void changeCoins(int64_t change, float delay = 0);

    // --- power and endurance ---
    int32_t getPower() const { return m_power.amount; }
    bool hasPower() const { return getPower() > 0; }
    int32_t getLimitPower() const { return m_power.extraLimit; }
    uint32_t getUpdatePowerTs() const { return m_power.updateTs; }
    int32_t getMaxPower() const;
    void setPower(int32_t power, float delay = 0);
    void changePower(uint32_t amount, bool add, float delay = 0);
    /// Seconds to the next point. With `addWhenDue`, a point that is due in this second is added.
    uint32_t getPowerRecTime(bool addWhenDue = false);
    uint32_t getPowerFullTime() const;

    int32_t getEndurance() const { return m_endurance.amount; }
    int32_t getLimitEndu() const { return m_endurance.extraLimit; }
    uint32_t getUpdateEnduTs() const { return m_endurance.updateTs; }
    int32_t getMaxEndu() const;
    void changeEnduranceBy(int32_t change);
    uint32_t getEnduRecTime(bool addWhenDue = false);
    uint32_t getEnduFullTime() const;

    /// Purchases of power today.
    uint32_t getPowTimes() const { return m_powTimes; }
    uint32_t getRemainBuyPowTimes() const;

    // --- VIP ---
    uint8_t getVipLevel() const { return m_vipLevel; }
    void setVipLevel(uint8_t level) { m_vipLevel = level; }
    /// Takes a level that is above the present one, and posts "user viplevelup" here and on the center.
    void raiseVipLevel(uint32_t level);
    /// A bit for each gift bag that was bought, VIP level 1 lowest.
    uint32_t getVipBag() const { return m_vipBag; }
    bool hasBoughtVipBag(int vipLevel) const;
    /// The points of all recharges.
    uint32_t getAmount() const { return m_amount; }
    /// The player has recharged at least once.
    bool isPayed() const { return m_charged; }
    bool getMonthCard() const { return m_monthCard; }
    void setMonthCard(bool has) { m_monthCard = has; }

    // --- campaign ---
    uint32_t getMid() const { return m_mid; }
    void setMid(uint32_t mapId) { m_mid = mapId; }
    uint32_t getLastRush() const { return m_lastRush; }
    /// Seconds until the next sweep is free; 0 or less once it is.
    int32_t getRushCD() const;
    /// The points that end the wait: one for each minute begun.
    uint32_t getRushCDCost() const;

private:
    Stamina::Recovery powerRecovery() const;
    Stamina::Recovery enduranceRecovery() const;
    uint32_t countDown(Stamina& stamina, const Stamina::Recovery& recovery, bool addWhenDue);
    void changed(float delay = 0);
    void announce(std::string_view name, float delay = 0);

    std::string m_platId, m_userName;
    uint64_t m_coins = 0;
    uint32_t m_userId = 0, m_userExp = 0, m_points = 0, m_mid = 0, m_lastRush = 0, m_vipBag = 0, m_amount = 0,
             m_regTs = 0;
    TodayCount m_powTimes;
    Stamina m_power, m_endurance;
    uint16_t m_userLv = 0;
    uint8_t m_vipLevel = 1;
    bool m_monthCard = false, m_locked = false, m_charged = false;
};

/// A gain that the top bar keeps out of its numbers for as long as it is registered there.
class UserInfoDiff : public eng::Object {
public:
    static UserInfoDiff* create() { return eng::create<UserInfoDiff>(); }
    bool init() { return true; }

    int32_t iUserExp = 0, iPoints = 0;
    int64_t iCoins = 0;
    int32_t iPower = 0;
};

}  // namespace user_zelk
