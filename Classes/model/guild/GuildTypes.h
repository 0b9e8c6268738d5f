#pragma once

#include <cstdint>

namespace guild {

enum GuildPosition : uint32_t {
    /// In a change of position: the member is expelled.
    GuildPositionRemoved = 0,
    GuildPositionMember = 1,
    GuildPositionAssistant = 2,
    GuildPositionPresident = 3,
    GuildPositionNone = 0,
};

enum GuildNoticeType : uint32_t {
    /// Also names the list of the notices of all kinds.
    GuildNoticeTypeNone = 0,
    GuildNoticeTypeAnswer = 1,
    GuildNoticeTypeOverlord = 2,
    GuildNoticeTypeChivalry = 3,
    GuildNoticeTypeSign = 4,
};

enum GuildTreeKind : uint32_t { kTreeOverlord = 1, kTreeChivalry = 2 };

/// The "act" of an application: the player applies, or the guild accepts. Anything else withdraws or refuses.
constexpr uint32_t kActYes = 1;

}  // namespace guild
