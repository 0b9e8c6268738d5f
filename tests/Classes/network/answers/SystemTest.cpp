/*
 * Feeds prepared answers and refusals to the models and checks what they set off. The first test
 * follows the initial data into settings, sharing, advertising and other models. The second
 * follows error codes, which end as a tip, a posted notice or a new request.
 */
#include "core/Values.h"
#include "managers/AdsManager.h"
#include "managers/AnalyticsManager.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/settings/SettingModel.h"
#include "model/share/ShareModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "support/ModelTest.h"

using namespace testing;

using SystemAnswersTest = ModelTest;

TEST_F(SystemAnswersTest, TheInitialDataSetsTheGameUp) {
    table("data/game/game_config", "key|value\nSETTING_CONFIG|table\nDISABLE_TRV|table\n");
    // A value in the answer replaces that of the table, while DISABLE_TRV, which the answer leaves
    // out, keeps its own.
    answer("System_init", R"({"timezone":"UTC0","sharedTimes":2,"SETTING_CONFIG":"1,0","ENABLE_CDKEY":1,
        "exploreActivity":{"exploreActivityId":4},"soulToken":{"openActivitySoulToken":true}})");
    EXPECT_EQ(configText("SETTING_CONFIG"), "1,0");
    EXPECT_EQ(configText("DISABLE_TRV"), "table");
    EXPECT_EQ(models()->getShareModel()->getShareTimes(), 2u);
    EXPECT_EQ(models()->getUserModel()->getExploreActivity()->getExploreActivityId(), 4);
    EXPECT_TRUE(warriors()->getIsSoulExchangeUseItemOpened());
    EXPECT_TRUE(options()->getEnableCDKey());
    EXPECT_TRUE(AdsManager::sharedAdsManager()->getEnableAd());
    EXPECT_TRUE(analytics()->getSysInited());

    // Switches also come as text: "0" turns off what the number 1 turned on. Advertising was on
    // while its key was absent.
    answer("System_init", R"({"timezone":"UTC0","ENABLE_AD":"0","ENABLE_CDKEY":"0"})");
    EXPECT_FALSE(options()->getEnableCDKey());
    EXPECT_FALSE(AdsManager::sharedAdsManager()->getEnableAd());
}

TEST_F(SystemAnswersTest, RefusalsAreToldOrMendedAsTheirCodesSay) {
    table("data/errorcode/error_tips", "code|text\n9000|Log in\n3527|New\n2210|Tired\n4404|Full\n");
    listen(gameCenter(), "user not login", "system maintain", "not enough endurance");
    for (auto code : {"9000", "9005", "3527"}) refuse("Any_request", code);
    EXPECT_THAT(tips(), IsEmpty());
    // The notice carries the text of the table; 9005 has none there, so its notice is empty.
    EXPECT_EQ(posted<eng::String>("user not login")->get(), "Log in");
    EXPECT_EQ(posted<eng::String>("system maintain")->get(), "");

    refuse("Any_request", "2210");
    EXPECT_THAT(tips(), ElementsAre("Tired"));
    EXPECT_THAT(posts(), ElementsAre("user not login", "system maintain", "not enough endurance"));
    for (auto code : {"4404", "1306", "3510"}) refuse("Any_request", code);
    EXPECT_THAT(sent(), ElementsAre("Friend_getNewRequest {}", "Friend_getRequests {}", "Soul_get {}",
                                    "Guild_get {}"));
}
