/*
 * Checks the skill and buff values that come from small replacement tables, and the level of joint
 * skills, which depends on the warriors the player has in the field. The fixture loads the four
 * skills in its constructor; tests add further tables or player data as they need them.
 */
#include "model/skill/SkillModel.h"

#include "model/buff/BuffModel.h"
#include "support/ModelTest.h"

using namespace testing;

namespace {

class SkillModelTest : public ModelTest {
protected:
    SkillModelTest() {
        // Duet and Trio have partners in w1 to w3 and are therefore joint skills. Duet leaves w2
        // empty, so a gap between partners must not end the list. The many empty cells also show
        // that missing values are accepted.
        table("data/skill/skill",
              "id|name|grade|3|type|desc|w1|w2|w3|9|zone|11|12|ratio|14|own|16|17|res|growth|20|21\n"
              "1|Cut|1|||||||||||1.5||false|||55|0.1||\n"
              "2|Duet|2||||101||102|||||1.5||1|||56|0.1|1|2\n"
              "3|Song|3|||||||||||||||||||\n"
              "4|Trio|4||||101|102|103|||||||||||||\n");
    }
    SkillModel* skills() { return models()->getSkillModel(); }
};

}  // namespace

TEST_F(SkillModelTest, RatiosGrowWithTheLevel) {
    EXPECT_FLOAT_EQ(skills()->getSkill(1)->getAttackRatio(2), 1.6f);
    EXPECT_FLOAT_EQ(skills()->getSkill(2)->getAttackRatio(2), 1.7f);
    // Level 0 gives the plain ratio of 1.5, not one growth step less.
    EXPECT_FLOAT_EQ(skills()->getSkill(1)->getAttackRatio(0), 1.5f);

    const struct {
        uint32_t id;
        float atFirst, atEleventh;
    } cases[] = {{1, 0.168f, 0.3526f}, {2, 0.236f, 0.4745f}, {3, 0.312f, 0.579f}, {4, 0.4f, 0.8f}};
    // Level 11 is ten steps above the first: grade 4 gains 0.04 a level, from 0.4 to 0.8. Skills 3
    // and 4 have empty ratio and growth cells, so this ratio does not come from those columns.
    for (auto [id, atFirst, atEleventh] : cases) {
        EXPECT_FLOAT_EQ(skills()->getSkill(id)->getForceRatio(1), atFirst) << id;
        EXPECT_FLOAT_EQ(skills()->getSkill(id)->getForceRatio(11), atEleventh) << id;
    }
}

TEST_F(SkillModelTest, OnlySkillsWithAnAnimationNameIt) {
    // Cut has the resource 55, but its own column is false, so the name ends in 0.
    EXPECT_EQ(skills()->getSkill(1)->getSkeletonName(), "SKILL_0");
    EXPECT_EQ(skills()->getSkill(2)->getSkeletonName(), "SKILL_56");
    EXPECT_EQ(skills()->getSkill(2)->getHitFlip(), 2);

    eng::Array joint;
    joint.add(skills()->getSkill(1));
    // The call empties the array first: Cut is gone and only Duet and Trio remain.
    skills()->getSpecialSkills(&joint);
    EXPECT_EQ(joint.count(), 2u);
    EXPECT_EQ(joint.first(), skills()->getSkill(2));
}

TEST_F(SkillModelTest, ExperienceGivesTheLevel) {
    table("data/skill_lv/skill_lv_exp", "grade|lv|exp\n1|1|7\n2|2|5\n1|2|100\n1|3|300\n1|3|350\n");
    // No experience still means level 1, although its row says 7. 300 reaches level 3, the highest
    // listed for this grade, and is answered with 20.
    for (auto [exp, level] : {std::pair{0u, 1u}, {99, 1}, {100, 2}, {299, 2}, {300, 20}})
        EXPECT_EQ(skills()->getSkillLevelByExp(1, exp), level) << exp;
    EXPECT_EQ(skills()->getSkillLevelByExp(99, 100), 0u);
    EXPECT_EQ(skills()->getSkillUpTotalAmount(1, 1), 0u);
    // Level 3 is listed twice for grade 1. This call finds the first row, 300, and the total below
    // the last one, 350.
    EXPECT_EQ(skills()->getSkillUpExp(1, 2), 300u);
    EXPECT_EQ(skills()->getSkillUpTotalAmount(1, 3), 350u);
}

TEST_F(SkillModelTest, AJointSkillHasTheLevelOfItsWeakestPartner) {
    give(
        R"({"user":{"lv":60},"warriors":[{"wid":101,"lv":1,"uplv":5},{"wid":102,"lv":1,"uplv":3},{"wid":103,"lv":1,"uplv":2}],
             "formations":[{"id":1,"wid":101,"pid":1,"pstatus":2},{"id":2,"wid":102,"pid":4,"pstatus":1}]})");
    EXPECT_EQ(skills()->getSpecialSkillLv(skills()->getSkill(1)), -1);
    // Partners 101 and 102 have the levels 5 and 3, so the lower one counts. Trio also needs 103,
    // who is owned but not placed, hence -1 until the other formation takes him in; then his 2 is
    // the lowest.
    EXPECT_EQ(skills()->getSpecialSkillLv(skills()->getSkill(2)), 3);
    EXPECT_EQ(skills()->getSpecialSkillLv(skills()->getSkill(4)), -1);
    give(R"({"riravuFormation":{"masters":{"1":103}}})");
    EXPECT_EQ(skills()->getSpecialSkillLv(skills()->getSkill(4)), 2);
}

TEST_F(SkillModelTest, BuffsLastForSeconds) {
    table("data/skill/buff", "id|ms\n7|1500\n");
    auto buffs = models()->getBuffModel();
    EXPECT_EQ(buffs->getBuff(7)->getDuration(), 1.5f);
    EXPECT_EQ(buffs->getBuff(7)->getSkeletonName(), "BUFF_7");
    // Buff 0 exists without a row and lasts no time, whereas an unknown id such as 8 gives null.
    EXPECT_EQ(buffs->getBuff(0)->getDuration(), 0);
    EXPECT_FALSE(buffs->getBuff(8));
}
