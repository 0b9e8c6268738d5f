/*
 * Declares a reusable layer for another guild, the row for one of its members, and the interface
 * through which the owner is told to close it. The id in m_guildId ties the parts together: it is
 * set before the request, and each update looks up the guild and its members under it.
 */
#pragma once

#include "components/DMarqueeView.h"
#include "model/guild/GuildUser.h"
#include "scenes/game/common/Screen.h"

namespace guild {
class GuildInfo;
}

class GuildDetailsViewDelegate {
public:
    virtual ~GuildDetailsViewDelegate() = default;
    virtual void closeGuildDetailsView() = 0;
};

/// A member of another guild.
class GuildDetailsCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setData(guild::GuildUserBasics* member);

private:
    Member<Label> m_name{this, "guild_name"};
    Member<BitmapLabel> m_level{this, "guild_level"};
    Member<Label> m_knighthood{this, "guild_knighthood"};
    Member<Node> m_pBossMark{this, "m_pBossMark"};
    Member<Node> m_pViceMark{this, "m_pViceMark"};
};

/// Another guild with its members. It is kept and shows one guild after another:
///
///     m_delegate->openGuildDetail(m_details);
///     m_details->showGuild(guildId, rank);
class GuildDetailsView : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;

    // The delegate is not stored: taps on m_cancel go straight to it. The layer does not remove
    // itself, so the delegate has to do that.
    void setDelegate(GuildDetailsViewDelegate* delegate) {
        whenTapped(m_cancel, delegate, &GuildDetailsViewDelegate::closeGuildDetailsView);
    }
    /// Fetches the guild, unless it is known.
    void showGuild(unsigned guildId, unsigned rank);

private:
    void setGuildID(unsigned guildId);
    void setRank(unsigned rank) { setLabel(m_rank, rank); }
    void updateView();
    // A null guild leaves everything as it is. Null members go with the blank guild that
    // setGuildID passes.
    void fillWith(const guild::GuildInfo* guild, eng::Array* members);

    // 0 until the first showGuild.
    unsigned m_guildId = 0;
    // The members behind the rows of m_list; after replacing them the list must be reloaded.
    Ref<eng::Array> m_members;
    Ref<DTableView> m_list;
    Ref<DMarqueeView> m_news;

    Member<MenuItem> m_cancel{this, "guild_cancel"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<BitmapLabel> m_level{this, "guild_level"};
    Member<BitmapLabel> m_rank{this, "guild_rank"};
    Member<BitmapLabel> m_count{this, "guild_count"};
    Member<Label> m_name{this, "guild_name"};
    Member<RichLabelTTF> m_announcement{this, "guild_announcement"};
    Member<Node> m_pMarqueeContainer{this, "m_pMarqueeContainer"};
};
