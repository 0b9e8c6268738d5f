#include "scenes/game/equip/Equip.h"

#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

struct EquipBagTest : ServedGameTest {
    EquipBagTest() : ServedGameTest({.height = 960}) {}
};

TEST_F(EquipBagTest, Look) {
    logIn(kElderPeak);
    tap("SN_ui/home/gear.png");
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavEquip);
    pass(1);
    tap("SN_ui/warrior/more.png");
    pass(1);
    tap("SN_ui/beibao/sn_bb_btn_wenzi_miji.png");
    pass(1);
    game()->NavigateTo(navigation::kNavJiwuEquip);
    settle();
    pass(1);
    tap("SN_ui/warrior/more.png");
}

}  // namespace
