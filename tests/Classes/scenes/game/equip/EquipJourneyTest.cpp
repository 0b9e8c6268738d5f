// How a veteran makes his gear stronger, by taps and against the desktop's servers.
#include "managers/DataManager.h"
#include "model/equip/EquipModel.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

struct EquipJourneyTest : ServedGameTest {
    explicit EquipJourneyTest(int height = 1136) : ServedGameTest({.height = height}) { logIn(kElderPeak); }
    static EquipModel* equips() { return models()->getEquipModel(); }
    /// Scrolls until the piece is in sight. A spare one comes after those that are worn.
    void openDetails(const char* piece) {
        for (int turns = 0; turns < 20 && !stage.find(piece); ++turns) {
            stage.drag({320, 300}, {320, 800}, 0.5f);
            settle();
        }
        const eng::Point name = stage.find(piece)->convertToWorldSpaceAR({});
        stage.tap(80, name.y - 36);
        settle();
    }
};

TEST_F(EquipJourneyTest, AMarshBowBecomesStronger) {
    tap("SN_ui/home/gear.png");
    openDetails("Marsh Bow");
    EXPECT_THAT(texts(), Contains("Strung with the sinew of a boar."));
}

struct ShortEquipJourneyTest : EquipJourneyTest {
    ShortEquipJourneyTest() : EquipJourneyTest(960) {}
};

TEST_F(ShortEquipJourneyTest, AWarriorTakesARuneFromAnother) {
    game()->NavigateTo(navigation::kNavWarrior);
    settle();
    const eng::Point name = stage.find("Lady Plum")->convertToWorldSpaceAR({});
    stage.tap(name.x - 110, name.y - 30);
    settle();
    stage.drag({320, 300}, {320, 700}, 0.3f);
    settle();
    tap("m_pEquip0");
    EXPECT_THAT(texts(), Contains("Choose what to wear"));
    tap("Wear");
    restart();
    EXPECT_TRUE(equips()->getJiwuEquipedByWidAndType(102, equip::kEquipTypeWeapon));
}

}  // namespace
