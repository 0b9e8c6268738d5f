/*
 * Drives the multi-select equipment list through its uses: selling from the bag, picking pieces or
 * arrays for refining, putting an array into use, and choosing the piece that inherits levels.
 * Each test gives records as JSON, opens a list from the bag or puts one on a bare screen, taps
 * rows and buttons, then looks at texts, requests, the refinery's list or a delegate. A list
 * created directly has its mode set before it is shown.
 */
#include "scenes/game/equip/EquipMultiSelect.h"

#include "model/burn/BurnModel.h"
#include "model/equip/EquipModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/equip/Equip.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

/// Two green pieces, a blue one and an orange one are spare.
struct EquipMultiSelectTest : FeatureTest {
    explicit EquipMultiSelectTest(int height = usualHeight()) : FeatureTest({.height = height}) {
        give(R"({"user":{"lv":30},"warriors":[{"wid":106,"lv":20}],
            "formations":[{"id":1,"wid":106,"pid":1,"pstatus":2}],"equips":[
            {"id":1,"eid":1001,"lv":1},{"id":2,"eid":1011,"lv":1},{"id":3,"eid":1002,"lv":9},{"id":4,"eid":1004,"lv":9},
            {"id":5,"eid":1012,"lv":1,"object":1,"pid":1},{"id":6,"eid":1103,"lv":3}]})");
    }
    void showList(EquipMultiSelectView* list) {
        auto screen = DLayer::create();
        screen->addChild(list);
        show(screen);
    }
    /// In the list, whose rows count from the top.
    void tick(int row, float top) {
        // Rows are 130 apart and the first is hit 63 below the top, so with top 1000 row 0 is
        // tapped at y 937 and row 1 at 807. Nothing checks that a row is there.
        stage.tap(556, top - 63 - 130.f * float(row));
        settle();
    }
};
struct ShortEquipMultiSelectTest : EquipMultiSelectTest {
    ShortEquipMultiSelectTest() : EquipMultiSelectTest(960) {}
};

TEST_F(ShortEquipMultiSelectTest, EquipmentIsSoldByPieceAndByGrade) {
    game()->NavigateTo(navigation::kNavEquip);
    static_cast<Equip*>(game()->getFocusLayer())->sellCallBack();
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("Dragon Trident"), Not(Contains("Temple Robe")),
                               Not(Contains("Art of the Blade"))));
    tap("Sell");
    EXPECT_THAT(texts(), Contains("Choose some equipment first."));
    tap("m_pSelectButton");

    tap("By grade");
    EXPECT_THAT(texts(), AllOf(Contains("Orange"), Not(Contains("Purple"))));
    // All grades ticks every grade and Green then takes its own off again, so of the spare pieces
    // the blue 3 and the orange 4 remain, which the request below names.
    tap("All grades");
    tap("Green");
    tap("OK");
    EXPECT_THAT(texts(), IsSupersetOf({"2", "432"}));
    tap("Sell");
    EXPECT_THAT(sent("Equip_batchSell"), ElementsAre(R"({"ids":[4,3]})"));
    EXPECT_THAT(texts(), Not(AnyOf(Contains("432"), Contains("Marsh Bow"))));
    tap("m_pCloseButton");
    EXPECT_THAT(texts(), Contains("Temple Robe"));
}

TEST_F(EquipMultiSelectTest, FivePiecesAreSelectedAtMost) {
    give(R"({"equips":[{"id":7,"eid":1001,"lv":1},{"id":8,"eid":1001,"lv":1},{"id":9,"eid":1001,"lv":1}]})");
    showList(EquipMultiSelectView::create(equip::kEquipTypeWeapon, {640, 1000}));
    const auto selected = [] { return refinery()->getEquipList()->count(); };
    // Six weapons are owned: 1, 3 and 4 from the fixture and the three new ones. The sixth tap is
    // turned down, and tapping row 0 again takes one out, 5 to 4.
    for (int row = 0; row < 6; ++row) tick(row, 1000);
    EXPECT_EQ(selected(), 5u);
    EXPECT_THAT(texts(), Contains("Five can be refined at once."));
    tick(0, 1000);
    EXPECT_EQ(selected(), 4u);
}

TEST_F(EquipMultiSelectTest, TheArrayInUseIsNeverRefined) {
    give(R"({"equips":[{"id":11,"eid":50001,"lv":3,"m_attr":1},{"id":12,"eid":50002,"lv":1,"m_attr":2}],
        "magicArray":{"magicId":12}})");
    auto* arrays = EquipMultiSelectView::create(equip::kEquipTypeMatrix, {640, 1000});
    arrays->setMatrixBurn();
    showList(arrays);
    EXPECT_THAT(texts(), AllOf(Contains("Not worn"), Not(Contains("Use"))));
    tap("m_pSelectButton");
    EXPECT_TRUE(refinery()->isSelected(11, BurnModel::kBurnTypeMatrix));
    // Array 12 is in use and not listed, so there is no row 1 to hit and the count stays at 1.
    tick(1, 1000);
    EXPECT_EQ(refinery()->getEquipList()->count(), 1u);

    arrays = EquipMultiSelectView::create(equip::kEquipTypeMatrix, {640, 1000});
    arrays->setMatrixSelect();
    showList(arrays);
    EXPECT_THAT(texts(), AllOf(Contains("In use"), Not(Contains("Not worn"))));
    tap("Use");
    EXPECT_THAT(sent("MagicArray_useMagicArray"), ElementsAre(R"({"id":11})"));
}

TEST_F(EquipMultiSelectTest, LevelsPassToAPieceOfTheSameKind) {
    struct Heir : eng::Object, EquipInheritSelectDelegate {
        void onSelectInheritConfirm(equip::EquipCurInfo* piece) override { picked.push_back(piece->getId()); }
        std::vector<uint32_t> picked;
    };
    eng::Ref<Heir> heir = eng::make<Heir>();
    give(R"({"equips":[{"id":7,"eid":1004,"lv":1}]})");
    auto* list = EquipMultiSelectView::create(equip::kEquipTypeWeapon, {640, 1000});
    list->setInheritSelect(heir);
    showList(list);
    EXPECT_THAT(texts(),
                AllOf(Contains("Marsh Bow"), Contains("Dragon Trident"), Not(Contains("Bamboo Spear"))));
    for (auto type : {equip::kEquipTypeWeapon, equip::kEquipTypeArmor}) {
        list = EquipMultiSelectView::create(type, {640, 1000});
        // Given piece 4 as the source, the weapon list offers 7, the other piece with eid 1004, in
        // its first row. In the armour list the same tap picks nothing, so the delegate hears once
        // in the two rounds.
        list->setInheritSelect(heir, equips()->getEquipCurInfoByID(4));
        showList(list);
        tick(0, 1000);
    }
    EXPECT_THAT(heir->picked, ElementsAre(7));
}

}  // namespace
