/*
 * Checks how the pages of the guild boss follow the clock and the server: attack from 20:00,
 * robbing from 20:30, and the end at 21:00. The constructor gives one plain state as the answer to
 * both GuildBoss_start and GuildBoss_get, and a test replaces what it needs before it calls open.
 * Many tests then move the clock with setServerTime and let a few seconds pass, since a page has
 * to notice a new phase while it is open. Others look at lost, late or refused answers and count
 * the requests sent.
 */
#include "model/guildboss/GuildBossModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/guildboss/GuildBossHealth.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

/// The clock stands at noon of the contest's day; the fight begins at 20:00.
struct GuildBossTest : FeatureTest {
    // With leader_id 0 the player does not lead the guild, which the refusal of "Declare" relies
    // on.
    GuildBossTest() {
        give(R"({"user":{"lv":50,"vip":4,"point":1000},"bossOpen":true,"bossOpenTs":1})", "System_init");
        answer("Guild_get", R"({"guild":{"id":7,"lv":3,"leader_id":0},"guildUser":{"gid":7}})");
        answer("GuildBoss_start", kState);
        answer("GuildBoss_get", kState);
        settle();
    }
    void open(unsigned hour, unsigned minute = 0) {
        setServerTime(todayAt(int(hour), int(minute)));
        game()->NavigateTo(navigation::kNavGuildBoss, true);
        settle();
    }

    static constexpr char kState[] =
        R"({"bossOpen":true,"guildBossDetail":{"guildId":7,"step":3},"guildBossUserDetail":{"uid":1}})";
};

TEST_F(GuildBossTest, TheHallShowsWhatIsOn) {
    const struct {
        unsigned hour, minute;
        const char *title, *button;
    } cases[] = {{12, 0, "Attack the boss", "Not yet"},
                 {20, 0, "Attack the boss", "Enter"},
                 {20, 30, "Rob the others", "Enter"},
                 {21, 11, "Attack the boss", "Not yet"}};
    for (auto& [hour, minute, title, button] : cases) {
        open(hour, minute);
        EXPECT_THAT(texts(), AllOf(Contains(title), Contains(button))) << hour << ":" << minute;
        // This day is selected already, and a tap on it must not take the selection away.
        tap("m_pBtnPoint2");
        EXPECT_TRUE(eng::as<MenuItem>(stage.find("m_pBtnPoint2"))->isSelected()) << "today";
        game()->NavigateTo(navigation::kNavHome, true);
    }
}

TEST_F(GuildBossTest, ThoseWhoAreTooNewMayOnlyLook) {
    refuse("GuildBoss_start", "3527");
    open(20);
    EXPECT_THAT(texts(), Contains(HasSubstr("too new in the guild")));
    tap("Cancel");
    EXPECT_FALSE(stage.find("m_pBtnCurr"));
}

TEST_F(GuildBossTest, APopupOpensAgainOnceItWasClosed) {
    open(12);
    // Closed by its own button the first time and by the back key the second. The second round
    // also proves that the popup can be opened again.
    for (int time = 0; time < 2; time++) {
        tap("m_pBtnRule");
        EXPECT_THAT(texts(), Contains("The robbing"));
        time ? pressBack() : tap("m_pCloseButton");
        EXPECT_THAT(texts(), Not(Contains("The robbing")));
    }
    tap("Declare");
    EXPECT_THAT(texts(), Contains("Only the leader and the assistants may do this."));
}

TEST_F(GuildBossTest, HitsCountWhenThePageIsLeft) {
    answer("GuildBoss_start", R"({"bossOpen":true,"guildBossDetail":{"gid":7,"step":3},
            "guildBossUserDetail":{"uid":1,"round":1,"availTimes":1,"paidTimes":3,"robBlood":3}})");
    // Five hits of 30000 make 150000, shown as 150k, and the forces then rest until 20:00:10.
    answer("GuildBoss_attackBoss",
           eng::format(R"({"cdEnd":%d,"dmgObj":[{"dmg":30000},{"dmg":30000,"critical":2},{"dmg":30000},
                                               {"dmg":30000},{"dmg":30000}]})",
                       todayAt(20, 0, 10)));
    open(20);
    tap("Enter");
    const Point button = stage.find("m_pBtnBattle")->convertToWorldSpaceAR({});
    // Two taps in a row may send one attack only, as the count of requests below confirms.
    stage.tap(button.x, button.y);
    stage.tap(button.x, button.y);
    // The page is left a tenth of a second after the attack. All five hits must be in the sum on
    // return, however many of them it had shown by then.
    stage.step(0.1f);
    pressBack();
    tap("Enter");
    EXPECT_THAT(texts(), Contains("150k"));
    EXPECT_THAT(sent("GuildBoss_attackBoss"), SizeIs(1));
    // Runs past the ten seconds of rest. The single free attack is used up, so the next one goes
    // out with isPay 1.
    pass(11);
    tap("m_pBtnBattle");
    EXPECT_THAT(sent("GuildBoss_attackBoss"), ElementsAre(R"({"isPay":0})", R"({"isPay":1})"));
    // The notification redraws the page when the clock is in the next phase already. The page must
    // still find out that its own phase is over and give way to the hall.
    setServerTime(todayAt(20, 30));
    guildBoss()->postNotification("guildboss_refresh");
    settle();
    EXPECT_TRUE(stage.find("m_pBtnCurr")) << "the page closes with its phase, also when it was just redrawn";
}

TEST_F(GuildBossTest, AfterALostAnswerTheServerSaysWhatIsLeft) {
    const std::string state = R"({"bossOpen":true,"guildBossDetail":{"gid":7,"step":3},
            "guildBossUserDetail":{"uid":1,"round":1,"availTimes":%d,"paidTimes":3}})";
    answer("GuildBoss_start", eng::format(state, 5));
    open(20);
    tap("Enter");
    // Without an answer the client cannot tell whether the attack has counted. It has to take the
    // 4 that GuildBoss_get reports and must not send the attack again.
    lose("GuildBoss_attackBoss");
    answer("GuildBoss_get", eng::format(state, 4));
    tap("m_pBtnBattle");
    tap("OK");
    EXPECT_EQ(guildBoss()->getBossSelf()->getAvailTimes(), 4u);
    EXPECT_THAT(sent("GuildBoss_attackBoss"), SizeIs(1));
}

TEST_F(GuildBossTest, ResultsAreSignedAndFollowThePhase) {
    // The result is 100 dealt less 2500 robbed, which is -2400 and keeps its sign.
    answer("GuildBoss_dailySettle", R"({"myDmg":{"dmgDaily":100,"robDmgDaily":2500,"rob_blood":0}})");
    open(12);
    tap("m_pBtnSettle");
    EXPECT_THAT(texts(), AllOf(Contains("The day's result"), Contains("-2400")));
    tap("m_pDBtnBack");
    open(20, 30);
    // The result has to be fetched the first time and is there the second time; both ways must
    // show the same popup.
    for (const char* time : {"asked for", "known already"}) {
        tap("m_pBtnPrev");
        EXPECT_THAT(texts(), IsSupersetOf({"Your result", "You are wounded: robbers find more."})) << time;
        tap("m_pConfirm");
    }
    tap("Enter");
    EXPECT_THAT(texts(), Contains("There is nobody to rob."));
}

TEST_F(GuildBossTest, TheLastFightIsTheOneThatIsOver) {
    // The robbing still runs at 20:59, so the fight that ended last is the attack on the boss. At
    // 21:00 the popup, still open, has to change over to the robbing.
    open(20, 59);
    tap("m_pBtnPrev");
    EXPECT_THAT(texts(), Contains(HasSubstr("The boss is beaten back.")));
    setServerTime(todayAt(21));
    pass(3);
    EXPECT_THAT(texts(), Contains(HasSubstr("The robbing is over.")));
}

TEST_F(GuildBossTest, ALateSettlementLeavesTheOpenPageAlone) {
    // The result is asked for and the fight page opened before the answer arrives. The late answer
    // must not lay its popup over that page, yet asking again from the hall has to work.
    answerSlowly("GuildBoss_dailySettle");
    open(20);
    for (const char* button : {"m_pBtnSettle", "m_pBtnCurr"}) {
        const Point place = stage.find(button)->convertToWorldSpaceAR({});
        stage.tap(place.x, place.y);
    }
    settle();
    EXPECT_TRUE(stage.find("m_pBtnBattle"));
    EXPECT_FALSE(game()->getTopPopup());
    pressBack();
    tap("m_pBtnSettle");
    EXPECT_THAT(texts(), Contains("The day's result"));
}

TEST_F(GuildBossTest, OpenResultsAndRankingsFollowThePhase) {
    const struct {
        unsigned hour, minute;
        const char *button, *request, *before, *after, *shown;
    } changes[] = {
        {20, 30, "m_pBtnSettle", "GuildBoss_dailySettle", R"({"myDmg":{"dmgDaily":100}})",
         R"({"myDmg":{"dmgDaily":7700}})", "7700"},
        {21, 0, "m_pBtnGuildInfo", "GuildBoss_guildRank",
         R"({"guildBossList":[{"guildId":1,"name":"Reeds"}]})",
         R"({"guildBossList":[{"guildId":2,"name":"Owls"}]})", "Owls"},
    };
    for (auto& [hour, minute, button, request, before, after, shown] : changes) {
        answer(request, before);
        // Opens the page one minute before the change. For 20:30 the hour stays and (30 + 59) % 60
        // gives 29; for 21:00 !minute takes an hour off and the minute becomes 59, hence 20:59.
        open(hour - !minute, (minute + 59) % 60);
        tap(button);
        EXPECT_THAT(texts(), Not(Contains(shown)));
        answer(request, after);
        // One second before the change, so that it happens while the popup is open. The popup then
        // has to ask again and show the second answer.
        setServerTime(todayAt(int(hour), int(minute)) - 1);
        pass(3);
        settle();
        EXPECT_THAT(texts(), Contains(shown)) << button;
        pressBack();
    }
}

TEST_F(GuildBossTest, NobodyIsRobbedWhileTheOwnForcesRest) {
    answer("GuildBoss_getTargetList", R"({"guildBossUserList":[{"userId":9,"uname":"Mo","robBlood":3}]})");
    open(20, 30);
    tap("Enter");
    // Sets a rest until 20:30:05 as an attack would. The first tap falls into it and sends
    // nothing; six seconds later the same tap robs.
    give(eng::format(R"({"cdEnd":%d})", todayAt(20, 30, 5)), "GuildBoss_attackBoss");
    tap("m_pBtnFight");
    EXPECT_THAT(sent("GuildBoss_rob"), IsEmpty());
    pass(6);
    tap("m_pBtnFight");
    EXPECT_THAT(sent("GuildBoss_rob"), SizeIs(1));
}

TEST_F(GuildBossTest, TheHallLearnsWhomTheLotHasChosen) {
    open(18, 59);
    EXPECT_THAT(texts(), Contains("nobody yet"));
    answer("GuildBoss_get", R"({"guildBossDetail":{"gid":7,"step":3,"target":4,"targetName":"Reeds"}})");
    setServerTime(todayAt(19));
    // Something else draws the hall first.
    guildBoss()->postNotification("guildboss_refresh");
    pass(2);
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("Reeds"), Not(Contains("nobody yet"))));
}

TEST_F(GuildBossTest, APhoneThatHasSleptOverTheLotLearnsOfItToo) {
    open(18, 59);
    answer("GuildBoss_get", R"({"guildBossDetail":{"gid":7,"step":3,"target":4,"targetName":"Reeds"}})");
    // The clock leaps over 19:00, 20:00 and 20:30 at once, so the hall cannot count on being awake
    // at the moment of the lot.
    setServerTime(todayAt(20, 31));
    pass(2);
    settle();
    EXPECT_THAT(texts(), Contains("Reeds"));
}

TEST_F(GuildBossTest, OnlyItsOwnBattlesLeadToTheRobPage) {
    open(20, 30);
    game()->NavigateTo(navigation::kNavGuild, true);
    settle();
    // The player has gone on to the guild page, so the battle that ends here is none of the boss
    // page's. Opening that page again must show its hall and not the page for robbing.
    postToGame("end battle");
    settle();
    open(20, 30);
    EXPECT_THAT(texts(), AllOf(Contains("Rob the others"), Not(Contains("The robbing"))));
}

TEST_F(GuildBossTest, ANoticeClosesItself) {
    auto notice = eng::create<GuildBossHealth>();
    // An empty notice is enough, as the test is about closing alone. It is shown without a page
    // around it, so it has to remove itself.
    notice->setNotice(eng::create<guildboss::GuildBossNotice>());
    show(notice);
    tap("SN_ui/kit/close.png");
    EXPECT_FALSE(notice->isRunning());
}

}  // namespace
