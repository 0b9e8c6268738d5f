#pragma once

#include <algorithm>

#include "animation/SPProcessBase.h"
#include "core/Geometry.h"
#include "utils/SPDatas.h"

namespace sp {

class Bone;

/// The one clock that all tweens of an armature go by. It is a step ahead of the animation's own in a
/// movement that was started at the end of another.
class TweenClock final : public ProcessBase {
public:
    static constexpr int kNoFrame = -1;

    void play(int duration, bool loop);
    void update(float seconds) override {
        m_dueFrame = kNoFrame;
        if (!advance(seconds)) return;
        handleEnd();
        // A frame lasts up to and including its end.
        float time = m_currentPercent * float(m_duration);
        m_dueFrame = std::max(int(time) - (float(int(time)) >= time), 0);
    }
    /// The place of the frame that the last step has reached; `kNoFrame` if the clock did not run in it.
    int getDueFrame() const { return m_dueFrame; }

private:
    int m_dueFrame = kNoFrame;
};

/// Moves one bone along with the armature's animation, by picking the frames that are due.
class Tween {
public:
    explicit Tween(Bone& bone);

    /// Takes the pose of the first frame; the display changes with the first step.
    void play(MovementBoneData* frames);
    /// The pose stays.
    void stop() { m_movementBoneData = nullptr; }
    /// Takes the pose of the first frame, if there is one, without playing.
    void poseAtStart(MovementBoneData* frames);
    /// Gives the bone what the frame at that place of the movement says.
    void showFrame(int due) {
        if (m_movementBoneData && (m_isDisturbed || !holdsAt(due))) applyFrame(due);
    }
    /// The bone was changed past the movement, which has its say again even if its frames stay the same.
    void disturb() { m_isDisturbed = true; }

    /// Null while nothing plays.
    MovementBoneData* getMoveBoneData() const { return m_movementBoneData; }

    /// The values of the present frame.
    const FrameData* getTweenData() const { return m_frame; }
    /// Its rotation as a matrix.
    const Turn& getTurn() const { return m_notes->turn; }
    eng::Point getPosition() const { return {m_frame->x, m_frame->y}; }
    float getPositionX() const { return m_frame->x; }
    float getPositionY() const { return m_frame->y; }
    float getRotation() const { return m_frame->skewX; }
    float getScaleX() const { return m_frame->scaleX; }
    float getScaleY() const { return m_frame->scaleY; }

private:
    bool holdsAt(int due) const { return due >= m_place && due < m_nextChange; }
    void applyFrame(int due);
    void takeFrame(int due);

    eng::Ref<MovementBoneData> m_movementBoneData;
    /// The present frame stands for all from its place up to the next change.
    int m_place = 0, m_nextChange = 0;
    int m_frameCount = 0;
    bool m_isDisturbed = false;
    const FrameData* m_frame;
    const FrameNotes* m_notes;
    Bone& m_bone;
    /// Holds the frame and its notes.
    eng::Ref<MovementBoneData> m_posed;
};

}  // namespace sp
