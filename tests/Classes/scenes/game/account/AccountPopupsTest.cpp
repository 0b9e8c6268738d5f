/*
 * Checks what pops up when jade or VIP level runs short, how many shares of a day are rewarded,
 * and how a shared reward is shown. The shortage tests give the user's state first and then post
 * the shortage as a message to the game, because the popup's numbers come from that state. The
 * share test plays on a served game and restarts it, to see that the count of shares was kept.
 */
#include "managers/DataManager.h"
#include "model/item/ItemModel.h"
#include "model/platform/PlatformModel.h"
#include "model/share/ShareModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/account/AwardShareItemView.h"
#include "scenes/game/common/gui/DShareButton.h"
#include "support/HubTest.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

struct LowBalanceTest : HubTest {
    // The user is pasted into the JSON as it stands, so it must be a complete object. The message
    // is built from the other argument: "point" posts "not enough point".
    void lack(const std::string& what, const std::string& user) {
        give(R"({"user":)" + user + "}");
        postToGame("not enough " + what);
        settle();
    }
};

TEST_F(LowBalanceTest, WhoHasPaidSeesTheWayToTheNextLevel) {
    // Levels 1 to 3 take 60, 300 and 1000 points.
    lack("point", R"({"lv":5,"charged":true,"vip":0,"tamount":0})");
    EXPECT_THAT(texts(), IsSupersetOf({"You do not have enough jade.", "0", "1", "0/60", "60"}));
    tap("Recharge");
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavAccount);

    lack("vip level", R"({"vip":2,"tamount":450})");
    // The levels count the total paid. At 450, level 2 was reached at 300 and level 3 stands at
    // 1000, which gives 150 of 700 and leaves 550.
    EXPECT_THAT(texts(), IsSupersetOf({"Your VIP level is too low.", "2", "3", "150/700", "550"}));
    tap("VIP perks");
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavVip);
    EXPECT_FALSE(game()->getTopPopup());

    game()->NavigateTo(navigation::kNavHome);
    // At VIP 10 no next step is offered, so the caption of the missing amount must be absent.
    lack("point", R"({"vip":10,"tamount":200000})");
    EXPECT_FALSE(stage.find("Still to recharge"));
}

TEST_F(LowBalanceTest, WhoHasNeverPaidSeesTheGifts) {
    lack("point", R"({"charged":false})");
    EXPECT_THAT(texts(), IsSupersetOf({"Power Dumpling", "5", "Spear Shard", "3"}));
    EXPECT_FALSE(stage.find("Still to recharge"));
    EXPECT_FALSE(stage.find("icons/item_2020.png")) << "a shard looks like its equipment";
    tap("m_pClose");
    EXPECT_FALSE(game()->getTopPopup());
}

struct ShareTest : ServedGameTest {
    /// The sample's publisher is the one that rewards no share.
    static void changePublisher() {
        // The ampersand belongs to config alone: it refers to the model's own settings, while
        // other is a fresh object with defaults. The server's address is carried over first, since
        // the assignment replaces everything.
        platform::PlatformConfig &config = platformModel()->getConfig(), other;
        other.m_serverURL = config.m_serverURL;
        config = other;
    }
};

TEST_F(ShareTest, TheFirstSharesOfADayEarnPoints) {
    logIn(kSpringValley);
    changePublisher();
    auto screen = eng::create<DLayer>();
    eng::Ref<DShareButton> button =
        eng::as<DShareButton>(addLayoutTo(screen, nullptr, "ui/ccb/account/shareButton"));
    button->setPosition(320, 900);
    show(screen);
    for (int shares = 0; shares < 4; ++shares) {
        // The mark promises a reward for the first three shares, and is gone before the fourth.
        EXPECT_EQ(button->getAwardMark()->isVisible(), shares < 3);
        postToGame("share msg", eng::String::create("Look!"));
        settle();
        tap("icons/share/friends.png");
        EXPECT_FALSE(game()->getTopPopup());
    }
    // The player starts with 100, so the rewarded shares bring 30 together.
    EXPECT_EQ(player()->getPoints(), 130u);
    // Held any longer, the Ref would keep a node of the old game alive through the restart.
    button = nullptr;
    restart();
    // The fourth share was not counted.
    EXPECT_EQ(models()->getShareModel()->getShareTimes(), 3u);
}

struct AwardShareItemViewTest : FeatureTest {};

TEST_F(AwardShareItemViewTest, ShowsThePoints) {
    // Without a reward there is no view, and not every item has an animation: 2011 has none, 2001
    // has one.
    EXPECT_FALSE(AwardShareItemView::create(nullptr));
    EXPECT_FALSE(AwardShareItemView::getAnimation(item::ItemInfo::create(2011, 1)));
    EXPECT_TRUE(AwardShareItemView::getAnimation(item::ItemInfo::create(2001, 1)));
    show(AwardShareItemView::create(drop::Drop::createPoint(10)));
    EXPECT_THAT(texts(), IsSupersetOf({"Jade", "x10"}));
    tap("OK");
    EXPECT_FALSE(game()->getTopPopup());
}

}  // namespace
