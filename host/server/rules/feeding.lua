-- What warriors and pets are fed to gain experience. Each item brings some luck, and enough of it a critical.
local chance = require "chance"
local given = require "given"
local growth = require "growth"
local lists = require "lists"
local pay = require "pay"
local refuse = require "refuse"
local tables = require "tables"

local feeding = {}

local luckOfACritical = 500

feeding.ofWarriors = { items = "data/warrior/warrior_strengthen", criticals = "data/warrior/warrior_Critical" }
feeding.ofPets = { items = "data/pet/strengthen", criticals = "data/pet/Critical" }

-- Nil when the luck is not enough yet.
local function drawCritical(player, luck, criticals)
    player.feedingLuck = (player.feedingLuck or 0) + luck
    if player.feedingLuck < luckOfACritical then return end
    player.feedingLuck = player.feedingLuck % luckOfACritical
    local draw = chance.draw(player) * 100
    for _, critical in ipairs(criticals) do
        draw = draw - critical.chance
        if draw < 0 then return critical end
    end
end

-- Returns the answer's data, with "criType" for a critical: that gives an item's experience again, "factor" times.
function feeding.feed(player, unit, menu, itemId, count)
    local item = lists.find(tables.rows(menu.items), "item", itemId) or refuse "badRequest"
    count = given.number(count, 1)
    local data = pay(player, {}, { coins = item.coins * count, items = { [itemId] = count } })
    local critical = drawCritical(player, item.luck * count, tables.rows(menu.criticals))
    local times = count + (critical and critical.factor or 0)
    data.criType = critical and critical.kind
    if not growth.train(player, unit, item.experience * times, growth.levelLimit(player)) then refuse "levelTooHigh" end
    return data
end

return feeding
