/*
 * Checks two tables: one that scrolls freely and keeps its place over reloads, and one that turns
 * whole pages. Both take their cells from Rows, whose heights the tests change before they call
 * reloadData or updateCellPositions. In the first, rows fill from the top down, so the top of the
 * list is at the offset 350 minus the content height. In the second, page n rests at -600 * n.
 */
#include <gmock/gmock.h>

#include "common/Stage.h"
#include "components/DRoot.h"
#include "components/DTableView.h"

using namespace eng;
using testing::ElementsAre;

namespace {

struct Rows : Object, TableViewDataSource, TableViewDelegate {
    std::vector<float> heights;
    int touched = 0;

    explicit Rows(int count, float height = 100) : heights(count, height) {}
    unsigned numberOfCellsInTableView(TableView*) override { return heights.size(); }
    Size tableCellSizeForIndex(TableView*, unsigned index) override {
        // The height serves as the width too, so one source fits vertical and horizontal tables.
        return {heights[index], heights[index]};
    }
    TableCell* tableCellAtIndex(TableView* table, unsigned) override {
        // Cells that went out of view are used again; a new one is made just when there is none.
        TableCell* cell = table->dequeueCell();
        return cell ? cell : TableCell::create();
    }
    void tableCellTouched(TableView*, TableCell*) override { ++touched; }
};

struct DTableViewTest : testing::Test {
    Stage stage;
    DRoot* root = eng::create<DRoot>();
    Ref<Rows> rows = make<Rows>(10);
    DTableView* table = nullptr;

    void SetUp() override {
        stage.add(root);
        table = DTableView::create(rows, {300, 350});
        table->setVerticalFillOrder(FillOrder::TopDown);
        table->setDelegate(rows);
        root->addChild(table);
        table->reloadData();
    }
    float y() const { return table->getContentOffset().y; }
};

struct DStepTableViewTest : testing::Test {
    Stage stage;
    DRoot* root = eng::create<DRoot>();
    Ref<Rows> rows = make<Rows>(3, 600);
    DStepTableView* table = nullptr;

    void SetUp() override {
        stage.add(root);
        table = DStepTableView::create(rows, {600, 600});
        table->setDirection(ScrollDirection::Horizontal);
        root->addChild(table);
        table->reloadData();
    }
    // Drags, lets the page settle for 0.2 seconds and checks that it rests exactly on a page.
    unsigned pageAfterDrag(float distance) {
        stage.drag({300, 300}, {300 + distance, 300}, 0.1f);
        stage.step(0.2f);
        EXPECT_EQ(table->getContentOffset().x, -600.f * table->getCurrentPage());
        return table->getCurrentPage();
    }
};

}  // namespace

TEST_F(DTableViewTest, ReloadStaysWithinWhatThereIs) {
    // Ten rows of 100 make 1000, so the top is at 350 - 1000 = -650.
    EXPECT_EQ(y(), -650);
    table->setContentOffset({0, -300});
    table->reloadData();
    EXPECT_EQ(y(), -300);
    table->setContentOffset({0, -650});
    rows->heights.resize(5);
    table->reloadData();
    // Five rows make 500, so -650 would be past the top and becomes 350 - 500 = -150.
    EXPECT_EQ(y(), -150);
    table->setContentOffset({0, 0});
    rows->heights.resize(2);
    table->reloadData();
    // Two rows fill just 200 of 350. They stay at the top, which needs a positive offset.
    EXPECT_EQ(y(), 150);
    rows->heights.clear();
    table->reloadData();
    // The value matters: without it the new rows would get a height of 0.
    rows->heights.resize(10, 100);
    table->reloadData();
    EXPECT_EQ(y(), -650);
    EXPECT_TRUE(table->cellAtIndex(0));
}

TEST_F(DTableViewTest, ReloadKeepsTheUppermostRowWhenMoreCome) {
    rows->heights.resize(12, 100);
    table->reloadData();
    EXPECT_EQ(y(), -850);
    // This is 450 below the top at -850. One row less moves the top to -750, and the same distance
    // gives -300.
    table->setContentOffset({0, -400});
    rows->heights.resize(11);
    table->reloadData();
    EXPECT_EQ(y(), -300);
}

TEST_F(DTableViewTest, ReloadStopsAGlide) {
    stage.drag({100, 50}, {100, 300}, 0.1f);
    stage.frame();
    float before = y();
    // The drag left the table gliding. After the reload it must not move for a whole second.
    table->reloadData();
    stage.step(1);
    EXPECT_EQ(y(), before);
}

TEST_F(DTableViewTest, ASlowNudgeMovesItNoFurther) {
    stage.drag({100, 100}, {100, 112}, 0.2f);
    float released = y();
    stage.step(1);
    EXPECT_NEAR(y(), released, 20);
}

TEST_F(DTableViewTest, OnlyARestingFingerTouchesACell) {
    stage.tap(100, 100);
    EXPECT_EQ(rows->touched, 1);
    // 11 is too far for a tap, even across the direction of scrolling.
    stage.drag({100, 100}, {111, 100}, 0.1f);
    EXPECT_EQ(rows->touched, 1);
    // Switching on what is on already must not make one tap count twice.
    table->setTouchEnabled(true);
    stage.tap(100, 100);
    EXPECT_EQ(rows->touched, 2);
}

TEST_F(DTableViewTest, ARowThatGrowsIsScrolledIntoView) {
    // Row 2 is the last one that is seen whole.
    rows->heights[2] = 200;
    // Row 2 covered 50 to 150 of the view. At 200 it would reach down to -50, so the table scrolls
    // until its lower edge is at 0, and row 1 begins at 200.
    table->updateCellPositions(table->cellAtIndex(2));
    EXPECT_EQ(table->cellAtIndex(2)->getPositionY() + y(), 0);
    EXPECT_EQ(table->cellAtIndex(1)->getPositionY() + y(), 200);
    rows->heights[2] = 100;
    table->updateCellPositions(table->cellAtIndex(2));
    // When it shrinks, its upper edge stays at 200.
    EXPECT_EQ(table->cellAtIndex(2)->getPositionY() + y(), 100);
    // The upper row is cut off.
    table->setContentOffset({0, -600});
    rows->heights[0] = 120;
    // Row 0 was cut off 50 above the view. Now its upper edge meets the view's at 350.
    table->updateCellPositions(table->cellAtIndex(0));
    EXPECT_EQ(table->cellAtIndex(0)->getPositionY() + 120 + y(), 350);
}

TEST_F(DTableViewTest, FliesInAfterAReload) {
    table->setFlyInStyle(FlyInStyle::OnReload);
    table->reloadData();
    EXPECT_EQ(table->cellAtIndex(3)->getPositionX(), 640);
    // This reload interrupts the flight; the cells must still arrive at 0.
    table->reloadData();
    stage.step(0.5f);
    EXPECT_EQ(table->cellAtIndex(3)->getPositionX(), 0);
    rows->heights.clear();
    // A reload without rows has to work with the style switched on.
    table->reloadData();
}

TEST_F(DStepTableViewTest, TurnsOnePagePerDrag) {
    for (float frames : {20, 60, 120}) {
        stage.setFrameTime(1 / frames);
        // More than a fifth of the page, 600 / 5 = 120, turns it.
        EXPECT_EQ(pageAfterDrag(-120), 0u);
        EXPECT_EQ(pageAfterDrag(-121), 1u);
        // However long the drag, it turns one page, and none past either end.
        EXPECT_EQ(pageAfterDrag(-2000), 2u);
        EXPECT_EQ(pageAfterDrag(-300), 2u);
        EXPECT_EQ(pageAfterDrag(300), 1u);
        EXPECT_EQ(pageAfterDrag(300), 0u);
        EXPECT_EQ(pageAfterDrag(300), 0u);
    }
    // A tap is no drag, so it must not pull the table to a page.
    table->setContentOffset({-50, 0});
    stage.tap(300, 300);
    stage.step(0.2f);
    EXPECT_EQ(table->getContentOffset().x, -50);
}

TEST_F(DStepTableViewTest, NothingStopsItBetweenPages) {
    // The third interruption takes the table off its parent, which may hold the only other
    // reference.
    Ref<Node> keep(table);
    const std::function<void()> interruptions[] = {
        [&] { stage.tap(300, 300); },
        [&] { table->reloadData(); },
        [&] {
            table->removeFromParent();
            root->addChild(table);
        },
    };
    for (auto& interrupt : interruptions) {
        table->setContentOffset({0, 0});
        // Dragging back past the first page makes each round start from page 0.
        EXPECT_EQ(pageAfterDrag(2000), 0u);
        stage.drag({500, 300}, {300, 300}, 0.1f);
        // The page is still turning here, and it must arrive whatever happens.
        interrupt();
        stage.step(0.2f);
        EXPECT_EQ(table->getContentOffset().x, -600);
        EXPECT_EQ(pageAfterDrag(300), 0u);
    }
}

TEST_F(DStepTableViewTest, HiddenDuringADragItWorksAgainLater) {
    stage.press(300, 300);
    stage.move(100, 300);
    table->setVisible(false);
    // The finger is lifted while the table is hidden, so the table must not go on waiting for it.
    stage.release(100, 300);
    table->setVisible(true);
    EXPECT_EQ(pageAfterDrag(-300), 1u);
}
