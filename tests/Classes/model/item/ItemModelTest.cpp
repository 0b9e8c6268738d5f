/*
 * Checks how the item model keeps the user's stacks, against a small item table set up by the
 * fixture. A count in item or items replaces that of the stack, items_change adds to it, and a
 * confirmed use also takes the keys that the table ties to the item. The helper own clears the
 * posts it causes, so a test sees only what follows.
 */
#include "model/item/ItemModel.h"

#include "core/Values.h"
#include "managers/Shortcuts.h"
#include "model/user/UserModel.h"
#include "support/ModelTest.h"

using namespace testing;
using item::ItemInfo;

namespace {

enum { kBox = 1, kKey, kShard, kGem, kYin, kYang, kPass, kSnack = 10149 };

class ItemModelTest : public ModelTest {
protected:
    ItemModelTest() {
        // The columns key and keys name what a use takes: the box needs two of item 2, the shard
        // five of itself, and Yin and Yang are keys to each other.
        table("data/item/items",
              "id|type|name|text|usable|key|keys|order|picture|sheet|grade|shown|level\n"
              "1|1|Box|a\\nb\\nc|1|2|2|5|0|1|2|1|3\n"
              "2|0|Key||1 |0|0|5|0|1|2|1|0\n"
              "3|9|Shard||1|3|5|0|0|2|3|1|0\n"
              "4|15|Gem||0|0|0|9|0|1|2|0|0\n"
              "5|0|Yin||1|6|1|0|0|4|0|1|0\n"
              "6|0|Yang||1|5|1|0|0|4|0|1|0\n"
              "7|5|Pass||1|0|0|0|0|4|0|1|0\n"
              "8||||||||||||\n"
              "10149|8|Snack||1|0|0|0|0|4|0|1|0\n");
        table("data/local", "key|text\n$usetips_10021|Power +%d\nItemUseLimit|Too early\n");
        Lang::purgeLang();
        listen(items(), "update itemList", "add pow", "available equip");
        listen(gameCenter(), "not enough items");
    }
    static ItemModel* items() { return models()->getItemModel(); }
    void own(std::initializer_list<std::pair<int, int>> stacks) {
        for (auto [id, count] : stacks) give(eng::format(R"({"item":{"itemId":%d,"num":%d}})", id, count));
        posts();
    }
    static std::vector<uint32_t> ids(const eng::Array* stacks = items()->getItemInfoVec()) {
        std::vector<uint32_t> result;
        for (ItemInfo* stack : stacks->each<ItemInfo>()) result.push_back(stack->getItemId());
        return result;
    }
};

}  // namespace

TEST_F(ItemModelTest, ReadsItsTables) {
    EXPECT_EQ(items()->getItemBaseByID(kBox)->getItemDesc(), "a\nb\nc");
    // The usable column of this row holds a 1 with a space behind it, and that does not count as
    // usable.
    EXPECT_FALSE(items()->getItemBaseByID(kKey)->getCanBeUsed());
    EXPECT_THAT(items()->getSheets(), ElementsAre(0, 1, 2, 4));
    EXPECT_EQ(items()->getItemColorByGrade(2), (eng::Color3{0x5f, 0xb4, 0xff}));
    EXPECT_EQ(items()->getItemColorByGrade(9), (eng::Color3{0, 0, 0}));
    EXPECT_EQ(items()->getUnenoughInfo(2004)->getItemID(), 2004);
    EXPECT_EQ(items()->getUnenoughInfo(77)->getItemID(), 0);
}

// Higher grade comes first, then higher order, then higher id: the gem with order 9 stands before
// the key and the box, which both have 5, and key 2 before box 1. A stack sent with a count of 0
// is still listed.
TEST_F(ItemModelTest, StacksStandByGradePriorityAndId) {
    own({{kBox, 1}, {kYin, 0}, {kShard, 5}});
    EXPECT_THAT(ids(), ElementsAre(kShard, kBox, kYin));
    // Item 2 comes twice and the later count of 3 wins. The whole batch posts one update.
    give(R"({"items":[{"itemId":2,"num":1},{"itemId":4,"num":1},{"itemId":2,"num":3}]})");
    EXPECT_THAT(ids(), ElementsAre(kShard, kGem, kKey, kBox, kYin));
    EXPECT_THAT(posts(), ElementsAre("update itemList"));
    EXPECT_EQ(itemsHeld(kKey), 3u);
    EXPECT_EQ(items()->getAvailableEquipNum(), 1u);

    eng::Array page;
    items()->getItemsBySheet(1, &page);
    EXPECT_THAT(ids(&page), ElementsAre(kKey, kBox));
    items()->getGemStoreItems(&page);
    EXPECT_THAT(ids(&page), ElementsAre(kGem));

    eng::Ref<ItemInfo> keys = items()->getItemInfoByID(kKey);
    listen(keys, "update itemInfo");
    give(R"({"item":{"itemId":2,"num":0}})");
    EXPECT_THAT(posts(), ElementsAre("update itemInfo", "update itemList"));
    EXPECT_FALSE(items()->isMyItem(keys));

    models()->resetData();
    EXPECT_THAT(ids(), IsEmpty());
    EXPECT_EQ(itemsHeld(kBox), 0u);
}

TEST_F(ItemModelTest, PlainChangesTakeExactlyWhatTheyName) {
    own({{kBox, 3}, {kKey, 4}, {kShard, 12}, {kGem, 1}});
    // The keys stay at 4 although using a box would take some. A change of -1 for an item not held
    // makes no stack, and the lowest int, which has no positive counterpart, must empty the gem
    // without wrapping.
    give(R"({"items_change":[{"itemId":1,"num":-1},{"itemId":3,"num":-10},{"itemId":3,"num":0},
        {"itemId":4,"num":-2147483648},{"itemId":5,"num":2},{"itemId":6,"num":-1}]})");
    EXPECT_THAT((std::array{itemsHeld(kBox), itemsHeld(kKey), itemsHeld(kShard), itemsHeld(kYin)}),
                ElementsAre(2, 4, 2, 2));
    EXPECT_THAT(ids(), ElementsAre(kShard, kKey, kBox, kYin));
}

TEST_F(ItemModelTest, UsesTakeTheirKeys) {
    own({{kBox, 3}, {kKey, 5}, {kShard, 12}, {kYin, 2}, {kYang, 2}});
    // Two boxes take 2 x 2 keys, so 5 becomes 1. The later call for Yin takes one Yang but does
    // not go on to the key of Yang, which is Yin again.
    answer("Item_useItem", R"({"useNum":2})", R"({"id":1})");
    EXPECT_THAT(posts(), ElementsAre("show drops", "available equip"));
    items()->reduceItemNumByID(kShard, 2);
    items()->reduceItemNumByID(kYin, 1);
    EXPECT_THAT(
        (std::array{itemsHeld(kBox), itemsHeld(kKey), itemsHeld(kShard), itemsHeld(kYin), itemsHeld(kYang)}),
        ElementsAre(1, 1, 7, 1, 1));
    // Twice this number is 2^32, which is 0 in 32 bits, yet the keys must run out.
    items()->reduceItemNumByID(kBox, 0x80000000);
    EXPECT_EQ(itemsHeld(kKey), 0u);
}

TEST_F(ItemModelTest, AUseNeedsTheLevelAndTheKeysOfOneUse) {
    own({{kBox, 3}, {kKey, 1}});
    items()->useItem(kBox);
    EXPECT_THAT(tips(), ElementsAre("Too early"));
    give(R"({"user":{"lv":3}})");
    items()->useItem(kBox);
    items()->useItem(kGem);
    EXPECT_THAT(posts(), ElementsAre("not enough items"));
    EXPECT_EQ(posted<eng::Integer>("not enough items")->get(), kKey);
    EXPECT_THAT(sent(), IsEmpty());

    // Two keys are enough for one use, and no more is asked here: three uses would need six, but
    // the request goes out. The boxes stay at 3 until the server confirms.
    own({{kKey, 2}});
    items()->useItem(items()->getItemInfoByID(kBox), 3);
    EXPECT_THAT(sent(), ElementsAre(AllOf(StartsWith(R"(Item_useItem {"id":1,)"), HasSubstr(R"("num":3)"))));
    EXPECT_EQ(itemsHeld(kBox), 3u);
}

TEST_F(ItemModelTest, AConfirmedUseTakesEffectAlsoWhenTheStackIsGone) {
    answer("Item_useItem", "{}", R"({"id":10149})");
    EXPECT_THAT(tips(), ElementsAre("Power +5"));
    EXPECT_THAT(posts(), ElementsAre("add pow", "show drops", "available equip"));

    give(R"({"privileges":[{"id":1}]})");
    answer("Item_useItem", "{}", R"({"id":7})");
    EXPECT_FALSE(models()->getUserModel()->getPrivilegesSynced());
    EXPECT_THAT(sent(), ElementsAre("User_privileges {}"));
}

TEST_F(ItemModelTest, NonsenseIsHarmless) {
    expectError("item info error");
    expectError("error item id: 99.");
    own({{kKey, 4}});
    // A number instead of an object, an unknown id, a negative count and one beyond 32 bits all
    // leave the four keys as they are.
    give(R"({"items":[7,{"itemId":99,"num":1},{"itemId":2,"num":-1},{"itemId":2,"num":1e20}],"item":"x",
        "item_change":{"itemId":99,"num":1},"items_change":3})");
    answer("Item_useItem", "[]", R"({"id":99})");
    EXPECT_THAT(ids(), ElementsAre(kKey));
    EXPECT_EQ(itemsHeld(kKey), 4u);
    // The sum stops at the largest value instead of wrapping round to 3.
    items()->addItemNumByID(kKey, UINT32_MAX);
    EXPECT_EQ(itemsHeld(kKey), UINT32_MAX);
}
