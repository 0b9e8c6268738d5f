// The player's part in the cup of one server.
#pragma once

#include "model/match/VSInfo.h"

namespace match {

/// One of the player's own matches. Posts "update match award status".
class MatchInfo : public ValueObjcet {
public:
    void load(JsonView info);
    /// Shows the result once a later round is in force.
    void refreshWithFinalCat(uint32_t round);

    uint32_t finalNum = 0, mid = 1;
    const eng::Ref<OppDesp> oppDesp = eng::create<OppDesp>();
    /// The prize has been claimed.
    bool status = false;
    bool win = false;
    /// The result may be shown.
    bool isWatched = true;
};

/// The player's bet on a match of the bracket. Posts "update betInfo".
class BetInfo : public ValueObjcet {
public:
    enum Result : uint8_t { kOpen = 0, kWon = 1, kLost = 2 };

    void load(JsonView bet);

    uint32_t id = 0, finalNum = 0, mid = 1;
    /// The side, see VS.
    uint8_t betUser = kVSFirst;
    uint8_t result = kWon;
    /// The winnings have been taken.
    bool status = false;
};

/// One row of the cup's ranking.
class MatchRankInfo : public ValueObjcet {
public:
    void parse(JsonView row);

    uint32_t uid = 0, lv = 0, lid = 0, ldid = 0, score = 0;
    std::string name;
};

}  // namespace match
