/*
 * Draws a match from the flags in its own record and sends the requests for its prize and its
 * replay. When the award status of the record changes, the row is drawn again from the same flags.
 */
#include "scenes/game/match/MatchViewCell.h"

#include "managers/DataManager.h"
#include "model/settlement/SettlementModel.h"
#include "network/HttpClient.h"

bool MatchViewCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_beisai/SN_beisai_saichang_cell")) return false;
    whenTapped(m_pBtnAward, this, &MatchViewCell::awardCallback);
    whenTapped(m_pBtnWatch, this, &MatchViewCell::replayCallback);
    return true;
}

void MatchViewCell::setMatchInfo(match::MatchInfo* match) {
    // What may be shown of a match changes with the clock too.
    if (m_match == match) return updateCellView();
    showRecord(m_match, match, this, &MatchViewCell::updateCellView, "update match award status");
}

void MatchViewCell::updateCellView() {
    // Setting null on a row that has no match also leads here, as the two are equal.
    if (!m_match) return;
    const match::OppDesp& opponent = *m_match->oppDesp;
    fill(m_pHeadContainer, resources()->getWarriorIcon50PForList(int(opponent.getAvatarId())));
    setLabel(m_pTfName, opponent.name);
    setLabel(m_pTfLevel, opponent.lv);

    // A prize needs a watched match, a win and a status of 0. An unwatched win shows neither
    // image, just the button for the fight; a watched win with status 1 shows the win and that
    // button.
    const bool isKnown = m_match->isWatched, hasPrize = isKnown && m_match->win && !m_match->status;
    showIf(m_pImgWin, isKnown && m_match->win);
    showIf(m_pImgLose, isKnown && !m_match->win);
    showEither(m_pNodeAward, m_pNodeWatch, hasPrize);
}

void MatchViewCell::awardCallback() {
    gameServer()->getCupMatchPrize(m_match->finalNum, m_match->mid);
}

void MatchViewCell::replayCallback() {
    gameServer()->getCupMatchReplay(m_match->finalNum, m_match->mid);
    models()->getSettlementModel()->setSettlementInfoMatch(m_match);
}
