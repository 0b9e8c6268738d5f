/*
 * Prepares a freshly read battle for its replay. `validBattleData` walks the units, actions and
 * results, resets ids that the tables lack, and gathers figures, skill resources and buffs in
 * sets, which drop duplicates. The tables behind `warriors()` and `models()` must be loaded before
 * it runs.
 */
#include "model/battle/BattleInfo.h"

#include <algorithm>

#include "core/Log.h"
#include "managers/DataManager.h"
#include "model/buff/BuffModel.h"
#include "model/skill/SkillModel.h"
#include "model/warrior/WarriorModel.h"

namespace battle {

uint32_t BattleUnit::getAvatarId() const {
    return warrior::avatarIdOf(warriors()->getWarriorBaseByWID(sid), dress_id);
}

BattleUnit* BattleInfo::findUnit(uint32_t unitId) const {
    for (BattleUnit* unit : units->each<BattleUnit>())
        if (unit->id == unitId) return unit;
    return nullptr;
}

void BattleInfo::validBattleData() {
    if (scene == 0) scene = 1;
    for (BattleUnit* unit : units->each<BattleUnit>())
        if (unit->position != 0 || unit->is_show) checkUnit(*unit);
    for (Action* action : actions->each<Action>()) {
        if (auto* skill = eng::as<ActionSkill>(action)) checkSkill(*skill);
        if (auto* tick = eng::as<ActionBuff>(action)) checkBuff(tick->buff_id);
        for (ResultBuff* result : action->results->each<ResultBuff>())
            if (result) checkBuff(result->buff_id);
    }
}

void BattleInfo::checkUnit(const BattleUnit& unit) {
    uint32_t avatarId = unit.getAvatarId();
    auto* figure = warriors()->getWarriorBaseByWID(avatarId);
    // A unit on the right with a mirrored figure goes into `flippedUnitIds` alone and adds nothing
    // to `unitIds`. The force must be set by now.
    if (figure && unit.force->id == kForceRight && figure->getFlipRes()) {
        eng::log("flip battle unit:%d", figure->getFlipRes());
        flippedUnitIds.insert(figure->getFlipRes());
        return;
    }
    eng::log("battle unit:id %d, sid %d, dressid %d, avatarId %d", unit.id, unit.sid, unit.dress_id,
             avatarId);
    unitIds.insert(avatarId);
}

void BattleInfo::checkSkill(ActionSkill& action) {
    auto& coactors = action.coactors;
    // The actor has to go before the counting: actor 3 with coactors 3 and 5 leaves one other
    // unit, a combo of two.
    if (auto self = std::ranges::find(coactors, uint32_t(action.actor)); self != coactors.end())
        coactors.erase(self);
    hasTwoUnitCombo |= coactors.size() == 1;
    hasThreeUnitCombo |= coactors.size() == 2;

    auto* skill = models()->getSkillModel()->getSkill(action.skill_id);
    if (!skill || !skill->have_resource) {
        eng::log("找不到技能%d的配置信息", action.skill_id);
        action.skill_id = 0;
    }
    // An unknown skill adds resource 0, the one that `BattleModel::getSkill` looks up for skill 0.
    skillResourceIds.insert(skill ? skill->getResId() : 0);
}

// Takes a reference so that the 0 is written into the action or result itself.
void BattleInfo::checkBuff(uint32_t& buffId) {
    if (!models()->getBuffModel()->getBuff(buffId)) {
        eng::log("找不到Buff%d的配置信息", buffId);
        buffId = 0;
    }
    buffIds.insert(buffId);
}

}  // namespace battle
