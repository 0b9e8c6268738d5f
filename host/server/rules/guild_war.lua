-- The war of the sixteen best guilds, on Saturdays. The player's part in it is `player.guildWar`:
--
--     { day, guild = id, entrants = { id, ... }, picks = { uid, ... }, entry = <a snapshot of the player> }
--
-- Who takes part stands from the opening on, and the player fights as he is when the line-ups are shown. Whoever changes
-- his guild begins anew. All of this is for members of a guild only.
local bossFight = require "boss_fight"
local bracket = require "bracket"
local days = require "days"
local fight = require "battle.fight"
local guilds = require "guilds"
local lists = require "lists"
local mail = require "mail"
local profiles = require "profiles"
local rivals = require "rivals"
local sides = require "battle.sides"
local tables = require "tables"

local guildWar = { fighters = 3 }

local entrantCount = 16
local lineUpsShownAfter = 2 * 3600

-- --- the calendar ---

local hourOf = { [16] = "Elite_Match16_8", [8] = "Elite_Match8_4", [4] = "Elite_Match14_2", [2] = "Elite_Match12_1" }

-- Today on a Saturday, and else the next one.
local function warDay()
    local saturday = 2
    return days.of() + (saturday - days.of()) % 7
end

function guildWar.opensAt() return warDay() * days.length + 6 * 3600 end

local function picksBegin() return guildWar.opensAt() + tables.constant("Elite_Show") end
local function picksEnd() return picksBegin() + tables.constant("Elite_Choose_Player") end

function guildWar.isPickTime() return front.time() >= picksBegin() and front.time() < picksEnd() end
function guildWar.areLineUpsShown() return front.time() >= picksEnd() + lineUpsShownAfter end

local function isFought(part, finalNum)
    return front.time() >= part.day * days.length + tables.constant(hourOf[finalNum])
end

-- --- the guilds by strength ---

-- Nil for a value that the list lacks.
function guildWar.placeIn(list, value)
    for place, other in ipairs(list) do
        if other == value then return place end
    end
end

local function forceOf(player, uid)
    return uid == player.user.uid and profiles.fight(player) or bossFight.strengthOf(uid)
end

-- Whom the leader has picked, and then the strongest. A guild that is short of members sends its first one again.
local function fightersOf(player, guild, picks)
    local order = {}
    for _, member in ipairs(guild.members) do
        local isPicked = guildWar.placeIn(picks or {}, member.uid) ~= nil
        table.insert(order, { uid = member.uid, isPicked = isPicked, force = forceOf(player, member.uid) })
    end
    table.sort(order, function(a, b)
        if a.isPicked ~= b.isPicked then return a.isPicked end
        return a.force > b.force or a.force == b.force and a.uid < b.uid
    end)
    return { order[1], order[2] or order[1], order[3] or order[1] }
end

local function forceOfGuild(player, guild, picks)
    local force = 0
    for _, fighter in ipairs(fightersOf(player, guild, picks)) do force = force + fighter.force end
    return force
end

-- All guilds by what their members have done to the bosses this week, with `fight` and `dmg`.
function guildWar.ranking(player)
    local ranking = {}
    for _, guild in ipairs(guilds.all(player)) do
        local damage = bossFight.sum(guild, function(uid) return bossFight.weekDamageOfMember(player, uid) end)
        table.insert(ranking, { guild = guild, fight = forceOfGuild(player, guild), dmg = damage })
    end
    table.sort(ranking, function(a, b) return a.dmg > b.dmg or a.dmg == b.dmg and a.guild.id < b.guild.id end)
    return ranking
end

-- --- the bracket ---

-- Each fighter meets the one at his place on the other side; two victories decide.
local function contest(pair, luck)
    local fights, wins = {}, 0
    for place = 1, guildWar.fighters do
        local one, other = sides.ofPlayer(pair[1].fighters[place]), sides.ofPlayer(pair[2].fighters[place])
        local stars, record = fight(luck, one, other)
        fights[place] = { winner = stars > 0 and 1 or 2, record = record }
        if stars > 0 then wins = wins + 1 end
    end
    return wins > guildWar.fighters / 2 and 1 or 2, fights
end

local function enter(player, part, id, place)
    local guild = guilds.get(player, id)
    local picks = player.guild.id == id and part.picks
    local entrant = { user = { lv = entrantCount - place, uid = id }, guild = guild, fighters = {} }
    for i, fighter in ipairs(fightersOf(player, guild, picks)) do
        entrant.fighters[i] = fighter.uid == player.user.uid and (part.entry or player) or rivals.get(fighter.uid)
    end
    entrant.force = forceOfGuild(player, guild, picks)
    return entrant
end

-- A war's fights take their time, so the latest bracket is kept.
local latest = {}

local function bracketOf(player, part)
    local key = table.concat({ part.day, player.user.uid, part.entry and "fixed" or "", unpack(part.picks) }, " ")
    if latest.key ~= key then
        local entrants = {}
        for place, id in ipairs(part.entrants) do table.insert(entrants, enter(player, part, id, place)) end
        latest = { key = key, bracket = bracket(entrants, part.day, contest) }
    end
    return latest.bracket
end

-- The ids of the guilds, from the champion down. Those who were beaten in one round stand side by side.
local function placings(player, part)
    local cup, ids = bracketOf(player, part), {}
    table.insert(ids, cup:winnerOf(2, 1).guild.id)
    for _, finalNum in ipairs { 2, 4, 8, 16 } do
        for _, match in ipairs(cup:round(finalNum)) do table.insert(ids, match.players[3 - match.winner].guild.id) end
    end
    return ids
end

-- --- the player's part ---

local function topGuilds(player)
    local ids = {}
    for place, row in ipairs(guildWar.ranking(player)) do
        if place <= entrantCount then ids[place] = row.guild.id end
    end
    return ids
end

local function prizesOf(tableName, place)
    local prizes, lastRank = {}
    for _, row in ipairs(tables.rows(tableName)) do
        if row.last_rank >= place and (not lastRank or row.last_rank == lastRank) then
            lastRank = row.last_rank
            table.insert(prizes, { row.reward_kind, row.reward_id, row.count })
        end
    end
    return prizes
end

-- The prizes come by mail: one for every member, and another for those who have fought.
local function sendPrizes(player, part, ids)
    local place = guildWar.placeIn(ids, player.guild.id)
    if not place then return end
    local at = part.day * days.length + tables.constant(hourOf[2]) + 1800
    local text = ("%s came in on place %d in the guild war."):format(player.guild.name, place)
    mail.send(player, { text = text, rewards = prizesOf("data/guild_elite/guild_elite_all", place), at = at })
    for _, fighter in ipairs(fightersOf(player, player.guild, part.picks)) do
        if fighter.uid == player.user.uid then
            text = "You have fought for your guild in the war. It thanks you."
            return mail.send(player, { text = text, rewards = prizesOf("data/guild_elite/guild_elite", place), at = at })
        end
    end
end

local function settle(player, part)
    -- The player has not played on that day.
    part.entrants = part.entrants or topGuilds(player)
    part.entry = part.entry or profiles.snapshot(player)
    local ids = placings(player, part)
    player.lastGuildWar = { day = part.day, guilds = ids }
    sendPrizes(player, part, ids)
end

-- In this week's war.
function guildWar.partOf(player)
    local former, own = player.guildWar, guilds.own(player).id
    if not former or former.day ~= warDay() or former.guild ~= own then
        player.guildWar = { day = warDay(), guild = own, picks = {} }
        if former and former.day ~= warDay() and former.guild == own then settle(player, former) end
    end
    local part = player.guildWar
    -- Whoever has been expelled leaves his place to another.
    for place = #part.picks, 1, -1 do
        if not lists.find(player.guild.members, "uid", part.picks[place]) then table.remove(part.picks, place) end
    end
    if front.time() >= guildWar.opensAt() then part.entrants = part.entrants or topGuilds(player) end
    if guildWar.areLineUpsShown() then part.entry = part.entry or profiles.snapshot(player) end
    return part
end

-- Runs before every action: the prizes come by mail, and his guild's page may never be opened.
function guildWar.payOut(player)
    if player.guild then guildWar.partOf(player) end
end

-- The ids of last week's guilds, from the champion down.
function guildWar.lastWeek(player)
    guildWar.partOf(player)
    local day = warDay() - 7
    if not player.lastGuildWar or player.lastGuildWar.day ~= day then
        local part = { day = day, picks = {}, entrants = topGuilds(player) }
        player.lastGuildWar = { day = day, guilds = placings(player, part) }
    end
    return player.lastGuildWar.guilds
end

-- --- the matches that are known by now ---

-- As `cup:match`; until it is fought it has no winner and no record.
local function matchOf(player, part, finalNum, mid)
    local cup = bracketOf(player, part)
    if isFought(part, finalNum) then return cup:match(finalNum, mid) end
    return { finalNum = finalNum, mid = mid, players = cup:playersOf(finalNum, mid) }
end

-- The earliest round first. The pairs of a round are known once the one before is fought.
function guildWar.matches(player)
    local part, matches = guildWar.partOf(player), {}
    local finalNum = entrantCount
    while part.entrants and finalNum > 1 and (finalNum == entrantCount or isFought(part, 2 * finalNum)) do
        for mid = 1, finalNum / 2 do table.insert(matches, matchOf(player, part, finalNum, mid)) end
        finalNum = finalNum / 2
    end
    return matches
end

return guildWar
