/*
 * Finds the frame of a bone's movement for a place given by the clock, and passes its display,
 * order and child movement to the bone. play() takes the first pose, then showFrame() calls
 * applyFrame() when the place leaves the span of the present frame or the bone was disturbed.
 */
#include "animation/SPTween.h"

#include <algorithm>

#include "SPArmature.h"
#include "SPBone.h"

namespace sp {

namespace {

/// Of bones that no movement has placed.
const FrameData kRestFrame;
constexpr FrameNotes kRestNotes;

}  // namespace

void TweenClock::play(int duration, bool loop) {
    ProcessBase::play(duration, loop);
    // Keeps the last movement's place from being read before the first step.
    m_dueFrame = kNoFrame;
}

Tween::Tween(Bone& bone) : m_frame(&kRestFrame), m_notes(&kRestNotes), m_bone(bone) {}

void Tween::play(MovementBoneData* frames) {
    m_movementBoneData = frames;
    m_frameCount = int(frames->getFrameCount());
    poseAtStart(frames);
    m_bone.setColorDirty(true);
}

void Tween::poseAtStart(MovementBoneData* frames) {
    // Without frames the old pose stays, and m_posed goes on holding it.
    if (frames->getFrameCount() == 0) return;
    m_posed = frames;
    m_frame = frames->getFrameData(0);
    m_notes = frames->getNotes().data();
    m_place = 0;
    m_nextChange = m_notes->nextChange;
    m_bone.setMoved();
}

void Tween::takeFrame(int due) {
    // The bone may have fewer frames than the movement is long.
    const int place = std::min(due, m_frameCount - 1);
    // From place 2, a due 5 with 4 frames gives place 3 and a way of 1. Frame and notes move by
    // the same way, as they are parallel arrays.
    const int way = place - std::exchange(m_place, place);
    m_frame += way;
    m_notes += way;
    // Landing exactly on the expected change, its notes tell what differs. After a jump they do
    // not cover the frames skipped, so pose and colour both count as changed.
    const bool isNext = place == std::exchange(m_nextChange, m_notes->nextChange);
    m_bone.m_moved |= !isNext || m_notes->changesPose;
    m_bone.m_colorDirty |= !isNext || m_notes->changesColor;
    if (m_nextChange == FrameNotes::kNever) return;
    // The frames of a battle do not stay in the processor's cache from one round to the next.
    const int ahead = m_nextChange - place;
    __builtin_prefetch(&m_frame[ahead].skewX);
    __builtin_prefetch(&m_frame[ahead].movement);
    __builtin_prefetch(&m_notes[ahead].nextChange);
}

void Tween::applyFrame(int due) {
    m_isDisturbed = false;
    if (m_frameCount == 0) return m_bone.changeDisplayByIndex(-1, false);
    // A disturbed bone may still be within the span; then the same frame is applied again.
    if (!holdsAt(due)) takeFrame(due);
    const FrameData* frame = m_frame;
    DisplayManager* displays = m_bone.getDisplayManager();
    if (displays->getCurrentDisplayIndex() != frame->displayIndex && !displays->getForceChangeDisplay())
        displays->changeDisplayByIndex(frame->displayIndex, false);
    if (m_bone.getZOrder() != frame->zOrder) m_bone.setZOrder(frame->zOrder);
    Armature* child = m_bone.getChildArmature();
    if (child && !frame->movement.empty()) child->getAnimation()->play(frame->movement);
}

}  // namespace sp
