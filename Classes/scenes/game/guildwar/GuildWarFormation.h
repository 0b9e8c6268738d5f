/*
 * Fills a popup with two players and their line-ups, left and right, from one fight. The layout is
 * loaded in init, so setInfo has to come after creation and before the popup is opened, as
 * GuildWarDetail does it.
 */
#pragma once

#include "model/guildwar/GuildWarInfo.h"
#include "model/match/VSInfo.h"
#include "scenes/game/common/VersusView.h"

/// The line-ups of a fight of the guild war.
class GuildWarFormation : public DPopup, public VersusSides {
public:
    GuildWarFormation() : VersusSides(1) {}
    bool init() override {
        if (!DPopup::init() ||
            !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghuijingyingzhan/sn_banghuijingyingzhan_chakan"))
            return false;
        closes(m_pCloseButton, this);
        closes(m_pBtnClose, this);
        return true;
    }

    void setInfo(const guildwar::MatchDetail* fight) const {
        showPlayer(kLeft, fight->getName1(), fight->getLevel1());
        showPlayer(kRight, fight->getName2(), fight->getLevel2());
        // The member pointer tells showLineUp which id to read from a formation entry; both sides
        // must use the same one.
        showLineUp(kLeft, fight->getFormation1(), &match::FormationInfo::sid);
        showLineUp(kRight, fight->getFormation2(), &match::FormationInfo::sid);
    }

private:
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<DButton> m_pBtnClose{this, "m_pBtnClose"};
};
