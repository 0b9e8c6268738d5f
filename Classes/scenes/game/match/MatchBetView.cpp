/*
 * The bet popup for the cup of this server: shows rates, cost and lanterns held, and sends the bet
 * or asks for the replay. onEnter fills in what stays fixed and subscribes; after that the match,
 * the bet list and the items each refresh their own part. The buttons depend on whether a bet
 * exists and whether there is a winner.
 */
#include "scenes/game/match/MatchBetView.h"

#include "core/Log.h"
#include "managers/DataManager.h"
#include "model/item/ItemModel.h"
#include "model/match/MatchModel.h"
#include "model/wish/WishModel.h"
#include "network/HttpClient.h"

bool MatchBetView::init() {
    if (!CupBetPopup::init()) return false;
    for (Node* caption : m_pzc) showIf(caption, true);
    hideAll(m_pRateN);
    hideAll(m_pserverN);
    showIf(m_pTipRight, false);
    return true;
}

void MatchBetView::onEnter() {
    DLayer::onEnter();
    // Everything below reads the match, so without one the popup subscribes to nothing.
    if (!eng::check(getVSInfo(), "a bet needs its match")) return;
    setLabel(m_pTfItemCost, cup()->getConfig()->getBetCost(getVSInfo()->finalNum));
    showPlayers();
    getVSInfo()->observeOnScene(this, &MatchBetView::updateVSInfo, "update vs info", "match replay");
    cup()->listenOnScene(this, &MatchBetView::updateBetView, "update betList");
    models()->getItemModel()->observeOnScene(this, &MatchBetView::updateItemView, "update itemNum");
}

void MatchBetView::updateVSInfo() {
    for (Place place : {kLeft, kRight}) setLabel(m_pTfRates[place], "%u%%", playerAt(place).rate);
    showIf(m_pReplayMenu, getVSInfo()->winUser != match::kVSNone);
    showReplay();
    updateBetView();
}

void MatchBetView::updateBetView() {
    auto* bet = cup()->getBetInfo(getVSInfo()->finalNum, getVSInfo()->mid);
    showBet(bet ? bet->betUser : match::kVSNone);
    // One bet for each match, and none after it is decided: either condition hides both buttons.
    for (Node* button : m_pBetBtns) showIf(button, !bet && getVSInfo()->winUser == match::kVSNone);
}

void MatchBetView::updateItemView() {
    setLabel(m_pTfItemHas, itemsHeld(WishModel::getSkylightId()));
}

// The tags come from the layout: 0 left, 1 right, 2 the replay. Other tags do nothing.
void MatchBetView::menuCallBack(Object* item) {
    switch (tagOf(item)) {
        case 0:
            return betLeft();
        case 1:
            return betRight();
        case 2:
            return watch();
    }
}

void MatchBetView::bet(int32_t side) {
    const uint32_t lantern = WishModel::getSkylightId(), held = itemsHeld(lantern);
    // The limit comes before the price, so a player with no bets left is not sent to get lanterns.
    if (cup()->getBetsLeft() == 0) return tip("GuessingUseUp");
    // The test for 0 matters when the cost is 0: 0 < 0 is false, yet a player without lanterns is
    // still stopped.
    if (held == 0 || held < cup()->getConfig()->getBetCost(getVSInfo()->finalNum))
        return postToGame("not enough items", eng::Integer::create(int32_t(lantern)));
    gameServer()->doCupBet(getVSInfo()->finalNum, getVSInfo()->mid, uint32_t(side));
    // Comes last, since the request still reads the match from this popup. It closes without
    // waiting for the answer.
    removeFromParent();
}

void MatchBetView::watch() {
    gameServer()->getCupMatchReplay(getVSInfo()->finalNum, getVSInfo()->mid);
    prepareSettlement();
}
