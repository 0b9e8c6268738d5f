/*
 * Items are used, combined and bought here, in the bag and in the shop. The served tests compare
 * counts and jade before and after, some of them again after a restart, to see that the server has
 * kept the change. The tests on canned answers look at the requests instead, above all at those
 * that must not go out: without a key, with too few pieces, at an outdated price or without enough
 * jade. Rows have no names of their own, so buttons are found through the item's text beside them.
 */
#include "managers/DataManager.h"
#include "model/item/ItemModel.h"
#include "model/mall/MallModel.h"
#include "model/notice/NoticeModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/inventory/Inventory.h"
#include "scenes/game/mall/Mall.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

constexpr uint32_t kDumpling = 2001, kChest = 2003, kKey = 2004;

struct ShortBagAndShopTest : ServedGameTest {
    ShortBagAndShopTest() : ServedGameTest({.height = 960}) { logIn(kElderPeak); }
    /// The button in the row of that item.
    void tapBeside(const char* item, float below) {
        // The button is hit by position: x 530 is its column, and below is how far it lies under
        // the item's name, 35 in the bag and 88 in the shop.
        const float y = stage.find(item)->convertToWorldSpaceAR({}).y - below;
        stage.tap(530, y);
        settle();
    }
};

struct PassTest : ServedGameTest {};

struct BagTest : FeatureTest {
    // The player has 30 points, exactly the price of product 1 and one short of the price of
    // product 2.
    void giveItems(std::string_view items) {
        give(eng::format(R"({"user":{"lv":50,"point":30},"items":[%s],"products":[{"id":1,"unit_price":30},
            {"id":2,"unit_price":31}]})",
                         items));
    }
};

}  // namespace

TEST_F(PassTest, TheMarqueeTellsThatACouriersPassIsValid) {
    constexpr uint32_t kPass = 2017;
    logIn(kElderPeak);
    // The item is added on the server behind the client's back, so the restart is needed before
    // the client can count and use it.
    onServer("require('owned').changeItems(player, 2017, 1)");
    restart();
    const uint32_t passes = itemsHeld(kPass);
    models()->getItemModel()->useItem(kPass);
    settle();
    EXPECT_EQ(itemsHeld(kPass), passes - 1);
    eng::String* news = models()->getNoticeModel()->getNextNoticeText(notice::kNoticeListMarquee);
    ASSERT_TRUE(news);
    EXPECT_THAT(news->get(), StartsWith("The couriers know your banner"));
}

TEST_F(ShortBagAndShopTest, AChestIsOpenedAndADumplingBought) {
    const uint32_t chests = itemsHeld(kChest), keys = itemsHeld(kKey), dumplings = itemsHeld(kDumpling);
    tap("SN_ui/home/bag.png");
    // The chest may lie further along the list, so the bag is dragged until it shows. The limit of
    // 20 turns ends the search if it never does.
    for (int turn = 0; turn < 20 && !stage.find("Bronze Chest"); ++turn) {
        stage.drag({300, 250}, {300, 650}, 0.5f);
        settle();
    }
    tapBeside("Bronze Chest", 35);
    pass(3);
    pass(2);
    tap("OK");
    EXPECT_EQ(itemsHeld(kChest), chests - 1);
    EXPECT_EQ(itemsHeld(kKey), keys - 1);
    tap("SN_ui/beibao/sn_bb_wenzi_zhenfa.png");
    EXPECT_THAT(texts(), Contains("Long Snake Array"));
    tap("SN_ui/beibao/sn_bb_wenzi_suipian.png");
    EXPECT_THAT(texts(), Contains("Spear Shard"));

    tap("SN_ui/home/shop.png");
    const uint32_t jade = player()->getPoints();
    tapBeside("Power Dumpling", 88);
    tap("Cancel");
    EXPECT_EQ(player()->getPoints(), jade) << "a refused question buys nothing";
    tapBeside("Power Dumpling", 88);
    tap("OK");
    EXPECT_EQ(player()->getPoints(), jade - 20);
    EXPECT_EQ(itemsHeld(kDumpling), dumplings + 1);
    tap("SN_ui/beibao/sn_bb_wenzi_shizhuang.png");
    tap("SN_ui/beibao/sn_bb_wenzi_chouka.png");
    EXPECT_TRUE(stage.find("m_pCard1")) << "the shop has the card draws too";

    // After the restart the counts come from the server again, so they show that the purchase and
    // the opened chest were kept.
    restart();
    EXPECT_EQ(itemsHeld(kDumpling), dumplings + 1);
    EXPECT_EQ(itemsHeld(kChest), chests - 1);
}

TEST_F(ShortBagAndShopTest, AGiftOfAVipLevelIsBoughtOnce) {
    constexpr uint32_t kGift = 2021, kProduct = 101;
    const uint32_t gifts = itemsHeld(kGift), jade = player()->getPoints();
    tap("SN_ui/home/shop.png");
    tap("SN_ui/beibao/sn_bb_wenzi_libao.png");
    tapBeside("VIP 1 Honours", 88);
    tap("OK");
    EXPECT_EQ(itemsHeld(kGift), gifts + 1);
    EXPECT_THAT(texts(), AllOf(Not(Contains("VIP 1 Honours")), Contains("VIP 2 Honours")));
    // The row has left the shop, so the second purchase is sent past the screen. The server has to
    // turn it down: after the restart there is still one more gift, and 100 jade have been paid
    // once.
    gameServer()->buyProduct(kProduct, 1);
    settle();
    restart();
    EXPECT_EQ(itemsHeld(kGift), gifts + 1);
    EXPECT_EQ(player()->getPoints(), jade - 100);
}

TEST_F(BagTest, ABoxOpensAfterItsEffectAndOnlyWithAKey) {
    // Two boxes and no key: the tap must lead to an offer of keys and send no request.
    giveItems(R"({"itemId":2003,"num":2})");
    show(eng::create<Inventory>());
    tap("Open");
    EXPECT_THAT(sent("Item_useItem"), IsEmpty());
    EXPECT_THAT(texts(), Contains("Buy now")) << "the shop offers keys";
    tap("Cancel");

    giveItems(R"({"itemId":2003,"num":2},{"itemId":2004,"num":1})");
    tap("Open");
    EXPECT_THAT(sent("Item_useItem"), IsEmpty()) << "the box is still opening";
    // The request waits for the opening effect, so it may go out only after these seconds have
    // run.
    stage.step(3);
    settle();
    EXPECT_THAT(sent("Item_useItem"), SizeIs(1));

    giveItems(R"({"itemId":2003,"num":10},{"itemId":2004,"num":10})");
    EXPECT_THAT(texts(), AllOf(Contains("Open ten"), Not(Contains("Open"))));
    // This is a difference, not a new count: ten keys become nine, and with ten boxes still there
    // the button falls back to opening one. Contains compares whole texts, so "Open ten" does not
    // pass for "Open".
    give(R"({"items_change":[{"itemId":2004,"num":-1}]})");
    giveItems(R"({"itemId":2003,"num":10})");
    EXPECT_THAT(texts(), AllOf(Contains("Open"), Not(Contains("Open ten"))));
}

TEST_F(BagTest, ARowKeepsNothingOfItsFormerItem) {
    giveItems(R"({"itemId":2020,"num":3})");
    show(eng::create<Inventory>());
    tap("SN_ui/beibao/sn_bb_wenzi_suipian.png");
    EXPECT_THAT(texts(), IsSupersetOf({"3/5", "Too few"}));
    tap("Too few");
    EXPECT_THAT(sent("Item_useItem"), IsEmpty());
    EXPECT_FALSE(stage.find("m_pAvailableBg"));
    // The bag stays open while the count goes from 3 to 5, so the same row must change its text,
    // its mark and what its button does.
    giveItems(R"({"itemId":2020,"num":5})");
    EXPECT_TRUE(stage.find("m_pAvailableBg"));
    EXPECT_THAT(texts(), IsSupersetOf({"5/5", "Combine"}));
    tap("Combine");
    EXPECT_THAT(sent("Item_useItem"), SizeIs(1));
}

TEST_F(BagTest, TheShopOpensAtTheItemThatThePlayerLacks) {
    constexpr uint32_t kTrainingPill = 2007;
    std::string products;
    for (int id = 1; id <= 10; ++id) products += eng::format(R"(%s{"id":%d})", id > 1 ? "," : "", id);
    give(eng::format(R"({"products":[%s]})", products));
    // The id works for one opening: the first shop starts at the missing item, the second at the
    // top again. Ten products make the list long enough that the two places do not show together.
    shop()->setUnenoughItemID(kTrainingPill);
    show(Mall::create(false));
    EXPECT_THAT(texts(), AllOf(Contains("Training Pill"), Not(Contains("Power Dumpling"))));
    show(Mall::create(false));
    EXPECT_THAT(texts(), AllOf(Contains("Power Dumpling"), Not(Contains("Training Pill"))));
}

TEST_F(BagTest, APriceThatChangesWhileThePlayerIsAskedIsAskedAnew) {
    giveItems(R"({"itemId":2001,"num":6})");
    show(Mall::create(false));
    tapInRow("Power Dumpling", "Buy");
    // The price falls from 30 to 29 while the question is open. The first OK agrees to a price
    // that no longer holds, so it must bring a new question; the second one buys.
    give(R"({"products":[{"id":1,"unit_price":29}]})");
    tap("OK");
    EXPECT_THAT(sent("Mall_buy"), IsEmpty());
    EXPECT_THAT(texts(), Contains("Spend 29 jade on Power Dumpling?"));
    tap("OK");
    EXPECT_THAT(sent("Mall_buy"), SizeIs(1));
}

TEST_F(BagTest, OnlyWhatThePointsPayForIsBought) {
    giveItems(R"({"itemId":2001,"num":6})");
    answer("Mall_buy", R"({"items_change":[{"itemId":2001,"num":1}]})");
    show(Mall::create(false));
    // The rows are found from the price 31, which belongs to the second product. The first lies
    // 175 higher, and the buttons 86 below the prices. Not every tap need bring a question, hence
    // the look for OK.
    const float second = stage.find("31")->convertToWorldSpaceAR({}).y;
    for (float row : {second + 175, second}) {
        stage.tap(520, row - 86);
        settle();
        if (stage.find("OK")) tap("OK");
    }
    // The canned answer takes no points away, so 30 remain and the second product fails by a
    // single point. The count owned goes from 6 to 7 by the purchase and to 9 by the gift of two.
    EXPECT_THAT(sent("Mall_buy"), ElementsAre(R"({"id":1,"num":1})"));
    EXPECT_THAT(texts(), Contains("You do not have enough jade."));
    pressBack();
    EXPECT_THAT(texts(), Contains("7")) << "what the player owns now";
    give(R"({"items_change":[{"itemId":2001,"num":2}]})");
    EXPECT_THAT(texts(), Contains("9")) << "of a gift that came meanwhile";
}
