/*
 * Washes the bonuses of a piece and checks how the result is shown, then dropped or taken over. A
 * result waits on the page until Keep or Replace sends Equip_washOperate, and no other wash starts
 * meanwhile. New properties differ: they appear after a short flash, are washed one at a time and
 * cost points that rise with the bonuses. A page left halfway has to start afresh with the next
 * piece.
 */
#include "scenes/game/equip/EquipWash.h"

#include "EquipPageTest.h"

using namespace testing;

namespace {

/// An orange piece with four bonuses, of which two raise attack, and a blue one that was never washed.
struct EquipWashTest : EquipPageTest {
    EquipWashTest() {
        give(R"({"user":{"lv":50,"coin":90000,"point":500},"items":[{"itemId":10208,"num":40}],"equips":[
            {"id":1,"eid":1006,"lv":60,"refining":5,"ext_attr":[{"type":1,"value":62},{"type":1,"value":48},
                {"type":3,"value":210},{"type":5,"value":2.4}]},
            {"id":2,"eid":1012,"lv":60,"refining":5},{"id":3,"eid":1002,"lv":1}]})");
        page->setDelegate(host());
    }
    void open(uint32_t id) {
        page->setEquip(own(id));
        show(page);
        settle();
    }
    // Stays in force for later washes too: one test washes twice on a single answer.
    void bring(const std::string& lines) {
        answer("Equip_wash", R"({"ext_attr":{"ext_attr":[)" + lines + "]}}");
    }
    /// The value of each bonus, and its change if there is one.
    std::vector<std::string> rows() {
        std::vector<std::string> rows;
        for (int row = 1; row <= 4; ++row) {
            const std::string change = textOf(eng::format("m_pChange%d", row));
            rows.push_back(textOf(eng::format("m_pValue%d", row)) + (change.empty() ? "" : " ") + change);
        }
        return rows;
    }
    std::string textOf(const std::string& label) {
        // A label that is not found reads as empty, just like one without text.
        auto shown = eng::as<Label>(stage.find(label));
        return shown ? shown->getString() : "";
    }
    bool shown(const char* name) const { return stage.find(name); }

    eng::Ref<EquipWash> page = eng::create<EquipWash>();
};

TEST_F(EquipWashTest, AResultIsComparedAndTakenOrLeft) {
    // 62 to 70 gives 8.00 and an up arrow, 48 stays without a change, and 2.4 to 2.15 gives
    // -0.25%. The third bonus changes its type from 3 to 2, so the values 210 and 9 are not
    // compared.
    bring(R"({"type":1,"value":70},{"type":1,"value":48},{"type":2,"value":9},{"type":5,"value":2.15})");
    open(1);
    tap("m_pMiddleButton");
    EXPECT_THAT(sent("Equip_wash"), ElementsAre(R"({"equipId":1,"itemCounts":5,"itemType":"common"})"));
    EXPECT_THAT(rows(), ElementsAre("+62 8.00", "+48", "+9", "+2.40% -0.25%"));
    EXPECT_TRUE(shown("m_pArrow1") && !shown("m_pArrow2") && !shown("m_pArrow4") && shown("m_pDownArrow4"));
    tap("Advanced");
    tap("m_pMiddleButton");
    EXPECT_THAT(sent("Equip_wash"), SizeIs(1)) << "only keeping and replacing are left";

    // Keep goes out as the operation "cancel". When it is refused the result goes on waiting, so
    // Replace can still be tapped.
    refuse("Equip_washOperate", "8040");
    tap("Keep");
    EXPECT_TRUE(shown("Replace")) << "he can try again";
    answer("Equip_washOperate", R"({"equip":{"id":1,"ext_attr":[{"type":1,"value":70}]}})");
    tap("Replace");
    EXPECT_THAT(sent("Equip_washOperate"),
                ElementsAre(R"({"equipId":1,"operate":"cancel"})", R"({"equipId":1,"operate":"replace"})"));
    EXPECT_THAT(rows(), ElementsAre("+70", "?", "?", "?"));
    EXPECT_FALSE(shown("Replace"));
}

TEST_F(EquipWashTest, SeveralBonusesOfOneTypeAreNotGivenUpUnasked) {
    // Two bonuses of type 1 are owned and the result has one, so Replace asks first. In the test
    // before, the result had two as well and no question came.
    bring(R"({"type":1,"value":70},{"type":2,"value":9},{"type":3,"value":90},{"type":5,"value":2})");
    open(1);
    tap("m_pLeftButton");
    tap("Replace");
    EXPECT_THAT(texts(),
                Contains("You would give up several bonuses of one kind. Replace them all the same?"));
    tap("Cancel");
    EXPECT_THAT(sent("Equip_washOperate"), IsEmpty());
    tap("Replace");
    tap("OK");
    EXPECT_THAT(sent("Equip_washOperate"), ElementsAre(R"({"equipId":1,"operate":"replace"})"));
}

TEST_F(EquipWashTest, NewPropertiesShowAfterAFlashUnlessThePlayerWasFaster) {
    bring(R"({"type":4,"value":3})");
    open(1);
    tap("Property");
    tap("m_pMiddleButton");
    tap("m_pRightButton");
    EXPECT_THAT(sent("Equip_wash"), IsEmpty()) << "once at a time";
    tap("m_pLeftButton");
    EXPECT_EQ(rows()[0], "+62");
    pass(0.5);
    EXPECT_EQ(rows()[0], "+3");
    tap("Keep");
    tap("m_pLeftButton");
    // Decided before the flash ends. The second that follows outlasts it, and the flash must not
    // bring the dropped result back.
    tap("Keep");
    pass(1);
    EXPECT_EQ(rows()[0], "+62");
}

TEST_F(EquipWashTest, NewPropertiesCostMoreForEachBonus) {
    open(1);
    tap("Property");
    EXPECT_THAT(texts(), Contains("40"));
    // 44 points are one too few and 45 are enough: 40, and 5 more for the bonuses.
    give(R"({"user":{"point":44}})");
    tap("m_pLeftButton");
    EXPECT_THAT(sent("Equip_wash"), IsEmpty()) << "it takes 5 more";
    pressBack();
    give(R"({"user":{"point":45}})");
    tap("m_pLeftButton");
    EXPECT_THAT(sent("Equip_wash"), SizeIs(1));
}

TEST_F(EquipWashTest, LeftWithAResultItIsNewForTheNextPiece) {
    bring(R"({"type":4,"value":3})");
    open(1);
    tap("Property");
    tap("m_pLeftButton");
    // The page goes while the flash still runs; the second passed below would let it finish over
    // the next piece.
    page->removeFromParent();
    open(2);
    pass(1);
    settle();
    EXPECT_THAT(texts(), Contains("This piece can hold more bonuses than it has now. Wash it to wake them."));
    tap("Good");
    EXPECT_THAT(texts(), AllOf(Contains("Temple Robe"), Not(Contains("Twin Jade Blades"))));
    EXPECT_FALSE(shown("Replace"));
    EXPECT_THAT(rows(), ElementsAre("?", "?", "", ""));
    EXPECT_TRUE(shown("m_pQualityLock3") && shown("m_pQualityLock4") && !shown("m_pLock3"));
    tap("m_pLeftButton");
    // Earlier requests stay in the list, so the first entry is the wash of piece 1.
    EXPECT_THAT(sent("Equip_wash"), ElementsAre(_, R"({"equipId":2,"itemCounts":1,"itemType":"property"})"));

    page->removeFromParent();
    open(3);
    EXPECT_TRUE(shown("m_pLock2") && !shown("m_pLock3"));
    tap("Good");
    // Two items are too few even for a single wash, so the number of requests stays at 2.
    give(R"({"items":[{"itemId":10208,"num":2}]})");
    EXPECT_THAT(texts(), Not(Contains("40")));
    tap("m_pLeftButton");
    EXPECT_THAT(texts(), Contains("You need more Spring Water."));
    EXPECT_THAT(sent("Equip_wash"), SizeIs(2));
    tap("m_pCloseButton");
    EXPECT_THAT(asked(), ElementsAre("close 6"));
}

}  // namespace
