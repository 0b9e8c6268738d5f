/*
 * Fills a popup with the former and the new best rank, the places gained and the reward, all read
 * once from the arena's model in init.
 */
#include "scenes/game/pvp/PvpBestEver.h"

#include "model/pvp/PvpModel.h"

bool PvpBestEver::init() {
    if (!DPopup::init(kAnimated) || !addLayout(this, "SN_ui/ccb/sn_lunjian/SN_lunjian_zuigao")) return false;
    closes(m_pCloseButton, this);
    closes(m_pConfirmButton, this);

    const int former = int(arena()->getOldBest()), best = int(arena()->getNewBest());
    setLabel(m_pHigh, former);
    setLabel(m_pNow, best);
    // A better rank is a smaller number: from 12 to 5 shows 7.
    setLabel(m_pGrow, former - best);
    setLabel(m_pAward, "x%d", arena()->getBestRewardPoint());
    // Ranks count from 1 and medals from 0, so rank 3 shows the medal at index 2, and rank 4 shows
    // its number instead.
    const bool hasMedal = best >= 1 && best <= int(m_pMedals.size());
    showEither(m_pNode123, m_pNow, hasMedal);
    if (hasMedal) showOnly(m_pMedals, best - 1);
    return true;
}
