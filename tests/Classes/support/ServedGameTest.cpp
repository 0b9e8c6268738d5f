/*
 * Runs the game under test against servers of its own, whose data lies in a folder that outlives a
 * restart. The constructor starts them, while the game waits for a login. Each restart and the
 * test's end compare the ledger with the servers' records, and stopping the servers turns their
 * complaints into test failures. Scripts run straight on a player's record and are kept out of the
 * ledger.
 */
#include "support/ServedGameTest.h"

#include "core/Format.h"
#include "managers/DataManager.h"
#include "managers/GameManager.h"
#include "managers/Shortcuts.h"
#include "model/platform/PlatformModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/announce/GonggaolanView.h"
#include "scenes/game/home/Welcome.h"

// The comma expression clears inGame before the base class gets the setup, whatever the test asked
// for.
ServedGameTest::ServedGameTest(Setup setup, Beginning beginning)
    : FeatureTest((setup.inGame = false, setup)), m_beginning(beginning) {
    startServers();
}

ServedGameTest::~ServedGameTest() {
    stopServers();
}

void ServedGameTest::startServers() {
    m_servers = Servers::start(programFolder() + "resources/", m_data / "servers");
    if (!m_servers) std::abort();
    m_servers->rules().setClock(ServerClock::now);
    if (m_beginning == kTutorialDone)
        m_servers->rules().run("require('worlds')[1].begin = require('beginnings').unguided");
    m_ledger.startAnew();
    talkTo(m_servers->address());
}

void ServedGameTest::stopServers() {
    // The complaints have to be fetched first, since they go with the servers.
    for (const std::string& complaint : m_servers->rules().takeComplaints())
        ADD_FAILURE() << "server: " << complaint;
    m_servers = nullptr;
}

void ServedGameTest::checkLedger() {
    bool isPlaying = false;
    if (const eng::Node* scene = eng::Director::shared().getRunningScene())
        for (const eng::Node* layer : scene->getChildren())
            isPlaying |= eng::as<const Game>(layer) != nullptr;
    // There is nothing to compare before a login or outside the game's layer, and after a failure
    // a difference would only add noise.
    if (!isPlaying || !models()->getUserModel()->getLogin() || HasFailure()) return;
    // Waits for the answers alone: a test may have moved the clock on for the time after a restart.
    server();
    m_ledger.compare();
}

void ServedGameTest::logIn(World world) {
    m_world = world;
    launch();
    platformModel()->syncServerList();
    settle();
    platform::CurrentAccount::setType(kLoginGuest);
    platformModel()->setCurrentServer(platformModel()->getServerInfoById(world));
    gameServer()->setURL(platformModel()->getServerURL());
    GameManager::sharedGameManager()->login();
    settle();
    // The transition to the main scene, and what that asks for.
    for (float time : {0.f, 2.f, 0.f}) stage.frame(time);
    settle();
    ASSERT_TRUE(models()->getUserModel()->getLogin());
    // The top popup is asked for again after the board has closed, as the welcome may lie beneath
    // it.
    if (auto board = eng::as<GonggaolanView>(game()->getTopPopup())) {
        board->onBackKey();
        settle();
    }
    if (auto welcome = eng::as<Welcome>(game()->getTopPopup())) welcome->closePopup();
}

void ServedGameTest::restart() {
    // The comparison needs both the game and the servers, so it comes before either ends.
    checkLedger();
    quit();
    stopServers();
    startServers();
    logIn(m_world);
}

std::string ServedGameTest::onServer(const std::string& script) {
    std::string result;
    // The ledger's own questions go directly to runOnServer, without leaveOut.
    m_ledger.leaveOut([&] { result = runOnServer(script); });
    return result;
}

std::string ServedGameTest::runOnServer(const std::string& script) {
    constexpr uint32_t kIdsOfAWorld = 100000;
    const uint32_t id = player()->getUserId();
    // Nobody has logged in yet.
    if (!id) return "";
    // The id holds the world and the player's number in it: 200007 is player 7 of world 2. A
    // script that returns nil gives an empty string.
    return m_servers->rules()
        .run(eng::format(R"(local players = require "players"
            local player = players.load(require("worlds")[%u], %u)
            local result = (function() %s end)()
            players.save(player)
            return result ~= nil and tostring(result) or nil)",
                         id / kIdsOfAWorld, id % kIdsOfAWorld, script))
        .value_or("");
}
