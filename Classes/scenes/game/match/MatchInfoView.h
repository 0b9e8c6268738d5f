#pragma once

#include "scenes/game/match/MatchTab.h"

/// The cup of one server: the player's matches, the bets and the ranking.
class MatchInfoView : public MatchTab {
public:
    static MatchInfoView* create(MatchDelegate* delegate) {
        return eng::create<MatchInfoView>(&MatchInfoView::initWithDelegate, delegate);
    }
    void showRankView() { showPage(kLastPage); }

private:
    Node* makePage(uint32_t index) const override;
};
