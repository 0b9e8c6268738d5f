/*
 * Checks the lists from which a weapon or a rune is chosen: the order of the rows, the comparison
 * with the piece worn so far, and what the delegate hears. The model fills a shared array, the
 * view takes it together with a warrior, and the rows are then read from the stage. A recording
 * delegate stands in for the page that would use the choice. The views are held by reference, so
 * one can leave the stage and be shown again with another target.
 */
#include "model/equip/EquipModel.h"
#include "scenes/game/equip/EquipSelectView.h"
#include "scenes/game/equip/JiwuSelectView.h"
#include "support/FeatureTest.h"

using namespace testing;
using namespace equip;

namespace {

struct Wardrobe : Object, EquipSelecteDelegate, JiwuSelecteDelegate {
    void selectedEquip(EquipCurInfo* piece, EquipToType) override { picked(piece); }
    void selectedEquip(JiwuCurInfo* piece) override { picked(piece); }
    // A null piece means that nothing was chosen and is kept as 0, so that closing a list leaves a
    // trace too.
    void picked(Piece* piece) { ids.push_back(piece ? int(piece->getId()) : 0); }

    std::vector<int> ids;
};

struct PieceSelectTest : FeatureTest {
    /// The names in the list from the first row on.
    std::vector<std::string> names(std::vector<std::string> known) {
        // World y grows upwards, so the greatest y comes first. The order is thus that of the
        // screen, whatever the order of the nodes.
        std::ranges::sort(known, std::greater(), [this](const std::string& name) {
            return stage.find(name)->convertToWorldSpace({}).y;
        });
        return known;
    }

    eng::Ref<Wardrobe> wardrobe = eng::make<Wardrobe>();
    eng::Ref<eng::Array> pieces = eng::Array::create();
};

/// The Bamboo Spear completes a fate of warrior 106.
struct EquipSelectTest : PieceSelectTest {
    void SetUp() override {
        give(R"({"user":{"lv":20},"warriors":[{"wid":106,"lv":20}],
            "formations":[{"id":1,"wid":106,"pid":1,"pstatus":2}],
            "equips":[{"id":1,"eid":1001,"lv":1},{"id":2,"eid":1003,"lv":1},{"id":3,"eid":1004,"lv":1},
                {"id":4,"eid":1006,"lv":1,"object":1,"pid":1},{"id":5,"eid":1002,"lv":1,"object":1,"pid":9}]})");
        view->setEquipSelecteDelegate(wardrobe);
    }
    void open(EquipToType target, uint32_t warriorId, uint32_t lastProperty) {
        equips()->getEquipListByTypeIgnoreID(kEquipTypeWeapon, 0, pieces);
        view->setEquipLastProperty(lastProperty);
        view->setEquipTargetType(target);
        view->setEquipList(pieces, warriorId);
        show(view);
    }

    eng::Ref<EquipSelectView> view = eng::create<EquipSelectView>();
};

TEST_F(EquipSelectTest, TheBestForTheWarriorComeFirst) {
    // The number to beat is 75: 135 shows as 60, 120 as 45, 75 itself as "--", and 45 as 30, a
    // loss written without a minus.
    open(kEquipToTypeHero, 106, 75);
    EXPECT_THAT(
        names({"Bamboo Spear", "Marsh Bow", "Moonlit Dagger", "Dragon Trident", "Twin Jade Blades"}),
        ElementsAre("Bamboo Spear", "Twin Jade Blades", "Dragon Trident", "Moonlit Dagger", "Marsh Bow"));
    EXPECT_TRUE(stage.find("m_pFateMark") && stage.find("m_pRecommondMark"));
    // By their numbers at level 1: 135, 120, 75, 45 and 30.
    EXPECT_THAT(texts(), IsSupersetOf({"60", "45", "--", "30", "Gate Guard"}));
    // Piece 4 names place 1, where warrior 106 stands. Piece 5 names place 9, for which no
    // formation was given.
    EXPECT_THAT(texts(), Contains("Worn by").Times(1)) << "the other's place is unknown";

    tap("Wear");
    EXPECT_THAT(wardrobe->ids, ElementsAre(5)) << "the lowest row is the uppermost node";
    tap("Wear");
    tap("SN_ui/kit/back.png");
    EXPECT_THAT(wardrobe->ids, ElementsAre(5, 0, 0));
}

TEST_F(EquipSelectTest, AKeptViewComparesAnewAndAPetHasNoFates) {
    open(kEquipToTypeHero, 106, 75);
    // A blank layer takes the view's place on the stage, while the fixture's reference keeps the
    // view for the next round.
    show(eng::create<DLayer>());
    open(kEquipToTypePet, 106, 120);
    // Against 120 the numbers become 15 for 135 and 90 for 30; a 60 would be left over from the
    // comparison with 75.
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"15", "--", "90"}), Not(Contains("60"))));
    EXPECT_FALSE(stage.find("m_pFateMark") || stage.find("m_pRecommondMark"));
    show(eng::create<DLayer>());
    view->setEquipList(nullptr, 101);
    show(view);
    EXPECT_THAT(texts(), Not(Contains("Wear")));
}

TEST_F(PieceSelectTest, RunesComeByTheirGradeThenByTheirStrength) {
    give(R"({"warriors":[{"wid":106,"lv":20}],"jws":[{"id":1,"jwid":1301,"type":1,"lv":2},
        {"id":2,"jwid":1301,"type":1,"lv":12},{"id":3,"jwid":1301,"type":1,"lv":1,"wid":106},{"id":4,"jwid":1301,"type":1,"lv":3}]})");
    auto view = eng::create<JiwuSelectView>();
    view->setJiwuSelecteDelegate(wardrobe);
    equips()->getJiwuListByTypeIgnoreID(kEquipTypeWeapon, 0, pieces);
    view->setEquipList(pieces, 101);
    std::vector<int> ids;
    for (auto* piece : pieces->each<JiwuCurInfo>()) ids.push_back(int(piece->getId()));
    // Their levels are 12, 3, 2 and 1. The array that was handed in is itself in this order once
    // the view has it.
    EXPECT_THAT(ids, ElementsAre(2, 4, 1, 3));
    show(view);
    EXPECT_THAT(texts(), Contains("Gate Guard"));
    tap("Wear");
    EXPECT_THAT(wardrobe->ids, ElementsAre(3));
}

}  // namespace
