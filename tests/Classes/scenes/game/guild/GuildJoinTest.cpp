/*
 * Follows a player without a guild through the list of guilds, the search and the application. The
 * scripted cases set each page or refusal just before the pull or tap that asks for it, then
 * compare the requests sent and the rows shown. The served case searches, applies and restarts,
 * and finds the player a member.
 */
#include "components/DLoadingTableView.h"
#include "model/guild/GuildModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/guild/GuildJoinView.h"
#include "scenes/game/guild/GuildSearchView.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

struct GuildJoinTest : FeatureTest {
    GuildJoinTest() {
        give(R"({"user":{"lv":14}})");
        answer("Guild_get", R"({"guild":{"id":0},"guildUser":{"gid":0}})");
    }
    // Ids run from the first up to first + count - 1: (21, 4) gives guilds 21 to 24.
    void answerPage(int first, int count) {
        std::string rows;
        for (int id = first; id < first + count; id++)
            rows += eng::format(R"(%s{"id":%d,"name":"Guild %d","lv":2,"num":3})", rows.empty() ? "" : ",",
                                id, id);
        answer("Guild_getList", eng::format(R"({"guildBasics":[%s]})", rows));
    }
    void openList() {
        game()->NavigateTo(navigation::kNavGuild, true);
        settle();
        tap("Join one");
    }
    void pull() {
        Node* row = stage.find("guild_join_cell_name");
        while (row && !eng::as<DLoadingTableView>(row)) row = row->getParent();
        ASSERT_TRUE(row);
        auto list = static_cast<DLoadingTableView*>(row);
        stage.press(320, 300);
        stage.move(320, 340);
        // While the finger is down the list is put 60 beyond its end: the huge offset is clamped
        // to the last valid one, then exceeded. Releasing it there is what asks for the next page,
        // so the release has to come after this.
        list->setContentOffset(list->clampedOffset({0, 1e6}) + Point(0, 60));
        stage.release(320, 340);
        settle();
    }
};

TEST_F(GuildJoinTest, PagesGoOnAfterASearchAndAReopening) {
    answerPage(1, 20);
    openList();
    // The refused page must not be skipped: the next pull asks from id 20 again. The page of 4
    // that follows is short and thus the last, so the third pull sends nothing.
    refuse("Guild_getList", "8010");
    pull();
    answerPage(21, 4);
    pull();
    pull();
    EXPECT_THAT(sent("Guild_getList"), ElementsAre(R"({"id":0})", R"({"id":20})", R"({"id":20})"));

    std::string found = R"({"id":9,"name":"Found it"})";
    // One guild and 15 more make 16 rows, so that there is a list to pull at.
    for (int id = 30; id < 45; id++) found += eng::format(R"(,{"id":%d,"name":"Further down"})", id);
    answer("Guild_search", eng::format("[%s]", found));
    type("m_pBoxContainer", "found");
    tap("Search");
    EXPECT_THAT(texts(), Contains("Found it"));
    pull();
    EXPECT_THAT(sent("Guild_getList"), SizeIs(3)) << "what was found has no pages";
    // Set before the cancel, because closing the search asks for the first page anew. That is the
    // fourth request and the pull after it the fifth, leaving 20 + 4 guilds.
    answerPage(1, 20);
    tap("guild_cancel");
    answerPage(21, 4);
    pull();
    EXPECT_THAT(sent("Guild_getList"), SizeIs(5));
    EXPECT_EQ(guilds()->getGuildList()->count(), 24u);
}

TEST_F(GuildJoinTest, APopupOfADifferentGuildStartsEmpty) {
    answerPage(1, 1);
    openList();
    answer("Guild_details", R"({"guild":{"id":1,"name":"First","arUser":[{"uid":1,"name":"Mo"}]}})");
    tap("Look");
    EXPECT_THAT(texts(), Contains("Mo"));
    pressBack();
    answerPage(2, 1);
    tap("Join one");
    // The details of the second guild never come, so whatever the popup shows beyond the row's own
    // data would be left from the first.
    refuse("Guild_details", "8010");
    tap("Look");
    EXPECT_THAT(texts(), AllOf(Contains("A guild"), Not(Contains("Mo")), Not(Contains("First"))));
    EXPECT_EQ(eng::as<eng::HasText>(stage.find("guild_rank"))->getString(), "1") << "its place";
}

TEST_F(GuildJoinTest, EveryRowOfAGuildTellsOfTheApplication) {
    // Both rows hold the same guild object. Setting it once more after the change has to redraw a
    // row, even though the object is the one it already had.
    auto guild = eng::create<guild::GuildBasics>();
    const eng::Ref<GuildJoinCell> rows[] = {eng::create<GuildJoinCell>(), eng::create<GuildJoinCell>()};
    for (GuildJoinCell* row : rows) row->setData(guild);
    guild->setIsApplied(true);
    for (GuildJoinCell* row : rows) {
        row->setData(guild);
        show(row);
        EXPECT_THAT(texts(), AllOf(Contains("Withdraw"), Not(Contains("Apply"))));
    }
}

TEST_F(GuildJoinTest, ASearchNeedsAName) {
    // Searches and the closing go into one list, so the comparison at the end covers their order
    // and number too.
    struct Searcher : eng::Object, GuildSearchViewDelegate {
        std::vector<std::string> names;
        void searchGuildWithName(std::string_view name) override { names.emplace_back(name); }
        void closeGuildSearchView() override { names.emplace_back("closed"); }
    };
    eng::Ref<Searcher> searcher = eng::make<Searcher>();
    auto view = eng::create<GuildSearchView>();
    view->setDelegate(searcher);
    show(view);
    // Nothing is typed yet, so this tap may not reach the delegate. Of the two after typing only
    // one does, with the name cut to 27 characters.
    tap("guild_enter");
    type("m_pContainer", "Nine rivers and a half dozen more");
    tap("guild_enter");
    tap("guild_enter");
    tap("guild_cancel");
    EXPECT_THAT(searcher->names, ElementsAre("Nine rivers and a half doze", "closed"));
}

struct ServedGuildJoinTest : ServedGameTest {
    ServedGuildJoinTest() : ServedGameTest({.height = 960}) {}
};

TEST_F(ServedGuildJoinTest, ANewcomerAppliesAndIsLetIn) {
    logIn(kSpringValley);
    // The level is changed on the server behind the client's back; the restart makes the client
    // load it.
    onServer("player.user.lv = 14");
    restart();
    game()->NavigateTo(navigation::kNavGuild, true);
    settle();
    tap("Join one");
    type("m_pBoxContainer", "inn");
    tap("Search");
    tap("Look");
    EXPECT_THAT(texts(), Contains("The Quiet Inn"));
    pressBack();
    tap("Join one");
    type("m_pBoxContainer", "inn");
    tap("Search");
    tap("Apply");
    EXPECT_THAT(texts(), Contains("Withdraw"));
    // Nobody accepts the application in this test. The served guild lets the player in, and after
    // the restart the hall opens in place of the list.
    restart();
    game()->NavigateTo(navigation::kNavGuild, true);
    settle();
    EXPECT_THAT(texts(), Contains("The Quiet Inn"));
    tap("guild_rank");
    EXPECT_THAT(texts(), Contains("Heron Court"));
    tap("Heron Court");
    EXPECT_THAT(texts(), Contains("Quiet Heron"));
    tap("guild_cancel");
    tap("SN_ui/banghui/banghui_btn_txt_gongxian.png");
    EXPECT_THAT(texts(), Contains("Wanderer 1"));
}

}  // namespace
