/*
 * Tests the training page, where each training brings a result that the player must keep or give
 * up before the next one. A result belongs to one warrior and stays with him while the page shows
 * another. Training sends Warrior_develop, and the decision on its result sends
 * Warrior_confirmDev; "Again" does both in that order. The list of sent requests grows over a
 * whole test, so later checks count the earlier requests as well.
 */
#include "scenes/game/warrior/WarriorDevelopView.h"

#include "WarriorPageTest.h"

using namespace testing;

namespace {

struct WarriorDevelopViewTest : WarriorPageTest {
    WarriorDevelopViewTest() {
        // Gate keepers for the level check: 106 stands at 19, one short of the 20 that training
        // needs.
        give(
            R"({"warriors":[{"wid":101,"lv":30,"potential":55},{"wid":103,"lv":30,"potential":40},{"wid":106,"lv":19}],
            "items":[{"itemId":2007,"num":30}]})");
        page->setDelegate(host());
    }
    void show(uint32_t wid) {
        page->setWarrior(own(wid));
        open(page);
    }
    // Only the attack varies; the defence of -3, the health of 0 and the cost of 5 are the "-3",
    // "+0" and "- 5" looked for on the page.
    static std::string result(uint32_t wid, int type, int attack) {
        return eng::format(R"({"potBuff":{"wid":%d,"type":%d,"att":%d,"def":-3,"hp":0,"cost":5}})", wid, type,
                           attack);
    }
    eng::Ref<WarriorDevelopView> page = eng::create<WarriorDevelopView>();
};

TEST_F(WarriorDevelopViewTest, AResultWaitsForItsWarriorAlone) {
    show(101);
    EXPECT_THAT(texts(), IsSupersetOf({"Train", "Train x10", "Back", "30", "55"}));
    answerSlowly("Warrior_develop", result(101, 1, 5));
    stage.tap("Train");
    stage.tap("Train");
    settle();
    EXPECT_THAT(sent("Warrior_develop"), SizeIs(1)) << "the second tap comes before the answer";
    EXPECT_THAT(texts(), IsSupersetOf({"+5", "-3", "+0", "- 5", "- 1", "Keep", "Again", "Give up"}));
    show(103);
    EXPECT_THAT(texts(), AllOf(Contains("Train"), Not(Contains("+5")), Not(Contains("Keep"))));
    show(101);
    EXPECT_THAT(texts(), IsSupersetOf({"+5", "Keep"}));

    refuse("Warrior_confirmDev", "8031");
    tap("Keep");
    EXPECT_THAT(texts(), IsSupersetOf({"+5", "Keep"})) << "it can still be kept";
    // "Again" has to keep the waiting result first. As that is refused, no new training may
    // follow, or it would replace the result.
    tap("Again");
    EXPECT_THAT(sent("Warrior_develop"), SizeIs(1)) << "nothing is trained over a result that was not kept";

    const uint32_t attack = own(101)->getAttackAdd();
    answer("Warrior_confirmDev", "{}");
    answer("Warrior_develop", result(101, 1, 7));
    tap("Again");
    // The first result's 5 is kept by "Again"; the 7 that follows is given up and adds nothing.
    EXPECT_EQ(own(101)->getAttackAdd(), attack + 5);
    EXPECT_THAT(texts(), Contains("+7"));
    tap("Give up");
    EXPECT_EQ(own(101)->getAttackAdd(), attack + 5);
    EXPECT_THAT(texts(), AllOf(Contains("Train"), Not(Contains("+7"))));
    // Act 2 keeps and act 3 gives up: one refused "Keep", one refused "Again", one "Again" that
    // went through, then "Give up".
    EXPECT_THAT(sent("Warrior_confirmDev"), ElementsAre(R"({"act":2,"wid":101})", R"({"act":2,"wid":101})",
                                                        R"({"act":2,"wid":101})", R"({"act":3,"wid":101})"));
    tap("Back");
    EXPECT_THAT(asked(), ElementsAre("close 5"));
}

TEST_F(WarriorDevelopViewTest, AgainTrainsAsTheWaitingResultWasTrained) {
    give(result(101, 1, 5));
    show(103);
    tap("With jade");
    tap("Train x10");
    answer("Warrior_confirmDev", "{}");
    show(101);
    EXPECT_THAT(texts(), Contains("- 1"));
    // The page was last used with jade for ten, type 4, but the waiting result was of type 1 and
    // is repeated as such.
    tap("Again");
    EXPECT_THAT(sent("Warrior_develop"), ElementsAre(R"({"type":4,"wid":103})", R"({"type":1,"wid":101})"));
}

TEST_F(WarriorDevelopViewTest, WithoutPotentialAResultIsOnlyKeptOrGivenUp) {
    give(result(101, 1, 5));
    give(R"({"warriors":[{"wid":101,"lv":30,"potential":0}]})");
    show(101);
    // Without potential "Again" must not even keep the result, so neither request leaves.
    tap("Again");
    EXPECT_THAT(sent("Warrior_develop"), IsEmpty());
    EXPECT_THAT(sent("Warrior_confirmDev"), IsEmpty());
    tap("Give up");
    refuse("Warrior_develop", "8042");
    tap("Train x10");
    EXPECT_THAT(texts(), Contains("This warrior has no potential left to train."));
    give(R"({"items":[{"itemId":2007,"num":77}]})");
    EXPECT_THAT(texts(), Contains("77")) << "bought from here";
}

TEST_F(WarriorDevelopViewTest, WhatIsLackingIsToldAndSendsNothing) {
    show(106);
    tap("Train");
    EXPECT_THAT(texts(), IsSupersetOf({"A warrior can be trained from level 20 on.", "Train x10"}));
    show(101);
    tap("With jade");
    // Ten trainings with jade need 100 points, so 99 send nothing.
    give(R"({"user":{"point":99}})");
    tap("Train x10");
    EXPECT_THAT(sent("Warrior_develop"), IsEmpty());
    if (game()->getTopPopup()) pressBack();
    give(R"({"user":{"point":100}})");
    tap("Train x10");
    tap("Train");
    tap("Pills");
    tap("Train x10");
    // Types 1 and 2 are a single training with pills and with jade, 3 and 4 the same for ten.
    EXPECT_THAT(sent("Warrior_develop"),
                ElementsAre(R"({"type":4,"wid":101})", R"({"type":2,"wid":101})", R"({"type":3,"wid":101})"));
    // Nine pills are one too few for ten trainings, so the count stays at 3.
    give(R"({"items":[{"itemId":2007,"num":9}]})");
    tap("Train x10");
    EXPECT_THAT(sent("Warrior_develop"), SizeIs(3));
}

}  // namespace
