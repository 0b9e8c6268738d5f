-- The arena. A win brings the better rank of whoever is beaten; the points are `player.arenaScore`.
local arena = require "arena"
local fight = require "battle.fight"
local mail = require "mail"
local profiles = require "profiles"
local refuse = require "refuse"
local rewards = require "rewards"
local rivals = require "rivals"
local shop = require "arena_shop"
local sides = require "battle.sides"
local tables = require "tables"
local tasks = require "tasks"
local tell = require "tell"

local Challenge = {}

local pointsForWin, pointsForBoss = 30, 60
local boss, bossFollower = 206, 204

-- --- what the game is told ---

local function countToday(player, name) return player.today[name] or 0 end

local function addToday(player, name) player.today[name] = countToday(player, name) + 1 end

local function challengesLeft(player)
    local most = tables.row("data/user/vips", math.max(1, player.user.vip))["arena challenges"]
    return math.max(0, most - countToday(player, "arenaFights"))
end

-- The best rank has five fights with the boss, the last that may face him has one.
local function bossFightsLeft(player)
    local most = tables.constant("PVP_RANK_CHANLLENGE_BOSS") + 1 - arena.of(player).rank
    return math.max(0, most - countToday(player, "arenaBossFights"))
end

local function tellOwn(player)
    local own = arena.of(player)
    return {
        rank = own.rank, bRank = own.bestRank, win = own.wins, lose = own.losses, point = player.arenaScore,
        rct = challengesLeft(player), rbt = bossFightsLeft(player),
    }
end

-- The rivals among the best and around the player; the game makes the robots itself.
local function tellHolders(player, ranks)
    local isWanted, told = {}, {}
    for _, rank in ipairs(ranks) do isWanted[rank] = true end
    for rank = 1, tables.constant("PVP_TOPLIST_NUM") do isWanted[rank] = true end
    for rank in pairs(isWanted) do
        local number = arena.holderOf(player, rank)
        if number ~= 0 then
            local holder = profiles.brief(rivals.get(number))
            holder.rank, holder.win, holder.lose = rank, 4 * (rivals.count - number) + 9, 3 + number % 11
            table.insert(told, holder)
        end
    end
    return told
end

local function tellArena(player, data)
    data.challenge, data.chAvailRanks = tellOwn(player), arena.ranksAround(player)
    data.chRanks = tellHolders(player, data.chAvailRanks)
    return data
end

function Challenge.init(player) return shop.tell(player, tellArena(player, {})) end

-- --- the shop ---

function Challenge.exchange(player, a) return shop.buy(player, a.id) end

function Challenge.refresh(player) return shop.refresh(player) end

-- --- fights ---

local function sideOf(player, rank)
    local number = arena.holderOf(player, rank)
    return number ~= 0 and sides.ofPlayer(rivals.get(number)) or sides.ofRobot(arena.robotAt(rank))
end

-- Returns whether the player has won, the record, and the settlement in `data`.
local function meet(player, data, opponent, points)
    local band = sides.ofPlayer(player)
    local result = {
        selfName = player.user.name, selfFight = profiles.fightOf(band),
        targetName = opponent.name, targetFight = profiles.fightOf(opponent), endurance = 0, point = 0,
    }
    if challengesLeft(player) == 0 then refuse "noTimesLeft" end
    addToday(player, "arenaFights")
    local stars, record = fight(player, band, opponent)
    result.win = stars > 0
    if result.win then
        result.point = points
        player.arenaScore = player.arenaScore + points
    end
    data.grade, data.pvpSettlement = stars, result
    return result.win, record
end

-- The game adds the settlement's endurance to what it is told of the player.
local function payEndurance(player, data)
    local cost = tables.constant("PVP_ENDURANCE_COST")
    if player.user.endurance < cost then refuse "tooLittleEndurance" end
    tell.addOnBothSides(player, data, "endurance", -cost)
    return -cost
end

-- In jade, and as much for each halving of the rank.
local function rewardForBest(former, rank) return math.ceil(100 * math.log(former / rank)) end

-- The game shows that reward without adding it, so it comes by mail.
local function rise(player, rank, result)
    local own = arena.of(player)
    local former = own.bestRank
    arena.climbTo(player, rank)
    if own.bestRank == former then return end
    result.bRank, result.rewardyb = own.bestRank, rewardForBest(former, own.bestRank)
    mail.send(player, {
        text = ("Rank %d in the arena! You have never stood higher. The elders send their respect."):format(rank),
        rewards = { { rewards.points, 0, result.rewardyb } },
    })
end

local function isOffered(player, rank)
    for _, offered in ipairs(arena.ranksAround(player)) do
        if offered == rank then return true end
    end
    return false
end

-- The ranks may have changed since the game was told of them.
local function checkRanks(player, a)
    local isPresent = a.sRank == arena.of(player).rank and isOffered(player, a.tRank)
    if not isPresent or a.tid ~= arena.holderOf(player, a.tRank) then refuse "ranksHaveChanged" end
end

function Challenge.challenge(player, a)
    checkRanks(player, a)
    local data, own = {}, arena.of(player)
    local endurance = payEndurance(player, data)
    local hasWon, record = meet(player, data, sideOf(player, a.tRank), pointsForWin)
    data.pvpSettlement.endurance = endurance
    tasks.count(player, data, "duels")
    if hasWon then
        own.wins = own.wins + 1
        if a.tRank < own.rank then rise(player, a.tRank, data.pvpSettlement) end
        tellArena(player, data)
    else
        own.losses = own.losses + 1
    end
    return data, record
end

-- Of a worse rank, for the points alone.
Challenge.challengeLoser = Challenge.challenge

function Challenge.challengeBoss(player, a)
    if a.rank ~= arena.of(player).rank then refuse "ranksHaveChanged" end
    if bossFightsLeft(player) == 0 then refuse "noTimesLeft" end
    addToday(player, "arenaBossFights")
    local data = {}
    local band = { leader = boss, follower = bossFollower, level = player.user.lv, isBoss = true }
    local _, record = meet(player, data, sides.ofMonsters(band), pointsForBoss)
    return tasks.count(player, data, "duels"), record
end

return Challenge
