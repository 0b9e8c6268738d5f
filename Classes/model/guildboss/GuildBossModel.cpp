// The contest's day: its phases, its timers, and the own guild and player in it.
#include "model/guildboss/GuildBossModel.h"

#include <algorithm>

#include "core/Log.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "network/HttpClient.h"
#include "utils/TimeUtil.h"

using namespace guildboss;

GuildBossModel* guildBoss() {
    return models()->getGuildBossModel();
}

bool GuildBossModel::init() {
    // Has to come first: the lives below and the day timer read the loaded settings, which are 0
    // before.
    loadConfig();
    m_allResult->setYesterdayBlood(m_config->getRobBloodMax());
    loadPositions(CSVDecoder::create("data/guildboss_damage_position")->getData());
    loadColor(CSVDecoder::create("data/guildboss_anger_color")->getData());
    m_refreshTimer.every(float(configUnsigned("GUILDBOSS_REFRESH_INTERVAL")),
                         {this, &GuildBossModel::resetGuildBoss});
    newDaySchedule();
    return Model::init();
}

void GuildBossModel::loadConfig() {
    m_config->load();
}

void GuildBossModel::parseOpenTs(JsonView data) {
    data["bossOpen"].to(m_isOpen);
    data["bossOpenTs"].to(m_openTs);
}

// --- phases ---

Phase GuildBossModel::getStateOfLivingPoint() const {
    const uint32_t now = serverTime();
    // The end second itself still belongs to robbing, which is why getChanges() names the second
    // after it as the next change.
    if (!m_isOpen || now < m_config->getApplyDeadline() || now > m_config->getEndTime()) return kPhaseClosed;
    if (now < m_config->getStartTime()) return kPhaseWaiting;
    return now < m_config->getRobStartTime() ? kPhaseBoss : kPhaseRob;
}

bool GuildBossModel::isOfThisPhase(const AnswerTime& answer) const {
    // Finds the latest change that has passed. With a deadline at 12:00 and a start at 20:00, at
    // 20:05 the phase began at 20:00, so an answer of 19:59 is stale. It stays 0 while the contest
    // is closed or before the day's first change.
    uint32_t began = 0;
    for (uint32_t change : m_config->getChanges())
        if (m_isOpen && change <= serverTime()) began = std::max(began, change);
    return answer.isSince(began);
}

uint32_t GuildBossModel::getCountingDownOfBoss() const {
    return secondsUntil(m_config->getRobStartTime());
}

uint32_t GuildBossModel::getCountingDownOfRob() const {
    return secondsUntil(m_config->getEndTime());
}

/// 0 from today's start up to that second.
uint32_t GuildBossModel::secondsToStart(uint32_t lastSecond) const {
    const uint32_t now = serverTime(), start = m_config->getStartTime();
    // With a start at 20:00 and a last second of 21:00, 19:00 gives 3600 and 21:00:01 aims at
    // 20:00 tomorrow. The test against the start keeps today's start as the aim even if lastSecond
    // lies before it.
    return secondsUntil(now >= start && now > lastSecond ? start + TimeUtil::kDay : start);
}

uint32_t GuildBossModel::getCountingDownOfLivingPoint() const {
    return secondsToStart(m_config->getEndTime());
}

int GuildBossModel::getCountindDownOfDeadLine() const {
    const uint32_t seconds = secondsToStart(m_config->getCloseTime());
    // Turns the 0 of a contest under way into -1.
    return seconds ? int(seconds) : -1;
}

uint32_t GuildBossModel::getIndexOfLivingPoint() const {
    // Step 1 gives 0 and step 0, the last day, gives 6. Adding 6 instead of subtracting 1 keeps
    // the unsigned number from wrapping at step 0.
    return (m_boss->getStep() + GuildBoss::kCycleDays - 1) % GuildBoss::kCycleDays;
}

bool GuildBossModel::isShowingLastWeek() const {
    return getIndexOfLivingPoint() == 0 && serverTime() < m_config->getApplyDeadline();
}

bool GuildBossModel::checkCanDeclare() const {
    return m_config->getApplyStartTime() <= serverTime() && serverTime() < m_config->getApplyDeadline();
}

bool GuildBossModel::checkDeclared() {
    // Once the deadline has passed, the guild counts as declared even if it has chosen nobody.
    m_boss->setIsDeclaredToday(m_boss->getDeclareTime() >= todayAt(0) ||
                               serverTime() > m_config->getApplyDeadline());
    return m_boss->getIsDeclaredToday();
}

bool GuildBossModel::canShowRank() const {
    // Both bounds belong to the time of counting, so the ranks are still hidden at the very second
    // of m_rankEnd.
    return serverTime() < m_config->getRankStart() || serverTime() > m_config->getRankEnd();
}

void GuildBossModel::resetStageData() {
    m_robResult->setRobDamage(GuildBossRobResult::kNoRob);
    outdate();
    // Hits that no page has shown yet still count, so they are added before the new phase starts.
    addRemainingDamage();
    m_notices->clear();
    m_rescueNotices->clear();

    const Phase phase = getStateOfLivingPoint();
    // Outside the two fighting phases the player keeps these zeros, so no attempts are left over
    // from the phase before.
    m_self->setAttempts(0, 0);
    if (phase == kPhaseBoss) m_self->setAttempts(m_config->getBossFreeTimes(), m_config->getBossPayedTimes());
    if (phase == kPhaseRob) m_self->setAttempts(m_config->getRobFreeTimes(), m_config->getRobPayedTimes());
    eng::log("resetStageData");
}

// --- timers ---

void GuildBossModel::resetGuildBoss(float) {
    isSynced = false;
    m_targetsTime.forget();
}

void GuildBossModel::newDaySchedule() {
    // The timer is set for the next of these changes; onChange and newDayCalculate call this again
    // to wait for the one that follows.
    m_dayTimer.atNext(m_config->getChanges(), {this, &GuildBossModel::onChange});
}

void GuildBossModel::onChange(float) {
    // At midnight newDayCalculate takes over entirely: it loads the new day's times and sets the
    // timer itself.
    if (!secondsUntil(m_config->getNextDay())) return newDayCalculate();
    // Comes before the test for an open contest, so that the timer runs on to midnight, when the
    // contest may open.
    newDaySchedule();
    if (!m_isOpen) return;
    // From the first phase on, the lot has chosen for whoever has not.
    m_boss->setIsDeclaredToday(true);
    resetStageData();
    postNotification("guildboss_phase");
}

void GuildBossModel::newDayCalculate() {
    m_boss->nextStep();
    m_joined = false;
    // Has to precede the steps below, because the declaration, the timer and the phase are all
    // judged by the loaded times, and those still describe yesterday.
    loadConfig();
    // A contest that opens at 15:00 is not opened here on that day but at the following midnight,
    // unless the server's answer has set the flag before.
    if (m_openTs <= todayAt(0)) m_isOpen = true;
    checkDeclared();
    newDaySchedule();
    resetStageData();
    m_isNewJoin = false;
    postNotification("guildboss_refresh");
}

// --- the own guild and the player ---

void GuildBossModel::syncSelfInfo() {
    const Phase phase = getStateOfLivingPoint();
    const Round round = phase == kPhaseBoss ? kRoundBoss : phase == kPhaseRob ? kRoundRob : kRoundNone;
    // The time of the answer is not enough: the player's record must also be of the round that
    // fits the phase. Waiting and closed both ask for kRoundNone.
    if (isOfThisPhase(m_loaded.self) && m_self->getRound() == round)
        return postNotification("guildboss_refresh");
    m_loaded.self.forget();
    gameServer()->guildBossGet();
}

void GuildBossModel::parseInformation(JsonView data) {
    parseOpenTs(data);
    m_boss->parse(data["guildBossDetail"]);
    m_self->parse(data["guildBossUserDetail"]);
    m_loaded.self.note();
    isSynced = m_joined = true;
    // Has to follow the parse of the guild, whose declaration time it reads; that parse sets the
    // flag without regard to the deadline.
    checkDeclared();
    postNotification("guildboss_refresh");
}

void GuildBossModel::parseDeclaredTarget(JsonView request) {
    const uint32_t id = request["guildId"];
    m_boss->declareOn(id);
    if (auto* target = m_targets->find<GuildBossBasic>([&](auto* it) { return it->getGuildID() == id; }))
        m_boss->setTargetName(target->getGuildName());
    // The next syncHatred() then asks the server anew instead of reusing the list from before the
    // declaration.
    m_loaded.hatred.forget();
    postNotification("guildboss_refresh");
}

void GuildBossModel::errorNoGuild() {
    postNotification("guildboss_error_no_guild");
}

void GuildBossModel::forgetGuild() {
    m_boss = eng::create<GuildBoss>();
    m_self = eng::create<GuildBossUser>();
    m_robResult = eng::create<GuildBossRobResult>();
    m_allResult = eng::create<GuildBossAllResult>();
    // The new record needs the full lives again, as in init().
    m_allResult->setYesterdayBlood(m_config->getRobBloodMax());
    m_robTarget = nullptr;
    // Null, not an empty list, says that the ranking has not come yet; getGuildJoinBossState()
    // depends on the difference.
    m_memberRank = nullptr;
    for (eng::Array* list : {m_rescueRank.get(), m_targets.get(), m_guildRank.get(), m_hatredGuilds.get(),
                             m_woundedUsers.get(), m_attackTargets.get(), m_declaredUsers.get()})
        list->clear();
    // Runs after the records are replaced, so that the attempts of the present phase go to the new
    // player record.
    resetStageData();
    resetGuildBoss();
    setDragonShowing(false);
    m_joined = m_declaredShown = m_isNewJoin = false;
}

void GuildBossModel::syncSettle() {
    if (isSettleLoaded()) return postNotification("guildboss_all_settle");
    gameServer()->guildBossDailySettle();
}

void GuildBossModel::parseAllResult(JsonView data) {
    m_allResult->parse(data);
    m_loaded.settlement.note();
    // The two marks exclude each other: a settlement that has come disproves an earlier answer
    // that there is none.
    m_loaded.noSettlement.forget();
    postNotification("guildboss_all_settle");
}

void GuildBossModel::setHasSettleData(bool hasData) {
    // True only lifts the mark that there is none; the settlement counts as loaded once
    // parseAllResult() has noted it.
    hasData ? m_loaded.noSettlement.forget() : m_loaded.noSettlement.note();
}
