/*
 * Checks how the guild boss model turns the server clock into phases, countdowns and attempts, and
 * how it merges answers into the player's record, the rankings and the lists. The zone is fixed
 * for every test, and kNoon is 20:00 there, so a test that sets no clock starts just as the boss
 * phase begins. enter() loads the usual state: 1000 damage to the boss, target guild 8, one free
 * and one paid attempt. Many answers hold for one phase, so the clock and the player's own deeds
 * decide whether a sync sends a request.
 */
#include "model/guildboss/GuildBossModel.h"

#include "core/Format.h"
#include "model/ConfigModel.h"
#include "model/guild/GuildModel.h"
#include "model/guildwar/GuildWarModel.h"
#include "support/ModelTest.h"
#include "utils/TimeUtil.h"

using namespace guildboss;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::SizeIs;

namespace {

/// The server stands eight hours east: rivals are declared from 8:00 to 19:00 there, the boss is fought from
/// 20:00, and robbing lasts from 20:30 to 21:00.
class GuildBossModelTest : public ModelTest {
protected:
    // kNoon is 20:00 in the server's zone, so local midnight lies 20 hours before it. Hours past
    // 23 lead into the next day: at(44) is 20:00 tomorrow.
    static constexpr unsigned at(unsigned hour, unsigned minute = 0) {
        return kNoon - 20 * 3600 + hour * 3600 + minute * 60;
    }

    GuildBossModelTest() { TimeUtil::init("CST-8"); }

    GuildBossUser* self() { return guildBoss()->getBossSelf(); }
    std::pair<unsigned, unsigned> attempts() { return {self()->getAvailTimes(), self()->getPayedTimes()}; }

    void enter() {
        answer("GuildBoss_start", R"({"bossOpen":true,
            "guildBossDetail":{"guildId":5,"dmg":1000,"step":6,"target":8,"fight":1,"guildFight":2},
            "guildBossUserDetail":{"userId":7,"uname":"Ash","round":1,"dmgDaily":100,"availTimes":1,"paidTimes":1},
            "guildBossUserList":[{"userId":1,"rescueTimes":4},{"userId":2,"rescueTimes":2,"dmgDaily":5},
                {"userId":3,"rescueTimes":9},{"userId":7,"rescueTimes":4}]})");
    }

    // The getter is a pointer to a member function. Pairing its value with the user's id lets one
    // comparison check the order and the values together.
    static std::vector<std::pair<unsigned, unsigned>> byUser(eng::Array* members, auto getter) {
        std::vector<std::pair<unsigned, unsigned>> values;
        for (auto* it : members->each<GuildBossUserBasic>())
            values.emplace_back(it->getUserID(), (it->*getter)());
        return values;
    }
};

TEST_F(GuildBossModelTest, TheDayRunsThroughItsPhases) {
    // It is 20:00, but as long as no answer has said that the boss is open, the phase is closed.
    EXPECT_EQ(guildBoss()->getStateOfLivingPoint(), kPhaseClosed);
    answer("System_init", R"({"timezone":"CST-8","bossOpen":true})");
    // The rows stand on both sides of the boundaries. At 8:00 the boss phase ends in 12.5 hours,
    // 45000 seconds. 21:00:00 still belongs to robbing; a second later the start counts to
    // tomorrow, 23 hours less a second, 82799. The count to the deadline is -1 from 20:00 up to
    // and including 21:30, and the ranks are hidden from 21:00 and still at 21:10.
    const struct {
        unsigned now;
        Phase phase;
        unsigned toBossEnd, toRobEnd, toStart;
        int toDeadline;
        bool canDeclare, isDeclared, showsRank;
    } cases[] = {
        {at(8) - 1, kPhaseClosed, 45001, 46801, 43201, 43201, false, false, true},
        {at(8), kPhaseClosed, 45000, 46800, 43200, 43200, true, false, true},
        {at(19) - 1, kPhaseClosed, 5401, 7201, 3601, 3601, true, false, true},
        {at(19), kPhaseWaiting, 5400, 7200, 3600, 3600, false, false, true},
        {at(20) - 1, kPhaseWaiting, 1801, 3601, 1, 1, false, true, true},
        {at(20), kPhaseBoss, 1800, 3600, 0, -1, false, true, true},
        {at(20, 30) - 1, kPhaseBoss, 1, 1801, 0, -1, false, true, true},
        {at(20, 30), kPhaseRob, 0, 1800, 0, -1, false, true, true},
        {at(21), kPhaseRob, 0, 0, 0, -1, false, true, false},
        {at(21) + 1, kPhaseClosed, 0, 0, 82799, -1, false, true, false},
        {at(21, 10), kPhaseClosed, 0, 0, 82200, -1, false, true, false},
        {at(21, 30), kPhaseClosed, 0, 0, 81000, -1, false, true, true},
        {at(21, 30) + 1, kPhaseClosed, 0, 0, 80999, 80999, false, true, true},
    };
    for (auto& expected : cases) {
        SCOPED_TRACE(expected.now - at(0));
        setServerTime(expected.now);
        EXPECT_EQ(guildBoss()->getStateOfLivingPoint(), expected.phase);
        EXPECT_EQ(guildBoss()->getCountingDownOfBoss(), expected.toBossEnd);
        EXPECT_EQ(guildBoss()->getCountingDownOfRob(), expected.toRobEnd);
        EXPECT_EQ(guildBoss()->getCountingDownOfLivingPoint(), expected.toStart);
        EXPECT_EQ(guildBoss()->getCountindDownOfDeadLine(), expected.toDeadline);
        EXPECT_EQ(guildBoss()->checkCanDeclare(), expected.canDeclare);
        EXPECT_EQ(guildBoss()->checkDeclared(), expected.isDeclared);
        EXPECT_EQ(guildBoss()->canShowRank(), expected.showsRank);
    }
}

TEST_F(GuildBossModelTest, ReadsClockTexts) {
    // The hyphen separates like the colon, and one digit is enough: "9-5" is 9 * 3600 + 5 * 60 =
    // 32700. The start is kept to the minute and the close to the second, so 20:30:15 gives 73800
    // and 73815. A fourth part is ignored.
    const struct {
        const char* text;
        unsigned toMinute, toSecond;
    } cases[] = {{"9-5", 32700, 32700}, {"21", 75600, 75600}, {"", 0, 0}, {" 20:30:15:9", 73800, 73815}};
    for (auto [text, toMinute, toSecond] : cases) {
        for (auto key : {"GUILDBOSS_START_TIME", "GUILDBOSS_CLOSE_TIME"})
            models()->getConfigModel()->setConfigByKey(key, text);
        guildBoss()->loadConfig();
        EXPECT_EQ(guildBoss()->getConfig()->getStartTimeToday(), toMinute) << text;
        EXPECT_EQ(guildBoss()->getConfig()->getCloseTime(), at(0) + toSecond) << text;
    }
    EXPECT_EQ(guildBoss()->getConfig()->getRankError(), "The ranks are being counted from 21:00 to 21:10.");
}

TEST_F(GuildBossModelTest, MidnightBeginsANewDayOnce) {
    setServerTime(at(24) - 10);
    enter();
    // The boss is closed now and opens at midnight, so the model has to open it by the clock,
    // without a further answer.
    answer("GuildBoss_get", eng::format(R"({"bossOpen":false,"bossOpenTs":%u})", at(24)));
    refuse("GuildBoss_dailySettle", "3536");
    EXPECT_FALSE(guildBoss()->getHasSettleData());
    listen(guildBoss(), "guildboss_refresh");
    pass(9);
    EXPECT_THAT(posts(), IsEmpty());
    EXPECT_EQ(guildBoss()->getIndexOfLivingPoint(), 5u);

    // The 9 and 3 seconds lead from ten before midnight to two after it. The new day moves the
    // start to the next 20:00, clears joining, declaration and attempts, and ends the effect of
    // the refused settlement.
    pass(3);
    EXPECT_THAT(posts(), ElementsAre("guildboss_refresh"));
    EXPECT_EQ(guildBoss()->getIndexOfLivingPoint(), 6u);
    EXPECT_EQ(guildBoss()->getConfig()->getStartTime(), at(44));
    EXPECT_TRUE(guildBoss()->getIsOpen() && guildBoss()->getHasSettleData());
    EXPECT_FALSE(guildBoss()->getJoined() || guildBoss()->getBoss()->getIsDeclaredToday());
    EXPECT_THAT(attempts(), Pair(0, 0));

    // A whole further day brings exactly one more event, and the change of day sends no request by
    // itself.
    pass(86'400);
    EXPECT_THAT(posts(), ElementsAre("guildboss_refresh"));
    EXPECT_TRUE(guildBoss()->isShowingLastWeek());
    EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(GuildBossModelTest, EachPhaseBeginsWhereverThePlayerIs) {
    setServerTime(at(8));
    enter();
    // Target 8 was read during the hours for declaring and does not count yet. From 19:00 on it
    // does, as the loop checks in each phase.
    EXPECT_FALSE(guildBoss()->getBoss()->getIsDeclaredToday());
    listen(guildBoss(), "guildboss_phase");
    // Each fighting phase has its own allowance, 5 free and 3 paid attempts against the boss, then
    // 3 and 2 for robbing. The clock stops one second before a boundary, where nothing may be
    // posted, and then one second after it.
    const struct {
        unsigned begin, free, paid;
    } phases[] = {{at(19), 0, 0}, {at(20), 5, 3}, {at(20, 30), 3, 2}, {at(21) + 1, 0, 0}};
    for (auto& [begin, free, paid] : phases) {
        setServerTime(begin - 2);
        pass(1);
        EXPECT_THAT(posts(), IsEmpty());
        pass(2);
        EXPECT_THAT(posts(), ElementsAre("guildboss_phase")) << begin - at(0);
        EXPECT_THAT(attempts(), Pair(free, paid));
        EXPECT_TRUE(guildBoss()->getBoss()->getIsDeclaredToday());
    }
}

TEST_F(GuildBossModelTest, AnswersHoldForTheirPhaseEvenWhenEmpty) {
    enter();
    // Asks for everything and returns what the model really sent, so an empty result means that
    // all answers still hold.
    auto syncAll = [&] {
        guildBoss()->syncSelfInfo();
        guildBoss()->syncMemberRank();
        guildBoss()->syncGuildRank();
        guildBoss()->syncHatred();
        guildBoss()->syncWounded();
        guildBoss()->syncAttackTargets();
        guildBoss()->syncSettle();
        guildBoss()->syncTargets();
        return sent();
    };
    auto requests = syncAll();
    EXPECT_EQ(requests.size(), 6u);
    // A request is the name, a blank and the JSON, so cutting at the first blank gives the call to
    // answer. Empty answers must count too, or every look at the page would ask again.
    for (auto& request : requests) answer(request.substr(0, request.find(' ')), "{}");
    setServerTime(at(20, 30) - 1);
    EXPECT_THAT(syncAll(), IsEmpty());

    setServerTime(at(20, 30));
    EXPECT_THAT(syncAll(),
                ElementsAre("GuildBoss_get {}", R"(GuildBoss_memberRank {"gid":5})",
                            R"(GuildBoss_guildRank {"gid":5,"id":0})", R"(GuildBoss_getHatredList {"gid":5})",
                            R"(GuildBoss_getWoundedList {"gid":5})", R"(GuildBoss_getTargetList {"gid":5})",
                            "GuildBoss_dailySettle {}"));
    // The attempts from enter() stay until resetStageData() gives those of the robbing phase.
    EXPECT_THAT(attempts(), Pair(1, 1));
    guildBoss()->resetStageData();
    EXPECT_THAT(attempts(), Pair(3, 2));

    for (auto& request : syncAll())
        answer(request.substr(0, request.find(' ')), R"({"guildBossUserDetail":{"round":2}})");
    // 21:00:00 is the last second of robbing, so the answers still hold; one second later they do
    // not.
    setServerTime(at(21));
    EXPECT_THAT(syncAll(), IsEmpty());
    setServerTime(at(21) + 1);
    requests = syncAll();
    EXPECT_THAT(requests, SizeIs(7));
    for (auto& request : requests) answer(request.substr(0, request.find(' ')), "{}");

    models()->resetData();
    EXPECT_THAT(syncAll(), SizeIs(8)) << "after a lost answer";
}

TEST_F(GuildBossModelTest, OwnDeedsShowInTheRankingsAtOnce) {
    enter();
    const struct {
        const char *deed, *request;
    } cases[] = {{"GuildBoss_attackBoss", "{}"},
                 {"GuildBoss_autoAttackBoss", "{}"},
                 {"GuildBoss_rob", "{}"},
                 {"GuildBoss_rescue", R"({"wounded":3,"all":false})"}};
    for (auto& [deed, request] : cases) {
        // The empty answers make all three rankings fresh. The first pass, without the deed,
        // proves this by sending nothing, so the three requests of the second pass must come from
        // the deed.
        answer("GuildBoss_guildRank", "{}");
        answer("GuildBoss_memberRank", "{}");
        answer("GuildElite_rank", "{}");
        for (bool isDone : {false, true}) {
            if (isDone) answer(deed, "{}", request);
            guildBoss()->syncMemberRank();
            guildBoss()->syncGuildRank();
            guildWar()->getGuildRankList(false);
            EXPECT_EQ(sent().size(), isDone ? 3u : 0u) << deed;
        }
    }
}

TEST_F(GuildBossModelTest, ALaterPhaseMayBringTheMissingSettlement) {
    // The refusal came in the boss phase and holds until its last second. From 20:30 on the
    // settlement counts as available again.
    refuse("GuildBoss_dailySettle", "3536");
    answer("System_init", R"({"timezone":"CST-8","bossOpen":true})");
    setServerTime(at(20, 30) - 1);
    EXPECT_FALSE(guildBoss()->getHasSettleData());
    setServerTime(at(20, 30));
    EXPECT_TRUE(guildBoss()->getHasSettleData());
}

TEST_F(GuildBossModelTest, DeclaresOnAGuildOfAnyPage) {
    setServerTime(at(9));
    enter();
    EXPECT_FALSE(guildBoss()->getBoss()->getIsDeclaredToday());
    EXPECT_EQ(guildBoss()->getBoss()->getGuildFight(), 2u);
    // The id is the number of targets already held, so after one guild the next page begins at 1.
    // Guild 9 stands on that second page, and its name must be found there when war is declared.
    answer("GuildBoss_declareTargets", R"({"guildBossList":[{"guildId":8}]})", R"({"id":0})");
    guildBoss()->syncTargets(true);
    EXPECT_THAT(sent(), ElementsAre(R"(GuildBoss_declareTargets {"gid":5,"id":1})"));
    answer("GuildBoss_declareTargets", R"({"guildBossList":[{"guildId":9,"name":"Boars"}]})");
    answer("GuildBoss_declareWar", "{}", R"({"guildId":9})");
    EXPECT_EQ(guildBoss()->getBoss()->getTargetName(), "Boars");
    // A declaration made by the player counts at once, at 9:00, without waiting for 19:00.
    EXPECT_TRUE(guildBoss()->checkDeclared());

    // After 300 seconds the pages are outdated. The next answer then starts a new list instead of
    // joining the two old entries.
    pass(301);
    guildBoss()->syncTargets(true);
    answer("GuildBoss_declareTargets", R"({"guildBossList":[{"guildId":3}]})");
    EXPECT_EQ(guildBoss()->getTargets()->count(), 1u);
}

TEST_F(GuildBossModelTest, EveryHitCountsOnce) {
    enter();
    answer(
        "GuildBoss_attackBoss",
        R"({"cdEnd":77,"guildBossUserDetail":{"bonusScores":130},"dmgObj":[{"dmg":10},{"dmg":20,"critical":1}]})");
    // The free attempt is used before the paid one. The 130 points more than fill the anger bar,
    // which stops at 1.
    EXPECT_THAT(attempts(), Pair(0, 1));
    EXPECT_EQ(self()->getNextTime(), 77u);
    EXPECT_EQ(guildBoss()->getPercentOfSelfAnger(), 1);
    // Hits wait until they are shown. This takes the first one into the totals, 100 + 10 = 110.
    // The next attack adds the 20 still waiting, which gives 130, and its own 400 waits in turn.
    guildBoss()->addDamageAndRemove();
    EXPECT_EQ(self()->getDamageDaily(), 110u);

    answer("GuildBoss_autoAttackBoss", R"({"dmgObj":[{"dmg":400}]})");
    EXPECT_EQ(self()->getDamageDaily(), 130u);
    // The automatic attack costs 100 points and no attempt: 130 - 100 leaves 30, shown as 0.3.
    EXPECT_FLOAT_EQ(guildBoss()->getPercentOfSelfAnger(), 0.3f);
    EXPECT_THAT(attempts(), Pair(0, 1));

    // The first attack uses the paid attempt, and the second must not wrap below 0. Neither brings
    // a hit, yet the waiting 400 is added: 1000 + 10 + 20 + 400 = 1430.
    for (int i = 0; i < 2; ++i) answer("GuildBoss_attackBoss", "{}");
    EXPECT_THAT(attempts(), Pair(0, 0));
    EXPECT_EQ(guildBoss()->getBoss()->getDamage(), 1430u);

    answer("GuildBoss_attackBoss", R"({"dmgObj":[{"dmg":70}]})");
    // The reset has to add the hit that is still waiting, 1430 + 70, or it would be lost with the
    // old phase.
    guildBoss()->resetStageData();
    EXPECT_EQ(guildBoss()->getBoss()->getDamage(), 1500u) << "the last attack of the phase";
}

TEST_F(GuildBossModelTest, ATableWithoutPositionsGivesTheOrigin) {
    // The table has a header but no rows, so a random row cannot be drawn and the choice needs a
    // fallback.
    table("data/guildboss_damage_position", "number|x|y\n");
    EXPECT_EQ(guildBoss()->randomPosition(), eng::Point());
    EXPECT_EQ(guildBoss()->getAngerColor().at(70), (eng::Color3{255, 144, 48}));
}

TEST_F(GuildBossModelTest, RobsTheRichestFirst) {
    enter();
    answer("GuildBoss_getTargetList", R"({"guildBossUserList":[
        {"userId":1,"guildId":8,"dmgForRobBase":1000,"dmgForRob":99},
        {"userId":2,"guildId":8,"dmgForRobBase":1000,"dmgForRob":100,"robBlood":1},
        {"userId":3,"guildId":9,"dmgForRobBase":2009,"dmgForRob":900}]})");
    auto worth = &GuildBossUserBasic::getDamageForRobSuccess;
    // The order follows what a robbery brings, greatest first. The declared users are those of
    // target guild 8, so user 3 of guild 9 is left out there.
    EXPECT_THAT(byUser(guildBoss()->getAttackTargets(), worth),
                ElementsAre(Pair(3, 250), Pair(2, 150), Pair(1, 50)));
    EXPECT_THAT(byUser(guildBoss()->getDeclaredUsers(), worth), ElementsAre(Pair(2, 150), Pair(1, 50)));

    auto* target = guildBoss()->getDeclaredUsers()->at<GuildBossUserBasic>(0);
    // The target has to be set each time, because the answer clears it. His robBlood falls from 1
    // to 0 in the first round and stays at 0 in the second; the 2 in the answer is not written to
    // him, but DmgForRob is.
    for (int i = 0; i < 2; ++i) {
        guildBoss()->setRobTarget(target);
        answer("GuildBoss_rob", R"({"robDmg":150,"isWin":true,"DmgForRob":3,"robBlood":2})");
        EXPECT_THAT(posts(), ElementsAre("start battle"));
        EXPECT_EQ(target->getRobBlood(), 0u);
    }
    EXPECT_EQ(target->getDamageForRob(), 3u);
    EXPECT_EQ(guildBoss()->getRobTarget(), nullptr);
    EXPECT_EQ(guildBoss()->getRobResult()->getRobDamage(), 150);

    answer("GuildBoss_robSettle", R"({"dmgOld":100,"dmg":-5})");
    EXPECT_FALSE(guildBoss()->getRobResult()->getIsWin());
    EXPECT_EQ(guildBoss()->getRobResult()->getRobDamage(), -1);
}

TEST_F(GuildBossModelTest, RanksAndRescuesTheMembers) {
    answer("Guild_get", R"({"guild":{"id":5,"arUser":[{"uid":1},{"uid":2}]}})");
    auto fought = [](unsigned id) {
        return guilds()->getGuildUserBasicsByUserId(id)->getGuildJoinBossState();
    };
    // Before the boss data is there, nobody can have missed the fight. Afterwards an entry without
    // damage counts as missed, and the 5 of member 2 as fought.
    EXPECT_EQ(fought(2), guild::kBossNotBegun);
    enter();
    EXPECT_EQ(fought(1), guild::kBossMissed);
    EXPECT_EQ(fought(2), guild::kBossFought);
    // Equal counts share a rank and use up the next one: 9 rescues are first, both members with 4
    // are second, and the one with 2 is fourth.
    EXPECT_THAT(byUser(guildBoss()->getRescueRank(), &GuildBossUserBasic::getRescueRank),
                ElementsAre(Pair(3, 1), Pair(1, 2), Pair(7, 2), Pair(2, 4)));

    // The player, 7, is left out of the wounded, and rescuing 1 removes him, so 3 and 99 remain.
    // 99 is not among the known members, so his basic info is null and a reader has to check it.
    answer("GuildBoss_getWoundedList", R"({"woundeds":[{"uid":7},{"uid":1},{"uid":3},{"uid":99}]})");
    answer("GuildBoss_rescue", "{}", R"({"wounded":1,"all":false})");
    EXPECT_THAT(posts(), ElementsAre("show drops"));
    eng::Array* wounded = guildBoss()->getWoundedUsers();
    ASSERT_EQ(wounded->count(), 2u);
    EXPECT_EQ(wounded->at<GuildWoundedUser>(0)->getBasicInfo()->getRescueCount(), 9u);
    EXPECT_EQ(wounded->at<GuildWoundedUser>(1)->getBasicInfo(), nullptr);
    answer("GuildBoss_rescue", "{}", R"({"wounded":0,"all":true})");
    EXPECT_TRUE(wounded->empty());

    // Besides showing the tip, this refusal fetches the wounded again, since the list held here is
    // outdated.
    refuse("GuildBoss_rescue", "3531");
    EXPECT_THAT(tips(), ElementsAre("That member has been rescued already."));
    EXPECT_THAT(sent(), ElementsAre(R"(GuildBoss_getWoundedList {"gid":5})"));
}

TEST_F(GuildBossModelTest, TheOwnSettlementCountsAfterItsDate) {
    GuildBossAllResult* result = guildBoss()->getAllResult();
    // The player's part counts once the clock is past its date: for kNoon itself 0 and 5 are
    // given, and one second earlier is enough. Robbed damage is subtracted, 40 - 41 = -1. For the
    // guild, 3000000000 + 100 needs a signed type wider than 32 bits.
    for (unsigned date : {kNoon, kNoon - 1}) {
        answer("GuildBoss_dailySettle", eng::format(R"({"myGuild":{"dmgDaily":3000000000,"robDmgDaily":-100},
            "myDmg":{"date":%u,"dmgDaily":40,"robDmgDaily":41,"rob_blood":1}})",
                                                    date));
        EXPECT_EQ(result->getDamageAllSelf(), date < kNoon ? -1 : 0);
        EXPECT_EQ(result->getYesterdayBlood(), date < kNoon ? 1u : 5u);
        EXPECT_EQ(result->getDamageAllGuild(), 3'000'000'100);
    }
}

TEST_F(GuildBossModelTest, PollsNoticesWhileThePageShows) {
    enter();
    guildBoss()->setDragonShowing(true);
    // The player is Ash. His own notice of type 1 is left out, and his rescue goes into a queue of
    // its own, so Plum's is the only one in the other. Reading a notice takes it off the queue,
    // which is why the caller gets a reference to hold.
    answer("GuildBoss_getNotice", R"({"guildBossNotices":[{"name":"Ash","args":{"type":1}},
        {"name":"Ash","args":{"type":2}},{"name":"Plum","args":{"type":1,"dmg":8}}]})");
    EXPECT_EQ(guildBoss()->topRescueNoticeRetained()->getType(), kNoticeOwnRescue);
    EXPECT_EQ(guildBoss()->topNoticeRetained()->getDamage(), 8u);
    EXPECT_EQ(guildBoss()->topNoticeRetained().get(), nullptr);

    // The next poll is due ten seconds after the answer and carries the time at which that answer
    // came.
    pass(9);
    EXPECT_THAT(sent(), IsEmpty());
    pass(2);
    EXPECT_THAT(sent(), ElementsAre(R"(GuildBoss_getNotice {"gid":5,"time":1700049600})"));
    // Polling has to go on after a refusal as well as after a request that never gets an answer.
    refuse("GuildBoss_getNotice", "8010");
    pass(11);
    EXPECT_THAT(sent(), SizeIs(1)) << "after a refusal";
    pass(11);
    EXPECT_THAT(sent(), SizeIs(1)) << "after a lost request";
    answer("GuildBoss_getNotice", "{}");
    answer("GuildBoss_getNotice", "{}");

    // Hiding and showing the page must not shorten the wait: after 4 seconds nothing is sent,
    // after 11 there is one request. While the page is hidden the polling rests.
    pass(4);
    guildBoss()->setDragonShowing(false);
    guildBoss()->setDragonShowing(true);
    guildBoss()->syncNotices();
    EXPECT_THAT(sent(), IsEmpty());
    pass(7);
    EXPECT_THAT(sent(), SizeIs(1)) << "the page came back too early";
    guildBoss()->setDragonShowing(false);
    answer("GuildBoss_getNotice", "{}");
    pass(60);
    EXPECT_THAT(sent(), IsEmpty());
}

}  // namespace
