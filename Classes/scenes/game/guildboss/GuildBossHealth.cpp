/*
 * Switches a point between cleared, counting down and open, keeping the state in the nodes
 * themselves.
 */
#include "scenes/game/guildboss/GuildBossHealth.h"

void GuildBossPoint::setCleared(bool cleared) {
    enableIf(m_pBtnPoint, !cleared);
    showIf(m_pNodeTime, !cleared);
}

void GuildBossPoint::setCountingDown(int seconds) {
    if (seconds <= 0) return showIf(m_pNodeTime, false);
    // 3599 seconds read 59:59, while 3600 read 01:00:00.
    setLabel(m_pBMFTime, TimeUtil::getSeconds2String(seconds, seconds > 3599 ? "%H:%M:%S" : "%M:%S"));
}

// A cleared point has no countdown either, so the button has to be enabled as well.
bool GuildBossPoint::getIsOpen() const {
    return !m_pNodeTime->isVisible() && m_pBtnPoint->isEnabled();
}
