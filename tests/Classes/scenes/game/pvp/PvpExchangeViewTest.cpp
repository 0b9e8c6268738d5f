/*
 * Checks the arena's shop in two ways. Most tests feed it prepared answers and set the clock
 * themselves, to reach moments such as the arrival of new goods, a refused request or a refresh
 * during an open question. The last ones buy and refresh on a real game server, and compare what
 * the game shows with what the server holds. A row is also tested alone, with each kind of goods
 * in turn.
 */
#include "scenes/game/pvp/PvpExchangeView.h"

#include "model/item/ItemModel.h"
#include "model/pvp/PvpModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/pvp/PvpExchangeViewCell.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

struct PvpExchangeViewTest : FeatureTest {
    PvpExchangeViewTest() { give(R"({"user":{"lv":50,"point":500}})"); }

    /// The shop as the server tells it, drawn an hour ago.
    static std::string mall(const std::string& offers, int level = 1, int spent = 500) {
        // Only a member of an object, without braces, so that it can stand alone or beside the
        // challenge. Goods drawn an hour before noon show 01:00:00 at noon, so they last two
        // hours.
        return eng::format(R"("chMall":{"refresh_ts":%u,"lv":%d,"exp":%d,"items":[%s]})", kNoon - 3600, level,
                           spent, offers);
    }
    void open(const std::string& offers, int level = 1, int spent = 500) {
        // The answer has to be ready before the request, and the shop is shown only after the
        // model has asked.
        answer("Challenge_init",
               R"({"challenge":{"rank":14,"point":2500},)" + mall(offers, level, spent) + "}");
        arena()->getInitInfo();
        show(eng::create<PvpExchangeView>());
    }
    // The pills cost arena points and are bought at once, while the silver costs jade and is asked
    // about first. Their ids, 4 and 5, tell in the requests which of them was bought.
    static constexpr char kPills[] = R"({"cId":4,"type":1,"id":2007,"num":10,"buyType":1,"cost":300})";
    static constexpr char kSilver[] = R"({"cId":5,"type":6,"num":20000,"buyType":2,"cost":40})";
};

TEST_F(PvpExchangeViewTest, WhatIsGoneIsNotListed) {
    open(std::string(kPills) +
         R"(,{"cId":7,"type":1,"id":2005,"num":5,"status":true},{"cId":8,"type":1,"id":2006})");
    // The second offer is marked as sold and the third has no number, so neither is listed. The
    // 1500 is what is still to be spent for level 2, after 500.
    EXPECT_THAT(texts(), IsSupersetOf({"Training Pill", "300", "2500", "1500", "01:00:00"}));
    EXPECT_THAT(texts(), AllOf(Not(Contains("Promotion Stone")), Not(Contains("Refining Stone"))));
}

TEST_F(PvpExchangeViewTest, TheHighestLevelHasNoNext) {
    struct Case {
        int level, spent;
        const char* shown;
    };
    // At level 2 the next one takes 6000, so 5000 leaves 1000, and 7000 shows 0 rather than a
    // negative number. Level 9 lies beyond those that exist and shows 0 too; only level 5 counts
    // as the highest.
    for (const Case& example :
         {Case{2, 5000, "1000"}, {2, 7000, "0"}, {9, 100, "0"}, {5, 40000, "The highest level"}}) {
        open("", example.level, example.spent);
        EXPECT_THAT(texts(), Contains(example.shown));
        EXPECT_EQ(stage.find("m_pUpBox") != nullptr, example.level != 5);
    }
}

TEST_F(PvpExchangeViewTest, WhatCostsJadeIsAskedForAndStaysTheSameOffer) {
    answer("Challenge_exchange", "{" + mall(kPills) + "}");
    open(kSilver);
    tap("Buy");
    tap("m_pCancel");
    EXPECT_THAT(sent("Challenge_exchange"), IsEmpty());
    tap("Buy");
    // While the question about the silver is open, the list behind it changes to the pills. The
    // answer must still buy offer 5, which the player was asked about, and not the one now in its
    // place.
    give("{" + mall(kPills) + "}", "Challenge_refresh");
    EXPECT_THAT(texts(), Contains("Training Pill"));
    tap("m_pOK");
    EXPECT_THAT(sent("Challenge_exchange"), ElementsAre(R"({"id":5})"));

    answerSlowly("Challenge_exchange", "{" + mall(kPills) + "}");
    // The pills need no question, so both taps could send a request; the second falls into the
    // wait for the slow answer and is dropped.
    stage.tap("Buy");
    stage.tap("Buy");
    settle();
    EXPECT_THAT(sent("Challenge_exchange"), ElementsAre(R"({"id":5})", R"({"id":4})"));
}

TEST_F(PvpExchangeViewTest, NewGoodsComeWhenTheirTimeHasCome) {
    open(kSilver);
    answer("Challenge_init", "{" + mall(kPills) + "}");
    // The goods run out at noon plus 3600 seconds. The first second leads to 3599, one too early;
    // two more lead past the end.
    setServerTime(kNoon + 3598);
    pass(1);
    EXPECT_THAT(texts(), Not(Contains("Training Pill")));
    pass(2);
    EXPECT_THAT(texts(), Contains("Training Pill"));
    // The new answer names the same time of drawing, so the goods are overdue from the start. The
    // shop must not ask again and again because of that: one request came from the opening and one
    // from the clock.
    pass(60);
    EXPECT_THAT(sent("Challenge_init"), SizeIs(2)) << "the server may have none";
}

TEST_F(PvpExchangeViewTest, WhenNoNewGoodsComeTheOldOnesCanStillBeBought) {
    answer("Challenge_exchange", "{" + mall(kSilver) + "}");
    open(kPills);
    // The refusal must not leave the shop waiting; the purchase afterwards still has to go
    // through.
    refuse("Challenge_init", "8010");
    setServerTime(kNoon + 3599);
    pass(3);
    EXPECT_THAT(sent("Challenge_init"), SizeIs(2));
    tap("Buy");
    EXPECT_THAT(texts(), AllOf(Contains("Silver"), Not(Contains("Training Pill"))));
}

TEST_F(PvpExchangeViewTest, WithoutABellTheFirstRefreshIsAskedFor) {
    // Item 2180 is the bell that pays for a refresh. Without one the refresh costs jade, and so
    // the first tap asks.
    give(R"({"item":{"itemId":2180,"num":0}})");
    answer("Challenge_refresh", "{" + mall(kPills) + "}");
    open(kSilver);
    setServerTime(kNoon + 3601);
    pass(0.1);
    EXPECT_THAT(texts(), Contains("00:00:00"));
    tap("Ring");
    tap("m_pCancel");
    EXPECT_THAT(sent("Challenge_refresh"), IsEmpty());
    tap("Ring");
    tap("m_pOK");
    EXPECT_THAT(texts(), Contains("Training Pill"));
    // After one consent the question does not come again, and this tap sends its request directly.
    tap("Ring");
    EXPECT_THAT(sent("Challenge_refresh"), SizeIs(2));
    // The clock goes back to noon, so that the goods of the next answer have an hour left.
    setServerTime(kNoon);
    tap("Ring");
    EXPECT_THAT(texts(), Contains("01:00:00")) << "it counts again";
}

TEST_F(PvpExchangeViewTest, ARowShowsEachKindOfGoods) {
    // What the player owns is shown only for shards and souls: 3 of the 5 that are needed, and 7
    // of 15.
    give(R"({"item":{"itemId":2020,"num":3},"soul":{"wid":113,"num":7}})");
    auto cell = eng::create<PvpExchangeViewCell>();
    show(cell);
    struct Case {
        const char* offer;
        std::vector<std::string> shown;
        const char* rim;
    };
    const Case cases[] = {
        {R"({"type":1,"id":2005})",
         {"Promotion Stone", "Promotes a warrior to the next rank."},
         "m_pGradePurple"},
        {R"({"type":1,"id":2020})", {"Spear Shard", "You own", "3", "5"}, "m_pGradeBlue"},
        {R"({"type":3,"id":1004})", {"Dragon Trident"}, "m_pGradeOrange"},
        {R"({"type":4,"id":113})", {"Tea Granny (souls)", "You own", "7", "15"}, "m_pGradeBlue"},
        {R"({"type":5,"id":101})", {"Ash Ronin"}, "m_pGradePurple"},
        {R"({"type":6,"num":500})", {"Silver", "The money of every day."}, "m_pGradeGreen"},
        {R"({"type":9,"id":1})", {"VIP 1 Honours"}, "m_pGradeGreen"},
        {R"({"type":15,"id":501})", {}, "m_pGradeGreen"},
    };
    // One row serves all the cases in turn, as it would in a scrolling list, so each must also
    // replace what the one before has left.
    for (const Case& example : cases) {
        const Json::Value offer = parseJson(example.offer);
        cell->setData(createRecord<pvp::ChMallItem>(JsonView(offer)));
        EXPECT_THAT(texts(), IsSupersetOf(example.shown)) << example.offer;
        EXPECT_TRUE(stage.find(example.rim)) << example.offer;
    }
    // For an unknown kind the row keeps nothing of the last offer: two zeros and the button are
    // all that remain.
    const Json::Value unknown = parseJson(R"({"type":99})");
    cell->setData(createRecord<pvp::ChMallItem>(JsonView(unknown)));
    EXPECT_THAT(texts(), UnorderedElementsAre("0", "0", "Buy"));
}

struct ServedPvpExchangeViewTest : ServedGameTest {
    ServedPvpExchangeViewTest() : ServedGameTest({.height = 960}) {}

    static size_t soldOut() {
        size_t count = 0;
        // Counts in the model, because the shop does not list what has been sold.
        for (auto* offer : arena()->getArrChMall()->each<pvp::ChMallItem>())
            count += offer->getStatus() ? 1 : 0;
        return count;
    }
    void openShop() {
        tap("SN_ui/home/img_2_n.png");
        tap("SN_ui/nav/icon_12.png");
        tap("m_pBtnExchange");
    }
};

TEST_F(ServedPvpExchangeViewTest, WhatIsBoughtIsGoneUntilNewGoodsAreCalled) {
    logIn(kElderPeak);
    openShop();
    tap("m_pViewButton");
    EXPECT_THAT(texts(), Contains("Details"));
    pressBack();
    const uint32_t jade = player()->getPoints();
    tap("Buy");
    // The first offer is drawn by the server and may cost jade or points. Hence the question may
    // or may not come, and the check below accepts either payment.
    if (stage.find("m_pOK")) tap("m_pOK");
    tap("OK");
    const std::string left = onServer("return player.arenaScore");
    EXPECT_TRUE(left != "2500" || player()->getPoints() < jade);

    restart();
    // The game has started anew, so both the remaining points and the sold offer can only come
    // from the server.
    openShop();
    EXPECT_THAT(texts(), Contains(left));
    EXPECT_EQ(soldOut(), 1u);
    // The first refresh uses up the only bell, so the second one is paid with jade after a
    // question.
    tap("Ring");
    EXPECT_EQ(soldOut(), 0u);
    EXPECT_EQ(itemsHeld(2180), 0u);
    tap("Ring");
    tap("m_pOK");
    EXPECT_EQ(player()->getPoints(), std::stoul(onServer("return player.user.point")));
}

}  // namespace
