#include "support/FeatureTest.h"

#include <curl/curl.h>
#include <unistd.h>

#include <memory>

#include "files/Files.h"
#include "files/Settings.h"
#include "managers/AdsManager.h"
#include "managers/AnalyticsManager.h"
#include "managers/DataManager.h"
#include "managers/GameManager.h"
#include "managers/PlatformManager.h"
#include "managers/ResourceManager.h"
#include "managers/SceneManager.h"
#include "managers/ShareManager.h"
#include "managers/SoundManager.h"
#include "model/PlatformModel.h"
#include "net/WebClient.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "script/ScriptEngine.h"
#include "support/JavaMachine.h"
#include "support/LogCatcher.h"
#include "utils/Lang.h"
#include "utils/Notification.h"
#include "utils/TimerUtil.h"

using namespace eng;

namespace {

std::string parameter(const std::string& url, const std::string& name) {
    size_t start = url.find(name + "=");
    if (start == url.npos) return "";
    start += name.size() + 1;
    std::string value = url.substr(start, url.find('&', start) - start);
    std::unique_ptr<char, void (*)(void*)> plain(curl_easy_unescape(nullptr, value.c_str(), 0, nullptr),
                                                 curl_free);
    return plain.get();
}

/// The one game server of the platform, which is its account server too.
void useServer(const std::string& url) {
    PlatformModel* model = models()->getPlatformModel();
    platform::PlatformConfig& config = model->getConfig();
    config.m_serverURL = config.m_platformURL = config.m_authURL = config.m_announceURL = url;
    model->parseServerList({}, parseJson(R"({"data":[{"id":1,"sid":1,"name":"Spring Valley"}]})"));
    gameServer()->setURL(url);
}

}  // namespace

FeatureTest::FeatureTest()
    : m_server([this](const TestServer::Request& request) {
          std::lock_guard lock(m_mutex);
          std::string name = parameter(request.target, "?s") + "_" + parameter(request.target, "&m");
          std::string parameters = parameter(request.target, "&a");
          m_sent[name].push_back(parameters.substr(0, parameters.find('\n')));
          auto found = m_answers.find(name);
          return TestServer::Answer{
              200, found == m_answers.end() ? R"({"code":"0000","data":{}})" : found->second};
      }) {
    JavaMachine::start();
    Settings::shared().purge();
    Files::shared().setWritablePath(m_writable.path());
    m_game.delegate->onLaunch();
    // The scripts of the sample greet the player at the login; afterwards that is over.
    skip(1);
    useServer(m_server.url(""));
    setServerTime(1000000000);
    SceneManager::goScene(SceneManager::kGame);
    skip(2);
}

FeatureTest::RunningGame::~RunningGame() {
    Game::purgeSharedGame();
    TimerUtil::purgeTimerUtil();
    GameManager::purgeGameManager();
    PlatformManager::purgePlatformManager();
    AnalyticsManager::purgeAnalyticsManager();
    AdsManager::purgeAdsManager();
    ShareManager::purgeShareManager();
    SoundManager::purgeSoundManager();
    ResourceManager::purgeResourceManager();
    NotificationCenter::purgeNotificationCenter();
    Lang::purgeLang();
    ScriptEngine::setCurrent(nullptr);
    Files::shared().setSearchPaths({""});
}

void FeatureTest::skip(float seconds) {
    // What begins in a frame counts its time from the next one on.
    for (float time : {0.f, 0.f, seconds}) stage.frame(time);
}

void FeatureTest::setAnswer(const std::string& request, const std::string& code, const std::string& data) {
    std::lock_guard lock(m_mutex);
    m_answers[request] = R"({"code":")" + code + R"(","data":)" + data + "}";
}

std::vector<std::string> FeatureTest::sent(const std::string& request) const {
    std::lock_guard lock(m_mutex);
    auto found = m_sent.find(request);
    return found == m_sent.end() ? std::vector<std::string>() : found->second;
}

void FeatureTest::setServerTime(unsigned seconds) {
    Json::Value answer;
    answer["code"] = "0000";
    answer["ts"] = seconds;
    GameManager::sharedGameManager()->onSyncTime({}, answer);
}

void FeatureTest::show(Node* screen) {
    ASSERT_TRUE(screen);
    Game::sharedGame()->addChild(screen);
    settle();
}

void FeatureTest::tap(std::string_view textOrPicture) {
    stage.tap(textOrPicture);
    settle();
}

void FeatureTest::settle() {
    for (int tries = 0; tries < 5000 && !WebClient::shared()->isIdle(); ++tries) {
        stage.frame();
        usleep(1000);
    }
    stage.step(0.5f);
}

std::vector<std::string> FeatureTest::run(std::string_view script) {
    LogCatcher log;
    ReleasePool pool;
    ScriptEngine::current()->run(script);
    return log.take();
}
