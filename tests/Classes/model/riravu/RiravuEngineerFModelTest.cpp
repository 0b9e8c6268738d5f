/*
 * Checks the bonus that warriors placed in a second formation lend, which depends on the player's
 * level and on the positions the table opens at it. The formation has to arrive from the server
 * before there is a bonus.
 */
#include "model/riravu/RiravuEngineerFModel.h"

#include "support/FewWarriorsTest.h"

using namespace testing;

using PartnersTest = FewWarriorsTest;

TEST_F(PartnersTest, ThoseInOpenPositionsLendATenthOfTheirSum) {
    table("data/guys/guys", "position|level\n1|20\n2|30\n3|31\n");
    auto* partners = models()->getRiravuEFModel();
    auto bonus = [&] {
        // Starting at 1 shows that the call overwrites these values, even with 0, and does not add
        // to them.
        uint32_t attack = 1, defence = 1, hp = 1;
        double exact = partners->calcRiravuPropertyAdd(attack, defence, hp);
        return std::tuple(exact, attack, defence, hp);
    };
    give(R"({"user":{"lv":30}})");
    recruit({102, 103, 104, 105});
    EXPECT_EQ(bonus(), std::tuple(0., 0u, 0u, 0u));
    // The first call finds no data and sends the request. Once the answer is in, the second
    // returns true and sends nothing, so one request is counted in total.
    EXPECT_FALSE(partners->requestRiravuData());

    listen(partners, "D_EVENT_RIRAVU_E_FORMATION_UPDATE");
    answer("Formation_getRiravu",
           R"({"riravuFormation":{"masters":{"1":102,"2":103,"3":105,"9":101,"16":104}}})");
    EXPECT_TRUE(partners->requestRiravuData());
    EXPECT_THAT(sent(), SizeIs(1));
    // At level 30 position 3 is still locked, so 105 adds nothing. The returned value keeps the
    // fraction that attack drops. Level 31 opens the position and adds 70, giving 393.9.
    EXPECT_EQ(bonus(), std::tuple(323.9, 323u, 3u, 30u));
    EXPECT_TRUE(partners->isEgineerBattle(105)) << "though its position is locked";
    EXPECT_EQ(partners->getUnlockedPosInfoByIndex(2)->iId, 4u);
    EXPECT_THAT(posts(), SizeIs(1));

    give(R"({"user":{"lv":31}})");
    EXPECT_EQ(bonus(), std::tuple(393.9, 393u, 4u, 40u));
    // An empty list instead of an object removes the warriors but leaves the 16 positions in
    // place.
    give(R"({"riravuFormation":{"masters":[]}})");
    EXPECT_EQ(partners->getPositionsArray()->count(), 16u);
    EXPECT_EQ(bonus(), std::tuple(0., 0u, 0u, 0u));
}
