/*
 * Takes a player through promotion, recruiting, exchange and wishes against a real server, and
 * checks the price of each. The parts build on one another, since they spend from the same souls,
 * items and coins. At the end the client is restarted, and what it then reads from the server must
 * equal what it had worked out before.
 */
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;
using namespace navigation;

namespace {

struct BandJourneyTest : ServedGameTest {
    static unsigned souls(uint32_t warrior) { return warriors()->getSoulCount(warrior); }
    void go(NavigationType feature) {
        game()->NavigateTo(feature);
        settle();
    }
    /// On the button at its right end.
    void tapRow(const char* name) {
        // Rows have no names of their own, so the row is found by its title: the button lies at a
        // fixed x of 558 and 36 points below the title.
        Node* title = stage.find(name);
        ASSERT_TRUE(title) << name;
        stage.tap(558, title->convertToWorldSpaceAR({}).y - 36);
        settle();
    }
    /// All that the journey changes.
    static std::string belongings() {
        std::string text = eng::format("%u coins", player()->getCoins());
        // The text also lists items and souls that have run out, so a zero that comes back as
        // something else is noticed.
        for (uint32_t item : {2005, 2120, 2121}) text += eng::format(", %u of %u", itemsHeld(item), item);
        for (auto warrior : warriors()->getWarriors()->each<warrior::WarriorCurInfo>())
            text += eng::format(", %u: %u %u %u", warrior->getWid(), warrior->getWarriorUpLv(),
                                warrior->getReborn(), warrior->getPotential());
        for (uint32_t warrior = 101; warrior <= 114; ++warrior) text += eng::format(" %u", souls(warrior));
        return text;
    }
};

TEST_F(BandJourneyTest, ABandGrowsAndStaysSo) {
    logIn(kElderPeak);
    go(kNavWarrior);
    const unsigned coins = player()->getCoins(), stones = itemsHeld(2005);
    const unsigned upLevel = warriors()->getWarriorCurInfoByWID(101)->getWarriorUpLv();
    tapRow("Ash Ronin");
    tap("Promote");
    tap("Confirm");
    pass(3);
    tap("Tap to go on");
    tap("Back");
    // One promotion costs 3 stones and 2000 coins and raises the level by one.
    EXPECT_EQ(warriors()->getWarriorCurInfoByWID(101)->getWarriorUpLv(), upLevel + 1);
    EXPECT_EQ(souls(101), 27);
    EXPECT_EQ(itemsHeld(2005), stones - 3);
    EXPECT_EQ(player()->getCoins(), coins - 2000);

    tap("SN_ui/liebiao/hero_lb_wenzi_hunpo.png");
    stage.drag({300, 250}, {300, 800}, 0.3f);
    settle();
    tap("Recruit");
    EXPECT_THAT(texts(), IsSupersetOf({"Recruited", "Tea Granny"}));
    pressBack();
    EXPECT_EQ(souls(113), 0);

    tap("SN_ui/tujian/tujian_btn_txt_tujiani.png");
    tap("Show");
    tap("Souls to exchange");
    tap("Confirm");
    tap("m_pExchangeButton");
    // Read right before the exchange, so that the difference of one belongs to it alone.
    const unsigned tokens = itemsHeld(2121);
    tap("Exchange");
    pass(3);
    tap("OK");
    EXPECT_EQ(itemsHeld(2121), tokens - 1);

    go(kNavWish);
    // The wishes need three chosen warriors. Each round opens the list again and confirms one.
    for (const char* name : {"Ash Ronin", "Old Crane", "Ember Djinn"}) {
        tap("Choose");
        tapRow(name);
        tap("Confirm");
    }
    const unsigned lanterns = itemsHeld(2120);
    tap("Ten wishes");
    tap("OK");
    tap("One wish");
    pass(9);
    // Ten wishes and a single one cost a lantern each, eleven in all.
    EXPECT_EQ(itemsHeld(2120), lanterns - 11);

    const std::string before = belongings();
    restart();
    EXPECT_EQ(belongings(), before);
}

}  // namespace
