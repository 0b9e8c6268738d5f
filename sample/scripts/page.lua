-- What the scripted screens share: pages made of layouts, lists, and the server's actions.
local json = require "cjson"

local Page = {}
Page.__index = Page

-- Reads a layout, into a node if one is given. Its buttons call the functions of their names in `taps`.
function Page.read(layoutName, taps, parent)
    local layout = LayoutProxy:create()
    local root = layout:readCCBFromFile("ui/ccb/scripted/" .. layoutName)
    root:addChild(layout) -- it lives as long as the page
    for name, tap in pairs(taps or {}) do layout:handleMenuEvent(name, tap) end
    if parent then parent:addChild(root) end
    return setmetatable({ root = root, layout = layout }, Page)
end

-- A page that fills the screen, under the player's bar.
function Page.open(screen, layoutName, taps)
    local page = Page.read(layoutName, taps, screen)
    local bar = UserInfoView:sharedUserInfoView()
    bar:removeFromParentAndCleanup(false)
    screen:addChild(bar)
    return page
end

function Page:node(name) return self.layout:getNode(name) end

function Page:write(name, text, ...)
    self:node(name):setString(select("#", ...) > 0 and text:format(...) or tostring(text))
end

-- For a button that is known by its own name, or belongs to a widget.
function Page:whenTapped(item, tap) self.layout:handleMenuEvent(item, tap) end

-- Fills the place with a list of `count()` rows. `show(cell, number)` draws one into an empty cell. The list is drawn
-- by its `reloadData`.
function Page.list(place, rowSize, count, show)
    local events = {
        numberOfCells = count,
        cellSize = function() return rowSize end,
        cellAtIndex = function(_, index, cell)
            cell = cell or TableCell:create()
            cell:removeAllChildren()
            show(cell, index + 1)
            return cell
        end,
    }
    local handler = LuaEventHandler:create(function(event, ...)
        if events[event] then return events[event](...) end
    end)
    local rows = LuaTableView:createWithHandler(handler, place:getContentSize())
    rows:setVerticalFillOrder(FillOrder.TopDown)
    place:addChild(rows)
    return rows
end

-- Sends an action of the server. While the screen is there, `hear` gets the answer's data, or nil when there is none,
-- and the number under which the game keeps the rewards.
function Page.ask(screen, module, action, parameters, hear, isBattle)
    local function onAnswer(request, text)
        if tolua.isnull(screen) then return end
        local isAnswer, answer = pcall(json.decode, text)
        local data = isAnswer and answer.code == "0000" and answer.data
        hear(type(data) == "table" and data or nil, json.decode(request).a.uuid)
    end
    GameManager:sharedGameManager():getHttpClient():requestFromLua(onAnswer, module, action, json.encode(parameters),
        isBattle or false, true, true)
end

function Page.post(name, object)
    NotificationCenter:sharedNotificationCenter().__Notification__:postNotification(name, object)
end

function Page.tip(text) BaseTips:sharedTips():alert(text) end

-- Whatever a screen hears of the game, it hears as long as it is there.
function Page.observe(screen, object, name, hear) object.__Notification__:registerScriptObserver(screen, hear, name) end

function Page.goTo(feature, userObject) Game:sharedGame():NavigateTo(feature, userObject ~= nil, userObject, true) end

return Page
