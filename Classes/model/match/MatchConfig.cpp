/*
 * Turns the hours of the cup's table into times of today, and the present time into the code of a
 * round. Both loaders must have run first, since `qualifierRounds` decides where the qualifiers
 * end and the knock-out rounds begin. Codes halve from round to round, so a smaller code is a
 * later round.
 */
#include "model/match/MatchConfig.h"

#include "core/Format.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "utils/TimeUtil.h"

namespace match {

namespace {

/// The last qualifier has 16 players, each one before it twice as many.
uint32_t qualifierCode(int32_t roundsToLastEight) {
    // 8 shifted by 28 is 2 to the 31st, the last power of two that 32 bits hold.
    constexpr int32_t kMostThatFit = 28;
    return roundsToLastEight <= kMostThatFit ? uint32_t(kMatchLastEight) << roundsToLastEight
                                             : uint32_t(kMatchNotStarted);
}

}  // namespace

uint32_t liveTime() {
    return configUnsigned("MATCH_LIVE_TIME");
}

void MatchTime::load(const TableRow& row) {
    round = row[0];
    hour = row[1];
    minute = row[2];
}

void MatchConfig::load(const TableRow& row) {
    betCost8 = row[1];
    betCost4 = row[2];
    betCost2 = row[3];
    refreshHour = row[4];
    hour8 = row[5];
    hour4 = row[6];
    hour2 = row[7];
    signUpHour = row[8];
    drawHour8 = row[9];
}

void MatchConfig::parseMatchTime(const std::vector<TableRow>& rows) {
    matchTimes.clear();
    for (auto& row : rows) matchTimes.set(row[0].key(), createRecord<MatchTime>(row));
    // Look-ups count from 1 up to this number, so the table's rounds must be numbered without
    // gaps.
    qualifierRounds = int32_t(rows.size());
}

uint32_t MatchConfig::getStartTimeOfMatch(uint8_t roundNumber) const {
    if (roundNumber <= qualifierRounds) {
        auto* time = matchTimes.get<MatchTime>(int32_t(roundNumber));
        // The largest time keeps a lacking round from counting as begun.
        return time ? todayAt(time->hour, time->minute) : UINT32_MAX;
    }
    // With 3 qualifiers, round 4 is the last eight, 5 the semi-finals and 6 the final; beyond that
    // comes tomorrow.
    switch (roundNumber - qualifierRounds) {
        case 1:
            return todayAt(hour8);
        case 2:
            return todayAt(hour4);
        case 3:
            return todayAt(hour2);
        default:
            return TimeUtil::getStartTimeOfTomorrow(serverTime());
    }
}

uint32_t MatchConfig::getEndTimeOfMatch(uint8_t roundNumber) const {
    // A qualifier lasts until the next one starts. The last one has no such neighbour and ends
    // with its live time, as the knock-out rounds do.
    if (roundNumber < qualifierRounds) return getStartTimeOfMatch(roundNumber + 1);
    return getStartTimeOfMatch(roundNumber) + liveTime();
}

uint32_t MatchConfig::getMatching(bool finished) const {
    const uint32_t now = serverTime(), live = finished ? liveTime() : 0;
    // The latest mark is tested first, because the earlier ones have passed as well by then.
    // `live` is 0 without `finished`, so one line serves both questions.
    if (now >= todayAt(hour2) + live) return kMatchOver;
    if (now >= todayAt(hour4) + live) return kMatchFinal;
    if (now >= todayAt(hour8) + live) return kMatchLastFour;
    // The last eight are in force from their draw, but count as `finished` only from their fights
    // on.
    if (now >= todayAt(finished ? hour8 : drawHour8)) return kMatchLastEight;
    // With 3 qualifiers, round 3 is shifted by 1 and gives 16, round 1 is shifted by 3 and gives
    // 64.
    for (int32_t round = qualifierRounds; round >= 1; --round)
        if (now >= (finished ? getEndTimeOfMatch(uint8_t(round)) : getStartTimeOfMatch(uint8_t(round))))
            return qualifierCode(qualifierRounds + 1 - round);
    return kMatchNotStarted;
}

uint8_t MatchConfig::getBetCost(uint32_t finalNum) const {
    switch (finalNum) {
        case kMatchLastEight:
            return betCost8;
        case kMatchLastFour:
            return betCost4;
        case kMatchFinal:
            return betCost2;
        default:
            return 0;
    }
}

std::string MatchConfig::getMatchEndTime(uint32_t finalNum) const {
    auto onTheHour = [](int hour) { return eng::format("%02d:00", hour); };
    switch (finalNum) {
        case kMatchLastEight:
            return onTheHour(hour8);
        case kMatchLastFour:
            return onTheHour(hour4);
        case kMatchFinal:
            return onTheHour(hour2);
        default:
            return {};
    }
}

}  // namespace match
