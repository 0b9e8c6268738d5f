#pragma once

#include <set>
#include <string>

#include "model/battle/BattleAction.h"

namespace battle {

enum ForceId : uint8_t { kForceLeft = 1, kForceRight = 2 };

/// One side of a battle. The player's is the left one.
class BattleForce : public ValueObjcet {
public:
    uint8_t id = 0;
    uint32_t speed = 0, user_id = 0;
    /// A team of monsters.
    bool is_mob = false;
    uint16_t level = 0;
    /// As somebody has typed it: neither a format nor markup.
    std::string name;
};

/// One fighter.
class BattleUnit : public ValueObjcet {
public:
    /// The number of its figure, dressed as it is; 0 for an unknown warrior.
    uint32_t getAvatarId() const;

    /// What actions and results call it.
    uint8_t id = 0;
    /// Its row in the table of warriors.
    uint32_t sid = 0;
    uint8_t position = 0, extra = 0;
    uint16_t level = 0;
    /// It starts dead when `hp` is 0.
    uint32_t maxHp = 0, hp = 0;
    /// Its weight in the bars of strength.
    float fight_factor = 0;
    uint32_t dress_id = 0;
    /// One that is not shown waits for a `ResultShow`; `is_life` gives it two halos.
    bool is_boss = false, is_show = true, is_life = false;
    eng::Ref<BattleForce> force;
};

/// A battle as the server has computed it.
class BattleInfo : public ValueObjcet {
public:
    bool isWon() const { return winner == kForceLeft; }
    /// Replaces the skills and buffs that the tables lack by 0, and collects what the battle needs loaded.
    void validBattleData();
    /// The first one of that id, or null.
    BattleUnit* findUnit(uint32_t unitId) const;
    bool isUnitInBattle(uint32_t avatarId) const { return unitIds.contains(avatarId); }

    /// `map` picks the opening dialog.
    uint32_t scene = 0, map = 0;
    uint8_t grade = 0;
    uint32_t winner = 0;
    /// `BattleForce`s, `Action`s and the `BattleUnit`s of all forces, in the order of the record.
    eng::Ref<eng::Array> forces = eng::Array::create(), actions = eng::Array::create(),
                         units = eng::Array::create();

    /// Some skill is joined by one, or by two, other units.
    bool hasTwoUnitCombo = false, hasThreeUnitCombo = false;
    /// The mirrored figures of units on the right, and the figures of all others.
    std::set<uint32_t> flippedUnitIds, unitIds;
    std::set<uint32_t> skillResourceIds, buffIds;

private:
    void checkUnit(const BattleUnit& unit);
    void checkSkill(ActionSkill& action);
    void checkBuff(uint32_t& buffId);
};

}  // namespace battle
