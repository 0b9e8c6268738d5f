#pragma once

#include "scenes/game/match/CupBetPopup.h"

/// A match in the cup of all servers. A bet costs points.
class MatchServerBet : public CupBetPopup {
public:
    bool init() override;
    void onEnter() override;
    /// Before it enters the scene.
    void setData(match::VSInfo* match);
    /// Leaves only the line-ups, for whoever cheers.
    void hideBets() const;

private:
    void updateMatch();
    void updateView() const;
    void updateBetView();
    void bet(int32_t side) override;
    void watch() override;

    Members<BitmapLabel, 2> m_pServerTTF{this, "m_pServerTTF", 1};
    Members<Node, 2> m_pOwn{this, "m_pOwn", 1};
    /// Shown while the player has not bet on that side.
    Members<Node, 2> m_pBete{this, {"m_pBeteLeft", "m_pBeteRight"}};
    Member<Node> m_pTipLeft{this, "m_pTipLeft"};
    Member<Node> m_pTipBox{this, "m_pTipBox"};
};
