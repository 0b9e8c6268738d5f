#pragma once

#include "scenes/game/guildboss/GuildBossViewDelegate.h"

/// Explains the fight on two pages.
class GuildBossRule : public DPopup, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;
    void setDelegate(GuildBossViewDelegate* delegate) { m_delegate = delegate; }

private:
    void callBackSwitch(Object* sender);
    void closeCallBack();

    WeakRef<GuildBossViewDelegate> m_delegate;

    Members<eng::ScrollView, 2> m_pPage{this, "m_pPage", 0};
    Members<Node, 2> m_pNode{this, "m_pNode", 0};
    Members<DButton, 2> m_pBtnSwitch{this, "m_pBtnSwitch", 0};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
};
