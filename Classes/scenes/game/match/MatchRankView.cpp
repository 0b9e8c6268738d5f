/*
 * Shows the ranking and the player's score, asking for the data when the match list changes or
 * data is fetched anew.
 */
#include "scenes/game/match/MatchRankView.h"

#include "model/match/MatchModel.h"
#include "scenes/game/match/MatchRankCell.h"

bool MatchRankView::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_beisai/SN_kfbeisai_liebiao")) return false;
    m_list = addList<MatchRankCell>(
        shortened(m_pContainer), {610, 150}, [] { return cup()->getRankInfoVec()->count(); },
        [](MatchRankCell* cell, unsigned i) {
            // Row 0 is place 1. The list is read from the cup at each call, so reloadData is
            // enough to show new data.
            cell->updateCellView(*cup()->getRankInfoVec()->at<match::MatchRankInfo>(i), i + 1);
        });
    hideAll({m_pTitle, m_pZhuweiBox, m_pBg});
    showIf(m_pJifenBox, true);
    return true;
}

void MatchRankView::onEnter() {
    DLayer::onEnter();
    cup()->listenOnScene(this, &MatchRankView::updateView, "update matchRankList");
    cup()->listenOnScene(this, &MatchRankView::fetch, "update matchList");
    gameCenter()->observeOnScene(this, &MatchRankView::fetch, "fetched anew");
}

// Only asks; the view changes when "update matchRankList" arrives.
void MatchRankView::fetch() {
    cup()->getRankData();
}

void MatchRankView::updateView() {
    // An empty ranking shows the title in place of the score box.
    showEither(m_pTitle, m_pJifenBox, cup()->getRankInfoVec()->count() == 0);
    setLabel(m_pIntegralTTF, cup()->getScore());
    m_list->reloadData();
}
