#pragma once

#include <array>

#include "model/guild/GuildNotice.h"
#include "scenes/game/common/Screen.h"

/// The strip over the guild's pages: the player as a member, the guild's level, and its latest news. The
/// layout of any `GuildPage` may name it.
class GuildHead : public Node, public LayoutOwner {
public:
    void setName(std::string_view name) { setLabel(m_name, name); }
    void setKnighthood(std::string_view title) { setLabel(m_position, title); }
    void setLevel(unsigned level) { setLabel(m_level, level); }
    void setUserExp(unsigned contribution);
    /// At the highest level `next` is 0. The bar takes `duration` seconds.
    void setGuildExp(unsigned contribution, unsigned next, float duration);
    /// The guild::GuildNotice, newest first; null for none.
    void setNotice(const eng::Array* notices);

private:
    std::array<Ref<RichLabelTTF>, 2> m_lines;

    Member<Label> m_name{this, "guild_name"};
    Member<Label> m_position{this, "guild_position"};
    Member<BitmapLabel> m_level{this, "guild_level"};
    Member<BitmapLabel> m_contribution{this, "guild_exp"};
    Member<DProgressBar> m_bar{this, "guild_exp_bar"};
    Member<BitmapLabel> m_next{this, "guild_next_exp"};
    Members<Label, 2> m_notices{this, "guild_notice_", 0};
};

/// What the last contribution has brought the guild and the player, flying over the screen.
struct GuildExpEffect {
    static sp::Armature* getArmature(unsigned guildGain, unsigned ownGain);
};
