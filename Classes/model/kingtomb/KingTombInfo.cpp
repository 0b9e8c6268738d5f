/*
 * Turns the server's JSON on tombs, fighters, rewards, logs and rankings into records, and derives
 * output, state and prices from them by the server's clock. A tomb hands its end time to the
 * records of both occupants, which split their working time into a plain and a sped-up stretch;
 * coin and item output both rest on that split.
 */
#include "model/kingtomb/KingTombInfo.h"

#include <algorithm>
#include <cmath>

#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/ParsedRecords.h"
#include "model/drop/DropModel.h"
#include "model/kingtomb/KingTombModel.h"
#include "utils/Saturate.h"

namespace kingTomb {

namespace {

constexpr uint32_t kHour = 3600;

eng::Array* parseRewards(JsonView rewards) {
    auto* list = eng::Array::create();
    for (JsonView reward : rewards)
        if (auto* drop = models()->getDropModel()->parseDrop(reward)) list->add(drop);
    return list;
}

}  // namespace

void kingTombBaseInfo::parse(JsonView work) {
    work["treasureType"].to(m_type);
    work["coinOutput"].to(m_coinOutput);
    work["occupyTs"].to(m_occupyTs);
    work["extraOutputType"].to(m_extraOutputType);
    work["speedUpTs"].to(m_speedUpTs);
    // A start of the speed-up in the future is pulled back to the present; 0, meaning no speed-up,
    // stays 0.
    m_speedUpTs = std::min(m_speedUpTs, serverTime());
}

kingTombBaseInfo::Work kingTombBaseInfo::workSoFar() {
    uint32_t now = serverTime();
    // An unset end is stored as the present moment, so later calls measure up to that same moment.
    if (!m_endTs) m_endTs = now;
    uint32_t until = std::min(m_endTs, now);
    // Keeps the unsigned differences below from wrapping, and clamp from getting a lower bound
    // above its upper one.
    if (m_occupyTs > until) return {};
    uint32_t speedUp = m_speedUpTs ? std::clamp(m_speedUpTs, m_occupyTs, until) : until;
    // Occupied at 1000, sped up at 1600 and ended at 2000 gives 600 plain and 400 sped-up seconds.
    // Without a speed-up all of it is plain.
    return {speedUp - m_occupyTs, until - speedUp};
}

uint32_t kingTombBaseInfo::getOutputNum() {
    // Each stretch is rounded on its own, which can show in the last coin.
    const Work work = workSoFar();
    const double plain = work.plain * m_coinOutput, spedUp = 2 * m_coinOutput * work.spedUp;
    return saturate(plain + spedUp);
}

uint32_t kingTombBaseInfo::getOutputItemNum() {
    const Work work = workSoFar();
    // Only full hours count, but the stretches are joined first: 5400 plain and 1000 sped-up
    // seconds make 7400, so 2 hours, where separate rounding would give 1.
    uint64_t hours = (work.plain + 2 * uint64_t(work.spedUp)) / kHour;
    auto* output = tombs()->getTombItemInfo(m_extraOutputType);
    return output ? saturate(double(hours) * output->getItemNum(m_type)) : 0;
}

uint32_t kingTombBaseInfo::getSpeedNum() const {
    // The output is per second; this is the plain hourly rate, rounded up.
    return saturate(std::ceil(m_coinOutput * kHour));
}

void userData::parse(JsonView fighter) {
    fighter["name"].to(m_name);
    fighter["sid"].to(m_sid);
    fighter["lv"].to(m_level);
    fighter["die"].to(m_knockedOut);
    fighter["uid"].to(m_userId);
}

void kingTombInfo::parse(JsonView tomb) {
    tomb["treasureId"].to(m_place);
    tomb["searchTs"].to(m_searchTs);
    tomb["endTs"].to(m_endTs);
    tomb["isRob"].to(m_robbed);
    tomb["occupyId"].to(m_occupyId);
    m_myInfo->setEndTs(m_endTs);
    // The player's own work lies in the tomb's top-level fields, the other occupant's in a nested
    // object.
    m_myInfo->parse(tomb);
    m_otherInfo->setEndTs(m_endTs);
    m_otherInfo->parse(tomb["occupyInfo"]);
    m_bonus = parseRewards(tomb["bonus"]);
    parseRecords<userData>(tomb["defendUserData"], *m_defenders);
    parseRecords<userData>(tomb["attackUserData"], *m_attackers);
    // One knocked-out fighter on either side is enough, so both lists must be parsed first.
    m_isFight =
        m_defenders->find<userData>(&userData::getDie) || m_attackers->find<userData>(&userData::getDie);
}

TombState kingTombInfo::getState() const {
    // Being robbed outranks having ended. An end time of 0 means that none is set.
    if (m_robbed) return kTombRobbed;
    if (m_endTs && serverTime() >= m_endTs) return kTombEnded;
    return theKingTombIsWork() ? kTombWorking : kTombFound;
}

bool kingTombInfo::isTimeLimit() const {
    uint32_t now = serverTime();
    // The middle comparison keeps the unsigned subtraction from wrapping if the search lies ahead
    // of the clock.
    return !theKingTombIsWork() && now >= m_searchTs && now - m_searchTs > configUnsigned("TOMBS_TIMELIMIT");
}

uint32_t kingTombInfo::getSpeedUpYuan() const {
    // Each hour begun is charged in full: 3601 seconds left cost twice the hourly price.
    return saturate(std::ceil(double(secondsUntil(m_endTs)) / kHour) * configUnsigned("TOMBS_SPEED_YUAN"));
}

void AssistBonusInfo::parse(JsonView bonus) {
    bonus["assistLv"].to(m_assistLv);
    bonus["assistName"].to(m_assistName);
    bonus["treasureType"].to(m_treasureType);
    bonus["addTs"].to(m_addTs);
    bonus["id"].to(m_id);
    // An answer without this member leaves the earlier rewards in place.
    if (bonus.has("bonusData")) m_bonusData = parseRewards(bonus["bonusData"]);
}

void LogInfo::parse(JsonView entry) {
    entry["treasureType"].to(m_treasureType);
    entry["name"].to(m_name);
    entry["lv"].to(m_level);
    entry["addTs"].to(m_addTs);
    // Parsing again replaces both lists with new ones and does not append to them.
    m_bonus = parseRewards(entry["bonus"]);
    m_lose = parseRewards(entry["lose"]);
}

void kingTombRankInfo::parse(JsonView row) {
    row["name"].to(m_name);
    row["lv"].to(m_level);
    row["fight"].to(m_fight);
    row["occupyNum"].to(m_count);
}

}  // namespace kingTomb
