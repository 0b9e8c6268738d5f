/*
 * Checks how the platform model reads its configuration, lists servers, keeps accounts and offers
 * purchases, and when shares are rewarded. Where the network is involved, a test calls the model
 * and then answers the requests in waiting() with reply() or replyWithBody(). The current account
 * is reached through static calls on Account and the saved ones through eng::Settings, apart from
 * the models. savedAccounts() relies on that: it throws the models away and reads back what was
 * stored.
 */
#include "common/LogCatcher.h"
#include "files/Settings.h"
#include "model/share/ShareModel.h"
#include "support/PlatformTest.h"

using namespace testing;
using namespace platform;

struct PlatformModelTest : PlatformTest {
    /// As the next start of the game finds them.
    std::vector<std::string> savedAccounts() {
        // Both are purged before the list is read, so that nothing left in memory can answer for
        // what was stored.
        DataManager::purgeSharedDataManager();
        eng::Settings::shared().purge();
        std::vector<std::string> accounts;
        for (auto user : platformModel()->getLoginedUsers()->each<UserLoginInfo>())
            accounts.push_back(user->getLoginName() + ":" + user->getPassword() + user->getBusinessToken());
        return accounts;
    }
    void save(const std::string& id, int type = kLoginOther, const std::string& token = "") {
        // One id yields the name, the password and the platform id: "4" becomes name4, secret4 and
        // 4.
        platformModel()->saveLoginedUser("name" + id, "secret" + id, type, "", "", "", id, token);
    }
};

TEST_F(PlatformModelTest, ReadsTheConfiguration) {
    // setting_config holds one bit for each hidden entry: 5 is bits 0 and 2, so those indexes are
    // hidden. 31 is the last index with a bit, and 32 counts as hidden. For hideService even "no"
    // switches it on.
    usePlugin("", "authUrl|http://a/100%%\nhideService|no\nstrategy_hidden|false\nsetting_config|5\n");
    EXPECT_EQ(platformModel()->getAuthURL(), "http://a/100%") << "the later row";
    EXPECT_TRUE(platformModel()->getConfig().getIsHideService());
    EXPECT_FALSE(platformModel()->getConfig().getStrategyHidden());
    for (auto [index, visible] : {std::pair(0, false), {1, true}, {2, false}, {31, true}, {32, false}})
        EXPECT_EQ(platformModel()->getSettingVisibleByIndex(index), visible) << index;
    EXPECT_THAT(platformModel()->getParameter().at("cookie"), EndsWith("/cookie"));
}

TEST_F(PlatformModelTest, ListsEachServerOnceAndRemembersTheChoice) {
    usePlugin("DesktopAccount");
    listen(platformModel(), "on get server list", "on select server");
    EXPECT_EQ(platformModel()->getServerURL(), "http://s0");
    platformModel()->syncServerList();
    platformModel()->syncServerList();
    EXPECT_THAT(waiting(), AllOf(SizeIs(3), Each("http://auth/server.php?p=plat&s=android")));
    // A body that is no list leaves the model unsynced and posts nothing, so three replies give
    // two posts below.
    replyWithBody("<html>");
    EXPECT_FALSE(platformModel()->isSynced);
    // The id of West does not fit a signed 32-bit number, so it must stay unsigned all the way
    // into the address.
    replyWithBody(R"([{"id":4,"name":"East","s":3},{"id":4000000007,"name":"West"}])");
    replyWithBody(R"([{"id":4,"name":"East","s":1},{"id":4000000007,"name":"West"}])");
    EXPECT_EQ(platformModel()->getServerList()->count(), 2u);
    EXPECT_EQ(platformModel()->getServerInfoById(4)->getStatus(), 1u);

    platformModel()->setCurrentServer(platformModel()->getServerInfoById(4000000007));
    EXPECT_EQ(platformModel()->getServerURL(), "http://s4") << "nobody is logged in";
    publisher()->login();
    platformModel()->setCurrentServer(platformModel()->getServerInfoById(4000000007));
    EXPECT_EQ(platformModel()->getMaintainURL(), "http://s4000000007/plat/maint.html");
    EXPECT_THAT(posts(), ElementsAre("on get server list", "on get server list", "on select server"));
    // The choice is read from the settings. 99 is not a listed server, so the current one falls
    // back to East.
    eng::Settings::shared().setInt("KEY_SERVERID", 99);
    EXPECT_EQ(platformModel()->getCurrentServer()->getName(), "East");
}

TEST_F(PlatformModelTest, RegistersOnlyWithServersThatAreNewToTheAccount) {
    usePlugin("");
    giveServers();
    Account::setPlatId("p1");
    platformModel()->syncMyServerList();
    EXPECT_EQ(parameters(), R"({"plat":"12","platId":"p1"})");
    // A failed reply leaves the list unknown, so the next call asks again.
    reply("null", "8000");
    platformModel()->syncMyServerList();
    // 99 is not a listed server and is dropped. Once the list is known, the next two calls send
    // nothing, as the current server is already in it.
    reply(R"({"servers":[99,4]})");
    platformModel()->syncMyServerList();
    platformModel()->saveMyCurrentServer();
    EXPECT_THAT(waiting(), IsEmpty());

    platformModel()->setCurrentServer(platformModel()->getServerInfoById(7));
    platformModel()->saveMyCurrentServer();
    EXPECT_THAT(waiting(), ElementsAre(HasSubstr("s=User&m=registerToPlat")));
    reply("{}");
    EXPECT_EQ(platformModel()->getMyServerList()->count(), 2u);
}

TEST_F(PlatformModelTest, EachAccountHasItsOwnServers) {
    usePlugin("");
    Account::setPlatId("first");
    platformModel()->syncMyServerList();
    reply(R"({"servers":[4,7]})");
    giveServers();
    EXPECT_TRUE(platformModel()->getMyServerList()->empty()) << "they were not known yet";
    platformModel()->syncMyServerList();
    reply(R"({"servers":[4,7]})");
    EXPECT_EQ(platformModel()->getMyServerList()->count(), 2u);

    Account::setPlatId("second");
    // What the first account has does not count for the second, so the current server is
    // registered again.
    platformModel()->saveMyCurrentServer();
    EXPECT_THAT(waiting(), ElementsAre(HasSubstr("m=registerToPlat")));
    reply("{}");
    platformModel()->syncMyServerList();
    // Registering alone does not make the list known: it is still empty, and the sync still asks.
    EXPECT_TRUE(platformModel()->getMyServerList()->empty());
    EXPECT_EQ(parameters(), R"({"plat":"12","platId":"second"})");
    reply(R"({"servers":[4]})");
    EXPECT_EQ(platformModel()->getMyServerList()->count(), 1u);
}

TEST_F(PlatformModelTest, AGuestIsTheLastToBeDropped) {
    for (const char* id : {"1", "2"}) save(id, kLoginGuest);
    for (const char* id : {"3", "4"}) save(id);
    // Three accounts are kept, newest first. 3 goes although both guests are older.
    EXPECT_THAT(savedAccounts(), ElementsAre("name4:secret4", "name2:secret2", "name1:secret1"));
    save("5", kLoginGuest);
    // Guest 5 has pushed out 4, leaving 5, 2, 1. Besides the new account there are only guests
    // now, so the oldest of them, 1, goes.
    save("6");
    EXPECT_THAT(savedAccounts(), ElementsAre("name6:secret6", "name5:secret5", "name2:secret2"));

    // Whoever wants to play as a guest again has one.
    Account::setPlatId("typed");
    // An id that is not a saved guest gives way to the newest guest, 5. Below, 2 is a saved guest
    // already and stays.
    platformModel()->becomeGuest();
    EXPECT_EQ(Account::platId(), "5");
    Account::setType(kLoginOther);
    Account::setPlatId("2");
    platformModel()->becomeGuest();
    EXPECT_EQ(Account::platId(), "2");
}

TEST_F(PlatformModelTest, KeepsTheThreeNewestAccountsAndNoSecretInTheClear) {
    LogCatcher log;
    // 2 is saved twice but listed once, and keeps its place behind 3.
    for (const char* id : {"1", "2", "3", "2"}) save(id);
    save("4", kLoginFacebook, "+token");
    EXPECT_THAT(savedAccounts(), ElementsAre("name4:secret4+token", "name3:secret3", "name2:secret2"));
    // 5 pushes 2 out of the three places but is not read back itself, so two accounts remain.
    save("5", kLoginFacebook);
    EXPECT_THAT(savedAccounts(), ElementsAre("name4:secret4+token", "name3:secret3")) << "it has no token";

    auto hasSecret = AnyOf(HasSubstr("secret"), HasSubstr("+token"));
    EXPECT_THAT(storedBytes(), AllOf(HasSubstr("name4"), Not(hasSecret)));
    EXPECT_THAT(log.take(), Each(Not(hasSecret)));
}

TEST_F(PlatformModelTest, TheNewestAccountTakesThePlaceOfARemovedCurrentOne) {
    save("1", kLoginGuest);
    save("2");
    save("3");
    listen(platformModel(), "on logined user");
    platformModel()->getLoginedUserByName("2", kLoginOther)->makeCurrent();
    // The type has to match too, so this removes nothing. The next call removes an account that is
    // not current, and Account keeps name2.
    platformModel()->removeLoginedUser("2", kLoginGuest, false);
    platformModel()->removeLoginedUser("3", kLoginOther, false);
    EXPECT_EQ(Account::name(), "name2");

    platformModel()->removeLoginedUser(platformModel()->getLoginedUserByName("2", kLoginOther));
    EXPECT_EQ(Account::platId() + Account::password(), "1secret1");
    EXPECT_EQ(Account::type(), kLoginGuest);
    // With the last account gone the fields are emptied and the type goes back to kLoginOther.
    platformModel()->removeLoginedUser("1", kLoginGuest, false);
    EXPECT_EQ(Account::name() + Account::platId() + Account::password(), "");
    EXPECT_EQ(Account::type(), kLoginOther);
    EXPECT_THAT(posts(), ElementsAre("on logined user"));
    EXPECT_THAT(savedAccounts(), IsEmpty());
}

TEST_F(PlatformModelTest, KeepsTheOfferForOneUnitApart) {
    // The header numbers the columns: getShowPoint() gives column 8 and getMCDay() column 12. The
    // small offer has nothing in column 7, and its name becomes 10, the figure in column 2.
    table("platform/recharge",
          "0|1|2|3|4|5|6|7|8|9|10|11|12|13\n"
          "small|1.99|10|0|0|0|0||0|0|0|0|0|\n"
          "big|10|330|0.5|2|3|30|Big|300|9|10|11|12|event\n");
    EXPECT_EQ(platformModel()->getOneRechargeInfo()->getRechargeName(), "10");
    ASSERT_EQ(platformModel()->getRechargeList()->count(), 1u);
    auto big = platformModel()->getRechargeList()->at<RechargeInfo>(0);
    EXPECT_EQ(big->getShowPoint(), 300);
    EXPECT_EQ(big->getMCDay(), 12);
    EXPECT_EQ(big->getPayEventName(), "event");
}

TEST_F(PlatformModelTest, SharesAreRewardedUpToALimitAndNotOnEveryPlatform) {
    models()->getShareModel()->setShareTimes(0);
    EXPECT_FALSE(models()->getShareModel()->isCanReward());

    // The share model is fetched again after this, because the models are built anew for the other
    // plugin.
    DataManager::purgeSharedDataManager();
    usePlugin("DesktopAccount");
    ShareModel* shares = models()->getShareModel();
    shares->setShareTimes(2);
    EXPECT_TRUE(shares->isCanReward());
    shares->setShareTimes(3);
    EXPECT_FALSE(shares->isCanReward());
}
