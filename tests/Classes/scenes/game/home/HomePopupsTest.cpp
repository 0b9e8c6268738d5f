/*
 * Two popups are driven by the clock here: the gift for time spent online and the greeting of the
 * day. The tests move the time across the moment that matters and look at the texts, sounds and
 * requests before and after it. The greeting is tried both through the hub, which decides when it
 * comes, and created directly, to check what it shows at a given hour.
 */
#include "model/loginreward/LoginRewardModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/home/OnlineAward.h"
#include "scenes/game/home/Welcome.h"
#include "support/Ear.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

struct OnlineAwardTest : FeatureTest {};

TEST_F(OnlineAwardTest, CanBeTakenOnceItsTimeIsUpAndStaysOpenWhenRefused) {
    // The second gift takes 5 minutes.
    give(eng::format(R"({"onlineGift":{"onlineGift":1,"onlineGiftTs":%u}})", kNoon - 297));
    // Of the 300 seconds 297 have gone, so 3 are left and a tap on Take must send nothing. The 3.5
    // seconds passed later go just beyond the end.
    show(eng::create<OnlineAward>());
    EXPECT_THAT(texts(), IsSupersetOf({"Power Dumpling", "Training Pill", "00h 00m 03s"}));
    tap("Take");
    EXPECT_THAT(sent("Activity_onlineGift"), IsEmpty());

    pass(3.5);
    EXPECT_THAT(texts(), AllOf(Contains("Your gift is ready!"), Not(Contains(StartsWith("00h")))));
    refuse("Activity_onlineGift", "8031");
    tap("Take");
    EXPECT_THAT(sent("Activity_onlineGift"), SizeIs(1));
    EXPECT_TRUE(game()->getTopPopup());
}

struct WelcomeTest : FeatureTest {};

TEST_F(WelcomeTest, ComesOnceADayASecondAfterTheHub) {
    auto comeHome = [this] {
        settle();
        // Going home twice must not bring two greetings: one tap on the button has to leave no
        // popup behind.
        game()->NavigateTo(navigation::kNavHome, true);
        game()->NavigateTo(navigation::kNavHome, true);
        pass(0.8);
        EXPECT_FALSE(game()->getTopPopup());
        pass(0.7);
    };
    postToGame("check res version complete", eng::Bool::create(false));
    comeHome();
    tap("Let's go");
    EXPECT_FALSE(game()->getTopPopup());

    postToGame("player outdated");
    comeHome();
    EXPECT_FALSE(game()->getTopPopup()) << "a lost answer is no new day";
}

TEST_F(WelcomeTest, GreetsByTheHour) {
    const eng::Ref ear = eng::make<Ear>();
    setServerTime(kNoon - 4 * 3600);
    const eng::Ref welcome = eng::create<Welcome>();
    pass(1);
    EXPECT_THAT(ear->heard, IsEmpty()) << "it waits behind others";
    show(welcome);
    EXPECT_THAT(ear->heard, ElementsAre("welcome/morning"));
    EXPECT_THAT(texts(), Contains(StartsWith("Good morning!")));
    // With its button hidden, the greeting must still close on the back key.
    stage.find("m_pMenuItem")->setVisible(false);
    pressBack();
    EXPECT_FALSE(game()->getTopPopup());

    setServerTime(kNoon + 7 * 3600);
    show(eng::create<Welcome>());
    EXPECT_TRUE(stage.find("SN_ui/tutorial/103.png"));
    EXPECT_TRUE(stage.find("SN_ui/tutorial/102.png")) << "the layout's own picture stays behind it";
    tap("Let's go");
    EXPECT_FALSE(game()->getTopPopup());
}

}  // namespace
