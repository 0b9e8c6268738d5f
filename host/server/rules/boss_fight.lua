-- The guilds' daily fight: first each against its boss, then all against each other for what that has brought. The
-- rivals' deeds are computed from their strength and the day. The player's own stand in his file as `player.bossFight`:
--
--     { day, damage, gained, attacks, robs, anger, lives, coolsAt, target, rescues, rescued = { uid }, robbed = { { uid, times } },
--       before, weekBefore, last }
--
-- `before` is his damage of this week's earlier days, `weekBefore` that of the last week, and `last` his last fight.
local days = require "days"
local guilds = require "guilds"
local lists = require "lists"
local profiles = require "profiles"
local rivals = require "rivals"
local tables = require "tables"

local bossFight = {}

bossFight.noPhase, bossFight.attacking, bossFight.robbing = 0, 1, 2

-- --- the clock ---

-- That constant's time of today.
function bossFight.at(key)
    local hours, minutes = tostring(tables.constant(key)):match("^(%d+):(%d+)")
    return days.startOfToday() + 3600 * hours + 60 * minutes
end

local function starts() return bossFight.at "GUILDBOSS_START_TIME" end

local function robbingStarts() return starts() + tables.constant("GUILDBOSS_BOSS_INTERVAL") end

function bossFight.phase()
    local now = front.time()
    if now < starts() or now > robbingStarts() + tables.constant("GUILDBOSS_ROB_INTERVAL") then return bossFight.noPhase end
    return now < robbingStarts() and bossFight.attacking or bossFight.robbing
end

-- How much of what is done on that day in such a phase has been done by now.
local function progress(day, start, length)
    return day < days.of() and 1 or math.max(0, math.min(1, (front.time() - start) / length))
end

-- The fights go by weeks, which begin on Mondays.
function bossFight.weekday(day) return (day + 3) % 7 end

-- --- the player ---

-- A new day begins with all lives and attempts, and remembers the last fight.
function bossFight.of(player)
    local last, today = player.bossFight, days.of()
    if last and last.day == today then return last end
    local fight = {
        day = today, damage = 0, gained = 0, attacks = 0, robs = 0, anger = 0, lives = tables.constant("GUILDBOSS_ROB_BLOOD_MAX"),
        rescues = 0, rescued = {}, robbed = {}, before = 0, weekBefore = 0, last = last,
    }
    if last then
        last.last = nil
        local monday, weekDamage = today - bossFight.weekday(today), last.before + last.damage
        if last.day >= monday then
            fight.before, fight.weekBefore, fight.rescues = weekDamage, last.weekBefore, last.rescues
        elseif last.day >= monday - 7 then
            fight.weekBefore = weekDamage
        end
    end
    player.bossFight = fight
    return fight
end

-- What can be robbed of somebody with that damage.
function bossFight.baseOf(damage, lives)
    local rate = tables.constant(lives > 0 and "GUILDBOSS_STAR_RATE_NORMAL" or "GUILDBOSS_STAR_RATE_WOUNDED")
    return math.floor(damage * rate / 100)
end

-- A rob takes so much of it.
function bossFight.shareOf(base) return math.floor(base * tables.constant("GUILDBOSS_ROB_PERCENT")) end

-- --- the rivals ---

local strengths = {}

function bossFight.strengthOf(uid)
    strengths[uid] = strengths[uid] or profiles.fight(rivals.get(uid))
    return strengths[uid]
end

-- Some attack more often than others, and each day somebody else.
function bossFight.damageOfRival(uid, day)
    local attacks = 3 + (uid * 29 + day * 17) % 6
    return math.floor(bossFight.strengthOf(uid) * attacks * progress(day, starts(), tables.constant "GUILDBOSS_BOSS_INTERVAL"))
end

-- --- members and guilds ---

-- On a day of which the player's file still knows.
function bossFight.damageOfMember(player, uid, day)
    if uid ~= player.user.uid then return bossFight.damageOfRival(uid, day) end
    local fight = bossFight.of(player)
    if fight.last and fight.last.day == day then return fight.last.damage end
    return fight.day == day and fight.damage or 0
end

-- Until the first fight of a week the last week counts.
function bossFight.weekDamageOfMember(player, uid)
    local today = days.of()
    local monday = today - bossFight.weekday(today)
    local isLastWeek = today == monday and front.time() < bossFight.at "GUILDBOSS_APPLY_DEADLINE"
    if uid == player.user.uid then
        local fight = bossFight.of(player)
        return isLastWeek and fight.weekBefore or fight.before + fight.damage
    end
    local sum = 0
    for day = isLastWeek and monday - 7 or monday, isLastWeek and monday - 1 or today do
        sum = sum + bossFight.damageOfRival(uid, day)
    end
    return sum
end

function bossFight.sum(guild, ofMember)
    local sum = 0
    for _, member in ipairs(guild.members) do sum = sum + ofMember(member.uid) end
    return sum
end

-- The guild that the player's fights against, or nil. Once nobody can declare war any more, the lot decides.
function bossFight.targetOf(player, fight)
    local own = guilds.own(player)
    local chosen = fight.target and guilds.get(player, fight.target)
    if chosen then return chosen end
    if fight.day == days.of() and front.time() < bossFight.at "GUILDBOSS_APPLY_DEADLINE" then return end
    local id = fight.day % guilds.count + 1
    return guilds.get(player, id ~= own.id and id or id % guilds.count + 1)
end

-- --- the settlement ---

-- What others have taken of the player.
local function lossOf(fight)
    local share = bossFight.shareOf(bossFight.baseOf(fight.damage, fight.lives))
    return math.floor(2 * progress(fight.day, robbingStarts(), tables.constant "GUILDBOSS_ROB_INTERVAL")) * share
end

-- What a guild has lost to robbers, less what it has taken itself; the player's own part comes on top.
local function balanceOf(player, guild, day, own)
    local damage = bossFight.sum(guild, function(uid) return bossFight.damageOfMember(player, uid, day) end)
    local robbed = damage * ((guild.id * 5 + day * 3) % 11 - 5) / 100
    return {
        dmgDaily = damage,
        robDmgDaily = math.floor(robbed * progress(day, robbingStarts(), tables.constant "GUILDBOSS_ROB_INTERVAL")) + own,
    }
end

-- Of today's fight once its boss has been left alone, before that of the last one; nil when there was none.
function bossFight.settlement(player)
    local fight = bossFight.of(player)
    if front.time() < robbingStarts() then fight = fight.last end
    if not fight then return end
    local lost, target = lossOf(fight) - fight.gained, bossFight.targetOf(player, fight)
    local told = {
        myDmg = { date = fight.day * days.length, dmgDaily = fight.damage, robDmgDaily = lost, rob_blood = fight.lives },
        myGuild = balanceOf(player, guilds.own(player), fight.day, lost),
        targetGuild = balanceOf(player, target, fight.day, fight.gained),
    }
    told.targetGuild.name = target.name
    return told
end

return bossFight
