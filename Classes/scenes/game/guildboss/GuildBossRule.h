/*
 * Declares a two-page popup whose page, node and button arrays share one index, 0 or 1, and which
 * goes back to the hall when closed.
 */
#pragma once

#include "scenes/game/guildboss/GuildBossPopup.h"

/// Explains the fight on two pages.
class GuildBossRule : public GuildBossPopup {
public:
    bool init() override;
    void onEnter() override;

private:
    void callBackSwitch(Object* sender);
    void closeCallBack() { closeFor(kGuildBossHall); }

    Members<eng::ScrollView, 2> m_pPage{this, "m_pPage", 0};
    Members<Node, 2> m_pNode{this, "m_pNode", 0};
    Members<DButton, 2> m_pBtnSwitch{this, "m_pBtnSwitch", 0};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
};
