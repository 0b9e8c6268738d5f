/*
 * Checks when a card draw is free, how long its wait is and whether the user can pay, from card
 * records sent by the server and a clock set by the test. The wait runs from ts, and the server's
 * midnight can end it sooner. Answers to draws are followed to the listeners they reach and to the
 * numbers the model keeps.
 */
#include "model/lottery/LotteryModel.h"

#include "core/Format.h"
#include "managers/Shortcuts.h"
#include "support/ModelTest.h"
#include "utils/TimeUtil.h"

using card::CardType;
using namespace testing;

namespace {

struct LotteryModelTest : ModelTest {
    static card::CardInfo* kind(CardType type) { return lottery()->getCardInfoByType(type); }
};

TEST_F(LotteryModelTest, ADrawIsFreeWhenItsWaitIsOverAndOneIsLeft) {
    // The first call asks the server and returns false. Once the answer is in, the same call
    // returns true and sends nothing more.
    EXPECT_FALSE(lottery()->getCardInfo());
    answer("Card_get", eng::format(R"({"cards":[{"type":9},{"type":1,"times":2,"ts":%u},{"type":2,"times":0},
        {"type":3,"times":1,"ts":%u},{"type":4,"times":1},{"type":5,"times":1}]})",
                                   kNoon, kNoon));
    EXPECT_TRUE(lottery()->getCardInfo());
    EXPECT_THAT(sent(), SizeIs(1));

    // The used-up single free draw is back by itself.
    setServerTime(kNoon + 599);
    // One of the token draw's 600 seconds is missing, so the two times it has left do not help
    // yet.
    EXPECT_EQ(lottery()->getFreeCount(), 1u);
    EXPECT_FALSE(kind(CardType::Fine)->isCost());
    EXPECT_TRUE(kind(CardType::PremiumTen)->isCost());
    EXPECT_TRUE(kind(CardType::Token)->isCost());
    EXPECT_EQ(kind(CardType::Token)->getWaitTime(), 1u);

    setServerTime(kNoon + 600);
    EXPECT_EQ(lottery()->getFreeCount(), 2u);
    EXPECT_FALSE(kind(CardType::Token)->isCost());
    give(R"({"card":{"type":1,"times":0}})");
    EXPECT_EQ(lottery()->getFreeCount(), 1u);
    EXPECT_TRUE(kind(CardType::Token)->isCost()) << "none is left today";
}

TEST_F(LotteryModelTest, TheShortestWaitEndsAtTheServersMidnight) {
    table("data/lottery/lottery", "type|name|wait|free\n3||20000|1\n4||0|0\n");
    give(eng::format(R"({"card":{"type":3,"ts":%u}})", kNoon));
    // At noon the next midnight is 43200 seconds away, so the wait of 20000 is shorter. CST-8 lies
    // eight hours east of UTC, where it is 20:00 and midnight comes first. Type 4 has no free
    // draw, so its wait of 0 does not count.
    EXPECT_EQ(lottery()->getMinCD(), 20000u);
    TimeUtil::init("CST-8");
    EXPECT_EQ(lottery()->getMinCD(), 4u * 3600);
    EXPECT_EQ(lottery()->getSpecialHeroCD(), 0u);
}

TEST_F(LotteryModelTest, AMonthCardBringsAPremiumDrawEveryDay) {
    give(R"({"user":{"lv":1}})");
    EXPECT_EQ(kind(CardType::Premium)->getCD(), 172800u);
    postToGame("buy monthcard");
    EXPECT_EQ(kind(CardType::Premium)->getCD(), 86400u);
    // The wait is spoilt on purpose: the next user record works it out anew, so the 1 must not
    // survive.
    kind(CardType::Premium)->setCD(1);
    give(R"({"user":{"lv":2}})");
    EXPECT_EQ(kind(CardType::Premium)->getCD(), 86400u);
    give(R"({"user":{"monthcard":false}})");
    EXPECT_EQ(kind(CardType::Premium)->getCD(), 172800u) << "it has ended";
}

TEST_F(LotteryModelTest, TicketsPayOnlyForTheirOwnDraw) {
    give(R"({"user":{"point":99},"item":{"itemId":2162,"num":1},"cards":[{"type":1,"price":100},
        {"type":2,"price":100},{"type":3,"price":100},{"type":4,"price":100},{"type":6,"price":99}]})");
    std::vector<bool> affordable;
    // Ninety-nine points meet a price of 99 but not one of 100. Types 1 and 3 pass at 100 all the
    // same, while 2 and 4 do not.
    for (int type = 1; type <= 6; ++type) affordable.push_back(kind(CardType(type))->isAfford());
    EXPECT_THAT(affordable, ElementsAre(true, false, true, false, true, true));
}

TEST_F(LotteryModelTest, TheAnswerOfADrawIsKeptForTheScreenThatAsked) {
    listen(lottery(), "card draw", "card draw from lua");
    listen(kind(CardType::PremiumTen), "card info changed");
    answer("Card_draw", R"({"card":{"type":4},"HardDrawNum":1,"HardSoulTokenNum":2})",
           R"({"type":4,"cost":true})");
    EXPECT_TRUE(kind(CardType::PremiumTen)->getIsPaid());
    EXPECT_EQ(lottery()->getRequestData()["type"].asInt(), 4);
    // Type 6 is announced to the Lua side instead of the plain listener. This answer leaves out
    // the Hard numbers and the next leaves out all four, yet the end shows 1 to 4: a missing
    // number keeps its old value.
    answer("Card_draw", R"({"card":{"type":6},"ActiveDrawNum":3,"ActiveSoulTokenNum":4})");
    EXPECT_EQ(lottery()->getResponseData()["card"]["type"].asInt(), 6);
    answer("Card_draw", "{}");
    EXPECT_THAT(posts(), ElementsAre("card info changed", "card draw", "card draw from lua", "card draw"));
    EXPECT_THAT((std::vector{lottery()->getRestForOrange(), lottery()->getRestForExchangeItem(),
                             lottery()->getRestForSpecial(), lottery()->getRestForSpecialExchange()}),
                ElementsAre(1, 2, 3, 4));
}

}  // namespace
