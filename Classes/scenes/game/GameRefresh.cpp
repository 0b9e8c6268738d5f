// The server's counters start anew at its midnight, and the game then fetches everything anew. So it does
// when the answer to a deed was lost.
#include "core/Random.h"
#include "managers/AnalyticsManager.h"
#include "managers/DataManager.h"
#include "managers/GameManager.h"
#include "managers/PlatformManager.h"
#include "model/ConfigModel.h"
#include "model/announce/AnnounceModel.h"
#include "model/loginreward/LoginRewardModel.h"
#include "model/tutorial/TutorialModel.h"
#include "model/user/UserModel.h"
#include "model/version/VersionModel.h"
#include "network/BusyLayer.h"
#include "network/HttpClient.h"
#include "scenes/game/Features.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/home/HomeView.h"
#include "utils/FileUtil.h"

namespace {

bool showsBattleResult() {
    const auto* page = eng::as<BattleResultView>(game()->getFocusLayer());
    return page && page->showsBattleResult();
}

}  // namespace

void Game::startUpdateCountDown() {
    GameManager::sharedGameManager()->isPlayerOutdated() ? updateGame(0) : waitForTomorrow();
}

void Game::waitForTomorrow() {
    if (m_tomorrow.isWaiting()) return;
    // So that the players of a server do not all come back in the same second.
    const auto spread = uint32_t(eng::randomUnit() * float(configInt("UPDATE_DELAY")));
    m_tomorrow.at(TimeUtil::getStartTimeOfTomorrow(serverTime()) + spread, {this, &Game::updateGame});
}

void Game::updateGame(float) {
    VersionModel::sharedVersionModel()->checkResVersion();
}

void Game::doUpdateGame(Object* resourcesChanged) {
    auto changed = eng::as<eng::Bool>(resourcesChanged);
    if (!changed) return;
    if (changed->get()) return forceLogout(eng::String::create(tr("NeedUpdateRes")));

    greetAnew();
    fetchAnew();
    FileUtil::checkLogFileSize();
}

/// The welcome and the bulletins come once a day.
void Game::greetAnew() {
    models()->getLoginRewardModel()->isSynced = false;
    models()->getAnnounceModel()->setBulletinShown(false);
}

/// The server may have done what the game knows nothing of.
void Game::refreshPlayer(Object*) {
    m_isFeatureOutdated = true;
    fetchAnew();
}

void Game::fetchAnew() {
    // Who reads that he is logged out stays so.
    if (!models()->getUserModel()->getLogin()) return;
    models()->resetData();
    analytics()->setSysInited(false);
    fetchData();
    gameServer()->getSpecialActivity();
    activityReset(nullptr);
}

void Game::fetchData() {
    gameServer()->initData({this, &Game::onDataFetched});
}

/// The models have been emptied for this answer: there is no playing on without it.
void Game::onDataFetched(const Json::Value& request, const Json::Value& answer) {
    if (succeeded(answer)) {
        // Not before: a player who has gone on on another phone would be logged out there.
        gameServer()->login(publisher()->getLoginParam(), {});
        // A game whose clock was ahead has fetched yesterday, and its tomorrow comes soon.
        GameManager::sharedGameManager()->onSyncTime(request, answer);
        waitForTomorrow();
        // What is open may still wait for an answer that was lost.
        const bool isReading = !m_isFeatureOutdated && showsBattleResult();
        isPlayerHeld() || isReading ? schedule(&Game::openAnewLater) : openAnew();
        // Only now are the bulletins today's.
        if (eng::as<HomeView>(m_focus.get())) {
            checkAnnounce();
            checkEquipAmount();
        }
        return postToGame("fetched anew");
    }
    if (!models()->getUserModel()->getLogin()) return;
    DMessageBox::showMessageBox(tr("checkNetworkRetry"), {this, &Game::onFetchAgainAnswer});
}

void Game::onFetchAgainAnswer(MessageType answer, DMessageBox*) {
    answer == kMessageTypeOk ? fetchData() : userLogout();
}

/// A battle and a forced step of the tutorial go on with the screen that they have begun on.
bool Game::isPlayerHeld() const {
    return isInBattle() || models()->getTutorialModel()->getIsRunning();
}

void Game::openAnew() {
    const bool isOutdated = std::exchange(m_isFeatureOutdated, false);
    if (!isOutdated && !isOpenedAnewEachDay(m_feature)) return;
    // It may say with which page the feature begins.
    NavigateTo(m_feature, true, m_focus ? m_focus->getUserObject() : nullptr);
}

void Game::openAnewLater(float) {
    // The answer to the end of a step may begin the next one.
    if (isPlayerHeld() || getTopPopup() || showsBattleResult() ||
        gameServer()->getBusyLayer()->getBusyCount() > 0)
        return;
    unschedule(&Game::openAnewLater);
    openAnew();
}
