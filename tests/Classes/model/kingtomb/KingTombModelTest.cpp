/*
 * Checks the tomb model through its server answers: what a tomb has earned at a given second, what
 * finds and speed-ups cost, who is bound as an assistant, and when a list is asked for again.
 * Earnings and prices follow from the time stamps in the answer and the clock, so moving the clock
 * is enough to change them. Lists are kept for a time of their own, which a reset, or for the
 * rankings one of the user's own deeds, ends early.
 */
#include "model/kingtomb/KingTombModel.h"

#include "core/Format.h"
#include "model/ParsedRecords.h"
#include "model/activity/ActivityModel.h"
#include "model/guild/GuildUser.h"
#include "support/ModelTest.h"

using namespace kingTomb;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct KingTombModelTest : ModelTest {
    kingTombInfo* giveTomb(const std::string& members) {
        answer("DragonValley_getOccupyList", R"({"occupyList":[{"treasureId":1,)" + members + "}]}");
        return tombs()->getKingTombInfoByPos(1);
    }
    static void choose(uint32_t userId, int position) {
        Json::Value member = parseJson(eng::format(R"({"uid":%u})", userId));
        tombs()->addSeleteUse(parseRecord<guild::GuildUserBasics>(member), position);
    }
};

TEST_F(KingTombModelTest, WorkCountsTwiceAfterASpeedUpAndStopsAtItsEnd) {
    // Type 3 of output 1 makes three items an hour; a speed-up costs 5 for each started hour.
    auto* tomb = giveTomb(eng::format(
        R"("treasureType":3,"extraOutputType":1,"coinOutput":0.5,"occupyTs":%u,"speedUpTs":%u,"endTs":%u)",
        kNoon - 1800, kNoon + 99, kNoon + 7200));
    // The speed-up given as 99 seconds past noon counts from noon, 1800 seconds after the start.
    // The sums below rest on that.
    EXPECT_EQ(tomb->getMyInfo()->getSpeedUpTs(), kNoon);
    EXPECT_EQ(tomb->getMyInfo()->getSpeedNum(), 1800u);
    struct {
        int second;
        TombState state;
        uint32_t coins, items, price;
    } cases[] = {
        {-1801, kTombWorking, 0, 0, 15},  {-1, kTombWorking, 899, 0, 15},   {899, kTombWorking, 1799, 0, 10},
        {900, kTombWorking, 1800, 3, 10}, {3600, kTombWorking, 4500, 6, 5}, {7199, kTombWorking, 8099, 12, 5},
        {7200, kTombEnded, 8100, 12, 0},  {90000, kTombEnded, 8100, 12, 0},
    };
    // At 900 the work is 1800 + 2 x 900 = 3600 seconds: 1800 coins at 0.5 each, and the first
    // three items, which come only with a full hour of work. The price at -1 is 15 because 7201
    // seconds are left, so a third hour has started. Before the start the output is 0 instead of
    // wrapping, and after the end it stands still.
    for (auto& c : cases) {
        SCOPED_TRACE(c.second);
        setServerTime(kNoon + c.second);
        EXPECT_EQ(tomb->getState(), c.state);
        EXPECT_EQ(tomb->getMyInfo()->getOutputNum(), c.coins);
        EXPECT_EQ(tomb->getMyInfo()->getOutputItemNum(), c.items);
        EXPECT_EQ(tomb->getSpeedUpYuan(), c.price);
        EXPECT_FALSE(tomb->isTimeLimit());
    }
    // A robbery outranks the end of the work, which is long past here.
    EXPECT_EQ(giveTomb(R"("isRob":true,"endTs":5)")->getState(), kTombRobbed);
}

TEST_F(KingTombModelTest, TheCoinsBeforeAndAfterASpeedUpAreCountedApart) {
    // One product of all 5400 seconds would fall just short of the last coin.
    auto* tomb = giveTomb(eng::format(R"("coinOutput":0.7,"occupyTs":%u,"speedUpTs":%u,"endTs":%u)",
                                      kNoon - 3000, kNoon - 2400, kNoon));
    // The 600 seconds before the speed-up give 420 coins, and the 2400 after it, counted twice,
    // give 3360.
    EXPECT_EQ(tomb->getMyInfo()->getOutputNum(), 3780u);
}

TEST_F(KingTombModelTest, AFoundTombRunsOutAndItsOccupiersOutputFreezes) {
    auto* tomb =
        giveTomb(eng::format(R"("searchTs":%u,"occupyId":9,"occupyInfo":{"coinOutput":2,"occupyTs":%u},
        "defendUserData":[{"die":false},{"die":true}],"bonus":[{"type":6,"coin":5},{"type":6}])",
                             kNoon, kNoon - 10));
    EXPECT_EQ(tomb->getState(), kTombFound);
    EXPECT_TRUE(tomb->theKingTombIsUser() && tomb->getIsFight());
    EXPECT_EQ(tomb->getBonus()->count(), 1u);
    // The occupier's coins are counted up to searchTs: 10 seconds at 2 make 20, and later seconds
    // add nothing. The step back to -1 gives 18, so the value is worked out from the clock and not
    // added up. The find itself still holds at second 1800.
    for (auto [second, isOver] : {std::pair(0, false), {-1, false}, {1800, false}, {1801, true}}) {
        setServerTime(kNoon + second);
        EXPECT_EQ(tomb->isTimeLimit(), isOver) << second;
        EXPECT_EQ(tomb->getOtherInfo()->getOutputNum(), second < 0 ? 18u : 20u);
    }
}

TEST_F(KingTombModelTest, FindsAreFreeAndThenDearerUpToALimit) {
    struct {
        uint32_t activity, finds, free, price;
    } cases[] = {{0, 0, 3, 0},  {0, 2, 1, 0}, {0, 3, 0, 10}, {0, 6, 0, 40},
                 {0, 8, 0, 50}, {4, 5, 1, 0}, {4, 6, 0, 10}, {4, UINT32_MAX, 0, 50}};
    // Three finds are free, or six under activity 4. Each paid one costs 10 more than the last, up
    // to 50: after 6 finds the fourth paid one costs 40. The largest count must not wrap into a
    // free or cheap find.
    for (auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        models()->getActivityModel()->setDailyActivityType(c.activity);
        answer("DragonValley_getOccupyList", eng::format(R"({"searchTimes":%u})", c.finds));
        EXPECT_EQ(tombs()->getFreeFindNum(), c.free);
        EXPECT_EQ(tombs()->getFindYuan(), c.price);
    }
    give(R"({"user":{"vip":1}})");
    EXPECT_TRUE(tombs()->isOpenTombByPos(3));
    EXPECT_FALSE(tombs()->isOpenTombByPos(4) || tombs()->isOpenTombByPos(7));
}

TEST_F(KingTombModelTest, OnlyASearchThatSucceedsFreesTheOldTombsAssistants) {
    answer("DragonValley_getOccupyList",
           R"({"allAssistUserIds":[8,9],"occupyList":[{"treasureId":1,"attackUserData":[{"uid":8}]}]})");
    listen(tombs(), "kingtomblist_get");
    for (const char* code : {"5602", "8000"}) {
        // The flag drops while the search is under way and comes back when it is refused, and the
        // old tomb keeps its assistant.
        tombs()->search(1);
        EXPECT_FALSE(tombs()->getStopAin());
        refuse("DragonValley_search", code);
        EXPECT_TRUE(tombs()->getStopAin() && tombs()->isAssistUser(8));
    }
    EXPECT_EQ(tips().back(), "The search has found no tomb. Try again.");

    tombs()->search(1);
    answer("DragonValley_search",
           R"({"occupy":{"treasureId":1,"searchTs":77,"attackUserData":[{"uid":9}]}})");
    // Success exchanges the tomb: 8 is free again, and 9, who belongs to the new one, is bound. No
    // list update is posted for it.
    EXPECT_FALSE(tombs()->getStopAin() || tombs()->isAssistUser(8));
    EXPECT_TRUE(tombs()->isAssistUser(9));
    EXPECT_EQ(tombs()->getSearchTimes(), 1u);
    EXPECT_EQ(tombs()->getKingTombInfoByPos(1)->getSearchTs(), 77u);
    EXPECT_THAT(posts(), IsEmpty());

    tombs()->getReword(1);
    answer("DragonValley_occupyFinish", "{}");
    EXPECT_TRUE(tombs()->isAssistUser(9)) << "who has helped to earn a reward is not free again";
    tombs()->removeKingTombInfoByPos(1, true);
    EXPECT_THAT(posts(), ElementsAre("kingtomblist_get", "show drops"));
    EXPECT_EQ(tombs()->getKingTombInfoByPos(1), nullptr);
}

TEST_F(KingTombModelTest, AssistantsAreBoundByAFightUnlessItIsLost) {
    listen(tombs(), "kingtomblist_get");
    auto battle = [&](const std::string& outcome) {
        answer("DragonValley_battleStart",
               "{" + outcome + R"(,"occupy":{"treasureId":2,"attackUserData":[{"uid":8},{"uid":9}]}})");
    };
    // The second choice for position 1 replaces user 7 by user 8.
    choose(7, 1);
    choose(8, 1);
    choose(9, 2);
    EXPECT_TRUE(tombs()->isSeleteUser(9) && !tombs()->isSeleteUser(7));
    // Even a fight that has not ended clears the chosen positions.
    battle(R"("dragonEnd":false)");
    EXPECT_THAT(posts(), ElementsAre("kingtomblist_get", "start battle", "show drops"));
    EXPECT_EQ(tombs()->getSeleteUseByPos(1), nullptr);
    battle(R"("dragonEnd":true,"dragonWin":true)");
    // Binding follows attackUserData, which does not list 7. The lost fight below then frees both
    // others.
    EXPECT_TRUE(tombs()->isAssistUser(8) && tombs()->isAssistUser(9) && !tombs()->isAssistUser(7));
    battle(R"("dragonEnd":true,"dragonWin":false)");
    EXPECT_FALSE(tombs()->isAssistUser(8) || tombs()->isAssistUser(9));
}

TEST_F(KingTombModelTest, EachListIsAskedForAgainAfterItsOwnTimeEvenWhenItsAnswerWasEmpty) {
    struct {
        std::string request;
        void (*sync)();
        unsigned dueAfter;
    } cases[] = {
        {"getOccupyList", [] { tombs()->getModeData(); }, 60},
        {"getAssistBonusList", [] { tombs()->syncAssistBonusList(); }, 120},
        {"getLog", [] { tombs()->syncLog(); }, 120},
        {"getMyGuildRank", [] { tombs()->syncRankList(true); }, 301},
        {"getGuildRank", [] { tombs()->syncRankList(false); }, 301},
    };
    // One second before its limit a list must send nothing, and at the limit exactly one request.
    // An empty answer counts as received, or the list would be asked for again at once.
    for (auto& c : cases) {
        for (auto [second, isAsked] : {std::pair(0u, true), {c.dueAfter - 1, false}, {c.dueAfter, true}}) {
            setServerTime(kNoon + second);
            c.sync();
            if (isAsked) answer("DragonValley_" + c.request, "{}");
            auto requests = sent();
            ASSERT_EQ(requests.size(), size_t(isAsked)) << c.request << " at " << second;
            EXPECT_THAT(requests, testing::Each(testing::StartsWith("DragonValley_" + c.request)));
        }
        // A reset forgets when the last answer came, so the same second asks again.
        models()->resetData();
        c.sync();
        EXPECT_EQ(sent().size(), 1u) << c.request << " when nothing is certain any more";
    }
}

TEST_F(KingTombModelTest, OwnDeedsShowInTheRankingsAtOnce) {
    const struct {
        const char *deed, *outcome;
        bool shows;
    } cases[] = {{"battleStart", R"({"dragonEnd":true,"dragonWin":false})", false},
                 {"battleStart", R"({"dragonEnd":true,"dragonWin":true})", true},
                 {"search", "{}", true},
                 {"occupyFinish", "{}", true}};
    // Both rankings are fresh after the two answers, so a request can only be due to the deed. A
    // won fight, a search and a finish make both stale, while a lost fight leaves them alone.
    for (auto& [deed, outcome, shows] : cases) {
        answer("DragonValley_getMyGuildRank", "{}");
        answer("DragonValley_getGuildRank", "{}");
        answer(std::string("DragonValley_") + deed, outcome);
        for (bool isUser : {true, false}) tombs()->syncRankList(isUser);
        EXPECT_EQ(sent().size(), shows ? 2u : 0u) << deed << outcome;
    }
}

TEST_F(KingTombModelTest, TheFindsOfANewDayAreAskedForAtOnce) {
    // At first nothing is known, then the answer is fresh, and the reset at the end of the second
    // pass forces the third to ask although no time has gone by.
    for (size_t requests : {1u, 0u, 1u}) {
        tombs()->getModeData();
        EXPECT_EQ(sent().size(), requests);
        answer("DragonValley_getOccupyList", R"({"searchTimes":4})");
        if (!requests) models()->resetData();
    }
}

TEST_F(KingTombModelTest, BonusesAreNewWhenTheyGrowAndGoWhenClaimed) {
    auto* list = eng::Array::create();
    answer("DragonValley_getAssistBonusList",
           R"({"assistBonusList":[{"id":4},{"id":5,"bonusData":[{"type":6,"coin":9}]}]})");
    EXPECT_TRUE(tombs()->getHaveNewAssistBonus());
    answer("DragonValley_getAssistBonus", "{}", R"({"id":4})");
    // The array passed in is refilled, not extended: it holds bonus 5 alone here and is empty once
    // all are claimed.
    tombs()->getAssistBonusList(list);
    ASSERT_EQ(list->count(), 1u);
    EXPECT_EQ(list->at<AssistBonusInfo>(0)->getBonusData()->count(), 1u);
    answer("DragonValley_getAssistBonusList", R"({"assistBonusList":[{"id":5}]})");
    EXPECT_FALSE(tombs()->getHaveNewAssistBonus());
    answer("DragonValley_getAllAssistBonus", "{}");
    tombs()->getAssistBonusList(list);
    EXPECT_TRUE(list->empty());

    answer("DragonValley_getGuildRank",
           R"({"meetRare":{"name":"Fox","outputType":2},"guildRank":[{"occupyNum":6}]})");
    EXPECT_TRUE(tombs()->getTodayFound() && tombs()->getUserRankList()->empty());
    EXPECT_EQ(tombs()->getGuildRankList()->at<kingTombRankInfo>(0)->getCount(), 6u);
}

}  // namespace
