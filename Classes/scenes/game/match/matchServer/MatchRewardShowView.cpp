/*
 * Collects the claimable rewards in one array, which the list is built on, and reloads the list
 * after each refill. The progress in cheering is drawn in the same pass from the player's record
 * in the cup, with 0 cheers while there is no record.
 */
#include "scenes/game/match/matchServer/MatchRewardShowView.h"

#include "model/ConfigModel.h"
#include "model/matchserver/MatchServerModel.h"
#include "scenes/game/match/matchServer/MatchRewardShowCell.h"

namespace {

/// Up to the next level of rewards; 0 above the last.
uint32_t missingCheers(uint32_t cheers) {
    // The levels have to rise, as the first one not yet reached gives the answer. With levels at
    // 10, 50 and 100, 30 cheers give 20 and 100 cheers give 0.
    for (const char* level : {"MATCH_REWARD_LV1", "MATCH_REWARD_LV2", "MATCH_REWARD_LV3"})
        if (const uint32_t needed = configUnsigned(level); cheers < needed) return needed - cheers;
    return 0;
}

}  // namespace

bool MatchRewardShowView::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_beisai/SN_kfbeisai_liebiao")) return false;
    m_list = addList<MatchRewardShowCell>(shortened(m_pContainer), {625, 206}, m_rewards,
                                          &MatchRewardShowCell::updateCellView);
    showEither(m_pZhuweiBox, m_pJifenBox, true);
    return true;
}

void MatchRewardShowView::onEnter() {
    DLayer::onEnter();
    crossCup()->observeOnScene(this, &MatchRewardShowView::upDataView, "d_event_match_get_award",
                               "d_event_match_server_data_update");
}

void MatchRewardShowView::upDataView() {
    m_rewards->clear();
    crossCup()->getRewards(m_rewards);
    const bool isOver = crossCup()->isChampionKnown();
    showIf(m_pTitle, crossCup()->getServerMatches()->count() == 0 && !isOver);
    m_list->reloadData();

    const auto* user = crossCup()->getmCrossUser();
    const uint32_t cheers = user ? user->cheerNum : 0;
    setLabel(m_pTimeTTF, cheers);
    setLabel(m_pNextTimeTTF, missingCheers(cheers));
    // The box needs a known champion and a level still to be reached; at the third level it goes.
    showIf(m_pZhuweiBox, cheers < configUnsigned("MATCH_REWARD_LV3") && isOver);
}
