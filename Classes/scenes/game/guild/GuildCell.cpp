/*
 * Shows one feature with an enabled and a disabled look and an optional waiting time, redoing
 * picture and text only when they change.
 */
#include "scenes/game/guild/GuildCell.h"

bool GuildCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_banghui/guildCell")) return false;
    showIf(m_time, false);
    return true;
}

void GuildCell::setFileName(const std::string& picture) {
    if (std::exchange(m_fileName, picture) == picture) return;
    // Both looks get the same picture, and the old one is cleared first so that pictures do not
    // pile up.
    for (Node* layer : {m_enabled.get(), m_disabled.get()}) {
        fill(layer, nullptr);
        if (layer) addPicture(layer, picture, {0, 0});
    }
}

void GuildCell::setEnabled(bool enabled) {
    showEither(m_enabled, m_disabled, enabled);
}

void GuildCell::setTime(unsigned seconds) {
    showIf(m_time, seconds);
    if (std::exchange(m_seconds, seconds) != seconds)
        setLabel(m_time, TimeUtil::getSeconds2String(int32_t(seconds)));
}
