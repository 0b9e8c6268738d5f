/*
 * Keeps a popup in step with the phases, and on closing tells the delegate first where to go on.
 */
#include "scenes/game/guildboss/GuildBossPopup.h"

void GuildBossPopup::onEnter() {
    DPopup::onEnter();
    guildBoss()->observeOnScene(this, &GuildBossPopup::sync, "guildboss_phase");
}

void GuildBossPopup::closeFor(GuildBossNav target) {
    if (m_delegate) m_delegate->GuildBossNavigateTo(target);
    closePopup();
}
