/*
 * Shows one bracket round with two heads and a bet menu per match. A subclass collects the
 * matches; updateVS fills the heads and then the bets, while updateBet alone refreshes only the
 * bets.
 */
#include "scenes/game/match/BracketPage.h"

using match::VSInfo;

bool BracketPage::init(uint32_t finalNum, MatchDelegate* delegate) {
    if (!DLayer::init() ||
        !addLayout(this, eng::format("SN_ui/ccb/sn_beisai/SN_match_X%u", finalNum),
                   {loaderOf<MatchUserHead>("MatchUserHead"), loaderOf<MatchBetMenu>("MatchBetMenu")}))
        return false;
    m_finalNum = finalNum;
    m_delegate = delegate;
    // Eight players make four matches; the index becomes the tag that betCallBack reads.
    for (size_t i = 0; i < finalNum / 2; ++i)
        m_pBet[i]->whenAnyTapped({this, &BracketPage::betCallBack}, int(i));
    return true;
}

void BracketPage::updateVS() {
    collectMatches(m_matches);
    for (size_t i = 0; i < m_finalNum / 2; ++i) {
        auto* match = m_matches->at<VSInfo>(i);
        // Match 1 fills heads 2 and 3.
        m_pVs[2 * i]->setVSInfo(match, match::kVSFirst);
        m_pVs[2 * i + 1]->setVSInfo(match, match::kVSSecond);
    }
    updateBet();
}

void BracketPage::updateBet() {
    for (size_t i = 0; i < m_finalNum / 2; ++i) {
        auto* match = m_matches->at<VSInfo>(i);
        // A missing match yields kVSNone, so neither head is marked.
        const int32_t place = match ? match->drawn(getSideBetOn(*match)) : match::kVSNone;
        m_pVs[2 * i]->showBet(place == match::kVSFirst);
        m_pVs[2 * i + 1]->showBet(place == match::kVSSecond);
        showMenu(m_pBet[i], match);
    }
}

void BracketPage::betCallBack(Object* button) {
    auto* match = m_matches->at<VSInfo>(size_t(tagOf(button)));
    if (match && m_delegate) openBet(*match);
}
