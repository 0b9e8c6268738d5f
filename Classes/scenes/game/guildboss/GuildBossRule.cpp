/*
 * Switches a popup between two pages, where the tag of the tapped button picks both the button to
 * mark and the node to show.
 */
#include "scenes/game/guildboss/GuildBossRule.h"

bool GuildBossRule::init() {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_banghui/sn_jianghufenzheng_shuoming")) return false;
    for (int page = 0; page < 2; page++)
        whenTapped(m_pBtnSwitch[size_t(page)], this, &GuildBossRule::callBackSwitch, page);
    whenTapped(m_pCloseButton, this, &GuildBossRule::closeCallBack);
    // Comes after the loop, which ties each button to its page number.
    callBackSwitch(menuItemOf(m_pBtnSwitch[0]));
    return true;
}

/// Each page begins at its top.
void GuildBossRule::onEnter() {
    for (eng::ScrollView* page : m_pPage)
        if (page) page->setContentOffset(page->minContainerOffset());
    GuildBossPopup::onEnter();
}

void GuildBossRule::callBackSwitch(Object* sender) {
    selectOnly(m_pBtnSwitch, tagOf(sender));
    showOnly(m_pNode, tagOf(sender));
}
