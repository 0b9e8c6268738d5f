#include "scenes/game/equip/Equip.h"

#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

struct EquipBagTest : ServedGameTest {};

TEST_F(EquipBagTest, TheGearButtonLeadsToIt) {
    logIn(kElderPeak);
    tap("SN_ui/home/gear.png");
    EXPECT_THAT(texts(), Contains("Dragon Trident"));
    pressBack();
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavHome);
}

}  // namespace
