#pragma once

#include <algorithm>
#include <chrono>
#include <thread>

/// Holds a loop at 60 frames a second where the display does not do so itself.
class FramePace {
public:
    /// At the end of each frame. Lost time is not made up for.
    void wait() {
        m_next = std::max(m_next + std::chrono::microseconds(16667), Clock::now());
        std::this_thread::sleep_until(m_next);
    }

private:
    using Clock = std::chrono::steady_clock;
    Clock::time_point m_next = Clock::now();
};
