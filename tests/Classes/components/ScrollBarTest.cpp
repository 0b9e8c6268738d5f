/*
 * Checks a scroll bar against a table with a single tall row, so that one height decides how long
 * the content is. The tests move the content, the thumb or the finger and read what the others do.
 * After a new offset or a reload a frame has to run before the thumb is read. A last test covers a
 * scrolling label, whose view has to open at the top of its text.
 */
#include "components/DScrollBar.h"

#include <gmock/gmock.h>

#include "common/Pictures.h"
#include "common/Stage.h"
#include "components/DScrollLabel.h"

using namespace eng;

namespace {

struct Rows : Object, TableViewDataSource {
    float height = 1000;
    unsigned numberOfCellsInTableView(TableView*) override { return 1; }
    Size tableCellSizeForIndex(TableView*, unsigned) override { return {300, height}; }
    TableCell* tableCellAtIndex(TableView*, unsigned) override { return TableCell::create(); }
};

struct ScrollBarTest : testing::Test {
    Stage stage;
    Ref<Rows> rows = make<Rows>();
    // Members are built in the order of their declaration, so rows has to stand above the table
    // that takes it.
    TableView* table = TableView::create(rows, {300, 400});
    NineSliceSprite* thumb = nullptr;
    DScrollBar* bar = nullptr;

    void SetUp() override {
        addPicture("track.png", 20, 40);
        addPicture("thumb.png", 20, 40);
        thumb = NineSliceSprite::create("thumb.png");
        bar = DScrollBar::create(NineSliceSprite::create("track.png"), thumb, table,
                                 ScrollBarDirection::Vertical);
        bar->setPosition(300, 200);
        stage.add(table);
        stage.add(bar);
    }
    void showAt(float offset) {
        table->setContentOffset({0, offset});
        stage.frame();
    }
};

}  // namespace

TEST_F(ScrollBarTest, FollowsTheContent) {
    // The view shows 400 of 1000, so the thumb is 400 * 400 / 1000 = 160 long and can travel 240.
    // The upper end is at 400 - 1000 = -600, with the thumb (400 - 160) / 2 = 120 above the
    // middle.
    showAt(-600);
    EXPECT_EQ(thumb->getContentSize().height, 160);
    EXPECT_EQ(thumb->getPositionY(), 120);
    showAt(-300);
    EXPECT_EQ(thumb->getPositionY(), 0);
    showAt(0);
    EXPECT_EQ(thumb->getPositionY(), -120);

    // Pulled 100 past the end, the thumb shrinks but still touches the end of the track: 135 + 130
    // / 2 = 200.
    showAt(-700);
    EXPECT_EQ(thumb->getContentSize().height, 130);
    EXPECT_EQ(thumb->getPositionY(), 135);
    showAt(-600);
    EXPECT_EQ(thumb->getContentSize().height, 160);
    EXPECT_EQ(thumb->getPositionY(), 120);

    rows->height = 2000;
    table->reloadData();
    stage.frame();
    EXPECT_EQ(thumb->getContentSize().height, 80);
    // 300 is less than the view's 400, so there is nothing to scroll.
    rows->height = 300;
    table->reloadData();
    stage.frame();
    EXPECT_FALSE(bar->isVisible());
}

TEST_F(ScrollBarTest, ScrollsByItsThumbAndTrack) {
    showAt(-600);
    stage.press(310, 320);
    stage.release(310, 320);
    EXPECT_EQ(table->getContentOffset().y, -600);
    bar->setTouchEnabled(true);
    stage.press(310, 320);
    // The thumb goes down 120 of its 240, which moves the content by half of its 600.
    stage.move(310, 200);
    EXPECT_EQ(table->getContentOffset().y, -300);
    stage.move(310, -500);
    EXPECT_EQ(table->getContentOffset().y, 0);
    stage.release(310, -500);
    // The thumb's lower end comes to a tap in the lower half, its upper end to one above.
    showAt(-300);
    // The bar's middle is at 200. With its lower end at 80, the 160 long thumb has its middle at
    // 160, which is 40 below that.
    stage.tap(310, 80);
    EXPECT_EQ(thumb->getPositionY(), -40);
    stage.tap(400, 300);
    EXPECT_EQ(thumb->getPositionY(), -40);
}

TEST_F(ScrollBarTest, NeedsATableAndADirection) {
    EXPECT_FALSE(DScrollBar::create("track.png", "thumb.png", nullptr, ScrollBarDirection::Vertical));
    EXPECT_FALSE(DScrollBar::create("track.png", "thumb.png", table, ScrollBarDirection(3)));
    // The bar stays on the stage without its table and has to get through a step.
    table->removeFromParent();
    stage.step(0.1f);
}

TEST(ScrollLabelTest, ShowsTheBeginningOfItsText) {
    Stage stage;
    std::string text;
    for (int i = 0; i < 60; ++i) text += "many words ";
    auto label = DScrollLabel::create(text, "", 24, TextAlignment::Left, {300, 200});
    auto view = as<ScrollView>(label->getChildren().at(0));
    ASSERT_TRUE(view);
    EXPECT_GT(view->getContentSize().height, 400);
    EXPECT_EQ(view->getContentOffset().y, 200 - view->getContentSize().height);
    label->setText("few");
    EXPECT_EQ(view->getContentSize(), (Size{300, 200}));
    EXPECT_EQ(view->getContentOffset().y, 0);
}
