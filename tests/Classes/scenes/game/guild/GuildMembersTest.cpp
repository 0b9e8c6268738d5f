/*
 * Plays the members page of a guild against canned server answers: which actions a row offers,
 * whom a request names, who may take over the guild, and how applications and the ranks of the
 * boss are handled. The fixture keeps the guild in members and assistants; a test changes these
 * and calls tell, which turns them into one Guild_get answer and fetches it. open goes on from
 * there to the page itself. What the client has asked of the server is read back with sent, which
 * gathers over a whole test.
 */
#include "MemberRows.h"
#include "model/guild/GuildModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

constexpr char kApplications[] = "SN_ui/banghui/banghui_btn_txt_shenqing.png";
constexpr int kDay = 24 * 3600;

struct GuildMembersTest : FeatureTest {
    struct Person {
        int uid;
        const char* name;
        int level, contribution = 0, daysAway = 0;
    };

    /// Ann leads, Bo and Cai are her assistants, and the player is one of the five.
    std::vector<Person> members{
        {1, "Ann", 40}, {2, "Bo", 30}, {3, "Cai", 20}, {4, "Dan", 15}, {5, "Eve", 10}};
    // The uids sent as assis_1 to assis_3; the 0 leaves the third place vacant.
    int assistants[3] = {2, 3, 0};

    // Fetches the guild anew without leaving the page that is open, so a test can change the guild
    // under the player's hands. Logins count back from kNoon: six days away gives noon less 518400
    // seconds.
    void tell(int own) {
        give(eng::format(R"({"user":{"uid":%d,"lv":20}})", own));
        std::string told;
        for (const Person& member : members)
            told += eng::format(
                R"(%s{"uid":%d,"name":"%s","user_lv":%d,"con_value":%d,"con_lv":%d,"last_login_ts":%d})",
                told.empty() ? "" : ",", member.uid, member.name, member.level, member.contribution,
                member.uid == 1 ? 0 : 1, int(kNoon) - member.daysAway * kDay);
        answer("Guild_get", eng::format(R"({"guild":{"id":7,"lv":3,"leader_id":1,"assis_1":%d,"assis_2":%d,
                "assis_3":%d,"arUser":[%s]},"guildUser":{"gid":7,"uid":%d}})",
                                        assistants[0], assistants[1], assistants[2], told, own));
        gameServer()->guildGet();
        settle();
    }
    // Goes by way of the home page, so that the guild page is entered anew even when it is open
    // already.
    void open(int own) {
        tell(own);
        game()->NavigateTo(navigation::kNavHome, true);
        game()->NavigateTo(navigation::kNavGuild, true);
        settle();
        tap("Members");
    }
    // The leading colons are needed, since this method hides the free function of the same name.
    void unfold(const char* name) {
        ::unfold(stage, name);
        settle();
    }
    /// What the unfolded row offers.
    std::string offers() const {
        // Searches the whole screen, so the result belongs to one member just while a single row
        // is unfolded. The order is that of the list below, not that of the buttons on the screen;
        // with nothing unfolded the string is empty.
        std::string found;
        const auto seen = texts();
        for (const char* action : {"Line-up", "Write", "Promote", "Demote", "Expel", "Leave", "Take over",
                                   "Hand over", "Dissolve"})
            if (std::ranges::count(seen, action)) found += std::string(found.empty() ? "" : ", ") + action;
        return found;
    }
};

TEST_F(GuildMembersTest, EachRowOffersWhatThePlayerMayDo) {
    const struct {
        int own;
        const char *member, *offers;
    } cases[] = {
        {1, "Ann", "Hand over, Dissolve"},
        {1, "Bo", "Line-up, Write, Demote, Expel"},
        {1, "Dan", "Line-up, Write, Promote, Expel"},
        {2, "Ann", "Line-up, Write, Take over"},
        {2, "Bo", "Leave"},
        {2, "Cai", "Line-up, Write"},
        {2, "Dan", "Line-up, Write, Expel"},
        {4, "Ann", "Line-up, Write, Take over"},
        {4, "Dan", "Leave"},
        {4, "Eve", "Line-up, Write"},
    };
    // Uid 0 fits no case, so the first case opens the page. After that it is opened again just
    // when the player changes, at the first rows for 2 and 4.
    int own = 0;
    for (auto& row : cases) {
        if (std::exchange(own, row.own) != row.own) open(own);
        unfold(row.member);
        EXPECT_EQ(offers(), row.offers) << row.member << " to " << row.own;
        // Folded again, or its buttons would mix with those of the next case.
        unfold(row.member);
        EXPECT_EQ(offers(), "");
    }

    open(1);
    unfold("Ann");
    answer("Guild_position", R"({"guildUser":{"con_lv":2}})");
    // Ann hands the guild to Dan while her own row is unfolded. The first place stays unfolded
    // with Dan now standing in it, so the actions are those Ann has towards a leader.
    gameServer()->guildPosition(4, guild::GuildPositionPresident);
    settle();
    EXPECT_EQ(offers(), "Line-up, Write, Take over") << "Dan leads and stands first";
    // Unfolding Ann's row has to fold Dan's, or both sets of actions would be found.
    unfold("Ann");
    EXPECT_EQ(offers(), "Leave");
}

TEST_F(GuildMembersTest, ARequestNamesWhomThePlayerChoseAndNotHisRow) {
    // The level moves Dan among the others: 5 is below Eve's 10, 15 is above it again, and 50 is
    // above Ann's 40. The changes to 5 and 50 arrive between choosing Dan and confirming, when a
    // remembered row would mean somebody else.
    auto reorder = [this](int levelOfDan) {
        members[3].level = levelOfDan;
        tell(1);
    };
    open(1);
    unfold("Dan");
    tap("Write");
    tap("guild_edit_enter");
    EXPECT_THAT(texts(), Contains("Write something first."));
    type("m_pContainer", "Dan, the tea!");
    reorder(5);
    tap("guild_edit_enter");
    EXPECT_THAT(sent("Guild_msg"), ElementsAre(R"({"msg":"Dan, the tea!","user":4})"));
    EXPECT_FALSE(stage.find("guild_edit_enter"));

    reorder(15);
    tap("Promote");
    reorder(5);
    tap("OK");
    unfold("Ann");
    tap("Hand over");
    tap("guild_enter");
    EXPECT_FALSE(stage.find("OK")) << "nobody is picked";
    tap("guild_selected");
    EXPECT_TRUE(menuItemOf(stage.find("guild_selected"))->isSelected()) << "the box of Dan, the last";
    tap("guild_enter");
    reorder(50);
    tap("OK");
    EXPECT_THAT(sent("Guild_position"), ElementsAre(R"({"pid":2,"user":4})", R"({"pid":3,"user":4})"));
    EXPECT_FALSE(stage.find("guild_enter"));

    open(1);
    unfold("Ann");
    tap("Hand over");
    tap("Eve");
    tap("guild_enter");
    // Eve is picked and then gone before the OK, so the count stays at the two requests sent
    // above.
    members.pop_back();
    tell(1);
    tap("OK");
    EXPECT_EQ(sent("Guild_position").size(), 2u) << "Eve has left";
}

TEST_F(GuildMembersTest, WhoMayTakeOver) {
    const struct {
        // Each case clears one hurdle more than the one before. Six days away are too few for the
        // leader and eight are enough; the assistants are then tried in the same way, and last
        // what Dan has given.
        int leaderAway, assistantsAway, danHasGiven;
        const char* expected;
    } cases[] = {
        {6, 9, 100, "The leader has been here in the last seven days."},
        {8, 6, 100, "The assistants come first."},
        {8, 9, 40, "Another member has given more to the guild."},
        {8, 9, 100, "The leader has been away for long. Lead the guild yourself?"},
    };
    // Eve's 50 is what Dan is measured by: 40 is refused and 100 passes.
    members[4].contribution = 50;
    for (auto& row : cases) {
        members[0].daysAway = row.leaderAway;
        members[1].daysAway = members[2].daysAway = row.assistantsAway;
        members[3].contribution = row.danHasGiven;
        open(4);
        unfold("Ann");
        tap("Take over");
        EXPECT_THAT(texts(), Contains(row.expected));
    }
    // The last case leaves its question open, and nothing may be sent before the OK answers it.
    EXPECT_THAT(sent("Guild_substitute"), IsEmpty());
    answer("Guild_substitute", R"({"newConLv":3})");
    tap("OK");
    // newConLv 3 makes Dan the leader, so the unfolded row offers what a leader finds in his own.
    EXPECT_EQ(offers(), "Hand over, Dissolve");
    tap("Dissolve");
    EXPECT_THAT(texts(), Contains("A guild with other members cannot be dissolved."));
    EXPECT_THAT(sent("Guild_quit"), IsEmpty());
}

TEST_F(GuildMembersTest, ApplicationsAreAnswered) {
    answer("Guild_applyList", R"({"guildApplys":[{"id":1,"uid":8,"name":"Fu","lv":9,"fight":70},
                                                 {"id":2,"uid":9,"name":"Gao","lv":8,"fight":60}]})");
    open(5);
    tap(kApplications);
    EXPECT_THAT(texts(), AllOf(Contains("Gao"), Not(Contains("Nobody asks to join."))));
    EXPECT_FALSE(stage.find("Accept")) << "a plain member only looks";

    while (members.size() < 30) members.push_back({int(members.size()) + 10, "Other", 1});
    // The guild has 30 members now and has no more room. Bo is an assistant and sees the buttons
    // that Eve did not.
    open(2);
    tap(kApplications);
    tap("Accept");
    EXPECT_THAT(texts(), Contains("The guild is full."));
    EXPECT_THAT(sent("Guild_dealApply"), IsEmpty());
    tap("Refuse");
    EXPECT_FALSE(stage.find("Gao"));

    // With 29 members there is room, so Accept reaches the server this time. The refusal has to
    // bring both the message and a fresh list, which is empty by now.
    members.pop_back();
    tell(2);
    refuse("Guild_dealApply", "3509");
    answer("Guild_applyList", R"({"guildApplys":[]})");
    const size_t before = sent("Guild_applyList").size();
    tap("Accept");
    EXPECT_THAT(texts(), IsSupersetOf({"This player has changed his mind.", "Nobody asks to join."}));
    EXPECT_THAT(sent("Guild_dealApply"), ElementsAre(R"({"act":2,"id":2})", R"({"act":1,"id":1})"));
    EXPECT_EQ(sent("Guild_applyList").size(), before + 1);
    tap("SN_ui/banghui/banghui_btn_txt_chengyuan.png");
    EXPECT_THAT(texts(), Not(Contains("Nobody asks to join.")));
}

TEST_F(GuildMembersTest, TheRanksOfTheGuildBossAreAskedForOnceItHasBegun) {
    const auto requests = [this] { return sent("GuildBoss_memberRank").size(); };
    // This is 20:00. The clock starts five seconds earlier, so pass(3) still ends two seconds
    // before the fight and pass(10) ends eight seconds into it.
    constexpr int kStart = int(kNoon) + 8 * 3600;
    answer("GuildBoss_memberRank", R"({"guildBossUserList":[{"userId":2,"dmgDaily":90}]})");
    give(R"({"bossOpen":true,"bossOpenTs":1})", "System_init");
    setServerTime(kStart - 5);
    open(1);
    pass(3);
    EXPECT_EQ(requests(), 0u);
    pass(10);
    settle();
    EXPECT_THAT(sent("GuildBoss_memberRank"), ElementsAre(R"({"gid":7})"));
    EXPECT_THAT(texts(), IsSupersetOf({"Boss fought", "Boss missed"}));

    // Everyone has done damage now. Opening the page again must fetch this ranking, as the old one
    // would still show four members as having missed the fight.
    answer("GuildBoss_memberRank", R"({"guildBossUserList":[{"userId":1,"dmgDaily":9},
        {"userId":2,"dmgDaily":9},{"userId":3,"dmgDaily":9},{"userId":4,"dmgDaily":9},{"userId":5,"dmgDaily":9}]})");
    tap("guild_cancel");
    tap("Members");
    EXPECT_THAT(texts(), Not(Contains("Boss missed"))) << "leaders expel by it";

    // At 21:00, an hour after the start, opening the page again must send no further request.
    setServerTime(kStart + 3600);
    pass(3);
    settle();
    const size_t before = requests();
    tap("guild_cancel");
    tap("Members");
    EXPECT_EQ(requests(), before) << "the fight is over";
}

}  // namespace
