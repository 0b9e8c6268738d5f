#include "support/FeatureTest.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <thread>

#include "common/JavaMachine.h"
#include "common/LogCatcher.h"
#include "components/DClippingNode.h"
#include "components/NodeHelpers.h"
#include "core/Format.h"
#include "core/Random.h"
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
#include "managers/Shortcuts.h"
#include "managers/SoundManager.h"
#include "model/ConfigModel.h"
#include "model/loginreward/LoginRewardModel.h"
#include "model/lottery/LotteryModel.h"
#include "model/platform/PlatformModel.h"
#include "model/user/UserModel.h"
#include "model/version/VersionModel.h"
#include "net/WebClient.h"
#include "network/HttpClient.h"
#include "network/HttpHandler.h"
#include "scenes/game/Game.h"
#include "script/ScriptEngine.h"
#include "utils/DesignSize.h"
#include "utils/Lang.h"
#include "utils/Notification.h"
#include "utils/SPDataReaderHelper.h"
#include "utils/TimeUtil.h"
#include "utils/TimerUtil.h"

using namespace eng;
using namespace std::chrono_literals;

namespace {

/// The address without its scheme and host.
std::string pathOf(const std::string& url) {
    size_t host = url.find("://");
    if (url.starts_with('/') || host == url.npos) return url;
    size_t path = url.find('/', host + 3);
    return path == url.npos ? "/" : url.substr(path);
}

/// Leaves the game scene without the hub and the marquee's texts.
void clearScene() {
    game()->setFocusLayer(nullptr);
    for (Node* layer : game()->getChildren())
        if (auto marquee = as<DMarqueeView>(layer->getChildren().last())) marquee->removeFromParent();
}

}  // namespace

int FeatureTest::usualHeight() {
    const char* height = std::getenv("STAGE_HEIGHT");
    return height ? std::atoi(height) : int(kDesignSize.height);
}

FeatureTest::FeatureTest(const Setup& setup) : m_withHub(setup.hub), stage(setup.width, setup.height) {
    JavaMachine::start();
    Settings::shared().purge();
    Files::shared().setWritablePath(m_writable.path());
    seedRandom(1);
    sp::AsyncLoader::setInStep(true);
    TimeUtil::init("UTC0");
    ServerClock::hold(kNoon);
    prepareStage();
    if (setup.inGame) enterGame();
}

FeatureTest::~FeatureTest() {
    leavePicture();
}

FeatureTest::RunningGame::~RunningGame() {
    end();
    ServerClock::release();
    sp::AsyncLoader::setInStep(false);
    // While the folder for them is still there.
    Settings::shared().purge();
    Files::shared().setSearchPaths({""});
}

void FeatureTest::RunningGame::end() {
    // Files that are still loading hold the screens that wait for them.
    sp::DataReaderHelper::purgeSharedDataReaderHelper();
    ReleasePool::emptyFramePool();
    Game::closeSharedGame();
    TimerUtil::purgeTimerUtil();
    GameManager::purgeGameManager();
    VersionModel::purgeVersionModel();
    PlatformManager::purgePlatformManager();
    AnalyticsManager::purgeAnalyticsManager();
    AdsManager::purgeAdsManager();
    ShareManager::purgeShareManager();
    SoundManager::purgeSoundManager();
    ResourceManager::purgeResourceManager();
    NotificationCenter::purgeNotificationCenter();
    Lang::purgeLang();
    ScriptEngine::setCurrent(nullptr);
    delegate = nullptr;
}

void FeatureTest::prepareStage() {
    stage.setClipping([](Node* node) {
        auto clip = as<DClippingNode>(node);
        return clip ? std::optional(clip->getViewRect()) : std::nullopt;
    });
    answerRaw("version.php", R"({"version":"1.0.0","res":"1"})");
}

void FeatureTest::startApplication() {
    if (m_game.delegate) return;
    m_game.delegate = Ref<AppDelegate>::adopt(new AppDelegate);
    ScriptEngine::setCurrent(nullptr);
    m_game.delegate->onLaunch();
    // No whole frame: its first scene would send requests before they are led to the test's server.
    ReleasePool pool;
    for (int ticks = 0; ticks < 3 && !ScriptEngine::current(); ++ticks)
        Director::shared().getScheduler().update(0);
    gameServer()->setTransport([this](HttpRequest* request) {
        request->setUrl(m_address + pathOf(request->getUrl()));
        WebClient::shared()->send(request);
    });
}

void FeatureTest::launch() {
    startApplication();
    stage.frame(0);
    settle();
}

void FeatureTest::enterGame() {
    startApplication();
    platformModel()->parseServerList({}, parseJson(R"({"data":[{"id":1,"sid":1,"name":"Spring Valley"}]})"));
    gameServer()->setURL(platformModel()->getServerURL());
    setServerTime(ServerClock::now());
    models()->getUserModel()->setLogin(true);
    // Welcomed already.
    models()->getLoginRewardModel()->isSynced = true;
    // No badge tells of cards that can be drawn for free.
    const Json::Value drawn = parseJson(
        format(R"([{"type":2,"ts":%u},{"type":3,"ts":%u}])", ServerClock::now(), ServerClock::now()));
    for (JsonView card : JsonView(drawn)) lottery()->updateCard(card);
    SceneManager::goScene(SceneManager::kGame);
    if (!m_withHub) clearScene();
    // Over the transition at once. What begins in a frame counts its time from the next one on.
    for (float time : {0.f, 0.f, 2.f, 0.f}) stage.frame(time);
    awaitAnswers();
}

void FeatureTest::quit() {
    awaitAnswers();
    const Size screen = Director::shared().getView().getFrameSize();
    std::destroy_at(&stage);
    m_game.end();
    Settings::shared().purge();
    Files::shared().setSearchPaths({""});
    std::construct_at(&stage, int(screen.width), int(screen.height));
    prepareStage();
}

void FeatureTest::give(const std::string& data, const std::string& request) {
    Json::Value named;
    named["sm"] = request;
    const Json::Value answer = parseJson(ServerClock::answer("0000", data));
    gameServer()->getHttpHandler()->parseResult(named, answer, true);
}

// --- the clock ---

void FeatureTest::pass(double seconds) {
    // On a busy machine an answer would else be hours old when it comes.
    ServerClock::pass(stage, seconds, [this] {
        if (!WebClient::shared()->isIdle()) awaitAnswers();
    });
    awaitAnswers();
    leavePicture();
}

void FeatureTest::passMidnight() {
    constexpr unsigned kDay = 86400;
    const unsigned midnight = serverTime() - serverTime() % kDay + kDay;
    setServerTime(midnight - 1);
    // Not all players ask at once.
    pass(configInt("UPDATE_DELAY") + 2);
    settle();
    ASSERT_GE(gameServer()->getHttpHandler()->getLastResponseTime(), midnight);
}

bool FeatureTest::awaitAnswers() {
    // The Java side tells its news two frames later.
    JavaMachine::runEvents(2);
    if (WebClient::shared()->isIdle()) return false;
    // These frames take no time, so that a slow machine sees the same as a fast one.
    // Counted in frames: on a busy machine a single one, which builds a screen, may take many seconds.
    for (int frames = 0; !WebClient::shared()->isIdle() && frames < 50000; ++frames) {
        std::this_thread::sleep_for(200us);
        stage.frame(0);
    }
    EXPECT_TRUE(WebClient::shared()->isIdle()) << "the requests do not end";
    return true;
}

void FeatureTest::settle() {
    // A screen that asks all the time never rests.
    constexpr int kRounds = 4;
    awaitAnswers();
    bool isAsking = true;
    for (int round = 0; isAsking && round < kRounds; ++round)
        for (int frames = stage.framesIn(0.5f); frames > 0; --frames) {
            stage.frame();
            isAsking = awaitAnswers();
        }
    leavePicture();
}

// --- the player ---

void FeatureTest::show(Node* screen) {
    ASSERT_TRUE(screen);
    if (auto popup = as<DPopup>(screen))
        game()->openPopup(popup);
    else if (auto effect = as<DEffectNode>(screen))
        game()->playEffect(effect);
    else
        game()->setFocusLayer(screen);
    settle();
}

void FeatureTest::tap(std::string_view target) {
    stage.tap(target);
    settle();
}

void FeatureTest::tapInRow(std::string_view row, std::string_view target) {
    stage.tapInRow(row, target);
    settle();
}

void FeatureTest::type(std::string_view field, const std::string& text) {
    JavaMachine::setTypedText(text.c_str());
    tap(field);
    JavaMachine::setTypedText(nullptr);
}

void FeatureTest::pressBack() {
    Director::shared().getKeyDispatcher().backClicked();
    settle();
}

std::vector<std::string> FeatureTest::run(std::string_view script) {
    LogCatcher log;
    ReleasePool pool;
    ScriptEngine::current()->run(script);
    return log.take();
}

void FeatureTest::leavePicture() {
    const char* folder = std::getenv("STAGE_PICTURES");
    if (!folder || !m_game.delegate || texts() == m_picturedTexts) return;
    m_picturedTexts = texts();
    auto test = testing::UnitTest::GetInstance()->current_test_info();
    std::string name = format("%s.%s-%02d.png", test->test_suite_name(), test->name(), ++m_pictures);
    std::ranges::replace(name, '/', '.');
    std::filesystem::create_directories(folder);
    stage.savePicture((std::filesystem::absolute(folder) / name).string());
}
