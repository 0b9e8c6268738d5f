#include "scenes/game/match/matchServer/MatchServerGuessView.h"

#include "managers/DataManager.h"
#include "model/matchserver/MatchServerModel.h"

void MatchServerGuessView::onEnter() {
    BracketPage::onEnter();
    auto* cup = models()->getMatchServerModel();
    cup->observeOnScene(this, &MatchServerGuessView::updateVS, "d_event_match_server_data_update");
    cup->listenOnScene(this, &MatchServerGuessView::updateBet, "d_event_matchserver_update_betlist");
}

void MatchServerGuessView::collectMatches(eng::Array* matches) const {
    match::collectRound(models()->getMatchServerModel()->getCrossMatchTable(), getFinalNum(), matches);
}

int32_t MatchServerGuessView::getSideBetOn(const match::VSInfo& match) const {
    auto* bet = models()->getMatchServerModel()->getBetInfo(match.finalNum, match.mid);
    return bet ? int32_t(bet->winner) : match::kVSNone;
}
