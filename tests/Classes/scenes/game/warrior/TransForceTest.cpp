/*
 * Covers the page on which one warrior passes his experience on to another, and the page that
 * shows the result. The fixture opens the page for the heir at once; choose then picks the giver
 * from the list, and one of two buttons sends the request, each using up its own item. The host
 * only records which page it is asked to show, so the result page is opened by hand.
 */
#include "scenes/game/warrior/TransForce.h"

#include "WarriorPageTest.h"
#include "scenes/game/warrior/WarriorSettle.h"

using namespace testing;

namespace {

/// Lady Plum (102) can pass her growth on to Ash Ronin (101); Rice Farmer (111) has none.
struct TransForceTest : WarriorPageTest {
    explicit TransForceTest(int height = usualHeight()) : WarriorPageTest(height) {
        give(R"({"warriors":[{"wid":101,"lv":1,"exp":0},{"wid":102,"lv":9,"exp":1001,"developItemNum":7},
            {"wid":111,"lv":1}],"potBuffs":[{"wid":102,"att":5}],
            "items":[{"itemId":2122,"num":1},{"itemId":2123,"num":0}]})");
        view->setDelegate(host());
        view->setWarrior(own(101));
        open(view);
    }
    // Reads one label by its node name, since a bare number in texts would not tell which label it
    // came from.
    std::string text(const char* name) { return eng::as<BitmapLabel>(stage.find(name))->getString(); }
    void choose(const char* name) {
        tap("m_pSelectFrom");
        const Point place = stage.find(name)->convertToWorldSpaceAR({});
        stage.tap(558, place.y - 36);
        tap("Confirm");
    }

    eng::Ref<TransForceView> view = eng::create<TransForceView>();
};
struct ShortTransForceTest : TransForceTest {
    ShortTransForceTest() : TransForceTest(960) {}
};

TEST_F(ShortTransForceTest, ShowsWhatWouldArrive) {
    EXPECT_EQ(text("m_pLabelExpGreat"), "0");
    tap("Choose");
    // Ash Ronin appears once, as the heir on the page, and not again in the list of givers.
    EXPECT_THAT(texts(),
                AllOf(Contains("Lady Plum"), Not(Contains("Rice Farmer")), Contains("Ash Ronin").Times(1)));
    tap("Back");
    choose("Lady Plum");
    // The first way passes on four fifths, rounded down: 1001 * 0.8 = 800.8 gives 800. The second
    // passes on all 1001.
    EXPECT_EQ(text("m_pLabelExpNormal"), "800");
    EXPECT_EQ(text("m_pLabelNumNormal"), "2");
    EXPECT_EQ(text("m_pLabelExpGreat"), "1001");
    EXPECT_EQ(text("m_pLabelNumGreat"), "3");
}

TEST_F(TransForceTest, TakesAnItemAndAGiver) {
    tap("m_pSubmitButton0");
    EXPECT_THAT(texts(), Contains("Choose who passes on his experience."));
    choose("Lady Plum");
    // After a refusal the page stays and the choice is kept, so the same button can simply be
    // tapped again.
    refuse("Warrior_inherit", "8031");
    tap("m_pSubmitButton0");
    EXPECT_THAT(asked(), IsEmpty());
    answer("Warrior_inherit", R"({"warriors":[{"wid":101,"lv":8,"exp":800}]})");
    tap("m_pSubmitButton0");
    // Both the refused and the answered request are in the list, and they must be alike.
    EXPECT_THAT(sent("Warrior_inherit"), Each(R"({"fid":102,"tid":101,"type":1})"));
    EXPECT_FALSE(warriors()->getWarriorPotBuff(own(102)));
    EXPECT_THAT(asked(), ElementsAre("show 6"));
    EXPECT_EQ(own(102)->getWarriorLv(), 1);

    auto result = eng::create<WarriorTransForceSettleView>();
    result->setDelegate(host());
    result->setWarrior(own(101));
    open(result);
    EXPECT_THAT(texts(), IsSupersetOf({"Ash Ronin", "8"}));
    tap("Go on");
    EXPECT_THAT(asked(), ElementsAre("show 4"));
}

TEST_F(TransForceTest, TheSecondWayTakesItsOwnItem) {
    give(R"({"items":[{"itemId":2122,"num":0},{"itemId":2123,"num":1}]})");
    choose("Lady Plum");
    // The first button's item is used up, so this tap sends nothing and only the request of type 2
    // leaves.
    tap("m_pSubmitButton0");
    tap("m_pSubmitButton1");
    EXPECT_THAT(sent("Warrior_inherit"), ElementsAre(R"({"fid":102,"tid":101,"type":2})"));
}

TEST_F(TransForceTest, TellsFirstThatTheHeirCannotGrow) {
    // No giver is chosen and the second item is missing too, yet the heir's level is what is told.
    // At 59 he can still grow, and the missing item is told instead.
    give(R"({"warriors":[{"wid":101,"lv":60}]})");
    tap("m_pSubmitButton1");
    EXPECT_THAT(texts(), Contains(StartsWith("This warrior is as far ahead")));
    give(R"({"warriors":[{"wid":101,"lv":59}]})");
    tap("m_pSubmitButton1");
    EXPECT_THAT(texts(), Contains("You have no Urn of Legacy."));
    EXPECT_THAT(sent("Warrior_inherit"), IsEmpty());
}

TEST_F(TransForceTest, WhatIsBoughtOnTheWayShows) {
    EXPECT_EQ(text("m_pItemCount1"), "0");
    give(R"({"items":[{"itemId":2123,"num":2}]})");
    EXPECT_EQ(text("m_pItemCount1"), "2");
    // A single item under "item" has to reach the label just like a list under "items".
    give(R"({"item":{"itemId":2123,"num":5}})");
    EXPECT_EQ(text("m_pItemCount1"), "5");
}

}  // namespace
