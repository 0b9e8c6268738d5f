/*
 * Tests the list of prizes for logging in and for reaching levels, with prepared answers. Opening
 * the page fetches what has been drawn so far, and together with the player's level this decides
 * which rows appear, which come first and which can be taken. Taps on a row open details of an
 * item, a warrior or a piece of equipment, and closing those has to lead back to the list. The
 * last tests use the model and a single row without the page.
 */
#include "scenes/game/prize/Prize.h"

#include "scenes/game/Game.h"
#include "support/FeatureTest.h"

using namespace testing;
using namespace navigation;

namespace {

struct PrizeTest : FeatureTest {
    // The level and the answer have to be in place before the page opens, because it asks for the
    // awards then.
    void open(int level, const char* award) {
        give(eng::format(R"({"user":{"lv":%d}})", level));
        answer("Activity_getAward", eng::format(R"({"award":%s})", award));
        game()->NavigateTo(kNavPrize);
        settle();
    }
    // The text must be on the stage, or the lookup gives nothing to ask for its place. A greater
    // height is further up.
    float heightOf(const char* text) { return stage.find(text)->convertToWorldSpace({}).y; }
};

TEST_F(PrizeTest, WhatIsEarnedStandsFirstAndGoesWhenDrawn) {
    open(5, R"({"tLoginTimes":1,"tLoginAward":1,"lvAward":4})");
    EXPECT_THAT(texts(), AllOf(Contains("Take").Times(1), Not(Contains("Log in for the first time"))));
    const float first = heightOf("Reach level 5 (as souls if owned)");
    EXPECT_GT(first, heightOf("Log in on 2 days (as souls if owned)"));

    // A refusal must leave the row in place with its button working, which is why the same request
    // is expected twice below.
    refuse("Activity_lvUpAward", "8031");
    tap("Take");
    answer("Activity_lvUpAward", "{}");
    tap("Take");
    EXPECT_THAT(sent("Activity_lvUpAward"), ElementsAre(R"({"lv":5})", R"({"lv":5})"));
    EXPECT_THAT(texts(), Not(Contains("Take")));
    // The row that stood below has moved up to where the drawn one was.
    EXPECT_EQ(heightOf("Log in on 2 days (as souls if owned)"), first);
    tap("m_pCloseButton");
    EXPECT_EQ(game()->getCurrentFeature(), kNavHome);
}

TEST_F(PrizeTest, ALevelThatIsReachedHereEarnsItsPrize) {
    open(4, R"({"tLoginTimes":1,"tLoginAward":1,"lvAward":4})");
    EXPECT_FALSE(stage.find("Take"));
    // The level changes while the page is open, and the row must offer its prize without being
    // fetched again.
    give(R"({"user":{"lv":5}})");
    EXPECT_TRUE(stage.find("Take"));
}

TEST_F(PrizeTest, AnItemTellsWhatItIs) {
    open(5, R"({"tLoginTimes":1,"tLoginAward":1,"lvAward":0})");
    tap("icons/item_2001.png");
    EXPECT_THAT(texts(), Contains("Steaming hot. Restores 20 power."));
    tap("Back");
    EXPECT_THAT(texts(), AllOf(Contains("Take"), Not(Contains("Back"))));
}

TEST_F(PrizeTest, AWarriorAndHisSoulsTellWhoHeIs) {
    open(1, R"({"tLoginTimes":1,"tLoginAward":1,"lvAward":0})");
    for (const char* name : {"Tide Singer", "Old Crane"}) {
        // The tap goes to the picture at the left edge of the row, at the height of its name. The
        // height is looked up in each turn of the loop.
        stage.tap(80, heightOf(name));
        settle();
        EXPECT_THAT(texts(), AllOf(Contains(name), Contains("Aptitude"), Not(Contains("Level up"))));
        tap("m_pSkillBox1");
        EXPECT_THAT(texts(), AllOf(Contains("Strength"), Not(Contains("Level up"))));
        // The skill lies over the warrior, so the first close uncovers him and the second one the
        // list.
        tap("m_pCloseButton");
        EXPECT_THAT(texts(), Contains("Aptitude"));
        tap("m_pCloseButton");
        EXPECT_THAT(texts(), Not(Contains("Aptitude")));
    }
    EXPECT_EQ(game()->getCurrentFeature(), kNavPrize);
}

TEST_F(PrizeTest, EquipmentTellsWhatItIs) {
    open(30, R"({"tLoginTimes":1,"tLoginAward":255,"lvAward":0})");
    stage.tap(80, heightOf("Plum Silk Gown"));
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("Blades slide off it like rain."), Not(Contains("Enhance"))));
    tap("m_pCloseButton");
    EXPECT_THAT(texts(), Not(Contains("Blades slide off it like rain.")));
    EXPECT_EQ(game()->getCurrentFeature(), kNavPrize);
}

TEST_F(PrizeTest, ThereIsNoListOnceAllAreDrawn) {
    // The answer is given straight to the model, as there is no page to ask for it. With nothing
    // left to draw, create returns null, so a caller has to check the result.
    give(R"({"award":{"tLoginAward":255,"lvAward":2147483647}})", "Activity_getAward");
    EXPECT_FALSE(eng::create<Prize>());
}

TEST_F(PrizeTest, ARowKeepsNothingOfItsFormerPrize) {
    give(R"({"user":{"lv":5}})");
    auto cell = eng::create<PrizeCell>();
    show(cell);
    cell->setPositionY(500);
    // Fills one and the same cell with a new prize each time, as happens when a row is used again
    // for another prize.
    auto showPrize = [&](std::vector<std::string_view> cells) {
        auto prize = eng::create<prize::PrizeItem>();
        prize->loadLine(TableRow(cells.data(), cells.size()));
        cell->setPrizeItem(prize);
    };
    showPrize({"1", "2", "5", "4", "103", "10", "Souls"});
    EXPECT_TRUE(stage.find("m_pSoulMark") && stage.find("m_pBgGrade") && stage.find("Old Crane"));
    const auto middle = [&] {
        const Point place = stage.find("m_pBgGrade")->convertToWorldSpaceAR({});
        return stage.pixel(place.x, place.y - 20);
    };
    // The pixel lies 20 below the middle of the square. If it changes once the container is
    // emptied, the head was drawn there.
    const eng::Color4 face = middle();
    stage.find("m_pContainer")->removeAllChildren();
    EXPECT_NE(middle(), face) << "the head lies in its square";
    showPrize({"2", "2", "5", "6", "0", "900", "Coins"});
    // The marks for souls and grade belong to the former prize and must go when coins take its
    // place.
    EXPECT_FALSE(stage.find("m_pSoulMark") || stage.find("m_pBgGrade"));
    EXPECT_THAT(texts(), IsSupersetOf({"Silver", "900", "Take"}));
    showPrize({"3", "2", "9", "8", "0", "1", "Of no known kind"});
    // A prize of an unknown kind falls back to the name in its own line, and nothing of the silver
    // before it may remain.
    EXPECT_THAT(texts(), AllOf(Contains("Of no known kind"), Not(Contains(AnyOf("Silver", "Take")))));
}

}  // namespace
