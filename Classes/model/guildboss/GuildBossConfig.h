#pragma once

#include <array>
#include <string>

#include "model/ValueObjcet.h"

namespace guildboss {

/// The constants of the contest. Its times are those of the day on which it was loaded.
class GuildBossConfig : public ValueObjcet {
public:
    void load();

    // The day: rivals are declared, the boss is attacked, members are robbed, the ranks are counted.
    uint32_t getApplyStartTime() const { return m_applyStartTime; }
    uint32_t getApplyDeadline() const { return m_applyDeadline; }
    uint32_t getNotitficationTime() const { return m_notificationTime; }
    uint32_t getStartTime() const { return m_startTime; }
    /// The start in seconds after midnight.
    uint32_t getStartTimeToday() const { return m_startTimeToday; }
    uint32_t getRobStartTime() const { return m_startTime + m_bossInterval; }
    /// The last second of robbing.
    uint32_t getEndTime() const { return m_startTime + m_pointsCount * getPointInterval(); }
    uint32_t getCloseTime() const { return m_closeTime; }
    /// When something else begins: each phase, the time after them, and the next day.
    std::array<uint32_t, 5> getChanges() const {
        return {m_applyDeadline, m_startTime, getRobStartTime(), getEndTime() + 1, m_nextDay};
    }
    uint32_t getNextDay() const { return m_nextDay; }
    uint32_t getRankStart() const { return m_rankStart; }
    uint32_t getRankEnd() const { return m_rankEnd; }
    uint32_t getPointsCount() const { return m_pointsCount; }

    // Seconds.
    uint32_t getBossInterval() const { return m_bossInterval; }
    uint32_t getRobInterval() const { return m_robInterval; }
    uint32_t getPointInterval() const { return m_bossInterval + m_robInterval; }
    uint32_t getNoticeInterval() const { return m_noticeInterval; }
    uint32_t getBossCD() const { return m_bossCD; }
    float getAnimationInterval() const { return m_animationInterval; }
    float getRefreshCD() const { return m_refreshCD; }

    // The attempts of each phase, and in points the prices of a paid attack, a paid rob and a rescue.
    uint32_t getBossFreeTimes() const { return m_bossFreeTimes; }
    uint32_t getBossPayedTimes() const { return m_bossPayedTimes; }
    uint32_t getRobFreeTimes() const { return m_robFreeTimes; }
    uint32_t getRobPayedTimes() const { return m_robPayedTimes; }
    uint32_t getAttackCost() const { return m_attackCost; }
    uint32_t getFightCost() const { return m_fightCost; }
    uint32_t getRescueCost() const { return m_rescueCost; }

    uint32_t getStarRateNormal() const { return m_starRateNormal; }
    uint32_t getStarRateWounded() const { return m_starRateWounded; }
    /// The lives of a healthy member.
    uint32_t getRobBloodMax() const { return m_robBloodMax; }
    uint32_t getAngerMax() const { return m_angerMax; }
    /// A rob takes this fraction of the other's damage and brings the bonus on top.
    float getRobPercent() const { return m_robPercent; }
    uint32_t getRobBonus() const { return m_robBonus; }

    // Texts to show.
    const std::string& getDeclareError() const { return m_declareError; }
    const std::string& getRankError() const { return m_rankError; }
    const std::string& getBossPeriod() const { return m_bossPeriod; }
    const std::string& getRobPeriod() const { return m_robPeriod; }
    const std::string& getMailTime() const { return m_mailTime; }

private:
    uint32_t m_applyStartTime = 0, m_applyDeadline = 0, m_notificationTime = 0, m_startTime = 0;
    uint32_t m_startTimeToday = 0, m_closeTime = 0, m_nextDay = 0, m_rankStart = 0, m_rankEnd = 0,
             m_pointsCount = 0;
    uint32_t m_bossInterval = 0, m_robInterval = 0, m_noticeInterval = 0, m_bossCD = 0;
    uint32_t m_bossFreeTimes = 0, m_bossPayedTimes = 0, m_robFreeTimes = 0, m_robPayedTimes = 0;
    uint32_t m_attackCost = 0, m_fightCost = 0, m_rescueCost = 0;
    uint32_t m_starRateNormal = 0, m_starRateWounded = 0, m_robBloodMax = 0, m_angerMax = 0, m_robBonus = 0;
    float m_animationInterval = 0, m_refreshCD = 0, m_robPercent = 0;
    std::string m_declareError, m_rankError, m_bossPeriod, m_robPeriod, m_mailTime;
};

}  // namespace guildboss
