#pragma once

#include <memory>
#include <string>

#include "server/Servers.h"
#include "support/FeatureTest.h"
#include "support/Ledger.h"

/// A FeatureTest whose game talks to desktop's servers of its own. Both go by the same standing clock. A
/// fault in the servers' rules, or an action that they lack, fails the test. At its end, and before each
/// restart, what the game believes the player to have must be what the servers have noted.
///
///     struct ShopTest : ServedGameTest {};
///     TEST_F(ShopTest, WhatIsBoughtStays) {
///         logIn(kElderPeak);
///         ...
///         restart();
///         EXPECT_EQ(itemsHeld(2001), 11);
///     }
class ServedGameTest : public FeatureTest {
protected:
    enum World { kSpringValley = 1, kElderPeak };
    /// What a new player of Spring Valley meets. Without the tutorial he has warrior 101 from the start.
    enum Beginning { kTutorialDone, kWithTutorial };

    /// The game is not started yet: a test begins with `logIn`, or with `launch` to do that by taps.
    ServedGameTest() : ServedGameTest(Setup()) {}
    explicit ServedGameTest(Setup setup, Beginning beginning = kTutorialDone);
    ~ServedGameTest() override;

    /// Logs in as a guest, the same one each time, and arrives on the hub, past the welcome.
    void logIn(World world);
    /// Ends the game and the servers, starts both on what they have stored, and logs in to the same world.
    void restart();
    /// Runs Lua on the server's record of the player, `player`, and saves it; the game is not told. Gives
    /// what the script returns: `onServer("player.user.coin = 0")`, `onServer("return #player.warriors")`.
    std::string onServer(const std::string& script);
    /// The servers are not told.
    void give(const std::string& data, const std::string& request = "Any_request") {
        m_ledger.leaveOut([&] { FeatureTest::give(data, request); });
    }
    Servers& servers() { return *m_servers; }
    Ledger& ledger() { return m_ledger; }

    void TearDown() override { checkLedger(); }

private:
    void startServers();
    void stopServers();
    std::string runOnServer(const std::string& script);
    void checkLedger();

    Beginning m_beginning;
    TestFolder m_data;
    std::unique_ptr<Servers> m_servers;
    Ledger m_ledger{[this](const std::string& script) { return runOnServer(script); }};
    World m_world = kSpringValley;
};
