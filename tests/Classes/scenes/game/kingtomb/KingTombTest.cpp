/*
 * Tests the tomb screen with prepared answers and a clock that the tests move. Each test opens the
 * screen with a list of tombs written as JSON, then taps, swipes or lets time pass and reads what
 * is shown and requested. Fights run on a short recorded battle whose answer also carries the new
 * state of the tomb, so one test can go through an open, a lost or a won fight. Much depends on
 * seconds: a found tomb waits for 30 minutes, and an occupied one works until its end time.
 */
#include "managers/DataManager.h"
#include "model/kingtomb/KingTombModel.h"
#include "model/user/UserInfo.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "support/BattleRecord.h"
#include "support/Ear.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

// This button is present when an open place holds no tomb, so the tests take it as the sign of an
// empty place.
constexpr char kEmptyPlace[] = "m_pSearchButtonFirst";

struct KingTombTest : FeatureTest {
    /// The player is member 5 of a guild with three others.
    void open(const std::string& tombs, const std::string& assisted = "") {
        give(R"({"user":{"uid":5,"lv":30,"vip":4,"point":500}})");
        answer("Guild_get", R"({"guild":{"id":7,"name":"Late Foxes","arUser":[{"uid":5,"name":"Ann"},
            {"uid":8,"name":"Bo"},{"uid":9,"name":"Cai"},{"uid":10,"name":"Dan"}]},"guildUser":{"gid":7}})");
        answer("DragonValley_getOccupyList",
               eng::format(R"({"occupyList":[%s],"allAssistUserIds":[%s]})", tombs, assisted));
        // Drops what an earlier call has loaded. The answers are already in place, so entering the
        // screen fetches the new tombs, and a test may call this once for each case.
        models()->resetData();
        game()->NavigateTo(navigation::kNavKingTomb, true);
        settle();
    }
    // A tomb of type 5 in the first place, found at noon. The members are inserted as bare JSON,
    // without braces of their own.
    static std::string found(const std::string& members) {
        return eng::format(R"({"treasureId":1,"treasureType":5,"searchTs":%u,%s})", kNoon, members);
    }
    // The outcome is a piece of JSON that goes beside the tomb in the answer. That answer must be
    // ready before the tap, which sends the request and enters the battle. The fight popup has to
    // be open already.
    void startFight(const char* outcome, const std::string& tomb) {
        const std::string record = BattleRecord()
                                       .force({.id = 1})
                                       .unit({.id = 1, .sid = 101, .position = 1})
                                       .force({.id = 2})
                                       .unit({.id = 2, .sid = 102, .position = 2})
                                       .attack(1)
                                       .damage(2, 1000)
                                       .text();
        answerBattle("DragonValley_battleStart", record, eng::format(R"({%s,"occupy":%s})", outcome, tomb));
        tap("m_pRight");
        EXPECT_TRUE(game()->isInBattle());
    }
    // Ends the battle after a second instead of playing it out, which leads back to the tomb
    // screen and the result.
    void endFight() {
        pass(1);
        game()->endBattle();
        settle();
    }
};

TEST_F(KingTombTest, EachTombShowsWhatItHas) {
    // An hour of work at 0.5 coins a second gives 1800. The 7201 seconds left read 02:00:01 and
    // count as three begun hours, so the speed-up costs 3 * 5 = 15.
    const std::string working = eng::format(R"("treasureType":3,"coinOutput":0.5,"occupyTs":%u,"endTs":%u)",
                                            kNoon - 3600, kNoon + 7201);
    // Sped up half an hour ago, the tomb has earned 900 at the old rate and 1800 at the doubled
    // one, 2700 together, and now makes 3600 an hour. The found tomb has used 60 of its 1800
    // seconds, hence 00:29:00, and its 300 is three tenths of the 1000 coins the occupant has
    // made. The last tomb was found 1801 seconds ago, one too many, so its place is empty again.
    const struct {
        std::string tomb;
        std::vector<std::string> shown, hidden;
    } cases[] = {
        {working, {"General's Crypt", "02:00:01", "1800", "15", "Twice as fast"}, {"Fight", "Take it all"}},
        {working + eng::format(R"(,"speedUpTs":%u,"extraOutputType":1)", kNoon - 1800),
         {"2700", "3600", "6", "Promotion Stone"},
         {"15"}},
        {eng::format(R"("treasureType":5,"searchTs":%u,"occupyId":9,
            "occupyInfo":{"treasureType":5,"coinOutput":1,"occupyTs":%u})",
                     kNoon - 60, kNoon - 1000),
         {"300", "00:29:00", "Yours if you win", "Fight"},
         {"For you", "Take it all"}},
        {eng::format(R"("treasureType":7,"isRob":true,"extraOutputType":1,"occupyTs":%u,"endTs":%u,
            "bonus":[{"type":7,"point":33}])",
                     kNoon - 9999, kNoon - 99),
         {"33", "Dragon Trident", "Take it all"},
         {"Each hour", "Fight"}},
        {eng::format(R"("treasureType":1,"searchTs":%u)", kNoon - 1801),
         {"Search"},
         {"Fight", "Soldier's Mound"}},
    };
    for (auto& [tomb, shown, hidden] : cases) {
        open(R"({"treasureId":1,)" + tomb + "}");
        EXPECT_THAT(texts(), IsSupersetOf(shown)) << tomb;
        for (auto& text : hidden) EXPECT_THAT(texts(), Not(Contains(text))) << tomb;
    }
}

TEST_F(KingTombTest, TimeGoesOnWhileThePlayerWatches) {
    // The first tomb has three seconds of work left. The second was found 1790 seconds ago and can
    // be fought for ten more.
    open(eng::format(R"({"treasureId":1,"treasureType":2,"occupyTs":%u,"endTs":%u},
        {"treasureId":2,"treasureType":2,"searchTs":%u})",
                     kNoon - 60, kNoon + 3, kNoon - 1790));
    pass(2);
    EXPECT_THAT(texts(), IsSupersetOf({"00:00:01", "Twice as fast"}));
    pass(1);
    EXPECT_THAT(texts(), AllOf(Contains("Take it all"), Not(Contains("Twice as fast"))));
    tap("SN_ui/kit/right.png");
    tap("Fight");
    // The clock jumps to the last moment of the second tomb while its fight popup is open. The
    // popup first shows zero; the next second closes it and empties the place.
    setServerTime(kNoon + 10);
    pass(0);
    EXPECT_THAT(texts(), Contains("00:00:00"));
    pass(1);
    EXPECT_FALSE(stage.find("m_pQiangButton") || stage.find("m_pRight"));
    EXPECT_TRUE(stage.find(kEmptyPlace));
}

TEST_F(KingTombTest, WorkGrowsWhileThePlayerWatches) {
    // Forty seconds at one coin each make 40. The 3601 seconds left are two begun hours at 5
    // points, so the price is 10; three seconds later one hour is left and it falls to 5.
    open(eng::format(R"({"treasureId":1,"treasureType":3,"coinOutput":1,"occupyTs":%u,"endTs":%u})",
                     kNoon - 40, kNoon + 3601));
    EXPECT_THAT(texts(), IsSupersetOf({"40", "10"}));
    pass(3);
    EXPECT_THAT(texts(), Contains("5")) << "the price of a speed-up for the last hour";
    // By now 63 seconds have passed since the opening, so an amount that still reads 40 isn't
    // being updated.
    pass(60);
    EXPECT_THAT(texts(), Not(Contains("40")));
}

TEST_F(KingTombTest, ASwipeLeavesNothingOfTheFormerPlace) {
    open(eng::format(R"({"treasureId":1,"treasureType":2,"isRob":true,"occupyTs":%u,"endTs":%u})", kNoon - 9,
                     kNoon - 1));
    EXPECT_TRUE(stage.find("m_pSnatch"));
    stage.press(500, 640);
    // The finger moves in small steps and stays down, so the state during the swipe can be checked
    // before the release.
    for (float x = 480; x >= 200; x -= 20) stage.move(x, 640);
    EXPECT_FALSE(stage.find("m_pSnatch")) << "the details wait for the map to come to rest";
    stage.release(200, 640);
    settle();
    EXPECT_FALSE(stage.find("m_pSnatch") || stage.find("m_pCompleteBtn"));
    EXPECT_TRUE(stage.find(kEmptyPlace));
    // The foreground has moved to the left along with the change of place.
    EXPECT_LT(stage.find("m_pKingTombFore")->getPositionX(), 0);
    tap("SN_ui/kit/left.png");
    EXPECT_TRUE(stage.find("m_pSnatch"));
    // At the first place a further step to the left changes nothing, so the same details remain.
    tap("SN_ui/kit/left.png");
    EXPECT_TRUE(stage.find("m_pSnatch")) << "there is no place before the first";
}

TEST_F(KingTombTest, APlaceAsksForItsPriceOrForARank) {
    open("");
    // Five searches have been made today, so the next one costs 30 points, and 29 are one too few.
    tombs()->setSearchTimes(5);
    give(R"({"user":{"point":29}})");
    tap("SN_ui/kit/right.png");
    // Taps the mark of the place that is already shown; it has to stay selected.
    tap("m_pD1");
    EXPECT_TRUE(eng::as<MenuItem>(stage.find("m_pD1"))->isSelected()) << "the mark of this place";
    EXPECT_THAT(texts(), AllOf(Contains("30"), Not(Contains("Free today"))));
    // For lack of a point no request goes out. Back closes what the tap has opened, so that the
    // search can be tried again.
    tap("Search");
    EXPECT_THAT(sent("DragonValley_search"), IsEmpty());
    pressBack();
    // Points equal to the price are enough. The request carries the id of the second place, which
    // is the one on show.
    give(R"({"user":{"point":30}})");
    tap("Search");
    EXPECT_THAT(sent("DragonValley_search"), ElementsAre(R"({"id":2})"));
    pass(4);
    // Four steps lead from the second place to the sixth. The player has VIP level 4 and needs 6
    // there.
    for (int place = 2; place < 6; place++) tap("SN_ui/kit/right.png");
    EXPECT_THAT(texts(), IsSupersetOf({"This place opens at VIP level", "6"}));
    EXPECT_FALSE(stage.find(kEmptyPlace));
    give(R"({"user":{"vip":6}})");
    settle();
    EXPECT_TRUE(stage.find(kEmptyPlace)) << "it opens as soon as he has it";
}

TEST_F(KingTombTest, TouchComesBackHoweverASearchEnds) {
    // The first two are refusals of the server, and the third loses the connection before the
    // request arrives. The fourth takes away the animation, so nothing can depend on its end
    // alone.
    const char* ways[] = {"5602", "8010", "no connection", "no animation", "success"};
    for (std::string way : ways) {
        open(found(R"("attackUserData":[{"uid":8}])"), "8");
        const std::string vault =
            eng::format(R"({"occupy":{"treasureId":1,"treasureType":4,"searchTs":%u}})", kNoon);
        answer("DragonValley_search", vault);
        // The refusal is set after the good answer so that it takes its place for this round.
        const bool isRefused = way == "5602" || way == "8010";
        if (isRefused) refuse("DragonValley_search", way);
        if (way == "no connection") talkTo("http://127.0.0.1:1");
        // Requests of the earlier rounds are still in the list, so just the growth is compared.
        const size_t before = sent("DragonValley_search").size();
        const Point button = stage.find("m_pSearchButton")->convertToWorldSpaceAR({});
        stage.tap(button.x, button.y);
        // A second tap at the same point before anything has settled must not send another search.
        // The point was noted beforehand because the button may be gone by then.
        stage.tap(button.x, button.y);
        if (way == "no animation") stage.find("m_pAnimate")->removeAllChildren();
        settle();
        if (way == "no connection") {
            // The connection is back before OK repeats the request. The failed attempt never
            // reached the server, so the count still grows by one.
            talkTo(server().address());
            tap("OK");
        }
        pass(4);
        settle();
        EXPECT_EQ(sent("DragonValley_search").size() - before, 1u) << way;
        // After a refusal the old tomb stays with its assistant. In the other cases the new tomb
        // replaces it and member 8 is free again.
        EXPECT_THAT(texts(), Contains(isRefused ? "Prince's Tomb" : "Duke's Vault")) << way;
        EXPECT_EQ(tombs()->isAssistUser(8), isRefused) << way;
        EXPECT_FALSE(tombs()->getStopAin());
        // Opens the rules to prove that the screen takes touches again; Back closes them before
        // the next round.
        tap("m_pRuleBtn");
        EXPECT_TRUE(stage.find("m_pCloseButton")) << way;
        pressBack();
    }
}

TEST_F(KingTombTest, ASearchOverMidnightEnds) {
    open("");
    const unsigned midnight = kNoon + 12 * 3600;
    setServerTime(midnight - 1);
    tombs()->setSearchTimes(1);
    const Point button = stage.find(kEmptyPlace)->convertToWorldSpaceAR({});
    // The request leaves in the last second of the day, and its answer is handled after the clock
    // has passed midnight. The count starts again at zero and becomes 1, where adding to
    // yesterday's would give 2.
    stage.tap(button.x, button.y);
    setServerTime(midnight);
    settle();
    EXPECT_EQ(tombs()->getSearchTimes(), 1u) << "the first of the new day";
    pass(4);
    tap("m_pRuleBtn");
    EXPECT_TRUE(stage.find("m_pCloseButton"));
}

TEST_F(KingTombTest, AFightKeepsItsPopupUntilItIsOver) {
    // Dan already helps elsewhere and Ann is the player, so Bo and Cai remain to be asked.
    open(found(
             R"("defendUserData":[{"name":"Clay Archer","sid":103,"lv":9},{"name":"Stone Lion","sid":104}])"),
         "10");
    tap("Fight");
    tap("m_pAddFriendBtn");
    EXPECT_THAT(texts(),
                AllOf(IsSupersetOf({"Late Foxes", "Bo", "Cai"}), Not(Contains("Dan")), Not(Contains("Ann"))));
    tap("Ask");
    EXPECT_THAT(texts(), IsSupersetOf({"Cai", "Clay Archer"}));

    // The tomb after the first battle: Ann has fallen and Cai still stands, so the fight can go
    // on.
    const std::string tomb =
        found(R"("attackUserData":[{"uid":5,"name":"Ann","die":true},{"uid":9,"name":"Cai"}],
            "defendUserData":[{"name":"Clay Archer"},{"name":"Stone Lion"}])");
    // The fight isn't decided yet. The popup returns with Cai bound as an assistant, and no
    // further one can be added.
    startFight(R"("dragonEnd":false)", tomb);
    endFight();
    EXPECT_TRUE(stage.find("m_pRight") && tombs()->isAssistUser(9));
    EXPECT_FALSE(stage.find("m_pDefeatAim") || stage.find("m_pAddFriendBtn"));
    // Now the fight is lost. The popup goes, Cai is released, and the defeat is shown over an
    // empty place.
    startFight(R"("dragonEnd":true,"dragonWin":false)", tomb);
    endFight();
    EXPECT_FALSE(stage.find("m_pRight") || tombs()->isAssistUser(9));
    // Cai is named in the first request alone; in the second he already belongs to the fight.
    EXPECT_THAT(sent("DragonValley_battleStart"),
                ElementsAre(R"({"assist":[9],"id":1})", R"({"assist":[],"id":1})"));
    EXPECT_TRUE(stage.find("m_pDefeatAim") && stage.find(kEmptyPlace));
    stage.tap(320, 200);
    settle();
    EXPECT_FALSE(stage.find("m_pDefeatAim"));
    // Leaving and entering again shows that a result once dismissed doesn't come back.
    game()->NavigateTo(navigation::kNavHome, true);
    game()->NavigateTo(navigation::kNavKingTomb, true);
    settle();
    EXPECT_FALSE(stage.find("m_pDefeatAim"));
}

TEST_F(KingTombTest, ANewDayLetsThePlayerSeeHowTheFightHasEnded) {
    const std::string tomb = found(R"("defendUserData":[])");
    open(tomb);
    // A weak reference, so it doesn't keep the screen alive and turns empty once the screen is
    // gone.
    const eng::WeakRef<eng::Node> screen = game()->getFocusLayer();
    tap("Fight");
    startFight(R"("dragonEnd":true,"dragonWin":true)", tomb);
    // The data is fetched anew in the middle of the battle. The old screen must last long enough
    // to show the win and is given up after the tap that dismisses it.
    game()->fetchAnew();
    settle();
    endFight();
    EXPECT_TRUE(stage.find("m_pSuccessAim"));
    stage.tap(320, 200);
    settle();
    EXPECT_FALSE(stage.find("m_pSuccessAim"));
    EXPECT_FALSE(screen) << "its tombs are those of yesterday";
}

TEST_F(KingTombTest, AWinIsHeardOnceItIsSeen) {
    const std::string tomb = found(R"("defendUserData":[])");
    open(tomb);
    tap("Fight");
    // Listens from before the battle, so a sound played too early would be caught.
    const eng::Ref ear = eng::make<Ear>();
    startFight(R"("dragonEnd":true,"dragonWin":true,
        "drops":[{"type":1,"item":{"itemId":2001,"num":1}},{"type":1,"item":{"itemId":2002,"num":1}}])",
               tomb);
    EXPECT_THAT(ear->heard, Not(AnyOf(Contains("animation/reveal"), Contains("animation/gains"))));
    endFight();
    // The answer holds two drops, yet each of the sounds is played once.
    EXPECT_THAT(ear->heard,
                AllOf(Contains("animation/reveal").Times(1), Contains("animation/gains").Times(1)));
}

TEST_F(KingTombTest, EachFightBeginsWithoutAssistants) {
    open(found(R"("defendUserData":[])"));
    tap("Fight");
    tap("m_pAddFriendBtn");
    tap("Ask");
    EXPECT_THAT(texts(), Contains("Dan"));
    // Dan was chosen but no battle was started. Leaving the screen drops the choice, so the next
    // popup begins without him.
    game()->NavigateTo(navigation::kNavHome, true);
    game()->NavigateTo(navigation::kNavKingTomb, true);
    settle();
    tap("Fight");
    EXPECT_THAT(texts(), AllOf(Contains("The fight"), Not(Contains("Dan"))));
}

TEST_F(KingTombTest, WithoutARareFindTheRankingGetsItsRoom) {
    open("");
    const std::string ranks =
        R"("guildRank":[{"name":"Foxes","occupyNum":3},{"name":"Owls"}],"myGuildRank":[{"name":"Ann"}])";
    answer("DragonValley_getGuildRank", "{" + ranks + "}");
    answer("DragonValley_getMyGuildRank", "{" + ranks + "}");
    tap("Ranks");
    // Without a rare find the list is 630 high; with one it gives up 100 for the announcement and
    // is 530.
    EXPECT_EQ(stage.find("m_pContainer")->getContentSize().height, 630);
    EXPECT_FALSE(stage.find("m_pMenuClick"));
    tap("Members");
    EXPECT_THAT(texts(), AllOf(Contains("Ann"), Not(Contains("Owls"))));
    pressBack();

    setServerTime(kNoon + 600);
    // The same ranks come again, now with a rare find, so the difference in height is due to the
    // find.
    for (const char* request : {"DragonValley_getGuildRank", "DragonValley_getMyGuildRank"})
        answer(request, R"({"meetRare":{"name":"Mo","guildName":"Owls","outputType":2},)" + ranks + "}");
    tap("Ranks");
    EXPECT_TRUE(stage.find("SN_ui/kit/divider.png")) << "what the layout keeps among the lists";
    EXPECT_EQ(stage.find("m_pContainer")->getContentSize().height, 530);
    EXPECT_THAT(texts(), IsSupersetOf({"Mo", "Foxes"}));
    tap("m_pMenuClick");
    EXPECT_THAT(texts(), Contains("Dragon Scale Shield"));
}

}  // namespace
