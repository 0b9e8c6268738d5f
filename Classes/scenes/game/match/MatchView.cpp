/*
 * Takes the cup's matches into its own array on an update, then draws the sign-up button, the list
 * and the note for an empty day. The rows read the array by callback, so a reload has to follow
 * each change to it.
 */
#include "scenes/game/match/MatchView.h"

#include "scenes/game/match/MatchViewCell.h"

namespace {

constexpr Size kListSize{630, 700};
constexpr Size kRowSize{630, 128};

}  // namespace

bool MatchView::initWithDelegate(MatchDelegate* delegate) {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_beisai/SN_beisai_saichang2")) return false;
    m_delegate = delegate;
    ListHost host(m_pContainer);
    host.size = {kListSize.width, kListSize.height - heightShortfall()};
    m_list = addList<MatchViewCell>(
        host, kRowSize, [this] { return m_matches->count(); },
        [this](MatchViewCell* cell, unsigned i) {
            // The index is turned round: of 3 matches, row 0 gets the number 1 and element 2, the
            // oldest.
            cell->setRound(i + 1);
            cell->setMatchInfo(m_matches->at<match::MatchInfo>(m_matches->count() - 1 - i));
        },
        eng::FlyInStyle::OnEnter);
    showIf(m_pNodeNoMatch, false);
    return true;
}

void MatchView::onEnter() {
    DLayer::onEnter();
    cup()->observeOnScene(this, &MatchView::updateMatchInfo, "update matchList", "update matchInfo");
}

void MatchView::onExit() {
    DLayer::onExit();
    // The list asks the array for its count, so the array is emptied before the reload.
    m_matches->clear();
    m_list->reloadData();
    m_list->releaseCellsFreed();
}

void MatchView::updateMatchInfo() {
    // Until the cup is synced an empty list proves nothing, so the note stays as it is.
    if (!cup()->isSynced) return;
    cup()->getMatchInfoVec(m_matches);
    m_signUp.show(*cup());
    m_list->reloadData();
    showIf(m_pNodeNoMatch, m_matches->count() == 0);
}

void MatchView::signCallBack() {
    if (m_delegate) m_delegate->signUpCup();
}
