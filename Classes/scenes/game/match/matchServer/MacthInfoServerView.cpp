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

}  // namespace

void MacthInfoServerView::onEnter() {
    DLayer::onEnter();
    cup()->listenOnScene(this, &MacthInfoServerView::updateMatchServerView,
                         "d_event_match_server_data_update");
    gameCenter()->observeOnScene(this, &MacthInfoServerView::fetch, "new day");
}

void MacthInfoServerView::fetch() {
    cup()->initHttpData();
}

/// On the day of the cup its matches can still be looked at.
Node* MacthInfoServerView::getPage(uint32_t index) {
    const bool isOver = cup()->isChampionKnown() && !cup()->isFirghtDay();
    return isOver && index != kLastPage ? getWorshipPage() : MatchTab::getPage(index);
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

Node* MacthInfoServerView::getWorshipPage() {
    createOnce(m_worship)->upDataView();
    return m_worship;
}

void MacthInfoServerView::updateMatchServerView() {
    if (cup()->isChampionKnown()) return show(getWorshipPage());
    // A new cup has begun: its pages take the place of the former champion.
    if (m_worship && m_worship->getParent()) showPage(getIndex());
}
