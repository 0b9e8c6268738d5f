/*
 * Declares the guild list, its row, and the interface between them. A row knows its guild and rank
 * but sends nothing itself: it reports taps to GuildJoinCellDelegate, which the view implements.
 * The view is also the delegate of the loading list, the search box and the details layer, so
 * paging, searching and closing the details all come back to it.
 */
#pragma once

#include "components/DLoadingTableView.h"
#include "model/guild/GuildInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/guild/GuildDelegates.h"
#include "scenes/game/guild/GuildDetailsView.h"
#include "scenes/game/guild/GuildSearchView.h"

class GuildJoinCellDelegate {
public:
    virtual ~GuildJoinCellDelegate() = default;
    // These numbers are sent to the server as they are, so they must not be renumbered.
    enum Act : int { kApply = 1, kWithdraw = 2 };
    virtual void willApplyForTheGuild(unsigned guildId, int act) = 0;
    virtual void willShowGuildDetails(unsigned guildId, unsigned rank) = 0;
};

/// A guild that the player may apply to.
class GuildJoinCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setDelegate(GuildJoinCellDelegate* delegate) { m_delegate = delegate; }
    // Must come before any tap, as both handlers read m_guild without checking it for null.
    void setData(guild::GuildBasics* guild);
    void setRank(unsigned rank);

private:
    // Sets the mark that callBackApply reads later, as well as the captions.
    void setApplied(bool applied);
    void callBackApply();
    void callBackDetails();

    // Null is allowed; taps then do nothing.
    WeakRef<GuildJoinCellDelegate> m_delegate;
    Ref<guild::GuildBasics> m_guild;
    // Kept only to be passed on when the details are opened; it counts from 1 once the list has
    // set it.
    unsigned m_rank = 0;

    Member<Node> m_pContainer{this, "m_pContainer"};
    // Its visibility doubles as the row's record of whether the player has applied.
    Member<Node> m_applied{this, "guild_join_cell_applied"};
    Member<Node> m_applyCaption{this, "guild_font_apply"};
    Member<Node> m_cancelCaption{this, "guild_font_cancel"};
    Member<BitmapLabel> m_place{this, "guild_join_cell_rank"};
    Member<BitmapLabel> m_level{this, "guild_join_cell_level"};
    Member<BitmapLabel> m_count{this, "guild_join_cell_count"};
    Member<Label> m_name{this, "guild_join_cell_name"};
    Member<MenuItem> m_pButtonDetails{this, "m_pButtonDetails"};
    Member<DButton> m_apply{this, "guild_join_cell_apply"};
    Member<DButton> m_cancel{this, "guild_join_cell_cancel"};
};

/// The guilds of the server, page by page, or those that a search has found.
class GuildJoinView : public DLayer,
                      public LayoutOwner,
                      public GuildJoinCellDelegate,
                      public GuildSearchViewDelegate,
                      public GuildDetailsViewDelegate,
                      public DLoadingTableViewDelegate,
                      public eng::EditBoxDelegate {
public:
    bool init() override;
    void onEnter() override;
    void setDelegate(GuildJoinViewDelegate* delegate) { m_delegate = delegate; }

    void willApplyForTheGuild(unsigned guildId, int act) override;
    void willShowGuildDetails(unsigned guildId, unsigned rank) override;
    // Takes the layer off the screen only; m_details still holds it for the next guild. The layer
    // exists by then, since the view becomes its delegate only after creating it.
    void closeGuildDetailsView() override { m_details->removeFromParent(); }
    void searchGuildWithName(std::string_view name) override;
    // Nothing to close: the search box is part of this view's own layout.
    void closeGuildSearchView() override {}
    void startLoading() override;
    // Finishing the text starts no search; that takes a tap on m_search.
    void editBoxReturn(eng::EditBox*) override {}

private:
    void getGuildList();
    void updateView();
    // Takes no answer and only ends the list's loading state; the rows are redrawn by updateView.
    void onPage() { m_list->endLoading(); }
    void onSearchAnswer(const Json::Value& request, const Json::Value& answer);
    void onApplyAnswer(const Json::Value& request, const Json::Value& answer);
    void callBackSearch();
    void callBackCancel();

    WeakRef<GuildJoinViewDelegate> m_delegate;
    Ref<DLoadingTableView> m_list;
    Ref<DEditBox> m_searchName;
    // Created when details are first asked for, then reused.
    Ref<GuildDetailsView> m_details;
    /// How many guilds there were when the last page was asked for.
    size_t m_pageStart = 0;
    // Set by getGuildList and cleared by the next updateView.
    bool m_scrollToTop = false;

    Member<DButton> m_search{this, "guild_search"};
    Member<DButton> m_cancel{this, "guild_cancel"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pBoxContainer{this, "m_pBoxContainer"};
    Member<ImageMenuItem> m_pMenuList{this, "m_pMenuList"};
};
