/*
 * Follows money through the game: offers are bought, VIP levels rise, gift bags are sold once, and
 * payments fail, stall or are tapped twice. The tests on a served game log in, act mostly by
 * tapping captions and member names, and compare the player's model with the texts on the screen;
 * some restart to see what the server has kept. PaymentTest works with prepared answers instead
 * and counts the requests sent, so an answer has to be set before the step that asks for it.
 */
#include "scenes/game/account/Account.h"

#include "java/Plugin.h"
#include "managers/DataManager.h"
#include "model/activeness/ActivenessModel.h"
#include "model/item/ItemModel.h"
#include "model/platform/PlatformModel.h"
#include "model/user/UserModel.h"
#include "network/BusyLayer.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/account/RechargeItem.h"
#include "support/ServedGameTest.h"
#include "ui/ScrollView.h"

using namespace testing;
using namespace navigation;

namespace {

struct AccountTest : ServedGameTest {
    // Finds the product by its description and hands it straight to the page, past the row and its
    // button. The account page must have the focus when this is called.
    void buy(const std::string& offer) {
        auto product = platformModel()->getRechargeList()->find<platform::RechargeInfo>(
            [&](platform::RechargeInfo* one) { return one->getDes() == offer; });
        eng::as<Account>(game()->getFocusLayer())->recharge(product);
        settle();
    }
    /// By the button below the row's price.
    void tapBuy(const char* price) {
        // The height comes from the anchor point of the price label and the column is fixed: with
        // the label at height 600, the tap goes to 540, 546.
        stage.tap(540, stage.find(price)->convertToWorldSpaceAR({}).y - 54);
        settle();
    }
    // Closing one popup may bring up the next, so the game settles before the loop looks again.
    void closePopups() {
        while (game()->getTopPopup()) {
            game()->closePopup();
            settle();
        }
    }
};

/// All that money and play bring a newcomer on his first day.
TEST_F(AccountTest, ANewcomerPaysAndCollectsForWhatHeHasDone) {
    // The count is read anew at each call, so the same lambda serves before and after the
    // purchase.
    const auto dumplings = [] { return models()->getItemModel()->getItemNum(2001); };
    logIn(kSpringValley);
    const uint32_t dumplingsBefore = dumplings();
    EXPECT_EQ(player()->getPoints(), 100u);
    tap("SN_ui/home/recharge.png");
    EXPECT_THAT(texts(), IsSupersetOf({"Power Dumpling", "Spear Shard"}));
    tap("icons/item_2001.png");
    EXPECT_THAT(texts(), Contains("Steaming hot. Restores 20 power."));
    tap("Back");
    tap("Recharge");
    EXPECT_EQ(game()->getCurrentFeature(), kNavAccount);
    EXPECT_THAT(texts(), Contains("Your first recharge brings these gifts:"));

    tapBuy("6");
    closePopups();
    // The purchase adds 120 to the 100 he had.
    EXPECT_EQ(player()->getPoints(), 220u);
    EXPECT_EQ(player()->getVipLevel(), 1);
    EXPECT_EQ(dumplings(), dumplingsBefore + 5);
    // The VIP amount has grown by 60 only: that is just level 1, and level 2 at 300 is 240
    // further. With the first payment made, the caption of the first recharge must go.
    EXPECT_THAT(texts(), AllOf(Contains("0/240"), Not(Contains("Your first recharge brings these gifts:"))));

    tap("VIP perks");
    tap("Buy");
    tap("OK");
    closePopups();
    // The gift bag of level 1 costs 100 of the 220.
    EXPECT_EQ(player()->getPoints(), 120u);
    tap("m_pCloseButton");
    EXPECT_EQ(game()->getCurrentFeature(), kNavHome);

    uint64_t coins = player()->getCoins();
    tap("SN_ui/home/feats.png");
    tapInRow("Become VIP 1", "Take");
    closePopups();
    EXPECT_EQ(player()->getCoins(), coins + 20000);
    tap("m_pCloseButton");

    tap("SN_ui/home/tasks.png");
    tapInRow("Sign in for the day", "Go");
    pass(3);
    closePopups();
    // The 20 points are just enough for the first chest, which is opened next.
    EXPECT_EQ(dailyTasks()->getPoint(), 20u) << "with the purchase";
    // The coins are read again, because the reward of the achievement has changed them since.
    coins = player()->getCoins();
    tap("SN_ui/activeness/chest0.png");
    closePopups();
    EXPECT_EQ(player()->getCoins(), coins + 2000);

    // After the restart the numbers come from the server, so this shows that they were stored
    // there and not only counted on the screen.
    restart();
    EXPECT_EQ(player()->getPoints(), 120u);
    EXPECT_EQ(player()->getCoins(), coins + 2000);
    EXPECT_TRUE(player()->hasBoughtVipBag(1));
    // The same button opened the popup with the gifts before. Once he has paid, it leads straight
    // to the account page.
    tap("SN_ui/home/recharge.png");
    EXPECT_EQ(game()->getCurrentFeature(), kNavAccount) << "the first offer is over";
    tap("m_pDBtnClose");
    tap("SN_ui/home/feats.png");
    EXPECT_THAT(texts(), Not(Contains("Become VIP 1")));
    tap("m_pCloseButton");
    tap("SN_ui/home/tasks.png");
    EXPECT_THAT(texts(), Contains("20"));
    // A day is 86400 seconds, so it is noon again on the next day. The daily points and the
    // finished tasks must be gone.
    setServerTime(kNoon + 86400);
    restart();
    tap("SN_ui/home/tasks.png");
    EXPECT_THAT(texts(), AllOf(Contains("0"), Not(Contains("1/1")))) << "a new day";
}

TEST_F(AccountTest, ARowGivesWhatItPromises) {
    logIn(kSpringValley);
    game()->NavigateTo(kNavAccount);
    settle();
    // The order matters: the first purse gives 600, and the same purse gives 330 when bought
    // again.
    const std::pair<const char*, unsigned> purchases[] = {
        {"Purse of Jade", 600}, {"Purse of Jade", 330}, {"Month Card", 300}};
    for (auto [offer, gain] : purchases) {
        // Each purchase raises the points, so the starting value is taken anew in every round.
        const uint32_t before = player()->getPoints();
        buy(offer);
        game()->closePopup();
        EXPECT_EQ(player()->getPoints(), before + gain) << offer;
    }
}

TEST_F(AccountTest, APaymentBringsTheVeteranToTheNextLevelOnBothPages) {
    logIn(kElderPeak);
    game()->NavigateTo(kNavAccount);
    settle();
    EXPECT_THAT(texts(), IsSupersetOf({"0/3000", "3000"}));
    buy("Chest of Jade");
    closePopups();
    EXPECT_EQ(player()->getVipLevel(), 5);
    // The purchase counts 3280: 3000 fill the former level, and 280 go over into the next. Of its
    // 5000, 4720 are left.
    EXPECT_THAT(texts(), IsSupersetOf({"280/5000", "4720"}));
    tap("VIP perks");
    EXPECT_THAT(texts(), IsSupersetOf({"280/5000", "4720"}));
}

TEST_F(AccountTest, FromTheNinthLevelOnTheyStandInAListThatEndsWithTheNext) {
    logIn(kElderPeak);
    // 40000 is exactly where level 8 begins. Level 9 begins at 80000, so the bar shows 0/40000.
    give(R"({"user":{"vip":8,"tamount":40000}})");
    game()->NavigateTo(kNavVip);
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("VIP 1"), Contains("VIP 9"), Contains("0/40000")));
    EXPECT_FALSE(stage.find("m_pScrollView"));
    // The page stays open while the level changes and has to follow by itself. Level 10 begins at
    // 150000, 70000 beyond the 80000 paid.
    give(R"({"user":{"vip":9,"tamount":80000}})");
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("0/70000"), Contains("With 40000 jade recharged you are VIP 8.")));
    // There are 15 buttons, 85 apart.
    EXPECT_EQ(eng::as<eng::ScrollView>(stage.find("m_pScrollView"))->getContentSize().height, 1275 - 425);
    tap("VIP 10");
    EXPECT_THAT(texts(),
                AllOf(Contains("With 150000 jade recharged you are VIP 10."), Not(Contains("VIP 11"))));
}

TEST_F(AccountTest, TheHighestLevelHasNoNextOne) {
    logIn(kSpringValley);
    // A level far beyond the list must be shown as the highest, not looked up as if it had a
    // successor.
    give(R"({"user":{"charged":true,"vip":200,"tamount":900000}})");
    game()->NavigateTo(kNavAccount);
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("You have reached the highest VIP level."),
                               Not(Contains("Still to recharge"))));
}

TEST_F(AccountTest, TheGiftBagOfALevelIsBoughtOnce) {
    logIn(kSpringValley);
    // The Lua assigns both fields at once, charged to true and point to 220, and then gives the
    // reward of VIP 1. The restart lets the client load what was changed behind its back.
    onServer(R"(player.user.charged, player.user.point = true, 220
                local rewards = require "rewards"
                rewards.give(player, {}, rewards.vip, nil, 1))");
    restart();
    game()->NavigateTo(kNavVip);
    settle();
    EXPECT_THAT(texts(), IsSupersetOf({"0/240", "240", "VIP 1", "VIP 9",
                                       "Sweep maps, and found a guild\nBuy power 2 times a day\n12 arena "
                                       "challenges a day\nUp to 35 friends"}));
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
    // Closing the popup uncovers the page, where the button now tells that this bag is gone.
    EXPECT_THAT(texts(), Contains("Bought"));
    tap("m_pContainer");
    EXPECT_THAT(texts(), Contains("x20000"));
    tap("OK");
    tap("Recharge");
    EXPECT_THAT(texts(), Contains("Month card"));
    tap("VIP perks");
    EXPECT_THAT(texts(), Contains("Gift bag"));
    game()->NavigateTo(kNavMall);
    settle();
    tap("SN_ui/beibao/sn_bb_wenzi_libao.png");
    // The mall sells the same bags, so the one bought on the VIP page must be missing there too,
    // while that of level 2 remains.
    EXPECT_THAT(texts(), AllOf(Contains("VIP 2 Honours"), Not(Contains("VIP 1 Honours"))));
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
    // The tap takes whichever row has the button, so only a gain is expected and no exact sum.
    EXPECT_GT(player()->getPoints(), before);
    EXPECT_TRUE(player()->isPayed());
    game()->closePopup();
    give(R"({"user":{"vip":10}})");
    game()->NavigateTo(kNavVip);
    settle();
    EXPECT_THAT(texts(), Contains("You have reached the highest VIP level."));
}

// Starts on the account page with 5 points and nothing paid towards the 60 of level 1. These are
// the values that expectNoCredit() looks for afterwards.
struct PaymentTest : FeatureTest {
    PaymentTest() {
        give(R"({"user":{"lv":30,"charged":true,"vip":0,"tamount":0,"point":5}})");
        answer("Charge_getOrder", R"({"billno":1,"token":"t"})");
        game()->NavigateTo(kNavAccount);
        settle();
    }
    // The result is set on the payment plugin and not on the test, so it is put back to success
    // here. Otherwise a failure set by one test could reach the next.
    ~PaymentTest() override { endPaymentsWith(0); }

    static void endPaymentsWith(int code) {
        eng::Plugin::load("DesktopPayment")->setDeveloperInfo({{"result", std::to_string(code)}});
    }
    /// The player can go on, and has what he had.
    void expectNoCredit() {
        EXPECT_EQ(gameServer()->getBusyLayer()->getBusyCount(), 0);
        EXPECT_EQ(player()->getPoints(), 5u);
        EXPECT_THAT(texts(), Contains("0/60"));
    }
};

TEST_F(PaymentTest, APageOfPerksAsksForThePriceOfItsGiftBag) {
    // Product 101 is the gift bag of the level shown. Its price must come from this answer, so
    // each step below uses another number to tell old from new.
    answer("Mall_get", R"({"products":[{"id":101,"unit_price":123}]})");
    game()->NavigateTo(kNavVip);
    settle();
    EXPECT_THAT(texts(), Contains("123"));
    answer("Mall_get", R"({"products":[{"id":101,"unit_price":124}]})");
    game()->fetchAnew();
    settle();
    EXPECT_THAT(texts(), Contains("124")) << "on the next day too";

    tap("Buy");
    EXPECT_THAT(texts(), Contains("Spend 124 jade on this gift bag?"));
    // The price changes while the question is still open. The OK was meant for 124, so it must
    // bring up the question with 125 and not buy.
    answer("Mall_get", R"({"products":[{"id":101,"unit_price":125}]})");
    game()->fetchAnew();
    settle();
    tap("OK");
    EXPECT_THAT(texts(), Contains("Spend 125 jade on this gift bag?")) << "he has agreed to another price";
}

TEST_F(PaymentTest, AFailedPaymentAndARefusedOrderCreditNothing) {
    // The order itself is granted here and only the payment fails. That is why two orders are
    // counted below, though just one was refused.
    endPaymentsWith(1);
    tap("m_pDBtnCharge");
    EXPECT_THAT(texts(), Contains("The payment has failed."));
    expectNoCredit();
    endPaymentsWith(0);
    refuse("Charge_getOrder", "8011");
    tap("m_pDBtnCharge");
    EXPECT_THAT(sent("Charge_getOrder"), SizeIs(2));
    EXPECT_THAT(sent("Charge_getResult"), IsEmpty()) << "the shop has not heard of it";
    expectNoCredit();
}

TEST_F(PaymentTest, AResultWithoutItsAmountIsAskedForOnceMore) {
    // No answer with an amount is prepared yet, so the first result is incomplete. The busy layer
    // stays up, which the count of 1 shows, until the result is asked for again.
    tap("m_pDBtnCharge");
    EXPECT_THAT(sent("Charge_getResult"), SizeIs(1));
    EXPECT_EQ(gameServer()->getBusyLayer()->getBusyCount(), 1);
    // It must be in place before the time passes, since the second request goes out within these 5
    // seconds.
    answer("Charge_getResult", R"({"cAmount":60,"user":{"point":65,"vip":1,"tamount":60}})");
    pass(5);
    settle();
    EXPECT_THAT(sent("Charge_getResult"), SizeIs(2));
    EXPECT_EQ(gameServer()->getBusyLayer()->getBusyCount(), 0);
    EXPECT_EQ(player()->getPoints(), 65u);
    EXPECT_THAT(texts(), Contains("0/240"));
}

TEST_F(PaymentTest, AProductSellsAsANodeByItselfToo) {
    const auto product = [](const char* name) {
        return platformModel()->getRechargeList()->find<platform::RechargeInfo>(
            [&](platform::RechargeInfo* one) { return one->getDes() == name; });
    };
    // The row is built by hand, outside the list of the page, so its delegate can be left out at
    // first.
    auto item = eng::make<RechargeItem>();
    addLayout(item, "ui/ccb/account/rechargeItem");
    item->setPosition(170, 500);
    auto screen = eng::create<DLayer>();
    screen->addChild(item);
    show(screen);
    item->setInfoData(product("Purse of Jade"));
    // 330 is 300 with the 10% on top.
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"330", "Price: $30", "10%"}), Not(Contains("Month card"))));
    // Without a delegate nobody takes the purchase, so the tap must send nothing.
    tap("m_pRechageButton");
    EXPECT_THAT(sent("Charge_getOrder"), IsEmpty());
    const eng::Ref<Account> account = eng::create<Account>();
    item->setDelegate(account);
    // The row is used again for another product, so the 10% of the purse must not linger.
    item->setInfoData(product("Month Card"));
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"30", "300", "Month card"}), Not(Contains("10%"))));
    tap("m_pRechageButton");
    EXPECT_THAT(sent("Charge_getOrder"), ElementsAre(R"({"amount":"30","pid":1})"));
    item->setInfoData(nullptr);
    EXPECT_FALSE(item->isVisible());
}

TEST_F(PaymentTest, TwoQuickTapsMakeOneOrder) {
    // The slow answer keeps the first order on its way while the second tap comes.
    answerSlowly("Charge_getOrder", R"({"billno":1,"token":"t"})");
    // Both taps go straight to the stage, and the game settles only after the second. Settling in
    // between could finish the first order.
    stage.tap("m_pDBtnCharge");
    stage.tap("m_pDBtnCharge");
    settle();
    EXPECT_THAT(sent("Charge_getOrder"), SizeIs(1));
}

}  // namespace
