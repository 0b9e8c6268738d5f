#include <memory>

#include "AppDelegate.h"
#include "Comparison.h"
#include "layout/LayoutReader.h"
#include "managers/DataManager.h"
#include "managers/GameManager.h"
#include "managers/SceneManager.h"
#include "network/HttpClient.h"
#include "network/HttpHandler.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/user/UserInfoView.h"
#include "script/ScriptEngine.h"
#include "support/JavaMachine.h"
#include "support/SampleResources.h"
#include "support/Stage.h"
#include "support/TestFolder.h"

namespace {

/// The game on its hub, without a server.
struct Hub {
    Hub() {
        eng::ReleasePool pool;
        // The stage would remember every named node.
        eng::watchLayoutNames(nullptr);
        JavaMachine::start();
        eng::Files::shared().setWritablePath(writable.path());
        DataManager::purgeSharedDataManager();
        eng::ScriptEngine::setCurrent(nullptr);
        application->onLaunch();
        while (!eng::ScriptEngine::current()) stage.frame(0);
        gameCenter()->removeObserver(gameCenter(), "open the board");
        gameServer()->setTransport([](HttpRequest*) {});
        const Json::Value answer = parseJson(R"({"data":{"user":{"name":"Willow","lv":12},
            "warriors":[{"wid":101,"lv":12},{"wid":103,"lv":9}],
            "formations":[{"id":1,"wid":101,"pid":1,"pstatus":2},{"id":2,"wid":103,"pid":2,"pstatus":1}]}})");
        gameServer()->getHttpHandler()->parseData({}, answer);
        Json::Value time;
        time["code"] = "0000";
        time["ts"] = serverTime();
        GameManager::sharedGameManager()->onSyncTime({}, time);
        gameServer()->getHttpHandler()->setLastResponseTime(serverTime());
        SceneManager::goScene(SceneManager::kGame);
        stage.step(2);
    }
    ~Hub() {
        Game::closeSharedGame();
        TimerUtil::purgeTimerUtil();
        GameManager::purgeGameManager();
    }

    SampleResources resources;
    TestFolder writable;
    Stage stage;
    Ref<AppDelegate> application = Ref<AppDelegate>::adopt(new AppDelegate);
};

/// The unit of both measurements.
void allocateOnce() {
    static std::vector<std::unique_ptr<char>> kept(1000);
    static size_t next = 0;
    if (next == kept.size()) kept.resize(2 * next);
    kept[next++] = std::make_unique<char>();
}

// The best second counts: one in which neither the marquee nor the line-up moves on to another text.
const Comparison rest(
    "allocations in a second of the hub at rest / one allocation", 0,
    [] {
        auto hub = std::make_shared<Hub>();
        return Sides{[=] { hub->stage.step(1); }, allocateOnce};
    },
    Comparison::Cost::Allocations);

const Comparison popups(
    "left over from opening and closing a popup of the hub 1,000 times / one allocation", 0,
    [] {
        auto hub = std::make_shared<Hub>();
        auto openAndClose = [=](int times) {
            for (int i = 0; i < times; ++i) {
                eng::ReleasePool pool;
                UserInfoView::sharedUserInfoView()->userDetailsCallBack();
                hub->stage.frame(0);
                game()->closePopup();
                hub->stage.frame(0);
            }
        };
        // Its layout and pictures stay in their caches.
        openAndClose(3);
        return Sides{[=] { openAndClose(1000); }, allocateOnce};
    },
    Comparison::Cost::Leftovers);

}  // namespace
