/*
 * Follows rewards from the server's JSON to the player's holdings and to the lists shown on
 * screen. An answer with rewards is applied once on arrival, and its list is kept under the number
 * that win or give returns. getDropArray later fetches that list for display, and mergeDrops joins
 * several into one, neither applying anything again. The tables are cut down to about one row per
 * kind, so every expected name, grade and count can be traced to the fixture.
 */
#include "model/drop/DropModel.h"

#include "core/Values.h"
#include "graphics/Sprite.h"
#include "managers/Shortcuts.h"
#include "model/alchemy/AlchemyModel.h"
#include "model/avatar/AvatarModel.h"
#include "model/equip/EquipModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "support/ModelTest.h"

using namespace testing;
using drop::Drop;

namespace {

class DropModelTest : public ModelTest {
protected:
    DropModelTest() {
        // The row of package 2 stands between those of package 1, so a package has to be gathered
        // by its number and not by its position.
        table("data/item/vip_box",
              "package|type|id|count\n1|6|0|10\n2|7|0|1\n1|12|0|5\n1|1|2004|2\n1|4|7|3\n1|3|9|1\n");
        table("data/warrior/warrior_base_info", "id|name|text|colour|grade|hp\n7|Monk||3|9|100\n");
        table("data/pet/pet", "id|colour|name|talent|hp\n8|4|Cub|0|50\n");
        table("data/equip/equips", "id|type|grade|name\n9|1|2|Sabre\n");
        table("data/jiwuxitong/jiwu_nature",
              "row|id|type|grade|level|a|b|c|d|e|f|g|h|i|picture|name\n1|6|1|3|1||||||||||6|Charm\n");
        table("data/dress/dress", "id|name|warrior\n5|Robe|7\n");
        table("data/alchemy/alchemys", "id|property|grade|name\n4|1|1|Pill\n");
    }
    static DropModel* drops() { return models()->getDropModel(); }
    // Plays the answer to some request with these rewards and returns the key of their list.
    int win(const std::string& rewards, const std::string& parameters = "{}") {
        return answer("Any_request", R"({"drops":[)" + rewards + "]}", parameters);
    }
    static std::vector<std::string> contents(const eng::Array* list) {
        std::vector<std::string> texts;
        for (Drop* reward : list->each<Drop>()) texts.push_back(DropModel::dropContent(reward));
        return texts;
    }
};

}  // namespace

TEST_F(DropModelTest, EveryKindIsShownInItsOwnWay) {
    struct {
        const char *json, *content;
        uint32_t count, grade;
        bool hasIcon = true;
    } cases[] = {
        {R"("type":2,"item":{"itemId":2004,"num":3})", "Bronze Keyx3", 3, 1},
        {R"("type":3,"equip":{"id":1,"eid":9})", "Sabrex1", 1, 2},
        {R"("type":4,"soul":{"wid":7,"num":5})", "Monk (soul)x5", 5, 9},
        {R"("type":5,"warrior":{"wid":7})", "Monkx1", 1, 9},
        {R"("type":262,"coin":4000000000)", "Silverx4000000000", 4000000000, 0},
        {R"("type":7,"point":2)", "Jadex2", 2, 0},
        {R"("type":9,"vip":3)", "VIP3", 0, 0},
        {R"("type":12,"power":6)", "Powerx6", 6, 0},
        {R"("type":15,"dress":{"id":5})", "Robex1", 1, 0},
        {R"("type":17,"point":2)", "", 0, 0, false},
        {R"("type":20,"pill":{"id":1,"aid":4})", "Pillx1", 1, 0},
        {R"("type":21,"chi":9)", "", 0, 0},
        {R"("type":24,"point":2)", "", 0, 0, false},
        {R"("type":25,"pet":{"id":1,"petId":8})", "Cubx1", 1, 4},
        {R"("type":26,"jw":{"id":1,"jwid":6,"lv":1})", "Charmx1", 1, 3,
         false},  // jiwu have no default picture
    };
    // Announced beforehand, since asking for the jiwu's icon below reports the absent picture.
    expectError("no picture icons/jiwu/6.png");
    for (auto& c : cases) {
        SCOPED_TRACE(c.json);
        Json::Value object = parseJson(std::string("{") + c.json + "}");
        // Parsing alone is enough for name, count, grade and icon; nothing has been given to the
        // player.
        Drop* reward = drops()->parseDrop(object);
        ASSERT_TRUE(reward);
        EXPECT_EQ(DropModel::dropContent(reward), c.content);
        EXPECT_EQ(DropModel::getDropCount(reward), c.count);
        EXPECT_EQ(DropModel::getGrade(reward), c.grade);
        EXPECT_EQ(DropModel::getDropIconSprite(reward) != nullptr, c.hasIcon);
    }
}

TEST_F(DropModelTest, EveryKindBecomesThePlayers) {
    listen(gameCenter(), "user viplevelup");
    // The equipment, pet and jiwu have ids of their own, 11 to 13, beside their table ids, and are
    // looked up by these.
    win(R"({"type":1,"item":{"itemId":2004,"num":3}},{"type":3,"equip":{"id":11,"eid":9}},
        {"type":5,"warrior":{"wid":7}},{"type":7,"point":2},{"type":9,"vip":3},{"type":9,"vip":2},
        {"type":12,"power":6},{"type":15,"dress":{"id":5}},{"type":17,"point":50},{"type":21,"chi":9},
        {"type":25,"pet":{"id":12,"petId":8}},{"type":26,"jw":{"id":13,"jwid":6,"lv":1}})");
    EXPECT_EQ(itemsHeld(2004), 3u);
    EXPECT_TRUE(equips()->getEquipCurInfoByID(11));
    EXPECT_TRUE(equips()->getJiwuCurInfoByID(13));
    // The message carries no hp; the values 100 and 50 come from the tables.
    EXPECT_EQ(warriors()->getWarriorCurInfoByWID(7)->getHp(), 100u);
    EXPECT_EQ(warriors()->getPetCurInfoByNID(12)->getHp(), 50u);
    EXPECT_TRUE(models()->getAvatarModel()->getAvatarInfoById(5));
    EXPECT_EQ(pills()->getAlchemyChiNum()->getChiNum(), 9u);
    // The 50 points of type 17 do not count here: just the 2 of type 7 do.
    EXPECT_EQ(player()->getPoints(), 2u);
    EXPECT_EQ(player()->getPower(), 6);
    EXPECT_EQ(player()->getVipLevel(), 3);
    // VIP 3 is followed by VIP 2, which neither lowers the level nor posts a second time.
    EXPECT_THAT(posts(), ElementsAre("user viplevelup"));
}

TEST_F(DropModelTest, LikeRewardsAreShownTogetherAndAppliedOnce) {
    const char* rewards =
        R"({"type":6,"coin":100},{"type":20,"pill":{"id":1,"aid":4}},{"type":4,"soul":{"wid":7,"num":2}},
        {"type":3,"equip":{"id":1,"eid":9}},{"type":6,"coin":50},{"type":20,"pill":{"id":2,"aid":4}},
        {"type":4,"soul":{"wid":7,"num":3}},{"type":3,"equip":{"id":2,"eid":9}})";
    int first = win(rewards);
    EXPECT_EQ(player()->getCoins(), 150u);
    EXPECT_TRUE(pills()->isAlchemyExist(1));
    EXPECT_TRUE(pills()->isAlchemyExist(2));
    // Pills are joined for display only, so both must arrive under their own ids and no pill 0 may
    // come of it.
    EXPECT_FALSE(pills()->isAlchemyExist(0));

    int second =
        win(R"({"type":4,"soul":{"wid":7,"num":1}},{"type":4,"soul":{"wid":7,"num":1}})", R"({"noSort":1})");
    // With noSort in the request the two souls stay apart, in the order in which they came.
    EXPECT_THAT(contents(drops()->getDropArray(second, false)),
                ElementsAre("Monk (soul)x1", "Monk (soul)x1"));
    // Joined or not, all the souls are counted once: 2 + 3 + 1 + 1 = 7.
    EXPECT_EQ(warriors()->getSoulInfoByWID(7)->getNum(), 7u);

    // Souls, coins and pills are added up, while the two sabres stay separate. The order agrees
    // with falling grades: 9, 2, 2, 0, 0.
    EXPECT_THAT(contents(drops()->getDropArray(first, true)),
                ElementsAre("Monk (soul)x5", "Sabrex1", "Sabrex1", "Silverx150", "Pillx2"));
    // Passing true hands the list over for good, so a second request finds nothing.
    EXPECT_FALSE(drops()->getDropArray(first, true));
}

TEST_F(DropModelTest, ListsAreGatheredWithoutBeingAppliedAgain) {
    int first = give(R"({"drop":{"type":1,"item":{"itemId":2004,"num":1}}})");
    int second = win(R"({"type":6,"coin":5},{"type":2,"item":{"itemId":2004,"num":2}})");
    eng::Array keys;
    // The keys -1 and -2 have no list and must be skipped, even though -1 is also where the result
    // goes.
    for (int key : {first, -1, -2, second}) keys.add(eng::Integer::create(key));
    drops()->mergeDrops(&keys, uint32_t(-1));
    // The keys come from types 1 and 2 and still make one entry, 1 + 2 = 3.
    EXPECT_THAT(contents(drops()->getDropArray(uint32_t(-1), false)),
                ElementsAre("Bronze Keyx3", "Silverx5"));
    // The lists that were joined are used up.
    EXPECT_FALSE(drops()->getDropArray(second, false));
    EXPECT_EQ(itemsHeld(2004), 3u);
}

TEST_F(DropModelTest, TablesDescribeRewards) {
    EXPECT_EQ(Drop::create(drop::kDropTypePet, 8, 3)->getName(), "Cub");
    EXPECT_EQ(Drop::create(drop::kDropTypeJw, 6, 3)->getName(), "Charm");
    // A reward of nothing is null and not an entry with count 0; chi cannot be made this way
    // either.
    EXPECT_FALSE(Drop::create(drop::kDropTypeCoin, 1, 0));
    EXPECT_FALSE(Drop::create(drop::kDropTypeChi, 1, 5));

    // The power in package 1 is left out of the description.
    EXPECT_THAT(contents(models()->getItemModel()->getVipPkgInfo(1)),
                ElementsAre("Silverx10", "Bronze Keyx2", "Monk (soul)x3", "Sabrex1"));
    // An unknown package gives an empty list, not null.
    EXPECT_TRUE(models()->getItemModel()->getVipPkgInfo(3)->empty());
}

TEST_F(DropModelTest, NonsenseIsHarmless) {
    for (auto complaint : {"a reward is not in the tables", "item info error", "error warrior"})
        expectError(complaint);
    std::string rewards =
        R"(7,{},{"type":8},{"type":6,"coin":-1},{"type":6,"coin":4000000000},{"type":6,"coin":4000000000})";
    // Every type comes without its content, and twice, so that joining two such rewards is tried
    // as well.
    for (int type = 1; type <= 26; ++type)
        for (int twice = 0; twice < 2; ++twice) rewards += eng::format(R"(,{"type":%d})", type);
    // Just the coins survive. Their sum, 8,000,000,000, does not fit 32 bits and stops at the
    // largest value instead of wrapping.
    EXPECT_THAT(contents(drops()->getDropArray(win(rewards), true)), ElementsAre("Silverx4294967295"));
    // Equipment that is not in the tables leaves a list without entries, not a null one.
    EXPECT_TRUE(
        drops()->getDropArray(give(R"({"drop":{"type":3,"equip":{"id":1,"eid":77}}})"), true)->empty());
    EXPECT_EQ(DropModel::dropContent(nullptr), "");
}
