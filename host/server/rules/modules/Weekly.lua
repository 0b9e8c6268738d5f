-- The weekly features. One that is on lets the player in once a day and pays by its weather, and each visit earns one of
-- the week's gifts.
local festival = require "festival"
local refuse = require "refuse"
local rewards = require "rewards"
local tables = require "tables"

local Weekly = {}

-- By the types of data/weekly; the last one are the gifts.
local finds = {
    { rewards.coins, 0, 5000 }, { rewards.item, tables.constant("ITEM_ALCHEMY"), 50 }, { rewards.item, 10570, 10 },
}
local gifts, jadeOfGift = 4, 20

local function openOne() return festival.weekly()[1] end

-- How often there is something to fetch.
local function visitsLeft(player, type)
    if type == gifts then return player.weekGifts or 0 end
    return openOne().type == type and not player.today.weeklyVisit and 1 or 0
end

function Weekly.get(player, a) return { left = visitsLeft(player, a.type) } end

function Weekly.visit(player, a)
    local left = visitsLeft(player, a.type)
    if left == 0 then refuse "usedUpToday" end
    local data = { left = left - 1 }
    if a.type == gifts then
        player.weekGifts = left - 1
        return rewards.give(player, data, rewards.points, 0, jadeOfGift)
    end
    player.today.weeklyVisit, player.weekGifts = true, (player.weekGifts or 0) + 1
    local kind, id, count = unpack(finds[a.type])
    local effect = tables.row("data/weekly/weather_effect", openOne().weather).effect
    return rewards.give(player, data, kind, id, math.floor(count * (100 + effect) / 100))
end

return Weekly
