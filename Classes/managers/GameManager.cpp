#include "managers/GameManager.h"

#include "utils/Json.h"

using namespace eng;

namespace {

Ref<GameManager> s_gameManager;

timeval deviceTime() {
    timeval now;
    gettimeofday(&now, nullptr);
    return now;
}

}  // namespace

GameManager* GameManager::sharedGameManager() {
    if (!s_gameManager) s_gameManager = Ref<GameManager>::adopt(new GameManager);
    return s_gameManager;
}

void GameManager::purgeGameManager() {
    s_gameManager = nullptr;
}

void GameManager::SyncGame() {
    m_clockValid = false;
}

void GameManager::onSyncTime(const Json::Value&, const Json::Value& answer) {
    if (!(JsonView(answer)["code"] == "0000")) return;
    m_syncLocalTime = deviceTime();
    m_syncServerTime = JsonView(answer)["ts"];
    m_clockValid = true;
}

unsigned GameManager::getTimer() const {
    return unsigned(deviceTime().tv_sec - m_syncLocalTime.tv_sec);
}

double GameManager::getTimerMilliSecond() const {
    timeval now = deviceTime();
    return double(now.tv_sec - m_syncLocalTime.tv_sec) * 1000 +
           double(now.tv_usec - m_syncLocalTime.tv_usec) / 1000;
}
