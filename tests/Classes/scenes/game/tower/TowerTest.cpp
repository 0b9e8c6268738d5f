/*
 * Checks the tower's pages against states that the test tells them: rstatus picks the page, 0 for
 * the start, 1 for the climb and 3 for the choice to revive or give up. open() sets what the
 * server answers and lets the page fetch it; update() changes the model alone, so a page that
 * fetches again falls back to the answer unless that is replaced too.
 */
#include "scenes/game/tower/Tower.h"

#include "model/tower/TowerModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "support/FeatureTest.h"

using namespace testing;
using namespace tower;

namespace {

struct TowerTest : FeatureTest {
    explicit TowerTest(int height = usualHeight()) : FeatureTest({.height = height}) {
        give(R"({"user":{"lv":50,"vip":4,"point":100,"coin":50000}})");
    }

    static std::string tower(const std::string& members) { return R"({"tower":{)" + members + "}}"; }
    /// The tower in that state, with the server telling the same.
    void open(const std::string& members) {
        answer("Tower_get", tower(members));
        game()->NavigateTo(navigation::kNavTower, true);
        settle();
    }
    // Members that are not named keep their value: an update of "mid" alone leaves the status of
    // the run as it was.
    void update(const std::string& members) {
        give(tower(members));
        settle();
    }
    bool shows(const char* name) { return stage.find(name) != nullptr; }
};

TEST_F(TowerTest, AFloorStandsInItsGroupOfFive) {
    open(R"("rstatus":1,"mid":7)");
    struct Case {
        int floor, point;
        std::vector<int> marks;
    };
    // The selected point is the floor modulo 5: 7 gives 2, 10 gives 0. The marks stand at
    // multiples of three and are counted from the first floor of the group: in 6 to 10 these are 6
    // and 9, at 0 and 3; in 11 to 15 they are 12 and 15, at 1 and 4. Floor 0 comes last because it
    // leaves the marks of the floor before it in place.
    for (const Case& example :
         {Case{7, 2, {0, 3}}, {10, 0, {0, 3}}, {12, 2, {1, 4}}, {13, 3, {1, 4}}, {0, 0, {1, 4}}}) {
        SCOPED_TRACE(example.floor);
        update(eng::format(R"("mid":%d)", example.floor));
        for (int i = 0; i < 5; ++i) {
            auto point = eng::as<MenuItem>(stage.find(eng::format("m_point%d", i)));
            ASSERT_TRUE(point);
            EXPECT_EQ(point->isSelected(), i == example.point) << i;
            EXPECT_EQ(shows(eng::format("m_tips_%d", i).c_str()), Value(example.marks, Contains(i))) << i;
        }
    }
}

TEST_F(TowerTest, TheStateOfTheRunDecidesThePage) {
    open(R"("rnum":1,"mnum":52,"oldnum":5)");
    EXPECT_THAT(texts(), IsSupersetOf({"52", "2", "+3%", "+30%", "Climb"}));
    update(R"("rnum":3)");
    tap("Climb");
    EXPECT_THAT(sent("Tower_start"), IsEmpty());

    update(R"("rstatus":1,"mid":4,"buffstr":[{"id":1,"bid":9,"value":4,"cost":3}])");
    EXPECT_THAT(texts(), IsSupersetOf({"+4%", "3"}));
    tap("Shop");
    update(R"("rstatus":3,"points":77)");
    EXPECT_THAT(texts(), Contains("Tower shop")) << "it is not taken from the player";
    tap("Back");
    EXPECT_THAT(texts(), IsSupersetOf({"77", "Revive"}));

    tap("Give up");
    EXPECT_THAT(sent("Tower_end"), SizeIs(1));
    EXPECT_THAT(texts(), Contains("The climb is over"));
    stage.tap(450, 318);
    settle();
    EXPECT_THAT(sent("Tower_goOn"), IsEmpty()) << "the page beneath is out of reach";
    update(R"("rstatus":3,"mnum":53)");
    EXPECT_THAT(texts(), Contains("53"));
    // OK asks for the tower again, so the answer has to say that the run is over before the tap.
    answer("Tower_get", tower(R"("rstatus":0)"));
    tap("OK");
    EXPECT_TRUE(shows("m_StartFight"));
}

TEST_F(TowerTest, ARunThatHasEndedLeadsHome) {
    open(R"("rstatus":1,"mid":4)");
    answer("Tower_get", tower(R"("rstatus":0)"));
    refuse("Tower_fight", "1707");
    tap("Fight");
    EXPECT_THAT(texts(), IsSupersetOf({"This round has ended.", "Climb"}));
}

TEST_F(TowerTest, ASweepIsPaidOnceAndOnlyByThoseWhoStay) {
    open(R"("rstatus":1,"mid":20,"real_last_hard":0)");
    // Sweeping needs a goal above the present floor: at floor 20 neither 0 nor 20 will do, but 25
    // does.
    tap("Sweep");
    update(R"("real_last_hard":20)");
    tap("Sweep");
    EXPECT_FALSE(shows("m_pOK"));
    update(R"("real_last_hard":25)");

    // The sweep goes out some time after OK. These taps run frames of 0.1 s so that a second
    // confirmation, or the fall of the run, comes before it is sent.
    auto confirm = [this] {
        stage.tap("Sweep");
        stage.frame(0.1f);
        stage.tap("m_pOK");
        stage.frame(0.1f);
    };
    stage.tap("Sweep");
    stage.frame(0.1f);
    EXPECT_THAT(texts(), Contains("Pay 3 jade and run up to floor 25?"));
    confirm();
    confirm();
    pass(1.5);
    EXPECT_THAT(sent("Tower_sweep"), SizeIs(1));
    confirm();
    update(R"("rstatus":3)");
    pass(1.5);
    EXPECT_THAT(sent("Tower_sweep"), SizeIs(1));

    give(R"({"user":{"point":2}})");
    update(R"("rstatus":1)");
    confirm();
    pass(1.5);
    EXPECT_THAT(sent("Tower_sweep"), SizeIs(1));
}

TEST_F(TowerTest, ABonusIsPaidWithTheScoresOfTheRun) {
    const std::string offers =
        R"("buffstr":[{"id":5,"bid":1,"value":4,"cost":3},{"id":6,"bid":2,"value":10,"cost":9},
            {"id":7,"bid":7,"value":18,"cost":15},{"id":8,"bid":3,"value":1,"cost":0}])";
    open(R"("rstatus":1,"mid":4,"scores":9,)" + offers);
    // This offer costs 15 and 9 scores are held, so nothing is sent; the one with index 1 costs
    // just 9.
    tap("m_btnBuffChoose2");
    EXPECT_THAT(sent("Tower_setBuff"), IsEmpty());
    // The server says nothing of the scores: the game takes the price off.
    tap("m_btnBuffChoose1");
    EXPECT_THAT(sent("Tower_setBuff"), ElementsAre(R"({"id":6})"));
    EXPECT_EQ(towerModel()->getTowerInfo()->scores, 9) << "another choice can be paid for";
    answer("Tower_setBuff", tower(R"("buffstr":[])"));
    tap("m_btnBuffChoose1");
    EXPECT_TRUE(shows("m_CleanDown"));

    update(R"("scores":9,)" + offers);
    // Here the answer tells the scores itself. Taking the price of 9 off the 0 again would go
    // below zero.
    answer("Tower_setBuff", tower(R"("scores":0,"buffstr":[{"id":9,"bid":1,"value":4,"cost":3}])"));
    tap("m_btnBuffChoose1");
    EXPECT_EQ(towerModel()->getTowerInfo()->scores, 0) << "told already";
    EXPECT_TRUE(shows("m_CleanDown")) << "nothing can be paid for";

    update(offers);
    update(R"("buffstr":[{"id":9,"bid":1,"value":5,"cost":3}])");
    EXPECT_THAT(texts(), AllOf(Contains("+5%"), Not(Contains("+10%")), Not(Contains("+18%"))));
}

TEST_F(TowerTest, RevivesHaveTheirPricesAndTheirLimit) {
    const struct {
        int used;
        const char *price, *balance, *left;
    } cases[] = {
        {0, "13900", "50000", "4"}, {1, "27800", "50000", "3"}, {2, "20", "100", "2"}, {3, "40", "100", "1"}};
    open(R"("rstatus":3,"mid":9)");
    // The first two revivals cost silver, 13900 and twice that; the next two cost jade, 20 and
    // twice that. VIP 4 allows four, so what is left is 4 - used.
    for (auto& [used, price, balance, left] : cases) {
        update(eng::format(R"("continue":%d)", used));
        EXPECT_THAT(texts(), IsSupersetOf({price, balance, left})) << used;
        tap("Revive");
        EXPECT_EQ(sent("Tower_goOn").size(), size_t(used + 1));
        update(R"("rstatus":1)");
        update(R"("rstatus":3)");
    }
    update(R"("continue":0)");
    give(R"({"user":{"coin":50007}})");
    EXPECT_THAT(texts(), Contains("50007")) << "silver was bought over the page";
    update(R"("continue":4)");
    tap("Revive");
    EXPECT_THAT(texts(), Contains("Your VIP level is too low."));
    game()->closePopup();
    give(R"({"user":{"vip":10}})");
    update(R"("continue":7)");
    tap("Revive");
    // One jade short of 40 and one silver short of 13900: neither tap sends a request.
    give(R"({"user":{"vip":4,"point":39,"coin":13899}})");
    for (int used : {0, 3}) {
        update(eng::format(R"("continue":%d)", used));
        tap("Revive");
        game()->closePopup();
    }
    EXPECT_THAT(sent("Tower_goOn"), SizeIs(4));
}

TEST_F(TowerTest, TheShopTakesTowerPoints) {
    open(R"("points":29)");
    tap("Shop");
    EXPECT_THAT(texts(), IsSupersetOf({"29", "Promotion Stone", "x20", "x5"}));
    eng::Node* second = stage.find("Refining Stone");
    // The button is found by its offset from the article's name. The article costs 30: at 29 the
    // tap sends nothing, at 30 it does, and the daily reset in between leaves the points alone.
    const Point place = second->convertToWorldSpaceAR({380, -24});
    stage.tap(place.x, place.y);
    settle();
    EXPECT_THAT(sent("Tower_reward"), IsEmpty());
    update(R"("points":30)");
    towerModel()->dailyReset();
    stage.tap(place.x, place.y);
    settle();
    EXPECT_THAT(sent("Tower_reward"), ElementsAre(R"({"id":2})"));
}

TEST_F(TowerTest, TheRankingsOfTodayAndYesterday) {
    answer("Tower_rank", R"({"towerranks":[{"uid":3,"name":"Plum","lv":52,"lid":101,"mnum":40,"inrank":310},
                             {"uid":4,"name":"Reed","lv":51,"lid":102,"mnum":40}]})");
    answer("Tower_old_rank", R"({"towerranks":[{"uid":5,"name":"Moss","lv":50,"lid":103,"mnum":38}]})");
    open("");
    tap("Ranking");
    EXPECT_THAT(texts(), IsSupersetOf({"52 Plum", "40", "310", "51 Reed"}));
    tap("m_pRankBtn");
    EXPECT_THAT(texts(), AllOf(Contains("50 Moss"), Not(Contains("52 Plum"))));
    // Turning back and forth shows lists already fetched. Three turns from today end on
    // yesterday's list, so the line-up asked for is that of Moss, uid 5.
    tap("m_pRankBtn");
    tap("m_pRankBtn");
    EXPECT_THAT(sent("Tower_rank"), SizeIs(1));
    EXPECT_THAT(sent("Tower_old_rank"), SizeIs(1));
    tap("m_lookUserInfo");
    EXPECT_THAT(sent("Formation_getOtherFormation"), ElementsAre(R"({"uid":5})"));
}

TEST_F(TowerTest, ThePrizeOfAFloorIsEmptySoFar) {
    open(R"("rstatus":1,"mid":4)");
    // The flag is set by hand because no battle was fought; OK on the page must clear it.
    towerModel()->SetInBattle(true);
    eng::as<Tower>(game()->getFocusLayer())->NavigateTo(kNavFloorReward);
    settle();
    EXPECT_THAT(texts(), Contains("Floor cleared"));
    tap("OK");
    EXPECT_FALSE(towerModel()->IsInBattle());
    EXPECT_THAT(texts(), Not(Contains("Floor cleared")));
}

}  // namespace
