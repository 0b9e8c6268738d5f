/*
 * Feeds the gem model small tables and server answers and checks which master level it derives for
 * a formation position from the gems set there.
 */
#include "model/gemstone/GemStoreModel.h"

#include "support/ModelTest.h"

using namespace testing;
using GemStoreModelTest = ModelTest;

TEST_F(GemStoreModelTest, TheLowestGemGivesTheMasterLevel) {
    table("data/Gem_set/Gem_set",
          "id|1|lv|prop|base|5|add|7|8|9\n1||3|1|10|99|2|||\n2||5|2||||||\n3||4|3||||||\n");
    table("data/Gem_set/gem_master", "lv|type|value\n3|1|30\n0|2|5\n4|11|2\n");
    EXPECT_EQ(gems()->getGemBaseInfoByGemId(1)->getGemStorePropType(), 0u);
    EXPECT_EQ(gems()->getGemBaseInfoByGemId(1)->getAddValue(), 2u);
    listen(gems(), "update gemFillInfo");

    give(
        R"({"gem":[{"posId":7,"gemId1":1,"gemId2":2,"gemId3":3},{"posId":8,"gemId1":1,"gemId2":2,"gemId3":44}]})");
    EXPECT_THAT(posts(), ElementsAre("update gemFillInfo"));
    // Position 7 holds gems of level 3, 5 and 4, so the lowest, 3, counts. Gem 44 is in no table
    // and position 9 was never sent, hence 0.
    EXPECT_EQ(gems()->getGemMasterLevel(7), 3u);
    EXPECT_EQ(gems()->getGemMasterLevel(8), 0u);
    EXPECT_EQ(gems()->getGemMasterLevel(9), 0u);
    EXPECT_EQ(gems()->getGemMasterDicByLvl(0)->count(), 1u);
    EXPECT_EQ(gems()->getGemMasterDicByLvl(3)->count(), 2u);

    // Fields that are absent or no number keep their gem, here 1 and 3. The 0 empties a slot,
    // which drops the level to 0.
    give(R"({"gem":[{"posId":7,"gemId2":0,"gemId3":"x"}]})");
    EXPECT_THAT(gems()->getGemStoreFormationInfoByFormationId(7)->getGemIds(), ElementsAre(1, 0, 3));
    EXPECT_EQ(gems()->getGemMasterLevel(7), 0u);
}
