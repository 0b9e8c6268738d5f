#include "model/match/MatchModel.h"
#include "model/matchserver/MatchServerModel.h"
#include "scenes/game/match/MatchBetView.h"
#include "scenes/game/match/MatchGuessListView.h"
#include "scenes/game/match/matchServer/MatchServerBet.h"
#include "scenes/game/match/matchServer/MatchServerGuessListView.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

constexpr char kBet[] = "m_pImgBeted", kWon[] = "SN_ui/match/won.png", kLost[] = "SN_ui/match/lost.png";

/// What the bets need of the cups' root.
struct Root : DLayer, MatchDelegate {
    void showMatchBetView(uint32_t finalNum, uint32_t mid) override {
        auto popup = eng::create<MatchBetView>();
        popup->setVSInfo(cup()->getVSInfo(finalNum, mid));
        addChild(popup);
    }
    void showMatchServerBetView(uint32_t finalNum, uint32_t mid) override {
        auto popup = eng::create<MatchServerBet>();
        popup->setData(crossCup()->getCrossMatchTableInfo(finalNum, mid));
        addChild(popup);
    }
    void showMatchCheer(match::VSInfo*) override {}
    void signUpCup() override {}
};

struct BetsTest : FeatureTest {
    static unsigned at(int hour, int minute) { return kNoon + unsigned((hour - 12) * 3600 + minute * 60); }
    /// "8 3 Wu Li 1": the match, its players and the winning side.
    static std::string match(const std::string& text, const char* more = "") {
        char one[20], other[20];
        int finalNum = 0, mid = 0, winner = 0;
        sscanf(text.c_str(), "%d %d %19s %19s %d", &finalNum, &mid, one, other, &winner);
        return eng::format(R"({"finalNum":%d,"mid":%d,"winUser":%d,"winner":%d,%s
            "disp1":{"name":"%s","lid":101,"lv":50},"disp2":{"name":"%s","lid":102,"lv":49}})",
                           finalNum, mid, winner, winner, more, one, other);
    }
    template <class List>
    void open() {
        root = eng::create<Root>();
        auto list = List::create(root);
        list->setPosition(0, 112);
        root->addChild(list);
        show(root);
    }
    /// 'l' or 'r' for the half of the screen where it is seen, '-' for nowhere.
    char halfOf(const char* mark) {
        Node* node = stage.find(mark);
        return !node ? '-' : node->nodeToWorldTransform().apply(Point{}).x < 320 ? 'l' : 'r';
    }

    void expectPrices(const std::vector<std::string>& prices) {
        const char* rounds[] = {"Last eight", "Semi-finals", "Final"};
        for (size_t i = 0; i < prices.size(); ++i) {
            tap(rounds[i]);
            EXPECT_EQ(eng::as<BitmapLabel>(stage.find("m_pTfNum"))->getString(), prices[i]) << rounds[i];
        }
    }

    eng::Ref<Root> root;
};

/// The last eight are being fought; match 4 has turned its semi-final round.
struct CupBetsTest : BetsTest {
    void init(const std::string& more) {
        setServerTime(at(19, 5));
        give(R"({"cup":{"maxBet":3},"items":[{"itemId":2120,"num":2}],)" + more + R"("mTable":[)" +
                 match("8 1 Ash Bo 1") + "," + match("8 2 Cy Di 2") + "," + match("8 3 Wu Li 1") + "," +
                 match("8 4 Max Yu 2") + "," + match("4 1 Ash Di 0") + "," + match("4 2 Yu Wu 0") + "]}",
             "Cup_init");
        open<MatchGuessListView>();
    }
};

TEST_F(CupBetsTest, AResultShowsOnceItIsWatchedOrOver) {
    init(
        R"("bets":[{"finalNum":8,"mid":1,"betUser":1,"result":1},{"finalNum":8,"mid":2,"betUser":1,"result":2}],)");
    EXPECT_THAT(texts(), AllOf(Contains("Bet placed").Times(2), Contains("Watch").Times(4), Contains("Max")));
    EXPECT_EQ(halfOf(kWon), '-');
    tap("Semi-finals");
    EXPECT_THAT(texts(), Not(AnyOf(Contains("Wu"), Contains("Yu"), Contains("Ash"))));

    cup()->watchReplay(8, 3);
    tap("Semi-finals");
    EXPECT_THAT(texts(), AllOf(Contains("Wu"), Not(Contains("Yu"))));
    tap("Last eight");
    EXPECT_EQ(halfOf(kWon), 'l');
    EXPECT_EQ(halfOf(kLost), 'r');
    EXPECT_THAT(texts(), AllOf(Contains("Bet placed").Times(2), Not(Contains("Bet lost"))));

    setServerTime(at(19, 11));
    cup()->refreshWatchedMatch();
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("Reward"), Contains("Bet lost"), Not(Contains("Bet placed"))));
    tap("Semi-finals");
    EXPECT_THAT(texts(), IsSupersetOf({"Ash", "Di", "Wu", "Yu"}));
}

TEST_F(CupBetsTest, ABetOnASwitchedMatchGoesToWhomItWasTappedFor) {
    answer("Cup_bet", R"({"bet":{"finalNum":4,"mid":2,"betUser":2,"result":0},"rate1":40,"rate2":60,
                          "items_change":[{"itemId":2120,"num":-2}]})");
    init("");
    setServerTime(at(19, 11));
    cup()->refreshWatchedMatch();
    tap("Semi-finals");
    tap("Bet");
    EXPECT_EQ(halfOf("Wu"), 'l');
    tap("m_pButtonLeft");
    EXPECT_THAT(sent("Cup_bet"), ElementsAre(R"({"betUser":2,"finalNum":4,"mid":2})"));
    EXPECT_EQ(halfOf(kBet), 'l');
    EXPECT_EQ(halfOf("Wu"), 'l');
    EXPECT_THAT(texts(), IsSupersetOf({"Bet placed", "0"})) << "no lantern is left";

    tap("Bet placed");
    EXPECT_THAT(texts(), Contains("60%"));
    EXPECT_FALSE(stage.find("m_pButtonLeft") || stage.find("m_pButtonRight"));
    tap("m_pCloseButton");
    give(R"({"items":[{"itemId":2120,"num":37}]})");
    EXPECT_THAT(texts(), Contains("37")) << "the lanterns that he has got since";
}

TEST_F(CupBetsTest, ABetNeedsItsPriceAndABetThatIsLeft) {
    init("");
    setServerTime(at(19, 11));
    cup()->refreshWatchedMatch();
    tap("Semi-finals");
    give(R"({"items":[{"itemId":2120,"num":1}]})");
    tap("Bet");
    tap("m_pButtonRight");
    EXPECT_THAT(texts(), Contains("Buy now")) << "the offer of a lantern";
    tap("Cancel");
    give(R"({"items":[{"itemId":2120,"num":9}],"bets":[{"finalNum":8,"mid":1},{"finalNum":8,"mid":2},
             {"finalNum":8,"mid":3},{"finalNum":8,"mid":4}]})");
    tap("m_pButtonRight");
    EXPECT_THAT(texts(), Contains("You have no bets left today."));
    EXPECT_THAT(sent("Cup_bet"), IsEmpty());
    tap("m_pCloseButton");
    expectPrices({"1", "2", "3"});
}

TEST_F(CupBetsTest, TheListOpensAtTheFightsThatAreStillToBeSeen) {
    auto price = [this] { return eng::as<BitmapLabel>(stage.find("m_pTfNum"))->getString(); };
    init("");
    EXPECT_EQ(price(), "1");
    setServerTime(at(20, 5));
    give(R"({"mTable":[)" + match("4 1 Ash Di 1") + "," + match("4 2 Yu Wu 1") + "]}", "Cup_init");
    open<MatchGuessListView>();
    EXPECT_EQ(price(), "2");
    for (uint32_t mid : {1, 2}) cup()->watchReplay(4, mid);
    open<MatchGuessListView>();
    EXPECT_EQ(price(), "3");
}

struct CrossCupBetsTest : BetsTest {
    void init(int points) {
        setServerTime(at(17, 5));
        const char* servers =
            R"("same1":true,"server1":"Elder Peak","server2":"Nine Bridges","odds1":1.96,"odds2":2,)";
        give(eng::format(R"({"user":{"point":%d},"crossUser":{},"crossMatchTable":[)", points) +
                 match("4 1 Cy Di 0", servers) + "," + match("8 4 Ash Bo 0", servers) + "," +
                 match("8 1 Wu Li 0", servers) + "," + match("8 2 Max Yu 0", servers) + "," +
                 match("8 3 Cy Di 0", servers) + "]}",
             "CrossCup_init");
        open<MatchServerGuessListView>();
    }
};

TEST_F(CrossCupBetsTest, ABetIsPaidInPoints) {
    answer("CrossCup_bet", R"({"user":{"point":0},"crossUser":{"bets":[{"f":8,"mid":4,"w":2,"b":20}]}})");
    init(19);
    EXPECT_THAT(texts(), IsSupersetOf({"Elder Peak", "Nine Bridges", "18:00", "19", "20"}));
    tap("Bet");
    EXPECT_THAT(texts(), IsSupersetOf({"1.9", "2.0"}));
    tap("m_pButtonRight");
    EXPECT_THAT(sent("CrossCup_bet"), IsEmpty());
    pressBack();
    give(R"({"user":{"point":20}})");
    tap("m_pButtonRight");
    EXPECT_THAT(sent("CrossCup_bet"), ElementsAre(R"({"finalNum":8,"mid":4,"winner":2})"));
    EXPECT_EQ(halfOf("m_pImgBetedRight"), 'r');
    tap("m_pCloseButton");
    EXPECT_EQ(halfOf(kBet), 'r');
    EXPECT_THAT(texts(), Contains("Bet placed"));
    expectPrices({"20", "50", "100"});
}

TEST_F(CrossCupBetsTest, AHiddenSideHasNoServer) {
    init(0);
    tap("Semi-finals");
    EXPECT_THAT(texts(), Not(AnyOf(Contains("Cy"), Contains("Elder Peak"), Contains("Nine Bridges"))));
    EXPECT_FALSE(stage.find("m_pOwn"));
}

}  // namespace
