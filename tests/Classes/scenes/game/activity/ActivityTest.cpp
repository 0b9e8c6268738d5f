/*
 * Checks the soul point exchange twice over: as a banner fed with made-up activity data, and as
 * part of a whole game that logs in to a served hub. The first fixture shows the banner in its
 * constructor and then tells it of an exchange, so the tests watch how it reacts to news while on
 * screen. The second draws cards, changes the player's record on the server by script and compares
 * what the client shows with it. Steps that share a test build on each other's points, so their
 * order matters.
 */
#include "managers/DataManager.h"
#include "model/activity/ActivityModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/activity/ActivitySoulExchange.h"
#include "scenes/game/mall/Mall.h"
#include "support/ServedGameTest.h"

using namespace navigation;
using namespace testing;

namespace {

struct ActivitySoulExchangeTest : FeatureTest {
    ActivitySoulExchangeTest() { show(eng::create<ActivitySoulExchange>()); }
    // The banner is already on screen when this arrives, so a second call in the same test
    // replaces what the first one told. By default the exchange ends a minute after kNoon.
    void tellExchange(const std::string& warriors, unsigned end = kNoon + 60) {
        give(eng::format(R"({"activities":[{"type":16,"point":7,"endTs":%u,"recommend":[%s]}]})", end,
                         warriors));
        settle();
    }
};

struct FestivalTest : ServedGameTest {
    FestivalTest() : ServedGameTest({.height = 960, .hub = true}) { logIn(kElderPeak); }
    void draw() {
        tap("m_pTouchNode");
        // The OK button does not come with every draw, so it is looked for first.
        if (stage.find("m_pOK")) tap("m_pOK");
        pass(2);
        settle();
    }
};

}  // namespace

TEST_F(ActivitySoulExchangeTest, IsSeenWhileTheExchangeRunsFromLevel2On) {
    const struct {
        const char* warriors;
        int level;
        unsigned end;
        // One warrior brings up the first node and two the second. With three, neither node is
        // there but "Souls" still is.
        bool isSeen, showsOne, showsTwo;
    } cases[] = {{"103", 2, kNoon + 60, true, true, false},
                 {"103,114", 2, kNoon + 60, true, false, true},
                 {"101,103,114", 2, kNoon + 60, true, false, false},
                 {"103", 2, kNoon, false, false, false},
                 {"103", 1, kNoon + 60, false, false, false}};
    for (auto [warriors, level, end, isSeen, showsOne, showsTwo] : cases) {
        SCOPED_TRACE(eng::format("%s at level %d until %u", warriors, level, end));
        give(eng::format(R"({"user":{"lv":%d}})", level));
        tellExchange(warriors, end);
        EXPECT_EQ(stage.find("Souls") != nullptr, isSeen);
        EXPECT_EQ(stage.find("m_pNode0Container0") != nullptr, showsOne);
        EXPECT_EQ(stage.find("m_pNode1Container1") != nullptr, showsTwo);
    }
}

TEST_F(ActivitySoulExchangeTest, TellsOfItsWarriorsAndLeadsToTheExchange) {
    give(R"({"user":{"lv":50}})");
    tellExchange("103,114");
    EXPECT_EQ(models()->getActivityModel()->getSoulPointInfo()->getSoulPointAdded(), 0);
    tap("m_pNode1Container1");
    EXPECT_TRUE(stage.find("Jade Prince"));
    tap("m_pCloseButton");
    EXPECT_FALSE(stage.find("Jade Prince"));
    tap("Souls");
    EXPECT_EQ(game()->getCurrentFeature(), kNavActivity);
    EXPECT_THAT(texts(), Contains("Each draw adds"));
    // This makes the game build its scene again; the text must return without another tap on
    // "Souls".
    postToGame("player outdated");
    settle();
    EXPECT_THAT(texts(), Contains("Each draw adds")) << "it is opened anew as it was opened";
}

TEST_F(ActivitySoulExchangeTest, AboveTheCardDrawsItFollowsTheJadeAndTheBackKey) {
    give(R"({"user":{"lv":50,"point":300}})");
    show(Mall::create(true));
    tellExchange("103,114");
    // Only the points are sent, so level 50 stays in force and the banner is not hidden by the
    // change.
    give(R"({"user":{"point":77}})");
    EXPECT_THAT(texts(), AllOf(Contains("77"), Not(Contains("300"))));
    tap("m_pNode1Container1");
    EXPECT_TRUE(stage.find("Jade Prince"));
    // The back key takes away the warrior's page alone; the banner beneath it must still be there.
    pressBack();
    EXPECT_FALSE(stage.find("Jade Prince"));
    EXPECT_TRUE(stage.find("Souls"));
}

TEST_F(FestivalTest, ALaterExchangeComesToACardDrawThatIsOpen) {
    game()->NavigateTo(kNavMallLottery);
    settle();
    // The clock moves on by eight days of 86400 seconds while the card draw stays open. The fresh
    // data must then bring the banner into that open view.
    setServerTime(kNoon + 8 * 86400);
    onServer("player.soulPoints = 45");
    game()->fetchAnew();
    settle();
    EXPECT_THAT(texts(), IsSupersetOf({"Souls", "45"}));
}

TEST_F(FestivalTest, DrawsGatherSoulPointsThatAreExchanged) {
    tap("SN_ui/home/special.png");
    EXPECT_THAT(texts(), IsSupersetOf({"Ready!", "1 Palace Seal", "2520"}));
    tap("Free draw");
    draw();
    // The item is taken from the server's record and from the client's in turn, so that both agree
    // that none is left and the next draw has to be paid with points.
    onServer("require('owned').changeItems(player, 2162, -1)");
    give(R"({"items_change":[{"itemId":2162,"num":-1}]})");
    const uint32_t points = player()->getPoints();
    tap("Draw again");
    draw();
    tap("m_pCloseButton");
    EXPECT_EQ(player()->getPoints(), points - 280);
    EXPECT_THAT(texts(), IsSupersetOf({"Tomorrow again", "280"}));
    tap("Free draw");
    EXPECT_THAT(texts(), Contains("Today's free draw is used up."));
    // A refused free draw must leave no popup behind, or the steps below would tap into it.
    EXPECT_FALSE(game()->getTopPopup());

    onServer("player.soulPoints = 45");
    game()->NavigateTo(kNavMallLottery);
    settle();
    tap("m_pBtn1");
    draw();
    tap("m_pCloseButton");
    // The 45 points set on the server and the 5 of this draw make 50.
    EXPECT_THAT(texts(), IsSupersetOf({"50", "+5"}));
    tap("Souls");
    tap("Exchange");
    tap("OK");
    EXPECT_EQ(models()->getActivityModel()->getSoulPointInfo()->getSoulPoint(), 0u);

    restart();
    // The total is still down by 280 alone, so the draw made through m_pBtn1 took no points.
    EXPECT_EQ(player()->getPoints(), points - 280);
    EXPECT_EQ(onServer("return player.soulPoints"), "0");
}
