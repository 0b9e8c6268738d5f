/*
 * Shared half of the popups that open for one cup match: fills in both players, marks the bet and
 * shows whether the fight is still news. The players, the bet marks and the bet buttons go through
 * sideAt, which turns a place on screen into a side of the match, so the match has to be set
 * before any of them is used.
 */
#include "scenes/game/match/CupBetPopup.h"

#include "managers/DataManager.h"
#include "model/settlement/SettlementModel.h"

bool CupBetPopup::init() {
    if (!initWithLayout("SN_ui/ccb/sn_beisai/SN_beisai_xiazhu")) return false;
    whenTapped(m_pButtonLeft, this, &CupBetPopup::betLeft);
    whenTapped(m_pButtonRight, this, &CupBetPopup::betRight);
    whenTapped(m_pButtonMiddle, this, &CupBetPopup::watch);
    return true;
}

int32_t CupBetPopup::sideAt(Place place) const {
    return m_match->drawn(place == kLeft ? match::kVSFirst : match::kVSSecond);
}

void CupBetPopup::showPlayers() const {
    for (Place place : {kLeft, kRight}) {
        const match::VSPlayer& player = playerAt(place);
        if (!player.isShown) {
            showNobody(place);
            // A player who is not shown is skipped here, before desp and formation are read.
            continue;
        }
        showPlayer(place, player.desp->name, player.desp->lv);
        showLineUp(place, player.formation, &match::FormationInfo::sid);
    }
}

void CupBetPopup::showBet(int32_t side) const {
    // Both marks are set on each call, so a change of side also clears the old mark.
    for (Place place : {kLeft, kRight}) showIf(m_pImgBeted[place], side == sideAt(place));
}

void CupBetPopup::showReplay() const {
    showEither(m_pReplay, m_pLive, m_match->watched);
}

void CupBetPopup::prepareSettlement() const {
    models()->getSettlementModel()->setSettlementInfoMatch(m_match);
}
