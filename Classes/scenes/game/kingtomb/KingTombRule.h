#pragma once

#include "scenes/game/common/Screen.h"

/// The rules of the king's tomb, as its layout tells them.
class KingTombRule : public DPopup, public LayoutOwner {
public:
    bool init() override {
        if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_tanxian_guize"))
            return false;
        closes(m_pCloseButton, this);
        return true;
    }

private:
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
};
