/*
 * Declares the page that moves between the ranking and the bracket, and acts as the loading
 * delegate of its own ranking table. Per-round tables, match arrays, period marks and buttons are
 * parallel arrays that share one index, the place of the round in kRounds.
 */
#pragma once

#include "components/DLoadingTableView.h"
#include "model/guildwar/GuildWarInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/guildwar/GuildWarDelegate.h"

/// The week of the guild war: the ranking until the qualified guilds are known, and then their bracket.
class GuildWarView : public DLayer, public LayoutOwner, public DLoadingTableViewDelegate {
public:
    bool init() override;
    void onEnter() override;
    void startLoading() override;

    void setDelegate(GuildWarDelegate* delegate) { m_delegate = delegate; }

private:
    void updateView();
    void updatePoints();
    void showWaiting();
    void showFighting();
    void showRounds(bool areFought);
    void showPickButton();

    void updateRankList();
    // Ends the loading state without a reload; rows are reloaded in updateRankList. The table
    // exists here, as it is the one that called startLoading.
    void onPage() { m_rankTable->endLoading(); }

    void updateMatchList();
    void showRound(guildwar::MatchRound round);
    // Takes the index in kRounds, unlike showRound, which takes the round itself.
    DTableView* addMatches(size_t round);
    void callBackFooter(Object* button);

    void callBackPick();
    void callBackRule();
    void callBackPrize();
    void callBackReport();

    // Follows the list of rounds, so the arrays below grow with it; the layout must then offer the
    // numbered nodes too.
    static constexpr size_t kRoundCount = guildwar::kRounds.size();

    WeakRef<GuildWarDelegate> m_delegate;
    Ref<DLoadingTableView> m_rankTable;
    // By their place in guildwar::kRounds.
    Ref<DTableView> m_matchTables[kRoundCount];
    // Strong references keep the arrays alive for the tables that read them.
    Ref<eng::Array> m_matches[kRoundCount];

    // Numbered from 0, while the periods and round buttons start at 1.
    Members<MenuItem, 7> m_pBtnPoints{this, "m_pBtnPoint", 0};
    Members<Node, kRoundCount> m_pPeriods{this, "m_pPeriod", 1};
    Members<Node, kRoundCount> m_pPeriodsNow{this, "m_pPeriodNow", 1};
    Member<ImageMenuItem> m_pMenuPick{this, "m_pMenuPick"};
    Member<DButton> m_pBtnRule{this, "m_pBtnRule"};
    Member<DButton> m_pBtnPrize{this, "m_pBtnPrize"};
    Member<DButton> m_pBtnLastWeek{this, "m_pBtnLastWeek"};
    Member<Node> m_pVS{this, "m_pVS"};
    Member<Node> m_pNodePick{this, "m_pNodePick"};
    Member<Node> m_pNodeFooter{this, "m_pNodeFooter"};
    Members<MenuItem, kRoundCount> m_pBtnRounds{this, "m_pBtnRound%d?", 1};
    Member<Node> m_pTableContainer{this, "m_pTableContainer"};
    Member<Node> m_pMatchContainer{this, "m_pMatchContainer"};
    // Ties the name used in the layout to the method, which tells the buttons apart by their tags.
    Callbacks m_callbacks{this, {{"callBackFooter", &GuildWarView::callBackFooter}}};
};
