#pragma once

#include "model/ValueObjcet.h"
#include "model/drop/ExchangeOffer.h"
#include "model/item/ItemInfo.h"
#include "utils/Json.h"

namespace tower {

/// The tower's pages and popups.
enum NavigationType : int32_t {
    kNavNone = -1,
    kNavHome,
    kNavDifficulty,
    kNavBuff,
    kNavRevive,
    kNavRank,
    kNavFloorReward,
    kNavFailure,
    kNavShop = 8,
};

enum class RunStatus : uint16_t { None = 0, Climbing = 1, Fallen = 3 };
enum class BuffKind : uint16_t { None, Attack, Defence, Life, Speed, Crit, Block, Dodge };

/// A bonus that is offered for scores of the run.
class TowerBuff : public ValueObjcet {
public:
    void parse(JsonView offer);

    uint16_t id = 0;
    BuffKind kind = BuffKind::None;
    uint16_t percent = 0, cost = 0;
};

/// The player's day in the tower, and the run that is under way.
class TowerInfo : public ValueObjcet {
public:
    /// What the server does not name stays.
    void load(JsonView tower);
    /// The runs that are left today.
    uint32_t todayRound() const;
    bool hasRound() const { return todayRound() != 0; }
    /// One is under way, if only for a revive.
    bool hasRun() const { return status == RunStatus::Climbing || status == RunStatus::Fallen; }

    RunStatus status = RunStatus::None;
    uint16_t floor = 0, floorsToday = 0, floorsYesterday = 0;
    /// What can still be spent on buffs, and what the run has earned in all.
    uint16_t scores = 0, allScores = 0;
    uint16_t pendingChoices = 0, runsToday = 0, revives = 0;
    /// Fights up to this floor are settled without playing the battle.
    uint16_t lastHard = 0;
    /// The highest floor that a sweep reaches; 0 allows none.
    uint16_t sweepLimit = 0;
    /// The currency of the tower's shop.
    uint32_t points = 0;
    uint32_t lid = 0;
    /// The floor's bonus item, without base until the server names one, and the difficulty (1 to 3) that has
    /// it.
    eng::Ref<item::ItemInfo> item = item::ItemInfo::create();
    uint16_t itemDifficulty = 0;
    /// The TowerBuff on offer.
    eng::Ref<eng::Array> buffs = eng::Array::create();
    bool needChooseBuf = false;
};

/// The bonuses that the run has gathered, as fractions.
class TowerAdd : public ValueObjcet {
public:
    void load(JsonView bonuses);

    double hp = 0, att = 0, def = 0, speed = 0, dodge = 0, crit = 0, block = 0;
};

class TowerFightResult : public ValueObjcet {
public:
    void load(JsonView fight);

    bool win = false;
    /// The TowerBuff that came with the fight.
    eng::Ref<eng::Array> buffs = eng::Array::create();
};

/// What only the client knows of the run.
class TowerStatus : public ValueObjcet {
public:
    NavigationType page = kNavNone;
    bool inBattle = false;
    eng::Ref<TowerFightResult> fightResult = eng::create<TowerFightResult>();
};

/// The price and the bonus of one revive of a run.
class TowerContinueData : public ValueObjcet {
public:
    void load(const TableRow& row);

    /// 1 is the first revive.
    uint16_t number = 0;
    uint16_t vipLevel = 0;
    /// Without a coin base the revive costs the player's points.
    uint16_t coinBase = 0, pointsPrice = 0;
    uint16_t bonusPercent = 0;
};

class TowerExchangeInfo : public drop::ExchangeOffer {};

class TowerRankInfo : public ValueObjcet {
public:
    void parse(JsonView row);

    std::string name;
    uint32_t uid = 0, leaderId = 0, leaderDressId = 0;
    uint16_t rank = 0, level = 0, floors = 0, inRank = 0;
};

/// A bonus in whole percent, cut off.
uint16_t percentOf(double fraction);

}  // namespace tower
