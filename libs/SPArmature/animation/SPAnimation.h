#pragma once

#include "animation/SPNotification.h"
#include "animation/SPProcessBase.h"
#include "utils/SPDatas.h"

namespace sp {

/// Plays the movements of an armature and tells its observers:
///
///     "start"         a movement was started
///     "loopComplete"  a looping movement begins anew
///     "complete"      any other movement has ended, and stays at its last frame
class Animation final : public ProcessBase, public SPNotification {
public:
    static Animation* create(Armature* armature);
    bool init(Armature* armature);

    /// The armature, unless it is gone.
    Armature* getArmature() const { return m_armature; }
    AnimationData* getAnimationData() const { return m_pAnimationData; }
    void setAnimationData(AnimationData* data);
    size_t getMovementCount() const { return m_pAnimationData ? m_pAnimationData->getMovementCount() : 0; }

    /// A duration of -1 and a negative loop mean the movement's own. The movement that was played last is
    /// only started again by force. Its sound comes with its first step, when somebody sees it.
    void play(std::string_view movementName, int duration = -1, int loop = -1, bool force = false);
    /// The movements count from 0 in the order of the file.
    void playByIndex(int index, int duration = -1, int loop = -1, bool force = false);
    void update(float seconds) override {
        if (m_isUnheard && !m_isPause) sound();
        if (advance(seconds)) updateHandler();
    }
    void pause() override;
    void resume() override;
    void stop() override;
    /// Stretches the time: 0.5 plays twice as fast, 2 half as fast.
    void setAnimationScale(float scale);

private:
    friend class Armature;
    void updateHandler() {
        const End end = handleEnd();
        if (end != End::NotYet) post(end == End::Wrapped ? "loopComplete" : "complete");
    }
    void playBones(int duration, bool loop);
    void post(std::string_view event);
    void sound();

    eng::Ref<AnimationData> m_pAnimationData;
    eng::Ref<MovementData> m_pMovementData;
    std::string m_movementName;
    Armature* m_armature = nullptr;
    bool m_isUnheard = false;
};

}  // namespace sp
