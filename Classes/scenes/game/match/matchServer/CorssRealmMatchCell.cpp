/*
 * Draws the matches of the cup of all servers as rows, and the headings of their rounds. The state
 * of the round comes from the cup model at each drawing and each tap; it picks both the caption of
 * the button and what a tap does.
 */
#include "scenes/game/match/matchServer/CorssRealmMatchCell.h"

#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/matchserver/MatchServerModel.h"
#include "model/settlement/SettlementModel.h"

using marchServer::TurnState;

namespace {

// Cheering is offered in both of these states; whether it is allowed is asked separately on a tap.
bool isBeforeFight(TurnState state) {
    return state == TurnState::Undrawn || state == TurnState::Betting;
}

}  // namespace

bool CorssRealmMatchCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_beisai/SN_kfbeisai_vs_cell")) return false;
    whenTapped(m_pBtn, this, &CorssRealmMatchCell::menuItemCallBack);
    return true;
}

void CorssRealmMatchCell::setMatchInfo(match::VSInfo* match) {
    m_match = match;
    updateCellView();
}

void CorssRealmMatchCell::updateCellView() {
    // Only same1 decides. If both players are from here, player1 keeps the left; if same1 is
    // unset, player2 takes it.
    const Place first = m_match->same1 ? kLeft : kRight, second = m_match->same1 ? kRight : kLeft;
    showPlayer(first, *m_match->player1, m_match->server1, m_match->same1);
    showPlayer(second, *m_match->player2, m_match->server2, m_match->same2);

    const TurnState state = crossCup()->getMatchTurn(m_match->finalNum);
    showIf(m_pzhuwei, isBeforeFight(state));
    // A watched match offers its replay even while the round is being fought, so this caption and
    // the next exclude each other.
    showIf(m_pLive, state == TurnState::Fighting && !m_match->watched);
    showIf(m_pReplay, state == TurnState::Over || m_match->watched);
}

/// Nothing is told of a side that would give away a fight which the player has not watched.
void CorssRealmMatchCell::showPlayer(Place place, const match::VSPlayer& player, const std::string& server,
                                     bool isOwn) {
    const bool isShown = player.isShown;
    const match::OppDesp& look = *player.desp;
    showIf(m_pWins[place], isShown && player.isWin);
    showIf(m_pFails[place], isShown && player.isLose);
    showIf(m_pOwns[place], isShown && isOwn);
    setLabel(m_pNames[place], isShown ? look.name : "");
    setLabel(m_pTfLevels[place], isShown ? std::to_string(look.lv) : "");
    setLabel(m_pServers[place], isShown ? server : "");
    fill(m_pHeadContainers[place], isShown ? resources()->getWarriorIcon40PForMatch(int(look.lid)) : nullptr);
}

void CorssRealmMatchCell::menuItemCallBack() {
    // The state is asked anew, since it may have moved on after the row was drawn.
    if (!isBeforeFight(crossCup()->getMatchTurn(m_match->finalNum))) {
        crossCup()->WatchBattle(m_match->finalNum, m_match->mid);
        return models()->getSettlementModel()->setSettlementInfoMatch(m_match);
    }
    if (!crossCup()->canCheerByF(m_match->finalNum)) return tip("cannotcheer");
    if (m_delegate) m_delegate->showMatchCheer(m_match);
}

// A finalNum of 3 looks up the turn with code 4. Without a turn the number stays as it was and the
// time reads 00:00; an hour of 9 reads 09:00.
void ServerMatchWheelCell::setFinalNum(uint32_t finalNum) {
    const marchServer::Turn* turn = marchServer::findTurn(finalNum + 1);
    if (turn) setLabel(m_pWheelTTF, turn->number);
    setLabel(m_pTimeTTF, "%02d:00", turn ? configInt(turn->hourKey) : 0);
}
