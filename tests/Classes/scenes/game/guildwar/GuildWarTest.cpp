/*
 * The guild war is walked through here by setting the server clock and tapping through the screens
 * as a player would. Two tests log in to a served account and look at what the server keeps; the
 * others run on canned answers and partly check which requests go out. Both fixtures have an
 * openWar that sets the hour and then enters the war through the guild's screen. Answers are
 * queued before the step that asks for them, so their place relative to openWar matters.
 */
#include "components/DLoadingTableView.h"
#include "model/guild/GuildModel.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

constexpr unsigned kHour = 3600, kDay = 24 * kHour;
/// The midnight before the war.
constexpr unsigned kSaturday = ServerClock::kNoon - kDay / 2 + 3 * kDay;

struct ServedGuildWarTest : ServedGameTest {
    ServedGuildWarTest() : ServedGameTest({.height = 960}) {}
    /// On that day, from its midnight on.
    void openWar(unsigned seconds) {
        setServerTime(kSaturday + seconds);
        // One test calls this several times, from whatever screen its last step left, so the way
        // in starts again at home. The seconds count from midnight here, while GuildWarTest counts
        // them from the opening at 6:00.
        game()->NavigateTo(navigation::kNavHome, true);
        game()->NavigateTo(navigation::kNavGuild, true);
        settle();
        tap("guild_war");
    }
};

TEST_F(ServedGuildWarTest, ALeaderFollowsTheWarOfHisGuild) {
    logIn(kElderPeak);
    setServerTime(kSaturday);
    restart();
    openWar(7 * kHour);
    EXPECT_THAT(texts(), Contains("Willow Banner"));
    tap("m_pBtnPrize");
    tap("All members");
    tap("Done");
    tap("m_pBtnLastWeek");
    tap("Done");
    tap("m_pBtnRule");
    tap("m_pCloseButton");

    openWar(9 * kHour);
    tap("Pick fighters");
    // The fourth tap must add nobody. Three picks, less one dropped, plus one picked again give
    // the 3 expected on the server; had the fourth counted, it would be 4.
    for (int i = 0; i < 4; i++) tap("Pick");
    tap("Drop");
    tap("Pick");
    tap("Done");
    EXPECT_EQ(onServer("return #player.guildWar.picks"), "3");

    openWar(18 * kHour + 60);
    tap("m_pBtnView");
    tap("Line-ups");
    tap("Close");
    tap("m_pMenuBack");

    openWar(23 * kHour);
    tap("Semis");
    tap("Look");
    tap("Replay");

    // On the next day the prizes have come, and the placings stand.
    setServerTime(kSaturday + kDay + 9 * kHour);
    restart();
    game()->NavigateTo(navigation::kNavGuild, true);
    settle();
    // The script returns at the first mail that mentions the war, telling whether it carries
    // rewards. Without such a mail it returns nothing, and the check fails too.
    EXPECT_EQ(
        onServer("for _, m in ipairs(player.mails) do if (m.content or ''):find('in the guild war') then "
                 "return #m.rewards > 0 end end"),
        "true");
    tap("SN_ui/banghui/war.png");
    tap("m_pBtnLastWeek");
    EXPECT_THAT(texts(), Contains("Champion"));
}

TEST_F(ServedGuildWarTest, ThePrizesReachWhoeverNeverOpensHisGuild) {
    logIn(kElderPeak);
    setServerTime(kSaturday + kDay + 9 * kHour);
    // No guild screen is opened after the clock has jumped past the war, so the mail has to come
    // without one.
    restart();
    game()->NavigateTo(navigation::kNavMail, true);
    settle();
    EXPECT_THAT(texts(), Contains(HasSubstr("in the guild war")));
}

struct GuildWarTest : FeatureTest {
    /// The player, 5, leads guild 7. The war has been open for so long.
    void openWar(unsigned seconds) {
        setServerTime(kSaturday + 6 * kHour + seconds);
        // Once the player has a guild, a further call just moves the clock and stays on the open
        // screen. That is why enterAgain taps the way into the war itself.
        if (guilds()->getSelfInfo()->getGuildID()) return;
        give(R"({"user":{"uid":5,"lv":14}})");
        answer("Guild_get", eng::format(R"({"guild":{"id":7,"lv":3,"leader_id":5,"arUser":[
                {"uid":5,"name":"Ash","con_value":9},{"uid":6,"name":"Mo","con_value":8}]},
            "guildUser":{"uid":5,"gid":7},"guildElite":{"openTime":%u,"selList":[]}})",
                                        kSaturday + 6 * kHour));
        game()->NavigateTo(navigation::kNavGuild, true);
        settle();
        tap("guild_war");
    }
    void enterAgain(unsigned seconds) {
        tap("SN_ui/banghui/hall.png");
        openWar(seconds);
        tap("guild_war");
    }
    void answerRanking(int first, int count) {
        std::string rows;
        for (int id = first; id < first + count; id++)
            rows += eng::format(R"(%s{"guildId":%d,"name":"Guild %d"})", rows.empty() ? "" : ",", id, id);
        answer("GuildElite_rank", eng::format(R"({"rank":[%s]})", rows));
    }
    void pullRanking() {
        // The list has no name to find it by, so the search starts at a label inside one of its
        // rows and climbs to the table around it.
        Node* row = stage.find("m_pBMFStar");
        while (row && !eng::as<DLoadingTableView>(row)) row = row->getParent();
        ASSERT_TRUE(row);
        auto list = static_cast<DLoadingTableView*>(row);
        stage.press(320, 300);
        stage.move(320, 340);
        // The huge offset is clamped to the end of the list's range, and 60 more pulls it beyond
        // that end. This happens between press and release, so that the list is let go while
        // overstretched.
        list->setContentOffset(list->clampedOffset({0, 1e6}) + Point(0, 60));
        stage.release(320, 340);
        settle();
    }
    /// A match of guild 7, fought or not.
    static std::string match(int round, const char* rival, bool isFought) {
        // The win list alone tells a fought match from one to come, which has three zeros. The foe
        // is named after the rival guild, so that a name left over from another match can be
        // recognised.
        return eng::format(R"({"finalNum":%d,"guildId1":7,"guildName1":"Own","guildName2":"%s","win":%s,
            "mid":[11,12,13],"leftUser":[{"name":"Ash"},{"name":"Mo"}],"rightUser":[{"name":"Foe of %s"}]})",
                           round, rival, isFought ? "[1,2,1]" : "[0,0,0]", rival);
    }
};

TEST_F(GuildWarTest, ARefusedPageOfTheRankingDoesNotHoldTheListOpen) {
    answerRanking(1, 10);
    openWar(0);
    // A refused pull must neither move the start on nor leave the list waiting, so the next pull
    // asks from 10 again. That page brings guilds 11 to 14, fewer than the ten of the first, and
    // the third pull therefore sends nothing.
    refuse("GuildElite_rank", "8010");
    pullRanking();
    answerRanking(11, 4);
    pullRanking();
    pullRanking();
    EXPECT_THAT(sent("GuildElite_rank"), ElementsAre(R"({"start":0})", R"({"start":10})", R"({"start":10})"))
        << "the second page is not full";
}

TEST_F(GuildWarTest, TheBracketOpensOnTheRoundOfTheHour) {
    answer("GuildElite_match", "{\"match\":[" + match(16, "Reeds", true) + "," + match(8, "Foxes", true) +
                                   "," + match(4, "Owls", true) + "," + match(2, "Cranes", false) + "]}");
    answerRanking(1, 2);
    openWar(2 * kHour);
    EXPECT_THAT(texts(), Contains("Guild 1")) << "the qualified guilds are still shown";
    tap("m_pBtnPoint5");
    EXPECT_TRUE(eng::as<MenuItem>(stage.find("m_pBtnPoint5"))->isSelected()) << "Saturday";
    // The edges of the rounds, in seconds since the opening: 14 hours sharp still belong to the
    // round of 16, the last second before 16 hours to the round of 8, and 16 hours sharp to the
    // round of 4. Every round has its own rival, so the name on the screen tells which one is
    // shown.
    const struct {
        unsigned seconds;
        const char* rival;
    } cases[] = {
        {2 * kHour + 1, "Reeds"}, {14 * kHour, "Reeds"}, {16 * kHour - 1, "Foxes"}, {16 * kHour, "Owls"}};
    for (auto& [seconds, rival] : cases) {
        enterAgain(seconds);
        for (const char* other : {"Reeds", "Foxes", "Owls"})
            EXPECT_EQ(stage.find(other) != nullptr, std::string(other) == rival) << other << seconds;
    }
    tap("Last 16");
    EXPECT_THAT(texts(), Contains("Reeds"));
    // Entering again drops the tab chosen by hand and returns to the current round. Two seconds
    // before 17 hours that is still the semi-final; the four seconds that follow cross the hour
    // with the screen open.
    enterAgain(17 * kHour - 2);
    EXPECT_THAT(texts(), Contains("Owls"));
    pass(4);
    settle();
    EXPECT_THAT(texts(), Contains("Cranes")) << "who stays sees the next round begin";

    // The next week begins with a ranking.
    answer("Guild_get", eng::format(R"({"guildElite":{"openTime":%u}})", kSaturday + 7 * kDay));
    guilds()->reset();
    // The clock now stands 24 hours after kSaturday, while the new openTime lies seven days after
    // it. The next war is not open yet, so the old bracket must give way to the ranking.
    enterAgain(18 * kHour);
    EXPECT_THAT(texts(), AllOf(Contains("Guild 1"), Not(Contains("Reeds"))));
}

TEST_F(GuildWarTest, TheOpenHallSeesTheBracketBegin) {
    openWar(2 * kHour - 2);
    tap("SN_ui/banghui/hall.png");
    EXPECT_FALSE(stage.find("m_pGuildWarFlash"));
    // The clock runs from two seconds before the bracket's start to two seconds after it, without
    // the hall being left.
    pass(4);
    EXPECT_TRUE(stage.find("m_pGuildWarFlash"));
}

TEST_F(GuildWarTest, AMatchKeepsNothingOfTheOneBefore) {
    answer("GuildElite_match",
           "{\"match\":[" + match(8, "Foxes", true) + "," + match(4, "Owls", false) + "]}");
    openWar(15 * kHour);
    tap("Look");
    EXPECT_THAT(texts(), AllOf(Contains("Foe of Foxes"), Contains("Replay"), Not(Contains("Line-ups"))));
    EXPECT_TRUE(stage.find("SN_ui/match/won.png"));
    pressBack();
    tap("Semis");
    tap("Look");
    EXPECT_THAT(texts(),
                AllOf(Contains("Foe of Owls"), Not(Contains("Foe of Foxes")), Not(Contains("Replay"))));
    EXPECT_FALSE(stage.find("SN_ui/match/won.png"));

    answer("GuildElite_lookFormation", R"({"LookFormations":{"left":{"name":"Ash","formation":[]}}})");
    // The second opening has to use the answer to the first, so a single request goes out for
    // both.
    for (int i = 0; i < 2; i++) {
        tap("Line-ups");
        EXPECT_TRUE(stage.find("The line-ups"));
        tap("Close");
    }
    EXPECT_THAT(sent("GuildElite_lookFormation"), SizeIs(1));

    answer("GuildElite_match", "{\"match\":[" + match(4, "Owls", true) + "]}");
    // This is one second before 16 hours after the opening. The match stays on the screen while
    // the hour passes, and must take up the new answer, in which it has been fought.
    setServerTime(kSaturday + 22 * kHour - 1);
    pass(3);
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("Foe of Owls"), Contains("Replay"))) << "it was fought meanwhile";
}

TEST_F(GuildWarTest, ARefusalLeavesTheFightersAsTheyWere) {
    answer("GuildElite_match", "{\"match\":[" + match(16, "Reeds", false) + "]}");
    openWar(3 * kHour);
    tap("Pick fighters");
    auto isPicked = [](unsigned id) { return guilds()->getGuildUserBasicsByUserId(id)->getSelected(); };
    refuse("GuildElite_selectMember", "8060");
    tap("Pick");
    EXPECT_FALSE(stage.find("Drop"));
    answer("GuildElite_selectMember", "{}");
    tap("Pick");
    EXPECT_TRUE(stage.find("Drop"));
    // Which member stands in the first row is left open: exactly one of the two must be picked.
    EXPECT_NE(isPicked(5), isPicked(6));
    tap("Drop");
    EXPECT_FALSE(stage.find("Drop"));
    EXPECT_FALSE(isPicked(5) || isPicked(6));
}

}  // namespace
