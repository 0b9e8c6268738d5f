/*
 * Merges server answers into the one UserInfo that the game reaches through player(), and
 * announces what changed. parseUserInfo compares the level and VIP level before and after the
 * merge to find a rise, and a repeating timer asks for fresh data while the player is logged in.
 * Grants and lookups work on tables that init reads, so it has to run first. The server's answer
 * switches privileges on; a second timer drops them once the earliest has ended and asks again.
 */
#include "model/user/UserModel.h"

#include <algorithm>

#include "managers/AnalyticsManager.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/lottery/LotteryModel.h"
#include "model/pve/PveModel.h"
#include "network/HttpClient.h"
#include "utils/Saturate.h"

using namespace user_zelk;

namespace {

constexpr float kRefreshSeconds = 200;

}  // namespace

UserModel::UserModel()
    : m_userInfo(UserInfo::create()),
      m_exploreActivity(eng::create<ExporeActivityInfo>()),
      m_vipInfos(eng::Array::create()),
      m_firstPunchInfos(eng::Array::create()) {}

bool UserModel::init() {
    loadRecords<UserBase>("data/user/user_lv_exp", m_levels);
    loadRecords<UserUpAward>("data/user/user_up_award", m_upAwards);
    loadRecords<VipInfo>("data/user/vips", *m_vipInfos);
    loadRecords<FirstPunchInfo>("data/FirstPunch/FirstPunch", *m_firstPunchInfos);
    loadRecords<Privilege>("data/privilege/privileges", m_privileges);
    for (VipInfo* vip : m_vipInfos->each<VipInfo>()) m_maxVipLevel = std::max(m_maxVipLevel, vip->getVipLv());

    resetSchedule();
    // UserInfo::load posts this on a new "up_ts", so fresh data puts the next refresh a full 200
    // seconds off.
    m_userInfo->addObserver(this, &UserModel::resetSchedule, "reset schedule");
    gameCenter()->addObserver(this, &UserModel::onBuyMonthCard, "buy monthcard");
    return Model::init();
}

void UserModel::reset() {
    Model::reset();
    // The player's record survives the reset, so its level is no basis for comparison: with 10
    // kept and 12 in the next answer, no level-up is announced.
    m_isLevelOutdated = true;
}

UserInfo* player() {
    return models()->getUserModel()->getUserInfo();
}

// --- the player ---

void UserModel::parseUserInfo(JsonView user, bool* levelledUp) {
    uint16_t formerLevel = m_userInfo->getUserLv();
    uint8_t formerVipLevel = m_userInfo->getVipLevel();
    parseUser(user, m_userInfo);

    uint16_t level = m_userInfo->getUserLv();
    // A rise of which the game has not heard is in the server's amounts already, with its award.
    bool hasRisen = formerLevel != 0 && formerLevel < level && !m_isLevelOutdated;
    // Cleared only after hasRisen is known, and only by an answer with a level. One without "lv"
    // leaves the flag for the next.
    if (user.has("lv")) m_isLevelOutdated = false;
    if (levelledUp) *levelledUp = hasRisen;
    m_userInfo->postNotification("update useinfo");
    if (hasRisen) {
        m_userInfo->getUpAward();
        m_userInfo->postNotification("update useinfo");
        announce("user levelup");
        if (level == UserInfo::kReportedLevel) analytics()->recordLevel(level);
    }
    if (m_userInfo->getVipLevel() > formerVipLevel) announce("user viplevelup");
}

UserInfo* UserModel::parseUser(JsonView user, UserInfo* record) {
    if (!record) record = UserInfo::create();
    uint32_t formerRush = record->getLastRush();
    record->load(user);
    lottery()->applyMonthCard(record->getMonthCard());
    if (record->getLastRush() != formerRush) postNotification("pve rush time");
    return record;
}

void UserModel::announce(std::string_view name) {
    postNotification(name);
    postToGame(name);
}

void UserModel::updateUserInfo(float) {
    // Before login the timer keeps running but asks nothing.
    if (m_login) gameServer()->getUserInfo({}, true, false);
}

void UserModel::resetSchedule() {
    m_refreshTimer.every(kRefreshSeconds, {this, &UserModel::updateUserInfo});
}

void UserModel::onBuyMonthCard() {
    m_userInfo->setMonthCard(true);
    lottery()->applyMonthCard(true);
}

// --- the event of the campaign ---

void UserModel::parseExploreActivity(JsonView activity) {
    m_exploreActivity->load(activity);
    followActivity();
}

void UserModel::parseExploreActivity(int32_t id, uint32_t mapId, uint32_t awardState, uint32_t startTs,
                                     uint32_t endTs) {
    m_exploreActivity->set(id, mapId, awardState, startTs, endTs);
    followActivity();
}

/// Also the same one may have another end.
void UserModel::followActivity() {
    // An id of -1, with which the record starts, means that no event is known yet.
    if (m_exploreActivity->getExploreActivityId() > 0) models()->getPveModel()->upDateActivity();
}

// --- tables ---

UserBase* UserModel::getUserBaseByLv(uint32_t level) const {
    return m_levels.get<UserBase>(int32_t(level));
}

UserUpAward* UserModel::getUserUpAwardByLv(uint32_t level) const {
    return m_upAwards.get<UserUpAward>(int32_t(level));
}

VipInfo* UserModel::getVipInfoByVipLevel(uint32_t level) const {
    // A blank record with 0 points and the default limits, made anew on each call and not part of
    // m_vipInfos.
    if (level == 0) return VipInfo::create();
    return m_vipInfos->find<VipInfo>([&](VipInfo* vip) { return vip->getVipLv() == level; });
}

uint32_t UserModel::getToVipLevelCost(uint32_t level) const {
    VipInfo* vip = getVipInfoByVipLevel(level);
    // Subtracted in 64 bits with a sign, so that a surplus does not wrap: 500 points needed and
    // 380 recharged leave 120, while 600 recharged give -100, which becomes 0. A level without a
    // row also costs 0.
    return vip ? saturate(int64_t(vip->getPoint()) - m_userInfo->getAmount()) : 0;
}

// --- privileges ---

void UserModel::parsePrivileges(JsonView privileges) {
    for (JsonView granted : privileges) {
        auto privilege = m_privileges.get<Privilege>(granted["id"].key());
        if (!privilege) continue;
        privilege->grant(granted);
        // An end that the privilege kept from an earlier time and that is past says nothing about this one.
        const uint32_t end = privilege->getEndTs();
        if (end && (granted.has("endTs") || end > serverTime()))
            m_earliestPrivilegeEnd = std::min(m_earliestPrivilegeEnd, end);
    }
    m_privilegesSynced = true;
    // The extra second lets the end pass before the server is asked: an end 60 seconds away fires
    // after 61.
    if (m_earliestPrivilegeEnd != kNever)
        m_privilegeTimer.once(float(secondsUntil(m_earliestPrivilegeEnd) + 1),
                              {this, &UserModel::refreshPrivileges});
    postNotification("get privileges");
}

void UserModel::getPrivileges(eng::Array* granted) const {
    if (!granted) return;
    granted->clear();
    for (Privilege* privilege : m_privileges.each<Privilege>())
        if (privilege->getEnabled()) granted->add(privilege);
}

// `type` may combine bits, and one match is enough: 6 asks for kPrivilegeRush or
// kPrivilegeOnceMore.
bool UserModel::checkPrivilegeType(uint32_t type) const {
    for (Privilege* privilege : m_privileges.each<Privilege>())
        if (privilege->getEnabled() && (privilege->getPrivilegeType() & type)) return true;
    return false;
}

void UserModel::resetPrivileges() {
    // The end time outlives this, which is why parsePrivileges compares a kept one with the server
    // time.
    for (Privilege* privilege : m_privileges.each<Privilege>()) privilege->revoke();
    m_privilegesSynced = false;
}

void UserModel::refreshPrivileges(float) {
    resetPrivileges();
    gameServer()->userPrivileges({}, true, true);
    // Without this the end just passed would remain the minimum, and the next answer would set the
    // timer by it instead of by a later end.
    m_earliestPrivilegeEnd = kNever;
}
