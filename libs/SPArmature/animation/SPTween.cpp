#include "animation/SPTween.h"

#include <algorithm>
#include <cmath>

#include "SPArmature.h"
#include "SPBone.h"

namespace sp {

Tween* Tween::create(Bone* bone) {
    return eng::create<Tween>(&Tween::init, bone);
}

bool Tween::init(Bone* bone) {
    m_bone = bone;
    return true;
}

void Tween::play(MovementBoneData* frames, int duration, bool loop) {
    ProcessBase::play(duration, loop);
    setMoveBoneData(frames);
    if (const FrameData* first = frames->getFrameData(0)) m_tweenData.copy(first);
    m_bone->setColorDirty(true);
    m_bone->setMoved();
}

void Tween::setMoveBoneData(MovementBoneData* frames) {
    m_movementBoneData = frames;
    m_frame = nullptr;
}

const FrameData* Tween::presentFrame() const {
    int place = int(std::ceil(m_currentPercent * float(m_duration)) - 1.0);
    // The bone may have fewer frames than the movement is long.
    int last = int(m_movementBoneData->getFrameCount()) - 1;
    return m_movementBoneData->getFrameData(size_t(std::clamp(place, 0, std::max(last, 0))));
}

void Tween::updateHandler() {
    handleEnd();
    if (!m_movementBoneData) return;
    const FrameData* frame = presentFrame();
    if (!frame) return m_bone->changeDisplayByIndex(-1, false);

    if (frame != m_frame) {
        m_frame = frame;
        m_tweenData.copy(frame);
        m_bone->setMoved();
        // Once more after the colour ends, or the bone would stay tinted.
        if (frame->useColor || m_wasColored) m_bone->setColorDirty(true);
        m_wasColored = frame->useColor;
    }
    if (!m_bone->getDisplayManager()->getForceChangeDisplay())
        m_bone->changeDisplayByIndex(frame->displayIndex, false);
    m_bone->setZOrder(frame->zOrder);
    Armature* child = m_bone->getChildArmature();
    if (child && !frame->movement.empty()) child->getAnimation()->play(frame->movement);
}

}  // namespace sp
