/*
 * Checks which cells a table shows, how it reuses them and what it tells its delegate. The Rows
 * object is data source and delegate in one: tests change its heights and then tell the table, by
 * a reload or by a single insert or removal. It counts the cells it had to create and logs touches
 * with the row's index. The helpers shown() and y() read the table's present state, so a check
 * covers the visible rows and their places without knowing how cells are stored.
 */
#include "ui/TableView.h"

#include "common/Stage.h"

using namespace eng;

namespace {

using testing::ElementsAre;

struct Rows : Object, TableViewDataSource, TableViewDelegate {
    std::vector<float> heights;
    int made = 0;
    std::string log;
    std::function<void(TableView*)> touched;

    explicit Rows(int count) : heights(count, 100) {}
    unsigned numberOfCellsInTableView(TableView*) override { return heights.size(); }
    Size tableCellSizeForIndex(TableView*, unsigned index) override {
        // The same value both ways lets one source serve vertical and horizontal tables. at()
        // throws if the table asks for a row beyond the end.
        return {heights.at(index), heights.at(index)};
    }
    TableCell* tableCellAtIndex(TableView* table, unsigned) override {
        // Takes a used cell first, so the counter grows only when none is waiting.
        if (TableCell* cell = table->dequeueCell()) return cell;
        ++made;
        return TableCell::create();
    }
    void note(const char* event, TableCell* cell) { log += event + std::to_string(cell->getIdx()) + " "; }
    void tableCellHighlight(TableView*, TableCell* cell) override { note("on", cell); }
    void tableCellUnhighlight(TableView*, TableCell* cell) override { note("off", cell); }
    void tableCellTouched(TableView* table, TableCell* cell) override {
        // Logged before the callback, since a reload in there could give the cell another index.
        note("touched", cell);
        if (touched) touched(table);
    }
};

struct TableViewTest : testing::Test {
    Stage stage;
    Ref<Rows> rows = make<Rows>(20);
    TableView* table = nullptr;

    TableView* show(FillOrder order = FillOrder::TopDown) {
        table = TableView::create(rows, {300, 350});
        table->setVerticalFillOrder(order);
        table->setDelegate(rows);
        table->setTouchEnabled(true);
        table->setPosition(100, 100);
        stage.add(table);
        return table;
    }
    std::vector<int> shown() const {
        std::vector<int> indices;
        // A row without a cell gives null, and 100 is more than the rows used in these tests.
        for (int i = 0; i < 100; ++i)
            if (table->cellAtIndex(i)) indices.push_back(i);
        return indices;
    }
    /// The lower edge of a cell in the view.
    float y(int index) const {
        // The row must have a cell at the moment, as the pointer is not checked.
        return table->cellAtIndex(index)->getPositionY() + table->getContentOffset().y;
    }
};

}  // namespace

TEST_F(TableViewTest, ShowsTheStartOfItsRows) {
    show();
    EXPECT_THAT(shown(), ElementsAre(0, 1, 2, 3));
    // The start offset is 350 - 2000 = -1650 and row 0 lies at 1900, so its lower edge is at 250,
    // with its top level with the view's.
    EXPECT_EQ(y(0), 250);
    EXPECT_EQ(table->getContentSize(), (Size{300, 2000}));
    show(FillOrder::BottomUp);
    EXPECT_THAT(shown(), ElementsAre(16, 17, 18, 19));
    EXPECT_EQ(y(19), 250);
    table->setDirection(ScrollDirection::Horizontal);
    table->reloadData();
    // Across a width of 300 exactly three rows of 100 fit, where the height of 350 held part of a
    // fourth.
    EXPECT_THAT(shown(), ElementsAre(0, 1, 2));
    EXPECT_EQ(table->getContentSize(), (Size{2000, 350}));
}

TEST_F(TableViewTest, MakesNoMoreCellsThanCanBeSeen) {
    show();
    table->setContentOffsetInDuration({0, 0}, 2);
    stage.step(2.1f);
    EXPECT_THAT(shown(), ElementsAre(16, 17, 18, 19));
    EXPECT_EQ(y(19), 0);
    // Scrolled halfway, 350 can show three whole rows and 25 of one more at both ends, which makes
    // five.
    EXPECT_LE(rows->made, 5);
    int made = rows->made;
    for (int i = 0; i < 5; ++i) table->reloadData();
    EXPECT_EQ(rows->made, made);
}

TEST_F(TableViewTest, ReloadKeepsTheOffsetAndForeignChildren) {
    show();
    auto cloud = Node::create();
    table->addChild(cloud);
    table->setContentOffset({0, -1000});
    // The view now spans 1000 to 1350 of the content: row 9 begins at 1000, row 6 at 1300, and row
    // 10 just touches the edge from below.
    EXPECT_THAT(shown(), ElementsAre(6, 7, 8, 9));
    table->reloadData();
    EXPECT_THAT(shown(), ElementsAre(6, 7, 8, 9));
    EXPECT_EQ(cloud->getParent(), table->getContainer());
    rows->heights.clear();
    table->reloadData();
    EXPECT_TRUE(shown().empty());
    EXPECT_EQ(table->getContentSize(), Size{});
}

TEST_F(TableViewTest, TellsTapsFromDrags) {
    show();
    stage.tap(150, 400);
    EXPECT_EQ(rows->log, "on0 off0 touched0 ");
    rows->log.clear();
    stage.drag({150, 400}, {150, 300}, 0.1f);
    EXPECT_EQ(rows->log, "on0 off0 ");
    rows->log.clear();
    // Pulled down at its start, the table has to spring back before row 0 is under the point
    // again.
    stage.step(1);
    stage.press(150, 400);
    // Lifted above the table's upper edge at 450 without a move in between, so the row is
    // unhighlighted but not touched.
    stage.release(150, 500);
    EXPECT_EQ(rows->log, "on0 off0 ");
}

TEST_F(TableViewTest, AReloadUnderTheFingerKeepsTheTouchedRow) {
    show();
    stage.press(150, 300);
    // The press landed on row 1. Its place may change in the reload, but the highlight and the
    // touch must still belong to row 1.
    rows->heights[0] = 50;
    table->reloadData();
    stage.release(150, 300);
    EXPECT_EQ(rows->log, "on1 off1 touched1 ");
    stage.press(150, 300);
    rows->log.clear();
    rows->heights.clear();
    table->reloadData();
    stage.release(150, 300);
    // The row under the finger no longer exists, so not even an unhighlight may come.
    EXPECT_EQ(rows->log, "");
}

TEST_F(TableViewTest, MayBeReloadedAndRemovedByItsOwnTouch) {
    show();
    rows->touched = [](TableView* table) {
        table->reloadData();
        // The table leaves the scene inside its own touch call and has to get through the rest of
        // the release.
        table->removeFromParent();
    };
    stage.tap(150, 400);
    EXPECT_EQ(rows->log, "on0 off0 touched0 ");
}

TEST_F(TableViewTest, InsertsAndRemovesSingleRows) {
    show();
    Ref<TableCell> second = table->cellAtIndex(1);
    // The source changes first, then the table is told, so that it finds the new row when it asks;
    // the removal below keeps the same order.
    rows->heights.insert(rows->heights.begin(), 40);
    table->insertCellAtIndex(0);
    EXPECT_EQ(table->cellAtIndex(2), second);
    EXPECT_EQ(table->getContentSize().height, 2040);
    table->setContentOffset({0, table->minContainerOffset().y});
    // The content is 2040 high: the new row takes the top 40 of 350, and rows 1 and 2 follow 100
    // apart, at 210 and 110.
    EXPECT_EQ(y(0), 310);
    EXPECT_EQ(y(2), 110);
    rows->heights.erase(rows->heights.begin());
    table->removeCellAtIndex(0);
    EXPECT_EQ(table->cellAtIndex(1), second);
}

TEST_F(TableViewTest, TakesCellsOfTheSourcesOwn) {
    struct Own : Rows {
        using Rows::Rows;
        std::vector<Ref<TableCell>> cells;
        TableCell* tableCellAtIndex(TableView*, unsigned index) override {
            while (cells.size() <= index) cells.push_back(TableCell::create());
            // Hands out the same cell for an index on each call and leaves the table's reuse
            // aside.
            return cells[index];
        }
    };
    auto own = make<Own>(3);
    // Has to come before show(), which passes rows to the table as both source and delegate.
    rows = own;
    show();
    for (int i = 0; i < 3; ++i) table->reloadData();
    EXPECT_THAT(shown(), ElementsAre(0, 1, 2));
    // Three reloads got the same cells back and must not have added them twice or left one waiting
    // for reuse.
    EXPECT_EQ(table->getContainer()->getChildrenCount(), 3u);
    EXPECT_EQ(table->dequeueCell(), nullptr);
}

TEST_F(TableViewTest, CellsFlyInFromTheRight) {
    // Hides the fixture's table, which stays null here, so shown() and y() cannot be used.
    auto table = TableView::create(rows, {300, 350});
    table->setFlyInStyle(FlyInStyle::OnEnter);
    table->setPosition(100, 0);
    stage.add(table);
    // With the table at x 100, 540 puts the cells at 640, the right edge of the screen.
    EXPECT_EQ(table->cellAtIndex(16)->getPositionX(), 540);
    stage.step(0.1f);
    EXPECT_LT(table->cellAtIndex(16)->getPositionX(), 540);
    // The cells start one after another: the lowest, 16, is already moving while 19 still waits.
    // The reload below puts 19 straight in its place.
    EXPECT_EQ(table->cellAtIndex(19)->getPositionX(), 540);
    table->reloadData();
    EXPECT_EQ(table->cellAtIndex(19)->getPositionX(), 0);
    stage.step(1);
    EXPECT_EQ(table->cellAtIndex(16)->getPositionX(), 0);
}
