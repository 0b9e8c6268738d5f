/*
 * Turns the contest's constants into timestamps, intervals, attempts, prices and texts. Clock
 * times become seconds of the day on which load() runs, so it has to run again after midnight, as
 * GuildBossModel does when the day changes. The end of the contest is not a constant of its own: a
 * getter computes it from the start, the number of points and the two intervals.
 */
#include "model/guildboss/GuildBossConfig.h"

#include "core/Geometry.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "utils/ClockText.h"
#include "utils/TimeUtil.h"

namespace guildboss {

namespace {

// A text of 20:30:45 keeps its seconds with kToSecond and becomes 20:30:00 with kToMinute.
enum Precision { kToMinute, kToSecond };

/// Today's time of a constant.
uint32_t configTime(std::string_view key, Precision precision) {
    const ClockText time(configText(key));
    return todayAt(time.hour, time.minute, precision == kToSecond ? time.second : 0);
}

}  // namespace

void GuildBossConfig::load() {
    m_applyStartTime = configTime("GUILDBOSS_APPLY_START_TIME", kToSecond);
    m_applyDeadline = configTime("GUILDBOSS_APPLY_DEADLINE", kToMinute);
    m_notificationTime = configTime("GUILDBOSS_NOTIFICATION_TIME", kToMinute);
    m_startTime = configTime("GUILDBOSS_START_TIME", kToMinute);
    // Needs m_startTime from the line before: a start at 20:30 gives 73800.
    m_startTimeToday = m_startTime - todayAt(0);
    m_closeTime = configTime("GUILDBOSS_CLOSE_TIME", kToSecond);
    // The model's day timer takes this midnight as the moment to load again.
    m_nextDay = TimeUtil::getStartTimeOfTomorrow(serverTime());
    m_rankStart = configTime("GUILDBOSS_RANK_START", kToSecond);
    m_rankEnd = configTime("GUILDBOSS_RANK_END", kToSecond);
    // With a start at 20:00, 2 points and intervals of 600 and 900 seconds, getEndTime() gives
    // 20:50.
    m_pointsCount = configUnsigned("GUILDBOSS_POINTS_COUNT");

    m_bossInterval = configUnsigned("GUILDBOSS_BOSS_INTERVAL");
    m_robInterval = configUnsigned("GUILDBOSS_ROB_INTERVAL");
    m_noticeInterval = configUnsigned("GUILDBOSS_NOTICE_INTERVAL");
    m_bossCD = configUnsigned("GUILDBOSS_ATTACK_BOSS_CD");
    m_animationInterval = configFloat("GUILDBOSS_ATTACK_ANIMATION_INTERVAL");
    m_refreshCD = configFloat("GUILDBOSS_REFRESH_CD");

    m_bossFreeTimes = configUnsigned("GUILDBOSS_BOSS_FREE_TIMES");
    m_bossPayedTimes = configUnsigned("GUILDBOSS_BOSS_PAYED_TIMES");
    m_robFreeTimes = configUnsigned("GUILDBOSS_ROB_FREE_TIMES");
    m_robPayedTimes = configUnsigned("GUILDBOSS_ROB_PAYED_TIMES");
    m_attackCost = configUnsigned("GUILDBOSS_ATTACK_COST");
    m_fightCost = configUnsigned("GUILDBOSS_FIGHT_COST");
    m_rescueCost = configUnsigned("GUILDBOSS_RESCUE_COST");

    m_starRateNormal = configUnsigned("GUILDBOSS_STAR_RATE_NORMAL");
    m_starRateWounded = configUnsigned("GUILDBOSS_STAR_RATE_WOUNDED");
    m_robBloodMax = configUnsigned("GUILDBOSS_ROB_BLOOD_MAX");
    m_angerMax = configUnsigned("GUILDBOSS_ANGER_MAX");
    m_robPercent = configFloat("GUILDBOSS_ROB_PERCENT");
    // Read as a float but kept whole, since damage is counted in unsigned integers.
    m_robBonus = eng::toUnsigned(configFloat("GUILDBOSS_ROB_BONUS"));

    m_declareError = tr("GuildBossCannotDeclare");
    m_rankError =
        tr("%sGuildBossRankError%s", configText("GUILDBOSS_RANK_START"), configText("GUILDBOSS_RANK_END"));
    m_bossPeriod = configText("GUILDBOSS_BOSS_PERIOD");
    m_robPeriod = configText("GUILDBOSS_ROB_PERIOD");
    m_mailTime = configText("GUILDBOSS_MAIL_TIME");
}

}  // namespace guildboss
