/*
 * Asks SystemUtil and ZelkHelper for their answers first without a Java machine and then with one.
 * The first test expects the answers given without a machine, so nothing may call
 * JavaMachine::start() before it; that call keeps its machine in a static for the rest of the
 * program. The fixture's tests judge the calls by the lines that reach the log.
 */
#include "utils/SystemUtil.h"

#include <gmock/gmock.h>

#include "common/JavaMachine.h"
#include "common/LogCatcher.h"
#include "utils/ZelkHelper.h"

using namespace testing;

TEST(NoApplication, GivesDefaults) {
    LogCatcher log;
    EXPECT_EQ(SystemUtil::getVersion(), "");
    EXPECT_EQ(SystemUtil::getUDID(), "");
    EXPECT_FALSE(SystemUtil::isNBDevice());
    EXPECT_TRUE(SystemUtil::copyStringToPasteboard("text"));
    EXPECT_THAT(log.take(), Contains("isNBDevice--totalMem: 0.00, isNb:0"));
}

class SystemUtilTest : public Test {
protected:
    void SetUp() override { ASSERT_TRUE(JavaMachine::start()); }
    LogCatcher m_log;
};

TEST_F(SystemUtilTest, AsksTheApplication) {
    EXPECT_THAT(SystemUtil::getUDID(), Not(IsEmpty()));
    EXPECT_THAT(SystemUtil::getDeviceInfo(), Not(IsEmpty()));
    EXPECT_GT(SystemUtil::getTotalMemory(), SystemUtil::availableMemory());
    EXPECT_GT(SystemUtil::usedMemory(), 0);
    SystemUtil::getNetworkStatus();
    // take() also empties the catcher, so the expectation after getVersion() sees the lines of
    // that method alone.
    EXPECT_THAT(m_log.take(), IsEmpty());

    std::string version = SystemUtil::getVersion();
    EXPECT_THAT(version, Not(IsEmpty()));
    EXPECT_EQ(SystemUtil::getVersion(), version);
    // The first call enters with an empty name and logs the answer. The second enters with the
    // stored name and has no "out" line.
    EXPECT_THAT(m_log.take(),
                ElementsAre("in jstring2string--m_sVersionName: ", "out jstring2string:" + version,
                            "in jstring2string--m_sVersionName: " + version))
        << "asked once";
}

TEST_F(SystemUtilTest, FindsEveryMethod) {
    SystemUtil::setIdleTimerDisabled(true);
    // The emoji takes four bytes in UTF-8, which Java's own encoding writes differently.
    SystemUtil::sendLocalNotification("Dinner 😀", 3600);
    SystemUtil::sendLocalNotification({}, 1);
    SystemUtil::cancelNotification();
    SystemUtil::openURL("nothing:");
    SystemUtil::updateGame({});
    ZelkHelper::playVideo("none.mp4");
    ZelkHelper::finishVideoEnforce();
    ZelkHelper::displayWebView(0, 0, 10, 10);
    ZelkHelper::updateURL("nothing:");
    ZelkHelper::removeWebView();
    EXPECT_THAT(m_log.take(), IsEmpty());
    SystemUtil::fullScreen(true);
    SystemUtil::copyStringToPasteboard("text");
    EXPECT_THAT(m_log.take(), ElementsAre("enter fullScreen--1", "enter copyStringToPasteboard--text"));
}
