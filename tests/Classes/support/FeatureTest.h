#pragma once

#include <gmock/gmock.h>

#include <string>
#include <string_view>
#include <vector>

#include "AppDelegate.h"
#include "common/LogWatcher.h"
#include "common/MemberWatcher.h"
#include "common/SampleResources.h"
#include "common/Stage.h"
#include "common/TestFolder.h"
#include "support/CannedServer.h"
#include "support/ServerClock.h"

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
///
/// The clock stands at `kNoon` and chance is the same in every run. An error in the log, a missing picture or
/// an unknown text key fails the test. With STAGE_PICTURES=folder in the environment, the test leaves a
/// picture of each screen that it passes through, and with STAGE_HEIGHT=1386 the screen is that of a tall
/// phone.
class FeatureTest : public testing::Test {
protected:
    static constexpr unsigned kNoon = ServerClock::kNoon;

    struct Setup {
        int width = 640;
        int height = usualHeight();
        /// False leaves the start to the test: `launch` or `enterGame`, once its answers are ready.
        bool inGame = true;
        /// Starts on the hub, with the marquee running. Otherwise the main scene is empty but for its bottom
        /// bar, and `texts()` are those of the test's own screen.
        bool hub = false;
    };
    static int usualHeight();
    FeatureTest() : FeatureTest(Setup()) {}
    explicit FeatureTest(const Setup& setup);
    ~FeatureTest() override;

    /// Starts the application as a player does, up to the login.
    void launch();
    /// Goes straight to the main scene, past the login.
    void enterGame();
    /// Ends the application; what it has stored stays for the next `launch`.
    void quit();

    // --- the server ---
    // A request is named "Module_action", or after its page: "login2.php". What is set holds for all that are
    // sent from now on; others succeed without data.
    void answer(const std::string& request, const std::string& data) {
        server().answer(request, "0000", data);
    }
    /// It takes its time, so that a second tap comes before it.
    void answerSlowly(const std::string& request, const std::string& data = "{}",
                      const std::string& code = "0000") {
        server().answerRaw(request, {.body = ServerClock::answer(code, data), .delay = 0.2});
    }
    void answerBattle(const std::string& request, const std::string& record, const std::string& data = "{}") {
        server().answerBattle(request, record, data);
    }
    /// The whole body, for the pages that send no code: "server.php", "version.php", files.
    void answerRaw(const std::string& request, const std::string& body) {
        server().answerRaw(request, {200, body});
    }
    void refuse(const std::string& request, const std::string& code) {
        server().answer(request, code, "null");
    }
    /// Such requests arrive, but fail as on a bad network.
    void lose(const std::string& request) { server().answerRaw(request, {504, ""}); }
    /// The parameters of each such request so far; the query for a page.
    std::vector<std::string> sent(const std::string& request) const { return m_server.sent(request); }
    /// Once it has answered all that was sent.
    CannedServer& server() {
        awaitAnswers();
        return m_server;
    }
    /// The client's requests go to another server instead, "http://127.0.0.1:port", with their paths kept.
    void talkTo(const std::string& address) { m_address = address; }
    /// Brings the data of an answer into the models without a request: `give(R"({"user":{"lv":30}})")`.
    void give(const std::string& data, const std::string& request = "Any_request");

    // --- the clock ---
    void setServerTime(unsigned seconds) { ServerClock::set(seconds); }
    /// Moves the server's clock, timers and animations on.
    void pass(double seconds);
    /// Goes on until the game has the next day's data.
    void passMidnight();
    /// Runs frames until everything sent is answered, and half a second more for what moves. The server's
    /// clock stands meanwhile.
    void settle();

    // --- the player; each lets the game settle ---
    /// Puts it where the game would: a popup or an effect on its layer, a view in place of the current
    /// feature.
    void show(eng::Node* screen);
    /// Taps on what shows this text or picture, or has this name in its layout.
    void tap(std::string_view target);
    /// The same in that row of a list which shows the other: `tapInRow("Ash Ronin", "Train")`.
    void tapInRow(std::string_view row, std::string_view target);
    /// Taps on a text field and enters the text.
    void type(std::string_view field, const std::string& text);
    void pressBack();
    /// All texts that can be seen, the uppermost first.
    std::vector<std::string> texts() const { return stage.texts(); }

    /// The test wants an error, a missing picture or an unknown text key whose line in the log holds this.
    void expectError(const std::string& part) { m_log.expect(part); }
    /// All lines of the log so far.
    std::string logged() const { return m_log.text(); }
    /// What the script printed or reported.
    std::vector<std::string> run(std::string_view script);

private:
    void prepareStage();
    void startApplication();
    /// False when there was nothing to wait for.
    bool awaitAnswers();
    void leavePicture();

    LogWatcher m_log;
    MemberWatcher m_members;
    SampleResources m_resources;
    TestFolder m_writable;
    CannedServer m_server;
    std::string m_address = m_server.address();
    std::vector<std::string> m_picturedTexts;
    int m_pictures = 0;
    bool m_withHub;
    /// Ends the game after the stage, whose screens may still ask for models when they leave.
    struct RunningGame {
        ~RunningGame();
        void end();
        eng::Ref<AppDelegate> delegate;
    } m_game;

protected:
    Stage stage;
};
