#pragma once

#include "core/Geometry.h"

namespace eng {

/// How fast a finger goes at the end of its touch. All that is known of it is where it is at each frame, and
/// a flick may be over within one or two.
class FingerSpeed {
public:
    void start(Point place);
    /// To be called on each frame.
    void follow(Point place, float seconds);
    /// Points per second. `frameTime` is what a frame takes at present.
    Point atEnd(Point place, float frameTime) const;

private:
    /// The latest part of the way and of the time; what is older counts less and less.
    Point m_way;
    float m_time = 0;
    Point m_place;
    int m_frames = 0;
};

}  // namespace eng
