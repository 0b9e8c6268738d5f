/*
 * Declares the popup of the online gift, whose boxes, timer and buttons are bound to the layout by
 * name.
 */
#pragma once

#include <json/forwards.h>

#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/AwardItemSmall.h"

/// The next gift for staying in the game, and the wait for it.
class OnlineAward : public DPopup, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;

private:
    // Replaces this popup by a new one instead of refilling it.
    void openAnew();
    void showRewards();
    void refreshOnlineAward();
    void confirmCallBack();
    void onOnlineAward(const Json::Value& request, const Json::Value& answer);

    // Four boxes, numbered from 1 in the layout; the drops fill them in order.
    Members<AwardItemSmall, 4> m_pAwards{this, "m_pAward", 1};
    Member<Label> m_pTime{this, "m_pTime"};
    Member<Node> m_pTimeUp{this, "m_pTimeUp"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton"};
    Member<Node> m_pHeroContainer{this, "m_pHeroContainer?"};
    Member<Node> m_pGradeContainer{this, "m_pGradeContainer?"};
};
