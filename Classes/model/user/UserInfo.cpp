/*
 * Keeps the player's own account: level, currencies, power, endurance, VIP level and campaign
 * cooldown. Server answers overwrite it through load, and the change methods adjust it locally,
 * with sums that stop at the ends of their range, then post "update useinfo". Caps and level
 * thresholds are looked up in UserModel's tables at the current level, so a new level has to be
 * stored before anything that depends on it is worked out.
 */
#include "model/user/UserInfo.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "managers/AnalyticsManager.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/user/UserModel.h"

namespace user_zelk {

namespace {

/// The sum, stopped at both ends of the amount's range.
template <class Amount>
Amount changedBy(Amount amount, int64_t change) {
    // Subtracting from 0 as unsigned gives the size of the change even for INT64_MIN. Amount 5
    // changed by -8 takes off min(5, 8) and ends at 0.
    if (change < 0) return amount - Amount(std::min<uint64_t>(amount, 0 - uint64_t(change)));
    // Adds no more than the room that is left: a uint32_t of 4294967290 changed by 10 has room for
    // 5 and ends at 4294967295.
    return amount + Amount(std::min<uint64_t>(std::numeric_limits<Amount>::max() - amount, change));
}

UserBase* levelRow(uint32_t level) {
    return models()->getUserModel()->getUserBaseByLv(level);
}

}  // namespace

void UserInfo::load(JsonView user) {
    user["uid"].to(m_userId);
    user["pid"].to(m_platId);
    user["name"].to(m_userName);
    user["lv"].to(m_userLv);
    user["exp"].to(m_userExp);
    user["point"].to(m_points);
    // The default of -1 marks a missing field and leaves the coins as they are. The upper bound is
    // needed because converting a double of 2^64 or more to uint64_t is undefined.
    if (double coins = user["coin"].value(-1.0); coins >= 0 && coins < 0x1p64) m_coins = uint64_t(coins);
    user["pow"].to(m_power.amount);
    user["powerPillCost"].to(m_power.extraLimit);
    user["endurance"].to(m_endurance.amount);
    user["enduPillCost"].to(m_endurance.extraLimit);
    user["vip"].to(m_vipLevel);
    user["mid"].to(m_mid);
    user["tamount"].to(m_amount);
    user["vip_bag"].to(m_vipBag);
    m_powTimes = user["pow_times"].value<uint32_t>(m_powTimes);
    user["reg_ts"].to(m_regTs);
    user["charged"].to(m_charged);
    user["monthcard"].to(m_monthCard);
    user["lastRush"].to(m_lastRush);
    // A time that is missing or 0 keeps the former one, so recovery goes on from the last known
    // count.
    if (uint32_t time = user["endu_up_ts"]) m_endurance.updateTs = time;
    if (uint32_t time = user["up_ts"]) {
        m_power.updateTs = time;
        // Comes after the amounts and times are read, so listeners find them up to date. It is the
        // only post of this method; "update useinfo" is left to others.
        postNotification("reset schedule");
    }
}

void UserInfo::setLocked(bool locked, float delay) {
    m_locked = locked;
    // Locking is silent; unlocking posts even if nothing was locked.
    if (!locked) changed(delay);
}

void UserInfo::changed(float delay) {
    postNotification("update useinfo", delay);
}

void UserInfo::announce(std::string_view name, float delay) {
    postNotification(name, delay);
    // Posted from both places, so listeners may watch either this object or the game center.
    gameCenter()->postNotification(name, delay);
}

// --- level ---

bool UserInfo::checkLevelLimit() const {
    return m_userLv >= configUnsigned("USER_LEVEL_MAX");
}

void UserInfo::addExp(uint32_t exp, float delay) {
    // At the level limit experience no longer grows at all.
    if (exp == 0 || checkLevelLimit()) return;
    UserBase* next = levelRow(m_userLv + 1);
    m_userExp = changedBy(m_userExp, exp);
    changed(delay);
    // m_userExp is a running total that a new level does not reset, and so it is compared with the
    // next level's total. One call raises the level by one at most. Without a row for the next
    // level the experience still counts, but the level stays.
    if (!next || m_userExp < next->getTotalExp()) return;
    ++m_userLv;
    // Has to follow the increment, because it reads the award and the caps of the new level.
    getUpAward();
    changed(delay);
    announce("user levelup", delay);
    if (m_userLv == kReportedLevel) analytics()->recordLevel(m_userLv);
}

void UserInfo::getUpAward() {
    UserUpAward* award = models()->getUserModel()->getUserUpAwardByLv(m_userLv);
    if (!award || !levelRow(m_userLv)) return;
    // Fills up to the new cap but never takes away: with a cap of 120, 40 becomes 120 and 130
    // stays.
    m_power.amount = std::max(m_power.amount, getMaxPower());
    m_endurance.amount = std::max(m_endurance.amount, getMaxEndu());
    m_points = changedBy(m_points, award->getPoints());
    m_coins = changedBy(m_coins, award->getCoins());
}

// --- currencies ---

void UserInfo::updatePoints(uint32_t points, float delay) {
    // Posts only on a real change. changePoints ends here too, so spending with 0 points left
    // posts nothing.
    if (std::exchange(m_points, points) != points) changed(delay);
}

void UserInfo::updateCoins(uint64_t coins, float delay) {
    if (std::exchange(m_coins, coins) != coins) changed(delay);
}

void UserInfo::changePoints(int64_t change, float delay) {
    updatePoints(changedBy(m_points, change), delay);
}

void UserInfo::changeCoins(int64_t change, float delay) {
    updateCoins(changedBy(m_coins, change), delay);
}

// --- power and endurance ---

int32_t UserInfo::getMaxPower() const {
    UserBase* level = levelRow(m_userLv);
    // Without a row for the level the cap is the extra limit alone.
    return m_power.capWith(level ? level->getMaxPower() : 0);
}

int32_t UserInfo::getMaxEndu() const {
    UserBase* level = levelRow(m_userLv);
    return m_endurance.capWith(level ? level->getMaxEndu() : 0);
}

Stamina::Recovery UserInfo::powerRecovery() const {
    // Built anew for each question, since the cap moves with the level and the time with the
    // clock.
    return {getMaxPower(), configUnsigned("USER_POWER_REFRESH_INTERVAL"), serverTime()};
}

Stamina::Recovery UserInfo::enduranceRecovery() const {
    return {getMaxEndu(), configUnsigned("ENDUR_REFRESH_INTERVAL"), serverTime()};
}

void UserInfo::setPower(int32_t power, float delay) {
    m_power.amount = power;
    changed(delay);
}

void UserInfo::changePower(uint32_t amount, bool add, float delay) {
    // Widened before the minus, because negating a uint32_t would wrap to a large positive number.
    m_power.change(add ? int64_t(amount) : -int64_t(amount));
    changed(delay);
}

void UserInfo::changeEnduranceBy(int32_t change) {
    m_endurance.change(change);
    changed();
}

uint32_t UserInfo::countDown(Stamina& stamina, const Stamina::Recovery& recovery, bool addWhenDue) {
    uint32_t seconds = stamina.secondsToNext(recovery);
    // With addWhenDue false the call only looks. With true it also credits the point in the second
    // in which it returns 0, and repeated calls in that second add nothing more.
    if (addWhenDue && stamina.addIfDue(recovery)) changed();
    return seconds;
}

uint32_t UserInfo::getPowerRecTime(bool addWhenDue) {
    return countDown(m_power, powerRecovery(), addWhenDue);
}

uint32_t UserInfo::getEnduRecTime(bool addWhenDue) {
    return countDown(m_endurance, enduranceRecovery(), addWhenDue);
}

uint32_t UserInfo::getPowerFullTime() const {
    return m_power.secondsToFull(powerRecovery());
}

uint32_t UserInfo::getEnduFullTime() const {
    return m_endurance.secondsToFull(enduranceRecovery());
}

uint32_t UserInfo::getRemainBuyPowTimes() const {
    VipInfo* vip = models()->getUserModel()->getVipInfoByVipLevel(m_vipLevel);
    // Stops at 0: 5 allowed and 7 used leave 0, and so does a VIP level without a row.
    return changedBy<uint32_t>(vip ? vip->getAddPowerCountMax() : 0, -int64_t(m_powTimes));
}

// --- VIP ---

void UserInfo::raiseVipLevel(uint32_t level) {
    if (level <= m_vipLevel) return;
    // The level is held in 8 bits, so 300 is stored as 255. The test below then keeps a repeated
    // 300 from announcing another rise.
    uint8_t former = std::exchange(m_vipLevel, uint8_t(std::min<uint32_t>(level, UINT8_MAX)));
    if (m_vipLevel > former) announce("user viplevelup");
    changed();
}

bool UserInfo::hasBoughtVipBag(int vipLevel) const {
    // Bit 0 stands for VIP level 1: a value of 5 means the bags of levels 1 and 3. The range check
    // keeps the shift between 0 and 31.
    return vipLevel >= 1 && vipLevel <= 32 && (m_vipBag >> (vipLevel - 1) & 1);
}

// --- campaign ---

int32_t UserInfo::getRushCD() const {
    // A last rush that lies ahead of the clock counts as just now, so the wait is never longer
    // than the configured time.
    int64_t elapsed = std::max<int64_t>(int64_t(serverTime()) - m_lastRush, 0);
    // Goes below 0 once the wait is over: 600 configured and 700 elapsed give -100.
    return int32_t(std::max<int64_t>(configInt("PVE_RUSH_CD_TIME") - elapsed, INT32_MIN));
}

uint32_t UserInfo::getRushCDCost() const {
    // Each started minute counts: 60 seconds give 1, 61 give 2, and a wait that is over gives 0.
    return (uint32_t(std::max(getRushCD(), 0)) + 59) / 60;
}

}  // namespace user_zelk
