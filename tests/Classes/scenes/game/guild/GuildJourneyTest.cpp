/*
 * Plays two long guild stories on a served game, from daily duties and applications to handing
 * over, leaving, joining and founding. Each step leaves the guild in the state that the next one
 * needs, so none can be moved or dropped alone. Restarts in between make the client load its state
 * anew, which shows that the server has kept the change.
 */
#include "MemberRows.h"
#include "model/guild/GuildModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

constexpr char kMembers[] = "SN_ui/banghui/banghui_btn_txt_chengyuan.png";
constexpr char kApplications[] = "SN_ui/banghui/banghui_btn_txt_shenqing.png";
constexpr char kNoGuild[] = "You belong to no guild.";

struct GuildJourneyTest : ServedGameTest {
    GuildJourneyTest() : ServedGameTest({.height = 960}) {}

    void openGuild() {
        game()->NavigateTo(navigation::kNavGuild, true);
        settle();
    }
    void scroll(float way) {
        // The path is centred on y 500: -500 drags from 750 to 250, towards the top of the list,
        // and 400 from 300 to 700, further down.
        stage.drag({300, 500 - way / 2}, {300, 500 + way / 2}, 0.3f);
        settle();
    }
    /// Looks for the member from the top on.
    void unfold(const std::string& name) {
        // Goes up first, since an earlier search may have left the list anywhere, then down in
        // smaller steps. Both loops stop as soon as the name is found. The leading colons are
        // needed below, as this method hides the free function of the same name.
        for (int i = 0; i < 4 && !stage.find(name); ++i) scroll(-500);
        for (int i = 0; i < 6 && !stage.find(name); ++i) scroll(400);
        ::unfold(stage, name);
        settle();
    }
    void leave() {
        tap("guild_manage");
        unfold(player()->getUserName());
        tap("Leave");
        tap("OK");
        EXPECT_TRUE(stage.find(kNoGuild));
    }
};

TEST_F(GuildJourneyTest, AVeteranHandsHisGuildOnAndFoundsAnother) {
    logIn(kElderPeak);
    // Fixes the quiz question, so that the answer tapped below fits it on every run.
    onServer("player.quizQuestion = 1");
    openGuild();

    tap("SN_ui/banghui/banghui_tu_qiandao.png");
    pass(3);
    tap("SN_ui/banghui/banghui_tu_dati.png");
    tap("guild_no");
    pass(3);
    tap("OK");
    EXPECT_THAT(texts(), Not(Contains("Willow Village"))) << "that is answered";
    tap("guild_cancel");
    tap("SN_ui/banghui/banghui_tu_jianshe.png");
    tap("Give 1");
    pass(3);
    tap("Overlord");
    tap("Give");
    pass(3);
    tap("guild_cancel");
    tap("guild_shop");
    tap("Take");
    tap("OK");
    tap("guild_cancel");

    tap("guild_manage");
    tap(kApplications);
    const std::string applicant = "Moth";
    EXPECT_TRUE(stage.find(applicant));
    tap("Accept");
    tap("Accept");
    tap("Accept");
    tap(kMembers);
    unfold(applicant);
    tap("Promote");
    tap("OK");
    unfold(player()->getUserName());
    tap("Hand over");
    tap("Kite Maker");
    tap("guild_enter");
    tap("OK");
    // The three numbers are the count of members, the leader's id and the id in the third
    // assistant's place, which shows the hand-over and the promotion at once.
    EXPECT_EQ(onServer("return #player.guild.members .. ' ' .. player.guild.leader .. ' ' .. "
                       "player.guild.assistants[3]"),
              "15 49 61");
    pressBack();
    leave();

    tap("Join one");
    type("m_pBoxContainer", "kites");
    tap("Search");
    tap("Apply");
    restart();
    openGuild();
    EXPECT_THAT(texts(), Contains("Hundred Kites"));
    leave();

    // Read after leaving the second guild, so that the 500 at the end are the price of founding
    // alone.
    const uint32_t points = player()->getPoints();
    tap("Found one");
    type("m_pContainer", "Late Foxes");
    tap("guild_create");
    restart();
    openGuild();
    EXPECT_THAT(texts(), IsSupersetOf({"Late Foxes", "Leader"}));
    EXPECT_EQ(player()->getPoints(), points - 500);
}

TEST_F(GuildJourneyTest, ANewMemberTakesOverFromALeaderWhoIsLongGone) {
    logIn(kElderPeak);
    // One Lua assignment with two targets: the guild becomes nil and the applications a list with
    // a single one, to guild 6. The restart then finds the player among its members.
    onServer("player.guild, player.guildApplications = nil, { { gid = 6 } }");
    restart();
    openGuild();
    tap("guild_manage");
    unfold("Red Kite");
    tap("Take over");
    tap("OK");
    unfold("Red Kite");
    tap("Line-up");
    pressBack();
    tap("Write");
    type("m_pContainer", "Where have you been?");
    tap("guild_edit_enter");
    restart();
    openGuild();
    EXPECT_THAT(texts(), IsSupersetOf({"The Late Risers", "Leader"}));
    pass(90);
    game()->NavigateTo(navigation::kNavMail, true);
    settle();
    tap("SN_ui/youjian/youjian_btn_txt_shijian.png");
    EXPECT_THAT(texts(), Contains(HasSubstr("Red Kite of your guild writes:")));
}

}  // namespace
