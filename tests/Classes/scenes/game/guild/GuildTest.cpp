/*
 * Walks through the pages of a guild: founding, the hall with its quiz, signing in, news, the
 * trees, the shop and the log. GuildTest feeds the client canned answers and checks what it shows
 * and sends, which allows for refusals and chosen clock times. ServedGuildTest logs in to a served
 * game, where onServer sets up or reads the player's state and restart makes the client load it
 * again. Loops that need a fresh guild for each case reset the guild model before opening the page
 * and go home afterwards.
 */
#include "model/guild/GuildModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/guild/GuildLogTable.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

constexpr char kNoGuild[] = "You belong to no guild.";

struct GuildTest : FeatureTest {
    // Level 14 is given with each opening, so a test that needs another level has to navigate by
    // itself.
    void open() {
        give(R"({"user":{"lv":14}})");
        game()->NavigateTo(navigation::kNavGuild, true);
        settle();
    }
};

TEST_F(GuildTest, FoundingTakesANameTheLevelAndThePoints) {
    answer("Guild_get", R"({"guild":{"id":0},"guildUser":{"gid":0}})");
    open();
    tap("Found one");
    // Each case lacks one thing: the name, the VIP level, or a single point of the 500 that
    // founding costs.
    const struct {
        const char *user, *name, *expected;
    } cases[] = {
        {R"({"vip":1,"point":500})", "", "A guild needs a name."},
        {R"({"vip":0,"point":500})", "Foxes", "VIP"},
        {R"({"vip":1,"point":499})", "Foxes", "enough jade"},
    };
    for (auto& [user, name, expected] : cases) {
        give(eng::format(R"({"user":%s})", user));
        type("m_pContainer", name);
        tap("guild_create");
        EXPECT_THAT(texts(), Contains(HasSubstr(expected))) << user;
        // The refusals of a named guild lie over the founding window and have to be closed before
        // the next case can type. The one for the empty name needs no such step.
        if (*name) pressBack();
    }
    EXPECT_THAT(sent("Guild_create"), IsEmpty());

    give(R"({"user":{"vip":1,"point":500}})");
    refuse("Guild_create", "8010");
    // Twelve characters are typed and ten are sent, which cuts the name to "Twelve bel".
    type("m_pContainer", "Twelve bells");
    tap("guild_create");
    EXPECT_THAT(sent("Guild_create"), ElementsAre(R"({"name":"Twelve bel"})"));
    EXPECT_TRUE(stage.find("guild_create")) << "it stays open for another name";
}

struct ServedGuildTest : ServedGameTest {
    ServedGuildTest() : ServedGameTest({.height = 960}) {}
};

TEST_F(ServedGuildTest, ANewcomerFoundsAGuild) {
    logIn(kSpringValley);
    onServer("player.user.lv, player.user.vip, player.user.point = 14, 1, 700");
    // The player was changed on the server alone; the restart makes the client load the new level,
    // VIP and points.
    restart();
    game()->NavigateTo(navigation::kNavGuild, true);
    settle();
    tap("Found one");
    type("m_pContainer", "Late Foxes");
    tap("guild_create");
    EXPECT_FALSE(stage.find(kNoGuild));
    // Restarted once more, so that the 200 points, 700 less the price of 500, are those the server
    // has stored.
    restart();
    EXPECT_EQ(player()->getPoints(), 200u);
    gameServer()->guildGet();
    settle();
    EXPECT_EQ(guilds()->getGuildInfo()->getName(), "Late Foxes");
}

// A question falls due an hour after ques_ts. After 100 seconds 3500 are left, shown as 00:58:20.
// After 3601 seconds it is overdue and costs a second Guild_get. A time 60 seconds ahead of the
// clock must not be taken for overdue.
TEST_F(GuildTest, AnOverdueQuestionIsAskedForOnce) {
    struct Case {
        int secondsAgo, requests;
        const char* shown;
    };
    open();
    for (auto& [secondsAgo, requests, shown] :
         {Case{100, 1, "00:58:20"}, Case{3601, 2, "Guild"}, Case{-60, 1, "Guild"}}) {
        answer("Guild_get", eng::format(R"({"guild":{"id":7,"lv":3},"guildUser":{"gid":7,"ques_ts":%d}})",
                                        int(kNoon) - secondsAgo));
        // With the guild forgotten, opening the page has to fetch it, which is the first request
        // of each count.
        guilds()->reset();
        const size_t before = sent("Guild_get").size();
        open();
        EXPECT_THAT(texts(), Contains(shown)) << secondsAgo;
        pass(3);
        // Moving to the trees while the question is still overdue must not ask for it again.
        tap("SN_ui/banghui/banghui_tu_jianshe.png");
        pass(2);
        EXPECT_EQ(sent("Guild_get").size() - before, size_t(requests)) << secondsAgo;
        // The passes have moved the clock on, which would falsify the ages of the next case.
        setServerTime(kNoon);
        game()->NavigateTo(navigation::kNavHome, true);
    }
}

TEST_F(GuildTest, TheQuizOverTheHallAsksForTheNextQuestionAlone) {
    // An hour less 3597 seconds leaves three on the clock, so the eight seconds passed below run
    // well beyond it.
    const int answered = int(kNoon) - 3597;
    answer(
        "Guild_get",
        eng::format(R"({"guild":{"id":7,"lv":3},"guildUser":{"gid":7,"ques_id":1,"ques_ts":%d}})", answered));
    answer("Guild_ques", eng::format(R"({"res":1,"guildUser":{"ques_ts":%d}})", answered));
    open();
    tap("SN_ui/banghui/banghui_tu_dati.png");
    EXPECT_THAT(texts(), Contains("00:00:03"));
    tap("guild_yes");
    // Counted after the question is answered. The quiz lies over the hall, and when the time runs
    // out the two together may ask just once.
    const size_t before = sent("Guild_get").size();
    pass(8);
    EXPECT_EQ(sent("Guild_get").size(), before + 1);
}

TEST_F(GuildTest, GainsGoWithTheirPage) {
    answer("Guild_get", R"({"guild":{"id":7,"lv":3},"guildUser":{"gid":7}})");
    answer("Guild_sign", R"({"guild":{"con_value":21},"guildUser":{"con_value":13}})");
    open();
    tap("SN_ui/banghui/banghui_tu_qiandao.png");
    EXPECT_THAT(texts(), IsSupersetOf({"+21", "+13"}));
    // Leaving for another page and coming back must not bring the gains up again.
    tap("SN_ui/banghui/war.png");
    tap("SN_ui/banghui/hall.png");
    EXPECT_THAT(texts(), AllOf(Contains("Your title"), Not(Contains("+21"))));
}

TEST_F(GuildTest, NewsStandInPlainLinesOfTheirOwn) {
    answer("Guild_get", R"({"guild":{"id":7,"lv":3},"guildUser":{"gid":7}})");
    answer("Guild_getNotice", R"({"guildNotices":[{"type":4,"name":"Mo","args":{"value":5}}]})");
    open();
    // Kept in a variable because line points into it. The piece of news is known by the colour
    // markup it begins with, and its label is then found by the full text.
    const std::vector<std::string> seen = texts();
    auto line = std::ranges::find_if(seen, [](auto& text) { return text.starts_with("[color"); });
    // Stops the test when there is no such line, since the next statement reads through the
    // iterator.
    ASSERT_NE(line, seen.end());
    auto label = eng::as<RichLabelTTF>(stage.find(*line));
    ASSERT_TRUE(label);
    EXPECT_EQ(std::tuple(label->getScale(), label->getFontSize(), label->getTextDefinition().fillColor),
              std::tuple(1.f, 18.f, eng::Color3()));
}

TEST_F(ServedGuildTest, AMemberSignsInAndTheLeaderSpeaks) {
    logIn(kElderPeak);
    game()->NavigateTo(navigation::kNavGuild, true);
    settle();
    tap("SN_ui/banghui/banghui_tu_qiandao.png");
    settle();
    // The first tap has signed the player in, so this one is turned down. The tap after the
    // restart gets the same words, which shows that the server remembers the day.
    tap("SN_ui/banghui/banghui_tu_qiandao.png");
    EXPECT_THAT(texts(), Contains("You have signed in today."));
    tap("guild_edit_announce");
    type("m_pContainer", "The [b]war[/b] begins!");
    tap("Put it up");
    restart();
    game()->NavigateTo(navigation::kNavGuild, true);
    pass(8);
    settle();
    EXPECT_THAT(texts(), Contains(HasSubstr("signed in: +10")));
    // Brackets typed by a player come back with a backslash before them, so they stand as text and
    // do not work as markup.
    EXPECT_THAT(texts(), Contains("The \\[b\\]war\\[/b\\] begins!"));
    tap("SN_ui/banghui/banghui_tu_qiandao.png");
    EXPECT_THAT(texts(), Contains("You have signed in today."));
}

TEST_F(GuildTest, GiftsToTheTreesStopAtWhatThereIs) {
    // The limit is 20 gifts. With 18 given, "Give 10" sends 2 although 5 are held; with 15 given
    // there is room for 5, but the 3 held make it 3. With the limit reached or nothing held, no
    // request goes out.
    const struct {
        int given, held;
        const char* button;
        std::vector<std::string> sent;
    } cases[] = {
        {18, 5, "Give 10", {R"({"num":2,"type":2})"}},
        {15, 3, "Give 10", {R"({"num":3,"type":2})"}},
        {20, 5, "Give 1", {}},
        {0, 0, "Give 1", {}},
    };
    // The last member is bound as expected, because the name sent would hide the helper that the
    // loop calls.
    for (auto& [given, held, button, expected] : cases) {
        const size_t before = sent("Guild_upgradeTree").size();
        answer("Guild_get",
               eng::format(R"({"guild":{"id":7,"lv":3},"guildUser":{"gid":7,"knight_times":%d}})", given));
        guilds()->reset();
        give(eng::format(R"({"items":[{"itemId":2135,"num":%d}]})", held));
        open();
        tap("SN_ui/banghui/banghui_tu_jianshe.png");
        tap(button);
        auto requests = sent("Guild_upgradeTree");
        // sent still holds the requests of the earlier cases, so as many as were counted before
        // are cut off the front.
        requests.erase(requests.begin(), requests.begin() + long(before));
        EXPECT_EQ(requests, expected) << given << " given, " << held << " held";
        game()->NavigateTo(navigation::kNavHome, true);
    }
}

TEST_F(GuildTest, TheTreesSeeWhatIsBoughtOverThem) {
    answer("Guild_get", R"({"guild":{"id":7,"lv":3},"guildUser":{"gid":7}})");
    open();
    tap("SN_ui/banghui/banghui_tu_jianshe.png");
    // The item arrives while the page is open, and its number must change without opening the page
    // again.
    give(R"({"item":{"itemId":2135,"num":77}})");
    EXPECT_THAT(texts(), Contains("77"));
}

TEST_F(GuildTest, YesterdaysGoodsCannotBeHad) {
    // The 9999 in remain_con_value make sure that a request is not held back for want of
    // contribution.
    auto offer = [this](int goods) {
        answer("Guild_get",
               eng::format(R"({"guild":{"id":7,"lv":3},"guildUser":{"gid":7,"remain_con_value":9999},
                               "guildMall":{"refresh_count":3,"items":[%d]}})",
                           goods));
    };
    // Two seconds before midnight, so that pass(3) carries the open shop one second into the next
    // day.
    setServerTime(kNoon + 12 * 3600 - 2);
    offer(1);
    open();
    tap("guild_shop");
    EXPECT_FALSE(stage.find("m_pSoulIcon")) << "not on locked cells either";
    // With Guild_get refused, the goods stay those of yesterday. Neither taking nor refreshing may
    // be sent, and opening the shop again changes nothing as long as the refusal lasts.
    refuse("Guild_get", "8010");
    pass(3);
    tap("Take");
    tap("Refresh");
    pressBack();
    tap("guild_shop");
    tap("Take");
    EXPECT_THAT(sent("GuildMall_exchange"), IsEmpty());
    EXPECT_THAT(sent("GuildMall_refresh"), IsEmpty());

    // The fetch succeeds when the shop is opened again, and now the same two taps send one request
    // each.
    offer(2);
    pressBack();
    tap("guild_shop");
    tap("Take");
    tap("Refresh");
    EXPECT_THAT(sent("GuildMall_exchange"), SizeIs(1));
    EXPECT_THAT(sent("GuildMall_refresh"), SizeIs(1));
}

TEST_F(ServedGuildTest, MembersAnswerTheQuizAndFeedTheTrees) {
    logIn(kElderPeak);
    onServer("player.quizQuestion = 1");
    const uint64_t coins = player()->getCoins();
    game()->NavigateTo(navigation::kNavGuild, true);
    settle();
    tap("SN_ui/banghui/banghui_tu_dati.png");
    EXPECT_THAT(texts(), Contains("Willow Village"));
    tap("guild_no");
    pressBack();
    tap("OK");
    EXPECT_EQ(player()->getCoins(), coins + 5000);

    tap("SN_ui/banghui/banghui_tu_jianshe.png");
    tap("Give 10");
    pass(3);
    tap("Overlord");
    tap("Give");
    pass(3);
    settle();
    EXPECT_THAT(texts(), Contains("20k"));
    restart();
    // The quiz has brought 5000 coins, so ending 5000 below the start means that 10000 went to the
    // trees.
    EXPECT_EQ(player()->getCoins(), coins - 5000);
    EXPECT_EQ(onServer("return player.guild.members[1].contribution"), "1730");
}

TEST_F(GuildTest, TheLogHasARowForEachDay) {
    show(GuildLogTable::create({640, 900}));
    // Read as UTC, three entries fall at 09:05, 10:30 and 11:30 of one day and the third in the
    // list on the evening before. A day's row puts the newest entry first and leaves out the
    // unknown type 99; the full text of the row is compared, so a line for it would fail the test.
    give(R"({"guildLogs":[
            {"id":1,"ts":1700039100,"type":1,"params":{"new":"[b]Mo"}},
            {"id":2,"ts":1700044200,"type":3,"params":{"out":"Bo","act":"Li"}},
            {"id":3,"ts":1699999999,"type":4,"params":{"newLv":5}},
            {"id":4,"ts":1700047800,"type":99}]})",
         "Guild_getLogs");
    settle();
    EXPECT_THAT(texts(), Contains("\n10:30  Li has expelled Bo.\n09:05  \\[b\\]Mo has joined the guild."));
    EXPECT_THAT(texts(), Contains(HasSubstr("The guild has reached level 5.")));
}

TEST_F(ServedGuildTest, TheShopExchangesEachCellOnce) {
    logIn(kElderPeak);
    game()->NavigateTo(navigation::kNavGuild, true);
    settle();
    onServer("player.today.guildMall.items = { 11, 9, 6, 1, 2 }");
    restart();
    game()->NavigateTo(navigation::kNavGuild, true);
    settle();
    tap("SN_ui/banghui/forth.png");
    tap("SN_ui/banghui/banghui_tu_shop.png");
    EXPECT_THAT(texts(), Contains("x5"));
    Node* take = stage.find("Take");
    // The place is taken before the first tap, because both taps have to land on it with no
    // settling in between. The second must not exchange the goods again, which would show in the
    // remaining contribution read below.
    const Point place = take->convertToWorldSpaceAR({});
    stage.tap(place.x, place.y);
    stage.tap(place.x, place.y);
    settle();
    tap("OK");
    tap("Refresh");
    EXPECT_EQ(
        onServer("return player.today.guildMall.refresh_count .. ' ' .. player.guild.members[1].remaining"),
        "2 490");
    // Scrolls on to the cells that the guild's level still keeps locked.
    stage.drag({300, 300}, {300, 800}, 0.3f);
    settle();
    EXPECT_THAT(texts(), IsSupersetOf({"Opens at the guild's level", "5", "6"}));
}

TEST_F(GuildTest, WhoComesForAClosedPageFindsTheHall) {
    give(R"({"user":{"lv":30}})");
    // The guild is one minute old, so its boss is still out of reach. The way to the boss page has
    // to end in the hall, together with the reason.
    answer("Guild_get", eng::format(R"({"guild":{"id":7,"lv":3,"name":"Late Foxes","create_ts":%d},
                                        "guildUser":{"gid":7}})",
                                    int(kNoon) - 60));
    game()->NavigateTo(navigation::kNavGuildBoss, true);
    settle();
    EXPECT_THAT(texts(),
                IsSupersetOf({"A guild meets its boss from the day after its founding.", "Late Foxes"}));
}

}  // namespace
