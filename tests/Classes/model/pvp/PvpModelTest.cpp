/*
 * Feeds server answers to the arena model and checks the state, events and requests that follow.
 * Tests that call enter() start from one full answer, and later answers to single requests then
 * change targets, top list, points and attempts. posts() and sent() hand over what has gathered
 * since they were last read, so a call whose result is dropped clears the way for the next check.
 * The other tests cover values the model works out itself: the payout time, the robots that stand
 * in for players, and the ranks it picks as targets.
 */
#include "model/pvp/PvpModel.h"

#include <set>

#include "core/Format.h"
#include "core/Values.h"
#include "model/ConfigModel.h"
#include "model/matrix/MatrixModel.h"
#include "model/otherformation/OtherFormationModel.h"
#include "network/HttpClient.h"
#include "support/ModelTest.h"

using pvp::ChTargetInfo;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct PvpModelTest : ModelTest {
    static pvp::ChallengeInfo* own() { return arena()->getChallengeInfo(); }
    static void set(const char* key, const char* value) {
        models()->getConfigModel()->setConfigByKey(key, value);
    }
    /// "120 Wu"
    static std::vector<std::string> targets() {
        eng::Array list;
        arena()->getTarges(&list);
        std::vector<std::string> lines;
        for (auto* target : list.each<ChTargetInfo>())
            lines.push_back(std::to_string(target->getRank()) + " " + target->getName());
        return lines;
    }
    // A rank without an entry reads "nobody", which tells a missing row from one that a robot
    // holds.
    static std::string topName(int32_t rank) {
        eng::Dictionary top;
        arena()->getTopRanks(&top);
        return top.get(rank) ? top.get<ChTargetInfo>(rank)->getName() : "nobody";
    }
    // The available ranks come unsorted and lack the player's own 150, so the model has to add it
    // and sort. chRanks names players for 7 and 130 only, which leaves 140 and 160 to robots.
    // Listening starts after the answer, so the updates it causes are not in the first posts().
    void enter() {
        give(R"({"user":{"name":"Me","lv":30}})");
        answer("Challenge_init", R"({"challenge":{"rank":150,"point":700,"rct":2,"rbt":1,"rewards":[3]},
            "chAvailRanks":[140,130,7,160],"chTargets":[{"rank":140,"name":"Ignored"}],
            "chRanks":[{"rank":7,"name":"Wu","uid":9},{"rank":130,"name":"Li"}],
            "chMall":{"lv":2,"items":[{"cId":1,"cost":300,"buyType":1},{"cId":2,"cost":50,"buyType":2}]}})");
        listen(arena(), "update pvpInfo", "update targetlist", "update toplist", "update awardlist");
    }
};

TEST_F(PvpModelTest, RobotsFillTheRanksThatNoPlayerHolds) {
    enter();
    EXPECT_TRUE(arena()->isSynced);
    // The name that chTargets gives for rank 140 is not used: players come from chRanks and a
    // robot takes 140. The player's 150 sorts in at index 2.
    EXPECT_THAT(targets(), ElementsAre("7 Wu", "130 Li", "140 Summit Watch", "150 Me", "160 Summit Watch"));
    EXPECT_EQ(arena()->getUserIndex(), 2u);
    EXPECT_EQ(topName(1), "Dragon Court");
    EXPECT_EQ(topName(11), "nobody");
    EXPECT_EQ(own()->getPointGrow(), 450u + 350);

    answer("Challenge_targets", R"({"chAvailRanks":[7]})");
    // This answer brings no chRanks, so rank 7 becomes a robot among the targets, while the top
    // list keeps Wu from the first answer.
    EXPECT_THAT(targets(), ElementsAre("7 Dragon Sages", "150 Me"));
    EXPECT_EQ(topName(7), "Wu");
    EXPECT_THAT(posts(), ElementsAre("update targetlist"));
}

TEST_F(PvpModelTest, WithoutATopListOnlyTheTargetsAreShown) {
    for (const char* count : {"-1", "0"}) {
        set("PVP_TOPLIST_NUM", count);
        // Entered after the setting, so that the answer is handled with that count. The five
        // targets are the four available ranks and the player's own.
        enter();
        EXPECT_EQ(topName(1), "nobody");
        EXPECT_THAT(targets(), testing::SizeIs(5));
    }
}

TEST_F(PvpModelTest, AWinBringsNewRanksAndALossCostsAChallenge) {
    enter();
    answer("Challenge_challenge", R"({"grade":2,"challenge":{"rank":5,"rct":2},"chAvailRanks":[4,6]})");
    EXPECT_THAT(posts(), ElementsAre("show drops", "update pvpInfo", "update targetlist", "update toplist",
                                     "start battle"));
    EXPECT_EQ(posted<eng::Integer>("start battle")->get(), 3);
    EXPECT_EQ(topName(5), "Me");
    // Rank 5 counted from 0 down the top list gives 4. Among the ranks 4, 5 and 6 the player would
    // stand at 1.
    EXPECT_EQ(arena()->getUserIndex(), 4u);

    // The rank 99 in a lost challenge is not taken over. The answer has no rct either, so the
    // model itself counts the 2 remaining challenges down to 1.
    answer("Challenge_challengeLoser", R"({"challenge":{"rank":99}})");
    EXPECT_THAT(posts(), ElementsAre("update pvpInfo", "start battle"));
    EXPECT_EQ(own()->getRank(), 5u);
    EXPECT_EQ(own()->getRemainChallengeTimes(), 1u);
    // A boss fight uses up one of each counter: 1 and 1 before, 0 and 0 after. The NPC answer that
    // follows finds nothing left, and the unsigned count has to stay at 0 instead of wrapping.
    answer("Challenge_challengeBoss", R"({"grade":1})");
    EXPECT_EQ(own()->getRemainChallengeTimes() + own()->getRemainBossTimes(), 0u);
    answer("Challenge_challengeNpc", "{}");
    EXPECT_EQ(own()->getRemainChallengeTimes(), 0u);
}

TEST_F(PvpModelTest, OnlyChangedRanksReloadTheArenaAndOnlyOnce) {
    // Code 1702 makes handleError request the arena again and 1707 does not, so the comparison
    // below yields 1 or 0 expected requests.
    for (const char* code : {"1707", "1702"}) {
        gameServer()->chPvpNPC(5, {arena(), &PvpModel::handleError});
        sent();
        refuse("Challenge_challengeNpc", code);
        EXPECT_EQ(sent().size(), code == std::string("1702"));
    }
    // The reload itself is refused with the same code. Another request here would start an endless
    // loop of refusals and reloads.
    refuse("Challenge_init", "1702");
    EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(PvpModelTest, AwardsAndOffersCostPointsDownToNone) {
    enter();
    auto buy = [&](int id) {
        answer("Challenge_exchange", R"({"chMall":{"items":[{"cId":1,"cost":300,"buyType":1}]}})",
               eng::format(R"({"id":%d})", id));
        return own()->getPoint();
    };
    // Offer 2 has buyType 2, so its cost of 50 leaves the points alone.
    EXPECT_EQ(buy(2), 700u) << "paid in another currency";
    answer("Challenge_getReward", "{}", R"({"reward":1})");
    // Award 1 takes 500 of the 700 points. Offer 1 then costs 300 with only 200 left, and the
    // unsigned balance ends at 0.
    EXPECT_EQ(own()->getPoint(), 200u);
    EXPECT_EQ(buy(1), 0u);
    posts();

    answer("Challenge_getReward", "{}", R"({"reward":4})");
    // Award 77 still shows its drops but adds no second "update awardlist"; only award 4 is
    // recorded as taken.
    answer("Challenge_getReward", "{}", R"({"reward":77})");
    EXPECT_THAT(posts(), ElementsAre("update awardlist", "show drops", "show drops"));
    EXPECT_TRUE(own()->hasTakenAward(3) && own()->hasTakenAward(4));
    // A rewards list replaces the known awards and is not merged into them, so award 3 from
    // enter() is gone.
    answer("Challenge_info", R"({"challenge":{"rewards":[5]}})");
    EXPECT_FALSE(own()->hasTakenAward(3));
}

TEST_F(PvpModelTest, OnlyTheFirstOfferMoves) {
    std::set<std::string> orders;
    for (int i = 0; i < 40; ++i) {
        answer("Challenge_refresh", R"({"chMall":{"items":[{"cId":1},{"cId":2},{"cId":3},{"cId":4}]}})");
        std::string order;
        for (auto* offer : arena()->getArrChMall()->each<pvp::ChMallItem>())
            order += std::to_string(offer->getID());
        orders.insert(order);
    }
    // The first offer lands in place one, two or three but never last, and the others keep their
    // order. The set drops repeats and sorts, so the order in which the results turn up does not
    // matter. If the three places are equally likely, 40 rounds miss one of them less than once in
    // a million runs.
    EXPECT_THAT(orders, ElementsAre("1234", "2134", "2314"));
}

TEST_F(PvpModelTest, ThePayoutIsATimeOfTheDay) {
    // Hours count 3600 and minutes 60 seconds: 21 * 3600 + 30 * 60 = 77400. Minutes may be absent,
    // and a separator other than a colon works too.
    for (auto [text, seconds] : {std::pair{"21:30", 77400u}, {"5", 18000u}, {"1-02", 3720u}}) {
        set("PVP_PRIZE_TIME", text);
        // Each text gets a new model, so a time kept from the previous text cannot pass the check.
        EXPECT_EQ(eng::create<PvpModel>()->getPrizeTime(), seconds) << text;
    }
}

TEST_F(PvpModelTest, ARobotFollowsFromItsRank) {
    // With the ratio 0.98 and 10,000 ranks, rank 1 is 455.9 steps from the worst and rank 200 is 193.6.
    struct {
        // The last digit of the line-up follows the last digit of the rank, and its tens rise at
        // 33, 169, 794 and 5632, hence the neighbouring pairs. The level also drops between ranks
        // 200 and 201, from 26 to 17. Rank 10007 lies past the last rank and still gets a line-up,
        // 50.
        uint32_t rank, lineUp, level;
    } cases[] = {{1, 1, 52},    {9, 9, 41},    {10, 10, 41},  {32, 12, 35},   {33, 23, 35},
                 {168, 28, 27}, {169, 39, 27}, {200, 30, 26}, {201, 31, 17},  {793, 33, 11},
                 {794, 44, 11}, {5631, 41, 3}, {5632, 52, 3}, {10000, 50, 1}, {10007, 50, 6}};
    for (auto& c : cases) {
        auto* robot = ChTargetInfo::createRobot(c.rank);
        EXPECT_EQ(robot->getRobotFormation()->getId(), c.lineUp) << c.rank;
        EXPECT_EQ(robot->getLevel(), c.level) << c.rank;
        EXPECT_EQ(robot->getLeaderLevel(), 3 * c.level) << c.rank;
    }
    auto* nobody = ChTargetInfo::createRobot(0);
    EXPECT_EQ(nobody->getLevel() + nobody->getLeaderId(), 0u);
    set("PVP_TARGET_LEVEL_RATIO", "1");
    // The steps are a logarithm to the base of the ratio. With a ratio of 1 that would divide by
    // zero, and the level is expected to be 0.
    EXPECT_EQ(ChTargetInfo::createRobot(5)->getLevel(), 0u);
}

TEST_F(PvpModelTest, RanksOfItsOwnChoiceWidenAwayFromTheTop) {
    set("PVP_UPPER_RANK_NUM", "2");
    set("PVP_TARGET_LEVEL_RATIO", "0.5");
    // The own rank is the third entry, after the two upper ranks. Further down the gaps follow the
    // ratio: below 1000 come 2 * 1001 = 2002 and 2 * 2003 = 4006. Below 4000 comes 8002, and the
    // next, 16006, would pass the 10,000 ranks, so that list has only four.
    const std::deque<uint32_t> cases[] = {
        {9, 10, 12, 15, 18}, {39, 44, 50, 55, 60}, {248, 498, 1000, 2002, 4006}, {998, 1998, 4000, 8002}};
    std::deque<uint32_t> ranks;
    for (auto& expected : cases) {
        own()->setRank(expected[2]);
        // The same deque serves every case, so the call has to replace its old content.
        own()->getTargetRanks(ranks);
        EXPECT_EQ(ranks, expected);
    }
    // Nothing lies above rank 1, so the list starts with the player and holds only the two ranks
    // below.
    own()->setRank(1);
    own()->getTargetRanks(ranks);
    EXPECT_THAT(ranks, ElementsAre(1, 2, 3));
}

TEST_F(PvpModelTest, RobotsHoldTheBattleArraysOfFreeRanks) {
    answer("MagicArray_getList", R"({"info":{"db_list":[{"rank":4,"name":"Wu"}],"rank_list":[4,9]}})");
    auto* holders = battleArrays()->getMatrixUser();
    ASSERT_EQ(holders->count(), 2u);
    // Rank 4 belongs to Wu, so index 1 is the robot of rank 9. Its level 41 is the one
    // createRobot() gives that rank in the table above.
    auto* robot = holders->get<matrix::MatrixUserInfo>(1);
    EXPECT_EQ(robot->getName(), "Dragon Militia");
    EXPECT_EQ(robot->getLevel(), 41u);
    EXPECT_EQ(robot->getAvatarId(), 111u);
}

}  // namespace
