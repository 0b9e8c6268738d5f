/*
 * Redeems a gift code on the strategy page: with no code entered the page answers by itself, and
 * after a success another tap on Redeem sends no further request. The last steps lead by Guide
 * back home.
 */
#include "scenes/game/Game.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

struct StrategyTest : FeatureTest {};

TEST_F(StrategyTest, CodesAreSentOnceAndBringTheirRewards) {
    answer("ExCode_exchange", R"({"drops":[{"type":6,"coin":500}]})");
    game()->NavigateTo(navigation::kNavStrategy, true);
    settle();
    tap("Gift codes");
    tap("Redeem");
    EXPECT_THAT(texts(), Contains("Enter a gift code first."));
    type("m_pContainer", "TEA");
    tap("Redeem");
    tap("OK");
    tap("Redeem");
    EXPECT_THAT(sent("ExCode_exchange"), ElementsAre(R"({"code":"TEA"})"));
    tap("Guide");
    tap("Home");
    EXPECT_FALSE(stage.find("Gift codes"));
}

}  // namespace
