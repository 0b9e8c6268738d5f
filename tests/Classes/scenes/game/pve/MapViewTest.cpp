/*
 * Plays through a chapter's list of maps as a user would: the server's answers are prepared, the
 * list is opened inside a root that notes each request, and taps and turns are checked by the
 * notes and by the texts on the screen. The newest map stands in the centre at first, and only the
 * centre map shows its loot, opens or can be swept. Some tests change the model while the list is
 * open, to see that it follows. The root only takes notes, so no other screen opens and the list
 * stays in place.
 */
#include "scenes/game/pve/MapView.h"

#include "WheelTest.h"

using namespace testing;

namespace {

// Map 1005 has no score and so counts as not yet won; being the last, it is in the centre after
// opening. A turn by one row leads to 1004, by two to 1003 and by three to 1002. Map 1001 has more
// plays today than a day allows.
constexpr const char* kAllMaps = R"({"explores":[
    {"mid":1001,"score":3,"times":2,"todayTimes":35},{"mid":1002,"score":2,"times":3,"todayTimes":3},
    {"mid":1003,"score":1,"times":3},{"mid":1004,"score":3,"times":3},{"mid":1005}]})";

struct MapViewTest : WheelTest {
    using WheelTest::WheelTest;

    // The answer has to be ready before the view asks for its maps, and the two flags and the
    // chapter are set before the view is shown. The flags exclude each other here: the list is
    // entered either from the chapters or from a map.
    void openChapter(uint32_t cid, const char* maps, bool fromMapInfo = false) {
        answer("Explore_get", maps);
        auto view = eng::create<MapView>();
        view->setIsFromChapter(!fromMapInfo);
        view->setIsFromMapInfo(fromMapInfo);
        view->setChapterInfo(model()->getChapterInfo(cid));
        open(view);
    }
};

TEST_F(MapViewTest, TheCentreMapShowsItsLootAndOpens) {
    give(R"({"user":{"vip":5}})");
    giveChapters(R"({"cid":1,"pres":12,"great_num":2})");
    openChapter(1, kAllMaps);
    EXPECT_THAT(sent("Explore_get"), ElementsAre(R"({"cid":1})"));
    EXPECT_EQ(model()->getLastShowChapterID(), 1);
    EXPECT_THAT(texts(), IsSupersetOf({"12/20", "2/5", "Goblin Camp", "Boss loot", "Gate Guard"}));
    tap("Willow Bridge");
    EXPECT_THAT(root->take(), IsEmpty()) << "only the centre row opens";

    turn(2);
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"Loot", "Training Pill"}), Not(Contains("Boss loot"))));
    EXPECT_EQ(stage.find("icons/chapter_1.png")->getParent()->getPosition(), Point(410, 602));
    // No message from the server carries this 13; it is written into the record, and the list is
    // expected to show it once the VIP level has risen.
    model()->getChapterInfo(1)->pres = 13;
    player()->raiseVipLevel(6);
    EXPECT_THAT(texts(), Contains("13/20"));
    // Both taps arrive before the game settles, yet the map may open only once.
    stage.tap("Old Mill");
    stage.tap("Old Mill");
    settle();
    EXPECT_THAT(root->take(), ElementsAre("map 1003"));
}

TEST_F(MapViewTest, ReturnsToTheLastMapAndOffersMoreTriesForIt) {
    giveChapters(R"({"cid":1})");
    answer("Explore_get", kAllMaps);
    // The maps and the last shown map are known before the view exists. A fresh opening would put
    // 1005 in the centre; this one must start four rows further, at 1001.
    model()->getMaps(1);
    settle();
    model()->setLastShowMapID(1001);
    openChapter(1, kAllMaps, true);
    // A day allows 30 plays, as 13 of them leave 17 below. The 35 plays of this map would leave
    // -5, which must not be shown.
    EXPECT_THAT(texts(), Not(Contains("-5")));
    tap("Toll Road");
    EXPECT_THAT(root->take(), ElementsAre("once more 1001"));
    model()->getMapInfo(1001)->setTodayTimes(13);
    EXPECT_THAT(texts(), Contains("17"));
}

TEST_F(MapViewTest, AnItemOfTheLootShowsItsDetails) {
    giveChapters(R"({"cid":1})");
    openChapter(1, kAllMaps);
    turn(2);
    // The icon of the loot is hit by its place on the screen, here that of map 1003.
    stage.tap(197, 212);
    settle();
    // The name stands once in the list's loot and once in the details above it.
    EXPECT_THAT(texts(), Contains("Training Pill").Times(2));
    tap("m_pCloseButton");
    EXPECT_THAT(root->take(), ElementsAre("close"));
}

TEST_F(MapViewTest, ASoulOfTheLootShowsItsWarrior) {
    giveChapters(R"({"cid":1})");
    openChapter(1, kAllMaps);
    // One row on, at map 1004, the same place holds a soul, which leads to a warrior instead of an
    // item.
    turn(1);
    stage.tap(197, 212);
    settle();
    EXPECT_THAT(texts(), IsSupersetOf({"Rice Farmer", "Aptitude"}));
    tap("m_pCloseButton");
    EXPECT_THAT(root->take(), ElementsAre("close"));
}

TEST_F(MapViewTest, ItsButtonsLeadToAwardsAndOtherLists) {
    giveChapters(R"({"cid":1,"pres":20,"great_num":4})");
    openChapter(1, kAllMaps);
    root->listenTo("pve get 3 star");
    // Four of the five maps have all their stars, so the button does nothing yet. The fifth comes
    // from the server, and that alone makes the game announce the award.
    tap("m_pBtnAllStar");
    EXPECT_THAT(root->take(), IsEmpty());

    give(R"({"chapter":{"cid":1,"great_num":5}})");
    EXPECT_THAT(root->take(), ElementsAre("told"));
    for (auto button : {"m_pBtnAllStar", "X 1", "Elite"}) tap(button);
    // Both awards are now marked as taken. The notes of the three taps have not been read yet, so
    // the last check finds them together with the one for the chapters, in the order of the taps.
    give(R"({"chapter":{"cid":1,"grade_award":1,"af":1}})");
    EXPECT_THAT(texts(), AllOf(Contains("X 5000"), Not(Contains("All stars"))));
    tap("Chapters");
    EXPECT_THAT(root->take(), ElementsAre("all stars 1", "prestige 1", "elite", "chapters 1 1"));
}

TEST_F(MapViewTest, AnActivitysMapsLeadBackToItsChapters) {
    models()->getUserModel()->parseExploreActivity(1, 0, 0, kNoon, kNoon + 999);
    giveChapters(R"({"cid":1},{"cid":101})");
    openChapter(101, R"({"explores":[{"mid":5001}]})");
    EXPECT_THAT(texts(), IsSupersetOf({"Market Street", "0/3"}));
    // An activity has no way to the elite maps, so this tap leaves no note.
    tap("Elite");
    tap("Chapters");
    EXPECT_THAT(root->take(), ElementsAre("activity 101 1"));
    // The chapter of the story and that of the activity are remembered apart: opening 101 leaves
    // the story at 1.
    EXPECT_EQ(std::pair(model()->getLastShowChapterID(), model()->getLastShowActivityChapterID()),
              std::pair(1, 101));
}

TEST_F(MapViewTest, SweepingTakesAWonMapAVipLevelAndAnEndedWait) {
    giveChapters(R"({"cid":1})");
    openChapter(1, kAllMaps);
    tap("Sweep");
    EXPECT_THAT(texts(), Contains("Win this map once before you sweep it."));
    // Map 1004 has been won, so from here on only the VIP level, the wait and the points decide.
    turn(1);

    root->listenTo("not enough vip level");
    // The wait takes 600 seconds, and each minute of it that has begun costs a point.
    struct Case {
        int vip, points, secondsLeft;
        std::vector<std::string> notes;
    };
    // With 61 seconds left two minutes have begun, which costs 2 points; with 60 it is one, so 1
    // point is enough. The third case has 9 points, so only its VIP level can be the reason for
    // the refusal. The second shows that a sweep without a wait costs nothing.
    for (const Case& c : {Case{0, 0, 0, {"told"}},
                          {1, 0, 0, {"sweep 1004"}},
                          {1, 9, 61, {"told: From VIP 2 on you can end the wait for 2 jade."}},
                          {2, 2, 61, {"end the wait"}},
                          {2, 1, 60, {"end the wait"}}}) {
        // The wait is set through its start: for 61 seconds left, the last sweep lies 539 seconds
        // back.
        give(eng::format(R"({"user":{"vip":%d,"point":%d,"lastRush":%d}})", c.vip, c.points,
                         serverTime() - 600 + c.secondsLeft));
        tap("Sweep");
        EXPECT_EQ(root->take(), c.notes);
        // A refusal may leave a popup above the list, which would catch the next tap on Sweep.
        if (c.notes[0].starts_with("told") && game()->getTopPopup()) pressBack();
    }
    root->listenTo("not enough point");
    // The last case still holds, with VIP 2 and one begun minute, so the player is now exactly one
    // point short.
    give(R"({"user":{"point":0}})");
    tap("Sweep");
    EXPECT_THAT(root->take(), ElementsAre("told"));
}

TEST_F(MapViewTest, TheWaitCountsDownAndDisappears) {
    // Of the 600 seconds 535 are over, which leaves 65, or 01:05. After 6 more it is 59, and after
    // another 59 nothing is left to show.
    give(eng::format(R"({"user":{"lastRush":%d}})", kNoon - 535));
    giveChapters(R"({"cid":1},{"cid":2})");
    openChapter(2, R"({"explores":[{"mid":1006,"score":3,"times":3},{"mid":1007}]})");
    EXPECT_THAT(texts(), Contains("01:05"));
    pass(6);
    EXPECT_THAT(texts(), Contains("00:59"));
    pass(59);
    EXPECT_FALSE(stage.find("m_RushTimeT"));
}

TEST_F(MapViewTest, PulledPastItsEndTheWheelTiltsAndSwingsBack) {
    giveChapters(R"({"cid":1},{"cid":2},{"cid":3})");
    openChapter(3, R"({"explores":[{"mid":1011}]})");
    Node* wheel = stage.find("m_pNodeRotation");
    stage.press(150, 490);
    EXPECT_FALSE(stage.find("m_pAnimateTouch"));
    // With a single map there is no row to turn to, so the nine moves down to 410 only tilt the
    // wheel against its end.
    for (float y = 490; y > 400; y -= 10) stage.move(150, y);
    EXPECT_LT(wheel->getRotation(), -5);
    EXPECT_TRUE(stage.find("m_pNodeDraggingUp") && !stage.find("m_pNodeDraggingDown"));
    stage.release(150, 410);
    pass(0.3);
    // On its way back the wheel first swings past its place to the other side, and only then comes
    // to rest at zero.
    EXPECT_GT(wheel->getRotation(), 1);
    pass(1.5);
    EXPECT_NEAR(wheel->getRotation(), 0, 0.01);
    EXPECT_TRUE(stage.find("m_pNodeDraggingDown") && stage.find("m_pAnimateTouch"));
    EXPECT_THAT(root->take(), IsEmpty());
}

struct MapViewHeightTest : MapViewTest, WithParamInterface<int> {
    // The height has to reach the base before the stage is built, hence the constructors that each
    // fixture passes on.
    MapViewHeightTest() : MapViewTest({.height = GetParam()}) {}
};

TEST_P(MapViewHeightTest, AllItsButtonsCanBeReached) {
    give(R"({"user":{"vip":1}})");
    giveChapters(R"({"cid":1,"pres":20,"great_num":5})");
    openChapter(1, kAllMaps);
    // Map 1002 is won and has no wait, so at both heights each of the buttons has something to do.
    turn(3);
    for (auto button : {"Sweep", "m_pBtnAllStar", "X 1", "Elite", "Rice Terraces"}) tap(button);
    EXPECT_THAT(root->take(), ElementsAre("sweep 1002", "all stars 1", "prestige 1", "elite", "map 1002"));
}
INSTANTIATE_TEST_SUITE_P(Screens, MapViewHeightTest, Values(960, 1386));

}  // namespace
