/*
 * Checks the line-up model: which positions are open, who stands in them, and what requests,
 * support slots and equipment do to it. The fixture supplies the unlock table and records two
 * events, and giveLineUp sends five positions out of order. The player's level decides what is
 * open, so tests set it before or after the line-up as their case needs.
 */
#include "model/formation/FormationModel.h"

#include "common/Scripts.h"
#include "core/Values.h"
#include "script_bridge/LuaModules.h"
#include "support/FewWarriorsTest.h"

using formation::PositionInfo;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct FormationModelTest : FewWarriorsTest {
    FormationModelTest() {
        // Place 3 has two rows, and the later one counts: it is still closed at level 9 and opens
        // at 10.
        table("data/formation/formation_unlock", "level|position\n1|1\n50|2\n5|3\n10|3\n20|4\n");
        listen(lineUp(), "update formation", "join formation");
    }

    /// Position 12 leads, and the table has no row for the place of 15.
    void giveLineUp() {
        give(
            R"({"formations":[{"id":14,"wid":104,"pid":4,"pstatus":1},{"id":12,"wid":101,"pid":2,"pstatus":2},
            {"id":15,"pid":5,"pstatus":1},{"id":11,"wid":102,"pid":1,"petid":7},{"id":13,"pid":3}]})");
    }
    // Asks for index after index until the model returns null, which gives the open positions in
    // order of their place.
    static std::vector<uint32_t> openIds() {
        std::vector<uint32_t> ids;
        while (auto* position = lineUp()->getUnlockedPositionInfoByIndex(ids.size()))
            ids.push_back(position->iId);
        return ids;
    }
};

TEST_F(FormationModelTest, ThePlayersLevelOpensPositions) {
    giveLineUp();
    EXPECT_TRUE(lineUp()->getPositionInfoById(15)->isOpened()) << "as sent while the level is unknown";
    EXPECT_THAT(posts(), ElementsAre("update formation"));

    // Position 12 stays open although its place asks for level 50, because it leads. Position 15
    // closes, as its place has no row, and level 60 below does not open it either.
    lineUp()->updateLockStatus(9);
    EXPECT_THAT(openIds(), ElementsAre(11, 12));
    // Full means that the open positions have warriors; the empty position 13 is still locked and
    // does not count.
    EXPECT_TRUE(lineUp()->isFormationFull());
    auto* warriorIds = eng::Array::create();
    lineUp()->getBattleWarriors(warriorIds);
    ASSERT_EQ(warriorIds->count(), 2u);
    EXPECT_EQ(warriorIds->at<eng::Integer>(0)->get(), 102);
    EXPECT_TRUE(lineUp()->isWarriorBattle(104)) << "locked positions count here";

    lineUp()->updateLockStatus(60);
    EXPECT_THAT(openIds(), ElementsAre(11, 12, 13, 14));
    EXPECT_FALSE(lineUp()->isFormationFull());
    EXPECT_THAT(posts(), ElementsAre("update formation", "update formation"));
    for (uint16_t level : {60, 61}) lineUp()->updateLockStatus(level);
    EXPECT_THAT(posts(), IsEmpty()) << "every answer with the player tells his level";

    giveLineUp();
    EXPECT_THAT(posts(), ElementsAre("update formation"));
    lineUp()->reset();
    // The positions outlast the reset, and a lower level does not close what was already open.
    lineUp()->updateLockStatus(1);
    EXPECT_THAT(openIds(), ElementsAre(11, 12, 13, 14));
}

TEST_F(FormationModelTest, AcceptedRequestsChangeTheLineUp) {
    lineUp()->updateLockStatus(20);
    giveLineUp();
    posts();

    // The answers are empty, so the changes come from the request's own arguments. Warrior 102 now
    // stands in both 11 and 13, and the search by wid finds the first place.
    answer("Formation_join", "{}", R"({"id":13,"wid":102})");
    answer("Formation_petJoin", "{}", R"({"posId":14,"petId":8})");
    EXPECT_THAT(posts(),
                ElementsAre("update formation", "join formation", "update formation", "join formation"));
    EXPECT_EQ(lineUp()->getPositionInfoById(13)->getWarriorId(), 102u);
    EXPECT_EQ(lineUp()->getPositionInfoByWid(102)->iId, 11u);
    EXPECT_EQ(lineUp()->getPositionInfoByPetNid(8)->iId, 14u);

    // The two positions trade places, and the lead stays with the place: 104 in position 14 now
    // leads instead of 101.
    answer("Formation_change", "{}", R"({"id1":12,"id2":14})");
    EXPECT_THAT(openIds(), ElementsAre(11, 14, 13, 12));
    EXPECT_EQ(lineUp()->getPositionInfoByIndex(1)->iId, 14u);
    EXPECT_EQ(lineUp()->getFormationLeader(), 104u);
    EXPECT_THAT(posts(), ElementsAre("update formation"));

    // An unknown position, a text for a number and a negative id must change nothing and post
    // nothing.
    answer("Formation_join", "{}", R"({"id":99,"wid":102})");
    answer("Formation_petJoin", "{}", R"({"posId":"x"})");
    answer("Formation_change", "{}", R"({"id1":12,"id2":-1})");
    EXPECT_THAT(posts(), IsEmpty());
}

TEST_F(FormationModelTest, SupportSlotsGrowAndChangeInPlace) {
    give(R"({"petRiravus":[{"id":1,"warriorId":105,"posId":11,"type":1},{"id":2,"posId":11,"type":2}]})");
    // Record 1 changes only its warrior and keeps place and type, while record 3 adds a slot.
    give(R"({"petRiravus":[{"id":1,"warriorId":106},{"id":3,"warriorId":107,"posId":11,"type":1}]})");
    give(R"({"petRiravu":{"id":2,"warriorId":108,"posId":12,"type":4}})");
    // A single record can change a known slot but not add one, so id 9 is dropped without an
    // event.
    give(R"({"petRiravu":{"id":9,"warriorId":109,"posId":12,"type":3}})");

    EXPECT_EQ(lineUp()->getPetGundomPosInfoByPosType(11, 1)->iWarriorId, 106u);
    EXPECT_EQ(lineUp()->getPetGundomPosInfoByPosType(12, 4)->iWarriorId, 108u);
    auto* slots = lineUp()->getPetGundomsPosInfoByPosId(11);
    // Slot 2 has moved to position 12, and slots 1 and 3 share type 1, so the dictionary has one
    // entry for both, the later slot 3.
    ASSERT_EQ(slots->count(), 1u);
    EXPECT_EQ(slots->get<formation::PetGundomPosInfo>(1)->iId, 3u);
    EXPECT_FALSE(lineUp()->isPetGundomBattle(105) || lineUp()->isPetGundomBattle(109));
    EXPECT_EQ(posts().size(), 3u);
}

TEST_F(FormationModelTest, OnlyOwnedWarriorsInOpenPositionsFightAndLearn) {
    EXPECT_EQ(lineUp()->getFormationLeaderDressId(), 0u);
    give(R"({"user":{"lv":9}})");
    // Warrior 102 stands in an open position but is not owned, and 104 is owned but locked at
    // level 9. Only 101 is left to count: 51 + 150 + 85.5 + 2 = 288.5, cut to 288.
    recruit({101, 104});
    giveLineUp();
    EXPECT_EQ(lineUp()->getFormationLeaderDressId(), 701u);
    // 0.51 x 100 + 0.15 x 1000 + 1.71 x 50 + 0.1 x 20
    EXPECT_EQ(lineUp()->getFormationTotalForce(), 288u);

    Scripts scripts;
    // The script reaches the same line-up through the Lua bindings. The nil it prints shows that
    // scripts cannot create a model of their own.
    luaopen_ZELK(scripts.state());
    EXPECT_THAT(scripts.run(R"(
        local lineUp = DataManager:sharedDataManager():getFormationModel()
        lineUp:addWarriorsExpInFormation(12)
        print(lineUp:getPositionsCount(), lineUp:getPositionInfoByWid(101):isLeader(), FormationModel.new))"),
                testing::Contains("5\ttrue\tnil"));
    EXPECT_EQ(warriors()->getWarriorCurInfoByWID(101)->getWarriorLv(), 2);
    EXPECT_EQ(warriors()->getWarriorCurInfoByWID(104)->getWarriorLv(), 1);
}

TEST_F(FormationModelTest, TheLastIncompleteWarriorDecidesWhetherEquipmentIsMissing) {
    table("data/equip/equips", "id|type\n1|1\n2|2\n");
    lineUp()->updateLockStatus(10);
    giveLineUp();
    // Here pid holds the position's id, so 101 in position 12 wears the weapon and lacks armour.
    // The spare weapon does not help him, but the spare armour that arrives below does.
    give(R"({"equips":[{"id":1,"eid":1,"pid":12,"object":1},{"id":2,"eid":1}]})");
    EXPECT_TRUE(lineUp()->isEquipFull()) << "the spare weapon would suit only the first warrior";
    give(R"({"equip":{"id":3,"eid":2}})");
    EXPECT_FALSE(lineUp()->isEquipFull());
}

}  // namespace
