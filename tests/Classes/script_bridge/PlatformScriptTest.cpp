/*
 * Runs scripts against the platform objects within a running game: they change the server address,
 * buy an offer and hear the application leave and return. Results are read from printed lines, or
 * from the requests that were sent.
 */
#include "support/FeatureTest.h"

using namespace testing;

// Adds nothing to the base; it gives these tests a group name of their own.
struct PlatformScriptTest : FeatureTest {};

TEST_F(PlatformScriptTest, AScriptChangesTheAddressOfTheServers) {
    // `%d` is filled in with 1 when the address is read, while the configuration keeps the
    // pattern.
    EXPECT_THAT(run(R"(
        local model = DataManager:sharedDataManager():getPlatformModel()
        model:getConfig().m_serverURL = "http://other/%d"
        print(model:getServerURL(), model:getConfig().m_serverURL)
    )"),
                ElementsAre(HasSubstr("http://other/1\thttp://other/%d")));
}

TEST_F(PlatformScriptTest, AScriptReadsThePlatformAndBuysAnOffer) {
    // The reply must be in place before the script buys.
    answer("Charge_getResult", R"({"cAmount":1})");
    EXPECT_THAT(run(R"(
        local model = DataManager:sharedDataManager():getPlatformModel()
        local offer = model:getOneRechargeInfo()
        print(model:getConfig():getIAP() .. "/" .. model:getCurrentServer():getName() .. "/" .. offer:getRechargeName())
        PlatformManager:sharedPlatformManager():buy(offer, 1, "token", "")
    )"),
                Contains(HasSubstr("DesktopPayment/Spring Valley/A Taste of Jade")));
    // The purchase goes on after the script returns, so the request is counted only once things
    // have settled.
    stage.frame();
    settle();
    EXPECT_THAT(sent("Charge_getResult"), SizeIs(1));
}

TEST_F(PlatformScriptTest, AScriptHearsTheApplicationLeaveAndReturn) {
    run("heard = '' LuaEventHandler:createAppHandler(function(event) heard = heard .. event end)");
    auto application = eng::Ref<AppDelegate>::adopt(new AppDelegate);
    // The script joins the events as they come, so the order of these two calls is part of the
    // check.
    application->onBackground();
    application->onForeground();
    EXPECT_THAT(run("print(heard == kLuaEventAppEnterBackground .. kLuaEventAppEnterForeground)"),
                Contains("true"));
}
