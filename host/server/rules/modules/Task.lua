local tasks = require "tasks"

local Task = {}

local function tellAll(player, data)
    data.tasks = tasks.open(player)
    return tasks.tell(player, data)
end

function Task.lists(player) return tellAll(player, {}) end

function Task.getAward(player, a) return tellAll(player, tasks.collect(player, {}, a.task_id)) end

function Task.getScoreAward(player, a) return tasks.collectForScore(player, {}, a.id) end

return Task
