/*
 * Plays the campaign through the running game against servers whose rules are Lua, so a test can
 * change a player there with onServer and watch the screen follow. A usual test logs in, prepares
 * the player on the server, opens a map by its texts, walks or fights, and compares both sides.
 * The game has its own copy of the player's values, so a server change stays unseen until the game
 * fetches or is told. Time passes only as the tests step it, which makes countdowns and effects
 * exact.
 */
#include "managers/DataManager.h"
#include "model/settlement/SettlementModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/home/FooterMenuView.h"
#include "scenes/game/pve/ExploreEffects.h"
#include "scenes/game/pve/Pve.h"
#include "scenes/game/pve/RecoverPower.h"
#include "support/AnswerLoss.h"
#include "support/ServedGameTest.h"

using namespace navigation;
using namespace testing;

namespace {

/// The order in which the servers send encounters.
enum Meeting { kNobody, kExpert, kChest, kTrader, kScroll, kRobbers, kWarrior, kBoss };

// Fixture with the campaign's moves. The helpers build on each other: openMapAfter needs
// startAfter, and fight ends in leaveBattle, which leaves any rewards for takeRewards to close.
struct CampaignTest : ServedGameTest {
    explicit CampaignTest(int height = usualHeight()) : ServedGameTest({.height = height, .hub = true}) {
        stage.setFrameTime(1 / 20.f);
    }

    /// A strong band that has won the maps up to this one.
    void startAfter(int mid, const std::string& script = "") {
        // The login comes first because the script works on its player, and the restart comes last
        // so that the game loads what the script has changed.
        logIn(kElderPeak);
        // The extra script runs after winUpTo and can therefore undo or refine parts of it. It is
        // passed as an argument, so a percent sign in it is not read as a format.
        onServer(eng::format(
            "player.maps, player.chapters = nil; require('campaign').winUpTo(player, %d); %s", mid, script));
        restart();
        openCampaign();
    }
    void openCampaign() {
        tap("SN_ui/home/img_1_n.png");
        go("SN_ui/nav/icon_103.png");
    }
    void go(std::string_view button) {
        tap(button);
        pass(1);
    }
    // Opens the map after the last won one. The chapter is looked up from that next map, so this
    // also works when mid ends a chapter: after 1005 it opens the chapter of 1006.
    void openMapAfter(int mid, const std::string& script = "") {
        startAfter(mid, script);
        go(map(mid + 1)->chapter->name);
        go(map(mid + 1)->name);
    }
    /// Brings the next older row into the wheel's centre.
    void turnWheel() {
        stage.drag({150, 490}, {150, 554}, 0.4f);
        pass(1.5);
    }
    bool sees(std::string_view target) const { return stage.find(target); }
    // Gives up after 40 quarters of a second, thus 10 seconds of game time. The assertion leaves
    // only this helper, so the calling test goes on after a failure.
    void waitFor(std::string_view target) {
        for (int turn = 0; turn < 40 && !sees(target); ++turn) pass(0.25);
        ASSERT_TRUE(sees(target)) << target;
    }
    /// Takes a step without a battle, up to the end of its effects.
    void walk(Meeting meeting = kNobody) {
        // The counter is set one short of twice the encounter's place in Meeting, so the coming
        // step meets it: kTrader is 3, which gives 5, and kBoss is 7, which gives 13. Zero makes a
        // step that meets nobody. The order of the enum must therefore stay that of the servers.
        onServer(eng::format("player.walks = %d", meeting ? 2 * meeting - 1 : 0));
        tap("Explore");
        pass(0.75);
        pass(0.5);
        pass(1.25);
    }
    void fight() {
        tap("Fight!");
        ASSERT_TRUE(game()->isInBattle());
        leaveBattle();
    }
    /// Or until the end of a battle that has none.
    void waitForSettlement() {
        // Steps a second at a time and taps the battle to move it on. The check for the button
        // comes before the tap, so that the settlement is not tapped by accident. After 200 rounds
        // it returns anyway, and leaveBattle then reports the battle that has not ended.
        for (int turn = 0; turn < 200 && game()->isInBattle(); ++turn) {
            stage.step(1);
            if (sees("Continue")) return;
            if (game()->isInBattle()) stage.tap(320, 200);
        }
    }
    void leaveBattle() {
        waitForSettlement();
        // Some battles end without a settlement, so a missing button is no failure here. What
        // counts is that the battle is over.
        if (sees("Continue")) tap("Continue");
        ASSERT_FALSE(game()->isInBattle());
        settle();
    }
    // Closes rewards that come one after another, and does nothing if there are none. Each tap has
    // to close its popup, since the loop has no other limit.
    void takeRewards() {
        while (game()->getTopPopup() && sees("OK")) tap("OK");
    }
    /// The game works out power, experience and coins by itself.
    void expectAgreement() {
        // Both sides are joined into one string in the same order, so a failure shows all five
        // values at once. Coins are narrowed to fit the format's %u.
        EXPECT_EQ(
            onServer("local u = player.user; return table.concat({u.pow, u.exp, u.coin, u.point, "
                     "u.endurance}, ' ')"),
            eng::format("%d %u %u %u %d", player()->getPower(), player()->getUserExp(),
                        uint32_t(player()->getCoins()), player()->getPoints(), player()->getEndurance()));
    }
    // Useful only while the campaign is the focus layer, so tests call it again instead of keeping
    // the pointer. It may be hidden at that time, as during a sweep.
    static Pve* campaign() { return eng::as<Pve>(game()->getFocusLayer()); }
    // The game's own record of the map, not the server's. Tests read it to see whether an answer
    // has arrived in the model.
    static pve::MapInfo* map(uint32_t mid) { return models()->getPveModel()->getMapInfo(mid); }
};

// Runs its test once for each height given to the suite, since the layout depends on it.
struct CampaignSizeTest : CampaignTest, WithParamInterface<int> {
    CampaignSizeTest() : CampaignTest(GetParam()) {}
};

}  // namespace

TEST_P(CampaignSizeTest, AMapIsExploredUpToItsBattle) {
    openMapAfter(1001);
    EXPECT_THAT(texts(), IsSupersetOf({"Boss: Wild Boar", "0/20"}));
    EXPECT_FALSE(game()->getNavigation()->isVisible());

    // Power 2, at level 50 on a map of level 2: 2 x 60 coins and 2 x 62 experience.
    walk();
    EXPECT_THAT(texts(), IsSupersetOf({"120", "124", "2/20"}));
    // The first number of the text is the chapter's pres. It is changed behind the page's back,
    // and the new VIP level must bring it to the screen.
    map(1002)->chapter->pres = 3;
    player()->raiseVipLevel(5);
    EXPECT_THAT(texts(), Contains("3/20"));
    // Puts back the 2 that the walk had earned and tells the server of the VIP level, which the
    // game had raised on its own. Otherwise the two sides would differ from here on.
    map(1002)->chapter->pres = 2;
    onServer("player.user.vip = 5");
    walk(kExpert);
    tap("Listen");
    // The result hides the battle until the band has walked up to it.
    EXPECT_FALSE(sees("Fight!"));
    // Three presses of Explore leave times at 2: the last one leads up to the battle and counts no
    // step.
    walk();
    EXPECT_EQ(map(1002)->times, 2u);
    EXPECT_FALSE(sees("Explore"));
    fight();

    EXPECT_TRUE(sees("OK"));
    takeRewards();
    pass(1);
    EXPECT_TRUE(sees("Old Mill"));
    EXPECT_TRUE(game()->getNavigation()->isVisible());
    // The won map is now the player's furthest one, which is why Old Mill has appeared in the
    // list.
    EXPECT_EQ(player()->getMid(), 1002u);
    expectAgreement();
    go("m_pBoxDrop0");
    EXPECT_TRUE(sees("Completes a fate of"));
    go("m_pCloseButton");
    EXPECT_FALSE(sees("Completes a fate of"));
    // Back goes up one level at a time: from the maps to the chapters, and from there home.
    pressBack();
    pass(1);
    EXPECT_TRUE(sees("m_pBtnChapter"));
    pressBack();
    EXPECT_EQ(game()->getCurrentFeature(), kNavHome);
}
INSTANTIATE_TEST_SUITE_P(Screens, CampaignSizeTest, Values(960, 1386));

// An effect that starts while the window of the new level is already open must push it aside, and
// the window must return once the effect is over. The walk comes first because its gains are what
// the effect shows.
TEST_F(CampaignTest, ANewLevelIsSeenAfterTheGainsOfItsStep) {
    openMapAfter(1001);
    walk();
    postToGame("user levelup");
    waitFor("Onward");
    game()->playEffect(ExploreResultEffect::create(models()->getSettlementModel()->getSettlementInfoPve()),
                       true);
    pass(0.1);
    EXPECT_FALSE(sees("Onward"));
    waitFor("Onward");
}

TEST_F(CampaignTest, AnAmbushLeadsBackIntoTheMap) {
    openMapAfter(1013);
    walk();
    // Two quiet steps bring the band to the third one, which is the ambush. That step is not taken
    // with walk, because it ends in a battle instead of effects.
    walk();
    tap("Explore");
    pass(1);
    ASSERT_TRUE(game()->isInBattle());
    leaveBattle();
    EXPECT_TRUE(sees("Explore"));
    EXPECT_TRUE(eng::as<MenuItem>(stage.find("m_pBtnProgress3"))->isSelected());
    expectAgreement();
}

TEST_F(CampaignTest, TheEndOfAChapterTellsItsStory) {
    // Four steps done put the band right before the last battle of the first chapter, so Fight! is
    // offered as soon as the map opens.
    openMapAfter(1004, "require('campaign').progress(player, require('campaign').map(1005)).times = 4");
    fight();
    takeRewards();
    pass(1);
    EXPECT_TRUE(sees("Misty Marsh"));
    // The story is logged as finished only when its dialog ends, not when it appears. Hence the
    // log is checked on both sides of endDialog.
    EXPECT_FALSE(campaign()->isLastDialog());
    EXPECT_THAT(logged(), Not(HasSubstr("after_dialog")));
    campaign()->endDialog();
    EXPECT_TRUE(campaign()->isLastDialog());
    EXPECT_THAT(logged(), HasSubstr("after_dialog:1"));
    pass(1);
    go("Misty Marsh");
    EXPECT_TRUE(sees("Reed Beds"));
}

TEST_F(CampaignTest, ALostBattleCostsItsPowerAndWaitsToBeFoughtAgain) {
    openMapAfter(1001, "require('campaign').progress(player, require('campaign').map(1002)).times = 2");
    // A level far above the band's makes defeat certain. It is set after the map has been opened,
    // as the battle is decided on the server.
    onServer("require('campaign').map(1002)['suggested level'] = 900");
    const int power = player()->getPower();
    const uint32_t exp = player()->getUserExp();
    tap("Fight!");
    waitForSettlement();
    EXPECT_TRUE(sees("m_pLose") && !sees("m_pWin"));
    tap("Continue");
    EXPECT_FALSE(game()->getTopPopup());
    EXPECT_TRUE(sees("Fight!"));
    // The defeat counts among today's fights, but times stays at 2, the map has no score and the
    // player's furthest map is still 1001. So Fight! is offered again and Old Mill stays closed.
    EXPECT_THAT((std::array<uint32_t, 4>{map(1002)->times, map(1002)->score, map(1002)->todayTimes,
                                         player()->getMid()}),
                ElementsAre(2, 0, 1, 1001));
    EXPECT_EQ(player()->getPower(), power - 2);
    EXPECT_EQ(player()->getUserExp(), exp);
    expectAgreement();

    go("Maps");
    EXPECT_FALSE(sees("Old Mill"));
    // With the low level back, the same battle is won, which shows that the defeat has not blocked
    // the map.
    onServer("require('campaign').map(1002)['suggested level'] = 2");
    go("Rice Terraces");
    fight();
    takeRewards();
    pass(1);
    EXPECT_TRUE(sees("Old Mill"));
}

TEST_F(CampaignTest, AReplayedStoryRunsOverTheChaptersAndEndsNone) {
    openMapAfter(1001, "require('campaign').progress(player, require('campaign').map(1002)).times = 2");
    fight();
    takeRewards();
    // A chapter without any lines has nothing to play, so the list of maps must still be there
    // behind the closing words.
    campaign()->replayDialog(eng::create<pve::ChapterInfo>());
    pass(1);
    EXPECT_THAT(texts(), IsSupersetOf({tr("To_Be_Continued"), map(1003)->name}));

    // From the maps, and then from the chapters. The second chapter has two lines.
    for (int round = 0; round < 2; ++round) {
        // The first line plays at once, the next call brings the second and last one, and one more
        // call ends the story. Each round ends on the chapters, so the second round starts from
        // them.
        campaign()->replayDialog(map(1006)->chapter.get());
        EXPECT_FALSE(campaign()->isLastDialog());
        campaign()->playNextDialog();
        EXPECT_TRUE(campaign()->isLastDialog());
        campaign()->playNextDialog();
        pass(1);
        EXPECT_TRUE(sees("m_pBtnChapter"));
    }
    // A replay must not be logged like the end of a chapter, or the story would count as finished
    // again.
    EXPECT_THAT(logged(), Not(HasSubstr("after_dialog")));
}

TEST_F(CampaignTest, AnEncounterIsOpenFromItsStartToItsEnd) {
    openMapAfter(1013);
    // Replaces the server's walk for a single call: the replacement first puts the original back,
    // then lets it choose the encounter and stamps the given times on it. The steps are set to 0
    // so that repeated walks never reach a battle of the map itself.
    auto meetBoss = [&](unsigned start, unsigned end) {
        onServer(eng::format(R"(local campaign, encounters = require "campaign", require "encounters"
            campaign.progress(player, campaign.map(1014)).times = 0
            local walk = encounters.walk
            function encounters.walk(walker)
                encounters.walk = walk
                local met = walk(walker)
                met.start, met["end"] = %u, %u
                return met
            end)",
                             start, end));
        walk(kBoss);
    };
    // The short step lets the view notice the new time before its texts are read.
    auto timeShownAt = [&](unsigned time) {
        setServerTime(time);
        stage.step(0.2f);
        return texts();
    };
    // The start lies ten minutes ahead, so that the walk and its effects are over before it. At 61
    // seconds before, the clock counts down to the start; from the start on it counts the 3600
    // seconds to the end.
    const unsigned start = serverTime() + 600;
    meetBoss(start, start + 3600);
    EXPECT_THAT(timeShownAt(start - 61), IsSupersetOf({"00:01:01", "Later"}));
    // Accepting too early must leave the encounter open without a battle, as the same button is
    // tapped again later.
    tap("Accept");
    ASSERT_FALSE(game()->isInBattle());
    EXPECT_THAT(timeShownAt(start), Contains("01:00:00"));
    tap("Accept");
    ASSERT_TRUE(game()->isInBattle());
    leaveBattle();

    // One that has ended meanwhile closes on any choice.
    meetBoss(0, start + 60);
    EXPECT_THAT(timeShownAt(start + 60), IsSupersetOf({"00:00:00", "A challenge"}));
    tap("Accept");
    EXPECT_FALSE(sees("A challenge") || game()->isInBattle());
    EXPECT_EQ(onServer("return #player.encounters"), "1");
}

// Goes through the encounters and their choices as a table. What is left open after one case would
// disturb the next, so rewards are taken and the title must be gone each time.
TEST_F(CampaignTest, EachEncounterOffersItsChoices) {
    struct Case {
        Meeting meeting;
        const char *title, *choice;
        // Whether the choice asks for a confirmation, whether it leads into a battle, and whether
        // rewards are shown at the end.
        bool asks, fights, rewards;
        // How many points the choice costs, 0 where nothing is bought. The jade named in the
        // buttons is the player's points.
        int price;
    };
    const Case cases[] = {
        {kExpert, "A wise teacher", "x2: 10 jade", false, false, false, 10},
        {kScroll, "A hidden scroll", "Unroll", false, false, true, 0},
        {kWarrior, "A chance meeting", "Recruit", true, false, true, 60},
        {kTrader, "A wandering trader", "Buy", true, false, true, 20},
        {kTrader, "A wandering trader", "Say no", false, false, false, 0},
        {kRobbers, "Robbers!", "Walk past", false, false, false, 0},
        {kRobbers, "Robbers!", "Step in", false, true, true, 0},
        {kBoss, "A challenge", "Accept", false, true, false, 0},
        {kBoss, "A challenge", "Decline", false, false, false, 0},
        {kChest, "A chest", "x3: 20 jade", false, false, true, 20},
    };
    openMapAfter(1003);
    for (const Case& each : cases) {
        SCOPED_TRACE(each.choice);
        // Ten cases on one map would soon reach its battle, so its steps start at 0 in each round.
        onServer("require('campaign').progress(player, require('campaign').map(1004)).times = 0");
        // Signed and wide, so that a gain of points would show as a negative price instead of
        // wrapping around.
        const int64_t points = player()->getPoints();
        walk(each.meeting);
        ASSERT_TRUE(sees(each.title));
        if (each.meeting == kBoss)
            EXPECT_EQ(stage.find("m_pBossContainer")->getChildrenCount(), 2u) << "he stands on a line";
        tap(each.choice);
        if (each.asks) tap("m_pOK");
        EXPECT_EQ(game()->isInBattle(), each.fights);
        if (each.fights) leaveBattle();
        // Has to be read before takeRewards, which closes the very popups that are looked for.
        EXPECT_EQ(sees("OK"), each.rewards);
        takeRewards();
        EXPECT_FALSE(sees(each.title));
        EXPECT_EQ(points - player()->getPoints(), each.price);
        expectAgreement();
    }
}

// An encounter left alone for five seconds closes by itself. Once the player has tapped Buy, even
// if he then cancels, it stays until he chooses, which is why Later can still be tapped here.
TEST_F(CampaignTest, AnEncounterDoesNotWaitUnlessThePlayerHasAsked) {
    openMapAfter(1013);
    walk(kTrader);
    tap("Buy");
    tap("m_pCancel");
    pass(5);
    tap("Later");
    pass(1);
    EXPECT_FALSE(sees("A wandering trader"));

    onServer("require('campaign').progress(player, require('campaign').map(1014)).times = 0");
    walk(kTrader);
    // The window of the new level covers the trader, and the waiting time must not run meanwhile.
    // It starts to count when the window is gone.
    postToGame("user levelup");
    pass(5);
    tap("Onward");
    EXPECT_TRUE(sees("A wandering trader")) << "nobody could see him meanwhile";
    pass(5);
    EXPECT_FALSE(sees("A wandering trader"));

    // A chest left alone opens by itself and is used up, while the two traders who were put off or
    // left are kept on the server.
    walk(kChest);
    waitFor("OK");
    takeRewards();
    EXPECT_FALSE(sees("A chest"));
    EXPECT_EQ(onServer("return #player.encounters"), "2") << "the traders wait elsewhere";
    expectAgreement();
}

// The player lacks a single point of experience for level 8, so the trader's own step raises the
// level. The window and then the guide cover him, and his five seconds may begin only after both
// are closed.
TEST_F(CampaignTest, AnEncounterWaitsWhileTheGuideSpeaksOfTheNewLevel) {
    // Most positions are not open yet on that level.
    openMapAfter(1013,
                 "player.lastStep, player.user.lv = 1300, 7; "
                 "player.user.exp = require('experience').totalFor(8) - 1; "
                 "for place = 2, #player.formations do player.formations[place].wid = 0 end");
    walk(kTrader);
    waitFor("Onward");
    tap("Onward");
    ASSERT_TRUE(sees("Show me"));
    pass(5);
    pressBack();
    EXPECT_TRUE(sees("A wandering trader"));
    pass(5);
    EXPECT_FALSE(sees("A wandering trader"));
}

// Encounters that were put off or declined are kept and can still be accepted under the tab. The
// last part lets one appear on the server alone, so the page has to fetch it when opened anew.
TEST_F(CampaignTest, WhatIsLeftOnTheRoadWaitsUnderItsTab) {
    openMapAfter(1013);
    for (auto [meeting, choice] : {std::pair(kTrader, "Later"), std::pair(kBoss, "Decline")}) {
        walk(meeting);
        tap(choice);
        pass(1);
    }
    go("Encounters");
    EXPECT_THAT(texts(), IsSupersetOf({"A wandering trader", "A challenge"}));
    const uint32_t points = player()->getPoints();
    tap("Buy");
    tap("m_pOK");
    takeRewards();
    EXPECT_FALSE(sees("A wandering trader"));
    EXPECT_LT(player()->getPoints(), points);

    tap("Accept");
    ASSERT_TRUE(game()->isInBattle());
    leaveBattle();
    takeRewards();
    EXPECT_TRUE(sees("Nobody is waiting for you. Explore the maps!"));
    expectAgreement();

    onServer("player.walks = 7; require('encounters').walk(player)");
    game()->NavigateTo(kNavWonder, true);
    settle();
    pass(1);
    EXPECT_TRUE(sees("A hidden scroll"));
    // A little more than an hour, after which the scroll must have left the list without a tap.
    pass(3602);
    settle();
    EXPECT_TRUE(sees("Nobody is waiting for you. Explore the maps!"));
    tap("SN_ui/kit/back.png");
    EXPECT_EQ(game()->getCurrentFeature(), kNavHome);
}

TEST_F(CampaignTest, ASweepShowsItsEncountersAndThenItsResult) {
    // A counter of 7 makes the sweep's first step meet the scroll and a later one the robbers. The
    // result adds up 25 power: 25 x 360 = 9000 coins and 25 x 62 = 1550 experience.
    startAfter(1015, "player.walks = 7");
    go("Dragon Gorge");
    tap("Sweep");
    EXPECT_TRUE(sees("A hidden scroll"));
    waitFor("Robbers!");
    // Back skips the encounters that are left and goes straight to the result, under which the
    // campaign is hidden.
    pressBack();
    // Five steps of power 5 on a map of level 32.
    EXPECT_THAT(texts(), IsSupersetOf({"Dragon's Pool", "9000", "1550"}));
    ASSERT_FALSE(campaign()->isVisible());
    tap("Continue");
    takeRewards();
    EXPECT_TRUE(campaign()->isVisible());
    expectAgreement();

    // The wait is bought off, and the same popup serves again.
    const uint32_t points = player()->getPoints();
    onServer("player.walks = 0");
    tap("Sweep");
    // The confirmation pays 10 jade for the wait and starts no sweep yet. That takes another tap
    // on the button.
    tap("m_pOK");
    EXPECT_EQ(points - player()->getPoints(), 10u);
    tap("Sweep");
    pressBack();
    EXPECT_TRUE(sees("9000"));
    pressBack();
    EXPECT_TRUE(campaign()->isVisible());
}

TEST_F(CampaignTest, ASweepShowsItsResultThoughTheCampaignIsOpenedAnew) {
    startAfter(1015, "player.walks = 7");
    go("Dragon Gorge");
    tap("Sweep");
    ASSERT_TRUE(sees("A hidden scroll"));
    // Opening the campaign anew replaces the page that started the sweep. Its gains are already
    // the player's, so the result must still be shown.
    game()->NavigateTo(kNavPve, true);
    settle();
    EXPECT_TRUE(sees("9000"));
}

TEST_F(CampaignTest, ASweepShowsItsResultToWhoLeavesItsEncounters) {
    startAfter(1015, "player.walks = 7");
    go("Dragon Gorge");
    tap("Sweep");
    ASSERT_TRUE(sees("A hidden scroll"));
    // Leaving for home in the middle of the encounters must not swallow the result either, and
    // closing it may leave no popup behind.
    game()->NavigateTo(kNavHome);
    settle();
    EXPECT_TRUE(sees("9000"));
    tap("Continue");
    takeRewards();
    EXPECT_FALSE(game()->getTopPopup());
    expectAgreement();
}

TEST_F(CampaignTest, PowerRunsOutAndIsBought) {
    // Two purchases are already used up today, so three of the five remain. With 3 power, one step
    // can be paid.
    openMapAfter(1001, "player.user.pow, player.user.pow_times = 3, 2");
    walk();
    // One is left, and a step costs two.
    walk();
    ASSERT_TRUE(sees("More power"));
    pressBack();
    EXPECT_TRUE(sees("Explore") && !sees("More power"));

    // VIP 4 may buy five times a day.
    walk();
    // Four taps on an amount of 1 would make 5, but it stops at the 3 that are left: 3 x 20 = 60
    // power for 3 x 50 = 150 jade.
    for (int i = 0; i < 4; ++i) tap("SN_ui/kit/plus.png");
    EXPECT_THAT(texts(), IsSupersetOf({"3", "60", "150"}));
    tap("Least");
    EXPECT_THAT(texts(), IsSupersetOf({"1", "20", "50"}));
    tap("Most");
    // Fetching the player while the popup is open must not reset the chosen amount.
    game()->fetchAnew();
    settle();
    EXPECT_THAT(texts(), Contains("150"));
    tap("Buy");
    EXPECT_FALSE(sees("More power"));
    // The 1 power left and the 60 bought.
    EXPECT_EQ(player()->getPower(), 61);
    expectAgreement();

    // The day's purchases are used up now, so neither button may change the power.
    campaign()->showPowerNotEnough();
    tap("Most");
    tap("Buy");
    EXPECT_EQ(player()->getPower(), 61);
}

TEST_F(CampaignTest, TheDaysLastStepLeadsToTheListWhereMoreAreBought) {
    // The walk makes the 30th of today's steps, the last one allowed. The page then closes by
    // itself, and entering again costs 50 jade, which sets today's count back to 0.
    openMapAfter(1001, "require('campaign').today(player, require('campaign').map(1002)).times = 29");
    walk();
    EXPECT_FALSE(sees("Explore"));
    EXPECT_TRUE(sees("Rice Terraces"));
    EXPECT_TRUE(game()->getNavigation()->isVisible());
    go("Rice Terraces");
    EXPECT_TRUE(sees("Spend 50 jade to explore this map again today?"));
    const uint32_t points = player()->getPoints();
    tap("m_pOK");
    EXPECT_TRUE(sees("Explore"));
    EXPECT_EQ(map(1002)->todayTimes, 0u);
    EXPECT_EQ(player()->getPoints(), points - 50);
    expectAgreement();
}

TEST_F(CampaignTest, MidnightMakesAMapFreeWhileThePlayerIsAskedForItsPrice) {
    openMapAfter(1001, "require('campaign').today(player, require('campaign').map(1002)).times = 29");
    walk();
    go("Rice Terraces");
    ASSERT_TRUE(sees("Spend 50 jade to explore this map again today?"));
    const uint32_t points = player()->getPoints();
    // The day changes while the question is open. Agreeing must then open the map without taking
    // the points.
    setServerTime(kNoon + 86400);
    tap("m_pOK");
    EXPECT_TRUE(sees("Explore"));
    EXPECT_EQ(player()->getPoints(), points);
}

TEST_F(CampaignTest, ThePlayerGoesOnAfterARefusalOrALeftWalk) {
    openMapAfter(1001);
    // Only the server knows that the power is gone, so the game sends the step and is refused. The
    // button must come back after that.
    onServer("player.user.pow = 0");
    walk();
    EXPECT_TRUE(sees("Explore"));

    // Back follows right after the press, while the step is still under way. The map must be
    // usable when it is entered again.
    stage.tap("Explore");
    pressBack();
    pass(2);
    go("Rice Terraces");
    EXPECT_TRUE(sees("Explore"));
}

TEST_F(CampaignTest, AStepCountsForItsOwnMap) {
    openMapAfter(1001);
    // So does the player who is fetched anew while the page stays.
    models()->getPveModel()->freshChapterByMid(1003, pve::kPveNormal);
    walk();
    EXPECT_THAT((std::pair(map(1002)->times, map(1003)->times)), Pair(1, 0));
    EXPECT_THAT(texts(), Contains("Boss: Wild Boar"));
}

TEST_F(CampaignTest, PrestigeIsTakenInAMapAndEliteMapsAreFought) {
    // Gives the second chapter enough prestige for an award and marks the elite map 3001 as not
    // yet won.
    openMapAfter(1006, R"(local campaign = require "campaign"
        campaign.standing(player, 2).pres = 30
        campaign.progress(player, campaign.map(3001)).score = 0)");
    tap("m_pTouchEvent");
    tap("Claim");
    EXPECT_TRUE(models()->getPveModel()->getChapterInfo(2)->awardFlags);
    takeRewards();
    pressBack();

    go("Elite");
    go("The Chief's Revenge");
    // Elite maps have no steps: tapping one starts its battle.
    ASSERT_TRUE(game()->isInBattle());
    leaveBattle();
    takeRewards();
    EXPECT_TRUE(sees("The Chief's Revenge"));
    EXPECT_EQ(player()->getMid(), 1006u) << "it lies beside the way";
    expectAgreement();
    pressBack();
    // Leaving the elite maps must reset the type in the shared model, or later normal maps would
    // be treated as elite ones.
    EXPECT_EQ(models()->getPveModel()->getFightType(), pve::kPveNormal);
}

TEST_F(CampaignTest, AnOlderChapterGivesItsAwards) {
    logIn(kElderPeak);
    openCampaign();
    // The wheel starts at the third chapter, so two turns lead to the first.
    turnWheel();
    turnWheel();
    go("Willow Village");
    EXPECT_THAT(texts(), IsSupersetOf({"20/20", "5/5"}));

    const int power = player()->getPower();
    tap("All stars");
    EXPECT_EQ(player()->getPower(), power + 20);
    EXPECT_FALSE(sees("All stars"));

    const int64_t coins = player()->getCoins();
    tap("m_pBoxPlan");
    tap("m_pTxtGet1");
    takeRewards();
    EXPECT_EQ(player()->getCoins(), coins + 5000);
    // One of the three awards is taken, and the other two can still be claimed.
    EXPECT_THAT(texts(), AllOf(Contains("Claimed").Times(1), Contains("Claim").Times(2)));
    tap("SN_ui/kit/close.png");

    // The list of chapters comes back at this one.
    go("Chapters");
    go("Willow Village");
    EXPECT_TRUE(sees("20/20"));
    expectAgreement();
}

TEST_F(CampaignTest, AnAwardWhoseAnswerIsLostIsNotOfferedAgain) {
    logIn(kElderPeak);
    openCampaign();
    campaign()->showMapView(1, false, false);
    pass(1);
    AnswerLoss loss;
    // The server grants the award, but the game never hears of it and shows an error, closed with
    // OK. Opening the maps again must bring the true state, without the button.
    loss.loseNext(servers(), "Explore_gradeAward");
    tap("All stars");
    tap("OK");
    ASSERT_TRUE(loss.hasHappened());
    campaign()->showMapView(1, false, false);
    pass(1);
    EXPECT_TRUE(sees("20/20") && !sees("All stars"));
}

TEST_F(CampaignTest, TheBackKeyLeavesTheChaptersAtOnce) {
    startAfter(1005);
    pressBack();
    EXPECT_EQ(game()->getCurrentFeature(), kNavHome);
}

TEST_F(CampaignTest, TheChaptersOpenWhereThePlayerIs) {
    openMapAfter(1004, "require('campaign').progress(player, require('campaign').map(1005)).times = 2");
    tap("Explore");
    pass(1);
    ASSERT_TRUE(game()->isInBattle()) << "on the way to the chapter's last battle";
    leaveBattle();
    // Opened anew after the battle, the world must show the building of the first chapter, where
    // map 1005 lies.
    game()->NavigateTo(kNavPve, true);
    pass(1);
    EXPECT_TRUE(sees("m_pMapBuild1") && !sees("m_pMapBuild2"));
}

TEST_F(CampaignTest, AnEliteMapIsFoughtAndAllWonOnesAreSwept) {
    logIn(kElderPeak);
    openCampaign();
    go("Elite");
    tap("The Dragon Wakes");
    // A locked map explains what is missing instead of starting a battle.
    EXPECT_TRUE(sees("Clear chapter 3 of the story first."));
    turnWheel();
    tap("m_pBoxDrop0");
    ASSERT_TRUE(sees("SN_ui/kit/close.png"));
    tap("SN_ui/kit/close.png");
    go("Heart of the Mist");
    ASSERT_TRUE(game()->isInBattle());
    leaveBattle();
    takeRewards();
    pass(5);
    EXPECT_TRUE(sees("6000")) << "the wheel is back at that map";

    tap("Sweep");
    // Each of the two won maps takes about three seconds to be swept, and the sum appears after
    // them.
    pass(3);
    pass(3);
    EXPECT_THAT(texts(), AllOf(Contains(HasSubstr("Map 1 swept.")), Contains(HasSubstr("Map 2 swept."))));
    pass(3.5);
    EXPECT_TRUE(sees("9000"));
    tap("Continue");
    takeRewards();
    // Map 3001 was only swept, while 3002 was fought once before.
    EXPECT_THAT((std::array{map(3001)->todayTimes, map(3002)->todayTimes}), ElementsAre(1, 2));
    expectAgreement();

    go("Story");
    go("Dragon Gorge");
    EXPECT_TRUE(sees(map(1014)->name));
}

TEST_F(CampaignTest, TheActivityKeepsToItsOwnChaptersAndEndsWithItsPrize) {
    logIn(kElderPeak);
    // Wins the activity's maps except 5003, which gets two steps fewer than it has. It has five,
    // so it starts at 3, the walk makes 4, and the fifth is the battle.
    onServer(R"(local campaign = require "campaign"
        for _, map in ipairs(campaign.mapsOf(101)) do
            local progress, isLast = campaign.progress(player, map), map.map == 5003
            progress.score, progress.times = isLast and 0 or 3, isLast and map.steps - 2 or map.steps
        end)");
    openCampaign();
    go("Lantern Feast");
    EXPECT_FALSE(sees("m_pActivityAwardAni"));
    go("Lantern Night");
    go("River of Lights");
    // The activity has no elite maps, so that tab must be out of reach.
    EXPECT_FALSE(eng::as<MenuItem>(stage.find("m_pBtnElite"))->isEnabled());
    walk();
    EXPECT_EQ(map(5003)->times, 4u);
    // The back key stays in the activity, too.
    pressBack();
    pass(1);
    EXPECT_TRUE(sees("River of Lights"));
    pressBack();
    pass(1);
    go("Lantern Night");
    go("River of Lights");
    fight();
    takeRewards();
    pass(1);

    ASSERT_TRUE(sees("m_pActivityAwardAni"));
    const uint32_t points = player()->getPoints();
    tap("Grand prize");
    takeRewards();
    EXPECT_EQ(player()->getPoints(), points + 100);
    EXPECT_FALSE(sees("m_pActivityAwardAni"));
    go("Story");
    EXPECT_TRUE(sees("Dragon Gorge"));
}

TEST_F(CampaignTest, TheActivitysPrizeShinesOnTheFirstVisit) {
    logIn(kElderPeak);
    onServer(R"(local campaign = require "campaign"
        for _, map in ipairs(campaign.mapsOf(101)) do
            local progress = campaign.progress(player, map)
            progress.score, progress.times = 3, map.steps
        end)");
    // The prize is earned on the server before the game loads the player. The activity is then
    // opened directly, without the story's chapters having been shown first.
    restart();
    game()->NavigateTo(kNavPveActivity);
    settle();
    EXPECT_TRUE(sees("m_pActivityAwardAni"));
}

TEST_F(CampaignTest, AnActivityThatBeginsAtMidnightHasItsChapters) {
    // Has to be in place before the login, so that the player is first told of no activity. The
    // flag is a global of the server's Lua and unset until the test sets it; midnight then makes
    // the game ask again.
    servers().rules().run(R"(local campaign = require "campaign"
        local tell = campaign.tellActivity
        function campaign.tellActivity(player)
            return hasBegun and tell(player) or { exploreActivityId = 0 }
        end)");
    logIn(kElderPeak);
    openCampaign();
    EXPECT_FALSE(sees("Lantern Feast"));
    onServer("hasBegun = true");
    passMidnight();
    go("Lantern Feast");
    EXPECT_TRUE(sees("Lantern Night"));
}

TEST_F(CampaignTest, TheSuperWeaponBuysItsOwnPoints) {
    logIn(kElderPeak);
    talkTo(server().address());
    RecoverPower* popup = eng::create<RecoverPower>();
    // Set before the popup is shown, as it decides both the title and which request Buy sends.
    popup->setIsSwordPage(true);
    show(popup);
    EXPECT_TRUE(sees("Power for your super weapon"));
    tap("Buy");
    EXPECT_THAT(sent("SuperWeapon_buyPoint"), ElementsAre(R"({"num":1})"));
    EXPECT_FALSE(sees("More power"));
}
