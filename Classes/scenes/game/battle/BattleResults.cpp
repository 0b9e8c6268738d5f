// What an action does to each unit.
#include <algorithm>

#include "core/Log.h"
#include "model/SoundModel.h"
#include "model/battle/BattleModel.h"
#include "model/buff/Buff.h"
#include "scenes/game/battle/Battle.h"
#include "scenes/game/battle/BattleView.h"
#include "scenes/game/battle/Stagecraft.h"

using namespace battle;

namespace {

/// From the start of a revival until its light, and until the unit is up again.
constexpr float kReviveEffectDelay = 1, kReviveDelay = 1.5f;

// A block is tested before a dodge, so a hit with both flags is shown as a parry.
const char* reactionTo(const ResultDamage& hit) {
    return hit.is_block ? UnitView::PARRY : hit.is_dodge ? UnitView::DODGE : UnitView::HARD_STRAIGHT;
}

float playDamage(UnitView& unit, ResultDamage& hit, float start) {
    unit.setHp(unit.getHp() - hit.damage, start);
    // Read after the loss has been taken off, so this blow itself decides between the death action
    // and a mere reaction. A unit left with exactly 0 dies.
    const bool kills = unit.getHp() <= 0;
    unit.playNum(&hit, start);
    const float end = unit.playAction(kills ? UnitView::DEATH : reactionTo(hit), start, true);
    if (kills) unit.setDead(true);
    return end;
}

/// In as many blows as the skill has; the last one deals what is left.
float playSkillDamage(UnitView& unit, ResultDamage& hit, const Skill& skill, float time) {
    size_t blowsLeft = skill.dmg_delay->count();
    // A skill without blows deals its damage in one piece at `time`. When there is no damage
    // either, nothing is played and 0 comes back.
    if (blowsLeft == 0) return hit.damage > 0 ? playDamage(unit, hit, time) : 0;
    uint32_t left = hit.damage;
    float end = 0;
    for (const DmgDelay* blow : skill.dmg_delay->each<DmgDelay>()) {
        // Each share is a part of the whole damage, not of what is left, and is cut to a whole
        // number. With 101 damage and parts of 0.5, 0.25 and 0.25 the blows deal 50, 25 and 26.
        // The limits at 0 and at `left` keep the unsigned remainder from wrapping round.
        const double share = std::max(0.f, float(hit.damage) * blow->percent);
        // A copy carries the flags of the hit, while the original keeps the full damage for the
        // next share.
        auto part = eng::make<ResultDamage>(hit);
        part->damage = --blowsLeft == 0 ? left : uint32_t(std::min<double>(share, left));
        left -= part->damage;
        // Delays add up: from 1.0, delays of 0.2 and 0.3 strike at 1.2 and 1.5. The latest end is
        // kept, because the reaction to an early blow may outlast a later one.
        end = std::max(end, playDamage(unit, *part, time += blow->delay));
    }
    return end;
}

float playAddBuff(UnitView& unit, const ResultBuff& result, float start) {
    // Vertigo is shown as an action of the unit instead of a buff animation, and its length is not
    // reported: the given start comes back.
    if (result.buff_id != buff::KBuffTypeVertigo) return unit.playAddBuff(result.buff_id, start);
    unit.playAction(UnitView::VERTIGO, start);
    return start;
}

float playMortalBlowNoEffect(UnitView& unit, Result& result, float start) {
    eng::log("%d MortalBlowNoEffect: hp, %d, delay, %d", result.actor, int(unit.getHp()), int(start));
    unit.playNum(&result, start);
    return unit.playMortalBlowNoEffect(start);
}

float playRevive(UnitView& unit, ResultRevive& result, float start) {
    // Zero hit points stand for a revival that fails. The unit then plays its death action where
    // it would have stood up.
    const bool succeeds = result.reviveHp != 0;
    unit.setReviveFlag(succeeds);
    // Hit points, number and action share one moment, half a second after the light. With a start
    // of 2 the light comes at 3 and the unit rises at 3.5.
    unit.setDelayHp(unit.getHp() + result.reviveHp, start + kReviveDelay);
    unit.playNum(&result, start + kReviveDelay, true);
    unit.playAction(succeeds ? UnitView::STAND : UnitView::DEATH, start + kReviveDelay, true, 1, true);
    return unit.playRevive(start + kReviveEffectDelay);
}

float untilFirstBlow(const Skill& skill) {
    return skill.dmg_delay->count() ? static_cast<DmgDelay*>(skill.dmg_delay->at(0))->delay : 0;
}

float untilLastBlow(const Skill& skill) {
    // Each delay counts from the blow before it, so the last blow falls at their sum.
    float sum = 0;
    for (const DmgDelay* blow : skill.dmg_delay->each<DmgDelay>()) sum += blow->delay;
    return sum;
}

}  // namespace

// Plays one result of a plain attack. A unit that is not on the field is skipped and gives 0 as
// its end; damage gets a hit effect on the unit before the common handling.
float Battle::playAttackResult(Result& result, float start) {
    UnitView* unit = m_view->getUnit(result.actor);
    if (!unit) return 0;
    if (auto hit = eng::as<ResultDamage>(&result)) unit->playUnitEffect(*hit, start);
    return playResult(*unit, result, start);
}

// Fits a result to the rhythm of the skill before it is played. With a start of 1 and blows after
// 0.2, 0.3 and 0.1, healing comes at 1.2, while showing, hiding and dialogs wait until 1.6. A buff
// follows the skill's own `buff_delay`.
float Battle::playSkillResult(Result& result, const Skill& skill, float start) {
    UnitView* unit = m_view->getUnit(result.actor);
    if (!unit) return 0;
    switch (result.type) {
        case kResultDamage:
            return playSkillDamage(*unit, static_cast<ResultDamage&>(result), skill, start);
        case kResultAddBuff:
            return playResult(*unit, result, start + skill.buff_delay);
        case kResultHeal:
            playResult(*unit, result, start + untilFirstBlow(skill));
            // The plain start is returned, so the wait for the first blow is left out of the
            // reported time.
            return start;
        case kResultShow:
            return unit->playShow(start + untilLastBlow(skill));
        case kResultHide:
            return unit->playHide(start + untilLastBlow(skill));
        case kResultDialog:
            return playSkillDialog(static_cast<ResultDialog&>(result), start, untilLastBlow(skill));
        default:
            return playResult(*unit, result, start);
    }
}

/// Those that any action may have.
float Battle::playResult(UnitView& unit, Result& result, float start) {
    switch (result.type) {
        case kResultDamage:
            return playDamage(unit, static_cast<ResultDamage&>(result), start);
        case kResultAddBuff:
            return playAddBuff(unit, static_cast<ResultBuff&>(result), start);
        case kResultRemoveBuff:
            return unit.playRemoveBuff(static_cast<ResultBuff&>(result).buff_id, start);
        case kResultHeal:
            return playHeal(unit, static_cast<ResultHeal&>(result), start);
        case kResultMortalBlowNoEffect:
            return playMortalBlowNoEffect(unit, result, start);
        case kResultRevive:
            return playRevive(unit, static_cast<ResultRevive&>(result), start);
        // Showing, hiding and dialogs are handled in `playSkillResult`; with a plain attack they
        // end up here and take no time.
        default:
            return 0;
    }
}

float Battle::playHeal(UnitView& unit, ResultHeal& result, float start) {
    unit.setHp(unit.getHp() + result.heal, start);
    unit.playNum(&result, start);
    // The sound waits for the same moment as the number.
    callAfter(this, start, [] { sounds()->playEffectSound("effect", 0, "heal"); });
    return start;
}

float Battle::playSkillDialog(const ResultDialog& result, float start, float delay) {
    eng::Array* lines = battles()->getUnitDialog(result.dialog_id);
    // Without lines the dialog state stays as it was and the start is returned as the end.
    if (!lines || lines->count() == 0) return start;
    // The list and its index are set at once, while the first step waits for the last blow.
    // `kDialogStarted` then takes the place of an end time.
    m_dialogList = lines;
    m_dialogIndex = 0;
    callAfter(this, start + delay, &Battle::playNextDialog, kDialogStep);
    return kDialogStarted;
}
