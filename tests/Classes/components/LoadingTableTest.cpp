/*
 * Checks how a list asks its delegate for more rows when it is pulled past its end. Data source
 * and loading delegate are one object, so a test sets the row count, reloads, pulls and reads
 * whether the number of loads grew. Each load that was asked for is ended with endLoading before
 * the next pull.
 */
#include "components/DLoadingTableView.h"
#include "support/FeatureTest.h"

using eng::TableCell, eng::TableView;

namespace {

struct Pages : eng::Object, eng::TableViewDataSource, DLoadingTableViewDelegate {
    unsigned count = 0, loads = 0;

    unsigned numberOfCellsInTableView(TableView*) override { return count; }
    eng::Size cellSizeForTable(TableView*) override { return {600, 100}; }
    TableCell* tableCellAtIndex(TableView* table, unsigned) override {
        return table->reuseOrCreate<TableCell>();
    }
    void startLoading() override { ++loads; }
};

struct DLoadingTableViewTest : FeatureTest {
    eng::Ref<Pages> pages = eng::make<Pages>();
    DLoadingTableView* table = nullptr;

    void SetUp() override {
        auto screen = eng::create<DLayer>();
        table = DLoadingTableView::create(pages, {600, 500});
        table->setVerticalFillOrder(eng::FillOrder::TopDown);
        table->setLoadingDelegate(pages);
        table->setPageSize(20);
        screen->addChild(table);
        show(screen);
    }
    void fill(unsigned rows) {
        pages->count = rows;
        table->reloadData();
    }
    /// Lets go of the list that far past its end, and tells whether a page was asked for.
    bool pull(float distance) {
        const unsigned before = pages->loads;
        // The far too large 1e6 is clamped to the largest offset allowed, which is the end of the
        // list.
        table->setContentOffset(table->clampedOffset({0, 1e6}));
        stage.press(300, 200);
        stage.move(300, 240);
        // Set directly after the finger moved, so the release happens at exactly this distance,
        // whatever the drag did to the offset.
        table->setContentOffset(table->clampedOffset({0, 1e6}) + eng::Point(0, distance));
        stage.release(300, 240);
        stage.step(1);
        return pages->loads > before;
    }
};

TEST_F(DLoadingTableViewTest, APullPastTheEndAsksForTheNextPage) {
    for (unsigned rows : {20, 3}) {
        fill(rows);
        const float rest = table->clampedOffset({0, 1e6}).y;
        EXPECT_FALSE(pull(50)) << rows;
        EXPECT_TRUE(pull(51)) << rows;
        EXPECT_EQ(table->getContentOffset().y, rest + 50) << "held open";
        table->endLoading();
        EXPECT_EQ(table->getContentOffset().y, rest) << "refused";
        table->setReachTheEnd(false);
    }
}

TEST_F(DLoadingTableViewTest, TheFirstNewRowsComeIntoSightAndAShortPageIsTheLast) {
    fill(20);
    ASSERT_TRUE(pull(60));
    fill(40);
    table->endLoading();
    // 20 new rows of 100 add 2000 below the old end, and the list stops 200 short of that: three
    // old rows and two new ones fill the height of 500.
    EXPECT_EQ(table->getContentOffset().y, -1800);
    EXPECT_FALSE(table->getReachTheEnd());
    ASSERT_TRUE(pull(60));
    fill(45);
    table->endLoading();
    // Five new rows add 500, again less 200.
    EXPECT_EQ(table->getContentOffset().y, -300);
    EXPECT_FALSE(pull(60)) << "45 rows are no whole pages";
}

}  // namespace
