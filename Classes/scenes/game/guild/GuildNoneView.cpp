/*
 * Loads the page for a player without a guild and ties its three buttons straight to the delegate,
 * so init must come before setDelegate.
 */
#include "scenes/game/guild/GuildNoneView.h"

bool GuildNoneView::init() {
    return DLayer::init() && addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_chushi");
}

void GuildNoneView::setDelegate(GuildNoneViewDelegate* delegate) {
    whenTapped(m_join, delegate, &GuildNoneViewDelegate::willJoinGuild);
    whenTapped(m_create, delegate, &GuildNoneViewDelegate::willCreateGuild);
    whenTapped(m_pCloseButton, delegate, &GuildNoneViewDelegate::willClose);
}
