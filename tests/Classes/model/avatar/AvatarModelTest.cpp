/*
 * Checks what owned dresses do for warriors: the bonuses they list, and the attack and skill they
 * change. Tables and products come first, as both decide which dresses count; the server's list
 * then replaces the owned ones, and a warrior's dressId chooses between several.
 */
#include "model/avatar/AvatarModel.h"

#include "support/FewWarriorsTest.h"

using namespace avatar;
using namespace testing;

namespace {

struct AvatarModelTest : FewWarriorsTest {
    AvatarModelTest() {
        table("data/dress/dress",
              "id|name|warrior|type|value|a|b|c|d|text|mark|changes|grade|hp|grow|att|grow|def|grow|speed|"
              "skill\n"
              "1|Plain|101|1|30|||||||0|0|0|0|0|0|0|0|0|0\n"
              "2|Rich|101|1|20|||||||1|5|2000|1|300|1|70|1|25|21\n"
              "3|Unsold|101|2|99|||||||0|0|0|0|0|0|0|0|0|0\n"
              "4|Humble|102|0|0|||||||1|5|1|0|1|0|1|0|1|0\n"
              "5|Fiery|101|0|0|||||||1|5|2000|1|400|1|70|1|25|22\n");
        // Dresses 3 and 5 are in no product. Dress 3 therefore adds no bonus, though the unsold
        // dress 5 can still change its warrior's attack and skill.
        table("data/mall/products", "id|type|item\n1|15|1\n2|15|2\n4|15|4\n");
        give(R"({"products":[{"id":1},{"id":2},{"id":4}]})");
    }
    static AvatarModel* dresses() { return models()->getAvatarModel(); }
    static std::vector<std::pair<uint32_t, uint32_t>> bonuses(uint32_t warriorId) {
        std::vector<std::pair<uint32_t, uint32_t>> lines;
        for (auto* line : dresses()->getPropertyList(warriorId)->each<AvatarPropertyInfo>())
            lines.emplace_back(line->getPropertyType(), line->getPropertyValue());
        return lines;
    }
};

TEST_F(AvatarModelTest, OwnedDressesThatTheShopSellsGiveBonuses) {
    give(R"({"dresses":[{"id":2},{"id":3},{"id":4}]})");
    EXPECT_THAT(bonuses(101), ElementsAre(Pair(19, 2), Pair(20, 0), Pair(1, 20)));
    EXPECT_THAT(bonuses(102), ElementsAre(Pair(19, 0))) << "grade 5 does not raise quality 6";
    auto* offered = dresses()->findAvatarInfoForWarrior(101);
    ASSERT_EQ(offered->count(), 2u);
    EXPECT_EQ(offered->at<AvatarBaseInfo>(0)->getName(), "Rich");

    // Values of the same property are added up: 30 from dress 1 and 20 from dress 2.
    dresses()->addAvatar(AvatarInfo::create(1));
    EXPECT_THAT(bonuses(101), ElementsAre(Pair(1, 50)));
}

TEST_F(AvatarModelTest, TheServersListReplacesTheDressesAndChangesTheirWarriors) {
    recruit({101, 102});
    listen(dresses(), "D_EVENT_AVATAR_LIST_UPDATE");
    dresses()->addAvatar(AvatarInfo::create(4));
    EXPECT_TRUE(dresses()->hasAvatarOfWarrior(102));
    EXPECT_EQ(warriors()->getWarriorCurInfoByWID(102)->getAttack(), 1u) << "a new one counts at once";
    // The list holds an unknown id, an entry that is no object and dress 2 twice. The first two
    // are skipped and the later copy of dress 2 wins with level 3, which adding that dress again
    // does not lower. Dress 4 is missing, so it is lost.
    give(R"({"dresses":[{"id":2,"lv":2},{"id":77},"x",{"id":2,"lv":3}]})");
    dresses()->addAvatar(AvatarInfo::create(2));

    EXPECT_THAT(posts(), ElementsAre("D_EVENT_AVATAR_LIST_UPDATE"));
    EXPECT_FALSE(dresses()->hasAvatarOfWarrior(102) || dresses()->getAvatarInfoById(77));
    EXPECT_EQ(dresses()->getAvatarInfoById(2)->getLevel(), 3u);
    EXPECT_EQ(warriors()->getWarriorCurInfoByWID(101)->getAttack(), 300u);
    EXPECT_EQ(warriors()->getWarriorBaseByWID(101)->getSkillId(), 21u);
}

TEST_F(AvatarModelTest, OfTwoDressesTheWornOneHoldsOrElseTheLast) {
    // Dress 5 comes last and wins while no dressId is set, with attack 400 and skill 22. A dressId
    // of 2 holds even when the same list is sent again, and 0 gives the choice back to the last.
    const char* dressesAnswer = R"({"dresses":[{"id":2},{"id":5}]})";
    give(dressesAnswer);
    warriors()->addWarrior(warrior::WarriorCurInfo::create(101));
    auto* warrior = warriors()->getWarriorCurInfoByWID(101);
    EXPECT_EQ(warrior->getAttack(), 400u) << "they wait for whoever is recruited later";
    auto skill = [&] { return warrior->getBaseInfo()->getSkillId(); };
    EXPECT_EQ(skill(), 22u);

    give(R"({"warrior":{"wid":101,"dressId":2}})");
    EXPECT_THAT(std::pair(warrior->getAttack(), skill()), Pair(300, 21));
    give(dressesAnswer);
    EXPECT_THAT(std::pair(warrior->getAttack(), skill()), Pair(300, 21));
    give(R"({"warrior":{"wid":101,"dressId":0}})");
    EXPECT_THAT(std::pair(warrior->getAttack(), skill()), Pair(400, 22));
}

}  // namespace
