#pragma once

#include <cstdint>

namespace user_zelk {

/// Power or endurance: an amount that comes back point by point on the server's clock.
class Stamina {
public:
    struct Recovery {
        int32_t cap;
        /// Seconds for each point.
        uint32_t interval;
        uint32_t now;
    };

    /// What a level gives, and the extra limit.
    int32_t capWith(uint32_t capOfLevel) const;
    /// Stops at 0.
    void change(int64_t by);
    /// 0 while nothing comes back, and in the second in which a point is due.
    uint32_t secondsToNext(const Recovery& recovery) const;
    uint32_t secondsToFull(const Recovery& recovery) const;
    /// Adds the point of this second, if one is due and has not been added.
    bool addIfDue(const Recovery& recovery);

    int32_t amount = 0, extraLimit = 0;
    /// When the server last counted; 0 until it has told.
    uint32_t updateTs = 0;

private:
    bool isRecovering(const Recovery& recovery) const;

    uint32_t m_addedTs = 0;
};

}  // namespace user_zelk
