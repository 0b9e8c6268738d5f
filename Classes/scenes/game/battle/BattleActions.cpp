// The actions of a battle, one after another.
#include <algorithm>

#include "core/Log.h"
#include "graphics/TextureCache.h"
#include "model/SoundModel.h"
#include "model/battle/BattleModel.h"
#include "model/buff/Buff.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/battle/Battle.h"
#include "scenes/game/battle/BattleView.h"
#include "scenes/game/battle/Stagecraft.h"

using namespace battle;

namespace {

/// Between the targets of a plain attack.
constexpr float kSecondsPerTarget = 0.4f;
/// A caster gathers itself before its cover shows, and each partner a little later.
constexpr float kCastSeconds = 0.8f, kSecondsPerPartner = 0.5f;
// The first takes the place of the end time that the view's own cover returns, when the cover is
// played by the caster's figure.
constexpr float kUnitCoverEnd = 1.6f, kBuffResultStart = 0.2f;

/// Calls the function with each result and its start, which moves on whenever the target changes.
template <class Function>
void forResults(const Action& action, float start, float perTarget, Function function) {
    // Only neighbours are compared: with start 0.8 and 0.4 per target, results for A, A, B, A
    // start at 0.8, 0.8, 1.2 and 1.6.
    const Result* previous = nullptr;
    for (Result* result : action.results->each<Result>()) {
        if (previous && previous->actor != result->actor) start += perTarget;
        function(*result, start);
        previous = result;
    }
}

// A damage skill shows its effect on damage results alone and a healing skill on heal results
// alone; other kinds show it on every result.
bool getsUnitEffect(const Skill& presentation, const Result& result) {
    if (presentation.skill_type == skill::kSkillDmg) return result.type == kResultDamage;
    return presentation.skill_type != skill::kSkillHeal || result.type == kResultHeal;
}

void sweepTextures() {
    auto& textures = eng::TextureCache::shared();
    textures.logSummary();
    // Frees what nothing but the cache refers to; the textures in m_keptTextures are spared.
    textures.removeUnused();
    textures.logSummary();
}

}  // namespace

/// The end times of what an action has laid out so far.
struct Battle::Timeline {
    explicit Timeline(float start) : last(start), end(start) {}

    // A dialog's value is a mark and not a time, so it must stay out of the maximum, or end would
    // become 999999.
    void add(float time) {
        if (time == kDialogStarted) {
            hasDialog = true;
            return;
        }
        last = time;
        end = std::max(end, time);
    }
    // One dialog among the results is enough to hand the next action over to it.
    float nextAction() const { return hasDialog ? kDialogStarted : end; }

    /// Of what was added last, and of all.
    float last, end;
    bool hasDialog = false;
};

void Battle::playNextAction() {
    if (m_phase != Phase::Playing) return;
    // A finished dialog comes here as well, so a timer left from before must not start a second
    // action.
    stopActionByTag(kNextActionStep);
    sweepTextures();
    float wait = kAtOnce;
    // Passes over actions that had nothing to show, without a pause. The index grows with each
    // round, so the loop ends at the last action at the latest.
    while (wait == kAtOnce) {
        eng::log("播放第%d个动作", int(m_actionIndex));
        if (m_actionIndex >= m_record->actions->count()) return endBattle();
        wait = playAction(*static_cast<Action*>(m_record->actions->at(m_actionIndex++)));
    }
    // After a dialog no timer is set; its end comes back through playNextDialog.
    if (wait != kDialogStarted) callAfter(this, wait, &Battle::playNextAction, kNextActionStep);
}

float Battle::playAction(Action& action) {
    // A plain attack is known by its type and the others by their class; an unknown action is
    // passed over.
    if (action.type == kActionAttack) return playAttack(action);
    if (auto skill = eng::as<ActionSkill>(&action)) return playSkill(*skill);
    if (auto tick = eng::as<ActionBuff>(&action)) return playBuff(*tick);
    eng::log("不明类型的动作！");
    return kAtOnce;
}

float Battle::playAttack(Action& action) {
    const BattleUnit* unit = m_record->findUnit(action.actor);
    // The warrior's base data tell when the blow lands, so an attack by an unknown unit cannot be
    // timed.
    auto warrior = unit ? warriors()->getWarriorBaseByWID(unit->sid) : nullptr;
    if (!warrior) {
        eng::log("非法的单位编号%d", action.actor);
        return kAtOnce;
    }
    eng::log("%d进行一次普攻", action.actor);
    UnitView* attacker = m_view->getUnit(action.actor);
    if (!attacker) {
        reportMissing("Error unit view in battle play attack, id:%d", action.actor);
        return kAtOnce;
    }
    attacker->playAction(UnitView::ATTACK, 0, true);

    const float firstHit = warrior->getUnitAttackDmgDelay();
    Timeline times(firstHit);
    forResults(action, firstHit, kSecondsPerTarget, [&](Result& result, float start) {
        // A revival waits for the result before it: if that ends at 1.9, the revival starts at 1.9
        // and not at its target's own turn.
        times.add(playAttackResult(result, result.type == kResultRevive ? times.last : start));
    });
    return times.nextAction();
}

// --- skills ---

float Battle::playSkill(ActionSkill& action) {
    Skill* skill = battles()->getSkill(action.skill_id);
    if (!skill) {
        eng::log("非法的技能编号%d", action.skill_id);
        reportMissing("error skill :%d in battle play skill", action.skill_id);
        return kAtOnce;
    }
    eng::log("%d释放一个技能%d", action.actor, skill->sid);
    UnitView* caster = m_view->getUnit(action.actor);
    // Only the screen cover needs a caster on the field; without one, the rest of the skill still
    // plays and the caster's own moves are left out.
    if (skill->screen_cover && !caster) {
        reportMissing("error unit id: view in battle play skill");
        return kAtOnce;
    }

    float time = skill->screen_cover ? playCover(action, *skill, *caster) : kCastSeconds;
    // The action lasts at least as long as the cast, even if nothing else is laid out.
    Timeline times(kCastSeconds);
    if (skill->action && caster) {
        times.add(caster->playAction(UnitView::CONJURE_BEGIN, time, true));
        caster->playSkillCover(action, time);
    }
    // The delays add up in time: a cover ending at 1.6, a skill delay of 0.5 and an effect delay
    // of 0.3 put the skill at 2.1, and the effect and first result at 2.4. A negative delay leaves
    // its part out and shifts nothing.
    if (skill->skill_delay >= 0) times.add(m_view->playSkill(action, time += skill->skill_delay));
    if (skill->effect_delay >= 0) times.add(m_view->playSkillEffect(action, time += skill->effect_delay));
    // This delay is not added to time, so unit effects do not put off the results.
    if (skill->unit_effect_delay >= 0)
        playUnitEffects(action, *skill, time + skill->unit_effect_delay, times);
    forResults(action, time, skill->unit_delay, [&](Result& result, float start) {
        const bool answersABlow = result.type == kResultMortalBlowNoEffect || result.type == kResultRevive;
        times.add(playSkillResult(result, *skill, answersABlow ? times.last : start));
    });

    playSkillVoice(action, *skill);
    // Uses the end of the timed parts even when a dialog follows, so that the figures do not hold
    // their pose until it is over.
    if (caster) resetSkillAction(action, times.end);
    return times.nextAction();
}

float Battle::playCover(const ActionSkill& action, const Skill& skill, UnitView& caster) {
    caster.playAction(UnitView::CONJURE_BEGIN, 0, true);
    for (float delay = 0; uint32_t id : action.coactors) {
        // Grows before the lookup, so a missing partner leaves its turn empty: the first two start
        // at 0.5 and 1.0.
        delay += kSecondsPerPartner;
        if (UnitView* partner = m_view->getUnit(id))
            partner->playAction(UnitView::CONJURE_BEGIN, delay, true);
    }
    // A grade above blue, or any partner, brings the view's cover; other skills get the one on the
    // caster's figure.
    if (skill.getSkillInfo()->grade > skill::kSkillGradeBlue || !action.coactors.empty())
        return m_view->playSkillCover(action, kCastSeconds);
    caster.playSkillCover(action, kCastSeconds);
    return kUnitCoverEnd;
}

void Battle::playUnitEffects(const ActionSkill& action, Skill& skill, float start, Timeline& times) {
    // Steps from target to target at the same pace as the results, so each effect keeps its
    // distance to the blow it belongs to.
    forResults(action, start, skill.unit_delay, [&](const Result& result, float time) {
        UnitView* target = m_view->getUnit(result.actor);
        if (target && getsUnitEffect(skill, result)) times.add(target->playUnitEffect(&skill, time));
    });
}

void Battle::playSkillVoice(const ActionSkill& action, const Skill& skill) const {
    // Taken from the record, so the voice does not depend on the caster's figure being on the
    // field.
    const BattleUnit* caster = m_record->findUnit(action.actor);
    if (!caster || !skill.visible || sounds()->isSkillNoSound(action.skill_id)) return;
    if (skill.getSkillInfo()->isSpecial()) return sounds()->playSpecialSkillSound(caster->sid);
    sounds()->playSkillKillSound(caster->sid);
}

void Battle::resetSkillAction(ActionSkill& action, float delay) {
    // The action is held by reference until the step runs. The caster is looked up again without a
    // check, as playSkill sets this step only after finding it.
    auto stand = [this, action = Ref<ActionSkill>(&action)] {
        m_view->getUnit(action->actor)->playAction(UnitView::STAND);
        for (uint32_t id : action->coactors)
            if (UnitView* partner = m_view->getUnit(id)) partner->playAction(UnitView::STAND);
    };
    callAfter(this, delay, stand, kStandStep);
}

// --- buffs ---

float Battle::playBuff(ActionBuff& action) {
    eng::log("%d的buff生效", action.actor);
    // Returns 0 and not kAtOnce, so the next action comes by the timer instead of within the same
    // loop.
    if (action.buff_id == buff::KBuffTypeVertigo) return 0;
    UnitView* bearer = m_view->getUnit(action.actor);
    if (!bearer) {
        reportMissing("error unit id: view in battle play buff");
        return kAtOnce;
    }
    bearer->playBuffAction(action.buff_id, 0);

    // Only the first result of a buff is shown.
    auto result = action.results->count() ? static_cast<Result*>(action.results->at(0)) : nullptr;
    UnitView* target = result ? m_view->getUnit(result->actor) : nullptr;
    if (!target) return 0;
    const bool isShown =
        result->type == kResultDamage || result->type == kResultHeal || result->type == kResultRemoveBuff;
    return isShown ? playResult(*target, *result, kBuffResultStart) : 0;
}
