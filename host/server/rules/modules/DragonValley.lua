-- The king's tomb.
local fight = require "battle.fight"
local given = require "given"
local guilds = require "guilds"
local lists = require "lists"
local pay = require "pay"
local rankings = require "rankings"
local refuse = require "refuse"
local rivals = require "rivals"
local sides = require "battle.sides"
local tables = require "tables"
local tombs = require "tombs"

local DragonValley = {}

local battlefield = 3

-- --- the places ---

function DragonValley.getOccupyList(player)
    return {
        occupyList = tombs.of(player).places, searchTimes = player.today.tombSearches or 0, allAssistUserIds = tombs.assistants(player),
    }
end

local function priceOfSearch(player)
    local paid = (player.today.tombSearches or 0) + 1 - tables.constant("TOMBS_FREE_FIND_NUM")
    return math.max(0, math.min(paid * tables.constant("TOMBS_FIND_YUAN"), tables.constant("TOMBS_MAX_FIND_YUAN")))
end

function DragonValley.search(player, a)
    guilds.own(player)
    local row, former = tables.row("data/KingTomb/vip_KingTomb", a.id) or refuse "badRequest", tombs.at(player, a.id)
    if player.user.vip < row.vip or former and former.occupyTs then refuse "badRequest" end
    local price = priceOfSearch(player)
    local data = price > 0 and pay(player, {}, { points = price }) or {}
    if former then tombs.release(player, lists.remove(tombs.of(player).places, "treasureId", a.id)) end
    player.today.tombSearches = (player.today.tombSearches or 0) + 1
    data.occupy = tombs.find(player, a.id)
    return data
end

local function worked(player, place)
    local tomb = tombs.at(player, place)
    return tomb and tomb.occupyTs and tomb or refuse "badRequest"
end

function DragonValley.speedUp(player, a)
    local tomb, now = worked(player, a.id), front.time()
    if tomb.isRob or tomb.speedUpTs ~= 0 or now >= tomb.endTs then refuse "badRequest" end
    local hours = math.ceil((tomb.endTs - now) / 3600)
    local data = pay(player, {}, { points = hours * tables.constant("TOMBS_SPEED_YUAN") })
    tomb.speedUpTs, data.occupy = now, tomb
    return data
end

-- Of a robbed tomb there is only what was left.
function DragonValley.occupyFinish(player, a)
    local tomb = worked(player, a.id)
    if not tomb.isRob and front.time() < tomb.endTs then refuse "notEarnedYet" end
    lists.remove(tombs.of(player).places, "treasureId", a.id)
    return tombs.give(player, {}, tomb.left or tombs.output(tomb, tomb.endTs))
end

-- --- the fight for a tomb: one battle after the other, until a side has nobody left ---

local function sideOf(player, fighter)
    if fighter.uid ~= 0 then return sides.ofPlayer(rivals.orSelf(player, fighter.uid)) end
    return sides.ofRobot(tombs.bandOf(fighter))
end

local function nextOf(fighters) return lists.find(fighters, "die", false) end

-- Members of the guild, each of whom can help once on a day.
local function gather(player, tomb, assist)
    local assistants = tombs.assistants(player)
    if #assist >= tables.row("data/KingTomb/KingTombType", tomb.treasureType).fighters then refuse "badRequest" end
    tomb.attackUserData = { tombs.fighterOf(player) }
    for _, uid in ipairs(assist) do
        for _, used in ipairs(assistants) do
            if used == uid then refuse "badRequest" end
        end
        if uid == player.user.uid or not lists.find(guilds.own(player).members, "uid", given.number(uid)) then refuse "badRequest" end
        table.insert(assistants, uid)
        table.insert(tomb.attackUserData, tombs.fighterOf(rivals.get(uid)))
    end
end

local function win(player, data, tomb)
    local loot, holder = tombs.loot(tomb), tomb.occupyId and rivals.get(tomb.occupyId)
    if holder then tombs.log(player, tomb, holder.user.name, holder.user.lv, loot, {}) end
    tombs.begin(tomb, front.time())
    tombs.of(player).won = tombs.of(player).won + 1
    tombs.give(player, data, loot)
end

local function lose(player, tomb)
    tombs.release(player, tomb)
    lists.remove(tombs.of(player).places, "treasureId", tomb.treasureId)
end

function DragonValley.battleStart(player, a)
    local tomb = tombs.at(player, a.id) or refuse "badRequest"
    if tomb.occupyTs or type(a.assist) ~= "table" then refuse "badRequest" end
    if #tomb.attackUserData == 0 then gather(player, tomb, a.assist) end

    local attacker, defender = nextOf(tomb.attackUserData), nextOf(tomb.defendUserData)
    local stars, record = fight(player, sideOf(player, attacker), sideOf(player, defender), battlefield)
    local loser = stars > 0 and defender or attacker
    loser.die = true

    local data = { grade = stars, occupy = tomb, dragonWin = not nextOf(tomb.defendUserData) }
    data.dragonEnd = data.dragonWin or not nextOf(tomb.attackUserData)
    if data.dragonWin then win(player, data, tomb) elseif data.dragonEnd then lose(player, tomb) end
    return data, record
end

-- --- rewards for helping others, and the log ---

function DragonValley.getAssistBonusList(player)
    local told = {}
    for i, bonus in ipairs(tombs.of(player).bonuses) do
        told[i] = lists.copy(bonus)
        told[i].gifts, told[i].bonusData = nil, tombs.told(player, bonus.gifts)
    end
    return { assistBonusList = told }
end

function DragonValley.getAssistBonus(player, a)
    local bonus = lists.remove(tombs.of(player).bonuses, "id", a.id) or refuse "alreadyTaken"
    return tombs.give(player, {}, bonus.gifts)
end

function DragonValley.getAllAssistBonus(player)
    local data, state = {}, tombs.of(player)
    for _, bonus in ipairs(state.bonuses) do tombs.give(player, data, bonus.gifts) end
    state.bonuses = {}
    return data
end

function DragonValley.getLog(player) return { occupyLogList = tombs.of(player).log } end

-- --- the rankings ---

local function fightsByUser(player)
    local fights = {}
    for _, entry in ipairs(rankings.everybody(player)) do fights[entry.userId] = entry.fight end
    return fights
end

local function rowOf(name, level) return { name = name, lv = level, fight = 0, occupyNum = 0 } end

local function sorted(rows)
    table.sort(rows, function(one, other)
        if one.occupyNum ~= other.occupyNum then return one.occupyNum > other.occupyNum end
        return one.fight > other.fight
    end)
    return rows
end

function DragonValley.getMyGuildRank(player)
    local rows, fights = {}, fightsByUser(player)
    for i, member in ipairs(guilds.own(player).members) do
        local user = rivals.orSelf(player, member.uid).user
        rows[i] = rowOf(user.name, user.lv)
        rows[i].fight, rows[i].occupyNum = fights[member.uid], tombs.countOf(player, member.uid)
    end
    return { meetRare = tombs.rareFind(player), myGuildRank = sorted(rows) }
end

function DragonValley.getGuildRank(player)
    local rows, fights = {}, fightsByUser(player)
    for i, guild in ipairs(guilds.all(player)) do
        local brief = guilds.brief(guild)
        rows[i] = rowOf(brief.name, brief.lv)
        for _, member in ipairs(guild.members) do
            rows[i].fight = rows[i].fight + fights[member.uid]
            rows[i].occupyNum = rows[i].occupyNum + tombs.countOf(player, member.uid)
        end
    end
    return { meetRare = tombs.rareFind(player), guildRank = sorted(rows) }
end

return DragonValley
