#pragma once

#include <chrono>

#include "core/Ref.h"

namespace eng {

class Label;

/// Draw calls, time and rate of the frames, shown in the lower-left corner.
class Statistics {
public:
    Statistics();
    ~Statistics();
    /// Called at the end of each frame.
    void draw();

private:
    using Clock = std::chrono::steady_clock;
    Ref<Label> m_label;
    Clock::time_point m_start = Clock::now();
    unsigned m_frames = 0;
};

}  // namespace eng
