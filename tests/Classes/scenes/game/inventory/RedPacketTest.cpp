/*
 * Tests the popup in which a red packet and a price in jade are exchanged for a chosen good. One
 * test takes the whole way from the bag to the new warrior against a served game and checks it
 * again after a restart. The others give prices and points by hand to see when a purchase is
 * possible, what is requested, and what happens when the price moves between question and answer.
 */
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/inventory/RedPacket200View.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

constexpr uint32_t kPacket = 2027;

void openPacket() {
    auto view = eng::create<RedPacket200View>();
    // The id has to be set before the popup opens, as it tells which packet is exchanged.
    view->setPacketId(kPacket);
    game()->openPopup(view);
}

struct ShortRedPacketTest : ServedGameTest {
    ShortRedPacketTest() : ServedGameTest({.height = 960}) { logIn(kElderPeak); }
};
struct RedPacketTest : FeatureTest {};

}  // namespace

TEST_F(ShortRedPacketTest, APacketAndItsPriceBringTheChosenWarrior) {
    const uint32_t packets = itemsHeld(kPacket), jade = player()->getPoints();
    tap("SN_ui/home/bag.png");
    // The row may lie far down the list, so the list is dragged up 300 at a time until its name is
    // found, with 20 turns as the limit.
    for (int turn = 0; turn < 20 && !stage.find("Red Packet"); ++turn) {
        stage.drag({300, 650}, {300, 350}, 0.5f);
        settle();
    }
    // Taps to the right of the name and 35 below it; the height is read after the last drag
    // because the row has moved.
    stage.tap(530, stage.find("Red Packet")->convertToWorldSpaceAR({}).y - 35);
    settle();
    EXPECT_THAT(texts(), Contains("Promotion Stone")) << "the first is chosen";
    tap("Details");
    tap("Back");

    tap("Spear Shards");
    tap("Dragon Trident");
    EXPECT_THAT(texts(), IsSupersetOf({"80", "Attack"}));
    tap("Details");
    pressBack();
    // The soul node belongs to souls alone and must not stay behind from, or appear for, a weapon.
    EXPECT_FALSE(stage.find("m_pSoulNode"));
    tap("10 Jade Prince Souls");
    EXPECT_TRUE(stage.find("m_pSoulNode"));
    EXPECT_THAT(texts(), IsSupersetOf({"40", "Jade Prince"}));
    tap("Details");
    pressBack();
    tap("Tea Granny");
    tap("Exchange");
    tap("Cancel");
    EXPECT_EQ(player()->getPoints(), jade) << "a refused question buys nothing";
    tap("Exchange");
    tap("OK");
    EXPECT_EQ(player()->getPoints(), jade - 60);
    EXPECT_EQ(itemsHeld(kPacket), packets - 1);

    restart();
    EXPECT_EQ(player()->getPoints(), jade - 60);
    EXPECT_EQ(itemsHeld(kPacket), packets - 1);
    EXPECT_TRUE(warriors()->getWarriorCurInfoByWID(113));
}

TEST_F(RedPacketTest, FollowsThePricesAndThePoints) {
    // The price of 31 comes with the answer of the mall. With 30 points the purchase is closed,
    // and the 31st point opens it while the popup stays on screen.
    answer("Mall_get", R"({"products":[{"id":641,"unit_price":31}]})");
    give(R"({"user":{"lv":50,"point":30},"items":[{"itemId":2027,"num":2}]})");
    openPacket();
    settle();
    EXPECT_THAT(texts(), Contains("31"));
    EXPECT_FALSE(stage.find("m_pCanPurchase"));
    give(R"({"user":{"point":31}})");
    EXPECT_TRUE(stage.find("m_pCanPurchase"));
}

TEST_F(RedPacketTest, WhatIsShownIsBoughtAndARefusalKeepsThePacket) {
    // Thirty points lie between the two prices: too few for 641 at 31, just enough for 642 at 30.
    give(R"({"user":{"lv":50,"point":30},"items":[{"itemId":2027,"num":2}],
        "products":[{"id":641,"unit_price":31},{"id":642,"unit_price":30}]})");
    openPacket();
    settle();
    EXPECT_FALSE(stage.find("m_pCanPurchase"));
    tap("Spear Shards");
    EXPECT_TRUE(stage.find("m_pCanPurchase")) << "the price equals the points";

    // The shop does not sell it now.
    expectError("error product info in RedPacket200View update.");
    tap("Dragon Trident");
    EXPECT_THAT(texts(), Not(Contains("30")));
    tap("Exchange");
    EXPECT_THAT(texts(), Not(Contains("OK")));

    tap("Spear Shards");
    refuse("Activity_twoHundredBonus", "9999");
    tap("Exchange");
    tap("OK");
    // The request names product 642, the one on show, and the refusal has cost no packet.
    EXPECT_THAT(sent("Activity_twoHundredBonus"), ElementsAre(R"({"id":2027,"mallId":642})"));
    EXPECT_EQ(itemsHeld(kPacket), 2u);
    answer("Activity_twoHundredBonus", "{}");
    tap("Exchange");
    // The price drops while the question is open. The first OK therefore buys nothing and leads to
    // a new question; the second OK buys, and two packets become one.
    give(R"({"products":[{"id":642,"unit_price":29}]})");
    tap("OK");
    EXPECT_EQ(itemsHeld(kPacket), 2u) << "he is asked anew for another price";
    tap("OK");
    EXPECT_EQ(itemsHeld(kPacket), 1u);
    EXPECT_THAT(texts(), Not(Contains("Exchange"))) << "the popup has closed";
}
