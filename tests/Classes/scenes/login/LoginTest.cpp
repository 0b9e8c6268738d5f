/*
 * Takes the player's way through the login scene by taps and typed text, as far as the running
 * game. LoginTest plays against the desktop's servers, whose state persists, so a player's id can
 * be compared before and after a logout, a restart or a binding. PublisherLoginTest repeats parts
 * of it with the account plug-in. LoginSceneTest and those built on it give the server's answers
 * themselves, to reach lost requests, midnight and missing servers.
 */
#include "scenes/login/Login.h"

#include <filesystem>

#include "files/Settings.h"
#include "java/Jni.h"
#include "managers/DataManager.h"
#include "managers/GameManager.h"
#include "managers/SceneManager.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "network/BusyLayer.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/UserInfoView.h"
#include "scenes/login/LoginParts.h"
#include "scenes/login/systemmaintain/SystemMaintain.h"
#include "server/Storage.h"
#include "support/ServedGameTest.h"
#include "utils/Cipher.h"

using testing::AllOf;
using testing::Contains;
using testing::HasSubstr;
using testing::IsSupersetOf;
using testing::Not;
using testing::SizeIs;

namespace {

// Seconds until the opening is over and the first page can be tapped.
constexpr float kOpening = 3;

/// The player's way through the login, against the desktop's servers.
struct LoginTest : ServedGameTest {
    void start() {
        launch();
        pass(kOpening);
    }
    // Ends the game and launches it anew, so just what was stored is left.
    void startAgain() {
        quit();
        start();
    }
    // Back to the login within the same run; what is held in memory could survive this, unlike
    // startAgain().
    void logOut() {
        game()->userLogout();
        settle();
        pass(kOpening);
    }
    // The first text goes into container 0, the next into 1 and so on. Fields beyond the list keep
    // their text.
    void fillIn(std::initializer_list<std::string> fields) {
        for (int i = 0; const std::string& text : fields)
            type(eng::format("m_pEditBoxContainer%d", i++), text);
    }
    /// True when the game has come.
    bool enter() {
        // The news covers the page and would take the tap meant for Enter.
        if (stage.find("News")) tap("Close");
        tap("Enter");
        return arrives();
    }
    bool arrives() {
        // The login flag is set before the scene changes. Without it there is no game to wait for;
        // with it, two seconds let the game fade in.
        if (!models()->getUserModel()->getLogin()) return false;
        pass(2);
        return game()->isRunning();
    }
    void playAsGuest() {
        tap("Play as guest");
        // A failed ASSERT leaves this helper but not the test that called it.
        ASSERT_TRUE(enter());
    }
    void playAsNew(const std::string& name, const std::string& password) {
        tap("Register");
        fillIn({name, password, password});
        // Registering is refused until the terms are agreed to.
        tap("m_pClauseAgreeBtn");
        tap("m_pLogin");
        ASSERT_TRUE(enter());
    }
    /// Taps on the delete button in that account's row of the open list.
    void deleteRow(const std::string& name) {
        // The buttons of the rows share one name, so the height comes from the account's label and
        // the column from the arrow that closes the list.
        const float y = stage.find(name)->convertToWorldSpaceAR({}).y;
        stage.tap(stage.find("m_pClose")->convertToWorldSpaceAR({}).x, y);
        settle();
    }
    void openAccounts() { tap("SN_ui/login/open.png"); }
    // The page shows the first 14 characters of a guest's id.
    static std::string guestName() { return CurrentAccount::platId().substr(0, 14); }

    void expectNowhere(const std::string& secret) {
        EXPECT_THAT(logged(), Not(HasSubstr(secret)));
        // Settings still in memory are written first, or the search would miss them.
        eng::Settings::shared().flush();
        for (auto& file : std::filesystem::recursive_directory_iterator(eng::Files::shared().writablePath()))
            if (file.is_regular_file()) {
                EXPECT_EQ(storage::read(file.path())->find(secret), std::string::npos) << file.path();
            }
    }
};

TEST_F(LoginTest, AGuestChoosesAServerAndIsRemembered) {
    launch();
    // The button must not be there during the opening.
    EXPECT_FALSE(stage.find("Play as guest"));
    pass(kOpening);
    tap("Play as guest");
    EXPECT_THAT(texts(), IsSupersetOf({"Spring Valley is open", "Welcome to Jade Banner"}));
    tap("Close");
    EXPECT_THAT(texts(), IsSupersetOf({"Guest", "S1", "Spring Valley", "1.0.0"}));
    tap("Spring Valley");
    tap("Elder Peak");
    EXPECT_THAT(texts(), Not(Contains("Spring Valley")));
    ASSERT_TRUE(enter());
    EXPECT_EQ(player()->getUserLv(), 50u);
    // Ids are compared across logins: the same id means that the same player was found again.
    const auto id = player()->getUserId();

    startAgain();
    EXPECT_THAT(texts(), IsSupersetOf({guestName(), std::string("Bind")}));
    // A look at the other dialogs changes nothing.
    tap("Switch");
    pressBack();
    tap("Continue");
    tap("Close");
    tap("Guest");
    tap("m_pCloseBtn");
    tap("Elder Peak");
    // Having played there puts the server among "my servers" as well.
    EXPECT_THAT(texts(), Contains("Elder Peak").Times(3)) << "the page, my servers and all servers";
    pressBack();
    ASSERT_TRUE(enter());
    EXPECT_EQ(player()->getUserId(), id);
    EXPECT_EQ(CurrentAccount::type(), kLoginGuest);
}

TEST_F(LoginTest, AWrongAccountLeadsBackToTheGuest) {
    // The attempt begins under the news, which has to go before the page's buttons can be reached.
    auto tryWrongAccount = [this] {
        tap("Close");
        tap("Guest");
        fillIn({"nobody", "secret"});
        tap("m_pLogin");
        EXPECT_FALSE(enter());
    };
    start();
    tap("Play as guest");
    tryWrongAccount();
    EXPECT_THAT(texts(), Contains("nobody")) << "nothing is saved yet: the name can be put right";
    pressBack();
    playAsGuest();
    const auto id = player()->getUserId();

    logOut();
    tap("Continue");
    tryWrongAccount();
    tap("Continue");
    ASSERT_TRUE(enter());
    // The failed attempt did not replace the saved guest.
    EXPECT_EQ(player()->getUserId(), id);
}

TEST_F(LoginTest, ARequestThatFailsBeforeTheSceneIsShownCanBeRetried) {
    logIn(kSpringValley);
    game()->userLogout();
    // Comes before the new scene has had a frame, so the message has to be kept until there is a
    // page to show it on.
    postToGame("request failed");
    settle();
    EXPECT_THAT(texts(), Contains(tr("checkNetworkRetry")));
}

TEST_F(LoginTest, ANamedAccountNeedsItsPasswordWhichCanBeChanged) {
    start();
    playAsNew("plum", "old&secret");
    const auto id = player()->getUserId();

    logOut();
    tap("Switch");
    fillIn({"plum", "wrong-secret"});
    tap("m_pLogin");
    EXPECT_FALSE(enter());
    EXPECT_THAT(texts(), Contains("The password is wrong."));
    // The & would split the request if it were not escaped.
    fillIn({"plum", "old&secret"});
    tap("m_pLogin");
    ASSERT_TRUE(enter());
    EXPECT_EQ(player()->getUserId(), id);

    logOut();
    tap("Password");
    // Name, old password, new password and its repetition, in the order of the fields.
    fillIn({"plum", "old&secret", "new#secret", "new#secret"});
    tap("Change");
    EXPECT_THAT(texts(), Contains("Your password has been changed."));
    startAgain();
    // Nothing is typed here, so this works only if the saved password was changed along with the
    // server's.
    tap("Continue");
    ASSERT_TRUE(enter());
    EXPECT_EQ(player()->getUserId(), id);
    // All the passwords above contain this word, the wrong one too.
    expectNowhere("secret");
}

TEST_F(LoginTest, ANewAccountIsCheckedBeforeItIsSent) {
    start();
    tap("Register");
    tap("m_pLogin");
    EXPECT_THAT(texts(), Contains("Please agree to the terms first."));
    tap("m_pClauseAgreeBtn");
    // Each case breaks one rule. "12345" is one character short; the six Chinese characters take
    // 18 bytes in UTF-8, so they are too long for a limit of 15 although they are few.
    const struct {
        std::string name, password, again, tip;
    } cases[] = {
        {"", "123456", "123456", "Please enter a name."},
        {"ash", "12345", "12345", "A password has 6 to 15 characters."},
        {"ash", "战士战士战士", "战士战士战士", "A password has 6 to 15 characters."},
        {"ash", "123456", "123457", "The two passwords differ."},
    };
    for (auto& [name, password, again, tip] : cases) {
        // Lets the last tip fade, since two cases expect the same words and an old tip would pass
        // for a new one.
        pass(4);
        fillIn({name, password, again});
        tap("m_pLogin");
        EXPECT_THAT(texts(), IsSupersetOf({tip, std::string("New account")})) << password;
    }
    // The labels show again because the fields behind them are empty; the name is kept.
    EXPECT_THAT(texts(), IsSupersetOf({"ash", "Password", "Password again"})) << "both passwords are emptied";

    fillIn({"sixteen-letters!", "123456", "123456", "ash@example.org"});
    // The sixteenth character, the exclamation mark, is cut off.
    EXPECT_THAT(texts(), Contains("sixteen-letters"));
    tap("SN_ui/login/clear.png");
    EXPECT_THAT(texts(), IsSupersetOf({"sixteen-letters", "E-mail (optional)"}));
}

TEST_F(LoginTest, ABoundGuestKeepsThePlayer) {
    start();
    playAsGuest();
    const auto id = player()->getUserId();
    const std::string guest = guestName();
    logOut();
    // Makes another account current, so that binding the current one by mistake would show.
    playAsNew("plum", "plum-secret");
    logOut();

    // The guest of the row is bound, not the account that is current.
    openAccounts();
    // For a guest this opens a dialog that also offers to bind him.
    deleteRow(guest);
    tap("m_pBindBtn");
    fillIn({"plum", "ash-secret", "ash-secret"});
    tap("m_pLogin");
    EXPECT_THAT(texts(), Contains("That name is taken."));
    tap("SN_ui/login/shut.png");
    tap("Bind");
    fillIn({"ash", "ash-secret", "ash-secret"});
    tap("m_pLogin");
    ASSERT_TRUE(enter());
    // Binding gives the guest a name; the player behind him stays the same.
    EXPECT_EQ(player()->getUserId(), id);

    startAgain();
    EXPECT_THAT(texts(), IsSupersetOf({"ash", "Password"}));
    // "ash" has taken the guest's place beside "plum"; a third entry would be the guest left
    // behind.
    EXPECT_EQ(platformModel()->getLoginedUsers()->count(), 2u);
    expectNowhere("secret");
}

TEST_F(LoginTest, SavedAccountsAreChosenAndRemoved) {
    start();
    playAsGuest();
    const std::string guest = guestName();
    logOut();
    playAsNew("plum", "plum-secret");
    logOut();

    openAccounts();
    tap(guest);
    EXPECT_THAT(texts(), IsSupersetOf({guest, std::string("Bind")}));
    EXPECT_THAT(texts(), Not(Contains("plum")));
    openAccounts();
    deleteRow(guest);
    // Closing the question deletes nothing.
    tap("m_pCloseBtn");
    EXPECT_EQ(platformModel()->getLoginedUsers()->count(), 2u);
    deleteRow(guest);
    tap("Delete");
    EXPECT_THAT(texts(), IsSupersetOf({"plum", "Password"}));
    EXPECT_THAT(texts(), Not(Contains(guest)));
    // A named account goes without a question, as its name and password can bring it back.
    deleteRow("plum");
    EXPECT_THAT(texts(), Contains("Play as guest"));
    startAgain();
    EXPECT_THAT(texts(), Contains("Play as guest"));
}

TEST_F(LoginTest, AServerUnderMaintenanceIsNeitherEnteredNorChosen) {
    // Sets the state in the server's own rules: 3 is closed for maintenance, 1 is open.
    servers().rules().run("require('worlds')[1].status = 3");
    start();
    tap("Play as guest");
    EXPECT_THAT(texts(), Contains("The server is being maintained. Please come back later."));
    EXPECT_FALSE(enter());
    EXPECT_THAT(texts(), Contains("This server is closed for maintenance."));
    // The tip from Enter must be gone, or it would pass for the one expected after choosing the
    // server.
    pass(4);
    tap("Spring Valley");
    // The first tap opened the list and this one picks the closed server in it; the list stays
    // open.
    tap("Spring Valley");
    EXPECT_THAT(texts(), IsSupersetOf({"All servers", "This server is closed for maintenance."}));
    tap("Elder Peak");
    EXPECT_TRUE(enter());
}

TEST_F(LoginTest, WhoWaitsOutAMaintenanceGetsIn) {
    servers().rules().run("require('worlds')[1].status = 3");
    start();
    tap("Play as guest");
    EXPECT_FALSE(enter());
    servers().rules().run("require('worlds')[1].status = 1");
    // One tap is enough: the state is asked for again, and the login goes on when the server has
    // opened.
    tap("Enter");
    EXPECT_TRUE(arrives());
}

TEST_F(LoginTest, AGuestWhoIsBoundWithoutHearingOfItKeepsThePlayer) {
    start();
    playAsGuest();
    const auto id = player()->getUserId();
    logOut();
    // Binds the guest on the server behind the game's back, as if the answer had been lost on the
    // way.
    servers().rules().run("require('accounts').bind('" + CurrentAccount::platId() +
                          "', 'ash', 'ash-secret', 'ash-secret')");
    tap("Bind");
    fillIn({"ash", "ash-secret", "ash-secret"});
    tap("m_pLogin");
    // The server refuses a second binding, but the same name and password log in, so the player is
    // found.
    ASSERT_TRUE(enter());
    EXPECT_EQ(player()->getUserId(), id);
}

TEST_F(LoginTest, ANameThatIsTakenLeavesTheGuest) {
    start();
    playAsGuest();
    const auto id = player()->getUserId();
    logOut();
    // Registered on the server alone, so the game learns that the name is taken from the answer.
    servers().rules().run("require('accounts').register('plum', 'plum-secret', 'plum-secret')");
    tap("Bind");
    fillIn({"plum", "ash-secret", "ash-secret"});
    tap("m_pLogin");
    EXPECT_THAT(texts(), Contains("That name is taken."));
    tap("Continue");
    // The page must show the guest again and not the name that was tried.
    EXPECT_THAT(texts(), AllOf(Contains("Guest"), Not(Contains("plum"))));
    ASSERT_TRUE(enter());
    EXPECT_EQ(player()->getUserId(), id);
}

/// With the publisher's account plug-in installed.
struct PublisherLoginTest : LoginTest {
    /// What the plug-in is asked.
    static constexpr const char* kJournal = "zelk/plugin/Journal";

    // Set before a test calls start(), so the game finds the plug-in when it launches.
    PublisherLoginTest() { install("true"); }
    // The property belongs to the whole process and would reach the tests that follow.
    ~PublisherLoginTest() override { install("false"); }
    static void install(const char* value) {
        eng::Jni::callStatic("java/lang/System", "setProperty",
                             "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;",
                             "zelk.publisherAccounts", value);
    }
};

TEST_F(PublisherLoginTest, TheGuestOfThePlugInIsBoundAndLoggedInThroughIt) {
    start();
    // No button is tapped: the plug-in logs its guest in by itself.
    settle();
    ASSERT_TRUE(enter());
    EXPECT_EQ(CurrentAccount::type(), kLoginGuest);
    const auto id = player()->getUserId();

    logOut();
    tap("Bind");
    fillIn({"ash", "ash-secret", "ash-secret"});
    // The journal records from here on, so the text read below holds the calls made for the
    // binding.
    eng::Jni::callStatic(kJournal, "open", "()V");
    tap("m_pLogin");
    pass(2);
    // The plug-in is handed the MD5 of the password, not the password.
    EXPECT_THAT(eng::Jni::callStatic<std::string>(kJournal, "close", "()Ljava/lang/String;"),
                HasSubstr("loginForbrova({passWord=" + md5("ash-secret") + ", userName=ash})"));
    EXPECT_EQ(publisher()->getUserId(), "ash") << "the token has come";
    // The flag asked for this login and is cleared once it has been made.
    EXPECT_FALSE(platformModel()->getLoginForbrova());
    ASSERT_TRUE(enter());
    EXPECT_EQ(player()->getUserId(), id);
    expectNowhere("secret");
}

TEST_F(PublisherLoginTest, ASocialNetworkOnAGuestsPageReplacesTheGuest) {
    start();
    settle();
    ASSERT_TRUE(enter());
    const std::string guest = CurrentAccount::platId();
    logOut();
    // A login that was given up leaves the guest.
    CurrentAccount::setType(kLoginFacebook);
    tap("Continue");
    EXPECT_EQ(CurrentAccount::type(), kLoginGuest);

    tap("Close");
    postToGame("login failed");
    settle();
    loginWithNetwork(kLoginFacebook);
    settle();
    tap("Continue");
    EXPECT_THAT(texts(), Contains("Enter"));
    EXPECT_EQ(CurrentAccount::type(), kLoginFacebook);
    // A different id shows that the network's account is a player of its own and not the guest
    // renamed.
    EXPECT_NE(CurrentAccount::platId(), guest);
}

TEST_F(PublisherLoginTest, WhoLogsOutInTheSettingsLeavesNothingToTheNextPlayer) {
    start();
    tap("Close");
    tap("Spring Valley");
    tap("Elder Peak");
    ASSERT_TRUE(enter());
    while (game()->getTopPopup()) pressBack();
    // Remembered as text, to look for it on the next player's page.
    const std::string silver = std::to_string(player()->getCoins());
    ASSERT_THAT(texts(), Contains(silver));
    const auto id = player()->getUserId();
    // A new player holds exactly two of these, so a leftover from this one would show in the
    // count.
    ASSERT_GT(itemsHeld(2001), 2);
    // Weak references turn null when their node is destroyed; one that still holds after the
    // logout means that something kept the old game alive.
    WeakRef<Node> remains[] = {game(), game()->getFocusLayer(), UserInfoView::sharedUserInfoView()};
    tap("m_pOtherButton");
    tap("Settings");
    tap("Log out");
    pass(kOpening);
    for (auto& node : remains) EXPECT_FALSE(node);

    tap("Register");
    fillIn({"plum", "plum-secret", "plum-secret"});
    tap("m_pClauseAgreeBtn");
    tap("m_pLogin");
    pass(2);
    if (stage.find("News")) tap("Close");
    tap("Elder Peak");
    // The server chosen by the first player is still selected, so it is changed here to start on
    // the one with new players at level 1.
    tap("Spring Valley");
    ASSERT_TRUE(enter());
    EXPECT_NE(player()->getUserId(), id);
    EXPECT_EQ(player()->getUserLv(), 1u);
    EXPECT_EQ(itemsHeld(2001), 2);
    EXPECT_THAT(texts(), testing::AllOf(Contains("5000"), Not(Contains(silver))));
}

/// On the shortest screen, against answers that the test gives.
struct LoginSceneTest : FeatureTest {
    static constexpr char kServers[] =
        R"([{"id":1,"sid":1,"name":"One","s":1},{"id":2,"sid":2,"name":"Two","s":2},
            {"id":3,"sid":3,"name":"Three","s":3}])";
    explicit LoginSceneTest(const char* servers = kServers) : FeatureTest({.height = 960, .inGame = false}) {
        // Must stand before launch(), which is when the list is asked for.
        answerRaw("server.php", servers);
        launch();
        pass(kOpening);
    }
    Login* login() { return eng::as<Login>(stage.scene()->getChildren().at(0)); }
};

TEST_F(LoginSceneTest, TheBackKeyClosesWhatIsUppermostAndThenAsks) {
    tap("Play as guest");
    // Closes the news, which lies on top.
    pressBack();
    tap("One");
    EXPECT_THAT(texts(), IsSupersetOf({"Two", "Three", "S3"}));
    tap("Enter");
    EXPECT_THAT(sent("guess_login.php"), SizeIs(0)) << "the list covers the page";
    pressBack();
    EXPECT_THAT(texts(), Not(Contains("Two")));
    pressBack();
    EXPECT_THAT(texts(), Contains("Leave the game?"));
    // A second press counts as "no" and takes the question away.
    pressBack();
    EXPECT_THAT(texts(), Not(Contains("Leave the game?")));
}

TEST_F(LoginSceneTest, WhatIsLostWhileTheGameFadesInIsAskedForOnceThere) {
    lose("Mall_get");
    SceneManager::goScene(SceneManager::kGame);
    // The game's scene has begun to fade in but does not run yet, which is when the request below
    // gets lost.
    stage.frame(0);
    gameServer()->getProducts();
    settle();
    pass(2);
    settle();
    EXPECT_THAT(texts(), Contains(tr("checkNetworkRetry")).Times(1));
    // Still one: it is not repeated until the player agrees.
    EXPECT_THAT(sent("Mall_get"), SizeIs(1));
    answer("Mall_get", "{}");
    tap("OK");
    EXPECT_THAT(sent("Mall_get"), SizeIs(2));
    EXPECT_THAT(texts(), Not(Contains(tr("checkNetworkRetry"))));
}

TEST_F(LoginSceneTest, WhoEntersOverMidnightPlaysWithTheNewDaysData) {
    const unsigned midnight = kNoon + 12 * 3600;
    setServerTime(midnight - 1);
    answer("System_init", R"({"timezone":"UTC0","user":{"uid":5,"lv":1}})");
    // Keeps the login from finishing before the clock is moved on.
    lose("Rookie_get");
    GameManager::sharedGameManager()->login();
    settle();
    setServerTime(midnight);
    answer("Rookie_get", R"({"lastStep":9999})");
    tap("OK");
    pass(2);
    settle();
    EXPECT_TRUE(game()->isRunning());
    // The first answer was given one second before midnight and is of yesterday, so the data is
    // fetched again before play.
    EXPECT_THAT(sent("System_init"), SizeIs(2));
}

TEST_F(LoginSceneTest, WhatIsOfTodayHoldsThoughTheLoginsAnswerIsYesterdays) {
    const unsigned midnight = kNoon + 12 * 3600;
    answerRaw("login2.php", eng::format(R"({"code":"0000","data":{},"ts":%u})", midnight - 1));
    answer("System_init", R"({"timezone":"UTC0","user":{"uid":5,"lv":50,"pow_times":3}})");
    // The clock already stands at midnight while the login's answer is stamped a second earlier.
    // Taking that stamp for the time would make the day seem to change afterwards and reset
    // today's count.
    ServerClock::hold(midnight);
    GameManager::sharedGameManager()->login();
    settle();
    pass(2);
    settle();
    EXPECT_EQ(player()->getPowTimes(), 3u);
}

TEST_F(LoginSceneTest, TheNewsIsAskedForUntilItHasCome) {
    lose("announce");
    tap("Play as guest");
    // The news is no reason to hold up the player, so its loss brings no question.
    EXPECT_THAT(texts(), AllOf(Contains("Enter"), Not(Contains(tr("checkNetworkRetry")))));
    refuse("announce", "8000");
    // The message brings the page up again, and with it another try for the news.
    postToGame("vemora Guest Login");
    settle();
    EXPECT_THAT(sent("announce"), SizeIs(2));
    answer("announce", R"({"announces":[{"type":1,"title":"Feast","content":"Come!","module":2301}]})");
    postToGame("vemora Guest Login");
    settle();
    tap("Go");
    EXPECT_THAT(texts(), Not(Contains("Feast"))) << "there is no game to go to yet";
    postToGame("vemora Guest Login");
    settle();
    // Lost, refused, received: after that, showing the page again asks no more.
    EXPECT_THAT(sent("announce"), SizeIs(3));
    EXPECT_THAT(texts(), Contains("Enter").Times(1));
}

TEST_F(LoginSceneTest, ANewPageEndsTheWayToTheOldOne) {
    login()->showInfo(kPageAccount, kFromUpdate);
    pass(1);
    postToGame("login failed");
    pass(kOpening);
    EXPECT_THAT(texts(), Contains("Play as guest").Times(1));
    EXPECT_THAT(texts(), Contains("Account name"));
}

struct NoServerTest : LoginSceneTest {
    // The list is a web page instead of data, so the login starts without any server.
    NoServerTest() : LoginSceneTest("<html>Log in to this hotspot</html>") {}
};

TEST_F(NoServerTest, WhatWasTypedWaitsForTheServers) {
    tap("Register");
    for (int i = 0; const char* text : {"plum", "secret", "secret"})
        type(eng::format("m_pEditBoxContainer%d", i++), text);
    tap("m_pClauseAgreeBtn");
    answerRaw("server.php", kServers);
    // The first tap finds no server and fetches the list; the registration itself is not sent yet.
    tap("m_pLogin");
    EXPECT_THAT(texts(), IsSupersetOf({"plum", "The server cannot be reached. Try again?"}));
    EXPECT_THAT(sent("UserRegister_regVemora"), SizeIs(0));
    // The list is there now, and the typed text goes out without being entered again.
    tap("m_pLogin");
    EXPECT_THAT(sent("UserRegister_regVemora"), SizeIs(1));
}

/// On a tablet.
struct WideLoginTest : FeatureTest {
    WideLoginTest() : FeatureTest({.width = 960, .height = 1280}) {}
};

TEST_F(WideLoginTest, TipsStandInTheMiddle) {
    tipText("Look here");
    settle();
    // Measured against the window's real width, as a tablet is wider than the design for phones.
    EXPECT_FLOAT_EQ(stage.find("Look here")->convertToWorldSpaceAR({}).x,
                    eng::Director::shared().getWinSize().width / 2);
}

TEST_F(LoginSceneTest, TheMaintenanceNoticeLivesUntilItIsClosed) {
    WeakRef<SystemMaintain> notice;
    {
        // Drops the temporary references at the end of the block, so that being a child of the
        // page is what keeps the notice alive.
        eng::ReleasePool pool;
        notice = SystemMaintain::sharedSystemMaintain();
        login()->addChild(notice, 50);
    }
    settle();
    EXPECT_EQ(SystemMaintain::sharedSystemMaintain(), notice.get());
    tap("m_pCloseButton");
    // Closing takes it from its parent, and with that the last reference is gone.
    EXPECT_FALSE(notice);
}

}  // namespace
