/*
 * Checks how the pill model sorts, equips, enhances and decomposes pills, and how it keeps the
 * furnace's state. The fixture writes the tables first; the tests then send pills with givePills,
 * which adds new ids and updates known ones, and compare ids, values, events and requests. Events
 * that come late are brought forward by letting time pass between two looks at posts().
 */
#include "model/alchemy/AlchemyModel.h"

#include "components/DMessageBox.h"
#include "core/Format.h"
#include "model/ConfigModel.h"
#include "support/ModelTest.h"

using alchemy::AlchemyCurInfo;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct AlchemyModelTest : ModelTest {
    AlchemyModelTest() {
        table("data/alchemy/alchemys",
              "id|property|grade|name|text|base|growth|picture\n"
              "1|1|1|Ash||10|2.5|0\n2|2|1|Birch||10|1|0\n3|1|3|Cedar||30|4|0\n4|11|5|Dawn||50|5|0\n");
        // The columns hold a pair of chi and coins for each grade: grade 1 pays 1 and 2, grade 3
        // pays 5 and 6. Grade 5 has no pair, and level 2 is the one level listed.
        table("data/alchemy/alchemy_enhance_cost", "lv|a|b|c|d|e|f|g|h\n2|1|2|3|4|5|6|7|8\n");
        table("data/equip/equip_color", "grade|colour\n1|0x102030\n");
    }
    static AlchemyCurInfo* pill(uint32_t id) { return pills()->getAlchemyCurInfoByID(id); }
    void givePills(const std::string& list) { give(R"({"alchemyPills":[)" + list + "]}"); }
    static std::vector<uint32_t> idsOf(const eng::Array* list) {
        std::vector<uint32_t> ids;
        for (auto* pill : list->each<AlchemyCurInfo>()) ids.push_back(pill->getId());
        return ids;
    }
    static eng::Array* select(std::initializer_list<uint32_t> ids) {
        auto* list = eng::Array::create();
        for (uint32_t id : ids) list->add(pill(id));
        return list;
    }
};

TEST_F(AlchemyModelTest, PillsRunByGradeAndLevelAndJoinTheirNamesakes) {
    // This array is taken before any pill exists and still shows them later, so the model fills it
    // in place. Asking again sorts it anew and puts pill 5, which has an owner, before pill 4 of
    // higher grade.
    eng::Array* list = pills()->getAlchemyList();
    givePills(R"({"id":9,"aid":77},{"id":1,"aid":1},{"id":2,"aid":2},{"id":3,"aid":2},{"id":4,"aid":3})");
    givePills(R"({"id":5,"aid":2,"lv":2,"pid":11,"pos":1},7,{"aid":1})");
    EXPECT_THAT(idsOf(list), ElementsAre(4, 5, 1, 3, 2, 9));
    EXPECT_THAT(idsOf(pills()->getAlchemyList()), ElementsAre(5, 4, 1, 3, 2, 9));

    // The list starts with pill 4 to show that the call empties it before filling it; pill 3 is
    // the one left out.
    auto* green = select({4});
    pills()->getAlchemyListByGradeIgnoreID(1, 3, green);
    EXPECT_THAT(idsOf(green), ElementsAre(5, 1, 2));
    // Six pills are held, counting pill 9 of an unknown kind, so a limit of 6 is already reached.
    models()->getConfigModel()->setConfigByKey("ALCHEMY_ALCHEMY_MAX_NUM", "6");
    EXPECT_TRUE(pills()->checkNumberLimit());
    pills()->removeAlchemy(5, false);
    EXPECT_FALSE(pills()->checkNumberLimit());
    EXPECT_TRUE(pills()->getEquipedsById(11)->empty());
}

TEST_F(AlchemyModelTest, ValuesAndCostsFollowLevelAndGrade) {
    // The value is the base plus the growth for each level above the first: kind 1 at level 4 has
    // 10 + 3 * 2.5 = 17.5. The cost is 0 where the table lacks the next level or the grade, and
    // kind 77 is in no table.
    struct {
        uint32_t kind, level;
        float value, next;
        uint32_t chi, coins;
    } cases[] = {{1, 1, 10, 12.5, 1, 2},
                 {3, 1, 30, 34, 5, 6},
                 {1, 4, 17.5, 20, 0, 0},
                 {4, 1, 50, 55, 0, 0},
                 {77, 1, 0, 0, 0, 0}};
    for (auto& c : cases) {
        Json::Value data = parseJson(eng::format(R"({"aid":%u,"lv":%u})", c.kind, c.level));
        auto* pill = pills()->parseAlchemy(data);
        float value = -1, next = -1;
        pills()->getAlchemyProp(pill, value);
        pills()->getAlchemyNextLevelProp(pill, next);
        EXPECT_EQ(std::tuple(value, next, pills()->getAlchemyEnhanceCostChiMu(pill),
                             pills()->getAlchemyEnhanceCostCoins(pill)),
                  std::tuple(c.value, c.next, c.chi, c.coins));
    }
    EXPECT_EQ(pills()->getAlchemyColorByGrade(1), (eng::Color3{0x10, 0x20, 0x30}));
    EXPECT_EQ(pills()->getAlchemyColorByGrade(2), (eng::Color3{0, 0, 0}));
    EXPECT_EQ(AlchemyCurInfo::create(77u, 1), nullptr);
}

TEST_F(AlchemyModelTest, APillKeepsItsSlotWhenItsForerunnerLeavesLater) {
    givePills(R"({"id":1,"aid":1,"pid":11,"pos":1},{"id":2,"aid":3},{"id":3,"aid":4})");
    // Pill 2 takes the slot before pill 1 is moved out of it. Clearing the old slot of pill 1 must
    // then not remove pill 2.
    givePills(R"({"id":2,"pid":11,"pos":1},{"id":1,"pid":12,"pos":2})");
    EXPECT_EQ(pills()->getEquipedAlchemyByIdAndType(11, 1), pill(2));
    EXPECT_EQ(pills()->getEquipedAlchemyByIdAndType(12, 2), pill(1));

    EXPECT_TRUE(pills()->checkUnEquipedAlchemy(13));
    EXPECT_FALSE(pills()->checkUnEquipedAlchemy(11)) << "no slot takes property 11";
    // A pill worn by someone else counts as a choice too. Warrior 11 has property 1 and lacks
    // property 2, which pill 4 offers; warrior 12 now has both.
    givePills(R"({"id":4,"aid":2,"pid":12,"pos":1})");
    EXPECT_TRUE(pills()->checkUnEquipedAlchemy(11));
    EXPECT_FALSE(pills()->checkUnEquipedAlchemy(12));
}

TEST_F(AlchemyModelTest, AnEnhancedPillShowsHalfASecondAfterTheChi) {
    givePills(R"({"id":1,"aid":1},{"id":2,"aid":2})");
    listen(pills(), "update alchemyChiNum", "update alchemyList", "update alchemy equipedList");
    listen(pill(2), "update alchemyInfo");
    pills()->parseOneAlchemy(JsonView(), true, 0);
    answer("Alchemy_strengthen", R"({"alchemyPill":{"id":2,"lv":2,"pid":0},"chiNum":40})");
    EXPECT_THAT(posts(), ElementsAre("update alchemyChiNum", "update alchemyList", "update alchemyChiNum"));
    pass(0.4);
    EXPECT_THAT(posts(), IsEmpty());
    pass(0.2);
    EXPECT_THAT(posts(), ElementsAre("update alchemyInfo"));

    pills()->addChiNum(2);
    EXPECT_EQ(pills()->getAlchemyChiNum()->getChiNum(), 42u);
    // A plain sum of 42 and UINT32_MAX - 1 would wrap round to 40.
    pills()->addChiNum(UINT32_MAX - 1);
    EXPECT_EQ(pills()->getAlchemyChiNum()->getChiNum(), UINT32_MAX);
}

TEST_F(AlchemyModelTest, TheFurnaceRemembersItsLastStage) {
    listen(pills(), "update alchemyMakeStage", "update alchemyVipCount");
    give(R"({"alchemy":{"lastId":3,"stage":4,"mallNum":2}})");
    pills()->setAlchemyMakeState(1, 5);
    auto* furnace = pills()->getAlchemyMakeState();
    EXPECT_EQ(std::tuple(furnace->getLastId(), furnace->getLastStage(), furnace->getStage(),
                         furnace->getVipCount()),
              std::tuple(1u, 4u, 5u, 2u));
    pass(19);
    EXPECT_EQ(posts().size(), 2u);
    pass(2);
    EXPECT_THAT(posts(), ElementsAre("update alchemyVipCount"));
}

TEST_F(AlchemyModelTest, PlainPillsAreDecomposedAtOnce) {
    givePills(R"({"id":1,"aid":1},{"id":2,"aid":2})");
    listen(pills(), "update alchemyList");
    pills()->decomposeAlchemy(select({}));
    EXPECT_THAT(tips(), Contains("Choose the pills to dissolve first."));

    // The ids go out in the order of the selection. The answer names no pills, so the model itself
    // removes those it asked about.
    pills()->decomposeAlchemy(select({2, 1}));
    EXPECT_THAT(sent(), ElementsAre(R"(Alchemy_decompose {"aids":[2,1]})"));
    answer("Alchemy_decompose", "{}");
    EXPECT_TRUE(pills()->getAlchemyList()->empty());
    EXPECT_THAT(posts(), ElementsAre("update alchemyList", "show drops", "show drops"));
}

TEST_F(AlchemyModelTest, PreciousPillsAreDecomposedOnlyWhenThePlayerAgrees) {
    // Pill 2 needs the player's consent for its level and pill 3 for its grade; pill 1 alone would
    // not.
    givePills(R"({"id":1,"aid":1},{"id":2,"aid":2,"lv":2},{"id":3,"aid":3})");
    DMessageBox::setContainer(stage.scene());
    pills()->decomposeAlchemy(select({1, 2}));
    pass(0.5);
    stage.tap("Cancel");
    pass(0.5);
    pills()->decomposeAlchemy(select({1, 3}));
    pass(0.5);
    EXPECT_THAT(sent(), IsEmpty());
    stage.tap("OK");
    EXPECT_THAT(sent(), ElementsAre(R"(Alchemy_decompose {"aids":[1,3]})"));
    refuse("Alchemy_decompose", "1234");
    EXPECT_TRUE(pills()->isAlchemyExist(3));
    EXPECT_THAT(posts(), IsEmpty());
    // The container is set through a static call and would otherwise outlive this test's scene.
    DMessageBox::setContainer(nullptr);
}

}  // namespace
