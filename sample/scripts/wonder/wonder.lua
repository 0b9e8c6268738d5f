-- The encounters on the road that the player has left waiting, each with its choices.
local Page = require "scripts.page"

local screen = this
local models = DataManager:sharedDataManager()
local user = models:getUserModel():getUserInfo()
local center = NotificationCenter:sharedNotificationCenter()
local duelEndurance, leaving = 2, 1

local waiting, isTrading = {}, false
local page, list

local reload

-- Nobody waits longer than he has said.
local function reloadWhenOneLeaves()
    local first = math.huge
    for _, encounter in ipairs(waiting) do first = math.min(first, encounter["end"]) end
    screen:stopActionByTag(leaving)
    if first == math.huge then return end
    local steps = Array:create()
    steps:add(Delay:create(math.max(1, first + 1 - GameManager:sharedGameManager():getServerTime())))
    steps:add(Call:create(reload))
    local wait = Sequence:create(steps)
    wait:setTag(leaving)
    screen:runAction(wait)
end

function reload()
    Page.ask(screen, "Wonder", "get", {}, function(data)
        waiting = data and data.encounters or waiting
        page:node("empty"):setVisible(#waiting == 0)
        list:reloadData()
        reloadWhenOneLeaves()
    end)
end

-- --- choices ---

local function choose(action, parameters, isBattle)
    return function(encounter)
        parameters.id = encounter.id
        Page.ask(screen, "Wonder", action, parameters, function(data)
            if data and data.useEndu then user:changeEnduranceBy(data.useEndu) end
            reload()
        end, isBattle)
    end
end

-- The game asks first and trades by itself.
local function trade(encounter)
    local price = encounter.product.unit_price
    if user:getPoints() < price then return Page.post("not enough point", nil) end
    isTrading = true
    Game:sharedGame():onConfirmFromLua(encounter.id, encounter.type, 1, price)
end

local function duel(encounter)
    if user:getEndurance() < duelEndurance then return screen:showEnduranceNotEnough() end
    choose("boss", {}, true)(encounter)
end

-- --- kinds of encounters, by their type ---

local function text(key, ...) return Lang:sharedLang():getLocalString(key):format(...) end
local function product(encounter) return models:getMallModel():getProductBaseByID(encounter.product.id) end
local function nameOf(warriorId) return models:getWarriorModel():getWarriorBaseByWID(warriorId):getWarriorName() end

local kinds = {
    {
        title = "A wise teacher", picture = "qiyu_icon_gaoren",
        text = function() return text("$gaorenzhidian") end,
        { "Listen", choose("superior", { double = 0 }) }, { "x2: 10 jade", choose("superior", { double = 1 }) },
    },
    {
        title = "A hidden scroll", picture = "qiyu_icon_juanzong",
        text = function() return text("$shenbijuanzhou1") end,
        { "Unroll", choose("treasure", { double = 0 }) }, { "x2: 10 jade", choose("treasure", { double = 1 }) },
    },
    {
        title = "A chance meeting", picture = "qiyu_icon_ouyu",
        text = function(encounter)
            return nameOf(product(encounter):getItemId()) .. ". " .. text("$buqieryu", encounter.product.unit_price)
        end,
        { "Farewell", choose("warrior", { buy = 0 }) }, { "Recruit", trade },
    },
    {
        title = "A wandering trader", picture = "qiyu_icon_shangren",
        text = function(encounter)
            return text("$yunyoushangren", product(encounter):getProductName(), encounter.product.unit_price)
        end,
        { "No, thanks", choose("trader", { buy = 0 }) }, { "Buy", trade },
    },
    {
        title = "Robbers!", picture = "qiyu_icon_dajie",
        text = function() return text("$lujianbuping") end,
        { "Walk past", choose("fight", { gg = 1 }, true) }, { "Step in", choose("fight", { gg = 0 }, true) },
    },
    {
        title = "A challenge", picture = "qiyu_icon_tiaozhan",
        text = function(encounter)
            local champion = ("%s, level %d. "):format(nameOf(encounter.bossWarriorId), encounter.bossLevel)
            return champion .. text("yingxiongtiaozhan")
        end,
        nil, { "Accept", duel },
    },
    {
        title = "A chest", picture = "chest_1",
        text = function() return "Somebody has left it by the road." end,
        { "Open", choose("box", { buy = 0 }) }, { "x3: 20 jade", choose("box", { buy = 1 }) },
    },
}

-- --- the page ---

local function showChoice(row, button, choice, encounter)
    row:node(button):setVisible(choice ~= nil)
    if not choice then return end
    row:write(button .. "Text", choice[1])
    row:whenTapped(row:node(button), function() choice[2](encounter) end)
end

local function showRow(cell, number)
    local encounter = waiting[number]
    local kind = kinds[encounter.type]
    local row = Page.read("wonder_row", {}, cell)
    local picture = Sprite:create("SN_ui/qiyu/" .. kind.picture .. ".png")
    picture:setScale(100 / picture:getContentSize().width)
    row:node("picture"):addChild(picture)
    row:write("title", kind.title)
    row:write("text", kind.text(encounter))
    row:write("time", "Waits until " .. TimeUtil:formatTime(encounter["end"], "%H:%M"))
    showChoice(row, "first", kind[1], encounter)
    showChoice(row, "second", kind[2], encounter)
end

page = Page.open(screen, "wonder", { onBack = function() Page.goTo(kNavHome) end })
list = Page.list(page:node("list"), Size(600, 176), function() return #waiting end, showRow)
Page.observe(screen, center, "show drops", function()
    if isTrading then reload() end
    isTrading = false
end)
reload()
