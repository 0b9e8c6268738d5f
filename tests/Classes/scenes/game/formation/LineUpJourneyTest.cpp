/*
 * Plays the formation page in the served game from the player's side. The first test opens details
 * and goes back, then chooses a warrior, a pet and a partner, and compares the models before and
 * after a restart to see that the server kept them. The second checks that midnight does not turn
 * the page.
 */
#include "managers/DataManager.h"
#include "model/formation/FormationModel.h"
#include "model/riravu/RiravuEngineerFModel.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

struct LineUpJourneyTest : ServedGameTest {
    LineUpJourneyTest() : ServedGameTest({.height = 960}) {}
    /// In the first position, beside its pet and among the partners.
    static std::vector<uint32_t> chosen() {
        return {lineUp()->getPositionInfoById(1)->iWarriorId,
                lineUp()->getPetGundomPosInfoByPosType(1, 1)->iWarriorId,
                models()->getRiravuEFModel()->getPosInfoByIndex(0)->iWarriorId};
    }
};

}  // namespace

TEST_F(LineUpJourneyTest, WhoeverIsChosenForAPlaceStaysThere) {
    logIn(kElderPeak);
    game()->NavigateTo(navigation::kNavFormation);
    settle();
    const std::pair<const char*, const char*> details[] = {{"m_pWarriorInfoContainer", "Warrior"},
                                                           {"m_pEquipBox1", "Refine"},
                                                           {"m_pSkillBox", "Skill"},
                                                           {"Set bonus", "Master smith"}};
    // Each view has to be gone before the next target is tapped, so its title is looked for again
    // after going back.
    for (auto& [target, title] : details) {
        tap(target);
        EXPECT_TRUE(stage.find(title));
        pressBack();
        EXPECT_FALSE(stage.find(title));
    }
    tap("Replace");
    tap("Choose");
    tap("Pets");
    tap("m_pPetHeroBox1");
    tap("Choose");
    // Two drags bring the end of the bar, with the sword and the partners, into reach.
    for (int i = 0; i < 2; ++i) {
        stage.drag({400, 890}, {50, 890}, 0.2f);
        settle();
    }
    tap("Sword");
    EXPECT_TRUE(stage.find("Level up"));
    tap("Partners");
    // The partner's place is tapped by its coordinates. The choice is expected at index 0, where
    // chosen() reads it.
    stage.tap(54, 742);
    settle();
    tap("Choose");
    const std::vector<uint32_t> placed = chosen();
    EXPECT_THAT(placed, Each(Gt(0u)));
    // Being above zero would not tell a new warrior from the one who stood there before.
    EXPECT_NE(placed[0], 101u);
    restart();
    EXPECT_EQ(chosen(), placed);
}

TEST_F(LineUpJourneyTest, ANewDayLeavesTheChosenWarriorOnThePage) {
    logIn(kElderPeak);
    game()->NavigateTo(navigation::kNavFormation);
    settle();
    // The cells are 95 wide, so x is 240 and falls into the third one, from 190 to 285.
    stage.tap(2 * 95 + 50, 890);
    settle();
    EXPECT_TRUE(stage.find("Old Crane"));
    passMidnight();
    EXPECT_TRUE(stage.find("Old Crane"));
}
