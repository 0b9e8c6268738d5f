local GuildMall = require "modules.GuildMall"
local chance = require "chance"
local days = require "days"
local given = require "given"
local guildWar = require "guild_war"
local guilds = require "guilds"
local lists = require "lists"
local mail = require "mail"
local owned = require "owned"
local pay = require "pay"
local profiles = require "profiles"
local refuse = require "refuse"
local rewards = require "rewards"
local rivals = require "rivals"
local tables = require "tables"
local tasks = require "tasks"

local Guild = {}

local pageSize, apply = 20, 1

-- --- the own guild ---

-- Whoever has applied is accepted before he looks again.
local function acceptApplication(player)
    local application = not player.guild and (player.guildApplications or {})[1]
    if application then guilds.join(player, guilds.get(player, application.gid)) end
end

-- Some time after the last answer there is a new question.
local function askQuestion(player)
    local wait = tables.constant("GUILD_QUESTION_INTERVAL")
    if (player.quizQuestion or 0) ~= 0 or front.time() < (player.quizAnswered or 0) + wait then return end
    player.quizQuestion = chance.pick(player, tables.rows("data/guild/guild_question")).id
end

function Guild.get(player)
    acceptApplication(player)
    if player.guild then askQuestion(player) end
    return {
        guild = player.guild and guilds.tell(player, player.guild) or { id = 0 },
        guildUser = guilds.tellSelf(player),
        guildMall = GuildMall.tell(player),
        guildElite = { openTime = guildWar.opensAt(), selList = player.guild and guildWar.partOf(player).picks or {} },
    }
end

function Guild.create(player, a)
    if player.guild then refuse "badRequest" end
    if player.user.vip < tables.constant("GUILD_CREATE_CONDITION_VIPLV") then refuse "badRequest" end
    local name = given.text(a.name, "badName")
    if lists.find(guilds.all(player), "name", name) then refuse "nameTaken" end
    local data, uid = pay(player, {}, { points = tables.constant("GUILD_CREATE_CONDITION_POINT") }), player.user.uid
    guilds.join(player, {
        id = 1000 + owned.newId(player), name = name, founder = uid, leader = uid, assistants = { 0, 0, 0 },
        founded = front.time(), announcement = "", contribution = 0, king = 0, knight = 0, members = {}, notices = {},
    })
    for member, value in pairs(Guild.get(player)) do data[member] = value end
    return data
end

-- --- members ---

-- Those who ask to be let in.
function Guild.applyList(player)
    local told = {}
    for i, applicant in ipairs(player.guild and player.guild.applicants or {}) do
        local rival = rivals.get(applicant.uid)
        told[i] = {
            id = applicant.id, gid = player.guild.id, uid = applicant.uid, name = rival.user.name, lv = rival.user.lv,
            fight = profiles.fight(rival),
        }
    end
    return { guildApplys = told }
end

function Guild.dealApply(player, a)
    local guild, own = guilds.own(player), player.user.uid
    if guild.leader ~= own and not guilds.isAssistant(guild, own) then refuse "rankTooLow" end
    local applicant = lists.remove(guild.applicants or {}, "id", a.id) or refuse "applicationGone"
    if a.act ~= apply then return end
    if #guild.members >= tables.constant("GUILD_MEMBER_MAX") then refuse "badRequest" end
    table.insert(guild.members, guilds.member(applicant.uid, 0))
    return { guild = guilds.tell(player, guild) }
end

-- The positions that a member can be given; 0 expels him.
local expelled, member, assistant, leader = 0, 1, 2, 3

-- The leader decides about all others, and assistants may expel plain members.
function Guild.position(player, a)
    local guild, own = guilds.own(player), player.user.uid
    if a.user == own or not lists.find(guild.members, "uid", a.user) then refuse "badRequest" end
    local isBelow = a.user ~= guild.leader and not guilds.isAssistant(guild, a.user)
    if guild.leader ~= own and not (a.pid == expelled and guilds.isAssistant(guild, own) and isBelow) then refuse "rankTooLow" end

    guilds.replaceAssistant(guild, a.user, 0)
    if a.pid == expelled then
        guilds.remove(guild, a.user)
    elseif a.pid == leader then
        guild.leader = a.user
    elseif a.pid == assistant then
        if not guilds.replaceAssistant(guild, 0, a.user) then refuse "badRequest" end
    elseif a.pid ~= member then
        refuse "badRequest"
    end
    return { guildUser = { con_lv = guilds.knighthoodOf(guild, guilds.self(player)) } }
end

-- Whoever takes over from a leader who has been away for long changes places with him.
function Guild.substitute(player)
    local guild, own = guilds.own(player), player.user.uid
    local former = guild.leader
    if former == own or rivals.get(former).away <= tables.constant("GUILD_LEAVE_TIME") then refuse "badRequest" end
    guilds.replaceAssistant(guild, own, former)
    guild.leader = own
    return { newConLv = guilds.knighthoodOf(guild, lists.find(guild.members, "uid", former)) }
end

function Guild.quit(player)
    local guild = guilds.own(player)
    if guild.leader == player.user.uid and #guild.members > 1 then refuse "badRequest" end
    guilds.leave(player)
end

local secondsToReply = 90
local replies = {
    "I shall feed the trees as soon as my warriors have eaten.",
    "Read and burnt, as agreed.",
    "You could simply have called across the hall.",
}

function Guild.msg(player, a)
    given.text(a.msg)
    local reader = lists.find(guilds.own(player).members, "uid", a.user) and rivals.get(a.user) or refuse "badRequest"
    mail.send(player, {
        kind = mail.guild, text = chance.pick(player, replies), from = reader, params = { send_id = a.user },
        at = front.time() + secondsToReply,
    })
end

-- --- what members do for the guild ---

function Guild.update(player, a)
    guilds.own(player).announcement = given.text(a.content)
end

-- The kinds of notices.
local answer, overlordGift, chivalryGift, sign = 1, 2, 3, 4

local right, wrong = 1, 2

function Guild.ques(player, a)
    local row = tables.row("data/guild/guild_question", player.quizQuestion or 0) or refuse "badRequest"
    player.quizQuestion, player.quizAnswered = 0, front.time()
    local isRight = row.right_answer == a.ans
    local data = isRight and guilds.contribute(player, {}, 20, { type = answer }) or { guildUser = {} }
    data.res, data.guildUser.ques_ts = isRight and right or wrong, player.quizAnswered
    return isRight and rewards.give(player, data, rewards.coins, 0, 5000) or data
end

local overlord, chivalry = 1, 2
local contributionPerItem = 5

local function giveCoins(player, a)
    local times = (player.today.overlordGifts or 0) + 1
    local row = tables.row("data/guild/guild_coins", times) or refuse "noTimesLeft"
    if a.num ~= row.coins then refuse "badRequest" end
    local data = pay(player, {}, { coins = row.coins })
    player.today.overlordGifts, guilds.own(player).king = times, guilds.own(player).king + row.coins
    guilds.contribute(player, data, row.contribution, { type = overlordGift, num = row.coins })
    data.guildUser.king_times = times
    return data
end

local function giveItems(player, a)
    local count, times = given.number(a.num, 1), player.today.chivalryGifts or 0
    if times + count > tables.constant("GUILD_MAX_CHIVALRY_COUNT") then refuse "noTimesLeft" end
    local data = pay(player, {}, { items = { [tables.constant("ITEM_GUILD")] = count } })
    player.today.chivalryGifts, guilds.own(player).knight = times + count, guilds.own(player).knight + count
    guilds.contribute(player, data, contributionPerItem * count, { type = chivalryGift, num = count })
    data.guildUser.knight_times = times + count
    return data
end

function Guild.upgradeTree(player, a)
    guilds.own(player)
    if a.type == overlord then return giveCoins(player, a) end
    return a.type == chivalry and giveItems(player, a) or refuse "badRequest"
end

-- The day's sign-in. The table has no row for it: every member brings the same.
function Guild.sign(player)
    if player.guildSigned and player.guildSigned >= days.startOfToday() then refuse "alreadyTaken" end
    player.guildSigned = front.time()
    local data = guilds.contribute(player, {}, 10, { type = sign })
    data.guildUser.sign_ts = player.guildSigned
    return tasks.count(player, data, "guildSignIns")
end

-- The member "guildNotices": the newest of that kind, or of all for 0.
function Guild.getNotice(player, a)
    local notices = {}
    for _, notice in ipairs(guilds.own(player).notices) do
        if a.type == 0 or notice.type == a.type or notice.type == guilds.joined then table.insert(notices, notice) end
    end
    return { guildNotices = notices }
end

-- --- other guilds ---

function Guild.getList(player, a)
    local page, all = {}, guilds.all(player)
    for place = given.number(a.id) + 1, math.min(a.id + pageSize, #all) do table.insert(page, guilds.brief(all[place])) end
    return { guildBasics = page, guildApplys = player.guildApplications or {} }
end

-- The answer is the list itself.
function Guild.search(player, a)
    local found, part = {}, given.text(a.name):lower()
    for _, guild in ipairs(guilds.all(player)) do
        if guild.name:lower():find(part, 1, true) then table.insert(found, guilds.brief(guild)) end
    end
    return found
end

function Guild.details(player, a)
    return { guild = guilds.tell(player, guilds.get(player, a.gid) or refuse "badRequest") }
end

function Guild.apply(player, a)
    local guild = guilds.get(player, a.gid) or refuse "badRequest"
    local applications = player.guildApplications or {}
    player.guildApplications = applications
    if a.act ~= apply then
        lists.remove(applications, "gid", guild.id)
        return
    end
    if player.guild or #applications >= tables.constant("GUILD_APPLICATION_MAX") then refuse "badRequest" end
    if not lists.find(applications, "gid", guild.id) then table.insert(applications, { gid = guild.id }) end
end

return Guild
