/*
 * Walks through the player's list of warriors: its order, the rows that open for actions, the
 * marks for a possible promotion and the page over the list. Rows have no names of their own, so
 * the helpers find them by the warrior's name label and tap at an offset from it. The fixture has
 * opened the list before a test begins.
 */
#include "scenes/game/warrior/Warrior.h"

#include "scenes/game/Game.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

/// Three warriors, of whom Gate Guard stands in the line-up.
struct WarriorTest : FeatureTest {
    void SetUp() override {
        give(R"({"user":{"lv":10},"warriors":[{"wid":101,"lv":30},{"wid":103,"lv":12},{"wid":106,"lv":20}],
            "formations":[{"id":1,"wid":106,"pid":1,"pstatus":2}]})");
        game()->NavigateTo(navigation::kNavWarrior);
        settle();
    }
    Point placeOf(const char* target) { return stage.find(target)->convertToWorldSpaceAR({}); }
    // The same tap shuts a row that is open.
    void openRow(const char* name) {
        stage.tap(558, placeOf(name).y - 36);
        settle();
    }
    /// Their names from the first row on.
    std::vector<std::string> names() {
        // The map sorts upwards, so the height is negated to put the top row first: heights 700
        // and 570 become -700 and -570. Names that are not on the page are skipped.
        std::map<float, std::string> rows;
        for (const char* name : {"Ash Ronin", "Old Crane", "Gate Guard"})
            if (Node* label = stage.find(name)) rows[-label->convertToWorldSpace({}).y] = name;
        std::vector<std::string> names;
        for (auto& [place, name] : rows) names.push_back(name);
        return names;
    }
};

TEST_F(WarriorTest, TheLineUpComesFirstUntilThePlayerSorts) {
    EXPECT_THAT(names(), ElementsAre("Gate Guard", "Old Crane", "Ash Ronin"));
    tap("m_pSortButton");
    tap("Confirm");
    EXPECT_THAT(names(), ElementsAre("Gate Guard", "Old Crane", "Ash Ronin")) << "nothing was ticked";

    tap("m_pSortButton");
    tap("Level");
    // Closing keeps the tick but does not sort; the next Confirm does.
    tap("m_pCloseButton");
    EXPECT_THAT(names(), ElementsAre("Gate Guard", "Old Crane", "Ash Ronin"));
    tap("m_pSortButton");
    tap("Confirm");
    // Highest level first: 30, 20, 12.
    EXPECT_THAT(names(), ElementsAre("Ash Ronin", "Gate Guard", "Old Crane")) << "the tick has stayed";
    tap("m_pSortButton");
    pressBack();
    EXPECT_THAT(texts(), Not(Contains("Sort by")));

    // Fresh data about a warrior brings back the order with the line-up first.
    give(R"({"warriors":[{"wid":103,"lv":13}]})");
    EXPECT_THAT(names(), ElementsAre("Gate Guard", "Old Crane", "Ash Ronin"));
    pressBack();
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavHome);
}

TEST_F(WarriorTest, ARowOpensForWhatMakesHimStronger) {
    openRow("Gate Guard");
    const float first = placeOf("Level up").y;
    // Heights grow upwards, so the buttons lie between their own row and the next.
    EXPECT_TRUE(first < placeOf("Gate Guard").y && first > placeOf("Old Crane").y);
    openRow("Old Crane");
    EXPECT_THAT(texts(), Contains("Level up").Times(1));
    // Gate Guard's row has shut, so the buttons move down by just one row of 130.
    EXPECT_EQ(placeOf("Level up").y, first - 130);
    openRow("Old Crane");
    EXPECT_THAT(texts(), Not(Contains("Level up")));

    openRow("Old Crane");
    tap("Train");
    EXPECT_THAT(texts(), Contains("A warrior can be trained from level 20 on."));
    // At level 12 he is below the limit of three times the player's level, 3 x 10 = 30.
    tap("Level up");
    EXPECT_TRUE(stage.find("m_pReturnButton"));
}

TEST_F(WarriorTest, ARowOffersOnlyWhatTheServerGrants) {
    give(R"({"warriors":[{"wid":111,"lv":9}]})");
    EXPECT_FALSE(stage.find("m_pUpAvailable")) << "a green warrior is never promoted";
    openRow("Rice Farmer");
    tap("Promote");
    EXPECT_FALSE(stage.find("m_pConfirmButton"));
    openRow("Ash Ronin");
    tap("Level up");
    EXPECT_FALSE(stage.find("m_pReturnButton")) << "he has three times the player's level";
}

TEST_F(WarriorTest, TheMarksGoWithTheStonesThatAPromotionTook) {
    give(
        R"({"user":{"lv":30,"coin":900000},"items":[{"itemId":2005,"num":4}],"warriors":[{"wid":101,"lv":30}],
        "souls":[{"wid":101,"num":99},{"wid":103,"num":99},{"wid":106,"num":99}]})");
    EXPECT_THAT(texts(), Not(Contains("A page goes here")));
    game()->NavigateTo(navigation::kNavWarrior, true);
    settle();
    ASSERT_TRUE(stage.find("m_pUpAvailable"));
    // Set before the promotion is confirmed; it leaves no stones, so the marks must go from the
    // other two as well.
    answer("Warrior_up", R"({"items":[{"itemId":2005,"num":0}]})");
    openRow("Ash Ronin");
    tap("Promote");
    tap("Confirm");
    pass(3);
    tap("Tap to go on");
    tap("Back");
    EXPECT_THAT(names(), SizeIs(3));
    EXPECT_FALSE(stage.find("m_pUpAvailable"));
}

TEST_F(WarriorTest, ThePageOfAWarriorKeepsTouchesFromTheList) {
    // The places are taken before the page covers them. The first tap opens it, and the next two
    // would reach another row and the sort button if it let touches through.
    const Point head = placeOf("Gate Guard") - Point{80, 36}, nextHead = head - Point{0, 130},
                sorting = placeOf("m_pSortButton");
    for (const Point place : {head, nextHead, sorting}) {
        stage.tap(place.x, place.y);
        settle();
        EXPECT_THAT(texts(), AllOf(Contains("Nobody has passed him yet. Few have tried twice."),
                                   Not(Contains("Sort by"))));
    }
    pressBack();
    EXPECT_THAT(texts(), Not(Contains("Runes")));
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavWarrior);
}

}  // namespace
