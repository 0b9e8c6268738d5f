/*
 * Follows calls from the managers down to the plugins and the Java tracker, and results back up as
 * notifications or tips. Plugins are chosen by tables written in the tests; the fixture records
 * what reaches them. Reading the recorded calls or posts also empties the record, so a check
 * covers just what happened since the previous one.
 */
#include <thread>

#include "core/Values.h"
#include "managers/AdsManager.h"
#include "managers/AnalyticsManager.h"
#include "managers/PartyAndroidHelper.h"
#include "managers/ShareManager.h"
#include "managers/Shortcuts.h"
#include "support/PlatformTest.h"

using namespace testing;
using eng::Jni;

struct BridgesTest : PlatformTest {};

TEST_F(BridgesTest, AnalyticsReportsOnlyWhileAPlayerIsInTheGame) {
    // Of the three rows one becomes active: the first names no plugin, and the second names one
    // that is not for analytics. The key of the third starts the session.
    table("platform/analytics", "plugin|key\nMissing|1\nDesktopAds|2\nDesktopAnalytics|3\n");
    analytics()->dropItem("coin", 1);
    // Not reported yet, but the order number is kept: chargeSuccess below names 123 without being
    // told.
    analytics()->chargeRequst("123", "", 6.99, "CNY", 60, "");
    EXPECT_THAT(calls(),
                ElementsAre(EndsWith("setChannel('account')"), EndsWith("setChannelId('desktop')"),
                            EndsWith("setSessionReportsOnCloseEnabled(true)"),
                            EndsWith("setCrashReportingEnabled(true)"), EndsWith("startSession('3')")));

    analytics()->setSysInited(true);
    // Level 0, a null name and a change by nothing are dropped, whereas recordLevel below does
    // report a 0.
    analytics()->setAccountLevel(0);
    analytics()->setAccountName(nullptr);
    analytics()->changeItem("point", 0);
    EXPECT_THAT(calls(), IsEmpty());

    analytics()->recordLevel(0);
    analytics()->changeItem("point", 5);
    // The sign picks the event: a gain is a drop, a loss is a use with the positive amount 6.
    analytics()->changeItem("point", -6);
    analytics()->tutorialStep(1000);
    analytics()->chargeSuccess();
    analytics()->logErrorWithMsg("odd", AMErrorType(9));
    // The data manager goes first, and the session must still be closed without trouble.
    DataManager::purgeSharedDataManager();
    AnalyticsManager::purgeAnalyticsManager();
    EXPECT_THAT(
        calls(),
        ElementsAre(EndsWith("roleRecordLevel(0)"), EndsWith("logEvent('onDrop', {count=5, item=point})"),
                    EndsWith("onUse('point', 6)"), EndsWith("logEvent('Tutorial', {msg=1000})"),
                    HasSubstr("onChargeSuccess('123', "), EndsWith("logError('kErrorUnknow', 'odd')"),
                    EndsWith("stopSession()")));
}

TEST_F(BridgesTest, AdsShowWhenAllowedAndForTheirTime) {
    const char *show = "DesktopAds.showAds({}, 0)", *hide = "DesktopAds.hideAds({})";
    AdsManager* ads = AdsManager::sharedAdsManager();
    ads->showAds(0);
    EXPECT_THAT(calls(), IsEmpty());
    ads->setEnableAd(true);
    ads->showAds(0);
    // Showing twice reaches the plugin once, and one hide is enough afterwards.
    ads->showAds(0);
    ads->hideAds();
    EXPECT_THAT(calls(), ElementsAre(show, hide));

    // The manager measures the two seconds itself; the plugin is told 0 here as well. After 1.9
    // nothing has changed, after 2.1 the ad is hidden.
    ads->showAds(2);
    stage.step(1.9f);
    EXPECT_THAT(calls(), ElementsAre(show));
    stage.step(0.2f);
    EXPECT_THAT(calls(), ElementsAre(hide));
    ads->showAds(1);
    ads->hideAds();
    // Hiding by hand also ends the timer, or a second hide would turn up here.
    stage.step(1.2f);
    EXPECT_THAT(calls(), ElementsAre(show, hide));
}

TEST_F(BridgesTest, OnlyTheFirstResultOfAShareCounts) {
    table("platform/share", "plugin|key|icon|link\nMissing|k|i|l\nDesktopShare|k|i|l\n");
    listen(gameCenter(), "shared msg suc", "invite msg suc");
    ShareManager* shares = ShareManager::sharedShareManager();
    EXPECT_EQ(shares->getTargets()->count(), 1u);

    shares->doShareWithParam("DesktopShare", "text", "link", "other", "title");
    EXPECT_THAT(
        calls(),
        ElementsAre(EndsWith("share({SharedText=text, SharedURL=link, otherKey=other, sharedTitle=title})")));
    // Starts before the first share's result is delivered by the frame. Two shares thus lead to a
    // single post.
    shares->doShare("DesktopShare", "again", "");
    stage.frame();
    shares->doInvite("DesktopShare", "come", "");
    stage.frame();
    EXPECT_THAT(posts(), ElementsAre("shared msg suc", "invite msg suc"));
    // The notification carries the text of the invitation.
    EXPECT_EQ(posted<eng::String>("invite msg suc")->get(), "come");

    eng::Plugin::load("DesktopShare")->setDeveloperInfo({{"result", "2"}});
    shares->doShare("DesktopShare", "text", "");
    stage.frame();
    EXPECT_THAT(tips(), ElementsAre("Nothing was shared."));
}

TEST_F(BridgesTest, TheTrackerGetsTheContextAndHearsOnlyAttachedThreads) {
    JNIEnv* env = PartyAndroidHelper::getJNIEnv();
    // Frees the local Java references made below when the test ends.
    eng::JavaFrame frame(env);
    jstring text = Jni::toJava(env, "x");
    // Hands the tracker its context, which has to come before trackStart.
    Jni::callStatic("com/vemoras/kesucb/and/KesuTaiwan", "onCreate", "()V");
    PartyAndroidHelper::trackStart(1, text);
    PartyAndroidHelper::trackPayment(text, 1.5f, nullptr, 2);
    PartyAndroidHelper::trackEvent(3);
    // A JNIEnv belongs to one thread, and this thread has none, so its event is dropped. Joining
    // first makes sure it has run before the calls are read.
    std::thread([] { PartyAndroidHelper::trackEvent(4); }).join();
    EXPECT_THAT(calls(), ElementsAre("Track.start(true, 1, 'x')", "Track.payment('x', 1.5, null, 2)",
                                     "Track.event(3)"));
}
