-- The king's tomb. A player's finds stand in his file in the form that the game is told:
--
--     player.tombs = { places = { { treasureId = 1, treasureType = 3, searchTs, ... } }, bonuses = {}, log = {}, won = 4 }
--
-- A find that was not won in time is gone. `player.today.assistants` holds the members who have helped on this day.
local chance = require "chance"
local days = require "days"
local guilds = require "guilds"
local lists = require "lists"
local players = require "players"
local profiles = require "profiles"
local rewards = require "rewards"
local rivals = require "rivals"
local tables = require "tables"

local tombs = {}

local workTime, hour = 8 * 3600, 3600
-- Types from this one on give jade and a piece of equipment.
local firstWithEquipment, rarest = 6, 7
-- What each type makes in a second, silver or jade, and how often it is found.
local types = {
    { output = 0.1, chance = 0.24 }, { output = 0.2, chance = 0.2 }, { output = 0.35, chance = 0.17 },
    { output = 0.5, chance = 0.14 }, { output = 0.8, chance = 0.12 }, { output = 0.00138, chance = 0.08 },
    { output = 0.00277, chance = 0.05 },
}
local chanceOfHolder, chanceOfExtra = 0.35, 0.8
local firstWarrior, warriorCount = 101, 12
local guards = { "Clay Archer", "Stone Lion", "Bronze Guard", "Lantern Ghost", "Jade Captain" }

-- --- the player's places ---

function tombs.assistants(player)
    player.today.assistants = player.today.assistants or {}
    return player.today.assistants
end

-- Whoever has fought there for the player may do so elsewhere.
function tombs.release(player, tomb)
    local assistants = tombs.assistants(player)
    for _, fighter in ipairs(tomb.attackUserData or {}) do
        for place, uid in ipairs(assistants) do
            if uid == fighter.uid then
                table.remove(assistants, place)
                break
            end
        end
    end
end

function tombs.of(player)
    player.tombs = player.tombs or { places = {}, bonuses = {}, log = {}, won = 0 }
    local places, limit = player.tombs.places, tables.constant("TOMBS_TIMELIMIT")
    for place = #places, 1, -1 do
        if not places[place].occupyTs and front.time() - places[place].searchTs > limit then
            tombs.release(player, table.remove(places, place))
        end
    end
    return player.tombs
end

function tombs.at(player, place) return lists.find(tombs.of(player).places, "treasureId", place) end

-- --- finding ---

-- What the work on a tomb of that type is like; without an extra output for some.
local function workOn(player, type)
    local outputs = tables.rows("data/KingTomb/KingTombItem")
    local hasExtra = type >= firstWithEquipment or chance.hits(player, chanceOfExtra)
    return {
        treasureType = type, coinOutput = types[type].output,
        extraOutputType = hasExtra and chance.pick(player, outputs).id or 0,
    }
end

local function drawType(player)
    local drawn = chance.draw(player)
    for type, row in ipairs(types) do
        drawn = drawn - row.chance
        if drawn < 0 then return type end
    end
    return 1
end

-- Somebody as he stands in the fight for a tomb.
function tombs.fighterOf(person)
    local brief = profiles.brief(person)
    return {
        uid = brief.uid, name = brief.name, lv = brief.lv, sid = brief.ldid ~= 0 and brief.ldid * 1000 or brief.lid, die = false,
    }
end

-- Strides that share no divisor with the counts: nobody is there twice.
local function guard(player, tomb, fighters)
    local first, level = math.floor(chance.draw(player) * warriorCount), player.user.lv * (0.5 + tomb.treasureType / 14)
    for place = 1, fighters do
        tomb.defendUserData[place] = {
            uid = 0, name = guards[(first + place) % #guards + 1], lv = math.max(1, math.floor(level)),
            sid = firstWarrior + (first + 5 * place) % warriorCount, die = false,
        }
    end
end

-- A guard's band, as `sides.ofRobot` takes it.
function tombs.bandOf(fighter)
    local band = { name = fighter.name, level = fighter.lv, warriorLevel = fighter.lv, warriors = {} }
    for place = 1, 5 do band.warriors[place] = firstWarrior + (fighter.sid - firstWarrior + 5 * (place - 1)) % warriorCount end
    return band
end

-- A rival who has worked there for some hours, and whom his neighbours help.
local function occupy(player, tomb, fighters)
    local holder = math.floor(chance.draw(player) * (rivals.count - fighters)) + 1
    tomb.occupyId, tomb.occupyInfo = holder, workOn(player, tomb.treasureType)
    tomb.occupyInfo.extraOutputType = tomb.extraOutputType
    tomb.occupyInfo.occupyTs = front.time() - math.floor((1 + 5 * chance.draw(player)) * hour)
    for place = 1, fighters do tomb.defendUserData[place] = tombs.fighterOf(rivals.get(holder + place - 1)) end
end

function tombs.find(player, place)
    local type = drawType(player)
    local tomb = workOn(player, type)
    tomb.treasureId, tomb.searchTs, tomb.endTs, tomb.isRob = place, front.time(), 0, false
    tomb.defendUserData, tomb.attackUserData, tomb.bonus = {}, {}, {}
    local fighters = tables.row("data/KingTomb/KingTombType", type).fighters
    if chance.hits(player, chanceOfHolder) then
        occupy(player, tomb, fighters)
    else
        guard(player, tomb, fighters)
    end
    if type == rarest then
        player.today.rareFind = { name = player.user.name, guildName = player.guild.name, outputType = tomb.extraOutputType }
    end
    return lists.add(tombs.of(player), "places", tomb)
end

-- --- what a tomb has made ---

-- As lists of a kind, an id and a count. Time after a speed-up counts twice.
function tombs.output(work, ends)
    local til = math.min(front.time(), ends)
    local seconds = til - work.occupyTs
    if (work.speedUpTs or 0) ~= 0 then seconds = seconds + math.max(0, til - work.speedUpTs) end
    local type, extra = work.treasureType, tables.row("data/KingTomb/KingTombItem", work.extraOutputType)
    local hasEquipment = type >= firstWithEquipment
    local gifts = { { hasEquipment and rewards.points or rewards.coins, 0, math.floor(seconds * work.coinOutput) } }
    if not extra then return gifts end
    if hasEquipment then
        gifts[2] = { rewards.equip, extra["equipment_" .. type], 1 }
    else
        local count = math.floor(seconds / hour) * extra["hourly_" .. type]
        gifts[2] = extra.is_item == 1 and { rewards.item, extra.item, count } or { rewards.points, 0, count }
    end
    return gifts
end

-- A win takes that share of what the holder has made so far; equipment comes whole, at the end of the work.
function tombs.loot(tomb)
    if not tomb.occupyInfo then return {} end
    local loot = {}
    for _, gift in ipairs(tombs.output(tomb.occupyInfo, front.time())) do
        if gift[1] ~= rewards.equip then table.insert(loot, { gift[1], gift[2], math.floor(gift[3] * 3 / 10) }) end
    end
    return loot
end

function tombs.give(player, data, gifts)
    for _, gift in ipairs(gifts) do rewards.give(player, data, unpack(gift)) end
    return data
end

-- As the game is told of rewards. Somebody else gets them for that.
function tombs.told(player, gifts)
    return tombs.give(players.blank(lists.copy(player.user)), {}, gifts).drops or {}
end

-- --- winning ---

local keptEntries = 20

function tombs.log(player, tomb, name, level, gained, lost)
    local log = tombs.of(player).log
    table.insert(log, 1, {
        treasureType = tomb.treasureType, name = name, lv = level, addTs = front.time(),
        bonus = tombs.told(player, gained), lose = tombs.told(player, lost),
    })
    log[keptEntries + 1] = nil
end

function tombs.begin(tomb, start)
    tomb.occupyTs, tomb.endTs, tomb.speedUpTs = start, start + workTime, 0
    tomb.occupyId, tomb.occupyInfo, tomb.defendUserData = nil, nil, {}
end

-- --- the rankings ---

function tombs.countOf(player, uid)
    if uid == player.user.uid then return tombs.of(player).won end
    return (uid * 7 + days.of()) % 6
end

-- Somebody has luck every morning, unless the player has it too.
local hourOfFind = 9
function tombs.rareFind(player)
    if player.today.rareFind then return player.today.rareFind end
    if front.time() < days.startOfToday() + hourOfFind * hour then return { name = "", guildName = "", outputType = 0 } end
    local finder = days.of() % guilds.count + 1
    local outputs = tables.rows("data/KingTomb/KingTombItem")
    return {
        name = rivals.get(finder).user.name, guildName = guilds.get(player, finder).name,
        outputType = outputs[days.of() % #outputs + 1].id,
    }
end

-- --- a veteran's ---

-- One tomb works, one is done, and one was robbed. Two members thank him for his help.
function tombs.enter(player)
    local now = front.time()
    local state, robber = tombs.of(player), rivals.get(9)
    local function add(place, type, output, start)
        local tomb = {
            treasureId = place, treasureType = type, searchTs = start, isRob = false, coinOutput = types[type].output,
            extraOutputType = output, attackUserData = {}, bonus = {},
        }
        tombs.begin(tomb, start)
        return lists.add(state, "places", tomb)
    end
    add(1, 3, 1, now - 3 * hour)
    add(2, 2, 0, now - 9 * hour)
    local robbed = add(3, 4, 2, now - 10 * hour)
    robbed.isRob, robbed.left = true, { { rewards.coins, 0, 7200 }, { rewards.item, 2006, 12 } }
    robbed.bonus = tombs.told(player, robbed.left)
    tombs.log(player, robbed, robber.user.name, robber.user.lv, {}, { { rewards.coins, 0, 3100 }, { rewards.item, 2006, 8 } })
    state.won = 3
    for place = 0, 1 do
        local friend = rivals.get(guilds.firstFree + place)
        state.bonuses[place + 1] = {
            id = place + 1, assistName = friend.user.name, assistLv = friend.user.lv, treasureType = 3 + 2 * place, addTs = now - hour,
            gifts = { { rewards.coins, 0, 2000 + 1500 * place }, { rewards.item, 2005, 2 + place } },
        }
    end
end

return tombs
