/*
 * Drives the wish model through server answers and checks its slots, its requests and the lanterns
 * it spends. The fixture sets a price of 2 lanterns, makes the user vip 3 and recruits three
 * warriors. Of the five slots, the first three are then the ones that requests carry.
 */
#include "model/wish/WishModel.h"

#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/item/ItemModel.h"
#include "support/FewWarriorsTest.h"

using namespace testing;

namespace {

constexpr uint32_t kLantern = 2120;

struct WishModelTest : FewWarriorsTest {
    WishModelTest() {
        models()->getConfigModel()->setConfigByKey("WISH_SKY_LIGHT_NUM_PER_TIME", "2");
        give(R"({"user":{"vip":3}})");
        recruit({101, 102, 103});
    }
    static void addLanterns(int count) { models()->getItemModel()->changeItemNumByID(kLantern, count); }
    static std::vector<uint32_t> slots() {
        // Relies on getWishItem giving null past the last slot.
        std::vector<uint32_t> ids;
        while (auto* slot = wishes()->getWishItem(ids.size())) ids.push_back(slot->getWarriorId());
        return ids;
    }
};

TEST_F(WishModelTest, SlotsAreAskedForOnceAndHoldOnlyOwnedWarriors) {
    listen(wishes(), "wishes get");
    wishes()->syncFromServer();
    // 104 is not owned and -1 is no warrior, so both leave an empty slot, while the repeated 101
    // stays. The two 103 lie beyond the fifth slot and are dropped.
    answer("Wish_get", R"({"wish":[101,104,-1,102,101,103,103]})");
    wishes()->syncFromServer();
    EXPECT_THAT(sent(), ElementsAre("Wish_get {}"));
    EXPECT_THAT(posts(), ElementsAre("wishes get"));
    EXPECT_THAT(slots(), ElementsAre(101, 0, 0, 102, 101));
    EXPECT_TRUE(wishes()->isWarriorWished(102) && wishes()->isWarriorWished(105));
    EXPECT_FALSE(wishes()->isWarriorWished(103) || wishes()->isWarriorWished(999));

    // A shorter answer changes only the slots it reaches.
    answer("Wish_get", R"({"wish":[0,103]})");
    EXPECT_THAT(slots(), ElementsAre(0, 103, 0, 102, 101));
}

TEST_F(WishModelTest, AWishNeedsLanternsAndAWarriorInEveryOpenSlot) {
    listen(gameCenter(), "not enough items");
    answer("Wish_get", R"({"wish":[101,102,103]})");
    addLanterns(1);
    wishes()->doWish(false);
    ASSERT_THAT(posts(), ElementsAre("not enough items"));
    EXPECT_EQ(posted<eng::Integer>("not enough items")->getUnsigned(), kLantern);

    addLanterns(1);
    wishes()->doWish(true);
    EXPECT_THAT(sent(), ElementsAre(AllOf(HasSubstr("[101,102,103]"), HasSubstr(R"("isTen":1)"))));
    // 2 + 5 lanterns less 2 for each of the 3 results leave 1.
    addLanterns(5);
    answer("Wish_wish", R"({"wishRes":[103,101,103]})");
    EXPECT_EQ(models()->getItemModel()->getItemNum(kLantern), 1u);
    EXPECT_EQ(wishes()->getWishRes()->at<eng::Integer>(1)->get(), 101);

    addLanterns(1);
    // Losing the warrior empties its slot, so the wish is refused although there are 2 lanterns
    // again.
    warriors()->removeWarrior(102);
    wishes()->doWish(false);
    EXPECT_THAT(sent(), IsEmpty());
    EXPECT_THAT(tips(), Contains("Put a warrior into every open slot first."));
    EXPECT_THAT(slots(), ElementsAre(101, 0, 103, 0, 0));
}

TEST_F(WishModelTest, ChangedSlotsAreSavedUntilAWishHasCarriedThem) {
    // Sends nothing, as no change has been marked yet. The two saves after setWarriorChanged both
    // send, and the one after the wish's answer does not.
    wishes()->saveWishWarriors();
    // 104 is not owned, so this slot is saved as 0.
    wishes()->getWishItem(0)->setWarriorId(104);
    wishes()->getWishItem(2)->setWarriorId(101);
    wishes()->setWarriorChanged();
    wishes()->saveWishWarriors();
    wishes()->saveWishWarriors();
    answer("Wish_wish", "{}");
    wishes()->saveWishWarriors();
    EXPECT_THAT(sent(),
                AllOf(SizeIs(2), Each(AllOf(StartsWith("Wish_changeWarrior"), HasSubstr("[0,0,101]")))));
}

}  // namespace
