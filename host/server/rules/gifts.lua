-- What a player gets for being there: the gifts of the first days, the daily sign-in and the gifts for staying online.
local chance = require "chance"
local days = require "days"
local lists = require "lists"
local refuse = require "refuse"
local rewards = require "rewards"
local single = require "single"
local tables = require "tables"

local gifts = {}

-- The mask has a bit for each day whose gift is taken.
function gifts.firstDays(player) return { loginTimes = player.daysPlayed, loginAward = player.firstDays or 0 } end

local function coinFactor(level) return math.floor(single(single(1.12) ^ single((3 * level - 1) / 3))) end

-- One of the day's gifts; the game finds it by its amount.
function gifts.takeFirstDay(player, data, day)
    local choice, bit, taken = {}, 2 ^ (day - 1), player.firstDays or 0
    for _, row in ipairs(tables.rows("data/activity/loginReward")) do
        if row.day == day then table.insert(choice, row) end
    end
    if #choice == 0 then refuse "badRequest" end
    if math.floor(taken / bit) % 2 == 1 then refuse "alreadyTaken" end
    if player.daysPlayed < day then refuse "notEarnedYet" end
    player.firstDays = taken + bit
    local gift = chance.pick(player, choice)
    local factor = gift.kind == rewards.coins and coinFactor(player.user.lv) or 1
    rewards.give(player, data, gift.kind, nil, gift.amount * factor)
    data.drop, data.drops, data.loginAward = data.drops[1], nil, gifts.firstDays(player)
    return data
end

local daysOfARound = 7

local function isSignedToday(calendar) return days.of(calendar.signTs) == days.of() end

-- A full round stays for the rest of its last day.
function gifts.calendar(player)
    player.signin = player.signin or { signRound = 1, signTimes = 0, signTs = 0 }
    local calendar = player.signin
    if calendar.signTimes == daysOfARound and not isSignedToday(calendar) then
        local hasNext = lists.find(tables.rows("data/signin/signin"), "week", calendar.signRound + 1)
        calendar.signRound, calendar.signTimes = hasNext and calendar.signRound + 1 or 1, 0
    end
    return calendar
end

function gifts.signIn(player, data)
    local calendar = gifts.calendar(player)
    if isSignedToday(calendar) then refuse "alreadyTaken" end
    local day = calendar.signTimes + 1
    for _, row in ipairs(tables.rows("data/signin/signin")) do
        if row.week == calendar.signRound and row.day == day then
            local times = row.doubled == 1 and player.user.vip > 0 and 2 or 1
            rewards.give(player, data, row["first type"], row["first id"], row["first count"] * times)
            rewards.give(player, data, row["second type"], row["second id"], row["second count"] * times)
        end
    end
    calendar.signTimes, calendar.signTs = day, front.time()
    return data
end

-- The chain begins anew with the first login of each day.
function gifts.online(player)
    player.today.online = player.today.online or { onlineGift = 0, onlineGiftTs = front.time() }
    return player.today.online
end

function gifts.takeOnline(player, data)
    local chain, rows = gifts.online(player), tables.rows("data/activity/timeprize")
    local next = lists.find(rows, "gift", chain.onlineGift + 1) or refuse "alreadyTaken"
    if front.time() < chain.onlineGiftTs + next.minutes * 60 then refuse "notEarnedYet" end
    for _, row in ipairs(rows) do
        if row.gift == next.gift then rewards.give(player, data, row["reward type"], row["reward id"], row.count) end
    end
    chain.onlineGift, chain.onlineGiftTs = next.gift, front.time()
    return data
end

return gifts
