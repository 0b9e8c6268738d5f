/*
 * Turns a wheel of 100 high cells by touches and by direct offsets, and checks where it comes to
 * rest and what it reports. Rows is both the data source and the delegate; it writes the callbacks
 * into one string, so a single comparison covers their order as well as their number. Offsets are
 * given relative to `start`, the offset of a fresh wheel, at which cell 0 hangs from the middle
 * line. The selector view at the end shares the same rows but has no delegate.
 */
#include "components/SNWheelView.h"

#include <gmock/gmock.h>

#include "common/LogCatcher.h"
#include "common/Stage.h"
#include "components/DRoot.h"

using namespace eng;

namespace {

struct Rows : Object, TableViewDataSource, SNWheelViewDelegate {
    unsigned count = 5;
    int made = 0;
    float pull = 0;
    std::string log;

    unsigned numberOfCellsInTableView(TableView*) override { return count; }
    Size tableCellSizeForIndex(TableView*, unsigned index) override {
        // Catches a view that still asks for an index from before `count` was lowered.
        EXPECT_LT(index, count);
        return {300, 100};
    }
    TableCell* tableCellAtIndex(TableView* table, unsigned) override {
        // A reused cell needs no refilling because the cells show nothing of their row. `made`
        // therefore counts new cells alone.
        if (TableCell* cell = table->dequeueCell()) return cell;
        ++made;
        auto cell = TableCell::create();
        cell->addChild(ColorNode::create());
        return cell;
    }
    void note(const char* what, unsigned index) { log += what + std::to_string(index) + " "; }
    void SNWheelViewTouched(SNWheelView*) override { log += "touched "; }
    void SNWheelViewCenterIdxChanged(SNWheelView*, unsigned index) override { note("center", index); }
    void SNWheelViewStopWheeling(SNWheelView*, unsigned index) override { note("stop", index); }
    void SNWheelViewStartWheeling(SNWheelView*, unsigned index) override { note("start", index); }
    void SNWheelViewBouncePercent(SNWheelView*, float percent) override { pull = percent; }
};

struct WheelViewTest : testing::Test {
    Stage stage;
    // A plain pointer is enough, as SetUp hands the root to the stage at once.
    DRoot* root = eng::create<DRoot>();
    Ref<Rows> rows = make<Rows>();
    SNWheelView* wheel = nullptr;
    float start = 0;

    void SetUp() override {
        stage.add(root);
        wheel = SNWheelView::create(rows, {640, 400});
        wheel->setWheelDelegate(rows);
        root->addChild(wheel);
        start = wheel->getContentOffset().y;
    }
    /// The upper edge of a cell, counted from the middle line.
    float top(unsigned index) const {
        // A cell's position is its lower edge: adding its height of 100 gives the upper one, and
        // 200 is half of the view's 400.
        return wheel->cellAtIndex(index)->getPositionY() + wheel->getContentOffset().y + 100 - 200;
    }
};

}  // namespace

TEST_F(WheelViewTest, ComesToRestOnTheCellNearestTheMiddle) {
    EXPECT_EQ(wheel->getCenterIdx(), 0u);
    EXPECT_NEAR(top(0), 0, 0.2f);
    stage.press(300, 100);
    stage.move(300, 290);
    // The finger has moved 190, which is nearer to 200 than to 100, so cell 2 is the center before
    // the release. The last 10 are covered by the easing that follows.
    EXPECT_EQ(rows->log, "touched center2 ");
    rows->log.clear();
    stage.release(300, 290);
    stage.step(2);
    EXPECT_EQ(rows->log, "start2 stop2 ");
    EXPECT_NEAR(top(2), 0, 0.2f);
    EXPECT_NEAR(wheel->getContentOffset().y, start + 200, 0.2f);
    EXPECT_NEAR(wheel->cellAtIndex(2)->getScale(), 1, 0.01f);
    EXPECT_EQ(wheel->cellAtIndex(3)->getScale(), 0.6f);
    EXPECT_EQ(wheel->cellAtIndex(2)->getZOrder(), 1);
    EXPECT_LE(rows->made, 5);
}

TEST_F(WheelViewTest, EasesAtAnyFrameRateUntilTouched) {
    auto distanceAfter = [&](float frame) {
        wheel->setContentOffset({0, start + 130});
        stage.tap(300, 100);
        // The small allowance absorbs the rounding of the summed frames; without it a thirteenth
        // frame of 1/60 could slip in.
        for (float time = 0; time < 0.2f - 1e-4f; time += frame) stage.frame(frame);
        return wheel->getContentOffset().y - start - 100;
    };
    float usual = distanceAfter(1 / 60.f);
    // Nearest to 130 is the cell at 100, so 30 remain. A sixtieth of a second leaves nine tenths
    // of the distance: after 13 steps, one more than the loop's 12 frames, that is about 7.6.
    EXPECT_NEAR(usual, 30 * std::pow(0.9f, 13), 0.3f);
    EXPECT_NEAR(distanceAfter(0.1f), usual, 0.3f);
    stage.press(300, 100);
    float caught = wheel->getContentOffset().y;
    stage.step(1);
    EXPECT_EQ(wheel->getContentOffset().y, caught);
    // The dispatcher counts y from the top: 1136 - 100 = 1036 is the spot pressed above. A
    // cancelled touch does not set the easing going again.
    Director::shared().getTouchDispatcher().touchCancelled(0, {300, 1036});
    stage.step(1);
    EXPECT_EQ(wheel->getContentOffset().y, caught);
}

TEST_F(WheelViewTest, TurnsOnWhenItReturnsToTheScene) {
    stage.drag({300, 100}, {300, 290}, 0.1f);
    // Removal drops the parent's hold on the wheel, so this reference carries it over to the next
    // addChild, with its easing still unfinished.
    Ref<Node> keep(wheel);
    wheel->removeFromParent();
    root->addChild(wheel);
    stage.step(2);
    EXPECT_THAT(rows->log, testing::EndsWith("start2 stop2 "));
    EXPECT_NEAR(top(2), 0, 0.2f);
}

TEST_F(WheelViewTest, IsPulledOnlySoFar) {
    wheel->setContentOffset({0, start - 30});
    // The pull is the way past the end divided by the limit of 75: 30 / 75 = 0.4, negative before
    // the first cell and positive after the last.
    EXPECT_FLOAT_EQ(rows->pull, -0.4f);
    EXPECT_TRUE(wheel->cellAtIndex(0));
    wheel->setContentOffset({0, 30});
    EXPECT_FLOAT_EQ(rows->pull, 0.4f);
    wheel->setContentOffset({0, 150});
    EXPECT_EQ(wheel->getContentOffset().y, 75);
    wheel->setContentOffset({0, start + 20});
    EXPECT_EQ(rows->pull, 0);
}

TEST_F(WheelViewTest, FewerCellsMoveTheCenter) {
    wheel->setContentOffset({0, start + 400});
    EXPECT_EQ(wheel->getCenterIdx(), 4u);
    rows->count = 2;
    wheel->reloadData();
    stage.tap(300, 100);
    stage.step(2);
    EXPECT_EQ(wheel->getCenterIdx(), 1u);
    EXPECT_THAT(rows->log, testing::EndsWith("stop1 "));
    rows->count = 0;
    wheel->reloadData();
    // Without cells a tap still reports a start, but no stop follows.
    rows->log.clear();
    stage.tap(300, 100);
    stage.step(1);
    EXPECT_EQ(rows->log, "touched start0 ");
}

TEST(SelectorViewTest, HangsItsCellsFromTheMiddle) {
    Stage stage;
    Ref<Rows> rows = make<Rows>();
    auto selector = DSelectorView::create(rows, {300, 400});
    stage.add(selector);
    LogCatcher log;
    selector->setVerticalFillOrder(FillOrder::BottomUp);
    EXPECT_THAT(log.take(), testing::ElementsAre("not support"));
    auto top = [&](unsigned index) {
        // Counted from the view's lower edge, unlike in the fixture above, so the middle line is
        // at 200.
        return selector->cellAtIndex(index)->getPositionY() + selector->getContentOffset().y + 100;
    };
    auto opacity = [&](unsigned index) {
        return as<Colored>(selector->cellAtIndex(index)->getChildren().at(0))->getOpacity();
    };
    EXPECT_NEAR(top(0), 200, 0.2f);
    EXPECT_EQ(opacity(0), 255);
    // Two cells from the middle about a quarter of 255 is left. Moving the content by 200 brings
    // this cell to the middle and back to full opacity.
    EXPECT_EQ(opacity(2), 63);
    EXPECT_EQ(selector->cellAtIndex(2)->getZOrder(), -2);
    selector->setContentOffset(selector->getContentOffset() + Point{0, 200});
    EXPECT_NEAR(top(2), 200, 0.2f);
    EXPECT_EQ(opacity(2), 255);
}
