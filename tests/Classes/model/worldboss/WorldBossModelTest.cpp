/*
 * Checks the world boss model: the spread of a single hit, the tally and signature of a fight, and
 * the ranking. Taps add hits to a list and to the day's totals; the list is what gets signed and
 * sent, until resetGame clears it.
 */
#include "model/worldboss/WorldBossModel.h"

#include <set>

#include "ResourceKeys.h"
#include "core/Values.h"
#include "network/HttpClient.h"
#include "support/ModelTest.h"
#include "utils/Cipher.h"

namespace {

struct WorldBossModelTest : ModelTest {};

TEST_F(WorldBossModelTest, AHitLiesBetweenTenPercentBelowAndNineAbove) {
    // A fight of 1000 has a middle of 600: 90% is 540 and 109% is 654.
    for (auto [fight, least, most] :
         {std::tuple{1000u, 540u, 654u}, {32000, 4320, 5232}, {5000, 1418, 1717}}) {
        worldBossModel()->setFight(fight);
        std::set<uint32_t> hits;
        for (int i = 0; i < 400; ++i) hits.insert(worldBossModel()->getOneHurt());
        // One value for each whole percentage from 90 to 109; 400 draws are enough to meet them
        // all with near certainty.
        EXPECT_EQ(hits.size(), 20u);
        EXPECT_EQ(*hits.begin(), least);
        EXPECT_EQ(*hits.rbegin(), most);
    }
}

TEST_F(WorldBossModelTest, TapsAddToTheDayAndAreSignedAlikeAtEachTry) {
    answer("WorldBoss_get", R"({"worldBoss":{"playNum":1,"raidNum":10,"damages":5000}})");
    // One play leaves 2, and the 5 plays answered at the end leave 0 instead of wrapping below
    // zero.
    EXPECT_EQ(worldBossModel()->getFightNum(), 2u);
    worldBossModel()->setFight(1000);
    worldBossModel()->touchFresh();
    worldBossModel()->touchFresh();
    auto hit = [](int index) {
        return worldBossModel()->getHurtArr()->at<eng::Integer>(index)->getUnsigned();
    };
    EXPECT_EQ(worldBossModel()->getRaidNum(), 12u);
    EXPECT_EQ(worldBossModel()->getDamages(), 5000 + hit(0) + hit(1));
    for (int attempt = 0; attempt < 2; ++attempt)
        EXPECT_EQ(worldBossModel()->getHurtSign(),
                  md5(std::to_string(hit(0) * 1000 + hit(1)) + WORLD_BOSS_SALT));

    worldBossModel()->resetGame();
    // With no hits left, a single 0 is sent and signed.
    gameServer()->worldBossPlay();
    EXPECT_THAT(sent(), testing::ElementsAre(R"(WorldBoss_play {"damages":[0],"sign":")" +
                                             md5("0" WORLD_BOSS_SALT) + "\"}"));
    answer("WorldBoss_get", R"({"worldBoss":{"playNum":5}})");
    EXPECT_EQ(worldBossModel()->getFightNum(), 0u);
}

TEST_F(WorldBossModelTest, ARankingReplacesTheLastAndCountsFromOne) {
    answer("WorldBoss_rank", R"({"worldBossRank":[{"name":"Old"}]})");
    answer("WorldBoss_rank", R"({"worldBossRank":[{"name":"Wu"},{"name":"Li","damages":70}]})");
    // Were the old entry kept, Wu would be at this place. The rank comes from the position, as the
    // answer holds none.
    auto* second = worldBossModel()->getMemberRank()->at<worldBoss::WorldBossInfo>(1);
    EXPECT_EQ(second->getName(), "Li");
    EXPECT_EQ(second->getRank(), 2);
    EXPECT_EQ(second->getDamages(), 70u);
}

}  // namespace
