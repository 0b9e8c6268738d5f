#include "ui/FingerSpeed.h"

#include <cmath>

namespace eng {

void FingerSpeed::start(Point place) {
    *this = {};
    m_place = place;
}

void FingerSpeed::follow(Point place, float seconds) {
    constexpr float kMemory = 0.03f;
    if (seconds <= 0) return;
    float kept = std::exp(-seconds / kMemory);
    // On an average a finger comes down in the middle of a frame.
    m_way = m_way * kept + (place - m_place);
    m_time = m_time * kept + (m_frames == 0 ? seconds / 2 : seconds);
    m_place = place;
    ++m_frames;
}

Point FingerSpeed::atEnd(Point place, float frameTime) const {
    if (m_frames > 1) return m_way * (1 / m_time);
    // Without a whole frame between them, both ends of the touch must do.
    float time = m_time + frameTime / 2;
    return time > 0 ? (m_way + place - m_place) * (1 / time) : Point();
}

}  // namespace eng
