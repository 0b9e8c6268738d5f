/*
 * Shows the rules as a popup whose content comes entirely from its layout; the code adds nothing
 * but the closing of the popup.
 */
#pragma once

#include "scenes/game/common/Screen.h"

/// The rules of the guild war.
class GuildWarRule : public DPopup, public LayoutOwner {
public:
    bool init() override {
        if (!DPopup::init() ||
            !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghuijingyingzhan/sn_banghuijingyingzhan_shuoming"))
            return false;
        closes(m_pCloseButton, this);
        return true;
    }

private:
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
};
