/*
 * Tests the wheels of chapters on their own, with chapters and answers handed to them instead of a
 * whole game. The root records what the views ask for, such as opening maps or the activity, and
 * take returns it. The story's wheel and the activity's share one helper, which chooses the row
 * before the view is opened.
 */
#include "scenes/game/pve/ChapterView.h"

#include "WheelTest.h"
#include "scenes/game/pve/TianqiChapterView.h"

using namespace testing;

namespace {

struct ChapterViewTest : WheelTest {
    template <class View = ChapterView>
    void openAt(int cid) {
        auto view = eng::create<View>();
        // Comes before open, so that the view starts at this chapter instead of turning to it.
        view->rotateTo(cid);
        open(view);
    }
    void startActivity(uint32_t seconds) {
        models()->getUserModel()->parseExploreActivity(1, 0, 0, kNoon, kNoon + seconds);
    }
    float worldScale() { return stage.find("m_pSprBack")->getParent()->getScale(); }
    /// The plate under that name: 0 for the newest chapter, 1 for a won one and 2 for a perfect one.
    int lookOf(const char* chapter) {
        // The name's grandparent holds the three plates behind its first child, hence the offset
        // of 1. The result is -1 if none of them is visible.
        const auto& parts = stage.find(chapter)->getParent()->getParent()->getChildren();
        for (int look = 0; look < 3; ++look)
            if (parts.at(size_t(look) + 1)->isVisible()) return look;
        return -1;
    }
};

TEST_F(ChapterViewTest, FillsWhenTheChaptersArriveAndOpensTheChosenOne) {
    openAt(-1);
    // Five great wins make the first chapter perfect, and the second, without any, is the newest.
    // They arrive after the view was opened empty.
    giveChapters(R"({"cid":1,"great_num":5},{"cid":2})");
    settle();
    EXPECT_THAT(texts(), Not(Contains(AnyOf("Dragon Gorge", "Lantern Feast", "Sweep", "Prestige"))));
    EXPECT_EQ(std::pair(lookOf("Willow Village"), lookOf("Misty Marsh")), std::pair(2, 0));
    // Tapping a chapter of the story must set the type back to normal, even if the model was left
    // on elite.
    model()->setFightType(pve::kPveElite);
    tap("Elite");
    tap("Misty Marsh");
    EXPECT_THAT(root->take(), ElementsAre("elite", "maps 2 1 0"));
    EXPECT_EQ(model()->getFightType(), pve::kPveNormal);
}

TEST_F(ChapterViewTest, TheWorldZoomsToANewChapterForThreeSeconds) {
    giveChapters(R"({"cid":1},{"cid":2},{"cid":3})");
    openAt(1);
    EXPECT_EQ(lookOf("Dragon Gorge"), 1) << "the last of all is never the newest";
    EXPECT_TRUE(stage.find("m_pMapBuild1") && !stage.find("m_pMapBuild2") && !stage.find("m_pMapName1"));

    // While the world is zoomed in, the new chapter's building stands in the middle, at x 320,
    // with its name. After three seconds the scale is back at 0.6 and the name is gone.
    turn(-1);
    EXPECT_NEAR(worldScale(), 1.5, 0.06);
    EXPECT_TRUE(stage.find("m_pMapName2"));
    Node* building = stage.find("m_pMapBuild2");
    EXPECT_NEAR(building->getParent()->convertToWorldSpace(building->getPosition()).x, 320, 1);
    pass(3);
    EXPECT_EQ(worldScale(), 0.6f);
    EXPECT_TRUE(stage.find("m_pMapBuild2") && !stage.find("m_pMapBuild1") && !stage.find("m_pMapName2"));

    // Too short a turn to reach another row, so the wheel falls back and no zoom may start.
    turn(0.3f);
    EXPECT_EQ(worldScale(), 0.6f) << "the same chapter again";
    turn(-1);
    tap("Dragon Gorge");
    EXPECT_THAT(root->take(), ElementsAre("maps 3 1 0"));
}

TEST_F(ChapterViewTest, TheActivityIsOfferedUntilItEnds) {
    // 90061 seconds are 86400 + 3600 + 60 + 1, thus one of each unit in the countdown.
    startActivity(90061);
    giveChapters(R"({"cid":1})");
    openAt(1);
    EXPECT_THAT(texts(), Contains("01d 01h 01m 01s"));
    tap("m_pTianqiBtn");
    EXPECT_THAT(root->take(), ElementsAre("activity"));
    setServerTime(kNoon + 100000);
    settle();
    EXPECT_THAT(texts(), Not(Contains("Lantern Feast")));
}

TEST_F(ChapterViewTest, AnActivitysChapterOpensOnItsDay) {
    startActivity(999999);
    giveChapters(R"({"cid":1},{"cid":101})");
    pve::ChapterInfo* chapter = model()->getChapterInfo(101);
    // The clock stands at noon UTC and the chapter opens when the next day begins, so 12 hours are
    // left. The fields of std::tm count years from 1900 and months from 0, which is corrected
    // below.
    const std::tm tomorrow = TimeUtil::splitUtc(kNoon + 24 * 3600);
    std::tie(chapter->openYear, chapter->openMonth, chapter->openDay) =
        std::tuple(tomorrow.tm_year + 1900, tomorrow.tm_mon + 1, tomorrow.tm_mday);
    openAt<TianqiChapterView>(101);
    EXPECT_THAT(texts(), Contains("00d 12h 00m 00s"));
    tap("Lantern Night");
    EXPECT_THAT(texts(), Contains("This chapter has not opened yet."));

    // Exactly midnight, the first moment at which the chapter may be opened.
    setServerTime(kNoon + 12 * 3600);
    tap("Story");
    tap("Lantern Night");
    EXPECT_THAT(root->take(), ElementsAre("chapters", "maps 101 1 0"));
}

TEST_F(ChapterViewTest, TheActivitysAwardShinesUntilItIsTaken) {
    startActivity(999);
    giveChapters(R"({"cid":1},{"cid":101})");
    // A score on map 5003 is enough for the award to shine.
    model()->getMapInfo(5003)->score = 1;
    openAt<TianqiChapterView>(101);
    // A refusal must leave the award on offer. Only the successful answer puts out the light and
    // announces the drops.
    refuse("Explore_getExploreActivityAward", "8031");
    tap("m_pBtnActivityAward");
    EXPECT_TRUE(stage.find("m_pActivityAwardAni"));

    root->listenTo("show drops");
    answer("Explore_getExploreActivityAward", "{}");
    tap("m_pBtnActivityAward");
    EXPECT_FALSE(stage.find("m_pActivityAwardAni"));
    EXPECT_THAT(root->take(), ElementsAre("told"));
}

}  // namespace
