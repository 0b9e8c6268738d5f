/*
 * Checks the bar that shows the player's name, level, money, power and endurance. The fixture
 * gives a player and shows a screen with the full bar; tests then change the player, hold gains
 * back or switch the layout, and read the texts and the fill of the progress bars. The bar is
 * reached through one shared accessor, and what is held back on it stays in force when showScreen
 * brings a new screen.
 */
#include "scenes/game/common/UserInfoView.h"

#include "managers/DataManager.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/user/UserDetail.h"
#include "support/FeatureTest.h"

using namespace testing;
using namespace user_zelk;

namespace {

struct TopBarTest : FeatureTest {
    // Level 2 runs from 75 to 149 experience, with 61 power and 20 endurance.
    explicit TopBarTest(const Setup& setup = {}) : FeatureTest(setup) {
        give(
            R"({"user":{"name":"Willow","lv":2,"exp":112,"vip":3,"coin":5000000000,"point":700,"pow":130,"endurance":5}})");
        showScreen(kUserInfoFull);
    }
    void showScreen(UserInfoDisplayType type) {
        DLayer* screen = eng::create<DLayer>();
        UserInfoView::showIn(screen, type);
        show(screen);
    }
    UserInfoView* bar() { return UserInfoView::sharedUserInfoView(); }
    float share(const char* name) { return eng::as<DProgressBar>(stage.find(name))->getPercent(); }
    // Lowers what the bar shows, not what the player has. The returned diff is the handle that
    // removeDiff needs to show the gain.
    eng::Ref<UserInfoDiff> holdBack(int points, int exp = 0) {
        eng::Ref<UserInfoDiff> diff = UserInfoDiff::create();
        diff->iPoints = points;
        diff->iUserExp = exp;
        bar()->addDiff(diff);
        return diff;
    }
};

TEST_F(TopBarTest, FollowsThePlayerUnlessLocked) {
    EXPECT_THAT(texts(), IsSupersetOf({"Willow", "2", "3", "5000000000", "700", "130/61", "5/20", "12:00"}));
    // 112 is 37 above the 75 at which the level starts, half of the 74 up to 149. Power of 130 out
    // of 61 stops at a full bar, and 5 of 20 endurance gives 0.25.
    EXPECT_FLOAT_EQ(share("expline"), 0.5f);
    EXPECT_FLOAT_EQ(share("m_pPBPower"), 1);
    EXPECT_FLOAT_EQ(share("m_pPBEndu"), 0.25f);

    player()->setLocked(true);
    // A locked player still takes the change; the bar catches up to 750 on unlocking.
    player()->changePoints(50);
    EXPECT_THAT(texts(), Contains("700"));
    player()->setLocked(false);
    EXPECT_THAT(texts(), Contains("750"));
}

TEST_F(TopBarTest, GainsAreHeldBackAcrossScreensAndNeverShowLessThanNothing) {
    // The diffs add up. Points show 700 - 620 = 80, then 500 - 620 is cut to 0, and without the
    // first diff 500 - 120 = 380. Experience shows 112 - 37 = 75, the very start of the level.
    auto first = holdBack(500, 37), second = holdBack(120);
    EXPECT_FLOAT_EQ(share("expline"), 0);
    showScreen(kUserInfoSimple);
    EXPECT_THAT(texts(), Contains("80"));
    player()->changePoints(-200);
    EXPECT_THAT(texts(), Contains("0"));
    bar()->removeDiff(first);
    EXPECT_THAT(texts(), Contains("380"));
    showScreen(kUserInfoFull);
    EXPECT_FLOAT_EQ(share("expline"), 0.5f);
}

TEST_F(TopBarTest, AMoveBringsTheFullLayoutBack) {
    showScreen(kUserInfoSimple);
    // A type the bar does not know is logged and leaves the simple layout standing.
    bar()->setDisplayType(UserInfoDisplayType(2));
    EXPECT_THAT(texts(), AllOf(Contains("Willow"), Not(Contains("130/61"))));
    EXPECT_THAT(logged(), HasSubstr("error UserInfoDisplayType,2"));

    run("UserInfoView:sharedUserInfoView():removeFromParentAndCleanup(false)");
    game()->getFocusLayer()->addChild(bar());
    player()->setPower(7);
    EXPECT_THAT(texts(), Contains("7/61"));
}

TEST_F(TopBarTest, TheClockGoesOn) {
    EXPECT_THAT(texts(), Contains("12:00"));
    pass(61);
    EXPECT_THAT(texts(), Contains("12:01"));
}

TEST_F(TopBarTest, AGainOfPowerPlaysOnItsBar) {
    models()->getItemModel()->postNotification("add pow");
    // A second gain while the first still plays must not put another effect on top of it.
    models()->getItemModel()->postNotification("add pow");
    EXPECT_EQ(stage.find("m_pPowerNode")->getChildrenCount(), 1u);
    stage.find("m_pPowerNode")->addChild(Node::create());
    showScreen(kUserInfoFull);
    EXPECT_EQ(stage.find("m_pPowerNode")->getChildrenCount(), 1u) << "only the gain leaves with the screen";
}

struct TopBarOnScreenTest : TopBarTest, WithParamInterface<std::pair<int, int>> {
    TopBarOnScreenTest() : TopBarTest({.width = GetParam().first, .height = GetParam().second}) {}
};

TEST_P(TopBarOnScreenTest, StandsUnderTheMarqueeAndOpensTheDetails) {
    // Measured down from the visible top, so one range serves all the screen sizes below.
    const float belowTop = visibleHeight() - stage.find("username")->convertToWorldSpace({}).y;
    EXPECT_THAT(belowTop, AllOf(Gt(32), Lt(80)));
    tap("Willow");
    ASSERT_TRUE(eng::as<UserDetail>(game()->getTopPopup()));
    tap("m_pCloseButton");
    EXPECT_FALSE(game()->getTopPopup());
}
INSTANTIATE_TEST_SUITE_P(, TopBarOnScreenTest,
                         Values(std::pair(640, 960), std::pair(640, 1386), std::pair(768, 1024)));

}  // namespace
