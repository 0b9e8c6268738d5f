#pragma once

#include <cstdint>

/// Shows the line-up of somebody on a leaderboard, by his user id or by his place on the global one.
class RankDelegate {
public:
    virtual ~RankDelegate() = default;
    virtual void showOtherFormation(uint32_t id, bool byRank) = 0;
};
