/*
 * Supplies the bet list with what is particular to this server's cup: its bracket pages, its first
 * round, its costs and hours. It also keeps the bets left and the lanterns held up to date.
 */
#include "scenes/game/match/MatchGuessListView.h"

#include <algorithm>

#include "managers/DataManager.h"
#include "model/item/ItemModel.h"
#include "model/match/MatchModel.h"
#include "model/wish/WishModel.h"
#include "scenes/game/match/MatchGuessView.h"

bool MatchGuessListView::init(MatchDelegate* delegate) {
    if (!BetListView::init(delegate)) return false;
    showIf(m_pServerCost, false);
    m_pTfNum->setPositionX(m_pTfNum->getPositionX() - 25);
    return true;
}

void MatchGuessListView::onEnter() {
    BetListView::onEnter();
    cup()->observeOnScene(this, &MatchGuessListView::updateView, "update betList", "update matchInfo");
    models()->getItemModel()->listenOnScene(this, &MatchGuessListView::updateView, "update itemNum");
}

void MatchGuessListView::updateView() {
    setLabel(m_pTfTimes, cup()->getBetsLeft());
    setLabel(m_pTfItemHas, itemsHeld(WishModel::getSkylightId()));
}

BracketPage* MatchGuessListView::createPage(uint32_t finalNum) const {
    // MatchGuessView takes its init from BracketPage, so that one is named here with the round and
    // the delegate as arguments.
    return eng::create<MatchGuessView>(&BracketPage::init, finalNum, getDelegate());
}

uint32_t MatchGuessListView::getFirstRound() const {
    // A value above kMatchLastEight becomes kMatchLastEight and one below kMatchFinal becomes
    // kMatchFinal, so the list starts at a round that has a bracket page.
    return std::clamp<uint32_t>(cup()->getMatching(), match::kMatchFinal, match::kMatchLastEight);
}

uint32_t MatchGuessListView::getBetCost(uint32_t finalNum) const {
    return cup()->getConfig()->getBetCost(finalNum);
}

std::string MatchGuessListView::getHour(uint32_t finalNum) const {
    return cup()->getConfig()->getMatchEndTime(finalNum);
}
