/*
 * Builds scenes entirely from Lua and plays touches and frames on them through the stage. What the
 * handlers print is collected and compared line by line, so the tests see both the arguments that
 * reach a script and the order of the events.
 */
#include <gmock/gmock.h>

#include "common/Scripts.h"
#include "common/Stage.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Scripts build screens of their own and hear what happens on them.
class SceneScriptTest : public testing::Test {
protected:
    // Stands before the scripts, so the scene exists when they start and outlasts them at the end.
    Stage stage;
    Scripts scripts;
    void SetUp() override { scripts.run("scene = Director:shared():getRunningScene()"); }
};

TEST_F(SceneScriptTest, NodesAreBuiltAndHeard) {
    // The entry is printed first, since the handler runs inside addChild and before the script's
    // own print.
    EXPECT_THAT(scripts.run(R"(
        node = Node:create()
        node:setScriptHandler(function(event) print(event) end)
        node:setPosition(3, 4)
        node:setPosition(Point(node:getPositionX() + 1, 5))
        scene:addChild(node, 2, 7)
        print(node:getPositionX(), scene:getChildByTag(7) == node, scene:getChildren():count())
        node:removeFromParent())"),
                ElementsAre("enter", "4\ttrue\t1", "exit"));
}

TEST_F(SceneScriptTest, MenuItemsAndLayersReportTouches) {
    scripts.run(R"(
        item = MenuItem:create()
        item:setTag(5)
        item:setContentSize(Size(100, 60))
        item:setPosition(200, 200)
        item:registerScriptTapHandler(function(tag, sender) print(tag, sender == item, tolua.type(sender)) end)
        menu = Menu:create()
        menu:addChild(item)
        menu:setTouchEnabled(true)
        layer = Layer:create()
        layer:setTouchEnabled(true)
        layer:setScriptTouchHandler(function(event, x, y) print(event, x, y) return x < 300 end)
        scene:addChild(layer)
        scene:addChild(menu))");
    // The tap hits the middle of the item. The layer below would accept it too, but prints nothing
    // because the menu has taken it.
    stage.tap(200, 200);
    EXPECT_THAT(scripts.printed(), ElementsAre("5\ttrue\tMenuItem"));
    // At x = 100 the handler returns true and so hears the end as well. At 400 it returns false
    // and gets no more than the beginning.
    stage.press(100, 400);
    stage.release(110, 400);
    stage.tap(400, 400);
    EXPECT_THAT(scripts.printed(), ElementsAre("began\t100\t400", "ended\t110\t400", "began\t400\t400"));
}

TEST_F(SceneScriptTest, ActionsCallFunctions) {
    scripts.run(R"(
        layer = ColorLayer:create(Color4(255, 0, 0, 255), Size(100, 100))
        scene:addChild(layer)
        steps = Array:create()
        steps:add(MoveTo:create(0.1, Point(50, 0)))
        steps:add(Call:create(function(node) print(node == layer, node:getPositionX()) end))
        layer:runAction(Sequence:create(steps)))");
    // Starting the sequence runs none of it; that takes a step.
    EXPECT_THAT(scripts.printed(), IsEmpty());
    stage.step(0.2f);
    EXPECT_THAT(scripts.printed(), ElementsAre("true\t50"));
    // The layer now covers x from 50 to 150. Before the move this point lay at its very edge.
    EXPECT_EQ(stage.pixel(100, 50), (eng::Color4{255, 0, 0, 255}));
}

}  // namespace
