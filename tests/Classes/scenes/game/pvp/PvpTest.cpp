/*
 * Tests the arena's list of ranks and the challenges that start from it. The server's answer gives
 * the player's rank, the ranks he is offered and records of the top ten; the list is then opened
 * through the game's navigation, as its popups and the way back belong to it. One group of tests
 * reads the order and the places of the figures, another what a tap on Challenge sends, or why it
 * sends nothing. The rest covers the daily payout and the popup for a new best rank.
 */
#include "scenes/game/pvp/Pvp.h"

#include <map>

#include "model/item/ItemModel.h"
#include "model/pvp/PvpModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/pvp/PvpBestEver.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

struct PvpTest : FeatureTest {
    // The player's own record is given first, so that his name and VIP level are known when the
    // list is built. Tests that measure places fix the height, the others take the usual one.
    explicit PvpTest(int height = usualHeight()) : FeatureTest({.height = height}) {
        give(R"({"user":{"uid":7,"name":"Willow","lv":30,"vip":4,"endurance":30}})");
    }
    /// `others` are records of the top ten; robots hold the other ranks.
    void open(unsigned rank, const char* offered, const char* others = "", int left = 5) {
        // `left` is the number of challenges that remain today. The answer must be set before the
        // navigation, which sends the request; the second at the end lets the list come to rest.
        answer("Challenge_init",
               eng::format(R"({"challenge":{"rank":%u,"rct":%d,"rbt":0},"chAvailRanks":[%s],"chRanks":[%s]})",
                           rank, left, offered, others));
        game()->NavigateTo(navigation::kNavLadder, true);
        settle();
        pass(1);
    }
    /// The ranks in each row that the list holds now.
    static void collect(Node* node, std::map<unsigned, std::string>& rows, std::string* row = nullptr) {
        // A row is emptied before it is filled, because the same row is met again after each drag
        // and would otherwise list its ranks twice. The figures below a cell write into its row,
        // so they have to lie inside a cell. A hidden figure is written as a dash.
        if (auto cell = eng::as<PvpViewCell>(node)) *(row = &rows[cell->getIdx()]) = "";
        if (auto figure = eng::as<RankUser>(node)) {
            *row += figure->isVisible() ? " " + firstNumber(figure)->getString() : " -";
            // Nothing below a figure is searched, as its number has been read already.
            return;
        }
        for (Node* child : node->getChildren()) collect(child, rows, row);
    }
    // Searches depth first, so of several numbers in a figure it returns the one that comes first
    // in the tree.
    static BitmapLabel* firstNumber(Node* node) {
        if (auto label = eng::as<BitmapLabel>(node)) return label;
        for (Node* child : node->getChildren())
            if (BitmapLabel* label = firstNumber(child)) return label;
        return nullptr;
    }
    /// As a tap on him does.
    static void look(uint32_t rank) {
        // The offered ranks are searched first and the top ten only after them, so a rank in both
        // is shown as an offered one. This also opens ranks that may not be challenged.
        eng::Array targets;
        eng::Dictionary top;
        arena()->getTarges(&targets);
        arena()->getTopRanks(&top);
        auto* holder =
            targets.find<pvp::ChTargetInfo>([=](auto* target) { return target->getRank() == rank; });
        eng::as<Pvp>(game()->getFocusLayer())
            ->showTargetInfo(holder ? holder : top.get<pvp::ChTargetInfo>(rank));
    }
    std::vector<std::string> challenges() const { return sent("Challenge_challenge"); }
};

struct PvpOnSizesTest : PvpTest, WithParamInterface<int> {
    PvpOnSizesTest() : PvpTest(GetParam()) {}
};

TEST_P(PvpOnSizesTest, TheListLeadsFromTheBestToThePlayer) {
    open(150, "140,130,120");
    EXPECT_THAT(texts(), IsSupersetOf({"Willow", "150"}));
    std::map<unsigned, std::string> rows;
    // The list holds only the rows near the screen, so they are gathered before each of the twelve
    // drags towards the best ranks and merged by their index.
    for (int i = 0; i < 12; ++i) {
        collect(game(), rows);
        stage.drag({320, 700}, {320, 300}, 0.5f);
        settle();
    }
    // The three columns fill from the left, with a gap before rank 1. The lower ranks end with the
    // player at the right: 120, 130, 140 and 150 are four, so 120 stands alone in the row above.
    EXPECT_THAT(rows, ElementsAre(Pair(0, " - 1 2"), Pair(1, " 3 4 5"), Pair(2, " 6 7 8"), Pair(3, " 9 10 -"),
                                  Pair(4, " - - 120"), Pair(5, " 130 140 150")));
    EXPECT_THAT(texts(), Contains("River Dragon"));
}
TEST_P(PvpOnSizesTest, WhatTheShopSellsIsShownInDetail) {
    open(15, "11");
    const struct {
        const char *offer, *shown;
    } cases[] = {
        {R"({"type":1,"id":2005})", "Promotion Stone"}, {R"({"type":1,"id":2020})", "Bamboo Spear"},
        {R"({"type":3,"id":1004})", "Dragon Trident"},  {R"({"type":4,"id":113})", "Tea Granny"},
        {R"({"type":5,"id":101})", "Ash Ronin"},        {R"({"type":6,"num":500})", nullptr},
    };
    for (auto& [offer, shown] : cases) {
        const Json::Value data = parseJson(offer);
        eng::as<Pvp>(game()->getFocusLayer())->showAwardInfo(createRecord<pvp::ChMallItem>(JsonView(data)));
        settle();
        // Silver has no details. The loop ends before the press of the back button, so the one
        // below must leave the arena itself and not just close a popup.
        if (!shown) break;
        EXPECT_THAT(texts(), Contains(shown)) << offer;
        pressBack();
        EXPECT_THAT(texts(), AllOf(Not(Contains(shown)), Contains("Arena"))) << offer;
    }
    pressBack();
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavHome);
}
INSTANTIATE_TEST_SUITE_P(, PvpOnSizesTest, Values(1136, 960));

struct PvpPlacesTest : PvpTest {
    PvpPlacesTest() : PvpTest(1136) {}
    /// Where the figure with that name stands on the screen.
    float heightOf(const char* name) const {
        // Climbs from the label with the name to the figure around it. If the list does not hold
        // the figure now, the result is 0, which the tests use as a sign that it is out of sight.
        Node* node = stage.find(name);
        while (node && !eng::as<RankUser>(node)) node = node->getParent();
        return node ? node->convertToWorldSpaceAR({}).y : 0;
    }
};

TEST_F(PvpPlacesTest, TheListRestsAtThePlayerAndACloudAboveTheLowerRanks) {
    open(2, "1,3");
    // For rank 2 the list cannot scroll as far as it would like, so the player stands at 384 and
    // not at the usual 443.
    EXPECT_NEAR(heightOf("Willow"), 384, 1) << "the list begins at its upper end";
    open(150, "140,130,120", R"({"rank":120,"uid":3,"name":"Plum"})");
    EXPECT_NEAR(heightOf("Willow"), 443, 1);

    stage.drag({320, 600}, {320, 300}, 0.5f);
    const Node* cloud = stage.find("SN_ui/lunjian/SN_lunjian_yun.png");
    ASSERT_TRUE(cloud);
    // Plum has rank 120, the best of the lower ranks, so the cloud must stand just above her row.
    // The cloud is measured from its lower corner, the figure from its anchor.
    EXPECT_NEAR(cloud->convertToWorldSpace({}).y, heightOf("Plum") + 107, 1);
}

TEST_F(PvpPlacesTest, ASecondAnswerDoesNotKeepTheListFromThePlayer) {
    answer("Challenge_init", R"({"challenge":{"rank":150},"chAvailRanks":[140,130,120]})");
    game()->NavigateTo(navigation::kNavLadder, true);
    settle();
    // The notification makes the screen take the ranks again while it is still finding its first
    // place; the list must end at the player all the same.
    postToGame("fetched anew");
    settle();
    pass(1);
    EXPECT_NEAR(heightOf("Willow"), 443, 1);
}

TEST_F(PvpPlacesTest, OnlyANewRankLeadsTheEyeBackToThePlayer) {
    open(150, "140,130,120");
    for (int i = 0; i < 4; ++i) {
        stage.drag({320, 700}, {320, 300}, 0.5f);
        settle();
    }
    EXPECT_EQ(heightOf("Willow"), 0) << "the player looks at the best";
    // The rank stays 150, so the answer must not pull the list away from where the player is
    // looking. The next answer brings rank 140, and then it must move.
    arena()->getInitInfo();
    settle();
    EXPECT_EQ(heightOf("Willow"), 0);
    answer("Challenge_init", R"({"challenge":{"rank":140},"chAvailRanks":[130,120,110]})");
    arena()->getInitInfo();
    settle();
    EXPECT_NEAR(heightOf("Willow"), 443, 1);
}

TEST_F(PvpTest, WhoMayBeChallenged) {
    const struct {
        unsigned own;
        const char* offered;
        unsigned target;
        // A better rank among the offered ones takes the usual request. A worse one takes its own
        // request and is open to ranks 5 and 9, but not to 15. The player himself, and a rank that
        // is not offered such as 6, send nothing.
        const char* request;
    } cases[] = {
        {5, "4,8", 8, "challengeLoser"},
        {5, "4,8", 4, "challenge"},
        {5, "4,8", 5, nullptr},
        {5, "4,8", 6, nullptr},
        {15, "11,20", 11, "challenge"},
        {15, "11,20", 20, nullptr},
        {9, "8,10", 10, "challengeLoser"},
    };
    for (auto& [own, offered, target, request] : cases) {
        SCOPED_TRACE(eng::format("%u against %u", own, target));
        open(own, offered);
        look(target);
        settle();
        // The requests of all the cases add up, so only the difference to the count before the tap
        // matters. Both kinds are counted together, to catch a request of the wrong kind as well.
        auto requests = [this] {
            return sent("Challenge_challenge").size() + sent("Challenge_challengeLoser").size();
        };
        const size_t before = requests(),
                     ofThisKind = request ? sent(std::string("Challenge_") + request).size() : 0;
        tap("Challenge");
        EXPECT_EQ(requests(), before + (request ? 1 : 0));
        if (request) EXPECT_EQ(sent(std::string("Challenge_") + request).size(), ofThisKind + 1);
        // The popup stays open when nothing was sent, and would lie above the next case.
        game()->closePopup();
    }
}

TEST_F(PvpTest, AnOpponentShowsHisRecord) {
    open(6, "5", R"({"rank":5,"uid":3,"name":"Plum","vip":2,"win":3,"lose":1,"lid":103})");
    EXPECT_THAT(texts(), IsSupersetOf({"Plum", "1650"}));
    answer("Formation_getOtherFormation",
           R"({"otherFormation":{"uid":3,"formations":[{"id":1,"pid":1,"wid":103,"pstatus":2}],
               "warriors":[{"wid":103,"lv":9}],"natures":[{"wid":103,"fight":4100}]}})");
    tap("Plum");
    // Three victories and one defeat make 75.0%, and the 4100 comes from the line-up that was
    // asked for by his uid.
    EXPECT_THAT(texts(), IsSupersetOf({"Plum", "75.0%", "VIP", "4100"}));
    EXPECT_THAT(sent("Formation_getOtherFormation"), ElementsAre(R"({"uid":3})"));
}

TEST_F(PvpTest, WithoutChallengesLeftNothingIsSent) {
    open(15, "11", "", 0);
    tap("11");
    tap("Challenge");
    // At VIP 4 a higher level would still bring more challenges, so the message speaks of it. At
    // VIP 10 it only says that none are left.
    EXPECT_THAT(texts(), Contains(HasSubstr("VIP")));
    give(R"({"user":{"vip":10}})");
    game()->closePopup();
    settle();
    tap("11");
    tap("Challenge");
    EXPECT_THAT(texts(), Contains("You have no challenges left today."));
    EXPECT_THAT(challenges(), IsEmpty());
}

TEST_F(PvpTest, AHigherVipLevelBringsItsChallengesAtOnce) {
    open(15, "11", "", 0);
    // The list was opened with no challenges left. The new level makes the game ask again, and
    // this answer brings two, so the tap can send a request without the arena being opened anew.
    answer("Challenge_init", R"({"challenge":{"rank":15,"rct":2},"chAvailRanks":[11]})");
    give(R"({"user":{"vip":5}})");
    settle();
    tap("11");
    tap("Challenge");
    EXPECT_THAT(challenges(), SizeIs(1));
}

TEST_F(PvpTest, EnduranceIsOfferedOnlyWhenItLacks) {
    const uint32_t tea = 2002;
    // A challenge takes 2 endurance. With 1 the player is offered the tea he holds, and no request
    // goes out; with exactly 2 he may fight.
    give(eng::format(R"({"user":{"endurance":1},"items":[{"itemId":%u,"num":1}]})", tea));
    open(15, "11");
    tap("11");
    tap("Challenge");
    EXPECT_THAT(challenges(), IsEmpty());
    EXPECT_TRUE(stage.find("m_pSmallUseButton"));
    game()->closePopup();

    give(R"({"user":{"endurance":2}})");
    tap("11");
    // The place is noted beforehand, so that the second tap hits the same spot even if the popup
    // has changed by then. Two quick taps may send only one request.
    const Point button = stage.find("m_pDBtnChallenge")->convertToWorldSpaceAR({});
    refuse("Challenge_challenge", "1702");
    stage.tap(button.x, button.y);
    stage.tap(button.x, button.y);
    settle();
    EXPECT_THAT(challenges(), ElementsAre(R"({"sRank":15,"tRank":11,"tid":0})"));
    EXPECT_EQ(sent("Challenge_init").size(), 2) << "the ranks are asked for anew";
    // After the refusal a new challenge must be possible, so the guard against double taps has to
    // be lifted again.
    answer("Challenge_challenge", R"({"grade":0})");
    tap("11");
    tap("Challenge");
    EXPECT_EQ(challenges().size(), 2);
}

TEST_F(PvpTest, ThePayoutComesEachDay) {
    // The payout comes nine and a half hours after noon, and the arena is opened one second before
    // it.
    setServerTime(kNoon + 9 * 3600 + 30 * 60 - 1);
    open(15, "11");
    answer("Challenge_init", R"({"challenge":{"rank":15,"point":4321},"chAvailRanks":[11]})");
    // At the very moment the clock shows zero and the old points. One second later the next day is
    // being counted, and 86401 seconds are one day and one second, which gives the same text
    // again.
    for (auto [seconds, text] : {std::pair{0u, "00:00:00"}, {1u, "23:59:59"}, {86401u, "23:59:59"}}) {
        setServerTime(kNoon + 9 * 3600 + 30 * 60 + seconds);
        settle();
        EXPECT_THAT(texts(), Contains(text)) << seconds;
        EXPECT_EQ(stage.find("4321") != nullptr, seconds > 0) << "the points have come";
    }
}

TEST_F(PvpTest, TheFirstThreeRanksBringAMedal) {
    arena()->setOldBest(120);
    // The gain is the old best less the new one, so 87 after 120 shows 33. Ranks 1 and 2 show a
    // medal in place of the number, while 4 is just too low for one.
    for (auto [best, medal] : {std::pair{87u, ""}, {4u, ""}, {2u, "m_pSecond"}, {1u, "m_pFirst"}}) {
        arena()->setNewBest(best);
        show(eng::create<PvpBestEver>());
        EXPECT_THAT(texts(),
                    IsSupersetOf({std::string("120"), std::to_string(120 - best), std::string("x0")}));
        for (const char* each : {"m_pFirst", "m_pSecond", "m_pThird"})
            EXPECT_EQ(stage.find(each) != nullptr, std::string(each) == medal) << best;
        EXPECT_EQ(stage.find("m_pNow") != nullptr, best > 3);
        tap("Splendid");
    }
}

}  // namespace
