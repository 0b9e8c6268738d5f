#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

enum { kOne = 5, kTen = 6 };

struct SpecialLotteryTest : FeatureTest {
    SpecialLotteryTest() {
        give(R"({"user":{"lv":50,"point":3000},"cards":[{"type":5,"times":1,"price":280,"ts":0},
            {"type":6,"price":2520}]})");
        answer(
            "Card_draw",
            R"({"card":{"type":5,"times":0},"HardDrawNum":2,"ActiveDrawNum":4,"ActiveSoulTokenNum":9,"drops":[{"type":5,"warrior":{"wid":114,"lv":1}}]})");
    }
    void begin(int type, bool mayCost) {
        game()->onLotteryFromLua(type, mayCost);
        settle();
    }
    void touchCards() {
        tap("m_pTouchNode");
        if (stage.find("m_pOK")) tap("m_pOK");
        pass(2);
        settle();
    }
};

}  // namespace

TEST_F(SpecialLotteryTest, AFreeDrawComesOnceAndIsThenPaidFor) {
    give(R"({"items":[{"itemId":2162,"num":1}]})");
    begin(kOne, false);
    touchCards();
    EXPECT_THAT(texts(), IsSupersetOf({"Jade Prince", "1 Palace Seal", "4"}));
    tap("Draw again");
    touchCards();
    EXPECT_THAT(sent("Card_draw"), ElementsAre(R"({"cost":0,"type":5})", R"({"cost":1,"type":5})"));
    tap("m_pCloseButton");
    EXPECT_FALSE(game()->getTopPopup());

    begin(kOne, false);
    EXPECT_FALSE(game()->getTopPopup());
    EXPECT_THAT(texts(), Contains("Today's free draw is used up."));
    EXPECT_THAT(sent("Card_draw"), SizeIs(2));
    EXPECT_THAT(sent("Activity_get"), SizeIs(1));
}

TEST_F(SpecialLotteryTest, NoPopupStaysOfADrawThatFails) {
    const struct {
        const char* name;
        std::function<void()> prepare;
        int type;
        size_t draws;
    } cases[] = {
        {"refused", [&] { refuse("Card_draw", "8012"); }, kOne, 1},
        {"nobody came", [&] { answer("Card_draw", R"({"card":{"type":5}})"); }, kOne, 1},
        {"no word of the card",
         [&] { answer("Card_draw", R"({"drops":[{"type":5,"warrior":{"wid":114,"lv":1}}]})"); }, kOne, 1},
        {"an unknown kind", [] {}, 7, 0},
    };
    for (auto& [name, prepare, type, draws] : cases) {
        SCOPED_TRACE(name);
        const size_t before = sent("Card_draw").size();
        prepare();
        begin(type, true);
        if (draws > 0) touchCards();
        EXPECT_EQ(sent("Card_draw").size() - before, draws);
        EXPECT_FALSE(game()->getTopPopup());
    }
}

/// As at midnight, when the screen beneath is opened anew.
TEST_F(SpecialLotteryTest, ANavigationEndsADrawThatHasNotBegun) {
    begin(kOne, true);
    game()->NavigateTo(navigation::kNavMail, true);
    settle();
    EXPECT_FALSE(game()->getTopPopup());

    // One that is under way still shows what it brings.
    begin(kOne, true);
    stage.tap("m_pTouchNode");
    game()->NavigateTo(navigation::kNavWish, true);
    settle();
    EXPECT_THAT(texts(), Contains("Jade Prince"));
    tap("m_pCloseButton");
    EXPECT_FALSE(game()->getTopPopup());
}

TEST_F(SpecialLotteryTest, WithoutThePointsItOffersToRecharge) {
    give(R"({"user":{"point":2519}})");
    begin(kTen, true);
    EXPECT_FALSE(stage.find("m_pTouchNode"));
    ASSERT_TRUE(game()->getTopPopup());
    pressBack();
    EXPECT_FALSE(game()->getTopPopup());
}
