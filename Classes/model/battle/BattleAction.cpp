/*
 * Creates results and actions in the class that fits their type number, and links results to their
 * action. `ofType` picks the class through a switch, and `typed` finishes the new object before it
 * is handed out. A number without a case gets the plain base class, so a caller has an object to
 * fill either way.
 */
#include "model/battle/BattleAction.h"

namespace battle {

namespace {

Result* newResult(uint32_t type) {
    switch (type) {
        case kResultDamage:
            return new ResultDamage;
        case kResultAddBuff:
            return new ResultAddBuff;
        case kResultRemoveBuff:
            return new ResultRemoveBuff;
        case kResultHeal:
            return new ResultHeal;
        case kResultShow:
            return new ResultShow;
        case kResultHide:
            return new ResultHide;
        case kResultDialog:
            return new ResultDialog;
        case kResultMortalBlowNoEffect:
            return new ResultMortalBlowNoEffect;
        case kResultRevive:
            return new ResultRevive;
        default:
            return new Result;
    }
}

Action* newAction(uint32_t type) {
    switch (type) {
        case kActionAttack:
            return new ActionAttack;
        case kActionSkill:
            return new ActionSkill;
        case kActionBuff:
            return new ActionBuff;
        default:
            return new Action;
    }
}

template <class Record>
eng::Ref<Record> typed(Record* record, uint32_t type) {
    // Kept for unknown types too: `BinaryReader` tests this number to know whether an actor byte
    // follows.
    record->type = type;
    record->init();
    return eng::Ref<Record>::adopt(record);
}

}  // namespace

eng::Ref<Result> Result::ofType(uint32_t type) {
    return typed(newResult(type), type);
}

eng::Ref<Action> Action::ofType(uint32_t type) {
    return typed(newAction(type), type);
}

void Action::addResult(Result* result) {
    // A weak link, since the action holds its results and a strong one would close a cycle.
    result->action = this;
    results->add(result);
}

}  // namespace battle
