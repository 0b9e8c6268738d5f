/*
 * Starts the whole game inside a benchmark and brings it to the hub scene with a fixed player. The
 * constructor prepares resources and the writable folder, launches the application, updates the
 * scheduler until the scripts have an engine, then feeds login data and a server time straight to
 * the handlers. From then on requests end in `accept`, which answers with a success code and empty
 * data.
 */
#pragma once

#include <memory>
#include <vector>

#include "AppDelegate.h"
#include "common/JavaMachine.h"
#include "common/SampleResources.h"
#include "common/Stage.h"
#include "common/TestFolder.h"
#include "core/Format.h"
#include "core/MainThread.h"
#include "layout/LayoutReader.h"
#include "managers/DataManager.h"
#include "managers/GameManager.h"
#include "managers/SceneManager.h"
#include "net/WebResponse.h"
#include "network/HttpClient.h"
#include "network/HttpHandler.h"
#include "scene/Director.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/Screen.h"
#include "script/ScriptEngine.h"

/// Accepts every request, without data.
inline void accept(HttpRequest* request) {
    const std::string text = eng::format(R"({"code":"0000","data":{},"ts":%u})", serverTime());
    eng::WebAnswer answer;
    answer.arrived = true;
    answer.status = 200;
    answer.body.assign(text.begin(), text.end());
    auto response = Ref<eng::WebResponse>::adopt(new eng::WebResponse(request, std::move(answer)));
    eng::runOnMainThread([response] { response->getRequest()->getCompletion()(nullptr, response); });
}

/// The game on its hub, without a server.
struct Hub {
    Hub() {
        eng::ReleasePool pool;
        // The stage would remember every named node.
        eng::watchLayoutNames(nullptr);
        JavaMachine::start();
        eng::Files::shared().setWritablePath(writable.path());
        DataManager::purgeSharedDataManager();
        // The loop below waits for an engine to appear, so one left from an earlier start would
        // end it before this launch has got that far.
        eng::ScriptEngine::setCurrent(nullptr);
        application->onLaunch();
        // No whole frame: the login would come, and ask the network for the version.
        while (!eng::ScriptEngine::current()) eng::Director::shared().getScheduler().update(0);
        gameServer()->setTransport(accept);
        const Json::Value answer = parseJson(R"({"data":{"user":{"name":"Willow","lv":12},
            "warriors":[{"wid":101,"lv":12},{"wid":103,"lv":9}],
            "formations":[{"id":1,"wid":101,"pid":1,"pstatus":2},{"id":2,"wid":103,"pid":4,"pstatus":1}]}})");
        gameServer()->getHttpHandler()->parseData({}, answer);
        Json::Value time;
        time["code"] = "0000";
        time["ts"] = serverTime();
        GameManager::sharedGameManager()->onSyncTime({}, time);
        gameServer()->getHttpHandler()->setLastResponseTime(serverTime());
        SceneManager::goScene(SceneManager::kGame);
        stage.step(2);
    }
    // The body runs before the members go, so the singletons are closed while the stage, the
    // folder and the resources still exist.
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

/// The unit in which allocations and leftovers are measured.
inline void allocateOnce() {
    // Kept pointers make each call count as one leftover. When the 1,000 places are full, growing
    // to 2,000 frees the old block as it takes the new one, which leaves the net count at one.
    static std::vector<std::unique_ptr<char>> kept(1000);
    static size_t next = 0;
    if (next == kept.size()) kept.resize(2 * next);
    kept[next++] = std::make_unique<char>();
}
