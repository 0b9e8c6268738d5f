/*
 * Checks the upgrades, purchases and bonuses of the sword. An upgrade is first tested against the
 * row of the next level and sent only if the player can pay. Answers are stored and announced
 * according to the request they belong to, and refresh() asks again only when the stored state is
 * too old.
 */
#include "model/sword/SwordModel.h"

#include "core/Format.h"
#include "managers/Shortcuts.h"
#include "support/ModelTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct SwordModelTest : ModelTest {
    void giveLevels(const std::string& rows) {
        table("data/super_weapon/super_weapon",
              "lv|max|power|money|cost|hp|att|def|active|code|value\n" + rows);
    }
};

// The row of the level to be reached sets the price, so a player at level 0 pays by row 1. Money 6
// is checked against the coins and 7 against the user's points, while row 3 with money 1 is sent
// without a check of its cost. The point of superWeapon is the power and has nothing to do with
// the user's points. In the first case coins are short as well, yet only the missing power is
// reported.
TEST_F(SwordModelTest, AnUpgradeNeedsPowerFirstAndThenItsCurrency) {
    giveLevels(
        "0|99|0|0|0|0|0|0|0|0|0\n1|99|50|6|1000|0|0|0|0|0|0\n2|99|50|7|30|0|0|0|0|0|0\n"
        "3|99|50|1|500|0|0|0|0|0|0\n");
    listen(swords(), "SWORD_POWERLESS");
    listen(gameCenter(), "not enough coin", "not enough point");
    const char* request = R"(SuperWeapon_up {"upgrade":1})";
    struct {
        uint32_t level, power, coins, points;
        std::vector<std::string> outcome;
    } cases[] = {
        {0, 49, 0, 0, {"SWORD_POWERLESS"}},
        {0, 50, 999, 99, {"not enough coin"}},
        {0, 50, 1000, 0, {request}},
        {1, 50, 9999, 29, {"not enough point"}},
        {1, 50, 0, 30, {request}},
        {2, 50, 0, 0, {request}},
        {3, 99, 9999, 99, {}},
        {UINT32_MAX, 99, 9999, 99, {}},
    };
    for (auto& c : cases) {
        give(eng::format(R"({"superWeapon":{"level":%u,"point":%u},"user":{"coin":%u,"point":%u}})", c.level,
                         c.power, c.coins, c.points));
        swords()->upgrade();
        auto outcome = posts();
        for (auto& line : sent()) outcome.push_back(line);
        EXPECT_EQ(outcome, c.outcome) << "level " << c.level << ", coins " << c.coins;
    }
}

TEST_F(SwordModelTest, AnswersAreAnnouncedByTheirRequestAndStayFreshForTenMinutes) {
    listen(swords(), "SWORD_INFO", "SWORD_UPGRADE", "SWORD_BUY");
    swords()->buy(2);
    EXPECT_THAT(sent(), ElementsAre(R"(SuperWeapon_buyPoint {"num":2})"));
    answer("SuperWeapon_buyPoint",
           eng::format(R"({"superWeapon":{"level":3,"point":40,"buyNum":2,"updateTs":%u}})", kNoon));
    // This answer has no updateTs. It is announced, but its point 1 does not replace the power of
    // 40 checked below.
    answer("SuperWeapon_up", R"({"superWeapon":{"point":1}})", R"({"upgrade":1})");
    EXPECT_THAT(posts(), ElementsAre("SWORD_BUY", "SWORD_UPGRADE"));
    Json::Value foreign = parseJson(R"({"level":9,"point":1,"updateTs":5})");
    // With false the parsed values are only returned, and the player's own state stays as it was.
    EXPECT_EQ(swords()->parseSwordInfo(foreign, false)->getLevel(), 9u);
    EXPECT_EQ(swords()->getUserInfo()->getPower(), 40u);
    EXPECT_EQ(swords()->getUserInfo()->getBuyNum(), 2u);

    // Exactly 600 seconds after the update the state still counts as fresh; one second more makes
    // it old.
    setServerTime(kNoon + 600);
    swords()->refresh();
    EXPECT_THAT(sent(), IsEmpty());
    setServerTime(kNoon + 601);
    swords()->refresh();
    EXPECT_THAT(sent(), ElementsAre(R"(SuperWeapon_get {"refresh":1})"));
    answer("SuperWeapon_get", eng::format(R"({"superWeapon":{"level":3,"updateTs":%u}})", kNoon + 601));
    EXPECT_THAT(posts(), ElementsAre("SWORD_INFO"));
    // The state is only moments old here, so the request that follows comes from the reset and not
    // from its age.
    models()->resetData();
    swords()->refresh();
    EXPECT_EQ(sent().size(), 1u) << "a new day has new purchases";
}

TEST_F(SwordModelTest, OnlyTheFirstThreeBonusesCount) {
    giveLevels(
        "1|0|0|0|0|0|0|0|1|11|5\n2|0|0|0|0|0|0|0|0|1|1\n3|0|0|0|0|0|0|0|1|12|6\n"
        "4|0|0|0|0|0|0|0|2|13|7\n5|0|0|0|0|0|0|0|1|1|8\n");
    // A value other than 0 in the active column marks a bonus, so the 2 of level 4 counts like a
    // 1. Level 5 would be the fourth and is left out, which is why level 9 still counts three.
    EXPECT_THAT(swords()->m_activeLevel, ElementsAre(1, 3, 4));
    EXPECT_EQ(swords()->m_activeProperty[2]->getPropertyType(), 13u);
    EXPECT_EQ(swords()->m_activeProperty[2]->getPropertyValue(), 7u);
    EXPECT_EQ(swords()->getActiveCount(3), 2u);
    EXPECT_EQ(swords()->getActiveCount(9), 3u);
}

TEST_F(SwordModelTest, ABonusThatTheTableLacksStaysLocked) {
    giveLevels("2|0|0|0|0|0|0|0|1|11|5\n");
    // With one bonus in the table, two places stay empty. They must not count as reached, as they
    // would if they stood for level 0.
    EXPECT_EQ(swords()->getActiveCount(1), 0u);
    EXPECT_EQ(swords()->getActiveCount(9), 1u);
}

}  // namespace
