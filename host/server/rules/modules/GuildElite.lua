-- The war of the guilds.
local given = require "given"
local guildWar = require "guild_war"
local guilds = require "guilds"
local lists = require "lists"
local profiles = require "profiles"
local refuse = require "refuse"

local GuildElite = {}

local pageSize = 10

-- --- rankings ---

local function tellGuild(guild, fight, damage)
    local brief = guilds.brief(guild)
    return { guildId = brief.id, name = brief.name, lv = brief.lv, fight = fight, dmg = damage }
end

function GuildElite.rank(player, a)
    guilds.own(player)
    local page, ranking, start = {}, guildWar.ranking(player), given.number(a.start)
    for place = start + 1, math.min(start + pageSize, #ranking) do
        local row = ranking[place]
        table.insert(page, tellGuild(row.guild, row.fight, row.dmg))
    end
    return { rank = page }
end

function GuildElite.lastWeekBattleRank(player)
    guilds.own(player)
    local told, ranking = {}, guildWar.ranking(player)
    for _, id in ipairs(guildWar.lastWeek(player)) do
        for _, row in ipairs(ranking) do
            if row.guild.id == id then table.insert(told, tellGuild(row.guild, row.fight, row.dmg)) end
        end
    end
    return { battleRank = told }
end

-- --- the bracket ---

-- The game keeps line-ups by the number of their fight, so those of another week have others.
local fightsPerWeek = 100

local function firstFight(player, place)
    return math.floor(guildWar.partOf(player).day / 7) * fightsPerWeek + (place - 1) * guildWar.fighters
end

local function tellFighter(fighter)
    local brief = profiles.brief(fighter)
    return { name = brief.name, lv = brief.lv, wid = brief.lid, fight = profiles.fight(fighter) }
end

local function tellMatch(player, match, place)
    local told = { id = place, matchId = match.mid, finalNum = match.finalNum, mid = {}, win = {}, leftUser = {}, rightUser = {} }
    for side, entrant in ipairs(match.players) do
        local guild, first = guilds.brief(entrant.guild), entrant.fighters[1]
        told["guildId" .. side], told["guildName" .. side], told["guildLv" .. side] = guild.id, guild.name, guild.lv
        told["userId" .. side], told["guildWid" .. side] = entrant.guild.leader, profiles.brief(first).lid
        told["guildFight" .. side] = entrant.force
        for i, fighter in ipairs(entrant.fighters) do told[side == 1 and "leftUser" or "rightUser"][i] = tellFighter(fighter) end
    end
    for i = 1, guildWar.fighters do
        told.mid[i] = firstFight(player, place) + i
        told.win[i] = match.record and match.record[i].winner or 0
    end
    return told
end

function GuildElite.match(player)
    guilds.own(player)
    local told = {}
    for place, match in ipairs(guildWar.matches(player)) do told[place] = tellMatch(player, match, place) end
    return { match = told }
end

-- The match of a fight, and the fight's place in it.
local function find(player, id)
    guilds.own(player)
    for place, match in ipairs(guildWar.matches(player)) do
        local i = id - firstFight(player, place)
        if i >= 1 and i <= guildWar.fighters then return match, i end
    end
    refuse "badRequest"
end

local function tellLineUp(fighter)
    local formation = profiles.heads(fighter)
    for _, head in ipairs(formation) do head.wid = head.sid end
    return { name = fighter.user.name, lv = fighter.user.lv, formation = formation }
end

function GuildElite.lookFormation(player, a)
    local match, i = find(player, given.number(a.id))
    if not guildWar.areLineUpsShown() then refuse "badRequest" end
    local left, right = match.players[1].fighters[i], match.players[2].fighters[i]
    return { LookFormations = { left = tellLineUp(left), right = tellLineUp(right) } }
end

function GuildElite.battle(player, a)
    local match, i = find(player, given.number(a.id))
    return {}, match.record and match.record[i].record or refuse "badRequest"
end

-- --- the fighters ---

-- Picks a member, or drops one who is picked.
function GuildElite.selectMember(player, a)
    local guild, picks = guilds.own(player), guildWar.partOf(player).picks
    if guild.leader ~= player.user.uid then refuse "rankTooLow" end
    if not guildWar.isPickTime() or not lists.find(guild.members, "uid", a.userId) then refuse "badRequest" end
    local place = guildWar.placeIn(picks, a.userId)
    if place then
        table.remove(picks, place)
    elseif #picks >= guildWar.fighters then
        refuse "enoughFighters"
    else
        table.insert(picks, a.userId)
    end
end

return GuildElite
