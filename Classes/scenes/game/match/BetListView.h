#pragma once

#include "scenes/game/match/BracketPage.h"

/// Where the player bets in a cup: the last three rounds of the bracket behind three tabs, and what a bet
/// costs.
class BetListView : public DLayer, public LayoutOwner {
public:
    bool init(MatchDelegate* delegate);
    void onEnter() override;

protected:
    MatchDelegate* getDelegate() const { return m_delegate; }

private:
    void menuCallBack(Object* tab);
    void showRound(uint32_t finalNum);

    // What the two cups differ in.
    virtual BracketPage* createPage(uint32_t finalNum) const = 0;
    /// The round that the player finds first.
    virtual uint32_t getFirstRound() const = 0;
    virtual uint32_t getBetCost(uint32_t finalNum) const = 0;
    /// When the round is fought, as "19:00".
    virtual std::string getHour(uint32_t finalNum) const = 0;

    WeakRef<MatchDelegate> m_delegate;
    uint32_t m_finalNum = 0;
    Callbacks m_callbacks{this, {{"menuCallBack", &BetListView::menuCallBack}}};

    // In the order of the rounds.
    Members<BitmapLabel, 3> m_pHours{this, {"m_pTfTime8", "m_pTfTime4", "m_pTfTime2"}};
    Members<Node, 3> m_pDecorations{this, {"m_pNode8-4", "m_pNode4-2", "m_pNode2-1"}};
    Member<Node> m_pContainer{this, "m_pContainer"};

protected:
    Member<BitmapLabel> m_pTfNum{this, "m_pTfNum"};
    Member<BitmapLabel> m_pTfTimes{this, "m_pTfTimes"};
    Member<Node> m_pServerCost{this, "m_pServerCost"};
};
