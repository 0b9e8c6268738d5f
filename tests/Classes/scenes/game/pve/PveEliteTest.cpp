/*
 * Checks the list of elite maps and, above all, its sweeping run, which sends one request after
 * another with a pause before each and sums up what they bring. The tests stop the run, refuse it,
 * or lose its request at awkward moments, and then look at three things: which requests were sent,
 * what the result shows, and whether the game asks the server for its state again. Time is passed
 * by hand, so the order of the prepared answers and the passed seconds decides what each test
 * sees.
 */
#include "scenes/game/pve/PveElite.h"

#include "WheelTest.h"
#include "net/WebClient.h"

using namespace testing;

namespace {

// Each map is won and none has been tried today, so a run has all three to sweep.
constexpr const char* kAllWon =
    R"({"explores":[{"mid":3001,"score":3},{"mid":3002,"score":1},{"mid":3003,"score":2}]})";

struct PveEliteTest : WheelTest {
    // VIP 2 is the lowest level that may start a run, and so it is the usual one here.
    void openWith(const char* maps, int vip = 2) {
        give(eng::format(R"({"user":{"lv":40,"vip":%d}})", vip));
        answer("Explore_getHero", maps);
        model()->getElites();
        open(eng::create<PveElite>());
    }
    /// The stones that the uppermost popup shows; the list behind it shows some as loot.
    std::vector<std::string> rewardsShown() {
        // The root stays hidden afterwards, so this comes after the last look at the list itself.
        root->setVisible(false);
        std::vector<std::string> stones = texts();
        std::erase_if(stones, [](const std::string& text) { return !text.ends_with("Stone"); });
        return stones;
    }
    /// Lets the next sweep of the run happen, which brings coins and one of the item.
    void sweepBrings(int coins, int item) {
        // The answer must be in place before the time passes, since the request goes out within
        // these 3 seconds. Item 2005 shows as the Promotion Stone and 2006 as the Refining Stone.
        answer("Explore_rush", eng::format(R"({"type":1,"rush":{"coin":%d,"exp":10,"todayTimes":1},
            "drops":[{"type":1,"item":{"itemId":%d,"num":1}}]})",
                                           coins, item));
        pass(3);
    }
    void stopBeforeAnswer() {
        // Runs frame by frame until a request is under way, then closes the popup while its answer
        // is still to come. The limit of 200 frames keeps a run that sends nothing from looping
        // for ever.
        for (int frame = 0; frame < 200 && eng::WebClient::shared()->isIdle(); ++frame) stage.frame();
        game()->closePopup();
    }
};

TEST_F(PveEliteTest, ShowsTheRewardsOfTheCentreMapAndFightsIt) {
    openWith(R"({"explores":[{"mid":3001,"score":2,"todayTimes":5},{"mid":3002}]})");
    // Map 3002 has not been won, so it shows the reward of a first win. The won map 3001, one row
    // on, shows 3000.
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"6000", "first win", "Red Ogre", "Power"}),
                               Not(Contains(AnyOf("The Dragon Wakes", "Prestige", "Steps")))));
    tap("Heart of the Mist");
    EXPECT_EQ(model()->getLaseEliteID(), 2);

    turn(1);
    EXPECT_THAT(texts(), AllOf(Contains("3000"), Not(Contains("first win"))));
    tap("The Chief's Revenge");
    EXPECT_THAT(texts(), Contains("No tries are left on this map today."));
    tap("Story");
    EXPECT_THAT(root->take(), ElementsAre("explore 3002", "chapters"));
}

TEST_F(PveEliteTest, OpensAtTheLastMapAndRefusesOneThatTheServerHasNotListed) {
    // Without this the list would open at 3002; now the newer map lies one row in the other
    // direction. The server's answer leaves it out, so its tap is refused.
    model()->setLaseEliteID(1);
    openWith(R"({"explores":[{"mid":3001,"score":2}]})");
    EXPECT_THAT(texts(), Contains("3000"));
    turn(-1);
    tap("Heart of the Mist");
    EXPECT_THAT(texts(), Contains("Clear chapter 2 of the story first."));
    EXPECT_THAT(root->take(), IsEmpty());
}

TEST_F(PveEliteTest, ARunNeedsAVipLevelAndAMapToSweep) {
    // Neither map can be swept: 3001 has used its tries for today, and 3002 has not been won. The
    // VIP level is checked before that, so the first tap names only the level.
    openWith(R"({"explores":[{"mid":3001,"score":2,"todayTimes":3},{"mid":3002}]})", 1);
    tap("Sweep");
    EXPECT_THAT(texts(), Contains("Sweeping all elite maps takes VIP 2."));
    give(R"({"user":{"vip":2}})");
    tap("Sweep");
    EXPECT_THAT(texts(), Contains("No elite map can be swept now."));
}

TEST_F(PveEliteTest, ARunSweepsTheOldestMapFirstAndSumsTheResults) {
    openWith(
        R"({"explores":[{"mid":3001,"score":3},{"mid":3002,"score":1,"todayTimes":3},{"mid":3003,"score":2}]})");
    tap("Sweep");
    // The tap alone sends nothing, as the run pauses before its first request too.
    EXPECT_THAT(sent("Explore_rush"), IsEmpty());
    sweepBrings(100, 2005);
    sweepBrings(23, 2006);
    // Map 3002 is passed over, because its three tries are used up.
    EXPECT_THAT(sent("Explore_rush"), ElementsAre(R"({"mid":3001,"type":1})", R"({"mid":3003,"type":1})"));
    EXPECT_THAT(texts(), Contains(HasSubstr("Map 3 swept.")));
    // The list was asked for once on opening and once more when the run had ended.
    EXPECT_THAT(sent("Explore_getHero"), SizeIs(2));

    pass(3.5);
    // The coins are 100 + 23, the experience twice 10.
    EXPECT_THAT(texts(), IsSupersetOf({"123", "20"}));
    tap("m_pClose");
    EXPECT_THAT(rewardsShown(), UnorderedElementsAre("Promotion Stone", "Refining Stone"));
}

TEST_F(PveEliteTest, ARefusalEndsTheRun) {
    openWith(kAllWon);
    tap("Sweep");
    sweepBrings(111, 2005);
    refuse("Explore_rush", "8031");
    pass(3);
    // Long enough for a third request, which must not come after the refusal. What the first sweep
    // brought is still shown.
    pass(4.5);
    EXPECT_THAT(sent("Explore_rush"), SizeIs(2));
    EXPECT_THAT(texts(), Not(Contains("Sweeping")));
    EXPECT_THAT(texts(), Contains("111"));
}

TEST_F(PveEliteTest, ALostRequestEndsTheRunAndTheGameAsksWhatItDid) {
    openWith(kAllWon);
    // The login may have sent this request already, so only the increase counts.
    const size_t before = sent("System_init").size();
    tap("Sweep");
    sweepBrings(111, 2005);
    lose("Explore_rush");
    pass(3);
    // The run still waits 22 seconds after the last sweep, and has given up after 27.
    pass(19);
    EXPECT_THAT(texts(), Contains("Sweeping"));
    pass(5);
    EXPECT_THAT(texts(), AllOf(Not(Contains("Sweeping")), Contains("111")));
    tap("m_pClose");
    EXPECT_THAT(rewardsShown(), ElementsAre("Promotion Stone"));
    pass(3);
    EXPECT_THAT(sent("System_init"), SizeIs(before)) << "the rewards are still being read";
    // The question to the server was held back by the popup with the rewards; closing it lets the
    // request go.
    game()->closePopup();
    pass(2);
    EXPECT_THAT(sent("System_init"), SizeIs(before + 1));
}

TEST_F(PveEliteTest, ARunStartedRightAfterAStopIsNotJoinedByTheOldOne) {
    openWith(kAllWon);
    tap("Sweep");
    pass(1);
    tap("Stop");
    tap("Sweep");
    // Three seconds after the first tap the old run would have sent its request, while the new one
    // has waited only two. One request after the next three seconds proves that a single run is
    // left.
    pass(2);
    EXPECT_THAT(sent("Explore_rush"), IsEmpty());
    sweepBrings(1, 2005);
    EXPECT_THAT(sent("Explore_rush"), SizeIs(1));
}

TEST_F(PveEliteTest, ALateRefusalOfAStoppedRunDoesNotHoldUpTheNextOne) {
    openWith(kAllWon);
    tap("Sweep");
    // This refusal is on its way when the run is stopped, and arrives while the next run is
    // already going. That one must still sweep its first map.
    answerSlowly("Explore_rush", "null", "8031");
    stopBeforeAnswer();
    tap("Sweep");
    sweepBrings(111, 2005);
    EXPECT_THAT(texts(), Contains(HasSubstr("Map 1 swept.")));
}

TEST_F(PveEliteTest, AStopBeforeTheFirstAnswerStillShowsWhatWasWon) {
    openWith(kAllWon);
    tap("Sweep");
    // The answer holds neither experience nor drops, and the result has to do without them.
    answer("Explore_rush", R"({"type":1,"rush":{"coin":111}})");
    stopBeforeAnswer();
    settle();
    EXPECT_THAT(texts(), IsSupersetOf({"Continue", "111"}));
}

TEST_F(PveEliteTest, WhatAStoppedRunHasLostIsAskedForThoughTheNextOneHearsItsAnswer) {
    openWith(kAllWon);
    const size_t before = sent("System_init").size();
    tap("Sweep");
    lose("Explore_rush");
    pass(3);
    tap("Stop");
    tap("Sweep");
    // The new run gets its answer while the lost request of the old one is still open. The 20
    // seconds below let that one run out, and it must lead to exactly one question to the server.
    sweepBrings(1, 2005);
    while (game()->getTopPopup()) game()->closePopup();
    pass(20);
    EXPECT_THAT(sent("System_init"), SizeIs(before + 1));
}

TEST_F(PveEliteTest, AnAnswerAfterTheStopJoinsTheShownResult) {
    openWith(kAllWon);
    tap("Sweep");
    sweepBrings(100, 2005);
    // The second answer brings only an item, after the result with the first one is already on the
    // screen; the item has to be added there.
    answer("Explore_rush", R"({"type":1,"rush":{},"drops":[{"type":1,"item":{"itemId":2006,"num":1}}]})");
    stopBeforeAnswer();
    settle();
    tap("m_pClose");
    EXPECT_THAT(rewardsShown(), UnorderedElementsAre("Promotion Stone", "Refining Stone"));
    // Time enough for a third request, had the late answer set the stopped run going again.
    pass(4);
    EXPECT_THAT(sent("Explore_rush"), SizeIs(2));
}

TEST_F(PveEliteTest, ASumKeepsTheMarkOfALevelGainedEarlier) {
    settlement::SettlementInfoPve sum, later;
    // Warrior 101 gains a level only in the first part and 102 only in the second. Neither a plain
    // overwrite nor keeping the first value would leave both marks true.
    sum.levelUps->set(101, eng::Bool::create(true));
    sum.levelUps->set(102, eng::Bool::create(false));
    later.levelUps->set(101, eng::Bool::create(false));
    later.levelUps->set(102, eng::Bool::create(true));
    sum.add(later);
    EXPECT_TRUE(sum.levelUps->get<eng::Bool>(101)->get() && sum.levelUps->get<eng::Bool>(102)->get());
}

}  // namespace
