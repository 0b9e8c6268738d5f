local lists = require "lists"
local mail = require "mail"
local refuse = require "refuse"

local Mail = {}

-- Until something comes, the game's own count holds: it alone knows whether the friends' tab was looked at.
function Mail.getNew(player)
    local counts, hasCome = mail.countNew(player)
    return { newMail = hasCome and counts or nil }
end

-- A friend's mail that was listed is no longer counted: the game marks it as read on its own and tells nobody.
function Mail.getMails(player)
    local data = mail.tell(player, {})
    for i, letter in ipairs(data.friendMails) do
        data.friendMails[i], letter.is_read = lists.copy(letter), true
    end
    return data
end

function Mail.pickup(player, a)
    local letter = lists.find(player.mails or {}, "id", a.id) or refuse "badRequest"
    if not letter.att_flag then refuse "alreadyTaken" end
    return mail.take(player, {}, letter)
end

-- Says nothing of friends' mails: told again as read, they would keep their badge.
function Mail.pickupAll(player)
    local data = { mails = mail.tell(player, {}).mails }
    for _, letter in ipairs(data.mails) do mail.take(player, data, letter) end
    return data
end

-- Only says that they were read. They stay.
function Mail.deleteMail(player, a)
    for _, id in ipairs(type(a.mailId) == "table" and a.mailId or refuse "badRequest") do
        local letter = lists.find(player.mails or {}, "id", id)
        if letter then letter.is_read = true end
    end
end

return Mail
