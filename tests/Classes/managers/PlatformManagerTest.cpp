/*
 * Checks what PlatformManager makes of account and payment plugins, from the login parameters to
 * the credit for a purchase. The payment tests share one path: a shop result arrives with a frame,
 * the game server is asked with m=getResult whether the credit has come, and the question is
 * repeated as time passes. While the player has to wait, the busy count is 1; questions asked in
 * passing leave it at 0. Starting and stopping the asking marks when the player enters and leaves
 * the game.
 */
#include "common/LogCatcher.h"
#include "managers/AnalyticsManager.h"
#include "managers/GameManager.h"
#include "managers/Shortcuts.h"
#include "model/user/UserModel.h"
#include "network/BusyLayer.h"
#include "network/HttpClient.h"
#include "network/Query.h"
#include "support/PlatformTest.h"

using namespace testing;
using platform::RechargeInfo;

struct PlatformManagerTest : PlatformTest {
    // Taken from the code itself, so the expected strings fix just the parameters around the
    // device's part.
    static std::string device() { return Query().addDevice().text(); }
    static int busyCount() { return gameServer()->getBusyLayer()->getBusyCount(); }

    /// Buys the month card of the sample from a shop that ends with that code.
    void pay(int result) {
        publisher()->startAskingForPayments();
        eng::Plugin::load("DesktopPayment")->setDeveloperInfo({{"result", std::to_string(result)}});
        EXPECT_TRUE(publisher()->buy(platformModel()->getRechargeList()->at<RechargeInfo>(0), 1, "", ""));
        stage.frame();
    }
    /// As some payment services do at each start.
    void reportOldPayment(const eng::TextMap& product) {
        // Goes straight to the plugin, so the publisher hears of a payment it has not started
        // itself.
        auto payment = eng::Plugin::load<eng::PaymentPlugin>("DesktopPayment");
        payment->setDeveloperInfo({{"result", "0"}});
        payment->pay(product);
        stage.frame();
    }
    /// The player is not held up, also when there is no credit.
    void expectOneQuestionInPassing() {
        EXPECT_THAT(waiting(), ElementsAre(HasSubstr("m=getResult")));
        EXPECT_EQ(busyCount(), 0);
        reply("{}");
        EXPECT_EQ(busyCount(), 0);
        // Six seconds are enough for a repeated question to appear, as the tests of the credit
        // show; here there must be none.
        pass(6);
        EXPECT_THAT(waiting(), IsEmpty());
    }
};

TEST_F(PlatformManagerTest, TheSampleLogsInWithItsOwnAccountsAndKnowsGuests) {
    EXPECT_FALSE(publisher()->hasAccountPlugin());
    EXPECT_TRUE(publisher()->isLogined());
    // Without an account plugin there is nothing to start: the player counts as logged in, and
    // both ways to log in answer false.
    EXPECT_FALSE(publisher()->login());
    EXPECT_FALSE(publisher()->loginByType(kLoginGoogle));
    Account::setName("a&b 战");
    Account::setPassword("p#=/");
    // Characters that would split the query are escaped, and others become their UTF-8 bytes: the
    // last letter of the name gives %E6%88%98. The slash stays as it is.
    EXPECT_EQ(publisher()->getLoginParam(), "u=a%26b%20%E6%88%98&p=p%23%3D/&" + device());
    publisher()->saveAccountInfo(parseJson(R"({"account_type":"guess"})"));
    EXPECT_TRUE(publisher()->isGuess());
}

TEST_F(PlatformManagerTest, PostsWhatTheAccountPluginReports) {
    usePlugin("UserTaiwan");
    listen(gameCenter(), "login Succeed", "logout Succeed", "fetching facebook email",
           "fetch facebook email done", "vemora Guest Login");
    EXPECT_TRUE(publisher()->login());
    EXPECT_FALSE(publisher()->isLogined());
    publisher()->loginByType(kLoginFacebook);
    EXPECT_TRUE(publisher()->isLogined());
    publisher()->showUserCenter();
    // Results are delivered with the frame, so the five posts appear together, in the order of the
    // calls above.
    stage.frame();
    EXPECT_THAT(posts(), ElementsAre("vemora Guest Login", "fetching facebook email",
                                     "fetch facebook email done", "login Succeed", "logout Succeed"));
    // A guest counts as logged in as well, and no further login is started.
    Account::setType(kLoginGuest);
    EXPECT_TRUE(publisher()->isLogined());
    EXPECT_FALSE(publisher()->login());

    publisher()->loginByType(kLoginGoogle);
    // The result of this login is still on its way when the manager goes, and must not be posted
    // afterwards.
    PlatformManager::purgePlatformManager();
    stage.frame();
    EXPECT_THAT(posts(), IsEmpty());
}

TEST_F(PlatformManagerTest, TradesTheSessionForATokenThatStaysSecret) {
    // Exists from the start, so that the whole exchange is covered by the last check.
    LogCatcher log;
    usePlugin("UserTaiwan");
    giveServers();
    publisher()->loginForbrova("a&b", "digest");
    EXPECT_EQ(publisher()->getLoginCBParam(), "u=a%26b&" + device() + "&t=desktop-session&lt=0&unique_id=" +
                                                  SystemUtil::getUDID() + "&email=&bu_to=desktop");
    // Discards the calls made so far; what follows is caused by the callback.
    calls();
    publisher()->setLoginCallBack(parseJson(R"({"plat_id":"p7","account_type":"google","expires_in":60,
        "access_token":"secret1","plat_auth":{"expire":99,"sig":"secret2"}})"));
    std::string told =
        ".GameLoginCB({access_token=secret1, expires_in=60, refresh_token_url=http://s4/plat/refresh.php})";
    EXPECT_THAT(calls(), IsSupersetOf({"DesktopPayment" + told, "UserTaiwan" + told}));
    EXPECT_EQ(Account::type(), kLoginGoogle);
    // The account now goes by the server's plat_id, and the values of plat_auth are passed on as e
    // and s.
    EXPECT_EQ(publisher()->getLoginParam(), "u=p7&p=&" + device() + "&t=desktop-session&e=99&s=secret2");
    // The key's name is stored in plain text, but the token is not. Both tokens contain the word
    // secret, so one search finds either.
    EXPECT_THAT(storedBytes(), AllOf(HasSubstr("KEY_TOKKEN_p7"), Not(HasSubstr("secret"))));
    EXPECT_THAT(log.take(), Each(Not(HasSubstr("secret"))));
}

TEST_F(PlatformManagerTest, OnlyThePaymentPluginHearsOfAGuestsRole) {
    usePlugin("UserTaiwan");
    giveServers();
    Json::Value role = parseJson(R"({"uid":8,"name":"Ash","lv":9,"vip":2,"point":50})");
    models()->getUserModel()->getUserInfo()->load(role);
    publisher()->collectUserInfo(PlatformManager::kSceneLevelUp);
    EXPECT_THAT(calls(),
                Contains(AllOf(StartsWith("UserTaiwan.setServerInfo({Balance=50, CollectAndPost=false"),
                               HasSubstr("scene=2"))));

    Account::setType(kLoginGuest);
    publisher()->collectUserInfo(PlatformManager::kSceneNaming);
    publisher()->setServerInfoToPlugin();
    // Two requests lead to a single call, and the account plugin gets none. SeverId and serverId
    // differ here, 1 and 4, so that mixing them up would show.
    EXPECT_THAT(calls(), ElementsAre("DesktopPayment.setServerInfo({Balance=50, CollectAndPost=true, "
                                     "RoleId=8, RoleName=Ash, SeverId=1, SeverName=East, UserLevel=9, "
                                     "UserVip=2, scene=0, serverId=4, serverUrl=http://s4/plat, userId=8})"));
}

TEST_F(PlatformManagerTest, BuysWithAnOrderOfTheGameServer) {
    listen(gameCenter(), "pay start", "pay complete");
    analytics()->setSysInited(true);
    publisher()->setUserId("u1");
    platformModel()->setRechargeInfo(platformModel()->getRechargeList()->at<RechargeInfo>(0));
    calls();
    platformModel()->getChargeOrder();
    // A refused order does not reach the shop, and another one can be asked for afterwards.
    reply("null", "8000");
    platformModel()->getChargeOrder();
    // Does not fit into 32 bits, whose highest value is 4294967295. A shortened number would
    // belong to no order, so the purchase ends before the plugins hear of it.
    reply(R"({"billno":5000000000,"token":"t"})");
    EXPECT_THAT(tips(), Contains("The payment has failed.")) << "nobody would find that number again";
    EXPECT_THAT(calls(), IsEmpty());

    platformModel()->getChargeOrder();
    EXPECT_EQ(parameters(), R"({"amount":"30","pid":1})");
    // Above 2147483647 but within 32 unsigned bits: a signed number would turn negative here.
    reply(R"({"billno":2311151200,"token":"t"})");
    EXPECT_THAT(
        calls(),
        ElementsAre(
            "DesktopAnalytics.onChargeRequst('2311151200', '', 30.0, 'CNY', 300.0, 'account')",
            "DesktopPayment.pay({ID=jade.month, billNO=2311151200, desc=Pay $30 for a month card and 300 "
            "jade, name=Month Card, payEventName=month_card, platformUserId=u1, price=30, token=t})"));
    // The first purchase has no result before the next frame, so a second one is turned down.
    EXPECT_FALSE(publisher()->buy(platformModel()->getRechargeInfo(), 124, "", ""));
    stage.frame();
    EXPECT_THAT(tips(), Contains("Another payment is still on its way."));
    EXPECT_THAT(posts(), ElementsAre("pay start", "pay complete"));
}

TEST_F(PlatformManagerTest, AsksForTheCreditAFewTimesAndThenForThePlayer) {
    listen(gameCenter(), "player outdated");
    struct {
        int result;
        const char* credit;
        int questions;
    } cases[] = {{0, R"({"cAmount":30})", 1},
                 {0, R"({"cAmount":0})", 4},
                 {0, "{}", 4},
                 {4, "{}", 1},
                 {2, "{}", 0},
                 {1, "{}", 0}};
    for (auto [result, credit, questions] : cases) {
        pay(result);
        // Result 1 is the one the player is told about as a failure.
        EXPECT_EQ(Value(tips(), Contains("The payment has failed.")), result == 1);
        int asked = 0;
        // The limit lies one above the highest expected number, so a surplus question shows as 5
        // instead of looping on.
        for (; !waiting().empty() && asked < 5; ++asked) {
            EXPECT_THAT(waiting(), ElementsAre(HasSubstr("s=Charge&m=getResult")));
            reply(credit);
            pass(4);
            EXPECT_THAT(waiting(), IsEmpty());
            // With four questions the player is held up after the first three answers and free
            // after the last. A question that is the only one ends the wait at once.
            EXPECT_EQ(busyCount(), asked + 1 < questions);
            // Four seconds were too few for the next question, six are enough.
            pass(2);
        }
        EXPECT_EQ(asked, questions) << result << credit;
        // Four questions without a credit mean that the player's data has to be fetched anew.
        EXPECT_THAT(posts(), Contains("player outdated").Times(questions == 4)) << result << credit;
        EXPECT_EQ(busyCount(), 0);
    }
}

TEST_F(PlatformManagerTest, ACreditThatComesAfterALostAnswerIsAskedForInPassing) {
    for (const bool isCredited : {true, false}) {
        pay(0);
        // An answer that cannot be used. Once the request has been repeated, the questions go on,
        // but without holding up the player.
        replyWithBody("{}");
        gameServer()->retryFailedRequest();
        reply("{}");
        pass(6);
        EXPECT_THAT(waiting(), ElementsAre(HasSubstr("m=getResult")));
        // The next question does not wait for the answer to the previous one.
        pass(5);
        EXPECT_THAT(waiting(), SizeIs(2)) << "this one may be lost, too";
        EXPECT_EQ(busyCount(), 0) << "the player plays on";
        reply("{}");
        reply(isCredited ? R"({"cAmount":30})" : "{}");
        pass(5);
        // A credit ends the asking. Otherwise one more question follows, the fourth in all, and
        // after it nothing comes even in 20 seconds.
        EXPECT_THAT(waiting(), SizeIs(isCredited ? 0 : 1));
        if (!isCredited) reply("{}");
        pass(20);
        EXPECT_THAT(waiting(), IsEmpty());
    }
}

TEST_F(PlatformManagerTest, TheWaitForTheCreditEndsWhileTheServersClockStands) {
    pay(0);
    reply("{}");
    // It stands until the server answers, for which the player may have to tap on what the overlay covers.
    GameManager::sharedGameManager()->SyncGame();
    pass(6);
    EXPECT_THAT(waiting(), ElementsAre(HasSubstr("m=getResult")));
    reply(R"({"cAmount":30})");
    EXPECT_EQ(busyCount(), 0);
}

TEST_F(PlatformManagerTest, APaymentReportedOutsideTheGameWaitsForThePlayer) {
    pay(2);
    // The player leaves the game; a payment reported from now on is remembered but not asked for.
    publisher()->stopWaitingForPayment();
    reportOldPayment({});
    EXPECT_THAT(waiting(), IsEmpty());
    // Starting twice must not double the question.
    for (int time = 0; time < 2; ++time) publisher()->startAskingForPayments();
    expectOneQuestionInPassing();
}

TEST_F(PlatformManagerTest, AnOldPaymentIsAskedForOnceAndOnlyForWhoHasPaid) {
    publisher()->setUserId("u1");
    publisher()->startAskingForPayments();
    reportOldPayment({{"platformUserId", "u1"}});
    expectOneQuestionInPassing();

    // Belongs to somebody else than the player in the game, so it is kept until u2 is the user.
    reportOldPayment({{"platformUserId", "u2"}});
    EXPECT_THAT(waiting(), IsEmpty());
    publisher()->stopWaitingForPayment();
    publisher()->setUserId("u2");
    publisher()->startAskingForPayments();
    EXPECT_THAT(waiting(), SizeIs(1));
    // That answer never comes.
    publisher()->stopWaitingForPayment();
    // A payment stays due until its question has been answered, so the lost one is asked again at
    // the next start.
    loseRequests();
    publisher()->startAskingForPayments();
    expectOneQuestionInPassing();
}

TEST_F(PlatformManagerTest, ALogoutInterruptsTheWaitForTheCredit) {
    pay(0);
    reply("{}");
    // Comes between two questions: the player is released at once, and the one due after six
    // seconds is not sent. At the next start the payment is asked for a single time.
    publisher()->stopWaitingForPayment();
    EXPECT_EQ(busyCount(), 0);
    pass(6);
    EXPECT_THAT(waiting(), IsEmpty());
    publisher()->startAskingForPayments();
    expectOneQuestionInPassing();
}
