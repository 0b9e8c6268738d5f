// The models around the line-up against the rules of the desktop's servers.
#include <sstream>

#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/alchemy/AlchemyModel.h"
#include "model/battle/BattleModel.h"
#include "model/equip/EquipModel.h"
#include "model/formation/FormationModel.h"
#include "model/item/ItemModel.h"
#include "model/matrix/MatrixModel.h"
#include "model/otherformation/OtherFormationModel.h"
#include "model/riravu/RiravuEngineerFModel.h"
#include "model/sword/SwordModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "support/ServedGameTest.h"

using testing::ElementsAre;

namespace {

/// On the world of the veteran. Warriors 110 to 112 stand nowhere yet.
struct ServedFormationTest : ServedGameTest {
    ServedFormationTest() { logIn(kElderPeak); }

    // Reads the game's own model and not the server, so after restart() it shows what the server
    // has handed back.
    static uint32_t warriorAt(uint32_t positionId) {
        return lineUp()->getPositionInfoById(positionId)->iWarriorId;
    }
    /// Where the fighters stand in a battle, from the top.
    std::string battleOrder() {
        // Runs as Lua on the server and gives "id@position " for each fighter. The trailing space
        // belongs to the result, which is why the expected strings end with one.
        return onServer(R"(local order = ""
            for _, fighter in ipairs(require("battle.sides").ofPlayer(player)) do
                order = order .. fighter.row.id .. "@" .. fighter.position .. " "
            end
            return order)");
    }
};

}  // namespace

TEST_F(ServedFormationTest, NobodyStandsInTwoPlaces) {
    // Taken before anything moves, since the pet has to be one that is out of battle. The nid
    // finds it again afterwards.
    const uint32_t pet = warriors()->getPetUnBattle()->at<warrior::PetCurInfo>(0)->getNid();
    // 111 takes place 3 from 103, and only that frees 103 for joinRiravu() below, so these two
    // requests cannot change places.
    gameServer()->joinFormation(111, 3);
    gameServer()->changeFormation(1, 9);
    gameServer()->joinPetFormation(pet, 3);
    gameServer()->joinRiravu(1, 103);
    gameServer()->joinPetGundom(112, 6);
    settle();
    // Everybody is somewhere by now, or the place is not open.
    gameServer()->joinFormation(103, 4);
    // 112 is a supporter since joinPetGundom(), so place 4 must keep 104.
    gameServer()->joinFormation(112, 4);
    gameServer()->joinRiravu(2, 111);
    gameServer()->joinRiravu(16, 110);
    gameServer()->joinPetFormation(pet, 4);
    settle();

    // The first pass checks what the game has made of the answers, the second what it loads after
    // a restart. A place that changed on one side only fails in one of them.
    for (bool isRestarted : {false, true}) {
        if (isRestarted) restart();
        SCOPED_TRACE(isRestarted);
        EXPECT_EQ(warriorAt(3), 111u);
        EXPECT_EQ(warriorAt(4), 104u);
        EXPECT_EQ(lineUp()->getFormationLeader(), 109u) << "whoever stands in the leader's place";
        // changeFormation(1, 9) exchanged the two places, so 101 is found at index 8, the ninth
        // place counted from zero.
        EXPECT_EQ(lineUp()->getPositionInfoByIndex(8)->iWarriorId, 101u);
        EXPECT_EQ(lineUp()->getPositionInfoByPetNid(pet)->iId, 3u);
        EXPECT_EQ(lineUp()->getPetGundomPosInfoByPosType(2, 2)->iWarriorId, 112u);
        EXPECT_EQ(models()->getRiravuEFModel()->getPosInfoByWid(103)->iId, 1u);
    }
    EXPECT_EQ(battleOrder(), "109@1 102@4 111@5 104@8 105@9 106@12 107@13 108@16 101@17 ");
    // Only rows 1 and 2 stay filled. Row 1 still holds 101, because the exchange moved the pid and
    // not the wid; therefore 101 is expected at 17 and 102 at 4.
    onServer("for id = 3, 9 do player.formations[id].wid = 0 end");
    EXPECT_EQ(battleOrder(), "102@4 101@17 ") << "the line-up still reaches from top to bottom";
    // Row 1 gets pid 1 back, and the two fighters are neighbours at the top. Such a short line-up
    // is moved to the middle, six positions on for both: 1 becomes 7 and 4 becomes 10.
    onServer("player.formations[1].pid, player.formations[9].pid = 1, 17");
    EXPECT_EQ(battleOrder(), "101@7 102@10 ") << "two neighbours stand in the middle";
}

// The script fights twice with the same chosen list, because a fight leaves the remaining health
// in it. The two warriors begin with 0.5 + 1 = 1.5, so a sum below 1.5 shows that wounds were
// noted, and ofChosen() must then build a side with the same hit points to within 1. Half of the
// health is rounded to the nearest whole: a maxHp of 101 gives 51. The foes are built anew for
// each battle, so they bring no wounds along.
TEST_F(ServedFormationTest, WoundsLastFromBattleToBattle) {
    // Warrior 113 is a stranger, and the guest has fallen.
    const std::string report = onServer(R"(
        local fight, sides = require "battle.fight", require "battle.sides"
        local guest = require("lists").copy(player.warriors[9])
        local chosen = {
            { wid = 112, pid = 4, health = 0.5 }, { wid = 101, pid = 8, health = 1 }, { wid = 113, pid = 5, health = 1 },
            { guest = guest, pid = 12, health = 0 },
        }
        local function foes() return sides.ofMonsters { leader = 205, follower = 201, level = 30 } end
        local side = sides.ofChosen(player, chosen)
        local wounded = #side == 3 and side[1].hp == math.floor(side[1].maxHp / 2 + 0.5) and side[3].hp == 0
        local stars = fight(player, side, foes(), 1)
        local after = chosen[1].health + chosen[2].health
        local again = sides.ofChosen(player, chosen)
        local kept = math.abs(again[1].hp + again[2].hp - side[1].hp - side[2].hp) < 1
        fight(player, again, foes(), 1)
        return table.concat({
            tostring(wounded), #side, tostring(stars > 0), tostring(after < 1.5), tostring(kept),
            tostring(chosen[1].health + chosen[2].health < after), chosen[4].health,
        }, " "))");
    // In order: three joined with the right hit points, two are left in the side after the
    // battles, the first battle was won, it cost health, the second began where the first ended,
    // it cost more, and the fallen guest is still at 0.
    EXPECT_EQ(report, "true 2 true true true true 0");

    // In a replay nobody is healed beyond what he came with.
    EXPECT_EQ(onServer(R"(
        local fight, sides, chosen, most = require "battle.fight", require "battle.sides", {}, 0
        for i, place in ipairs(player.formations) do chosen[i] = { wid = place.wid, pid = place.pid, health = 0.5 } end
        fight(player, sides.ofChosen(player, chosen), sides.ofMonsters { leader = 201, level = 9 })
        for _, place in ipairs(chosen) do most = math.max(most, place.health) end
        return ("%.2f"):format(most))"),
              "0.50");
}

TEST_F(ServedFormationTest, WhatIsWornTakesThePlaceOfWhatWas) {
    using namespace equip;
    // Looks at place 2 anew with each call, so the same lambda serves before and after the
    // changes.
    auto worn = [](EquipType type) { return equips()->getEquipedEquipByIdAndType(2, type)->getId(); };
    // Remembered before the change, to check later that both pieces are still owned but no longer
    // worn.
    const uint32_t former = worn(kEquipTypeWeapon), armour = worn(kEquipTypeArmor);
    const uint32_t ofLeader = equips()->getEquipedEquipByIdAndType(1, kEquipTypeWeapon)->getId();
    // This weapon is in use at place 1. Giving it to place 2 has to take it away there, which
    // leaves place 1 without one.
    gameServer()->equipWarrior(2, ofLeader, kEquipToTypeHero);
    Json::Value ids;
    // The order of the types fixes the order of the ids: ids[0] is the armour and ids[1] the
    // ornament, as the checks below expect.
    for (EquipType type : {kEquipTypeArmor, kEquipTypeOrnament}) {
        eng::Array spares;
        equips()->getEquipNotEquipedListByType(type, &spares);
        ids.append(spares.at<EquipCurInfo>(0)->getId());
    }
    gameServer()->quickEquipWarrior(2, ids, kEquipToTypeHero);
    gameServer()->alchemyQuickEquipAlchemyPill(1);
    settle();
    const uint32_t best = pills()->getEquipedAlchemyByIdAndType(1, 1)->getId();
    // The pill moves from slot 1 to slot 3 and is then asked for in slot 7. The veteran is at
    // level 50, so the last request is refused and must leave the pill in slot 3.
    gameServer()->alchemyEquipAlchemyPill(best, 1, 3);
    gameServer()->alchemyEquipAlchemyPill(best, 1, 7);
    settle();

    for (bool isRestarted : {false, true}) {
        if (isRestarted) restart();
        SCOPED_TRACE(isRestarted);
        EXPECT_EQ(worn(kEquipTypeWeapon), ofLeader);
        EXPECT_FALSE(equips()->getEquipedEquipByIdAndType(1, kEquipTypeWeapon));
        EXPECT_EQ(worn(kEquipTypeArmor), ids[0].asUInt());
        EXPECT_EQ(worn(kEquipTypeOrnament), ids[1].asUInt());
        for (uint32_t id : {former, armour}) EXPECT_FALSE(equips()->getEquipCurInfoByID(id)->isEquiped());
        EXPECT_FALSE(pills()->getEquipedAlchemyByIdAndType(1, 1));
        EXPECT_EQ(pills()->getEquipedAlchemyByIdAndType(1, 3)->getId(), best);
        EXPECT_FALSE(pills()->getEquipedAlchemyByIdAndType(1, 7)) << "from level 55 on";
    }
}

TEST_F(ServedFormationTest, SkillDressAndSwordTakeWhatTheyCost) {
    const uint32_t kSkillItem = 2125;
    gameServer()->upgradeSkill(101);
    gameServer()->upgradeSkill(101);
    gameServer()->setDress(101, 501);
    // He does not own this dress, so 501 must stay on.
    gameServer()->setDress(101, 504);
    swords()->buy(2);
    settle();
    swords()->upgrade();
    settle();
    for (bool isRestarted : {false, true}) {
        if (isRestarted) restart();
        SCOPED_TRACE(isRestarted);
        auto* ronin = warriors()->getWarriorCurInfoByWID(101);
        EXPECT_EQ(ronin->getSlv(), 2);
        EXPECT_EQ(itemsHeld(kSkillItem), 0u) << "200 were there, and the second level takes 400";
        EXPECT_EQ(ronin->getDressId(), 501u);
        auto* owned = swords()->getUserInfo();
        EXPECT_THAT((std::vector{owned->getLevel(), owned->getPower(), owned->getBuyNum()}),
                    ElementsAre(20, 110, 2));
        EXPECT_EQ(player()->getPoints(), 19760u);
    }
    // Two are bought already, and four more would make six. The purchase is refused as a whole,
    // not cut down to the three that are left.
    swords()->buy(4);
    settle();
    EXPECT_EQ(swords()->getUserInfo()->getBuyNum(), 2u) << "five a day";
}

TEST_F(ServedFormationTest, AnArrayGrowsByWhatIsRobbed) {
    using namespace matrix;
    const uint32_t snake = battleArrays()->getMatrixId();
    gameServer()->matrixEnhance(snake);
    gameServer()->matrixPromotion(snake);
    battleArrays()->getMatrixRobList(false);
    settle();
    EXPECT_THAT((std::vector{itemsHeld(60001), itemsHeld(60002), itemsHeld(60003), itemsHeld(10244)}),
                ElementsAre(196, 198, 196, 196));
    EXPECT_EQ(battleArrays()->getMatrixUser()->count(), 8u);

    const uint32_t kWeakHolder = 40;
    gameServer()->matrixFight(kWeakHolder);
    settle();
    EXPECT_EQ(battleArrays()->getChallengeTimes(), 1u);
    EXPECT_TRUE(battles()->getBattleInfo());
    // Two more than the 196 that were left after the promotion: the loot of this one fight.
    EXPECT_EQ(itemsHeld(10244), 198u);

    restart();
    EXPECT_EQ(battleArrays()->getCurrentMatrix()->getLevel(), 2u);
    EXPECT_EQ(battleArrays()->getCurrentMatrix()->getPropertyByType(equip::kEquipPropHp), 176u);
    EXPECT_EQ(battleArrays()->getCurrentMatrix()->getUpLevel(), 1u);
    EXPECT_EQ(itemsHeld(10244), 198u);
}

TEST_F(ServedFormationTest, OthersShowTheirWholeLineUp) {
    OtherFormationModel* others = models()->getOtherFormationModel();
    gameServer()->getOtherFormation(3);
    gameServer()->matrixGet(3);
    gameServer()->getGlobalFormation(4);
    settle();
    // The same checks run on a line-up found by player and on one found by rank. The test asks for
    // the array separately only with player 3.
    for (auto* other : {others->getForamtionInfoByUid(3), others->getForamtionInfoByRank(4)}) {
        EXPECT_EQ(other->getPositions().count(), 9u);
        EXPECT_EQ(other->getRiravuPositions().count(), 16u);
        EXPECT_TRUE(other->getRiravuPositions()
                        .at<riravu_engineer_formation::RiravuEngineerPosInfo>(0)
                        ->getWarriorId());
        EXPECT_TRUE(other->getPetGundomPosInfoByPosType(1, 1));
        EXPECT_GT(other->getSwordInfo()->getLevel(), 0u);
        // ASSERT ends the test here if there is no array, since the next line reads through the
        // pointer.
        ASSERT_TRUE(other->getMatrixInfo());
        EXPECT_GT(other->getMatrixInfo()->getPropertyByType(equip::kEquipPropAttack), 0u);
    }
    EXPECT_NE(battleArrays()->getMatrixId(), 0u) << "the player's own stays in use";
}

TEST_F(ServedFormationTest, TheServersReckonTheStrengthThatTheGameShows) {
    // Everything that can add to it: a supporter, gems, a pill, promotions and a dress that he owns.
    gameServer()->joinPetGundom(111, 1);
    gameServer()->useGem(2053, 1, 1);
    settle();
    // Each fighter comes as five bare numbers. The property types in the loop below must keep the
    // order of this format, for nothing in the text tells one value from another.
    std::istringstream fighters(onServer(R"(local lines = ""
        for _, fighter in ipairs(require("battle.sides").ofPlayer(player)) do
            lines = lines .. ("%d %f %f %f %f "):format(
                fighter.row.id, fighter.attack, fighter.defence, fighter.hp, fighter.speed)
        end
        return lines)"));
    uint32_t wid = 0, count = 0;
    // Reading the next id fails at the end of the text, and that ends the loop.
    for (; fighters >> wid; ++count)
        for (auto type : {warrior::kPropTypeAttak, warrior::kPropTypeDefence, warrior::kPropTypeHp,
                          warrior::kPropTypeSpeed}) {
            double value = 0;
            fighters >> value;
            auto* own = warriors()->getWarriorCurInfoByWID(wid);
            EXPECT_NEAR(value, own->computeWarriorFinalProps(type), 3) << wid << ", property " << type;
        }
    // Without this check an empty answer would pass, as the loop would have compared nothing.
    EXPECT_EQ(count, 9u);
}
