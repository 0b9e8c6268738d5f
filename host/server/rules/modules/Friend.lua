local chance = require "chance"
local given = require "given"
local lists = require "lists"
local mail = require "mail"
local refuse = require "refuse"
local rivals = require "rivals"

local Friend = {}

local secondsToReply = 90
local replies = {
    "Good to hear from you! I am on the road until tonight. Save me a place by the fire.",
    "Ha! Say that again when we meet in the arena.",
    "I was about to write the same to you.",
    "Let me ask my warriors. They are asleep, all of them.",
}

function Friend.sendMail(player, a)
    local friend = rivals.get(a.friendId) or refuse "badRequest"
    given.text(a.msg)
    mail.send(player, { text = chance.pick(player, replies), from = friend, at = front.time() + secondsToReply })
end

function Friend.deleteMail(player, a)
    if not lists.remove(player.friendMails or {}, "id", a.mailId) then refuse "badRequest" end
end

return Friend
