/*
 * Sets up the session from the answer to `System_init` and takes in activity awards. One pass
 * hands the parts of the answer to their models, reports the login, applies the ad setting and
 * then the optional settings. Members behind a `has` check leave the present value alone when they
 * are absent. The award step is shared with `Activity_getAward`.
 */
#include <string>

#include "core/Log.h"
#include "managers/AdsManager.h"
#include "managers/AnalyticsManager.h"
#include "managers/GameManager.h"
#include "managers/PlatformManager.h"
#include "model/ConfigModel.h"
#include "model/activity/ActivityModel.h"
#include "model/announce/AnnounceModel.h"
#include "model/guildboss/GuildBossModel.h"
#include "model/platform/PlatformModel.h"
#include "model/prize/PrizeModel.h"
#include "model/settings/SettingModel.h"
#include "model/share/ShareModel.h"
#include "model/tutorial/TutorialModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "model/weekly/WeeklyModel.h"
#include "network/answers/Answers.h"
#include "utils/TimeUtil.h"

using namespace answers;

namespace {

// Relies on the player's data being loaded, since id, name and level are read from it. The id goes
// out as text, for the login and the account alike.
void reportLogin() {
    std::string id = std::to_string(player()->getUserId());
    analytics()->setSysInited(true);
    analytics()->login(id, player()->getUserLv());
    analytics()->initAccount(id);
    analytics()->setAccountType(kAccountOfGame);
    analytics()->setAccountName(player()->getUserName());
    analytics()->setAccountLevel(player()->getUserLv());
    // With no current server the name is left out and the rest still stands.
    if (auto server = platformModel()->getCurrentServer()) analytics()->setGameServer(server->getName());
}

void showAds(bool allowed) {
    constexpr float kSeconds = 10;
    // The flag is set first, because `showAds` is called whether or not ads are allowed.
    AdsManager::sharedAdsManager()->setEnableAd(allowed);
    AdsManager::sharedAdsManager()->showAds(kSeconds);
}

void activityGetAward(JsonView data) {
    models()->getPrizeModel()->parsePrize(data["award"]);
    analytics()->logEventWithMsg("Activity", "award");
}

/// What the server sends once after a login, as far as it has no handler of its own. The player is known by
/// now.
void initData(JsonView data) {
    TimeUtil::init(data["timezone"].text());
    GameManager::sharedGameManager()->registerLocalNotification();
    warriors()->dropUnnamed(data);
    activityGetAward(data);
    models()->getAnnounceModel()->parseAnnounces(data["announces"]);
    models()->getShareModel()->setShareTimes(data["sharedTimes"]);
    models()->getUserModel()->parseExploreActivity(data["exploreActivity"]);
    // The setting is changed only if the nested member exists; a missing one leaves it as it was.
    if (JsonView isOpen = data["soulToken"]["openActivitySoulToken"]; isOpen.exists()) {
        eng::log("openActivitySoulToken:%d", isOpen.value<bool>());
        warriors()->setIsSoulExchangeUseItemOpened(isOpen);
    }
    // Each of the two is stored as text under its own name, and only if present.
    for (const char* constant : {"SETTING_CONFIG", "DISABLE_TRV"})
        if (data.has(constant)) models()->getConfigModel()->setConfigByKey(constant, data[constant].text());
    guildBoss()->parseOpenTs(data);

    reportLogin();
    publisher()->setServerInfoToPlugin();
    // The value "0" turns the ads off.
    showAds(data["ENABLE_AD"] != "0");
    if (data.has("ENABLE_CDKEY")) options()->setEnableCDKey(data["ENABLE_CDKEY"] != "0");
    if (data.has("m_SelectMode")) models()->getTutorialModel()->setSelectMode(data["m_SelectMode"]);
    if (data.has("weeklyTypes")) models()->getWeeklyModel()->parseInfo(data["weeklyTypes"]);
    if (data.has("weeklyStartTs")) models()->getWeeklyModel()->setOpenTs(data["weeklyStartTs"]);
    // A day may have none.
    models()->getActivityModel()->setDailyActivityType(data["Daily"]["doubleType"]);
}

const Rows rows{
    onRequest("System_init", initData),
    onRequest("Activity_getAward", activityGetAward),
};

}  // namespace
