local arrays = require "arrays"
local chance = require "chance"
local fight = require "battle.fight"
local lists = require "lists"
local pay = require "pay"
local refuse = require "refuse"
local rewards = require "rewards"
local rivals = require "rivals"
local sides = require "battle.sides"
local tables = require "tables"

local MagicArray = {}

local colours = { "green", "blue", "purple", "red" }

-- The piece, its row, and the name of its colour.
local function find(player, id)
    local piece = lists.find(player.equips, "id", id) or refuse "badRequest"
    local row = arrays.rowOf(piece) or refuse "badRequest"
    return piece, colours[row.grade]
end

function MagicArray.useMagicArray(player, a)
    player.arrayInUse = find(player, a.id).id
    return { magicArray = arrays.tellUse(player) }
end

-- The one that somebody has in use.
function MagicArray.getMagicArray(player, a)
    local other = rivals.orSelf(player, a.uid) or refuse "badRequest"
    return { magicArray = arrays.tellUse(other), magicEquip = arrays.inUse(other) }
end

-- --- growth ---

-- Its tables hold what has been spent by a level.
local function costOfNext(name, level, column)
    local nextRow = tables.row(name, level + 1) or refuse "badRequest"
    return nextRow[column] - tables.row(name, level)[column]
end

-- The stones of attack, defence and health.
local stones = { 60001, 60002, 60003 }

function MagicArray.strengthenMagicArray(player, a)
    local piece, colour = find(player, a.id)
    local cost, items = costOfNext("data/MagicArray/MagicArray_lv", piece.lv, colour), {}
    for _, code in ipairs(piece.m_attrelem) do items[stones[code]] = (items[stones[code]] or 0) + cost end
    piece.lv = piece.lv + 1
    return pay(player, { equip = piece }, { items = items })
end

local flags, scrolls = 10244, 10245

function MagicArray.advancedMagicArray(player, a)
    local piece, colour = find(player, a.id)
    local function costOf(material)
        return costOfNext("data/MagicArray/MagicArray_up", piece.refining, colour .. " " .. material)
    end
    local items = { [flags] = costOf "flags" }
    if costOf "scrolls" > 0 then items[scrolls] = costOf "scrolls" end
    piece.refining = piece.refining + 1
    return pay(player, { equip = piece }, { items = items })
end

local refund = 0.8

-- Smelts arrays that are not in use, for what the game has shown beforehand.
function MagicArray.refineryMagicArray(player, a)
    if type(a.costId) ~= "table" or #a.costId == 0 then refuse "badRequest" end
    local data = {}
    for _, id in ipairs(a.costId) do
        local piece, colour = find(player, id)
        if id == player.arrayInUse then refuse "badRequest" end
        local spent, costOfSlot = { 0, 0, 0 }, tables.row("data/MagicArray/MagicArray_lv", piece.lv)[colour]
        for _, code in ipairs(piece.m_attrelem) do spent[code] = spent[code] + costOfSlot end
        for code, count in ipairs(spent) do
            rewards.give(player, data, rewards.item, stones[code], math.floor(refund * count))
        end
        local promotion = tables.row("data/MagicArray/MagicArray_up", piece.refining)
        rewards.give(player, data, rewards.item, flags, math.floor(refund * promotion[colour .. " flags"]))
        rewards.give(player, data, rewards.item, scrolls, promotion[colour .. " scrolls"])
        lists.remove(player.equips, "id", id)
    end
    return data
end

-- --- robbing ---

local holdersListed, levelsAhead = 8, 2

-- Other holders, none of them far above the player.
local function draw(player)
    local first = 1
    while rivals.get(first).user.lv > player.user.lv + levelsAhead and first + 2 * holdersListed <= rivals.count do
        first = first + 1
    end
    local ranks = {}
    for place = 1, holdersListed do
        ranks[place] = first + 2 * (place - 1) + math.floor(2 * chance.draw(player))
    end
    player.arrayHolders = { ranks = ranks, refreshTs = player.arrayHolders and front.time() or 0 }
end

local function tellHolders(player)
    local info = { refresh_ts = player.arrayHolders.refreshTs, db_list = {}, rank_list = {} }
    for place, rank in ipairs(player.arrayHolders.ranks) do
        local rival = rivals.get(rank)
        info.db_list[place] = {
            rank = rank, level = rival.user.lv, name = rival.user.name, lid = rival.formations[1].wid,
        }
    end
    return { info = info, num = player.today.robberies or 0 }
end

function MagicArray.getList(player)
    if not player.arrayHolders then draw(player) end
    return tellHolders(player)
end

function MagicArray.refreshList(player)
    local former = player.arrayHolders
    if former and front.time() < former.refreshTs + tables.constant("MAGICARRAY_REFRESH_CD") then refuse "badRequest" end
    draw(player)
    return tellHolders(player)
end

local function takeSpoils(player, data)
    for _, stone in ipairs(stones) do rewards.give(player, data, rewards.item, stone, 5 + math.floor(6 * chance.draw(player))) end
    return rewards.give(player, data, rewards.item, flags, 2)
end

-- "num" counts the challenges of the day, lost or won.
function MagicArray.challenge(player, a)
    local rival = rivals.get(a.tRank) or refuse "badRequest"
    player.today.robberies = (player.today.robberies or 0) + 1
    if player.today.robberies > tables.constant("MAGICARRAY_ROB") then refuse "noTimesLeft" end
    local stars, record = fight(player, sides.ofPlayer(player), sides.ofPlayer(rival))
    local data = { num = player.today.robberies }
    if stars > 0 then takeSpoils(player, data) end
    return data, record
end

return MagicArray
