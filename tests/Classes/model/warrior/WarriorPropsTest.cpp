/*
 * Checks the numbers a warrior or pet fights with. Stored properties come from level, promotion,
 * talents and reincarnation; final ones add the shares of equipment, pets, supporters, fates and
 * other systems, and end in one force value. The tests fill just the table rows they need, load a
 * player and compare whole sets of values. In the lists of five the order is attack, defence, hit
 * points, speed and force. Many expected numbers rest on fractions being dropped at the end only.
 */
#include "WarriorTest.h"
#include "model/avatar/AvatarModel.h"
#include "model/formation/FormationModel.h"

using namespace testing;
using namespace warrior;

namespace {

using WarriorPropsTest = WarriorTest;

TEST_F(WarriorPropsTest, StoredPropertiesFollowLevelPromotionTalentsAndReincarnation) {
    struct Case {
        const char* warrior;
        uint32_t attack, defence, hp, speed;
    };
    // Warrior 1 starts with 200 attack and gains 20 a level, so level 11 has 400; level 0 counts
    // as level 1. Each promotion adds 0.025 to the factor. At promotion 5 that is (400 + 200) x
    // 1.125 = 675, and after reincarnation 600 x 1.5 = 900. The last case stops at the largest
    // 32-bit value instead of wrapping.
    const Case cases[] = {
        {R"({"wid":1})", 200, 100, 1000, 100},
        {R"({"wid":1,"lv":0,"hpadd":3,"attadd":2,"defadd":1})", 202, 101, 1003, 100},
        // (400 + 50) x 1.1, 200 x 1.1, (2000 + 400) x 1.1; the second talent of attack is still locked
        {R"({"wid":1,"lv":11,"uplv":4})", 495, 220, 2640, 100},
        {R"({"wid":1,"lv":11,"uplv":5})", 675, 225, 2700, 100},
        // The talent of speed waits for the reincarnation, which adds 0.25 for purple.
        {R"({"wid":1,"lv":11,"uplv":10})", 750, 250, 3000, 100},
        {R"({"wid":1,"lv":11,"uplv":10,"isReincarnation":1})", 900, 300, 3600, 120},
        // Green goes as blue, deep red as red.
        {R"({"wid":4,"isReincarnation":1})", 11, 11, 112, 10},
        {R"({"wid":5,"isReincarnation":1})", 150, 150, 150, 10},
        {R"({"wid":2,"hpadd":4294967295})", 100, 50, 4294967295, 90},
    };
    for (auto& expected : cases) {
        Json::Value object = parseJson(expected.warrior);
        // Builds a fresh record for each case: the 2 and 3 trained points of the second case are
        // absent from the third.
        WarriorCurInfo* warrior = warriors()->parseWarrior(object);
        warrior->computeWarriorProps();
        EXPECT_THAT(
            (std::array{warrior->getAttack(), warrior->getDefence(), warrior->getHp(), warrior->getSpeed()}),
            ElementsAre(expected.attack, expected.defence, expected.hp, expected.speed))
            << expected.warrior;
    }
    // The arguments are hit points, attack, defence and speed: 150 + 51 + 85.5 + 1 = 287.5, with
    // the half dropped. A negative sum gives 0.
    EXPECT_EQ(warriors()->computeWarriorForce(1000, 100, 50, 10), 287u);
    EXPECT_EQ(warriors()->computeWarriorForce(-1000, 100, 0, 0), 0u);

    // Creating a record at promotion level 5 sets the level alone. Its attack stays at the basic
    // 200, and the talents count only once computeWarriorProps has run.
    WarriorCurInfo* shown = WarriorCurInfo::create(warriors()->getWarriorBaseByWID(1), 5);
    EXPECT_EQ(shown->getWarriorUpLv(), 5);
    EXPECT_EQ(shown->getAttack(), 200u);
    shown->computeWarriorProps();
    EXPECT_EQ(shown->getAttackTalentAdd(), 150u) << "the later talent, not the sum";
    EXPECT_EQ(shown->getHpTalentAdd(), 400u);
}

TEST_F(WarriorPropsTest, PetsHaveNoSpeedAndNoTalentsOfTheirOwn) {
    give(
        R"({"pets":[{"id":1,"petId":9,"petUpExp":999},{"id":2,"petId":8,"petLv":5,"uplv":4,"attadd":7,"petUpExp":39}]})");
    // Where a warrior shows speed a pet repeats its force: 51 + 171 + 15 = 237.
    EXPECT_THAT(finalProps(warriors()->getPetCurInfoByNID(1)), ElementsAre(100, 100, 100, 237, 237));
    EXPECT_FALSE(warriors()->getPetCurInfoByNID(1)->isPetUp()) << "its grade has no row";

    PetCurInfo* cat = warriors()->getPetCurInfoByNID(2);
    // At level 5 the cat has 130 hit points, times 1.1 for promotion 4 makes 143. The 7 trained
    // points are added after the factor.
    EXPECT_THAT(finalProps(cat), ElementsAre(33 + 7, 15, 143, 67, 67));
    EXPECT_FALSE(cat->isPetUp());
    // 130 x 1.125 = 146.25. The preview must not stay behind in the stored value, which the next
    // line checks.
    EXPECT_EQ(cat->computeNextUpLevelWarriorProps(kPropTypeHp), 146u);
    EXPECT_EQ(cat->getHp(), 143u);
}

TEST_F(WarriorPropsTest, APreviewLeavesNoTrace) {
    give(R"({"warrior":{"wid":1,"lv":11,"uplv":1}})");
    listen(owned(1), "update warriorInfo");
    // The next promotion unlocks a talent of 400 hit points: (2000 + 400) x 1.05 = 2520, against
    // 2000 x 1.025 = 2050 now. The preview has to work with the higher level and talent and then
    // put both back, without an event.
    EXPECT_EQ(owned(1)->computeNextUpLevelWarriorProps(kPropTypeHp), 2520u);
    EXPECT_EQ(owned(1)->getHp(), 2050u);
    EXPECT_EQ(owned(1)->getWarriorUpLv(), 1);
    EXPECT_EQ(owned(1)->getHpTalentAdd(), 0u);
    EXPECT_THAT(posts(), IsEmpty());

    give(R"({"warrior":{"wid":1,"uplv":10}})");
    // After promotion level 10 the next step is the reincarnation, so the preview uses the factor
    // 1.5 in place of 1.25.
    EXPECT_EQ(owned(1)->computeNextUpLevelWarriorProps(kPropTypeHp), 3600u);
    EXPECT_TRUE(owned(1)->willReborn());
    EXPECT_EQ(owned(1)->getHp(), 3000u);
}

TEST_F(WarriorPropsTest, EverySourceAddsItsShare) {
    // The cells are given by index. Here and in the tables below, 9999 marks a share that must not
    // count, such as a dress not owned or a level not reached; one slipping through would spoil
    // the sum by far.
    rows("data/equip/equips", row({{0, "11"}, {1, "1"}, {6, "100"}, {26, "13"}, {27, "1.5"}}) +
                                  row({{0, "12"}, {1, "2"}, {7, "40"}, {26, "2"}, {27, "9999"}}) +
                                  row({{0, "13"}, {1, "3"}, {5, "300"}}) +
                                  row({{0, "14"},
                                       {1, "4"},
                                       {8, "8"},
                                       {17, "1"},
                                       {18, "7"},
                                       {19, "12"},
                                       {20, "2"},
                                       {21, "3"},
                                       {22, "9999"}}));
    rows("data/starup/starup_s", "");
    rows("data/equip_master/equip_master", "1|1|1|3|55|5|9999\n");
    rows("data/dress/dress", "501|Owned|1|1|60\n502|Not owned|1|1|9999\n");
    rows("data/mall/products", "1|15|501|Owned|1\n2|15|502|Not owned|1\n");
    rows("data/Gem_set/Gem_set", "21|1|1|1|10|0|1\n22|2|1|2|12|0|0\n23|3|1|4|3|0|0\n");
    rows("data/Gem_set/gem_master", "1|13|1\n2|1|9999\n");
    rows("data/alchemy/alchemys", "31|3|1|Peach||70|0\n32|5|1|Dodge||9999|0\n");
    rows("data/MagicArray/MagicArray", "50001|1|Array|200|30|20|0|5|0|0|0|0|0|0|0|2|11|5|1\n");
    rows("data/super_weapon/super_weapon", "0\n1|0|0|0|0|50|10|6|1|4|2\n2|0|0|0|0|0|0|0|1|1|9999\n");
    // Each destiny gives its last value once per level: at level 2 that is 40 hit points, 6
    // defence and 10 attack.
    auto destiny = [](const char* id, const char* each) {
        return row({{0, id}, {4, "2"}, {5, "3"}, {20, each}});
    };
    rows("data/destiny/destiny", destiny("1", "20") + destiny("2", "3") + destiny("3", "5"));
    rows("data/guys/guys", "1|1\n");
    rows("data/jiwuxitong/jiwu_nature", "1|41|1|1|20|33|0|0|2|4|11|1|3|9999\n");
    // Warrior 1 stands at position 7 with pet 6, and the worn things name that position. Warrior 3
    // supports it; supporter 98 is not owned and lends nothing. Pet experience of 40 is just
    // enough for its upgrade.
    give(R"({"user":{"lv":50},
        "warriors":[{"wid":1,"lv":11,"uplv":10,"isReincarnation":1,"hpadd":400,"attadd":100,"defadd":200},
                    {"wid":2},{"wid":3}],
        "pets":[{"id":6,"petId":8,"petUpExp":40}],
        "formations":[{"id":7,"wid":1,"pid":1,"pstatus":2,"petid":6}],
        "petRiravus":[{"id":1,"posId":7,"type":1,"warriorId":3},{"id":2,"posId":7,"type":2,"warriorId":98}],
        "riravuFormation":{"masters":{"1":2}},
        "equips":[{"id":1,"eid":11,"lv":10,"refining":2,"pid":7,"object":1},
                  {"id":2,"eid":12,"lv":10,"pid":7,"object":1},{"id":3,"eid":13,"lv":10,"pid":7,"object":1},
                  {"id":4,"eid":14,"lv":14,"pid":7,"object":1},
                  {"id":5,"eid":50001,"lv":1,"m_attrelem":[1,1,2,3,3]}],
        "magicArray":{"magicId":5},
        "jws":[{"id":1,"jwid":41,"wid":1,"lv":20,"type":1}],
        "dresses":[{"id":501}],"products":[{"id":1},{"id":2}],
        "gem":[{"posId":7,"gemId1":21,"gemId2":22,"gemId3":23}],
        "alchemyPills":[{"id":1,"aid":31,"lv":1,"pid":7,"pos":1},{"id":2,"aid":32,"lv":1,"pid":7,"pos":2}],
        "superWeapon":{"level":1},
        "destinies":[{"destinyId":1,"level":2},{"destinyId":2,"level":2},{"destinyId":3,"level":2}]})");

    //                      attack    defence  hp    speed
    // stored               1000      500      4000  120
    // fates                100       100
    // refining, treasure   7         10       120
    // dress                60
    // set                                     55
    // gems                 11        12             3
    // gem master                              40
    // pill                                    70
    // battle array         60 + 50   20       400   5
    // super weapon         10        6        50    2
    // destinies            10        6        40
    // engineer             10        5        50
    // equipment            105       40       300   8
    // pet                  20 + 50   10       90    20
    // supporter            20.5                            a tenth of 195 and its destiny's 10
    // jiwu                 33 + 10   4
    // The fight is 1556.5 x 0.51 + 713 x 1.71 + 5215 x 0.15 + 158 x 0.1 = 2811.095.
    EXPECT_THAT(finalProps(owned(1)), ElementsAre(1556, 713, 5215, 158, 2811));

    // Handing in a position computes a warrior as if it stood there. Ownership decides as well:
    // the new record of warrior 1 gets its bare 200, while the owned warrior 2 gets the shares of
    // a place it does not hold.
    eng::Ref position = lineUp()->getPositionInfoById(7);
    EXPECT_EQ(WarriorCurInfo::create(1u)->computeWarriorFinalProps(kPropTypeAttak, position), 200u)
        << "a record that is only shown gets nothing";
    // A tank has none of the array's fate, and stands in no line-up to get the engineers' share.
    EXPECT_EQ(owned(2)->computeWarriorFinalProps(kPropTypeAttak, position),
              100u + 7 + 11 + 60 + 10 + 10 + 105 + 70 + 20);

    // One point below the upgrade, the pet's 20 speed are missing: 158 - 20 = 138.
    give(R"({"pet":{"id":6,"petUpExp":39}})");
    EXPECT_EQ(owned(1)->computeWarriorFinalProps(kPropTypeSpeed), 138u)
        << "the pet's second talent waits for its upgrade";

    // Off the line-up, the dress, the destinies and the jiwu remain.
    give(R"({"formations":[]})");
    // Attack is 1000 + 60 + 10 + 43 = 1113 and defence 500 + 6 + 4 = 510.
    EXPECT_THAT(finalProps(owned(1)), ElementsAre(1113, 510, 4040, 120, 2057));
}

TEST_F(WarriorPropsTest, SupportersThatLeanOnEachOtherCountOnce) {
    // Warriors 2 and 3 support each other. Each lends a tenth of what it has without the other's
    // support; otherwise the computation would run in a circle.
    give(R"({"warriors":[{"wid":2},{"wid":3},{"wid":4,"uplv":1}],
        "formations":[{"id":1,"wid":2,"pid":1,"pstatus":2},{"id":2,"wid":3,"pid":2,"pstatus":1}],
        "petRiravus":[{"id":1,"posId":1,"type":1,"warriorId":3},{"id":2,"posId":2,"type":1,"warriorId":2},
                      {"id":3,"posId":1,"type":2,"warriorId":2},{"id":4,"posId":1,"type":3,"warriorId":4}]})");
    // It lends nothing to itself, and no row gives a percentage for promotion level 1.
    EXPECT_THAT(finalProps(owned(2)), ElementsAre(119, 50, 500, 90, 230));
    // 195 plus a tenth of warrior 2's own 100, not of its supported 119.5.
    EXPECT_EQ(owned(3)->computeWarriorFinalProps(kPropTypeAttak), 205u);
}

TEST_F(WarriorPropsTest, FatesNeedTheirOwnerAndAllPartnersPlaced) {
    rows("data/equip/equips", "11|1\n");
    // Collects the active fates in table order, looking only at those that belong to warriors 1
    // and 3.
    auto active = [&] {
        std::vector<uint32_t> found;
        for (uint32_t owner : {1, 3})
            for (FateInfo* fate : warriors()->getWarriorBaseByWID(owner)->getFateArray()->each<FateInfo>())
                if (warriors()->checkFateActivated(fate)) found.push_back(fate->fateId);
        return found;
    };
    // Owning warriors and equipment is not enough: no fate is active while its owner has no place.
    give(R"({"warriors":[{"wid":1},{"wid":2},{"wid":3}],"riravuFormation":{"masters":{"1":2}},
             "equips":[{"id":1,"eid":11,"pid":7,"object":2}]})");
    EXPECT_THAT(active(), IsEmpty());
    give(R"({"petRiravus":[{"id":1,"posId":7,"type":1,"warriorId":1}]})");
    EXPECT_THAT(active(), ElementsAre(1)) << "a supporter wears nothing";
    // Warrior 1 is now a supporter and warrior 2 a master in the formation, which leaves only
    // warrior 3 without a place.
    EXPECT_THAT(ids(warriors()->getWarriorsUnBattle()), ElementsAre(3));
    give(R"({"formations":[{"id":7,"wid":1,"pid":1,"pstatus":2},{"id":8,"wid":3,"pid":2,"pstatus":1}]})");
    EXPECT_THAT(active(), ElementsAre(1, 2, 4)) << "what its pet wears counts";
    EXPECT_THAT(ids(warriors()->getWarriorsUnBattle()), IsEmpty());
    EXPECT_TRUE(warriors()->isHasWarriorsUnBattle());
}

TEST_F(WarriorPropsTest, ADressReplacesTheBasicValuesAndTheFigure) {
    rows("data/dress/dress", "12|Robe|1|0|0|0|0|0|0||0|1|0|2000|0|300|0|150|0|130|19\n");
    give(R"({"warrior":{"wid":1}})");
    EXPECT_EQ(owned(1)->getSkeletonName(), "UNIT_77");
    // Nothing is worn yet, so this must not send a request; the check below finds only the one for
    // dressing up.
    owned(1)->unDress();
    auto dress = models()->getAvatarModel()->getAvatarBaseInfoById(12);
    warriors()->dressUp(dress, false);
    EXPECT_THAT(sent(), ElementsAre(R"(Warrior_setDress {"dressId":12,"wid":1})"));

    answer("Warrior_setDress", R"({"warrior":{"wid":1,"dressId":12}})");
    // The robe's own 300, 150, 2000 and 130 take the place of the warrior's values and are not
    // added to them. The force is 153 + 256.5 + 300 + 13 = 722.5.
    EXPECT_THAT(finalProps(owned(1)), ElementsAre(300, 150, 2000, 130, 722));
    EXPECT_EQ(owned(1)->getBaseInfo()->getSkillId(), 19u);
    EXPECT_EQ(owned(1)->getSkeletonName(), "UNIT_12000");
    EXPECT_FALSE(warriors()->isWarriorDefaultData(owned(1)));
    // Putting on the dress already worn sends nothing, so only the undressing that follows, with
    // dressId 0, is found.
    warriors()->dressUp(dress, false);
    owned(1)->unDress();
    EXPECT_THAT(sent(), ElementsAre(R"(Warrior_setDress {"dressId":0,"wid":1})"));

    // Puts the table values back into the basic data; a record created afterwards has 1000 hit
    // points again and not the 2000 of the robe.
    warriors()->setWarriorDefaultBasicData(owned(1));
    EXPECT_EQ(owned(1)->getBaseInfo()->getSkillId(), 11u);
    EXPECT_EQ(WarriorCurInfo::create(1u)->getHp(), 1000u);
}

TEST_F(WarriorPropsTest, TheGrowthOfADressFreesNoPotentialByItself) {
    // The dress grows by 200, 40 and 20 a level where the warrior grows by 100, 20 and 10, so the
    // potential doubles from 23 to 46.
    rows("data/dress/dress", "12|Robe|1|0|0|0|0|0|0||0|1|0|2000|200|300|40|150|20|130|0\n");
    give(R"({"warriors":[{"wid":1,"lv":31,"potential":20}],"dresses":[{"id":12}]})");
    // 46 in all, twice as much as without the dress.
    EXPECT_EQ(owned(1)->getCostedPotential(), 26u);
    // Restoring the present growth must change nothing: the 26 points counted as spent because of
    // the dress must not turn into free potential.
    owned(1)->restoreGrowth(owned(1)->getGrowth());
    EXPECT_EQ(owned(1)->getPotential(), 20u);
}

}  // namespace
