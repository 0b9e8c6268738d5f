/*
 * Spends spare pieces to raise another one's stars, then one copy for a breach. Boxes on the page
 * open a list, confirming the list fills the boxes, and the choice is kept by box number in the
 * equipment model, from which chosen() reads it. As that choice is not held by the page, it has to
 * be empty after a star is added and when the next piece is opened.
 */
#include "EquipPageTest.h"
#include "scenes/game/equip/EquipUpStarView.h"

using namespace testing;

namespace {

struct EquipUpStarTest : EquipPageTest {
    explicit EquipUpStarTest(int height = usualHeight()) : EquipPageTest({.height = height}) {
        give(R"({"user":{"lv":50},"warriors":[{"wid":106,"lv":20}],
            "formations":[{"id":1,"wid":106,"pid":1,"pstatus":2}],"equips":[
            {"id":1,"eid":1004,"lv":40,"star":2,"exp":100},{"id":2,"eid":1004,"lv":1},{"id":3,"eid":1004,"lv":1},
            {"id":4,"eid":1006,"lv":1,"object":1,"pid":1},{"id":5,"eid":1006,"lv":1},
            {"id":6,"eid":1014,"lv":40,"star":3},{"id":7,"eid":1014,"lv":1},{"id":8,"eid":1014,"lv":1,"object":1,"pid":1},
            {"id":9,"eid":1024,"lv":60,"star":9,"breach":2,"exp":50}]})");
        page->setDelegate(host());
    }
    void open(uint32_t id) {
        page->setEquip(own(id));
        show(page);
    }
    /// In the list, whose rows count from the top; beside the chat's button.
    void tick(int row) {
        // Row 0 is hit at y 853 and row 2 at 593, with rows 130 apart.
        stage.tap(556, 853 - 130.f * float(row));
        settle();
    }
    /// By box; 0 for none.
    static std::vector<uint32_t> chosen() {
        std::vector<uint32_t> ids;
        for (int box = 0; box < 4; ++box) {
            auto piece = equips()->getEquipUpStarDict()->get<equip::EquipCurInfo>(box);
            ids.push_back(piece ? piece->getId() : 0);
        }
        return ids;
    }

    eng::Ref<EquipUpStarView> page = eng::create<EquipUpStarView>();
};
struct ShortEquipUpStarTest : EquipUpStarTest {
    ShortEquipUpStarTest() : EquipUpStarTest(960) {}
};

TEST_F(EquipUpStarTest, OthersOfItsTypeAreUsedUpForStars) {
    open(1);
    EXPECT_THAT(texts(), IsSupersetOf({"Dragon Trident", "+60", "+90", "100/450", "Add a star"}));
    tap("m_pBox3");
    EXPECT_THAT(texts(), Contains("Twin Jade Blades").Times(1)) << "the other pair is worn";
    // The strongest stands lowest.
    for (int row : {2, 0, 1, 0}) tick(row);
    // Three pieces are listed: 2, 3 and 5. The second tap on row 0 has unticked 2, so 5 and then 3
    // remain. Box 3 opened the list and takes 5; the next pick wraps round to box 0.
    tap("Confirm");
    EXPECT_THAT(chosen(), ElementsAre(3, 0, 0, 5)) << "from the tapped box on, then around";
    tap("m_pBox0");
    EXPECT_THAT(chosen(), ElementsAre(0, 0, 0, 5));
    tap("Fill");
    EXPECT_THAT(chosen(), UnorderedElementsAre(2, 3, 5, 0));

    answer("Equip_upStar", R"({"equip":{"id":1,"eid":1004,"lv":40,"star":3,"exp":10}})");
    tap("Add a star");
    EXPECT_THAT(sent("Equip_upStar"), SizeIs(1));
    EXPECT_THAT(chosen(), Each(0));
    EXPECT_TRUE(stage.find("m_pStar3") && own(5) == nullptr);
    EXPECT_THAT(texts(), Contains("Breach"));
}

TEST_F(ShortEquipUpStarTest, ABreachTakesOneCopyThatNobodyWears) {
    open(6);
    // A breach uses one box, so the second opens no list. Piece 8 is worn, which leaves 7 as the
    // only choice.
    tap("m_pBox1");
    EXPECT_FALSE(stage.find("Confirm"));
    tap("m_pBox0");
    EXPECT_THAT(texts(), Contains("Not worn").Times(1));
    tap("m_pSelectButton");
    tap("Confirm");
    tap("Breach");
    EXPECT_THAT(sent("Equip_upbreach"), ElementsAre(R"({"breachEquipId":7,"equipId":6})"));
}

TEST_F(EquipUpStarTest, NothingOfOnePieceIsLeftForTheNext) {
    open(1);
    tap("Fill");
    tap("m_pBox3");
    // Another screen takes the page's place with pieces still in the boxes. Opening piece 9 must
    // empty them and show no list.
    show(DLayer::create());
    open(9);
    EXPECT_THAT(texts(), AllOf(Contains("Pieces to use up"), Not(Contains("Confirm"))));
    EXPECT_THAT(chosen(), Each(0));
    // It has all its stars.
    EXPECT_THAT(texts(), Contains("50/50"));
    for (const char* button : {"m_pBox0", "Fill", "Add a star"}) tap(button);
    EXPECT_THAT(chosen(), Each(0));
    EXPECT_THAT(sent("Equip_upStar"), IsEmpty());
    tap("m_pMenuBook");
    tap("OK");
    tap("m_pCloseButton");
    EXPECT_THAT(asked(), ElementsAre("close 7"));
}

}  // namespace
