-- The daily cup of one server: three qualifiers, then the last eight. Who wins stands from midnight on; the clock says
-- what has been fought. From the qualifiers on the game hides what its player has not watched.
local bracket = require "bracket"
local cups = require "cups"
local days = require "days"
local lists = require "lists"
local mail = require "mail"
local owned = require "owned"
local pay = require "pay"
local profiles = require "profiles"
local refuse = require "refuse"
local rewards = require "rewards"
local rivals = require "rivals"
local tables = require "tables"

local Cup = {}

local lastEight, theFinal = 8, 2
local betsADay = 5
local scoreOfAWin, scoreOfADefeat, scorePerRank = 10, 2, 8
local coinsPerRound = 10000

-- --- the day ---

local columns = {
    costOf = { [8] = 1, [4] = 2, [2] = 3 }, hourOf = { [8] = 5, [4] = 6, [2] = 7 }, signUpHour = 8, drawHour = 9,
}

local function schedule(column) return tables.rows("data/cup/match_config")[1][column] end

local function at(day, hour, minute) return day * days.length + hour * 3600 + (minute or 0) * 60 end

-- From 1 for the first qualifier.
local function numberOf(finalNum)
    local number, code = #tables.rows("data/cup/match_time") + 1, lastEight
    while code < finalNum do number, code = number - 1, 2 * code end
    while code > finalNum do number, code = number + 1, code / 2 end
    return number
end

local function startOf(day, finalNum)
    local qualifier = tables.rows("data/cup/match_time")[numberOf(finalNum)]
    if qualifier then return at(day, qualifier.hour, qualifier.minute) end
    return at(day, schedule(columns.hourOf[finalNum]))
end

local function isFought(day, finalNum) return front.time() >= startOf(day, finalNum) end

-- --- the player's part ---

-- Whoever is out before the last eight fights on for his place, against somebody who is out as well.
local function matchForPlace(cup, entry, lost, finalNum)
    local half = lost.finalNum / 2
    local other = cup:match(lost.finalNum, (lost.mid + finalNum) % half + 1)
    return bracket({ entry, other.players[3 - other.winner] }, lost.mid):match(2, 1)
end

-- All that the day brings him, the latest first.
local function matchesOf(part)
    if not part.entry then return {} end
    local cup, uid = cups.bracket("Cup", part.day, part.entry), part.entry.user.uid
    local matches, finalNum, mid = {}, 2 ^ #tables.rows("data/cup/match_time") * lastEight
    local function add(match)
        local side = match.players[1].user.uid == uid and 1 or 2
        table.insert(matches, 1, {
            finalNum = finalNum, mid = mid, record = match.record, isWon = match.winner == side, opponent = match.players[3 - side],
        })
        finalNum, mid = finalNum / 2, math.ceil(mid / 2)
    end
    local way = cup:matchesOf(uid)
    for _, match in ipairs(way) do
        mid = match.mid
        add(match)
    end
    while finalNum > lastEight do add(matchForPlace(cup, part.entry, way[#way], finalNum)) end
    return matches
end

local function scoreOf(part)
    local score = part.score or 0
    for _, match in ipairs(matchesOf(part)) do
        if isFought(part.day, match.finalNum) then score = score + (match.isWon and scoreOfAWin or scoreOfADefeat) end
    end
    return score
end

-- That day's, with the score from before it. `next` is the entry for the day after the one on which he signed up.
local function partOn(day, former)
    return {
        day = day, entry = former.nextDay == day and former.next or nil, score = scoreOf(former), bets = {}, claims = {},
    }
end

-- Today's. Whoever has signed up fights also when he stays away.
local function partOf(player)
    local part, today = player.cup or {}, days.of()
    if part.nextDay and part.nextDay < today then part = partOn(part.nextDay, part) end
    if part.day ~= today then player.cup = partOn(today, part) end
    return player.cup
end

-- Once the final is over it is the next day's cup that counts.
local function isSigned(part)
    if isFought(part.day, theFinal) then return part.next ~= nil end
    return part.entry ~= nil
end

-- --- what the game is told ---

local function tellMatches(part)
    local told = {}
    for _, match in ipairs(matchesOf(part)) do
        if match.finalNum > lastEight or isFought(part.day, match.finalNum) then
            table.insert(told, {
                finalNum = match.finalNum, mid = match.mid, win = match.isWon, oppDisp = cups.display(match.opponent),
                status = lists.find(part.claims, "finalNum", match.finalNum) ~= nil,
            })
        end
    end
    return told
end

-- In percent, by the strength of the sides and the player's own bet.
local function ratesOf(part, match)
    local first = math.floor(100 * math.min(0.9, math.max(0.1, cups.shareOfFirst(match))))
    for _, bet in ipairs(part.bets) do
        if bet.finalNum == match.finalNum and bet.mid == match.mid then first = first + (bet.betUser == 1 and 1 or -1) end
    end
    return first, 100 - first
end

-- Nil while its players are not known.
local function knockOutMatch(part, finalNum, mid)
    local isKnown = finalNum == lastEight or columns.hourOf[finalNum] and isFought(part.day, 2 * finalNum)
    return isKnown and cups.bracket("Cup", part.day, part.entry):match(finalNum, mid) or nil
end

local function tellBracket(part)
    local told = {}
    for _, finalNum in ipairs { 8, 4, 2 } do
        for mid = 1, finalNum / 2 do
            local match = knockOutMatch(part, finalNum, mid)
            if not match then return told end
            local row = cups.tell(match)
            row.winUser = isFought(part.day, finalNum) and match.winner or 0
            row.rate1, row.rate2 = ratesOf(part, match)
            table.insert(told, row)
        end
    end
    return told
end

-- The winnings of a bet come by mail.
local function tellBet(part, bet)
    local told, isOver = lists.copy(bet), isFought(part.day, bet.finalNum)
    local hasWon = knockOutMatch(part, bet.finalNum, bet.mid).winner == bet.betUser
    told.result = not isOver and 0 or hasWon and 1 or 2
    told.status = isOver and hasWon
    return told
end

function Cup.init(player)
    local part = partOf(player)
    local bets = {}
    for i, bet in ipairs(part.bets) do bets[i] = tellBet(part, bet) end
    return {
        cup = { signed = isSigned(part), maxBet = betsADay, score = scoreOf(part) },
        process = tellMatches(part), mTable = tellBracket(part), bets = bets,
    }
end

-- --- what the player does ---

function Cup.signUp(player)
    local part = partOf(player)
    if front.time() < at(part.day, schedule(columns.signUpHour)) then refuse "badRequest" end
    if part.next then refuse "alreadySignedUp" end
    part.next, part.nextDay = profiles.snapshot(player), part.day + 1
end

local function lantern() return tables.constant("ITEM_SKYLIGHT") end

local function sendWinnings(player, part, match, bet, cost, rate)
    local liveTime = tables.constant("MATCH_LIVE_TIME")
    mail.send(player, {
        kind = mail.wonBet, at = startOf(part.day, bet.finalNum) + liveTime,
        params = { user1 = match.players[1].user.name, user2 = match.players[2].user.name, finalNum = bet.finalNum },
        rewards = { { rewards.item, lantern(), math.ceil(100 * cost / rate) } },
    })
end

function Cup.bet(player, a)
    local part = partOf(player)
    local match = knockOutMatch(part, a.finalNum, a.mid) or refuse "badRequest"
    local isOpen = front.time() >= at(part.day, schedule(columns.drawHour)) and not isFought(part.day, a.finalNum)
    if not isOpen or a.betUser ~= 1 and a.betUser ~= 2 then refuse "badRequest" end
    if #part.bets >= betsADay then refuse "noTimesLeft" end
    for _, bet in ipairs(part.bets) do
        if bet.finalNum == a.finalNum and bet.mid == a.mid then refuse "alreadyTaken" end
    end
    local cost, rates = schedule(columns.costOf[a.finalNum]), { ratesOf(part, match) }
    local data = pay(player, {}, { items = { [lantern()] = cost } })
    local bet = { id = owned.newId(player), finalNum = a.finalNum, mid = a.mid, betUser = a.betUser }
    table.insert(part.bets, bet)
    if match.winner == a.betUser then sendWinnings(player, part, match, bet, cost, rates[a.betUser]) end
    data.bet = tellBet(part, bet)
    data.rate1, data.rate2 = ratesOf(part, match)
    return data
end

local function ownMatch(part, a)
    for _, match in ipairs(matchesOf(part)) do
        if match.finalNum == a.finalNum and match.mid == a.mid then return match end
    end
end

-- The prize of a match that the player has won.
function Cup.mReward(player, a)
    local part = partOf(player)
    local match = ownMatch(part, a) or refuse "badRequest"
    if not match.isWon or not isFought(part.day, match.finalNum) then refuse "notEarnedYet" end
    if lists.find(part.claims, "finalNum", match.finalNum) then refuse "alreadyTaken" end
    table.insert(part.claims, { finalNum = match.finalNum })
    local number = numberOf(match.finalNum)
    local data = rewards.give(player, {}, rewards.coins, 0, number * coinsPerRound)
    return rewards.give(player, data, rewards.item, lantern(), math.ceil(number / 2))
end

function Cup.mRep(player, a)
    local part = partOf(player)
    local match = ownMatch(part, a) or knockOutMatch(part, a.finalNum, a.mid) or refuse "badRequest"
    if not isFought(part.day, a.finalNum) then refuse "badRequest" end
    return {}, match.record
end

-- The rivals stand by their numbers, the player by what he has won.
function Cup.rank(player)
    local ranks = {}
    local function add(somebody, score)
        local row = profiles.brief(somebody)
        row.score = score
        table.insert(ranks, row)
    end
    for number = 1, rivals.count do add(rivals.get(number), (rivals.count + 1 - number) * scorePerRank) end
    local score = scoreOf(partOf(player))
    if score > 0 then add(player, score) end
    table.sort(ranks, function(one, other) return one.score > other.score or one.score == other.score and one.uid > other.uid end)
    return { cupRank = ranks, cup = { score = score } }
end

return Cup
