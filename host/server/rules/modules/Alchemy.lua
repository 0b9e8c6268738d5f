local chance = require "chance"
local lists = require "lists"
local owned = require "owned"
local pay = require "pay"
local refuse = require "refuse"
local rewards = require "rewards"
local tables = require "tables"

local Alchemy = {}

-- --- the furnace ---

local hottest, premiumStage, atOnce = 6, 5, 3
local chanceOfBest, chanceOfRed, chanceOfHeat = 0.4, 0.05, 0.6
local redGrade = 5

local function furnaceOf(player)
    player.furnace = player.furnace or { stage = 1, lastId = 0 }
    return player.furnace
end

-- The member "alchemy" of an answer.
function Alchemy.tell(player)
    local furnace = furnaceOf(player)
    return { stage = furnace.stage, lastId = furnace.lastId, mallNum = player.today.premiumPills or 0 }
end

local function drawPill(player, stage)
    local grade = math.ceil(stage / 2) + 1
    if not chance.hits(player, chanceOfBest) then grade = grade - 1 end
    if stage == hottest and chance.hits(player, chanceOfRed) then grade = redGrade end
    local kinds = {}
    for _, row in ipairs(tables.rows("data/alchemy/alchemys")) do
        if row.grade == grade then table.insert(kinds, row.id) end
    end
    return chance.pick(player, kinds)
end

local function herbsFor(stage) return tables.row("data/alchemy/alchemy_cost", stage).cost end

-- After a pill the furnace grows hotter, or cold again.
local function make(player, data, stage, points)
    if #player.alchemyPills >= tables.constant("ALCHEMY_ALCHEMY_MAX_NUM") then refuse "badRequest" end
    local furnace = furnaceOf(player)
    pay(player, data, { points = points, items = { [tables.constant("ITEM_ALCHEMY")] = herbsFor(stage) } })
    furnace.lastId = drawPill(player, stage)
    furnace.stage = stage < hottest and chance.hits(player, chanceOfHeat) and stage + 1 or 1
    return rewards.give(player, data, rewards.pill, furnace.lastId)
end

function Alchemy.alchemy(player)
    local data = make(player, {}, furnaceOf(player).stage)
    data.alchemy = Alchemy.tell(player)
    return data
end

-- For points, as in a hot furnace; so many a day as the VIP level allows.
function Alchemy.qAlchemy(player)
    local made, row = player.today.premiumPills or 0, tables.row("data/alchemy/alchemy_vip", player.user.vip)
    if made >= (row and row.makes or 0) then refuse "noTimesLeft" end
    player.today.premiumPills = made + 1
    local data = make(player, {}, premiumStage, tables.constant("ALCHEMY_CALCHEMY_COST"))
    data.alchemy = Alchemy.tell(player)
    return data
end

-- As many of them as there are herbs for. The game shows one after another, and goes by the stage after each.
function Alchemy.alchemyTimes(player)
    local data, furnace, herbs = { alchemyStages = {} }, furnaceOf(player), tables.constant("ITEM_ALCHEMY")
    for time = 1, atOnce do
        local isPossible = owned.countItems(player, herbs) >= herbsFor(furnace.stage) and
            #player.alchemyPills < tables.constant("ALCHEMY_ALCHEMY_MAX_NUM")
        if time > 1 and not isPossible then break end
        make(player, data, furnace.stage)
        table.insert(data.alchemyStages, furnace.stage)
    end
    return data
end

-- --- a pill's strength, and what becomes of it ---

function Alchemy.strengthen(player, a)
    local pill = lists.find(player.alchemyPills, "id", a.aid) or refuse "badRequest"
    local grade = tables.row("data/alchemy/alchemys", pill.aid).grade
    local costs = tables.row("data/alchemy/alchemy_enhance_cost", pill.lv + 1)
    if not costs or grade == redGrade then refuse "badRequest" end
    -- After the level there are two columns for each grade.
    local data = pay(player, {}, { chi = costs[2 * grade - 1], coins = costs[2 * grade] })
    pill.lv = pill.lv + 1
    data.alchemyPill = pill
    return data
end

local chiByGrade, chiPerLevel = { 5, 10, 25, 60, 200 }, 0.2

function Alchemy.decompose(player, a)
    local chi = 0
    for _, id in ipairs(a.aids) do
        local pill = lists.find(player.alchemyPills, "id", id)
        if not pill or pill.pid ~= 0 then refuse "badRequest" end
        local worth = chiByGrade[tables.row("data/alchemy/alchemys", pill.aid).grade]
        chi = chi + math.floor(worth * (1 + chiPerLevel * (pill.lv - 1)))
        lists.remove(player.alchemyPills, "id", id)
    end
    return rewards.give(player, {}, rewards.chi, nil, chi)
end

-- --- worn pills ---

local slots, firstLevel, levelsPerSlot = 8, 25, 5

local function isOpen(player, slot) return player.user.lv >= firstLevel + levelsPerSlot * (slot - 1) end

local function openSlot(player, slot)
    for known = 1, slots do
        if known == slot and isOpen(player, slot) then return slot end
    end
    refuse "badRequest"
end

local function positionOf(player, id) return lists.find(player.formations, "id", id) or refuse "badRequest" end

-- The pill that comes off is told first, so that it cannot take the new one's place.
local function wear(player, data, position, slot, pill)
    if pill.pid == position.id and pill.pos == slot then return end
    for _, worn in ipairs(player.alchemyPills) do
        if worn.pid == position.id and worn.pos == slot then
            worn.pid, worn.pos = 0, 0
            lists.add(data, "alchemyPills", worn)
        end
    end
    pill.pid, pill.pos = position.id, slot
    lists.add(data, "alchemyPills", pill)
end

function Alchemy.equipAlchemyPill(player, a)
    local pill, data = lists.find(player.alchemyPills, "id", a.aid) or refuse "badRequest", {}
    wear(player, data, positionOf(player, a.fid), openSlot(player, a.pos), pill)
    return data
end

-- Puts the best that nobody else wears into the open slots.
function Alchemy.quickEquipAlchemyPill(player, a)
    local position, pills, data = positionOf(player, a.fid), {}, {}
    for _, pill in ipairs(player.alchemyPills) do
        if pill.pid == 0 or pill.pid == position.id then table.insert(pills, pill) end
    end
    local function rank(pill) return 100 * tables.row("data/alchemy/alchemys", pill.aid).grade + pill.lv end
    table.sort(pills, function(one, other)
        return rank(one) > rank(other) or rank(one) == rank(other) and one.id < other.id
    end)
    for slot = 1, math.min(slots, #pills) do
        if isOpen(player, slot) then wear(player, data, position, slot, pills[slot]) end
    end
    return data
end

return Alchemy
