/*
 * Builds a few battle arrays from small tables and checks their properties, costs, fates and place
 * in the equipment lists, then the list of holders who can be challenged. Arrays arrive among the
 * player's equipment; those with a row in the MagicArray table go into a dictionary by id, from
 * which the tests take them. Properties come from the slots, the level and the refining of an
 * array together, so a push that changes one of these changes the results.
 */
#include "model/matrix/MatrixModel.h"

#include "model/avatar/AvatarPropertyInfo.h"
#include "model/equip/EquipModel.h"
#include "support/ModelTest.h"

using namespace testing;
using namespace matrix;

namespace {

class MatrixModelTest : public ModelTest {
protected:
    MatrixModelTest() {
        // Snake has one property besides the slots, 15 with a growth of 1.5, and its fate needs
        // warrior 103. Odd has a grade and a name but no values.
        table("data/MagicArray/MagicArray",
              "id|grade|name|hp|attack|defence|grow|speed|dodge|9|10|11|rate grow|13|14|15|16|17|fate|fate\n"
              "50001|2|Snake|100|30|7|0.25|0|15|9|||1.5||||||0|103\n"
              "50002|9|Odd||||||||||||||||0|0\n");
        // The grade picks the column: Snake, of grade 2, pays by column 2 here and by columns 3
        // and 4 of the next table.
        table("data/MagicArray/MagicArray_lv", "lv|1|2|3|4\n5|1|40|1|1\n6|1|55|1|1\n");
        table("data/MagicArray/MagicArray_up",
              "up|1|2|3|4|5|6|7|8\n2|0|0|10|-3|0|0|0|0\n3|0|0|25|4|0|0|0|0\n");
        // The last digit of a slot gives its kind: 11, 21 and 31 are attack, 12 is defence and 3
        // is hp. Five slots are kept, so the two 3s at the end are dropped.
        give(R"({"equips":[{"id":1,"eid":50001,"lv":5,"refining":2,"m_attrelem":[11,21,31,12,0,3,3]},
                           {"id":2,"eid":50002,"lv":5,"refining":2,"m_attrelem":[1]},
                           {"id":3,"eid":50003},{"id":4,"eid":1001}]})");
    }
    MatrixInfo* owned(int id) { return battleArrays()->getMatrixDic()->get<MatrixInfo>(id); }
};

}  // namespace

TEST_F(MatrixModelTest, SlotsDecidePropertiesAndCosts) {
    auto snake = owned(1);
    // 3 slots of 30, and 22.5 for each of four levels.
    EXPECT_EQ(snake->getPropertyByType(equip::kEquipPropAttack), 180u);
    // With true the growth of one level is returned, 22.5 cut to 22.
    EXPECT_EQ(snake->getPropertyByType(equip::kEquipPropAttack, true), 22u);
    EXPECT_EQ(snake->getPropertyByType(equip::kEquipPropDefence), 14u);
    EXPECT_EQ(snake->getPropertyByType(equip::kEquipPropHp), 0u);
    EXPECT_EQ(snake->getPropertyAndType()->getPropertyType(), 5u);
    // 15 and two refinings of 1.5 make 18. The next one makes 19.5, which the whole number cuts to
    // 19.
    EXPECT_EQ(snake->getPropertyAndType()->getPropertyValue(), 18u);
    EXPECT_EQ(snake->getPropertyAndType(true)->getPropertyValue(), 19u);
    EXPECT_EQ(snake->getPropertyAndType(true)->getFloatValue(), 19.5f);

    // Three attack slots at 40 each make 120; the step to level 6 costs 3 x (55 - 40) = 45.
    // Materials go by refining in the same way, 25 - 10 = 15, and the -3 of the second material
    // counts as 0.
    EXPECT_EQ(snake->getTotalCost(kMatrixAttack), 120u);
    EXPECT_EQ(snake->getEnhanceCost(kMatrixAttack), 45u);
    EXPECT_EQ(snake->getPromotionTotalCostByType(kMatrixMaterial1), 10u);
    EXPECT_EQ(snake->getPromotionTotalCostByType(kMatrixMaterial2), 0u);
    EXPECT_EQ(snake->getPromotionCostByType(kMatrixMaterial1), 15u);

    // Two new slots replace the first two and leave the others. Level 6 is the last row, so a
    // further step costs nothing.
    give(R"({"equip":{"id":1,"eid":50001,"lv":6,"m_attrelem":[3,3]}})");
    EXPECT_THAT(snake->m_attrElem, ElementsAre(3, 3, 31, 12, 0));
    EXPECT_EQ(snake->getEnhanceCost(kMatrixHp), 0u);
    // Level 0 must not subtract growth: two hp slots give the plain 2 x 100.
    give(R"({"equip":{"id":1,"eid":50001,"lv":0}})");
    EXPECT_EQ(snake->getPropertyByType(equip::kEquipPropHp), 200u);
}

TEST_F(MatrixModelTest, AWarriorInTheLineUpWakesTheFate) {
    EXPECT_FALSE(owned(1)->getFateState());
    // The second place has no warrior. Odd, whose fates are both 0, must not take that empty place
    // for a match.
    give(R"({"formations":[{"id":1,"wid":103,"pid":1,"pstatus":1},{"id":2,"pid":2}]})");
    EXPECT_TRUE(owned(1)->getFateState());
    EXPECT_FALSE(owned(2)->getFateState());
}

TEST_F(MatrixModelTest, OddRowsCostAndGiveNothing) {
    EXPECT_FALSE(owned(3));
    // Odd has an attack slot, but no table has a column for grade 9.
    EXPECT_EQ(owned(2)->getTotalCost(kMatrixAttack), 0u);
    EXPECT_EQ(owned(2)->getPromotionCostByType(kMatrixMaterial1), 0u);
    EXPECT_FALSE(owned(2)->getPropertyAndType());
}

TEST_F(MatrixModelTest, TheArrayInUseIsListedFirst) {
    EXPECT_FALSE(battleArrays()->getCurrentMatrix());
    give(R"({"magicArray":{"magicId":1}})");
    // The request carries a uid, so the array in the answer belongs to somebody else and the
    // player's own choice stays.
    answer("Any_request", R"({"magicArray":{"magicId":2}})", R"({"uid":9})");
    EXPECT_EQ(battleArrays()->getCurrentMatrix(), owned(1));

    eng::Array list;
    equips()->getEquipListByTypeIgnoreID(equip::kEquipTypeMatrix, 0, &list);
    ASSERT_EQ(list.count(), 2u);
    EXPECT_EQ(list.at<equip::EquipCurInfo>(0)->getBaseInfo()->getEquipName(), "Snake");
    // The list for all types leaves the arrays out: only the ordinary piece with id 4 remains, and
    // the two found before are gone from the list.
    equips()->getEquipListByTypeIgnoreID(equip::kEquipTypeALL, 0, &list);
    EXPECT_EQ(list.count(), 1u);
}

TEST_F(MatrixModelTest, HoldersAreKeptUntilTheyMayBeRefreshed) {
    listen(battleArrays(), "matrix_rob_list");
    battleArrays()->getMatrixRobList(false);
    EXPECT_THAT(sent(), Contains(StartsWith("MagicArray_getList")));
    answer("MagicArray_getList", R"({"num":3,"info":{"refresh_ts":)" + std::to_string(kNoon) +
                                     R"(,"db_list":[{"rank":4,"level":30,"lid":103,"name":"Wu"}]}})");
    EXPECT_EQ(battleArrays()->getMatrixUser()->get<MatrixUserInfo>(0)->getName(), "Wu");
    EXPECT_EQ(battleArrays()->getChallengeTimes(), 3u);

    // 59 seconds after refresh_ts the held list is used, and asking for a refresh brings only the
    // tip. At 60 the refresh is sent.
    setServerTime(kNoon + 59);
    battleArrays()->getMatrixRobList(false);
    battleArrays()->getMatrixRobList(true);
    EXPECT_THAT(sent(), IsEmpty());
    EXPECT_THAT(posts(), ElementsAre("matrix_rob_list", "matrix_rob_list"));
    EXPECT_THAT(tips(), Contains("The list cannot be refreshed yet."));

    setServerTime(kNoon + 60);
    battleArrays()->getMatrixRobList(true);
    // Without the reset the list would be at hand and the plain call would send nothing.
    battleArrays()->reset();
    battleArrays()->getMatrixRobList(false);
    EXPECT_THAT(sent(), ElementsAre(StartsWith("MagicArray_refreshList"), StartsWith("MagicArray_getList")));

    answer("MagicArray_challenge", R"({"num":2})");
    EXPECT_EQ(battleArrays()->getChallengeTimes(), 2u);
    EXPECT_THAT(posts(), ElementsAre("start battle", "show drops"));
}
