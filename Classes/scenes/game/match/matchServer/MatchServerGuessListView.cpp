/*
 * Adapts the shared bet list to the cup of all servers. Initialising hides the layout parts this
 * cup does without and turns on the points display, which is redrawn on "update useinfo". The
 * overrides answer by round number, taking prices and turn states from the cup model and the hour
 * from the turn table.
 */
#include "scenes/game/match/matchServer/MatchServerGuessListView.h"

#include "model/ConfigModel.h"
#include "model/matchserver/MatchServerModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/match/matchServer/MatchServerGuessView.h"

namespace {

bool hasBegun(uint32_t finalNum) {
    const marchServer::TurnState state = crossCup()->getMatchTurn(finalNum);
    return state == marchServer::TurnState::Fighting || state == marchServer::TurnState::Over;
}

}  // namespace

bool MatchServerGuessListView::init(MatchDelegate* delegate) {
    if (!BetListView::init(delegate)) return false;
    hideAll({m_pTitleNode, m_pLuopan, m_pTfTimes, m_psyNode});
    showIf({m_pServerCost, m_pBg}, true);
    return true;
}

void MatchServerGuessListView::onEnter() {
    BetListView::onEnter();
    player()->observeOnScene(this, &MatchServerGuessListView::updateView, "update useinfo");
}

void MatchServerGuessListView::updateView() {
    setLabel(m_pTfItemCost, player()->getPoints());
}

BracketPage* MatchServerGuessListView::createPage(uint32_t finalNum) const {
    return eng::create<MatchServerGuessView>(&BracketPage::init, finalNum, getDelegate());
}

uint32_t MatchServerGuessListView::getFirstRound() const {
    // The final is asked first, so the latest begun round wins: with the last four over and the
    // final not begun, the last four is returned. If neither has begun, it is the last eight.
    for (uint32_t finalNum : {match::kMatchFinal, match::kMatchLastFour})
        if (hasBegun(finalNum)) return finalNum;
    return match::kMatchLastEight;
}

uint32_t MatchServerGuessListView::getBetCost(uint32_t finalNum) const {
    return crossCup()->getBetCost(finalNum);
}

std::string MatchServerGuessListView::getHour(uint32_t finalNum) const {
    const marchServer::Turn* turn = marchServer::findTurn(finalNum);
    // A configured hour of 9 gives "09:00"; a round without a turn gives an empty text.
    return turn ? eng::format("%02d:00", configInt(turn->hourKey)) : "";
}
