/*
 * Drives a scrolling list whose rows are supplied by a Lua function. `makeTable` builds it with a
 * handler that answers for the number, size and content of cells and passes each event to the
 * global `log`. Tests replace `log` to pick the events they care about, then scroll or touch the
 * list and compare what was printed.
 */
#include "script_bridge/LuaTableView.h"

#include <gmock/gmock.h>

#include <lua.hpp>

#include "common/GameScripts.h"
#include "components/DLayerModal.h"

using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

/// A list of ten rows, 100 high, in a window of 400 that begins at (0, 0). `log` prints its events.
class LuaTableViewTest : public testing::Test {
protected:
    GameScripts scripts;

    // `handler`, `table` and `rows` are left as globals for later scripts, and changing `rows`
    // takes effect at the next reload. For `cellAtIndex` the second extra argument is a used cell
    // or nil, so the handler reuses a cell when it is offered one.
    void makeTable(int rows) {
        scripts.run("rows = " + std::to_string(rows) + R"(
            function log(...) print(...) end
            handler = LuaEventHandler:create(function(event, table, ...)
                log(event, ...)
                if event == 'numberOfCells' then return rows end
                if event == 'cellSize' then return Size(640, 100) end
                if event == 'cellAtIndex' then return select(2, ...) or TableCell:create() end
            end)
            table = LuaTableView:createWithHandler(handler, Size(640, 400))
            root:addChild(table))");
    }
    /// Shows only events that the pattern finds.
    void listen(const std::string& pattern) {
        // The handler looks `log` up at each event, so this works on a table that exists already.
        // The number printed is how many arguments follow the event's name.
        scripts.run("function log(event, ...) if event:find('" + pattern +
                    "') then print(event, select('#', ...)) end end");
    }
    // The scripts' root is the scene's first child, and the table is what was added to it last;
    // call this before adding anything else to the root.
    LuaTableView* table() {
        return eng::as<LuaTableView>(scripts.stage.scene()->getChildren().at(0)->getChildren().last());
    }
};

TEST_F(LuaTableViewTest, AnEmptyListAsksOnlyForItsNumber) {
    makeTable(0);
    // Scrolling may be reported, but neither a size nor a cell is asked for.
    EXPECT_THAT(scripts.run("table:reloadData()"), Each(testing::AnyOf("numberOfCells", "scroll")));
}

TEST_F(LuaTableViewTest, UsedCellsComeBackToBeFilledAgain) {
    makeTable(10);
    listen("cellAtIndex");
    // A window of 400 shows four rows of 100; each is asked for once with its index and a cell.
    EXPECT_THAT(scripts.run("table:reloadData()"),
                testing::AllOf(testing::SizeIs(4), Each("cellAtIndex\t2")));
}

TEST_F(LuaTableViewTest, ATapIsToldStepByStep) {
    makeTable(10);
    listen("^cell[THU]");
    // Rows fill from the bottom and the list starts at its top, 600 up its content of 1000. A
    // touch at y 250 is therefore at 850, which is row 8.
    scripts.stage.press(300, 250);
    EXPECT_THAT(scripts.printed(), ElementsAre("cellHighlight\t2", "cellTouchBegan\t2"));
    // `numberOfCells` carries no cell, so it is left out before `getIdx` is called.
    scripts.run(
        "function log(event, cell, touch) if event ~= 'numberOfCells' then print(event, cell:getIdx(), "
        "touch) end end");
    scripts.stage.release(300, 250);
    // `cellTouched` comes twice, first with the touch and then without. A handler that acts on
    // both would act twice for one tap.
    EXPECT_THAT(scripts.printed(), ElementsAre(HasSubstr("cellTouched\t8\tuserdata"),
                                               "cellUnhighlight\t8\tnil", "cellTouched\t8\tnil"));
}

TEST_F(LuaTableViewTest, ANewTableBuildsItsCellsOnce) {
    makeTable(10);
    listen("cellAtIndex");
    EXPECT_THAT(scripts.run("LuaTableView:createWithHandler(handler, Size(640, 400))"), testing::SizeIs(4));
}

TEST_F(LuaTableViewTest, NoTapWhileASecondFingerIsDown) {
    makeTable(10);
    listen("^cellTouch[eE]");
    // The reference keeps the list alive between leaving the root and joining the modal layer.
    eng::Ref<LuaTableView> list = table();
    list->removeFromParent();
    auto modal = eng::create<DLayerModal>();
    modal->addChild(list);
    scripts.stage.add(modal);
    auto& touches = eng::Director::shared().getTouchDispatcher();
    scripts.stage.press(300, 250);
    // The second finger goes down far from the list but before the first is lifted, and that is
    // enough to prevent `cellTouched`.
    touches.touchBegan(1, {100, 1000});
    scripts.stage.release(300, 250);
    touches.touchEnded(1, {100, 1000});
    EXPECT_THAT(scripts.printed(), ElementsAre("cellTouchEnded\t2"));
}

TEST_F(LuaTableViewTest, ADragScrollsAndTouchesNoCell) {
    makeTable(10);
    listen("^cellTouch");
    // Moves 200 along the list: the touch begins and ends, but `cellTouched` is not sent.
    scripts.stage.drag({300, 350}, {300, 150}, 0.2f);
    EXPECT_THAT(scripts.printed(), ElementsAre("cellTouchBegan\t2", "cellTouchEnded\t2"));
    listen("^scroll");
    EXPECT_THAT(scripts.run("table:setContentOffset(Point(0, -50))"), ElementsAre("scroll\t0", "scroll\t0"));
}

TEST_F(LuaTableViewTest, BadAnswersLeaveTheListRunning) {
    makeTable(10);
    // The count '2.5' is text and no cell is ever returned; the missing cell is reported as an
    // error, and the list carries on.
    EXPECT_THAT(scripts.run("LuaTableView:createWithHandler(LuaEventHandler:create(function(event) "
                            "if event == 'numberOfCells' then return '2.5' end "
                            "if event == 'cellSize' then return Size(640, 100) end end), Size(640, 400))"),
                testing::Contains("[LUA ERROR] #ferror in function 'LuaEventHandler.tableCellAtIndex'."));
    // The failed answers must not pile up on the Lua stack.
    EXPECT_EQ(lua_gettop(scripts.state()), 0);
    // Scripts that guard their tables and globals against wrong names.
    EXPECT_THAT(
        scripts.run("guard = {__index = function(_, name) error('no ' .. name) end} setmetatable(_G, guard) "
                    "LuaTableView:createWithHandler(LuaEventHandler:create(function(event) "
                    "return event == 'numberOfCells' and 1 or setmetatable({}, guard) end), Size(640, 400))"),
        testing::AllOf(testing::Not(IsEmpty()),
                       Each("[LUA ERROR] #ferror in function 'LuaEventHandler.tableCellAtIndex'.")));
    // The guard covers reads only, so a new global can still be set. A table without a handler
    // stays silent.
    EXPECT_THAT(scripts.run("none = LuaTableView:createWithHandler(nil, Size(640, 400)) none:reloadData()"),
                IsEmpty());
}

TEST_F(LuaTableViewTest, TheIndicatorFollowsTheContent) {
    makeTable(10);
    auto node = eng::Node::create();
    auto bar = eng::NineSliceSprite::create();
    bar->setPreferredSize({8, 16});
    auto track = eng::NineSliceSprite::create();
    track->setPreferredSize({12, 20});
    table()->setScrollNode(node);
    table()->setScrollBar(bar);
    table()->setScrollTrack(track);
    table()->setScrollOffset(-5);
    // Resetting again changes nothing.
    for (int i = 0; i < 2; ++i) {
        // The window shows 400 of 1000, a share of 0.4, so the bar is 160 - 4 = 156 high. Its x is
        // the width 640 less the offset 5 and 2, which is 633.
        table()->resetScroll();
        EXPECT_EQ(bar->getPreferredSize(), (eng::Size{8, 400 * 0.4f - 4}));
        EXPECT_EQ(track->getPreferredSize(), (eng::Size{12, 400}));
        EXPECT_FLOAT_EQ(bar->getPositionX(), 640 - 5 - 2);
    }
    table()->setContentOffset({0, 0});
    // The result is -2 at the bottom of the list; at the top it is 842, so the bar travels 844,
    // which is 1000 - 156.
    EXPECT_FLOAT_EQ(bar->getPositionY(), 1000 - 844 - 156 - 2);
    table()->setContentOffset({0, -600});
    EXPECT_FLOAT_EQ(bar->getPositionY(), 1000 - 156 - 2);
    // The track is moved against the offset, so it stays in the window while the content scrolls.
    EXPECT_FLOAT_EQ(track->getPositionY(), 600);

    // Two rows are 200 high and fit into 400, so there is nothing to scroll and both parts are
    // hidden.
    scripts.run("rows = 2 table:reloadData() table:resetScroll()");
    EXPECT_FALSE(bar->isVisible());
    EXPECT_FALSE(track->isVisible());
}

}  // namespace
