/*
 * Leads the player from the login into the game and keeps the server's time. The answer to login
 * or registerUser reaches logined, which on success sets the clock, marks the user as logged in
 * and has initDatas fetch the player. getDataComplete dates that data and goes on through
 * checkTutorial to scene 2. onSyncTime stores a server time with the device time at which it came,
 * and the current server time is reckoned from that pair.
 */
#include "managers/GameManager.h"

#include <algorithm>

#include "core/Clock.h"
#include "core/Log.h"
#include "core/Shared.h"
#include "managers/DataManager.h"
#include "managers/PlatformManager.h"
#include "managers/SceneManager.h"
#include "model/platform/PlatformModel.h"
#include "model/tutorial/TutorialModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "network/HttpHandler.h"
#include "script/ScriptEngine.h"
#include "script_bridge/LuaBridge.h"
#include "script_bridge/LuaModules.h"
#include "utils/Cipher.h"
#include "utils/Json.h"
#include "utils/Lang.h"
#include "utils/SystemUtil.h"
#include "utils/TimeUtil.h"
#include "utils/TimerUtil.h"

using namespace eng;

namespace {

StaticRef<GameManager> s_gameManager;

}  // namespace

GameManager* GameManager::sharedGameManager() {
    return obtain(s_gameManager, &GameManager::init);
}

void GameManager::purgeGameManager() {
    if (s_gameManager) s_gameManager->m_httpClient->close();
    s_gameManager = nullptr;
}

bool GameManager::init() {
    SystemUtil::cancelNotification();
    m_httpClient = HttpClient::create();
    m_httpClient->setHttpHandler(eng::create<HttpHandler>());
    log("%s", "GameManager::init");
    return true;
}

GameManager::~GameManager() {
    log("deallocing GameManager %p", static_cast<void*>(this));
    // The models end with this manager; the next call of models() builds new ones.
    DataManager::purgeSharedDataManager();
}

void GameManager::initScriptEngine() {
    // It belongs to the scripts that go.
    m_httpClient->setHttpHandler(0);
    auto engine = ScriptEngine::create();
    ScriptEngine::setCurrent(engine);
    // The searcher and the modules are in place before the start-up script runs, so that it can
    // use them.
    engine->addSearcher(lua_loader);
    for (auto open : {luaopen_LuaProxy, luaopen_lua_extensions, luaopen_ZELK, luaopen_SPArmature})
        open(engine->getState());
    engine->run(readEnciphered("scripts/init.lua", scriptKey()), "@scripts/init.lua");
}

void GameManager::goScene(int tag) {
    SceneManager::goScene(tag);
}

// --- into the game ---

void GameManager::login(const AnswerCallback& answered) {
    // There is one slot for the callback: a second login or registration replaces that of the
    // first.
    m_answered = answered;
    std::string query =
        publisher()->isOwnAccount() ? publisher()->getDefaultLoginParam() : publisher()->getLoginParam();
    m_httpClient->login(query, {this, &GameManager::logined});
}

void GameManager::registerUser(const std::string& query, const AnswerCallback& answered) {
    m_answered = answered;
    m_httpClient->registerUser(query, {this, &GameManager::logined});
}

void GameManager::logined(const Json::Value& request, const Json::Value& answer) {
    m_answered(request, answer);
    if (!succeeded(answer)) return;
    onSyncTime(request, answer);
    if (publisher()->isOwnAccount()) publisher()->keepOwnAccount(JsonView(answer)["data"].json());
    models()->getUserModel()->setLogin(true);
    platformModel()->saveMyCurrentServer();
    initDatas();
}

void GameManager::initDatas() {
    // The player may be another one than at the last login.
    models()->getUserModel()->reset();
    m_httpClient->initData({this, &GameManager::getDataComplete});
    m_httpClient->getSpecialActivity();
}

void GameManager::getDataComplete(const Json::Value& request, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    // The answer to the login may have waited for a player who had left the game, and this one was then read
    // by yesterday's clock. Or it has waited itself.
    const unsigned readTime = getServerTime();
    onSyncTime(request, answer);
    // The earlier of the two readings wins, so in doubt the data count as older. A clock of 1000
    // before the sync and 5000 after it gives 1000, and so does 5000 before and 1000 after.
    m_playerTime = std::min(readTime, getServerTime());
    checkTutorial();
}

bool GameManager::isPlayerOutdated() const {
    // Before the first data arrive m_playerTime is the largest unsigned value, so the result is
    // false.
    return m_playerTime < TimeUtil::getStartTimeOfToday(getServerTime());
}

void GameManager::checkTutorial() {
    DataManager* data = DataManager::sharedDataManager();
    TutorialModel* tutorial = data->getTutorialModel();
    // Only a level above the maximum skips the wait: with a maximum of 30, a player of level 30
    // still asks for the tutorial's state.
    if (data->getUserModel()->getUserInfo()->getUserLv() > tutorial->getMaxTriggerLevel()) return goScene(2);
    // Registered before the request, so that an answer given at once is heard too.
    tutorial->addObserver(this, &GameManager::initTutorial, "init complete");
    tutorial->getRookieInfo();
}

void GameManager::initTutorial() {
    // One event is enough; a second would schedule another start.
    models()->getTutorialModel()->removeAllObservers(this);
    // The scene must not change before everybody has heard of the tutorial's state.
    TimerUtil::sharedTimerUtil()->scheduleOnce(this, &GameManager::startGame, 0);
}

void GameManager::startGame(float) {
    goScene(2);
}

// --- the server's clock ---

void GameManager::SyncGame() {
    SystemUtil::cancelNotification();
    m_clockValid = false;
    // Without a login no request goes out, and the clock stays invalid until onSyncTime is called
    // with a time.
    if (models()->getUserModel()->getLogin()) m_httpClient->syncServerTime({this, &GameManager::onSyncTime});
}

void GameManager::onSyncTime(const Json::Value&, const Json::Value& answer) {
    // A refusal counts as time 0 and leaves the stored pair untouched. The two values are only
    // meaningful together: server time 1000 stored at device second 50 makes device second 70 the
    // server's 1020.
    if (const auto time = succeeded(answer) ? JsonView(answer)["ts"].value<unsigned>() : 0) {
        m_syncLocalTime = deviceTime();
        m_syncServerTime = time;
    }
    // After a refusal the clock goes on as it was: nothing would ask again.
    m_clockValid = m_syncServerTime != 0;
    registerLocalNotification();
}

unsigned GameManager::getTimer() const {
    // Rounds down for a negative span too: -0.5 seconds becomes -1, which wraps as an unsigned,
    // and adding it to a server time of 1000 in getServerTime still gives 999.
    return unsigned(std::chrono::floor<std::chrono::seconds>(deviceTime() - m_syncLocalTime).count());
}

double GameManager::getTimerMilliSecond() const {
    // The span counts microseconds, so 2500 becomes 2.5 milliseconds.
    return double((deviceTime() - m_syncLocalTime).count()) / 1000;
}

void GameManager::registerLocalNotification() {
    if (!TimeUtil::isInited()) return;
    // Every word of the server schedules them again; the player wants each one once.
    SystemUtil::cancelNotification();
    unsigned now = getServerTime();
    for (int hour : {12, 17, 21}) {
        std::string text = Lang::getLocalString("EatTips");
        unsigned target = TimeUtil::getTimeToday(now, hour, 1, 0);
        SystemUtil::sendLocalNotification(text, TimeUtil::getDiff(now, target));
    }
}
