// The growth of warriors and pets: the game and the desktop's servers each work it out, and must agree.
#include <vector>

#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/burn/BurnModel.h"
#include "model/item/ItemModel.h"
#include "model/skill/SkillModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/PetCurInfo.h"
#include "model/warrior/SoulInfo.h"
#include "model/warrior/WarriorCurInfo.h"
#include "model/warrior/WarriorModel.h"
#include "model/wish/WishModel.h"
#include "network/HttpClient.h"
#include "support/ServedGameTest.h"

using namespace testing;
using namespace warrior;

namespace {

struct ServedWarriorsTest : ServedGameTest {
    // Unscoped, so that the names turn into plain numbers for the requests, for itemsHeld() and
    // for the rows of belongings().
    enum Item : uint32_t {
        kStone = 2005,
        kTrainingPill = 2007,
        kCanon = 2113,
        kHoneyRoast = 2116,
        kFeather = 2117,
        kLantern = 2120,
        kSoulToken = 2121,
        kSkillPill = 2125,
        kUrn = 2123,
        kSpiritFeather = 10099,
    };
    /// Stands in the line-up, so that it is not eaten.
    static constexpr uint32_t kTigerCub = 301;

    static WarriorCurInfo* warrior(uint32_t wid) { return warriors()->getWarriorCurInfoByWID(wid); }
    static uint32_t souls(uint32_t wid) { return warriors()->getSoulCount(wid); }

    /// All that the features of the warriors change.
    static std::vector<std::vector<int64_t>> belongings() {
        // The first row is coins and points. The rows after it differ in length by kind: 14
        // numbers for a warrior, 4 for a pet, 2 for souls or an item.
        std::vector<std::vector<int64_t>> all{{int64_t(player()->getCoins()), player()->getPoints()}};
        for (auto* one : warriors()->getWarriors()->each<WarriorCurInfo>()) {
            // A training result that still waits for a decision counts too. Having none is written
            // as -1, which keeps it apart from a cost of 0.
            auto* result = warriors()->getWarriorPotBuff(one);
            all.push_back({one->getWid(), one->getWarriorLv(), one->getWarriorExp(), one->getWarriorUpLv(),
                           one->getReborn(), one->getPotential(), one->getCostedPotential(), one->getHpAdd(),
                           one->getAttackAdd(), one->getDefenceAdd(), one->getSexp(), one->getSlv(),
                           one->getDevelopItemNum(), result ? result->cost : -1});
        }
        for (auto* pet : warriors()->getPets()->each<PetCurInfo>())
            all.push_back({pet->getNid(), pet->getWarriorLv(), pet->getWarriorExp(), pet->getPetUpExp()});
        for (auto* soul : warriors()->getSouls()->each<SoulInfo>())
            all.push_back({soul->getWid(), soul->getNum()});
        for (uint32_t item : {kStone, kTrainingPill, kCanon, kHoneyRoast, kFeather, kLantern, kSoulToken,
                              kUrn, kSpiritFeather})
            all.push_back({item, itemsHeld(item)});
        // The order of the lists is no part of the comparison, so the rows are sorted. Coins and
        // points are left out of this and stay in front.
        std::sort(all.begin() + 1, all.end());
        return all;
    }
    /// The server has the same.
    void expectToStay() {
        // The rows hold numbers and not pointers to the models, so they outlast the restart.
        auto former = belongings();
        restart();
        EXPECT_EQ(belongings(), former);
    }
};

}  // namespace

TEST_F(ServedWarriorsTest, WhatAWarriorGainsIsThereAfterARestart) {
    logIn(kElderPeak);
    for (auto* one : warriors()->getWarriors()->each<WarriorCurInfo>())
        EXPECT_EQ(one->getCostedPotential(), 0u) << one->getWid() << " has never been trained";

    gameServer()->upgradeWarrior(101, kCanon, 1);
    settle();
    EXPECT_EQ(warrior(101)->getWarriorLv(), 52);
    EXPECT_EQ(player()->getCoins(), 1995000);
    gameServer()->promoteWarrior(101);
    settle();
    EXPECT_EQ(warrior(101)->getWarriorUpLv(), 1);
    // The promotion took 2,000 coins: 1,995,000 before it, 1,993,000 after.
    EXPECT_EQ(std::tuple(souls(101), itemsHeld(kStone), player()->getCoins()),
              std::tuple(27u, 197u, 1993000));

    gameServer()->developWarrior(101, 1);
    // The 2 accepts the result of the training, whereas the 3 used for 102 below turns it down.
    gameServer()->confDevelopWarrior(101, 2);
    settle();
    EXPECT_EQ(warrior(101)->getCostedPotential(), 5u);
    // How the five points are spread is left open, and only their sum is checked. Eight hit points
    // count as one point: 16 hit points, 2 attack and 1 defence make 2 + 2 + 1 = 5.
    EXPECT_EQ(warrior(101)->getHpAdd() / 8 + warrior(101)->getAttackAdd() + warrior(101)->getDefenceAdd(),
              5u);
    gameServer()->developWarrior(102, 4);
    gameServer()->confDevelopWarrior(102, 3);
    settle();
    EXPECT_EQ(warrior(102)->getCostedPotential(), 0u) << "given up";
    EXPECT_EQ(std::tuple(itemsHeld(kTrainingPill), player()->getPoints()), std::tuple(189u, 19900u));
    // This result is neither accepted nor given up. It stays pending through the restart at the
    // end, where its cost is checked.
    gameServer()->developWarrior(103, 3);
    settle();
    EXPECT_TRUE(warriors()->getWarriorPotBuff(warrior(103)));

    warriors()->doReborn(warrior(112));
    gameServer()->promoteWarrior(110);
    settle();
    EXPECT_EQ(warrior(112)->getReborn(), 1u);
    EXPECT_EQ(std::tuple(warrior(110)->getWarriorUpLv(), itemsHeld(kSpiritFeather)), std::tuple(20, 100u));

    // Moth Fairy gets what Ember Djinn had, and half of the pills that he was trained with come back.
    onServer("require('lists').find(player.warriors, 'wid', 108).developItemNum = 7");
    // The server's count of used pills has just been set to 7. As that is odd, the pills held
    // afterwards also show how the half is rounded.
    gameServer()->inheritWarrior(108, 109, 2);
    settle();
    EXPECT_EQ(warrior(108)->getWarriorLv(), 1);
    EXPECT_GT(warrior(109)->getWarriorLv(), 50);
    EXPECT_EQ(itemsHeld(kTrainingPill), 182u);

    // A dress with another growth.
    onServer("require('owned').addDress(player, 504)");
    gameServer()->setDress(101, 504);
    // He rises and is promoted while wearing the dress, so both sides have to reckon with its
    // growth before they are compared.
    gameServer()->upgradeWarrior(101, kCanon, 20);
    gameServer()->promoteWarrior(101);
    settle();
    expectToStay();
    EXPECT_EQ(warriors()->getWarriorPotBuff(warrior(103))->cost, 50);
}

TEST_F(ServedWarriorsTest, AnOwnedDressCountsWornOrNot) {
    constexpr uint32_t kInferno = 18;
    logIn(kElderPeak);
    // One with another growth, and one with another skill.
    onServer(R"(local owned = require "owned"
                for _, dress in ipairs { 504, 505 } do owned.addDress(player, dress) end
                owned.changeItems(player, 2125, 500))");
    // The script changed the server's data only. With the restart the game loads the dresses and
    // the pills too.
    restart();
    EXPECT_EQ(warrior(101)->getDressId(), 0u);
    const uint32_t potential = warrior(101)->getPotential();
    ledger().compare();

    const SkillModel* skills = models()->getSkillModel();
    const uint32_t skillId = warrior(101)->getBaseInfo()->getSkillId(), held = itemsHeld(kSkillPill);
    EXPECT_EQ(skillId, kInferno);
    // The dress with the other skill is owned but not worn, so the server has to let him fight
    // with his base skill.
    EXPECT_EQ(onServer("return require('battle.sides').ofPlayer(player)[1].skill"), std::to_string(skillId));
    // What is still missing for the next level: if it takes 100 in all and 30 are paid in, the
    // price is 70. The upgrade may take no more than that, however many pills are held.
    const uint32_t price =
        skills->getSkillUpExp(skills->getSkill(skillId)->grade, 1) - warrior(101)->getSexp();
    gameServer()->upgradeSkill(101);
    gameServer()->promoteWarrior(101);
    settle();
    EXPECT_EQ(held - itemsHeld(kSkillPill), price);
    EXPECT_GT(warrior(101)->getPotential(), potential);
}

TEST_F(ServedWarriorsTest, SoulsAndPetsAreCountedOnce) {
    logIn(kElderPeak);
    gameServer()->recruitSoul(113);
    gameServer()->exchageSoulUseItem(104);
    settle();
    EXPECT_EQ(warrior(113)->getWarriorLv(), 1);
    // Recruiting used up the souls of 113, while the exchange for 104 turned a token into souls.
    EXPECT_EQ(std::tuple(souls(113), souls(104), itemsHeld(kSoulToken)), std::tuple(0u, 62u, 199u));

    auto countSouls = [] {
        int64_t count = 0;
        for (auto* soul : warriors()->getSouls()->each<SoulInfo>()) count += soul->getNum();
        return count;
    };
    int64_t before = countSouls();
    gameServer()->wish({101, 105, 111}, true);
    settle();
    // The answer names the ten that were won, but the game's soul counts stay as they are until
    // the loop below adds them. The server has counted them already, so expectToStay() would fail
    // if the loop were left out or ran twice.
    auto* won = wishes()->getWishRes();
    EXPECT_EQ(won->count(), 10u);
    EXPECT_EQ(itemsHeld(kLantern), 190u);
    // The screen adds them.
    for (auto* wid : won->each<eng::Integer>()) warriors()->addSoul(SoulInfo::create(wid->getUnsigned(), 1));
    EXPECT_EQ(countSouls(), before + 10);

    // The pointer is good up to the restart in expectToStay(). It is not used after that, when the
    // pets have been loaded anew.
    auto* fed = warriors()->getPets()->find<PetCurInfo>([](auto* pet) { return pet->getWid() == kTigerCub; });
    gameServer()->upgradePet(fed->getNid(), kHoneyRoast, 5);
    // Picks the pets that doPetUpBurn() then feeds to the cub, so it has to come first.
    refinery()->getAutoPetList(4);
    refinery()->doPetUpBurn(fed->getNid());
    settle();
    EXPECT_TRUE(fed->isPetUp());
    // The veteran owns four pets, so two were eaten.
    EXPECT_EQ(warriors()->getPets()->count(), 2u);
    expectToStay();
    wishes()->syncFromServer();
    settle();
    // Index 1 is the second of the three that were wished for, so the order has to survive the way
    // to the server and back.
    EXPECT_EQ(wishes()->getWishItem(1)->getWarriorId(), 105u);
}

TEST_F(ServedWarriorsTest, WhatIsRefusedCostsNothing) {
    logIn(kElderPeak);
    gameServer()->upgradeWarrior(110, kCanon, 100);
    settle();
    EXPECT_EQ(warrior(110)->getWarriorLv(), 150) << "three times the player's level";
    // Taken only after the first upgrade has settled, because that one is allowed and changes the
    // level.
    auto former = belongings();
    // The requests go out together, and each has its own ground for refusal: 110 is at the highest
    // level, 101 has no training result to confirm, cannot inherit from himself and is recruited
    // already.
    gameServer()->upgradeWarrior(110, kCanon, 1);
    gameServer()->upgradeWarrior(101, kCanon, 201);
    gameServer()->promoteWarrior(111);
    gameServer()->promoteWarrior(112);
    gameServer()->rebornWarrior(101);
    gameServer()->developWarrior(111, 1);
    gameServer()->confDevelopWarrior(101, 2);
    gameServer()->inheritWarrior(101, 101, 1);
    gameServer()->recruitSoul(114);
    gameServer()->recruitSoul(101);
    gameServer()->exchageSoulUseItem(110);
    gameServer()->wish({114}, false);
    settle();
    // This compares the game's own state; the restart in the next line brings in the server's.
    EXPECT_EQ(belongings(), former);
    expectToStay();
}
