/*
 * Starts and stops the frame clock, and settles what happens once advance() has brought the
 * percent to 1.
 */
#include "animation/SPProcessBase.h"

#include <cmath>

#include "scene/Director.h"

namespace sp {

ProcessBase::ProcessBase() : m_animationInternal(eng::Director::shared().getAnimationInterval()) {}

void ProcessBase::play(int duration, bool loop) {
    m_isComplete = m_isPause = false;
    m_duration = duration;
    m_currentFrame = m_currentPercent = 0;
    // A single frame does not loop, even when asked to.
    m_loop = duration == 1 ? kSingleFrame : loop ? kForever : kOnce;
}

void ProcessBase::stop() {
    m_isComplete = true;
    m_currentFrame = m_currentPercent = 0;
}

ProcessBase::End ProcessBase::reachEnd() {
    if (m_loop == kForever) {
        // With 10 frames, a step to frame 12 gives 1.2 here, which wraps to 0.2.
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
