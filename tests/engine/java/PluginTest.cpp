/*
 * Exercises loading plugins by name and the way their results come back. A call on a plugin only
 * queues its answer, and the listener hears it when runMainThreadWork() runs, so the tests
 * register a listener, make the call, set the mock's expectations and then run the main thread's
 * work. load() hands out the same object for the same name, so what one test sets on a plugin can
 * outlast it. The listener dies with its fixture, which is why tests that register it clear it
 * again before they end.
 */
#include "java/Plugin.h"

#include <gmock/gmock.h>

#include "common/JavaMachine.h"
#include "common/LogCatcher.h"
#include "core/MainThread.h"

using namespace eng;
using testing::_;
using testing::HasSubstr;

namespace {

struct Listener : AccountListener, PaymentListener, ShareListener {
    MOCK_METHOD(void, onActionResult, (AccountPlugin*, int, const std::string&), (override));
    MOCK_METHOD(void, onPayResult, (int, const std::string&, const TextMap&), (override));
    MOCK_METHOD(void, onShareResult, (int, const std::string&), (override));
};

}  // namespace

class PluginTest : public testing::Test {
protected:
    // Runs before each test, so start() must also succeed when it is called again.
    void SetUp() override { ASSERT_TRUE(JavaMachine::start()); }
    // A strict mock fails on calls nobody expects, which is how the tests prove that an answer was
    // dropped.
    testing::StrictMock<Listener> m_listener;
};

TEST_F(PluginTest, IsLoadedOnceAndKnowsItsKind) {
    auto* account = Plugin::load("DesktopAccount");
    ASSERT_TRUE(account);
    EXPECT_EQ(Plugin::load<AccountPlugin>("DesktopAccount"), account);
    // The plugin is loaded, but asking for it as the wrong kind yields null instead of a bad cast.
    EXPECT_EQ(Plugin::load<PaymentPlugin>("DesktopAccount"), nullptr);
    EXPECT_TRUE(Plugin::load<AnalyticsPlugin>("DesktopAnalytics"));
    EXPECT_TRUE(Plugin::load<AdsPlugin>("DesktopAds"));
    for (const char* unknown : {"", "Nothing", "Plugins", "../DesktopAccount"})
        EXPECT_EQ(Plugin::load(unknown), nullptr);
}

TEST_F(PluginTest, LogsInAndTellsTheListenerOnTheMainThread) {
    auto* account = Plugin::load<AccountPlugin>("DesktopAccount");
    account->setDeveloperInfo({{"AppID", "1"}});
    account->setActionListener(&m_listener);
    EXPECT_FALSE(account->isLogined());
    account->login();
    EXPECT_TRUE(account->isLogined());
    EXPECT_NE(account->getSessionId(), "");

    // Setting this after login() works because the answer is still queued. An answer given inside
    // login() would already have failed the strict mock.
    EXPECT_CALL(m_listener, onActionResult(account, 0, ""));
    runMainThreadWork();

    // This answer is under way when the listener is cleared, and the one after it when the plugin
    // is unloaded. Neither may arrive.
    account->login();
    account->setActionListener(nullptr);
    runMainThreadWork();
    account->login();
    Plugin::unload("DesktopAccount");
    runMainThreadWork();
}

TEST_F(PluginTest, CallsMethodsByNameWithTypedParameters) {
    auto* account = Plugin::load<AccountPlugin>("DesktopAccount");
    account->setActionListener(&m_listener);
    account->call("loginWithType", {1});
    account->call("loginForbrova", {TextMap{{"userName", "战士"}}});
    EXPECT_TRUE(account->callBool("openFaceBookURL", {"first", "second"}));
    EXPECT_EQ(account->callText("getPlatName"), "战士");

    // Another type than the method takes is another method, and those that are missing answer nothing.
    account->call("loginWithType", {1.0f});
    EXPECT_FALSE(account->callBool("openFaceBookURL", {true, "second"}));
    EXPECT_EQ(account->callText("nothing"), "");

    // Two answers are due, 5 before 0. A third, from the calls that found no method, would fail
    // the strict mock.
    testing::InSequence order;
    EXPECT_CALL(m_listener, onActionResult(account, 5, ""));
    EXPECT_CALL(m_listener, onActionResult(account, 0, ""));
    runMainThreadWork();
    account->setActionListener(nullptr);
}

TEST_F(PluginTest, PaymentIsOverWhenTheListenerHears) {
    auto* payment = Plugin::load<PaymentPlugin>("DesktopPayment");
    payment->setResultListener(&m_listener);
    // The emoji needs a surrogate pair in a Java string, so an equal product in the answer shows
    // that text survives both ways.
    const TextMap product{{"ID", "coins😀"}, {"price", "0.99"}};
    payment->pay(product);
    EXPECT_TRUE(payment->isPaying());
    // Checked inside the callback, because the payment must be over before the listener is told,
    // not just afterwards.
    EXPECT_CALL(m_listener, onPayResult(0, "", product)).WillOnce([&] { EXPECT_FALSE(payment->isPaying()); });
    runMainThreadWork();
    payment->setResultListener(nullptr);
}

TEST_F(PluginTest, APaymentThatBreaksDownHasFailed) {
    auto* payment = Plugin::load<PaymentPlugin>("DesktopPayment");
    // A result that is no number makes the payment break down. It must still end with an answer,
    // here 1, and not stay under way.
    payment->setDeveloperInfo({{"result", "no number"}});
    payment->setResultListener(&m_listener);
    payment->pay({});
    EXPECT_CALL(m_listener, onPayResult(1, _, _)).WillOnce([&] { EXPECT_FALSE(payment->isPaying()); });
    runMainThreadWork();
    payment->setResultListener(nullptr);
    // The plugin object keeps its developer info, so the bad result would reach later payments.
    payment->setDeveloperInfo({});
}

TEST_F(PluginTest, InviteAnswersItsText) {
    auto* share = Plugin::load<SharePlugin>("DesktopShare");
    share->setResultListener(&m_listener);
    share->invite({{"SharedText", "come"}});
    EXPECT_CALL(m_listener, onShareResult(1, "come"));
    runMainThreadWork();
    share->setResultListener(nullptr);
}
