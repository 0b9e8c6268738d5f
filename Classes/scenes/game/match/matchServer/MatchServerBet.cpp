/*
 * Shows a match with its odds and servers, and sends the player's bet on it. setData draws the
 * match and asks for its cheers before the popup enters the scene; from then on events of the cup
 * redraw the bet or bring a new record of the match. The bet itself is read from the cup model
 * each time and not kept here.
 */
#include "scenes/game/match/matchServer/MatchServerBet.h"

#include "core/Log.h"
#include "model/matchserver/MatchServerModel.h"

namespace {

/// With one digit behind the point, never rounded up.
std::string oddsText(double odds) {
    // The format writes six digits and the cut leaves one: 1.96 becomes 1.960000 and then 1.9,
    // where rounding would give 2.0.
    const std::string text = eng::format("%f", odds);
    return text.substr(0, text.find('.') + 2);
}

}  // namespace

bool MatchServerBet::init() {
    if (!CupBetPopup::init()) return false;
    hideAll(m_pzc);
    showIf(m_pTipLeft, false);
    for (auto* captions : {&m_pRateN, &m_pserverN})
        for (Node* caption : *captions) showIf(caption, true);
    return true;
}

void MatchServerBet::hideBets() const {
    hideAll(m_pBetBtns);
    hideAll({m_pReplayMenu, m_pTipBox});
}

void MatchServerBet::setData(match::VSInfo* match) {
    // Setting the same match again costs no second request.
    if (match == getVSInfo()) return;
    setMatch(match);
    updateView();
    crossCup()->getHttpCheerInfo(match->finalNum, match->mid);
}

void MatchServerBet::onEnter() {
    DLayer::onEnter();
    // The handlers below read the match, so without one none of them is registered.
    if (!eng::check(getVSInfo(), "a bet needs its match")) return;
    crossCup()->observeOnScene(this, &MatchServerBet::updateBetView, "d_event_matchserver_update_betlist");
    crossCup()->listenOnScene(this, &MatchServerBet::updateMatch, "d_event_match_server_data_update");
    showReplay();
}

/// The cup has gone on, and its matches have new records.
void MatchServerBet::updateMatch() {
    const uint32_t finalNum = getVSInfo()->finalNum, mid = getVSInfo()->mid;
    match::VSInfo* match = crossCup()->getCrossMatchTableInfo(finalNum, mid);
    // The round and the number find the match again in its new record, first in the table and then
    // among the other matches. If neither has it, the old record stays in use.
    if (!match) match = crossCup()->getMatchInfo(finalNum, mid);
    if (!match) return;
    setMatch(match);
    updateView();
    updateBetView();
    showReplay();
}

void MatchServerBet::updateView() const {
    const match::VSInfo& match = *getVSInfo();
    setLabel(m_pTfItemCost, crossCup()->getBetCost(match.finalNum));
    showPlayers();
    for (Place place : {kLeft, kRight}) {
        const bool isShown = playerAt(place).isShown;
        setLabel(m_pServerTTF[place], isShown ? match.getServer(sideAt(place)) : "");
        showIf(m_pOwn[place], isShown && match.isFromHere(sideAt(place)));
        // The odds do not depend on isShown, so they also stand beside a hidden player.
        setLabel(m_pTfRates[place], oddsText(match.getOdds(sideAt(place))));
    }
}

void MatchServerBet::updateBetView() {
    auto* bet = crossCup()->getBetInfo(getVSInfo()->finalNum, getVSInfo()->mid);
    // Without a bet record kVSNone is passed, which is neither of the two sides.
    showBet(bet ? int32_t(bet->winner) : match::kVSNone);
    // This reads the visibility of m_pImgBeted, so showBet has to come first.
    for (Place place : {kLeft, kRight}) showIf(m_pBete[place], !m_pImgBeted[place]->isVisible());
}

void MatchServerBet::bet(int32_t side) {
    // With too few points for the cost of this round no request goes out.
    if (lacksPoints(crossCup()->getBetCost(getVSInfo()->finalNum))) return;
    crossCup()->getHttpCrossCupBet(getVSInfo()->finalNum, getVSInfo()->mid, uint32_t(side));
}

void MatchServerBet::watch() {
    crossCup()->WatchBattle(getVSInfo()->finalNum, getVSInfo()->mid);
    prepareSettlement();
}
