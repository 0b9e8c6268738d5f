-- A player's friends among the rivals, who has asked him, whom he has asked, and the gifts of both sides.
local days = require "days"
local lists = require "lists"
local profiles = require "profiles"
local refuse = require "refuse"
local rivals = require "rivals"
local tables = require "tables"

local friends = {}

-- These two stay as they are, so that a player meets each refusal.
friends.withFullList, friends.withFullGifts = 3, 12

local secondsToAccept = 60
-- Whoever was here that lately sends a gift each day.
local longestAway = 2 * days.length

local function stateOf(player)
    player.friendships = player.friendships or { friends = {}, requests = {}, asked = {} }
    return player.friendships
end

function friends.of(player) return stateOf(player).friends end

function friends.requests(player) return stateOf(player).requests end

function friends.find(player, id) return lists.find(friends.of(player), "id", id) end

-- --- coming and going ---

local function hasRoom(player)
    return #friends.of(player) < tables.row("data/user/vips", math.max(1, player.user.vip)).friends
end

local function befriend(player, id, time)
    local state = stateOf(player)
    lists.remove(state.requests, "id", id)
    lists.remove(state.asked, "id", id)
    return lists.add(state, "friends", { id = id, since = time, sent = 0, received = 0, taken = 0 })
end

function friends.begin(player, companions, strangers)
    for _, id in ipairs(companions) do befriend(player, id, front.time() - 30 * days.length) end
    for _, id in ipairs(strangers) do lists.add(stateOf(player), "requests", { id = id }) end
end

function friends.ask(player, id)
    if not rivals.nameOf(id) or friends.find(player, id) then refuse "badRequest" end
    if not hasRoom(player) then refuse "tooManyFriends" end
    if id == friends.withFullList then refuse "hisListIsFull" end
    if not lists.find(stateOf(player).asked, "id", id) then
        lists.add(stateOf(player), "asked", { id = id, at = front.time() })
    end
end

function friends.accept(player, id)
    if not lists.find(friends.requests(player), "id", id) then refuse "requestGone" end
    if not hasRoom(player) then refuse "tooManyFriends" end
    return befriend(player, id, front.time())
end

-- Brings the friendships up to the present: who was asked has accepted, and today's gifts have come.
function friends.catchUp(player)
    local today = days.startOfToday()
    for _, asked in ipairs({ unpack(stateOf(player).asked) }) do
        if asked.at + secondsToAccept <= front.time() and hasRoom(player) then
            befriend(player, asked.id, asked.at + secondsToAccept)
        end
    end
    for _, friend in ipairs(friends.of(player)) do
        local isDue = friend.received <= today and friend.since < today
        if isDue and rivals.get(friend.id).away < longestAway then friend.received, friend.taken = today + 1, 0 end
    end
end

-- --- gifts ---

function friends.hasGift(friend) return friend.received > days.startOfToday() and friend.taken == 0 end

function friends.hasHadGift(friend) return friend.sent >= days.startOfToday() end

-- --- what the game is told ---

-- Anybody, the player himself too.
function friends.tellPlayer(player, id)
    local other = id == player.user.uid and player or rivals.get(id) or refuse "noSuchPlayer"
    local row = profiles.brief(other)
    return {
        friend_id = row.uid, friend_name = row.name, friend_lv = row.lv, friend_fight = profiles.fight(other),
        friend_off_time = other.away or 0, lid = row.lid, ldid = row.ldid,
        requested = lists.find(stateOf(player).asked, "id", id) ~= nil,
    }
end

function friends.tell(player, friend)
    local row = friends.tellPlayer(player, friend.id)
    row.friend_cTs, row.friend_sgTs, row.friend_rgTs, row.friend_gs = friend.since, friend.sent, friend.received, friend.taken
    return row
end

-- Each of a list's records, by the function or as any player.
function friends.tellAll(player, records, tell)
    local told = {}
    for i, record in ipairs(records) do
        told[i] = tell and tell(player, record) or friends.tellPlayer(player, record.id)
    end
    return told
end

return friends
