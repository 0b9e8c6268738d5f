/*
 * Sets up small product, red packet, dress and warrior tables, sends the shop a product list, and
 * checks what is listed, what may be bought and what follows a purchase. The tables have to be in
 * place before the list, since a product is built from its row and the server adds only price and
 * kind of payment. Later pushes change the player's level, bags or belongings, and the same
 * products are asked again.
 */
#include "model/mall/MallModel.h"

#include "common/LogCatcher.h"
#include "core/Values.h"
#include "model/avatar/AvatarModel.h"
#include "model/item/ItemModel.h"
#include "support/ModelTest.h"

using namespace testing;
using namespace mall;

namespace {

class MallModelTest : public ModelTest {
protected:
    MallModelTest() {
        table("data/mall/products",
              "id|type|item|name|count|requirement|number|shown\n"
              "1|1|2004|Key|1|num_less|2|1\n2|1|2001|Hidden|1||0|0\n3|1|77|Unknown|1||0|1\n"
              "5|2|0|Bag 5|1|vip|5|1\n12|2|0|Bag 12|1|vip|12|1\n20|2|0|Bag 0|1|vip|0|1\n"
              "30|15|9|Robe|1|num_less|1|1\n");
        table("data/mall/200bonus", "packet|product\n7|1\n7|2\n8|3\n8|5\n7|12\n");
        table("data/dress/dress", "id|name|warrior\n9|Robe|7\n");
        table("data/warrior/warrior_base_info", "id|name\n7|Monk\n");
        give(
            R"({"products":[{"id":3},{"id":1,"unit_price":10,"pay_type":2},{"id":2},{"id":12},{"id":5},{"id":20},{"id":30}]})");
    }
    static std::vector<int> tab(ProductType type) {
        // The shop fills an array handed in by the caller; only the ids are kept, in the order the
        // shop lists them.
        eng::Array products;
        shop()->getProductsInMallByType(type, &products);
        std::vector<int> ids;
        for (ProductInfo* product : products.each<ProductInfo>()) ids.push_back(product->getPId());
        return ids;
    }
};

}  // namespace

TEST_F(MallModelTest, ASecondListUpdatesInPlace) {
    ProductInfo* key = shop()->getProductById(1);
    EXPECT_EQ(key->getPayType(), kProductPayTypeCoin);
    EXPECT_EQ(key->getDesc(), "Opens a Bronze Chest.");
    listen(shop(), "update malllist");
    expectError("error product!!");
    // Id 99 has no row and "x" is no object, yet product 1 is still updated. It is the same object
    // as before, so the pointer taken above sees the change, and without pay_type it falls back to
    // points. Product 3, not named this time, stays listed.
    give(R"({"products":[{"id":1,"unit_price":8},{"id":99},"x"]})");
    EXPECT_THAT(posts(), ElementsAre("update malllist"));
    EXPECT_THAT(tab(kProductTypeItem), ElementsAre(3, 1));
    EXPECT_EQ(shop()->getProductPriceById(1), 8u);
    EXPECT_EQ(key->getPayType(), kProductPayTypePoint);

    EXPECT_TRUE(shop()->isItemInMall(2004));
    // Product 2 has 0 in the shown column: it is not in the mall, but a lookup by its item still
    // finds it.
    EXPECT_FALSE(shop()->isItemInMall(2001));
    EXPECT_EQ(shop()->getProductByItemId(2001)->getPId(), 2);

    shop()->reset();
    LogCatcher log;
    EXPECT_EQ(shop()->getProductPriceById(1), 0u);
    EXPECT_THAT(log.take(), Contains(HasSubstr("not on sale")));
}

TEST_F(MallModelTest, VipBagsAreOfferedUntilBought) {
    give(R"({"user":{"vip":4}})");
    EXPECT_FALSE(shop()->getProductById(5)->isCanBuy());
    give(R"({"user":{"vip":5}})");
    EXPECT_TRUE(shop()->getProductById(5)->isCanBuy());
    // 2147483688 is 2^31 + 2^5 + 2^3. Bag n is marked by bit n - 1, so bag 5 would need bit 4 and
    // is still on offer between two set neighbours. Bag 0 has no bit and must not be taken for bit
    // 31.
    give(R"({"user":{"vip":10,"vip_bag":2147483688}})");
    EXPECT_THAT(tab(kProductTypeVipPk), ElementsAre(5, 20));
    // 16 is bit 4, so bag 5 is gone. Bag 12, absent at level 10, is already listed at 11.
    give(R"({"user":{"vip":11,"vip_bag":16}})");
    EXPECT_THAT(tab(kProductTypeVipPk), ElementsAre(12, 20));
}

TEST_F(MallModelTest, WhatIsOwnedLimitsPurchases) {
    // num_less 2 permits buying with one key in hand and forbids it with two. For the robe, whose
    // limit is 1, owned dresses are counted instead of items.
    models()->getItemModel()->addItemNumByID(2004, 1);
    EXPECT_TRUE(shop()->getProductById(1)->isCanBuy());
    models()->getItemModel()->addItemNumByID(2004, 1);
    EXPECT_FALSE(shop()->getProductById(1)->isCanBuy());
    EXPECT_TRUE(shop()->getProductById(30)->isCanBuy());
    models()->getAvatarModel()->addAvatar(avatar::AvatarInfo::create(9));
    EXPECT_FALSE(shop()->getProductById(30)->isCanBuy());
}

TEST_F(MallModelTest, OnlyADressIsShownAndPutOn) {
    // Neither an item nor an unknown product leads to a further request. The robe does: its dress
    // row names warrior 7, who comes with the answer, and the avatar is owned by then.
    answer("Mall_buy", "{}", R"({"id":1,"num":2})");
    answer("Mall_buy", "{}", R"({"id":99})");
    EXPECT_THAT(sent(), IsEmpty());
    models()->getAvatarModel()->addAvatar(avatar::AvatarInfo::create(9));
    answer("Mall_buy", R"({"warrior":{"wid":7}})", R"({"id":30,"num":1})");
    EXPECT_THAT(posts(), ElementsAre("remove drops", "remove drops", "show drops"));
    EXPECT_THAT(sent(), ElementsAre(StartsWith("Warrior_setDress")));
}

TEST_F(MallModelTest, ARedPacketIsTheLastRunOfItsRows) {
    // The rows of packet 7 are split by those of packet 8. The later run replaces the earlier one,
    // so products 1 and 2 are dropped and 12 remains.
    ASSERT_EQ(shop()->getRedPacketListById(7)->count(), 1u);
    EXPECT_EQ(shop()->getRedPacketListById(7)->at<eng::Integer>(0)->get(), 12);
    EXPECT_EQ(shop()->getRedPacketListById(8)->count(), 2u);
    EXPECT_FALSE(shop()->getRedPacketListById(0));
}
