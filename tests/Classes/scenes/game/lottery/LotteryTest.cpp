#include "model/item/ItemModel.h"
#include "model/lottery/LotteryModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/lottery/Lottery.h"
#include "scenes/game/lottery/LotteryEffectTen.h"
#include "support/Ear.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

struct LotteryTest : FeatureTest {
    void SetUp() override {
        give(R"({"user":{"lv":50,"point":3000},"items":[{"itemId":2160,"num":2}],"HardDrawNum":7,
            "HardSoulTokenNum":3,"cards":[{"type":1,"times":0},{"type":2,"times":1,"price":100,"ts":0},
            {"type":3,"price":280},{"type":4,"price":2520}]})");
        // The palace is free again in a little more than an hour.
        give(eng::format(R"({"card":{"type":3,"times":0,"price":280,"ts":%u}})", kNoon + 3725 - 172800));
        show(Lottery::create(nullptr));
    }
    /// Up to the animation's end.
    void touchCards() {
        tap("m_pTouchNode");
        pass(2);
        settle();
    }
    void cancelTouch() {
        stage.press(320, 600);
        eng::Director::shared().getTouchDispatcher().touchCancelled(0, {});
        pass(2);
        settle();
    }
    /// What a head of the summary says: the name, and the number of souls.
    static std::string labelled(Node* head) {
        std::string name, count;
        const auto read = [&](auto& self, Node* node) -> void {
            if (!node->isVisible()) return;
            if (auto label = eng::as<Label>(node)) name = label->getString();
            if (auto number = eng::as<BitmapLabel>(node)) count = " " + number->getString();
            for (Node* child : node->getChildren()) self(self, child);
        };
        read(read, head);
        return name + count;
    }
};

}  // namespace

TEST_F(LotteryTest, ShowsWhatADrawCostsAndWhenItIsFree) {
    EXPECT_THAT(texts(), IsSupersetOf({"Free", "280", "01:02:05"}));
    setServerTime(kNoon + 3600);
    pass(1.1);
    EXPECT_THAT(texts(), Contains("00:02:04"));
    auto freeDraws = [&] { return eng::as<BitmapLabel>(stage.find("m_pMallCount"))->getString(); };
    EXPECT_EQ(freeDraws(), "1");
    tap("m_pBtn2");
    setServerTime(kNoon + 3725);
    pass(1.1);
    EXPECT_THAT(texts(), Not(Contains("280"))) << "neither in the popup of the premium draws";
    pressBack();
    EXPECT_THAT(texts(), Not(Contains("280")));
    EXPECT_EQ(freeDraws(), "2") << "the bar at the bottom knows it too";

    for (int left : {1, 0}) {
        give(eng::format(R"({"card":{"type":1,"times":%d,"ts":%u}})", left, ServerClock::now()));
        EXPECT_EQ(std::ranges::count(texts(), "00:10:00"), left) << "the last one of the day is used up";
    }
}

TEST_F(LotteryTest, ADrawThatComesBackByItselfSaysSoWhateverTheTableAllows) {
    lottery()->getCardInfoByType(card::CardType::Fine)->setFreeTimes(2);
    give(eng::format(R"({"card":{"type":2,"times":0,"ts":%u}})", kNoon + 61 - 86400));
    EXPECT_THAT(texts(), IsSupersetOf({"100", "00:01:01"}));
    setServerTime(kNoon + 61);
    pass(1.1);
    EXPECT_THAT(texts(), Not(Contains("100")));
}

TEST_F(LotteryTest, APriceThatChangesWhileThePlayerIsAskedIsAskedAnew) {
    tap("m_pBtn2");
    tap("Draw");
    tap("m_pTouchNode");
    give(R"({"card":{"type":3,"price":270}})");
    tap("OK");
    EXPECT_THAT(sent("Card_draw"), IsEmpty());
    EXPECT_THAT(texts(), Contains("Spend 270 jade on this draw?"));
    tap("OK");
    EXPECT_THAT(sent("Card_draw"), SizeIs(1));
    pass(2);
}

TEST_F(LotteryTest, MidnightEndsTheCountdowns) {
    answer("Card_draw", R"({"drops":[{"type":5,"warrior":{"wid":114,"lv":1}}]})");
    tap("m_pBtn1");
    lottery()->reset();
    touchCards();
    tap("m_pCloseButton");
    EXPECT_THAT(texts(), Not(Contains("280"))) << "no price is known";
    setServerTime(kNoon + 3725);
    pass(1.1);
    give(R"({"cards":[]})");
    EXPECT_THAT(texts(), Not(Contains("280"))) << "it is free";
}

TEST_F(LotteryTest, OneWarriorIsShownUntilHeIsClosed) {
    answer("Card_draw", R"({"card":{"type":2,"times":0},"drops":[{"type":5,"warrior":{"wid":114,"lv":1}}]})");
    tap("m_pBtn1");
    stage.tap(100, 350);
    EXPECT_TRUE(stage.find("Touch the cards to draw")) << "that was below the cards";
    // The second touch comes too late.
    const eng::Ref ear = eng::make<Ear>();
    tap("m_pTouchNode");
    EXPECT_THAT(ear->heard, Not(Contains("animation/reveal"))) << "the cards still turn";
    touchCards();
    EXPECT_THAT(sent("Card_draw"), ElementsAre(R"({"cost":0,"type":2})"));
    EXPECT_THAT(texts(), AllOf(Contains("Jade Prince"), Not(Contains("As souls"))));
    EXPECT_THAT(ear->heard, Contains("animation/reveal").Times(1));
    pass(6);
    tap("Details");
    pressBack();
    EXPECT_THAT(texts(), Contains("Jade Prince"));
    tap("m_pCloseButton");
    EXPECT_EQ(game()->getTopPopup(), nullptr);
}

TEST_F(LotteryTest, ADrawNeverLocksThePlayerIn) {
    const std::string found = R"({"card":{"type":2},"drops":[{"type":4,"soul":{"wid":101,"num":30}}]})";
    const struct {
        const char* name;
        std::function<void()> prepare, afterwards;
        size_t draws;
        bool isCancelled = false;
    } cases[] = {
        {"refused", [&] { refuse("Card_draw", "8012"); }, [] {}, 1},
        {"without a connection at first", [&] { talkTo("http://127.0.0.1:1"); },
         [&] {
             talkTo(server().address());
             answer("Card_draw", found);
             tap("OK");
             EXPECT_THAT(texts(), IsSupersetOf({"Ash Ronin", "As souls"}));
             pressBack();
         },
         1},
        {"nobody came", [&] { answer("Card_draw", R"({"card":{"type":2}})"); }, [] {}, 1},
        {"once more without the points", [&] { answer("Card_draw", found); },
         [&] {
             give(R"({"user":{"point":0}})");
             tap("Draw again");
             EXPECT_THAT(texts(), Not(Contains("Ash Ronin")));
             ASSERT_TRUE(game()->getTopPopup()) << "the offer to recharge";
             pressBack();
         },
         1},
        {"the touch is cancelled", [&] { answer("Card_draw", found); }, [this] { pressBack(); }, 1, true},
    };
    for (auto& [name, prepare, afterwards, draws, isCancelled] : cases) {
        SCOPED_TRACE(name);
        give(R"({"user":{"point":3000},"card":{"type":2,"times":1,"price":100,"ts":0}})");
        const size_t before = sent("Card_draw").size();
        prepare();
        tap("m_pBtn1");
        isCancelled ? cancelTouch() : touchCards();
        afterwards();
        EXPECT_EQ(sent("Card_draw").size() - before, draws);
        EXPECT_EQ(game()->getTopPopup(), nullptr);
        tap("m_pBtn1");
        EXPECT_TRUE(stage.find("Touch the cards to draw")) << "the game takes touches";
        tap("Back");
    }
}

TEST_F(LotteryTest, LeavingInTheMiddleOfADrawEndsIt) {
    tap("m_pBtn1");
    stage.tap("m_pTouchNode");
    game()->NavigateTo(navigation::kNavMail, true);
    settle();
    EXPECT_EQ(game()->getTopPopup(), nullptr);

    game()->NavigateTo(navigation::kNavLottery, true);
    settle();
    tap("m_pBtn2");
    game()->NavigateTo(navigation::kNavMail, true);
    settle();
    EXPECT_EQ(game()->getTopPopup(), nullptr) << "nor do the premium draws stay";
}

TEST_F(LotteryTest, TenCardsShowEachWarriorAndThenEverything) {
    answer("Card_draw",
           R"({"card":{"type":4,"price":2520},"HardDrawNum":5,"HardSoulTokenNum":5,"ActiveDrawNum":1,"drops":[
        {"type":1,"item":{"itemId":2121,"num":1}},{"type":4,"soul":{"wid":101,"num":60}},
        {"type":4,"soul":{"wid":103,"num":50}},{"type":5,"warrior":{"wid":102,"lv":1}},
        {"type":5,"warrior":{"wid":110,"lv":1}}]})");
    tap("m_pBtn2");
    EXPECT_THAT(texts(), IsSupersetOf({"A Soul Token is certain after", "3"}));
    EXPECT_THAT(texts(), Not(Contains("An orange warrior is certain after")));
    tap("Draw ten");
    tap("m_pTouchNode");
    EXPECT_THAT(sent("Card_draw"), IsEmpty()) << "it asks first";
    tap("OK");
    pass(2);
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("Night Baron"), Not(Contains("Lady Plum"))));
    tap("Details");
    pass(7);
    pressBack();
    EXPECT_THAT(texts(), Contains("Night Baron")) << "the time stood while his details were open";
    pass(5.5);
    EXPECT_THAT(texts(), Contains("Lady Plum"));
    tap("m_pCloseButton");

    std::vector<std::string> heads;
    for (int i = 0; i < 10; ++i)
        if (auto head = eng::as<WarriorHead>(stage.find(eng::format("m_pWarrior%d", i))))
            heads.push_back(labelled(head));
    EXPECT_THAT(heads,
                ElementsAre("Night Baron", "Lady Plum", "Old Crane 50", "Ash Ronin 30", "Ash Ronin 30"));
    EXPECT_THAT(texts(), AllOf(Not(Contains("A Soul Token is certain after")),
                               Not(Contains("An orange warrior is certain after"))));
    EXPECT_EQ(std::ranges::count(texts(), "for jade"), 2);

    give(R"({"card":{"type":3,"ts":0}})");
    tap("Draw ten");
    touchCards();
    tap("OK");
    pass(2);
    settle();
    EXPECT_THAT(sent("Card_draw"), ElementsAre(R"({"cost":1,"type":4})", R"({"cost":1,"type":4})"));
    for (int i = 0; i < 2; ++i) tap("m_pCloseButton");
    EXPECT_EQ(std::ranges::count(texts(), "for jade"), 1) << "the next single draw is free";
    pressBack();
    EXPECT_EQ(game()->getTopPopup(), nullptr);
}

namespace {

struct ServedLotteryTest : ServedGameTest {
    ServedLotteryTest() : ServedGameTest({.height = 960}) {}
    void draw() {
        tap("m_pTouchNode");
        if (stage.find("m_pOK")) tap("m_pOK");
        pass(2);
        settle();
    }
};

}  // namespace

TEST_F(ServedLotteryTest, WhatWasDrawnStaysAndTheWaitGoesOn) {
    logIn(kElderPeak);
    game()->NavigateTo(navigation::kNavMallLottery, true);
    settle();
    const uint32_t points = player()->getPoints();
    tap("m_pBtn1");
    draw();
    tap("m_pCloseButton");
    EXPECT_THAT(texts(), Contains(StartsWith("23:59:")));
    EXPECT_EQ(player()->getPoints(), points);

    tap("m_pBtn2");
    tap("Draw ten");
    draw();
    while (!stage.find("Draw one")) tap("m_pCloseButton");
    EXPECT_EQ(player()->getPoints(), points - 2520);
    tap("Draw one");
    draw();
    tap("m_pCloseButton");

    restart();
    EXPECT_EQ(player()->getPoints(), points - 2520) << "the single draw was free";
    EXPECT_EQ(lottery()->getRestForOrange(), 8u);
    game()->NavigateTo(navigation::kNavMallLottery, true);
    settle();
    EXPECT_TRUE(lottery()->getCardInfoByType(card::CardType::Fine)->isCost());
}

TEST_F(ServedLotteryTest, ANewDayKeepsThePlayerAtTheShopsCardDraws) {
    logIn(kElderPeak);
    game()->NavigateTo(navigation::kNavMall, true);
    settle();
    EXPECT_FALSE(stage.find("m_pBtn1"));
    tap("SN_ui/beibao/sn_bb_wenzi_chouka.png");
    game()->fetchAnew();
    settle();
    EXPECT_TRUE(stage.find("m_pBtn1"));
}
