#pragma once

#include <vector>

#include "model/ValueObjcet.h"

namespace battle {

class Action;

enum ResultType : uint32_t {
    kResultDamage = 1,
    kResultAddBuff,
    kResultRemoveBuff,
    kResultHeal,
    kResultShow,
    kResultHide,
    kResultDialog,
    kResultMortalBlowNoEffect,
    kResultRevive,
};

/// What an action does to one unit. Its type tells its class; one of an unknown type plays nothing.
class Result : public ValueObjcet {
public:
    static eng::Ref<Result> ofType(uint32_t type);

    uint32_t type = 0;
    /// The unit that it happens to.
    uint8_t actor = 0;
    eng::WeakRef<Action> action;
};

class ResultDamage : public Result {
public:
    uint32_t damage = 0;
    bool is_critical = false, is_dodge = false, is_block = false;
};

class ResultBuff : public Result {
public:
    uint32_t buff_id = 0;
};
class ResultAddBuff : public ResultBuff {};
class ResultRemoveBuff : public ResultBuff {};

class ResultHeal : public Result {
public:
    uint32_t heal = 0;
    bool is_critical = false;
};

class ResultShow : public Result {};
class ResultHide : public Result {};

class ResultDialog : public Result {
public:
    uint32_t dialog_id = 0;
};

/// A killing blow that its target shrugs off.
class ResultMortalBlowNoEffect : public Result {};

class ResultRevive : public Result {
public:
    uint32_t reviveHp = 0;
};

enum ActionType : uint32_t { kActionAttack = 1, kActionSkill, kActionBuff };

/// One move of a battle. Its type tells its class; one of an unknown type is skipped.
class Action : public ValueObjcet {
public:
    static eng::Ref<Action> ofType(uint32_t type);
    void addResult(Result* result);

    uint32_t type = 0;
    uint8_t actor = 0;
    /// Its `Result`s in the order in which they play.
    eng::Ref<eng::Array> results = eng::Array::create();
};

class ActionAttack : public Action {};

class ActionSkill : public Action {
public:
    /// The other units that join in.
    std::vector<uint32_t> coactors;
    /// 0 for a skill that has no presentation of its own.
    uint32_t skill_id = 0;
    /// Where its effect is aimed, and how.
    uint8_t position = 0;
    uint32_t positionMode = 0;
};

/// A buff takes effect on the actor.
class ActionBuff : public Action {
public:
    uint32_t buff_id = 0;
};

}  // namespace battle
