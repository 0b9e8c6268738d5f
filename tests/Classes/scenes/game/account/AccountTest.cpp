#include "scenes/game/account/Account.h"

#include "managers/DataManager.h"
#include "model/item/ItemModel.h"
#include "model/platform/PlatformModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;
using namespace navigation;

namespace {

struct AccountTest : ServedGameTest {
    void buy(const std::string& offer) {
        auto product = models()->getPlatformModel()->getRechargeList()->find<platform::RechargeInfo>(
            [&](platform::RechargeInfo* one) { return one->getDes() == offer; });
        eng::as<Account>(game()->getFocusLayer())->recharge(product);
        settle();
    }
};

TEST_F(AccountTest, TheFirstRechargeBringsItsGiftsAndThePageOfThoseWhoPay) {
    logIn(kSpringValley);
    const uint32_t points = player()->getPoints(), dumplings = models()->getItemModel()->getItemNum(2001);
    tap("SN_ui/home/recharge.png");
    EXPECT_THAT(texts(), IsSupersetOf({"Power Dumpling", "Spear Shard"}));
    tap("icons/item_2001.png");
    EXPECT_THAT(texts(), Contains("Steaming hot. Restores 20 power."));
    tap("Back");
    tap("Recharge");
    EXPECT_EQ(game()->getCurrentFeature(), kNavAccount);
    EXPECT_THAT(texts(), Contains("Your first recharge brings these gifts:"));

    buy("Pinch of Jade");
    game()->closePopup();
    settle();
    EXPECT_EQ(player()->getPoints(), points + 120);
    EXPECT_EQ(player()->getVipLevel(), 1);
    EXPECT_EQ(models()->getItemModel()->getItemNum(2001), dumplings + 5);
    EXPECT_THAT(texts(), AllOf(Contains("0/240"), Not(Contains("Your first recharge brings these gifts:"))));
    tap("m_pDBtnClose");
    EXPECT_EQ(game()->getCurrentFeature(), kNavHome);
    tap("SN_ui/home/recharge.png");
    EXPECT_EQ(game()->getCurrentFeature(), kNavAccount);
    restart();
    EXPECT_EQ(player()->getPoints(), points + 120);
}

TEST_F(AccountTest, ARowGivesWhatItPromises) {
    logIn(kSpringValley);
    game()->NavigateTo(kNavAccount);
    settle();
    const std::pair<const char*, unsigned> purchases[] = {
        {"Purse of Jade", 600}, {"Purse of Jade", 330}, {"Month Card", 300}};
    for (auto [offer, gain] : purchases) {
        const uint32_t before = player()->getPoints();
        buy(offer);
        game()->closePopup();
        EXPECT_EQ(player()->getPoints(), before + gain) << offer;
    }
}

TEST_F(AccountTest, TheHighestLevelHasNoNextOne) {
    logIn(kSpringValley);
    give(R"({"user":{"charged":true,"vip":200,"tamount":900000}})");
    game()->NavigateTo(kNavAccount);
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("You have reached the highest VIP level."),
                               Not(Contains("Still to recharge"))));
}

TEST_F(AccountTest, TheGiftBagOfALevelIsBoughtOnce) {
    logIn(kSpringValley);
    onServer(
        "player.user.charged, player.user.vip, player.user.tamount, player.user.point = true, 1, 60, 220");
    restart();
    game()->NavigateTo(kNavVip);
    settle();
    EXPECT_THAT(texts(),
                IsSupersetOf({"0/240", "VIP 1", "VIP 6",
                              "Buy power 2 times a day\n12 arena challenges a day\nUp to 35 friends"}));
    EXPECT_THAT(texts(), Not(Contains("VIP 7"))) << "the table has no such level";
    tap("VIP 2");
    tap("Buy");
    tap("OK");
    EXPECT_EQ(player()->getPoints(), 220u) << "his level is too low";
    tap("VIP 1");
    tap("Buy");
    tap("OK");
    EXPECT_EQ(player()->getPoints(), 120u);
    EXPECT_TRUE(player()->hasBoughtVipBag(1));
    game()->closePopup();
    EXPECT_THAT(texts(), Contains("Bought"));
    tap("m_pContainer");
    EXPECT_THAT(texts(), Contains("x20000"));
    tap("OK");
    tap("Recharge");
    EXPECT_THAT(texts(), Contains("Month card"));
    tap("VIP perks");
    EXPECT_THAT(texts(), Contains("Gift bag"));
}

struct ShortAccountTest : ServedGameTest {
    ShortAccountTest() : ServedGameTest({.width = 640, .height = 960}) {}
};

TEST_F(ShortAccountTest, ATapOnARowBuysOnce) {
    logIn(kSpringValley);
    tap("SN_ui/home/recharge.png");
    tap("m_pItemBox1");
    EXPECT_THAT(texts(), Contains("It casts no shadow."));
    tap("m_pCloseButton");
    tap("Recharge");
    const uint32_t before = player()->getPoints();
    tap("Buy");
    EXPECT_GT(player()->getPoints(), before);
    EXPECT_TRUE(player()->isPayed());
    game()->closePopup();
    give(R"({"user":{"vip":9}})");
    game()->NavigateTo(kNavVip);
    settle();
    EXPECT_THAT(texts(), Contains("You have reached the highest VIP level."));
}

}  // namespace
