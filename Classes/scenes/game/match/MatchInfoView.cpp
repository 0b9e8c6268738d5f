/*
 * Makes the page for an index when MatchTab first needs it.
 */
#include "scenes/game/match/MatchInfoView.h"

#include "scenes/game/match/MatchGuessListView.h"
#include "scenes/game/match/MatchRankView.h"
#include "scenes/game/match/MatchView.h"

Node* MatchInfoView::makePage(uint32_t index) const {
    switch (index) {
        case kGuessPage:
            return MatchGuessListView::create(getDelegate());
        case kLastPage:
            return eng::create<MatchRankView>();
        // kMatchPage lands here, as would any index without a case.
        default:
            return MatchView::create(getDelegate());
    }
}
