-- Each world and each guild has a channel, and all share one. Rivals have spoken there before the first player.
local given = require "given"
local pay = require "pay"
local refuse = require "refuse"
local rivals = require "rivals"
local saved = require "saved"
local tables = require "tables"

local Chat = {}

local worldNews, guildNews, crossNews = 1, 2, 3

local function said(number, text, world)
    return { uid = number, sid = world, name = rivals.nameOf(number), msg = text }
end

local firstWords = {
    world = {
        { uid = 0, msg = { id = 8 } },
        said(11, "Has anybody got past the Marsh Ghost?"),
        said(12, "Fetch your prizes first: a Gate Guard and an archer join you. It took me three tries."),
        { uid = 0, msg = { id = 1, name = rivals.nameOf(12), wids = { 108 } } },
        said(11, "Lucky you!"),
    },
    cross = {
        said(21, "Greetings from Elder Peak.", 2),
        said(22, "And from Spring Valley! How is the air up there?", 1),
    },
}

local function fileOf(player, channel)
    if channel == "guild" then return ("chat/guild-%d-%d"):format(player.world, player.guild.id) end
    return channel == "world" and "chat/world-" .. player.world or "chat/cross"
end

-- The others of the player's guild, if there are any.
local function greetings(player)
    local words, texts = {}, { "The kettle is on.", "Who has fed the trees today?" }
    for _, member in ipairs(player.guild.members) do
        if rivals.nameOf(member.uid) and #words < #texts then table.insert(words, said(member.uid, texts[#words + 1])) end
    end
    return words
end

-- The oldest first.
local function messagesOf(player, channel)
    local messages = saved.read(fileOf(player, channel))
    if messages then return messages end
    messages = channel == "guild" and greetings(player) or firstWords[channel]
    for id, message in ipairs(messages) do message.id, message.ts = id, front.time() - 47 * (#messages + 1 - id) end
    return messages
end

local function from(player, channel, firstId)
    local newer = {}
    for _, message in ipairs(messagesOf(player, channel)) do
        if message.id >= firstId then table.insert(newer, message) end
    end
    return newer
end

local function say(player, channel, text)
    local messages, user = messagesOf(player, channel), player.user
    local kept = { unpack(messages, math.max(1, #messages + 2 - tables.constant("CHAT_BUFFER_NUM"))) }
    table.insert(kept, {
        id = (#messages > 0 and messages[#messages].id or 0) + 1, ts = front.time(), uid = user.uid, sid = player.world, name = user.name, msg = text,
    })
    saved.write(fileOf(player, channel), kept)
end

function Chat.getWorld(player, a) return { chatMsg = from(player, "world", given.number(a.id)) } end

function Chat.getCross(player, a) return { chatMsg = from(player, "cross", given.number(a.id)) } end

function Chat.getGuild(player, a) return { chatMsg = player.guild and from(player, "guild", given.number(a.id)) or {} } end

function Chat.sendWorld(player, a)
    local data = pay(player, {}, { items = { [tables.constant("ITEM_CHAT")] = 1 } })
    say(player, "world", given.text(a.msg))
    return data
end

function Chat.sendCross(player, a) say(player, "cross", given.text(a.msg)) end

function Chat.sendGuild(player, a)
    if not player.guild then refuse "badRequest" end
    say(player, "guild", given.text(a.msg))
end

function Chat.chkNew(player, a)
    if #from(player, "world", given.number(a.wLid)) > 0 then return { chatNew = worldNews } end
    if player.guild and #from(player, "guild", given.number(a.gLid)) > 0 then return { chatNew = guildNews } end
    return { chatNew = #from(player, "cross", given.number(a.cLid)) > 0 and crossNews or 0 }
end

return Chat
