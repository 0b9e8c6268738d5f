#include "scenes/game/match/matchServer/MacthInfoServerView.h"

#include "managers/DataManager.h"
#include "model/matchserver/MatchServerModel.h"
#include "scenes/game/match/matchServer/MatchRewardShowView.h"
#include "scenes/game/match/matchServer/MatchServerGuessListView.h"
#include "scenes/game/match/matchServer/MatchServerView.h"

namespace {

MatchServerModel* cup() {
    return models()->getMatchServerModel();
}

bool isChampionKnown() {
    const auto* champion = cup()->getCrossChampion();
    return champion && champion->isKnown();
}

}  // namespace

void MacthInfoServerView::onEnter() {
    DLayer::onEnter();
    cup()->listenOnScene(this, &MacthInfoServerView::updateMatchServerView,
                         "d_event_match_server_data_update");
    cup()->initHttpData();
}

/// On the day of the cup its matches can still be looked at.
void MacthInfoServerView::showPage(uint32_t index) {
    MatchTab::showPage(index);
    if (index != kLastPage && isChampionKnown() && !cup()->isFirghtDay()) showMatchWorshipView();
}

Node* MacthInfoServerView::makePage(uint32_t index) const {
    switch (index) {
        case kGuessPage:
            return MatchServerGuessListView::create(getDelegate());
        case kLastPage:
            return eng::create<MatchRewardShowView>();
        default:
            return MatchServerView::create(getDelegate());
    }
}

void MacthInfoServerView::showMatchWorshipView() {
    createOnce(m_worship)->upDataView();
    show(m_worship);
}

void MacthInfoServerView::updateMatchServerView() {
    if (isChampionKnown()) return showMatchWorshipView();
    // A new cup has begun: its pages take the place of the former champion.
    if (m_worship && m_worship->getParent()) showPage(getIndex());
}
