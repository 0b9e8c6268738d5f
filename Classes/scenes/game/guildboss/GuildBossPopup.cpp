#include "scenes/game/guildboss/GuildBossPopup.h"

#include <utility>

using namespace guildboss;

void GuildBossPopup::onEnter() {
    DPopup::onEnter();
    m_phase = contest()->getStateOfLivingPoint();
    timers()->scheduleOnScene(this, &GuildBossPopup::checkPhase, 1);
    sync();
}

void GuildBossPopup::checkPhase(float) {
    const Phase phase = contest()->getStateOfLivingPoint();
    if (phase != std::exchange(m_phase, phase)) sync();
}

void GuildBossPopup::closeFor(GuildBossNav target) {
    if (m_delegate) m_delegate->GuildBossNavigateTo(target);
    closePopup();
}
