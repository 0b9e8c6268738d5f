/*
 * Follows a hunt from the list of rivals through the attack to its rewards, and checks how
 * refusals are handled. The chosen rival and warrior are stored first and the request is built
 * from them, so they must be set before it is sent. Power, rivals and drops then change with each
 * answer.
 */
#include "model/soulhunter/SoulHunterModel.h"

#include "model/drop/Drop.h"
#include "model/warrior/WarriorModel.h"
#include "support/ModelTest.h"

using testing::ElementsAre;

namespace {

struct SoulHunterModelTest : ModelTest {};

TEST_F(SoulHunterModelTest, AnAttackTakesPowerAndKeepsItsRewards) {
    answer("Hunt_get", R"({"hunt":{"power":5,"maxPower":10}})");
    // Only the power is named, so the maximum of 10 from the first answer has to remain; it is
    // checked at the end.
    answer("Hunt_get", R"({"hunt":{"power":1}})");
    answer("Hunt_targets", R"({"huntTargets":[{"uid":8,"name":"Fox","isNpc":true},{"uid":9}]})");
    auto* rival = soulHunt()->getRivals()->at<soulhunter::SoulHunterRivalInfo>(0);
    listen(soulHunt(), "hunter updated", "snatch finish", "rivals update");

    soulHunt()->setLastBattle(rival->getUid(), 103, rival->getIsNpc());
    soulHunt()->doLastBattleRequest();
    EXPECT_THAT(sent(), ElementsAre(R"(Hunt_attack {"isNpc":1,"tid":8,"wid":103})"));
    answer("Hunt_attack",
           R"({"huntRes":1,"drops":[{"type":6,"coin":50},{"type":4,"soul":{"wid":103,"num":1}}]})");
    EXPECT_THAT(posts(), ElementsAre("hunter updated", "snatch finish", "start battle"));
    // The soul stands at index 0 although the coins came first in the answer.
    EXPECT_EQ(soulHunt()->getHunterDrops()->at<drop::Drop>(0)->getName(), "Old Crane");
    EXPECT_EQ(soulHunt()->getSoulHunterInfo()->getPower(), 0u);

    answer("Hunt_attack", "{}");
    EXPECT_EQ(soulHunt()->getCurSoulHunterType(), soulhunter::kHuntSuccess);
    EXPECT_EQ(soulHunt()->getHunterDrops(), nullptr);
    // The attack before took the power from 1 to 0. Another one must not take the unsigned value
    // below that.
    EXPECT_EQ(soulHunt()->getSoulHunterInfo()->getPower(), 0u);
    EXPECT_EQ(soulHunt()->getSoulHunterInfo()->getMaxPower(), 10u);

    posts();
    // Unlike the hunter's values, a missing rival list is not kept: the rivals are emptied and the
    // update is still announced.
    answer("Hunt_targets", "{}");
    EXPECT_THAT(posts(), ElementsAre("rivals update"));
    EXPECT_TRUE(soulHunt()->getRivals()->empty());
}

TEST_F(SoulHunterModelTest, RefusalsDropTheRivalOrCloseTheWarriorForTheDay) {
    give(R"({"warriors":[{"wid":103,"lv":1}]})");
    auto* crane = warriors()->getWarriorCurInfoByWID(103);
    listen(soulHunt(), "not exsit", "snatch finish");
    // Must come before the refusals, since an error code does not say which warrior it concerns;
    // 3604 closes the one set here.
    soulHunt()->seTargetWarrior(crane);

    refuse("Hunt_attack", "3603");
    EXPECT_FALSE(soulHunt()->cannotSnatchWarroir(crane));
    refuse("Hunt_targets", "3604");
    EXPECT_TRUE(soulHunt()->cannotSnatchWarroir(crane));
    EXPECT_THAT(posts(), ElementsAre("not exsit"));
    // Newest first: the refusal with 3604 came second and its message leads.
    EXPECT_THAT(tips(), ElementsAre("You cannot hunt any more souls of this warrior today.",
                                    "This rival has slipped away. Choose another."));

    // Twelve hours after noon the next day begins, and the closing ends without an answer from the
    // server.
    setServerTime(kNoon + 12 * 3600);
    EXPECT_FALSE(soulHunt()->cannotSnatchWarroir(crane)) << "on the next day";
    // Closes the warrior again, so that resetData() has something to clear.
    refuse("Hunt_targets", "3604");
    models()->resetData();
    EXPECT_FALSE(soulHunt()->cannotSnatchWarroir(crane));
}

}  // namespace
