-- Makes equipment stronger and smelts it. A changed piece is told whole: the game forgets the washed lines of a record
-- that comes without them.
local chance = require "chance"
local given = require "given"
local lists = require "lists"
local pay = require "pay"
local refuse = require "refuse"
local rewards = require "rewards"
local tables = require "tables"
local tasks = require "tasks"
local tell = require "tell"

local Equip = {}

local treasure, blue, purple, red = 4, 2, 3, 4
local colours = { "green", "blue", "purple", "red" }

-- --- pieces ---

-- The piece and its row of the table; battle arrays have none there.
local function find(player, id)
    local piece = lists.find(player.equips, "id", id) or refuse "badRequest"
    return piece, tables.row("data/equip/equips", piece.eid) or refuse "badRequest"
end

-- Takes spare pieces away for good, to feed them to `fed` or to smelt them. `use` gets each one and its row.
local function useUp(player, ids, fed, use)
    if type(ids) ~= "table" or #ids == 0 then refuse "badRequest" end
    for _, id in ipairs(ids) do
        local piece, row = find(player, id)
        if piece == fed or piece.object ~= 0 then refuse "badRequest" end
        use(piece, row)
        lists.remove(player.equips, "id", id)
    end
end

-- --- levels ---

local levelsPerPlayerLevel = 3
-- The levels that each step of enhancing automatically brings.
local automaticSteps = { 1, 3, 5 }

local function costOfNextLevel(piece, row)
    local colour = colours[row.grade]
    return colour and tables.row("data/equip/equip_enhance_cost", piece.lv + 1)[colour .. " cost"] or 0
end

-- Each step takes as many levels as the player can pay; "lv" is what it has brought.
local function enhance(player, id, steps)
    local piece, row = find(player, id)
    local highest = levelsPerPlayerLevel * player.user.lv
    if row.type == treasure or piece.lv >= highest then refuse "badRequest" end
    local data = pay(player, { equip = piece, process = {} }, { coins = costOfNextLevel(piece, row) })
    piece.lv = piece.lv + 1
    for step, levels in ipairs(steps) do
        local gained = step == 1 and 1 or 0
        while gained < levels and piece.lv < highest and player.user.coin >= costOfNextLevel(piece, row) do
            pay(player, data, { coins = costOfNextLevel(piece, row) })
            piece.lv, gained = piece.lv + 1, gained + 1
        end
        if gained > 0 then table.insert(data.process, { lv = gained }) end
    end
    return tasks.count(player, data, "enhancements", #data.process)
end

function Equip.strengthen(player, a) return enhance(player, a.id, { 1 }) end

function Equip.auto(player, a) return enhance(player, a.id, automaticSteps) end

-- --- refining ---

local levelsPerRefining = 10

local function refiningItem(refining)
    for _, item in ipairs(tables.rows("data/equip_refine/refine_level")) do
        if item["from level"] <= refining and refining <= item["to level"] then return item end
    end
end

function Equip.refine(player, a)
    local piece, row = find(player, a.equipId)
    local item = lists.find(tables.rows("data/equip_refine/refine_level"), "item", a.itemId) or refuse "badRequest"
    local levels = tables.rows("data/equip_refine/refine_exp")
    local highest = math.min(#levels, math.floor(piece.lv / levelsPerRefining))
    if row.type == treasure or row.grade < blue or piece.refining >= highest then refuse "badRequest" end

    local count = given.number(a.num, 1)
    local data = pay(player, { equip = piece }, { items = { [item.item] = count } })
    local suits = item == refiningItem(piece.refining)
    piece.refiningExp = piece.refiningExp + count * item[suits and "double experience" or "experience"]
    while piece.refining < highest and piece.refiningExp >= levels[piece.refining + 1][colours[row.grade]] do
        piece.refining = piece.refining + 1
    end
    return data
end

-- --- treasures ---

local shareOfEaten = 0.7

function Equip.treasureDevour(player, a)
    local fed, row = find(player, a.id)
    local levels, colour = tables.rows("data/treasure_level/LevelUpExp"), colours[row.grade]
    if row.type ~= treasure or fed.lv >= #levels then refuse "badRequest" end
    useUp(player, a.items, fed, function(eaten, rowOfEaten)
        if rowOfEaten.type ~= treasure then refuse "badRequest" end
        local base = tables.rows("data/treasure_level/BaseEatExp")[1][colours[rowOfEaten.grade]]
        fed.exp = fed.exp + math.floor(eaten.exp * shareOfEaten + base)
    end)
    while fed.lv < #levels and fed.exp >= levels[fed.lv + 1][colour] do fed.lv = fed.lv + 1 end
    return { equip = fed }
end

-- --- stars ---

local lastStar = 9

local function needsBreach(piece) return piece.star == 3 and piece.breach == 0 or piece.star == 6 and piece.breach < 2 end

local function nextStarCosts(piece, row)
    if piece.star < lastStar and not needsBreach(piece) then
        return tables.row("data/starup/starup_needexp", piece.star + 1)["quality " .. row.quality]
    end
end

function Equip.upStar(player, a)
    local piece, row = find(player, a.equipId)
    if row.grade < red or not nextStarCosts(piece, row) then refuse "badRequest" end
    useUp(player, a.equips, piece, function(_, rowOfEaten)
        if rowOfEaten.type ~= row.type or rowOfEaten.grade < red then refuse "badRequest" end
        piece.exp = piece.exp + tables.row("data/starup/starup_exp", rowOfEaten.quality).experience
    end)
    local cost = nextStarCosts(piece, row)
    while cost and piece.exp >= cost do
        piece.exp, piece.star = piece.exp - cost, piece.star + 1
        cost = nextStarCosts(piece, row)
    end
    return { equip = piece }
end

function Equip.upbreach(player, a)
    local piece = find(player, a.equipId)
    if not needsBreach(piece) then refuse "badRequest" end
    useUp(player, { a.breachEquipId }, piece, function(eaten)
        if eaten.eid ~= piece.eid then refuse "badRequest" end
    end)
    piece.breach = piece.breach + 1
    return { equip = piece }
end

-- --- washing ---

local springWater = 10208
-- A wash moves each value by a share of its highest one; the last kind draws new properties instead.
local washes = {
    common = { kind = 1, worst = -0.08, best = 0.12 },
    advanced = { kind = 2, worst = -0.02, best = 0.12 },
    property = { kind = 3 },
}
local wholeNumbers = 4

local function countLines(piece, row)
    local open = 0
    for slot = 1, 4 do
        local level, refining = tables.constant("WASH_EQUIP_LV" .. slot), tables.constant("WASH_REFINE_LV" .. slot)
        if piece.lv >= level and piece.refining >= refining then open = open + 1 end
    end
    return math.min(open, row.grade >= red and 4 or row.grade == purple and 3 or 2)
end

local function washedValue(property, value, highest)
    local parts = property > wholeNumbers and 100 or 1
    return math.max(1, math.floor(math.min(value, highest) * parts)) / parts
end

local function washLine(player, piece, line, wash)
    local kinds = tables.rows("data/equip_wash/wash_config")
    local isNew = not line or not wash.best
    local kind = isNew and chance.pick(player, kinds) or lists.find(kinds, "property", line.type)
    local highest = kind["highest value"] + kind["growth for ten levels"] * math.floor(piece.lv / 10)
    local share = isNew and 0.2 + 0.6 * chance.draw(player)
        or line.value / highest + wash.worst + (wash.best - wash.worst) * chance.draw(player)
    return { type = kind.property, value = washedValue(kind.property, share * highest, highest) }
end

-- What washing costs; new properties for many lines cost some jade more.
local function costOfWashing(piece, wash, times)
    local row = lists.find(tables.rows("data/equip_wash/wash_cost"), "kind", wash.kind)
    local costs = { items = {} }
    for _, line in ipairs { "1", "2" } do
        local kind, count = row["type " .. line], row["cost " .. line] * times
        if kind == rewards.item then costs.items[row["item " .. line]] = count end
        if kind == rewards.coins then costs.coins = count end
        if kind == rewards.points then costs.points = count end
    end
    local lines = piece.ext_attr and #piece.ext_attr or 0
    if not wash.best and lines > 0 then
        costs.points = (costs.points or 0) + tables.row("data/equip_wash/wash_type", lines)["extra cost"] * times
    end
    return costs
end

-- The result waits in `piece.washed` until the player has chosen.
function Equip.wash(player, a)
    local piece, row = find(player, a.equipId)
    local wash, times = washes[a.itemType] or refuse "badRequest", given.number(a.itemCounts, 1)
    local count = countLines(piece, row)
    if count == 0 or times > 10 then refuse "badRequest" end

    local costs = costOfWashing(piece, wash, times)
    local data = pay(player, { equip = piece }, costs)
    piece.wash_item = (piece.wash_item or 0) + (costs.items[springWater] or 0)
    local lines = piece.ext_attr or {}
    for _ = 1, times do
        local washed = {}
        for slot = 1, count do washed[slot] = washLine(player, piece, lines[slot], wash) end
        lines = washed
    end
    piece.washed, data.ext_attr = lines, { ext_attr = lines }
    return data
end

-- Asked again, as after a lost answer, it finds the choice made.
function Equip.washOperate(player, a)
    local piece = find(player, a.equipId)
    if a.operate == "replace" then piece.ext_attr = piece.washed or piece.ext_attr end
    piece.washed = nil
    return { equip = piece }
end

-- --- inheritance ---

local inheritancePrice = 50

-- For free only the levels go over. What the piece has not passed on stays with it, and can follow for jade.
function Equip.inherit(player, a)
    local from, row = find(player, a.equipIdFrom)
    local to, targetRow = find(player, a.equipToIdTo)
    local isAlike = row.type == targetRow.type and row.grade == targetRow.grade
    local isFree, hasLevels = a.isFree == true or a.isFree == 1, from.lv > to.lv
    local hasMore = not isFree and (from.refiningExp > 0 or from.ext_attr ~= nil)
    if not isAlike or not hasLevels and not hasMore then refuse "badRequest" end

    local data = pay(player, { equips = { from, to } }, { points = not isFree and inheritancePrice or nil })
    if hasLevels then to.lv, from.lv = from.lv, 1 end
    if not isFree then
        to.refining, from.refining = from.refining, 0
        to.refiningExp, from.refiningExp = from.refiningExp, 0
        to.ext_attr, from.ext_attr = from.ext_attr, nil
        to.wash_item, from.wash_item = from.wash_item, nil
        to.washed, from.washed = nil, nil
    end
    return data
end

-- --- smelting ---

local equipEssence, treasureEssence = 11005, 10570
local refund = 0.8

-- Gives what the game has shown beforehand. The coins come as a reward: as "coin_change" they would count twice.
function Equip.batchSell(player, a)
    local coins, yields = 0, {}
    local function yield(item, count)
        local known = lists.find(yields, "item", item)
        if known then
            known.count = known.count + count
        else
            table.insert(yields, { item = item, count = count })
        end
    end
    useUp(player, a.ids, nil, function(piece, row)
        local spent = tables.row("data/equip/equip_enhance_cost", piece.lv)[(colours[row.grade] or "no") .. " total"] or 0
        coins = coins + math.floor(spent * 0.1 + 0.5)
        yield(row.type == treasure and treasureEssence or equipEssence, row["smelting yield"])
        local item = refiningItem(piece.refining)
        yield(item.item, math.floor(math.floor(piece.refiningExp / item["double experience"]) * refund))
        yield(springWater, math.floor((piece.wash_item or 0) * refund))
    end)
    local data = rewards.give(player, {}, rewards.coins, nil, coins)
    for _, known in ipairs(yields) do rewards.give(player, data, rewards.item, known.item, known.count) end
    return tell.user(player, data)
end

-- All spare pieces of one colour, treasures apart.
function Equip.onkeyRefine(player, a)
    local ids = {}
    for _, piece in ipairs(player.equips) do
        local row = tables.row("data/equip/equips", piece.eid)
        if row and row.grade == a.color and row.type ~= treasure and piece.object == 0 then table.insert(ids, piece.id) end
    end
    local data = Equip.batchSell(player, { ids = ids })
    data.eq_id = ids
    return data
end

return Equip
