-- A board with a list of notices. `open` shows it on a node.

local board = {}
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
    local root = layout:readCCBFromFile("SN_ui/ccb/board/board")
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
