/*
 * Opens the warrior scene on its tabs of souls and of the handbook, and a soul table on its own,
 * and checks what is shown as the player's data changes underneath. Data arrives through give or
 * as the answer to a tap, and the open page has to follow it without being opened again. The tests
 * on paging also check that the player stays on his page as long as that page exists.
 */
#include "model/burn/BurnModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/warrior/SoulSelectTable.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

/// The tabs of souls and of the handbook. Tea Granny (113) takes 15 souls, Jade Prince (114) takes 50.
struct SoulsTest : FeatureTest {
    explicit SoulsTest(int height = usualHeight()) : FeatureTest({.height = height}) {
        give(R"({"user":{"lv":10},"warriors":[{"wid":101,"lv":30}],"items":[{"itemId":2121,"num":2}],
            "souls":[{"wid":101,"num":40},{"wid":113,"num":15},{"wid":114,"num":49}]})");
    }
    // The tests use tab 1 for the souls and tab 2 for the handbook.
    void open(int tab) {
        game()->NavigateTo(navigation::kNavWarrior, false, eng::Integer::create(tab));
        settle();
    }
    /// Entries of the page that is shown, in colour.
    static int lit(Node* node = game()) {
        // An unseen node ends the walk for its whole subtree, so entries on the pages beside the
        // shown one do not count.
        if (!node->isSeen()) return 0;
        int count = eng::as<WarriorGradeBg>(node) ? 1 : 0;
        for (Node* child : node->getChildren()) count += lit(child);
        return count;
    }
};
struct ShortSoulsTest : SoulsTest {
    ShortSoulsTest() : SoulsTest(960) {}
};

TEST_F(ShortSoulsTest, AWarriorIsRecruitedOnceAndLitInTheHandbook) {
    open(1);
    // With 15 of 15 Tea Granny can be recruited, while Jade Prince at 49 of 50 lacks one soul, so
    // there is exactly one button.
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"15/15", "49/50"}), Contains("Recruit").Times(1)));
    const Point button = stage.find("Recruit")->convertToWorldSpaceAR({});
    stage.tap(button.x, button.y);
    stage.tap(button.x, button.y);
    settle();
    EXPECT_THAT(sent("Soul_recruit"), ElementsAre(R"({"wid":113})"));
    EXPECT_THAT(texts(), IsSupersetOf({"Recruited", "Tea Granny"}));
    pressBack();
    EXPECT_THAT(texts(), Not(Contains("Tea Granny"))) << "her souls are gone";
}

TEST_F(ShortSoulsTest, TheHandbookKnowsWhoHasJustBeenRecruited) {
    open(2);
    EXPECT_THAT(texts(), IsSupersetOf({"All warriors", "1/3", "Jade Prince", "Night Baron"}));
    EXPECT_EQ(lit(), 1);
    give(R"({"warriors":[{"wid":101,"lv":30},{"wid":114,"lv":1}]})");
    EXPECT_EQ(lit(), 2);
    // A drag to the left turns to the second page.
    stage.drag({500, 400}, {100, 400}, 0.2f);
    settle();
    EXPECT_THAT(texts(), IsSupersetOf({"2/3", "7", "12", "Lady Plum"}));
    give(R"({"warriors":[{"wid":101,"lv":30},{"wid":114,"lv":1},{"wid":102,"lv":1}]})");
    EXPECT_THAT(texts(), IsSupersetOf({"2/3", "Lady Plum"})) << "the player has not turned back";
    // Three warriors are owned now, but only Lady Plum is on this page.
    EXPECT_EQ(lit(), 1);

    tap("Show");
    tap("New");
    tap("Confirm");
    EXPECT_THAT(texts(),
                AllOf(IsSupersetOf({"New warriors", "1/1", "Tea Granny"}), Not(Contains("Old Crane"))));
    // Tea Granny is not owned here, so her details offer no way to level her up.
    tap("Tea Granny");
    EXPECT_THAT(texts(), AllOf(Contains("Skills"), Not(Contains("Level up"))));
    pressBack();
    EXPECT_THAT(texts(), Contains("New warriors"));
}

TEST_F(SoulsTest, ACategoryMayLoseItsLastPage) {
    warriors()->setIsSoulExchangeUseItemOpened(true);
    open(2);
    tap("Show");
    tap("Souls to exchange");
    tap("Confirm");
    stage.drag({500, 500}, {100, 500}, 0.2f);
    settle();
    EXPECT_THAT(texts(), Contains("2/2"));
    // The player is on page 2 when the category shrinks to one page, and has to be brought back to
    // 1/1 instead of staying on a page that is gone.
    warriors()->setIsSoulExchangeUseItemOpened(false);
    give(R"({"warriors":[{"wid":102,"lv":1}]})");
    EXPECT_THAT(texts(), IsSupersetOf({"1/1", "Tea Granny"}));
}

TEST_F(SoulsTest, TokensBringSoulsAndTheRewardsOfEachShowOnce) {
    open(2);
    tap("Show");
    tap("Souls to exchange");
    tap("Confirm");
    tap("m_pExchangeButton");
    EXPECT_THAT(texts(), IsSupersetOf({"Call souls", "Souls a token"}));
    auto exchange = [&](int souls) {
        answer("Card_useSoulToken",
               eng::format(R"({"drops":[{"type":4,"soul":{"wid":104,"num":%d}}]})", souls));
        tap("Exchange");
    };
    // The second comes while the first one's effect plays, the third is left in the middle of its own.
    exchange(7);
    exchange(6);
    pass(3);
    // Both rewards wait their turn, and each needs its own OK before the window for calling souls
    // is free again.
    for (const char* reward : {"x7", "x6"}) {
        EXPECT_THAT(texts(), Contains(reward));
        tap("OK");
    }
    EXPECT_THAT(texts(), AllOf(Contains("Call souls"), Not(Contains("OK"))));
    exchange(5);
    // The back key cuts the effect short but not the reward: x5 still shows, while the window for
    // calling souls is gone.
    pressBack();
    EXPECT_THAT(texts(), AllOf(Contains("x5"), Not(Contains("Call souls"))));
}

/// Three of its five slots are taken.
TEST_F(ShortSoulsTest, NoMoreSoulsAreTickedThanTheRefineryTakes) {
    give(
        R"({"souls":[{"wid":105,"num":15},{"wid":106,"num":15},{"wid":109,"num":15},{"wid":111,"num":10}]})");
    for (uint32_t warrior : {101, 113, 105}) refinery()->addToSoul(warrior);
    eng::Ref<SoulSelectTable> table = SoulSelectTable::create({640, 700});
    table->setMultiSelect(true);
    show(table);
    EXPECT_THAT(texts(), AllOf(Not(Contains("Jade Prince")), Not(Contains("Tea Granny"))));
    auto tick = [&](const char* name) {
        // The row is found by its name, but the tap goes to the column at its right, a little
        // below the name.
        stage.tap(558, stage.find(name)->convertToWorldSpaceAR({}).y - 26);
        settle();
    };
    // Two slots are free, so the first two ticks are taken and the third is turned down with a
    // message.
    for (const char* name : {"Gate Guard", "Moth Fairy", "Rice Farmer"}) tick(name);
    EXPECT_THAT(texts(), Contains("Five can be refined at once."));
    EXPECT_EQ(table->getSelecteMore()->count(), 2);
    // A second tick takes Gate Guard out again, which makes room for Rice Farmer: 2 - 1 + 1 = 2.
    tick("Gate Guard");
    tick("Rice Farmer");
    EXPECT_EQ(table->getSelecteMore()->count(), 2);
    EXPECT_EQ(table->getSelectedSoul()->getWid(), 111);
}

}  // namespace
