/*
 * Fills the welcome popup with the greeting's text, voice and picture; without a greeting the bare
 * layout is shown.
 */
#include "scenes/game/home/Welcome.h"

#include "managers/DataManager.h"
#include "model/loginreward/LoginRewardModel.h"

bool Welcome::init() {
    if (!DPopup::init(kAnimated) || !addLayout(this, "SN_ui/ccb/sn_huanying/SN_huanying")) return false;
    whenTapped(m_pMenuItem, this, &Welcome::onTouchBack);
    if (const loginreward::WelcomeData* greeting = models()->getLoginRewardModel()->getWelcomeData()) {
        setLabel(m_pContent, greeting->getText());
        // It may have to wait for its turn.
        callAfter(this, 0, [voice = "welcome/" + greeting->getSound()] { playSfx(voice); });
        lodge(m_pContainer, Sprite::create(eng::format("SN_ui/tutorial/%d.png", greeting->getPicture())));
    }
    return true;
}

void Welcome::onTouchBack() {
    // A tap counts only while the item is visible, whereas the back key closes the popup at any
    // time.
    if (m_pMenuItem->isVisible()) closePopup();
}
