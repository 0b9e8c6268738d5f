#include "animation/SPProcessBase.h"

#include <algorithm>
#include <cmath>

#include "scene/Director.h"

namespace sp {

ProcessBase::ProcessBase() : m_animationInternal(eng::Director::shared().getAnimationInterval()) {}

void ProcessBase::play(int duration, bool loop) {
    m_isComplete = m_isPause = false;
    m_duration = duration;
    m_currentFrame = m_currentPercent = 0;
    m_loop = duration == 1 ? kSingleFrame : loop ? kForever : kOnce;
}

void ProcessBase::stop() {
    m_isComplete = true;
    m_currentFrame = m_currentPercent = 0;
}

void ProcessBase::update(float seconds) {
    if (m_isComplete || m_isPause) return;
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
    updateHandler();
}

ProcessBase::End ProcessBase::handleEnd() {
    if (m_currentPercent < 1) return End::NotYet;
    if (m_loop == kForever) {
        m_currentPercent = std::fmod(m_currentPercent, 1.f);
        m_currentFrame = std::fmod(m_currentFrame, float(m_duration));
        return End::Wrapped;
    }
    m_isComplete = true;
    m_currentFrame = float(m_duration);
    m_currentPercent = 1;
    return End::Complete;
}

}  // namespace sp
