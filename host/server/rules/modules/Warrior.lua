local chance = require "chance"
local feeding = require "feeding"
local given = require "given"
local growth = require "growth"
local lists = require "lists"
local pay = require "pay"
local refuse = require "refuse"
local rewards = require "rewards"
local tables = require "tables"

local Warrior = {}

local green, deepRed = 1, 5
-- Promotes the deep red.
local spiritFeather = 10099
local rebirthPromotion, highestPromotion, trainingLevel = 10, 20, 20

local function ownWarrior(player, wid) return lists.find(player.warriors, "wid", wid) or refuse "badRequest" end

local function rowOf(warrior) return tables.row("data/warrior/warrior_base_info", warrior.wid) end

-- In the names of the columns with costs.
local function colourOf(warrior) return ({ "green", "blue", "purple", "red", "deep_red" })[rowOf(warrior).colour_grade] end

function Warrior.enhance(player, a)
    local warrior = ownWarrior(player, a.wid)
    local data = feeding.feed(player, warrior, feeding.ofWarriors, a.iid, a.num)
    data.warrior = warrior
    return data
end

-- --- promotion ---

local function isAtRebirth(warrior) return warrior.uplv == rebirthPromotion and warrior.isReincarnation == 0 end

-- The game takes the souls and raises the promotion level on its own.
function Warrior.up(player, a)
    local warrior = ownWarrior(player, a.wid)
    local grade, colour = rowOf(warrior).colour_grade, colourOf(warrior)
    if grade == green or warrior.uplv >= highestPromotion or isAtRebirth(warrior) then refuse "badRequest" end
    local costs = tables.row("data/warrior/warrior_up_soul", warrior.uplv + 1)
    if warrior.lv < costs.level_needed then refuse "levelTooLow" end
    local item = grade == deepRed and spiritFeather or tables.constant("WARRIORUP_ITEMID")
    pay(player, {}, { souls = { [warrior.wid] = costs["souls_" .. colour] } })
    growth.set(player, warrior, { uplv = warrior.uplv + 1 })
    return pay(player, {}, { coins = costs["coins_" .. colour], items = { [item] = costs["items_" .. colour] } })
end

function Warrior.reincarnation(player, a)
    local warrior = ownWarrior(player, a.wid)
    if not isAtRebirth(warrior) then refuse "badRequest" end
    local costs, colour = tables.rows("data/warrior/reincarnation_consume")[1], colourOf(warrior)
    warrior.isReincarnation = 1
    return pay(player, {}, {
        coins = costs["coins_" .. colour], items = { [costs["id_" .. colour]] = costs["count_" .. colour] },
    })
end

-- --- training ---

-- A pill turns so much potential into as many points of attack and defence, or eight times as much health.
local potentialPerPill, healthPerPotential = 5, 8

-- The odd types take pills only, the others jade too; from 3 on they do it many times at once.
local function costOfTraining(type)
    if type ~= 1 and type ~= 2 and type ~= 3 and type ~= 4 then refuse "badRequest" end
    local pills = type > 2 and tables.constant("WARRIOR_DEV_ONCE_MAX") or 1
    local points = type % 2 == 0 and pills * tables.constant("WARRIOR_DEV_COST") or 0
    return pills, points
end

local function pendingResult(player, warrior) return lists.find(player.potBuffs or {}, "wid", warrior.wid) end

-- How the potential spent is divided. Pills alone may lower attack or defence that was trained before.
local function divide(player, warrior, spent, isPaid)
    local function share(trained)
        local most = math.floor(spent / 2)
        local least = isPaid and 0 or math.max(-most, -trained)
        return math.floor(least + (most - least) * chance.draw(player) + 0.5)
    end
    local attack, defence = share(warrior.attadd), share(warrior.defadd)
    return { att = attack, def = defence, hp = healthPerPotential * (spent - attack - defence) }
end

-- The result waits until the player keeps it or gives it up. The game never takes potential off by itself.
function Warrior.develop(player, a)
    local warrior = ownWarrior(player, a.wid)
    local pills, points = costOfTraining(a.type)
    if warrior.potential == 0 then refuse "noPotential" end
    if warrior.lv < trainingLevel or pendingResult(player, warrior) then refuse "badRequest" end
    local spent = math.min(warrior.potential, pills * potentialPerPill)
    local result = divide(player, warrior, spent, points > 0)
    result.wid, result.type, result.cost = warrior.wid, a.type, spent
    warrior.potential, warrior.developItemNum = warrior.potential - spent, warrior.developItemNum + pills
    lists.add(player, "potBuffs", result)
    local data = { potBuff = result, warrior = warrior }
    return pay(player, data, { points = points, items = { [tables.constant("ITEM_PEIYANGDAN")] = pills } })
end

-- The game adds what is kept on its own. What is given up leaves the potential as it was.
function Warrior.confirmDev(player, a)
    local keep, giveUp = 2, 3
    local warrior = ownWarrior(player, a.wid)
    local result = lists.remove(player.potBuffs or {}, "wid", warrior.wid) or refuse "badRequest"
    if a.act == giveUp then
        growth.restorePotential(player, warrior, result.cost)
        return { warrior = warrior }
    end
    if a.act ~= keep then refuse "badRequest" end
    for quality, member in pairs({ hp = "hpadd", att = "attadd", def = "defadd" }) do
        warrior[member] = warrior[member] + result[quality]
    end
end

-- --- passing growth on ---

local transfers = {
    { item = "ITEM_CHUANGONGDAN1", experience = 0.8, pills = 0.4 },
    { item = "ITEM_CHUANGONGDAN2", experience = 1, pills = 0.5 },
}

local function skillLevel(player, warrior)
    local grade, level = growth.skillOf(player, warrior).grade, 1
    for _, row in ipairs(tables.rows("data/skill_lv/skill_lv_exp")) do
        if row.grade == grade and warrior.sexp >= row["total experience"] then level = math.max(level, row.level) end
    end
    return level
end

-- The giver starts anew but keeps his promotions. Some of the pills that he was trained with come back.
function Warrior.inherit(player, a)
    local giver, heir, transfer = ownWarrior(player, a.fid), ownWarrior(player, a.tid), transfers[a.type]
    if not transfer or giver == heir or giver.lv < 2 then refuse "badRequest" end
    local data = pay(player, {}, { items = { [tables.constant(transfer.item)] = 1 } })
    if not growth.train(player, heir, math.floor(giver.exp * transfer.experience), growth.levelLimit(player)) then
        refuse "levelTooHigh"
    end
    heir.sexp = heir.sexp + math.floor(giver.sexp * transfer.experience)
    heir.slv = math.max(heir.slv, skillLevel(player, heir))
    local pills = math.floor(giver.developItemNum * transfer.pills)
    lists.remove(player.potBuffs or {}, "wid", giver.wid)
    for member, value in pairs({ sexp = 0, slv = 1, hpadd = 0, attadd = 0, defadd = 0, developItemNum = 0 }) do
        giver[member] = value
    end
    growth.reach(player, giver, 1)
    data.warriors = { heir, giver }
    return rewards.give(player, data, rewards.item, tables.constant("ITEM_PEIYANGDAN"), pills)
end

-- --- skill and dress ---

local highestSkillLevel = 20

-- Takes an item for each point of experience that is missing.
function Warrior.sLvUp(player, a)
    local warrior = ownWarrior(player, a.wid)
    if warrior.slv >= highestSkillLevel then refuse "badRequest" end
    local grade, missing = growth.skillOf(player, warrior).grade, 0
    for _, row in ipairs(tables.rows("data/skill_lv/skill_lv_exp")) do
        if row.grade == grade and row.level == warrior.slv + 1 then missing = row["total experience"] - warrior.sexp end
    end
    warrior.slv, warrior.sexp = warrior.slv + 1, warrior.sexp + math.max(0, missing)
    local data = { warrior = warrior }
    return missing > 0 and pay(player, data, { items = { [tables.constant("ITEM_NEILIDAN")] = missing } }) or data
end

-- 0 takes the dress off.
function Warrior.setDress(player, a)
    local warrior, dress = ownWarrior(player, a.wid), tables.row("data/dress/dress", a.dressId)
    local isOwn = dress and dress.warrior == warrior.wid and lists.find(player.dresses, "id", a.dressId)
    if not isOwn and a.dressId ~= 0 then refuse "badRequest" end
    warrior.dressId = a.dressId
    return { warrior = warrior }
end

return Warrior
