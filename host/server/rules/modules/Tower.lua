-- The tower: up to three runs a day, floor by floor, until the band falls.
local days = require "days"
local fight = require "battle.fight"
local lists = require "lists"
local pay = require "pay"
local profiles = require "profiles"
local rankings = require "rankings"
local refuse = require "refuse"
local rewards = require "rewards"
local rivals = require "rivals"
local sides = require "battle.sides"
local tables = require "tables"
local tasks = require "tasks"
local tower = require "tower"

local Tower = {}

function Tower.get(player) return tower.tell(player, {}) end

function Tower.start(player)
    tower.start(player)
    return tower.tell(player, {})
end

-- --- floors ---

local battlefield = 3
-- By difficulty: scores and points for a floor, and how many levels stronger its guards are.
local gains, extraLevels, levelsPerFloor = { 1, 3, 5 }, { 0, 15, 40 }, 3
local hard = 3

local guards = { { 201, 202 }, { 202, 203 }, { 203, 204 }, { 205, 201 }, { 206, 204 } }

-- A floor that was beaten before is left to the very young: the game would not show a defeat there.
local function guardsOf(floor, difficulty, isKnown)
    local leader, follower = unpack(guards[(floor - 1) % #guards + 1])
    local level = levelsPerFloor * floor + extraLevels[difficulty]
    return sides.ofMonsters {
        leader = leader, follower = follower, level = isKnown and 1 or level, isBoss = floor % #guards == 0,
    }
end

-- The floors of yesterday make the whole band stronger, as the game reckons it.
local function bonusOfDay(own) return math.min(30, 3 * math.floor(own.floorsYesterday / 5)) / 100 end

local function bandOf(player, run, own)
    local side, bonuses, daily = sides.ofPlayer(player), run.bonuses, bonusOfDay(own)
    for _, fighter in ipairs(side) do
        fighter.attack = fighter.attack * (1 + daily + bonuses.att)
        fighter.defence = fighter.defence * (1 + daily + bonuses.def)
        fighter.hp = fighter.hp * (1 + daily + bonuses.hp)
        fighter.speed = math.floor(fighter.speed * (1 + bonuses.speed))
    end
    return side
end

local function climb(player, data, difficulty)
    local item, itsDifficulty = tower.itemOn(tower.running(player).floor)
    if difficulty == itsDifficulty then rewards.give(player, data, rewards.item, item, 1) end
    tower.climb(player, gains[difficulty])
end

-- The game shows no battle while it knows the next floor too.
function Tower.fight(player, a)
    local run, own = tower.running(player)
    if not gains[a.lv] or run.isFallen or run.choices > 0 then refuse "badRequest" end
    local data, stars, record = tasks.count(player, {}, "towerFights"), 1, ""
    if run.floor >= own.beaten then
        stars, record = fight(player, bandOf(player, run, own), guardsOf(run.floor, a.lv, run.floor == own.beaten), battlefield)
    end
    data.win, run.isFallen = stars > 0, stars == 0
    if data.win then climb(player, data, a.lv) end
    return tower.tell(player, data), record
end

local floorsForJade = 2

-- Up to the first floor that is not known yet, as if all others were fought the hard way.
function Tower.sweep(player)
    local run, own = tower.running(player)
    if run.isFallen or run.choices > 0 or run.floor > own.beaten then refuse "badRequest" end
    local data = pay(player, {}, { points = math.ceil((own.beaten + 1 - run.floor) / floorsForJade) })
    for _ = run.floor, own.beaten do climb(player, data, hard) end
    return tower.tell(player, data)
end

function Tower.setBuff(player, a)
    tower.choose(player, lists.find(tower.running(player).offers, "id", a.id) or refuse "badRequest")
    return tower.tell(player, {})
end

-- --- after a defeat ---

-- The price of that revive, which the player may need a higher VIP level for.
local function reviveOf(player, number)
    local priced, most = nil, 0
    for _, row in ipairs(tables.rows("data/tower/towercontinue")) do
        if row.revive == number then priced = row end
        if row.vip == player.user.vip then most = math.max(most, row.revive) end
    end
    return number <= most and priced or refuse "noTimesLeft"
end

function Tower.goOn(player)
    local run = tower.running(player)
    if not run.isFallen then refuse "badRequest" end
    run.revives = run.revives + 1
    local row = reviveOf(player, run.revives)
    local coins = row.coin_base * math.floor(1.12 ^ ((3 * player.user.lv - 1) / 3))
    local data = pay(player, {}, coins > 0 and { coins = coins } or { points = row.points })
    for _, kind in ipairs { "att", "def", "hp" } do run.bonuses[kind] = run.bonuses[kind] + row.bonus end
    run.isFallen = false
    return tower.tell(player, data)
end

-- The game asks for the new state once the player has seen how far he came.
Tower["end"] = function(player)
    tower.of(player).run = nil
    return {}
end

-- --- points and ranks ---

function Tower.reward(player, a)
    local own, row = tower.of(player), tables.row("data/tower/tower_exchange", a.id) or refuse "badRequest"
    if own.points < row.points then refuse "badRequest" end
    own.points = own.points - row.points
    return tower.tell(player, rewards.give(player, {}, row.reward_kind, row.reward_id, row.count))
end

local ranked = 30

local function entryOf(somebody, floors, floorsInAll)
    local entry = profiles.brief(somebody)
    entry.userId, entry.mnum, entry.inrank = entry.uid, floors, floorsInAll
    return entry
end

-- Everybody climbs as far as his strength takes him, and on some days a little farther.
local function ranking(player, floorsOfPlayer, day)
    local rows = { floorsOfPlayer > 0 and entryOf(player, floorsOfPlayer, tower.of(player).floorsInAll) or nil }
    for number = 1, ranked do
        table.insert(rows, entryOf(rivals.get(number), ranked + 8 - number + (29 * number + 17 * day) % 7, 40 * (ranked + 5 - number)))
    end
    local _, place = lists.find(rankings.sort(rows, "mnum"), "uid", player.user.uid)
    return { towerranks = rows, myrank = place or 0 }
end

function Tower.rank(player) return ranking(player, tower.of(player).floorsToday, days.of()) end

function Tower.old_rank(player) return ranking(player, tower.of(player).floorsYesterday, days.of() - 1) end

return Tower
