#pragma once

#include "model/match/VSInfo.h"
#include "scenes/game/common/VersusView.h"

/// One match of a cup's bracket: the player bets on either side, or watches the fight.
class CupBetPopup : public VersusView {
public:
    match::VSInfo* getVSInfo() const { return m_match; }

protected:
    bool init() override;
    void setMatch(match::VSInfo* match) { m_match = match; }
    /// Who stands there, see match::VS.
    int32_t sideAt(Place place) const;
    const match::VSPlayer& playerAt(Place place) const { return *m_match->getPlayer(sideAt(place)); }

    void showPlayers() const;
    /// Marks the side that the player has bet on.
    void showBet(int32_t side) const;
    /// Whether the fight is news.
    void showReplay() const;

    void betLeft() { bet(sideAt(kLeft)); }
    void betRight() { bet(sideAt(kRight)); }
    /// The replay ends with the winner of this match.
    void prepareSettlement() const;

private:
    virtual void bet(int32_t side) = 0;
    virtual void watch() = 0;

    Ref<match::VSInfo> m_match;

    Member<DButton> m_pButtonLeft{this, "m_pButtonLeft"};
    Member<DButton> m_pButtonRight{this, "m_pButtonRight"};
    Member<DButton> m_pButtonMiddle{this, "m_pButtonMiddle"};
    Member<Node> m_pLive{this, "match_sprite_live"};
    Member<Node> m_pReplay{this, "match_sprite_replay"};

protected:
    Members<Node, 2> m_pImgBeted{this, {"m_pImgBetedLeft", "m_pImgBetedRight"}};
    Members<BitmapLabel, 2> m_pTfRates{this, {"m_pTfRateLeft", "m_pTfRateRight"}};
    Member<BitmapLabel> m_pTfItemCost{this, "m_pTfItemCost"};
    /// What holds the buttons.
    Members<Node, 2> m_pBetBtns{this, {"m_pBetBtnLeft", "m_pBetBtnRight"}};
    Member<Node> m_pReplayMenu{this, "m_pReplayMenu"};
    // Captions of the one cup and of the other.
    Members<Node, 2> m_pzc{this, "m_pzc", 1};
    Members<Node, 2> m_pRateN{this, "m_pRateN", 1};
    Members<Node, 2> m_pserverN{this, "m_pserverN", 1};
};
