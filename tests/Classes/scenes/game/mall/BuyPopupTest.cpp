#include "model/item/ItemModel.h"
#include "model/mall/MallModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

constexpr uint32_t kKey = 2004, kRenameScroll = 2008;

void lack(uint32_t itemId) {
    postToGame("not enough items", eng::Integer::create(int32_t(itemId)));
}

struct BuyPopupTest : FeatureTest {
    BuyPopupTest() {
        give(R"({"user":{"point":330},"products":[{"id":3,"unit_price":30},{"id":8,"unit_price":5}]})");
    }
    void offer(uint32_t itemId) {
        lack(itemId);
        settle();
    }
};

TEST_F(BuyPopupTest, SellsAsManyAsThePointsPayFor) {
    offer(kKey);
    EXPECT_EQ(shop()->getUnenoughItemID(), 0u);
    tap("m_pJianhao");
    EXPECT_THAT(texts(), IsSupersetOf({"Bronze Key", "1", "30"}));
    tap("+10");
    EXPECT_THAT(texts(), IsSupersetOf({"11", "330"}));

    // As the daily reset does.
    shop()->reset();
    refuse("Mall_buy", "8012");
    tap("Buy now");
    EXPECT_THAT(sent("Mall_buy"), ElementsAre(R"({"id":3,"num":11})"));

    tap("m_pJiahao");
    tap("Buy now");
    EXPECT_THAT(sent("Mall_buy"), SizeIs(1));
    EXPECT_THAT(texts(), AllOf(Contains("You do not have enough jade."), Not(Contains("Buy now"))));
}

TEST_F(BuyPopupTest, AnUnmetRequirementIsToldAsTheVipLevel) {
    give(R"({"item":{"itemId":2008,"num":1}})");
    offer(kRenameScroll);
    tap("Buy now");
    EXPECT_THAT(sent("Mall_buy"), IsEmpty());
    EXPECT_THAT(texts(), Contains("Your VIP level is too low."));
}

TEST_F(BuyPopupTest, TheFirstOfferOfTheDayAsksWhatIsSold) {
    shop()->reset();
    refuse("Mall_get", "9999");
    offer(kKey);
    EXPECT_FALSE(game()->getTopPopup());
    answer("Mall_get", R"({"products":[{"id":3,"unit_price":30}]})");
    offer(kKey);
    EXPECT_THAT(texts(), IsSupersetOf({"Bronze Key", "30"}));
    tap("+10");
    answer("Mall_get", R"({"products":[{"id":3,"unit_price":20}]})");
    game()->fetchAnew();
    settle();
    EXPECT_THAT(texts(), IsSupersetOf({"11", "220"})) << "the next day's price";
}

TEST_F(BuyPopupTest, WhatTheShopLacksCanOnlyBeCancelled) {
    offer(2016);
    tap("+10");
    tap("Buy now");
    EXPECT_THAT(texts(), IsSupersetOf({"Not for sale", "1", "0"}));
    pressBack();
    EXPECT_FALSE(game()->getTopPopup());
    EXPECT_THAT(sent("Mall_buy"), IsEmpty());
}

struct ServedBuyPopupTest : ServedGameTest {};

TEST_F(ServedBuyPopupTest, WhatIsBoughtStays) {
    logIn(kSpringValley);
    lack(kKey);
    settle();
    tap("m_pJiahao");
    tap("Buy now");
    EXPECT_THAT(texts(), AllOf(Contains("Bought!"), Not(Contains("Buy now"))));
    EXPECT_EQ(std::pair(itemsHeld(kKey), player()->getPoints()), std::pair(2u, 60u));
    restart();
    EXPECT_EQ(std::pair(itemsHeld(kKey), player()->getPoints()), std::pair(2u, 60u));
}

}  // namespace
