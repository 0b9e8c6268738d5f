/*
 * Plays the wishing page: filling slots with warriors, a single wish whose light runs to a cell,
 * and ten wishes at once. The constructor lays down the player's data and the server's answer
 * before it opens the page, and tests change both as they go. Results are read from the lit cell,
 * the soul counts and the requests sent.
 */
#include "scenes/game/wish/Wish.h"

#include "model/item/ItemModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/Game.h"
#include "support/FeatureTest.h"

using namespace testing;
using namespace navigation;

namespace {

/// At VIP 4 the player has three slots, with Ash Ronin (101), Old Crane (103) and Reed Archer (105).
struct WishTest : FeatureTest {
    explicit WishTest(int height = usualHeight()) : FeatureTest({.height = height}) {
        give(
            R"({"user":{"lv":30,"vip":4},"warriors":[{"wid":101,"lv":9},{"wid":103,"lv":9},{"wid":105,"lv":9},
            {"wid":106,"lv":9}],"items":[{"itemId":2120,"num":30}]})");
        answer("Wish_get", R"({"wish":[101,103,105]})");
        game()->NavigateTo(kNavWish);
        settle();
    }
    static unsigned souls(uint32_t warrior) { return warriors()->getSoulCount(warrior); }
    /// The number of the cell that is lit, or 0.
    int lit() const {
        for (int cell = 1; cell <= 10; ++cell)
            if (isLit(stage.find("m_pCell" + std::to_string(cell)))) return cell;
        return 0;
    }
    // Relies on the light being the last child of its cell.
    static bool isLit(Node* cell) { return cell->getChildren().last()->isSeen(); }
};
// The same page on a low screen, where everything must still be found and tapped.
struct ShortWishTest : WishTest {
    ShortWishTest() : WishTest(960) {}
};

TEST_F(ShortWishTest, SlotsOpenWithTheVipLevel) {
    // Two slots are locked, until VIP 7 and 9; 30 is the number of wish items held.
    EXPECT_THAT(texts(), AllOf(Contains("VIP").Times(2), Contains("7"), Contains("9"), Contains("30")));
    EXPECT_TRUE(stage.find("SN_ui/kit/frame_0.png")) << "a locked slot keeps its rim";
    tap("VIP");
    ASSERT_TRUE(game()->getTopPopup()) << "it offers VIP levels";
    pressBack();
    give(R"({"user":{"vip":7}})");
    // The data alone does not redraw the slots; this message tells the page.
    postToGame("user viplevelup");
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("VIP").Times(1), Contains("9"), Contains("Choose")));
    tap("One wish");
    EXPECT_THAT(texts(), Contains("Put a warrior into every open slot first."));
    tap("Choose");
    // Old Crane already has a slot and is not offered twice.
    EXPECT_THAT(texts(), AllOf(Contains("Gate Guard"), Not(Contains("Old Crane"))));
    pressBack();
    EXPECT_THAT(texts(), Contains("One wish"));
    tap("Choose");
    stage.tap(558, stage.find("Gate Guard")->convertToWorldSpaceAR({}).y - 36);
    tap("Confirm");
    EXPECT_THAT(texts(), Not(Contains("Choose")));
    pressBack();
    // The choice is sent on leaving the page, with all the slots and not just the new one.
    EXPECT_THAT(sent("Wish_changeWarrior"), ElementsAre(R"({"wishes":[101,103,105,106]})"));
}

/// The light stops where the soul belongs, also for one that has no place.
TEST_F(WishTest, ASingleWishLeadsTheLightToItsCell) {
    // Warrior and expected cell; 103 and 105 are in the slots, 104 and 108 are not.
    const std::pair<int, int> cellOf[] = {{104, 6}, {108, 8}, {103, 5}, {105, 9}};
    for (auto [warrior, cell] : cellOf) {
        answer("Wish_wish", eng::format(R"({"wishRes":[%d]})", warrior));
        const unsigned before = souls(uint32_t(warrior));
        tap("One wish");
        // While the light runs, neither this button nor the back key may act, so the four rounds
        // send four wishes.
        tap("Ten wishes");
        pressBack();
        EXPECT_EQ(game()->getCurrentFeature(), kNavWish);
        pass(8);
        EXPECT_EQ(lit(), cell) << warrior;
        EXPECT_EQ(souls(uint32_t(warrior)), before + 1);
    }
    EXPECT_THAT(sent("Wish_wish"), SizeIs(4));

    answer("Wish_wish", R"({"wishRes":[110]})");
    tap("One wish");
    pass(9);
    tap("One wish");
    // Four from the loop and two from here.
    EXPECT_THAT(sent("Wish_wish"), SizeIs(6)) << "the buttons work again";
}

TEST_F(WishTest, TenWishesBringTenSouls) {
    // 101 comes five times, 102 and 104 twice and 113 once, which makes ten.
    answer("Wish_wish", R"({"wishRes":[101,104,101,102,101,104,113,101,101,102]})");
    tap("Ten wishes");
    EXPECT_EQ(souls(101) + souls(102) + souls(104) + souls(113), 10);
    EXPECT_EQ(souls(101), 5);
    EXPECT_EQ(itemsHeld(2120), 20);
    EXPECT_THAT(texts(), Contains("Ash Ronin"));
}

}  // namespace
