-- The daily cup of all servers: six turns, from 64 players to the final. It begins when the first pairings are known
-- and is looked back on until then the next day. Who wins stands from the start; the clock says what has been fought.
local cups = require "cups"
local days = require "days"
local lists = require "lists"
local pay = require "pay"
local profiles = require "profiles"
local refuse = require "refuse"
local rewards = require "rewards"
local tables = require "tables"

local CrossCup = {}

local lastEight, theFinal = 8, 2
local rounds, turns = { 64, 32, 16, 8, 4, 2 }, {}
for turn, finalNum in ipairs(rounds) do turns[finalNum] = turn end
local otherServers = { "Mist Harbour", "Nine Bridges" }

-- --- the clock ---

-- The hour of a turn; 0 is that of the first pairings.
local function hourOf(turn) return tables.constant("MATCH_TURN" .. turn .. "_TIME") end

local function startOf(day, finalNum) return day * days.length + hourOf(turns[finalNum]) * 3600 end

local function isFought(day, finalNum) return front.time() >= startOf(day, finalNum) end

local function isOver(day) return front.time() >= startOf(day, theFinal) + tables.constant("MATCH_FIGHT_OVER_TIME") * 60 end

-- --- who plays ---

-- The player's part in the present cup. He enters as he is when he first asks for it.
local function partOf(player)
    local day, part = days.of(front.time() - hourOf(0) * 3600), player.crossCup or { worshipTs = 0 }
    if part.day ~= day then
        player.crossCup = {
            day = day, entry = profiles.snapshot(player), cheerNum = 0, worshipTs = part.worshipTs, bets = {}, cRewards = {},
            mRewards = {},
        }
    end
    return player.crossCup
end

-- Every third rival is from the player's server, among them the strongest.
local function isOfServer(player, somebody)
    return somebody.user.uid == player.user.uid or somebody.user.uid % (#otherServers + 1) == 1
end

local function serverOf(player, somebody)
    if not isOfServer(player, somebody) then return otherServers[somebody.user.uid % (#otherServers + 1) / 2 + 1] end
    return lists.find(require "worlds", "id", player.world).name
end

-- Nil for a match whose players are not known yet.
local function matchOf(player, finalNum, mid)
    local part = partOf(player)
    local isKnown = finalNum == 64 or turns[finalNum] and isFought(part.day, 2 * finalNum)
    return isKnown and cups.bracket("CrossCup", part.day, part.entry):match(finalNum, mid) or nil
end

-- What a bet on each side brings for each point, to two digits.
local function oddsOf(match)
    local first = math.min(0.9, math.max(0.1, cups.shareOfFirst(match)))
    return math.floor(100 / first) / 100, math.floor(100 / (1 - first)) / 100
end

-- --- what the game is told ---

local function tellMatch(player, match)
    local row, part = cups.tell(match), partOf(player)
    row.winner = isFought(part.day, match.finalNum) and match.winner or 0
    row.odds1, row.odds2 = oddsOf(match)
    for side, somebody in ipairs(match.players) do
        row["self" .. side] = somebody.user.uid == player.user.uid
        row["same" .. side], row["server" .. side] = isOfServer(player, somebody), serverOf(player, somebody)
    end
    return row
end

-- Those of the player's server, and the bracket of the last eight.
local function tellMatches(player, data)
    data.serverMatches, data.crossMatchTable = {}, {}
    for _, finalNum in ipairs(rounds) do
        for mid = 1, finalNum / 2 do
            local match = matchOf(player, finalNum, mid)
            local row = match and tellMatch(player, match)
            if row and (row.same1 or row.same2) then table.insert(data.serverMatches, row) end
            if row and finalNum <= lastEight then table.insert(data.crossMatchTable, row) end
        end
    end
end

-- Nil until the last fight is over.
local function championOf(player)
    local part = partOf(player)
    if not isOver(part.day) then return end
    local final = matchOf(player, theFinal, 1)
    return final.players[final.winner]
end

local function tellUser(part)
    return {
        cheerNum = part.cheerNum, worshipTs = part.worshipTs, bets = part.bets, cRewards = part.cRewards,
        mRewards = part.mRewards,
    }
end

function CrossCup.init(player)
    local part, champion = partOf(player), championOf(player)
    local data = { lastMatchDate = startOf(part.day, 64), crossUser = tellUser(part) }
    tellMatches(player, data)
    if champion then
        data.crossChampion = {
            disp = cups.display(champion), detail = profiles.heads(champion), same = isOfServer(player, champion),
            server = serverOf(player, champion),
        }
    end
    return data
end

-- --- rewards ---

-- Silver counts by the player's level.
local function giveRewards(player, finalNum, level)
    local data, factor = {}, math.floor(1.12 ^ ((3 * player.user.lv - 1) / 3))
    for _, row in ipairs(tables.rows("data/cup/match_server_data")) do
        if row.round == finalNum and row[2] == level then
            rewards.give(player, data, row[3], row.id, row.count * (row[3] == rewards.coins and factor or 1))
        end
    end
    return data
end

-- The winner of a match that has been fought.
local function winnerOf(player, a)
    local match = matchOf(player, a.finalNum, a.mid) or refuse "badRequest"
    if not isFought(partOf(player).day, a.finalNum) then refuse "notEarnedYet" end
    return match.players[match.winner], match
end

local function findClaim(claims, a)
    for _, claim in ipairs(claims) do
        if claim.f == a.finalNum and claim.mid == a.mid and claim.lv == a.lv then return claim end
    end
end

local function claim(claims, a)
    if findClaim(claims, a) then refuse "alreadyTaken" end
    table.insert(claims, { f = a.finalNum, mid = a.mid, lv = a.lv })
end

function CrossCup.matchReward(player, a)
    if winnerOf(player, a).user.uid ~= player.user.uid then refuse "notEarnedYet" end
    claim(partOf(player).mRewards, { finalNum = a.finalNum, mid = a.mid })
    return giveRewards(player, a.finalNum, 0)
end

-- For a win of the player's server, at each level of cheering that he has reached.
function CrossCup.cheerReward(player, a)
    local part, needed = partOf(player), tables.constant("MATCH_REWARD_LV" .. tostring(a.lv))
    local isEarned = isOfServer(player, (winnerOf(player, a))) and needed > 0 and part.cheerNum >= needed
    if not isEarned then refuse "notEarnedYet" end
    claim(part.cRewards, a)
    return giveRewards(player, a.finalNum, a.lv)
end

function CrossCup.betReward(player, a)
    local bet = findClaim(partOf(player).bets, { finalNum = a.finalNum, mid = a.mid }) or refuse "badRequest"
    local _, match = winnerOf(player, a)
    if match.winner ~= bet.w then refuse "notEarnedYet" end
    if bet.d then refuse "alreadyTaken" end
    bet.d = true
    return rewards.give(player, {}, rewards.points, 0, math.floor(bet.b * select(bet.w, oddsOf(match))))
end

-- --- cheering ---

local costsOfCheers = { [1] = "MATCH_CHEERONE", [10] = "MATCH_CHEERTEN" }

-- The player's own, as { f, mid, count }.
local function cheersFor(part, match)
    for _, cheers in ipairs(part.cheers or {}) do
        if cheers.f == match.finalNum and cheers.mid == match.mid then return cheers end
    end
    return lists.add(part, "cheers", { f = match.finalNum, mid = match.mid, count = 0 })
end

-- What each side has got. Others cheer too.
function CrossCup.cheerInfo(player, a)
    local match, counts = matchOf(player, a.finalNum, a.mid) or refuse "badRequest", {}
    for side, somebody in ipairs(match.players) do
        local own = isOfServer(player, somebody) and cheersFor(partOf(player), match).count or 0
        counts[side] = somebody.user.uid * 1733 % 24000 + own
    end
    return { cheerNum = counts }
end

-- For a player of the own server, until shortly before the fight.
function CrossCup.cheer(player, a)
    local part, match = partOf(player), matchOf(player, a.finalNum, a.mid) or refuse "badRequest"
    local cost, last = costsOfCheers[a.times] or refuse "badRequest", tables.constant("MATCH_CHEER_END_TIME") * 60 - 3600
    local isOurs = isOfServer(player, match.players[1]) or isOfServer(player, match.players[2])
    if not isOurs or front.time() >= startOf(part.day, a.finalNum) + last then refuse "badRequest" end
    local cheers = cheersFor(part, match)
    cheers.count, part.cheerNum = cheers.count + a.times, part.cheerNum + a.times
    return pay(player, {}, { items = { [tables.constant("MATCH_CHEERITEMID")] = tables.constant(cost) } })
end

-- --- bets and replays ---

local betCosts = { [8] = "MATCH_YUANBAO_LV3", [4] = "MATCH_YUANBAO_LV2", [2] = "MATCH_YUANBAO_LV1" }

-- A bet has the side "w" and the stake "b"; "d" says that its winnings are taken.
function CrossCup.bet(player, a)
    local part, cost = partOf(player), betCosts[a.finalNum]
    local isOpen = cost and matchOf(player, a.finalNum, a.mid) and not isFought(part.day, a.finalNum)
    local isSide = a.winner == 1 or a.winner == 2
    if not isOpen or not isSide or findClaim(part.bets, { finalNum = a.finalNum, mid = a.mid }) then refuse "badRequest" end
    local data = pay(player, {}, { points = tables.constant(cost) })
    table.insert(part.bets, { f = a.finalNum, mid = a.mid, w = a.winner, b = tables.constant(cost), d = false })
    data.crossUser = { bets = part.bets }
    return data
end

function CrossCup.report(player, a)
    local match = matchOf(player, a.finalNum, a.mid)
    if not match or not isFought(partOf(player).day, a.finalNum) then refuse "badRequest" end
    return {}, match.record
end

-- Once a day.
function CrossCup.worship(player)
    local part = partOf(player)
    if not championOf(player) then refuse "badRequest" end
    if days.of(part.worshipTs) == days.of() then refuse "alreadyTaken" end
    part.worshipTs = front.time()
    return rewards.give(player, rewards.give(player, {}, rewards.points, 0, 20), rewards.power, 0, 10)
end

return CrossCup
