/*
 * Opens the daily sign-in, as a popup and as a feature of the game, and checks when it signs by
 * itself, which row it marks and how it closes. The state is a count of days signed and the time
 * of the last one, and noon of the test's day decides whether today is still open. Requests are
 * counted to show that a day is not asked for twice without need.
 */
#include "scenes/game/signin/Signin.h"

#include "scenes/game/Game.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

struct SigninTest : FeatureTest {
    // One day of 86400 seconds earlier, so today is not signed yet.
    static constexpr unsigned kYesterday = kNoon - 86400;

    // The member's name is a parameter because the stored state calls it "signin" and the answer
    // to signing "signIn".
    static std::string state(const char* member, int count, unsigned time) {
        return eng::format(R"({"%s":{"signRound":1,"signTimes":%d,"signTs":%u}})", member, count, time);
    }
    void open(int count, unsigned time) {
        give(state("signin", count, time));
        show(eng::create<Signin>());
    }
    /// The caption of the row in which something is seen.
    std::string dayOf(const char* mark) {
        Node* node = stage.find(mark);
        while (node && !eng::as<TableCell>(node)) node = node->getParent();
        // Rows count from 0 and captions from 1. A mark that is not on the screen gives an empty
        // string.
        return node ? eng::format("Day %u", eng::as<TableCell>(node)->getIdx() + 1) : "";
    }
};

TEST_F(SigninTest, OpeningSignsInStampsTheDayAndCloses) {
    answer("Activity_getSignIn", state("signin", 2, kYesterday));
    answer("Activity_signIn", state("signIn", 3, kNoon));
    show(eng::create<Signin>());
    // Two days were signed by yesterday, so opening signs the third and the fourth is the one for
    // tomorrow.
    EXPECT_EQ(dayOf("Signed"), "Day 3");
    EXPECT_EQ(dayOf("Tomorrow"), "Day 4");
    EXPECT_THAT(texts(), Contains("On day 7"));
    pass(2);
    EXPECT_FALSE(game()->getTopPopup());
    EXPECT_THAT(sent("Activity_signIn"), SizeIs(1));
}

TEST_F(SigninTest, NothingIsSentOnceTodayIsSigned) {
    const struct {
        int count;
        const char *stamped, *preview;
    } cases[] = {{2, "Day 2", "On day 3"}, {3, "Day 3", "On day 7"}, {0, "", "On day 3"}};
    for (auto& [count, stamped, preview] : cases) {
        open(count, kNoon);
        EXPECT_EQ(dayOf("Signed"), stamped);
        EXPECT_THAT(texts(), Contains(preview));
        tap("Day 5");
        tap("m_pCloseButton");
    }
    EXPECT_THAT(sent("Activity_signIn"), IsEmpty());
}

TEST_F(SigninTest, AfterARefusalAnUnsignedRowAsksAgain) {
    refuse("Activity_signIn", "8010");
    open(6, kYesterday);
    // Day 6 is already signed, so the one request is that of the opening. Day 7 is the open one,
    // and a tap there asks again.
    tap("Day 6");
    EXPECT_THAT(sent("Activity_signIn"), SizeIs(1));
    // It has scrolled to the last day.
    tap("Day 7");
    EXPECT_THAT(sent("Activity_signIn"), SizeIs(2));
}

TEST_F(SigninTest, AnAnswerThatLeavesTheDayUnsignedDoesNotAskAgain) {
    answer("Activity_signIn", state("signIn", 0, kYesterday));
    open(0, kYesterday);
    // The answer changes nothing, so a screen that signed whenever today looked open would ask
    // without end.
    EXPECT_THAT(sent("Activity_signIn"), SizeIs(1));
}

TEST_F(SigninTest, AsAFeatureItWaitsForThePlayerToTakeTheRewards) {
    answer("Activity_signIn", R"({"signIn":{"signRound":1,"signTimes":2,"signTs":)" + std::to_string(kNoon) +
                                  R"(},"drops":[{"type":262,"coin":777}]})");
    give(state("signin", 1, kYesterday));
    game()->NavigateTo(navigation::kNavSignin);
    settle();
    // Twice the time after which the popup closed by itself above; with rewards showing it has to
    // stay.
    pass(4);
    ASSERT_TRUE(game()->getTopPopup());
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavSignin);
    while (game()->getTopPopup()) pressBack();
    pass(1);
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavHome);
}

TEST_F(SigninTest, AsAFeatureItClosesToTheHub) {
    give(state("signin", 1, kNoon));
    game()->NavigateTo(navigation::kNavSignin);
    settle();
    tap("m_pCloseButton");
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavHome);
}

}  // namespace
