/*
 * Checks the equipment model against small tables and JSON records whose results can be worked out
 * by hand. Tests feed records through give, own or answer, then read values, lists, costs, tips,
 * events and outgoing requests back. A record for a known id changes that piece in place, so
 * pointers taken earlier stay usable while it is owned. Reading posts() or sent() empties the
 * recorder, so the order of the checks matters.
 */
#include "model/equip/EquipModel.h"

#include "components/DMessageBox.h"
#include "core/Values.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/activity/ActivityModel.h"
#include "model/avatar/AvatarPropertyInfo.h"
#include "model/burn/BurnModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "support/ModelTest.h"

using namespace testing;
using namespace equip;

namespace {

// Each value up to kStick is the id of a row in the equips table below, so own can pass it as eid.
// kUnknown has no row: its base data cannot be found.
enum Kind { kSword = 1, kAxe, kMail, kRing, kLance, kSpear, kCharm, kStick, kUnknown = 99 };

class EquipModelTest : public ModelTest {
protected:
    EquipModelTest() {
        table("data/equip/equips",
              "id|type|grade|name|4|hp|att|def|spd|dodge|10|11|12|13|grow|15|quality|17|18|19|20|21|22|burn|"
              "24|refine|26|27\n"
              "1|1|3|Sword|||100||||||||2.5||16|||||||8||7||\n"
              "2|1|3|Axe|||90||||||||||16|||||||||||\n"
              "3|2|3|Mail||||100|||||||0.45||16|||||||||||\n"
              "4|3|3|Ring||500|||||||||||16|||||||||||\n"
              "5|1|4|Lance|||200||||||||10||17|||||||||||\n"
              "6|1|4|Spear|||900||||||||||16|||||||||||\n"
              "7|4|2|Charm||||||12|||||0.5|||||||||||3||\n"
              "8|1|1|Stick|||10|||||||||||||||||||||\n");
        // Enhancing is priced from the row of the level to be reached: a piece at level 1 pays
        // from row 2, and one at level 3 finds no row and costs 0.
        table("data/equip/equip_enhance_cost",
              "lv|1|2|3|4|5|6|7|8|9|10|11|12|13|14|15|16|17|18|19|20|21|22|23|24\n"
              "2|15|1234|||||1||300||4||1000|||||||||||\n"
              "3||1235||||||||||||||||||||||\n");
        // The figures are running totals for a grade, not the cost of one step: purple level 2
        // begins at 300 and level 3 at 600.
        table("data/equip_refine/refine_exp",
              "lv|blue|purple|red\n1|1|100|1\n2|2|300|2\n3|3|600|3\n4|4|1000|4\n");
        table("data/starup/starup_s",
              "type|star|kind|16|17|18|breach|16|17|18\n1|0|1|0|0|0|15|0|0|0\n1|9|1|20.5|30|40|15|1|1|1\n"
              "1|2|1|0|0|0|15|2|2|2\n1|3|1|0|0|0|15|5|6|7\n");
        // Multiplies the growth for each level above the first, so the Sword gains 2 × 2.5 = 5
        // attack a level.
        models()->getConfigModel()->setConfigByKey("equip_grow_ratio", "2");
    }

    /// Gives the player a piece, or changes one; `more` holds further members of its record.
    EquipCurInfo* own(int id, Kind kind, int level = 1, const std::string& more = "") {
        // The comma is added only when more has text, to keep the record valid JSON. The level is
        // always written, so calling own again without one puts a piece back to level 1.
        give(eng::format(R"({"equip":{"id":%d,"eid":%d,"lv":%d%s%s}})", id, kind, level,
                         more.empty() ? "" : ",", more));
        return equips()->getEquipCurInfoByID(uint32_t(id));
    }
    static std::vector<uint32_t> ids(const eng::Array* pieces) {
        std::vector<uint32_t> ids;
        for (auto piece : pieces->each<Piece>()) ids.push_back(piece->getId());
        return ids;
    }
    std::vector<uint32_t> order() { return ids(equips()->getEquipList()); }
    // An empty slot gives 0, an id that no piece here has.
    uint32_t material(int key) {
        auto piece = equips()->getEquipUpStarDict()->get<Piece>(key);
        return piece ? piece->getId() : 0;
    }

    static constexpr char kWorn[] = R"("object":1,"pid":4)";
    // The list getters replace what an earlier call left in it, so one array serves a whole test.
    eng::Array list;
};

}  // namespace

// --- values ---

TEST_F(EquipModelTest, LevelRefiningStarsAndWashingAddUp) {
    // Washed values lose their fractions one by one, towards zero: 10.9 counts as 10 and -2.7 as
    // -2.
    auto sword = own(1, kSword, 11, R"("refining":4,"star":1,"ext_attr":[{"type":1,"value":10.9},
                                       {"type":1,"value":-2.7},{"type":2,"value":6.5}])");
    // (100 + 10 × 2 × 2.5) × 1.1 + 7 × 4 + 20.5 + (10 − 2)
    EXPECT_FLOAT_EQ(equips()->computeEquipInfo(sword), 221.5f);
    // The third argument asks for another level, by default the next: level 12 adds 5 × 1.1 = 5.5
    // to 221.5.
    EXPECT_FLOAT_EQ(equips()->computeEquipInfo(sword, kEquipPropAttack, true), 227);
    // A level in the fourth argument replaces the next one. Level 1 has no growth: 100 × 1.1 + 28
    // + 20.5 + 8 = 166.5.
    EXPECT_FLOAT_EQ(equips()->computeEquipInfo(sword, kEquipPropAttack, true, 1), 166.5f);
    // The last argument looks one refining step ahead. The factor rises by 0.025 a step: 150 ×
    // 1.125 + 7 × 5 + 20.5 + 8 = 232.25.
    EXPECT_FLOAT_EQ(equips()->computeEquipInfo(sword, kEquipPropAttack, false, 0, true), 232.25f);
    EXPECT_EQ(equips()->computeEquipInfo(sword, kEquipPropDefence), 6);
    // Only the main property counts: 221.5 × 0.51 = 112.9, cut to 112. The washed defence would
    // have added about 10.
    EXPECT_EQ(equips()->computeEquipFight(sword), 112u);

    // 100.9 counts as 100.
    EXPECT_EQ(equips()->computeEquipFight(own(2, kMail, 2)), 171u);
    // Level 0 must not subtract growth, and a piece without base data is worth 0 instead of
    // failing.
    EXPECT_EQ(equips()->computeEquipInfo(own(3, kSword, 0)), 100);
    EXPECT_EQ(equips()->computeEquipFight(own(4, kUnknown)), 0u);
}

TEST_F(EquipModelTest, TreasuresHaveRates) {
    auto charm = own(1, kCharm, 5, R"("refining":2)");
    // Joined, the two strings make a single percent sign: the question mark is overwritten, and
    // just one of the calls writes a unit. The strings differ only in whether they held text on
    // entry.
    std::string unit = "?", none;
    EXPECT_EQ(equips()->getEquipPropType(charm, unit), kEquipPropDodge);
    equips()->getEquipPropType(charm, none);
    EXPECT_EQ(unit + none, "%");
    // 12 + 4 × 2 × 0.5 + 3 × 2, without the refining factor
    EXPECT_EQ(equips()->computeEquipInfo(charm), 22);
    EXPECT_EQ(equips()->computeEquipInfo(charm, kEquipPropHp), 6);
    EXPECT_EQ(equips()->computeEquipFight(charm), 0u);
}

TEST_F(EquipModelTest, AFullSetGivesBonuses) {
    table("data/equip_master/equip_master",
          "id|lv|kind|3|4|5|6|7|8|9|10\n1|2|1|1|40|5|0|0|9|11|3\n2|2|2|1|1||||||\n");
    own(1, kSword, 35, kWorn);
    own(2, kMail, 22, kWorn);
    own(3, kRing, 48, kWorn);
    // Three worn pieces give no set level, however high their own levels; the Charm completes the
    // set even at level 1.
    EXPECT_EQ(equips()->getEquipSuitLevel(4), 0u);
    own(4, kCharm, 1, kWorn);
    EXPECT_EQ(equips()->getEquipSuitLevel(4), 2u);
    ASSERT_EQ(equips()->getEquipSuitProperty(2)->count(), 2u);
    EXPECT_EQ(equips()->getEquipSuitProperty(2)->at<avatar::AvatarPropertyInfo>(1)->getPropertyType(), 11u);
}

TEST_F(EquipModelTest, StarRowsAreFoundByTheirPlace) {
    // Star 1 means the second row for weapons, although its star column says 9; quality 17 then
    // picks 30 from it.
    EXPECT_EQ(equips()->computeEquipUpStarPro(kEquipTypeWeapon, 1, 17), 30);
    EXPECT_EQ(equips()->computeEquipUpStarPro(kEquipTypeWeapon, 1, 15), 0);
    // The first breach takes 7 from the row whose star column says 3, while a second one finds
    // nothing and gives 0.
    EXPECT_EQ(equips()->computeEquipUpStarPro(kEquipTypeWeapon, 0, 18, true, 1), 7);
    EXPECT_EQ(equips()->computeEquipUpStarPro(kEquipTypeWeapon, 0, 18, true, 2), 0);
    EXPECT_EQ(equips()->getEquipUpStarPro(kEquipTypeWeapon, 1, true), 14);
    EXPECT_EQ(equips()->getEquipUpStarPro(kEquipTypeWeapon, 4, false), 1);
}

TEST_F(EquipModelTest, RefiningExperienceFallsIntoLevels) {
    const struct {
        uint32_t exp, level, within;
    } cases[] = {{0, 0, 0}, {99, 0, 99}, {100, 1, 0}, {350, 2, 50}, {1000, 4, 400}, {5000, 4, 400}};
    // At the top level the experience within it stops at the length of the last step, 1000 − 600 =
    // 400, however much there is.
    for (auto [exp, level, within] : cases) {
        EXPECT_EQ(equips()->getRefineLevelByExpGrade(exp, kEquipGradePurple), level) << exp;
        EXPECT_EQ(equips()->getEquipRefineCurExp(exp, kEquipGradePurple), within) << exp;
    }
    // Each call changes piece 1 again. For the Sword at level 1 with 150 points the share is (150
    // − 100) / (300 − 100) = 0.25.
    auto percent = [&](Kind kind, int level, int exp) {
        return equips()->getEquipRefineExpPercent(
            own(1, kind, 1, eng::format(R"("refining":%d,"refiningExp":%d)", level, exp)));
    };
    EXPECT_EQ(percent(kSword, 1, 150), 0.25f);
    EXPECT_EQ(percent(kSword, 1, 20), 0);
    EXPECT_EQ(percent(kSword, 4, 0), 1);
    // The Stick has grade 1, for which refine_exp has no column. With no step to divide by, its
    // share is 0 without points and 1 with a point.
    EXPECT_EQ(percent(kStick, 0, 0), 0);
    EXPECT_EQ(percent(kStick, 0, 1), 1);
}

// --- costs and checks ---

TEST_F(EquipModelTest, PricesFollowGradeAndLevel) {
    table("data/equip_refine/refine_level", "id|from|to|item|exp|double\n1|0|2|70|50|100\n2|3|3|71|1|0\n");
    EXPECT_EQ(equips()->getEquipEnhanceCost(own(1, kSword)), 1000u);
    EXPECT_EQ(equips()->getEquipEnhanceCost(own(2, kCharm)), 300u);
    EXPECT_EQ(equips()->getEquipEnhanceCost(own(3, kSword, 3)), 0u);
    // Activity type 7 lowers prices to seven tenths: 1000 becomes 700, and the Stick's 15 becomes
    // 10.5, cut to 10.
    models()->getActivityModel()->setDailyActivityType(7);
    EXPECT_EQ(equips()->getEquipEnhanceCost(own(1, kSword)), 700u);
    EXPECT_EQ(equips()->getEquipEnhanceCost(own(4, kStick)), 10u);

    // Selling brings a tenth of column 2 in the row of the present level, rounded to nearest:
    // 123.4 gives 123, 123.5 gives 124.
    EXPECT_EQ(equips()->getPriceForSell(own(4, kStick, 2)), 123u);
    EXPECT_EQ(equips()->getPriceForSell(own(4, kStick, 3)), 124u);

    auto sword = own(1, kSword, 1, R"("refiningExp":250,"wash_item":26)");
    EXPECT_EQ(equips()->getEquipBurnCount(sword, kBurnItems), 8u);
    EXPECT_EQ(equips()->getEquipBurnCount(sword, kBurnRefineItems), 1u);
    EXPECT_EQ(equips()->getEquipBurnCount(sword, kBurnWashItems), 20u);
    EXPECT_EQ(equips()->getEquipBurnItemId(sword), 70u);
    // These records do not name refiningExp, so the piece keeps the 250 points from above and only
    // its refining level differs.
    EXPECT_EQ(equips()->getEquipBurnCount(own(1, kSword, 1, R"("refining":3)"), kBurnRefineItems), 0u);
    EXPECT_EQ(equips()->getEquipBurnCount(own(1, kSword, 1, R"("refining":4)"), kBurnRefineItems), 200u);
}

TEST_F(EquipModelTest, ThePlayerLearnsWhyEnhancingFails) {
    // This is one coin short of the Sword's 1000 but enough for the Charm's 300, so the two fail
    // for different reasons below.
    give(R"({"user":{"lv":20,"coin":999}})");
    listen(NotificationCenter::sharedNotificationCenter(), "not enough vip level", "not enough coin");
    EXPECT_TRUE(own(1, kSword, 59)->isCanEnhance());
    EXPECT_FALSE(own(2, kCharm, 15)->isCanEnhance());
    EXPECT_FALSE(equips()->needToEnhance());

    // With the flag set, the VIP level is checked before the piece's own limit: the Sword is at
    // its limit of 60 too, yet the player hears of VIP 2.
    EXPECT_FALSE(equips()->doEnhanceCheck(own(1, kSword, 60), true));
    EXPECT_THAT(posted<eng::String>("not enough vip level")->get(), HasSubstr("VIP 2"));
    EXPECT_FALSE(equips()->doEnhanceCheck(own(1, kSword, 60), false));
    EXPECT_FALSE(equips()->doEnhanceCheck(own(1, kSword, 1, kWorn), false));
    EXPECT_FALSE(equips()->doEnhanceCheck(own(2, kCharm), false));
    EXPECT_THAT(posts(), ElementsAre("not enough vip level", "not enough coin"));
    // The newest tip comes first: the Charm was checked last.
    EXPECT_THAT(tips(),
                ElementsAre("You need more Whetstones.", "This piece is as strong as your level allows."));

    player()->setVipLevel(2);
    models()->getItemModel()->addItemNumByID(2071, 4);
    EXPECT_TRUE(equips()->doEnhanceCheck(own(2, kCharm), true));
    EXPECT_TRUE(equips()->needToEnhance());
}

TEST_F(EquipModelTest, RefiningNeedsTenLevelsForEachStep) {
    // The step from 3 to 4 needs level (3 + 1) × 10 = 40, which this Sword misses by one. The
    // third has levels enough, but 4 is the last refining level in the table.
    own(1, kSword, 39, R"("refining":3)");
    own(2, kSword, 40, R"("refining":3)");
    own(3, kSword, 90, R"("refining":4)");
    own(4, kStick, 90);
    own(5, kCharm, 90);
    equips()->getEquipRefineListByType(kEquipTypeALL, &list);
    EXPECT_THAT(ids(&list), ElementsAre(2));
    EXPECT_THAT(tips(), IsEmpty());
    // Building the list stays silent about the pieces it rejects; the flag makes the same check
    // tell its reason.
    equips()->getEquipRefineIsCanUpLevel(equips()->getEquipCurInfoByID(1), true);
    equips()->getEquipRefineIsCanUpLevel(equips()->getEquipCurInfoByID(5), true);
    EXPECT_THAT(tips(), ElementsAre(tr("EquipCantRefine"), tr("EquipRefineMax")));
}

TEST_F(EquipModelTest, WashingHasSlotsLimitsAndCosts) {
    table("data/equip_wash/wash_cost",
          "id|kind|2|3|4|5|6|7\n1|1|6||500|7||10\n2|2|1||3|||\n3|3|6||2147483648|||\n");
    auto sword = own(1, kSword, 45, R"("refining":2,"ext_attr":[{},{},{},{},{}])");
    EXPECT_TRUE(equips()->getWashLockState(sword, 1));
    EXPECT_FALSE(equips()->getWashLockState(sword, 2));
    EXPECT_FALSE(equips()->getWashLockState(sword, 4));
    EXPECT_EQ(equips()->getWashMaxValue(sword, 1), 70);
    EXPECT_EQ(equips()->getPropertyWashCost(sword), 40u);

    give(R"({"user":{"coin":900,"point":10}})");
    listen(NotificationCenter::sharedNotificationCenter(), "not enough point", "not enough coin");
    EXPECT_EQ(equips()->getWashLockStateByItems(0, 1), kWashLacksNothing);
    // Two washes at 500 coins and 10 points each need 1000 and 20. Both are short, and the points
    // are reported first.
    EXPECT_EQ(equips()->getWashLockStateByItems(0, 2), kWashLacksPoints);
    EXPECT_EQ(equips()->getWashLockStateByItems(1, 1), kWashLacksItems);
    // Twice 2147483648 is 4294967296, which would wrap to 0 in 32 bits and seem free, so the
    // product needs a wider type.
    EXPECT_EQ(equips()->getWashLockStateByItems(2, 2), kWashLacksCoins);
    EXPECT_THAT(posts(), ElementsAre("not enough point", "not enough coin"));
}

// --- the player's pieces ---

TEST_F(EquipModelTest, PiecesStandByGradeLevelTypeAndName) {
    listen(equips(), "update equipList");
    give(
        R"({"equips":[{"id":9,"eid":99},{"id":1,"eid":1,"lv":10},{"id":2,"eid":3,"lv":10},{"id":3,"eid":4,"lv":12},
                       {"id":4,"eid":5},{"id":5,"eid":2,"lv":10},{"id":6,"eid":1,"lv":10},{"id":8,"eid":98}]})");
    // The Lance leads by grade, then the Ring by level 12. Of the two equal Swords the higher id
    // stands first, and kinds without base data end up last.
    EXPECT_THAT(order(), ElementsAre(4, 3, 6, 1, 5, 2, 9, 8));
    EXPECT_THAT(posts(), ElementsAre("update equipList"));

    listen(equips()->getEquipCurInfoByID(2), "update equipInfo");
    // The record holds nothing new, so only the piece is announced; the changed level below can
    // move it and announces the list as well.
    own(2, kMail, 10);
    EXPECT_THAT(posts(), ElementsAre("update equipInfo"));
    own(2, kMail, 12);
    EXPECT_THAT(posts(), ElementsAre("update equipInfo", "update equipList"));
    EXPECT_THAT(order(), ElementsAre(4, 2, 3, 6, 1, 5, 9, 8));

    equips()->reset();
    EXPECT_THAT(order(), IsEmpty());
    EXPECT_FALSE(equips()->isEquipExist(2));
    EXPECT_TRUE(equips()->getEquipBaseInfoByID(kMail));
}

TEST_F(EquipModelTest, OddRecordsChangeOnlyWhatTheyName) {
    auto sword = own(7, kSword, 3, R"("star":2,"ext_attr":[{"type":1,"value":5}])");
    // Entries that are no records or lack a valid id are skipped without stopping the rest. In the
    // last one lv is taken, star -1 and the oversized exp leave the old values, and an ext_attr of
    // the wrong kind empties the washed properties.
    give(
        R"({"equips":[null,4,[],{"lv":2},{"id":-1},{"id":7,"lv":5,"star":-1,"exp":1e30,"eid":"x","ext_attr":3}]})");
    give(R"({"equips":5,"equip":"x","jws":[7,{}]})");
    EXPECT_THAT(order(), ElementsAre(7));
    EXPECT_EQ(sword->getLevel(), 5);
    EXPECT_EQ(sword->getStar(), 2);
    EXPECT_EQ(sword->getExp(), 0u);
    EXPECT_TRUE(sword->getWashProperty()->empty());
    EXPECT_TRUE(equips()->getJiwuList()->empty());
}

TEST_F(EquipModelTest, APieceThatIsAlsoARewardIsOwnedOnce) {
    auto sword = own(7, kSword, 3);
    // Equipment and jiwu pieces are numbered separately, so id 7 can name one of each. The drops
    // repeat both and must find them, not add copies.
    give(R"({"jws":[{"id":7,"jwid":1302,"type":2}]})");
    give(R"({"drops":[{"type":3,"equip":{"id":7,"eid":1}},{"type":26,"jw":{"id":7,"jwid":1302,"lv":1}}]})");
    EXPECT_THAT(order(), ElementsAre(7));
    EXPECT_EQ(equips()->getEquipCurInfoByID(7), sword);
    EXPECT_THAT(ids(equips()->getJiwuList()), ElementsAre(7));
    equips()->removeEquip(7);
    EXPECT_THAT(order(), IsEmpty());
}

TEST_F(EquipModelTest, PositionsKnowWhatTheyWear) {
    auto old = own(1, kSword, 1, kWorn), fresh = own(2, kAxe),
         ofPet = own(3, kMail, 1, R"("object":2,"pid":4)");
    // The new piece is named before the one that it replaces.
    give(R"({"equips":[{"id":2,"object":1,"pid":4},{"id":1,"object":0,"pid":0}]})");
    // Taking off the old piece must not empty the place that the new one filled a record earlier.
    EXPECT_FALSE(old->isEquiped());
    auto all = equips()->getAllEquipedsById(4);
    EXPECT_EQ(all->count(), 2u);
    EXPECT_EQ(all->get(0), fresh);
    EXPECT_EQ(all->get(1), ofPet);

    listen(equips(), "update equipedList", "update equipList", "sell equip");
    // The record does not name pid, so the piece stays at position 4 and only passes from the pet
    // to the warrior.
    give(R"({"equip":{"id":3,"object":1}})");
    EXPECT_TRUE(equips()->getEquipedsById(4, kEquipToTypePet)->empty());
    EXPECT_EQ(equips()->getEquipedEquipByIdAndType(4, kEquipTypeArmor), ofPet);
    EXPECT_THAT(posts(), ElementsAre("update equipedList"));

    equips()->removeEquip(2);
    // Removing an id that is already gone does nothing, so the events below appear once for both
    // calls.
    equips()->removeEquip(2);
    EXPECT_FALSE(equips()->getEquipedEquipByIdAndType(4, kEquipTypeWeapon));
    EXPECT_THAT(posts(), ElementsAre("update equipedList", "update equipList", "sell equip"));
}

TEST_F(EquipModelTest, ListsAreChosenAndSorted) {
    own(1, kStick, 9, kWorn);
    own(2, kSpear, 5);
    own(3, kLance, 1);
    own(4, kSword, 2);
    own(5, kMail, 7);
    own(6, kUnknown);
    equips()->getEquipNotEquipedListByType(kEquipTypeWeapon, &list);
    EXPECT_THAT(ids(&list), ElementsAre(2, 3, 4));
    equips()->getEquipListByGradeIgnoreID(kEquipGradePurple, 4, &list);
    EXPECT_THAT(ids(&list), ElementsAre(5));
    // The limit itself is excluded both ways: true keeps levels above 2 and drops the Sword at 2,
    // false keeps levels below 5 and drops the Spear at 5.
    equips()->getEquipListByTypeLimitLv(kEquipTypeWeapon, 0, &list, 2, true);
    EXPECT_THAT(ids(&list), ElementsAre(1, 2));
    equips()->getEquipListByTypeLimitLv(kEquipTypeALL, 0, &list, 5, false, kEquipGradeRed);
    EXPECT_THAT(ids(&list), ElementsAre(3));
    // Worn, then quality 17, then by the fight values 459, 179 and 53.
    equips()->getEquipListByTypeIgnoreID(kEquipTypeALL, 0, &list, kEquipGradeAny, true);
    // Quality puts the Lance before the Spear, although it fights with only 200 × 0.51 = 102.
    EXPECT_THAT(ids(&list), ElementsAre(1, 3, 2, 5, 4));
    EXPECT_FALSE(equips()->hasUnequipedByType(kEquipTypeOrnament));
}

TEST_F(EquipModelTest, AFullBagIsMentionedOnce) {
    models()->getConfigModel()->setConfigByKey("Equip_count_limit", "2");
    listen(NotificationCenter::sharedNotificationCenter(), "equip amount tip");
    equips()->setIsAutoCheckAmount(true);
    own(1, kSword);
    EXPECT_THAT(posts(), IsEmpty());
    // Reaching the limit is enough for the tip; going past it with a third piece does not repeat
    // it.
    own(2, kSword);
    EXPECT_THAT(posts(), ElementsAre("equip amount tip"));
    own(3, kSword);
    EXPECT_THAT(posts(), IsEmpty());
}

TEST_F(EquipModelTest, JiwuPiecesAreWornByWarriorsAndComeOffWhenTheyRise) {
    give(R"({"jws":[{"id":1,"jwid":1302,"type":2,"lv":9},{"id":2,"jwid":1302,"type":2,"lv":3,"wid":5},
                    {"id":3,"jwid":1301,"type":1,"lv":9},{"id":4,"jwid":1301,"type":1,"lv":41},
                    {"id":5,"jwid":1304,"type":4,"lv":40}]})");
    EXPECT_THAT(ids(equips()->getJiwuList()), ElementsAre(4, 5, 3, 1, 2));
    equips()->getJiwuListByTypeIgnoreID(kEquipTypeALL, 3, &list);
    EXPECT_THAT(ids(&list), ElementsAre(2, 5, 1));
    EXPECT_FALSE(equips()->getJiwuCurInfoByID(5)->isCanEnhance());

    auto piece = equips()->getJiwuCurInfoByID(1);
    // Warrior 5 wore piece 2 of the same type, which this change sets free.
    equips()->jiwuEquipChange(1, 5);
    EXPECT_EQ(equips()->getJiwuEquipedByWidAndType(5, kEquipTypeArmor), piece);
    equips()->getJiwuNotEquipedListByType(kEquipTypeArmor, &list);
    EXPECT_THAT(ids(&list), ElementsAre(2));
    EXPECT_EQ(equips()->computeJiwuEquipInfo(piece), 54);

    // Raising a piece by this call also takes it off and sorts the list anew. It is worth 6 a
    // level: 9 × 6 = 54 before, 10 × 6 = 60 after.
    equips()->jiwuEquipLevelUp(1);
    EXPECT_EQ(equips()->computeJiwuEquipInfo(piece), 60);
    EXPECT_THAT(ids(equips()->getJiwuList()), ElementsAre(4, 5, 1, 3, 2));
    EXPECT_FALSE(piece->isEquiped());
    EXPECT_TRUE(equips()->getJiwuEquipedByWid(5)->empty());

    listen(equips(), "update equipedList");
    give(R"({"jws":[{"id":2,"wid":6}]})");
    // The new piece claims the warrior before the old one lets go. The bare level record leaves
    // the piece on, unlike jiwuEquipLevelUp, and posts nothing, so three changes of wearer make
    // three events.
    give(R"({"jws":[{"id":1,"wid":6},{"id":2,"wid":0},{"id":1,"lv":11}]})");
    EXPECT_EQ(posts().size(), 3u);
    EXPECT_EQ(equips()->getJiwuEquipedByWidAndType(6, kEquipTypeArmor), piece);
    equips()->removeJiwuedsByWid(6);
    EXPECT_FALSE(piece->isEquiped());
}

// --- requests ---

TEST_F(EquipModelTest, StarsUseUpTheWeakestSparePieces) {
    own(1, kSpear);
    own(2, kSpear, 1, kWorn);
    own(3, kLance, 1);
    own(4, kLance, 2);
    own(5, kLance, 3);
    auto chosen = own(6, kSpear), other = own(7, kSword);
    equips()->getEquipUpStarDict()->set(0, chosen);
    equips()->getEquipUpStarDict()->set(2, other);
    // Only the free slots, 1 and 3, are filled, with the spare Lances of the lowest levels; what
    // the player chose stays, and the target is passed over.
    equips()->makeEquipUpStarAutoList(kEquipTypeWeapon, 1, kSpear, false);
    EXPECT_EQ(material(1), 3u);
    EXPECT_EQ(material(3), 4u);

    sent();
    equips()->doEquipUpStar(1, false, nullptr);
    EXPECT_THAT(sent(), ElementsAre(R"(Equip_upStar {"equipId":1,"equips":[6,7,3,4]})"));
    refuse("Equip_upStar", "1234");
    // A refusal keeps both the pieces and the slots, so the same request can simply be made again.
    EXPECT_EQ(order().size(), 7u);
    equips()->doEquipUpStar(1, false, nullptr);
    // The player has gone on before the answer.
    equips()->getEquipUpStarDict()->set(1, equips()->getEquipCurInfoByID(5));
    // The pieces named in the request go, not those in the slots now: 6, 7, 3 and 4 vanish, while
    // piece 5 survives and keeps its slot.
    answer("Equip_upStar", "{}");
    EXPECT_THAT(order(), UnorderedElementsAre(1, 2, 5));
    EXPECT_EQ(equips()->getEquipUpStarDict()->count(), 1u);

    equips()->getEquipUpStarDict()->clear();
    equips()->makeEquipUpStarAutoList(kEquipTypeWeapon, 1, kSpear, false);
    EXPECT_EQ(material(0), 5u);
    EXPECT_EQ(equips()->getEquipUpStarDict()->count(), 1u) << "what is worn is spared";
    equips()->getEquipUpStarDict()->clear();
    equips()->makeEquipUpStarAutoList(kEquipTypeWeapon, 1, kSpear, true);
    equips()->doEquipUpStar(1, true, nullptr);
    EXPECT_THAT(tips(), IsSupersetOf({tr("Staruptips1"), tr("Staruptips2")}));
}

TEST_F(EquipModelTest, APieceWithStarsIsUsedUpOnlyWhenThePlayerAgrees) {
    eng::Ref boxes = eng::Node::create();
    DMessageBox::setContainer(boxes);
    own(1, kSpear);
    own(2, kSpear, 1, R"("star":2)");
    sent();
    equips()->makeEquipUpStarAutoList(kEquipTypeWeapon, 1, kSpear, true);
    equips()->doEquipUpStar(1, true, nullptr);
    auto box = eng::as<DMessageBox>(*boxes->getChildren().begin());
    // Piece 2 has stars, so the request waits for this box: cancelling sends nothing and only OK
    // sends it.
    equips()->confirmBreach(kMessageTypeCancel, box);
    EXPECT_THAT(sent(), IsEmpty());
    equips()->confirmBreach(kMessageTypeOk, box);
    EXPECT_THAT(sent(), ElementsAre(R"(Equip_upbreach {"breachEquipId":2,"equipId":1})"));
    // The node ends with this test, so the container must not go on pointing to it.
    DMessageBox::setContainer(nullptr);
}

TEST_F(EquipModelTest, WhatIsSoldOrSmeltedIsGone) {
    for (int id = 1; id <= 4; ++id) own(id, kSword);
    sent();
    equips()->sellEquip(&list);
    EXPECT_THAT(tips(), ElementsAre("Choose some equipment first."));
    list.add(equips()->getEquipCurInfoByID(1));
    equips()->sellEquip(&list);
    EXPECT_THAT(sent(), ElementsAre(R"(Equip_batchSell {"ids":[1]})"));
    refuse("Equip_batchSell", "1234");
    EXPECT_THAT(posts(), IsEmpty());

    equips()->sellEquip(&list);
    int uuid = answer("Equip_batchSell", R"({"coin_change":50,"refinery_cost_change":2})");
    EXPECT_EQ(posted<eng::Integer>("show drops")->get(), uuid);
    EXPECT_EQ(refinery()->getCoinShowNum(), 50u);
    list.replace(0, equips()->getEquipCurInfoByID(2));
    equips()->decomposeEquip(&list);
    answer("Equip_decompose", "{}");
    // Here the answer itself names the pieces that were used up; 77 is not owned and is ignored.
    answer("Equip_onkeyRefine", R"({"eq_id":[3,77]})");
    EXPECT_THAT(order(), ElementsAre(4));
    EXPECT_THAT(posts(), ElementsAre("show drops", "show drops", "show drops"));
}

TEST_F(EquipModelTest, AnEnhancedPieceIsRedrawnAfterItsEffect) {
    auto sword = own(1, kSword);
    listen(sword, "update equipInfo");
    gameServer()->enhanceEquip(1);
    answer("Equip_strengthen", R"({"user":{"coin":400},"equip":{"id":1,"lv":2}})");
    EXPECT_EQ(sword->getLevel(), 2);
    EXPECT_EQ(player()->getCoins(), 400u);
    // The data changes at once, but the event that redraws the piece is held back; 0.6 seconds are
    // enough for it to arrive.
    EXPECT_THAT(posts(), IsEmpty());
    pass(0.6);
    EXPECT_THAT(posts(), ElementsAre("update equipInfo"));
}
