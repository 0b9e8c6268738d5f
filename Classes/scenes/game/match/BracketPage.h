#pragma once

#include "scenes/game/match/MatchBetMenu.h"
#include "scenes/game/match/MatchDelegate.h"
#include "scenes/game/match/MatchUserHead.h"

/// One of the last three rounds of a cup: the players of each match, and between them a menu that leads to
/// the match's popup.
class BracketPage : public DLayer, public LayoutOwner {
public:
    /// 8, 4 or 2 players.
    bool init(uint32_t finalNum, MatchDelegate* delegate);

protected:
    /// Places the matches.
    void updateVS();
    /// Marks who the player has bet on.
    void updateBet();
    uint32_t getFinalNum() const { return m_finalNum; }
    MatchDelegate* getDelegate() const { return m_delegate; }

private:
    void betCallBack(Object* button);

    // What the two cups differ in.
    /// Fills the list with those of the round, by their numbers.
    virtual void collectMatches(eng::Array* matches) const = 0;
    /// See match::VS.
    virtual int32_t getSideBetOn(const match::VSInfo& match) const = 0;
    virtual void showMenu(MatchBetMenu* menu, match::VSInfo* match) const = 0;
    virtual void openBet(const match::VSInfo& match) const = 0;

    uint32_t m_finalNum = 0;
    WeakRef<MatchDelegate> m_delegate;
    Ref<eng::Array> m_matches = eng::Array::create();

    // Each round has half as many as the one before.
    Members<MatchUserHead, 8> m_pVs{this, "m_pVs?", 0};
    Members<MatchBetMenu, 4> m_pBet{this, "m_pBet?", 0};
};
