#pragma once

#include "scenes/game/match/BetListView.h"

/// The bets in the cup of this server, which are paid in lanterns.
class MatchGuessListView : public BetListView {
public:
    static MatchGuessListView* create(MatchDelegate* delegate) {
        return eng::create<MatchGuessListView>(&MatchGuessListView::init, delegate);
    }
    bool init(MatchDelegate* delegate);
    void onEnter() override;

private:
    void updateView();
    BracketPage* createPage(uint32_t finalNum) const override;
    uint32_t getFirstRound() const override;
    uint32_t getBetCost(uint32_t finalNum) const override;
    std::string getHour(uint32_t finalNum) const override;

    Member<BitmapLabel> m_pTfItemHas{this, "m_pTfItemHas"};
};
