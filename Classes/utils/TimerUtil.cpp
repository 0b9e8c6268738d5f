#include "utils/TimerUtil.h"

#include <algorithm>

#include "managers/GameManager.h"
#include "scene/Director.h"

namespace {
eng::StaticRef<TimerUtil> instance;
}

TimerUtil* TimerUtil::sharedTimerUtil() {
    if (!instance) {
        instance = eng::Ref<TimerUtil>::adopt(new TimerUtil);
        eng::Director::shared().getScheduler().scheduleUpdate(instance);
    }
    return instance;
}

void TimerUtil::purgeTimerUtil() {
    if (!instance) return;
    eng::Director::shared().getScheduler().unscheduleUpdate(instance);
    // One of its own timers may be what purges it: those after it must not run any more.
    instance->clear();
    instance = nullptr;
}

void TimerUtil::cancelThoseWhoLeft() {
    std::erase_if(m_nodes, [this](auto& node) {
        if (node && node->isRunning()) return false;
        unscheduleAll(node);
        return true;
    });
}

void TimerUtil::update(float frameSeconds) {
    cancelThoseWhoLeft();
    GameManager* game = GameManager::sharedGameManager();
    if (!game->isClockValid()) return;
    if (!m_started) {
        m_started = true;
        m_lastServerTime = game->getServerTimeMilliSecond() - frameSeconds * 1000.0;
    }
    Scheduler::update(calculateDeltaTime());
}

float TimerUtil::calculateDeltaTime() {
    double now = GameManager::sharedGameManager()->getServerTimeMilliSecond();
    double passed = now - std::exchange(m_lastServerTime, now);
    return std::max(0.f, float(passed / 1000));
}
