#pragma once

#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/AwardItemSmall.h"

/// Offers the two pills that raise the limits of power and of endurance, each only so many times.
class UpperLimitEndurance : public DPopup, public LayoutOwner {
public:
    using DPopup::init;
    bool init() override;
    void onEnter() override;

private:
    enum Pill { kPower, kEndurance, kPills };

    void updateView();
    void showPill(Pill pill, int32_t raised);
    void useCallBack(Object* sender);

    Members<AwardItemSmall, kPills> m_pIcons{this, {"m_pPowerIcon", "m_pEnduIcon"}};
    Members<Label, kPills> m_pCounts{this, {"m_pPowerNum", "m_pEnduNum"}};
    Members<BitmapLabel, kPills> m_pRaisesLeft{this, {"m_pPowerTxt", "m_pEnduTxt"}};
    Members<DButton, kPills> m_pUseButtons{this, {"m_pPowerBtn", "m_pEnduBtn"}};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
};
