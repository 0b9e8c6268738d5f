-- The achievements and the daily tasks. Each deed is counted where it happens, `tasks.count(player, data, "draws", 10)`,
-- for the day and for good; whatever else there is to reach is read from the player. The table of the daily tasks names
-- the deed of each.
local campaign = require "campaign"
local lists = require "lists"
local refuse = require "refuse"
local rewards = require "rewards"
local tables = require "tables"

local tasks = {}

local completed, underWay = 2, 1

-- --- achievements ---

local function stateOf(player)
    player.tasks = player.tasks or { done = {}, collected = {}, score = 0, scoreRewards = 0 }
    return player.tasks
end

local function deeds(name)
    return function(player) return stateOf(player).done[name] or 0 end
end

local function chaptersCleared(player)
    local count = 0
    while campaign.isCleared(player, count + 1) do count = count + 1 end
    return count
end

local rankReached = 7

-- How far the player is, by the type of the task.
local progress = {
    [1] = function(player) return player.user.lv end,
    [2] = function(player) return #player.warriors end,
    [3] = deeds "victories",
    [4] = deeds "duels",
    [5] = deeds "enhancements",
    [6] = chaptersCleared,
    [rankReached] = function(player) return player.arena and player.arena.bestRank end,
    [8] = deeds "draws",
    [9] = deeds "friendGifts",
    [21] = function(player) return player.user.vip end,
}

-- The best rank is 1.
local function isReached(row, reached)
    if row.type == rankReached then return reached > 0 and reached <= row.target end
    return reached >= row.target
end

local function isCollected(player, id) return lists.find(stateOf(player).collected, "id", id) ~= nil end

-- The member "tasks" of an answer: a task comes when the one before it is collected, and goes with its own reward.
function tasks.open(player)
    local open = {}
    for _, row in ipairs(tables.rows("data/task/task")) do
        if not isCollected(player, row.task) and (row.follows == 0 or isCollected(player, row.follows)) then
            local reached = progress[row.type] and progress[row.type](player) or 0
            table.insert(open, {
                task_id = row.task, category = row.category, progress = reached,
                state = isReached(row, reached) and completed or underWay,
            })
        end
    end
    return open
end

-- The next reward for the score. After the last one the game finds no row for it.
local function nextScoreReward(player) return stateOf(player).scoreRewards + 1 end

-- The member "achievement_msg". The game reads an absent number as 0, so it has them all.
function tasks.tell(player, data)
    local count = 0
    for _, task in ipairs(tasks.open(player)) do count = count + (task.state == completed and 1 or 0) end
    data.achievement_msg = {
        CompleteNum = count, Score = stateOf(player).score, ScoreRewardId = nextScoreReward(player),
    }
    return data
end

function tasks.collect(player, data, id)
    local task = lists.find(tasks.open(player), "task_id", id) or refuse "badRequest"
    if task.state ~= completed then refuse "notEarnedYet" end
    local row, state = lists.find(tables.rows("data/task/task"), "task", id), stateOf(player)
    lists.add(state, "collected", { id = id })
    state.score = state.score + row.score
    return rewards.give(player, data, row["reward type"], row["reward id"], row.count)
end

function tasks.collectForScore(player, data, index)
    local row = tables.row("data/task/score", index)
    if not row or index > nextScoreReward(player) then refuse "badRequest" end
    if index < nextScoreReward(player) then refuse "alreadyTaken" end
    if stateOf(player).score < row.score then refuse "notEarnedYet" end
    stateOf(player).scoreRewards = index
    data.ScoreRewardId = nextScoreReward(player)
    return rewards.give(player, data, row["reward type"], row["reward id"], row.count)
end

-- --- daily tasks ---

local function todayOf(player)
    player.today.tasks = player.today.tasks or { done = {}, collected = {} }
    return player.today.tasks
end

-- The member "activeness", whole.
function tasks.tellToday(player, data)
    local today, points, list = todayOf(player), 0, {}
    for _, row in ipairs(tables.rows("data/activeness/activeBounsValue")) do
        local times = math.min(today.done[row.deed] or 0, row.times)
        if times == row.times then points = points + row.points end
        table.insert(list, { id = row.id, times = times })
    end
    data.activeness = { point = points, rewards = today.collected, list = list }
    return data
end

-- A tier is named by the points that it takes. The game marks it on "actvns_reward", and would add what stands there to
-- the rewards.
function tasks.collectToday(player, data, tier)
    local collected = todayOf(player).collected
    for _, other in ipairs(collected) do
        if other == tier then refuse "alreadyTaken" end
    end
    if tasks.tellToday(player, {}).activeness.point < tier then refuse "notEarnedYet" end
    for _, row in ipairs(tables.rows("data/activeness/activeBounsraward")) do
        if row.points == tier then
            rewards.give(player, data, row["reward type"], row["reward id"], row.count)
            data.actvns_reward = {}
        end
    end
    if not data.actvns_reward then refuse "badRequest" end
    table.insert(collected, tier)
    return data
end

-- --- deeds ---

local function add(done, deed, times) done[deed] = (done[deed] or 0) + times end

function tasks.count(player, data, deed, times)
    add(stateOf(player).done, deed, times or 1)
    add(todayOf(player).done, deed, times or 1)
    return tasks.tell(player, tasks.tellToday(player, data))
end

return tasks
