/*
 * Root of both cups: builds a tab for each, asks the server for fresh cup data when the cup's time
 * has run out, and opens rules and bets over the pages. Buttons of the layout change the page
 * inside the chosen tab, and updateButtons must follow each such change. Pages reach the popups
 * through the delegate calls, which look a match up by its numbers or take it directly, fill the
 * popup and hand it to m_popups.
 */
#include "scenes/game/match/Match.h"

#include <utility>

#include "model/match/MatchModel.h"
#include "model/matchserver/MatchServerModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/match/MatchBetView.h"
#include "scenes/game/match/MatchRuleView.h"
#include "scenes/game/match/matchServer/MatchServerBet.h"
#include "scenes/game/match/matchServer/MatchServerCheer.h"

namespace {

constexpr TabLook kTabs{kBigTabs.normal, kBigTabs.selected, 50, 0, 18};

}  // namespace

bool Match::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_beisai/SN_beisai_saichang")) return false;
    m_popups = addDetails(this);
    m_popups->setPositionY(heightShortfall() / 2);

    m_cup = MatchInfoView::create(this);
    m_crossCup = MacthInfoServerView::create(this);
    m_cup->showMachView();
    m_crossCup->showMachView();
    // The order must be that of TabIndex, since updateButtons compares the selected index with
    // kCup.
    m_tabs = addTabs(
        m_pTabContainer, m_pContainerSize, kTabs,
        {{m_cup, "SN_ui/kuafubeisai/kfbs_btn_cgs.png"}, {m_crossCup, "SN_ui/kuafubeisai/kfbs_btn_jhs.png"}},
        this);
    // The layout itself keeps the area in its place.
    m_tabs->setPositionY(m_pContainerSize->getPositionY());
    return true;
}

void Match::onEnter() {
    DLayer::onEnter();
    cup()->observeOnScene(this, &Match::checkUpdate, "cup goes on");
    cup()->observeOnScene(this, &Match::updateView, "update matchInfo", "update matchList");
    gameCenter()->listenOnScene(this, &Match::checkUpdate, "fetched anew");
}

/// Whoever has nothing to do with the cup yet is shown its rules, once. They do not come over anything that
/// he has chosen to see.
void Match::updateView() {
    // Before the data is synced, a missing sign-up or an empty match list says nothing about the
    // player.
    const bool isNew = cup()->isSynced && !cup()->getIsSigned() && cup()->getMatchInfoCount() == 0;
    const bool isAtMatches = getTab() == m_cup && m_cup->getIndex() == MatchTab::kMatchPage;
    // The exchange stands last so that the flag is spent only when the rules really open. With a
    // popup open, for instance, the chain stops earlier and a later update can still show them.
    if (isNew && isAtMatches && !m_popups->isOpen() && std::exchange(m_showRulesOnce, false)) showMatchRule();
}

void Match::onBackKey() {
    // Back first closes an open popup; only when there was none to close does it leave for home.
    if (!m_popups->close()) game()->NavigateTo(navigation::kNavHome, false, nullptr, true);
}

void Match::checkUpdate() {
    // A time other than 0 returns before the flag is touched. At 0 the exchange raises m_isAsking
    // and returns if it was raised already, so two requests never overlap.
    if (cup()->checkTime() != 0 || std::exchange(m_isAsking, true)) return;
    // Until this is true again, updateView takes nobody for new and the rules page does not
    // refresh its sign-up button.
    cup()->isSynced = false;
    gameServer()->initCup({this, &Match::onCupAnswer});
}

// --- pages ---

MatchTab* Match::getTab() const {
    return m_tabs->getPage<MatchTab>(m_tabs->getSelectedIndex());
}

void Match::SelectTabAtIndex(DTabView*, unsigned) {
    updateButtons();
}

// Works everything out from the selected tab and its page, and keeps no state. With the ranking
// open in the first tab, the match and bet buttons are enabled, and both the rank and the reward
// button are disabled.
void Match::updateButtons() {
    const bool isCup = m_tabs->getSelectedIndex() == kCup;
    const uint32_t page = getTab()->getIndex();
    showEither({m_pRankBtn, m_pRankTxt}, {m_pRewardBtn, m_pRewardTxt}, isCup);
    enableIf(m_pMatchBtn, page != MatchTab::kMatchPage);
    enableIf(m_pMatchBetBtn, page != MatchTab::kGuessPage);
    // Both tabs use kLastPage for their own last page, so isCup decides whose button it concerns.
    enableIf(m_pRankBtn, isCup && page != MatchTab::kLastPage);
    enableIf(m_pRewardBtn, !isCup && page != MatchTab::kLastPage);
}

void Match::showMatches() {
    getTab()->showMachView();
    updateButtons();
}

void Match::showBets() {
    getTab()->showGuessView();
    updateButtons();
}

void Match::showRank() {
    // Goes to m_cup rather than getTab(), because only this cup has a ranking page.
    m_cup->showRankView();
    updateButtons();
}

void Match::showRewards() {
    m_crossCup->showRewardView();
    updateButtons();
}

// --- over the pages ---

void Match::showMatchRule() {
    m_popups->show(MatchRuleView::create(this));
}

void Match::showMatchBetView(uint32_t finalNum, uint32_t mid) {
    match::VSInfo* match = cup()->getVSInfo(finalNum, mid);
    if (!match) return;
    auto popup = eng::create<MatchBetView>();
    // The match goes in before the popup is shown, as the popup reads it on entering the scene.
    popup->setVSInfo(match);
    m_popups->show(popup);
}

void Match::showMatchServerBetView(uint32_t finalNum, uint32_t mid) {
    match::VSInfo* match = crossCup()->getCrossMatchTableInfo(finalNum, mid);
    if (!match) return;
    auto popup = eng::create<MatchServerBet>();
    popup->setData(match);
    m_popups->show(popup);
}

void Match::showMatchCheer(match::VSInfo* match) {
    auto popup = eng::create<MatchServerCheer>();
    popup->setData(match);
    m_popups->show(popup);
}

void Match::signUpCup() {
    // Before today's sign-up hour the player gets only a hint, and no question is asked.
    if (serverTime() < todayAt(cup()->getConfig()->signUpHour)) return tip("EnrollTips");
    DMessageBox::showMessageBox(tr("matchTips"), {this, &Match::doSignUpCup});
}

void Match::doSignUpCup(MessageType answer, DMessageBox*) {
    // Any answer other than OK drops the sign-up without a request.
    if (answer == kMessageTypeOk) gameServer()->signUpCup();
}
