#pragma once

#include "model/match/VSInfo.h"

namespace match {

/// When a qualifier round starts.
class MatchTime : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t round = 0;
    int32_t hour = 0, minute = 0;
};

/// The day of the cup of one server, and what its bets cost.
///
/// Round numbers, unlike round codes, count from 1: the qualifiers, the last eight, the semi-finals, the
/// final.
class MatchConfig : public ValueObjcet {
public:
    void load(const TableRow& row);
    void parseMatchTime(const std::vector<TableRow>& rows);

    /// The largest time for a qualifier that the table lacks.
    uint32_t getStartTimeOfMatch(uint8_t roundNumber) const;
    uint32_t getEndTimeOfMatch(uint8_t roundNumber) const;
    /// The code of the round in force. With `finished` the code changes only when the fights have been shown
    /// live.
    uint32_t getMatching(bool finished) const;
    /// 0 for a qualifier.
    uint8_t getBetCost(uint32_t finalNum) const;
    /// The hour at which the round is fought, as "20:00"; empty for a qualifier.
    std::string getMatchEndTime(uint32_t finalNum) const;

    uint8_t betCost8 = 0, betCost4 = 0, betCost2 = 0;
    /// The first hour of a day at which the cup's data goes stale.
    uint8_t refreshHour = 0;
    /// When the knock-out rounds are fought.
    uint8_t hour8 = 0, hour4 = 0, hour2 = 0;
    uint8_t signUpHour = 0;
    /// From when the pairings of the last eight are known.
    uint8_t drawHour8 = 0;
    /// MatchTime by round number.
    eng::Dictionary matchTimes;
    int32_t qualifierRounds = 0;
};

/// For how many seconds the fights of a round are live.
uint32_t liveTime();

}  // namespace match
