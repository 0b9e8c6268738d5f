// What the scripted screens give and take, against the desktop's servers.
#include "model/equip/EquipModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace navigation;
using namespace testing;

namespace {

// The Lua in EssenceOfSmeltingBuysEquipment writes this id out as a number, so the two must change
// together.
constexpr uint32_t kTreasureEssence = 10570;

struct ScriptedJourneyTest : ServedGameTest {
    void open(NavigationType feature) {
        game()->NavigateTo(feature, true);
        settle();
    }
};

TEST_F(ScriptedJourneyTest, AWonderIsVisitedOnceADayAndEarnsAGift) {
    logIn(kElderPeak);
    const uint32_t jade = player()->getPoints();
    const int essence = itemsHeld(kTreasureEssence);
    open(kNavChess);
    EXPECT_FALSE(stage.find("Play")) << "Loulan has its turn";
    open(kNavLoulan);
    EXPECT_THAT(texts(), Contains("Weather: clear skies, +10%"));
    tap("Go in");
    tap("OK");
    EXPECT_EQ(itemsHeld(kTreasureEssence), essence + 11);
    EXPECT_FALSE(stage.find("Go in"));

    tap("This week's gifts");
    tap("Unload");
    tap("OK");
    EXPECT_EQ(player()->getPoints(), jade + 20);
    EXPECT_FALSE(stage.find("Unload"));

    // The visit has to be remembered beyond the running game: after the restart Go in is still
    // gone, and it returns only when the server time has moved on by three days.
    restart();
    open(kNavLoulan);
    EXPECT_FALSE(stage.find("Go in"));
    setServerTime(kNoon + 3 * 24 * 3600);
    open(kNavLoulan);
    EXPECT_TRUE(stage.find("Go in"));
}

TEST_F(ScriptedJourneyTest, AMarchTurnsEnduranceIntoSilver) {
    logIn(kElderPeak);
    const uint32_t coins = player()->getCoins();
    const int endurance = player()->getEndurance();
    open(kNavLeague);
    tap("March");
    tap("OK");
    tap("March");
    EXPECT_TRUE(stage.find("Out of endurance"));
    // The figures are read after a restart so that they are the saved ones. One march gave 6000
    // silver for 20 endurance, and the refused second one changed neither.
    restart();
    EXPECT_EQ(player()->getCoins(), coins + 6000);
    EXPECT_EQ(player()->getEndurance(), endurance - 20);
}

TEST_F(ScriptedJourneyTest, TheManorKnowsItsGuardsAgain) {
    logIn(kElderPeak);
    open(kNavManor);
    tap("Choose");
    tap("m_pSelect");
    tap("Confirm");
    // One guard is chosen, and two places still say that they are empty. The same must be true
    // after the restart.
    EXPECT_THAT(texts(), Contains("Nobody is here.").Times(2));
    restart();
    open(kNavManor);
    EXPECT_THAT(texts(), AllOf(Contains("Nobody is here.").Times(2), Contains(HasSubstr("stands guard"))));
}

TEST_F(ScriptedJourneyTest, EssenceOfSmeltingBuysEquipment) {
    logIn(kElderPeak);
    // Brings the essence to exactly 60, the price of the exchange, by adding the difference: a
    // player who holds 45 gets 15, and one who holds 70 loses 10. The restart then lets the game
    // take up the new amount.
    onServer(
        "local owned = require 'owned' "
        "owned.changeItems(player, 10570, 60 - owned.countItems(player, 10570))");
    restart();
    const int pieces = std::stoi(onServer("return #player.equips"));
    open(kNavEquipBurn);
    tap("m_pMenuShop");
    EXPECT_THAT(texts(), IsSupersetOf({"24 Iron Essence", "60 Treasure Essence", "You have 60"}));
    tap("Exchange");  // the lowest: a Tortoise Seal
    tap("OK");
    EXPECT_THAT(texts(), Contains("You have 0").Times(2));
    tap("Exchange");
    EXPECT_FALSE(stage.find("OK")) << "nothing is left to pay with";
    restart();
    EXPECT_EQ(itemsHeld(kTreasureEssence), 0);
    // Counted on the server both times, so the new piece is really owned and not merely shown.
    EXPECT_EQ(onServer("return #player.equips"), std::to_string(pieces + 1));
}

}  // namespace
