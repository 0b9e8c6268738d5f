#include "model/soulhunter/SoulHunterModel.h"

#include "model/drop/Drop.h"
#include "model/warrior/WarriorModel.h"
#include "support/ModelTest.h"

using testing::ElementsAre;

namespace {

struct SoulHunterModelTest : ModelTest {
    static SoulHunterModel* hunter() { return models()->getSoulHunterModel(); }
};

TEST_F(SoulHunterModelTest, AnAttackTakesPowerAndKeepsItsRewards) {
    answer("Hunt_get", R"({"hunt":{"power":5,"maxPower":10}})");
    answer("Hunt_get", R"({"hunt":{"power":1}})");
    answer("Hunt_targets", R"({"huntTargets":[{"uid":8,"name":"Fox","isNpc":true},{"uid":9}]})");
    auto* rival = hunter()->getRivals()->at<soulhunter::SoulHunterRivalInfo>(0);
    listen(hunter(), "hunter updated", "snatch finish", "rivals update");

    hunter()->setLastBattle(rival->getUid(), 103, rival->getIsNpc());
    hunter()->doLastBattleRequest();
    EXPECT_THAT(sent(), ElementsAre(R"(Hunt_attack {"isNpc":1,"tid":8,"wid":103})"));
    answer("Hunt_attack",
           R"({"huntRes":1,"drops":[{"type":6,"coin":50},{"type":4,"soul":{"wid":103,"num":1}}]})");
    EXPECT_THAT(posts(), ElementsAre("hunter updated", "snatch finish", "start battle"));
    EXPECT_EQ(hunter()->getHunterDrops()->at<drop::Drop>(0)->getName(), "Old Crane");
    EXPECT_EQ(hunter()->getSoulHunterInfo()->getPower(), 0u);

    answer("Hunt_attack", "{}");
    EXPECT_EQ(hunter()->getCurSoulHunterType(), soulhunter::kHuntSuccess);
    EXPECT_EQ(hunter()->getHunterDrops(), nullptr);
    EXPECT_EQ(hunter()->getSoulHunterInfo()->getPower(), 0u);
    EXPECT_EQ(hunter()->getSoulHunterInfo()->getMaxPower(), 10u);

    posts();
    answer("Hunt_targets", "{}");
    EXPECT_THAT(posts(), ElementsAre("rivals update"));
    EXPECT_TRUE(hunter()->getRivals()->empty());
}

TEST_F(SoulHunterModelTest, RefusalsDropTheRivalOrCloseTheWarriorForTheDay) {
    give(R"({"warriors":[{"wid":103,"lv":1}]})");
    auto* crane = models()->getWarriorModel()->getWarriorCurInfoByWID(103);
    listen(hunter(), "not exsit", "snatch finish");
    hunter()->seTargetWarrior(crane);

    refuse("Hunt_attack", "3603");
    EXPECT_FALSE(hunter()->cannotSnatchWarroir(crane));
    refuse("Hunt_targets", "3604");
    EXPECT_TRUE(hunter()->cannotSnatchWarroir(crane));
    EXPECT_THAT(posts(), ElementsAre("not exsit"));
    EXPECT_THAT(tips(), ElementsAre("You cannot hunt any more souls of this warrior today.",
                                    "This rival has slipped away. Choose another."));

    models()->resetData();
    EXPECT_FALSE(hunter()->cannotSnatchWarroir(crane));
}

}  // namespace
