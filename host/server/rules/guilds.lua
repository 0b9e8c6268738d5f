-- The guilds. Those of the rivals are computed, each time anew; the one that the player has joined or founded stands in
-- his file as `player.guild`, in the same form:
--
--     { id, name, founder, leader, assistants = { uid, uid, 0 }, founded, announcement, contribution, king, knight,
--       members = { { uid, contribution, remaining } }, notices = {} }
--
-- Those that he has left with others in them stand in `player.formerGuilds`.
-- `contribution` is the guild's total, `king` and `knight` are those of its trees; levels follow from them.
local days = require "days"
local lists = require "lists"
local profiles = require "profiles"
local refuse = require "refuse"
local rivals = require "rivals"
local tables = require "tables"

local guilds = {}

local names = {
    "Heron Court", "The Lantern Hall", "Nine Rivers", "Ox and Plough", "Iron Umbrella", "The Late Risers", "Distant Drums",
    "Plum Orchard", "Salt Road", "Fox Tower", "The Quiet Inn", "Paper Dragons", "Old Bridge", "The Ferrymen", "Moss Temple",
    "Red Sashes", "Hundred Kites", "Tea Wardens", "The Wet Socks", "Copper Gong", "Willow Watch", "Night Market",
    "Cloud Stair", "The Last Bench",
}
guilds.count = #names

-- Rivals from this number on are in none of them.
guilds.firstFree = 2 * #names + 1

local announcements = { "Feed the trees before you feed yourselves.", "The boss rises at eight. So do we.", "Newcomers bring the tea." }

-- --- levels ---

function guilds.levelAt(tableName, total)
    local level = 1
    for _, row in ipairs(tables.rows(tableName)) do
        if row.total <= total then level = row.level end
    end
    return level
end

local function levelOf(guild) return guilds.levelAt("data/guild/guild_level", guild.contribution) end
function guilds.knighthoodOf(guild, member)
    return member.uid == guild.leader and 0 or guilds.levelAt("data/guild/guild_knighthood", member.contribution)
end

-- --- finding ---

-- A member who has given that much, a third of which he has not spent yet.
function guilds.member(uid, contribution)
    return { uid = uid, contribution = contribution, remaining = math.floor(contribution / 3) }
end

local function computed(id)
    local strength = (#names - id + 1) * 1100
    return {
        id = id, name = names[id], founder = id, leader = id, assistants = { 0, 0, 0 }, founded = (20 + id) * days.length,
        announcement = announcements[id % #announcements + 1], contribution = strength, king = strength * 20, knight = strength / 20,
        members = { guilds.member(id, 600 + strength / 10), guilds.member(id + #names, 100 + strength / 20) }, notices = {},
    }
end

-- The guild with that id as the player sees it, or nil.
function guilds.get(player, id)
    if player.guild and player.guild.id == id then return player.guild end
    return lists.find(player.formerGuilds or {}, "id", id) or names[id] and computed(id)
end

-- The player's own; without one the request is refused.
function guilds.own(player) return player.guild or refuse "noGuild" end

-- All guilds, the strongest first.
function guilds.all(player)
    local all = {}
    for id = 1, #names do all[id] = guilds.get(player, id) end
    for _, guild in ipairs { player.guild, unpack(player.formerGuilds or {}) } do
        if not names[guild.id] then table.insert(all, guild) end
    end
    table.sort(all, function(a, b)
        return a.contribution > b.contribution or a.contribution == b.contribution and a.id < b.id
    end)
    return all
end

-- The player's own entry among the members.
function guilds.self(player) return lists.find(guilds.own(player).members, "uid", player.user.uid) end

-- --- joining and leaving ---

-- The notice of a new member, which is news of every kind.
guilds.joined = 5
function guilds.tellJoined(name) return { type = guilds.joined, name = name, args = { value = 0 } } end

local keptNotices = 20

local function addNotice(guild, notice)
    table.insert(guild.notices, 1, notice)
    guild.notices[keptNotices + 1] = nil
end

function guilds.join(player, guild)
    lists.remove(player.formerGuilds or {}, "id", guild.id)
    player.guild, player.guildApplications, player.guildJoined = guild, {}, days.of()
    table.insert(guild.members, guilds.member(player.user.uid, 0))
    addNotice(guild, guilds.tellJoined(player.user.name))
end

function guilds.leave(player)
    local guild = player.guild
    guilds.remove(guild, player.user.uid)
    if #guild.members > 0 then lists.add(player, "formerGuilds", guild) end
    player.guild = nil
end

-- Gives the assistant's place of one member to another. 0 stands for nobody; false when there was no such place.
function guilds.replaceAssistant(guild, former, next)
    for place, uid in ipairs(guild.assistants) do
        if uid == former then
            guild.assistants[place] = next
            return true
        end
    end
    return false
end

function guilds.isAssistant(guild, uid) return uid ~= 0 and guilds.replaceAssistant(guild, uid, uid) end

function guilds.remove(guild, uid)
    guilds.replaceAssistant(guild, uid, 0)
    lists.remove(guild.members, "uid", uid)
end

-- --- what the game is told ---

local function personOf(player, uid) return uid == player.user.uid and player or rivals.get(uid) end

function guilds.brief(guild)
    return { id = guild.id, name = guild.name, lv = levelOf(guild), num = #guild.members }
end

local function tellMember(player, guild, member)
    local person = personOf(player, member.uid)
    local told = profiles.brief(person)
    told.user_lv, told.last_login_ts = person.user.lv, front.time() - (person.away or 0)
    told.con_lv, told.con_value, told.remain_con_value = guilds.knighthoodOf(guild, member), member.contribution, member.remaining
    return told
end

-- Levels and contributions alone: the member "guild" of an answer that raises them.
function guilds.tellGrowth(guild)
    return {
        lv = levelOf(guild), con_value = guild.contribution,
        king_lv = guilds.levelAt("data/guild/tree_overlord_level", guild.king), king_con_value = guild.king,
        knight_lv = guilds.levelAt("data/guild/tree_chivalry_level", guild.knight), knight_con_value = guild.knight,
    }
end

-- With its members, as "guild".
function guilds.tell(player, guild)
    local told = guilds.tellGrowth(guild)
    for member, value in pairs(guilds.brief(guild)) do told[member] = value end
    told.founder_id, told.leader_id, told.create_ts = guild.founder, guild.leader, guild.founded
    told.assis_1, told.assis_2, told.assis_3 = unpack(guild.assistants)
    told.announcement, told.arUser = guild.announcement, {}
    for i, member in ipairs(guild.members) do told.arUser[i] = tellMember(player, guild, member) end
    return told
end

-- The player as a member, as "guildUser".
function guilds.tellSelf(player)
    local guild, today = player.guild, player.today
    if not guild then return { uid = player.user.uid, gid = 0 } end
    local told = tellMember(player, guild, guilds.self(player))
    told.gid = guild.id
    told.sign_ts, told.ques_ts, told.ques_id = player.guildSigned or 0, player.quizAnswered or 0, player.quizQuestion or 0
    told.king_times, told.knight_times = today.overlordGifts or 0, today.chivalryGifts or 0
    return told
end

-- --- contribution ---

-- Adds so much to the player's contribution and to his guild's, and lets the members know by a notice of that `type`;
-- `num` is what he has given for it. Writes "guild", "guildUser" and "notice" to the answer.
function guilds.contribute(player, data, amount, notice)
    local guild, self = guilds.own(player), guilds.self(player)
    guild.contribution = guild.contribution + amount
    self.contribution, self.remaining = self.contribution + amount, self.remaining + amount
    data.notice = { type = notice.type, name = player.user.name, args = { value = amount, num = notice.num or 0 } }
    addNotice(guild, data.notice)
    data.guild = guilds.tellGrowth(guild)
    data.guildUser = {
        con_value = self.contribution, remain_con_value = self.remaining, con_lv = guilds.knighthoodOf(guild, self),
    }
    return data
end

return guilds
