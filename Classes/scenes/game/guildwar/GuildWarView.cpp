/*
 * Runs the main page of the guild war, which shows either a paged ranking or the matches of a
 * chosen round. updateView picks between the two when the phase is observed, and each branch hides
 * what belongs to the other and asks the model for its data. Answers come back as events that
 * refill the table. Tables are made when first needed and kept, one for the ranking and one per
 * round, so switching rounds later means showing another table and reloading it.
 */
#include "scenes/game/guildwar/GuildWarView.h"

#include <algorithm>

#include "model/guildwar/GuildWarModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/guildwar/GuildWarCell.h"
#include "scenes/game/guildwar/GuildWarLists.h"
#include "scenes/game/guildwar/GuildWarRule.h"

using namespace guildwar;

namespace {

constexpr unsigned kPageSize = 10;
constexpr Size kRankSize{581, 138}, kMatchSize{620, 125};

}  // namespace

bool GuildWarView::init() {
    if (!DLayer::init() ||
        !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghuijingyingzhan/sn_banghuijingyingzhan"))
        return false;
    whenTapped(m_pMenuPick, this, &GuildWarView::callBackPick);
    whenTapped(m_pBtnRule, this, &GuildWarView::callBackRule);
    whenTapped(m_pBtnPrize, this, &GuildWarView::callBackPrize);
    whenTapped(m_pBtnLastWeek, this, &GuildWarView::callBackReport);
    // A tap ends the selected look of today's.
    for (MenuItem* point : m_pBtnPoints) whenTapped(point, this, &GuildWarView::updatePoints);
    return true;
}

void GuildWarView::onEnter() {
    DLayer::onEnter();
    guildWar()->listenOnScene(this, &GuildWarView::updateRankList, "GUILDWAR_GET_RANK");
    guildWar()->listenOnScene(this, &GuildWarView::updateMatchList, "GUILDWAR_GET_MATCH");
    guildWar()->observeOnScene(this, &GuildWarView::updateView, "GUILDWAR_PHASE");
}

void GuildWarView::updateView() {
    updatePoints();
    GuildWarModel::isFighting() ? showFighting() : showWaiting();
}

void GuildWarView::updatePoints() {
    // The points count from 0, so a weekday of 3 marks the point at index 2. The day is taken from
    // the server's time, not the device's.
    selectOnly(m_pBtnPoints, TimeUtil::getWeekday(serverTime()) - 1);
}

// --- before the war: the ranking ---

void GuildWarView::showWaiting() {
    showIf({m_pNodePick, m_pNodeFooter, m_pVS}, false);
    hideAll(m_matchTables);
    showRounds(false);
    // Made on the first visit and kept, since this method can run again with each change of phase.
    if (!m_rankTable) {
        m_rankTable = addMixedList<DLoadingTableView>(
            shortened(m_pTableContainer), kRankSize, [] { return guildWar()->getGuildRankArray()->count(); },
            [](TableView* table, unsigned i) {
                auto cell = table->reuseOrCreate<GuildWarCell>(kGuildWarRankRow);
                cell->setRankData(guildWar()->getGuildRankArray()->at<guildboss::GuildBossBasic>(i), i + 1);
                return cell;
            });
        m_rankTable->setLoadingDelegate(this);
        m_rankTable->setPageSize(kPageSize);
    }
    showIf(m_rankTable, true);
    // Asks with false here and with true in startLoading, where the player has scrolled on for
    // more rows.
    guildWar()->getGuildRankList(false);
}

void GuildWarView::updateRankList() {
    // The event can come while the war is on and the ranking has not been built.
    if (!m_rankTable) return;
    m_rankTable->reloadData();
    m_rankTable->endLoading();
}

void GuildWarView::startLoading() {
    guildWar()->getGuildRankList(true, {this, &GuildWarView::onPage});
}

// --- the war: the bracket ---

void GuildWarView::showFighting() {
    showIf(m_pNodeFooter, true);
    showIf(m_rankTable, false);
    showPickButton();
    showRounds(true);
    // The bracket is not drawn here: the answer leads to updateMatchList, which chooses the round.
    guildWar()->getMatch();
}

/// The stages of the week, with the one that is fought in this hour.
void GuildWarView::showRounds(bool areFought) {
    for (size_t i = 0; i < kRoundCount; ++i)
        showEither(m_pPeriodsNow[i], m_pPeriods[i], areFought && GuildWarModel::isRoundNow(kRounds[i]));
}

void GuildWarView::showPickButton() {
    showIf(m_pNodePick, guildWar()->canPick());
}

void GuildWarView::updateMatchList() {
    const MatchRound round = GuildWarModel::getShownRound();
    // With no round to show, the tables stay as they are, but the pick button is still brought up
    // to date.
    if (round != kRoundNone) showRound(round);
    showPickButton();
}

void GuildWarView::callBackFooter(Object* button) {
    const int number = tagOf(button);
    // The footer's tags count from 1, so tag 1 opens kRounds[0]. Tags outside the range are
    // ignored.
    if (number >= 1 && number <= int(kRoundCount)) showRound(kRounds[size_t(number) - 1]);
}

void GuildWarView::showRound(MatchRound round) {
    // The position in kRounds is the index into the tables, matches and buttons. The round must be
    // one of kRounds, or the index would lie past their ends.
    const auto shown = size_t(std::ranges::find(kRounds, round) - kRounds.begin());
    // Later rounds have lower values, so this holds for the round of 4 and those after it.
    const bool isLate = round <= kRoundOf4;
    // Stored before the table is made, because addMatches hands this array to the new table.
    m_matches[shown] = guildWar()->getMatchInfoByRound(round);
    if (!m_matchTables[shown]) m_matchTables[shown] = addMatches(shown);
    showOnly(m_matchTables, int64_t(shown));
    selectOnly(m_pBtnRounds, int64_t(shown));
    showIf(m_pVS, isLate);
    m_matchTables[shown]->reloadData();
    // The few matches of the late rounds stand below the cup.
    if (isLate) m_matchTables[shown]->setContentOffset({0, round == kRoundFinal ? 100.f : 0.f});
}

DTableView* GuildWarView::addMatches(size_t round) {
    DTableView* table = addList<GuildWarMatchCell>(shortened(m_pMatchContainer), kMatchSize, m_matches[round],
                                                   [this](GuildWarMatchCell* cell, MatchInfo* match) {
                                                       // Passed on at each filling rather than once, so the
                                                       // rows get the delegate the view has at that time.
                                                       cell->setDelegate(m_delegate);
                                                       cell->setData(match);
                                                   });
    // The late rounds must keep the offset that showRound gives them, so their tables do not
    // scroll.
    table->setScrollEnabled(kRounds[round] > kRoundOf4);
    return table;
}

// --- popups ---

void GuildWarView::callBackPick() {
    game()->openPopup(eng::create<GuildWarPick>());
}

void GuildWarView::callBackRule() {
    game()->openPopup(eng::create<GuildWarRule>());
}

void GuildWarView::callBackPrize() {
    game()->openPopup(eng::create<GuildWarPrize>());
}

void GuildWarView::callBackReport() {
    game()->openPopup(eng::create<GuildWarReport>());
}
