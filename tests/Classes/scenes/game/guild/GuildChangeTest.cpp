/*
 * Makes sure that nothing a player saw of one guild shows up after a move to another. Each round
 * joins a first guild, walks through its screens gathering their texts, leaves it in one of
 * several ways and then walks through the second guild in the same manner. Texts of the first
 * guild carry a common word, so one search through the gathered text finds any leftover, wherever
 * it was shown.
 */
#include "MemberRows.h"
#include "graphics/BitmapLabel.h"
#include "model/guild/GuildModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

constexpr char kNoGuild[] = "You belong to no guild.";
// Nine hours in seconds, counted from noon, which makes nine in the evening.
constexpr unsigned kEvening = 9 * 3600;

/// Whatever the former guild has told of itself names the willow.
struct GuildChangeTest : FeatureTest {
    GuildChangeTest() {
        setServerTime(kNoon + kEvening);
        give(R"({"bossOpen":true,"bossOpenTs":1})", "System_init");
        give(R"({"user":{"uid":5,"lv":14}})");
    }

    // Both arguments are put into the JSON as they are. The answer has to be set before the
    // request, since the request is what brings the guild into the model.
    void join(const char* guild, const char* gid) {
        answer("Guild_get",
               eng::format(R"({"guild":%s,"guildUser":{"gid":%s,"uid":5,"con_lv":1}})", guild, gid));
        gameServer()->guildGet();
        settle();
    }
    void joinTheWillows() {
        answer("Guild_applyList", R"({"guildApplys":[{"id":1,"uid":9,"name":"Willow Ida"}]})");
        answer("Guild_getNotice", R"({"guildNotices":[{"type":4,"name":"Willow Mo","args":{"value":5}}]})");
        answer("Guild_getList", R"({"guildBasics":[{"id":7,"name":"Willow Hall"}]})");
        answer("GuildBoss_memberRank", R"({"guildBossUserList":[{"userId":5,"dmgDaily":90}]})");
        join(R"({"id":7,"name":"Willow Hall","lv":3,"announcement":"Willow wood!","leader_id":5,"assis_1":6,
                 "arUser":[{"uid":5,"name":"Eve"},{"uid":6,"name":"Willow Mo"}]})",
             "7");
    }
    /// Its server does not tell what was told of the former.
    void joinTheReeds() {
        // With these refused, nothing overwrites what the former guild's answers left in the
        // model. Had the client kept it, it would still be shown, and the test would see it.
        for (const char* request : {"Guild_applyList", "Guild_getNotice", "GuildBoss_memberRank"})
            refuse(request, "8010");
        answer("Guild_getList", R"({"guildBasics":[{"id":9,"name":"Another"}]})");
        join(R"({"id":8,"name":"Reed Hall","lv":1,"leader_id":4,
                 "arUser":[{"uid":4,"name":"Ann"},{"uid":5,"name":"Eve"}]})",
             "8");
    }

    void see() {
        // Texts are added up over all screens, so a leftover counts even if its screen is closed
        // by the end. The test empties the string before each walk.
        for (const std::string& text : texts()) seen += text + "\n";
    }
    /// Opens all that the hall leads to, and ends with a message that is being written.
    void lookAround(const char* member) {
        see();
        for (const char* screen : {"SN_ui/banghui/banghui_tu_jianshe.png", "guild_shop", "guild_rank"}) {
            tap(screen);
            see();
            // The label is looked for on every screen but read only where it exists, so its text
            // outlives the closing of that screen.
            if (Node* place = stage.find("m_pGuildRank"))
                ownPlace = static_cast<eng::BitmapLabel*>(place)->getString();
            pressBack();
        }
        tap("Members");
        see();
        tap("SN_ui/banghui/banghui_btn_txt_shenqing.png");
        see();
        tap("SN_ui/banghui/banghui_btn_txt_chengyuan.png");
        EXPECT_FALSE(stage.find("Write")) << "no row is unfolded";
        // A member's row shows its buttons once it is unfolded, so "Write" can be tapped only
        // after this.
        unfold(stage, member);
        settle();
        tap("Write");
        see();
    }

    std::string seen, ownPlace;
};

TEST_F(GuildChangeTest, TheNextGuildShowsNothingOfTheFormer) {
    joinTheWillows();
    game()->NavigateTo(navigation::kNavGuild, true);
    settle();
    // The guild can end by quitting, by an error 3504 on some other request, or by an answer with
    // guild 0. In the last way guild 8 follows guild 7 directly, with no guildless state between
    // that could do the clearing.
    for (std::string way : {"quit", "3504", "get 0", "get 8"}) {
        SCOPED_TRACE(way);
        seen = "";
        joinTheWillows();
        lookAround("Willow Mo");
        type("m_pContainer", "Willow words");
        see();
        // First proves that the walk really meets these texts; without that, their absence later
        // would mean nothing.
        for (const char* told : {"Willow Hall", "Willow wood!", "Willow Mo[/color] signed", "Willow Ida",
                                 "Willow words", "Boss fought"})
            EXPECT_THAT(seen, HasSubstr(told));
        EXPECT_EQ(ownPlace, "1");

        answer("Guild_get", R"({"guild":{"id":0},"guildUser":{"gid":0}})");
        if (way == "quit") gameServer()->guildQuit();
        if (way == "3504") {
            refuse("Guild_sign", "3504");
            gameServer()->guildSign();
        }
        if (way == "get 0") gameServer()->guildGet();
        if (way != "get 8") {
            settle();
            EXPECT_TRUE(stage.find(kNoGuild));
        }
        joinTheReeds();
        EXPECT_FALSE(stage.find("guild_edit_enter")) << "the message was for a former fellow";
        seen = "";
        lookAround("Ann");
        EXPECT_THAT(seen, AllOf(HasSubstr("Reed Hall"), HasSubstr("Boss asleep")));
        EXPECT_THAT(seen, AllOf(Not(HasSubstr("Willow")), Not(HasSubstr("Boss fought"))));
        // The first guild's ranking held this player alone, hence place 1. The second's is
        // refused, so the old place must give way to a dash.
        EXPECT_EQ(ownPlace, "-");
    }
}

}  // namespace
