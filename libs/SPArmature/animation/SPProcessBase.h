#pragma once

#include <algorithm>
#include <cmath>

#include "core/Object.h"

namespace sp {

/// The clock of a movement: it counts frames, at the file's frame rate times the animation scale.
class ProcessBase : public eng::Object {
public:
    ProcessBase();

    /// Starts from the first frame. The duration is in frames.
    void play(int duration, bool loop);
    virtual void pause() { m_isPause = true; }
    virtual void resume() { m_isPause = false; }
    virtual void stop();

    bool getIsPause() const { return m_isPause; }
    void setIsPause(bool pause) { m_isPause = pause; }
    /// Nothing runs: not started yet, stopped, or at the end.
    bool getIsComplete() const { return m_isComplete; }
    void setIsComplete(bool complete) { m_isComplete = complete; }
    /// The position in the movement, 1 being its end.
    float getCurrentPercent() const { return m_currentPercent; }
    void setCurrentPercent(float percent) { m_currentPercent = percent; }
    int getLoop() const { return m_loop; }
    void setLoop(int loop) { m_loop = loop; }
    /// Seconds per frame.
    double getAnimationInternal() const { return m_animationInternal; }
    void setAnimationInternal(double seconds) { m_animationInternal = seconds; }
    /// How many times as fast as the file says.
    float getAnimationScale() const { return m_animationScale; }
    void setAnimationScale(float scale) { m_animationScale = scale; }

protected:
    /// The step of the clock; false while it stands still.
    bool advance(float seconds);

    enum class End { NotYet, Wrapped, Complete };
    /// Begins a looping movement anew, or stays at the last frame, once the end is reached.
    End handleEnd() { return m_currentPercent < 1 ? End::NotYet : reachEnd(); }

    enum Loop { kSingleFrame = -4, kOnce = -3, kForever = -2 };

    bool m_isPause = true;
    bool m_isComplete = true;
    float m_currentPercent = 0;
    int m_loop = kForever;
    double m_animationInternal;
    float m_animationScale = 1;
    float m_currentFrame = 0;
    int m_duration = 0;

private:
    End reachEnd();
};

inline bool ProcessBase::advance(float seconds) {
    if (m_isComplete || m_isPause) return false;
    if (m_duration < 1) {
        m_duration = 1;
        m_currentFrame = 1;
    }
    // Beyond this a float no longer counts single frames.
    constexpr double mostFrames = 1 << 24;
    double frames = m_currentFrame + double(m_animationScale) * seconds / m_animationInternal;
    float frame = float(std::min(frames, mostFrames));
    m_currentPercent = frame / float(m_duration);
    m_currentFrame = std::abs(frame) < float(m_duration) ? frame : std::fmod(frame, float(m_duration));
    return true;
}

}  // namespace sp
