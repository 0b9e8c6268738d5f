#pragma once

#include "scenes/game/match/BetListView.h"

/// The bets in the cup of all servers, which are paid in points.
class MatchServerGuessListView : public BetListView {
public:
    static MatchServerGuessListView* create(MatchDelegate* delegate) {
        return eng::create<MatchServerGuessListView>(&MatchServerGuessListView::init, delegate);
    }
    bool init(MatchDelegate* delegate);
    void onEnter() override;

private:
    void updateView();
    BracketPage* createPage(uint32_t finalNum) const override;
    uint32_t getFirstRound() const override;
    uint32_t getBetCost(uint32_t finalNum) const override;
    std::string getHour(uint32_t finalNum) const override;

    Member<BitmapLabel> m_pTfItemCost{this, "m_pTfItemCost"};
    Member<Node> m_pBg{this, "m_pBg"};
    // What belongs to the lanterns.
    Member<Node> m_pTitleNode{this, "m_pTitleNode"};
    Member<Node> m_pLuopan{this, "m_pLuopan"};
    Member<Node> m_psyNode{this, "m_psyNode"};
};
