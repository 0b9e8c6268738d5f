/*
 * Feeds a bracket page from the cup model: the matches of its round come from the cross-server
 * table, and the bets from the model's own records, looked up by round and match.
 */
#include "scenes/game/match/matchServer/MatchServerGuessView.h"

#include "model/matchserver/MatchServerModel.h"

void MatchServerGuessView::onEnter() {
    BracketPage::onEnter();
    crossCup()->observeOnScene(this, &MatchServerGuessView::updateVS, "d_event_match_server_data_update");
    crossCup()->listenOnScene(this, &MatchServerGuessView::updateBet, "d_event_matchserver_update_betlist");
}

void MatchServerGuessView::collectMatches(eng::Array* matches) const {
    match::collectRound(crossCup()->getCrossMatchTable(), getFinalNum(), matches);
}

int32_t MatchServerGuessView::getSideBetOn(const match::VSInfo& match) const {
    auto* bet = crossCup()->getBetInfo(match.finalNum, match.mid);
    // Without a bet on this match the answer is kVSNone.
    return bet ? int32_t(bet->winner) : match::kVSNone;
}
