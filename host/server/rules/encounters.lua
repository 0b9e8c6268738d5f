-- What a player meets on the road: something on every second walk, and the seven kinds in turn. An encounter waits
-- for an hour, in the form that the game is told.
local chance = require "chance"
local lists = require "lists"
local offers = require "offers"
local owned = require "owned"
local refuse = require "refuse"
local tables = require "tables"

local encounters = { expert = 1, scroll = 2, warrior = 3, trader = 4, robbers = 5, boss = 6, chest = 7 }

local walksBetween, patience = 2, 3600
local order = { "expert", "chest", "trader", "scroll", "robbers", "warrior", "boss" }

local function offer(player, ids)
    local id = chance.pick(player, ids)
    return { product = { id = id, unit_price = offers.priceOf(tables.row("data/mall/products", id)) } }
end

local makers = {
    expert = function(player) return { exp = 10 + 5 * player.user.lv } end,
    scroll = function(player) return { item = { itemId = chance.pick(player, { 2110, 2111 }), num = 1 } } end,
    warrior = function(player) return offer(player, { 601, 602, 603 }) end,
    trader = function(player) return offer(player, { 611, 612 }) end,
    robbers = function(player) return { item = { itemId = chance.pick(player, { 2001, 2007 }), num = 2 } } end,
    boss = function(player) return { bossWarriorId = 205, bossLevel = player.user.lv } end,
    chest = function(player) return offer(player, { 621, 622 }) end,
}

-- Those that have not gone yet.
function encounters.waiting(player)
    local waiting = {}
    for _, encounter in ipairs(player.encounters or {}) do
        if encounter["end"] > front.time() then table.insert(waiting, encounter) end
    end
    player.encounters = waiting
    return waiting
end

-- Counts a walk, and returns what is met on it, if anything.
function encounters.walk(player)
    player.walks = (player.walks or 0) + 1
    if player.walks % walksBetween ~= 0 then return end
    local kind = order[(player.walks / walksBetween - 1) % #order + 1]
    local encounter = makers[kind](player)
    encounter.id, encounter.type, encounter["end"] = owned.newId(player), encounters[kind], front.time() + patience
    table.insert(encounters.waiting(player), encounter)
    return encounter
end

-- Ends the encounter and returns it; refuses when none of that id and type waits.
function encounters.take(player, id, type)
    local encounter = lists.remove(encounters.waiting(player), "id", id)
    return encounter and encounter.type == type and encounter or refuse "encounterGone"
end

return encounters
