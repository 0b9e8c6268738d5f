/*
 * Decides whether the tab shows one of its pages or the worship page. A page that the player
 * chooses goes through getPage, while new data go through updateMatchServerView, which looks only
 * at whether the champion is known. Both leave the last page alone.
 */
#include "scenes/game/match/matchServer/MacthInfoServerView.h"

#include "model/matchserver/MatchServerModel.h"
#include "scenes/game/match/matchServer/MatchRewardShowView.h"
#include "scenes/game/match/matchServer/MatchServerGuessListView.h"
#include "scenes/game/match/matchServer/MatchServerView.h"

void MacthInfoServerView::onEnter() {
    DLayer::onEnter();
    crossCup()->listenOnScene(this, &MacthInfoServerView::updateMatchServerView,
                              "d_event_match_server_data_update");
    crossCup()->observeOnScene(this, &MacthInfoServerView::fetch, "cup goes on");
    gameCenter()->listenOnScene(this, &MacthInfoServerView::fetch, "fetched anew");
}

void MacthInfoServerView::fetch() {
    crossCup()->initHttpData();
}

Node* MacthInfoServerView::getPage(uint32_t index) {
    return index != kLastPage && isChampionDue() ? getWorshipPage() : MatchTab::getPage(index);
}

/// On the day of the cup its matches can be looked at again once he has been worshipped.
bool MacthInfoServerView::isChampionDue() const {
    // Outside the day of the cup the worship page stays even after he has worshipped; on that day
    // it gives way.
    return crossCup()->isChampionKnown() && !(crossCup()->isFirghtDay() && crossCup()->isWorshipOk());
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
    // The page is kept between uses, so it is refreshed each time before it is shown.
    createOnce(m_worship)->upDataView();
    return m_worship;
}

/// News of the champion show him even to a player who has worshipped today.
void MacthInfoServerView::updateMatchServerView() {
    // The rewards listen for the same event themselves.
    if (getIndex() == kLastPage) return;
    // Without a champion the chosen page is put up again, which also takes away a worship page
    // that is still standing.
    crossCup()->isChampionKnown() ? show(getWorshipPage()) : showPage(getIndex());
}
