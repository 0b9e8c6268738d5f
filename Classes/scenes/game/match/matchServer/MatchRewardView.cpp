/*
 * Lists the rewards by level from an array of arrays. The index of a row picks the inner array
 * with its pieces and also the configured number of cheers.
 */
#include "scenes/game/match/matchServer/MatchRewardView.h"

#include "model/ConfigModel.h"
#include "scenes/game/match/matchServer/CupReward.h"

void MatchRewardCell::updateCellView(const eng::Array* pieces, unsigned level) {
    for (size_t i = 0; auto& box : m_pItems)
        box->updateDropItem(createCupReward(pieces->at<marchServer::MatchServerConfig>(i++)));
    // The keys count from 1, so row 0 reads MATCH_REWARD_LV1.
    setLabel(m_pNum, configUnsigned(eng::format("MATCH_REWARD_LV%u", level + 1)));
}

bool MatchRewardView::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_beisai/SN_kfbeisai_jiangli")) return false;
    whenTapped(m_pCancelButton, this, &MatchRewardView::closeCallBack);
    m_list = addList<MatchRewardCell>(
        m_pContainer, {567, 92}, [this] { return m_levels->count(); },
        [this](MatchRewardCell* cell, unsigned i) { cell->updateCellView(m_levels->at<eng::Array>(i), i); });
    return true;
}

void MatchRewardView::updateView(eng::Array* levels) {
    // The array is held by reference and must not be null, since the list asks it for its count.
    m_levels = levels;
    m_list->reloadData();
}
