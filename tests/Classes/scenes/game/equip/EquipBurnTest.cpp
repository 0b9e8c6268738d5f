/*
 * Checks how spare equipment is put into the furnace, taken out and sold. The fixture opens the
 * screen with seeded pieces, Fill or the picker fills the slots, and Smelt sends Equip_batchSell
 * only after the furnace has burned. Several tests therefore act within that time through
 * tapQuickly() and then let pass(3) finish it. The ids in the request show which pieces were still
 * in the slots at the end.
 */
#include "scenes/game/equip/EquipBurn.h"

#include "model/equip/EquipModel.h"
#include "scenes/game/Game.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

/// The player's spares are a robe, a spear, a precious trident and a treasure.
struct EquipBurnTest : FeatureTest {
    explicit EquipBurnTest(int height = usualHeight()) : FeatureTest({.height = height}) {
        // Piece 4 is worn and so is no spare. Fill leaves out treasure 5 as well: it takes 2, 1
        // and 3, with the trident in the third slot.
        give(R"({"user":{"lv":30},"items":[{"itemId":11005,"num":12}],"equips":[
            {"id":1,"eid":1012,"lv":1},{"id":2,"eid":1001,"lv":20},{"id":3,"eid":1004,"lv":1},
            {"id":4,"eid":1002,"lv":1,"object":1,"pid":1},{"id":5,"eid":1103,"lv":3}]})");
        game()->NavigateTo(navigation::kNavEquipBurn);
        settle();
    }
    /// A tap that does not wait for the furnace.
    void tapQuickly(const char* target) {
        const Point place = stage.find(target)->convertToWorldSpaceAR({});
        stage.tap(place.x, place.y);
        // Only 0.05 seconds go by, so several of these taps in a row all meet a furnace that is
        // still burning.
        pass(0.05);
    }
    std::vector<std::string> sold() const { return sent("Equip_batchSell"); }
};
struct ShortEquipBurnTest : EquipBurnTest {
    ShortEquipBurnTest() : EquipBurnTest(960) {}
};

TEST_F(EquipBurnTest, SparesAreSmeltedOnce) {
    EXPECT_THAT(texts(), IsSupersetOf({"Iron Essence", "12"}));
    // items_change adds to the stock, 12 + 2 = 14, whereas items sets the number outright.
    give(R"({"items_change":[{"itemId":11005,"num":2}]})");
    EXPECT_THAT(texts(), Contains("14")) << "of a gift that came meanwhile";
    tap("Smelt");
    EXPECT_THAT(texts(),
                AllOf(Contains("Put something into the slots first."), Not(Contains("You will get"))));
    tap("Fill");
    EXPECT_THAT(texts(), Contains("You will get"));
    // The trident.
    tap("m_pIcon3");
    tapQuickly("Smelt");
    // Neither a second Smelt nor a Fill has any effect during the burning: one request goes out,
    // without the trident.
    tapQuickly("Smelt");
    tapQuickly("Fill");
    pass(3);
    EXPECT_THAT(sold(), ElementsAre(R"({"ids":[2,1]})"));
    EXPECT_THAT(texts(), Not(Contains("You will get")));
    pressBack();
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavEquip);
}

TEST_F(ShortEquipBurnTest, SomethingPreciousIsAskedAboutFirst) {
    tap("m_pBook");
    tap("OK");
    tap("Fill");
    tap("Smelt");
    tap("Cancel");
    EXPECT_THAT(sold(), IsEmpty());
    tap("Smelt");
    // Queued only now, because Cancel sent nothing and the OK below is what leads to the request.
    refuse("Equip_batchSell", "0001");
    tap("OK");
    pass(3);
    EXPECT_THAT(sold(), SizeIs(1));
    EXPECT_THAT(texts(), Contains("You will get")) << "the refused pieces are still there";
}

TEST_F(EquipBurnTest, WhatIsTakenOutOrLeftInTheFurnaceStays) {
    tap("Fill");
    tap("m_pIcon3");
    tapQuickly("Smelt");
    // With both remaining pieces taken out during the burning, nothing is left to sell and a
    // message appears in place of a request.
    for (const char* slot : {"m_pIcon1", "m_pIcon2"}) tapQuickly(slot);
    pass(3);
    EXPECT_THAT(texts(), Contains("Choose some equipment first."));

    tap("Fill");
    tap("m_pIcon3");
    tapQuickly("Smelt");
    // Closing the screen while the furnace burns calls off the sale.
    tapQuickly("m_pCloseButton");
    pass(3);
    EXPECT_THAT(sold(), IsEmpty());
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavEquip);
}

TEST_F(EquipBurnTest, ThePickerFillsTheSlots) {
    struct WithPicker : EquipBurn {
        Node* createPicker() override { return picker; }
        // This reference keeps the layer alive after it has been closed, so the test can still ask
        // whether it is running.
        eng::Ref<Node> picker = DLayer::create();
    };
    eng::Ref<WithPicker> screen = eng::create<WithPicker>();
    show(screen);
    tap("m_pIcon4");
    EXPECT_TRUE(screen->picker->isRunning());
    // The picker has smelted the robe at once.
    for (uint32_t id : {1, 2, 5}) refinery()->addToList(id, BurnModel::kBurnTypeEquip);
    // Piece 1 is on the list but no longer owned when the picker closes, so the request names only
    // 2 and 5.
    equips()->removeEquip(1);
    give(R"({"items":[{"itemId":11005,"num":15}]})");
    pressBack();
    EXPECT_FALSE(screen->picker->isRunning());
    EXPECT_THAT(texts(), Contains("15"));
    EXPECT_THAT(texts(), Contains("Treasure Essence").Times(2)) << "in stock, and as a gain";

    tapQuickly("Smelt");
    tapQuickly("m_pIcon3");
    EXPECT_FALSE(screen->picker->isRunning()) << "nothing more goes into a burning furnace";
    pass(3);
    EXPECT_THAT(sold(), ElementsAre(R"({"ids":[2,5]})"));
}

}  // namespace
