/*
 * Drives the guild model as a client session would: a test hands it server answers, refusals and
 * clock changes, then checks its getters, the events it posts and the requests it sends. Many
 * tests start from join(), which loads one guild with four members, and apply smaller answers on
 * top, so they depend on the numbers given there. Reading posts() or sent() empties it, so an
 * expectation covers what came since the last reading. Changing the order of such calls changes
 * what a test proves.
 */
#include "model/guild/GuildModel.h"

#include "common/Scripts.h"
#include "core/Format.h"
#include "core/Values.h"
#include "script_bridge/LuaModules.h"
#include "support/ModelTest.h"
#include "utils/TimeUtil.h"

using namespace guild;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class GuildModelTest : public ModelTest {
protected:
    // kNoon is 12:00 UTC, so the UTC day begins 43200 seconds earlier. A week is the absence that
    // lets somebody else step in for the leader.
    static constexpr unsigned kMidnight = kNoon - 43'200, kWeek = 604'800;

    GuildModelTest() { give(R"({"user":{"uid":7,"name":"Ash"}})"); }

    GuildUser* self() { return guilds()->getSelfInfo(); }
    GuildInfo* info() { return guilds()->getGuildInfo(); }
    GuildUserBasics* member(unsigned id) { return guilds()->getGuildUserBasicsByUserId(id); }

    /// Guild 5 has the members 1, 2, 3 and the player, 7. All of them have logged in at noon.
    void join(unsigned leader = 1, unsigned assistant = 2) {
        // The contributions 900, 500, 300 and 100 all differ, so the order of the members is
        // definite. The guild is one second younger than midnight, and 99 in selList belongs to no
        // member.
        answer("Guild_get", eng::format(R"({
            "guild":{"id":5,"name":"Cranes","lv":2,"con_value":1500,"leader_id":%u,"assis_2":%u,"create_ts":%u,
                "king_lv":2,"king_con_value":150000,"knight_lv":1,"knight_con_value":20,"arUser":[
                {"uid":7,"con_value":300,"con_lv":2,"last_login_ts":1700049600},
                {"uid":1,"con_value":900,"con_lv":0,"last_login_ts":1700049600,"lid":103,"ldid":4},
                {"uid":2,"con_value":100,"con_lv":2,"last_login_ts":1700049600,"lid":104},
                {"uid":3,"con_value":500,"con_lv":3,"last_login_ts":1700049600}]},
            "guildUser":{"uid":7,"gid":5,"con_value":300,"remain_con_value":80,"con_lv":2,"ques_id":4,
                "king_times":2},
            "guildMall":{"refresh_count":2,"items":[3,8],"exchange_members":[1]},
            "guildElite":{"openTime":1700100000,"selList":[3,99]}})",
                                        leader, assistant, kMidnight + 1));
    }

    /// "id title position" of each.
    static std::vector<std::string> roster(eng::Array* members) {
        std::vector<std::string> lines;
        for (auto* it : members->each<GuildUserBasics>())
            lines.push_back(
                eng::format("%u %s %u", it->getUserId(), it->getKnighthoodName(), it->getPosition()));
        return lines;
    }

    std::vector<unsigned> listed() {
        std::vector<unsigned> ids;
        for (auto* it : guilds()->getGuildList()->each<GuildBasics>()) ids.push_back(it->getGuildID());
        return ids;
    }

    std::vector<std::string> noticeNames(GuildNoticeType type) {
        std::vector<std::string> names;
        for (auto* it : guilds()->getGuildNoticeByType(type)->each<GuildNotice>())
            names.push_back(it->getUserName());
        return names;
    }
};

TEST_F(GuildModelTest, ReadsTheOwnGuildAndPostsOnceAllIsThere) {
    listen(guilds(), "guild get", "guild tree", "guild mall refresh");
    join();
    // The tree and the mall are posted before the guild itself, so whoever waits for "guild get"
    // finds both filled in.
    EXPECT_THAT(posts(), ElementsAre("guild tree", "guild mall refresh", "guild get"));
    EXPECT_THAT(sent(), IsEmpty());
    // The order follows the contribution. In this list the title comes from con_lv, so the
    // player's 2 reads Disciple, while his own record works it out from the 300 he has given.
    EXPECT_THAT(roster(guilds()->getGuildUser()),
                ElementsAre("1 Leader 3", "3 Swordhand 1", "7 Disciple 1", "2 Disciple 2"));
    // Where both are sent, ldid 4 takes precedence over lid 103. Member 2 has no ldid and shows
    // his lid.
    EXPECT_EQ(member(1)->getAvatarId(), 4000u);
    EXPECT_EQ(member(2)->getAvatarId(), 104u);

    // 300 is just the total of the third knighthood; the fourth begins at 700.
    EXPECT_EQ(self()->getKnighthoodName(), "Swordhand");
    EXPECT_EQ(self()->getNextExp(), 400u);
    // king_times is 2, so this is the price of the third gift. After midnight the count starts
    // again and a gift costs 10000, although no answer has come; the value has to be worked out
    // when it is read.
    EXPECT_EQ(self()->getCoinsNeeded(), 30000u);
    EXPECT_EQ(info()->getContributionLevel(), 500u);
    EXPECT_EQ(info()->getContributionNext(), 2000u);
    EXPECT_TRUE(info()->getIsCreatedToday());
    setServerTime(kMidnight + 86'400);
    EXPECT_FALSE(info()->getIsCreatedToday()) << "nothing was heard since";
    EXPECT_EQ(self()->getCoinsNeeded(), 10000u);
    setServerTime(kNoon);
    EXPECT_EQ(guilds()->getTreeOverlord()->getItemCountRest(), 150000u);
    EXPECT_EQ(guilds()->getTreeChivalry()->getItemCountRest(), 30u);
    EXPECT_EQ(guilds()->getGuildQuestion()->answer2Str, "Three");
    EXPECT_EQ(guilds()->getGuildWarTs(), 1700100000u);
    EXPECT_TRUE(member(3)->getSelected());
    EXPECT_FALSE(member(7)->getSelected());

    answer("Guild_get", R"({"guild":{"id":5}})");
    EXPECT_EQ(guilds()->getGuildWarTs(), 1700100000u);
    answer("Guild_dealApply", R"({"guild":{"arUser":[{"uid":7},{"uid":3},{"uid":9}]}})",
           R"({"id":1,"act":1})");
    EXPECT_TRUE(member(3)->getSelected()) << "picked for the war, also among new members";
    // A new selList replaces the earlier picks as a whole: 3 loses the mark, and 9, who came with
    // the last member list, gets it.
    answer("Guild_get", R"({"guildElite":{"selList":[9]}})");
    EXPECT_FALSE(member(3)->getSelected());
    EXPECT_TRUE(member(9)->getSelected());
}

TEST_F(GuildModelTest, ASignInCountsForTheDayOfTheServersZone) {
    // In POSIX notation CST-8 lies eight hours east of UTC. kNoon is 20:00 there, so the local day
    // began 20 hours before it, at kMidnight minus 8 hours.
    TimeUtil::init("CST-8");
    const unsigned midnight = kMidnight - 8 * 3600;
    // A sign-in at the exact second of midnight does not count for the new day, one second later
    // it does. The last two rows keep the sign-in and move the clock across the next midnight.
    const struct {
        unsigned now, signedAt;
        bool isSigned;
    } cases[] = {{kNoon, midnight, false},
                 {kNoon, midnight + 1, true},
                 {midnight + 86'399, kNoon, true},
                 {midnight + 86'400, kNoon, false}};
    for (auto [now, signedAt, isSigned] : cases) {
        setServerTime(now);
        answer("Guild_get", eng::format(R"({"guildUser":{"sign_ts":%u}})", signedAt));
        EXPECT_EQ(self()->getIsSigned(), isSigned) << now << " " << signedAt;
    }
}

TEST_F(GuildModelTest, GainsAreNotedAndANewLevelIsFetched) {
    join();
    // Even an empty first page makes the ranking known. The sign-in below raises the guild from
    // 1500 to 1510, which makes the ranking outdated.
    answer("Guild_getList", "{}", R"({"id":0})");
    answer("Guild_sign", R"({"guild":{"lv":2,"con_value":1510},"guildUser":{"sign_ts":9,"con_value":320}})");
    EXPECT_EQ(member(7)->getContribution(), 320u) << "the members' ranking tells the same";
    EXPECT_FALSE(guilds()->getIsRankingKnown());
    // sign_ts 9 lies in 1970, so the mark comes from the successful sign-in itself and not from
    // comparing days.
    EXPECT_TRUE(self()->getIsSigned());
    EXPECT_EQ(self()->getContributionAdded(), 20u);
    EXPECT_EQ(info()->getContributionAdded(), 10u);
    EXPECT_EQ(self()->getRemainContribution(), 80u);

    // With res 0 the question is closed and its time is noted, but con_value 999 is not taken
    // over.
    answer("Guild_ques", R"({"res":0,"guildUser":{"ques_ts":55,"con_value":999}})");
    EXPECT_EQ(self()->getQuestionID(), 0u);
    EXPECT_EQ(self()->getLastAnswer(), 55u);
    EXPECT_EQ(self()->getContribution(), 320u);
    EXPECT_THAT(sent(), IsEmpty());

    // The guild level jumps from 2 to 10, which triggers one Guild_get. With 3000 the player
    // passes the leader's 900 and moves to the front. No higher title or level follows, so the
    // values that lead to the next one are 0.
    answer("Guild_ques", R"({"res":1,"guild":{"lv":10,"con_value":130000},"guildUser":{"con_value":3000}})");
    EXPECT_THAT(sent(), ElementsAre("Guild_get {}"));
    EXPECT_EQ(guilds()->getGuildUser()->at<GuildUserBasics>(0), member(7));
    EXPECT_EQ(self()->getKnighthoodName(), "Elder");
    EXPECT_EQ(self()->getNextExp(), 0u);
    EXPECT_EQ(info()->getContributionLevel(), 0u);
    EXPECT_EQ(info()->getContributionNext(), 0u);
}

TEST_F(GuildModelTest, NoticesKeepTheNewestAndEscapeNames) {
    EXPECT_EQ(guilds()->getGuildNoticeByType(GuildNoticeTypeNone), nullptr);
    join();
    // Null means not yet known, unlike an empty list. Of the two calls so far only one leads to a
    // request.
    EXPECT_EQ(guilds()->getGuildNoticeByType(GuildNoticeTypeNone), nullptr);
    EXPECT_THAT(sent(), ElementsAre(R"(Guild_getNotice {"type":0})"));
    answer("Guild_getNotice", R"({"guildNotices":[{"type":4,"name":"a"},{"type":9,"name":"no text"},
        {"type":1,"name":"b"},{"type":3,"name":"c"},{"type":4,"name":"d"}]})");
    // Type 0 gathers notices of different types. The unknown type 9 is dropped on reading, while a
    // list from the server keeps all its four valid entries.
    EXPECT_THAT(noticeNames(GuildNoticeTypeNone), ElementsAre("a", "b", "c", "d"));

    auto gift = R"({"guild":{"king_con_value":180000},"guildUser":{"king_times":5,"knight_times":1},
        "notice":{"type":2,"name":"[b]","args":{"value":30,"num":30999}}})";
    answer("Guild_upgradeTree", gift);
    // A notice that comes with a gift goes to the front, and the list is then cut to three, so c
    // and d fall out.
    EXPECT_THAT(noticeNames(GuildNoticeTypeNone), ElementsAre("[b]", "a", "b"));
    // The brackets in a player's name are escaped, or [b] would be read as markup. 30999 is cut
    // down to 30 thousand, not rounded up.
    EXPECT_EQ(guilds()->getGuildNoticeByType(GuildNoticeTypeNone)->at<GuildNotice>(0)->getMarquee(),
              R"([color=ffffd060]\[b\][/color] gave 30 thousand silver: +30 contribution)");
    EXPECT_EQ(self()->getCoinsNeeded(), 0u);
    EXPECT_EQ(self()->getChivalry(), 1u);

    // An answer without notices counts as an empty list, and is not asked for again.
    EXPECT_THAT(sent(), ElementsAre(R"(Guild_getNotice {"type":2})"));
    answer("Guild_getNotice", "{}");
    for (int i = 0; i < 3; ++i) answer("Guild_upgradeTree", gift);
    EXPECT_EQ(noticeNames(GuildNoticeTypeOverlord).size(), 2u);
    EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(GuildModelTest, TheOverlordCountFallsOnlyWithAnotherGuild) {
    join();
    GuildTree* tree = guilds()->getTreeOverlord();
    // 5e9 does not fit into 32 bits, so the count has to be wider. The smaller 10 that follows for
    // the same guild is ignored, and the rest stops at 0 instead of wrapping below it.
    answer("Guild_upgradeTree", R"({"guild":{"king_con_value":5e9}})");
    answer("Guild_upgradeTree", R"({"guild":{"king_con_value":10}})");
    EXPECT_EQ(tree->getItemCount(), 5'000'000'000u);
    EXPECT_EQ(tree->getItemCountRest(), 0u);

    // With another guild id the count may fall. Level 1 ends at 100000, so 10 leaves 99990. The
    // chivalry tree is absent from the answer and goes to 0 instead of keeping the former guild's
    // 20.
    answer("Guild_get", R"({"guild":{"id":6,"king_lv":1,"king_con_value":10}})");
    EXPECT_EQ(tree->getItemCountRest(), 99'990u);
    EXPECT_EQ(guilds()->getTreeChivalry()->getItemCount(), 0u);
}

TEST_F(GuildModelTest, TheLeaderAppointsExpelsAndHandsOver) {
    join(7);
    EXPECT_EQ(self()->getKnighthoodName(), "Leader");
    // pid 2 appoints member 3, who gets the first assistant place because member 2 holds the
    // second. pid 0 expels 2 and thereby frees his place.
    answer("Guild_position", "{}", R"({"user":3,"pid":2})");
    answer("Guild_position", "{}", R"({"user":2,"pid":0})");
    EXPECT_EQ(info()->getAssistant1(), 3u);
    EXPECT_EQ(info()->getAssistant2(), 0u);

    // pid 3 hands over the lead. The new leader gives up his assistant place, and the player
    // becomes a plain member with the title for 300 again. Member 1 has con_lv 0 and thus no
    // title, hence the gap in his text.
    answer("Guild_position", "{}", R"({"user":3,"pid":3})");
    EXPECT_THAT(roster(guilds()->getGuildUser()), ElementsAre("1  1", "3 Leader 3", "7 Swordhand 1"));
    EXPECT_EQ(info()->getLeaderID(), 3u);
    EXPECT_EQ(info()->getAssistant1(), 0u);
    EXPECT_EQ(self()->getPosition(), GuildPositionMember);
}

TEST_F(GuildModelTest, AnAssistantChangesPlacesWithAnAbsentLeader) {
    join(1, 7);
    // The leader must have been away for more than a week; exactly 604800 seconds are not enough.
    // The first row puts the clock before his login, where an unsigned difference would wrap into
    // a huge absence.
    const std::pair<unsigned, bool> cases[] = {
        {kNoon - 5, false}, {kNoon + kWeek, false}, {kNoon + kWeek + 1, true}};
    for (auto [now, canReplace] : cases) {
        setServerTime(now);
        EXPECT_EQ(guilds()->canReplaceBoss(), canReplace) << now;
    }
    EXPECT_EQ(guilds()->guildUserCanReplace(), GuildModel::kMayReplace);

    // The two swap places: the former leader takes over the second assistant place from the
    // player. newConLv is meant for him, and 4 makes him a Veteran.
    answer("Guild_substitute", R"({"newConLv":4})");
    EXPECT_THAT(roster(guilds()->getGuildUser()),
                ElementsAre("1 Veteran 2", "3 Swordhand 1", "7 Leader 3", "2 Disciple 1"));
    EXPECT_EQ(info()->getAssistant2(), 1u);
    EXPECT_EQ(info()->getLeaderID(), 7u);
    EXPECT_EQ(self()->getPosition(), GuildPositionPresident);
    EXPECT_EQ(self()->getNextExp(), 0u) << "no title is left to him";
}

TEST_F(GuildModelTest, AMemberComesAfterActiveAssistantsAndGreaterGivers) {
    join();
    // The leader comes without a login time and counts as absent, so the others decide. Result 2
    // means that an active assistant goes first, 3 that an active member with more contribution
    // does, here 500 against 300, and 1 that the player may step in. For these two an absence of
    // exactly a week is enough.
    const struct {
        unsigned assistantAway, rivalAway;
        int result;
    } cases[] = {{kWeek - 1, kWeek, 2}, {kWeek, kWeek - 1, 3}, {kWeek, kWeek, 1}};
    for (auto [assistantAway, rivalAway, result] : cases) {
        answer("Guild_dealApply", eng::format(R"({"guild":{"arUser":[{"uid":1,"con_value":900},
            {"uid":2,"last_login_ts":%u},{"uid":3,"con_value":500,"last_login_ts":%u},
            {"uid":7,"con_value":300,"last_login_ts":%u}]}})",
                                              kNoon - assistantAway, kNoon - rivalAway, kNoon));
        EXPECT_EQ(guilds()->guildUserCanReplace(), result);
    }
}

TEST_F(GuildModelTest, TellsHowLongAMemberHasBeenAway) {
    join();
    // Minutes turn into hours at 3600 seconds. A clock that lies before the login gives Online,
    // and so does the player's own entry in each row.
    const std::pair<unsigned, const char*> cases[] = {
        {kNoon - 60, "Online"}, {kNoon + 3599, "Minutes ago"}, {kNoon + 3600, "Hours ago"}};
    for (auto [now, words] : cases) {
        setServerTime(now);
        EXPECT_EQ(guilds()->getLastLoginDescByInveter(member(3)), words);
        EXPECT_EQ(guilds()->getLastLoginDescByInveter(member(7)), "Online");
    }
}

TEST_F(GuildModelTest, PagesSearchesAndApplications) {
    answer("Guild_getList", R"({"guildApplys":[{"gid":2}],"guildBasics":[{"id":1},{"id":2}]})",
           R"({"id":0})");
    // The id in the request is where the page begins: 2, after the two guilds already listed. The
    // same page arriving twice must not list guild 3 twice.
    for (int repeat = 0; repeat < 2; ++repeat)
        answer("Guild_getList", R"({"guildApplys":[{"gid":2}],"guildBasics":[{"id":3}]})", R"({"id":2})");
    EXPECT_THAT(listed(), ElementsAre(1, 2, 3));
    EXPECT_TRUE(guilds()->getGuildList()->at<GuildBasics>(1)->getIsApplied());

    // act 1 applies and act 0 withdraws. Withdrawing from guild 9, where no application exists,
    // changes nothing, so the one for guild 3 is left.
    answer("Guild_apply", "{}", R"({"gid":3,"act":1})");
    answer("Guild_apply", "{}", R"({"gid":2,"act":0})");
    answer("Guild_apply", "{}", R"({"gid":9,"act":0})");
    EXPECT_FALSE(guilds()->getGuildList()->at<GuildBasics>(1)->getIsApplied());
    EXPECT_EQ(guilds()->getSelfApplication()->count(), 1u);

    // The answer to a search is a bare array. It replaces the listed pages but is no ranking, so
    // the first page has to be fetched again before the ranking is known.
    answer("Guild_search", R"([{"id":3}])");
    EXPECT_THAT(listed(), ElementsAre(3));
    EXPECT_TRUE(guilds()->getGuildList()->at<GuildBasics>(0)->getIsApplied());
    EXPECT_FALSE(guilds()->getIsRankingKnown());
    answer("Guild_getList", "{}", R"({"id":0})");
    EXPECT_TRUE(guilds()->getIsRankingKnown());

    answer("Guild_applyList",
           R"({"guildApplys":[{"id":1,"fight":5},{"id":2,"fight":9},{"id":3,"fight":7}]})");
    // Accepting applicant 2 takes him off the list. Applicant 3 then comes before 1, since the
    // greater fight value goes first, 7 before 5.
    answer("Guild_dealApply", "{}", R"({"id":2,"act":1})");
    ASSERT_EQ(guilds()->getGuildApplication()->count(), 2u);
    EXPECT_EQ(guilds()->getGuildApplication()->at<GuildApplication>(0)->getApplicationID(), 3u);
}

TEST_F(GuildModelTest, AnotherGuildIsFetchedOnceAndListedByStanding) {
    guilds()->syncGuildByID(8);
    answer("Guild_details", R"({"guild":{"id":8,"leader_id":4,"assis_3":1,"arUser":[
        {"uid":1,"con_lv":2,"user_lv":10},{"uid":2,"con_lv":2,"user_lv":30},{"uid":3,"con_lv":5},{"uid":4}]}})");
    guilds()->syncGuildByID(8);
    EXPECT_THAT(sent(), ElementsAre(R"(Guild_details {"gid":8})"));
    // After the leader the higher con_lv comes first, and for equal ones the higher user_lv. Being
    // an assistant does not help: member 1 with level 10 stands behind member 2 with 30.
    EXPECT_THAT(roster(guilds()->getOtherGuildUsers(8)),
                ElementsAre("4 Leader 3", "3 Master 1", "2 Disciple 1", "1 Disciple 2"));

    join();
    answer("Guild_details", R"({"guild":{"id":5,"announcement":"Old"}})");
    answer("Guild_update", "{}", R"({"content":"New"})");
    guilds()->syncGuildByID(5);
    EXPECT_THAT(sent(), ElementsAre(R"(Guild_details {"gid":5})")) << "its leader has changed it";
}

TEST_F(GuildModelTest, TheTimedResetSparesListsThatAreShown) {
    join();
    answer("Guild_getList", R"({"guildBasics":[{"id":1}]})");
    answer("Guild_applyList", "{}");
    guilds()->setListsShown(true);
    // The data expires after 300 seconds, so 299 are too few and 301 enough. Lists on display keep
    // their entries even then; just the ranking is marked as unknown.
    pass(299);
    guilds()->syncFromServer();
    EXPECT_THAT(sent(), IsEmpty());
    pass(2);
    guilds()->syncFromServer();
    EXPECT_THAT(sent(), ElementsAre("Guild_get {}"));
    EXPECT_THAT(listed(), ElementsAre(1));
    EXPECT_NE(guilds()->getGuildApplication(), nullptr);
    EXPECT_FALSE(guilds()->getIsRankingKnown()) << "whoever looks next asks for it";
    models()->resetData();
    EXPECT_THAT(listed(), ElementsAre(1));

    guilds()->setListsShown(false);
    pass(301);
    EXPECT_THAT(listed(), IsEmpty());
    EXPECT_EQ(guilds()->getGuildApplication(), nullptr);

    // The timer does not outlive a logout.
    eng::WeakRef<GuildModel> model = guilds();
    // The weak reference shows that nothing keeps the model alive after the purge. If its timer
    // were still scheduled, the time passed below would call into a destroyed object.
    DataManager::purgeSharedDataManager();
    EXPECT_EQ(model.get(), nullptr);
    pass(301);
}

TEST_F(GuildModelTest, LosingTheGuildAsksOnceAndNotWithoutEnd) {
    join();
    listen(guilds(), "guild quit", "guildboss_error_no_guild");
    // This refusal clears the guild id and asks for the guild once. When that request is refused
    // in the same way it must not be repeated, or the two would go round without end.
    refuse("Guild_sign", "3504");
    EXPECT_EQ(self()->getGuildID(), 0u);
    EXPECT_THAT(posts(), ElementsAre("guildboss_error_no_guild"));
    EXPECT_THAT(sent(), ElementsAre("Guild_get {}"));
    refuse("Guild_get", "3504");
    EXPECT_THAT(sent(), IsEmpty());
    EXPECT_THAT(tips(), IsEmpty());

    join();
    posts();
    answer("Guild_quit", "{}");
    EXPECT_THAT(posts(), ElementsAre("guild quit"));
    answer("Guild_get", "{}");
    EXPECT_THAT(sent(), ElementsAre("Guild_get {}"));
}

TEST_F(GuildModelTest, TheShopRemembersAnExchangeThatComesWithoutIt) {
    join();
    GuildMall* mall = guilds()->getGuildMall();
    // The answer does not name the goods, so id 2 is taken from the request and joins the known 1.
    // A repeat changes nothing, and a missing remainConValue keeps the 20.
    answer("GuildMall_exchange", R"({"remainConValue":20})", R"({"exchangeId":2})");
    EXPECT_TRUE(mall->isExchanged(1) && mall->isExchanged(2));
    answer("GuildMall_exchange", "{}", R"({"exchangeId":2})");
    EXPECT_EQ(self()->getRemainContribution(), 20u);

    // Without exchange_members a refreshed shop has nothing exchanged. The count -1 is held at 0,
    // and a contribution of 0 that is really sent is taken over, unlike a missing one.
    answer("GuildMall_refresh", R"({"guildMall":{"refresh_count":-1,"items":[9]},"remainConValue":0})");
    EXPECT_FALSE(mall->isExchanged(2));
    EXPECT_EQ(mall->getRefreshCount(), 0);
    EXPECT_EQ(self()->getRemainContribution(), 0u);
    auto* goods = guilds()->getMallGoodsById(mall->getGoodIdArr()->at<eng::String>(0)->uintValue());
    EXPECT_EQ(std::tuple(goods->price, goods->type, goods->itemId, goods->count),
              std::tuple(200u, 4u, 105u, 5u));
}

TEST_F(GuildModelTest, TheLogIsSplitByDaysOfUtc) {
    // Eight hours east the three times would share one day, at 7:59:59, 8:00 and 20:00. The log
    // splits them at midnight UTC instead, with the newest day and the newest entry first.
    TimeUtil::init("CST-8");
    answer("Guild_getLogs", eng::format(R"({"guildLogs":[{"ts":%u,"type":99},
        {"ts":%u,"type":5,"params":{"old":"A","new":"B"}},{"ts":%u,"type":7,"params":{"newLv":3}}]})",
                                        kMidnight, kMidnight - 1, kNoon));
    eng::Array* days = guilds()->getGuildLog();
    ASSERT_EQ(days->count(), 2u);
    auto params = [&](int day, int entry) {
        return days->at<eng::Array>(day)->at<GuildLog>(entry)->getParams();
    };
    EXPECT_EQ(eng::as<GuildLogUpKing>(params(0, 0))->getnewlv(), 3u);
    // An entry of the unknown type 99 stays in the log but has no params, so a reader has to
    // expect null.
    EXPECT_EQ(params(0, 1), nullptr);
    EXPECT_EQ(eng::as<GuildLogChangeName>(params(1, 0))->getnewName(), "B");
}

TEST_F(GuildModelTest, ScriptsReadAndFeedIt) {
    join();
    // The script hands over JSON as text, and the call without an argument must leave the model as
    // it is. 700 is just where the title Veteran begins.
    Scripts scripts;
    luaopen_ZELK(scripts.state());
    EXPECT_THAT(scripts.run(R"(
        local guilds = DataManager:sharedDataManager():getGuildModel()
        guilds:refreshContribution('{"guildUser":{"con_value":700}}')
        guilds:refreshContribution()
        print(guilds:getGuildInfo():getName(), guilds:getTreeSkillByLevelAndType(2, 1).text,
            guilds:getTreeOverlord():getItemCount(), guilds:getPositionByType(GuildPositionAssistant)))"),
                testing::Contains("Cranes\tAttack +1%\t150000\tAssistant"));
    EXPECT_EQ(self()->getKnighthoodName(), "Veteran");
}

}  // namespace
