#pragma once

#include "animation/SPProcessBase.h"
#include "core/Geometry.h"
#include "utils/SPDatas.h"

namespace sp {

class Bone;

/// Moves one bone along with the armature's animation: each step it picks the frame that is due.
class Tween : public ProcessBase {
public:
    static Tween* create(Bone* bone);
    bool init(Bone* bone);

    void play(MovementBoneData* frames, int duration, bool loop);

    MovementBoneData* getMoveBoneData() const { return m_movementBoneData; }
    void setMoveBoneData(MovementBoneData* frames);

    /// The values of the present frame.
    FrameData* getTweenData() { return &m_tweenData; }
    eng::Point getPosition() const { return {m_tweenData.x, m_tweenData.y}; }
    float getPositionX() const { return m_tweenData.x; }
    float getPositionY() const { return m_tweenData.y; }
    float getRotation() const { return m_tweenData.skewX; }
    float getScaleX() const { return m_tweenData.scaleX; }
    float getScaleY() const { return m_tweenData.scaleY; }

private:
    void updateHandler() override;
    const FrameData* presentFrame() const;

    FrameData m_tweenData;
    eng::Ref<MovementBoneData> m_movementBoneData;
    /// The frame that was picked last.
    const FrameData* m_frame = nullptr;
    /// It had a colour of its own.
    bool m_wasColored = false;
    Bone* m_bone = nullptr;
};

}  // namespace sp
