-- The expedition: nine bands on the way to the mountain. Both sides carry their wounds from one battle to the next,
-- until the player begins anew.
local fight = require "battle.fight"
local given = require "given"
local lists = require "lists"
local pay = require "pay"
local profiles = require "profiles"
local refuse = require "refuse"
local rewards = require "rewards"
local rivals = require "rivals"
local sides = require "battle.sides"
local tables = require "tables"

local Expedition = {}

local stageCount, lowestLevel, mostFighters, places, battlefield = 9, 60, 9, 18, 3
local revivesPerWarrior, reviveJade = 1, 50

-- What a stage's box holds, beside silver.
local boxes = {
    { rewards.item, 2073, 2 }, { rewards.item, 2001, 1 }, { rewards.soul, 107, 2 }, { rewards.item, 2073, 4 },
    { rewards.points, 0, 30 }, { rewards.soul, 107, 3 }, { rewards.item, 2112, 1 }, { rewards.points, 0, 50 },
    { rewards.soul, 107, 5 },
}

-- --- who guards a stage ---

-- One of the rivals, whose whole band has grown up to the expedition.
local function guardOf(stage)
    local guard = rivals.get(7 * (stageCount - stage) + 1)
    guard.user.lv = 30 + 10 * stage
    for _, warrior in ipairs(guard.warriors) do warrior.lv, warrior.uplv = guard.user.lv, stage - 1 end
    return guard
end

local function bandOf(guard, health)
    local band = {}
    for _, position in ipairs(guard.formations) do
        if position.wid ~= 0 then table.insert(band, { wid = position.wid, pid = position.pid, health = health }) end
    end
    return band
end

-- --- the player's run ---

local function enter(run, stage)
    run.stage = stage
    run.foes = stage <= stageCount and bandOf(guardOf(stage), 1) or {}
end

local function beginAnew(run)
    run.band, run.opened = {}, {}
    enter(run, 1)
end

local function runOf(player)
    if not player.expedition then
        player.expedition = { points = 0, revives = {} }
        beginAnew(player.expedition)
    end
    return player.expedition
end

-- The resets and revives of this day. The game keeps what it is not told, so each warrior's count begins anew by name.
local function usedToday(player)
    if not player.today.expedition then
        player.today.expedition = { resets = 0, revives = 0 }
        local revives = runOf(player).revives
        for wid in pairs(revives) do revives[wid] = 0 end
    end
    return player.today.expedition
end

-- Resets and revives by the level of VIP. As many revives as the first level has are free for everybody.
local function allowanceOf(vip) return lists.find(tables.rows("data/shijieshilian/shijievip"), "vip", vip) end
local function allowance(player) return allowanceOf(player.user.vip) end
local function freeRevives() return allowanceOf(1).revives end

-- --- what the game is told ---

-- In whole percent. Whoever still stands has some.
local function percent(health) return math.ceil(100 * health) end

local function tellStage(run, stage)
    local guard = guardOf(stage)
    local band = stage == run.stage and run.foes or bandOf(guard, stage < run.stage and 0 or 1)
    local side, formation = sides.ofChosen(guard, band), {}
    for _, fighter in ipairs(side) do
        formation[tostring(fighter.position)] = { wid = fighter.row.id, hp_percent = percent(fighter.chosenAs.health) }
    end
    return {
        matchId = stage, name = guard.user.name, level = guard.user.lv, fight = profiles.fightOf(side), formation = formation,
        state = stage < run.stage, award = run.opened[tostring(stage)] or false,
    }
end

local function tellRun(player, data)
    local run, used = runOf(player), usedToday(player)
    data.ce = {
        matchId = run.stage, exchangeNum = run.points, resetNum = used.resets, reliveNum = used.revives, reliveInfo = {},
    }
    for wid, count in pairs(run.revives) do
        table.insert(data.ce.reliveInfo, { wid = tonumber(wid), num = count })
    end
    data.cews = {}
    for i, member in ipairs(run.band) do
        data.cews[i] = { wid = member.wid, hp_percent = percent(member.health), state = member.health == 0 }
    end
    return data
end

local function tellStages(player, data)
    data.cems = {}
    for stage = 1, stageCount do data.cems[stage] = tellStage(runOf(player), stage) end
    return tellRun(player, data)
end

-- --- actions ---

function Expedition.init(player) return tellStages(player, {}) end

-- Each choice is an object with one member: the warrior's id under that of his place.
local function choose(player, run, choices)
    if type(choices) ~= "table" or #choices == 0 or #choices > mostFighters then refuse "badRequest" end
    local chosen = {}
    for i, choice in ipairs(choices) do
        local place, wid = next(choice)
        local warrior = lists.find(player.warriors, "wid", wid)
        if not warrior or warrior.lv < lowestLevel or lists.find(chosen, "wid", wid) then refuse "badRequest" end
        local member = lists.find(run.band, "wid", wid) or lists.add(run, "band", { wid = wid, health = 1 })
        if member.health == 0 then refuse "badRequest" end
        member.pid = given.number(tonumber(place), 1)
        if member.pid > places then refuse "badRequest" end
        chosen[i] = member
    end
    return chosen
end

function Expedition.battle(player, a)
    local run = runOf(player)
    local stage = run.stage
    if a.match_id ~= stage or stage > stageCount then refuse "badRequest" end
    local chosen = choose(player, run, a.formations)
    local stars, record =
        fight(player, sides.ofChosen(player, chosen), sides.ofChosen(guardOf(stage), run.foes), battlefield)
    if stars > 0 then
        run.points = run.points + 20 + 10 * stage
        enter(run, stage + 1)
    end
    return tellRun(player, { cems = { tellStage(run, stage) } }), record
end

function Expedition.award(player, a)
    local run = runOf(player)
    local stage = given.number(a.match_id, 1)
    if stage >= run.stage then refuse "notEarnedYet" end
    if run.opened[tostring(stage)] then refuse "alreadyTaken" end
    run.opened[tostring(stage)] = true
    local data = rewards.give(player, {}, rewards.coins, 0, 5000 * stage)
    return tellRun(player, rewards.give(player, data, unpack(boxes[stage])))
end

-- The first ones of a day cost nothing.
function Expedition.relive(player, a)
    local run, used = runOf(player), usedToday(player)
    local member = lists.find(run.band, "wid", a.wid) or refuse "badRequest"
    if member.health > 0 then refuse "badRequest" end
    local wid = tostring(a.wid)
    local count = run.revives[wid] or 0
    if count >= revivesPerWarrior or used.revives >= allowance(player).revives then refuse "usedUpToday" end
    local data = used.revives < freeRevives() and {} or pay(player, {}, { points = reviveJade })
    used.revives, run.revives[wid], member.health = used.revives + 1, count + 1, 1
    return tellRun(player, data)
end

function Expedition.reset(player)
    local used = usedToday(player)
    if used.resets >= allowance(player).resets then refuse "usedUpToday" end
    used.resets = used.resets + 1
    beginAnew(runOf(player))
    return tellStages(player, {})
end

function Expedition.exchange(player, a)
    local run = runOf(player)
    local offer = tables.row("data/shijieshilian/shijieshop", a.id) or refuse "badRequest"
    if run.points < offer.points then refuse "badRequest" end
    run.points = run.points - offer.points
    return tellRun(player, rewards.give(player, {}, offer.reward_kind, offer.reward_id, offer.count))
end

return Expedition
