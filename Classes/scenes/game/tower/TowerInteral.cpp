/*
 * Lists the offers for tower points and sends an exchange to the server. The offers are read once
 * when the popup is built; later updates renew only the points.
 */
#include "scenes/game/tower/TowerInteral.h"

#include "network/HttpClient.h"

// --- an offer ---

bool TowerInteralCell::init() {
    return initWithLayout("SN_ui/ccb/sn_huodong/SN_tianshoufuge/sn_tsfg_wupin_cell");
}

void TowerInteralCell::exchange(const drop::ExchangeOffer& offer) {
    // Checked here first, so a purchase beyond the player's points sends no request.
    if (towerModel()->getTowerInfo()->points < offer.getNeedPoint()) return tip("TOWERPOINTSNOTENOUGH");
    gameServer()->towerReward(offer.getID());
}

// --- the shop ---

bool TowerInteral::init() {
    constexpr Size kRowSize{618, 135};
    if (!initWithLayout("SN_ui/ccb/sn_huodong/SN_tianshoufuge/sn_tsfg_pointAward")) return false;
    towerModel()->getExchangeArray(m_offers);
    addList<TowerInteralCell>(popupList(m_tabViewLayer), kRowSize, m_offers, &TowerInteralCell::setOffer);
    return true;
}

void TowerInteral::UpdateInfo() {
    setLabel(m_pNum, run()->points);
}
