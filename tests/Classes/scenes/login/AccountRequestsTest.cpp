/*
 * Checks how logins, registrations, password changes and guest bindings turn into requests, and
 * what is stored for each answer. A test calls one method of AccountRequests, looks at waiting()
 * for what was sent, answers it with reply() or replyWithBody(), and then compares the current
 * account. Accounts outlive the AccountRequests object, so replacing it with startScene() plays a
 * restart in the middle of an unfinished step. Where an answer leaves doubt, the code under test
 * asks the server with a login whether the new name and password hold.
 */
#include "scenes/login/AccountRequests.h"

#include "common/LogCatcher.h"
#include "network/HttpClient.h"
#include "support/PlatformTest.h"

using namespace testing;

namespace {

// Stands in for the login scene and counts how often it is told to show the servers.
struct Scene : eng::Object {
    int serverPages = 0;
    void showServers() { ++serverPages; }
};

// The request that trades the plug-in's session for a token; u is empty as no user id is known
// yet.
constexpr const char* kToken = "http://s4/plat/login_cb2.php?u=&DEVICE&t=desktop-session&lt=0&email=";

/// Every password here contains "secret".
struct AccountRequestsTest : PlatformTest {
    // Runs after each test here, so a password without that word would slip past both checks.
    ~AccountRequestsTest() override {
        EXPECT_THAT(storedBytes(), Not(HasSubstr("secret")));
        EXPECT_THAT(log.take(), Each(Not(HasSubstr("secret"))));
    }

    void beLoggedIn(const std::string& name, const std::string& password, LoginType type, const char* id) {
        giveServers();
        platformModel()->saveLoginedUser(name, password, type, "", "", "", id);
        // Saving does not make an account current. It is looked up by id and type, not by the name
        // shown to the player.
        platformModel()->getLoginedUserByName(id, type)->makeCurrent();
    }
    // A new object knows nothing of earlier requests, but stored accounts and an unfinished
    // binding are still there.
    eng::Ref<AccountRequests> startScene() {
        return eng::make<AccountRequests>(eng::ActionCallback(scene.get(), &Scene::showServers));
    }
    /// What a login leads to stays without an answer.
    void forgetRequests() {
        while (!waiting().empty()) reply("null", "8000");
    }
    // Reads as name|password|type|id. "me|secret1|0|me" is a named account and "||1|guest" a
    // guest, who has neither name nor password.
    static std::string current() {
        return Account::name() + "|" + Account::password() + "|" + std::to_string(Account::type()) + "|" +
               Account::platId();
    }

    LogCatcher log;
    eng::Ref<Scene> scene = eng::make<Scene>();
    // Must stay below scene, since members are built in this order and startScene() uses it.
    eng::Ref<AccountRequests> requests = startScene();
};

}  // namespace

TEST_F(AccountRequestsTest, ATypedNameLogsInInPlaceOfTheStoredAccount) {
    beLoggedIn("old", "secret0", kLoginOther, "id0");
    requests->loginGame();
    // A stored account logs in with its id, a typed one with its name. The & and # are escaped, or
    // they would cut the address short.
    requests->loginGame("a&b", "secret#1");
    std::string server = "http://127.0.0.1:8080/world/4";
    EXPECT_EQ(gameServer()->getURL(), server);
    EXPECT_THAT(waiting(), ElementsAre(server + "/account/login2.php?u=id0&p=secret0&DEVICE",
                                       server + "/account/login2.php?u=a%26b&p=secret%231&DEVICE"));
}

TEST_F(AccountRequestsTest, EnterSendsNoLoginBeforeThereIsAnOpenServer) {
    const std::string list = "http://127.0.0.1:8080/account/server.php?p=account&s=android";
    requests->loginGame();
    EXPECT_THAT(waiting(), ElementsAre(list));
    // A hotspot may answer with a page of its own, which must not pass for a list.
    replyWithBody("<html>Log in to this hotspot</html>");
    requests->loginGame();
    EXPECT_THAT(waiting(), ElementsAre(list)) << "it asks until there is one";
    EXPECT_THAT(tips(), Contains("The server cannot be reached. Try again?"));
    replyWithBody("[]");
    requests->loginGame();
    // The list has come, but with a server that was not on the page when Enter was pressed, so the
    // login does not go on by itself.
    replyWithBody(R"([{"id":9,"s":3}])");
    EXPECT_THAT(waiting(), IsEmpty()) << "the player has not seen the server";

    // The server is known to be closed, so the list is asked for again in case it has opened.
    requests->loginGame("me", "secret");
    EXPECT_THAT(waiting(), ElementsAre(list));
    replyWithBody(R"([{"id":9,"s":3}])");
    EXPECT_THAT(tips(), Contains("This server is closed for maintenance."));
    EXPECT_THAT(waiting(), IsEmpty());
    requests->loginGame("me", "secret");
    // Now the server is one the player knows, and it is open: the login goes out without another
    // Enter.
    replyWithBody(R"([{"id":9,"s":1}])");
    EXPECT_THAT(waiting(), ElementsAre(HasSubstr("world/9/account/login2.php?u=me&p=secret&")));
}

TEST_F(AccountRequestsTest, EnterAsksForATokenUnlessThereIsOneThatHolds) {
    usePlugin("DesktopAccount");
    giveServers();
    requests->loginGame();
    EXPECT_THAT(calls(), Contains("DesktopAccount.login()"));
    EXPECT_THAT(waiting(), IsEmpty());
    // The first Enter opened the plug-in's login; with its session there, the second asks for the
    // token.
    requests->loginGame();
    EXPECT_THAT(waiting(), ElementsAre(kToken));
    reply(R"({"plat_id":"p1"})");
    EXPECT_THAT(waiting(), ElementsAre(StartsWith("http://s4/plat/login2.php?u=p1&")));
    // A closed server says nothing against the token, so the next Enter uses it again.
    reply("null", "9005");
    EXPECT_EQ(publisher()->getUserId(), "p1") << "the server is closed to everybody";

    requests->loginGame();
    EXPECT_THAT(waiting(), ElementsAre(StartsWith("http://s4/plat/login2.php?u=p1&")));
    // This refusal does cast doubt on the token, and the next Enter gets a new one.
    reply("null", "8000");
    requests->loginGame();
    EXPECT_THAT(waiting(), ElementsAre(kToken));
    reply(R"({"plat_id":"p1"})");
    forgetRequests();

    // Those of social networks are renewed each time, beside the login.
    publisher()->setUserId("p1");
    Account::setType(kLoginGoogle);
    requests->loginGame();
    // Two requests go out at once: the renewal and a login with the id already held.
    EXPECT_THAT(waiting(), ElementsAre(HasSubstr("login_cb2.php?u=p1&"), HasSubstr("login2.php?u=p1&")));
}

TEST_F(AccountRequestsTest, AnExpiredSessionIsRenewedOnceForEachEnter) {
    usePlugin("DesktopAccount");
    giveServers();
    publisher()->login();
    requests->getServerList();
    stage.frame();
    for (int enters = 0; enters < 2; ++enters) {
        // Drops the calls recorded so far, so that the count below covers this round alone.
        calls();
        int tokens = 0;
        // The bound of nine ends the test should the renewal go round for ever.
        for (; !waiting().empty() && tokens < 9; ++tokens) {
            EXPECT_THAT(waiting(), Each(kToken));
            reply("null", "8999");
            // Gives the plug-in a frame to report its new session.
            stage.frame();
        }
        EXPECT_THAT(calls(), Contains("DesktopAccount.login()").Times(1));
        EXPECT_THAT(waiting(), IsEmpty());
        requests->loginGame();
    }
    // The Enter that closed the last round still waits for its token; a good answer now leads on
    // to the login.
    reply(R"({"plat_id":"p1"})");
    EXPECT_THAT(waiting(), ElementsAre(HasSubstr("login2.php?u=p1&")));
}

TEST_F(AccountRequestsTest, WhoLogsOutOfThePlugInLeavesNothingToTheNextAccount) {
    usePlugin("DesktopAccount");
    giveServers();
    publisher()->login();
    stage.frame();
    requests->getServerList();
    reply(R"({"plat_id":"first"})");
    // With this type Enter sends a renewal beside the login, so two answers are outstanding when
    // the player logs out.
    Account::setType(kLoginGoogle);
    requests->loginGame();
    publisher()->showUserCenter();
    stage.frame();
    EXPECT_EQ(scene->serverPages, 1);
    // The answers for the first account come too late.
    reply(R"({"plat_id":"first"})");
    reply(R"({"plat_id":"first"})");
    EXPECT_THAT(waiting(), IsEmpty());
    // Taking the id from a late answer would log the next player in as the first.
    EXPECT_EQ(publisher()->getUserId(), "");

    publisher()->login();
    stage.frame();
    reply(R"({"plat_id":"second"})");
    requests->loginGame();
    EXPECT_THAT(waiting(), Contains(HasSubstr("login2.php?u=second&")));
}

TEST_F(AccountRequestsTest, ARefusedLoginGoesBackToWhatWorkedLast) {
    giveServers();
    platformModel()->saveLoginedUser("", "", kLoginGuest, "", "", "", "guest");
    beLoggedIn("me", "secret0", kLoginOther, "me");
    // The password was changed on another device.
    requests->loginGame("me", "secret1");
    reply(R"({"plat_id":"me"})");
    forgetRequests();
    requests->loginGame();
    // A refusal for another reason than the password leaves the stored one alone.
    reply("null", "8000");
    EXPECT_EQ(current(), "me|secret1|0|me");
    requests->loginGame("me", "secret2");
    // The server calls the password wrong, so the last one that worked comes back.
    reply("null", "8002");
    EXPECT_EQ(current(), "me|secret1|0|me");

    platformModel()->getLoginedUserByName("guest", kLoginGuest)->makeCurrent();
    requests = startScene();
    // Changes the type alone, as choosing the other kind of login does; the refusal must bring
    // back type, name and id together.
    Account::setType(kLoginOther);
    requests->loginGame("nobody", "secret");
    reply("null", "8001");
    EXPECT_EQ(current(), "||1|guest");
}

TEST_F(AccountRequestsTest, RegistersWithTheAccountServer) {
    beLoggedIn("", "", kLoginGuest, "guest");
    requests->registerUser("taken", "secret1", "secret1", "");
    // "Taken" may be the echo of a first try whose answer was lost, so a login with the same data
    // follows.
    reply("null", "8003");
    EXPECT_EQ(current(), "||1|guest");
    // The password does not fit: the name belongs to somebody else, and the guest stays.
    replyWithBody(R"({"code":"8002"})");
    EXPECT_EQ(current(), "||1|guest");

    requests->registerUser("a&b", "secret1", "secret2", "a@b");
    EXPECT_THAT(waiting(), ElementsAre(HasSubstr("m=regVemora")));
    // The fields are sent unescaped here, and differing passwords are left to the server to judge.
    EXPECT_EQ(parameters(), R"({"e":"a@b","p":"secret1","rp":"secret2","un":"a&b"})");
    reply("{}");
    // Without an id in the answer the name serves as the id.
    EXPECT_EQ(current(), "a&b|secret1|0|a&b");
    EXPECT_EQ(scene->serverPages, 1);
}

TEST_F(AccountRequestsTest, ANameOrPasswordWhoseAnswerWasLostHolds) {
    beLoggedIn("old", "secret0", kLoginOther, "old");
    requests->registerUser("me", "secret1", "secret1", "");
    reply("null", "8003");
    EXPECT_THAT(waiting(), ElementsAre(HasSubstr("/account/login2.php?u=me&p=secret1&DEVICE")));
    // The login works, so the earlier try had succeeded and the account is the player's own.
    replyWithBody(R"({"code":"0000","data":{"plat_id":"me"}})");
    EXPECT_EQ(current(), "me|secret1|0|me");
    EXPECT_EQ(scene->serverPages, 1);

    requests->resetPass("me", "secret1", "secret2", "secret2");
    // The old password no longer fits, perhaps because the change has already been made. A login
    // with the new one tells.
    reply("null", "8002");
    EXPECT_EQ(Account::password(), "secret1");
    EXPECT_THAT(waiting(), ElementsAre(HasSubstr("/account/login2.php?u=me&p=secret2&DEVICE")));
    replyWithBody(R"({"code":"0000"})");
    EXPECT_EQ(Account::password(), "secret2");
}

TEST_F(AccountRequestsTest, AGuestWhoRegistersIsLoggedInByThePlugIn) {
    usePlugin("UserTaiwan");
    beLoggedIn("", "", kLoginGuest, "guest");
    publisher()->setUserId("guest");
    requests->registerUser("new", "secret1", "secret1", "");
    reply("{}");
    // The id stays empty because it has to come from the plug-in, which is told by the flag below
    // to log in.
    EXPECT_EQ(current(), "new|secret1|0|");
    EXPECT_EQ(publisher()->getUserId(), "");
    EXPECT_TRUE(platformModel()->getLoginForbrova());
}

TEST_F(AccountRequestsTest, OnOtherPlatformsARegistrationLogsIn) {
    usePlugin("");
    beLoggedIn("old", "secret0", kLoginOther, "id0");
    requests->registerUser("a&b", "secret1", "secret2", "a@b");
    EXPECT_THAT(waiting(),
                ElementsAre("http://auth/register.php?u=a%26b&p=secret1&rp=secret2&e=a%40b&DEVICE&un=old"));
    reply("null", "8000");
    // The follow-up login finds no such account, so the registration failed and the old account
    // stays.
    replyWithBody(R"({"code":"8001"})");
    EXPECT_EQ(current(), "old|secret0|0|id0");

    // The second time after a lost answer.
    requests->registerUser("new", "secret1", "secret1", "");
    reply("null", "8003");
    replyWithBody(R"({"code":"0000"})");
    // The question only proved that the account exists; its id comes with the real login that
    // follows.
    EXPECT_THAT(waiting(), ElementsAre("http://s4/plat/login2.php?u=new&p=secret1&DEVICE"));
    reply(R"({"plat_id":"id1"})");
    EXPECT_EQ(current(), "new|secret1|0|id1");
    forgetRequests();

    requests->registerUser("new", "secret1", "secret1", "");
    // This answer brings the id itself, so the game's first request follows without a login.
    reply(R"({"plat_id":"id1"})");
    EXPECT_EQ(current(), "new|secret1|0|id1");
    EXPECT_EQ(publisher()->getUserId(), "id1") << "settings are kept under it";
    EXPECT_THAT(waiting(), Contains(StartsWith("http://s4/interface.php?s=System&m=init")));
}

TEST_F(AccountRequestsTest, ANewPasswordIsStoredOnceTheServerHasIt) {
    beLoggedIn("other", "secretA", kLoginOther, "id1");
    beLoggedIn("me", "secret0", kLoginOther, "id0");
    requests->resetPass("me", "secretX", "secret1", "secret2");
    EXPECT_EQ(parameters(), R"({"op":"secretX","p":"secret1","rp":"secret2","un":"me"})");
    reply("null", "8000");
    // The new password does not work either, so the stored one is kept.
    replyWithBody(R"({"code":"8002"})");
    // This account is saved but not current: its own entry changes and the current password does
    // not.
    requests->resetPass("other", "secretA", "secretB", "secretB");
    reply("{}");
    EXPECT_EQ(Account::password(), "secret0");
    EXPECT_EQ(platformModel()->getLoginedUserByName("id1", kLoginOther)->getPassword(), "secretB");

    requests->resetPass("me", "secret0", "secret1", "secret1");
    reply("{}");
    EXPECT_EQ(Account::password(), "secret1");
}

TEST_F(AccountRequestsTest, AGuestStaysOneUntilTheBindingSucceeds) {
    beLoggedIn("", "", kLoginGuest, "guest");
    requests->bindAccount("taken", "secret1", "secret2");
    EXPECT_EQ(parameters(),
              R"({"guessId":"guest","p":"secret1","platName":"account","rp":"secret2","un":"taken"})");
    reply("null", "8000");
    EXPECT_THAT(waiting(), ElementsAre(HasSubstr("/account/login2.php?u=taken&p=secret1&DEVICE")));
    replyWithBody(R"({"code":"8002"})");
    // The name and password of the attempt are kept beside the guest, but type and id still say
    // guest, so nothing is lost.
    EXPECT_EQ(current(), "taken|secret1|1|guest");

    requests->bindAccount("me", "secret1", "secret1");
    reply("{}");
    // The id is empty until the next login brings the one that goes with the name.
    EXPECT_EQ(current(), "me|secret1|0|");
    EXPECT_TRUE(platformModel()->getLoginedUsers()->empty());
    EXPECT_TRUE(platformModel()->getLoginForbrova());
    EXPECT_EQ(scene->serverPages, 1);

    // The account is no longer a guest, so there is nothing left to bind.
    requests->bindAccount("again", "secret3", "secret3");
    EXPECT_THAT(waiting(), IsEmpty());
}

TEST_F(AccountRequestsTest, ABindingWhoseAnswerWasLostIsFoundOut) {
    const std::string question = "/account/login2.php?u=me&p=secret1&DEVICE";
    beLoggedIn("", "", kLoginGuest, "guest");
    requests->bindAccount("me", "secret1", "secret1");
    reply("null", "8003");
    EXPECT_THAT(waiting(), ElementsAre(HasSubstr(question)));
    // A closed server decides nothing, so the question stays open and is asked again at the next
    // Enter.
    replyWithBody(R"({"code":"9005"})");

    // The player has looked at "delete" beside another guest, and the game was ended before the server could
    // tell.
    Account::setUnwantedGuest("other");
    requests = startScene();
    requests->loginGame();
    // The open question comes before the guest's login, even in a new scene.
    EXPECT_THAT(waiting(), ElementsAre(HasSubstr(question)));
    replyWithBody(R"({"code":"0000"})");
    EXPECT_EQ(current(), "me|secret1|0|");
    EXPECT_EQ(scene->serverPages, 1);
    // A login that works shows that the account exists, not that this guest became it, so the
    // guest's entry is kept.
    EXPECT_EQ(platformModel()->getLoginedUsers()->count(), 1u) << "it may have been another account of his";
    requests->loginGame();
    EXPECT_THAT(waiting(), ElementsAre(HasSubstr(question)));
}

TEST_F(AccountRequestsTest, ABindingThatNeverArrivedLeavesTheGuest) {
    beLoggedIn("", "", kLoginGuest, "guest");
    requests->bindAccount("me", "secret1", "secret1");
    reply("null", "9005");
    replyWithBody("<html>");
    requests = startScene();
    requests->loginGame();
    // No account has that name: the binding did not arrive, and the guest's own login follows.
    replyWithBody(R"({"code":"8001"})");
    // The first answer names the same guest, which shows that he was not bound, and the request
    // goes out once more. The second round answers that one.
    for (int login = 0; login < 2; ++login) {
        EXPECT_THAT(waiting(), ElementsAre(HasSubstr("/account/guess_login.php?u=guest&p=&DEVICE")));
        reply(R"({"plat_id":"guest"})");
        EXPECT_EQ(current(), "||1|guest");
    }
}

TEST_F(AccountRequestsTest, AGuestWhomTheServerNoLongerKnowsHasBeenBound) {
    beLoggedIn("", "", kLoginGuest, "guest");
    requests->bindAccount("me", "secret1", "secret1");
    // All are refused in passing.
    reply("null", "8010");
    replyWithBody(R"({"code":"8010"})");
    requests->loginGame();
    replyWithBody(R"({"code":"8010"})");
    // Neither the question nor the guest's login got a clear answer, so the binding stays
    // undecided.
    reply("null", "8010");
    EXPECT_EQ(current(), "me|secret1|1|guest");

    requests->loginGame();
    replyWithBody(R"({"code":"8010"})");
    // The server answers with another id than the guest's, so the old guest is gone and the
    // binding must have succeeded.
    reply(R"({"plat_id":"another"})");
    EXPECT_EQ(current(), "me|secret1|0|");
    EXPECT_TRUE(platformModel()->getLoginedUsers()->empty());
    EXPECT_EQ(scene->serverPages, 1);
    EXPECT_THAT(waiting(), IsEmpty());
    // Nothing was sent by itself; it takes this Enter to log in under the new name.
    requests->loginGame();
    EXPECT_THAT(waiting(), ElementsAre(HasSubstr("/account/login2.php?u=me&p=secret1&DEVICE")));
}
