-- The prizes that are given once: for days of logging in and for levels.
local refuse = require "refuse"
local rewards = require "rewards"
local tables = require "tables"

local prizes = {
    forDays = { kind = 1, mask = "tLoginAward", reached = function(player) return player.daysPlayed end },
    forLevel = { kind = 2, mask = "lvAward", reached = function(player) return player.user.lv end },
}

-- Each mask has a bit for every threshold that is drawn.
function prizes.state(player)
    player.prizes = player.prizes or { lvAward = 0, tLoginAward = 0 }
    player.prizes.tLoginTimes = player.daysPlayed
    return player.prizes
end

local function find(kind, threshold)
    for _, row in ipairs(tables.rows("data/activity/prize")) do
        if row.kind == kind and row.threshold == threshold then return row end
    end
end

function prizes.draw(player, data, family, threshold)
    local prize = find(family.kind, threshold) or refuse "badRequest"
    local state, bit = prizes.state(player), 2 ^ ((threshold - 1) % 32)
    if math.floor(state[family.mask] / bit) % 2 == 1 then refuse "alreadyTaken" end
    if family.reached(player) < threshold then refuse "notEarnedYet" end
    state[family.mask] = state[family.mask] + bit
    return rewards.give(player, data, prize["reward type"], prize["reward id"], prize.count)
end

return prizes
