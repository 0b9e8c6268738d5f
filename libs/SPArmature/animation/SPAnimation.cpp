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
    if (m_movementName == movementName && !force) return;
    if (!eng::check(m_pAnimationData, "m_pAnimationData can not be null")) return;
    MovementData* movement = m_pAnimationData->getMovement(movementName);
    if (!eng::check(movement, "m_pMovementData can not be null") || !m_armature) return;

    m_pMovementData = movement;
    m_movementName = movement->name;
    if (duration == -1) duration = movement->duration;
    bool loops = loop < 0 ? movement->loop : loop != 0;
    ProcessBase::play(duration, loops);

    // Observers may drop the armature.
    eng::Ref<Armature> hold(m_armature);
    playBones(duration, loops);
    auto sound = eng::String::create(m_armature->getSkeletonName() + "_" + m_movementName);
    post("start");
    eng::EventCenter::shared().post("play_animation", sound);
}

void Animation::playBones(int duration, bool loop) {
    // Displays that change add and remove the bones of child armatures.
    for (Bone* bone : m_armature->getBoneList()->each<Bone>()) {
        if (MovementBoneData* frames = m_pMovementData->getMovementBoneData(bone->getName())) {
            bone->getTween()->play(frames, duration, loop);
            bone->getDisplayManager()->resetDisplay();
        } else if (!bone->getIgnoreMovementBoneData()) {
            bone->changeDisplayByIndex(-1, false);
            bone->getTween()->stop();
        }
    }
}

void Animation::playByIndex(int index, int duration, int loop, bool force) {
    if (!eng::check(m_pAnimationData, "m_pAnimationData can not be null")) return;
    MovementData* movement = m_pAnimationData->getMovementByIndex(index);
    if (eng::check(movement, "m_pMovementData can not be null")) play(movement->name, duration, loop, force);
}

template <class Change>
void Animation::forTweens(Change change) {
    if (!m_armature) return;
    for (Bone* bone : m_armature->getBoneList()->each<Bone>()) change(bone->getTween());
}

void Animation::pause() {
    forTweens([](Tween* tween) { tween->pause(); });
    ProcessBase::pause();
}
void Animation::resume() {
    forTweens([](Tween* tween) { tween->resume(); });
    ProcessBase::resume();
}
void Animation::stop() {
    forTweens([](Tween* tween) { tween->stop(); });
    ProcessBase::stop();
}

void Animation::setAnimationScale(float scale) {
    // Ends every movement on the next step; no time at all would be no number.
    constexpr float fastest = 1e-6f;
    float speed = 1 / std::max(scale, fastest);
    if (speed == m_animationScale) return;
    ProcessBase::setAnimationScale(speed);
    forTweens([&](Tween* tween) { tween->setAnimationScale(speed); });
}

void Animation::updateHandler() {
    End end = handleEnd();
    if (end != End::NotYet) post(end == End::Wrapped ? "loopComplete" : "complete");
}

void Animation::post(std::string_view event) {
    postNotification(m_armature, event, m_movementName);
}

}  // namespace sp
