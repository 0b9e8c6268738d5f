/*
 * Declares a ranking in three layers: cells that draw one record, tables that list the records of
 * one GuildRankType, and the view that hosts them. Word of a chosen guild goes up through
 * GuildRankTableDelegate, which the view itself implements. The view also implements the delegate
 * that closes the guild's details. Both delegate members are weak, so whoever sets one has to keep
 * that object alive.
 */
#pragma once

#include "scenes/game/common/Screen.h"
#include "scenes/game/guild/GuildDelegates.h"
#include "scenes/game/guild/GuildDetailsView.h"

class GuildRankTableDelegate {
public:
    virtual ~GuildRankTableDelegate() = default;
    // Both arguments are unsigned, so the compiler accepts them in the wrong order: the guild's id
    // comes first, its place second.
    virtual void willShowGuildDetails(unsigned guildId, unsigned rank) = 0;
};

enum GuildRankType : unsigned { kRankGuilds, kRankMembers };

/// A guild by its place, or a member by what he has contributed.
class GuildRankCell : public TableCell, public LayoutOwner {
public:
    static GuildRankCell* create(GuildRankType type) {
        return eng::create<GuildRankCell>(&GuildRankCell::initWithType, type);
    }
    bool initWithType(GuildRankType type);
    void setData(Object* record);
    // The number is drawn as passed. A caller that has a zero-based row has to add 1, or first
    // place shows as 0.
    void setRank(unsigned rank) { setLabel(m_rank, rank); }

private:
    Member<BitmapLabel> m_rank{this, "guild_rank_cell_rank"};
    Member<Label> m_name{this, "guild_rank_cell_name"};
    Member<BitmapLabel> m_level{this, "guild_level?"};
    Member<BitmapLabel> m_count{this, "guild_count?"};
    Member<BitmapLabel> m_contribution{this, "guild_contribution?"};
};

/// A tab of the ranking.
class GuildRankTable : public DLayer {
public:
    static GuildRankTable* create(Size size, GuildRankType type) {
        return eng::create<GuildRankTable>(&GuildRankTable::initWithSize, size, type);
    }
    bool initWithSize(Size size, GuildRankType type);
    void onEnter() override;
    /// Hears of taps on guilds.
    void setDelegate(GuildRankTableDelegate* delegate) { m_delegate = delegate; }

private:
    eng::Array* records() const;
    // m_list is empty until the table has been initialised, so this must not run earlier.
    void updateView() { m_list->reloadData(); }
    void touchRow(unsigned index);

    // Weak, because a strong reference back to a host that holds this table would be a cycle that
    // frees neither.
    WeakRef<GuildRankTableDelegate> m_delegate;
    GuildRankType m_type = kRankGuilds;
    Ref<DTableView> m_list;
};

/// The best guilds, and the own guild's members by contribution.
class GuildRankView : public DLayer,
                      public LayoutOwner,
                      public GuildDetailsViewDelegate,
                      public GuildRankTableDelegate {
public:
    bool init() override;
    void onEnter() override;

    void setDelegate(GuildRankViewDelegate* delegate);
    void willShowGuildDetails(unsigned guildId, unsigned rank) override;
    // m_details still holds the view after it leaves its parent, so the details may call this from
    // their own button handler without being destroyed midway.
    void closeGuildDetailsView() override { m_details->removeFromParent(); }

private:
    void updateView();

    WeakRef<GuildRankViewDelegate> m_delegate;
    Ref<GuildDetailsView> m_details;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pTableNode{this, "m_pTableNode"};
    Member<ImageMenuItem> m_cancel{this, "guild_cancel"};
    Member<BitmapLabel> m_pGuildRank{this, "m_pGuildRank"};
};
