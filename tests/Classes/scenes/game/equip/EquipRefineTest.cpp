/*
 * Feeds refining stones to a piece of equipment by tap and by hold, and checks what the page shows
 * against what is sent and what the records hold. A hold counts stones on screen first, and one
 * request carries them all once the finger lifts, the stones run out or the page goes. The answer,
 * or a refusal, then settles the real experience. The last test works one cell on its own, without
 * page or requests.
 */
#include "scenes/game/equip/EquipRefine.h"

#include "EquipPageTest.h"
#include "scenes/game/equip/EquipRefineCell.h"

using namespace testing;

namespace {

/// One just below refine level 10, one that its level holds back, and one just below refine level 1.
struct EquipRefineTest : EquipPageTest {
    EquipRefineTest() {
        give(R"({"user":{"lv":50},"items":[{"itemId":2006,"num":100}],
            "equips":[{"id":1,"eid":1004,"lv":150,"refining":9,"refiningExp":5400},
                {"id":2,"eid":1002,"lv":29,"refining":2,"refiningExp":160},
                {"id":3,"eid":1014,"lv":40,"refining":0,"refiningExp":110},
                {"id":4,"eid":1004,"lv":150,"refining":10,"refiningExp":6600}]})");
        page->setDelegate(host());
    }
    void open(uint32_t id) {
        page->setEquip(own(id));
        show(page);
    }
    // Leaves the finger down and just moves time on, so a test can look at the page in mid-hold.
    // It needs a letGo afterwards, which releases at the point kept in m_finger even if the stone
    // has left the screen since.
    void hold(float seconds) {
        m_finger = stage.find(kStone)->convertToWorldSpaceAR({});
        stage.press(m_finger.x, m_finger.y);
        stage.step(seconds);
    }
    void letGo() {
        stage.release(m_finger.x, m_finger.y);
        settle();
    }
    float progress(const char* bar) { return eng::as<DProgressBar>(stage.find(bar))->getPercent(); }
    /// How many animations celebrate.
    int celebrating() const {
        // Counts armatures still playing, so one that has finished but is still attached adds
        // nothing.
        int count = 0;
        for (const Node* child : page->getChildren())
            if (eng::as<const Celebration>(child))
                for (const Node* part : child->getChildren())
                    if (auto armature = eng::as<const sp::Armature>(part))
                        count += !armature->getAnimation()->getIsComplete();
        return count;
    }

    static constexpr const char* kStone = "icons/item_2006.png";
    eng::Ref<EquipRefine> page = eng::create<EquipRefine>();
    Point m_finger;
};

TEST_F(EquipRefineTest, AHoldSendsAllItemsInOneRequest) {
    open(1);
    EXPECT_THAT(texts(), IsSupersetOf({"Dragon Trident", "150", "9", "+13.50%", "+15.00%", "100"}));
    hold(1.6f);
    EXPECT_THAT(texts(), Not(Contains("100")));
    EXPECT_GT(progress("m_pProgressBar4"), 0);
    EXPECT_THAT(sent("Equip_refine"), IsEmpty());
    // After 19.6 seconds in all, the 100 stones are used up and the request goes out with the
    // finger still down. They give 10 each, 5400 + 1000 = 6400, and lifting the finger sends
    // nothing more.
    stage.step(18);
    settle();
    EXPECT_THAT(sent("Equip_refine"), ElementsAre(R"({"equipId":1,"itemId":2006,"num":100})"));
    EXPECT_EQ(own(1)->getRefineExp(), 6400u) << "it gives no double at this refine level";
    letGo();
    EXPECT_THAT(sent("Equip_refine"), SizeIs(1));
}

TEST_F(EquipRefineTest, ItsLevelHoldsItBack) {
    open(2);
    tap(kStone);
    EXPECT_THAT(texts(), Contains("This piece cannot be refined any further for now."));
    hold(2);
    letGo();
    EXPECT_THAT(sent("Equip_refine"), IsEmpty());
    EXPECT_EQ(own(2)->getRefineExp(), 160u);

    // Only the level changes, from 29 to 30, and that frees the piece. One stone now gives 20
    // instead of 10, so 160 becomes 180.
    give(R"({"equip":{"id":2,"lv":30}})");
    tap(kStone);
    EXPECT_THAT(sent("Equip_refine"), ElementsAre(R"({"equipId":2,"itemId":2006,"num":1})"));
    EXPECT_EQ(own(2)->getRefineExp(), 180u) << "double experience";
    give(R"({"items":[{"itemId":2006,"num":0}]})");
    EXPECT_THAT(texts(), Not(Contains("100")));
    tap(kStone);
    EXPECT_THAT(texts(), Contains("You have none of this item left."));
    tap("m_pCloseButton");
    EXPECT_THAT(asked(), ElementsAre("close 3"));
}

TEST_F(EquipRefineTest, TheLastLevelTakesNoMore) {
    open(4);
    tap(kStone);
    EXPECT_THAT(texts(), Contains("This piece cannot be refined any further for now."));
    hold(2);
    letGo();
    EXPECT_THAT(sent("Equip_refine"), IsEmpty());
}

TEST_F(EquipRefineTest, ARefusalPutsTheBarBack) {
    refuse("Equip_refine", "8040");
    open(1);
    const float before = progress("m_pProgressBar4");
    tap(kStone);
    hold(2.5f);
    EXPECT_GT(progress("m_pProgressBar4"), before);
    letGo();
    EXPECT_THAT(sent("Equip_refine"), SizeIs(2));
    EXPECT_EQ(own(1)->getRefineExp(), 5400u);
    EXPECT_EQ(progress("m_pProgressBar4"), before);
    EXPECT_THAT(texts(), Contains("100"));
}

TEST_F(EquipRefineTest, LeftInTheMiddleOfAHoldItIsNewForTheNextPiece) {
    open(1);
    hold(1.1f);
    // The refusal must be in place before the page goes, because leaving sends the two stones
    // counted so far. Piece 2 is opened with the finger still down, and the release must feed it
    // nothing.
    refuse("Equip_refine", "8040");
    page->removeFromParent();
    open(2);
    letGo();
    EXPECT_THAT(sent("Equip_refine"), ElementsAre(R"({"equipId":1,"itemId":2006,"num":2})"));
    EXPECT_EQ(own(1)->getRefineExp(), 5400u);
    EXPECT_EQ(own(2)->getRefineExp(), 160u);
    EXPECT_THAT(texts(), AllOf(Contains("Marsh Bow"), Contains("100"), Not(Contains("Dragon Trident"))));
}

TEST_F(EquipRefineTest, EachNewLevelIsCelebratedUntilATap) {
    // Every time, one more stone is enough.
    answer("Equip_refine", R"({"equip":{"id":3,"refining":1,"refiningExp":350}})");
    open(3);
    for (size_t level = 1; level <= 2; ++level) {
        tap(kStone);
        EXPECT_EQ(celebrating(), 1);
        pass(1);
        EXPECT_EQ(celebrating(), 2);
        // With both animations running, this tap ends them and sends nothing, so the number of
        // requests equals the number of levels.
        tap(kStone);
        EXPECT_EQ(celebrating(), 0);
        EXPECT_THAT(sent("Equip_refine"), SizeIs(level)) << "that tap feeds nothing";
    }
    tap(kStone);
    page->removeFromParent();
    open(3);
    pass(2);
    EXPECT_EQ(celebrating(), 0) << "it ends with the page";
    // The fourth request, after two in the loop and one before the page was removed: no leftover
    // celebration swallows this tap.
    tap(kStone);
    EXPECT_THAT(sent("Equip_refine"), SizeIs(4));
}

TEST_F(EquipRefineTest, ACellSetsItemsAside) {
    auto screen = DLayer::create();
    auto cell = eng::create<EquipRefineCell>();
    cell->setContentSize(addLayout(cell, "SN_ui/ccb/sn_zhuangbeijinglian/refine_item")->getContentSize());
    cell->setPosition(200, 500);
    screen->addChild(cell);
    eng::Ref<EquipRefineData> data = EquipRefineData::create(2006);
    cell->setData(data);
    show(screen);
    tap(kStone);
    EXPECT_THAT(texts(), IsSupersetOf({"Refining Stone", "x99"}));
    hold(1.05f);
    letGo();
    // One from the tap and about six from the hold; the tolerance of 1 covers where the frames
    // fall.
    EXPECT_NEAR(data->getAdded(), 7, 1);
    data->fixAdd(100);
    tap(kStone);
    EXPECT_EQ(data->getAdded(), 100u);

    // 200 less the 100 set aside leaves x100, and the tap does not lower it once the maximum is
    // set.
    data->setCount(200);
    cell->setRefineMax(true);
    tap(kStone);
    EXPECT_THAT(texts(), IsSupersetOf({"x100", "This piece cannot be refined any further for now."}));
    cell->setData(nullptr);
    EXPECT_THAT(texts(), Not(Contains("Refining Stone")));
}

}  // namespace
