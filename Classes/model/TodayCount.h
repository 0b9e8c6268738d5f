#pragma once

#include <cstdint>

/// A number of today, mostly how often something was done. Reads 0 once the server's day is another one: the
/// servers count anew from midnight on, and the game hears of it only later.
///
///     m_playTime = info["playNum"].value<uint32_t>(m_playTime);
class TodayCount {
public:
    TodayCount& operator=(uint32_t count);
    operator uint32_t() const { return isOver() ? 0 : m_count; }
    /// The day has ended on which it was told.
    bool isOver() const;

private:
    uint32_t m_count = 0;
    /// When it was told.
    uint32_t m_time = UINT32_MAX;
};
