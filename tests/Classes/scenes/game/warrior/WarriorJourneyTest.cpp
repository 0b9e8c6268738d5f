/*
 * Plays a warrior's growth against the served game, from level-ups to training. state() lists what
 * he and the player own, and the test compares such lists across a restart to see that nothing was
 * lost. openDetails() must run again after leaving the page or restarting.
 */
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;
using namespace warrior;

namespace {

struct WarriorJourneyTest : ServedGameTest {
    enum Item : uint32_t { kTrainingPill = 2007, kCanon = 2113 };

    // Looked up at each call, so no pointer is kept over restart().
    static WarriorCurInfo* ronin() { return warriors()->getWarriorCurInfoByWID(101); }
    // Tests read it by index: 2 is the potential, 8 the coins, 9 the cost of a waiting result, or
    // 0 without one.
    static std::vector<int64_t> state() {
        const WarriorCurInfo* w = ronin();
        const PotBuff* result = warriors()->getWarriorPotBuff(w);
        return {w->getWarriorLv(),        w->getWarriorExp(), w->getPotential(),
                w->getAttackAdd(),        w->getDefenceAdd(), w->getHpAdd(),
                itemsHeld(kTrainingPill), itemsHeld(kCanon),  int64_t(player()->getCoins()),
                result ? result->cost : 0};
    }
    void openDetails() {
        game()->NavigateTo(navigation::kNavWarrior);
        settle();
        tap("icons/warrior_101.png");
    }
};

TEST_F(WarriorJourneyTest, WhatAWarriorLearnsStays) {
    logIn(kElderPeak);
    openDetails();
    tap("Level up");
    const int64_t coins = state()[8];
    tap("icons/item_2113.png");
    EXPECT_EQ(ronin()->getWarriorLv(), 52);
    EXPECT_EQ(state()[8], coins - 5000);
    EXPECT_THAT(texts(), Contains("52"));
    // tap() would let go at once, so the press is made by hand.
    const eng::Point finger = stage.find("icons/item_2112.png")->convertToWorldSpaceAR({});
    stage.press(finger.x, finger.y);
    stage.step(2);
    stage.release(finger.x, finger.y);
    settle();
    EXPECT_LT(state()[8], coins - 6000) << "held, it uses several";
    pressBack();

    openDetails();
    tap("Train");
    tap("Train");
    tap("Keep");
    const uint32_t pills = itemsHeld(kTrainingPill);
    tap("Train x10");
    EXPECT_EQ(itemsHeld(kTrainingPill), pills - 10);
    EXPECT_THAT(texts(), Contains("Keep"));
    // Taken while a result waits, so before[9] holds its cost.
    const auto before = state();
    restart();
    EXPECT_EQ(state(), before);

    openDetails();
    tap("Train");
    EXPECT_THAT(texts(), IsSupersetOf({"Keep", "Give up"})) << "the result still waits";
    tap("Give up");
    // Giving up refunds the cost: 40 points left and a cost of 10 make 50.
    EXPECT_EQ(ronin()->getPotential(), before[2] + before[9]);
}

}  // namespace
