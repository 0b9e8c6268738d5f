/*
 * Walks through the equipment bag as a player does: opening rows, moving to the pages behind their
 * buttons, filtering, going back, and seeing records change underneath. SetUp gives the records
 * before anything opens, and open() goes through the game's navigation. Positions of names serve
 * to judge order and layout, texts and requests the rest. Runes and battle arrays are covered too,
 * the arrays with an EquipView on a bare layer.
 */
#include "scenes/game/equip/Equip.h"

#include "model/equip/EquipModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/equip/EquipView.h"
#include "scenes/game/formation/Formation.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

/// A worn bow, a spear that is too plain for most, and a treasure at its highest level.
struct EquipBagTest : FeatureTest {
    void SetUp() override {
        give(R"({"user":{"lv":30,"coin":500},"warriors":[{"wid":106,"lv":20}],
            "formations":[{"id":1,"wid":106,"pid":1,"pstatus":2}],
            "equips":[{"id":1,"eid":1001,"lv":1},{"id":2,"eid":1002,"lv":1,"object":1,"pid":1},
                {"id":3,"eid":1103,"lv":15}],
            "jws":[{"id":1,"jwid":1301,"type":1,"lv":40},{"id":2,"jwid":1302,"type":2,"lv":9,"wid":106}]})");
    }
    void open(navigation::NavigationType feature) {
        game()->NavigateTo(feature);
        settle();
    }
    // World y grows upwards, so a greater y is higher on the screen. The target must be on screen,
    // as the result of find is used unchecked.
    Point placeOf(const char* target) { return stage.find(target)->convertToWorldSpaceAR({}); }
    // Toggles a row: a second tap on an open one closes it, and opening another closes the first.
    void openRow(const char* name) {
        // Beside the chat's button.
        stage.tap(556, placeOf(name).y - 36);
        settle();
    }
};

TEST_F(EquipBagTest, ARowOpensForWhatMakesThePieceStronger) {
    open(navigation::kNavEquip);
    EXPECT_THAT(texts(), IsSupersetOf({"Gate Guard", "+45", "+9%", "A+", "B"}));
    const float first = placeOf("Marsh Bow").y, second = placeOf("Art of the Blade").y;
    EXPECT_TRUE(first > second && second > placeOf("Bamboo Spear").y) << "worn, then by grade";

    openRow("Marsh Bow");
    EXPECT_EQ(placeOf("Marsh Bow").y, first);
    // Opening the first row pushes those below down by 80. It closes when the spear's row opens,
    // so the second returns to its old place.
    EXPECT_EQ(placeOf("Art of the Blade").y, second - 80);
    openRow("Bamboo Spear");
    EXPECT_EQ(placeOf("Art of the Blade").y, second);
    tap("Refine");
    EXPECT_THAT(texts(), Contains("Only blue or better weapons, armour and ornaments can be refined."));
    tap("Wash");
    EXPECT_THAT(texts(), Contains("Only blue or better pieces can be washed."));
    openRow("Bamboo Spear");
    EXPECT_THAT(texts(), Not(Contains("Wash")));

    tap("Feed");
    EXPECT_THAT(texts(), Contains("This treasure has reached its highest level."));
    tap("SN_ui/beibao/sn_bb_btn_wenzi_wuqi.png");
    EXPECT_THAT(texts(), AllOf(Contains("Marsh Bow"), Not(Contains("Art of the Blade"))));
    pressBack();
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavHome);
}

TEST_F(EquipBagTest, TheLowestRowOpensAboveTheBarOverIt) {
    std::string spears;
    for (int id = 4; id < 12; ++id) spears += eng::format(R"(,{"id":%d,"eid":1001,"lv":1})", id);
    // Piece 1 comes first so that each spear appended can begin with a comma. Eight more spears
    // make the list long enough to reach down to the bar with the sell button.
    give(R"({"equips":[{"id":1,"lv":2})" + spears + "]}");
    open(navigation::kNavEquip);
    // This point lies on the bottom row, 36 above the sell button. If the part that opens stayed
    // behind the bar, the next tap would hit the bar instead.
    stage.tap(556, placeOf("m_pSellButton").y + 36);
    settle();
    tap("Enhance");
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavEquip) << "smelting has opened";
    EXPECT_THAT(texts(), AllOf(Contains("Bamboo Spear"), Not(Contains("Marsh Bow"))));
}

TEST_F(EquipBagTest, TheBackKeyClosesAListOfMaterialsBeforeItsPage) {
    // The treasure goes from its highest level, 15, down to 3, so that it can be fed again.
    give(R"({"equips":[{"id":3,"lv":3},{"id":4,"eid":1004,"lv":1}]})");
    open(navigation::kNavEquip);
    tap("Feed");
    tap("m_pBox0");
    EXPECT_THAT(texts(), Contains("Choose a treasure"));
    pressBack();
    EXPECT_THAT(texts(), AllOf(Contains("Feeding"), Not(Contains("Choose a treasure"))));
    pressBack();

    tap("SN_ui/beibao/sn_bb_btn_wenzi_wuqi.png");
    const Point trident = placeOf("Dragon Trident");
    stage.tap(trident.x - 66, trident.y - 36);
    settle();
    tap("Stars");
    tap("m_pBox0");
    pressBack();
    EXPECT_THAT(texts(), AllOf(Contains("Add a star"), Not(Contains("Confirm"))));
    pressBack();
    EXPECT_THAT(texts(), AllOf(Contains("Bamboo Spear"), Not(Contains("Add a star"))));

    open(navigation::kNavFormation);
    static_cast<Formation*>(game()->getFocusLayer())->showEquipEnhanceView(3);
    settle();
    tap("m_pBox0");
    pressBack();
    EXPECT_THAT(texts(), AllOf(Contains("Feeding"), Not(Contains("Choose a treasure"))));
    pressBack();
    EXPECT_THAT(texts(), AllOf(Contains("Gate Guard"), Not(Contains("Feeding"))));
}

TEST_F(EquipBagTest, ABattleArrayIsPutIntoUse) {
    give(R"({"equips":[{"id":11,"eid":50001,"lv":3,"m_attr":1},{"id":12,"eid":50002,"lv":1,"m_attr":2}],
        "magicArray":{"magicId":12}})");
    auto bag = eng::create<DLayer>();
    bag->addChild(EquipView::create(nullptr, equip::kEquipTypeMatrix, {614, 700}));
    show(bag);
    EXPECT_THAT(texts(), IsSupersetOf({"Use", "In use"}));
    tap("Use");
    EXPECT_THAT(sent("MagicArray_useMagicArray"), ElementsAre(R"({"id":11})"));
}

TEST_F(EquipBagTest, AKeptPageForgetsThePieceThatWasLeftInMidWork) {
    give(R"({"items":[{"itemId":2072,"num":50},{"itemId":10208,"num":50}],"equips":[
        {"id":2,"eid":1002,"lv":20,"object":1,"pid":1,"ext_attr":[{"type":1,"value":5}]},
        {"id":4,"eid":1012,"lv":20,"ext_attr":[{"type":2,"value":3}]}]})");
    // The answer holds both the piece as it is, with 5, and a result of 77 waiting for a decision.
    // Going back leaves that undecided, and the next piece must show neither Replace nor +5.
    answer("Equip_wash", R"({"equip":{"id":2,"eid":1002,"lv":20,"ext_attr":[{"type":1,"value":5}]},
        "ext_attr":{"ext_attr":[{"type":1,"value":77}]}})");
    open(navigation::kNavEquip);
    openRow("Marsh Bow");
    tap("Wash");
    tap("m_pLeftButton");
    EXPECT_THAT(texts(), Contains("Replace"));
    pressBack();
    openRow("Temple Robe");
    tap("Wash");
    EXPECT_THAT(texts(), AllOf(Contains("Temple Robe"), Not(Contains("Replace")), Not(Contains("+5"))));
    pressBack();

    tap("Refine");
    const Point material = placeOf("m_pTouchMenu");
    stage.press(material.x, material.y);
    pass(1);
    // The page is left with the finger still down, and the release comes after it has gone. Just
    // one request may result, for piece 4, and none for piece 2, which is opened next.
    pressBack();
    stage.release(material.x, material.y);
    openRow("Marsh Bow");
    tap("Refine");
    pass(2);
    EXPECT_THAT(texts(), AllOf(Contains("Marsh Bow"), Not(Contains("Temple Robe"))));
    EXPECT_THAT(sent("Equip_refine"), ElementsAre(HasSubstr(R"("equipId":4)")));
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavEquip);
}

TEST_F(EquipBagTest, AfterMidnightItHoldsTheRecordsOfTheNewDay) {
    // Set before the message below, which makes the game load its records again. Piece 1 is
    // missing from the new ones, so Bamboo Spear has to vanish.
    answer("System_init", R"({"user":{"lv":30},"equips":[{"id":2,"eid":1002,"lv":7}]})");
    open(navigation::kNavEquip);
    postToGame("check res version complete", eng::Bool::create(false));
    settle();
    // A change after the reload shows that the open bag follows the new records: it must read 8,
    // not 7.
    give(R"({"equips":[{"id":2,"eid":1002,"lv":8}]})");
    EXPECT_THAT(texts(), AllOf(Contains("8"), Not(Contains("Bamboo Spear"))));
}

TEST_F(EquipBagTest, RunesHaveABagOfTheirOwn) {
    open(navigation::kNavJiwuEquip);
    EXPECT_GT(placeOf("Rune of the Mountain").y, placeOf("Rune of the Tiger").y);
    EXPECT_THAT(texts(), IsSupersetOf({"Gate Guard", "Not worn"}));
    EXPECT_FALSE(stage.find("m_pSellButton"));
    openRow("Rune of the Tiger");
    // At level 40 this rune is already above the player's 30 and is turned down, while the other,
    // at 9, opens its page.
    tap("Level up");
    EXPECT_THAT(texts(), Contains("This piece is as strong as your level allows."));
    openRow("Rune of the Mountain");
    tap("Level up");
    EXPECT_THAT(texts(), Contains("From level 10"));
    pressBack();
    EXPECT_THAT(texts(), Contains("Rune of the Tiger"));
}

}  // namespace
