/*
 * Builds whole screens from a layout and a Lua script, then operates them with taps, keys and text
 * entry. The fixture compiles and encrypts both sources into a temporary folder, from which the
 * scripts load them as `board`. The proxy ties the two together: it reads the layout, finds nodes
 * by name and passes events to Lua functions. Several tests concern lifetimes, since handlers end
 * with their proxy while the nodes may live on.
 */
#include <gmock/gmock.h>

#include "LayoutCompiler.h"
#include "common/GameScripts.h"
#include "common/SampleResources.h"
#include "common/TestFolder.h"
#include "ui/EditBoxImplAndroid.h"
#include "utils/Cipher.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

// The tests tap fixed points, so these positions matter. At a width of 640, `clear` is centred at
// (200, 235), as 320 - 120 = 200, and `close` is at (440, 235). The list covers y from 280 to 860.
constexpr const char* kLayout = R"xml(<Layer script="true" size="100%,1136">
    <sequence name="open" duration="0.3" autoPlay="true"/>
    <ColorLayer color="#000000" opacity="160" size="100%,100%"/>
    <NineSliceSprite spriteFrame="SN_ui/common/panel.png" position="50%,568" size="560,760"/>
    <Label name="title" position="50%,900" fontSize="36" string="Notices">
        <keys sequence="open" opacity="0: 0; 0.3: 255"/>
    </Label>
    <UIAnimate animateName="win" position="50%,1020" scale="0.6"/>
    <Node name="list" position="60,280" size="520,580"/>
    <ControlButton name="clear" position="50%-120,235" size="180,68" string="Clear" fontSize="26"
        normalSpriteFrame="SN_ui/common/button.png" selectedSpriteFrame="SN_ui/common/button_down.png"/>
    <Menu size="0,0">
        <ImageMenuItem onClick="close" position="440,235"
            normalSpriteFrame="SN_ui/common/button.png" selectedSpriteFrame="SN_ui/common/button_down.png"/>
    </Menu>
    <Sprite spriteFrame="SN_ui/common/cross.png" position="50%+120,237"/>
</Layer>
)xml";

/// A board with a list of notices. `open` shows it on a node.
constexpr const char* kScript = R"lua(local board = {}
local rowSize = Size(520, 72)

local function fillRow(cell, text)
    local label = cell:getChildByTag(1)
    if not label then
        label = Label:create("", "", 24)
        label:setAnchorPoint(Point(0, 0.5))
        label:setPosition(24, rowSize.height / 2)
        cell:addChild(label, 0, 1)
    end
    label:setString(text)
    return cell
end

function board.open(parent, notices)
    local layout = LayoutProxy:create()
    local root = layout:readCCBFromFile("board")
    root:addChild(layout)   -- it lives as long as the screen

    local list = layout:getNode("list")
    local events = {
        numberOfCells = function() return #notices end,
        cellSize = function() return rowSize end,
        cellAtIndex = function(_, index, cell) return fillRow(cell or TableCell:create(), notices[index + 1]) end,
        cellTouched = function(_, cell, touch)
            if touch then print("notice " .. notices[cell:getIdx() + 1]) end
        end,
    }
    local handler = LuaEventHandler:create(function(event, ...)
        if events[event] then return events[event](...) end
    end)
    local rows = LuaTableView:createWithHandler(handler, list:getContentSize())
    rows:setVerticalFillOrder(FillOrder.TopDown)
    rows:reloadData()
    list:addChild(rows)

    layout:handleButtonEvent(layout:getNodeWithType("clear", "ControlButton"), function()
        notices = {}
        rows:reloadData()
    end, Control.kTouchUpInside)
    layout:handleMenuEvent("close", function() root:removeFromParent() end)
    parent:addChild(root)
    return root
end

return board
)lua";

/// Screens that scripts build of a layout.
class ScriptedScreenTest : public testing::Test {
protected:
    // The names on disk carry further endings, and layouts and scripts are encrypted with
    // different keys. The scripts still ask just for "board".
    ScriptedScreenTest() {
        eng::Files& files = eng::Files::shared();
        files.writeFile(folder / "board.ccbi.brova",
                        EncodeAES(layoutKey(), compileLayout(kLayout, "board.xml").value()));
        files.writeFile(folder / "board.lua.brova", EncodeAES(scriptKey(), kScript));
        // The empty entry keeps ordinary paths working beside the temporary folder.
        files.setSearchPaths({"", folder / ""});
    }
    // The search paths belong to the process and would otherwise point at a folder that is gone.
    ~ScriptedScreenTest() override { eng::Files::shared().setSearchPaths({""}); }

    TestFolder folder;
    SampleResources resources;
    GameScripts scripts;
};

TEST_F(ScriptedScreenTest, ListsAndButtonsCallTheScript) {
    EXPECT_THAT(scripts.run("screen = require('board').open(root, {'one', 'two', 'three'})"),
                Not(Contains(HasSubstr("ERROR"))));
    // Lets the opening sequence of 0.3 seconds finish before anything is tapped.
    scripts.stage.step(0.5f);
    // Rows are 72 high and start from the top at 860, so the second covers 716 to 788 and 760
    // falls into it.
    scripts.stage.tap(200, 760);
    EXPECT_THAT(scripts.printed(), ElementsAre("notice two"));
    // `clear` gives `notices` a new empty table. The list's functions share that variable, so
    // after the reload the same tap finds no row.
    scripts.stage.tap(200, 235);
    scripts.stage.tap(200, 760);
    EXPECT_THAT(scripts.printed(), IsEmpty());
    // Clearing must leave the screen open; the menu item at 440 is what closes it.
    EXPECT_THAT(scripts.run("print(tolua.isnull(screen))"), ElementsAre("false"));
    scripts.stage.tap(440, 235);
    EXPECT_THAT(scripts.run("print(tolua.isnull(screen))"), Contains("true"));
}

TEST_F(ScriptedScreenTest, NamedNodesComeUnderTheTypeThatIsAskedFor) {
    // The proxy is in no node tree, so without `retain` it would be gone by the next run.
    scripts.run(
        "p = LayoutProxy:create() p:retain() screen = p:readCCBFromFile('board') "
        "root:addChild(screen)");
    // The title is a Label, so asking for a Menu gives nil. A type name that is not known still
    // gives the node, here with its default tag of -1.
    EXPECT_THAT(
        scripts.run(
            "print(p:getNodeWithType('title', 'Label'):getString(), p:getNodeWithType('title', 'Menu'),"
            " p:getNodeWithType('title', 'Anything'):getTag())"),
        ElementsAre("Notices\tnil\t-1"));
    // The layout's root was given no name, which comes back as an empty string, whereas an unknown
    // name comes back as nil.
    EXPECT_THAT(
        scripts.run(
            "print(p:getMemberName(p:getNode('list')), p:getMemberName(screen) == '', p:getNode('x'))"),
        ElementsAre("list\ttrue\tnil"));
    // A wrong argument type is reported as an error that names the function, not treated as a
    // missing node.
    EXPECT_THAT(scripts.run("p:getNode(5)"),
                ElementsAre(HasSubstr("error in function 'LayoutProxy.getNode'.")));
    EXPECT_THAT(scripts.run("p:handleMenuEvent({}, print)"),
                ElementsAre(HasSubstr("error in function 'LayoutProxy.handleMenuEvent00'.")));
    // After the release a name that worked before finds nothing.
    EXPECT_THAT(scripts.run("p:releaseMembers() print(p:getNode('list'), p:readCCBFromFile('none'))"),
                testing::Contains("nil\tnil"));
}

TEST_F(ScriptedScreenTest, HandlersHearWhatTheyAskedForUntilTheyAreRemoved) {
    scripts.run(
        "p = LayoutProxy:create() p:retain() screen = p:readCCBFromFile('board') "
        "root:addChild(screen) clear = p:getNodeWithType('clear', 'ControlButton')"
        "p:handleAnimationComplate(AnimationManager:pickFromNode(screen), function(_, name) print(name) end)"
        "function onClear(sender, events) print(sender == clear, events) end");
    // Half a second takes the sequence past its end, which is when the handler is called with its
    // name.
    scripts.stage.step(0.5f);
    EXPECT_THAT(scripts.printed(), ElementsAre("open"));

    // With 0 as the events, a finger that slides off the button and lifts elsewhere stays silent,
    // while a tap inside is told, with 32.
    scripts.run("p:handleButtonEvent(clear, onClear, 0)");
    scripts.stage.press(200, 235);
    scripts.stage.move(200, 700);
    scripts.stage.release(200, 700);
    EXPECT_THAT(scripts.printed(), IsEmpty());
    scripts.stage.tap(200, 235);
    EXPECT_THAT(scripts.printed(), ElementsAre("true\t32"));
    // Handlers are removed by the function itself, so the script must keep it in a variable; an
    // equal function written anew would be a different value.
    scripts.run("p:removeFunction(onClear)");
    scripts.stage.tap(200, 235);
    EXPECT_THAT(scripts.printed(), IsEmpty());

    scripts.run("function onKey(key) print(key) end p:handleKeypad(onKey)");
    // The key handler gets 0 for back and 1 for menu.
    eng::Director::shared().getKeyDispatcher().backClicked();
    eng::Director::shared().getKeyDispatcher().menuClicked();
    EXPECT_THAT(scripts.printed(), ElementsAre("0", "1"));
    scripts.run("p:removeKeypadHandler(onKey)");
    eng::Director::shared().getKeyDispatcher().backClicked();
    EXPECT_THAT(scripts.printed(), IsEmpty());
}

TEST_F(ScriptedScreenTest, ThePagesKeysEndWithIt) {
    auto& keys = eng::Director::shared().getKeyDispatcher();
    // The proxy is a child of the page here, so the page owns it and no `retain` is needed.
    scripts.run(
        "page = Node:create() root:addChild(page) layout = LayoutProxy:create() page:addChild(layout) "
        "layout:handleKeypad(print)");
    keys.backClicked();
    EXPECT_THAT(scripts.printed(), ElementsAre("0"));
    scripts.run("page:removeFromParent()");
    // A frame runs between the removal and the key press, so that what is released at its end is
    // gone by then.
    scripts.stage.frame();
    keys.backClicked();
    EXPECT_THAT(scripts.printed(), IsEmpty());
}

TEST_F(ScriptedScreenTest, APageHasATextField) {
    // The last proxy is held by nothing, so its `print` adds no line: the four expected ones come
    // from the handler registered on the field.
    scripts.run(
        "field = EditBox:create(Size(300, 60), NineSliceSprite:create()) field:setPosition(200, 500) "
        "field:setFont('Arial', 24) field:setMaxLength(8) root:addChild(field) "
        "field:registerScriptEditBoxHandler(function(event, box) print(event, box:getText()) end) "
        "LayoutProxy:create():handleEditEvent(field, print)");
    scripts.stage.tap(200, 500);
    // Ends the text dialog as if the player had entered "Ann". The field reports the change first,
    // then the end and the return, with the new text in all three.
    eng::EditBoxImplAndroid::finishDialog("Ann");
    EXPECT_THAT(scripts.printed(), ElementsAre("began\t", "changed\tAnn", "ended\tAnn", "return\tAnn"));
}

TEST_F(ScriptedScreenTest, ALayoutMayOutliveItsProxy) {
    // Unlike the other tests this one does not retain the proxy. It goes after the script, while
    // `root` keeps the screen, so both the sequence's end and the tap find no handler left and
    // must do no harm.
    scripts.run(
        "p = LayoutProxy:create() screen = p:readCCBFromFile('board') root:addChild(screen) "
        "p:handleAnimationComplate(AnimationManager:pickFromNode(screen), print)"
        "p:handleButtonEvent(p:getNodeWithType('clear', 'ControlButton'), print)");
    scripts.stage.step(0.5f);
    scripts.stage.tap(200, 235);
    EXPECT_THAT(scripts.printed(), IsEmpty());
}

TEST_F(ScriptedScreenTest, ChildrenMoveInTheirOrder) {
    // The tags are joined in the order of the new parent's children: "123" shows that the order
    // was kept, and the count of 0 that the children were moved, not shared.
    EXPECT_THAT(
        scripts.run("a, b = Node:create(), Node:create() for i = 1, 3 do a:addChild(Node:create(), 0, i) end "
                    "LayoutProxy:create():deliverChildren(a, b) local tags = '' "
                    "for i = 0, 2 do tags = tags .. b:getChildren():at(i):getTag() end "
                    "print(a:getChildrenCount(), tags)"),
        ElementsAre("0\t123"));
}

}  // namespace
