// What a player does on the hub every day, by taps and against the desktop's servers.
#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/item/ItemModel.h"
#include "model/settings/SettingModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/UserInfoView.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

constexpr char kSignIn[] = "SN_ui/home/sign.png", kPrizes[] = "SN_ui/home/prizes.png";

/// A newcomer has 5000 silver, 100 jade and 2 dumplings.
struct DailyVisitTest : ServedGameTest {
    DailyVisitTest() { logIn(kSpringValley); }

    // Ends by closing the reward with "OK", so it only suits a day that is not signed yet; the
    // tests tap the button themselves to look at a signed one.
    void signIn() {
        tap(kSignIn);
        pass(2);
        settle();
        tap("OK");
    }
    // Without an entry the settings themselves stay open.
    void openSettings(const char* entry = nullptr) {
        tap("m_pOtherButton");
        tap("Settings");
        if (entry) tap(entry);
    }
    void redeem(const char* code) {
        type("Enter a gift code", code);
        tap("Redeem");
    }
    // Moves the clock on by 86400 seconds, one whole day, and starts the game again on the new
    // date.
    void comeBackTomorrow() {
        setServerTime(serverTime() + 86400);
        restart();
    }
};

// The first day pays 2000 silver on top of 5000. After the restart the sum must still be 7000, and
// the second day brings 20 jade, from 100 to 120.
TEST_F(DailyVisitTest, SigningInPaysOnceADay) {
    signIn();
    EXPECT_THAT(texts(), Contains("7000"));
    restart();
    tap(kSignIn);
    EXPECT_THAT(texts(), Contains("Signed"));
    EXPECT_EQ(player()->getCoins(), 7000u);
    EXPECT_EQ(itemsHeld(2001), 3);

    comeBackTomorrow();
    signIn();
    EXPECT_THAT(texts(), Contains("120"));
}

TEST_F(DailyVisitTest, TheSecondWeekFollowsTheSeventhDay) {
    // Six days already signed make the next one the seventh. The restart lets the game load what
    // was changed behind its back.
    onServer("player.signin.signTimes = 6");
    restart();
    signIn();
    EXPECT_EQ(onServer("return player.warriors[#player.warriors].wid"), "108");
    tap(kSignIn);
    EXPECT_TRUE(stage.find("m_pNodeSigned")) << "the whole week, until tomorrow";
    comeBackTomorrow();
    signIn();
    // The two sign-ins together have brought 4000 silver on top of the first 5000.
    EXPECT_EQ(player()->getCoins(), 9000u);
}

TEST_F(DailyVisitTest, TheOnlineGiftComesAfterAMinuteAndTheNextAfterFive) {
    tap("m_pOnlineMenu");
    // One second more than the minute that the gift takes.
    pass(61);
    tap("Take");
    tap("OK");
    EXPECT_THAT(texts(), Contains("6000"));
    restart();
    tap("m_pOnlineMenu");
    EXPECT_THAT(texts(), IsSupersetOf({"Training Pill", "00h 05m 00s"}));

    passMidnight();
    EXPECT_THAT(texts(), Contains("Village Token"));
}

TEST_F(DailyVisitTest, ANewLevelEarnsACompanion) {
    tap(kPrizes);
    tap("Take");
    tap("OK");
    EXPECT_THAT(texts(), Not(Contains("Take")));
    pressBack();
    EXPECT_THAT(texts(), Contains("10000"));

    // The game hears of it when it next asks for the player.
    onServer(R"(require("experience").gain(player, {}, 385))");
    models()->getUserModel()->updateUserInfo();
    settle();
    tap("Onward");
    tap(kPrizes);
    // Both prizes wait at once. The second round expects level 3 to be listed still, so the first
    // "Take" must not have used it up.
    for (const char* prize : {"Reach level 5 (as souls if owned)", "Reach level 3"}) {
        EXPECT_THAT(texts(), Contains(prize));
        tap("Take");
        tap("OK");
    }
    // Looks the companion up anew at each call, so the check after the restart does not rest on an
    // earlier result.
    auto companion = [] { return warriors()->getWarriorCurInfoByWID(106); };
    EXPECT_TRUE(companion());
    restart();
    EXPECT_TRUE(companion());
    tap(kPrizes);
    EXPECT_THAT(texts(), AllOf(Contains("Reach level 10 (as souls if owned)"),
                               Not(Contains(AnyOf("Take", "Reach level 5 (as souls if owned)")))));
}

TEST_F(DailyVisitTest, AGiftCodeWorksOnceAndShowsInThePlayersDetails) {
    openSettings("Gift code");
    redeem("JADEBANNER");
    tap("OK");
    EXPECT_FALSE(game()->getTopPopup());
    openSettings("Gift code");
    // The same code in small letters must count as taken; the single item at the end shows that it
    // paid only once.
    redeem("jadebanner");
    EXPECT_THAT(texts(), Contains("You have taken this gift already."));
    pressBack();

    tap("username");
    EXPECT_THAT(texts(), IsSupersetOf({"Privileges", "200"}));
    EXPECT_EQ(itemsHeld(2008), 1);
}

TEST_F(DailyVisitTest, SettingsAndFeedbackAreKept) {
    openSettings();
    tap("m_pMusicButtonContainer");
    tap("Feedback");
    type("Tap here to write to us", "More dumplings, please");
    tap("Send");
    // The hint is back in the field, so sending has emptied it.
    EXPECT_THAT(texts(), IsSupersetOf({"Thank you! Your message is on its way.", "Tap here to write to us"}));
    restart();
    EXPECT_FALSE(options()->getMusicStatus());
    // Lua counts from 1, so this is the first message kept.
    EXPECT_EQ(onServer("return player.feedback[1].content"), "More dumplings, please");
}

TEST_F(DailyVisitTest, TheMarqueeTellsOfOtherPlayersFeats) {
    std::vector<std::string> told;
    for (int round = 0; round < 6; ++round) {
        // One second past the least interval between syncs, so that the wait is over in every
        // round.
        setServerTime(serverTime() + configUnsigned("NOTICE_MIN_SYNC_INTERVAL") + 1);
        told.push_back(game()->getMarqueeText()->get());
        pass(0);
    }
    for (const char* name : {"Quiet Heron", "Old Pine", "Lantern Li", "Red Kite"})
        EXPECT_THAT(told, Contains(AllOf(HasSubstr(name), Not(HasSubstr("%"))))) << name;
}

TEST_F(DailyVisitTest, TheTopBarGoesWithThePlayerWhoLogsOut) {
    // A weak reference does not keep the bar alive, so it turns empty once the last owner lets go;
    // a strong one would make the final check fail.
    WeakRef<UserInfoView> bar = UserInfoView::sharedUserInfoView();
    tap("username");
    postToGame("logout Succeed");
    pass(2);
    settle();
    EXPECT_FALSE(bar);
}

}  // namespace
