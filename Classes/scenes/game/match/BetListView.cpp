/*
 * Switches between the last three rounds of a cup. A tab's tag selects the round, and showRound
 * replaces the page and marks the tab; page, cost and hour come from the subclass.
 */
#include "scenes/game/match/BetListView.h"

namespace {

// Shares its order with the hour labels, the decorations and the tab tags.
constexpr uint32_t kRounds[] = {match::kMatchLastEight, match::kMatchLastFour, match::kMatchFinal};

}  // namespace

bool BetListView::init(MatchDelegate* delegate) {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_beisai/SN_beisai_jingcai")) return false;
    m_delegate = delegate;
    for (size_t i = 0; i < std::size(kRounds); ++i) setLabel(m_pHours[i], getHour(kRounds[i]));
    return true;
}

void BetListView::onEnter() {
    DLayer::onEnter();
    // 0 means no round has been shown yet, so entering again keeps the chosen one.
    if (m_finalNum == 0) showRound(getFirstRound());
}

void BetListView::menuCallBack(Object* tab) {
    // Tags count from 1: tag 2 gives place 1, the last four.
    const int place = tagOf(tab) - 1;
    if (place >= 0 && place < int(std::size(kRounds))) showRound(kRounds[place]);
}

void BetListView::showRound(uint32_t finalNum) {
    m_finalNum = finalNum;
    fill(m_pContainer, createPage(finalNum));
    for (size_t i = 0; i < std::size(kRounds); ++i) {
        const bool isChosen = kRounds[i] == finalNum;
        tint(m_pHours[i], isChosen ? eng::Color3{255, 255, 255} : eng::Color3{145, 145, 145});
        m_pHours[i]->setScale(isChosen ? 1.f : 0.8f);
        showIf(m_pDecorations[i], isChosen);
    }
    setLabel(m_pTfNum, getBetCost(finalNum));
}
