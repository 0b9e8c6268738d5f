#pragma once

#include <string>

#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace settlement {

enum SettlementType : uint32_t { kSettlementPve = 1, kSettlementMatch, kSettlementPvp };

/// What a battle has brought. Its type tells its class.
class SettlementInfo : public ValueObjcet {
public:
    const SettlementType type;

protected:
    explicit SettlementInfo(SettlementType kind) : type(kind) {}
};

enum WonderType : int32_t {
    kWonderSuperior = 1,
    kWonderTreasure,
    kWonderWarrior,
    kWonderTrader,
    kWonderFight,
    kWonderBoss,
    kWonderBox,
};

/// An encounter on a map of the campaign. What its kind does not have is 0.
class WonderInfo : public ValueObjcet {
public:
    void load(JsonView wonder);

    /// A WonderType.
    int32_t type = 0;
    /// `start` and `end` are times of the server's clock.
    uint32_t id = 0, start = 0, end = 0;
    int32_t productId = 0, unit_price = 0;
    uint32_t itemId = 0, num = 0, exp = 0;
    int32_t bossWarriorId = 0, bossLevel = 0;
};

/// What a sweep has gone over; the record's `sweepType`.
enum RushType : uint32_t { kRushNormal, kRushElite };

/// An exploration or a sweep in the campaign.
class SettlementInfoPve : public SettlementInfo {
public:
    SettlementInfoPve() : SettlementInfo(kSettlementPve) {}
    void load(JsonView result);

    /// Makes this the sum of a series, which has the grade and the reward key of its latest result.
    void add(const SettlementInfoPve& later);

    /// The map had been won before.
    bool getCanSkipBattle() const { return m_canSkipBattle; }
    void setCanSkipBattle(bool can) { m_canSkipBattle = can; }

    /// There was a fight, and it brought stars.
    bool battle = false, won = false;
    uint8_t grade = 0;
    /// `wExp` goes to each warrior of the line-up.
    int32_t exp = 0, wExp = 0, coin = 0;
    uint32_t sweepType = 0;
    /// The key of its rewards in the DropModel.
    int32_t uuid = -1;
    uint32_t mid = 0;
    /// Its `WonderInfo`s.
    eng::Ref<eng::Array> wonders = eng::Array::create();
    /// By warrior id, an eng::Bool: whether the warrior has risen a level.
    eng::Ref<eng::Dictionary> levelUps = eng::Dictionary::create();

private:
    bool m_canSkipBattle = false;
};

/// A fight in the arena.
class SettlementInfoPvp : public SettlementInfo {
public:
    SettlementInfoPvp() : SettlementInfo(kSettlementPvp) {}
    void load(JsonView result);

    std::string selfName, targetName;
    uint32_t selfFight = 0, targetFight = 0;
    /// The change of the player's endurance.
    int32_t endurance = 0;
    /// The arena's points, and the player's points for a new best rank.
    uint32_t point = 0, rewardyb = 0;
    bool win = true;
    /// The target, 0 when the request named none.
    uint32_t tid = 0;
};

/// The winner of a match in a cup.
class SettlementInfoMatch : public SettlementInfo {
public:
    SettlementInfoMatch() : SettlementInfo(kSettlementMatch) {}

    const std::string& getUserName() const { return m_userName; }
    void setUserName(std::string name) { m_userName = std::move(name); }
    uint32_t getUserLevel() const { return m_userLevel; }
    void setUserLevel(uint32_t level) { m_userLevel = level; }
    /// The winner is among that many.
    uint32_t getRank() const { return m_rank; }
    void setRank(uint32_t rank) { m_rank = rank; }
    uint32_t getWarriorID() const { return m_warriorId; }
    void setWarriorID(uint32_t id) { m_warriorId = id; }
    uint32_t getAvatarID() const { return m_avatarId; }
    void setAvatarID(uint32_t id) { m_avatarId = id; }

private:
    std::string m_userName;
    uint32_t m_userLevel = 0, m_rank = 0, m_warriorId = 0, m_avatarId = 0;
};

}  // namespace settlement
