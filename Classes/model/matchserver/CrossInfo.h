// What the cross-server cup has beside its matches. `finalNum` and `mid` name a match in every record.
#pragma once

#include <array>

#include "model/AnswerTime.h"
#include "model/match/VSInfo.h"

namespace marchServer {

/// A round of the cup and the constants that belong to it.
struct Turn {
    uint32_t finalNum;
    /// From 1, for the round of 64.
    int number;
    /// The hour of its fights.
    const char* hourKey;
    /// The points that a bet costs; null for a round without bets.
    const char* betCostKey;
};
inline constexpr std::array<Turn, 6> kTurns{{
    {64, 1, "MATCH_TURN1_TIME", nullptr},
    {32, 2, "MATCH_TURN2_TIME", nullptr},
    {16, 3, "MATCH_TURN3_TIME", nullptr},
    {8, 4, "MATCH_TURN4_TIME", "MATCH_YUANBAO_LV3"},
    {4, 5, "MATCH_TURN5_TIME", "MATCH_YUANBAO_LV2"},
    {2, 6, "MATCH_TURN6_TIME", "MATCH_YUANBAO_LV1"},
}};
/// Null for a code that is no round of this cup.
const Turn* findTurn(uint32_t finalNum);

enum class TurnState { Undrawn = 0, Fighting = 1, Over = 2, Betting = 3 };

class Bet : public ValueObjcet {
public:
    void parse(JsonView bet);

    uint32_t finalNum = 0, mid = 0;
    /// The side bet on, see match::VS.
    uint32_t winner = 0;
    uint32_t amount = 0;
    /// The winnings have been claimed.
    bool rewarded = false;
};

/// A reward for a won match that has been claimed.
class MReward : public ValueObjcet {
public:
    void parse(JsonView reward);

    uint32_t finalNum = 0, mid = 0;
};

/// A reward for cheering that has been claimed.
class CReward : public ValueObjcet {
public:
    void parse(JsonView reward);

    uint32_t finalNum = 0, mid = 0, lv = 0;
};

/// The player's own state.
class CrossUser : public ValueObjcet {
public:
    void parse(JsonView user);
    /// Replaces the bets.
    void parseBets(JsonView list);

    uint32_t cheerNum = 0;
    /// When the player last worshipped the champion.
    uint32_t worshipTs = 0;
    /// As Bet.
    const eng::Ref<eng::Array> bets = eng::Array::create();
};

/// How often the sides of a match have been cheered, as last fetched.
class CheerInfo : public ValueObjcet {
public:
    uint32_t finalNum = 0, mid = 0;
    uint32_t cheerNum1 = 0, cheerNum2 = 0;
    AnswerTime updateTime;
};

class CrossChampion : public ValueObjcet {
public:
    void parse(JsonView champion);
    bool isKnown() const { return player->desp->lv != 0; }

    /// From the player's own server.
    bool same = false;
    std::string server;
    eng::Ref<match::VSPlayer> player = eng::create<match::VSPlayer>();
};

/// One piece of a round's rewards.
class MatchServerConfig : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t finalNum = 0;
    /// The most that cheers add in this round, as a fraction.
    float limit = 0;
    /// The level of cheering that earns it, or 0 when winning a match does.
    uint32_t lv = 0;
    /// The reward; see drop::DropType.
    uint32_t type = 0, id = 0, count = 0;
};

/// The hour of a round's fights.
class MatchServerTime : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t finalNum = 0, hour = 0, extra = 0;
};

/// A reward that the player can claim.
class RewardInfo : public ValueObjcet {
public:
    enum Type : uint32_t { kMatch = 0, kBet = 1, kCheer = 3 };

    uint32_t type = kMatch;
    /// Who won the match.
    std::string name;
    /// The level of a reward for cheering.
    uint32_t lv = 0;
    uint32_t finalNum = 0, mid = 0;
};

}  // namespace marchServer
