#pragma once

#include "scenes/game/match/CupBetPopup.h"

/// A match in the cup of this server. A bet costs lanterns, and the player can place only so many in a day.
class MatchBetView : public CupBetPopup {
public:
    bool init() override;
    void onEnter() override;
    /// Before it enters the scene.
    void setVSInfo(match::VSInfo* match) { setMatch(match); }

private:
    void updateVSInfo();
    void updateBetView();
    void updateItemView();
    void menuCallBack(Object* item);
    void bet(int32_t side) override;
    void watch() override;

    Callbacks m_callbacks{
        this,
        {{"closeCallBack", &MatchBetView::closeCallBack}, {"menuCallBack", &MatchBetView::menuCallBack}}};
    Member<BitmapLabel> m_pTfItemHas{this, "m_pTfItemHas"};
    Member<Node> m_pTipRight{this, "m_pTipRight"};
};
