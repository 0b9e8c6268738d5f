/*
 * Plays armature animations that start after a delay, make their sound and remove themselves when
 * complete. The `create` functions differ in where the armature and the sound come from; all of
 * them share `initWithArmature`, which works out the end time and schedules the start. The
 * armature joins the scene only when the delay is over, so until then the node is empty.
 */
#include "scenes/game/battle/Effects.h"

#include "managers/DataManager.h"
#include "model/SoundModel.h"
#include "model/battle/BattleModel.h"
#include "model/buff/BuffModel.h"
#include "scenes/game/battle/Stagecraft.h"

using sp::Armature;

namespace {

/// The event under which the sound tables list what has only one.
constexpr const char* kOnlyEvent = "none";

// A null skill gives a null armature, so callers can pass on a look-up that found nothing.
Armature* armatureOf(const battle::Skill* skill, std::string_view movementSet) {
    return skill ? Armature::create(skill->getSkillInfo()->getSkeletonName(), movementSet) : nullptr;
}

}  // namespace

TimedEffect* TimedEffect::create(Armature* armature, float delay) {
    return eng::create<TimedEffect>(&TimedEffect::initWithArmature, armature, delay, nullptr, 0);
}

bool TimedEffect::initWithArmature(Armature* armature, float delay, std::function<void()> playSound,
                                   int movement) {
    // A movement that the armature lacks is replaced by the first one; the set-up fails only when
    // that is missing too.
    if (!movementOf(armature, movement)) movement = 0;
    if (!movementOf(armature, movement)) return false;
    // The delay is included: 0.5 of waiting and a movement of 1.2 give 1.7.
    m_duration = delay + lengthOf(armature, movementOf(armature, movement));
    armature->getAnimation()->addObserver(this, &TimedEffect::onComplete, "complete");
    // The callback holds a reference, because the armature has no parent to keep it alive until it
    // is added.
    callAfter(this, delay, [this, armature = Ref<Armature>(armature), movement, playSound] {
        playMovement(armature, movement);
        // Its bones are in place before it is drawn.
        armature->update(0);
        addChild(armature);
        if (playSound && isHeard(this)) playSound();
    });
    return true;
}

void TimedEffect::onComplete(Armature*, std::string_view, std::string_view) {
    // The flag is read only on completion, so `stayAtEnd` still works after the effect has been
    // created.
    if (!m_stays) removeFromParent();
}

SkillView* SkillView::create(uint32_t skillId, float delay) {
    const battle::Skill* skill = battles()->getSkill(skillId);
    if (!skill) return nullptr;
    // Created before it is set up, so that a missing animation still gives a view, with a duration
    // of 0. It leaves by an action, which lets the caller add it first.
    auto view = eng::create<SkillView>();
    if (!view->initWithArmature(armatureOf(skill, "skill"), delay,
                                [skillId] { sounds()->playSkillSound(skillId, 0, kOnlyEvent); })) {
        reportMissing("error skill animation: %d", skillId);
        view->runAction(eng::removeSelf());
    }
    return view;
}

SkillEffect* SkillEffect::create(uint32_t skillId, float delay) {
    return eng::create<SkillEffect>(
        &SkillEffect::initWithArmature, armatureOf(battles()->getSkill(skillId), "effect"), delay,
        [skillId] { sounds()->playEffectSound(skillId, 0, kOnlyEvent); }, 0);
}

SkillUnitEffect* SkillUnitEffect::create(battle::Skill* skill, float delay) {
    if (!skill) return nullptr;
    // Asked for once, so that movement and sound belong to the same hit. If the movement falls
    // back to the first, the sound keeps its number.
    const unsigned hit = skill->nextUnitEffect();
    return eng::create<SkillUnitEffect>(
        &SkillUnitEffect::initWithArmature, armatureOf(skill, "unit_effect"), delay,
        [skillId = skill->sid, hit] { sounds()->playUnitEffSound(skillId, hit, kOnlyEvent); }, int(hit));
}

UnitEffect* UnitEffect::create(float delay) {
    return eng::create<UnitEffect>(
        &UnitEffect::initWithArmature, Armature::create("effect", "ordinary"), delay,
        [] { sounds()->playEffectSound("effect", 0, "ordinary"); }, 0);
}

BuffEffect* BuffEffect::create(uint32_t buffId, std::string_view movementSet, float delay) {
    const buff::Buff* buff = models()->getBuffModel()->getBuff(buffId);
    if (!buff) return nullptr;
    auto effect = eng::create<BuffEffect>(
        &BuffEffect::initWithArmature, Armature::create(buff->getSkeletonName(), movementSet), delay,
        [buffId] { sounds()->playBuffSound(buffId, 0, kOnlyEvent); }, 0);
    // The shared set-up does not know the id, so it is stored afterwards, and only if the
    // animation exists.
    if (effect) effect->m_buffId = buffId;
    return effect;
}
