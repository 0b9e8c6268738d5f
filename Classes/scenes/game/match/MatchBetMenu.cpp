/*
 * Turns a match and the player's bet on it into one state, Bet, and shows the buttons that fit it.
 * For the cup of one server the menu listens to both records and refreshes itself. For the cup of
 * all servers it only takes a snapshot, so setServerVsInfo must be called again after a change.
 * Both ways end in show, which alone decides what is visible.
 */
#include "scenes/game/match/MatchBetMenu.h"

#include "model/match/MatchModel.h"
#include "model/matchserver/MatchServerModel.h"

void MatchBetMenu::whenAnyTapped(const eng::SenderCallback& function, int tag) const {
    for (Node* button : NodeList{m_pBetMenuItem, m_pViewMenuItem, m_pRewardMenuItem, m_pBgMenuItem})
        whenTapped(button, function, tag);
}

template <class Record>
void MatchBetMenu::follow(Ref<Record>& followed, Record* record, const char* name) {
    // The old record is let go first; otherwise a menu given another match would still be
    // refreshed by the former one.
    if (followed) followed->removeAllObservers(this);
    followed = record;
    if (record) record->listenOnScene(this, &MatchBetMenu::updateView, name);
}

void MatchBetMenu::setVSInfo(match::VSInfo* match) {
    follow(m_match, match, "match replay");
    // Without a bet there is nothing to follow, so one placed later is picked up only by another
    // call of setVSInfo.
    follow(m_bet, match ? cup()->getBetInfo(match->finalNum, match->mid) : nullptr, "update betInfo");
    updateView();
}

void MatchBetMenu::setServerVsInfo(match::VSInfo* match) {
    m_match = match;
    enableIf(m_pRewardMenuItem, true);
    show(getServerBet());
}

void MatchBetMenu::updateView() {
    show(getBet());
}

MatchBetMenu::Bet MatchBetMenu::getBet() const {
    if (!m_bet) return Bet::None;
    switch (m_bet->result) {
        case match::BetInfo::kOpen:
            return Bet::Placed;
        case match::BetInfo::kLost:
            return Bet::Lost;
        case match::BetInfo::kWon:
            // A won bet counts as Won until its status is set, which swaps the reward button for
            // the rewarded mark.
            return m_bet->status ? Bet::Rewarded : Bet::Won;
        default:
            // No condition in show asks for Unknown, so such a bet shows no button, except while
            // the fight is news.
            return Bet::Unknown;
    }
}

MatchBetMenu::Bet MatchBetMenu::getServerBet() const {
    auto* bet = m_match ? crossCup()->getBetInfo(m_match->finalNum, m_match->mid) : nullptr;
    if (!bet) return Bet::None;
    if (m_match->winUser == match::kVSNone) return Bet::Placed;
    return int32_t(bet->winner) == m_match->winUser ? Bet::Won : Bet::Lost;
}

// Example: the bet is lost, but the fight is not yet watched. isNews turns Lost into Placed, so
// the view button and m_pBeted show and m_pFailed stays hidden. Once watched is set, the same bet
// shows m_pFailed and the view button goes.
void MatchBetMenu::show(Bet bet) const {
    const bool isKnown = m_match && m_match->arePlayersShown();
    const bool isFought = isKnown && m_match->winUser != match::kVSNone;
    const bool isNews = isFought && !m_match->watched;
    // While the player has not seen the fight, his bet must not tell him how it ended.
    if (!isKnown)
        bet = Bet::None;
    else if (isNews && bet != Bet::None)
        bet = Bet::Placed;

    showIf(m_pBetMenuItem, bet == Bet::None && !isFought);
    // While the players are not known yet, the button is visible but disabled.
    enableIf(m_pBetMenuItem, isKnown);
    for (Node* button : NodeList{m_pViewMenuItem, m_pBgMenuItem}) enableIf(button, true);
    showIf(m_pViewMenuItem, isNews || (bet == Bet::None && isFought));
    showIf(m_pRewardMenuItem, bet == Bet::Won);
    showIf(m_pBgMenuItem, bet == Bet::Placed || bet == Bet::Lost || bet == Bet::Rewarded);
    showIf(m_pBeted, bet == Bet::Placed);
    showIf(m_pFailed, bet == Bet::Lost);
    showIf(m_pRewarded, bet == Bet::Rewarded);
}
