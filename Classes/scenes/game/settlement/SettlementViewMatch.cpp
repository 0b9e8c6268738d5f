/*
 * Fills the settlement of a cup match with the winner's name, level and picture, and shows one
 * mark for his rank. Closing it quits the battle through the delegate.
 */
#include "scenes/game/settlement/SettlementViewMatch.h"

namespace {

// The values are indices into m_pRankMarks, so their order has to match the layout's numbered
// nodes. Rank 1 gives index 2, and ranks 3 and 4 both give 0.
enum RankMark { kMarkLastFour, kMarkFinalist, kMarkChampion, kMarkOther };

RankMark markOf(uint32_t rank) {
    switch (rank) {
        case 1:
            return kMarkChampion;
        case 2:
            return kMarkFinalist;
        case 3:
        case 4:
            return kMarkLastFour;
        default:
            return kMarkOther;
    }
}

}  // namespace

bool SettlementViewMatch::init(SettlementDelegate* delegate, settlement::SettlementInfo* info) {
    auto* winner = eng::as<settlement::SettlementInfoMatch>(info);
    if (!initWithLayout(delegate, winner, "SN_ui/ccb/sn_beisai/SN_beisai_jiesuan")) return false;

    whenTapped(m_pCloseMenu, this, &SettlementViewMatch::callBackClose);
    setLabel(m_pLabelName, winner->getUserName());
    setLabel(m_pLabelLevel, winner->getUserLevel());
    showOnly(m_pRankMarks, markOf(winner->getRank()));
    fill(m_pContainer, resources()->getWarriorIcon50PForDetail(int(winner->getAvatarID())));
    return true;
}
