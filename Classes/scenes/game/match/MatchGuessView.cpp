/*
 * Feeds a bracket page from this server's cup, placing the matches anew when their list changes
 * and the marks when the bets do.
 */
#include "scenes/game/match/MatchGuessView.h"

#include "model/match/MatchModel.h"

void MatchGuessView::onEnter() {
    BracketPage::onEnter();
    cup()->observeOnScene(this, &MatchGuessView::updateVS, "update VSList");
    cup()->listenOnScene(this, &MatchGuessView::updateBet, "update betList");
}

void MatchGuessView::collectMatches(eng::Array* matches) const {
    cup()->getVSListByFinalNum(getFinalNum(), matches);
}

int32_t MatchGuessView::getSideBetOn(const match::VSInfo& match) const {
    auto* bet = cup()->getBetInfo(match.finalNum, match.mid);
    // Without a bet the answer is kVSNone, which names neither player.
    return bet ? bet->betUser : match::kVSNone;
}
