-- The guilds' daily fight against their bosses and each other.
local bossFight = require "boss_fight"
local chance = require "chance"
local days = require "days"
local fight = require "battle.fight"
local given = require "given"
local guilds = require "guilds"
local lists = require "lists"
local mail = require "mail"
local pay = require "pay"
local profiles = require "profiles"
local refuse = require "refuse"
local rewards = require "rewards"
local rivals = require "rivals"
local sides = require "battle.sides"
local tables = require "tables"

local GuildBoss = {}

local pageSize, battlefield = 10, 2

-- Members "bossOpen" and "bossOpenTs", also told from the login on.
function GuildBoss.opening(data)
    data.bossOpen, data.bossOpenTs = true, 0
    return data
end

-- --- the player and his guild ---

-- Who has joined today fights from tomorrow on.
local function ownFight(player)
    guilds.own(player)
    if player.guildJoined == days.of() then refuse "joinedToday" end
    return bossFight.of(player)
end

-- What can be robbed of the player. Until the day's fight begins, the game shows the last one by it.
local function ownBase(own)
    local shown = front.time() < bossFight.at "GUILDBOSS_START_TIME" and own.last or own
    return bossFight.baseOf(shown.damage, shown.lives)
end

local function tellMember(player, uid)
    local guild, own, isSelf = guilds.own(player), bossFight.of(player), uid == player.user.uid
    local brief, damage = profiles.brief(rivals.orSelf(player, uid)), bossFight.damageOfMember(player, uid, own.day)
    local lives = isSelf and own.lives or tables.constant("GUILDBOSS_ROB_BLOOD_MAX")
    return {
        userId = uid, uname = brief.name, userLv = brief.lv, lid = brief.lid, ldid = brief.ldid,
        guildId = guild.id, gname = guild.name,
        fight = isSelf and profiles.fight(player) or bossFight.strengthOf(uid),
        dmgTotal = bossFight.weekDamageOfMember(player, uid), dmgDaily = damage,
        dmgForRobBase = isSelf and ownBase(own) or bossFight.baseOf(damage, lives),
        robBlood = lives, rescueTimes = isSelf and own.rescues or (uid * 7 + days.of()) % 5,
    }
end

local attempts = {
    [bossFight.attacking] = {
        used = "attacks", free = "GUILDBOSS_BOSS_FREE_TIMES", paid = "GUILDBOSS_BOSS_PAYED_TIMES", cost = "GUILDBOSS_ATTACK_COST",
    },
    [bossFight.robbing] = {
        used = "robs", free = "GUILDBOSS_ROB_FREE_TIMES", paid = "GUILDBOSS_ROB_PAYED_TIMES", cost = "GUILDBOSS_FIGHT_COST",
    },
}

-- The free and the paid attempts that are left in this phase.
local function attemptsLeft(own)
    local kind = attempts[bossFight.phase()]
    if not kind then return 0, 0 end
    local free, paid, used = tables.constant(kind.free), tables.constant(kind.paid), own[kind.used]
    return math.max(0, free - used), math.min(paid, free + paid - used)
end

local function tellGuild(player, own)
    local guild, target = guilds.own(player), bossFight.targetOf(player, own)
    return {
        guildId = guild.id, guildName = guild.name, guildLv = guilds.brief(guild).lv,
        dmg = bossFight.sum(guild, function(uid) return bossFight.weekDamageOfMember(player, uid) end),
        dmgDaily = bossFight.sum(guild, function(uid) return bossFight.damageOfMember(player, uid, own.day) end),
        -- Counted from 1; the week's last day is 0.
        step = (bossFight.weekday(own.day) + 1) % 7,
        target = target and target.id or 0, targetName = target and target.name or "", declareDate = own.declared or 0,
    }
end

function GuildBoss.get(player)
    local own = ownFight(player)
    local self = tellMember(player, player.user.uid)
    self.round, self.bonusScores, self.date = bossFight.phase(), own.anger, own.day * days.length
    self.availTimes, self.paidTimes = attemptsLeft(own)
    return GuildBoss.opening { guildBossDetail = tellGuild(player, own), guildBossUserDetail = self }
end

-- The members "guildBossUserList", the best first.
function GuildBoss.memberRank(player)
    local rows = {}
    for i, member in ipairs(guilds.own(player).members) do rows[i] = tellMember(player, member.uid) end
    table.sort(rows, function(one, other)
        return one.dmgTotal > other.dmgTotal or one.dmgTotal == other.dmgTotal and one.userId < other.userId
    end)
    return { guildBossUserList = rows }
end

function GuildBoss.start(player)
    local data = GuildBoss.get(player)
    data.guildBossUserList = GuildBoss.memberRank(player).guildBossUserList
    return data
end

-- --- guilds ---

-- Ten of all guilds, the best of the week first.
local function page(player, first, isListed)
    local rows = {}
    for _, guild in ipairs(guilds.all(player)) do
        if isListed(guild) then
            local brief = guilds.brief(guild)
            table.insert(rows, {
                guildId = guild.id, name = brief.name, lv = brief.lv,
                fight = bossFight.sum(guild, function(uid)
                    return uid == player.user.uid and profiles.fight(player) or bossFight.strengthOf(uid)
                end),
                dmg = bossFight.sum(guild, function(uid) return bossFight.weekDamageOfMember(player, uid) end),
            })
        end
    end
    table.sort(rows, function(one, other)
        return one.dmg > other.dmg or one.dmg == other.dmg and one.guildId < other.guildId
    end)
    return { guildBossList = { unpack(rows, given.number(first) + 1, math.min(first + pageSize, #rows)) } }
end

function GuildBoss.guildRank(player, a) return page(player, a.id, function() return true end) end

function GuildBoss.declareTargets(player, a)
    local own = guilds.own(player).id
    return page(player, a.id, function(guild) return guild.id ~= own end)
end

function GuildBoss.declareWar(player, a)
    local own, now = ownFight(player), front.time()
    local guild, uid = guilds.own(player), player.user.uid
    if guild.leader ~= uid and not guilds.isAssistant(guild, uid) then refuse "rankTooLow" end
    local opens, closes = bossFight.at "GUILDBOSS_APPLY_START_TIME", bossFight.at "GUILDBOSS_APPLY_DEADLINE"
    if now < opens or now >= closes then refuse "tooLateForWar" end
    if own.target then refuse "alreadyAtWar" end
    local target = guilds.get(player, a.guildId) or refuse "badRequest"
    if target == guild then refuse "badRequest" end
    own.target, own.declared = target.id, now
end

-- Those who have robbed the guild in the last fight.
function GuildBoss.getHatredList(player)
    local own, robbers = guilds.own(player), {}
    for place = 1, 4 do
        local id = (days.of() * 7 + place * 5) % guilds.count + 1
        if id ~= own.id then
            local robber = guilds.get(player, id)
            local damage = bossFight.sum(robber, function(uid) return bossFight.damageOfRival(uid, days.of() - 1) end)
            table.insert(robbers, { guild_id = id, name = robber.name, dmg = bossFight.shareOf(damage) })
        end
    end
    table.sort(robbers, function(one, other) return one.dmg > other.dmg end)
    return { hatred = robbers }
end

-- --- attacks ---

local function spendAttempt(player, data, own, phase, a)
    if bossFight.phase() ~= phase then refuse "badRequest" end
    if front.time() < (own.coolsAt or 0) then refuse "stillResting" end
    local kind, free, paid = attempts[phase], attemptsLeft(own)
    if free == 0 then
        if paid == 0 then refuse "noTimesLeft" end
        if a.isPay ~= 1 then refuse "badRequest" end
        pay(player, data, { points = tables.constant(kind.cost) })
    end
    own[kind.used] = own[kind.used] + 1
    own.coolsAt = front.time() + tables.constant("GUILDBOSS_ATTACK_BOSS_CD")
    data.cdEnd = own.coolsAt
end

-- A critical hit does so many times the damage as its mark says.
local function hit(player, data, own, times)
    local strength = profiles.fight(player)
    for _ = 1, times do
        local luck = chance.draw(player)
        local critical = luck < 0.05 and 3 or luck < 0.2 and 2 or 1
        local damage = math.floor(strength * (0.8 + 0.4 * chance.draw(player))) * critical
        own.damage = own.damage + damage
        lists.add(data, "dmgObj", { dmg = damage, critical = critical })
    end
    data.guildBossUserDetail = {
        bonusScores = own.anger, robBlood = own.lives, dmgForRobBase = bossFight.baseOf(own.damage, own.lives),
    }
    return data
end

local angerPerAttack, hitsInAnger = 25, 5

-- Who has fought finds his reward after the ranks are counted.
local function promiseReward(player)
    mail.send(player, {
        text = "The boss has gone back to sleep. Your guild thanks you for your part.",
        rewards = { { rewards.coins, 0, 20000 }, { rewards.points, 0, 30 } }, at = bossFight.at "GUILDBOSS_MAIL_TIME",
    })
end

function GuildBoss.attackBoss(player, a)
    local own, data = ownFight(player), {}
    spendAttempt(player, data, own, bossFight.attacking, a)
    if own.attacks == 1 then promiseReward(player) end
    own.anger = math.min(tables.constant("GUILDBOSS_ANGER_MAX"), own.anger + angerPerAttack)
    return hit(player, data, own, 1)
end

function GuildBoss.autoAttackBoss(player)
    local own, full = ownFight(player), tables.constant("GUILDBOSS_ANGER_MAX")
    if bossFight.phase() ~= bossFight.attacking or own.anger < full then refuse "badRequest" end
    own.anger = own.anger - full
    return hit(player, {}, own, hitsInAnger)
end

-- --- the wounded ---

local woundedCount, coinsPerRescue = 3, 2000

-- Other members, each day from another place of the list on, who have not been rescued yet.
local function woundedOf(player, own)
    if front.time() < bossFight.at "GUILDBOSS_START_TIME" then return {} end
    local others, wounded = lists.copy(guilds.own(player).members), {}
    lists.remove(others, "uid", player.user.uid)
    for place = 1, math.min(woundedCount, #others) do
        local uid = others[(own.day + place) % #others + 1].uid
        if not lists.find(own.rescued, "uid", uid) then
            table.insert(wounded, { uid = uid, fight = bossFight.strengthOf(uid) })
        end
    end
    return wounded
end

function GuildBoss.getWoundedList(player) return { woundeds = woundedOf(player, bossFight.of(player)) } end

function GuildBoss.rescue(player, a)
    local own = ownFight(player)
    local wounded = woundedOf(player, own)
    if a.all ~= 1 then
        local member = lists.find(wounded, "uid", a.wounded)
        wounded = { member }
    end
    if #wounded == 0 then refuse "rescuedAlready" end
    local data = pay(player, {}, { points = #wounded * tables.constant("GUILDBOSS_RESCUE_COST") })
    for _, member in ipairs(wounded) do table.insert(own.rescued, { uid = member.uid }) end
    own.rescues = own.rescues + #wounded
    return rewards.give(player, data, rewards.coins, 0, #wounded * coinsPerRescue)
end

-- --- robbing ---

-- The members of the guild at war with, and of every fourth other.
local function targetsOf(player, own)
    local atWar, targets = bossFight.targetOf(player, own), {}
    for id = 1, guilds.count do
        local guild = guilds.get(player, id)
        if guild ~= player.guild and (id % 4 == own.day % 4 or atWar and id == atWar.id) then
            for _, member in ipairs(guild.members) do table.insert(targets, { uid = member.uid, guild = guild }) end
        end
    end
    return targets
end

local function timesRobbed(own, uid)
    local entry = lists.find(own.robbed, "uid", uid)
    return entry and entry.times or 0
end

local function livesOf(own, uid) return tables.constant("GUILDBOSS_ROB_BLOOD_MAX") - timesRobbed(own, uid) end

-- What can be robbed of somebody at first, and what is left of it.
local function lootOf(own, uid)
    local base = bossFight.baseOf(bossFight.damageOfRival(uid, own.day), 1)
    return base, base - timesRobbed(own, uid) * bossFight.shareOf(base)
end

function GuildBoss.getTargetList(player)
    local own, rows = ownFight(player), {}
    for i, target in ipairs(targetsOf(player, own)) do
        local brief, base, left = profiles.brief(rivals.get(target.uid)), lootOf(own, target.uid)
        rows[i] = {
            userId = target.uid, uname = brief.name, userLv = brief.lv, lid = brief.lid, ldid = brief.ldid,
            guildId = target.guild.id, gname = target.guild.name, fight = bossFight.strengthOf(target.uid),
            dmgForRobBase = base, dmgForRob = left, robBlood = livesOf(own, target.uid),
        }
    end
    return { guildBossUserList = rows }
end

local function takeShare(own, uid)
    local entry = lists.find(own.robbed, "uid", uid) or lists.add(own, "robbed", { uid = uid, times = 0 })
    local share = bossFight.shareOf(lootOf(own, uid)) + tables.constant("GUILDBOSS_ROB_BONUS")
    entry.times, own.gained = entry.times + 1, own.gained + share
    return share
end

-- The game says how much it takes the target to have left, so it may have been told too long ago.
function GuildBoss.rob(player, a)
    local own, data = ownFight(player), {}
    if not lists.find(targetsOf(player, own), "uid", a.tid) then refuse "badRequest" end
    local _, left = lootOf(own, a.tid)
    if livesOf(own, a.tid) == 0 or a.dmg ~= left then refuse "robbedAlready" end
    spendAttempt(player, data, own, bossFight.robbing, a)
    local stars, record = fight(player, sides.ofPlayer(player), sides.ofPlayer(rivals.get(a.tid)), battlefield)
    data.isWin = stars > 0
    if data.isWin then
        data.robDmg = takeShare(own, a.tid)
    else
        own.lives = math.max(0, own.lives - 1)
    end
    local _, rest = lootOf(own, a.tid)
    data.DmgForRob, data.robBlood = rest, own.lives
    return data, record
end

-- --- news and results ---

local attackNotice, secondsPerNotice, mostNotices = 1, 10, 5

-- What the others have done since that time.
function GuildBoss.getNotice(player, a)
    local members, notices, now = guilds.own(player).members, {}, math.floor(front.time() / secondsPerNotice)
    if bossFight.phase() ~= bossFight.attacking then return { guildBossNotices = notices } end
    for moment = math.max(now - mostNotices, math.floor(given.number(a.time) / secondsPerNotice)) + 1, now do
        local uid = members[moment % #members + 1].uid
        if uid ~= player.user.uid then
            table.insert(notices, {
                name = rivals.nameOf(uid),
                args = { type = attackNotice, dmg = bossFight.strengthOf(uid), round = bossFight.attacking, auto = moment % 5 == 0 },
            })
        end
    end
    return { guildBossNotices = notices }
end

function GuildBoss.dailySettle(player)
    guilds.own(player)
    return bossFight.settlement(player) or refuse "noSettlement"
end

return GuildBoss
