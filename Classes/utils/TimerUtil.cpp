/*
 * Keeps one shared scheduler whose step is the server time that has passed, not the frame time.
 * The director's scheduler calls `update` each frame; it first matches the timers to their nodes'
 * comings and goings, then, once the clock is valid, passes the elapsed seconds to the base
 * scheduler. Node timers go through `scheduleOnScene`, which suspends them until the node is
 * running.
 */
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

void TimerUtil::scheduleOnScene(eng::Node* node, const eng::TimerCallback& function, float interval,
                                unsigned repeat, float delay) {
    // A node that left since the last step must lose its old timers first, or the next step would
    // cancel the new one with them.
    followNodes();
    schedule(function, interval, repeat, delay);
    watch(node);
}

void TimerUtil::watch(eng::Node* node) {
    if (!node) return;
    if (!node->isRunning()) suspend(node);
    if (std::ranges::none_of(m_watched, [&](const Watched& watched) { return watched.node == node; }))
        m_watched.push_back({node, node->isRunning()});
}

void TimerUtil::followNodes() {
    std::vector<eng::Ref<eng::Node>> left;
    for (auto& [node, entered] : m_watched) {
        if (!node || node->isRunning() == entered) continue;
        if (std::exchange(entered, true))
            left.emplace_back(std::exchange(node, nullptr).get());
        else
            resume(node);
    }
    std::erase_if(m_watched, [](const Watched& watched) { return !watched.node; });
    // Cancelled only after the walk, while `left` still holds the nodes.
    for (eng::Node* node : left) unscheduleAll(node);
}

void TimerUtil::update(float frameSeconds) {
    followNodes();
    GameManager* game = GameManager::sharedGameManager();
    if (!game->isClockValid()) return;
    // Takes effect once: with a frame of 0.016 s at 5000 ms, counting starts at 4984, so the first
    // step is one frame long.
    startAt(game->getServerTimeMilliSecond() - frameSeconds * 1000.0);
    Scheduler::update(calculateDeltaTime());
}

void TimerUtil::startAt(double serverTime) {
    if (!std::exchange(m_started, true)) m_lastServerTime = serverTime;
}

double TimerUtil::passedSinceStep() {
    GameManager* game = GameManager::sharedGameManager();
    const double now = game->getServerTimeMilliSecond();
    if (game->isClockValid()) startAt(now);
    return m_started ? std::max(0.0, (now - m_lastServerTime) / 1000) : 0;
}

float TimerUtil::calculateDeltaTime() {
    double now = GameManager::sharedGameManager()->getServerTimeMilliSecond();
    // A clock set back gives a step of 0, and counting goes on from the earlier time.
    double passed = now - std::exchange(m_lastServerTime, now);
    return std::max(0.f, float(passed / 1000));
}
