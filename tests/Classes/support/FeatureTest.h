#pragma once

#include <gmock/gmock.h>

#include <map>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "AppDelegate.h"
#include "support/SampleResources.h"
#include "support/Stage.h"
#include "support/TestFolder.h"
#include "support/TestServer.h"

/// The base for the tests of a feature: the game has started with the resources and scripts of sample/, shows
/// its main scene and talks to a server whose answers the test gives.
///
///     struct MailTest : FeatureTest {};
///     TEST_F(MailTest, BringsCoins) {
///         answer("Mail_getMails", R"({"mails":[{"id":7,"content":"100 coins"}]})");
///         show(Mail::create());
///         tap("100 coins");
///         tap("Take");
///         EXPECT_THAT(sent("Mail_pickup"), ElementsAre(R"({"id":7})"));
///     }
class FeatureTest : public testing::Test {
protected:
    FeatureTest();

    /// The "data" that the server gives to such requests from now on. All others are answered with nothing.
    void answer(const std::string& request, const std::string& data) { setAnswer(request, "0000", data); }
    /// The server answers such requests with an error from now on.
    void refuse(const std::string& request, const std::string& code) { setAnswer(request, code, "null"); }
    /// The parameters of each such request so far.
    std::vector<std::string> sent(const std::string& request) const;
    /// Tells the game the time; it goes on from there as real time passes.
    void setServerTime(unsigned seconds);

    /// Puts a screen into the main scene.
    void show(eng::Node* screen);
    /// Taps on what shows this text or picture and lets the game settle.
    void tap(std::string_view textOrPicture);
    /// Runs frames until everything sent is answered, and half a second more for what moves.
    void settle();
    /// What the script printed or reported.
    std::vector<std::string> run(std::string_view script);

private:
    void skip(float seconds);
    void setAnswer(const std::string& request, const std::string& code, const std::string& data);

    SampleResources m_resources;
    TestFolder m_writable;
    mutable std::mutex m_mutex;
    std::map<std::string, std::string> m_answers;
    std::map<std::string, std::vector<std::string>> m_sent;
    TestServer m_server;
    /// Ends the game after the stage, whose screens may still ask for models when they leave.
    struct RunningGame {
        ~RunningGame();
        eng::Ref<AppDelegate> delegate = eng::Ref<AppDelegate>::adopt(new AppDelegate);
    } m_game;

protected:
    Stage stage;
};
