local chance = require "chance"
local dungeon = require "dungeon"
local fight = require "battle.fight"
local friends = require "friends"
local given = require "given"
local lists = require "lists"
local mail = require "mail"
local profiles = require "profiles"
local refuse = require "refuse"
local rivals = require "rivals"
local sides = require "battle.sides"
local tasks = require "tasks"
local tell = require "tell"

local Friend = {}

local recommendedAtOnce = 4
local endurancePerGift = 2

local function friendOf(player, id) return friends.find(player, id) or refuse "noFriend" end

-- --- lists ---

function Friend.getFriends(player)
    friends.catchUp(player)
    local told = friends.tellAll(player, friends.of(player), friends.tell)
    for _, row in ipairs(told) do row.fw, row.bw = dungeon.tellLent(player, row.friend_id) end
    return { friends = told }
end

-- The list is the whole answer.
function Friend.getRequests(player) return friends.tellAll(player, friends.requests(player)) end

function Friend.getNewRequest(player)
    friends.catchUp(player)
    return { new = #friends.requests(player), friend = #friends.of(player) }
end

local function strangersTo(player)
    local strangers = {}
    for id = 1, rivals.count do
        local isKnown = friends.find(player, id) or lists.find(friends.requests(player), "id", id)
        if not isKnown then table.insert(strangers, { id = id }) end
    end
    return strangers
end

-- The next few from that number on, and after the last one the first again.
function Friend.recommend(player, a)
    local strangers, chosen = strangersTo(player), {}
    for i = 1, math.min(recommendedAtOnce, #strangers) do chosen[i] = strangers[(given.number(a.num) + i - 1) % #strangers + 1] end
    return {
        friendRequests = friends.tellAll(player, friends.requests(player)),
        recommends = friends.tellAll(player, chosen),
    }
end

function Friend.search(player, a) return { recommend = friends.tellPlayer(player, a.fid) } end

-- --- requests ---

function Friend.sendRequest(player, a) friends.ask(player, a.fid) end

function Friend.accept(player, a) return { friend = friends.tell(player, friends.accept(player, a.fid)) } end

function Friend.refuse(player, a)
    if not lists.remove(friends.requests(player), "id", a.fid) then refuse "requestGone" end
end

function Friend.refuseAll(player)
    local requests = friends.requests(player)
    while #requests > 0 do table.remove(requests) end
end

function Friend.deleteFriends(player, a)
    for _, id in ipairs(type(a.fids) == "table" and a.fids or refuse "badRequest") do
        friendOf(player, id)
        lists.remove(friends.of(player), "id", id)
    end
end

-- --- gifts ---

local function send(player, data, friend)
    friend.sent = front.time()
    return tasks.count(player, data, "friendGifts")
end

local function take(player, data, friend)
    friend.taken = 1
    player.user.endurance = player.user.endurance + endurancePerGift
    return tell.user(player, data)
end

function Friend.sendGift(player, a)
    local friend = friendOf(player, a.fid)
    if friend.id == friends.withFullGifts then refuse "hisGiftsAreFull" end
    if friends.hasHadGift(friend) then refuse "badRequest" end
    return send(player, {}, friend)
end

function Friend.receiveGift(player, a)
    local friend = friendOf(player, a.fid)
    if not friends.hasGift(friend) then refuse "alreadyTaken" end
    return take(player, {}, friend)
end

function Friend.receiveAndSendGiftAll(player)
    local data = {}
    for _, friend in ipairs(friends.of(player)) do
        if friends.hasGift(friend) then
            take(player, data, friend)
            if not friends.hasHadGift(friend) then send(player, data, friend) end
        end
    end
    return data
end

-- --- the dungeon ---

function Friend.dungeon(player) return dungeon.tell(player, {}) end

function Friend.go(player, a) return dungeon.fight(player, a) end

function Friend.rush(player, a) return dungeon.sweep(player, a) end

function Friend.resetDungeon(player, a) return dungeon.reset(player, a) end

-- --- a friendly fight, and letters ---

function Friend.challenge(player, a)
    local rival = rivals.get(friendOf(player, a.fid).id)
    local result = {
        selfName = player.user.name, selfFight = profiles.fight(player),
        targetName = rival.user.name, targetFight = profiles.fight(rival),
    }
    local stars, record = fight(player, sides.ofPlayer(player), sides.ofPlayer(rival))
    result.win = stars > 0
    return { pvpSettlement = result }, record
end

local secondsToReply = 90
local replies = {
    "Good to hear from you! I am on the road until tonight. Save me a place by the fire.",
    "Ha! Say that again when we meet in the arena.",
    "I was about to write the same to you.",
    "Let me ask my warriors. They are asleep, all of them.",
}

function Friend.sendMail(player, a)
    local friend = rivals.get(friendOf(player, a.friendId).id)
    given.text(a.msg)
    mail.send(player, { text = chance.pick(player, replies), from = friend, at = front.time() + secondsToReply })
end

function Friend.deleteMail(player, a)
    if not lists.remove(player.friendMails or {}, "id", a.mailId) then refuse "badRequest" end
end

return Friend
