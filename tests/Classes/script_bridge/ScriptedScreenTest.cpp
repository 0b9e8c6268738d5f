#include <gmock/gmock.h>

#include "support/GameScripts.h"
#include "support/SampleResources.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

/// Screens that scripts build of the sample's layouts.
class ScriptedScreenTest : public testing::Test {
protected:
    ScriptedScreenTest() { eng::Files::shared().setSearchPaths({"", "scripts/"}); }
    ~ScriptedScreenTest() override { eng::Files::shared().setSearchPaths({""}); }

    SampleResources resources;
    GameScripts scripts;
};

TEST_F(ScriptedScreenTest, ListsAndButtonsCallTheScript) {
    EXPECT_THAT(scripts.run("screen = require('board.board').open(root, {'one', 'two', 'three'})"),
                Not(Contains(HasSubstr("ERROR"))));
    scripts.stage.step(0.5f);
    scripts.stage.tap(200, 760);
    EXPECT_THAT(scripts.printed(), ElementsAre("notice two"));
    scripts.stage.tap(200, 235);
    scripts.stage.tap(200, 760);
    EXPECT_THAT(scripts.printed(), IsEmpty());
    EXPECT_THAT(scripts.run("print(tolua.isnull(screen))"), ElementsAre("false"));
    scripts.stage.tap(440, 235);
    EXPECT_THAT(scripts.run("print(tolua.isnull(screen))"), Contains("true"));
}

TEST_F(ScriptedScreenTest, NamedNodesComeUnderTheTypeThatIsAskedFor) {
    scripts.run(
        "p = LayoutProxy:create() p:retain() screen = p:readCCBFromFile('SN_ui/ccb/board/board') "
        "root:addChild(screen)");
    EXPECT_THAT(
        scripts.run(
            "print(p:getNodeWithType('title', 'Label'):getString(), p:getNodeWithType('title', 'Menu'),"
            " p:getNodeWithType('title', 'Anything'):getTag())"),
        ElementsAre("Notices\tnil\t-1"));
    EXPECT_THAT(
        scripts.run(
            "print(p:getMemberName(p:getNode('list')), p:getMemberName(screen) == '', p:getNode('x'))"),
        ElementsAre("list\ttrue\tnil"));
    EXPECT_THAT(scripts.run("p:getNode(5)"),
                ElementsAre(HasSubstr("error in function 'LayoutProxy.getNode'.")));
    EXPECT_THAT(scripts.run("p:handleMenuEvent({}, print)"),
                ElementsAre(HasSubstr("error in function 'LayoutProxy.handleMenuEvent00'.")));
    EXPECT_THAT(scripts.run("p:releaseMembers() print(p:getNode('list'), p:readCCBFromFile('none'))"),
                testing::Contains("nil\tnil"));
}

TEST_F(ScriptedScreenTest, HandlersHearWhatTheyAskedForUntilTheyAreRemoved) {
    scripts.run(
        "p = LayoutProxy:create() p:retain() screen = p:readCCBFromFile('SN_ui/ccb/board/board') "
        "root:addChild(screen) clear = p:getNodeWithType('clear', 'ControlButton')"
        "p:handleAnimationComplate(AnimationManager:pickFromNode(screen), function(_, name) print(name) end)"
        "function onClear(sender, events) print(sender == clear, events) end");
    scripts.stage.step(0.5f);
    EXPECT_THAT(scripts.printed(), ElementsAre("open"));

    scripts.run("p:handleButtonEvent(clear, onClear, 0)");
    scripts.stage.press(200, 235);
    scripts.stage.move(200, 700);
    scripts.stage.release(200, 700);
    EXPECT_THAT(scripts.printed(), IsEmpty());
    scripts.stage.tap(200, 235);
    EXPECT_THAT(scripts.printed(), ElementsAre("true\t32"));
    scripts.run("p:removeFunction(onClear)");
    scripts.stage.tap(200, 235);
    EXPECT_THAT(scripts.printed(), IsEmpty());

    scripts.run("function onKey(key) print(key) end p:handleKeypad(onKey)");
    eng::Director::shared().getKeyDispatcher().backClicked();
    eng::Director::shared().getKeyDispatcher().menuClicked();
    EXPECT_THAT(scripts.printed(), ElementsAre("0", "1"));
    scripts.run("p:removeKeypadHandler(onKey)");
    eng::Director::shared().getKeyDispatcher().backClicked();
    EXPECT_THAT(scripts.printed(), IsEmpty());
}

TEST_F(ScriptedScreenTest, ALayoutMayOutliveItsProxy) {
    scripts.run(
        "p = LayoutProxy:create() screen = p:readCCBFromFile('SN_ui/ccb/board/board') root:addChild(screen) "
        "p:handleAnimationComplate(AnimationManager:pickFromNode(screen), print)"
        "p:handleButtonEvent(p:getNodeWithType('clear', 'ControlButton'), print)");
    scripts.stage.step(0.5f);
    scripts.stage.tap(200, 235);
    EXPECT_THAT(scripts.printed(), IsEmpty());
}

TEST_F(ScriptedScreenTest, ChildrenMoveInTheirOrder) {
    EXPECT_THAT(
        scripts.run("a, b = Node:create(), Node:create() for i = 1, 3 do a:addChild(Node:create(), 0, i) end "
                    "LayoutProxy:create():deliverChildren(a, b) local tags = '' "
                    "for i = 0, 2 do tags = tags .. b:getChildren():at(i):getTag() end "
                    "print(a:getChildrenCount(), tags)"),
        ElementsAre("0\t123"));
}

}  // namespace
