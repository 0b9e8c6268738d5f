/*
 * Starts, pauses and stops the movements of one armature and tells observers about them. Two
 * timers run side by side and get the same calls: ProcessBase for the animation itself and the
 * armature's tween clock for its bones. A movement can only play once animation data is set;
 * play() looks it up, starts both timers, gives each bone its frames and then posts "start".
 */
#include "animation/SPAnimation.h"

#include <algorithm>

#include "SPArmature.h"
#include "SPBone.h"
#include "core/EventCenter.h"
#include "core/Log.h"
#include "core/Values.h"

namespace sp {

Animation* Animation::create(Armature* armature) {
    return eng::create<Animation>(&Animation::init, armature);
}

bool Animation::init(Armature* armature) {
    m_armature = armature;
    return true;
}

void Animation::setAnimationData(AnimationData* data) {
    m_pAnimationData = data;
    stop();
}

void Animation::play(std::string_view movementName, int duration, int loop, bool force) {
    // stop() leaves the name in place, so playing the same movement again needs `force`.
    if (m_movementName == movementName && !force) return;
    if (!eng::check(m_pAnimationData, "m_pAnimationData can not be null")) return;
    MovementData* movement = m_pAnimationData->getMovement(movementName);
    if (!eng::check(movement, "m_pMovementData can not be null") || !m_armature) return;

    m_pMovementData = movement;
    m_movementName = movement->name;
    if (duration == -1) duration = movement->duration;
    // A negative `loop` takes the setting of the movement, 0 plays once and any other value
    // repeats.
    bool loops = loop < 0 ? movement->loop : loop != 0;
    ProcessBase::play(duration, loops);

    // Observers may drop the armature.
    eng::Ref<Armature> hold(m_armature);
    playBones(duration, loops);
    // Set before the post, so that an observer that calls stop() has the last word.
    m_isUnheard = true;
    post("start");
}

void Animation::playBones(int duration, bool loop) {
    m_armature->getTweenClock().play(duration, loop);
    // Displays that change add and remove the bones of child armatures.
    for (eng::Object* object : *m_armature->getBoneList()) {
        auto bone = static_cast<Bone*>(object);
        if (MovementBoneData* frames = m_pMovementData->getMovementBoneData(bone->getName())) {
            bone->getTween()->play(frames);
            bone->getDisplayManager()->resetDisplay();
        } else {
            // A bone without frames in this movement stops its tween and, unless told to ignore
            // that, shows display -1, which is none.
            bone->getTween()->stop();
            if (!bone->getIgnoreMovementBoneData()) bone->changeDisplayByIndex(-1, false);
        }
    }
}

// Goes through the name, so the movement already set is skipped here too without `force`.
void Animation::playByIndex(int index, int duration, int loop, bool force) {
    if (!eng::check(m_pAnimationData, "m_pAnimationData can not be null")) return;
    MovementData* movement = m_pAnimationData->getMovementByIndex(index);
    if (eng::check(movement, "m_pMovementData can not be null")) play(movement->name, duration, loop, force);
}

// Both timers have to halt together, or the bones would run on while the animation stands.
void Animation::pause() {
    if (m_armature) m_armature->getTweenClock().pause();
    ProcessBase::pause();
}
void Animation::resume() {
    if (m_armature) m_armature->getTweenClock().resume();
    ProcessBase::resume();
}
void Animation::stop() {
    m_isUnheard = false;
    if (m_armature) m_armature->getTweenClock().stop();
    ProcessBase::stop();
}

void Animation::setAnimationScale(float scale) {
    // Ends every movement on the next step; no time at all would be no number.
    constexpr float fastest = 1e-6f;
    // The scale stretches time, so speed is its inverse: 2 gives 0.5. Zero and negative scales are
    // raised to 1e-6, a speed of a million.
    float speed = 1 / std::max(scale, fastest);
    ProcessBase::setAnimationScale(speed);
    if (m_armature) m_armature->getTweenClock().setAnimationScale(speed);
}

void Animation::post(std::string_view event) {
    postNotification(m_armature, event, m_movementName);
}

// Posts to the shared event center, not to the armature's observers as post() does. Skeleton
// "UNIT_7" with movement "attack" gives "UNIT_7_attack".
void Animation::sound() {
    m_isUnheard = false;
    if (!m_armature) return;
    auto name = eng::String::create(m_armature->getSkeletonName() + "_" + m_movementName);
    eng::EventCenter::shared().post("play_animation", name);
}

}  // namespace sp
