-- The mailbox, by which everything comes that no screen claims. `mail.send` takes a text, or a kind of
-- data/mail/mail_format with what its template asks for:
--
--     mail.send(player, { text = "The ferry runs again." })
--     mail.send(player, { text = "Thank you for waiting.", rewards = { { rewards.points, 0, 100 } } })
--     mail.send(player, { kind = mail.newLevel, params = { lv = 14 }, rewards = { { rewards.points, 0, 50 } } })
--     mail.send(player, { text = "See you at the gorge?", from = rivals.get(7) })
--
-- The last one is a friend's. With `at` a mail comes, or has come, at another time than now.
local lists = require "lists"
local owned = require "owned"
local players = require "players"
local rewards = require "rewards"

local mail = {
    news = 1, gift = 2, arenaDefeat = 3, arenaReward = 4, welcome = 5, wonBet = 7, guild = 8, soulTaken = 10,
    guildPosition = 13, dungeonHelp = 18, friend = 19, newLevel = 20, towerRank = 21, bossRank = 22, contestRank = 23,
}

-- Of each list; the oldest mail with nothing left to take makes way.
local mostKept = 50

local function giveAll(player, data, gifts)
    for _, gift in ipairs(gifts) do rewards.give(player, data, unpack(gift)) end
    return data
end

-- As they will be told when they are taken. Somebody else gets them for that.
local function attachmentsOf(player, gifts)
    return giveAll(players.blank(lists.copy(player.user)), {}, gifts).drops
end

local function makeRoom(list)
    if #list > mostKept then lists.remove(list, "att_flag", false) end
end

-- The records have the form that the game is told.
function mail.send(player, letter)
    local gifts, from = letter.rewards, letter.from
    local kind = letter.kind or from and mail.friend or gifts and mail.gift or mail.news
    local list = kind == mail.friend and "friendMails" or "mails"
    lists.add(player, list, {
        id = owned.newId(player), mail_type = kind, mail_ts = letter.at or front.time(), is_read = false,
        content = letter.text, params = letter.params, send_user = from and from.user.name, send_id = from and from.user.uid,
        att_flag = gifts ~= nil, arAtt = gifts and attachmentsOf(player, gifts), rewards = gifts,
    })
    makeRoom(player[list])
end

local function arrived(letters)
    local list = {}
    for _, letter in ipairs(letters or {}) do
        if letter.mail_ts <= front.time() then table.insert(list, letter) end
    end
    return list
end

-- The members "mails" and "friendMails" of an answer.
function mail.tell(player, data)
    data.mails, data.friendMails = arrived(player.mails), arrived(player.friendMails)
    return data
end

-- The member "newMail" of an answer, what waits on each tab; and whether any of it has come since the last count.
function mail.countNew(player)
    local counts, told, hasCome = { normal = 0, friend = 0, normal_att = 0 }, mail.tell(player, {}), false
    local function count(name, isNew) counts[name] = counts[name] + (isNew and 1 or 0) end
    for _, letter in ipairs(told.mails) do
        count("normal_att", letter.att_flag)
        count("normal", not letter.arAtt and not letter.is_read)
    end
    for _, letter in ipairs(told.friendMails) do count("friend", not letter.is_read) end
    for _, list in pairs(told) do
        for _, letter in ipairs(list) do hasCome, letter.isCounted = hasCome or not letter.isCounted, true end
    end
    return counts, hasCome
end

-- Gives what the mail brings, unless it was taken before.
function mail.take(player, data, letter)
    if not letter.att_flag then return data end
    letter.att_flag, letter.is_read = false, true
    return giveAll(player, data, letter.rewards)
end

return mail
