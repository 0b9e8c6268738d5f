/*
 * Fills a row of three figures and the boss's counter. init notes the heights that the layout
 * gives the figures, and setTargetInfo puts them back or moves them down from there. Taps on the
 * boss go to the delegate.
 */
#include "scenes/game/pvp/PvpViewCell.h"

#include <algorithm>

#include "model/pvp/PvpModel.h"

namespace {

/// The first rank has five fights a day with the boss, the fifth has one.
uint32_t mostBossFights(uint32_t rank) {
    constexpr uint32_t kLastRank = 5;
    // Rank 2 gives 5 + 1 - 2 = 4. Rank 0 and those beyond the fifth give none.
    return rank >= 1 && rank <= kLastRank ? kLastRank + 1 - rank : 0;
}

}  // namespace

bool PvpViewCell::init() {
    if (!TableCell::init() ||
        !addLayout(this, "SN_ui/ccb/sn_lunjian/SN_lunjian_paihang_cell", {loaderOf<RankUser>("RankUser")}))
        return false;
    // Noted before any figure moves: a reused row could not find its places again from the current
    // positions.
    for (unsigned i = 0; i < kFigures; ++i) m_heights[i] = m_pRanks[i]->getPositionY();
    return true;
}

void PvpViewCell::setDelegate(PvpDelegate* delegate) {
    m_delegate = delegate;
    for (auto& figure : m_pRanks) figure->setDelegate(delegate);
}

void PvpViewCell::setTargetInfo(pvp::ChTargetInfo* first, pvp::ChTargetInfo* second, pvp::ChTargetInfo* third,
                                bool compact) {
    pvp::ChTargetInfo* targets[] = {first, second, third};
    // Counts the empty places at the end of a compact row. With two targets it is 1, and they take
    // the second and third heights; with one it is 2, and that one takes the third. The index is
    // cut to the last height for the empty figures behind them.
    const unsigned down = !compact || third ? 0 : second ? 1 : 2;
    for (unsigned i = 0; i < kFigures; ++i) {
        m_pRanks[i]->setTargetInfo(targets[i]);
        m_pRanks[i]->setPositionY(m_heights[std::min(i + down, kFigures - 1)]);
    }
    updateView();
}

void PvpViewCell::updateView() {
    const pvp::ChallengeInfo* own = arena()->getChallengeInfo();
    if (own->bossChallengable())
        setLabel(m_pTTFCount, "%d/%d", own->getRemainBossTimes(), mostBossFights(own->getRank()));
    else
        setLabel(m_pTTFCount, "0/0");
}

void PvpViewCell::callBackBoss() {
    // The flag names the boss, so no target is passed.
    if (m_delegate) m_delegate->willChallenge(nullptr, true, false);
}
