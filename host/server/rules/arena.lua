-- The ranks of the arena, as one player sees them. The rivals hold the best ones, in the order of their numbers, and
-- robots all others. Whoever is beaten by the player takes his former rank; that stands in the player's file, beside
-- his own record:
--
--     player.arena = { rank = 14, bestRank = 14, wins = 0, losses = 0, rivals = { 1, 2, 3, ... }, paidUntil = 20800 }
local days = require "days"
local mail = require "mail"
local rivals = require "rivals"
local tables = require "tables"

local arena = {}

local newcomersRank = 9000

local function payoutTime()
    local hour, minute = tostring(tables.constant("PVP_PRIZE_TIME")):match("^(%d+)%D?(%d*)")
    return tonumber(hour) * 3600 + (tonumber(minute) or 0) * 60
end

-- The number of the day that had the latest payout.
local function lastPayout() return days.of(front.time() - payoutTime()) end

-- Those who would stand there or below make room.
function arena.enter(player, rank)
    player.arena = { rank = rank, bestRank = rank, wins = 0, losses = 0, rivals = {}, paidUntil = lastPayout() }
    for number = 1, rivals.count do player.arena.rivals[number] = number < rank and number or number + 1 end
    return player.arena
end

function arena.of(player) return player.arena or arena.enter(player, newcomersRank) end

-- --- who stands where ---

-- The number of the rival who holds that rank, or 0 for a robot.
function arena.holderOf(player, rank)
    for number, held in ipairs(arena.of(player).rivals) do
        if held == rank then return number end
    end
    return 0
end

-- The player takes a better rank from its holder.
function arena.climbTo(player, rank)
    local own, holder = arena.of(player), arena.holderOf(player, rank)
    if holder ~= 0 then own.rivals[holder] = own.rank end
    own.rank, own.bestRank = rank, math.min(rank, own.bestRank)
end

-- Steps that widen away from the top; the first one up is longer.
local function above(rank, isFirst)
    local extra = isFirst and 1 or 0
    if rank > 100 then return math.floor(rank * tables.constant("PVP_TARGET_LEVEL_RATIO")) - 1 - extra end
    if rank > 25 then return rank - 5 - extra end
    return rank > 10 and math.max(10, rank - 3 - extra) or rank - 1
end

local function below(rank)
    if rank > 100 then return math.floor((rank + 1) / tables.constant("PVP_TARGET_LEVEL_RATIO")) end
    return rank + (rank > 25 and 5 or rank > 10 and 3 or 1)
end

-- The better ranks that the player may see, the nearest first, and then the worse ones.
function arena.ranksAround(player)
    local own, ranks = arena.of(player).rank, {}
    local rank = own
    for step = 1, tables.constant("PVP_UPPER_RANK_NUM") do
        if rank <= 1 then break end
        rank = above(rank, step == 1)
        table.insert(ranks, rank)
    end
    rank = own
    for _ = 1, tables.constant("PVP_LOWER_RANK_NUM") do
        rank = below(rank)
        if rank > tables.constant("PVP_TARGET_RANK_MAX") then break end
        table.insert(ranks, rank)
    end
    return ranks
end

-- --- robots ---

local bandStarts, lastTopRank = { 10, 33, 169, 794, 5632 }, 200

-- The rank decides everything about a robot. The game comes to the same on its own.
function arena.robotAt(rank)
    local worst, band = tables.constant("PVP_TARGET_RANK_MAX"), 0
    for place, start in ipairs(bandStarts) do band = rank >= start and place or band end
    local row = tables.row("data/pvp/pvp_robot_formation", tables.constant("PVP_ROBOT_FORMATION_INDEX") + band * 10 + rank % 10)
    local steps = math.log(rank / worst) / math.log(tables.constant("PVP_TARGET_LEVEL_RATIO"))
    local isTop = rank <= lastTopRank
    local level = math.floor(isTop and steps / 10 + 7 or steps / 12 + 1)
    local robot = { name = row.name, level = level, warriorLevel = math.floor(9 * level / (isTop and 1 or 2)), warriors = {} }
    for place = 1, 7 do
        local wid = row["warrior" .. place]
        if wid ~= 0 then table.insert(robot.warriors, wid) end
    end
    return robot
end

-- --- the daily payout ---

local function pointsFor(rank)
    for _, band in ipairs(tables.rows("data/pvp/arena_reward")) do
        if rank <= band["last rank"] then
            return band["points at the last rank"] + (band["last rank"] - rank) * band["points for each better rank"]
        end
    end
    return 0
end

local mostDaysPaid = 7

-- Runs before every action: sends what the payouts since the last one have brought.
function arena.payOut(player)
    local own = player.arena
    if not own then return end
    local last = lastPayout()
    for day = math.max(own.paidUntil + 1, last - mostDaysPaid + 1), last do
        -- The game shows no arena points among what a mail brings, so they come at once and the mail names them.
        local points = pointsFor(own.rank)
        player.arenaScore = player.arenaScore + points
        mail.send(player, { kind = mail.arenaReward, params = { own.rank, points }, at = day * days.length + payoutTime() })
    end
    own.paidUntil = last
end

return arena
