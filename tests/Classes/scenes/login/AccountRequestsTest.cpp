#include "scenes/login/AccountRequests.h"

#include "network/HttpClient.h"
#include "support/LogCatcher.h"
#include "support/PlatformTest.h"

using namespace testing;

namespace {

struct Scene : eng::Object {
    int serverPages = 0, tokens = 0;
    void showServers() { ++serverPages; }
    void onToken(const Json::Value&, const Json::Value&) { ++tokens; }
};

/// Every password here contains "secret".
struct AccountRequestsTest : PlatformTest {
    ~AccountRequestsTest() override {
        EXPECT_THAT(storedBytes(), Not(HasSubstr("secret")));
        EXPECT_THAT(log.take(), Each(Not(HasSubstr("secret"))));
    }

    void beLoggedIn(const std::string& name, const std::string& password, LoginType type, const char* id) {
        giveServers();
        model()->saveLoginedUser(name, password, type, "", "", "", id);
        model()->getLoginedUserByName(id, type)->makeCurrent();
    }
    static std::string current() {
        return Account::name() + "|" + Account::password() + "|" + std::to_string(Account::type()) + "|" +
               Account::platId();
    }

    LogCatcher log;
    eng::Ref<Scene> scene = eng::make<Scene>();
    eng::Ref<AccountRequests> requests = eng::make<AccountRequests>(
        eng::ActionCallback(scene.get(), &Scene::showServers), AnswerCallback(scene.get(), &Scene::onToken));
};

}  // namespace

TEST_F(AccountRequestsTest, ATypedNameLogsInInPlaceOfTheStoredAccount) {
    beLoggedIn("old", "secret0", kLoginOther, "id0");
    requests->loginGame();
    requests->loginGame("a&b", "secret#1");
    std::string server = "http://127.0.0.1:8080/world/4";
    EXPECT_EQ(gameServer()->getURL(), server);
    EXPECT_THAT(waiting(), ElementsAre(server + "/account/login2.php?u=id0&p=secret0&DEVICE",
                                       server + "/account/login2.php?u=a%26b&p=secret%231&DEVICE"));
}

TEST_F(AccountRequestsTest, TheLoginWaitsForThePluginAndForAnOpenServer) {
    usePlugin("DesktopAccount");
    beLoggedIn("", "", kLoginFacebook, "id");
    requests->loginGame();
    EXPECT_THAT(calls(), Contains("DesktopAccount.login()"));
    model()->setCurrentServer(model()->getServerInfoById(9));
    requests->loginGame();
    EXPECT_THAT(tips(), ElementsAre("This server is closed for maintenance."));
    EXPECT_THAT(waiting(), IsEmpty());

    model()->setCurrentServer(model()->getServerInfoById(7));
    requests->loginGame();
    Account::setType(kLoginGoogle);
    requests->loginGame();
    EXPECT_THAT(waiting(), ElementsAre("http://s7/plat/login_cb2.php?u=&DEVICE&t=desktop-session&lt=2&email=",
                                       StartsWith("http://s7/plat/login2.php?"),
                                       "http://s7/plat/login_cb2.php?u=&DEVICE&t=desktop-session&lt=3&email=",
                                       StartsWith("http://s7/plat/login2.php?")));
    reply("{}");
    EXPECT_EQ(scene->tokens, 1);
}

TEST_F(AccountRequestsTest, RegistersWithTheAccountServer) {
    beLoggedIn("", "", kLoginGuest, "guest");
    requests->registerUser("taken", "secret1", "secret1", "");
    reply("null", "8000");
    EXPECT_EQ(current(), "||1|guest");

    requests->registerUser("a&b", "secret1", "secret2", "a@b");
    EXPECT_THAT(waiting(), ElementsAre(HasSubstr("m=regVemora")));
    EXPECT_EQ(parameters(), R"({"e":"a@b","p":"secret1","rp":"secret2","un":"a&b"})");
    reply("{}");
    EXPECT_EQ(current(), "a&b|secret1|0|a&b");
    EXPECT_EQ(scene->serverPages, 1);
}

TEST_F(AccountRequestsTest, OnOtherPlatformsARegistrationLogsIn) {
    usePlugin("");
    beLoggedIn("old", "secret0", kLoginOther, "id0");
    requests->registerUser("a&b", "secret1", "secret2", "a@b");
    EXPECT_THAT(waiting(),
                ElementsAre("http://auth/register.php?u=a%26b&p=secret1&rp=secret2&e=a%40b&DEVICE&un=old"));
    reply("null", "8000");
    EXPECT_EQ(current(), "old|secret0|0|id0");

    requests->registerUser("new", "secret1", "secret1", "");
    reply(R"({"plat_id":"id1"})");
    EXPECT_EQ(current(), "new|secret1|0|id1");
    EXPECT_THAT(waiting(), Contains(StartsWith("http://s4/interface.php?s=System&m=init")));
}

TEST_F(AccountRequestsTest, ANewPasswordIsStoredOnceTheServerHasIt) {
    beLoggedIn("other", "secretA", kLoginOther, "id1");
    beLoggedIn("me", "secret0", kLoginOther, "id0");
    requests->resetPass("me", "secretX", "secret1", "secret2");
    EXPECT_EQ(parameters(), R"({"op":"secretX","p":"secret1","rp":"secret2","un":"me"})");
    reply("null", "8000");
    requests->resetPass("other", "secretA", "secretB", "secretB");
    reply("{}");
    EXPECT_EQ(Account::password(), "secret0");
    EXPECT_EQ(model()->getLoginedUserByName("id1", kLoginOther)->getPassword(), "secretB");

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
    EXPECT_EQ(current(), "||1|guest");

    requests->bindAccount("me", "secret1", "secret1");
    reply("{}");
    EXPECT_EQ(current(), "me|secret1|0|");
    EXPECT_TRUE(model()->getLoginedUsers()->empty());
    EXPECT_TRUE(model()->getLoginForbrova());
    EXPECT_EQ(scene->serverPages, 1);

    requests->bindAccount("again", "secret3", "secret3");
    EXPECT_THAT(waiting(), IsEmpty());
}
