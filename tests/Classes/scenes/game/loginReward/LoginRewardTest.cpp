/*
 * Tests the popup for login rewards, where a claimed gift is drawn on a spinning reel. The gift is
 * credited when the answer comes, but the bar with coins and jade shows it later, when the reel
 * stops or the popup is left. One test checks this with a served game and a restart; the others
 * prepare the login state and the answer to see when Back may close the popup and what a refusal
 * does.
 */
#include "scenes/game/loginReward/LoginReward.h"

#include "managers/DataManager.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

// Seconds the test grants the reel to come to rest.
constexpr double kRace = 13;

struct ServedLoginRewardTest : ServedGameTest {
    ServedLoginRewardTest() : ServedGameTest({.height = 960}) { logIn(kElderPeak); }
    void open() {
        // The state of the rewards has to arrive before the popup is made, as the popup is built
        // from it.
        gameServer()->getLoginRewardInfo();
        settle();
        game()->openPopup(eng::create<LoginReward>());
        settle();
    }
};

struct LoginRewardTest : FeatureTest {
    LoginRewardTest() : FeatureTest({.hub = true}) {}
    void open(const char* state) {
        give(eng::format(R"({"user":{"lv":10,"coin":70},"loginAward":%s})", state));
        game()->openPopup(eng::create<LoginReward>());
        settle();
    }
    bool isOpen() const { return stage.find("m_firstDayReward"); }
};

}  // namespace

TEST_F(ServedLoginRewardTest, TheBarTellsOfTheGiftWhenTheReelStops) {
    // Kept as text because they are compared with the labels of the bar.
    const std::string coins = std::to_string(player()->getCoins()),
                      jade = std::to_string(player()->getPoints());
    open();
    tap("m_firstDayReward");
    EXPECT_THAT(texts(), IsSupersetOf({coins, jade}));
    pressBack();
    pass(2);
    pass(kRace);
    const std::string newCoins = std::to_string(player()->getCoins()),
                      newJade = std::to_string(player()->getPoints());
    // The gift may be coins or jade, so the two are joined and a change in either is enough.
    EXPECT_NE(coins + jade, newCoins + newJade);
    EXPECT_THAT(texts(), IsSupersetOf({newCoins, newJade}));
    pressBack();
    EXPECT_FALSE(stage.find("m_firstDayReward"));

    restart();
    open();
    // The claim of the first day is still recorded after the restart, so it can't be made twice.
    EXPECT_EQ(models()->getLoginRewardModel()->getLoginAward(), 1);
    EXPECT_EQ(std::to_string(player()->getCoins()), newCoins);
}

TEST_F(LoginRewardTest, WhoHasNothingToClaimCanLeave) {
    open(R"({"loginTimes":3,"loginAward":7})");
    pressBack();
    EXPECT_FALSE(isOpen());
}

TEST_F(LoginRewardTest, ARefusedClaimCanBeRepeatedOrLeft) {
    open(R"({"loginTimes":2,"loginAward":0})");
    // With a reward still to claim, Back doesn't close the popup.
    pressBack();
    EXPECT_TRUE(isOpen());
    refuse("Activity_loginAward", "9999");
    tap("m_secondDayReward");
    // The same day is requested again, so the refusal has freed the button.
    tap("m_secondDayReward");
    EXPECT_THAT(sent("Activity_loginAward"), ElementsAre(R"({"id":2})", R"({"id":2})"));
    // Once a claim has succeeded, Back closes the popup although the second day is still
    // unclaimed.
    answer("Activity_loginAward", R"({"drop":{"type":1,"item":{"itemId":2001,"num":1}}})");
    tap("m_firstDayReward");
    pressBack();
    EXPECT_FALSE(isOpen());
}

TEST_F(LoginRewardTest, LeavingASpinningReelBringsTheBarUpToDate) {
    open(R"({"loginTimes":2,"loginAward":0})");
    refuse("Activity_loginAward", "9999");
    tap("m_firstDayReward");
    answer("Activity_loginAward", R"({"drop":{"type":6,"coin":1000}})");
    tap("m_firstDayReward");
    // The 1000 coins are already granted, but the bar keeps 70 while the reel spins; leaving
    // brings it to 70 + 1000 = 1070.
    EXPECT_THAT(texts(), AllOf(Contains("70"), Not(Contains("1070"))));
    pressBack();
    EXPECT_FALSE(isOpen());
    EXPECT_THAT(texts(), Contains("1070"));
}
