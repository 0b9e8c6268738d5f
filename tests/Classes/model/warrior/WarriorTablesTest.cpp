/*
 * Puts small tables under the warrior model and asks for the records, sums and texts it makes of
 * them, then does the same with nearly empty tables and from Lua. The tests replace some of
 * WarriorTest's tables through rows before they put their questions; what the player owns comes
 * afterwards, through give. SampleWarriorsTest stands on ModelTest alone, without those round
 * numbers, and follows each handbook entry to the skills, equipment, partners and talents it
 * refers to.
 */
#include "WarriorTest.h"
#include "common/LogCatcher.h"
#include "common/Scripts.h"
#include "model/ConfigModel.h"
#include "model/drop/Drop.h"
#include "model/equip/EquipModel.h"
#include "model/skill/SkillModel.h"
#include "script_bridge/LuaModules.h"

using namespace testing;
using namespace warrior;

namespace {

using WarriorTablesTest = WarriorTest;

TEST_F(WarriorTablesTest, RowsAreFoundByTheirKeyColumns) {
    // The key is the second cell, so the 9, 8 and 7 in front must not be taken for ids. Talent 1
    // fills %d with its 25 and turns %% into one sign.
    rows("data/talent/talent",
         "9|1|Sting|%d%% chance of %s|14|4|0|0|3|25\n8|2|Calm|Immune to %s|15|4\n7|3|Odd|%s%n|1\n");
    rows("data/warrior/warrior_handbook", "9|1|One||3|12|2|5|1\n8|2|Two||2|10|1|0|1\n");
    // 070 is read as 70, so both rows share a key: getItemExp has the second row's 200,
    // getWarriorUpgradeItemInfoById the first row's 100.
    rows("data/warrior/warrior_strengthen", "1|070|5|1|100\n2|70|6|2|200\n");
    // Rows with the same key add up here, in table order.
    rows("data/dialog/warrior_dialog", "1|Hello\n2|Hm\n1|Farewell\n");
    LogCatcher log;

    EXPECT_EQ(warriors()->getTalentInfoById(1)->talentDesc, "25% chance of Poison");
    EXPECT_EQ(warriors()->getTalentInfoById(2)->talentDesc, "Immune to Poison");
    EXPECT_EQ(warriors()->getTalentInfoById(3)->talentDesc, "") << "it does not fit its values";
    EXPECT_EQ(warriors()->getItemExp(70), 200u);
    EXPECT_EQ(warriors()->getWarriorUpgradeItemInfoById(70)->getExperience(), 100u);
    EXPECT_THAT(warriors()->getWarriorDialogInfo(1)->lines, ElementsAre("Hello", "Farewell"));
    // The cell holds 250, taken as thousandths: 250 / 1000 = 0.25.
    EXPECT_EQ(warriors()->getWarriorBaseByWID(1)->getUnitAttackDmgDelay(), 0.25f);
    EXPECT_EQ(warriors()->getWarriorBaseByWID(1)->getFateArray()->at<FateInfo>(2)->partnerIds->count(), 2u);
    EXPECT_EQ(warriors()->getPetBaseByWID(9)->getEquipTypeArray()->count(), 3u);

    // The first grade row writes its colour as 0x102030, the second writes the same number in
    // decimal, 1056816. Colour grade 5 of warrior 5 has no row and comes out black.
    EXPECT_EQ(warriors()->getWarriorColorByWid(2), (eng::Color3{16, 32, 48}));
    EXPECT_EQ(warriors()->getWarriorColorByColorGrade(3), (eng::Color3{16, 32, 48}));
    EXPECT_EQ(warriors()->getWarriorColorByWid(5), (eng::Color3{0, 0, 0}));
    EXPECT_EQ(warriors()->getWarriorGrowInfoByGrade(1)->getRctSoul(), 15);
    EXPECT_EQ(warriors()->getSoulsToRecruit(1), 30);

    give(R"({"warrior":{"wid":2}})");
    EXPECT_FALSE(warriors()->getWarriorHandBookInfoByWID(2)->getIsLighted());
    // Owning warrior 2 does not light its entry; only this call does.
    warriors()->refreshWarriorHandBookData();
    EXPECT_TRUE(warriors()->getWarriorHandBookInfoByWID(2)->getIsLighted());
    EXPECT_FALSE(warriors()->getWarriorHandBookInfoByWID(1)->getIsLighted());
    EXPECT_EQ(warriors()->getNewCount(), 1u);
}

TEST_F(WarriorTablesTest, AWarriorGetsByOnEmptyTables) {
    rows("data/warrior/warrior_base_info", "1\n");
    // The spelling attritube_increase has to match WarriorTest's, or the fixture's filled table
    // would stay in use.
    for (const char* name :
         {"warrior_lv_exp", "warrior_up_soul", "warrior_up_soul_qianlidian", "warrior_grade_info",
          "attritube_increase", "reincarnation_consume", "warriortalent"})
        rows(std::string("data/warrior/") + name, "");
    LogCatcher log;
    give(R"({"warrior":{"wid":1,"uplv":255,"isReincarnation":1,"hpadd":20}})");
    owned(1)->addExp(1000);
    owned(1)->addUpLevel();
    EXPECT_EQ(owned(1)->getWarriorLv(), 1);
    EXPECT_EQ(owned(1)->getWarriorUpLv(), 255);
    EXPECT_EQ(owned(1)->computeWarriorForce(), 3u);
    // Without a cost row the price is 0 as well, so a price of 0 alone does not tell that an
    // upgrade can be had.
    EXPECT_EQ(warriors()->canWarriorUpNow(owned(1)), kUpNoRow);
    EXPECT_EQ(warriors()->getWarriorUpTotalAmount(owned(1), kUpCostCoins), 0u);
}

TEST_F(WarriorTablesTest, ScriptsMakeAndAskWarriors) {
    Scripts scripts;
    luaopen_ZELK(scripts.state());
    // Warrior 1 needs 100 experience for level 2, so one step of growth is added: 1000 + 100 hp
    // and 200 + 20 attack.
    EXPECT_THAT(scripts.run(R"(
        local model = DataManager:sharedDataManager():getWarriorModel()
        local warrior = WarriorCurInfo:create(1)
        warrior:addExp(100, 0)
        print(table.concat({warrior:getBaseInfo():getWarriorName(), warrior:getHp(),
            warrior:computeWarriorFinalProps(kPropTypeAttak, nil), model:getWarriorGrowInfoByGrade(1):getRctSoul(),
            PetCurInfo:create(9):computeWarriorForce(), SoulInfo:create(2, 5):getNum()}, " ")))"),
                Contains("One 1100 220 30 237 5"));
    // 99 experience falls one short of the next level and the 1 completes it. Each flag passed in
    // is the opposite of the expected result, so a mere echo of the argument would fail.
    EXPECT_THAT(scripts.run(R"(
        local pet = PetCurInfo:create(8)
        print(tostring(pet:addExp(99, 0, true)) .. " " .. tostring(pet:addExp(1, 0, false))))"),
                Contains("false true"))
        << "the level-up flag comes back as the result";
}

using SampleWarriorsTest = ModelTest;

TEST_F(SampleWarriorsTest, NameOnlyWhatTheOtherTablesHave) {
    int highestLevel = int(kLevelsPerUserLevel) * configInt("USER_LEVEL_MAX");
    // Keeps the loop below from passing on an empty book.
    ASSERT_EQ(warriors()->getHandBookDic()->count(), 16u);
    for (auto& entry : *warriors()->getHandBookDic()) {
        SCOPED_TRACE(entry.id);
        WarriorBaseInfo* base = warriors()->getWarriorBaseByWID(uint32_t(entry.id));
        ASSERT_TRUE(base);
        EXPECT_EQ(warriors()->getWarriorGradeColorByWid(base->getWarriorId()), base->getColorGrade());
        // More experience than the levels take must stop at the highest level, not run past the
        // table.
        EXPECT_EQ(warriors()->getWarriorLevelByExp(INT32_MAX, base->getRealGrade(), 1), highestLevel);
        EXPECT_TRUE(models()->getSkillModel()->getSkill(base->getSkillId()));
        if (auto joint = models()->getSkillModel()->getSkill(base->getSpSkillId()))
            EXPECT_THAT(joint->getPartners(), Contains(base->getWarriorId()));
        for (FateInfo* fate : base->getFateArray()->each<FateInfo>()) {
            // An equipId of 0 means that the fate asks for no equipment.
            EXPECT_TRUE(!fate->equipId || equips()->getEquipBaseInfoByID(fate->equipId));
            for (auto partner : fate->partnerIds->each<eng::Integer>())
                EXPECT_TRUE(warriors()->getWarriorBaseByWID(partner->getUnsigned()));
        }
        warriors()->forEachUnlockedTalent(
            base->getWarriorId(), WarriorCurInfo::kMaxUpLevel,
            [](const TalentInfo& talent) { EXPECT_THAT(talent.talentDesc, Not(HasSubstr("$"))); });
    }
    auto rebornCosts = warriors()->getRebornCostDic()->get<eng::Array>(kWarGradeRed);
    EXPECT_EQ(rebornCosts->at<drop::Drop>(0)->getName(), "Phoenix Feather");
}

}  // namespace
