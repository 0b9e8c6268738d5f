/*
 * Serves several small features at once: notices, prizes for logins and levels, and the sign-in.
 * Each handler first brings its model up to date; awards then show their drops, and the two
 * activity prizes are also reported to analytics.
 */
#include "managers/AnalyticsManager.h"
#include "model/notice/NoticeModel.h"
#include "model/prize/PrizeModel.h"
#include "model/signin/SigninModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

void parseNotice(JsonView notice) {
    // A notice that comes as data goes to the marquee list, whereas `getNotices` takes the list
    // from its request.
    models()->getNoticeModel()->parseNotice(notice::kNoticeListMarquee, notice);
}

void getNotices(JsonView request, JsonView notices) {
    models()->getNoticeModel()->parseNotices(notice::NoticeListType(request["list"].value<uint32_t>()),
                                             notices);
}

void activityTLoginAward(JsonView request, JsonView) {
    // The request names the drawn prize, as the answer's data is not used.
    models()->getPrizeModel()->onTLoginPrizeDrawn(request["d"]);
    showDrops(request);
    analytics()->logEventWithMsg("Activity", "loginAward");
}

void activityLvUpAward(JsonView request, JsonView) {
    models()->getPrizeModel()->onLevelPrizeDrawn(request["lv"]);
    showDrops(request);
    analytics()->logEventWithMsg("Activity", "levelAward");
}

void signinSignin(JsonView request, JsonView state) {
    calendar()->parseData(state);
    showDrops(request);
}

const Rows rows{
    onData("notice", parseNotice),
    onData("signin", &SigninModel::parseData),
    onRequest("System_notice", "notices", getNotices),
    onRequest("Activity_tLoginAward", activityTLoginAward),
    onRequest("Activity_lvUpAward", activityLvUpAward),
    onRequest("Activity_signIn", "signIn", signinSignin),
};

}  // namespace
