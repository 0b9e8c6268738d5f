/*
 * Checks how a warrior's skill level is bought with skill items, one item for a missing point of
 * experience. The first fixture opens the bare page on warrior 101 and stands in for the server:
 * give() sets the state, answer() and refuse() decide what a request brings, and sent() tells what
 * left the game. The journey goes the whole way from the warrior's page against a server that
 * keeps its state, and restarts to see what was stored.
 */
#include "scenes/game/skill/SkillUpgradeView.h"

#include "model/item/ItemModel.h"
#include "scenes/game/warrior/WarriorPageTest.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

constexpr uint32_t kSkillItem = 2125;

struct SkillUpgradeViewTest : WarriorPageTest {
    SkillUpgradeViewTest() : WarriorPageTest(960) { view->setDelegate(host()); }
    void open(const char* warrior) {
        give(eng::format(R"({"warriors":[%s]})", warrior));
        view->setWarriorInfo(own(101));
        WarriorPageTest::open(view);
    }
    eng::Ref<SkillUpgradeView> view = eng::create<SkillUpgradeView>();
};

TEST_F(SkillUpgradeViewTest, TakesAnItemForEachMissingPoint) {
    give(R"({"items":[{"itemId":2125,"num":2}]})");
    open(R"({"wid":101,"slv":1,"sexp":197})");
    // Level 2 begins at 200 points: 200 - 197 = 3 items are needed and 2 are held, so the tap
    // sends nothing.
    EXPECT_THAT(texts(), IsSupersetOf({"X3", "2", "x130%", "x135%"}));
    tap("Level up");
    EXPECT_THAT(sent("Warrior_sLvUp"), IsEmpty());
    pressBack();

    give(R"({"items":[{"itemId":2125,"num":3}]})");
    EXPECT_THAT(texts(), IsSupersetOf({"X3", "3"})) << "what was bought meanwhile counts at once";
    refuse("Warrior_sLvUp", "8031");
    tap("Level up");
    EXPECT_THAT(sent("Warrior_sLvUp"), ElementsAre(R"({"wid":101})"));
    EXPECT_THAT(texts(), IsSupersetOf({"X3", "3"}));
    answer("Warrior_sLvUp", R"({"warrior":{"wid":101,"slv":20,"sexp":90000}})");
    tap("Level up");
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"20", "X0"}), Not(Contains("x135%"))));
    pass(3);
    EXPECT_EQ(stage.find("m_pEffectNode")->getChildrenCount(), 1u) << "only the layout's picture is left";
    tap("Level up");
    EXPECT_EQ(sent("Warrior_sLvUp").size(), 2u) << "it is as high as it goes";
    tap("Back");
    EXPECT_THAT(asked(), ElementsAre("close 10"));
}

TEST_F(SkillUpgradeViewTest, RisesForNothingWithMoreExperienceThanItNeeds) {
    // 5000 points are far over the 200, and the price stops at X0 instead of going below it; the
    // request is still sent.
    open(R"({"wid":101,"slv":1,"sexp":5000})");
    EXPECT_THAT(texts(), Contains("X0"));
    tap("Level up");
    EXPECT_EQ(sent("Warrior_sLvUp").size(), 1u);
}

struct SkillJourneyTest : ServedGameTest {};

TEST_F(SkillJourneyTest, ASkillRisesFromItsWarriorsPage) {
    logIn(kElderPeak);
    game()->NavigateTo(navigation::kNavWarrior);
    settle();
    tap("icons/warrior_101.png");
    tap("icons/skill_11.png");
    EXPECT_THAT(texts(), IsSupersetOf({"Front row", "130%"}));
    tap("Level up");
    EXPECT_THAT(texts(), IsSupersetOf({"X200", "x130%", "x135%"}));
    const uint32_t items = itemsHeld(kSkillItem);
    const eng::Point button = stage.find("Level up")->convertToWorldSpaceAR({});
    // Both taps come before settle() runs. The loss of 200 items and no more shows that one rise
    // was bought.
    stage.tap(button.x, button.y);
    stage.tap(button.x, button.y);
    settle();
    EXPECT_EQ(itemsHeld(kSkillItem), items - 200);
    EXPECT_THAT(texts(), IsSupersetOf({"X400", "x135%"}));
    restart();
    EXPECT_EQ(itemsHeld(kSkillItem), items - 200);
    EXPECT_EQ(warriors()->getWarriorCurInfoByWID(101)->getSlv(), 2);
}

}  // namespace
