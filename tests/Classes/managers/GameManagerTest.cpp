/*
 * Covers the game manager from the server's clock to the way from login into the running game.
 * Answers are either handed to onSyncTime directly or come from a local server, in which case
 * frames have to run so that they are processed. The managers are shared objects, so the fixture
 * takes them down after each test, while its stage and folders still exist.
 */
#include "managers/GameManager.h"

#include <gmock/gmock.h>

#include "common/JavaMachine.h"
#include "common/Stage.h"
#include "common/TestServer.h"
#include "common/TestTables.h"
#include "core/Clock.h"
#include "files/Settings.h"
#include "managers/DataManager.h"
#include "managers/PlatformManager.h"
#include "managers/SoundManager.h"
#include "model/platform/PlatformModel.h"
#include "model/user/UserModel.h"
#include "net/WebClient.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "utils/Json.h"
#include "utils/Lang.h"
#include "utils/SystemUtil.h"
#include "utils/TimeUtil.h"
#include "utils/TimerUtil.h"

using namespace testing;
using namespace std::chrono_literals;

namespace {

class GameManagerTest : public Test {
protected:
    GameManagerTest() {
        // Settings are shared by the whole process; what an earlier test left in them must not
        // show up here.
        eng::Settings::shared().purge();
        eng::Files::shared().setWritablePath(m_writable.path());
    }
    ~GameManagerTest() override {
        Game::closeSharedGame();
        TimerUtil::purgeTimerUtil();
        SoundManager::purgeSoundManager();
        GameManager::purgeGameManager();
        PlatformManager::purgePlatformManager();
        Lang::purgeLang();
    }
    Stage m_stage;
    TestTables m_tables;
    TestFolder m_writable;
};

}  // namespace

TEST_F(GameManagerTest, KeepsTheServersClock) {
    GameManager* manager = GameManager::sharedGameManager();
    EXPECT_NEAR(manager->getServerTime(), time(nullptr), 1) << "the device's until the server has spoken";
    // A code other than 0000 is a refusal, and its time is ignored.
    manager->onSyncTime({}, parseJson(R"({"code":"0001","ts":1000})"));
    EXPECT_FALSE(manager->isClockValid());
    manager->onSyncTime({}, parseJson(R"({"code":"0000","ts":1000})"));
    EXPECT_TRUE(manager->isClockValid());
    // The server speaks in seconds, so 1000 becomes a million milliseconds; the tolerance leaves
    // room for the time the test itself takes.
    EXPECT_NEAR(manager->getServerTimeMilliSecond(), 1000000, 900);
}

TEST_F(GameManagerTest, IsNeverAheadOfTheServer) {
    GameManager* manager = GameManager::sharedGameManager();
    // The synchronisation falls on 5000.9 seconds of the device. 200 ms later the device's second
    // has changed to 5001, but the server's must still be 1000. Taking whole seconds from the
    // device would be one ahead.
    const std::chrono::microseconds synced = 5000'900ms;
    eng::holdDeviceTime(synced);
    manager->onSyncTime({}, parseJson(R"({"code":"0000","ts":1000})"));
    for (std::chrono::milliseconds passed : {200ms, 999ms, 1000ms, 5250ms}) {
        eng::holdDeviceTime(synced + passed);
        // Dividing by a second drops the fraction: 999 ms still give 1000, and 5250 ms give 1005.
        EXPECT_EQ(manager->getServerTime(), 1000 + passed / 1s);
        EXPECT_DOUBLE_EQ(manager->getServerTimeMilliSecond(), 1e6 + double(passed.count()));
    }
    // The held time applies to the whole process and would otherwise reach the tests that follow.
    eng::holdDeviceTime({});
}

TEST_F(GameManagerTest, ARefusedQuestionForTheTimeLeavesTheClockAsItWas) {
    GameManager* manager = GameManager::sharedGameManager();
    manager->onSyncTime({}, parseJson(R"({"code":"0000","ts":1000})"));
    for (const char* answer : {R"({"code":"8010","ts":7000})", R"({"code":"0000"})", "null"}) {
        // Asking makes the clock invalid until an answer is there.
        manager->SyncGame();
        EXPECT_FALSE(manager->isClockValid());
        manager->onSyncTime({}, parseJson(answer));
        // A refusal, an answer without a time and no answer object at all must each end that
        // state, keeping the earlier time. The 7000 of the refused one is not taken over.
        EXPECT_TRUE(manager->isClockValid()) << answer;
        EXPECT_NEAR(manager->getServerTime(), 1000, 60) << answer;
    }
}

TEST_F(GameManagerTest, RemindersTakeThePlaceOfTheEarlierOnes) {
    JNIEnv* java = JavaMachine::start();
    ASSERT_TRUE(java);
    TimeUtil::init("UTC0");
    // The desktop's reminders wait on a timer, which goes when they are cancelled.
    auto remind = [&] {
        GameManager::sharedGameManager()->onSyncTime({}, {});
        jclass helper = java->FindClass("zelk/lib/ZelkHelper");
        return java->GetStaticObjectField(
            helper, java->GetStaticFieldID(helper, "notifications", "Ljava/util/Timer;"));
    };
    // The local reference keeps the first timer alive, so the comparison after the second call
    // really tells two objects apart.
    jobject first = remind();
    EXPECT_TRUE(first) << "also when the server does not tell the time";
    EXPECT_FALSE(java->IsSameObject(first, remind()));
    // Leaves no timer waiting after the test.
    SystemUtil::cancelNotification();
}

TEST_F(GameManagerTest, EndsWithItsRequests) {
    TestServer server([](auto&) { return TestServer::Answer{500, ""}; });
    // This extra reference allows the manager's other owners to be counted after the purge.
    eng::Ref<GameManager> manager = GameManager::sharedGameManager();
    manager->getHttpClient()->setURL(server.url(""));
    models()->getUserModel()->setLogin(true);
    manager->SyncGame();
    // Waits until the first question has reached the server, which refuses it with a 500; the
    // second is asked half a second later.
    for (int i = 0; i < 2000 && server.requests().empty(); ++i) usleep(1000);
    m_stage.step(0.5f);
    manager->SyncGame();
    GameManager::purgeGameManager();
    // A successor exists before the old manager is finally released, so that its release could
    // wrongly take the new web client along. The last check rules that out.
    GameManager::sharedGameManager();
    eng::Ref<eng::WebClient> next = eng::WebClient::shared();
    m_stage.frame();
    EXPECT_EQ(manager->retainCount(), 1u) << "neither the failed nor the waiting request holds it";
    manager = nullptr;
    EXPECT_EQ(eng::WebClient::shared(), next) << "the next one's requests go on";
}

/// A server that answers as to a player of the given level.
TestServer::Answer answer(const TestServer::Request& request, int level) {
    auto is = [&](const char* text) { return request.target.find(text) != std::string::npos; };
    if (is("login2.php"))
        return {200, R"({"code":"0000","ts":5000,"data":{"plat_id":"p7","account_type":"guess"}})"};
    if (is("m=init")) {
        return {200, R"({"code":"0000","ts":8600,"data":{"timezone":"UTC-8","user":{"lv":)" +
                         std::to_string(level) + "}}}"};
    }
    if (is("s=Rookie")) return {200, R"({"code":"0000","ts":5000,"data":{"lastStep":3}})"};
    return {200, R"({"code":"0000","ts":5000,"data":{}})"};
}

TEST_F(GameManagerTest, BringsThePlayerFromTheLoginIntoTheGame) {
    for (int level : {26, 25}) {
        // Declared inside the loop, so it outlives the purges at the end of the round that stop
        // its clients.
        TestServer server([&](auto& request) { return answer(request, level); });
        m_tables.write("platform/config", "k\tv\rserverUrl\thttp://127.0.0.1:" +
                                              std::to_string(server.port()) + "\rplatformPath\tplat\r");
        // The first row ends with 25 and the second with 99. Level 26 brings no question, so the
        // 99 does not raise the limit.
        m_tables.write("data/rookie/tutorial", "a\tb\tc\td\r1\t\t1\t25\r2\t\t2\t99\r");
        platformModel()->parseServerList({}, parseJson(R"({"data":[{"id":1}]})"));
        GameManager* manager = GameManager::sharedGameManager();
        manager->getHttpClient()->setURL(server.url(""));
        manager->login();
        // Login, init and, for level 25, the question about the tutorial are answered one after
        // another while frames run; the loop gives up after 3000 rounds.
        for (int i = 0; i < 3000 && !Game::sharedGame()->isRunning(); ++i) {
            m_stage.frame();
            usleep(1000);
        }
        EXPECT_TRUE(Game::sharedGame()->isRunning()) << level;
        EXPECT_TRUE(models()->getUserModel()->getLogin());
        EXPECT_EQ(eng::Settings::shared().getText("KEY_USER_PLATID"), "p7");
        EXPECT_NEAR(manager->getServerTime(), 8600, 60) << "the login's answer may be an old one";
        int questions = 0;
        for (auto& request : server.requests())
            questions += request.target.find("s=Rookie") != std::string::npos;
        EXPECT_EQ(questions, level > 25 ? 0 : 1) << "above the last level that starts a tutorial nobody asks";

        // Changes the scene once more before everything is closed. The purges below let the second
        // level begin with a new game and manager.
        manager->goScene(7);
        m_stage.step(1.5f);
        Game::closeSharedGame();
        TimerUtil::purgeTimerUtil();
        GameManager::purgeGameManager();
    }
}
