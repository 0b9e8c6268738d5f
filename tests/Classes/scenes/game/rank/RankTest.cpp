/*
 * Opens the rankings and checks what each board shows, when the lists are asked for and how
 * another player's line-up opens and closes. RankTest answers Rank_lists with one entry per board,
 * so a name on the screen tells which board is showing. The number of requests sent tells whether
 * the lists were kept or fetched again. ServedRankTest goes through the rows of a served game
 * instead.
 */
#include "scenes/game/rank/Rank.h"

#include "managers/DataManager.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/rank/RankView.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

/// The first tab has the same name, but the last lies above it.
constexpr char kGlobal[] = "SN_ui/paihangbang/SN_phb_btn_wenzi_zdl.png";
// Tabs are tapped by the picture of their caption.
constexpr char kLevel[] = "SN_ui/paihangbang/SN_phb_btn_wenzi_dj.png";

void openRankings() {
    game()->NavigateTo(navigation::kNavRank, true);
}

struct RankTest : FeatureTest {
    RankTest() {
        answer(kLists, R"({"user_fight":{"rank":12,"num":3400},"user_level":{"rank":14,"num":50},
            "list_fight":[{"userId":7,"rank":1,"name":"Red Kite","num":9100,"vip":3}],
            "list_level":[{"userId":8,"rank":4,"name":"Old Pine","num":52}],
            "list_global":[{"userId":9,"serverId":12,"name":"Moth","num":9900}]})");
    }
    void open() {
        // Given before the screen opens, and again at each later visit within a test.
        give(R"({"user":{"lv":50}})");
        openRankings();
        settle();
    }
    static constexpr char kLists[] = "Rank_lists";
};

// The same "12" means two things: on the first tab it is the player's own place, on the global one
// the server of the entry. The global board has no row for the player, hence no "You".
TEST_F(RankTest, EachTabShowsItsBoardAndThePlayersOwnPlace) {
    open();
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"Red Kite", "9100", "12", "3400"}), Not(Contains("Server"))));
    tap(kLevel);
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"Old Pine", "52", "14", "50"}), Not(Contains("Red Kite"))));
    tap(kGlobal);
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"Moth", "9900", "Server", "12"}), Not(Contains("You"))));
}

TEST_F(RankTest, AnOpenBoardFollowsTheNewDay) {
    open();
    // The new answer has to be in place before the event is posted, since the open board then asks
    // again by itself. Nothing is tapped between the two.
    answer(kLists, R"({"list_fight":[{"userId":8,"rank":1,"name":"Old Pine","num":9200}]})");
    models()->resetData();
    postToGame("fetched anew");
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("Old Pine"), Not(Contains("Red Kite"))));
}

// One cell takes the three records in turn, as a table does when it reuses cells. The hidden texts
// therefore also catch what is left from the record before, such as "Level" in the global row.
// Whole texts are compared, and for place 3 no "3" is written, while 4 and 5 are.
TEST_F(RankTest, ARowShowsWhatItsBoardRanks) {
    auto cell = eng::create<RankCell>();
    show(cell);
    struct Case {
        rank::RankType type;
        const char* entry;
        std::vector<std::string> shown, hidden;
    };
    const Case cases[] = {
        {rank::RankTypeFight, R"({"rank":3,"num":700})", {"Force", "700"}, {"Level", "Server", "3"}},
        {rank::RankTypeLevel, R"({"rank":4,"num":52})", {"Level", "52", "4"}, {"Force", "Server"}},
        {rank::RankTypeGlobal, R"({"rank":5,"num":800,"serverId":12})", {"Server", "12", "5"}, {"Level"}},
    };
    for (const Case& example : cases) {
        const Json::Value entry = parseJson(example.entry);
        auto record = createRecord<rank::UserRankInfo>(JsonView(entry));
        // The entry does not say which board it belongs to, so the type is set by hand before the
        // cell reads it.
        record->setType(example.type);
        cell->setRankInfo(record);
        EXPECT_THAT(texts(), IsSupersetOf(example.shown));
        for (const std::string& text : example.hidden) EXPECT_THAT(texts(), Not(Contains(text)));
    }
}

TEST_F(RankTest, ItAsksUntilTheBoardsHaveCome) {
    refuse(kLists, "8010");
    open();
    EXPECT_THAT(texts(), Not(Contains("Red Kite")));
    answer(kLists, R"({"list_fight":[{"userId":7,"rank":1,"name":"Red Kite","num":9100}]})");
    for (int visit = 0; visit < 2; ++visit) {
        tap("m_pCloseButton");
        EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavHome);
        open();
        EXPECT_THAT(texts(), Contains("Red Kite"));
    }
    // The refused request and the one at the next visit make two. The last visit finds the lists
    // already there and sends nothing.
    EXPECT_THAT(sent(kLists), SizeIs(2));
}

TEST_F(RankTest, ALineUpDoesNotCoverTheNextVisit) {
    answer("Formation_getOtherFormation",
           R"({"otherFormation":{"uid":7,"formations":[{"id":1,"wid":101,"pid":1,
        "pstatus":2}],"warriors":[{"wid":101,"lv":30}],"natures":[{"wid":101,"fight":500}]}})");
    open();
    tap("Line-up");
    EXPECT_THAT(texts(), Contains("Ash Ronin"));
    // A single step back leaves the line-up and the rankings together, so the popup must not be
    // waiting at the next visit.
    pressBack();
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavHome);
    open();
    EXPECT_THAT(texts(), AllOf(Contains("Red Kite"), Not(Contains("Ash Ronin"))));
}

TEST_F(RankTest, EachLoginHasAScreenOfItsOwn) {
    open();
    // Holding the former screen keeps its address in use. Otherwise a new screen might be created
    // at the same place and the comparison below would fail by chance.
    const eng::Ref<Rank> former = Rank::shareRank();
    quit();
    enterGame();
    open();
    EXPECT_NE(Rank::shareRank(), former);
    // One request for each login: the lists of the former session are not carried over.
    EXPECT_THAT(sent(kLists), SizeIs(2));
}

struct ServedRankTest : ServedGameTest {
    ServedRankTest() : ServedGameTest({.height = 960}) {}

    /// By the button at the right end of the row.
    void lookAt(const std::string& name) {
        // The button is hit by position, as each row has one like it: x is fixed, and y is taken
        // from the name, 14 units below its anchor.
        stage.tap(556, stage.find(name)->convertToWorldSpaceAR({}).y - 14);
        settle();
        EXPECT_THAT(texts(), Contains("Total"));
        tap("m_pCloseButton");
    }
};

TEST_F(ServedRankTest, AnybodysLineUpCanBeSeenAlsoThePlayersOwn) {
    logIn(kElderPeak);
    tap("m_pOtherButton");
    tap("Rankings");
    lookAt("Lantern Li");
    tap(kLevel);
    lookAt(player()->getUserName());
    tap(kGlobal);
    lookAt("Iron Lotus");
    // Asks for the player's own line-up by rank, without going through a row.
    Rank::shareRank()->showOtherFormation(models()->getRankModel()->getMyFightInfo()->getRank(), true);
    settle();
    EXPECT_THAT(texts(), Contains("Total"));
}

}  // namespace
