local given = require "given"
local tasks = require "tasks"

local Activeness = {}

function Activeness.get(player) return tasks.tellToday(player, {}) end

function Activeness.getReward(player, a) return tasks.collectToday(player, {}, given.number(a.point)) end

return Activeness
