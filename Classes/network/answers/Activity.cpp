/*
 * Applies the answers about activities, login rewards, sharing, weekly events, achievements and
 * daily tasks to their models. The table at the end registers the handlers while static objects
 * are initialised, and the dispatcher then calls them as answers arrive. Handlers for members of
 * the data run before the handler for the request, so rewards are credited before they are shown.
 * Most rows lead straight to a model's parser; the functions above the table cover the cases that
 * touch several objects or need the request.
 */
#include "managers/AnalyticsManager.h"
#include "model/achievement/AchievementModel.h"
#include "model/activeness/ActivenessModel.h"
#include "model/activity/ActivityModel.h"
#include "model/item/ItemModel.h"
#include "model/loginreward/LoginRewardModel.h"
#include "model/share/ShareModel.h"
#include "model/user/UserModel.h"
#include "model/weekly/WeeklyModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

// The unnamed second parameter is needed: a handler with a single parameter would be given the
// data, not the request.
void showRewards(JsonView request, JsonView) {
    showDrops(request);
}

// Runs for any saved answer with the member actvns_reward. Coins, points and items are each
// optional, and every gain is also reported to analytics.
void getActivenessAward(JsonView request, JsonView reward) {
    if (uint32_t coins = 0; reward["coin"].to(coins)) {
        player()->changeCoins(coins);
        analytics()->dropItem("coin", int(coins));
    }
    if (uint32_t points = 0; reward["point"].to(points)) {
        player()->changePoints(points);
        analytics()->dropItem("point", int(points));
    }
    ItemModel* items = models()->getItemModel();
    for (JsonView entry : reward["items"]) {
        item::ItemInfo* item = items->parseItem(entry);
        // An entry that yields no item is skipped, and the ones after it are still credited.
        if (!item) continue;
        items->changeItemNumByID(item->getItemId(), item->getNum());
        analytics()->dropItem(items->getItemName(item->getItemId()), int(item->getNum()));
    }
    // This is the point parameter sent with the request, not the points in the reward, which were
    // credited above.
    dailyTasks()->onGetAwardComplete(request["point"]);
    analytics()->logEventWithMsg("Activeness", "award");
}

void activityGetSpecial(JsonView data) {
    // If either field is absent, the current type stays as it is. Otherwise an open activity 7
    // sets 7, and a closed one sets 0.
    if (!data.has("isOpen") || !data.has("activityId")) return;
    bool isOpen = data["isOpen"];
    models()->getActivityModel()->setSpecialActivityType(isOpen ? data["activityId"].value<uint32_t>() : 0);
}

void activityChargeAward(JsonView request, JsonView) {
    showDrops(request);
    analytics()->logEventWithMsg("Activity", "chargeAward");
}

void activityShareAward() {
    ShareModel* share = models()->getShareModel();
    // Counted up here, since this handler takes nothing from the answer.
    share->setShareTimes(share->getShareTimes() + 1);
}

// Registration stores functions only. A model is looked up when its handler runs, so it need not
// exist yet during static initialisation.
const Rows rows{
    onData("loginAward", &LoginRewardModel::ParseActivityInfo),

    onData("activities", &ActivityModel::parseInfo),
    onData("soulExchange", &ActivityModel::parseSoulExchange),
    onData("onlineGift", &ActivityModel::parseOnlineAward),
    onRequest("Activity_getSpecial", activityGetSpecial),
    onRequest("Activity_rookieTChargeReward", activityChargeAward),
    onRequest("Activity_twoHundredBonus", showRewards),
    onRequest("Activity_share", activityShareAward),

    onData("weeklyActivities", &WeeklyModel::parseWeekly),
    onData("weeklyActivity", &WeeklyModel::parseOneWeekly),

    onData("tasks", &AchievementModel::parseTasks),
    onData("achievement_msg", &AchievementModel::updateCurrentAchievement),
    onRequest("Task_getAward", showRewards),
    onRequest("Task_getScoreAward", &AchievementModel::onGetScoreAward),

    onData("activeness", &ActivenessModel::parseActiveness),
    onData("actvns_reward", getActivenessAward),
    onRequest("Activeness_getReward", showRewards),
};

}  // namespace
