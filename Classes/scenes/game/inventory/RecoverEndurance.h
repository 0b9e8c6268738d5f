#pragma once

#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/AwardItemSmall.h"

/// Offers the two items that restore endurance to a player who has too little.
class RecoverEndurance : public DPopup, public LayoutOwner {
public:
    using DPopup::init;
    bool init() override;

private:
    enum Portion { kLarge, kSmall, kPortions };

    void updateView();
    void useCallBack(Object* sender);

    Members<AwardItemSmall, kPortions> m_pIcons{this, {"m_pIcon", "m_pSmallIcon"}};
    Members<BitmapLabel, kPortions> m_pCounts{this, {"m_pRemain", "m_pSmallRemain"}};
    Members<DButton, kPortions> m_pUseButtons{this, {"m_pUseButton", "m_pSmallUseButton"}};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
};
