#pragma once

#include "core/Object.h"

enum GuildWarPage : int { kGuildWarMain, kGuildWarMatch };

/// Switches the pages of the guild war.
class GuildWarDelegate {
public:
    virtual ~GuildWarDelegate() = default;
    /// The page of a match takes its guildwar::MatchInfo.
    virtual void nav(GuildWarPage page, eng::Object* match) = 0;
};
