#include "scenes/game/match/MatchGuessView.h"

#include "managers/DataManager.h"
#include "model/match/MatchModel.h"

void MatchGuessView::onEnter() {
    BracketPage::onEnter();
    models()->getMatchModel()->observeOnScene(this, &MatchGuessView::updateVS, "update VSList");
    models()->getMatchModel()->listenOnScene(this, &MatchGuessView::updateBet, "update betList");
}

void MatchGuessView::collectMatches(eng::Array* matches) const {
    models()->getMatchModel()->getVSListByFinalNum(getFinalNum(), matches);
}

int32_t MatchGuessView::getSideBetOn(const match::VSInfo& match) const {
    auto* bet = models()->getMatchModel()->getBetInfo(match.finalNum, match.mid);
    return bet ? bet->betUser : match::kVSNone;
}
