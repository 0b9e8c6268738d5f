-- A player's tower: what he has reached in it, and the run that is under way, if any:
--
--     player.tower = { day = 20800, runs = 1, floorsToday = 7, floorsYesterday = 16, beaten = 20, floorsInAll = 140,
--         points = 35, run = { floor = 8, scores = 4, earned = 19, revives = 0, choices = 0, offers = {},
--         bonuses = { att = 0.1, ... }, isFallen = false } }
--
-- Every third floor brings the choice of a bonus, which costs scores of the run.
local chance = require "chance"
local days = require "days"
local refuse = require "refuse"
local tables = require "tables"

local tower = {}

local marked = 3

-- --- the player's tower ---

-- `beaten` floors are known to him already.
function tower.enter(player, beaten, points)
    player.tower = {
        day = days.of(), runs = 0, floorsToday = 0, floorsYesterday = math.floor(beaten * 0.8), beaten = beaten,
        floorsInAll = 7 * beaten, points = points,
    }
    return player.tower
end

-- A run ends with its day.
function tower.of(player)
    local own = player.tower or tower.enter(player, 0, 0)
    if own.day ~= days.of() then
        own.floorsYesterday = own.day == days.of() - 1 and own.floorsToday or 0
        own.day, own.runs, own.floorsToday, own.run = days.of(), 0, 0, nil
    end
    return own
end

function tower.start(player)
    local own = tower.of(player)
    if own.run then refuse "badRequest" end
    if own.runs >= tables.constant("TOWER_MAX_NUM") then refuse "noTimesLeft" end
    own.runs = own.runs + 1
    own.run = {
        floor = 1, scores = 0, earned = 0, revives = 0, choices = 0, offers = {},
        bonuses = { att = 0, def = 0, hp = 0, speed = 0, dodge = 0, crit = 0, block = 0 },
    }
end

-- The run, which may have ended at midnight, and the player's tower.
function tower.running(player)
    local own = tower.of(player)
    return own.run or refuse "roundEnded", own
end

-- --- floors ---

local itemsOnFloors = { 2005, 2006, 2007, 2001, 2002 }

-- The item that a floor brings, and the difficulty at which it does.
function tower.itemOn(floor) return itemsOnFloors[floor % #itemsOnFloors + 1], floor * 7 % 3 + 1 end

-- The bonuses from which the player may choose one. He can always pay for the first, so that he never stands before a
-- choice that he cannot make.
local offers = { { cost = 3, value = 4 }, { cost = 9, value = 10 }, { cost = 15, value = 18 } }
tower.kinds = { "att", "def", "hp", "speed" }

local function drawOffers(player, run)
    run.offers = {}
    if run.choices == 0 then return end
    local kinds = chance.shuffle(player, { 1, 2, 3, 4 })
    for id, offer in ipairs(offers) do
        run.offers[id] = { id = id, bid = kinds[id], value = offer.value, cost = math.min(offer.cost, id == 1 and run.scores or 99) }
    end
end

-- The present floor is beaten, which brings that much.
function tower.climb(player, gain)
    local run, own = tower.running(player)
    run.scores, run.earned, own.points = run.scores + gain, run.earned + gain, own.points + gain
    own.floorsInAll = own.floorsInAll + 1
    own.floorsToday, own.beaten = math.max(own.floorsToday, run.floor), math.max(own.beaten, run.floor)
    if run.floor % marked == 0 then
        run.choices = run.choices + 1
        drawOffers(player, run)
    end
    run.floor = run.floor + 1
end

function tower.choose(player, offer)
    local run = tower.running(player)
    if offer.cost > run.scores then refuse "badRequest" end
    local kind = tower.kinds[offer.bid]
    run.scores, run.choices = run.scores - offer.cost, run.choices - 1
    run.bonuses[kind] = run.bonuses[kind] + offer.value / 100
    drawOffers(player, run)
end

-- --- what the game is told ---

local climbing, fallen, none = 1, 3, 0

local function statusOf(run) return not run and none or run.isFallen and fallen or climbing end

-- The members "tower" and "tower_add" of an answer.
function tower.tell(player, data)
    local own = tower.of(player)
    local run = own.run or { floor = 0, scores = 0, earned = 0, revives = 0, choices = 0, offers = {} }
    local item, difficulty = tower.itemOn(run.floor)
    data.tower = {
        rstatus = statusOf(own.run), mid = run.floor, scores = run.scores, all_scores = run.earned, continue = run.revives,
        surplus_num = run.choices, buffstr = run.offers, m_item = { itemId = item, num = 1 }, item_lv = difficulty,
        rnum = own.runs, mnum = own.floorsToday, oldnum = own.floorsYesterday, points = own.points,
        last_hard = own.beaten, real_last_hard = own.beaten > 0 and own.beaten + 1 or 0,
    }
    data.tower_add = run.bonuses
    return data
end

return tower
